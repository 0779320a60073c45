/*
 * Carries a height through one step of gravity and reports the drop if it ends on the ground,
 * which is height 0. The caller's values are copied and not changed.
 */
import type { LocomotionState } from "./state";
import type { LocomotionTuning } from "./tuning";

/** How high somebody is, and how they got there. */
export type Height = Pick<LocomotionState, "zM" | "vzMps" | "grounded" | "fallPeakM" | "landRollUntilMs">;

const SLICE_S = 0.02;
const LAND_ROLL_MS = 380;

/** Lets gravity work on a height in short slices, and tells of a landing. */
export function integrateVerticalMotion(
  { zM, vzMps, grounded, fallPeakM, landRollUntilMs }: Height,
  dtSeconds: number,
  nowMs: number,
  { gravityMps2, landRollDropM }: Pick<LocomotionTuning, "gravityMps2" | "landRollDropM">,
): Height & { landedDropM: number } {
  const motion = { zM, vzMps, grounded, fallPeakM, landedDropM: 0, landRollUntilMs };
  for (let left = dtSeconds; left > 0.000001; ) {
    const slice = Math.min(SLICE_S, left);
    left -= slice;
    // Somebody at rest on the ground is left alone; otherwise each slice would pull them down and
    // set them back.
    if (motion.grounded && motion.vzMps <= 0 && motion.zM <= 0) continue;
    motion.vzMps -= gravityMps2 * slice;
    motion.zM += motion.vzMps * slice;
    motion.fallPeakM = Math.max(motion.fallPeakM, motion.zM);
    if (motion.zM > 0) continue;
    if (!motion.grounded) {
      // The drop counts from the highest point: a jump that peaks at 3 m passes the default 2.8
      // and starts a roll until nowMs + 380.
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
