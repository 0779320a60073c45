/** `TABLE_NAMES`, `functionNames` and `TypeNames` in a text; ordinary words have no hump and no underscore. */
const CODE_NAME = /\b(?:[A-Z][A-Z0-9]*(?:_[A-Z0-9]+)+|[a-z]+(?:[A-Z][a-z0-9]*)+|(?:[A-Z][a-z0-9]+){2,})\b/g;

export const codeNamesIn = (text: string): string[] => [...new Set(text.match(CODE_NAME) ?? [])];
