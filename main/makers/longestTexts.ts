import { type DictionaryEntry, registerDictionary } from "../src/i18n";
import { LOCALE_LOADERS, loadLocaleDictionary } from "../src/i18n/loader";

const lengthOf = (entry: DictionaryEntry) =>
  typeof entry === "string" ? entry.length : Math.max(...Object.values(entry).map((form) => form.length));

/** Says each thing in the language that needs most letters for it, to see whether it still fits. */
export async function speakAtLength(): Promise<void> {
  const longest: Record<string, DictionaryEntry> = {};
  const dictionaries = await Promise.all(Object.keys(LOCALE_LOADERS).map(loadLocaleDictionary));
  for (const dictionary of dictionaries) {
    for (const [key, entry] of Object.entries(dictionary)) {
      if (!longest[key] || lengthOf(entry) > lengthOf(longest[key])) longest[key] = entry;
    }
  }
  registerDictionary("en", longest);
}
