import { isOpenSea, signedCoastDistance } from "../world-geography/coast";
import { type MacroFields, sampleMacroFields } from "../world-geography/rasters";
import type { RegionId } from "../world-geography/regions";
import { TERRAIN_VERSION, wrapWorldPoint } from "../world-geography/units";
import { type BiomeId, biomeOf, isPassable, LAVA_FROM, PEAK_FROM, RIVER_FROM } from "./biomes";
import { macroElevation, ridgedElevation } from "./elevation";
import { coastHeightProfile } from "./height-profile";
import { landformChunkCache } from "./landform-cache";
import type { Landform } from "./landform-kinds";
import { applyLandforms, landformLevelling } from "./landforms";
import { clamp01, forestDetail, ridgeNoise, riverLavaNoise } from "./noise";
import { applyTerrainPatchOps, type TerrainPatchState } from "./patch-apply";
import type { TerrainPatchOp } from "./patch-ops";
import { hasCoastPatchOpsAt, terrainPatchOpsAt } from "./patch-store";
import { isSpawnProtected } from "./spawn-protection";
import { type StarterIslandSample, sampleStarterIsland } from "./starter-island";
import { lengthOf, surfaceAt } from "./surface";
import { type FloraKind, vegetationOf } from "./vegetation";

/** Everything the rules and the painters need to know about the ground at one point. */
export interface TerrainSample {
  region: RegionId;
  biome: BiomeId;
  terrainVersion: number;
  /** From 0 to 1, where `heightM` is the true height. */
  elevation: number;
  heightM: number;
  /** The height before landforms and live edits. */
  baselineHeightM: number;
  /** Steepness from 0 to 1. */
  slope: number;
  /** Metres of height per metre. */
  slopeGrade: number;
  /** The surface's unit normal: `x` runs east, `y` up, `z` south. */
  normal: { x: number; y: number; z: number };
  /** Light for painters, from 0.64 to 1.28: 1 is flat ground. */
  hillshade: number;
  forest: number;
  vegetation: number;
  canopy: number;
  floraKind: FloraKind;
  /** World units, positive on land and negative at sea. */
  coastDist: number;
  riverFactor: number;
  snowFactor: number;
  lavaFactor: number;
  marshFactor: number;
  sandFactor: number;
  reefFactor: number;
  rockFactor: number;
  landformId: string | null;
  inTerrace: boolean;
  inRoute: boolean;
  walkable: boolean;
  buildable: boolean;
  /** Present only where a live edit closed the point. */
  inaccessible?: true;
}

const NO_LANDFORMS: readonly Landform[] = [];
const NO_OPS: readonly TerrainPatchOp[] = [];

/** The ground at a point. Pass the coast distance of the point when you have it: finding it costs most. */
export function sampleTerrain(worldX: number, worldY: number, knownCoastDist?: number): TerrainSample {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  const coastDist = knownCoastDist ?? signedCoastDistance(x, y);
  const macro = sampleMacroFields(x, y);
  const { region, reefW } = macro;
  const starter = starterAt(x, y, region, coastDist);
  const riverFactor = starter?.riverFactor ?? riverAt(x, y, macro, coastDist);
  const lavaFactor = starter?.lavaFactor ?? lavaAt(x, y, macro, coastDist);
  const elevation = starter?.elevation ?? macroElevation(x, y, macro, coastDist);
  const ops = terrainPatchOpsAt(x, y);
  if (coastDist < -320 && reefW < 0.25 && !(ops.length > 0 && hasCoastPatchOpsAt(x, y))) {
    return deepSea(macro, coastDist, elevation, riverFactor, lavaFactor);
  }

  const landforms = coastDist > 0 ? landformChunkCache.profilesAt(x, y) : NO_LANDFORMS;
  const land = applyLandforms(x, y, coastDist, elevation, riverFactor, landforms, starter?.heightM);
  const state: TerrainPatchState = {
    heightM: land.heightM,
    coastDist,
    riverFactor,
    snowFactor: starter?.snowFactor ?? clamp01(Math.max(macro.snowW, (elevation - 0.72) / 0.18)),
    lavaFactor,
    marshFactor: Math.max(macro.marshW, starter?.marshFactor ?? 0),
    sandFactor: Math.max(macro.sandW, starter?.sandFactor ?? 0),
    rockFactor: Math.max(macro.rockW, starter?.rockFactor ?? 0),
    forest: forestDetail(x, y, macro.macroForest, region),
    inRoute: land.inRoute || starter?.inRoute === true,
    inTerrace: land.inTerrace,
    clearFoliage: false,
    inaccessible: false,
    biomeOverride: starter?.biomeOverride ?? null,
  };
  const patched = ops.length > 0 && applyTerrainPatchOps(x, y, state, ops);

  const ground = { coastDist, elevation, landforms, onStarterIsland: starter !== undefined, land, state };
  const { slope, hillshade, eastGrade, southGrade } = surfaceAt(x, y, ground, patched ? ops : NO_OPS);
  const normalLength = Math.sqrt(eastGrade * eastGrade + 1 + southGrade * southGrade);
  const biome = biomeOf(region, elevation, slope, reefW, state);
  const walkable = state.coastDist >= -20 && isPassable(biome) && !state.inaccessible;
  const { vegetation, canopy, floraKind } = vegetationOf(region, biome, elevation, slope, reefW, state);
  const sample: TerrainSample = {
    region,
    biome,
    terrainVersion: TERRAIN_VERSION,
    elevation,
    heightM: state.heightM,
    baselineHeightM: land.baselineHeightM,
    slope,
    slopeGrade: lengthOf(eastGrade, southGrade),
    // Subtracted, not negated: flat ground has a normal of 0, not -0.
    normal: { x: (0 - eastGrade) / normalLength, y: 1 / normalLength, z: (0 - southGrade) / normalLength },
    hillshade,
    forest: state.forest,
    vegetation,
    canopy,
    floraKind,
    coastDist: state.coastDist,
    riverFactor: state.riverFactor,
    snowFactor: state.snowFactor,
    lavaFactor: state.lavaFactor,
    marshFactor: state.marshFactor,
    sandFactor: state.sandFactor,
    reefFactor: reefW,
    rockFactor: state.rockFactor,
    landformId: land.landformId,
    inTerrace: state.inTerrace,
    inRoute: state.inRoute,
    walkable,
    buildable: walkable && isBuildableGround(state),
  };
  if (state.inaccessible) sample.inaccessible = true;
  return sample;
}

