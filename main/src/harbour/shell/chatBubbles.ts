/** Words over people's heads: one bubble for each account, on the page's clock in milliseconds. */

export interface ChatBubble {
  eventId: string;
  accountId: string;
  /** Of who speaks. */
  name: string;
  text: string;
  createdAt: number;
  /**
   * Full opacity lasts until here; the fade then runs to `expiresAt`.
   */
  fadeStartAt: number;
  expiresAt: number;
}

interface SpokenLine {
  event_id: string;
  account_id?: string;
  character_name?: string;
  username?: string;
  text: string;
}

const SHORTEST_MS = 5500;
const LONGEST_MS = 9000;
const FADE_MS = 650;
const DRIFT_PX = 8;

/**
 * Each run of control characters and white space becomes one space, so text made of nothing else
 * ends up empty and gets no bubble.
 */
export function cleanBubbleText(text: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what must not be shown
  return text.replace(/[\u0000-\u001f\u007f\s]+/g, " ").trim();
}

export function chatBubbleDurationMs(text: string): number {
  // The first 40 characters add nothing: 100 give 5500 + 60 * 20 = 6700 ms, and from 215 on it
  // stays at 9000.
  return Math.min(LONGEST_MS, SHORTEST_MS + Math.max(0, text.length - 40) * 20);
}

export function dropExpiredBubbles(bubbles: readonly ChatBubble[], now: number): ChatBubble[] {
  return bubbles.filter(({ expiresAt }) => expiresAt > now);
}

export function addChatBubble(bubbles: readonly ChatBubble[], line: SpokenLine, now: number): ChatBubble[] {
  const { event_id: eventId, account_id: accountId } = line;
  const text = cleanBubbleText(line.text);
  const left = dropExpiredBubbles(bubbles, now);
  if (!text || !accountId) return left;
  const name = line.character_name || line.username || "";
  const fadeStartAt = now + chatBubbleDurationMs(text);
  const expiresAt = fadeStartAt + FADE_MS;
  const bubble = { eventId, accountId, name, text, createdAt: now, fadeStartAt, expiresAt };
  // Replaces the account's earlier bubble and puts the new one last.
  return [...left.filter((other) => other.accountId !== accountId), bubble];
}

export function chatBubbleFade({ fadeStartAt, expiresAt }: ChatBubble, now: number) {
  if (now >= expiresAt) return { opacity: 0, fadeDriftPx: DRIFT_PX, expired: true };
  if (now <= fadeStartAt) return { opacity: 1, fadeDriftPx: 0, expired: false };
  // Halfway through the fade `left` is 0.5 and `gone` 0.75, so the opacity is 0.25 and the drift 6
  // pixels.
  const left = 1 - (now - fadeStartAt) / Math.max(1, expiresAt - fadeStartAt);
  const gone = 1 - left * left;
  return { opacity: Math.max(0, 1 - gone), fadeDriftPx: DRIFT_PX * gone, expired: false };
}

export function nextBubbleRefreshMs(bubbles: readonly ChatBubble[], now: number): number | null {
  if (bubbles.length === 0) return null;
  const next = Math.min(...bubbles.map(({ expiresAt }) => expiresAt));
  // Aims 20 ms past the next expiry, so that the bubble is over by then. An overdue one still
  // waits 16 ms.
  return Math.max(16, Math.ceil(next - now) + 20);
}
