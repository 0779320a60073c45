/*
 * Tells whether water stands over a point, by comparing the ground with each surface and the
 * distance with each radius. Rivers are tested one stretch at a time, at the point nearest to the
 * place.
 */
import type { WaterFeatureSet } from "../records";

type Features = Pick<WaterFeatureSet, "lakes" | "waterfalls" | "reaches">;

/** Whether a lake, a pool or a river stands over ground that is so high. Nothing of a meadow grows there. */
export function isDrowned({ lakes, waterfalls, reaches }: Features, x: number, z: number, groundM: number) {
  const isWithin = (atX: number, atZ: number, radiusM: number) =>
    (atX - x) ** 2 + (atZ - z) ** 2 < radiusM ** 2;
  return (
    lakes.some((lake) => groundM < lake.surfaceM && isWithin(lake.x, lake.z, lake.radiusM)) ||
    waterfalls.some(
      (fall) => groundM < fall.poolSurfaceM && isWithin(fall.poolX, fall.poolZ, fall.poolRadiusM),
    ) ||
    reaches.some(({ points }) =>
      points.some((to, index) => {
        // The first point ends no stretch, so a reach of one point covers nothing.
        const from = points[index - 1];
        if (!from) return false;
        const [east, south] = [to.x - from.x, to.z - from.z];
        // Two points in the same spot would divide by zero; the 1 makes `along` 0 instead.
        const along = ((x - from.x) * east + (z - from.z) * south) / (east ** 2 + south ** 2 || 1);
        const share = Math.min(1, Math.max(0, along));
        const surfaceM = from.surfaceM + (to.surfaceM - from.surfaceM) * share;
        return groundM < surfaceM && isWithin(from.x + east * share, from.z + south * share, to.halfWidthM);
      }),
    )
  );
}
