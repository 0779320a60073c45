import type { GuildChatMessage } from "@brindova/protocol/rest/guilds";

export const MOST_LINES = 80;

export const timeOf = (createdAt: number | string) => new Date(createdAt).getTime();

/** One guild's lines in the order of time, each once. A later copy takes the place of an earlier one. */
export function mergeGuildChat(
  guildId: string | undefined,
  shown: readonly GuildChatMessage[],
  added: readonly GuildChatMessage[],
): GuildChatMessage[] {
  const lines = new Map([...shown, ...added].map((line) => [line._id, line]));
  return [...lines.values()]
    .filter((line) => line.guildId === guildId && line.channel === "chat")
    .sort((a, b) => timeOf(a.createdAt) - timeOf(b.createdAt) || a._id.localeCompare(b._id))
    .slice(-MOST_LINES);
}

/** The lines that came by themselves: those that came while the chat was being read may be missing in the answer. */
export class LiveLines {
  sequence = 0;
  #lines: { sequence: number; line: GuildChatMessage }[] = [];

  add(line: GuildChatMessage): void {
    this.#lines = [...this.#lines, { sequence: ++this.sequence, line }].slice(-MOST_LINES);
  }

  since(sequence: number): GuildChatMessage[] {
    return this.#lines.filter((entry) => entry.sequence > sequence).map(({ line }) => line);
  }

  clear(): void {
    this.#lines = [];
  }
}
