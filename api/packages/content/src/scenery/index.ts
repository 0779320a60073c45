/*
 * Finds the props that stand in a cell or in a box. A box is widened by its tier's margin and
 * walked cell by cell; a cell comes from its tier's cache or is scattered anew, and then loses
 * what would stand in water or on a great tree's ground. Terrain edits touch tier S alone and are
 * applied after the cache, so cached cells stay valid when edits change. Columns wrap around the
 * world, rows end at its north and south edges.
 */
import {
  LEGACY_TO_WORLD_SCALE,
  UNITS_PER_METRE,
  WORLD_DIMENSIONS,
  wrapModulo,
} from "../world-geography/units";
import type { FeatureClearPatchOp, FeaturePlacePatchOp } from "../world-terrain/patch-ops";
import { featurePatchOpsInRect, hasTerrainPatches } from "../world-terrain/patch-store";
import { sampleMacro } from "../world-terrain/sampler";
import { standsInWater } from "./fresh-water";
import { isGreatTreeGround } from "./great-trees";
import { scatterMediumScenery } from "./medium";
import { scatterExtraLargeMountains, scatterLargeMountains } from "./mountains";
import { makeSceneryProp, type SceneryProp, type SceneryTier } from "./props";
import { scatterSmallScenery } from "./small";

export type { SceneryProp, SceneryTier } from "./props";

const { width: WIDTH, height: HEIGHT } = WORLD_DIMENSIONS;

/** In world units. */
export const SCENERY_CELL_SIZES: Readonly<Record<SceneryTier, number>> = Object.freeze({
  S: 512,
  M: 4096,
  L: 65_536 * LEGACY_TO_WORLD_SCALE,
  XL: 1_048_576 * LEGACY_TO_WORLD_SCALE,
});

/** How far outside a view a prop can stand and still be seen in it. */
const MARGINS: Readonly<Record<SceneryTier, number>> = {
  S: 180,
  M: 1000,
  L: 20_000 * LEGACY_TO_WORLD_SCALE,
  XL: 320_000 * LEGACY_TO_WORLD_SCALE,
};

const SCATTERS: Readonly<Record<SceneryTier, (column: number, row: number) => SceneryProp[]>> = {
  S: scatterSmallScenery,
  M: scatterMediumScenery,
  L: scatterLargeMountains,
  XL: scatterExtraLargeMountains,
};

/**
 * Counted for each tier by itself. For S that is a square of 64 by 64 cells, or 32,768 world units
 * a side; a view that needs more cells pushes out its own.
 */
const MOST_CELLS = 4096;

/** The cells of each class, the least recently used first. */
const cellCaches: Readonly<Record<SceneryTier, Map<number, readonly SceneryProp[]>>> = {
  S: new Map(),
  M: new Map(),
  L: new Map(),
  XL: new Map(),
};

const NOTHING: readonly SceneryProp[] = [];

/**
 * The column may lie beyond the world's east or west edge, but the props keep the coordinates of
 * the wrapped cell; scatteredIn moves them. The list is shared with the cache, so callers must not
 * change it.
 */
export function sceneryCellProps(column: number, row: number, tier: SceneryTier): readonly SceneryProp[] {
  const columns = Math.ceil(WIDTH / SCENERY_CELL_SIZES[tier]);
  if (row < 0 || row >= Math.ceil(HEIGHT / SCENERY_CELL_SIZES[tier])) return NOTHING;
  const wrapped = wrapModulo(column, columns);
  const cache = cellCaches[tier];
  const key = row * columns + wrapped;
  // An empty cell is cached like any other, since ?? scatters again only where no list is held.
  const props = cache.get(key) ?? SCATTERS[tier](wrapped, row).filter(hasRoom);
  // A Map keeps the order of insertion: taking the key out and putting it back moves it to the
  // end, so the first key is the one unused for longest. Without the delete, a hit would keep its
  // old place.
  cache.delete(key);
  cache.set(key, props);
  if (cache.size > MOST_CELLS) cache.delete(cache.keys().next().value!);
  return props;
}

