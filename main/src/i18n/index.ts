export { LanguagePicker } from "./LanguagePicker";
export * from "./locales";
export * from "./plural";
export * from "./provider";
export {
  type Dictionary,
  type DictionaryEntry,
  hasDictionary,
  interpolate,
  registerDictionary,
  setLocaleLoader,
  type TextParameters,
  translate,
} from "./store";
