import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";

/** Where a building's sprite stands, from the origin of its tiles; `depth` is the y of its foot. */
export function structureAnchor(structure: {
  templateId: BuildingTemplateId;
  x: number;
  y: number;
  rotation: number;
}): Point & { depth: number } {
  const { width, height } = turnedFootprint(structure);
  return {
    x: (structure.x + width / 2) * TILE_SIZE,
    y: (structure.y + height / 2) * TILE_SIZE - 6,
    depth: (structure.y + height) * TILE_SIZE,
  };
}
