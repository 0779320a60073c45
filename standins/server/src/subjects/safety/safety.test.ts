/*
 * Checks blocks, reports and social settings through the same routes and actions that players use,
 * each test in a new world of its own. Where a route can't easily produce a state, such as
 * hundreds of requests, the test writes it into the record directly. Refusals of a route are
 * thrown at once and are caught with toThrow, while an accepted report is a promise and has to be
 * awaited. Failed actions come back with the status "error" instead.
 */
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import { expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, restarted, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { NO_PARCEL, newMail, recipientNamed } from "../mail/post";
import { canHear } from "../talk/earshot";

const CHAT = "/v1/social/conversation";

const readChat = (world: World, reader: LivePlayer) => ask<ConversationView>(world, reader, `GET ${CHAT}`);

/**
 * Reads the audience's revision right before writing, because it is sent along and blocks or new
 * members may have changed it.
 */
function say(world: World, writer: LivePlayer, text: string): void {
  const { revision } = readChat(world, writer).audience;
  ask(world, writer, `POST ${CHAT}`, { intent_id: crypto.randomUUID(), audience_revision: revision, text });
}

// Mara blocks Jonas, and Edda stands by as the one for whom nothing may change.
test("a block parts two players both ways, also what was said before and after a new start", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  for (const player of [mara, jonas, edda]) ask(world, player, `POST ${CHAT}/consent`, { enabled: true });
  say(world, jonas, "Before");
  act(world, jonas, "DOCK_INVITE", { account_id: mara.account.id });
  expect(seen(world, mara).invites).toHaveLength(1);
  // Replaced after the invitation, so that just the messages caused by the block are counted.
  jonas.send = vi.fn();

  // The second block must stay silent: one call is expected below, not two.
  for (const _ of ["once", "again"]) ask(world, mara, "POST /v1/blocks", { account_id: jonas.account.id });
  const hidden = { type: "social_refresh", hidden_account_id: mara.account.id };
  expect(vi.mocked(jonas.send).mock.calls).toEqual([[hidden]]);
  // The invitation was open before the block and has to vanish with it.
  expect(seen(world, mara).invites).toEqual([]);
  expect(act(world, jonas, "DOCK_INVITE", { account_id: mara.account.id }).status).toBe("error");
  say(world, jonas, "After");
  say(world, mara, "Without you");
  const texts = (reader: LivePlayer) => readChat(world, reader).messages.map(({ text }) => text);
  // Jonas's "Before" is gone for Mara although it was said before the block, while Jonas keeps his
  // own lines and Edda reads all three.
  expect(texts(mara)).toEqual(["Without you"]);
  expect(texts(jonas)).toEqual(["Before", "After"]);
  expect(texts(edda)).toEqual(["Before", "After", "Without you"]);

  const next = restarted(world);
  const [maraAgain, jonasAgain] = [mara, jonas].map(({ account }) => next.enter(account));
  // Only Mara blocked, yet neither hears the other. That it holds after the restart shows that the
  // block is part of what is saved.
  expect([canHear(maraAgain, jonasAgain), canHear(jonasAgain, maraAgain)]).toEqual([false, false]);
  expect(seen(next, jonasAgain).onlineExplorers).toEqual([]);
});

// Jonas fills Mara's mailbox, friend requests and Group requests until Edda gets through nowhere.
// Once he is blocked, his entries may no longer count.
test("whom one blocked fills neither one's inbox nor the lists of who asks for something", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  const settings = { title: "", join_mode: "invite", max_size: 8, listed: true } as const;
  act(world, mara, "GROUP_CREATE", settings);
  const { group } = world.record.crews[mara.record.crewId];
  const letter = { kind: "letter", subject: "", body: "", actionStatus: "none", parcel: NO_PARCEL } as const;
  const from = jonas.account.id;
  // Written straight into the record, since the routes would refuse long before 300.
  for (let count = 0; count < 300; count++) {
    world.record.mail.push(newMail(jonas.account, mara.account, letter));
    world.record.friendships.push({ id: `${count}`, from, to: mara.account.id, accepted: false });
    group?.requests.push({ accountId: from, requestedAt: count });
  }
  // This and the next are functions because they run twice, once before the block and once after
  // it.
  const askToJoin = () => act(world, edda, "GROUP_REQUEST_JOIN", { group_id: mara.record.crewId });
  const befriend = () => ask(world, edda, "POST /v1/friends/request-by-username", { username: "mara" });
  expect(() => recipientNamed(world, edda, "mara")).toThrow("full");
  expect(befriend).toThrow("full");
  expect(askToJoin().status).toBe("error");
  // Of the 300 requests, the page is told of 16. This also shows that the Group was there and the
  // loop above filled it.
  expect(seen(world, mara).flotillas[0].group?.joinRequests).toHaveLength(16);
  ask(world, mara, "POST /v1/blocks", { account_id: from });
  // Nothing was deleted by hand in between; the block alone makes room.
  expect(recipientNamed(world, edda, "mara")).toBe(mara);
  expect(befriend()).toMatchObject({ status: "pending" });
  expect(askToJoin().status).toBe("ok");
});

