/*
 * Builds what the fight on the driftline shows, from the great beast and the controls to its den
 * and small props, as a table from name to builder. A look is not changed in place: breaker, post,
 * sluice and vent take a flag and build the other look anew, and the table lists both under two
 * names, such as "west" and "west on". The entries are functions, so no sculpture exists until one
 * is called.
 */
import { INK } from "../buildings/parts";
import { Sculpture, type Triple } from "../shapes/Sculpture";

const { PI, sin, cos } = Math;

/** The great tide beast: a shell of old planks and coral on six legs. It looks south. */
function breaker(isOpen: boolean): Sculpture {
  const beast = new Sculpture();
  const shell = { rough: 0.14, fade: 0.3, grain: 0.12 };
  beast
    .ball([7.2, 4.4, 6.2], [0, 0.9, 0], 0x4c6f74, shell, 1)
    .ball([5.6, 2, 5], [0, 3.6, -0.2], 0x6a8f86, shell, 1);
  for (let plank = 0; plank < 9; plank++) {
    const angle = (plank / 9) * PI * 2;
    beast.box(
      [1.7, 0.24, 0.5],
      [sin(angle) * 2.6, 3.9 + (plank % 3) * 0.3, cos(angle) * 2.2],
      plank % 2 ? INK.timber : 0xb5a58c,
      { turn: [0.2, angle, 0.15] },
    );
    // The coral stands 0.3 radians past its plank and leans outwards: the cosine tips it along z
    // and the sine along x.
    beast.cone(
      0.4,
      1.3,
      [sin(angle + 0.3) * 2, 4.6, cos(angle + 0.3) * 1.7],
      plank % 2 ? 0xf08a6a : 0xf7c0a0,
      { turn: [cos(angle) * 0.4, 0, -sin(angle) * 0.4] },
      5,
    );
  }
  beast.ball([3, 2.4, 2.6], [0, 1.0, 3], 0x7aa39a, shell);
  for (const side of [-1, 1]) {
    for (const z of [-1.8, 0.1, 1.9]) {
      // The upper rod leans out by 1 radian and ends near x 2.6 + 2.4 * sin 1 = 4.6, y 3.4, within
      // the knee ball. The shin starts at the foot and leans in by 0.27 to the same spot, 5.6 -
      // 3.7 * sin 0.27 = 4.6. A change to one length or turn must carry the others along.
      beast
        .rod(0.42, 2.4, [side * 2.6, 2.1, z], 0x4c6f74, { turn: [0, 0, side * -1] }, 6, 0.75)
        .ball([0.8, 0.8, 0.8], [side * 4.6, 3, z], 0x5f8a88, shell, 0)
        .rod(0.12, 3.7, [side * 5.6, -0.1, z * 1.2], 0x3d595e, { turn: [0, 0, side * 0.27] }, 6, 2.6);
    }
    beast
      .ball([2, 1.7, 2.4], [side * 3.4, 0.9, 3.9], 0xd9694c, shell)
      .cone(0.7, 2, [side * 3.2, 1.7, 4.8], 0xe57e5c, { turn: [1.35, side * -0.3, 0] }, 6);
    beast
      .rod(0.13, 1.1, [side * 0.6, 2.9, 3.7], 0x7aa39a, {}, 6)
      .ball([0.55, 0.55, 0.55], [side * 0.6, 3.9, 3.7], 0xffe27a, { glow: 0.9 });
    // Inside this loop the name means a point and hides the function vent further down.
    const vent: Triple = [side * 3.5, 2.6, 0];
    beast.ring(0.75, 0.16, vent, INK.iron, { turn: [0, PI / 2, 0] }, 14);
    // Set lower by half its height of 1.2, which centres it in the ring.
    beast.ball([0.5, 1.2, 1.2], [vent[0], vent[1] - 0.6, 0], isOpen ? 0xff8a3c : 0x2c3b40, {
      glow: isOpen ? 1 : 0,
    });
  }
  return beast;
}

const post = (light: number, isOn: boolean) =>
  new Sculpture()
    .rod(0.5, 0.4, [0, -0.1, 0], INK.stone, { grain: 0.2 }, 8)
    .box([0.2, 2.1, 0.2], [0, 0, 0], INK.darkTimber)
    .ball([0.44, 0.44, 0.44], [0, 2, 0], light, { glow: isOn ? 1 : 0.15 });

/**
 * In use, the copper panel stands at ground level; otherwise it hangs at 0.85, where its top, 0.85
 * + 1.1 = 1.95, meets the beam.
 */
const sluice = (isOn: boolean) => {
  const gate = new Sculpture();
  for (const x of [-0.9, 0.9]) gate.box([0.3, 2.2, 0.3], [x, -0.2, 0], INK.darkTimber);
  return gate
    .box([2.2, 0.25, 0.35], [0, 1.95, 0], INK.timber)
    .box([1.6, 1.1, 0.12], [0, isOn ? 0 : 0.85, 0], INK.copper)
    .ring(0.36, 0.06, [0, 1.15, 0.22], isOn ? INK.gold : INK.coral, { glow: isOn ? 0.7 : 0 }, 14);
};

/** A seam in the shell: hot and hissing while it can be struck. */
const vent = (isOn: boolean) => {
  const seam = new Sculpture()
    .ring(
      0.85,
      0.12,
      [0, 1.75, 0],
      isOn ? 0xffb04a : INK.iron,
      { turn: [0, PI / 2, 0], glow: isOn ? 1 : 0 },
      18,
    )
    .ring(0.55, 0.08, [0, 1.75, 0], 0xff8a3c, { turn: [0, PI / 2, 0], glow: 1 }, 16);
  for (let puff = 0; puff < 6; puff++) {
    const size = 0.5 + puff * 0.16;
    seam.ball(
      [size, size, size],
      [sin(puff * 2.1) * 0.3, 2.4 + puff * 0.55, cos(puff * 2.1) * 0.3],
      0xf6f4ee,
      {
        rough: 0.16,
        sway: 0.6,
      },
    );
  }
  return seam;
};

