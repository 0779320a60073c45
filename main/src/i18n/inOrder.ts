import { isRtlLocale } from "./locales";
import { localeHere } from "./provider";

/** "Shell → Wave → Star", the way one reads. Names in Latin letters don't turn the row. */
export function inOrder(names: readonly string[]): string {
  if (!isRtlLocale(localeHere())) return names.join(" → ");
  // The mark before them turns a line that begins with them.
  return `\u200f${names.map((name) => `\u2068${name}\u2069`).join(" ← ")}`;
}
