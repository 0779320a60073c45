/*
 * Bakes a block of terrain in two passes. `bakeTerrainGrid` first gathers what the whole block
 * shares: the coast distances, the landforms that may touch it and the live edits. `fillCell` then
 * works out one cell at a time from the coarse map, noise, the starter island and landforms, and
 * applies the edits last. `shadeCells` must wait until all cells are filled, since it compares
 * neighbours on four sides. `relief` carries the unlimited elevations from the first pass to the
 * second and is then dropped.
 */
import { isInBreakerArena } from "../game/breaker";
import { sampleMacroFields } from "../world-geography/rasters";
import { REGION_ORDER } from "../world-geography/regions";
import { TERRAIN_VERSION, UNITS_PER_METRE } from "../world-geography/units";
import type { WorldBox } from "./chunks";
import { coastDistanceGrid, type Lattice, wrapX, wrapY } from "./coast-grid";
import { coastLimitedElevation, MAX_CLEARING_ELEVATION, ridgedElevation } from "./elevation";
import { landformBounds } from "./landform-bounds";
import { landformChunkCache } from "./landform-cache";
import type { Landform } from "./landform-kinds";
import { applyLandforms } from "./landforms";
import { clamp01, forestDetail, ridgeNoise, riverLavaNoise } from "./noise";
import { applyTerrainPatchOpsToCell, type PatchableGrid } from "./patch-apply";
import type { TerrainPatchOp } from "./patch-ops";
import { boxesOverlapWrapped, terrainPatchOpsInBounds } from "./patch-store";
import { isSpawnProtected } from "./spawn-protection";
import { sampleStarterIsland } from "./starter-island";

/**
 * A square block of terrain, row after row from its north-west cell. The first and last columns lie on the
 * block's edges. A grid has rules of its own: its values come close to point samples and are not the same.
 */
export interface TerrainGrid extends PatchableGrid {
  terrainVersion: number;
  cols: number;
  rows: number;
  /** The largest coast distance of any cell, before or after live edits. */
  maxCoastDist: number;
  /**
   * Elevation after the coast limit and the clearing's cap, or the starter island's own where it
   * gives one.
   */
  elev: Float32Array;
  /**
   * From 0 on flat ground to 1, where it stops growing.
   */
  slope: Float32Array;
  /** Light for painters, from 0.64 to 1.28: 1 is flat ground. */
  hillshade: Float32Array;
  reef: Float32Array;
  /** The cell's region as an index into `REGION_ORDER`. */
  regionIdx: Uint8Array;
}

/** River edges lose their fine detail in larger blocks. */
const MAX_DETAILED_SIZE = 262_144;

/** Cells of a row that look for their landforms together. */
const RUN = 16;

interface Block extends Lattice {
  size: number;
  /**
   * Bounds are worked out once for the bake, so that each run of cells has only boxes to compare.
   */
  landforms: readonly { landform: Landform; bounds: WorldBox }[];
  ops: readonly TerrainPatchOp[];
}

/** Samples `cols` × `rows` points of the square whose north-west corner is (x0, y0), `size` world units across. */
export function bakeTerrainGrid(
  x0: number,
  y0: number,
  size: number,
  cols: number,
  rows: number,
): TerrainGrid {
  // The corner stays unwrapped here and each cell wraps by itself. A size of 12,800 with 41
  // columns gives a `dx` of 320; a single column gets the whole size.
  const block: Block = {
    x0,
    y0,
    size,
    cols,
    rows,
    dx: size / Math.max(1, cols - 1),
    dy: size / Math.max(1, rows - 1),
    landforms: landformChunkCache
      .profilesInBounds(x0, y0, size)
      .map((landform) => ({ landform, bounds: landformBounds(landform) })),
    ops: terrainPatchOpsInBounds(x0, y0, size, size),
  };
  const grid = emptyGrid(block);
  const relief = new Float32Array(cols * rows);
  for (let j = 0, index = 0; j < rows; j++) {
    const y = wrapY(y0 + j * block.dy);
    let landforms: readonly Landform[] = [];
    for (let i = 0; i < cols; i++, index++) {
      // Happens at column 0 of each row, so a list never carries over from the row above. 41
      // columns need three searches: at 0, 16 and 32.
      if (i % RUN === 0) landforms = landformsOfRun(block, i, y);
      fillCell(grid, relief, block, landforms, index, wrapX(x0 + i * block.dx), y);
    }
  }
  shadeCells(grid, relief, block);
  return grid;
}