/** Nothing is scattered with lakes and great trees in mind. */
function hasRoom(prop: SceneryProp): boolean {
  return !standsInWater(prop) && !isGreatTreeGround(prop.wx, prop.wy);
}

/** The props of a class that can be seen in a box, those behind before those in front. */
export function sceneryInBounds(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  tier: SceneryTier,
): SceneryProp[] {
  const margin = MARGINS[tier];
  const box = { minX: x0 - margin, minY: y0 - margin, maxX: x1 + margin, maxY: y1 + margin };
  const scattered = scatteredIn(box, tier);
  const props = tier === "S" && hasTerrainPatches() ? withTerrainEdits(scattered, box) : scattered;
  // Sorts in place, which leaves the cached cells alone because scatteredIn gathers into an array
  // of its own.
  return props.sort((a, b) => a.wy - b.wy || a.wx - b.wx);
}

interface Box {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}

function scatteredIn(box: Box, tier: SceneryTier): SceneryProp[] {
  const size = SCENERY_CELL_SIZES[tier];
  const columns = Math.ceil(WIDTH / size);
  const found: SceneryProp[] = [];
  for (let row = Math.floor(box.minY / size); row <= Math.floor(box.maxY / size); row++) {
    for (let column = Math.floor(box.minX / size); column <= Math.floor(box.maxX / size); column++) {
      // Column -1 gives a shift of one world width to the west, and its props come from the last
      // column. Rows need no such care, as those outside the world yield nothing.
      const shift = Math.floor(column / columns) * WIDTH;
      for (const prop of sceneryCellProps(column, row, tier)) {
        const wx = prop.wx + shift;
        // A shifted prop is a copy, since the cached one also serves views that don't cross the
        // edge.
        if (isInside(box, wx, prop.wy)) found.push(shift === 0 ? prop : { ...prop, wx });
      }
    }
  }
  return found;
}

function isInside({ minX, minY, maxX, maxY }: Box, x: number, y: number): boolean {
  return x >= minX && x <= maxX && y >= minY && y <= maxY;
}

function withTerrainEdits(props: SceneryProp[], box: Box): SceneryProp[] {
  let edited = props;
  // Edits work in the order they are handed over: a clearing also removes what an earlier edit
  // placed, while a later placement stands.
  for (const op of featurePatchOpsInRect(box.minX, box.minY, box.maxX, box.maxY)) {
    const x = op.x + wayRound(op.x, box);
    // A clearing counts even if its middle is outside the box, because its circle may reach in.
    if (op.kind === "feature_clear") edited = edited.filter((prop) => !isCleared(prop, op, x));
    else if (isInside(box, x, op.y)) edited = [...edited, placedProp(op, x)];
  }
  return edited;
}

/** What brings a point next to a box that looks across the world's east or west edge. */
function wayRound(x: number, { minX, maxX }: Box): number {
  // If the box's middle is at 10 and the point 5 short of the east edge, the point is more than
  // half a world away and moves to -5.
  const away = x - (minX + maxX) / 2;
  if (away > WIDTH / 2) return -WIDTH;
  return away < -WIDTH / 2 ? WIDTH : 0;
}

function isCleared(prop: SceneryProp, { y, radiusM, kinds }: FeatureClearPatchOp, x: number): boolean {
  const radius = radiusM * UNITS_PER_METRE;
  // Measured to the prop's foot, however wide the prop is; a foot right on the circle is cleared.
  // No kinds, or an empty list of them, means all kinds.
  if ((prop.wx - x) ** 2 + (prop.wy - y) ** 2 > radius * radius) return false;
  return !kinds?.length || kinds.includes(prop.kind);
}

function placedProp(op: FeaturePlacePatchOp, wx: number): SceneryProp {
  // The region is looked up at the edit's own place, not at the shifted wx. If op.collidable is
  // undefined, makeSceneryProp decides by the sprite's kind.
  const { region } = sampleMacro(op.x, op.y);
  const place = { id: `live:${op.id}`, wx, wy: op.y, tier: "S", region } as const;
  return makeSceneryProp(place, op.spriteKey, 108 * op.scale, op.collidable);
}
