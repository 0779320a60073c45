import type { LocomotionState } from "./state";
import { getLocomotionTuning } from "./tuning";

export interface Breath {
  stamina: number;
  /** What sprinting has taken and is not yet a whole point. */
  sprintStaminaFrac: number;
}

/**
 * What one step costs. Anyone who has no breath left falls back into a jog, and sprints no more for a while.
 * `effort` multiplies the price of sprinting.
 */
export function chargeStep(
  { stamina, sprintStaminaFrac }: Breath,
  loco: LocomotionState,
  step: { sprintActive: boolean; jumped: boolean },
  ms: number,
  effort = 1,
): Breath & { loco: LocomotionState } {
  const { jumpStaminaCost, sprintStaminaPerSec } = getLocomotionTuning();
  const sprinted = step.sprintActive ? sprintStaminaFrac + (sprintStaminaPerSec * effort * ms) / 1000 : 0;
  const whole = Math.floor(sprinted);
  const left = Math.max(0, stamina - whole - (step.jumped ? jumpStaminaCost : 0));
  const isSpent = left <= 0 && loco.gait === "sprint";
  return {
    stamina: left,
    sprintStaminaFrac: sprinted - whole,
    loco: isSpent ? { ...loco, gait: "jog", sprintExhausted: true } : loco,
  };
}
