/*
 * Applies terrain edits to single points, either to a loose state or to one cell of a baked grid.
 * The edits run in list order and change the state in place, so a later edit works on the height,
 * coast distance and factors that earlier ones left. Each kind of edit first rejects points out of
 * its reach, then turns distance into a weight from 1 at its core to 0 at its edge, and uses that
 * weight to blend values and to switch flags at set limits. The slope function repeats the edits
 * on copies at neighbouring points, because edits change steepness as well as height.
 */
import { WORLD_DIMENSIONS } from "../world-geography/units";
import type { BiomeId } from "./biomes";
import { smoothstep01 } from "./height-profile";
import type {
  BasinPatchOp,
  BrushPatchOp,
  PatchBrushBiome,
  SplinePatchOp,
  TerracePatchOp,
  TerrainPatchOp,
} from "./patch-ops";
import {
  brushDistance,
  brushReliefNoise,
  distanceM,
  eastOfM,
  nearestOnPatchSpline,
  patchFalloff,
  southOfM,
} from "./patch-shapes";

/** One point of the terrain while edits act on it, each on what the ones before it left. */
export interface TerrainPatchState {
  /**
   * Metres, while the coast distance below is in world units, 16 to the metre. Formulas that mix
   * the two multiply radii by 16.
   */
  heightM: number;
  /** World units. */
  coastDist: number;
  riverFactor: number;
  snowFactor: number;
  lavaFactor: number;
  marshFactor: number;
  sandFactor: number;
  rockFactor: number;
  forest: number;
  /**
   * The four flags from here on are only ever switched on by edits; a later edit can't take them
   * back.
   */
  inRoute: boolean;
  inTerrace: boolean;
  clearFoliage: boolean;
  inaccessible: boolean;
  /**
   * Null until an edit paints a biome or lays water. Raising land can set it back to null, but
   * only from water.
   */
  biomeOverride: BiomeId | null;
}

/** Changes the state in place. Returns whether any edit reached the point. */
export function applyTerrainPatchOps(
  x: number,
  y: number,
  state: TerrainPatchState,
  ops: readonly TerrainPatchOp[],
): boolean {
  let changed = false;
  for (const op of ops) {
    // Runs for every edit, even once `changed` is true, since each may alter the state.
    if (applyOp(x, y, state, op)) changed = true;
  }
  return changed;
}

function applyOp(x: number, y: number, state: TerrainPatchState, op: TerrainPatchOp): boolean {
  switch (op.kind) {
    case "brush":
      return applyBrush(x, y, state, op);
    case "terrace":
      return applyTerrace(x, y, state, op);
    case "basin":
      return applyBasin(x, y, state, op);
    case "spline":
      return applySpline(x, y, state, op);
    // Edits that place or clear scenery end here and don't count as a change.
    default:
      return false;
  }
}

function applyBrush(x: number, y: number, state: TerrainPatchState, op: BrushPatchOp): boolean {
  const { radiusM } = op;
  const dxM = eastOfM(x, op.x);
  const dyM = southOfM(y, op.y);
  // A cheap box test before the noise is computed. From 24 m on the edge is irregular and can pass
  // the radius, so the box must be larger than the farthest bulge: 24 m gives 34.56 m. Smaller
  // brushes are round, and their radius is enough.
  const reachM = radiusM >= 24 ? radiusM * 1.44 : radiusM;
  if (Math.abs(dxM) >= reachM || Math.abs(dyM) >= reachM) return false;
  const share = brushDistance(dxM, dyM, x, y, radiusM, edgeAmplitude(op));
  if (share >= 1) return false;
  const weight = patchFalloff(share, op.falloff);
  // Leaves before any flag is set, so a negligible trace at the rim doesn't close the ground or
  // report a change.
  if (weight <= 0.0001) return false;

  switch (op.brush) {
    case "raise": {
      // Wide brushes get uneven relief so that they don't leave a smooth dome. A noise value of
      // 0.5 gives a factor of exactly 1.
      const relief = radiusM >= 40 ? 0.72 + 0.56 * brushReliefNoise(x, y, 0.45 * radiusM) : 1;
      // The sign of the strength is ignored: the brush's name alone decides the direction.
      state.heightM += Math.abs(op.strengthM ?? 6) * weight * relief;
      break;
    }
    case "lower": {
      const relief = radiusM >= 40 ? 0.82 + 0.36 * brushReliefNoise(x, y, 0.4 * radiusM) : 1;
      state.heightM -= Math.abs(op.strengthM ?? 6) * weight * relief;
      break;
    }
    case "flatten":
      // Without a target the ground is pulled towards its own height and stays as it is, but it
      // can still be marked as a terrace.
      pullHeight(state, op.targetHeightM ?? state.heightM, weight);
      if (weight >= 0.45) state.inTerrace = true;
      break;
    case "smooth":
      // Moves at most 65% of the way to the target: from 10 m towards 0 m, full weight gives 3.5
      // m. Neighbouring heights play no part.
      pullHeight(state, op.targetHeightM ?? state.heightM, 0.65 * weight);
      break;
    case "raise_land":
      raiseLand(x, y, state, op, weight);
      break;
    case "carve_sea":
      carveSea(state, op, weight);
      break;
    case "biome_paint":
      if (op.biome) applyBiomePaint(state, op.biome, weight);
      break;
  }
  if (op.clearFoliage && weight >= 0.35) state.clearFoliage = true;
  // Has no weight limit of its own, so the whole reach of the brush is closed, unlike a terrace,
  // which needs 0.12.
  if (op.inaccessible) state.inaccessible = true;
  return true;
}

