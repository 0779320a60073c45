import { pluralCategory } from "../../../i18n";

/**
 * "3 Crowns", for a noun of which there is one form only. Where a noun changes with its number, as in Polish, the number
 * stands behind it: "Korony: 3".
 */
export function amountOf(locale: string, amount: number, noun: string): string {
  const isDeclined = pluralCategory(locale, 3) === "few";
  return isDeclined ? `${noun}: ${amount}` : `${amount} ${noun}`;
}
