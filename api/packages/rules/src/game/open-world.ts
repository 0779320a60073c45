import { type Point, wrapWorldPoint } from "@brindova/content/world-geography/units";
import {
  type CollisionIndex,
  groundWalkable,
  isWalkable,
  structureCollisionIndex,
  structurePenetration,
  type WalkOptions,
} from "./collision";
import type { WorldStructure } from "./structures";
import { moveDistance, type Rect } from "./tiles";

const DEFAULT_SPEED = 96;
const DEFAULT_MAX_SPEED = 720;
const LEAST_MAX_SPEED = 160;
/** Less than the walker is wide: nobody passes through a box. */
const LONGEST_SUB_STEP = 12;
const HAIR = 0.000001;

export interface OpenWorldStepOptions extends WalkOptions {
  maxSpeed?: number;
  /** Of the structures, when the caller has it at hand. */
  collisionIndex?: CollisionIndex;
}

const indexes = new WeakMap<readonly WorldStructure[], CollisionIndex>();

/** For lists that never change once they are there: each is indexed once. */
export function collisionIndexOf(structures: readonly WorldStructure[]): CollisionIndex {
  const index = indexes.get(structures) ?? structureCollisionIndex(structures);
  indexes.set(structures, index);
  return index;
}

/**
 * Walks along x and then along y, so that one slides along what is in the way. Whoever stands inside a box may only get
 * out of it.
 */
export function stepOpenWorld(
  position: Readonly<Point>,
  direction: Readonly<Point>,
  ms: number,
  structures: readonly WorldStructure[],
  speed = DEFAULT_SPEED,
  extraRects: readonly Rect[] = [],
  options: OpenWorldStepOptions = {},
): Point {
  const { maxSpeed = DEFAULT_MAX_SPEED, airHeightM = 0, allowSwim = false } = options;
  const distance = moveDistance(position, direction, ms, speed, Math.max(LEAST_MAX_SPEED, maxSpeed));
  if (distance === undefined) return { x: position.x, y: position.y };
  const index = options.collisionIndex ?? structureCollisionIndex(structures);

  const penetration = (point: Point) => structurePenetration(point, structures, index, airHeightM);
  const mayTake = (here: Point, next: Point) => {
    if (isWalkable(next, structures, extraRects, index, { airHeightM, allowSwim })) return true;
    const from = penetration(here);
    if (from.maxPen <= 0 || !groundWalkable(next, extraRects, allowSwim)) return false;
    const to = penetration(next);
    if (to.maxPen < from.maxPen - HAIR) return true;
    return to.maxPen <= from.maxPen + HAIR && to.centerDistSq > from.centerDistSq + HAIR;
  };

  const length = Math.hypot(direction.x, direction.y);
  const subSteps = Math.max(1, Math.ceil(distance / LONGEST_SUB_STEP));
  const stepX = ((direction.x / length) * distance) / subSteps;
  const stepY = ((direction.y / length) * distance) / subSteps;
  let point = wrapWorldPoint(position.x, position.y);
  for (let subStep = 0; subStep < subSteps; subStep++) {
    const alongX = wrapWorldPoint(point.x + stepX, point.y);
    if (stepX !== 0 && mayTake(point, alongX)) point = alongX;
    const alongY = wrapWorldPoint(point.x, point.y + stepY);
    if (stepY !== 0 && mayTake(point, alongY)) point = alongY;
  }
  return point;
}