/**
 * How far noise may push the edge in or out. Brushes that level the ground stay round, and so does
 * any brush under 24 m.
 */
function edgeAmplitude({ brush, radiusM }: BrushPatchOp): number {
  if (radiusM < 24) return 0;
  if (brush === "raise_land" || brush === "carve_sea") return 0.34;
  return brush === "raise" || brush === "lower" || brush === "biome_paint" ? 0.28 : 0;
}

function pullHeight(state: TerrainPatchState, towardM: number, weight: number): void {
  state.heightM += (towardM - state.heightM) * weight;
}

function raiseLand(x: number, y: number, state: TerrainPatchState, op: BrushPatchOp, weight: number): void {
  // Deep sea counts as -420 at most, so that a partial weight can still make land. From -900
  // towards 88 at weight 0.9 the result is 37.2; without the clamp it would be -10.8, still sea.
  const from = Math.max(-420, state.coastDist);
  const inland = Math.max(48, op.radiusM * 16 * 0.55);
  // The outer maximum protects ground that is already farther inland: a point at 500 stays there
  // and isn't drawn back to 88.
  state.coastDist = Math.max(state.coastDist, from + (inland - from) * weight);

  const relief = op.radiusM >= 60 ? 0.74 + 0.52 * brushReliefNoise(x, y, 0.42 * op.radiusM) : 1;
  // An explicit target is taken as given, while a strength is held to at least 3.2 m: a strength
  // of 2 gives 3.2.
  const landM = (op.targetHeightM ?? Math.max(3.2, Math.abs(op.strengthM ?? 4))) * relief;
  // Higher ground is left alone, so raising land doesn't flatten hills.
  if (state.heightM < landM) pullHeight(state, landM, weight);

  // The river dries up in step with the new land. Its biome goes from weight 0.45 on, and other
  // painted biomes stay.
  state.riverFactor *= 1 - weight;
  if (weight >= 0.45 && state.biomeOverride === "RIVER_WATER") state.biomeOverride = null;
}

function carveSea(state: TerrainPatchState, op: BrushPatchOp, weight: number): void {
  // At least 72 units out, which is also what a radius of 10 m gives; 20 m gives 144.
  const outAtSea = -Math.max(72, op.radiusM * 16 * 0.45);
  // Moves the point seawards only. One already farther out keeps its distance.
  state.coastDist = Math.min(state.coastDist, state.coastDist + (outAtSea - state.coastDist) * weight);
  // The bed lies at least 1.8 m below zero, even for a strength of 1.
  const bedM = -Math.max(1.8, Math.abs(op.strengthM ?? 4.5));
  if (state.heightM > bedM) pullHeight(state, bedM, weight);
}

