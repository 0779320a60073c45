import { sampleMacroFields } from "../world-geography/rasters";
import { WORLD_DIMENSIONS } from "../world-geography/units";
import { macroElevation } from "./elevation";
import { coastHeightProfile } from "./height-profile";
import type { Landform } from "./landform-kinds";
import { applyLandforms, type ShapedGround } from "./landforms";
import { patchedSlope, type TerrainPatchState } from "./patch-apply";
import type { TerrainPatchOp } from "./patch-ops";
import { starterIslandHeight } from "./starter-island";

const { width: WIDTH, height: HEIGHT } = WORLD_DIMENSIONS;
/** World units to the points whose elevations give the broad slope. */
const BROAD = 384;
/** World units to the points whose heights give the true slope: one metre. */
const FINE = 16;

/** What a sampled point lends to the ground around it. */
export interface PointGround {
  coastDist: number;
  elevation: number;
  landforms: readonly Landform[];
  onStarterIsland: boolean;
  land: ShapedGround;
  /** The point after its live edits. */
  state: Readonly<TerrainPatchState>;
}

export interface Surface {
  /** Steepness from 0 to 1. */
  slope: number;
  /** Light for painters, from 0.64 to 1.28: 1 is flat ground. */
  hillshade: number;
  /** Metres of height per metre east, and per metre south. */
  eastGrade: number;
  southGrade: number;
}

/** The lie of the ground at a wrapped point. `ops` are the live edits that changed it, if any did. */
export function surfaceAt(
  x: number,
  y: number,
  ground: PointGround,
  ops: readonly TerrainPatchOp[],
): Surface {
  const { coastDist, elevation, state } = ground;
  const east = elevationNear((x + BROAD) % WIDTH, y, coastDist);
  const west = elevationNear((x - BROAD + WIDTH) % WIDTH, y, coastDist);
  const south = elevationNear(x, Math.min(HEIGHT - 1, y + BROAD), coastDist);
  const north = elevationNear(x, Math.max(0, y - BROAD), coastDist);
  const riseX = (east - west) / (2 * BROAD);
  const riseY = (south - north) / (2 * BROAD);
  const contrast = coastDist < 20 || elevation < 0.42 ? 0.35 : 1;
  const slope = Math.min(1, 3200 * lengthOf(riseX, riseY));
  const hillshade = clampLight(1 + (-1950 * riseX - 1750 * riseY) * contrast);

  if (ops.length === 0 && !ground.onStarterIsland && ground.landforms.length === 0) {
    const eastGrade = profileRise(west, east, ground) / 48;
    return { slope, hillshade, eastGrade, southGrade: profileRise(north, south, ground) / 48 };
  }
  const { dhdxM, dhdzM } =
    ops.length > 0
      ? patchedSlope(x, y, state, ops, (px, py) => heightNear(px, py, ground))
      : fineSlope(x, y, ground);
  const steepness = Math.min(1, lengthOf(dhdxM, dhdzM) / 0.55);
  return {
    slope: ops.length > 0 ? steepness : Math.max(slope, steepness),
    hillshade: state.inTerrace ? hillshade : clampLight(1 - 0.55 * dhdxM - 0.5 * dhdzM),
    eastGrade: dhdxM,
    southGrade: dhdzM,
  };
}

function elevationNear(x: number, y: number, coastDist: number): number {
  return macroElevation(x, y, sampleMacroFields(x, y), coastDist);
}

function profileRise(from: number, to: number, { coastDist, state }: PointGround): number {
  const { riverFactor } = state;
  return coastHeightProfile(coastDist, to, riverFactor) - coastHeightProfile(coastDist, from, riverFactor);
}

function fineSlope(x: number, y: number, ground: PointGround): { dhdxM: number; dhdzM: number } {
  const east = heightNear((x + FINE) % WIDTH, y, ground);
  const west = heightNear((x - FINE + WIDTH) % WIDTH, y, ground);
  const south = heightNear(x, Math.min(HEIGHT - 1, y + FINE), ground);
  const north = heightNear(x, Math.max(0, y - FINE), ground);
  return { dhdxM: (east - west) / 2, dhdzM: (south - north) / 2 };
}

/** The ground near the point without live edits, as if it lay as far from the coast as the point does. */
function heightNear(x: number, y: number, ground: PointGround): number {
  const { coastDist, elevation, landforms, land, state } = ground;
  const islandM = ground.onStarterIsland ? starterIslandHeight(x, y, coastDist) : undefined;
  if (landforms.length === 0) return islandM ?? land.heightM;
  return applyLandforms(x, y, coastDist, elevation, state.riverFactor, landforms, islandM).heightM;
}

export function lengthOf(x: number, y: number): number {
  return Math.sqrt(x * x + y * y);
}

function clampLight(light: number): number {
  return Math.min(1.28, Math.max(0.64, light));
}
