/*
 * Turns the player's cultivated beds or flowers into id and label pairs for a picker, depending on
 * the building's template.
 */
import { FLOWER_KIND_TABLE } from "@brindova/content/cultivation";
import type { GameState } from "@brindova/protocol/gameState";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";

/** The beds or flowers that the player could set out; nothing for other buildings. */
export function cultivationTargets(
  templateId: string,
  cultivation: GameState["you"]["cultivation"],
  t = DEFAULT_I18N_CONTEXT.t,
) {
  if (templateId === "GARDEN_BED") {
    const reed = t("build.reedBed", {}, "Reed Planter Bed");
    const flower = t("refit.flowerPlanterBed", {}, "Flower Planter Bed");
    return (cultivation?.beds ?? []).map(({ id, technique }) => ({
      id,
      label: technique === "reed" ? reed : flower,
    }));
  }
  // Undefined means that the building takes no plant, an empty list that it takes one and the
  // player has none. PlainPlacement relies on that difference to block its confirm button.
  if (templateId !== "CULTIVATED_FLOWER") return undefined;
  return (cultivation?.flowers ?? []).map(({ id, kind }) => ({ id, label: FLOWER_KIND_TABLE[kind].name }));
}