function applyTerrace(x: number, y: number, state: TerrainPatchState, op: TerracePatchOp): boolean {
  const { flatRadiusM, blendRadiusM, targetHeightM } = op;
  const awayM = distanceM(x, y, op);
  if (awayM >= blendRadiusM) return false;
  const weight = edgeWeight(awayM, flatRadiusM, blendRadiusM - flatRadiusM);
  if (weight <= 0.0001) return false;
  pullHeight(state, targetHeightM, weight);
  if (weight >= 0.5) state.inTerrace = true;
  // Clearing is the default for a terrace: only an explicit false keeps the plants, whereas a
  // brush has to ask for it.
  if (weight >= 0.35 && op.clearFoliage !== false) state.clearFoliage = true;
  if (weight >= 0.12 && op.inaccessible) state.inaccessible = true;
  // A raised terrace on the shore counts as land.
  if (state.coastDist < 32 && targetHeightM > 1.2) state.coastDist = Math.max(state.coastDist, 32 * weight);
  return true;
}

/** 1 within the full distance, then falling to 0 over the blend. */
function edgeWeight(awayM: number, fullM: number, blendM: number): number {
  // With a full distance of 10 m and a blend of 10 m, a point at 15 m gets 0.5. The lower bound of
  // 0.5 m avoids a division by zero when there is no blend.
  return awayM <= fullM ? 1 : 1 - smoothstep01((awayM - fullM) / Math.max(0.5, blendM));
}

function applyBasin(x: number, y: number, state: TerrainPatchState, op: BasinPatchOp): boolean {
  const { radiusM, bankBlendM, surfaceM, maxDepthM } = op;
  const awayM = distanceM(x, y, op);
  if (awayM >= radiusM + bankBlendM) return false;
  if (awayM <= radiusM) {
    const out = awayM / Math.max(0.5, radiusM);
    // The bed is a bowl, deepest in the middle: with the surface at 8 m and a depth of 3 m,
    // halfway out it is 3 * 0.75 = 2.25 m deep, so the bed lies at 5.75 m. At the shore 0.15 m of
    // depth remain. Ground that is already lower is not filled up.
    state.heightM = Math.min(state.heightM, surfaceM - Math.max(0.15, maxDepthM * (1 - out * out)));
    state.riverFactor = Math.max(state.riverFactor, 0.88);
    state.biomeOverride = "RIVER_WATER";
    state.clearFoliage = true;
    return true;
  }
  // From here `out` runs across the bank, from 0 at the water's edge to 1 where the basin ends.
  const out = smoothstep01((awayM - radiusM) / Math.max(0.5, bankBlendM));
  const rimM = surfaceM + 0.35;
  // The bank starts 0.35 m above the water and returns to the old ground. This also lifts low
  // ground, which keeps a rim around the water.
  state.heightM = rimM + (state.heightM - rimM) * out;
  state.riverFactor = Math.max(state.riverFactor, 0.45 * (1 - out));
  if (out < 0.4) state.clearFoliage = true;
  return true;
}

function applySpline(x: number, y: number, state: TerrainPatchState, op: SplinePatchOp): boolean {
  // A single point makes no segment to measure against.
  if (op.points.length < 2) return false;
  const { halfWidthM, blendM, depthOrHeightM } = op;
  // The height is undefined when the points give none; the cases below then change the ground
  // relative to itself, or leave its height alone for a road.
  const { distM, heightM } = nearestOnPatchSpline(x, y, op.points);
  if (distM >= halfWidthM + blendM) return false;
  const weight = edgeWeight(distM, halfWidthM, blendM);
  if (weight <= 0.0001) return false;

  switch (op.spline) {
    case "road":
      if (heightM !== undefined) pullHeight(state, heightM, weight);
      if (weight >= 0.45) state.inRoute = true;
      if (weight >= 0.3) state.clearFoliage = true;
      // A road at full weight leaves 15% of the river factor: 0.8 becomes 0.12.
      state.riverFactor *= 1 - 0.85 * weight;
      break;
    case "river": {
      const inside = distM <= halfWidthM;
      const out = Math.min(1, distM / Math.max(0.5, halfWidthM));
      // Both formulas meet at the channel's edge, where each gives 28% of the depth, so there is
      // no step: the default of 2.4 m falls to 0.672 m there and fades out over the bank. Changing
      // 0.72 or 0.28 alone would break the join.
      const cutM = Math.abs(depthOrHeightM ?? 2.4) * (inside ? 1 - 0.72 * (out * out) : 0.28 * weight);
      // A given height stands for the level before the cut, so the bed lies below it by the cut's
      // depth.
      if (heightM !== undefined) pullHeight(state, heightM - cutM, weight);
      else state.heightM -= cutM;
      state.riverFactor = Math.max(state.riverFactor, inside ? 0.85 : 0.5 * weight);
      if (inside) state.biomeOverride = "RIVER_WATER";
      if (weight >= 0.3) state.clearFoliage = true;
      break;
    }
    case "ridge":
      if (heightM !== undefined) pullHeight(state, heightM, weight);
      else state.heightM += Math.abs(depthOrHeightM ?? 14) * weight;
      state.rockFactor = Math.max(state.rockFactor, 0.55 * weight);
      break;
    case "valley":
      if (heightM !== undefined) pullHeight(state, heightM, weight);
      else state.heightM -= Math.abs(depthOrHeightM ?? 10) * weight;
      break;
  }
  return true;
}

