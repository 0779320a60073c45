import { HEART_FAMILIES, HEART_FAMILY_POWERS } from "@brindova/content/heart-works";
import { powerName } from "./content-names";
import type { Translate } from "./provider";
import { toldHere } from "./told";

/** What is done at a mechanism. What is done there without a heart has no name of its own. */
export function abilityName(t: Translate, power: string): string {
  const family = HEART_FAMILIES.find((one) => HEART_FAMILY_POWERS[one] === power);
  return family ? powerName(t, family) : toldHere(power);
}
