import type { TimelineMessage } from "./records";

const TOGETHER_MS = 120_000;
const NEAR_END_PX = 28;

/** Whether a line goes on where its author's last one ended, and needs no name of its own. */
export function isContinued(line: TimelineMessage, before: TimelineMessage | undefined): boolean {
  if (!before || line.signal || before.signal || line.sender !== before.sender) return false;
  return new Date(line.at).getTime() - new Date(before.at).getTime() < TOGETHER_MS;
}

export function isAtEnd({ scrollHeight, scrollTop, clientHeight }: Element): boolean {
  return scrollHeight - scrollTop - clientHeight < NEAR_END_PX;
}

/** The newest line of somebody else that was not there before. */
export function lineToAnnounce(
  messages: readonly TimelineMessage[],
  known: ReadonlySet<string>,
): TimelineMessage | undefined {
  return messages.findLast(({ id, own, removed }) => !own && !removed && !known.has(id));
}

/** The message that the player answers; null when it is gone. */
export function replyTo(
  replyId: string | null,
  messages: readonly TimelineMessage[],
): TimelineMessage | null | undefined {
  if (replyId === null) return undefined;
  return messages.find(({ id, removed }) => id === replyId && !removed) ?? null;
}
