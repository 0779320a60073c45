import { registerDictionary } from "./store";

/** The first step of every page: the English texts, and the way to the other languages. */
export function initI18n(): void {
  registerDictionary("en", {});
}
