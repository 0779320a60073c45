/** Whether one plays with fingers alone: then no text names a key. */
export const isByTouch = (): boolean => globalThis.matchMedia?.("(hover: none)").matches ?? false;

/** An English text for a mouse, as one reads it who plays with fingers alone. */
export function inTouchWords(text: string): string {
  if (!isByTouch()) return text;
  return text.replace(/\bclick\b/g, "tap").replace(/\bClick\b/g, "Tap");
}
