/*
 * Plays group life through the same actions and routes that players use, then checks the replies,
 * what each player sees and what the world has stored. Every test starts from a world of its own,
 * and its steps build on each other: who leads, who has asked and how full a group is follow from
 * the lines above, so their order matters. The clock is faked, which makes expiry and the answers
 * of the test players a matter of moving time on by hand.
 */
import type { CompanionDiscovery, GroupChatView, OpenGroupEntry } from "@brindova/protocol/rest/groups";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, restarted, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { COMPANY } from "../company/index";
import { groupOf } from "../crew/crews";
import { areFriends, befriend } from "../friends/friendships";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";

// Date is faked along with the timers, so Date.now() stands still between two steps and a signal
// runs out exactly when a test says so.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const people = (world: World) => ["mara", "jonas", "edda"].map((name) => join(world, name));
const openGroups = (world: World, player: LivePlayer) =>
  ask<{ groups: OpenGroupEntry[] }>(world, player, "GET /v1/groups/open").groups;
/**
 * Looks the group up in what this player is shown, not in the record, so that fields hidden from
 * some members can be checked. It is undefined when no flotilla has the player's own id.
 */
const ownGroup = (world: World, player: LivePlayer) => {
  const { flotillas, you } = seen(world, player);
  return flotillas.find(({ id }) => id === you.flotillaId);
};
/**
 * The blanks around the title are deliberate: the first test expects "Reef tour" back, which shows
 * that the server trims it.
 */
const found = (world: World, player: LivePlayer, join_mode: "open" | "invite", max_size = 8) =>
  act(world, player, "GROUP_CREATE", { title: " Reef tour ", join_mode, listed: true, max_size });

test("an open group is found, joined until it is full, led on and disbanded", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = people(world);
  // With room for two, mara and jonas fill the group, so edda can serve as the one who comes too
  // late.
  expect(found(world, mara, "open", 2).status).toBe("ok");
  expect(groupOf(world, mara)?.members).toHaveLength(1);
  const [{ groupId, title }] = openGroups(world, jonas);
  expect(title).toBe("Reef tour");
  // A player's own group is left out of the list, though it still has room here.
  expect(openGroups(world, mara)).toEqual([]);
  expect(act(world, jonas, "GROUP_JOIN_OPEN", { group_id: groupId }).status).toBe("ok");
  // Two of two members are in, so the group is no longer offered. The next line tries the id
  // directly, because a client may still hold an older list.
  expect(openGroups(world, edda)).toEqual([]);
  expect(act(world, edda, "GROUP_JOIN_OPEN", { group_id: groupId }).code).toBe("INVALID_STATE");
  expect(act(world, jonas, "GROUP_UPDATE", { max_size: 4 }).code).toBe("FORBIDDEN");

  expect(act(world, mara, "GROUP_WAYPOINT_SET", { x: 5, y: 6, label: "Reef" }).status).toBe("ok");
  expect(ownGroup(world, jonas)?.group?.waypoint).toMatchObject({ x: 5, y: 6, label: "Reef" });
  expect(act(world, mara, "GROUP_TRANSFER_LEADER", { account_id: jonas.account.id }).status).toBe("ok");
  // Leadership has passed on by now, so the founder is refused like any other member.
  expect(act(world, mara, "GROUP_DISBAND", {}).code).toBe("FORBIDDEN");
  // Only this check looks at the restarted world, to show that the new captain was stored. The
  // steps after it go on in the old one.
  expect(ownGroup(restarted(world), jonas)).toMatchObject({ captainId: jonas.account.id });
  expect(act(world, jonas, "GROUP_DISBAND", {}).status).toBe("ok");
  expect([mara, jonas].map((one) => groupOf(world, one))).toEqual([undefined, undefined]);
  // Having no group is not enough: the two must also stop sharing a crew id, or they would still
  // belong together.
  expect(mara.record.crewId).not.toBe(jonas.record.crewId);
});

test("a leader who wants no disturbance can't be looked up on the map, and finds in the panel who asks", () => {
  const world = emptyWorld();
  const [mara, jonas] = people(world);
  found(world, mara, "invite");
  const prefer = (change: object) => ask(world, mara, "POST /v1/social/preferences", change);
  prefer({ shareLocation: true });
  // Groups that take members by invitation are listed too, and the leader's place is included
  // while sharing is on.
  expect(openGroups(world, jonas)[0]).toHaveProperty("x");
  prefer({ presence: "dnd" });
  // The property has to be absent, not merely undefined, although shareLocation is still true: the
  // presence alone withholds it.
  expect(openGroups(world, jonas)[0]).not.toHaveProperty("x");
  act(world, jonas, "GROUP_REQUEST_JOIN", { group_id: mara.record.crewId });
  // The request is accepted and kept without a notice popping up, so the leader's list is where it
  // shows.
  expect(seen(world, mara).notice).toBeUndefined();
  expect(ownGroup(world, mara)?.group?.joinRequests).toHaveLength(1);
});

