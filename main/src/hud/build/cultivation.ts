import { FLOWER_KIND_TABLE } from "@brindova/content/cultivation";
import type { GameState } from "@brindova/protocol/gameState";

/** The beds or flowers that the player could set out; nothing for other buildings. */
export function cultivationTargets(templateId: string, cultivation: GameState["you"]["cultivation"]) {
  if (templateId === "GARDEN_BED") {
    return (cultivation?.beds ?? []).map(({ id, technique }) => ({
      id,
      label: technique === "reed" ? "Reed Planter Bed · 1 home unit" : "Flower Planter Bed",
    }));
  }
  if (templateId !== "CULTIVATED_FLOWER") return undefined;
  return (cultivation?.flowers ?? []).map(({ id, kind }) => ({ id, label: FLOWER_KIND_TABLE[kind].name }));
}
