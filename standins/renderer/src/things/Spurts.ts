/*
 * Draws the water jets of hot springs as a fixed number of drops per active spring. The vents
 * handed to update are kept until the next call, and animate works out from the air's clock how
 * far each one's spurt has come, then places all drops anew. Nothing about a running spurt is
 * stored, so the clock alone decides the picture.
 */
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { FrameVent } from "../records";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";

const SPURT_S = 3.2;
const HIGH_M = 12;
const DROPS = 12;

/** Hot springs that throw up their water, each in its own time. */
export class Spurts {
  readonly #paint = paint({ opacity: 0.8 });
  readonly #shapes = new ShapeStore(() =>
    new Sculpture().ball([1, 1.5, 1], [0, -0.75, 0], 0xeefafa, { rough: 0.14, glow: 0.1 }),
  );
  readonly #drops = new Instances(this.#paint, this.#shapes.get);
  #vents: readonly FrameVent[] = [];

  constructor() {
    // The water would be drawn over them.
    this.#drops.group.renderOrder = 1;
  }

  get group() {
    return this.#drops.group;
  }

  update(vents: readonly FrameVent[]): void {
    this.#vents = vents.filter(({ fx }) => fx === "simmer_spurt");
  }

  animate(heightAt: (x: number, z: number) => number): void {
    const now = air.seconds.value;
    this.#drops.place(
      this.#vents.flatMap((vent) => {
        // A quiet spring gives no drops at all, so placing the new list also clears its last jet.
        const part = spurtPart(now, vent.spurtIntervalSec);
        return part === null ? [] : jet(vent, heightAt(vent.x, vent.z), part);
      }),
    );
  }

  dispose(): void {
    this.#drops.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }
}

/** How far a spurt has come, 0 to 1; nothing while the spring is quiet. */
export function spurtPart(now: number, intervalS: number): number | null {
  // With an interval of 10, a clock of 21.6 leaves 1.6, which is half of the spurt. An interval
  // shorter than the spurt is raised to its length, so the jet starts again without a pause and is
  // not cut off.
  const since = now % Math.max(intervalS, SPURT_S);
  return since < SPURT_S ? since / SPURT_S : null;
}

function jet({ x, z, scale }: FrameVent, ground: number, part: number): Placed[] {
  // The sine is 0 at both ends, so the jet rises from the ground and sinks back without a jump.
  const high = HIGH_M * scale * Math.sin(part * Math.PI);
  return Array.from({ length: DROPS }, (_, drop) => {
    const up = drop / DROPS;
    const out = 0.5 * up * up * scale;
    return {
      shape: "drop",
      x: x + Math.sin(drop * 2.4) * out,
      y: ground + high * up,
      z: z + Math.cos(drop * 2.4) * out,
      scale: scale * (0.3 + 0.5 * up) * Math.sin(part * Math.PI),
    };
  });
}
