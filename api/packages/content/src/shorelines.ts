import { DRIFTLINE_COVE } from "./open-land";
import { cos, sin } from "./steady-math";
import { signedCoastDistance } from "./world-geography/coast";
import { coastSegments } from "./world-geography/coastlines";
import { type Point, wrapWorldPoint } from "./world-geography/units";
import { isBuildableAt, isWalkableAt } from "./world-terrain/sampler";

/** A place on the coast, and the unit vector along it. */
interface CoastFoot {
  base: Point;
  tangent: Point;
}

/** Dry ground with room around it, as near to the wished place as its coast allows: where people land. */
export function findShoreLanding(wished: Point): Point {
  const foot = nearestCoast(wrapWorldPoint(wished.x, wished.y));
  return (
    firstSafe(alongNormal(foot), 24, 68) ??
    firstSafe(onRings(foot.base, 40, 480, 40, 16), 20, 76) ??
    firstSafe(onRings(foot.base, 40, 3520, 120, 24), 8, 2400) ?? { x: DRIFTLINE_COVE.x, y: DRIFTLINE_COVE.y }
  );
}

function nearestCoast({ x, y }: Point): CoastFoot {
  let nearest = Number.POSITIVE_INFINITY;
  let foot: CoastFoot = { base: { x, y }, tangent: { x: 0, y: 1 } };
  for (const { ax, ay, bx, by } of coastSegments()) {
    const dx = bx - ax;
    const dy = by - ay;
    const lengthSq = dx * dx + dy * dy;
    if (lengthSq <= 0.000001) continue;
    const along = Math.min(1, Math.max(0, ((x - ax) * dx + (y - ay) * dy) / lengthSq));
    const footX = ax + dx * along;
    const footY = ay + dy * along;
    const distanceSq = (x - footX) ** 2 + (y - footY) ** 2;
    if (distanceSq >= nearest) continue;
    nearest = distanceSq;
    const length = Math.sqrt(lengthSq);
    foot = { base: { x: footX, y: footY }, tangent: { x: dx / length, y: dy / length } };
  }
  return foot;
}

/** Step by step away from the waterline, first on one side and then on the other: one of them is land. */
function* alongNormal({ base, tangent }: CoastFoot): Generator<Point> {
  for (const distance of [28, 44, 72, 110, 160, 220, 320]) {
    for (const side of [1, -1]) {
      yield wholePoint(base.x - tangent.y * distance * side, base.y + tangent.x * distance * side);
    }
  }
}

function* onRings(
  centre: Point,
  first: number,
  last: number,
  step: number,
  directions: number,
): Generator<Point> {
  for (let radius = first; radius <= last; radius += step) {
    for (let index = 0; index < directions; index++) {
      const angle = (index / directions) * Math.PI * 2;
      yield wholePoint(centre.x + cos(angle) * radius, centre.y + sin(angle) * radius);
    }
  }
}

function wholePoint(x: number, y: number): Point {
  return wrapWorldPoint(Math.round(x), Math.round(y));
}

/** Where somebody who lands must be able to walk, from the landing. */
// biome-ignore format: sides, then corners
const ELBOW_ROOM: readonly (readonly [dx: number, dy: number])[] = [
  [32, 0], [-32, 0], [0, 32], [0, -32],
  [24, 24], [-24, 24], [24, -24], [-24, -24],
];

function firstSafe(candidates: Iterable<Point>, nearestToSea: number, farthestInland: number) {
  for (const point of candidates) {
    const coastDist = signedCoastDistance(point.x, point.y);
    if (coastDist < nearestToSea || coastDist > farthestInland) continue;
    if (!isBuildableAt(point.x, point.y)) continue;
    if (ELBOW_ROOM.every(([dx, dy]) => isWalkableAt(point.x + dx, point.y + dy))) return point;
  }
  return undefined;
}

export interface SpawnPoint extends Point {
  region: string;
  name: string;
}

/** A landing near the start, another each time. */
export function randomSpawnPoint(random: () => number = Math.random): SpawnPoint {
  const { region, name } = DRIFTLINE_COVE;
  const eastward = Math.round((random() - 0.5) * 960);
  const southward = Math.round((random() - 0.5) * 640);
  const landing = findShoreLanding({ x: DRIFTLINE_COVE.x + eastward, y: DRIFTLINE_COVE.y + southward });
  return { ...landing, region, name };
}
