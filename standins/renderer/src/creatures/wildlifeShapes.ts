/*
 * Models the harmless animals and rare finds, one builder for each id in WILD_KINDS. The Record
 * type demands an entry for every WildKindId, so a new kind there does not compile until it has a
 * shape here. Each builder may be handed wingsUp: insect and bird pose their wings by it, while
 * those written without a parameter ignore it and look the same both times. The builders written
 * out here return a new Sculpture on each call.
 */
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { ANIMALS } from "../things/animals";
import type { WildKindId } from "./wildKinds";

const { PI, sin, cos } = Math;

/** Wings are drawn in two positions, which the wild ones show in turn. */
function insect(body: number, wings: number, size: number, up: boolean, glow = 0): Sculpture {
  const lift = up ? 0.75 : -0.15;
  const bug = new Sculpture().ball([0.05, 0.05, 0.2], [0, 0, 0], body, { glow }, 0);
  for (const side of [-1, 1]) {
    // Swings the wing about the body without changing its length: with size 0.32 and out 0.62 the
    // corner is 0.198 away, at x 0.145, y 0.165 when up and at x 0.196, y about 0 when down.
    const tip = (z: number, out: number): Triple => [
      side * out * size * cos(lift),
      0.03 + out * size * sin(lift),
      z * size,
    ];
    for (const [fore, hind] of [
      [0.5, 0.05],
      [0.05, -0.42],
    ] as const) {
      // A triangle from the body to two outer corners, laid twice with the corners reversed so
      // that it has a face to either side.
      const wing: Triple[] = [[0, 0.03, hind * size * 0.3], tip(fore, 0.62), tip(hind, 0.5)];
      bug.sheet(wing, wings, { glow }).sheet([...wing].reverse(), wings, { glow });
    }
  }
  return bug;
}

function bird(up: boolean): Sculpture {
  const gull = new Sculpture()
    .ball([0.26, 0.22, 0.66], [0, 0, 0], 0xfbfaf5, { fade: 0.14 }, 0)
    .cone(0.04, 0.16, [0, 0.13, 0.3], 0xf0a63c, { turn: [PI / 2, 0, 0] }, 4);
  for (const side of [-1, 1]) {
    // Inner and outer wing share this joint, so they stay connected in both poses. Raised, it
    // stands higher than the tip, 0.34 against 0.26; lowered, the tip drops to -0.2.
    const bend: Triple = [side * 0.6, up ? 0.34 : 0.02, 0.08];
    const tip: Triple = [side * 1.25, up ? 0.26 : -0.2, -0.16];
    for (const wing of [
      [[0, 0.14, 0.16], bend, [0, 0.14, -0.14]],
      [bend, tip, [side * 0.5, bend[1], -0.16]],
    ] as Triple[][]) {
      gull.sheet(wing, 0xf4f6f6).sheet([...wing].reverse(), 0xd4dde2);
    }
  }
  return gull;
}

function fish(back: number, belly: number, fin: number): Sculpture {
  const swimmer = new Sculpture()
    .ball([0.55, 0.6, 2.1], [0, 0, 0], back, { fade: 0.3, rough: 0.05 })
    .ball([0.42, 0.4, 1.7], [0, -0.03, 0.06], belly, {});
  const dorsal: Triple[] = [
    [0, 0.5, 0.2],
    [0, 0.95, -0.25],
    [0, 0.5, -0.35],
  ];
  // Spreads across x and hardly rises, so the flukes lie flat as a dolphin's do. They start at z
  // -0.95, inside the body, which ends at -1.05.
  const tail: Triple[] = [
    [0, 0.3, -0.95],
    [0.5, 0.32, -1.4],
    [-0.5, 0.32, -1.4],
  ];
  return swimmer
    .sheet(dorsal, fin)
    .sheet([...dorsal].reverse(), fin)
    .sheet(tail, fin)
    .sheet([...tail].reverse(), fin);
}

