import type { Point } from "@brindova/content/world-geography/units";
import type { WalkableTest } from "./sceneInput";

const PROBE = 7;
/** How far beside the way an opening may lie, the nearest first. */
const BESIDE = [4, -4, 8, -8, 12, -12];
const ASIDE = 0.65;
/** How far beside the way a building may end. */
const CORNER = { nearest: 16, furthest: 128, step: 8 };

/**
 * Leads somebody who walks straight against a wall to the opening beside them. Slanting ways lead along it by themselves,
 * except against the corner of a house, which holds whoever meets it on both sides.
 */
export function slideAlongWalls(
  { x, y }: Readonly<Point>,
  direction: Readonly<Point>,
  isWalkable: WalkableTest,
  probe = PROBE,
): Readonly<Point> {
  const length = Math.hypot(direction.x, direction.y);
  if (!(length > 0) || !Number.isFinite(length)) return direction;
  const [east, south] = [direction.x / length, direction.y / length];
  if (isWalkable(x + east * probe, y + south * probe)) return direction;
  const isCaught = !isWalkable(x + east * probe, y) && !isWalkable(x, y + south * probe);
  const isEastward = Math.abs(east) > Math.abs(south);
  if (Math.abs(east) > 0.35 && (Math.abs(south) < 0.25 || (isCaught && isEastward))) {
    const beside = BESIDE.find((offset) => isWalkable(x + Math.sign(east) * probe, y + offset));
    return beside === undefined ? direction : { x: direction.x, y: Math.sign(beside) * ASIDE };
  }
  if (Math.abs(south) > 0.35 && (Math.abs(east) < 0.25 || isCaught)) {
    const beside = BESIDE.find((offset) => isWalkable(x + offset, y + Math.sign(south) * probe));
    return beside === undefined ? direction : { x: Math.sign(beside) * ASIDE, y: direction.y };
  }
  return direction;
}

/**
 * Which way along a building leads to its nearer corner, for somebody who walks straight against it. Nothing while the way
 * ahead is free, or slants enough to lead past it by itself.
 */
export function wayToCorner(
  { x, y }: Readonly<Point>,
  direction: Readonly<Point>,
  isWalkable: WalkableTest,
  probe = PROBE,
): Readonly<Point> | undefined {
  const length = Math.hypot(direction.x, direction.y);
  if (!(length > 0)) return undefined;
  const [east, south] = [direction.x / length, direction.y / length];
  if (Math.min(Math.abs(east), Math.abs(south)) >= 0.25) return undefined;
  if (isWalkable(x + east * probe, y + south * probe)) return undefined;
  const isEastward = Math.abs(east) > Math.abs(south);
  const ahead = (isEastward ? Math.sign(east) : Math.sign(south)) * probe;
  const isFree = (along: number, beside: number) =>
    isEastward ? isWalkable(x + along, y + beside) : isWalkable(x + beside, y + along);
  const sides = new Set([1, -1]);
  for (let beside = CORNER.nearest; beside <= CORNER.furthest; beside += CORNER.step) {
    for (const side of sides) {
      if (!isFree(0, side * beside)) sides.delete(side);
      else if (isFree(ahead, side * beside)) return isEastward ? { x: 0, y: side } : { x: side, y: 0 };
    }
  }
  return undefined;
}
