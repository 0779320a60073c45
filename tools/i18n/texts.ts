import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { UNREAD_KEYS } from "../../main/src/i18n/catalogue";
import { ENGLISH_DICTIONARY } from "../../main/src/i18n/english";
import { ENGLISH_CONTENT_NAMES } from "../../main/src/i18n/english/content-names";
import { ENGLISH_GUILD_TEXTS } from "../../main/src/i18n/english/guild";
import { ENGLISH_SHELL_TEXTS } from "../../main/src/i18n/english/own";
import { ENGLISH_SCREEN_TEXTS } from "../../main/src/i18n/english/screen-texts";
import ENGLISH_INLINE_TEXTS from "../../main/src/i18n/inline/rows/en";
import type { InlineTexts } from "../../main/src/i18n/inline/types";
import { type LanguageTexts, LOCALE_LOADERS } from "../../main/src/i18n/loader";
import type { DictionaryEntry } from "../../main/src/i18n/store";
import { CALLED_TEXTS } from "./called";

/** One text to translate, under the section of the file that holds it. */
export interface Source {
  section: string;
  /** As written in the file, with the section before it where the name alone says too little. */
  key: string;
  english: DictionaryEntry;
}

/** The sections of `locales/*.ts`, in their order. */
const FILE_SECTIONS: Readonly<Record<string, Readonly<Record<string, DictionaryEntry>>>> = {
  CONTENT_NAME_TEXTS: ENGLISH_CONTENT_NAMES,
  PANEL_TEXTS: ENGLISH_SCREEN_TEXTS,
  GUILD_BY_KEY: ENGLISH_GUILD_TEXTS,
  SHELL_TEXTS: ENGLISH_SHELL_TEXTS,
};
const UNREAD: ReadonlySet<string> = new Set(UNREAD_KEYS);

/** The texts of a language's file; some files leave out what no screen reads any more. */
export function fileSources(hasUnread: boolean): Source[] {
  return Object.entries(FILE_SECTIONS).flatMap(([section, texts]) =>
    Object.entries(texts)
      .filter(([key]) => hasUnread || !UNREAD.has(key))
      .map(([key, english]) => ({ section, key, english: buildingName(key) ?? english })),
  );
}

/** The texts that live beside the code. */
export const INLINE_SOURCES: readonly Source[] = flattened(ENGLISH_INLINE_TEXTS);

/** The English of everything, in the shape of a language. */
export const ENGLISH: LanguageTexts = {
  default: ENGLISH_DICTIONARY,
  inlineTexts: ENGLISH_INLINE_TEXTS,
  calledTexts: Object.fromEntries([...CALLED_TEXTS].map(([key, { english }]) => [key, english])),
};

/** The section of `called/*.ts`: what has its English only where the code asks for it. */
export const CALLED = "CALLED_TEXTS";
export const CALLED_SOURCES: readonly Source[] = [...CALLED_TEXTS].map(([key, { english }]) => ({
  section: CALLED,
  key,
  english,
}));

const languages = await Promise.all(Object.values(LOCALE_LOADERS).map((load) => load()));
/** Texts are written first and translated later, then into all languages at once. */
const TRANSLATED_KEYS = new Set(languages.flatMap(({ calledTexts }) => Object.keys(calledTexts)));

export function isTranslated(key: string): boolean {
  return TRANSLATED_KEYS.has(key);
}

/** What a finished language holds. */
export function sourcesFor(hasUnread: boolean): Source[] {
  const called = CALLED_SOURCES.filter(({ key }) => isTranslated(key));
  return [...fileSources(hasUnread), ...INLINE_SOURCES, ...called];
}

/** A language's own texts by section and key, as `idOf` writes them. */
export function textsOf(language: LanguageTexts): Map<string, DictionaryEntry> {
  const { default: file, inlineTexts, calledTexts } = language;
  const sections = Object.entries(FILE_SECTIONS).flatMap(([section, texts]) =>
    Object.keys(texts)
      .filter((key) => Object.hasOwn(file, key))
      .map((key) => [idOf({ section, key }), file[key]] as const),
  );
  const inline = flattened(inlineTexts).map((source) => [idOf(source), source.english] as const);
  const called = Object.entries(calledTexts).map(
    ([key, text]) => [idOf({ section: CALLED, key }), text] as const,
  );
  return new Map([...sections, ...inline, ...called]);
}

export function idOf({ section, key }: Pick<Source, "section" | "key">): string {
  return `${section} ${key}`;
}

/**
 * How many letters a label may have before it is cut off or pushes its neighbours aside; a sentence
 * wraps and needs no limit. Chinese and Japanese letters count double.
 */
export function roomFor(english: DictionaryEntry): number {
  const width = widthOf(english);
  if (width > 40) return Number.POSITIVE_INFINITY;
  return Math.max(12, Math.round(width * (width <= 10 ? 2 : 1.6)));
}

export function widthOf(entry: DictionaryEntry): number {
  const text = typeof entry === "string" ? entry : entry.other;
  return [...text].length + (text.match(/[\u3000-\u9FFF\uFF00-\uFFEF]/g)?.length ?? 0);
}

/** The English texts hold bare ids for buildings; a translator needs their names. */
function buildingName(key: string): string | undefined {
  if (!key.startsWith("building.")) return undefined;
  const id = key.slice("building.".length);
  return (BUILDING_HIERARCHY as Readonly<Record<string, { name: string }>>)[id]?.name;
}

function flattened(texts: InlineTexts): Source[] {
  return walk("", texts);
}

function walk(section: string, texts: object): Source[] {
  return Object.entries(texts).flatMap(([name, value]: [string, unknown]) => {
    const path = section ? `${section}.${name}` : name;
    if (typeof value !== "string") return walk(path, value as object);
    return [{ section: section || name, key: name.includes(".") ? name : path, english: value }];
  });
}