/**
 * Landforms whose box meets the next `RUN` cells of a row. The box reaches one step past the last
 * cell and may pass the block's edge: too many landforms cost time, too few would leave ground
 * unshaped. Filtering keeps their order.
 */
function landformsOfRun({ landforms, x0, dx }: Block, column: number, y: number): readonly Landform[] {
  if (landforms.length === 0) return [];
  // Only the west end is wrapped, so `maxX` can lie beyond the world's edge.
  const minX = wrapX(x0 + column * dx);
  const run = { minX, maxX: minX + RUN * dx, minY: y, maxY: y };
  return landforms.filter(({ bounds }) => boxesOverlapWrapped(bounds, run)).map(({ landform }) => landform);
}

/**
 * Coast distances are filled in already, because `fillCell` reads them; the other layers start at
 * zero. The largest distance starts at -Infinity so that a block wholly at sea still gets its own
 * negative maximum.
 */
function emptyGrid(block: Block): TerrainGrid {
  const { cols, rows } = block;
  const floats = () => new Float32Array(cols * rows);
  const bytes = () => new Uint8Array(cols * rows);
  return {
    terrainVersion: TERRAIN_VERSION,
    cols,
    rows,
    maxCoastDist: -Infinity,
    coastDist: coastDistanceGrid(block, block.size),
    elev: floats(),
    heightM: floats(),
    slope: floats(),
    hillshade: floats(),
    forest: floats(),
    river: floats(),
    snow: floats(),
    lava: floats(),
    marsh: floats(),
    sand: floats(),
    reef: floats(),
    rock: floats(),
    regionIdx: bytes(),
    clearMask: bytes(),
    inRoute: bytes(),
    inTerrace: bytes(),
  };
}

/** Fills one cell, and keeps its elevation before the coast limits it in `relief`, for the slopes. */
function fillCell(
  grid: TerrainGrid,
  relief: Float32Array,
  block: Block,
  landforms: readonly Landform[],
  index: number,
  x: number,
  y: number,
): void {
  const coastDist = grid.coastDist[index];
  const macro = sampleMacroFields(x, y);
  const { region } = macro;
  const ridged = ridgedElevation(macro.macroElev, ridgeNoise(x, y), coastDist);
  // The cheap distance tests come first and spare most of the world the spawn check. The clearing
  // starts 30 units offshore.
  const clearing = coastDist >= -30 && coastDist < 420 && isSpawnProtected(x, y);
  const limited = coastLimitedElevation(ridged, coastDist);
  const land = clearing ? Math.min(limited, MAX_CLEARING_ELEVATION) : limited;
  // Outside this region there is no starter sample, and the fallbacks after `??` apply. A factor
  // of 0 from the island still counts as an answer.
  const starter = region === "coastal-meadow" ? sampleStarterIsland(x, y, coastDist) : undefined;

  const elevation = starter?.elevation ?? land;
  // High ground from 0.56 up, clearings and dark basalt carry no river from the coarse map. The
  // test uses `land`, not the starter island's elevation.
  const river =
    starter?.riverFactor ??
    (clearing || region === "dark-basalt" || land >= 0.56 ? 0 : waterEdge(macro.riverW, 1, x, y, block));
  const lava =
    starter?.lavaFactor ??
    (clearing || region !== "dark-basalt" ? 0 : waterEdge(macro.lavaW, 0.85, x, y, block));
  const ground = applyLandforms(x, y, coastDist, elevation, river, landforms, starter?.heightM);
  const inRoute = ground.inRoute || starter?.inRoute === true;
  const { heightM, inTerrace } = ground;

  // At 130 units from the coast the limit multiplies by 0.68, so a ridged 0.5 is stored as 0.34 in
  // `elev` but stays 0.5 here.
  relief[index] = ridged;
  // `REGION_ORDER` has to hold every region: a missing one gives -1, which a byte array stores as
  // 255.
  grid.regionIdx[index] = REGION_ORDER.indexOf(region);
  grid.elev[index] = elevation;
  grid.heightM[index] = heightM;
  grid.river[index] = river;
  grid.lava[index] = lava;
  grid.inRoute[index] = inRoute ? 1 : 0;
  grid.inTerrace[index] = inTerrace ? 1 : 0;
  // The distance test also takes in all of the sea, where distances are negative.
  grid.clearMask[index] =
    inTerrace || inRoute || clearing || coastDist < 24 || isInBreakerArena(x, y) ? 1 : 0;
  grid.forest[index] = forestDetail(x, y, macro.macroForest, region);
  // Height alone brings snow from 0.72 and full cover at 0.9: 0.81 gives 0.09 / 0.18 = 0.5. The
  // coarse map can add it from 0.54 up.
  grid.snow[index] =
    starter?.snowFactor ?? (elevation < 0.54 ? 0 : clamp01(Math.max(macro.snowW, (elevation - 0.72) / 0.18)));
  // For marsh, sand and rock the stronger source wins, whereas the island's river, lava and snow
  // replace the map's.
  grid.marsh[index] = Math.max(macro.marshW, starter?.marshFactor ?? 0);
  grid.sand[index] = Math.max(macro.sandW, starter?.sandFactor ?? 0);
  grid.rock[index] = Math.max(macro.rockW, starter?.rockFactor ?? 0);
  grid.reef[index] = macro.reefW;
  grid.maxCoastDist = Math.max(grid.maxCoastDist, coastDist);
  if (block.ops.length === 0) return;
  // Edits work on the values already stored in the grid, so this has to come after them. The
  // maximum took the unedited distance above and takes the edited one below, so lowering land
  // never shrinks it.
  const patched = applyTerrainPatchOpsToCell(x, y, index, block.ops, grid);
  grid.maxCoastDist = Math.max(grid.maxCoastDist, patched);
}

