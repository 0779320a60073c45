/*
 * Gathers the texts of all languages in one table by language code. The imports are static, so
 * whoever imports it loads every language; the loader takes the English row directly instead.
 */
import type { Locale } from "../../locales";
import type { InlineTexts } from "../types";
import ar from "./ar";
import bn from "./bn";
import de from "./de";
import en from "./en";
import es from "./es";
import fr from "./fr";
import hi from "./hi";
import id from "./id";
import it from "./it";
import ja from "./ja";
import mr from "./mr";
import nl from "./nl";
import pcm from "./pcm";
import pl from "./pl";
import pt from "./pt";
import ro from "./ro";
import sr from "./sr";
import tr from "./tr";
import uk from "./uk";
import ur from "./ur";
import vi from "./vi";
import zhHans from "./zh-Hans";

/**
 * A language added to SUPPORTED_LOCALES does not compile until it has its row here.
 */
export const INLINE_ROWS: Readonly<Record<Locale, InlineTexts>> = {
  ar,
  bn,
  de,
  en,
  es,
  fr,
  hi,
  id,
  it,
  ja,
  mr,
  nl,
  pcm,
  pl,
  pt,
  ro,
  sr,
  tr,
  uk,
  ur,
  vi,
  "zh-Hans": zhHans,
};
