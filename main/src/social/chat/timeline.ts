import type { Translate } from "../../i18n";
import type { Announcement } from "../socialPresentation";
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

/** What a screen reader says of a new line. */
export function announcementOf(
  t: Translate,
  mode: Announcement,
  channel: string,
  { name, text }: Pick<TimelineMessage, "name" | "text">,
): string {
  return mode === "message"
    ? t("social.messageFrom", { name, text }, "{{name}}. {{text}}")
    : t("social.newMessage", { channel }, "New message in {{channel}}");
}

/** The message that the player answers; null when it is gone. */
export function replyTo(
  replyId: string | null,
  messages: readonly TimelineMessage[],
): TimelineMessage | null | undefined {
  if (replyId === null) return undefined;
  return messages.find(({ id, removed }) => id === replyId && !removed) ?? null;
}
