import type { BuildingTemplateId } from "./game/templates";
import { table } from "./table";

/** Of one player. */
export const MAX_CONFIGURED_CRAFTS = 40;

export const CREATOR_FINISH_IDS = Object.freeze([
  "natural",
  "gale-etched",
  "grove-tempered",
  "glow-inlaid",
] as const);

export type CreatorFinishId = (typeof CREATOR_FINISH_IDS)[number];

const finishes = (rows: Record<CreatorFinishId, { id: CreatorFinishId; name: string; summary: string }>) =>
  table(rows);

// biome-ignore format: a finish a line
export const CREATOR_FINISHES = finishes({
  natural:          { id: "natural", name: "Natural Finish", summary: "Standard free coastal finish with identical base function." },
  "gale-etched":    { id: "gale-etched", name: "Gale-Etched", summary: "Wind-etched decorative finish; identical base function." },
  "grove-tempered": { id: "grove-tempered", name: "Grove-Tempered", summary: "Warm oiled timber finish; identical base function." },
  "glow-inlaid":    { id: "glow-inlaid", name: "Glow-Inlaid", summary: "Sea-glass decorative inlay; identical base function." },
});

/** A piece made to order goes by the name that its maker gave it. */
export function configuredCraftDisplayName(craft: { customName: string; finishId: CreatorFinishId }): string {
  const { customName, finishId } = craft;
  return finishId === "natural" ? customName : `${customName} · ${CREATOR_FINISHES[finishId].name}`;
}

const STUDIO_TARGETS: ReadonlyMap<string, BuildingTemplateId> = new Map([
  ["CAMP_LANTERN", "LANTERN"],
  ["WAYFARER_LANTERN", "LANTERN"],
  ["REEF_SURVEY_LANTERN", "LANTERN"],
  ["SPYGLASS", "TELESCOPE"],
  ["PRISM_SPYGLASS", "TELESCOPE"],
  ["AETHER_SPYGLASS", "TELESCOPE"],
]);

/** The designs of the studio that an item of this kind can wear. */
export function studioTargetsForItem(itemId: string): BuildingTemplateId[] {
  const target = STUDIO_TARGETS.get(itemId);
  return target ? [target] : [];
}