/** What has wings shows them up and down in turn. */
export const WILDLIFE_SHAPES: Readonly<Record<WildKindId, (wingsUp: boolean) => Sculpture>> = {
  butterfly: (wingsUp) => insect(0x3a3036, 0xf2a03c, 0.32, wingsUp),
  dragonfly: (wingsUp) => insect(0x2f8f8a, 0xbfeee8, 0.36, wingsUp),
  lantern_moth: (wingsUp) => insect(0xffe29a, 0xffd27a, 0.26, wingsUp, 1),
  sky_bird: bird,
  hare: ANIMALS.hare!,
  shore_crab: ANIMALS.crab!,
  dolphin: () => fish(0x5f7f96, 0xe6eef0, 0x4a6880),
  jewel_frog: () => {
    const [skin, light] = [0x4fb86a, 0xf0e7a8];
    const frog = new Sculpture()
      .ball([0.28, 0.2, 0.38], [0, 0.03, -0.04], skin, { fade: 0.2, turn: [-0.25, 0, 0] })
      .ball([0.26, 0.14, 0.2], [0, 0.12, 0.14], skin, {}, 1)
      .ball([0.22, 0.08, 0.18], [0, 0.1, 0.16], light, {}, 0);
    for (const side of [-1, 1]) {
      frog
        .ball([0.09, 0.09, 0.09], [side * 0.09, 0.22, 0.15], 0xffd54a, { glow: 0.4 }, 1)
        .ball([0.04, 0.05, 0.03], [side * 0.11, 0.25, 0.19], 0x1d1920, { grain: 0 }, 0)
        .ball([0.1, 0.12, 0.26], [side * 0.17, 0.02, -0.12], 0x3f9c59, { turn: [0, side * 0.4, 0] }, 0)
        .ball([0.16, 0.03, 0.12], [side * 0.22, 0, 0], 0x3f9c59, {}, 0)
        .rod(0.025, 0.14, [side * 0.11, 0, 0.14], skin, { turn: [0, 0, side * 0.3] }, 4);
    }
    for (let gem = 0; gem < 4; gem++)
      frog.ball(
        [0.06, 0.05, 0.06],
        [gem % 2 ? 0.05 : -0.05, 0.2 - gem * 0.015, 0.02 - gem * 0.07],
        0x7fe3e0,
        { glow: 1 },
        0,
      );
    return frog;
  },
  shore_shell: () => {
    const shell = new Sculpture();
    // Counting from -3 puts the middle rib at 0 and the fan evenly to both sides. A negative odd
    // rib leaves -1, which is as truthy as 1, so the colours mirror too.
    for (let rib = -3; rib <= 3; rib++)
      shell.ball(
        [0.15, 0.16, 0.7],
        [rib * 0.1, 0.02, -Math.abs(rib) * 0.04],
        rib % 2 ? 0xffd9c4 : 0xf3a992,
        { turn: [0.35, rib * 0.22, 0] },
        0,
      );
    return shell.ball([0.14, 0.14, 0.14], [0, 0.06, 0.34], 0xfffaf0, { glow: 0.6 });
  },
  luminous_mushroom: () => {
    const ring = new Sculpture();
    for (let cap = 0; cap < 5; cap++) {
      // Stems are 0.3, 0.5 and 0.7 tall by turns; the cap starts 0.04 below the top, so that no
      // gap shows.
      const tall = 0.3 + (cap % 3) * 0.2;
      const at: Triple = [sin(cap * 2.4) * 0.28, 0, cos(cap * 2.4) * 0.28];
      ring
        .rod(0.05, tall, at, 0xf0ead8, {}, 5)
        .cone(0.19, 0.2, [at[0], tall - 0.04, at[2]], cap % 2 ? 0x6fd8e6 : 0xa78bf0, { glow: 0.9 }, 7);
    }
    return ring;
  },
  exotic_flower: () => {
    const flower = new Sculpture().rod(0.05, 0.8, [0, 0, 0], 0x5f9a4c, { sway: 0.2 }, 5);
    for (let petal = 0; petal < 7; petal++) {
      const angle = (petal / 7) * PI * 2;
      flower.ball(
        [0.2, 0.08, 0.42],
        [sin(angle) * 0.2, 0.78, cos(angle) * 0.2],
        petal % 2 ? 0xf27fa8 : 0xffb38a,
        { turn: [-0.5, angle, 0] },
        0,
      );
    }
    return flower.ball([0.18, 0.18, 0.18], [0, 0.78, 0], 0xffe27a, { glow: 0.7 }, 0);
  },
  crystal_spire: () => {
    const spire = new Sculpture().ball([1, 0.4, 0.9], [0, -0.12, 0], 0x8f8a86, { rough: 0.3 });
    // Foot and lean use the same angle, so each shard points away from the middle, while the
    // lengths fall from 1.3 to 0.64.
    for (let shard = 0; shard < 4; shard++)
      spire.cone(
        0.18,
        1.3 - shard * 0.22,
        [sin(shard * 1.9) * 0.24, 0, cos(shard * 1.9) * 0.24],
        shard % 2 ? 0xb59cf5 : 0x8fd8f0,
        { glow: 0.6, turn: [cos(shard * 1.9) * 0.25, 0, -sin(shard * 1.9) * 0.25] },
        5,
      );
    return spire;
  },
};
