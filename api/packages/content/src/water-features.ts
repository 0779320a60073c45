/*
 * Holds the tables of lakes, waterfalls and river reaches, and turns a tide phase into a level and
 * a flood strength. Places are written as metres from a regional anchor and become world units
 * through offsetMetres while the module loads; the finished lists are then frozen. Features refer
 * to each other by id, while the sampling in water-currents goes by position and table order
 * alone. Heights share one zero, the sea's mean level, so tide and water surfaces can be added
 * directly.
 */
import { cos, sin } from "./steady-math";
import { deepFreeze } from "./table";
import type { RegionId } from "./world-geography/regions";
import {
  DRIFTLINE_ANCHOR,
  GLASSWASH_ANCHOR,
  HIGHWIND_ANCHOR,
  offsetMetres,
  SEDGE_ANCHOR,
  STARLIGHT_ANCHOR,
} from "./world-geography/units";

/** Stamped on every water sample. */
export const WATER_SAMPLE_VERSION = 1;
/** Metres between the sea's mean level and high tide. */
export const TIDE_AMPLITUDE_M = 0.85;

/**
 * Rivers are computed from the two numbers, level and flood. The state is a label drawn from them.
 */
export interface TideState {
  phaseRad: number;
  tideLevelM: number;
  /** From -1 to 1, positive while the tide rises. */
  floodFactor: number;
  state: "high" | "low" | "rising" | "falling";
}

/**
 * Level and flood are a quarter turn apart: at phase 0 the sea is at its mean level and rises
 * fastest, and at high tide the flood is 0. The phase is returned as given, without wrapping.
 */
export function tideState(phaseRad = 0): TideState {
  const level = sin(phaseRad);
  const floodFactor = cos(phaseRad);
  // High and low are tested first, so near either extreme the direction no longer counts. Phase
  // 0.775 gives a level just below 0.7 and is still rising.
  const state = level >= 0.7 ? "high" : level <= -0.7 ? "low" : floodFactor >= 0 ? "rising" : "falling";
  return { phaseRad, tideLevelM: level * TIDE_AMPLITUDE_M, floodFactor, state };
}

/** Positions are world units, everything else metres. */
export interface LakeDefinition {
  /**
   * Becomes the reachId of the samples taken in this lake.
   */
  id: string;
  region: RegionId;
  x: number;
  y: number;
  /**
   * The lake is a disc around x and y, and its rim still counts as water.
   */
  radiusM: number;
  surfaceM: number;
  /**
   * Reached only in the middle. The bed rises as a parabola: halfway out, a depth of 5.5 m has
   * become 5.5 * 0.75 = 4.1 m.
   */
  maxDepthM: number;
  /** Nothing flows out of it. */
  closedBasin: boolean;
  /**
   * May name a waterfall or a river reach. The link is kept on this side only: sedge-tidal-estuary
   * does not list its pond among its upstreamIds.
   */
  outletReachId?: string;
}

// biome-ignore format: a lake a paragraph
export const LAKES: readonly LakeDefinition[] = deepFreeze([
  { id: "driftline-bluff-tarn", region: "coastal-meadow", ...offsetMetres(DRIFTLINE_ANCHOR, -210, 420),
    radiusM: 42, surfaceM: 24, maxDepthM: 5.5, closedBasin: false, outletReachId: "driftline-bluff-falls" },
  { id: "highwind-crater-lake", region: "wind-cliffs", ...offsetMetres(HIGHWIND_ANCHOR, 880, -840),
    radiusM: 56, surfaceM: 56.5, maxDepthM: 9, closedBasin: true },
  { id: "highwind-pass-lake", region: "wind-cliffs", ...offsetMetres(HIGHWIND_ANCHOR, 1290, -1580),
    radiusM: 46, surfaceM: 110, maxDepthM: 6.5, closedBasin: false, outletReachId: "highwind-gorge-falls" },
  { id: "sedge-lotus-pond", region: "reed-marsh", ...offsetMetres(SEDGE_ANCHOR, 310, 320),
    radiusM: 40, surfaceM: 4.5, maxDepthM: 3.4, closedBasin: false, outletReachId: "sedge-tidal-estuary" },
  { id: "luminous-inner-lagoon", region: "luminous-reef", ...offsetMetres(STARLIGHT_ANCHOR, -80, -240),
    radiusM: 44, surfaceM: 1.5, maxDepthM: 4, closedBasin: false, outletReachId: "luminous-lagoon-opening" },
]);

