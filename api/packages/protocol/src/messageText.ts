const graphemes = new Intl.Segmenter("en", { granularity: "grapheme" });
const utf8 = new TextEncoder();

/** How long a message is: in characters as people count them, and in UTF-8. */
export function measureMessageText(text: string): { graphemes: number; bytes: number } {
  let count = 0;
  for (const _ of graphemes.segment(text)) count++;
  return { graphemes: count, bytes: utf8.encode(text).length };
}