/**
 * The numeric factors that painting may change. `riverFactor` is left out, so painting a biome
 * doesn't move a river.
 */
type PaintedFactor = "forest" | "sandFactor" | "rockFactor" | "marshFactor" | "snowFactor" | "lavaFactor";

/** Paints a biome: its factors follow it, and from a weight of 0.45 the point's biome is replaced. */
export function applyBiomePaint(state: TerrainPatchState, biome: PatchBrushBiome, weight: number): void {
  // Below this weight the factors still shift, which gives a soft rim around the replaced biome. A
  // snow peak is stored as a mountain peak, with the snow carried by its factor.
  if (weight >= 0.45) state.biomeOverride = biome === "SNOW_PEAK" ? "MOUNTAIN_PEAK" : biome;
  // Moves factors up or down to the value, while `raise` below leaves a factor that is already
  // higher as it is.
  const toward = (value: number, ...factors: PaintedFactor[]) => {
    for (const factor of factors) state[factor] += (value - state[factor]) * weight;
  };
  const raise = (value: number, factor: PaintedFactor) => {
    state[factor] = Math.max(state[factor], state[factor] + (value - state[factor]) * weight);
  };
  // Scales by its own share and not by the brush's weight, so callers can make it act faster.
  const fade = (share: number, ...factors: PaintedFactor[]) => {
    for (const factor of factors) state[factor] *= 1 - share;
  };

  switch (biome) {
    case "COASTAL_MEADOW":
      toward(0.25, "forest");
      toward(0.05, "sandFactor", "rockFactor");
      toward(0, "marshFactor", "snowFactor", "lavaFactor");
      break;
    case "SAND_BEACH":
    case "PALE_SHOAL":
      raise(0.92, "sandFactor");
      toward(0.04, "forest");
      toward(0.08, "rockFactor");
      toward(0, "marshFactor", "snowFactor");
      break;
    case "DENSE_FOREST":
    case "PINE_HIGHLAND":
      raise(0.92, "forest");
      toward(0, "sandFactor", "marshFactor", "lavaFactor");
      break;
    case "ROCKY_FOOTHILLS":
    case "MOUNTAIN_SLOPE":
    case "BASALT_PLAIN": {
      // Rock takes over early: the share is full from a weight of about 0.26, well before the
      // biome itself changes at 0.45.
      const share = Math.min(1, 3.8 * weight);
      state.rockFactor = Math.max(state.rockFactor, 0.88 * share);
      fade(share, "forest", "sandFactor", "marshFactor");
      if (weight >= 0.1) state.clearFoliage = true;
      break;
    }
    case "VOLCANIC_PEAK": {
      // Steeper still, full from a weight of about 0.24, and it removes snow as well.
      const share = Math.min(1, 4.2 * weight);
      state.rockFactor = Math.max(state.rockFactor, 0.96 * share);
      fade(share, "forest", "sandFactor", "marshFactor", "snowFactor");
      if (weight >= 0.08) state.clearFoliage = true;
      break;
    }
    case "LAVA_FISSURE":
      // Lava is full from a weight of 0.625 and rock from 0.5, so the rock reaches farther out
      // than the molten core.
      state.lavaFactor = Math.max(state.lavaFactor, 0.95 * Math.min(1, 1.6 * weight));
      state.rockFactor = Math.max(state.rockFactor, 0.96 * Math.min(1, 2 * weight));
      toward(0, "forest", "sandFactor", "marshFactor", "snowFactor");
      if (weight >= 0.15) state.clearFoliage = true;
      break;
    case "REED_MARSH":
      raise(0.88, "marshFactor");
      toward(0.22, "forest");
      toward(0, "sandFactor", "snowFactor");
      break;
    case "SNOW_PEAK":
      raise(0.95, "snowFactor");
      raise(0.55, "rockFactor");
      toward(0.02, "forest");
      toward(0, "marshFactor");
      break;
  }
}

