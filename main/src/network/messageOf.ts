/** What a player reads of a failure. The browser's own words for a lost line tell nobody anything. */
export function messageOf(failure: unknown, otherwise: string): string {
  const isSpoken = failure instanceof Error && !(failure instanceof TypeError);
  return (isSpoken && failure.message) || otherwise;
}
