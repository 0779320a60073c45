import { clamp01, ridgeNoise } from "./noise";
import { isSpawnProtected } from "./spawn-protection";

/** The coarse map's elevation with ridges worked into it, stronger on high ground and away from the coast. */
export function ridgedElevation(macroElev: number, ridge: number, coastDist: number): number {
  if (macroElev >= 0.4) return clamp01(macroElev + (ridge - 0.36) * 0.29 * macroElev);
  const inland = coastDist > 40 ? Math.min(1, (coastDist - 40) / 360) : 0;
  return clamp01(macroElev + (ridge - 0.42) * (0.05 + 0.11 * inland));
}

/** Keeps mountains off the shore. */
export function coastLimitedElevation(elevation: number, coastDist: number): number {
  if (coastDist >= 260) return elevation;
  return Math.min(0.68, elevation * (0.36 + 0.64 * clamp01(coastDist / 260)));
}

/** The highest elevation around an arrival point. */
export const MAX_CLEARING_ELEVATION = 0.46;

/** The shaped elevation of a wrapped point, from 0 to 1. */
export function macroElevation(
  x: number,
  y: number,
  { macroElev }: { macroElev: number },
  coastDist: number,
): number {
  const elevation = coastLimitedElevation(ridgedElevation(macroElev, ridgeNoise(x, y), coastDist), coastDist);
  return coastDist < 420 && isSpawnProtected(x, y) ? Math.min(elevation, MAX_CLEARING_ELEVATION) : elevation;
}
