/*
 * Plays a Group's chat through its routes: who has accepted it, who reads which line, and what
 * blocks, removal, reports and a restart do to lines already written. The first test follows two
 * lines from writing to report, and its steps rest on each other, so their order matters. The
 * second counts the notices to members who have not accepted.
 */
import { randomUUID } from "node:crypto";
import type { GroupChatView } from "@brindova/protocol/rest/groups";
import { expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, restarted } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { joinCrew } from "../crew/crews";

const PATH = "/v1/groups/chat";

test("a Group's words wait for members who are away, and are never read by who came later or is blocked", async () => {
  const world = emptyWorld();
  const [mara, jonas, tom] = ["mara", "jonas", "tom"].map((name) => join(world, name));
  const view = (player: LivePlayer, query = "") => ask<GroupChatView>(world, player, `GET ${PATH}${query}`);
  const accept = (player: LivePlayer) => ask(world, player, `POST ${PATH}/consent`, { accepted: true });
  // The default revision is fetched anew at each call, so a line is refused as outdated only when
  // a test passes an old one.
  const write = (text: string, intent_id = randomUUID(), revision = view(mara).audience.revision) =>
    ask(world, mara, `POST ${PATH}`, { intent_id, audience_revision: revision, text });
  joinCrew(world, jonas, mara);
  expect(() => write("Hello?")).toThrow("Accept Group Chat");
  accept(mara);
  const alone = view(mara).audience;
  // Jonas is in the Group but has not accepted yet, so Mara counts as the only reader.
  expect(alone).toMatchObject({ groupId: mara.record.crewId, eligibleCount: 1, consented: true });
  accept(jonas);
  // This revision stands for Mara alone. Jonas reads along by now, so she must look again before
  // she writes.
  expect(() => write("Only me?", randomUUID(), alone.revision)).toThrow("recipients changed");

  world.leave(jonas.account.id);
  const intent = randomUUID();
  write("To the lighthouse!", intent);
  // The same intent again adds no second line, as the two messages read below show.
  write("To the lighthouse!", intent);
  write("At noon.");
  expect(() => write("a".repeat(281))).toThrow("could not be sent");
  const [first, second] = view(jonas).messages;
  expect([first.text, second.text]).toEqual(["To the lighthouse!", "At noon."]);
  expect(view(jonas, `?group=${mara.record.crewId}&after=${first.sequence}`)).toMatchObject({
    messages: [{ text: "At noon." }],
    more: false,
  });
  expect(ask(world, mara, `GET ${PATH}/receipts/${intent}`)).toEqual({ receipt: { intent_id: intent } });
  const change = `POST /v1/social/conversation/messages/${first.event_id}?channel=group`;
  expect(() => ask(world, jonas, change, { action: "remove" })).toThrow("Only its author");
  const reaction = { action: "react", intent_id: randomUUID(), reaction: "AGREE", enabled: true };
  ask(world, jonas, change, reaction);
  // The reaction is Jonas's, so it counts as one but not as Mara's own.
  expect(view(mara).messages[0].reactions).toEqual([{ kind: "AGREE", count: 1, mine: false }]);
  ask(world, mara, change, { action: "remove" });
  expect(view(jonas).messages[0]).toMatchObject({ removed: true, text: "", reactions: [] });

  joinCrew(world, tom, mara);
  accept(tom);
  // Tom has accepted, but a line's readers are fixed when it is written.
  expect(view(tom).messages).toEqual([]);
  // The removed line is still kept, without its text, so two survive the restart.
  expect(restarted(world).record.groupLines).toHaveLength(2);
  ask(world, jonas, "POST /v1/blocks", { account_id: mara.account.id });
  expect(view(jonas).messages).toEqual([]);
  const report = (from: LivePlayer) => {
    const about = { target_id: mara.account.id, reason: "SPAM", request_id: randomUUID() };
    const context = { kind: "message", ref: second.event_id };
    return ask(world, from, "POST /v1/reports", { ...about, context });
  };
  // The block hides the line from Jonas, yet he can still report it, since he was among its
  // readers. Tom was not.
  expect(await report(jonas)).toHaveProperty("receipt");
  expect(() => report(tom)).toThrow("not available");
  act(world, tom, "FLOTILLA_LEAVE", {});
  expect(view(tom).audience.groupId).not.toBe(mara.record.crewId);
});

test("who has not accepted the Group's chat learns once that somebody wrote, and reads what is written from then on", () => {
  const world = emptyWorld();
  const [mara, jonas, tom] = ["mara", "jonas", "tom"].map((name) => join(world, name));
  for (const mate of [jonas, tom]) joinCrew(world, mate, mara);
  ask(world, tom, "POST /v1/social/preferences", { presence: "dnd" });
  ask(world, mara, `POST ${PATH}/consent`, { accepted: true });
  // One revision serves both lines, since nobody accepts the chat between them.
  const { revision: audience_revision } = ask<GroupChatView>(world, mara, `GET ${PATH}`).audience;
  const told = () => {
    ask(world, mara, `POST ${PATH}`, { intent_id: randomUUID(), audience_revision, text: "Hello?" });
    return [jonas, tom].map(({ send }) => vi.mocked(send).mock.calls.length);
  };
  // Set after Mara's consent, which itself sends a message to her crewmates and would spoil the
  // count.
  for (const mate of [jonas, tom]) mate.send = vi.fn();
  // Jonas gets the one notice; Tom does not want to be disturbed. The second line adds none for
  // Jonas, who knows by now.
  expect(told()).toEqual([1, 0]);
  world.leave(tom.account.id);
  expect(told()).toEqual([1, 0]);
  const read = (player: LivePlayer) => ask<GroupChatView>(world, player, `GET ${PATH}`).messages.length;
  ask(world, jonas, `POST ${PATH}/consent`, { accepted: true });
  expect(read(jonas), "she saw no reader").toBe(0);
});
