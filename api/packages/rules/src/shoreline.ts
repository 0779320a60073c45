import { type PlacedTemplate, structureCentre } from "@brindova/content/machines";
import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { isStraightWalkable, isTideLinePoint } from "./game/reach";
import { cachePut, isFinitePoint, planeDistance } from "./game/tiles";

const CELL = 64;
const STEP = 64;
const MOST_STEPS = 64;
const REACH = 4096;
const RING_RADII = [
  64, 128, 192, 256, 320, 384, 448, 512, 576, 640, 1024, 1536, 2048, 2560, 3072, 3584, 4096,
];
const TURNS = [0, -Math.PI / 4, Math.PI / 4, -Math.PI / 2, Math.PI / 2];

/** By cell, also when nothing was found there. */
export const TIDE_LINE_CACHE = new Map<string, Readonly<Point> | undefined>();

/** From the middle of a building to where one stands clear of it and of its door. */
const CLEAR_OF_BUILDINGS = 144;

/** A point at the tide line to which one can walk straight and where nothing is built, or nothing. */
export function findShorelineViewPoint(
  { x, y }: Readonly<Point>,
  buildings: readonly PlacedTemplate[] = [],
): Point | undefined {
  const position = { x, y };
  if (!isFinitePoint(position) || !sampleTerrain(x, y).walkable) return undefined;
  if (isTideLinePoint(position)) return position;

  const centre = { x: Math.floor(x / CELL) * CELL + CELL / 2, y: Math.floor(y / CELL) * CELL + CELL / 2 };
  const key = `${centre.x}:${centre.y}`;
  const middles = buildings.map(structureCentre);
  let isBuiltUp = false;
  const isFree = (point: Point) => {
    const isOpen = middles.every((middle) => planeDistance(middle, point) > CLEAR_OF_BUILDINGS);
    isBuiltUp ||= !isOpen;
    return isOpen;
  };
  const known = TIDE_LINE_CACHE.get(key);
  if (known ? isFree(known) : TIDE_LINE_CACHE.has(key)) {
    return known && isStraightWalkable(position, known) ? { ...known } : undefined;
  }
  const passes = (point: Point) =>
    planeDistance(point, position) <= REACH &&
    isTideLinePoint(point) &&
    isFree(point) &&
    isStraightWalkable(position, point);
  const start = sampleTerrain(centre.x, centre.y).walkable ? centre : position;
  const found = descend(start, position, passes) ?? searchRings(centre, passes);
  // What only buildings bar is open again once they are gone.
  if (found || !isBuiltUp) cachePut(TIDE_LINE_CACHE, key, found, 64);
  return found && { ...found };
}

/** The direction in which the sea lies open, seen from its shore. */
export function seawardFrom({ x, y }: Readonly<Point>): Point {
  const { x: slopeX, y: slopeY } = coastSlope(x, y);
  const steepness = Math.hypot(slopeX, slopeY) || 1;
  return { x: -slopeX / steepness, y: -slopeY / steepness };
}

/** How much further from the sea one comes towards the east and the south. */
function coastSlope(x: number, y: number): Point {
  return {
    x: signedCoastDistance(x + STEP, y) - signedCoastDistance(x - STEP, y),
    y: signedCoastDistance(x, y + STEP) - signedCoastDistance(x, y - STEP),
  };
}

/** Downhill on the distance to the coast, around what cannot be walked on. */
function descend(start: Point, origin: Point, passes: (point: Point) => boolean): Point | undefined {
  let point = start;
  for (let step = 0; step < MOST_STEPS; step++) {
    if (passes(point)) return point;
    const next = stepDown(point, origin);
    if (!next) return undefined;
    point = next;
  }
  return undefined;
}

function stepDown({ x, y }: Point, origin: Point): Point | undefined {
  const { x: slopeX, y: slopeY } = coastSlope(x, y);
  if (!(Math.hypot(slopeX, slopeY) >= 0.01)) return undefined;
  const here = signedCoastDistance(x, y);
  const downhill = Math.atan2(-slopeY, -slopeX);
  for (const turn of TURNS) {
    const next = { x: x + Math.cos(downhill + turn) * STEP, y: y + Math.sin(downhill + turn) * STEP };
    if (planeDistance(next, origin) > REACH) continue;
    const coastDistance = signedCoastDistance(next.x, next.y);
    if (coastDistance < here && sampleTerrain(next.x, next.y, coastDistance).walkable) return next;
  }
  return undefined;
}

function searchRings(centre: Point, passes: (point: Point) => boolean): Point | undefined {
  for (const radius of RING_RADII) {
    for (let index = 0; index < 16; index++) {
      const angle = (index * Math.PI) / 8;
      const point = { x: centre.x + Math.cos(angle) * radius, y: centre.y + Math.sin(angle) * radius };
      if (passes(point)) return point;
    }
  }
  return undefined;
}
