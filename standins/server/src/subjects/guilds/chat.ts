/*
 * Keeps the chat of a guild in its record and delivers new lines to the members who are here.
 * Blocks are applied for each reader, both on delivery and when the history is read, while the
 * stored chat stays complete.
 */
import { randomUUID } from "node:crypto";
import type { GuildChatMessage } from "@brindova/protocol/rest/guilds";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { requireWords } from "../standing/decisions";
import { requireBreath } from "../talk/budget";
import type { Standing } from "./guild";
import type { GuildRecord } from "./records";

const KEPT_LINES = 200;
const SHOWN_LINES = 80;

/** The latest lines, the oldest first, without those of whom a block keeps apart. */
export function chatFor(
  { record, nameOf }: World,
  player: LivePlayer,
  { chat }: GuildRecord,
): GuildChatMessage[] {
  // Lines whose author has no record any more stay readable. Filtering comes before the cut to 80,
  // so hidden lines don't use up the places of readable ones.
  const readable = chat.filter(({ accountId }) => {
    const author = record.players[accountId];
    return !author || !areApart(author, player.record);
  });
  return readable
    .slice(-SHOWN_LINES)
    .map((line) => ({ ...line, displayName: nameOf(line.accountId) ?? line.displayName }));
}

export function say(world: World, { account, record }: LivePlayer, { guild }: Standing, body: string) {
  // All checks come before the line is stored. Blank text is refused before requireBreath is
  // reached.
  requireWords(world, account.id);
  if (body.trim() === "") throw new Refusal("BAD_MESSAGE", "Write something first.");
  requireBreath(account);
  const { id: accountId, characterName: displayName } = account;
  const line = { accountId, displayName, body, createdAt: Date.now() };
  const message: GuildChatMessage = { _id: randomUUID(), guildId: guild.id, channel: "chat", ...line };
  // The 201st line pushes out the oldest.
  guild.chat = [...guild.chat, message].slice(-KEPT_LINES);
  world.changed();
  for (const member of guild.members) {
    const reader = world.players.get(member.accountId);
    if (reader && !areApart(reader.record, record)) reader.send({ type: "guild_chat", message });
  }
  return { message };
}
