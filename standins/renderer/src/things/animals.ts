/*
 * Builds small animals out of balls, rods, cones and boxes, and picks one for a kind of critter.
 * Each entry of the table is a function, so a mesh is built only when somebody calls for it.
 * Paired parts come from a loop over the sides -1 and 1, which mirrors them across x = 0, and all
 * four animals look towards positive z. The table's keys are also the words that animalFor
 * searches for, so a new entry is found without further changes.
 */
import { Sculpture } from "../shapes/Sculpture";

const { PI } = Math;

const HIDE = { fade: 0.2, rough: 0.08, grain: 0.08 };

const eyes = (animal: Sculpture, x: number, y: number, z: number, size: number) => {
  // The x given is the distance from the middle, so one call sets both eyes.
  for (const side of [-1, 1]) animal.ball([size, size, size], [side * x, y, z], 0x1e1a1c, { grain: 0 }, 0);
};

export const ANIMALS: Record<string, () => Sculpture> = {
  hare: () => {
    const fur = 0xb28f6a;
    const hare = new Sculpture()
      .ball([0.34, 0.4, 0.58], [0, 0.1, -0.08], fur, HIDE)
      .ball([0.27, 0.3, 0.3], [0, 0.12, 0.2], 0xd9c3a4, HIDE, 0)
      .ball([0.27, 0.27, 0.32], [0, 0.4, 0.3], fur, { fade: 0.1 }, 1)
      .ball([0.16, 0.12, 0.14], [0, 0.42, 0.42], 0xe6d5bb, {}, 0)
      .ball([0.18, 0.18, 0.18], [0, 0.2, -0.38], 0xf7efe2, {}, 0);
    // Sideways tilts are multiplied by the side as well as the positions; otherwise both ears
    // would lean the same way.
    for (const side of [-1, 1])
      hare
        .ball([0.07, 0.36, 0.05], [side * 0.07, 0.6, 0.24], 0xa27f5c, { turn: [-0.3, 0, side * -0.18] }, 0)
        .ball([0.16, 0.3, 0.34], [side * 0.17, 0.02, -0.2], fur, HIDE, 0)
        .ball([0.1, 0.07, 0.3], [side * 0.17, 0, -0.06], 0xd9c3a4, {}, 0)
        .rod(0.04, 0.22, [side * 0.09, 0, 0.24], 0xd9c3a4, {}, 5);
    eyes(hare, 0.11, 0.52, 0.4, 0.05);
    return hare;
  },
  boar: () => {
    const boar = new Sculpture()
      .ball([0.68, 0.74, 1.25], [0, 0.26, -0.05], 0x6a5244, HIDE)
      .ball([0.6, 0.66, 0.62], [0, 0.28, 0.36], 0x5a463b, HIDE)
      .ball([0.46, 0.44, 0.56], [0, 0.34, 0.66], 0x6a5244, { fade: 0.1, rough: 0.08 }, 1)
      .rod(0.12, 0.2, [0, 0.5, 0.88], 0xa37d6c, { turn: [PI / 2, 0, 0] }, 7)
      .rod(0.025, 0.26, [0, 0.62, -0.62], 0x4c3b33, { turn: [-1, 0, 0] }, 4);
    for (const side of [-1, 1]) {
      boar
        .cone(0.045, 0.22, [side * 0.14, 0.48, 0.94], 0xf6ecd4, { turn: [0.2, 0, side * -0.5] }, 5)
        .cone(0.1, 0.22, [side * 0.18, 0.72, 0.6], 0x4c3b33, { turn: [-0.2, 0, side * -0.5] }, 4);
      // One pass for the front legs and one for the hind legs, within the loop over the sides,
      // makes four.
      for (const z of [0.36, -0.42])
        boar
          .ball([0.22, 0.36, 0.28], [side * 0.22, 0.16, z], 0x6a5244, HIDE, 0)
          .rod(0.07, 0.3, [side * 0.22, 0, z], 0x3c2f2a, {}, 5);
    }
    // The row runs from the rump at z -0.5 to the neck at 0.4. It is highest at bristle 4 with
    // 0.86 and falls by 0.02 a step, to 0.78 at the first.
    for (let bristle = 0; bristle < 7; bristle++)
      boar.cone(
        0.06,
        0.2,
        [0, 0.86 - Math.abs(bristle - 4) * 0.02, -0.5 + bristle * 0.15],
        0x3c2f2a,
        { turn: [-0.5, 0, 0] },
        4,
      );
    eyes(boar, 0.19, 0.62, 0.82, 0.06);
    return boar;
  },
  gull: () => {
    const gull = new Sculpture()
      .ball([0.26, 0.26, 0.52], [0, 0.2, 0], 0xfbfaf5, { fade: 0.12 }, 1)
      .ball([0.2, 0.2, 0.22], [0, 0.42, 0.2], 0xfbfaf5, {}, 1);
    gull
      .cone(0.045, 0.16, [0, 0.5, 0.28], 0xf0a63c, { turn: [PI / 2, 0, 0] }, 5)
      .box([0.16, 0.03, 0.24], [0, 0.32, -0.32], 0x4a4e55);
    for (const side of [-1, 1])
      gull
        .ball([0.08, 0.2, 0.5], [side * 0.14, 0.24, -0.06], 0x9aa7b2, {}, 0)
        .rod(0.018, 0.22, [side * 0.06, 0, 0], 0xf0a63c, {}, 4);
    eyes(gull, 0.075, 0.52, 0.27, 0.035);
    return gull;
  },
  crab: () => {
    const [shell, limb] = [0xd9694c, 0xb8533c];
    const crab = new Sculpture().ball([0.62, 0.3, 0.46], [0, 0.14, 0], shell, { fade: 0.2, rough: 0.12 }, 1);
    for (const side of [-1, 1]) {
      // Each leg has two rods that meet at a knee near x 0.45 and y 0.35: the upper leans outwards
      // from the shell, the lower stands further out on the ground and leans back in. Changing one
      // length or tilt opens a gap unless the other follows.
      for (const z of [-0.16, -0.02, 0.12])
        crab
          .rod(0.03, 0.24, [side * 0.24, 0.24, z], limb, { turn: [0, 0, side * -1.1] }, 4)
          .rod(0.022, 0.36, [side * 0.56, 0, z * 1.5], limb, { turn: [0, 0, side * 0.32] }, 4);
      crab
        .rod(0.04, 0.24, [side * 0.24, 0.22, 0.16], limb, { turn: [0.9, 0, side * -0.7] }, 5)
        .ball([0.22, 0.17, 0.26], [side * 0.38, 0.28, 0.38], 0xe57e5c, {}, 0)
        .cone(0.05, 0.2, [side * 0.33, 0.36, 0.46], 0xe57e5c, { turn: [1.4, 0, 0] }, 4)
        .cone(0.04, 0.17, [side * 0.43, 0.33, 0.46], 0xe57e5c, { turn: [1.4, side * 0.3, 0] }, 4)
        .rod(0.02, 0.13, [side * 0.1, 0.38, 0.16], limb, {}, 4);
    }
    eyes(crab, 0.1, 0.5, 0.16, 0.07);
    return crab;
  },
};

/** Farm pests and others by the words in their kind. */
export function animalFor(kind: string): string {
  const word = kind.toLowerCase();
  // A kind such as "Old_Boar" gives "boar", and a kind with two of the words gives the one that
  // stands first in the table. The fallback keeps the answer a key that the table has.
  return Object.keys(ANIMALS).find((name) => word.includes(name)) ?? "hare";
}
