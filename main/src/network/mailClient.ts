/*
 * Turns mailbox actions into REST calls. Reading, marking, answering invitations and deleting go
 * through request, while letters, parcels and parcel claims go through submit. Message ids pass
 * through one path helper.
 */
import type { MailMessage, SendLetter, SendParcel } from "@brindova/protocol/rest/mail";
import { pathSegment } from "./pathSegment";
import { request, submit } from "./transport";

/** The calls of the mailbox screens. Import them as a whole: `import * as mailClient`. */

interface Unread {
  unreadCount: number;
}

type OneMessage = Unread & { message: MailMessage };

/** As many letters of a folder are listed at once. */
export const MOST_LISTED = 30;

/**
 * Offset counts letters, not pages: with the default limit of 30 the second page starts at 30.
 */
export function listMail(mailboxId: string, folder = "inbox", offset = 0, limit = MOST_LISTED) {
  const query = `mailboxId=${encodeURIComponent(mailboxId)}&folder=${folder}&offset=${offset}&limit=${limit}`;
  return request<Unread & { messages: MailMessage[] }>(`/v1/mail?${query}`);
}

export function sendMail(letter: SendLetter) {
  return submit("/v1/mail/send", letter);
}

export function sendParcel(parcel: SendParcel) {
  return submit("/v1/mail/send-parcel", parcel);
}

export function markMailRead(messageId: string, mailboxId: string) {
  return request<OneMessage>(`${messagePath(messageId)}/read`, "POST", { mailboxId });
}

export function answerMailInvite(
  messageId: string,
  answer: { mailboxId: string; decision: "accept" | "decline" },
) {
  return request<OneMessage>(`${messagePath(messageId)}/action`, "POST", answer);
}

/**
 * A destination belongs to a claim only; the type rules it out when declining.
 */
export type ParcelAnswer =
  | { mailboxId: string; decision: "claim"; destination: "bag" | "storage" }
  | { mailboxId: string; decision: "decline" };

export function claimParcel(messageId: string, answer: ParcelAnswer) {
  return submit<OneMessage>(`${messagePath(messageId)}/claim`, answer);
}

export function deleteMail(messageId: string, mailboxId: string) {
  // The mailbox goes in the query, since this call sends no body.
  const query = `mailboxId=${encodeURIComponent(mailboxId)}`;
  return request<Unread>(`${messagePath(messageId)}?${query}`, "DELETE");
}

/**
 * Throws for an empty id, "." or "..", and does so while the address is built: the caller gets an
 * exception, not a rejected promise.
 */
function messagePath(id: string): string {
  return `/v1/mail/${pathSegment(id)}`;
}
