import {
  BUILDING_TEMPLATES,
  type BuildingTemplate,
  isBuildingTemplateId,
} from "@brindova/content/game/templates";
import type { Point } from "@brindova/content/world-geography/units";

/** A placed building, as the rules of placement and collision read it. */
export interface WorldStructure {
  id: string;
  templateId: string;
  version: number;
  /** The tile of the footprint's north-west corner. */
  x: number;
  y: number;
  /** In degrees. The front faces south at 0, west at 90, north at 180, east at 270. */
  rotation: number;
  ownerId?: string;
  tier?: number;
  complete?: boolean;
}

export function templateOf(templateId: string): BuildingTemplate | undefined {
  return isBuildingTemplateId(templateId) ? BUILDING_TEMPLATES[templateId] : undefined;
}

/** In tiles, turned with the structure. A template that nobody knows any more takes one tile. */
export function turnedFootprint({ templateId, rotation }: Pick<WorldStructure, "templateId" | "rotation">) {
  const { width, height } = templateOf(templateId)?.footprint ?? { width: 1, height: 1 };
  return rotation % 180 === 0 ? { width, height } : { width: height, height: width };
}

type Placed = Pick<WorldStructure, "templateId" | "rotation" | "x" | "y">;

/** Whether two structures cover a tile together. */
export function shareGround(one: Placed, other: Placed): boolean {
  const [a, b] = [turnedFootprint(one), turnedFootprint(other)];
  const isInColumns = one.x < other.x + b.width && other.x < one.x + a.width;
  return isInColumns && one.y < other.y + b.height && other.y < one.y + a.height;
}

/** The tiles that a structure covers, row by row. */
export function footprintCells(structure: Placed): Point[] {
  const { width, height } = turnedFootprint(structure);
  return Array.from({ length: width * height }, (_, index) => ({
    x: structure.x + (index % width),
    y: structure.y + Math.floor(index / width),
  }));
}
