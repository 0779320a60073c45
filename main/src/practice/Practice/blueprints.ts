import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import type { WorldStructure } from "@brindova/rules/game/structures";
import type { PlacementPreview } from "../types";

/** What can be built in the sample, and where it would go. */

export interface PracticeBlueprint {
  id: BuildingTemplateId;
  label: string;
}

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

export function previewRefusal(
  structures: readonly WorldStructure[],
  { templateId, x, y, rotation }: PlacementPreview,
): string | undefined {
  return openLandPlacementError(structures, { id: "preview", templateId, version: 1, x, y, rotation });
}

const RINGS = 6;

/** The nearest free spot around the player, else the one right before them. */
export function suggestSpot(
  templateId: BuildingTemplateId,
  position: Readonly<Point>,
  structures: readonly WorldStructure[],
): PlacementPreview {
  const { width, height } = BUILDING_TEMPLATES[templateId].footprint;
  const tile = { x: Math.floor(position.x / TILE_SIZE), y: Math.floor(position.y / TILE_SIZE) };
  const [left, top] = [tile.x - Math.floor(width / 2), tile.y - Math.floor(height / 2)];
  const preview = (x: number, y: number): PlacementPreview => ({ templateId, x, y, rotation: 0 });
  for (let ring = 1; ring <= RINGS; ring++) {
    const [right, below] = [tile.x + ring, tile.y + ring];
    const [before, above] = [tile.x - width - ring + 1, tile.y - height - ring + 1];
    const free = [
      preview(left, below),
      preview(left, above),
      preview(right, top),
      preview(before, top),
      preview(right, below),
      preview(before, below),
      preview(right, above),
      preview(before, above),
    ].find((spot) => spot.x >= 0 && spot.y >= 0 && !previewRefusal(structures, spot));
    if (free) return free;
  }
  return preview(left, tile.y + 1);
}
