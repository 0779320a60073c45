import type { Emote } from "@brindova/rules/locomotion/state";

const CHAT_EMOTES = new Map<string, Emote>([
  ["/sit", "sit"],
  ["/dance", "dance"],
  ["/yes", "yes"],
  ["/foldarms", "foldarms"],
]);

/** The gesture that is written instead of words. */
export function emoteOf(text: string): Emote | undefined {
  return CHAT_EMOTES.get(text.trim().toLowerCase());
}
