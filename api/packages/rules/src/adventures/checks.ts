import type { AdventureStation, AdventureTile, Footprint } from "./draft";
import { ADVENTURE_LIMITS, ADVENTURE_MECHANISMS, type AdventureMechanism } from "./tables";

/** Small questions about an adventure. A tile goes by the text "x,y". */

export function adventureMechanismById(id: string): AdventureMechanism | undefined {
  return ADVENTURE_MECHANISMS.find((mechanism) => mechanism.id === id);
}

/** The party sizes that stand for all up to this capacity. */
export function rosterSizesForCapacity(declaredCapacity: number): readonly number[] {
  const { minDeclaredCapacity, maxDeclaredCapacity, representativeRosterSizes } = ADVENTURE_LIMITS;
  const capacity = Math.min(maxDeclaredCapacity, Math.max(minDeclaredCapacity, Math.floor(declaredCapacity)));
  const sizes = representativeRosterSizes.filter((size) => size <= capacity);
  return Object.freeze(sizes.length > 0 ? sizes : [1]);
}

const CODE = /https?:\/\/|javascript:|\beval\s*\(|\bnew\s+Function\b|<script\b|\bimport\s*\(/i;

export function containsForbiddenCode(text: string | null | undefined): boolean {
  return !!text && CODE.test(text);
}

export function footprintTileKeys(x: number, y: number, width: number, height: number): string[] {
  const keys: string[] = [];
  for (let row = y; row < y + height; row++) {
    for (let column = x; column < x + width; column++) keys.push(tileKey(column, row));
  }
  return keys;
}

export function isRectInMap(
  { mapWidth, mapHeight }: { mapWidth: number; mapHeight: number },
  x: number,
  y: number,
  width: number,
  height: number,
): boolean {
  return (
    [x, y, width, height].every(Number.isInteger) &&
    Math.min(x, y) >= 0 &&
    Math.min(width, height) >= 1 &&
    x + width <= mapWidth &&
    y + height <= mapHeight
  );
}

/** Tells of a record whether its station can be done alone. */
export function soloSubstitutePredicate(
  stationsById: ReadonlyMap<string, Pick<AdventureStation, "soloSubstituteEnabled">>,
): (record: { stationId?: string }) => boolean {
  return ({ stationId }) =>
    stationId !== undefined && stationsById.get(stationId)?.soloSubstituteEnabled === true;
}

export function isValidStage(value: unknown): value is number {
  const { minStage, maxStages } = ADVENTURE_LIMITS;
  return Number.isInteger(value) && (value as number) >= minStage && (value as number) <= maxStages;
}

/** Whether somebody who gets to the reached tiles can stand at it, or on it when it blocks nobody. */
export function isFootprintReachable(
  { x, y, width, height, blocksMovement }: Footprint,
  mapWidth: number,
  mapHeight: number,
  reached: ReadonlySet<string>,
): boolean {
  return footprintTileKeys(x, y, width, height).some(
    (key) =>
      (!blocksMovement && reached.has(key)) ||
      neighbours(tileOf(key), mapWidth, mapHeight).some((beside) => reached.has(beside)),
  );
}

/** The tiles that one can walk to from here, up, down and sideways. */
export function floodFillTiles(
  width: number,
  height: number,
  start: AdventureTile,
  blocked: ReadonlySet<string>,
): Set<string> {
  const reached = new Set<string>();
  const isInside = start.x >= 0 && start.y >= 0 && start.x < width && start.y < height;
  if (!isInside || blocked.has(tileKey(start.x, start.y))) return reached;
  reached.add(tileKey(start.x, start.y));
  // A set hands out what is added while one goes through it.
  for (const key of reached) {
    for (const beside of neighbours(tileOf(key), width, height)) {
      if (!blocked.has(beside)) reached.add(beside);
    }
  }
  return reached;
}

export {
  adventureMechanismById as mechanismById,
  isFootprintReachable as isStationNavigable,
  rosterSizesForCapacity as rosterSizesFor,
};

export function tileKey(x: number, y: number): string {
  return `${x},${y}`;
}

function tileOf(key: string): AdventureTile {
  const [x, y] = key.split(",").map(Number);
  return { x, y };
}

function neighbours({ x, y }: AdventureTile, width: number, height: number): string[] {
  const keys: string[] = [];
  if (x + 1 < width) keys.push(tileKey(x + 1, y));
  if (x > 0) keys.push(tileKey(x - 1, y));
  if (y + 1 < height) keys.push(tileKey(x, y + 1));
  if (y > 0) keys.push(tileKey(x, y - 1));
  return keys;
}
