import { isPathTemplate } from "@brindova/content/game/templates";
import { isLookout } from "@brindova/content/home-projects/sites";
import { hasMachines } from "@brindova/content/machines";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import {
  MOVER_RADIUS,
  type Point,
  pointDistance,
  TILE_SIZE,
  WORLD_DIMENSIONS,
  WORLD_TILE_COLUMNS,
  WORLD_TILE_ROWS,
  worldOffset,
  wrapModulo,
  wrapWorldPoint,
} from "@brindova/content/world-geography/units";
import { isWalkableAt, sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { DEFAULT_LOCOMOTION_TUNING } from "../locomotion/tuning";
import { footprintCells, templateOf, turnedFootprint, type WorldStructure } from "./structures";
import { isFinitePoint, type Rect, tileKey } from "./tiles";

/** Where the circle of somebody who walks may stand in the open world. */

export const WORLD_TILES = Object.freeze({ width: WORLD_TILE_COLUMNS, height: WORLD_TILE_ROWS });
/** How far a building's box lies inside its footprint, so that one can walk between neighbours. */
export const COLLISION_INSET = 12;
const DOOR_INSET = 21;
const LOW_PROP_HEIGHT_M = DEFAULT_LOCOMOTION_TUNING.lowPropClearHeightM;
const HAIR = 0.00000001;
const GROUND_PROBE = MOVER_RADIUS * 0.65;
const GROUND_PROBES = [
  [0, 0],
  [-GROUND_PROBE, 0],
  [GROUND_PROBE, 0],
  [0, -GROUND_PROBE],
  [0, GROUND_PROBE],
];
const NEIGHBOURHOOD = 384;

/** Somebody who jumps passes over them. */
export const LOW_PROP_TEMPLATES: ReadonlySet<string> = new Set([
  "LANTERN",
  "FLOWERBOX",
  "PENNANT",
  "BENCH",
  "SCARECROW",
  "FENCE_WOOD",
  "FENCE_STONE",
]);

export interface CollisionBox {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}

/** The boxes of the structures that cover a tile, by the tile's key. */
export type CollisionIndex = ReadonlyMap<string, readonly CollisionBox[]>;

export interface PenetrationResult {
  /** The deepest one, in world units; 0 when nothing is touched. */
  maxPen: number;
  /** From the circle's centre to the centre of the box that it is deepest in. */
  centerDistSq: number;
}

export interface WalkOptions {
  airHeightM?: number;
  allowSwim?: boolean;
}

/** Buildings that everybody uses, and that nobody is kept out of. */
export function isPublicStation({ templateId, ownerId }: WorldStructure): boolean {
  if (templateId === "FARM_BARN" && ownerId === PUBLIC_OWNER_ID) return true;
  return (
    ["GREENHOUSE", "PAVILION", "COMMUNITY_HALL"].includes(templateId) ||
    isLookout(templateId) ||
    hasMachines(templateId)
  );
}

export function structureCollisionBox(structure: WorldStructure, airHeightM = 0): CollisionBox | undefined {
  const { templateId, rotation } = structure;
  const isFlat =
    templateId === "FARM_PLOT" || templateId === "CULTIVATED_FLOWER" || isPathTemplate(templateId);
  const isBelow = airHeightM >= LOW_PROP_HEIGHT_M && LOW_PROP_TEMPLATES.has(templateId);
  if (isFlat || isBelow || !templateOf(templateId) || isPublicStation(structure)) return undefined;
  const { width, height } = turnedFootprint(structure);
  const [x, y] = [structure.x * TILE_SIZE, structure.y * TILE_SIZE];
  const front = templateId === "CABIN" ? DOOR_INSET : COLLISION_INSET;
  return {
    minX: x + (rotation === 90 ? front : COLLISION_INSET),
    minY: y + (rotation === 180 ? front : COLLISION_INSET),
    maxX: x + width * TILE_SIZE - (rotation === 270 ? front : COLLISION_INSET),
    maxY: y + height * TILE_SIZE - (rotation === 0 ? front : COLLISION_INSET),
  };
}

export function structureCollisionIndex(structures: readonly WorldStructure[]): CollisionIndex {
  const index = new Map<string, CollisionBox[]>();
  for (const structure of structures) {
    const box = structureCollisionBox(structure);
    if (!box) continue;
    for (const { x, y } of footprintCells(structure)) {
      const key = tileKey(x, y);
      const boxes = index.get(key);
      if (boxes) boxes.push(box);
      else index.set(key, [box]);
    }
  }
  return index;
}

/** How deep the walker's circle is in a box that lies a whole number of worlds away from its own place. */
export function circleBoxPenetration(
  x: number,
  y: number,
  box: CollisionBox,
  offsetX: number,
  offsetY: number,
): number {
  const [minX, maxX] = [box.minX + offsetX, box.maxX + offsetX];
  const [minY, maxY] = [box.minY + offsetY, box.maxY + offsetY];
  const dx = x - Math.min(maxX, Math.max(minX, x));
  const dy = y - Math.min(maxY, Math.max(minY, y));
  const distanceSq = dx * dx + dy * dy;
  if (distanceSq >= MOVER_RADIUS * MOVER_RADIUS - HAIR) return 0;
  if (distanceSq > 0) return MOVER_RADIUS - Math.sqrt(distanceSq);
  return MOVER_RADIUS + Math.max(0, Math.min(x - minX, maxX - x, y - minY, maxY - y));
}

export function structurePenetration(
  point: Readonly<Point>,
  structures: readonly WorldStructure[],
  index?: CollisionIndex,
  airHeightM = 0,
): PenetrationResult {
  const { x, y } = point;
  const result: PenetrationResult = { maxPen: 0, centerDistSq: 0 };
  const test = (box: CollisionBox, offsetX: number, offsetY: number) => {
    const depth = circleBoxPenetration(x, y, box, offsetX, offsetY);
    if (depth <= result.maxPen) return;
    const dx = x - ((box.minX + box.maxX) / 2 + offsetX);
    const dy = y - ((box.minY + box.maxY) / 2 + offsetY);
    result.maxPen = depth;
    result.centerDistSq = dx * dx + dy * dy;
  };

  if (index && airHeightM < LOW_PROP_HEIGHT_M) {
    if (index.size === 0) return result;
    const tileOf = (value: number) => Math.floor(value / TILE_SIZE);
    for (let row = tileOf(y - MOVER_RADIUS); row <= tileOf(y + MOVER_RADIUS); row++) {
      for (let column = tileOf(x - MOVER_RADIUS); column <= tileOf(x + MOVER_RADIUS); column++) {
        const [atColumn, atRow] = [
          wrapModulo(column, WORLD_TILES.width),
          wrapModulo(row, WORLD_TILES.height),
        ];
        for (const box of index.get(tileKey(atColumn, atRow)) ?? []) {
          test(box, (column - atColumn) * TILE_SIZE, (row - atRow) * TILE_SIZE);
        }
      }
    }
    return result;
  }
  for (const structure of structures) {
    const box = structureCollisionBox(structure, airHeightM);
    if (!box) continue;
    const { width, height } = WORLD_DIMENSIONS;
    test(
      box,
      worldAway(x, (box.minX + box.maxX) / 2, width),
      worldAway(y, (box.minY + box.maxY) / 2, height),
    );
  }
  return result;
}

/** Land, or water for those who swim. */
export function isWalkableOrSwimmable(x: number, y: number): boolean {
  // Land comes first: most players walk there, and asking for it alone costs a fraction of a whole sample.
  if (isWalkableAt(x, y)) return true;
  const { biome } = sampleTerrain(x, y);
  return biome === "DEEP_OCEAN" || biome === "SHALLOW_REEF" || biome === "RIVER_WATER";
}

/** Whether the ground bears: it is tested under the walker and on four sides, or an extra rectangle lies there. */
export function groundWalkable(
  { x, y }: Readonly<Point>,
  extraRects: readonly Rect[] = [],
  allowSwim = false,
): boolean {
  const margin = MOVER_RADIUS / 2;
  const isOn = (rect: Rect) =>
    x >= rect.x + margin &&
    x <= rect.x + rect.width - margin &&
    y >= rect.y + margin &&
    y <= rect.y + rect.height - margin;
  if (extraRects.some(isOn)) return true;
  const bears = allowSwim ? isWalkableOrSwimmable : isWalkableAt;
  return GROUND_PROBES.every(([dx, dy]) => bears(x + dx, y + dy));
}

export function isWalkable(
  point: Readonly<Point>,
  structures: readonly WorldStructure[],
  extraRects: readonly Rect[] = [],
  collisionIndex?: CollisionIndex,
  { airHeightM = 0, allowSwim = false }: WalkOptions = {},
): boolean {
  if (!isFinitePoint(point)) return false;
  const wrapped = wrapWorldPoint(point.x, point.y);
  if (structurePenetration(wrapped, structures, collisionIndex, airHeightM).maxPen > 0) return false;
  return groundWalkable(wrapped, extraRects, allowSwim);
}

/** A test for points around the anchors that looks only at what stands near them. */
export function walkableNear(
  structures: readonly WorldStructure[],
  ...anchors: readonly Readonly<Point>[]
): (point: Readonly<Point>) => boolean {
  const near = structures.filter(({ x, y }) =>
    anchors.some((anchor) => pointDistance({ x: x * TILE_SIZE, y: y * TILE_SIZE }, anchor) <= NEIGHBOURHOOD),
  );
  const index = structureCollisionIndex(near);
  return (point) => isWalkable(point, near, [], index);
}

/** Where somebody who knocks stands, and which way the door faces. */
export function structureDoor({ x, y, rotation }: Pick<WorldStructure, "x" | "y" | "rotation">): {
  outward: Point;
  door: Point;
} {
  const outward = { x: rotation === 90 ? -1 : rotation === 270 ? 1 : 0, y: 0 };
  if (outward.x === 0) outward.y = rotation === 180 ? -1 : 1;
  const at = (tile: number, side: number) => tile * TILE_SIZE + 48 + side * 36;
  return { outward, door: { x: at(x, outward.x), y: at(y, outward.y) } };
}

/** Whether a line leads over walkable, gently sloped ground. Where it starts does not matter. */
export function isGentleWalkableLine(a: Readonly<Point>, b: Readonly<Point>): boolean {
  const { x: dx, y: dy } = worldOffset(a, b);
  const steps = Math.max(1, Math.ceil(Math.hypot(dx, dy) / 24));
  for (let step = 1; step <= steps; step++) {
    const ground = sampleTerrain(a.x + (dx * step) / steps, a.y + (dy * step) / steps);
    if (!ground.walkable || ground.slopeGrade > 0.55) return false;
  }
  return true;
}

/** By how much a thing at `centre` is shifted to be the copy of itself that lies nearest. */
function worldAway(value: number, centre: number, size: number): number {
  if (value - centre > size / 2) return size;
  if (value - centre < -size / 2) return -size;
  return 0;
}