export interface WaterfallDefinition {
  id: string;
  region: RegionId;
  /** The lake above. */
  upstreamId: string;
  /** The river reach below. */
  downstreamId: string;
  /**
   * Sets the speed over the lip. The current in the pool does not depend on it.
   */
  dischargeM3s: number;
  lipX: number;
  lipY: number;
  lipSurfaceM: number;
  /**
   * Surface minus bed is the depth in the middle of the lip, 24 - 23.1 = 0.9 m for the first
   * falls.
   */
  lipBedM: number;
  /**
   * Also sets the width of the falling sheet, which reaches 0.85 of this radius to either side.
   */
  lipRadiusM: number;
  /**
   * The direction from lip to pool is the direction of the current, so moving the pool also turns
   * the falls.
   */
  poolX: number;
  poolY: number;
  poolSurfaceM: number;
  /**
   * Measured down from the pool's surface. The descent uses the same floor as its bed.
   */
  poolDepthM: number;
  poolRadiusM: number;
}

/**
 * Renaming x and y lets a lip and a pool be spread into one object without the second overwriting
 * the first. Both helpers are constants that the table calls at load, so they must stand above it.
 */
const lipAt = ({ x, y }: { x: number; y: number }) => ({ lipX: x, lipY: y });
const poolAt = ({ x, y }: { x: number; y: number }) => ({ poolX: x, poolY: y });

// biome-ignore format: a waterfall a paragraph
export const WATERFALLS: readonly WaterfallDefinition[] = deepFreeze([
  { id: "driftline-bluff-falls", region: "coastal-meadow", dischargeM3s: 18,
    upstreamId: "driftline-bluff-tarn", downstreamId: "driftline-upper-rapids",
    ...lipAt(offsetMetres(DRIFTLINE_ANCHOR, -210, 368)), lipSurfaceM: 24, lipBedM: 23.1, lipRadiusM: 12,
    ...poolAt(offsetMetres(DRIFTLINE_ANCHOR, -210, 326)), poolSurfaceM: 10, poolDepthM: 4.8, poolRadiusM: 18 },
  { id: "highwind-gorge-falls", region: "wind-cliffs", dischargeM3s: 24,
    upstreamId: "highwind-pass-lake", downstreamId: "highwind-gorge-rapids",
    ...lipAt(offsetMetres(HIGHWIND_ANCHOR, 1245, -1580)), lipSurfaceM: 110, lipBedM: 109, lipRadiusM: 14,
    ...poolAt(offsetMetres(HIGHWIND_ANCHOR, 1180, -1580)), poolSurfaceM: 64, poolDepthM: 5.5, poolRadiusM: 20 },
]);

/**
 * Left and right as seen when looking downstream.
 */
export type Bank = "left" | "right" | "both";

/**
 * Surface, bed and half width are blended evenly towards the next point. The sheltered bank is
 * not: it holds from this point to the next, so that of the last point is never read.
 */
export interface RiverPoint {
  x: number;
  y: number;
  /**
   * The surface at mean sea level, before any tide is added.
   */
  surfaceM: number;
  bedM: number;
  halfWidthM: number;
  /** The bank along which the current turns back. */
  shelteredBank: Bank;
}

export interface RiverReach {
  id: string;
  region: RegionId;
  /**
   * Chooses the zone of the samples. Whether the tide acts is decided by tidalInfluence, not by
   * the kind.
   */
  kind: "rapids" | "river" | "ford" | "tidal_channel";
  /**
   * One value for the whole reach, so the water quickens where the channel narrows. At the ford
   * two reaches join: 18 + 10 = 28.
   */
  dischargeM3s: number;
  /** The waterfalls and reaches that feed it. */
  upstreamIds: readonly string[];
  downstreamId: string | null;
  /** How far the tide reaches into it, from 0 to 0.95. */
  tidalInfluence: number;
  /** The middle line in the direction of the flow. */
  points: readonly RiverPoint[];
}

/** Each point: metres east and south of the anchor, water surface, bed, half width, sheltered bank. */
type RiverRow = [
  eastM: number,
  southM: number,
  surfaceM: number,
  bedM: number,
  halfWidthM: number,
  bank: Bank,
];

/**
 * Rows must run downstream: reversing them turns the current around and swaps the banks. Five of
 * the six columns are plain numbers, so the compiler does not notice a surface and a bed that have
 * changed places.
 */
