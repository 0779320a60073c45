import type { Sculpture } from "../shapes/Sculpture";

/** How high the legs reach and how far they swing, in metres; on two legs both sides go by turns. */
export interface Gait {
  hip: number;
  reach: number;
  onTwo?: boolean;
}

/** Legs apart, together, apart the other way, together. */
const STEPS = [1, 0, -1, 0] as const;
export type Step = (typeof STEPS)[number];

/** After so many metres on the way. */
export function stepAfter(metres: number, strideM: number): Step {
  return STEPS[Math.floor((metres / strideM) * STEPS.length) % STEPS.length]!;
}

const AT_A_WALK = 0.12;

/** The way that something goes on its legs. */
export class Walk {
  /** 0 at rest, 1 in full stride. */
  pace = 0;
  #wentM = 0;

  /** By so many metres from one picture to the next. */
  go(metres: number): void {
    this.#wentM += metres;
    this.pace = Math.min(1, this.pace * 0.92 + metres * 4);
  }

  stepAt(strideM: number): Step {
    return this.pace < AT_A_WALK ? 0 : stepAfter(this.#wentM, strideM);
  }
}

/** Bends the legs apart: `step` 1 has the left one in front, -1 the right one. */
export function midStep(beast: Sculpture, { hip, reach, onTwo }: Gait, step: number): Sculpture {
  if (step === 0) return beast;
  return beast.bent((x, y, z) => {
    const low = Math.max(0, 1 - Math.max(0, y) / hip);
    const side = Math.sign(x) * (onTwo || z > 0 ? 1 : -1);
    return [x, y, z + step * side * reach * low];
  });
}
