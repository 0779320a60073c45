import { UNREAD_KEYS, UNTRANSLATED } from "../../main/src/i18n/catalogue";
import { ENGLISH_DICTIONARY } from "../../main/src/i18n/english";
import { LOCALE_LOADERS } from "../../main/src/i18n/loader";
import { normalizeLocale } from "../../main/src/i18n/locales";

/** Prints a translator's sheet: key, English text, the language's text where it has one already. */
const locale = normalizeLocale(process.argv[2]);
if (locale === "en") {
  console.error("Name a language, for example: npm run i18n:sheet -- de");
  process.exit(1);
}

const { default: dictionary } = await LOCALE_LOADERS[locale]();
const untranslated = UNTRANSLATED.includes(locale);
const unread: readonly string[] = UNREAD_KEYS;

for (const [key, english] of Object.entries(ENGLISH_DICTIONARY)) {
  if (unread.includes(key)) continue;
  const text = untranslated ? "" : dictionary[key];
  console.log([key, shown(english), shown(text ?? "")].join("\t"));
}

function shown(entry: unknown): string {
  return typeof entry === "string" ? entry.replaceAll("\n", "⏎") : JSON.stringify(entry);
}
