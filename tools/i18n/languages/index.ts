import type { Locale } from "../../../main/src/i18n/locales";
import { ar } from "./ar";
import { bn } from "./bn";
import { de } from "./de";
import { es } from "./es";
import { fr } from "./fr";
import { hi } from "./hi";
import { id } from "./id";
import { it } from "./it";
import { ja } from "./ja";
import type { Language } from "./language";
import { mr } from "./mr";
import { nl } from "./nl";
import { pcm } from "./pcm";
import { pl } from "./pl";
import { pt } from "./pt";
import { ro } from "./ro";
import { sr } from "./sr";
import { tr } from "./tr";
import { uk } from "./uk";
import { ur } from "./ur";
import { vi } from "./vi";
import { zhHans } from "./zh-Hans";

export const LANGUAGES: Readonly<Record<Exclude<Locale, "en">, Language>> = {
  ar,
  bn,
  de,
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
