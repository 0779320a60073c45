/*
 * Checks how mergeGuildChat replaces, sorts, filters and cuts lines, and that LiveLines returns
 * what came after a remembered sequence.
 */
import type { GuildChatMessage } from "@brindova/protocol/rest/guilds";
import { expect, test } from "vitest";
import { LiveLines, MOST_LINES, mergeGuildChat } from "./guildChat";

/**
 * The body repeats the id unless overridden, so results can be compared by body.
 */
const line = (_id: string, createdAt: number | string, more: Partial<GuildChatMessage> = {}) => ({
  _id,
  createdAt,
  guildId: "reed",
  channel: "chat",
  accountId: "1",
  displayName: "Mara",
  body: _id,
  ...more,
});

test("lines stand once and in the order of time, and only those of the guild's own chat", () => {
  const shown = [line("b", 5), line("z", 9)];
  const added = [
    line("a", new Date(5).toISOString()),
    line("z", 9, { body: "mended" }),
    line("c", 1, { guildId: "tide" }),
    line("d", 1, { channel: "officers" }),
  ];
  // "a" and "b" share time 5, so the id decides; the second "z" replaces the first.
  expect(mergeGuildChat("reed", shown, added).map(({ body }) => body)).toEqual(["a", "b", "mended"]);
  const many = Array.from({ length: 90 }, (_, index) => line(`${index}`, index));
  expect(mergeGuildChat("reed", [], many).at(0)?._id).toBe(String(90 - MOST_LINES));
});

test("what comes while the chat is being read is not lost", () => {
  const live = new LiveLines();
  live.add(line("before", 1));
  // A copied number: it stays 1 while the next line gets 2.
  const { sequence } = live;
  live.add(line("meanwhile", 2));
  expect(live.since(sequence).map(({ _id }) => _id)).toEqual(["meanwhile"]);
});
