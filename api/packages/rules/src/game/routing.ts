/*
 * Finds the next point on a way for a formation that must keep its distance from others. The
 * formation is reduced to its corner point, and each obstacle is enlarged by the formation's size
 * and a margin to make up for it. If the straight line is free, the goal is returned at once.
 * Otherwise box corners become waypoints, a shortest-path search joins those that see each other,
 * and the first stop of the best way is returned, so a caller has to ask again from there.
 */
import type { Point } from "@brindova/content/world-geography/units";
import { clamp, planeDistance, type Rect } from "./tiles";

/** Steers a whole formation around the formations of others. */

export const OBSTACLE_INFLATION = 256;
export const ROUTE_BOUND = 2 ** 25;
const HAIR = 0.000001;

export interface Box {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

export interface Route {
  /** Where the formation's corner goes next. */
  next: Point;
  /** The goal cannot be reached as it was asked for. */
  blockedAtGoal: boolean;
}

/**
 * A point on the edge, or within a hair of it, is outside. This lets waypoints lie on the boxes
 * themselves.
 */
export function isStrictlyInside({ x, y }: Readonly<Point>, { x0, y0, x1, y1 }: Box): boolean {
  return x > x0 + HAIR && x < x1 - HAIR && y > y0 + HAIR && y < y1 - HAIR;
}

/** Whether a segment passes through the inside of a box. Touching an edge or a corner is not crossing. */
export function segmentCrossesBox(a: Readonly<Point>, b: Readonly<Point>, box: Box): boolean {
  // The shares of the segment at which it enters and leaves the box, narrowed by each axis. From
  // (0, 5) to (10, 5), a box with x from 2 to 4 and y from 0 to 10 gives 0.2 and 0.4: it crosses.
  let enter = 0;
  let leave = 1;
  const axes = [
    [a.x, b.x - a.x, box.x0, box.x1],
    [a.y, b.y - a.y, box.y0, box.y1],
  ];
  for (const [start, extent, low, high] of axes) {
    // Parallel to this axis there is nothing to divide by: the segment either misses the box
    // altogether or the other axis decides.
    if (Math.abs(extent) < 0.000000001) {
      if (start <= low + HAIR || start >= high - HAIR) return false;
      continue;
    }
    const first = (low - start) / extent;
    const second = (high - start) / extent;
    enter = Math.max(enter, Math.min(first, second));
    leave = Math.min(leave, Math.max(first, second));
  }
  // Touching a corner makes both shares equal, which is not a crossing.
  return enter < leave - HAIR;
}

export function segmentClearOfObstacles(
  a: Readonly<Point>,
  b: Readonly<Point>,
  boxes: readonly Box[],
): boolean {
  return !boxes.some((box) => segmentCrossesBox(a, b, box));
}

export function closestPointOnSegment(a: Readonly<Point>, b: Readonly<Point>, p: Readonly<Point>): Point {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const lengthSq = dx * dx + dy * dy;
  // A segment without length would divide by zero.
  if (lengthSq === 0) return { x: a.x, y: a.y };
  const t = clamp(((p.x - a.x) * dx + (p.y - a.y) * dy) / lengthSq, 0, 1);
  return { x: a.x + dx * t, y: a.y + dy * t };
}

export function routeAroundObstacles(
  start: Readonly<Point>,
  wishedGoal: Readonly<Point>,
  size: { width: number; height: number },
  obstacles: readonly Rect[],
  bound = ROUTE_BOUND,
): Route {
  // The far limit is reduced by the size, so that the whole formation stays in bounds and not just
  // its corner.
  const inBounds = ({ x, y }: Readonly<Point>): Point => ({
    x: clamp(x, -bound, bound - size.width),
    y: clamp(y, -bound, bound - size.height),
  });
  const boxes = obstacles.map((obstacle) => inflated(obstacle, size));
  const isFree = (point: Point) => {
    const inside = inBounds(point);
    const allowed = Math.abs(inside.x - point.x) <= HAIR && Math.abs(inside.y - point.y) <= HAIR;
    return allowed && !boxes.some((box) => isStrictlyInside(point, box));
  };
  const goal = inBounds(wishedGoal);
  const clamped = goal.x !== wishedGoal.x || goal.y !== wishedGoal.y;
  const goalIsFree = isFree(goal);
  if (goalIsFree && segmentClearOfObstacles(start, goal, boxes))
    return { next: goal, blockedAtGoal: clamped };

  // The start holds index 0, where the search begins. It is added without a test, so a formation
  // that already stands too close still gets a way computed.
  const waypoints: Point[] = [{ x: start.x, y: start.y }];
  const add = (point: Point): boolean => {
    if (!isFree(point)) return false;
    // The start is skipped in this comparison, so a point that coincides with it still becomes a
    // waypoint.
    const isKnown = waypoints.slice(1).some((known) => planeDistance(known, point) <= 0.01);
    if (!isKnown) waypoints.push(point);
    return true;
  };
  // The exact corner is tried when the one outside is refused, as where two boxes lie closer than
  // 0.05 together. A known point counts as added and does not lead to the second try.
  for (const box of boxes)
    for (const [outside, exact] of cornersOf(box)) add(inBounds(outside)) || add(inBounds(exact));
  if (goalIsFree) add(goal);
  else for (const box of boxes) for (const side of projectionsOn(box, goal)) add(side);

  const { distances, before } = shortestPaths(waypoints, boxes);
  // A tolerance is needed because the goal may have been merged with a waypoint up to 0.01 away.
  const atGoal = goalIsFree ? waypoints.findIndex((point) => planeDistance(point, goal) <= 0.5) : -1;
  const isReached = atGoal > 0 && distances[atGoal] !== Number.POSITIVE_INFINITY;
  // A free goal can lie in a pocket between others: then the way leads as near as it can.
  const target = isReached ? atGoal : nearestReachable(waypoints, distances, goal);
  // Index 0 means that no waypoint could be reached. The goal is then returned as it is, and the
  // flag is what tells of it.
  if (target === 0) return { next: goal, blockedAtGoal: true };
  // Goes back from the target until the stop whose predecessor is the start: that is the first
  // leg.
  let next = target;
  while (before[next] !== 0) next = before[next];
  return { next: waypoints[next], blockedAtGoal: clamped || !goalIsFree };
}

/** The corner of a formation must keep out of this box for the formation to pass the obstacle. */
function inflated({ x, y, width, height }: Rect, size: { width: number; height: number }): Box {
  // With a width of 200, an obstacle from 1000 to 1300 gives 544 to 1556. A corner at 544 puts the
  // formation's far side at 744, which is 256 short of the obstacle.
  return {
    x0: x - size.width - OBSTACLE_INFLATION,
    y0: y - size.height - OBSTACLE_INFLATION,
    x1: x + width + OBSTACLE_INFLATION,
    y1: y + height + OBSTACLE_INFLATION,
  };
}

/** Each corner a little outside the box, and exactly. */
function cornersOf({ x0, y0, x1, y1 }: Box): [outside: Point, exact: Point][] {
  const corner = (x: number, y: number, dx: number, dy: number): [Point, Point] => [
    { x: x + dx * 0.05, y: y + dy * 0.05 },
    { x, y },
  ];
  return [corner(x0, y0, -1, -1), corner(x1, y0, 1, -1), corner(x0, y1, -1, 1), corner(x1, y1, 1, 1)];
}

function projectionsOn({ x0, y0, x1, y1 }: Box, goal: Point): Point[] {
  // The goal is first pulled into the box and then moved to each side. For a box from 0 to 10 on
  // both axes, (3, 4) gives (0, 4), (10, 4), (3, 0) and (3, 10).
  const x = clamp(goal.x, x0, x1);
  const y = clamp(goal.y, y0, y1);
  return [
    { x: x0, y },
    { x: x1, y },
    { x, y: y0 },
    { x, y: y1 },
  ];
}

/**
 * Dijkstra's search from index 0. Whether two waypoints see each other is tested when one of them
 * is settled, so no graph is built beforehand.
 */
function shortestPaths(waypoints: readonly Point[], boxes: readonly Box[]) {
  const distances = waypoints.map((_, index) => (index === 0 ? 0 : Number.POSITIVE_INFINITY));
  const before = waypoints.map(() => 0);
  const settled = new Set<number>();
  for (;;) {
    let at = -1;
    distances.forEach((distance, index) => {
      // While `at` is -1 the lookup is undefined and stands for infinity. Unreachable waypoints
      // are thus not chosen, and the loop ends when no others are left.
      if (!settled.has(index) && distance < (distances[at] ?? Number.POSITIVE_INFINITY)) at = index;
    });
    if (at < 0) return { distances, before };
    settled.add(at);
    waypoints.forEach((point, index) => {
      if (settled.has(index) || !segmentClearOfObstacles(waypoints[at], point, boxes)) return;
      const distance = distances[at] + planeDistance(waypoints[at], point);
      if (distance < distances[index]) {
        distances[index] = distance;
        before[index] = at;
      }
    });
  }
}

function nearestReachable(waypoints: readonly Point[], distances: readonly number[], goal: Point): number {
  let best = 0;
  let bestToGoal = Number.POSITIVE_INFINITY;
  for (let index = 1; index < waypoints.length; index++) {
    if (distances[index] === Number.POSITIVE_INFINITY) continue;
    const toGoal = planeDistance(waypoints[index], goal);
    const isNearer = toGoal < bestToGoal - HAIR;
    // Among waypoints equally near to the goal, the one with the shorter way wins.
    const isShorter = Math.abs(toGoal - bestToGoal) <= HAIR && distances[index] < distances[best];
    if (!isNearer && !isShorter) continue;
    best = index;
    bestToGoal = toGoal;
  }
  return best;
}
