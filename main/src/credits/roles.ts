import type { CraftCredit } from "@brindova/protocol/rest/credits";
import { useI18n } from "../i18n";

/** What somebody did for a work, in the player's language. */
export function useCreditRoleLabels(): Record<CraftCredit["kind"], string> {
  const { t } = useI18n();
  return {
    designer: t("project.designed", {}, "Designed"),
    maker: t("project.made", {}, "Prepared"),
    installer: t("project.installed", {}, "Fitted"),
    licensor: t("project.licensedArt", {}, "Creator design"),
  };
}
