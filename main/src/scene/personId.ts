/** People are selected and led to by ids, as things are. Theirs begin so. */
const PERSON = "peer:";

export const personId = (accountId: string): string => PERSON + accountId;

/** Whose id it is; nothing for that of a thing. */
export function accountOf(id: string | null | undefined): string | undefined {
  return id?.startsWith(PERSON) ? id.slice(PERSON.length) : undefined;
}
