import { type Locale, SUPPORTED_LOCALES } from "../locales";
import { INLINE_ROWS } from "./rows";
import type { InlineTexts } from "./types";

/** A family's texts by language, in the order of its keys. */
export type TextTable = Readonly<Record<Locale, readonly string[]>>;

/** Builds the ordered rows of a family from the keyed texts that translators write. */
export function tableOf<Key extends string>(
  keys: readonly Key[],
  family: (texts: InlineTexts) => Readonly<Record<Key, string>>,
): TextTable {
  return byLocale((texts) => keys.map((key) => family(texts)[key]));
}

export function byLocale<Row>(rowOf: (texts: InlineTexts) => Row): Readonly<Record<Locale, Row>> {
  const rows = SUPPORTED_LOCALES.map((locale) => [locale, rowOf(INLINE_ROWS[locale])] as const);
  return Object.freeze(Object.fromEntries(rows) as Record<Locale, Row>);
}

/** Gives one row of a family its keys. */
export function zip(keys: readonly string[], row: readonly string[]): Record<string, string> {
  return Object.fromEntries(keys.map((key, index) => [key, row[index]]));
}
