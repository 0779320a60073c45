import type { HallChatMessage } from "@brindova/protocol/rest/halls";

/** Without what has expired, and without text for whoever reads none. */
export function linesToShow(
  messages: readonly HallChatMessage[],
  canText: boolean,
  now: number,
): HallChatMessage[] {
  return messages.filter(({ expiresAt, signal }) => expiresAt > now && (canText || signal !== undefined));
}
