import { freshWaterAt } from "./water-currents";
import { tideState, WATER_SAMPLE_VERSION } from "./water-features";
import type { WaterSample } from "./water-sample";
import { signedCoastDistance } from "./world-geography/coast";
import { wrapWorldPoint } from "./world-geography/units";
import { patchWaterSample } from "./world-terrain/patch-store";
import { sampleTerrain } from "./world-terrain/sampler";

/** What water a point lies in. Pass the coast distance of the point when you have it. */
export function sampleWater(
  worldX: number,
  worldY: number,
  tidePhaseRad = 0,
  knownCoastDist?: number,
): WaterSample {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  const tide = tideState(tidePhaseRad);
  return (
    freshWaterAt(x, y, tide) ??
    patchWaterSample(x, y, tide.tideLevelM, WATER_SAMPLE_VERSION) ??
    seaAt(knownCoastDist ?? signedCoastDistance(x, y), tide.tideLevelM)
  );
}

function seaAt(coastDist: number, tideLevelM: number): WaterSample {
  const bedHeightM = shoreBedM(coastDist);
  const depthM = tideLevelM - bedHeightM;
  const isWet = depthM > 0.02;
  const intertidal = coastDist >= -24 && coastDist <= 28;
  const wetZone = intertidal ? "intertidal" : coastDist > -160 ? "marine_shore" : "open_ocean";
  return {
    version: WATER_SAMPLE_VERSION,
    reachId: null,
    zone: isWet ? wetZone : "dry",
    isWet,
    bedHeightM,
    surfaceHeightM: tideLevelM,
    depthM: isWet ? depthM : 0,
    velocityMps: { x: 0, y: 0, z: 0 },
    meanSpeedMps: 0,
    speedMps: 0,
    inEddy: false,
    tidalReversed: false,
    intertidal,
  };
}

function shoreBedM(coastDist: number): number {
  if (coastDist <= 0) return -(0.12 + Math.min(1, -coastDist / 260) ** 2 * 6.2);
  const inland = Math.min(1, coastDist / 48);
  return 1.15 * (inland * inland * (3 - 2 * inland));
}

/** How painters and the renderer show a water sample. */
export interface WaterCue {
  waterlineM: number;
  mapKind: "dry" | "fresh_calm" | "waterfall" | "fresh_fast" | "tidal" | "intertidal" | "marine";
  showFoam: boolean;
  showCurrentArrow: boolean;
  flowAngleRad: number;
  submerged: boolean;
}

export function waterPresentation(water: WaterSample): WaterCue {
  const { zone, isWet, speedMps, velocityMps } = water;
  const still = {
    waterlineM: water.surfaceHeightM,
    showCurrentArrow: false,
    flowAngleRad: 0,
    submerged: isWet,
  };
  if (!isWet) return { ...still, mapKind: "dry", showFoam: false };
  const flowing = { ...still, flowAngleRad: Math.atan2(velocityMps.z, velocityMps.x) };
  switch (zone) {
    case "calm_lake":
      return { ...still, mapKind: "fresh_calm", showFoam: false };
    case "waterfall_lip":
    case "waterfall_descent":
    case "waterfall_pool":
      return { ...flowing, mapKind: "waterfall", showFoam: true, showCurrentArrow: true };
    case "rapids":
    case "shallow_ford":
    case "river_channel": {
      const showFoam = zone === "rapids" || speedMps >= 1.5;
      return { ...flowing, mapKind: "fresh_fast", showFoam, showCurrentArrow: speedMps >= 0.25 };
    }
    case "tidal_channel":
      return { ...flowing, mapKind: "tidal", showFoam: speedMps >= 1.2, showCurrentArrow: speedMps >= 0.15 };
    case "intertidal":
      return { ...still, mapKind: "intertidal", showFoam: true };
    default:
      return { ...still, mapKind: "marine", showFoam: zone === "marine_shore" };
  }
}

/** Metres above its rest at which a character is in the air, and ground above water is dry. */
const CLEAR_ABOVE_M = 0.65;

/**
 * The water as somebody on this ground meets it. Some river reaches have no bed in the terrain and run under
 * hills: nobody swims up there, so ground that stands clear of the surface is dry.
 */
export function waterOnGround(water: WaterSample, groundHeightM: number): WaterSample {
  if (!water.isWet || groundHeightM <= water.surfaceHeightM + CLEAR_ABOVE_M) return water;
  return {
    ...water,
    reachId: null,
    zone: "dry",
    isWet: false,
    bedHeightM: groundHeightM,
    depthM: 0,
    velocityMps: { x: 0, y: 0, z: 0 },
    meanSpeedMps: 0,
    speedMps: 0,
    inEddy: false,
    tidalReversed: false,
  };
}

export interface WaterPoseInput {
  x: number;
  y: number;
  /** The character's absolute height, not its height above the ground. */
  zM: number;
  moving: boolean;
  boarded: boolean;
  tidePhaseRad?: number;
  impactFlashMs?: number;
  injuryRemainingMs?: number;
}

/** How a character is held, and the heights that belong to it. */
export interface WaterStance {
  pose: "boarded" | "impact" | "recovery" | "airborne" | "swim" | "tread" | "wade" | "shore";
  groundHeightM: number;
  waterlineM: number;
  /** The height at which the character is drawn. */
  buoyantY: number;
}

export interface WaterPose extends WaterStance {
  water: WaterSample;
  cue: WaterCue;
}

/** How a character sits in the water, or stands beside it. */
export function waterPose(character: WaterPoseInput): WaterPose {
  const { x, y, tidePhaseRad = 0 } = character;
  const { heightM, coastDist } = sampleTerrain(x, y);
  const water = waterOnGround(sampleWater(x, y, tidePhaseRad, coastDist), heightM);
  return { ...waterStance(character, heightM, water), water, cue: waterPresentation(water) };
}

/** The same where the ground and the water on it are known. It runs for everybody on every display frame. */
export function waterStance(
  character: Omit<WaterPoseInput, "x" | "y">,
  groundM: number,
  water: WaterSample,
): WaterStance {
  const { zM, moving, boarded, impactFlashMs = 0, injuryRemainingMs = 0 } = character;
  const { isWet, depthM, bedHeightM, surfaceHeightM: waterlineM } = water;
  const stance: WaterStance = { pose: "shore", groundHeightM: groundM, waterlineM, buoyantY: groundM };
  const restM = isWet ? Math.max(bedHeightM, waterlineM) : groundM;
  if (boarded) {
    stance.pose = "boarded";
    stance.buoyantY = (isWet ? waterlineM : groundM) + 0.14;
  } else if (impactFlashMs > 0) {
    stance.pose = "impact";
  } else if (injuryRemainingMs > 0) {
    stance.pose = "recovery";
  } else if (zM > restM + CLEAR_ABOVE_M) {
    stance.pose = "airborne";
    stance.buoyantY = zM;
  } else if (isWet && depthM >= 1.15) {
    stance.pose = moving ? "swim" : "tread";
    stance.groundHeightM = bedHeightM;
    stance.buoyantY = waterlineM - 0.52;
  } else if (isWet && depthM >= 0.2) {
    stance.pose = "wade";
    stance.groundHeightM = bedHeightM;
    stance.buoyantY = bedHeightM;
  }
  return stance;
}
