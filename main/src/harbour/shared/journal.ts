/** A player's journal before anything of it has been read. */
export function emptyJournal(accountId: string) {
  return { accountId, records: [], facts: {}, loaded: false, loading: false, pages: 1 };
}
