import { join } from "node:path";
import { ENGLISH_DICTIONARY } from "../../main/src/i18n/english";
import { inlineLocaleStrings, projectStrings } from "../../main/src/i18n/inline";
import ENGLISH_INLINE_TEXTS from "../../main/src/i18n/inline/rows/en";
import { callsUnder } from "./calls";
import { COMPUTED } from "./computed";

/** Every text that has its English in `main/src/i18n`. */
export const ENGLISH_TEXTS: Readonly<Record<string, unknown>> = {
  ...ENGLISH_DICTIONARY,
  ...projectStrings(ENGLISH_INLINE_TEXTS),
  ...inlineLocaleStrings("en", ENGLISH_INLINE_TEXTS),
};

export const CALLS = callsUnder(join(import.meta.dirname, "../../main/src"));

/** A text whose English stands only where the code asks for it. */
export interface CalledText {
  english: string;
  /** What else the same key says in English, on another screen. */
  others: readonly string[];
  /** The files that ask for it; none for names out of a table. */
  files: readonly string[];
}

export const CALLED_TEXTS: ReadonlyMap<string, CalledText> = new Map([...namesOutOfTables(), ...atCalls()]);

function namesOutOfTables(): [string, CalledText][] {
  return Object.entries(COMPUTED).flatMap(([beginning, names]) => {
    const texts = Array.isArray(names) ? names.map((name) => [name, name]) : Object.entries(names);
    return texts
      .filter(([name]) => !Object.hasOwn(ENGLISH_TEXTS, beginning + name))
      .map(([name, english]): [string, CalledText] => [beginning + name, { english, others: [], files: [] }]);
  });
}

function atCalls(): [string, CalledText][] {
  const calls = CALLS.filter(({ key, isComputed }) => !isComputed && !Object.hasOwn(ENGLISH_TEXTS, key));
  return [...new Set(calls.map(({ key }) => key))].map((key) => {
    const askers = calls.filter((call) => call.key === key);
    const [english = key, ...others] = new Set(askers.flatMap((call) => call.english ?? []));
    return [key, { english, others, files: [...new Set(askers.map(({ file }) => file))] }];
  });
}
