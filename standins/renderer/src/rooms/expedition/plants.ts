/*
 * Models a palm, a hanging vine and a tuft of grass, each as a new Sculpture around its own
 * origin, for callers to place, turn and scale. Nothing is random: shapes follow from loop
 * counters, so the same arguments give the same plant.
 */
import { Sculpture, type Triple } from "../../shapes/Sculpture";

const { PI, sin, cos } = Math;

export const BLOSSOMS = [0xf7a6c4, 0xffd27a, 0xc7a2ff, 0xfaf3e4] as const;

export function palm(): Sculpture {
  const tree = new Sculpture();
  let [x, up] = [0, -0.4];
  for (let part = 0; part < 6; part++) {
    tree.rod(
      0.24 - part * 0.022,
      0.92,
      [x, up, 0],
      part % 2 ? 0xa5825c : 0x94724f,
      { turn: [0, 0, -0.05 * part] },
      6,
      0.9,
    );
    // Each piece leans more than the last, and the next starts near its upper end. Steps of 0.84
    // under pieces of 0.92 leave no gaps. The crown ends up at about x 0.64 and height 4.64.
    x += 0.05 * part * 0.85;
    up += 0.84;
  }
  for (let leaf = 0; leaf < 8; leaf++) {
    const angle = (leaf / 8) * PI * 2;
    // `side` is at right angles to `out` and gives half the width of the leaf.
    const [out, side]: [Triple, Triple] = [
      [sin(angle), 0, cos(angle)],
      [cos(angle) * 0.34, 0, -sin(angle) * 0.34],
    ];
    const root: Triple = [x, up, 0];
    const bend: Triple = [x + out[0] * 1.5, up + 0.35, out[2] * 1.5];
    const tip: Triple = [x + out[0] * 2.9, up - 0.9, out[2] * 2.9];
    const edge = (sign: number): Triple => [
      bend[0] + side[0] * sign,
      bend[1] - 0.12,
      bend[2] + side[2] * sign,
    ];
    for (const sign of [-1, 1]) {
      // Half a leaf, folded along its middle: the bend lies 0.12 above the edge. The reversed copy
      // shows it from below too.
      const blade: Triple[] = [root, edge(sign), tip, bend];
      const colour = (leaf + (sign > 0 ? 1 : 0)) % 2 ? 0x7fae57 : 0x6a9a4c;
      tree.sheet(blade, colour, { sway: 0.7 }).sheet([...blade].reverse(), colour, { sway: 0.7 });
    }
  }
  for (const nut of [0, 2.1, 4.2])
    tree.ball([0.3, 0.32, 0.3], [x + sin(nut) * 0.22, up - 0.3, cos(nut) * 0.22], 0x7a5a3c, {}, 0);
  return tree;
}

/** A vine that hangs from an edge. */
export function hangingVine(long: number, bloom: number): Sculpture {
  const vine = new Sculpture();
  // A length of 2 gives 3 parts, at -0.95, -1.65 and -2.35. The topmost has no sway, so the vine
  // stays fixed to its edge.
  const parts = Math.ceil(long / 0.7);
  for (let part = 0; part < parts; part++) {
    const size = 0.62 * (1 - (part / parts) * 0.6);
    vine.ball(
      [size, 0.95, size * 0.6],
      [sin(part * 1.7) * 0.12, -part * 0.7 - 0.95, 0],
      part % 2 ? 0x6f9f4a : 0x5c8a44,
      { sway: 0.06 * part, rough: 0.14 },
      0,
    );
    if (part % 3 === 1)
      vine.ball([0.26, 0.26, 0.2], [sin(part) * 0.25, -part * 0.7 - 0.6, 0.22], bloom, { glow: 0.35 }, 0);
  }
  return vine;
}

/** A few blades with two blooms: small enough to stand about by the hundred. */
export function tuft(grass: number, bloom: number | null): Sculpture {
  const plant = new Sculpture();
  for (let blade = 0; blade < 5; blade++) {
    // About a fifth of a full turn, so five blades go once around.
    const angle = blade * 1.26;
    const [x, z] = [sin(angle) * 0.1, cos(angle) * 0.1];
    const tall = 0.34 + (blade % 3) * 0.12;
    const left: Triple = [x - 0.06 * cos(angle), 0, z + 0.06 * sin(angle)];
    const right: Triple = [x + 0.06 * cos(angle), 0, z - 0.06 * sin(angle)];
    const tip: Triple = [x * 3.4, tall, z * 3.4];
    plant.sheet([left, right, tip], grass, { sway: 0.3 }).sheet([right, left, tip], grass, { sway: 0.3 });
  }
  if (bloom === null) return plant;
  // The cones are turned upside down to open upwards, hence the extra 0.08 of height.
  for (const [x, up, z] of [
    [0.16, 0.44, 0.05],
    [-0.12, 0.34, 0.14],
  ] as const)
    plant.cone(0.1, 0.1, [x, up + 0.08, z], bloom, { turn: [PI, 0, 0], sway: 0.35 }, 5);
  return plant;
}