/** The arrays of a baked grid that edits can change, one value a cell. */
export interface PatchableGrid {
  /**
   * The arrays run in parallel: one index means the same cell in each of them.
   */
  heightM: Float32Array;
  coastDist: Float32Array;
  river: Float32Array;
  lava: Float32Array;
  snow: Float32Array;
  marsh: Float32Array;
  sand: Float32Array;
  rock: Float32Array;
  forest: Float32Array;
  clearMask: Uint8Array;
  inRoute: Uint8Array;
  inTerrace: Uint8Array;
}

/** Applies the edits to one cell, and returns its coast distance after them. */
export function applyTerrainPatchOpsToCell(
  x: number,
  y: number,
  index: number,
  ops: readonly TerrainPatchOp[],
  grid: PatchableGrid,
): number {
  // `inaccessible` and `biomeOverride` have no array, so they start blank and their values end
  // with this call.
  const state: TerrainPatchState = {
    heightM: grid.heightM[index],
    coastDist: grid.coastDist[index],
    riverFactor: grid.river[index],
    snowFactor: grid.snow[index],
    lavaFactor: grid.lava[index],
    marshFactor: grid.marsh[index],
    sandFactor: grid.sand[index],
    rockFactor: grid.rock[index],
    forest: grid.forest[index],
    inRoute: grid.inRoute[index] === 1,
    inTerrace: grid.inTerrace[index] === 1,
    clearFoliage: grid.clearMask[index] === 1,
    inaccessible: false,
    biomeOverride: null,
  };
  // A cell that no edit reached is not written at all, so its clear mask isn't recomputed either.
  if (!applyTerrainPatchOps(x, y, state, ops)) return state.coastDist;
  grid.heightM[index] = state.heightM;
  grid.coastDist[index] = state.coastDist;
  grid.river[index] = state.riverFactor;
  grid.snow[index] = state.snowFactor;
  grid.lava[index] = state.lavaFactor;
  grid.marsh[index] = state.marshFactor;
  grid.sand[index] = state.sandFactor;
  grid.rock[index] = state.rockFactor;
  grid.forest[index] = state.forest;
  grid.inRoute[index] = state.inRoute ? 1 : 0;
  grid.inTerrace[index] = state.inTerrace ? 1 : 0;
  // Plants also give way to terraces, routes and anything within 24 units of the shore, the sea
  // included. As the old mask was read into the state, a cell that was clear stays clear.
  const isClear = state.clearFoliage || state.inTerrace || state.inRoute || state.coastDist < 24;
  grid.clearMask[index] = isClear ? 1 : 0;
  return state.coastDist;
}

/** Height change per metre east and south on the edited surface. `heightAt` gives the ground without edits. */
export function patchedSlope(
  x: number,
  y: number,
  state: TerrainPatchState,
  ops: readonly TerrainPatchOp[],
  heightAt: (x: number, y: number) => number,
): { dhdxM: number; dhdzM: number } {
  const { width, height } = WORLD_DIMENSIONS;
  const probe = (probeX: number, probeY: number): number => {
    // A copy for each probe, since edits change their state in place and the caller's must
    // survive. The height is the probe's own, but coast distance and factors are taken over from
    // the centre point.
    const there = { ...state, heightM: heightAt(probeX, probeY), clearFoliage: false, biomeOverride: null };
    applyTerrainPatchOps(probeX, probeY, there, ops);
    return there.heightM;
  };
  // The probes stand 1 m to either side, hence the division by 2: heights of 12 m and 10 m give a
  // slope of 1. The x axis wraps around the world, and adding the width keeps the remainder from
  // going negative; the y axis stops at the edges.
  return {
    dhdxM: (probe((x + 16) % width, y) - probe((x - 16 + width) % width, y)) / 2,
    dhdzM: (probe(x, Math.min(height - 1, y + 16)) - probe(x, Math.max(0, y - 16))) / 2,
  };
}
