/** What the makers' inbox takes and answers, and what is kept when it can't be reached. */

export interface FeedbackText {
  message: string;
  device: string;
  contact: string;
}

export interface FeedbackSubmission extends FeedbackText {
  /** The same for every attempt to send the same report, so that it is kept once. */
  id: string;
  build: string;
}

export const MOST_LETTERS = Object.freeze({ message: 5000, device: 200, contact: 254 });

const TIME_LIMIT_MS = 20_000;
const REFERENCE = /^[0-9a-f-]{36}$/;
const NOT_SAVED = "Feedback could not be saved. Please try again or save a feedback file.";
export const NOT_REACHED = "Could not reach the feedback inbox. Please try again or save a feedback file.";

/** The inbox's own words about why it did not take a report. */
export class FeedbackRefused extends Error {}

/** A version-4 UUID. Made by hand, as `randomUUID` is missing on pages that came over plain HTTP. */
export function newFeedbackId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  bytes[6] = (bytes[6]! & 0x0f) | 0x40;
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, "$1-$2-$3-$4-");
}

/** Sends a report and gives its reference. */
export async function sendFeedback({
  id,
  message,
  device,
  contact,
  build,
}: FeedbackSubmission): Promise<string> {
  const response = await fetch("/feedback", {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: JSON.stringify({ id, message, device, contact, build }),
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  });
  const answer = (await response.json()) as { id?: unknown; error?: unknown } | null;
  const reference = answer?.id;
  if (response.ok && typeof reference === "string" && REFERENCE.test(reference)) return reference;
  const reason = answer?.error;
  throw new FeedbackRefused(typeof reason === "string" && reason ? reason : NOT_SAVED);
}

export function feedbackFileText(build: string, { message, device, contact }: FeedbackText): string {
  return [
    "Brindova alpha feedback",
    `Build: ${build}`,
    `Device: ${device}`,
    `Contact: ${contact}`,
    "",
    message,
  ].join("\n");
}
