import { air } from "../light/air";
import type { Placed } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";

/** Signs of light: where one goes on, and that something worked. */

const { PI, sin, cos } = Math;

export const BURST_MS = 1800;

export const SIGN_SHAPES: Readonly<Record<string, () => Sculpture>> = {
  arrow: () =>
    new Sculpture()
      .cone(0.3, 0.5, [0, 0.5, 0], 0xffffff, { turn: [PI, 0, 0], glow: 1, grain: 0 }, 8)
      .rod(0.3, 0.05, [0, 0.5, 0], 0xffffff, { glow: 1, grain: 0 }, 8),
  ring: () =>
    new Sculpture().ring(1, 0.05, [0, 0, 0], 0xffffff, { turn: [PI / 2, 0, 0], glow: 1, grain: 0 }, 28),
  spark: () => new Sculpture().ball([0.2, 0.2, 0.2], [0, -0.1, 0], 0xffffff, { glow: 1, grain: 0 }, 0),
};

export const POINTER_INK = 0xffd76a;

/** A ring at the foot of what is to be used now, and an arrow over it. */
export function pointer(
  { x, z }: { x: number; z: number },
  arrow: { y: number; z: number },
  isCalm: boolean,
): Placed[] {
  const beat = isCalm ? 0 : sin(air.seconds.value * 3);
  return [
    { shape: "ring", x, y: 0.12, z, tint: POINTER_INK, scale: 1 + beat * 0.08 },
    { shape: "arrow", x, y: arrow.y + beat * 0.1, z: arrow.z, tint: POINTER_INK },
  ];
}

/** It grows where something worked. `part` is how much of it is over. */
export function ringOfLight({ x, y, z }: Pick<Placed, "x" | "y" | "z">, tint: number, part: number): Placed {
  return { shape: "ring", x, y, z, tint, scale: 0.5 + part * 3 };
}

/** They fly up out of the ring. */
export function sparks({ x, y, z }: Pick<Placed, "x" | "y" | "z">, tint: number, part: number): Placed[] {
  return Array.from({ length: 14 }, (_, index): Placed => {
    const angle = index * 2.4;
    const out = 0.4 + part * (1.4 + (index % 3) * 0.5);
    const up = 0.4 + sin(part * PI) * (1.6 + (index % 4) * 0.35);
    const at = { x: x + sin(angle) * out, y: y + up, z: z + cos(angle) * out };
    return { shape: "spark", ...at, tint, scale: 1 - part };
  });
}
