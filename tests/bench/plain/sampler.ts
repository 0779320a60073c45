/*
 * Computes one complete terrain sample at a world point, without a grid. Coast distance and macro
 * fields are taken once, the starter island may replace elevation, river and lava, and deep sea
 * returns early. Elsewhere, elevations around the point give a first slope and shade, landforms
 * give the height, and height differences refine both. The biome needs that final slope, and
 * vegetation and walkability need the biome, so the steps cannot change places.
 */
import { type MacroFields, sampleMacroFields } from "@brindova/content/world-geography/rasters";
import { TERRAIN_VERSION, WORLD_DIMENSIONS, wrapWorldPoint } from "@brindova/content/world-geography/units";
import { biomeOf } from "@brindova/content/world-terrain/biomes";
import { terrainChunkKey, terrainChunkOf } from "@brindova/content/world-terrain/chunks";
import { coastHeightProfile } from "@brindova/content/world-terrain/height-profile";
import { LANDFORM_CHUNK_INDEX } from "@brindova/content/world-terrain/landform-cache";
import { applyLandforms } from "@brindova/content/world-terrain/landforms";
import { forestDetail, ridgeNoise, riverLavaNoise } from "@brindova/content/world-terrain/noise";
import type { TerrainPatchState } from "@brindova/content/world-terrain/patch-apply";
import type { TerrainSample } from "@brindova/content/world-terrain/sampler";
import { isSpawnProtected } from "@brindova/content/world-terrain/spawn-protection";
import { vegetationOf } from "@brindova/content/world-terrain/vegetation";
import { coastDistance } from "./geography";
import { plainStarterIsland } from "./starter-island";

const { width: W, height: H } = WORLD_DIMENSIONS;
const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));
const size = (x: number, y: number) => Math.sqrt(x * x + y * y);

/**
 * Takes the coast distance from its caller instead of measuring it. With a macro elevation of 0.2,
 * a ridge value of 0.52 and c at 220, the ridge adds 0.1 * 0.105, giving 0.2105, and the coastal
 * ramp of about 0.9 brings that to about 0.19.
 */
function plainElevation(x: number, y: number, { macroElev }: MacroFields, c: number): number {
  const r = ridgeNoise(x, y);
  let e = macroElev;
  if (e >= 0.4) e += (r - 0.36) * 0.29 * e;
  else e += (r - 0.42) * (0.05 + 0.11 * (c > 40 ? Math.min(1, (c - 40) / 360) : 0));
  e = clamp(e, 0, 1);
  if (c < 260) e = Math.min(0.68, e * (0.36 + 0.64 * clamp(c / 260, 0, 1)));
  if (c < 420 && isSpawnProtected(x, y)) e = Math.min(e, 0.46);
  return e;
}

