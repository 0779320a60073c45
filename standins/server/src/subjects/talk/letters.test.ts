/*
 * Takes one pair of friends through the whole life of a conversation: refused, half agreed, open,
 * written to while one is away, read, expired and blocked. All steps share one world and each
 * builds on the state that the last one left, so their order matters.
 */
import { randomUUID } from "node:crypto";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { expect, test, vi } from "vitest";
import { ask, emptyWorld, join, restarted } from "../../testing/worlds";

const PATH = "/v1/social/conversation";
const DAY_MS = 24 * 60 * 60_000;

test("friends write to each other once both agree, and a letter waits for whoever is away", () => {
  const world = emptyWorld();
  const [mara, jonas, tom] = ["mara", "jonas", "tom"].map((name) => join(world, name));
  const peerOf = (player: typeof mara) => (player === mara ? jonas : mara).account.id;
  const view = (player: typeof mara) =>
    ask<ConversationView>(world, player, `GET ${PATH}?peer=${peerOf(player)}`);
  const agree = (player: typeof mara, enabled = true) =>
    ask(world, player, `POST ${PATH}/consent?peer=${peerOf(player)}`, { enabled });
  const write = (player: typeof mara, text: string, intent_id = randomUUID()) => {
    // The revision is fetched anew for each letter, because `writeTo` refuses one that was made
    // for other readers.
    const { revision: audience_revision } = view(player).audience;
    return ask(world, player, `POST ${PATH}?peer=${peerOf(player)}`, { intent_id, audience_revision, text });
  };
  expect(() => view(mara)).toThrow("unavailable");
  world.record.friendships.push({ id: "f", from: mara.account.id, to: jonas.account.id, accepted: true });
  jonas.send = vi.fn();
  agree(mara);
  expect(jonas.send).toHaveBeenCalledWith(expect.objectContaining({ type: "friend_event", kind: "write" }));
  expect(view(mara).audience).toMatchObject({ optedIn: true, enabled: false, recipientCount: 0 });
  const friendOf = (player: typeof mara) =>
    ask<InvitationsDirectory>(world, player, "GET /v1/invitations").friends[0];
  // This 1 stands for the wish to write, not for a letter. Opening the view on the next line makes
  // the wish known and clears it.
  expect(friendOf(jonas).unreadCount).toBe(1);
  expect(view(jonas).audience).toMatchObject({ optedIn: false, enabled: false, recipientCount: 1 });
  expect(friendOf(jonas).unreadCount).toBeUndefined();
  expect(() => write(mara, "Hello?")).toThrow("both friends");
  agree(jonas);
  expect(mara.notice?.text).toContain("can write to each other now");

  const intent = randomUUID();
  world.leave(jonas.account.id);
  write(mara, "Meet me at the Chart House.", intent);
  // The same intent id again: `isSaid` finds the first letter, so only one is counted below.
  write(mara, "Meet me at the Chart House.", intent);
  expect(() => write(mara, "a".repeat(501))).toThrow("could not be sent");
  expect(friendOf(jonas)).toMatchObject({
    unreadCount: 1,
    lastMessage: { text: "Meet me at the Chart House." },
  });
  agree(mara, false);
  expect(friendOf(jonas)).not.toHaveProperty("unreadCount");
  agree(mara);
  // A year old but unread, so it has not begun to expire.
  world.record.letters[0].at -= 365 * DAY_MS;
  const { messages } = view(jonas);
  expect(messages).toMatchObject([{ from: mara.account.id, read: false }]);
  ask(world, jonas, `POST ${PATH}/read`, { peer: mara.account.id, ids: [messages[0].id] });
  expect(view(mara).messages[0].read).toBe(true);
  expect(() => ask(world, tom, `GET ${PATH}?peer=${mara.account.id}`)).toThrow("unavailable");
  expect(restarted(world).record.letters).toHaveLength(1);
  // Now it was read 30 days ago. Its time is up, and the next letter written sweeps it out of the
  // record.
  world.record.letters[0].readAt! -= 30 * DAY_MS;
  write(mara, "Are you still there?");
  expect(world.record.letters.map(({ intent }) => intent.text)).toEqual(["Are you still there?"]);

  ask(world, jonas, "POST /v1/blocks", { account_id: mara.account.id });
  expect(() => view(mara)).toThrow("unavailable");
});
