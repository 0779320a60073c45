/** What is particular to one language: told to its translator, and held against its texts. */
export interface Language {
  /** Its files still hold English; goes as soon as `npm run i18n:check` counts 0. */
  isUntranslated?: boolean;
  /** How the player is addressed and what buttons, hints and headings look like. */
  manner: readonly string[];
  /** The opening and the closing mark around quoted words. */
  quotes: readonly [string, string];
  /** The apostrophe, if the language writes one. */
  apostrophe?: "’";
  /** Keys, or whole sections, that write the typewriter's apostrophe instead. */
  straightApostrophe?: readonly string[];
  /** The letters of the language beside A to Z; for another script, all of its letters, as a character class. */
  letters: string;
  /** The words in Latin letters that a language of another script may hold. */
  latinWords?: readonly string[];
  /** Keys whose texts are in Latin letters although the language has another script. */
  latinKeys?: readonly string[];
  /** The letters of those texts, beside A to Z. */
  latinLetters?: string;
  /** The only texts with the language's own digits; all others write 0 to 9. */
  ownDigits?: readonly string[];
  /** Signs beside the common ones. */
  signs?: string;
  /** Common signs that the language never writes. */
  without?: string;
  /** A space stands before : ; ! ? */
  spacedMarks?: boolean;
  /** How sentences end, where it is not as in English. */
  ends?: Readonly<Partial<Record<"." | "?" | "!" | ":", string>>>;
  /** Texts that may end in another way than the English one. */
  endsOtherwise?: readonly string[];
  /** Whether the file holds the keys that no screen reads any more. */
  hasUnread: boolean;
  /** Texts that stay as in English, because the language says it the same way. */
  sameAsEnglish: readonly string[];
  /** The same among the texts beside the code. */
  sameInline?: readonly string[];
  terms: readonly Term[];
}

/** A word of the game, how this language says it, and the keys whose texts must hold it. */
export type Term = readonly [english: string, text: string, keys: string, note?: string];

/** Placeholders with a sign, and the name of the game. */
export const SAME_EVERYWHERE = ["harvest.collected", "common.appName"] as const;