/** A whole terrain sample by the formulas alone, for a world without live edits. */
export function plainSample(worldX: number, worldY: number): TerrainSample {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  const c = coastDistance(x, y);
  const m = sampleMacroFields(x, y);
  const clearing = c >= -30 && c < 420 && isSpawnProtected(x, y);
  const n = riverLavaNoise(x, y, true);
  // A weight of 0.3 with noise of 0.2 gives 0.5, while a weight of exactly 0.18 gets no noise.
  let river = clearing ? 0 : clamp(m.riverW + (m.riverW > 0.18 ? n : 0), 0, 1);
  let lava =
    clearing || m.region !== "dark-basalt" ? 0 : clamp(m.lavaW + (m.lavaW > 0.18 ? 0.85 * n : 0), 0, 1);
  let elev = plainElevation(x, y, m, c);
  const starter = m.region === "coastal-meadow" && c > 0 ? plainStarterIsland(x, y, c) : undefined;
  if (starter) {
    elev = starter.elevation;
    river = starter.riverFactor;
    lava = starter.lavaFactor;
  }
  const flat = { slope: 0, slopeGrade: 0, normal: { x: 0, y: 1, z: 0 }, hillshade: 1 };
  const common = { region: m.region, terrainVersion: TERRAIN_VERSION, elevation: elev, reefFactor: m.reefW };
  // Reefs go the long way round even in deep water: at -400 a reef weight of 0.1 returns here and
  // 0.3 does not.
  if (c < -320 && m.reefW < 0.25) {
    // No landform has touched this height, so it serves as the baseline too.
    const heightM = coastHeightProfile(c, elev, river, 1);
    return {
      ...common,
      ...flat,
      biome: "DEEP_OCEAN",
      heightM,
      baselineHeightM: heightM,
      forest: m.macroForest,
      vegetation: 0,
      canopy: 0,
      floraKind: "none",
      coastDist: c,
      riverFactor: river,
      snowFactor: 0,
      lavaFactor: lava,
      marshFactor: m.marshW,
      sandFactor: m.sandW,
      rockFactor: m.rockW,
      landformId: null,
      inTerrace: false,
      inRoute: false,
      walkable: false,
      buildable: false,
    };
  }

  // Neighbours are probed with the coast distance of the centre. The coastal ramp therefore adds
  // no tilt of its own, and the coast is not measured four more times.
  const probe = (px: number, py: number) => plainElevation(px, py, sampleMacroFields(px, py), c);
  // x wraps around the world, and adding W first keeps the western probe from going negative. y
  // stops at the first and last row.
  const east = probe((x + 384) % W, y);
  const west = probe((x - 384 + W) % W, y);
  const south = probe(x, Math.min(H - 1, y + 384));
  const north = probe(x, Math.max(0, y - 384));
  const gx = (east - west) / 768;
  const gy = (south - north) / 768;
  let slope = Math.min(1, 3200 * size(gx, gy));
  let hillshade = clamp(1 + (-1950 * gx - 1750 * gy) * (c < 20 || elev < 0.42 ? 0.35 : 1), 0.64, 1.28);

  const chunk = terrainChunkOf(x, y);
  // At sea the left side is false, and in a chunk without landforms it is undefined; both end as
  // an empty list.
  const profiles = (c > 0 && LANDFORM_CHUNK_INDEX.get(terrainChunkKey(chunk.cx, chunk.cy))) || [];
  const land = applyLandforms(x, y, c, elev, river, profiles, starter?.heightM);
  // Marsh, sand and rock take the stronger of the region's value and the island's, while snow on
  // the island is the island's alone. The two false flags and the override stand for a world
  // nobody has edited.
  const state: TerrainPatchState = {
    heightM: land.heightM,
    coastDist: c,
    riverFactor: river,
    lavaFactor: lava,
    snowFactor: starter ? starter.snowFactor : clamp(Math.max(m.snowW, (elev - 0.72) / 0.18), 0, 1),
    marshFactor: starter ? Math.max(m.marshW, starter.marshFactor) : m.marshW,
    sandFactor: starter ? Math.max(m.sandW, starter.sandFactor) : m.sandW,
    rockFactor: starter ? Math.max(m.rockW, starter.rockFactor) : m.rockW,
    forest: forestDetail(x, y, m.macroForest, m.region),
    inRoute: land.inRoute || Boolean(starter?.inRoute),
    inTerrace: land.inTerrace,
    clearFoliage: false,
    inaccessible: false,
    biomeOverride: starter?.biomeOverride ?? null,
  };

  let dx: number;
  let dz: number;
  if (profiles.length > 0 || starter) {
    // Only the position changes between calls; coast distance, elevation and river stay those of
    // the centre. A neighbour outside the island's bounds, with no landforms in the chunk, takes
    // the centre's height.
    const heightAt = (px: number, py: number) => {
      const island = starter && plainStarterIsland(px, py, c)?.heightM;
      if (profiles.length > 0) return applyLandforms(px, py, c, elev, river, profiles, island).heightM;
      return island ?? land.heightM;
    };
    // The two points are 32 units apart, which is 2 metres. A difference of 1.1 metres gives 0.55,
    // the steepness at which slope reaches 1.
    dx = (heightAt((x + 16) % W, y) - heightAt((x - 16 + W) % W, y)) / 2;
    dz = (heightAt(x, Math.min(H - 1, y + 16)) - heightAt(x, Math.max(0, y - 16))) / 2;
    slope = Math.max(slope, Math.min(1, size(dx, dz) / 0.55));
    // Terraces keep the shade of the broad relief.
    if (!land.inTerrace) hillshade = clamp(1 - 0.55 * dx - 0.5 * dz, 0.64, 1.28);
  } else {
    // The probes lie 768 units apart, or 48 metres, so the same scale holds as above.
    dx = (coastHeightProfile(c, east, river, 1) - coastHeightProfile(c, west, river, 1)) / 48;
    dz = (coastHeightProfile(c, south, river, 1) - coastHeightProfile(c, north, river, 1)) / 48;
  }
  // The length of (-dx, 1, -dz) is at least 1, so the normal never divides by zero. A dx of 0.75
  // gives 1.25 and a normal of (-0.6, 0.8, 0).
  const up = Math.sqrt(dx * dx + 1 + dz * dz);

  const biome = biomeOf(m.region, elev, slope, m.reefW, state);
  const blocked = ["LAVA_FISSURE", "RIVER_WATER", "MOUNTAIN_PEAK", "VOLCANIC_PEAK"].includes(biome);
  const walkable = c >= -20 && !blocked;
  // On the starter island a trail may be built on only where it crosses a terrace.
  const onFreeGround = !starter || state.inTerrace || !state.inRoute;
  // These three fields steer the biome and vegetation but are left out of the ground values spread
  // into the sample.
  const { clearFoliage, inaccessible, biomeOverride, ...ground } = state;
  return {
    ...common,
    ...ground,
    biome,
    baselineHeightM: land.baselineHeightM,
    landformId: land.landformId,
    slope,
    hillshade,
    slopeGrade: size(dx, dz),
    normal: { x: (0 - dx) / up, y: 1 / up, z: (0 - dz) / up },
    ...vegetationOf(m.region, biome, elev, slope, m.reefW, state),
    walkable,
    buildable: walkable && c >= 4 && onFreeGround,
  };
}
