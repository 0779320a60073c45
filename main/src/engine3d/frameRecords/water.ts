/*
 * Turns the water edits near the camera into drawable lakes, rivers and vents, placed relative to
 * the window's origin. It appends to the caller's lists and never empties them, so a list used
 * twice holds the same waters twice.
 */
import type { WorldBox } from "@brindova/content/world-terrain/chunks";
import { getTerrainPatchRevision, waterPatchOpsInRect } from "@brindova/content/world-terrain/patch-store";
import type { FrameLake, FrameReach, FrameVent } from "../frameTypes";
import { toLocalXZ, type WindowOrigin } from "../windowCoords";

/**
 * Adds the waters that live edits have made around the camera, and answers the revision of the edits. The radius is in
 * world units.
 */
export function collectLiveWaterFeatures(
  cameraWX: number,
  cameraWY: number,
  radius: number,
  origin: WindowOrigin,
  lakes: FrameLake[],
  reaches: FrameReach[],
  vents?: FrameVent[],
): number {
  // A square, whose corners lie about 1.41 radii from the camera.
  const box: WorldBox = {
    minX: cameraWX - radius,
    minY: cameraWY - radius,
    maxX: cameraWX + radius,
    maxY: cameraWY + radius,
  };
  for (const op of waterPatchOpsInRect(box.minX, box.minY, box.maxX, box.maxY)) {
    const id = `live:${op.id}`;
    if (op.kind === "basin") {
      lakes.push({ id, ...toLocalXZ(op, origin), surfaceM: op.surfaceM, radiusM: op.radiusM });
    } else if (op.kind === "spline") {
      // A single point gives a river no course.
      if (op.points.length < 2) continue;
      // Only a missing height becomes 0.6; a height of 0 stays 0.
      const points = op.points.map((point) => ({
        ...toLocalXZ(point, origin),
        surfaceM: point.heightM ?? 0.6,
        halfWidthM: op.halfWidthM,
      }));
      reaches.push({ id, kind: "river", points });
    } else if (op.fx) {
      const { fx, scale = 1, spurtIntervalSec = 18 } = op;
      // Without a list for them, vents are dropped.
      vents?.push({ id, ...toLocalXZ(op, origin), fx, scale, spurtIntervalSec });
    }
  }
  return getTerrainPatchRevision();
}