/** A river's or lava field's factor from its weight on the coarse map, with an irregular edge. */
function waterEdge(weight: number, roughness: number, x: number, y: number, block: Block): number {
  // Faint weights skip the noise, which could otherwise raise patches of water or lava far from
  // any course.
  if (weight <= 0.18) return weight;
  return clamp01(weight + roughness * riverLavaNoise(x, y, block.size <= MAX_DETAILED_SIZE));
}

/** Slope and light of every cell from its neighbours: from elevations, and from true heights where these vary. */
function shadeCells(
  grid: TerrainGrid,
  relief: Float32Array,
  { cols, rows, dx, dy, landforms, ops }: Block,
): void {
  const { heightM, coastDist, elev, slope, hillshade } = grid;
  // Limits keep tiny steps from blowing up the slopes and huge ones from flattening them.
  const step = Math.min(3600, Math.max(32, dx));
  const cellM = { x: Math.max(0.5, dx / UNITS_PER_METRE), y: Math.max(0.5, dy / UNITS_PER_METRE) };
  const heightsVary = landforms.length > 0 || ops.length > 0;
  for (let j = 0, index = 0; j < rows; j++) {
    // Edge cells use themselves in place of the missing neighbour, so the span is 2 inside, 1 at
    // an edge and 0 in a single line.
    const above = Math.max(0, j - 1);
    const below = Math.min(rows - 1, j + 1);
    const spanY = below - above;
    for (let i = 0; i < cols; i++, index++) {
      const left = Math.max(0, i - 1);
      const right = Math.min(cols - 1, i + 1);
      const spanX = right - left;
      const west = j * cols + left;
      const east = j * cols + right;
      const north = above * cols + i;
      const south = below * cols + i;

      // `|| step` catches a span of 0, where 0 / 0 would give NaN.
      const riseX = (relief[east] - relief[west]) / (spanX * step || step);
      const riseY = (relief[south] - relief[north]) / (spanY * step || step);
      const contrast = coastDist[index] < 24 || elev[index] < 0.42 ? 0.35 : 1;
      // A rise of 0.02 across two steps of 320 is 0.00003125 a unit: steepness 0.1, and light
      // about 0.94 at full contrast. Ground that climbs east or south is darker.
      let steepness = Math.min(1, 3200 * Math.sqrt(riseX * riseX + riseY * riseY));
      let light = 1 + (-1950 * riseX - 1750 * riseY) * contrast;
      if (heightsVary && coastDist[index] > 0) {
        const climbX = (heightM[east] - heightM[west]) / (spanX * cellM.x || cellM.x);
        const climbY = (heightM[south] - heightM[north]) / (spanY * cellM.y || cellM.y);
        const grade = Math.min(1, Math.sqrt(climbX * climbX + climbY * climbY) / 0.55);
        steepness = Math.max(steepness, grade);
        // True heights replace the light from relief only on a noticeable grade; nearly level
        // ground keeps the softer shading. A climb of 0.2 to the east gives 0.89.
        if (grade > 0.02) light = 1 - 0.55 * climbX - 0.5 * climbY;
      }
      slope[index] = steepness;
      hillshade[index] = Math.min(1.28, Math.max(0.64, light));
    }
  }
}