test("a report is kept once however often it is sent, and only of somebody else", async () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  // A new request id by default makes each call a report of its own; passing one repeats a report.
  const report = (target: string, request_id: string = crypto.randomUUID()) =>
    ask(world, mara, "POST /v1/reports", { target_id: target, reason: "SPAM", request_id });
  const id = crypto.randomUUID();
  // Both calls share an id, so the second gets the first one's receipt. The next line shows that a
  // single report was kept.
  expect(await report(jonas.account.id, id)).toEqual(await report(jonas.account.id, id));
  expect(world.record.reports).toMatchObject([{ from: mara.account.id, target_id: jonas.account.id }]);
  // Neither oneself nor an unknown account can be reported. Both fail before the budget is
  // touched, which the count below relies on.
  for (const target of [mara.account.id, crypto.randomUUID()]) expect(() => report(target)).toThrow();
  // One report is kept already, and filed runs from 1 to 4, which makes five. The next is the
  // sixth and finds the budget empty.
  for (let filed = 1; filed < 5; filed++) report(jonas.account.id);
  expect(() => report(jonas.account.id)).toThrow("Please wait");
});

test("a message is reported only as its author's, and by who could read it", async () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  // Edda is left out on purpose: without her consent she doesn't read the chat, so she can't
  // report from it.
  for (const player of [mara, jonas]) ask(world, player, `POST ${CHAT}/consent`, { enabled: true });
  say(world, jonas, "Something bad");
  const ref = readChat(world, mara).messages[0].id;
  const report = (from: LivePlayer, about: LivePlayer, id = ref) => {
    const context = { kind: "message", ref: id };
    const body = { target_id: about.account.id, reason: "THREAT", request_id: crypto.randomUUID(), context };
    return ask(world, from, "POST /v1/reports", body);
  };
  // Three ways to fail: a reporter who couldn't read it, somebody who didn't write it, and a
  // message that doesn't exist.
  expect(() => report(edda, jonas)).toThrow("not available");
  expect(() => report(mara, edda)).toThrow("not available");
  expect(() => report(mara, jonas, crypto.randomUUID())).toThrow("not available");
  ask(world, mara, "POST /v1/blocks", { account_id: jonas.account.id });
  // Blocking hides the message from Mara but must not take away her chance to report it.
  expect(await report(mara, jonas)).toHaveProperty("receipt");
});

test("a signal, a profile and an invitation are reported only as those of who is behind them", async () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  act(world, jonas, "DOCK_INVITE", { account_id: mara.account.id });
  const [invitation] = seen(world, mara).invites;
  act(world, mara, "DOCK_ACCEPT", { invite_id: invitation.id });
  // Replaced after the Group has formed, so that the ping is the first call recorded.
  mara.send = vi.fn();
  act(world, jonas, "GROUP_PING", { ping: "HELP" });
  // Takes the first argument of the first call, whose event id is what a report refers to.
  const [[ping]] = vi.mocked(mara.send).mock.calls as unknown as [[{ event_id: string }]];
  const report = (from: LivePlayer, about: LivePlayer, kind: string, ref: string) => {
    const body = { target_id: about.account.id, reason: "SPAM", request_id: crypto.randomUUID() };
    return ask(world, from, "POST /v1/reports", { ...body, context: { kind, ref } });
  };
  // The invitation has been accepted by now and can still be reported, as can the signal, which
  // was merely sent.
  for (const [kind, ref] of [
    ["signal", ping.event_id],
    ["invitation", invitation.id],
    ["profile", jonas.account.id],
  ]) {
    expect(() => report(mara, edda, kind, ref)).toThrow("not available");
    expect(await report(mara, jonas, kind, ref)).toHaveProperty("receipt");
  }
  // The signal is real and from Jonas, but Edda isn't in the Group and never got it.
  expect(() => report(edda, jonas, "signal", ping.event_id)).toThrow("not available");
});

test("only who lets others come, or is in sight or of one's Group, tells where they are", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  const shown = () => seen(world, mara).onlineExplorers?.map(({ username }) => username);
  expect(shown()).toEqual(["jonas", "edda"]);
  // Far enough away to be out of Mara's sight, while x stays the same.
  for (const player of [jonas, edda]) player.record.position = { x: player.record.position.x, y: 90_000 };
  expect(shown()).toEqual([]);
  // Each comes back for a different reason: Edda because she shares her location, Jonas because he
  // is in Mara's Group.
  ask(world, edda, "POST /v1/social/preferences", { shareLocation: true });
  joinCrew(world, jonas, mara);
  expect(shown()).toEqual(["jonas", "edda"]);
  // Being invisible outweighs the shared location, which is still switched on.
  ask(world, edda, "POST /v1/social/preferences", { presence: "invisible" });
  expect(shown()).toEqual(["jonas"]);
});

test("an old device sets what the account has not chosen, and nothing else", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  const set = (query: string, change: object) =>
    ask(world, mara, `POST /v1/social/preferences${query}`, change);
  // Nothing was chosen yet, so the old device's value is taken and the revision goes from 0 to 1.
  expect(set("?initialize=true", { muteText: true })).toMatchObject({ muteText: true, revision: 1 });
  set("", { muteText: false });
  // The account has chosen by now: the old value is ignored, and the revision stays at 2 instead
  // of rising to 3.
  expect(set("?initialize=true", { muteText: true })).toMatchObject({ muteText: false, revision: 2 });
});

test("whoever chose something before a setting existed gets its default", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  // Written directly to stand for a record that lacks the other settings. Reading fills them in
  // and keeps the stored presence and revision.
  mara.record.socialSettings = { presence: "dnd", revision: 1 };
  expect(ask(world, mara, "GET /v1/social/preferences")).toEqual({
    ...DEFAULT_SOCIAL_SETTINGS,
    presence: "dnd",
    revision: 1,
  });
});
