import { BUILDING_TEMPLATES, isBuildingTemplateId } from "../game/templates";
import { TILE_SIZE, UNITS_PER_METRE } from "../world-geography/units";

/** Where somebody has built nothing grows, and nothing bars the way around. In metres. */

/** A building by the middle of its ground. */
export interface Building {
  templateId: string;
  /** In degrees. */
  rotation: number;
  x: number;
  z: number;
}

const TILE_M = TILE_SIZE / UNITS_PER_METRE;
/** The mouth of a labyrinth, which nobody has built. */
const SEA_CAVE = { width: 3.5, height: 2 };
const ONE_TILE = { width: 1, height: 1 };

/** As it stands at rotation 0. */
export function groundSize(templateId: string): readonly [width: number, depth: number] {
  const { width, height } = isBuildingTemplateId(templateId)
    ? BUILDING_TEMPLATES[templateId].footprint
    : templateId === "SEA_CAVE"
      ? SEA_CAVE
      : ONE_TILE;
  return [width * TILE_M, height * TILE_M];
}

/** Whether a building takes the place of something that needs so much room around it. */
export function clears(
  { templateId, rotation, x: middleX, z: middleZ }: Building,
  x: number,
  z: number,
  roomM = 0,
): boolean {
  const [width, depth] = groundSize(templateId);
  const [halfX, halfZ] = rotation % 180 === 0 ? [width / 2, depth / 2] : [depth / 2, width / 2];
  return Math.abs(x - middleX) < halfX + roomM && Math.abs(z - middleZ) < halfZ + roomM;
}
