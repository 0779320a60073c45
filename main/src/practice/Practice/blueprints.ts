/*
 * Names the buildings on offer and judges where one may stand. `suggestSpot` uses `previewRefusal`
 * as its test for a free tile, so a suggested place and a checked one follow the same rule.
 * Nothing here changes the structures it is given.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { Point } from "@brindova/content/world-geography/units";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import type { WorldStructure } from "@brindova/rules/game/structures";
import { findOpenSpotNear } from "../../scene/buildings/openSpot";
import { isLevel } from "../../scene/buildings/slope";
import type { PlacementPreview } from "../types";

/** What can be built in the sample, and where it would go. */

export interface PracticeBlueprint {
  id: BuildingTemplateId;
  label: string;
}

/**
 * Frozen, which is why `PALETTE` sorts a copy: sorting this list in place would throw. There the
 * lower tier comes first; tiers 1 and 2 give -1 and settle it, while equal tiers give 0 and leave
 * it to `minLevel`. If that is equal too, the order written here stays.
 */
export const PRACTICE_BLUEPRINTS: readonly PracticeBlueprint[] = Object.freeze([
  { id: "CABIN", label: "House" },
  { id: "WORKSHOP", label: "Carpenter’s Workshop" },
  { id: "BLACKSMITH", label: "Blacksmith & Forge" },
  { id: "STUDIO_HALL", label: "Artisan Studio" },
  { id: "FARM_PLOT", label: "Farm Plot" },
  { id: "FARM_SILO", label: "Storage Silo" },
  { id: "FARM_BARN", label: "Farm Barn" },
  { id: "FENCE_WOOD", label: "Wood Fence" },
  { id: "FENCE_STONE", label: "Stone Fence" },
  { id: "SCARECROW", label: "Scarecrow" },
  { id: "MARKET_STORE", label: "Market Store" },
  { id: "LANTERN", label: "Lantern" },
  { id: "BENCH", label: "Bench" },
  { id: "FLOWERBOX", label: "Flowerbox" },
  { id: "PENNANT", label: "Pennant" },
  { id: "POND", label: "Stone Well & Pond" },
  { id: "TELESCOPE", label: "Lookout Tower" },
]);

/** The easy ones first. */
export const PALETTE: readonly PracticeBlueprint[] = [...PRACTICE_BLUEPRINTS].sort(
  (a, b) =>
    BUILDING_HIERARCHY[a.id].tier - BUILDING_HIERARCHY[b.id].tier ||
    BUILDING_HIERARCHY[a.id].minLevel - BUILDING_HIERARCHY[b.id].minLevel,
);

/**
 * Gives the reason against the place, or undefined if it is allowed. The id and version only
 * complete the structure that the rule expects.
 */
export function previewRefusal(
  structures: readonly WorldStructure[],
  { templateId, x, y, rotation }: PlacementPreview,
): string | undefined {
  return openLandPlacementError(structures, { id: "preview", templateId, version: 1, x, y, rotation });
}

/** On the nearest free spot around the player. */
export function suggestSpot(
  templateId: BuildingTemplateId,
  position: Readonly<Point>,
  structures: readonly WorldStructure[],
): PlacementPreview {
  const preview = (tile: Point): PlacementPreview => ({ templateId, ...tile, rotation: 0 });
  // No refusal means free, hence the negation.
  const isFree = (tile: Point) => !previewRefusal(structures, preview(tile));
  return preview(findOpenSpotNear(position, templateId, isFree, [(tile) => isLevel(preview(tile))]));
}