/** Where the beast sleeps: broken ribs of old ships around a hollow full of water. */
function den(): Sculpture {
  const hollow = new Sculpture()
    .rod(3.6, 0.12, [0, -0.06, 0], 0x2c3b40, { grain: 0.1 }, 16)
    .rod(2.9, 0.04, [0, 0.06, 0], 0x3f7f8a, { grain: 0.16 }, 14);
  for (let rib = 0; rib < 9; rib++) {
    // The ribs cover 240 degrees, from 45 to 285 with 0 at +z, which leaves a gap towards the
    // front. The sine and cosine in their turn lean each one inwards over the water.
    const angle = (rib / 9) * PI * 1.5 + PI * 0.25;
    const at: Triple = [sin(angle) * 3.7, -0.4, cos(angle) * 3.7];
    hollow
      .rod(
        0.2,
        2.6 + (rib % 3) * 0.7,
        at,
        rib % 2 ? INK.timber : 0xb5a58c,
        { turn: [-cos(angle) * 0.5, 0, sin(angle) * 0.5] },
        6,
        0.5,
      )
      .ball([1.3, 0.9, 1.2], [at[0] * 1.1, -0.2, at[2] * 1.1], 0x6d6a66, { rough: 0.3, fade: 0.2 });
  }
  return hollow;
}

/** What the fight on the driftline shows, by name; a control with " on" behind it is in use. */
export const DRIFTLINE: Record<string, () => Sculpture> = {
  beast: () => breaker(false),
  "beast open": () => breaker(true),
  bell: () =>
    new Sculpture()
      .box([0.16, 2.5, 0.16], [-0.7, -0.1, 0], INK.darkTimber)
      .box([0.16, 2.5, 0.16], [0.7, -0.1, 0], INK.darkTimber)
      .box([1.8, 0.18, 0.22], [0, 2.35, 0], INK.timber)
      .rod(0.46, 0.75, [0, 1.5, 0], INK.gold, {}, 10, 0.5)
      .ball([0.16, 0.2, 0.16], [0, 1.36, 0], INK.iron),
  // Both sluices look alike, as do both posts and both vents; separate names let each one show a
  // state of its own.
  west: () => sluice(false),
  "west on": () => sluice(true),
  east: () => sluice(false),
  "east on": () => sluice(true),
  north: () => post(0x6fd8e6, false),
  "north on": () => post(0x6fd8e6, true),
  south: () => post(0x6fd8e6, false),
  "south on": () => post(0x6fd8e6, true),
  port: () => vent(false),
  "port on": () => vent(true),
  starboard: () => vent(false),
  "starboard on": () => vent(true),
  den,
  /** One of those that stand around a biting creature's ground. */
  stake: () =>
    new Sculpture()
      .box([0.1, 1, 0.1], [0, -0.2, 0], INK.darkTimber)
      .box([0.4, 0.2, 0.04], [0.18, 0.56, 0], INK.coral, { sway: 0.2 }),
  "rime-pearl": () => new Sculpture().ball([0.34, 0.34, 0.34], [0, -0.17, 0], 0xc8f2ff, { glow: 1 }),
  bow: () =>
    new Sculpture()
      .rod(0.02, 0.9, [0, 0, -0.45], INK.paleTimber, { turn: [PI / 2, 0, 0] }, 4)
      .cone(0.05, 0.14, [0, 0, 0.44], INK.iron, { turn: [PI / 2, 0, 0] }, 4),
  knife: () =>
    new Sculpture()
      .box([0.06, 0.02, 0.34], [0, 0, 0.1], 0xdde4e7)
      .box([0.07, 0.05, 0.16], [0, 0, -0.14], INK.darkTimber),
  stone: () => new Sculpture().ball([0.2, 0.18, 0.2], [0, -0.09, 0], INK.stone, { rough: 0.2 }, 0),
  rime: () => {
    const frost = new Sculpture().rod(1.7, 0.05, [0, 0, 0], 0xdff4fb, { grain: 0.14, rough: 0.1 }, 14);
    // Each spike turns 2.4 radians on, close to the golden angle, and moves out with the square
    // root of its number, which spreads them evenly. The last lies 0.42 * 3 = 1.26 out, still on
    // the disc of 1.7.
    for (let spike = 0; spike < 10; spike++)
      frost.cone(
        0.13,
        0.45,
        [sin(spike * 2.4) * 0.42 * Math.sqrt(spike), 0, cos(spike * 2.4) * 0.42 * Math.sqrt(spike)],
        0xc8f2ff,
        { glow: 0.4 },
        4,
      );
    return frost;
  },
  burst: () => {
    const burst = new Sculpture();
    for (let ray = 0; ray < 8; ray++)
      burst.cone(
        0.08,
        0.6,
        [0, 0, 0],
        ray % 2 ? 0xfff2c4 : 0xffb04a,
        { glow: 1, turn: [1.2, ray * (PI / 4), 0] },
        4,
      );
    return burst;
  },
  // The diamond's front, at 0.07 + 0.05 = 0.12, stands before the board's at 0.09; level with it
  // or behind, the mark would be lost in the wood.
  sign: () =>
    new Sculpture()
      .box([0.12, 1.7, 0.12], [0, -0.2, 0], INK.darkTimber)
      .box([1.1, 0.5, 0.08], [0, 1.05, 0.05], INK.paleTimber)
      .box([0.24, 0.24, 0.1], [0, 1.18, 0.07], INK.coral, { turn: [0, 0, PI / 4] }),
};
