/*
 * Places a target relative to the player on the square map and ranks who matters most. One call to
 * radarMarker gives the true pixel, which may lie outside, and a spot on the rim with an angle, so
 * callers choose by inBounds. Angles follow the canvas: zero is east and positive turns towards
 * the south.
 */
import { type Point, WORLD_DIMENSIONS, wrapDelta } from "@brindova/content/world-geography/units";
import { MINIMAP_RANGE, MINIMAP_SIZE } from "./grid";

/** Somebody or something to mark, in world units. */
export interface RadarTarget extends Point {
  isTracked?: boolean;
  isGroupLeader?: boolean;
  inWing?: boolean;
  isFriend?: boolean;
}

export interface RadarMarker {
  inBounds: boolean;
  px: number;
  py: number;
  /** Where the arrow of somebody out of range sits, and the way it points. */
  rimX: number;
  rimY: number;
  angle: number;
  color: string;
  haloColor: string;
}

const EDGE = 4;
const RIM = 5;

export function radarMarker(
  playerX: number,
  playerY: number,
  target: RadarTarget,
  range = MINIMAP_RANGE,
  size = MINIMAP_SIZE,
  worldWidth = WORLD_DIMENSIONS.width,
): RadarMarker {
  // Goes the shorter way round the world; rows have no such wrap.
  const fromCentreX = (wrapDelta(target.x, playerX, worldWidth) / range) * size;
  const fromCentreY = ((target.y - playerY) / range) * size;
  const px = size / 2 + fromCentreX;
  const py = size / 2 + fromCentreY;
  const isInside = (value: number) => value >= EDGE && value <= size - EDGE;
  // Scales the longer offset to 43 pixels, which keeps the direction. Offsets of 86 and 43 are
  // halved and give (91, 69.5). The 1 prevents a division by zero when the target stands on the
  // player.
  const toRim = (size / 2 - RIM) / Math.max(Math.abs(fromCentreX), Math.abs(fromCentreY), 1);
  return {
    inBounds: isInside(px) && isInside(py),
    px,
    py,
    rimX: size / 2 + fromCentreX * toRim,
    rimY: size / 2 + fromCentreY * toRim,
    angle: Math.atan2(fromCentreY, fromCentreX),
    ...radarColours(target),
  };
}

function radarColours({ isTracked, isGroupLeader, inWing, isFriend }: RadarTarget) {
  // The first flag that holds decides, in the order that radarPriority uses; change both together.
  if (isTracked) return { color: "#f59e0b", haloColor: "rgba(245, 158, 11, 0.45)" };
  if (isGroupLeader) return { color: "#facc15", haloColor: "rgba(250, 204, 21, 0.45)" };
  if (inWing) return { color: "#34d399", haloColor: "rgba(52, 211, 153, 0.4)" };
  if (isFriend) return { color: "#7ef2d4", haloColor: "rgba(126, 242, 212, 0.35)" };
  return { color: "#38bdf8", haloColor: "rgba(56, 189, 248, 0.32)" };
}

/** Who is drawn on top of whom. */
export function radarPriority({ isTracked, isGroupLeader, inWing, isFriend }: RadarTarget): number {
  if (isTracked) return 4;
  if (isGroupLeader) return 3;
  if (inWing) return 2;
  return isFriend ? 1 : 0;
}

const COMPASS: Readonly<Record<string, number | undefined>> = Object.freeze({
  north: -Math.PI / 2,
  northeast: -Math.PI / 4,
  east: 0,
  southeast: Math.PI / 4,
  south: Math.PI / 2,
  southwest: (3 * Math.PI) / 4,
  west: Math.PI,
  northwest: (-3 * Math.PI) / 4,
});

export function searchBearing(player: Point, area: Point, direction: string): number {
  // A known direction word wins over the area. East is 0, which ?? keeps and || would throw away.
  return COMPASS[direction] ?? Math.atan2(area.y - player.y, area.x - player.x);
}
