import { DEFAULT_LOCALE, normalizeLocale, withDecimalSign } from "./locales";
import { DICTIONARY_STORE, type Dictionary, type DictionaryEntry, translate } from "./store";

/**
 * The server and the shared rules speak English. What they tell is looked up by its English sentence, where `{{…}}` stands
 * for whatever differs: `told.{{item}} is not a readable scroll.`
 */
const TOLD = "told.";
/** These hold what has a translation of its own. Others hold numbers, or a player's name. */
const THINGS: readonly string[] = ["thing", "things", "cave", "cove", "place", "effect", "wait"];

interface Sentence {
  key: string;
  pattern: RegExp;
}

/** Maps and names in the world ask for the same few with every picture. */
const answers = new WeakMap<ReadonlyMap<string, DictionaryEntry>, Map<string, string>>();
const MOST_ANSWERS = 500;
const sentences = new WeakMap<ReadonlyMap<string, DictionaryEntry>, readonly Sentence[]>();
const thingKeys = new Map<string, string>();

/** What things are called in English, and the keys of their names. */
export function knowThings(keys: Readonly<Record<string, string>>): void {
  for (const [name, key] of Object.entries(keys)) thingKeys.set(name.toLowerCase(), key);
}

/** A sentence of the game in the player's language, or as it is where the language has none for it. */
export function told(locale: string, text: string): string {
  const code = normalizeLocale(locale);
  const dictionary = DICTIONARY_STORE.get(code);
  if (code === DEFAULT_LOCALE || !text || !dictionary) return text;
  const known = answers.get(dictionary) ?? new Map<string, string>();
  const answer =
    known.get(text) ??
    withAttributes(
      code,
      toldWhole(code, text) ?? toldInParts(code, text) ?? toldOfSomebody(code, text) ?? text,
    );
  if (known.size >= MOST_ANSWERS) known.clear();
  answers.set(dictionary, known.set(text, answer));
  return answer;
}

/** "+4 STR +2 CRF", in the letters that the character sheet has for them. */
function withAttributes(code: string, text: string): string {
  return text.replace(/(?<=\+\d+ )(?:STR|END|AGI|CRF|PER)\b/g, (name) =>
    translate(code, `pack.attribute.${name.toLowerCase()}`, {}, name),
  );
}

/** The language that the page has now, for whatever is no component. */
const localeHere = () => globalThis.document?.documentElement?.lang || DEFAULT_LOCALE;

export const toldHere = (text: string): string => told(localeHere(), text);

/** "9.6" for 9.58. */
export const tenthsHere = (value: number): string => withDecimalSign(value.toFixed(1), localeHere());

function toldWhole(code: string, text: string): string | undefined {
  const dictionary = DICTIONARY_STORE.get(code);
  if (!dictionary) return undefined;
  const name = thingKeys.get(text.toLowerCase());
  if (name) return translate(code, name, {}, text);
  if (dictionary.has(`told.${text}`)) return translate(code, `told.${text}`);
  for (const { key, pattern } of sentencesOf(dictionary)) {
    const values = pattern.exec(text)?.groups;
    if (values) return translate(code, key, withThings(code, values));
  }
  return undefined;
}

/**
 * Between two sentences, with a remark in brackets or the experience behind one, and between two remarks of a line. A
 * sentence can begin with a player's name, and that with a small letter.
 */
const BETWEEN = /((?<=[.!?)]|\d XP) (?=\p{Lu})|(?<=[.!?]) (?=[\p{L}\d(])| · )/u;

/** Several sentences that were put together, if the language has them all. Some belong together: the longest first. */
function toldInParts(code: string, text: string): string | undefined {
  const parts = text.split(BETWEEN);
  for (let end = parts.length - 2; end > 0; end -= 2) {
    const first = toldWhole(code, parts.slice(0, end).join(""));
    const rest = parts.slice(end + 1).join("");
    const others = first && (toldWhole(code, rest) ?? toldInParts(code, rest));
    if (others) return first + parts[end] + others;
  }
  return undefined;
}

/** "Mara · The order holds.": the name stays. What stands behind a colon may be a player's own words. */
function toldOfSomebody(code: string, text: string): string | undefined {
  const [, name, deed] = /^([^:]+? · )(.+)$/.exec(text) ?? [];
  const own = deed && (toldWhole(code, deed) ?? toldInParts(code, deed));
  return own && name + own;
}

/** Those with something to fill in, the most exact first. */
function sentencesOf(dictionary: ReadonlyMap<string, DictionaryEntry>): readonly Sentence[] {
  const known = sentences.get(dictionary);
  if (known) return known;
  const keys = [...dictionary.keys()].filter((key) => key.startsWith(TOLD) && key.includes("{{"));
  const found = keys
    .sort((one, other) => fixedLength(other) - fixedLength(one))
    .map((key) => ({ key, pattern: patternOf(key.slice(TOLD.length)) }));
  sentences.set(dictionary, found);
  return found;
}

const fixedLength = (key: string) => key.replace(/\{\{\w+\}\}/g, "").length;

/** What is put in ends no sentence or remark: the next would be another one. Only an effect is a sentence itself. */
export function patternOf(sentence: string): RegExp {
  const literal = sentence.replace(/[.*+?^$()|[\]\\]/g, "\\$&").replace("{{effect}}", "(?<effect>.+?)");
  return new RegExp(`^${literal.replace(/\{\{(\w+)\}\}/g, "(?<$1>(?:(?![.!?](?: |$)| · ).)+?)")}$`);
}

function withThings(code: string, values: Dictionary): Dictionary {
  const named = ([place, value]: [string, DictionaryEntry]) => {
    if (THINGS.includes(place)) return [place, thingsIn(code, String(value))] as const;
    // No other value: a player's name can look like a number, too.
    return [place, place === "seconds" ? withDecimalSign(String(value), code) : value] as const;
  };
  return Object.fromEntries(Object.entries(values).map(named));
}

/** A name in a list, whose words have capitals. */
const NAME = /\p{Lu}[\p{L}’-]*(?: (?:& )?\p{Lu}[\p{L}’-]*)*/gu;
/** What stands between the numbers and commas of a list. */
const WORDS = /\p{L}(?:[\p{L} &:’-]*\p{L})?/gu;

/** "Timber Workbench", or "12 Wood and 3 Stone": a list reads with commas everywhere. */
function thingsIn(code: string, text: string): string {
  const nameOf = (name: string) => toldWhole(code, name);
  return (
    nameOf(text) ??
    // Within a sentence a label can begin small.
    nameOf(text.charAt(0).toUpperCase() + text.slice(1)) ??
    text
      .replace(/ and /g, ", ")
      .replace(WORDS, (words) => nameOf(words) ?? words.replace(NAME, (name) => nameOf(name) ?? name))
  );
}
