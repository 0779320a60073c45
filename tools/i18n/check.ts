/*
 * Loads each wanted language, or all when none is named, and gauges it against the English. Named
 * languages get a line for each fault, the others just their number. Overlong texts are printed
 * but not counted.
 */
import { LOCALE_LOADERS } from "../../main/src/i18n/loader";
import { type Fault, faultsOf, longTextsOf } from "./gauge";
import { TRANSLATED_LOCALES } from "./languages";

/** Prints what is left to do in the languages named, or how much in each. */
const wanted = process.argv.slice(2);
/**
 * A mistyped code ends the run before anything is loaded.
 */
const unknown = wanted.filter((code) => !TRANSLATED_LOCALES.some((locale) => locale === code));
if (unknown.length > 0) {
  console.error(`No such language: ${unknown.join(", ")}. There are ${TRANSLATED_LOCALES.join(", ")}.`);
  process.exit(1);
}

let left = 0;
for (const locale of TRANSLATED_LOCALES.filter((code) => wanted.length === 0 || wanted.includes(code))) {
  const texts = await LOCALE_LOADERS[locale]();
  const faults = faultsOf(locale, texts);
  left += faults.length;
  if (wanted.length === 0) {
    console.log(`${locale}: ${faults.length}`);
    continue;
  }
  for (const fault of longTextsOf(locale, texts)) console.log(`worth a look: ${lineOf(fault)}`);
  for (const fault of faults) console.log(lineOf(fault));
}
console.log(`${left} left`);
// Fails while a fault is left, so that a script can wait for zero.
process.exit(left > 0 ? 1 : 0);

function lineOf({ section, key, what }: Fault): string {
  return `${key.startsWith(section) ? key : `${section} ${key}`} ${what}`;
}