test("who asks to join is shown to the leader alone, and a block keeps them out", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = people(world);
  found(world, mara, "invite");
  // The crew id of the leader doubles as the group id in actions.
  const group_id = mara.record.crewId;
  expect(act(world, jonas, "GROUP_JOIN_OPEN", { group_id }).code).toBe("FORBIDDEN");
  // Jonas asks twice on purpose. Both times the answer is ok, but three requests leave two
  // entries, since a repeated one isn't added again.
  for (const asker of [jonas, jonas, edda]) {
    expect(act(world, asker, "GROUP_REQUEST_JOIN", { group_id }).status).toBe("ok");
  }
  expect(openGroups(world, jonas)[0].requested).toBe(true);
  expect(ownGroup(world, mara)?.group?.joinRequests).toHaveLength(2);
  const answer = { account_id: jonas.account.id, accept: true };
  expect(act(world, mara, "GROUP_RESPOND_REQUEST", answer).status).toBe("ok");
  // An answer uses the request up, so sending the same one again finds nothing.
  expect(act(world, mara, "GROUP_RESPOND_REQUEST", answer).code).toBe("NOT_FOUND");
  // Jonas is a member now but doesn't lead. He gets no list at all, where a leader without
  // requests gets an empty one.
  expect(ownGroup(world, jonas)?.group?.joinRequests).toBeUndefined();

  const tom = join(world, "tom");
  const leader = join(world, "leader");
  // This player asks mara first and then becomes captain of a crew with tom. The old request must
  // not pull them out of it, so accepting it late finds nothing and tom keeps his captain.
  act(world, leader, "GROUP_REQUEST_JOIN", { group_id });
  act(world, leader, "DOCK_INVITE", { account_id: tom.account.id });
  act(world, tom, "DOCK_ACCEPT", { invite_id: seen(world, tom).invites[0].id });
  const late = { account_id: leader.account.id, accept: true };
  expect(act(world, mara, "GROUP_RESPOND_REQUEST", late).code).toBe("NOT_FOUND");
  expect(groupOf(world, tom)?.captainId).toBe(leader.account.id);

  // Edda blocks jonas, who is only a member of the group and not its leader. That is enough to
  // drop her waiting request, hide the group from her and make a late acceptance fail.
  ask(world, edda, "POST /v1/blocks", { account_id: jonas.account.id });
  expect(ownGroup(world, mara)?.group?.joinRequests).toEqual([]);
  expect(openGroups(world, edda)).toEqual([]);
  const blocked = { account_id: edda.account.id, accept: true };
  expect(act(world, mara, "GROUP_RESPOND_REQUEST", blocked).code).toBe("NOT_FOUND");
});

test("a ping reaches the group once, and nobody else", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = people(world);
  found(world, mara, "open");
  act(world, jonas, "GROUP_JOIN_OPEN", { group_id: mara.record.crewId });
  // The senders are replaced after everybody has joined, so that messages caused by joining don't
  // count.
  const heard = [mara, jonas, edda].map((player) => {
    player.send = vi.fn();
    return player.send;
  });
  act(world, mara, "GROUP_PING", { ping: "RALLY" });
  // The sender hears the ping as well, once like jonas, while edda outside the group hears
  // nothing.
  expect(heard.map((send) => vi.mocked(send).mock.calls.length)).toEqual([1, 1, 0]);
  expect(heard[1]).toHaveBeenCalledWith(expect.objectContaining({ channel: "group", text: "Rally here" }));
  expect(act(world, edda, "GROUP_PING", { ping: "OMW" }).code).toBe("INVALID_STATE");
});

