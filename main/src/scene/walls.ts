import type { Point } from "@brindova/content/world-geography/units";
import type { WalkableTest } from "./sceneInput";

const PROBE = 7;
/** How far beside the way an opening may lie, the nearest first. */
const BESIDE = [4, -4, 8, -8, 12, -12];
const ASIDE = 0.65;

/** Leads somebody who walks straight against a wall to the opening beside them. Slanting ways are left as they are. */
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
  if (Math.abs(east) > 0.35 && Math.abs(south) < 0.25) {
    const beside = BESIDE.find((offset) => isWalkable(x + Math.sign(east) * probe, y + offset));
    return beside === undefined ? direction : { x: direction.x, y: Math.sign(beside) * ASIDE };
  }
  if (Math.abs(south) > 0.35 && Math.abs(east) < 0.25) {
    const beside = BESIDE.find((offset) => isWalkable(x + offset, y + Math.sign(south) * probe));
    return beside === undefined ? direction : { x: Math.sign(beside) * ASIDE, y: direction.y };
  }
  return direction;
}
