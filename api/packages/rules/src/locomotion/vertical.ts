export interface VerticalMotion {
  zM: number;
  vzMps: number;
  grounded: boolean;
  fallPeakM: number;
  landedDropM: number;
  landRollUntilMs: number;
}

const SLICE_S = 0.02;
const LAND_ROLL_MS = 380;

/** Lets gravity work on a height in short slices, and tells of a landing. */
export function integrateVerticalMotion(
  zM: number,
  vzMps: number,
  grounded: boolean,
  fallPeakM: number,
  landRollUntilMs: number,
  dtSeconds: number,
  nowMs: number,
  gravityMps2: number,
  landRollDropM: number,
): VerticalMotion {
  const motion = { zM, vzMps, grounded, fallPeakM, landedDropM: 0, landRollUntilMs };
  for (let left = dtSeconds; left > 0.000001; ) {
    const slice = Math.min(SLICE_S, left);
    left -= slice;
    if (motion.grounded && motion.vzMps <= 0 && motion.zM <= 0) continue;
    motion.vzMps -= gravityMps2 * slice;
    motion.zM += motion.vzMps * slice;
    motion.fallPeakM = Math.max(motion.fallPeakM, motion.zM);
    if (motion.zM > 0) continue;
    if (!motion.grounded) {
      motion.landedDropM = motion.fallPeakM;
      if (motion.fallPeakM >= landRollDropM) motion.landRollUntilMs = nowMs + LAND_ROLL_MS;
    }
    motion.zM = 0;
    motion.vzMps = 0;
    motion.grounded = true;
    motion.fallPeakM = 0;
  }
  return motion;
}
