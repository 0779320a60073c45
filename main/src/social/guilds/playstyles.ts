/** "Night sailing, , Trade" becomes "night-sailing" and "trade". */
export function playstyleTagsIn(text: string): string[] {
  return text
    .split(",")
    .map((tag) => tag.trim().toLowerCase().replace(/\s+/g, "-"))
    .filter((tag) => tag !== "");
}
