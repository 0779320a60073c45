export type Gait = "walk" | "jog" | "sprint";
export type Stance = "stand" | "crouch";
export type Emote = "none" | "sit" | "dance" | "yes" | "foldarms";
export type SwimMode = "dry" | "wade" | "swim" | "float_tread";
export type Pose = "lie" | "land_roll" | "airborne" | "swim" | "tread" | "wade" | "operate" | "sit" | "idle";

/** What somebody who moves takes along from step to step. */
export interface LocomotionState {
  /** Of the feet above the ground. */
  zM: number;
  vzMps: number;
  grounded: boolean;
  gait: Gait;
  stance: Stance;
  vxWu: number;
  vyWu: number;
  /** The highest jump number already used up. */
  lastJumpSeq: number;
  /** Time left in which a jump is still granted after leaving the ground. */
  coyoteMs: number;
  emote: Emote;
  swimMode: SwimMode;
  /** The highest point of the flight. */
  fallPeakM: number;
  /** How deep the last step's landing was, else 0. */
  landedDropM: number;
  /** On the caller's clock. */
  landRollUntilMs: number;
  sprintExhausted: boolean;
}

export function createLocomotionState(): LocomotionState {
  return {
    zM: 0,
    vzMps: 0,
    grounded: true,
    gait: "jog",
    stance: "stand",
    vxWu: 0,
    vyWu: 0,
    lastJumpSeq: 0,
    coyoteMs: 0,
    emote: "none",
    swimMode: "dry",
    fallPeakM: 0,
    landedDropM: 0,
    landRollUntilMs: 0,
    sprintExhausted: false,
  };
}
