/*
 * Bakes a block of terrain into flat arrays, row by row, from exact coast distances and the shared
 * noise, field and landform functions. A first pass fills height, cover and flags for each cell. A
 * second pass takes slope and shade from neighbouring cells, so it can start only when the first
 * is complete. A scratch array carries the elevation between them as it was before the coast and
 * clearings lowered it.
 */
import { isInBreakerArena } from "@brindova/content/game/breaker";
import { coastUndulation } from "@brindova/content/world-geography/coast";
import { sampleMacroFields } from "@brindova/content/world-geography/rasters";
import { REGION_ORDER } from "@brindova/content/world-geography/regions";
import { TERRAIN_VERSION, wrapWorldPoint } from "@brindova/content/world-geography/units";
import type { TerrainGrid } from "@brindova/content/world-terrain/grid-bake";
import { coastHeightProfile } from "@brindova/content/world-terrain/height-profile";
import { landformChunkCache } from "@brindova/content/world-terrain/landform-cache";
import { applyLandforms } from "@brindova/content/world-terrain/landforms";
import { forestDetail, ridgeNoise, riverLavaNoise } from "@brindova/content/world-terrain/noise";
import { isSpawnProtected } from "@brindova/content/world-terrain/spawn-protection";
import { isLand, unsignedCoastDistance } from "./geography";
import { plainStarterIsland } from "./starter-island";

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

