import { HEART_FAMILIES, HEART_FAMILY_POWERS } from "@brindova/content/heart-works";
import type { Translate } from "../../../i18n";
import { powerName } from "../../../i18n/content-names";

/** A contribution is called by the power that it is. */
export function contributionName(t: Translate, power: string): string {
  const family = HEART_FAMILIES.find((one) => HEART_FAMILY_POWERS[one] === power);
  return family ? powerName(t, family) : power;
}
