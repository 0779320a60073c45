import type { Placed } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";

/** The sign that something worked: a ring of light that grows, and sparks that fly up out of it. */

const { PI, sin, cos } = Math;

export const BURST_MS = 1800;

export const BURST_SHAPES: Readonly<Record<string, () => Sculpture>> = {
  ring: () =>
    new Sculpture().ring(1, 0.05, [0, 0, 0], 0xffffff, { turn: [PI / 2, 0, 0], glow: 1, grain: 0 }, 28),
  spark: () => new Sculpture().ball([0.2, 0.2, 0.2], [0, -0.1, 0], 0xffffff, { glow: 1, grain: 0 }, 0),
};

/** `part` is how much of it is over. */
export function ringOfLight({ x, y, z }: Pick<Placed, "x" | "y" | "z">, tint: number, part: number): Placed {
  return { shape: "ring", x, y, z, tint, scale: 0.5 + part * 3 };
}

export function sparks({ x, y, z }: Pick<Placed, "x" | "y" | "z">, tint: number, part: number): Placed[] {
  return Array.from({ length: 14 }, (_, index): Placed => {
    const angle = index * 2.4;
    const out = 0.4 + part * (1.4 + (index % 3) * 0.5);
    const up = 0.4 + sin(part * PI) * (1.6 + (index % 4) * 0.35);
    const at = { x: x + sin(angle) * out, y: y + up, z: z + cos(angle) * out };
    return { shape: "spark", ...at, tint, scale: 1 - part };
  });
}
