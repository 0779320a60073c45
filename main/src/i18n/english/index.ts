import type { Dictionary } from "../store";
import { ENGLISH_CONTENT_NAMES } from "./content-names";
import { ENGLISH_GUILD_TEXTS } from "./guild";
import { ENGLISH_SHELL_TEXTS } from "./own";
import { ENGLISH_SCREEN_TEXTS } from "./screen-texts";

/** The English texts, on which every other language falls back. Each key stands in one of the four only. */
export const ENGLISH_DICTIONARY: Dictionary = {
  ...ENGLISH_GUILD_TEXTS,
  ...ENGLISH_SHELL_TEXTS,
  ...ENGLISH_CONTENT_NAMES,
  ...ENGLISH_SCREEN_TEXTS,
};