/** A baked grid by its formulas alone: for blocks with exact coast distances, in a world without live edits. */
export function plainGrid(x0: number, y0: number, size: number, cols: number, rows: number): TerrainGrid {
  const floats = () => new Float32Array(cols * rows);
  const bytes = () => new Uint8Array(cols * rows);
  const grid: TerrainGrid = {
    terrainVersion: TERRAIN_VERSION,
    cols,
    rows,
    maxCoastDist: -Infinity,
    coastDist: floats(),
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
  // The first and last points lie on the block's edges, so 33 columns over a size of 320 are 10
  // apart. A single column divides by 1 instead of 0.
  const dx = size / Math.max(1, cols - 1);
  const dy = size / Math.max(1, rows - 1);
  const profiles = landformChunkCache.profilesInBounds(x0, y0, size);
  const relief = floats();
  for (let index = 0; index < cols * rows; index++) {
    const { x, y } = wrapWorldPoint(x0 + (index % cols) * dx, y0 + Math.floor(index / cols) * dy);
    // The cap also turns the Infinity of a point with no coast nearby into a finite distance.
    const nearest = Math.min(14_336, unsignedCoastDistance(x, y));
    grid.coastDist[index] = (isLand(x, y) ? nearest : -nearest) + coastUndulation(x, y);
    // Read back from the array, which has rounded it to 32 bits, so the thresholds below judge the
    // same value the grid holds.
    const c = grid.coastDist[index];
    const m = sampleMacroFields(x, y);
    const r = ridgeNoise(x, y);
    let e = m.macroElev;
    // Ridges grow with the ground they stand on: an elevation of 0.5 with a ridge value of 0.56
    // rises by 0.2 * 0.29 * 0.5, to 0.529.
    if (e >= 0.4) e += (r - 0.36) * 0.29 * e;
    else e += (r - 0.42) * (0.05 + 0.11 * (c > 40 ? Math.min(1, (c - 40) / 360) : 0));
    e = clamp(e, 0, 1);
    // Kept before the two limits below, so that neither the coastal ramp nor a clearing shows up
    // as a slope in the second pass.
    relief[index] = e;
    // Ground sinks towards the shore: at 130 from the coast the factor is 0.36 + 0.32, which takes
    // 0.8 down to 0.544.
    if (c < 260) e = Math.min(0.68, e * (0.36 + 0.64 * clamp(c / 260, 0, 1)));
    const clearing = c >= -30 && c < 420 && isSpawnProtected(x, y);
    if (clearing) e = Math.min(e, 0.46);
    // Stays undefined away from the starter island, and each ?? below then falls back to the
    // general value.
    const starter = m.region === "coastal-meadow" && c > 0 ? plainStarterIsland(x, y, c) : undefined;
    const n = riverLavaNoise(x, y, size <= 262_144);
    const basalt = m.region === "dark-basalt";
    // Noise is added only where the river weight is already above 0.18, so it cannot start a river
    // by itself.
    const river = clearing || basalt || e >= 0.56 ? 0 : clamp(m.riverW + (m.riverW > 0.18 ? n : 0), 0, 1);
    const lava = clearing || !basalt ? 0 : clamp(m.lavaW + (m.lavaW > 0.18 ? 0.85 * n : 0), 0, 1);
    const elev = starter?.elevation ?? e;
    const flow = starter?.riverFactor ?? river;
    const shaped =
      c <= 0 || (profiles.length === 0 && !starter)
        ? { heightM: coastHeightProfile(c, elev, flow, 1), inTerrace: false, inRoute: false }
        : applyLandforms(x, y, c, elev, flow, profiles, starter?.heightM);
    const inRoute = shaped.inRoute || Boolean(starter?.inRoute);
    const clear = shaped.inTerrace || inRoute || clearing || c < 24 || isInBreakerArena(x, y);

    grid.maxCoastDist = Math.max(grid.maxCoastDist, c);
    // A region absent from REGION_ORDER would give -1, which a byte array stores as 255.
    grid.regionIdx[index] = REGION_ORDER.indexOf(m.region);
    grid.elev[index] = elev;
    grid.river[index] = flow;
    grid.lava[index] = starter?.lavaFactor ?? lava;
    grid.heightM[index] = shaped.heightM;
    grid.inTerrace[index] = Number(shaped.inTerrace);
    grid.inRoute[index] = Number(inRoute);
    grid.clearMask[index] = Number(clear);
    grid.forest[index] = forestDetail(x, y, m.macroForest, m.region);
    // Snow builds up from an elevation of 0.72 and is full at 0.9, so 0.81 gives at least 0.5.
    // Below 0.54 even a snowy region has none.
    const snow = elev < 0.54 ? 0 : clamp(Math.max(m.snowW, (elev - 0.72) / 0.18), 0, 1);
    grid.snow[index] = starter?.snowFactor ?? snow;
    grid.marsh[index] = Math.max(m.marshW, starter?.marshFactor ?? 0);
    grid.sand[index] = Math.max(m.sandW, starter?.sandFactor ?? 0);
    grid.rock[index] = Math.max(m.rockW, starter?.rockFactor ?? 0);
    grid.reef[index] = m.reefW;
  }

  const step = clamp(dx, 32, 3600);
  // Heights are in metres, and 16 world units count as one metre.
  const mx = Math.max(0.5, dx / 16);
  const my = Math.max(0.5, dy / 16);
  for (let index = 0; index < cols * rows; index++) {
    const i = index % cols;
    const j = Math.floor(index / cols);
    const [i0, i1] = [Math.max(0, i - 1), Math.min(cols - 1, i + 1)];
    const [j0, j1] = [Math.max(0, j - 1), Math.min(rows - 1, j + 1)];
    // Inner cells compare both neighbours, two cells apart; edge cells use themselves and one
    // neighbour. With a single column the distance is 0, and dividing by the cell size gives a
    // flat 0 instead of NaN.
    const acrossX = (values: Float32Array, cell: number) =>
      (values[j * cols + i1] - values[j * cols + i0]) / ((i1 - i0) * cell || cell);
    const acrossY = (values: Float32Array, cell: number) =>
      (values[j1 * cols + i] - values[j0 * cols + i]) / ((j1 - j0) * cell || cell);
    const ex = acrossX(relief, step);
    const ey = acrossY(relief, step);
    const c = grid.coastDist[index];
    let slope = Math.min(1, 3200 * Math.sqrt(ex * ex + ey * ey));
    let shade = clamp(
      1 + (-1950 * ex - 1750 * ey) * (c < 24 || grid.elev[index] < 0.42 ? 0.35 : 1),
      0.64,
      1.28,
    );
    // Landforms are missing from the relief, so their slope comes from the heights. The steeper of
    // the two slopes wins, but the shade is replaced only where the heights really tilt.
    if (profiles.length > 0 && c > 0) {
      const hx = acrossX(grid.heightM, mx);
      const hy = acrossY(grid.heightM, my);
      const s = Math.min(1, Math.sqrt(hx * hx + hy * hy) / 0.55);
      slope = Math.max(slope, s);
      if (s > 0.02) shade = clamp(1 - 0.55 * hx - 0.5 * hy, 0.64, 1.28);
    }
    grid.slope[index] = slope;
    grid.hillshade[index] = shade;
  }
  return grid;
}
