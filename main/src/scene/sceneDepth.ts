import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { REGION_PLATE_BOXES } from "@brindova/content/world-geography/plates";
import type { RegionId } from "@brindova/content/world-geography/regions";
import { type Point, TILE_SIZE, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import type { ViewRect } from "../engine3d/sceneView";

/** What covers what in a 2D scene: things by their foot, and above them fixed layers. */

export const DEPTH_ROUTE = 10_040;
export const DEPTH_DOOR_CUE = 10_045;
export const DEPTH_EFFECTS = 10_050;
export const DEPTH_FOOTPRINT = 10_055;
export const DEPTH_LABEL = 10_060;
export const DEPTH_PRACTICE_LABEL = 10_065;
export const DEPTH_TOP_LABEL = 10_070;

export const SAILOR_DIRECTIONS = ["north", "south", "east", "west"] as const;
export const SAILOR_FRAMES = [0, 1, 2, 3, 4, 5] as const;

/** The regions with a painted plate. Caches count on the order. */
export const PLATE_REGIONS = [
  "coastal-meadow",
  "reed-marsh",
  "wind-cliffs",
  "dark-basalt",
  "luminous-reef",
  "pale-shoals",
] as const satisfies readonly RegionId[];

export type PlateRegion = (typeof PLATE_REGIONS)[number];

/** The world under each plate, in world units. */
export const REGION_PLATE_BOUNDS = Object.fromEntries(
  PLATE_REGIONS.map((region) => {
    const [left, top, right, bottom] = REGION_PLATE_BOXES[region];
    const { width, height } = WORLD_DIMENSIONS;
    const across = (x: number) => (x / 1000) * width;
    const down = (y: number) => (y / 750) * height;
    return [region, { left: across(left), top: down(top), right: across(right), bottom: down(bottom) }];
  }),
) as Readonly<Record<PlateRegion, ViewRect>>;

export function depthForY(worldY: number): number {
  return 20 + worldY / 10_000;
}

/** 0 stands, 1 to 4 walk, 5 acts. */
export function walkFrameIndex(
  timeMs: number,
  walking: boolean,
  acting: boolean,
  reducedMotion: boolean,
): number {
  if (acting) return 5;
  return walking && !reducedMotion ? 1 + (Math.floor(timeMs / 125) % 4) : 0;
}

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