function riverFrom(anchor: { x: number; y: number }, rows: RiverRow[]): RiverPoint[] {
  return rows.map(([eastM, southM, surfaceM, bedM, halfWidthM, shelteredBank]) => ({
    ...offsetMetres(anchor, eastM, southM),
    surfaceM,
    bedM,
    halfWidthM,
    shelteredBank,
  }));
}

// biome-ignore format: a reach a paragraph
export const RIVER_REACHES: readonly RiverReach[] = deepFreeze([
  { id: "driftline-upper-rapids", region: "coastal-meadow", kind: "rapids", dischargeM3s: 18, tidalInfluence: 0,
    upstreamIds: ["driftline-bluff-falls"], downstreamId: "driftline-shallow-ford",
    points: riverFrom(DRIFTLINE_ANCHOR, [
      [-210, 320, 10, 8.6, 7.5, "right"], [-195, 260, 7.2, 5.9, 7, "right"], [-170, 200, 4.5, 3.3, 8.5, "both"]]) },
  { id: "driftline-meadow-tributary", region: "coastal-meadow", kind: "river", dischargeM3s: 10, tidalInfluence: 0,
    upstreamIds: [], downstreamId: "driftline-shallow-ford",
    points: riverFrom(DRIFTLINE_ANCHOR, [
      [-320, 260, 11, 9.8, 6.5, "left"], [-245, 225, 7.6, 6.4, 7, "left"], [-170, 200, 4.5, 3.3, 7.5, "both"]]) },
  { id: "driftline-shallow-ford", region: "coastal-meadow", kind: "ford", dischargeM3s: 28, tidalInfluence: 0,
    upstreamIds: ["driftline-upper-rapids", "driftline-meadow-tributary"], downstreamId: "driftline-tidal-estuary",
    points: riverFrom(DRIFTLINE_ANCHOR, [
      [-170, 200, 4.5, 3.85, 14, "both"], [-165, 130, 2.2, 1.55, 15, "both"]]) },
  { id: "driftline-tidal-estuary", region: "coastal-meadow", kind: "tidal_channel", dischargeM3s: 28, tidalInfluence: 0.92,
    upstreamIds: ["driftline-shallow-ford"], downstreamId: null,
    points: riverFrom(DRIFTLINE_ANCHOR, [
      [-165, 130, 2.2, 0.2, 16, "both"], [-160, 50, 0.9, -1.4, 20, "both"], [-155, -20, 0, -2.8, 24, "both"]]) },
  { id: "highwind-gorge-rapids", region: "wind-cliffs", kind: "rapids", dischargeM3s: 24, tidalInfluence: 0,
    upstreamIds: ["highwind-gorge-falls"], downstreamId: null,
    points: riverFrom(HIGHWIND_ANCHOR, [
      [1200, -1350, 64, 62.2, 9, "right"], [940, -1080, 32, 30.2, 10, "right"], [640, -760, 8, 6.2, 12, "both"]]) },
  { id: "sedge-tidal-estuary", region: "reed-marsh", kind: "tidal_channel", dischargeM3s: 22, tidalInfluence: 0.95,
    upstreamIds: [], downstreamId: null,
    points: riverFrom(SEDGE_ANCHOR, [
      [270, 300, 4.5, 2.6, 14, "both"], [140, 260, 1.8, -0.5, 18, "both"], [-20, 220, 0, -2.4, 22, "both"]]) },
  { id: "luminous-lagoon-opening", region: "luminous-reef", kind: "tidal_channel", dischargeM3s: 16, tidalInfluence: 0.85,
    upstreamIds: [], downstreamId: null,
    points: riverFrom(STARLIGHT_ANCHOR, [
      [-80, -200, 1.5, -0.6, 14, "both"], [-60, -80, 0.6, -1.8, 18, "both"], [-40, 20, 0, -2.6, 22, "both"]]) },
  { id: "pale-tidal-cut", region: "pale-shoals", kind: "tidal_channel", dischargeM3s: 18, tidalInfluence: 0.9,
    upstreamIds: [], downstreamId: null,
    points: riverFrom(GLASSWASH_ANCHOR, [
      [140, 140, 2, 0.2, 14, "both"], [60, 60, 0.8, -1.4, 18, "both"], [-20, -20, 0, -2.5, 22, "both"]]) },
]);