/** Whether characters may stand at the point: what `sampleTerrain` says, at a fraction of its cost. */
export function isWalkableAt(worldX: number, worldY: number): boolean {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  if (terrainPatchOpsAt(x, y).length > 0) return sampleTerrain(x, y).walkable;
  if (isOpenSea(x, y)) return false;
  const coastDist = signedCoastDistance(x, y);
  if (coastDist < -20) return false;
  const macro = sampleMacroFields(x, y);
  const starter = starterAt(x, y, macro.region, coastDist);
  return starter ? isPassable(starter.biomeOverride) : isOpenGround(x, y, macro, coastDist);
}

/** Whether structures may be placed at the point: what `sampleTerrain` says, at a fraction of its cost. */
export function isBuildableAt(worldX: number, worldY: number): boolean {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  if (terrainPatchOpsAt(x, y).length > 0) return sampleTerrain(x, y).buildable;
  if (isOpenSea(x, y)) return false;
  const coastDist = signedCoastDistance(x, y);
  if (coastDist < 4) return false;
  const macro = sampleMacroFields(x, y);
  const starter = starterAt(x, y, macro.region, coastDist);
  if (!starter) return isOpenGround(x, y, macro, coastDist);
  if (!isPassable(starter.biomeOverride)) return false;
  const { inRoute, inTerrace } = landformLevelling(x, y, landformChunkCache.profilesAt(x, y));
  return inTerrace || !(inRoute || starter.inRoute);
}

/** No river, lava or peak outside the starter island. Only high ground needs its ridges looked at. */
function isOpenGround(x: number, y: number, macro: MacroFields, coastDist: number): boolean {
  if (coastDist < 26) return true;
  if (lavaAt(x, y, macro, coastDist) >= LAVA_FROM) return false;
  if (riverAt(x, y, macro, coastDist) >= RIVER_FROM) return false;
  return macro.macroElev < 0.65 || macroElevation(x, y, macro, coastDist) < PEAK_FROM;
}

/** Routes keep the ground free that other rules gave a biome to. */
function isBuildableGround({ coastDist, biomeOverride, inRoute, inTerrace }: TerrainPatchState): boolean {
  return coastDist >= 4 && (biomeOverride === null || inTerrace || !inRoute);
}

export interface MacroSample extends MacroFields {
  elevation: number;
}

/** The coarse map at a point, for callers that probe many places. */
export function sampleMacro(worldX: number, worldY: number): MacroSample {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  const macro = sampleMacroFields(x, y);
  return { ...macro, elevation: ridgedElevation(macro.macroElev, ridgeNoise(x, y), 0) };
}

function starterAt(
  x: number,
  y: number,
  region: RegionId,
  coastDist: number,
): StarterIslandSample | undefined {
  return region === "coastal-meadow" ? sampleStarterIsland(x, y, coastDist) : undefined;
}

/** Arrival points have neither rivers nor lava. */
function isClearing(x: number, y: number, coastDist: number): boolean {
  return coastDist >= -30 && coastDist < 420 && isSpawnProtected(x, y);
}

function riverAt(x: number, y: number, { riverW }: MacroFields, coastDist: number): number {
  if (riverW <= 0 || isClearing(x, y, coastDist)) return 0;
  return clamp01(riverW + (riverW > 0.18 ? riverLavaNoise(x, y, true) : 0));
}

function lavaAt(x: number, y: number, { region, lavaW }: MacroFields, coastDist: number): number {
  if (region !== "dark-basalt" || lavaW <= 0 || isClearing(x, y, coastDist)) return 0;
  return clamp01(lavaW + (lavaW > 0.18 ? 0.85 * riverLavaNoise(x, y, true) : 0));
}

function deepSea(
  macro: MacroFields,
  coastDist: number,
  elevation: number,
  riverFactor: number,
  lavaFactor: number,
): TerrainSample {
  const heightM = coastHeightProfile(coastDist, elevation, riverFactor, 1);
  return {
    region: macro.region,
    biome: "DEEP_OCEAN",
    terrainVersion: TERRAIN_VERSION,
    elevation,
    heightM,
    baselineHeightM: heightM,
    slope: 0,
    slopeGrade: 0,
    normal: { x: 0, y: 1, z: 0 },
    hillshade: 1,
    forest: macro.macroForest,
    vegetation: 0,
    canopy: 0,
    floraKind: "none",
    coastDist,
    riverFactor,
    snowFactor: 0,
    lavaFactor,
    marshFactor: macro.marshW,
    sandFactor: macro.sandW,
    reefFactor: macro.reefW,
    rockFactor: macro.rockW,
    landformId: null,
    inTerrace: false,
    inRoute: false,
    walkable: false,
    buildable: false,
  };
}
