import { Sculpture } from "../shapes/Sculpture";
import { ANIMALS } from "../things/animals";

const { PI } = Math;

/** A low hunter on four legs, looking south. */
function prowler(coat: number, under: number, mane: number): Sculpture {
  const beast = new Sculpture();
  const fur = { fade: 0.24, rough: 0.1, grain: 0.1 };
  beast.ball([0.66, 0.72, 1.5], [0, 0.5, 0], coat, fur).ball([0.74, 0.8, 0.8], [0, 0.5, 0.42], mane, fur);
  beast
    .ball([0.46, 0.44, 0.52], [0, 0.86, 0.92], coat, fur)
    .ball([0.25, 0.22, 0.42], [0, 0.88, 1.16], under, fur);
  for (const side of [-1, 1]) {
    beast.cone(0.1, 0.24, [side * 0.15, 1.22, 0.84], mane, {}, 4);
    beast.ball([0.07, 0.07, 0.05], [side * 0.13, 1.09, 1.16], 0xffd45e, { glow: 1 }, 0);
    for (const z of [0.48, -0.5]) {
      beast
        .rod(0.11, 0.66, [side * 0.23, 0, z], coat, {}, 6, 1.3)
        .ball([0.2, 0.12, 0.28], [side * 0.23, 0, z + 0.06], under, {}, 0);
    }
  }
  for (let part = 0; part < 4; part++)
    beast.ball(
      [0.2, 0.2, 0.34],
      [0, 0.8 - part * 0.07, -0.78 - part * 0.24],
      part === 3 ? mane : coat,
      fur,
      0,
    );
  return beast;
}

/** A round cave creature, mostly mouth. */
function nibbler(skin: number, belly: number, ears: number): Sculpture {
  const creature = new Sculpture();
  creature
    .ball([0.72, 0.66, 0.72], [0, 0.12, 0], skin, { fade: 0.26, rough: 0.08 })
    .ball([0.5, 0.4, 0.3], [0, 0.16, 0.24], belly, {});
  for (const side of [-1, 1]) {
    creature
      .ball([0.2, 0.22, 0.12], [side * 0.16, 0.48, 0.27], 0xfff6d8, { glow: 0.7 })
      .ball([0.08, 0.12, 0.06], [side * 0.15, 0.52, 0.33], 0x1d1920, { grain: 0 }, 0);
    creature.cone(0.11, ears, [side * 0.2, 0.68, 0], skin, { turn: [0, 0, side * -0.5] }, 5);
    for (const z of [-0.14, 0.16]) creature.ball([0.17, 0.16, 0.24], [side * 0.22, 0, z], belly, {}, 0);
  }
  for (let tooth = -2; tooth <= 2; tooth++)
    creature.cone(0.035, 0.1, [tooth * 0.075, 0.36, 0.37], 0xffffff, { turn: [PI, 0, 0] }, 4);
  return creature;
}

/** A hunter on two legs, with a long tail and a crest. */
function raptor(skin: number, belly: number, crest: number, headSize: number): Sculpture {
  const beast = new Sculpture();
  const hide = { fade: 0.22, rough: 0.08, grain: 0.1 };
  beast
    .ball([0.6, 0.66, 1.15], [0, 0.72, 0], skin, hide)
    .ball([0.44, 0.4, 0.8], [0, 0.68, 0.12], belly, hide)
    .rod(0.17, 0.62, [0, 1.05, 0.42], skin, { turn: [0.45, 0, 0] }, 6, 0.8)
    .ball([0.36 * headSize, 0.34 * headSize, 0.66 * headSize], [0, 1.5, 0.86], skin, hide)
    .ball([0.24 * headSize, 0.12 * headSize, 0.5 * headSize], [0, 1.46, 1.0], belly, {}, 0);
  for (const side of [-1, 1]) {
    beast
      .ball([0.07, 0.08, 0.07], [side * 0.15 * headSize, 1.66, 0.98], 0xffd45e, { glow: 1 }, 0)
      .ball([0.26, 0.5, 0.42], [side * 0.25, 0.5, -0.05], skin, hide)
      .rod(0.07, 0.6, [side * 0.25, 0, -0.02], belly, {}, 5, 1.4)
      .ball([0.2, 0.1, 0.4], [side * 0.25, 0, 0.1], belly, {}, 0)
      .rod(0.045, 0.34, [side * 0.24, 0.84, 0.42], skin, { turn: [1.9, 0, 0] }, 5);
  }
  for (let part = 0; part < 5; part++) {
    const thick = 0.36 - part * 0.06;
    beast.ball([thick, thick, 0.46], [0, 0.92 + part * 0.03, -0.6 - part * 0.3], skin, hide, 0);
    beast.cone(0.06, 0.22, [0, 1.32 - part * 0.03, 0.3 - part * 0.2], crest, { turn: [-0.5, 0, 0] }, 4);
  }
  return beast;
}

/** Heavy shoulders, a low head and wide horns. */
function bull(coat: number, mane: number): Sculpture {
  const beast = new Sculpture();
  const hide = { fade: 0.24, rough: 0.1, grain: 0.1 };
  beast
    .ball([0.95, 0.95, 1.7], [0, 0.5, -0.1], coat, hide)
    .ball([1.12, 1.15, 0.95], [0, 0.55, 0.42], mane, hide)
    .ball([0.6, 0.6, 0.66], [0, 0.66, 1.0], mane, hide)
    .ball([0.4, 0.32, 0.34], [0, 0.66, 1.3], 0xc9a58c, {}, 0)
    .rod(0.04, 0.7, [0, 0.5, -1.02], coat, { turn: [-0.2, 0, 0] }, 5)
    .ball([0.14, 0.22, 0.14], [0, 0.36, -1.02], mane, {}, 0);
  for (const side of [-1, 1]) {
    beast
      .cone(0.1, 0.6, [side * 0.24, 1.1, 1.0], 0xf1e4c6, { turn: [0.3, 0, side * -1.1] }, 6)
      .ball([0.07, 0.07, 0.06], [side * 0.22, 1.02, 1.27], 0xff8a4a, { glow: 1 }, 0);
    for (const z of [0.46, -0.66]) beast.rod(0.14, 0.72, [side * 0.32, 0, z], coat, {}, 6, 1.25);
  }
  return beast;
}

export const BEASTS: Record<string, () => Sculpture> = {
  prowler: () => prowler(0x7c6a5c, 0xa8957e, 0x574a42),
  wolf: () => prowler(0x8d939c, 0xc9c9c4, 0x676d78),
  lynx: () => prowler(0xc19a63, 0xe6d2a8, 0x9a7546),
  bear: () => prowler(0x6b4c38, 0x8a6a50, 0x553a2b),
  raptor: () => raptor(0x5f8a72, 0xc9c08f, 0xd9694c, 1),
  tyrant: () => raptor(0x7d5a4a, 0xcaa57c, 0x3d2f2b, 1.55),
  bull: () => bull(0x6e4b3a, 0x4a3228),
  boar: ANIMALS.boar!,
  crab: ANIMALS.crab!,
  nibbler: () => nibbler(0x8a6fa8, 0xcbb7dc, 0.3),
  mite: () => nibbler(0x6f8f7a, 0xb9d3bf, 0.12),
  mole: () => nibbler(0x7a6253, 0xd7a79a, 0.08),
  squeaker: () => nibbler(0xb48a5f, 0xecd6b0, 0.42),
};

/** The beast whose name is among the words that describe one. */
export function beastFor(words: string, otherwise: string): string {
  const text = words.toLowerCase();
  return Object.keys(BEASTS).find((name) => text.includes(name)) ?? otherwise;
}
