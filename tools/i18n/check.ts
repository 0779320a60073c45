import { LOCALE_LOADERS } from "../../main/src/i18n/loader";
import { SUPPORTED_LOCALES } from "../../main/src/i18n/locales";
import { faultsOf } from "./gauge";

/** Prints what is left to do in one language, or how much in each. */
const wanted = process.argv.slice(2);
const locales = SUPPORTED_LOCALES.filter((locale) => locale !== "en");
const unknown = wanted.filter((code) => !locales.some((locale) => locale === code));
if (unknown.length > 0) {
  console.error(`No such language: ${unknown.join(", ")}. There are ${locales.join(", ")}.`);
  process.exit(1);
}

let left = 0;
for (const locale of locales) {
  if (wanted.length > 0 && !wanted.includes(locale)) continue;
  const faults = faultsOf(locale, await LOCALE_LOADERS[locale]());
  left += faults.length;
  if (wanted.length === 0) console.log(`${locale}: ${faults.length}`);
  else for (const { section, key, what } of faults) console.log(`${section}  ${key}  ${what}`);
}
console.log(`${left} left`);
process.exit(left > 0 ? 1 : 0);
