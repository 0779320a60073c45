/*
 * Works out which water, or which forced dry ground, a list of terrain edits leaves at one point.
 * `waterOf` tries the ops in list order, answers basins itself and passes rivers, carved sea and
 * raised land to their own functions. Null means that an op has no say here, so the answer of an
 * earlier op stands.
 */
import type { BrushPatchOp, SplinePatchOp, TerrainPatchOp } from "./patch-ops";
import { distanceM, nearestOnPatchSpline, patchFalloff } from "./patch-shapes";

/** The water, or the dry ground, that edits force at a point. */
export type PatchWater =
  | { kind: "calm_lake"; id: string; surfaceHeightM: number; bedHeightM: number; depthM: number }
  | {
      kind: "river_channel";
      id: string;
      surfaceHeightM: number;
      bedHeightM: number;
      depthM: number;
      /** The current east and south. */
      vxMps: number;
      vzMps: number;
    }
  | { kind: "carved_sea"; coastDist: number; bedHeightM: number }
  | { kind: "force_dry"; bedHeightM: number };

/** The last edit that says something about the point's water wins. */
export function patchWaterAt(
  x: number,
  y: number,
  baseSurfaceM: number,
  ops: readonly TerrainPatchOp[],
): PatchWater | null {
  let water: PatchWater | null = null;
  for (const op of ops) water = waterOf(x, y, baseSurfaceM, op) ?? water;
  return water;
}

function waterOf(x: number, y: number, baseSurfaceM: number, op: TerrainPatchOp): PatchWater | null {
  if (op.kind === "basin") {
    const awayM = distanceM(x, y, op);
    if (awayM > op.radiusM) return null;
    // The floor of 0.5 keeps a basin of radius 0 from dividing 0 by 0 at its centre.
    const out = awayM / Math.max(0.5, op.radiusM);
    // The bed is a bowl: with radius 20 and depth 4, a point 10 m out gets 4 * (1 - 0.25) = 3 m,
    // and the rim keeps 0.15 m.
    const depthM = Math.max(0.15, op.maxDepthM * (1 - out * out));
    const { id, surfaceM } = op;
    return { kind: "calm_lake", id, surfaceHeightM: surfaceM, bedHeightM: surfaceM - depthM, depthM };
  }
  if (op.kind === "spline") return op.spline === "river" ? riverOf(x, y, baseSurfaceM, op) : null;
  if (op.kind !== "brush") return null;
  if (op.brush === "carve_sea") return carvedSeaOf(x, y, op);
  return op.brush === "raise_land" ? raisedLandOf(x, y, baseSurfaceM, op) : null;
}

function riverOf(x: number, y: number, baseSurfaceM: number, op: SplinePatchOp): PatchWater | null {
  if (op.points.length < 2) return null;
  const { distM, heightM, ux, uy } = nearestOnPatchSpline(x, y, op.points);
  if (distM > op.halfWidthM) return null;
  const out = distM / Math.max(0.5, op.halfWidthM);
  const middleDepthM = Math.max(0.4, Math.abs(op.depthOrHeightM ?? 2.2));
  // The bed rises to 22% of the middle depth at the bank: the default 2.2 m becomes 0.484 m there.
  const depthM = Math.max(0.12, middleDepthM * (1 - 0.78 * (out * out)));
  // Without a height from the spline, the water stands 0.4 m over the base surface and at least at
  // 0.4 m: a base of -3 gives 0.4.
  const surfaceHeightM = heightM ?? Math.max(0.4, baseSurfaceM + 0.4);
  const speedMps = 0.85 * (1.15 - 0.5 * (out * out));
  return {
    kind: "river_channel",
    id: op.id,
    surfaceHeightM,
    bedHeightM: surfaceHeightM - depthM,
    depthM,
    vxMps: speedMps * ux,
    vzMps: speedMps * uy,
  };
}

/** A plain circle here: the irregular edge of large brushes belongs to the ground alone. */
function brushWeight(x: number, y: number, op: BrushPatchOp): number {
  const awayM = distanceM(x, y, op);
  return awayM < op.radiusM ? patchFalloff(awayM / op.radiusM, op.falloff) : 0;
}

function carvedSeaOf(x: number, y: number, op: BrushPatchOp): PatchWater | null {
  const weight = brushWeight(x, y, op);
  if (weight < 0.25) return null;
  // Radius 200 at full weight gives a coast distance of -1440; small or weak brushes still reach
  // -24.
  return {
    kind: "carved_sea",
    coastDist: -Math.max(24, op.radiusM * 16 * 0.45 * weight),
    bedHeightM: -Math.max(0.4, Math.abs(op.strengthM ?? 4.5) * weight),
  };
}

function raisedLandOf(x: number, y: number, baseSurfaceM: number, op: BrushPatchOp): PatchWater | null {
  const weight = brushWeight(x, y, op);
  if (weight < 0.35) return null;
  const groundM = Math.max(1.2, (op.targetHeightM ?? Math.abs(op.strengthM ?? 3.5)) * weight);
  // Ground that barely tops the base leaves earlier water alone: target 10 at weight 0.5 gives 5
  // m, too low to dry a base of 5 m.
  return groundM > baseSurfaceM + 0.15 ? { kind: "force_dry", bedHeightM: groundM } : null;
}
