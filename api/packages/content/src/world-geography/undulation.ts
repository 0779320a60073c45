import { cos, exp, sin } from "../steady-math";
import { LEGACY_REGION_ANCHORS, LEGACY_TO_WORLD_SCALE } from "./units";

/** More than it can move the coast by, in world units. */
export const MOST_UNDULATION = 1000;

/** Moves the coast in and out, so that no shore is a ruler's line. */
export function coastUndulation(x: number, y: number): number {
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  const ripple =
    sin(0.0019 * lx + 0.0013 * ly) * 175 +
    cos(0.0047 * lx - 0.0039 * ly) * 84 +
    sin(0.0113 * lx + 0.0097 * ly) * 31;
  return ripple * LEGACY_TO_WORLD_SCALE + continentalSwell(x, y);
}

/** The large part of the undulation. It fades out around the start, whose coast is drawn in full. */
export function continentalSwell(x: number, y: number): number {
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  const rx = lx - LEGACY_REGION_ANCHORS.driftline.x;
  const ry = ly - LEGACY_REGION_ANCHORS.driftline.y;
  const a = (rx * rx + ry * ry) / 22_000 ** 2;
  const fade = 1 - exp(-(a * a));
  const swell =
    sin(0.00014 * lx + 0.00011 * ly + 0.6) * 5200 +
    cos(0.00031 * lx - 0.00027 * ly + 1.9) * 2900 +
    sin(0.00068 * lx + 0.00059 * ly - 1.1) * 1250;
  return LEGACY_TO_WORLD_SCALE * swell * fade;
}
