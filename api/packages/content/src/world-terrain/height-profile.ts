import { power } from "../steady-math";
/** The S-curve between 0 and 1 that every soft edge of the terrain uses. */
export function smoothstep01(t: number): number {
  const c = Math.min(1, Math.max(0, t));
  return c * c * (3 - 2 * c);
}

/**
 * The ground's height in metres before any landform: a shelving seabed, a beach ramp, hills and mountains
 * inland, and lowered ground along rivers.
 */
export function coastHeightProfile(
  coastDist: number,
  elevation: number,
  riverFactor: number,
  reliefScale = 1,
): number {
  if (coastDist <= 0) {
    const out = Math.min(1, -coastDist / 260);
    return -(0.12 + 6.2 * (out * out)) * Math.max(1, 0.35 * reliefScale);
  }
  const shore = Math.min(1, coastDist / 48);
  const ramp = shore * shore * (3 - 2 * shore);
  let heightM = 1.15 * ramp;
  if (elevation > 0.14) {
    const hills = Math.min(1, (elevation - 0.14) / 0.31);
    const inland = smoothstep01((coastDist - 60) / 420);
    heightM += hills * (2.6 + 4.8 * inland) * ramp;
  }
  if (elevation > 0.45) {
    heightM += power((elevation - 0.45) / 0.55, 1.85) * 34 * Math.max(1, reliefScale);
  }
  if (riverFactor > 0.38) {
    const cut = Math.min(1, (riverFactor - 0.38) / 0.28);
    heightM = heightM * (1 - 0.72 * cut) - 0.35 * cut;
  }
  return heightM;
}
