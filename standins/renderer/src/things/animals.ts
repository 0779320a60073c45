import { Sculpture } from "../shapes/Sculpture";

const { PI } = Math;

/** Four legs, a body, a head: all look south. */
function beast(body: number, belly: number, long: number, high: number, leg: number): Sculpture {
  const animal = new Sculpture();
  const hide = { fade: 0.2, rough: 0.08, grain: 0.08 };
  animal.ball([high * 0.95, high, long], [0, leg * 0.8, 0], body, hide);
  for (const x of [-0.28, 0.28]) {
    for (const z of [-0.3, 0.3]) animal.rod(high * 0.14, leg * 1.1, [x * high, 0, z * long], belly, {}, 5);
  }
  return animal;
}

const eyes = (animal: Sculpture, x: number, y: number, z: number, size: number) => {
  for (const side of [-1, 1]) animal.ball([size, size, size], [side * x, y, z], 0x1e1a1c, { grain: 0 }, 0);
};

export const ANIMALS: Record<string, () => Sculpture> = {
  hare: () => {
    const hare = beast(0xb28f6a, 0xd9c3a4, 0.62, 0.36, 0.16);
    hare
      .ball([0.27, 0.27, 0.3], [0, 0.38, 0.31], 0xb28f6a, { fade: 0.1 }, 1)
      .ball([0.17, 0.17, 0.17], [0, 0.2, -0.32], 0xf7efe2, {}, 0);
    for (const side of [-0.07, 0.07])
      hare.ball([0.07, 0.34, 0.05], [side, 0.58, 0.27], 0xa27f5c, { turn: [-0.25, 0, side * -2.5] }, 0);
    eyes(hare, 0.11, 0.5, 0.4, 0.05);
    return hare;
  },
  boar: () => {
    const boar = beast(0x6a5244, 0x4c3b33, 1.25, 0.72, 0.3);
    boar
      .ball([0.52, 0.5, 0.6], [0, 0.36, 0.62], 0x6a5244, { fade: 0.1, rough: 0.08 }, 1)
      .rod(0.13, 0.2, [0, 0.5, 0.86], 0xa37d6c, { turn: [PI / 2, 0, 0] }, 7);
    for (const side of [-1, 1]) {
      boar.cone(0.045, 0.2, [side * 0.14, 0.5, 0.92], 0xf6ecd4, { turn: [0.2, 0, side * -0.5] }, 5);
      boar.cone(0.09, 0.2, [side * 0.17, 0.8, 0.6], 0x4c3b33, { turn: [0, 0, side * -0.4] }, 4);
    }
    for (let bristle = 0; bristle < 5; bristle++)
      boar.cone(0.07, 0.2, [0, 0.88, -0.4 + bristle * 0.2], 0x3c2f2a, { turn: [-0.4, 0, 0] }, 4);
    eyes(boar, 0.18, 0.68, 0.82, 0.06);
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
    const crab = new Sculpture().ball(
      [0.62, 0.3, 0.46],
      [0, 0.14, 0],
      0xd9694c,
      { fade: 0.2, rough: 0.12 },
      1,
    );
    for (const side of [-1, 1]) {
      for (const z of [-0.14, 0, 0.14])
        crab.box([0.4, 0.05, 0.05], [side * 0.42, 0.14, z], 0xb8533c, { turn: [0, z * 2, side * -0.5] });
      crab
        .ball([0.24, 0.17, 0.26], [side * 0.36, 0.2, 0.32], 0xe57e5c, {}, 0)
        .rod(0.02, 0.13, [side * 0.1, 0.38, 0.16], 0xb8533c, {}, 4);
    }
    eyes(crab, 0.1, 0.5, 0.16, 0.07);
    return crab;
  },
};

/** Farm pests and others by the words in their kind. */
export function animalFor(kind: string): string {
  const word = kind.toLowerCase();
  return Object.keys(ANIMALS).find((name) => word.includes(name)) ?? "hare";
}
