import { type Point, WORLD_DIMENSIONS, wrapWorldPoint } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { isFinitePoint } from "./tiles";

/** Straight ways over open land, and the reach of a gate's arch. */

export const ARCH_REACH = 64;
const LONGEST_WALK = 4096;
const TIDE_LINE_DEPTH = 192;

/** Every point of the way is tested, both ends included. The plane does not wrap. */
export function isStraightWalkable(a: Readonly<Point>, b: Readonly<Point>): boolean {
  const distance = Math.hypot(b.x - a.x, b.y - a.y);
  if (!(distance <= LONGEST_WALK)) return false;
  const steps = Math.max(1, Math.ceil(distance / 24));
  for (let step = 0; step <= steps; step++) {
    const share = step / steps;
    if (!sampleTerrain(a.x + (b.x - a.x) * share, a.y + (b.y - a.y) * share).walkable) return false;
  }
  return true;
}

/** Dry land right beside the sea. */
export function isTideLinePoint(point: Readonly<Point>): boolean {
  if (!isFinitePoint(point)) return false;
  const { walkable, coastDist } = sampleTerrain(point.x, point.y);
  return walkable && coastDist > 0 && coastDist <= TIDE_LINE_DEPTH;
}

/** The shorter way from a to b in a world that wraps. */
function wrappedOffset(a: Readonly<Point>, b: Readonly<Point>): Point {
  const { width, height } = WORLD_DIMENSIONS;
  const wrapped = wrapWorldPoint(b.x - a.x + width / 2, b.y - a.y + height / 2);
  return { x: wrapped.x - width / 2, y: wrapped.y - height / 2 };
}

export function wrappedDistance(a: Readonly<Point>, b: Readonly<Point>): number {
  const { x, y } = wrappedOffset(a, b);
  return Math.hypot(x, y);
}

export function lineClear(a: Readonly<Point>, b: Readonly<Point>, test: (point: Point) => boolean): boolean {
  const offset = wrappedOffset(a, b);
  const steps = Math.max(1, Math.ceil(Math.hypot(offset.x, offset.y) / 4));
  for (let step = 0; step <= steps; step++) {
    const share = step / steps;
    if (!test(wrapWorldPoint(a.x + offset.x * share, a.y + offset.y * share))) return false;
  }
  return true;
}

export function canReachArch(
  player: Readonly<Point>,
  { arch, approach }: { arch: Point; approach: Point },
  test: (point: Point) => boolean,
): boolean {
  return wrappedDistance(player, arch) <= ARCH_REACH && test(arch) && lineClear(player, approach, test);
}
