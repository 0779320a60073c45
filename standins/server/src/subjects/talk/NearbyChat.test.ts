/*
 * Plays nearby chat through its routes with three players: Mara speaks while Jonas and Tom turn
 * the chat on at different times, which decides what each may read. `say` first fetches the
 * current audience, so its lines are not refused for an outdated one.
 */
import { randomUUID } from "node:crypto";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import { expect, test, vi } from "vitest";
import { ask, emptyWorld, join } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";

const PATH = "/v1/social/conversation";

test("who is near learns once that somebody wants to talk, and reads what is said from then on", () => {
  const world = emptyWorld();
  const [mara, jonas, tom] = ["mara", "jonas", "tom"].map((name) => join(world, name));
  // Replaced after joining, so that messages from the arrival are not counted.
  for (const player of [jonas, tom]) player.send = vi.fn();
  const view = (player: LivePlayer) => ask<ConversationView>(world, player, `GET ${PATH}`);
  const turnOn = (player: LivePlayer) => ask(world, player, `POST ${PATH}/consent`, { enabled: true });
  const say = (text: string) => {
    const { revision: audience_revision } = view(mara).audience;
    ask(world, mara, `POST ${PATH}`, { intent_id: randomUUID(), audience_revision, text });
  };
  const read = (player: LivePlayer) => view(player).messages.map(({ text }) => text);
  const call = expect.objectContaining({ kind: "talk", account_id: mara.account.id });

  turnOn(mara);
  say("Hey!");
  say("Anybody?");
  // Two lines, but one call, and none of the text.
  expect(vi.mocked(jonas.send).mock.calls).toEqual([[call]]);
  turnOn(jonas);
  expect(read(jonas), "she saw no reader").toEqual([]);

  mara.send = vi.fn();
  world.advance(1000);
  expect(mara.send, "she has seen no reader yet").toHaveBeenCalledWith({ type: "conversation_changed" });
  say("Only for Jonas.");
  turnOn(tom);
  // Tom turned the chat on after the line was said, so it stays closed to him.
  expect([jonas, tom].map(read)).toEqual([["Only for Jonas."], []]);

  const home = { kind: "cabin", homeId: mara.record.homeId, structureId: "house", x: 0, y: 0 } as const;
  // The index becomes the floor: Tom stands on 0 and Mara on 1, so only the ceiling parts them.
  for (const [floor, { record }] of [tom, mara].entries()) record.surface = { ...home, floor };
  say("Alone upstairs.");
  expect(read(tom)).toEqual([]);
});
