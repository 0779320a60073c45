/** What a creator reads of a failure. The browser's own words for a lost line tell nobody anything. */
export function messageOf(error: unknown, otherwise = "The Studio could not save this change."): string {
  const isSpoken = error instanceof Error && !(error instanceof TypeError);
  return (isSpoken && error.message) || otherwise;
}
