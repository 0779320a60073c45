/*
 * Writes one translator's sheet to the console, for the locale code given as the first argument.
 * It runs from top to bottom on loading: the code is looked up, the language's head is printed,
 * then three lists of sources follow under the paths of the files they belong to. A list passes
 * from printFile through printSection to lineOf, which gives one source the shape of an object
 * entry with its notes behind it. printSection reads the shared `language`, so that has to be set
 * before the first printFile.
 */
import { CALLED_TEXTS } from "./called";
import { LANGUAGES, TRANSLATED_LOCALES } from "./languages";
import { type Language, SAME_EVERYWHERE } from "./languages/language";
import { familyOf, placeOf } from "./places";
import { CALLED_SOURCES, fileSources, INLINE_SOURCES, roomFor, type Source } from "./texts";

/**
 * Prints what a translator needs: the language's manner and terms, then every text in the shape
 * of the files that hold the language, with its place on the screen and the room it has there.
 */
const locale = TRANSLATED_LOCALES.find((code) => code === process.argv[2]);
if (!locale) {
  console.error("Name a language, for example: npm run i18n:sheet -- de");
  process.exit(1);
}

const language = LANGUAGES[locale];
const [open, close] = language.quotes;
print(
  `# ${locale}`,
  "",
  ...language.manner.map((line) => `- ${line}`),
  `- Quotes: ${open}…${close} Apostrophe: ${language.apostrophe ?? "none"}`,
  "",
  "## Fixed terms",
  "",
  ...language.terms.map(([english, text, , note]) => `${english}: ${text}${note ? ` (${note})` : ""}`),
  "",
);
printFile(`main/src/i18n/locales/${locale}.ts`, fileSources(language.hasUnread));
printFile(`main/src/i18n/inline/rows/${locale}.ts`, INLINE_SOURCES);
printFile(`main/src/i18n/called/${locale}.ts`, CALLED_SOURCES);

function printFile(path: string, sources: readonly Source[]) {
  print(`# ${path}: ${sources.length} texts`);
  for (const section of new Set(sources.map((source) => source.section))) {
    print("", `## ${section}`, "");
    printSection(sources.filter((source) => source.section === section));
  }
  print("");
}

/** What a whole family is, is said once, above it. */
function printSection(sources: readonly Source[]) {
  let above: string | undefined;
  for (const source of sources) {
    const [prefix, place] = familyOf(source.key) ?? [];
    if (prefix && prefix !== above) print(`// ${prefix}…  ${place}`);
    // A key without a family sets this back to undefined, so the same family gets its heading
    // again if it returns later.
    above = prefix;
    print(lineOf(source, language));
  }
}

function lineOf({ section, key, english }: Source, language: Language): string {
  const name = key.startsWith(`${section}.`) ? key.slice(section.length + 1) : key;
  const room = roomFor(english);
  const { others = [], files = [] } = CALLED_TEXTS.get(key) ?? {};
  // An infinite room gives no note. An English label of 10 letters gives "at most 20", one of 3
  // letters the floor of 12.
  const notes = [placeOf(key) ?? files.join(", "), Number.isFinite(room) ? `at most ${room}` : undefined];
  if (others.length > 0) notes.push(`must do for “${others.join("” and “")}” too`);
  if (stays(key, language)) notes.push("STAYS AS IT IS");
  if (language.latinKeys?.some((latin) => latin === key || latin === section)) notes.push("LATIN LETTERS");
  return `${/\W/.test(name) ? `"${name}"` : name}: ${JSON.stringify(english)}, // ${notes.filter(Boolean).join("; ")}`;
}

function stays(key: string, { sameAsEnglish, sameInline = [] }: Language): boolean {
  return [...SAME_EVERYWHERE, ...sameAsEnglish, ...sameInline].includes(key);
}

function print(...lines: string[]) {
  console.log(lines.join("\n"));
}