test("a signal leads to its meeting point and into an unlisted group, until it is withdrawn or over", () => {
  const world = emptyWorld();
  const [mara, jonas] = people(world);
  const path = "/v1/groups/discovery";
  act(world, mara, "GROUP_CREATE", { join_mode: "open", listed: false });
  const { meetings } = ask<CompanionDiscovery>(world, mara, `GET ${path}`);
  const signal = { activity: "gather", pace: "relaxed", minutes: 15, sharesContribution: false };
  // The expected value is the id of the signal that the client believes to be current, with null
  // for none. It lets the server notice a change made from elsewhere.
  const publish = (expected: string | null, meeting = meetings[0].id) =>
    ask<CompanionDiscovery>(world, mara, `PUT ${path}`, { expected, signal: { ...signal, meeting } });
  expect(() => publish(null, "nowhere")).toThrow("public meeting point");
  const { own } = publish(null);
  // Expecting null although a signal exists is accepted here because the content is the same, and
  // the id stays. With another meeting point, the same null is a conflict.
  expect(publish(null).own?.id, "sent again after a lost answer").toBe(own?.id);
  expect(() => publish(null, meetings[1].id)).toThrow("changed meanwhile");

  const look = () => ask<CompanionDiscovery>(world, jonas, `GET ${path}?follow=${own?.id}`);
  const { followed } = look();
  expect(followed).toMatchObject({ name: "mara", meeting: { name: meetings[0].name }, group: { size: 1 } });
  const group_id = mara.record.crewId;
  // An unlisted group can't be joined by its id alone, and the answer doesn't reveal that it
  // exists. Naming the signal as the lead opens the way.
  expect(act(world, jonas, "GROUP_JOIN_OPEN", { group_id }).code).toBe("NOT_FOUND");
  const joining = { group_id, companion_lead: own?.id };
  expect(act(world, jonas, "GROUP_JOIN_OPEN", joining).status).toBe("ok");
  expect(look().followed?.group?.member).toBe(true);
  // The signal lasts 15 minutes. Published again at minute 10, it runs until minute 25, so it is
  // still there at minute 20, when the first term would have ended. At minute 25 exactly it is
  // gone.
  vi.setSystemTime(Date.now() + 10 * 60_000);
  publish(own!.id);
  vi.setSystemTime(Date.now() + 10 * 60_000);
  expect(look().leads, "published once more for as long").toHaveLength(1);
  vi.setSystemTime(Date.now() + 5 * 60_000);
  expect(look().leads).toEqual([]);
  const withdrawn = ask<CompanionDiscovery>(world, mara, `PUT ${path}`, { expected: own!.id, signal: null });
  expect(withdrawn.own, "withdrawn although it is over").toBeUndefined();
});

test("test players keep somebody company who is alone, and nobody signs in as them", () => {
  // The test players come with the additional subjects, and a second has to pass before test_ada
  // can be looked up.
  const world = emptyWorld([...SUBJECTS, HEAD_START, COMPANY]);
  const mara = join(world, "mara");
  pass(world, 1000);
  const ada = world.playerNamed("test_ada")!;
  // The leading @ is typed as people write it, and the reply shows the name without it.
  const invitation = { username: "@test_ada" };
  expect(ask(world, mara, "POST /v1/groups/invite-by-username", invitation)).toMatchObject({
    username: "test_ada",
  });
  befriend(world, mara, ada);
  pass(world, 1000);
  expect(groupOf(world, mara)?.members).toHaveLength(2);
  expect(areFriends(world, mara, ada)).toBe(true);

  const talk = "/v1/social/conversation";
  const letters = `${talk}?peer=${ada.account.id}`;
  ask(world, mara, `POST ${talk}/consent?peer=${ada.account.id}`, { enabled: true });
  const { audience } = ask<{ audience: { revision: string } }>(world, mara, `GET ${letters}`);
  const line = { intent_id: crypto.randomUUID(), audience_revision: audience.revision, text: "Ahoy" };
  ask(world, mara, `POST ${letters}`, line);
  pass(world, 3000);
  // Two messages are mara's own line and one answer to it. The group chat below expects the same.
  expect(ask<{ messages: unknown[] }>(world, mara, `GET ${letters}`).messages).toHaveLength(2);

  ask(world, mara, "POST /v1/groups/chat/consent", { accepted: true });
  const group = () => ask<GroupChatView>(world, mara, "GET /v1/groups/chat");
  const { revision: audience_revision } = group().audience;
  // The later keys replace those spread from the line: a message needs an intent id of its own and
  // the revision of the audience it goes to, here the group's.
  ask(world, mara, "POST /v1/groups/chat", { ...line, intent_id: crypto.randomUUID(), audience_revision });
  pass(world, 3000);
  expect(group().messages).toHaveLength(2);

  const charter = { name: "Reed Wardens", tag: "REED", joinPolicy: "apply", actionId: crypto.randomUUID() };
  ask(world, mara, "POST /v1/guilds", charter);
  pass(world, 1000);
  expect(Object.values(world.record.guilds)).toMatchObject([{ status: "active" }]);
});
