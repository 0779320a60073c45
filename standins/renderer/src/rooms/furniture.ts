/*
 * Builds furniture out of boxes, rods, cones, balls and rings, through a record of functions
 * looked up by name. Calling an entry makes a new Sculpture and returns it, so two pieces share no
 * state. The parts are placed by hand, x to the east, y up and z to the south, and the y of a box
 * is the height of its foot. What rests on a part therefore starts about where that part ends, and
 * a changed height has to be carried on to whatever stands on it. The pedestals and relays come
 * from two helpers at the end, which take the glow and, for relays, the colours.
 */
import { barrel, crate, darker, flag, INK, lamp } from "../buildings/parts";
import { Sculpture } from "../shapes/Sculpture";

const { PI } = Math;

/**
 * In radians, about 34 degrees. The boards turn by it and `lay` reckons with it, so both stay in
 * step when it changes; the desk's legs have fixed lengths and do not follow.
 */
const SLANT = 0.6;
/** Walls on the plan: width, depth, and their middle, to the right and down. */
const PLAN_LINES = [
  [0.84, 0.035, 0, -0.22],
  [0.84, 0.035, 0, 0.22],
  [0.035, 0.47, -0.4, 0],
  [0.035, 0.47, 0.4, 0],
  [0.035, 0.26, -0.03, -0.1],
  [0.43, 0.035, 0.19, 0.03],
] as const;

/** Everything stands on its own middle and looks south, sizes in metres as the rooms block them. */
export const FURNITURE: Record<string, () => Sculpture> = {
  // The head is at -z, where the higher board and the pillows are. The blanket is 2.16 wide over a
  // mattress of 2.1 and its fold 2.18, so each hangs a little over what it covers and their sides
  // never share a plane.
  bed: () =>
    new Sculpture()
      .box([2.2, 0.42, 2.8], [0, 0.08, 0], INK.timber)
      .box([2.3, 1.25, 0.16], [0, 0, -1.42], INK.darkTimber)
      .box([2.3, 0.75, 0.14], [0, 0, 1.42], INK.darkTimber)
      .box([2.1, 0.26, 2.65], [0, 0.5, 0], INK.sail, { fade: 0.1 })
      .box([2.16, 0.16, 1.75], [0, 0.68, 0.48], INK.teal)
      .box([2.18, 0.17, 0.26], [0, 0.69, -0.35], 0xf7ead0)
      .ball([0.95, 0.26, 0.55], [-0.5, 0.7, -1.0], 0xffffff, {}, 1)
      .ball([0.95, 0.26, 0.55], [0.52, 0.7, -1.0], 0xffffff, {}, 1),
  diningTable: () => {
    const table = new Sculpture().box([2.3, 0.1, 1.25], [0, 0.78, -0.2], INK.paleTimber, { grain: 0.06 });
    // The top's middle is at z = -0.2, so the legs at -0.7 and 0.3 stand half a metre to either
    // side of it.
    for (const x of [-1, 1])
      for (const z of [-0.7, 0.3]) table.box([0.12, 0.78, 0.12], [x, 0, z], INK.timber);
    table.box([0.6, 0.012, 1.27], [0, 0.88, -0.2], INK.coral);
    for (const x of [-0.65, 0.65])
      table
        .rod(0.19, 0.02, [x, 0.89, -0.05], 0xfaf6ec, {}, 12)
        .rod(0.07, 0.13, [x + 0.3, 0.89, -0.2], INK.teal, {}, 8);
    table.rod(0.17, 0.1, [0, 0.89, -0.35], INK.timber, {}, 9, 1.25);
    // The fruit lies on a circle of 0.08 around the bowl's middle at z = -0.35. A step of 1.6
    // radians is just over a quarter turn, so four of them spread around it: number 1 comes to x =
    // 0.08, z = -0.352.
    for (let fruit = 0; fruit < 4; fruit++)
      table.ball(
        [0.14, 0.14, 0.14],
        [Math.sin(fruit * 1.6) * 0.08, 0.96, -0.35 + Math.cos(fruit * 1.6) * 0.08],
        fruit % 2 ? 0xe5683f : 0xf2c14e,
        {},
        0,
      );
    return table;
  },
  chair: () => {
    const chair = new Sculpture().box([0.52, 0.07, 0.5], [0, 0.44, 0], INK.paleTimber);
    // The posts at +z are tall and carry the back rest, so whoever sits here faces -z.
    for (const x of [-0.21, 0.21])
      chair
        .box([0.06, 0.44, 0.06], [x, 0, -0.2], INK.timber)
        .box([0.06, 1.02, 0.06], [x, 0, 0.21], INK.timber);
    return chair
      .box([0.46, 0.2, 0.05], [0, 0.78, 0.22], INK.timber)
      .box([0.44, 0.05, 0.42], [0, 0.5, 0], INK.coral);
  },
  cupboard: () => {
    const cupboard = new Sculpture()
      .box([1.15, 2.1, 2.1], [0, 0, 0], INK.timber, { grain: 0.05 })
      .box([1.28, 0.12, 2.24], [0, 2.08, 0], INK.darkTimber);
    // The doors are on the +x side: the body ends at x = 0.575 and they reach 0.605. With z * 0.2
    // the knobs sit at -0.1 and 0.1, next to the gap between the doors.
    for (const z of [-0.5, 0.5])
      cupboard
        .box([0.05, 1.7, 0.9], [0.58, 0.2, z], INK.paleTimber)
        .ball([0.08, 0.08, 0.08], [0.64, 1.05, z * 0.2], INK.gold, {}, 0);
    return cupboard
      .rod(0.18, 0.3, [0.05, 2.2, 0.5], INK.teal, {}, 9, 0.7)
      .rod(0.14, 0.22, [0.1, 2.2, -0.1], INK.coral, {}, 9, 1.2);
  },
  sideTable: () =>
    new Sculpture()
      .rod(0.74, 0.08, [0, 0.62, 0], INK.paleTimber, {}, 14)
      .rod(0.1, 0.62, [0, 0, 0], INK.timber, {}, 8)
      .rod(0.36, 0.06, [0, 0, 0], INK.darkTimber, {}, 8)
      .with(lamp([-0.2, 0.72, -0.1], 1.1))
      .box([0.34, 0.06, 0.26], [0.25, 0.7, 0.15], INK.coral, { turn: [0, 0.5, 0] })
      .box([0.3, 0.05, 0.24], [0.25, 0.76, 0.15], INK.teal, { turn: [0, 0.2, 0] }),
  // No hole is cut into the stone. The dark box reaches z = 0.41 while the stone ends at 0.35, so
  // it shows as a black face in front, and the flames stand before it.
  hearth: () =>
    new Sculpture()
      .box([2.2, 1.3, 0.7], [0, 0, 0], INK.stone, { grain: 0.16 })
      .box([1.2, 0.85, 0.3], [0, 0.08, 0.26], 0x2c2422)
      .box([2.5, 0.14, 0.9], [0, 1.3, 0.04], INK.darkTimber)
      .box([1.5, 1.9, 0.55], [0, 1.44, -0.05], INK.stone, { grain: 0.14 })
      .cone(0.26, 0.55, [-0.12, 0.16, 0.36], 0xff9a3c, { glow: 1 }, 5)
      .cone(0.18, 0.4, [0.17, 0.16, 0.38], 0xffd15c, { glow: 1 }, 5)
      .rod(0.07, 0.8, [0.4, 0.14, 0.4], INK.darkTimber, { turn: [0, 0, PI / 2] }, 6)
      .rod(0.09, 0.28, [-0.75, 1.44, 0.1], INK.copper, {}, 8)
      .ball([0.3, 0.24, 0.24], [0.7, 1.44, 0.1], 0xf3b9a2, {}, 0),
  shelf: () => {
    const shelf = new Sculpture().box([1.15, 0.08, 2.1], [0, 0.1, 0], INK.timber);
    // The goods below take their heights from these boards: 0.8 + 0.07 gives 0.87, and 1.5 + 0.07
    // gives 1.57. The crates at 0.18 stand on the thicker bottom board, 0.1 + 0.08.
    for (const up of [0.1, 0.8, 1.5]) shelf.box([1.1, 0.07, 2.1], [0, up, 0], INK.timber);
    for (const z of [-1.02, 1.02]) shelf.box([1.1, 2.0, 0.08], [0, 0, z], INK.darkTimber);
    return shelf
      .with(crate([0, 0.18, -0.5], 0.55, INK.gold))
      .with(crate([0, 0.18, 0.4], 0.55))
      .with(barrel([0, 0.87, 0.1]))
      .rod(0.16, 0.34, [0, 0.87, -0.6], INK.coral, {}, 8)
      .rod(0.14, 0.28, [0, 1.57, 0.5], INK.teal, {}, 8);
  },
  stool: () =>
    new Sculpture()
      .rod(0.34, 0.08, [0, 0.5, 0], INK.paleTimber, {}, 10)
      .rod(0.09, 0.5, [0, 0, 0], INK.timber, {}, 7)
      .with(crate([0.55, 0, -0.2], 0.6, INK.leaf)),
  bay: () => {
    const bay = new Sculpture().box([2.3, 0.03, 1.8], [0, 0.02, 0], INK.thatch);
    // The border has the same foot as the floor but is 0.05 high instead of 0.03, so it stands out
    // 2 cm above it.
    for (const x of [-1.15, 1.15]) bay.box([0.09, 0.05, 1.8], [x, 0.02, 0], INK.coral);
    for (const z of [-0.9, 0.9]) bay.box([2.3, 0.05, 0.09], [0, 0.02, z], INK.coral);
    return bay
      .with(crate([0.5, 0.04, 0.1], 0.7))
      .box([1.1, 0.1, 0.22], [-0.4, 0.05, -0.2], INK.paleTimber, { turn: [0, 0.4, 0] });
  },
  stairs: () => {
    const stairs = new Sculpture();
    // Each step goes up 0.3 and back 0.3, which makes a slope of 45 degrees. The last one, step 6,
    // has its foot at 0.12 + 1.8 = 1.92 and its middle at z = -1.2, where the upper posts are.
    for (let step = 0; step < 7; step++)
      stairs
        .box([1.3, 0.14, 0.34], [0, 0.12 + step * 0.3, 0.6 - step * 0.3], INK.paleTimber)
        .box([1.24, 0.2, 0.06], [0, 0 + step * 0.3, 0.74 - step * 0.3], INK.timber);
    for (const x of [-0.68, 0.68]) {
      stairs
        .box([0.08, 1.1, 0.08], [x, 0.1, 0.72], INK.darkTimber)
        .box([0.08, 1.1, 0.08], [x, 2.0, -1.2], INK.darkTimber);
      // The handrail leans back by 45 degrees around its foot at the lower post. Its length of
      // 2.75 takes it up and back by about 1.94, to y = 3.1 and z = -1.2, which is the top of the
      // upper post. Change the slope or the number of steps, and length, turn and posts have to
      // change together.
      stairs.box([0.07, 2.75, 0.07], [x, 1.16, 0.74], INK.timber, { turn: [-0.785, 0, 0] });
    }
    return stairs;
  },
  /** An opening in the floor, with a rail around it and the first steps into the dark. */
  stairsDown: () => {
    const stairs = new Sculpture().box([1.5, 0.03, 1.5], [0, 0.01, 0], INK.darkTimber);
    const depths = [0xb98a5a, 0x8a6542, 0x5d442d, 0x36281c, 0x1a1410];
    // The depth is only drawn: five flat strips at one height, each 0.09 narrower and darker than
    // the one before, from 1.3 down to 0.94.
    for (const [step, ink] of depths.entries())
      stairs.box([1.3 - step * 0.09, 0.02, 0.24], [0, 0.035, 0.55 - step * 0.26], ink);
    for (const x of [-0.72, 0.72]) {
      for (const z of [-0.72, 0.72]) stairs.box([0.08, 0.85, 0.08], [x, 0, z], INK.darkTimber);
      stairs.box([0.07, 0.07, 1.5], [x, 0.82, 0], INK.timber);
    }
    // The rail closes the north side; the south stays open, since that is where the first step is.
    return stairs.box([1.5, 0.07, 0.07], [0, 0.82, -0.72], INK.timber);
  },
  /** Hangs on a wall behind it. */
  banner: () =>
    new Sculpture()
      .box([1, 0.07, 0.07], [0, 2.62, 0.05], INK.gold)
      .box([0.86, 1.5, 0.03], [0, 1.12, 0.05], INK.teal)
      .box([0.86, 0.1, 0.04], [0, 1.16, 0.05], INK.gold)
      .box([0.36, 0.36, 0.05], [0, 1.9, 0.05], INK.gold, { turn: [0, 0, PI / 4] }),
  candles: () => {
    const stand = new Sculpture()
      .rod(0.24, 0.05, [0, 0, 0], INK.iron, {}, 8)
      .rod(0.035, 1.5, [0, 0, 0], INK.iron, {}, 6);
    // The candles start 1 cm inside the crossbar, whose top is at 1.47, and the flames start where
    // they end, at 1.46 + 0.2 = 1.66.
    for (const x of [-0.22, 0, 0.22])
      stand
        .rod(0.04, 0.2, [x, 1.46, 0], 0xfaf3e4, {}, 6)
        .cone(0.04, 0.13, [x, 1.66, 0], 0xffc46b, { glow: 1 }, 5);
    return stand.box([0.55, 0.05, 0.06], [0, 1.42, 0], INK.iron);
  },
  // Two cones share a foot at 0.75 and one is turned upside down, so together they make a crystal
  // with a point at either end.
  mount: () =>
    new Sculpture()
      .rod(0.5, 0.5, [0, 0, 0], INK.stone, { grain: 0.14 }, 8, 0.85)
      .cone(0.2, 0.42, [0, 0.75, 0], 0xffcf6e, { glow: 0.9 }, 6)
      .cone(0.2, 0.3, [0, 0.75, 0], 0xffb04a, { glow: 0.9, turn: [PI, 0, 0] }, 6),
  /** Stone, with a ring that waits for the Compass. */
  pedestal: () => pedestal(0.5),
  calmPedestal: () => pedestal(0),
  // The three relays have one shape and differ in colours and glow; a glow of 0 leaves ball and
  // coil unlit.
  idleRelay: () => relay(INK.copper, 0x6f8587, 0),
  relay: () => relay(0x7fe3e0, 0x7fe3e0, 1),
  calmRelay: () => relay(INK.copper, INK.teal, 0),
  /** A slanted desk with the plan of a house. */
  planDesk: () => {
    const desk = new Sculpture();
    const slanted = { turn: [SLANT, 0, 0] } as const;
    for (const x of [-0.5, 0.5]) {
      desk
        .box([0.08, 0.82, 0.08], [x, 0, -0.2], INK.darkTimber)
        .box([0.08, 0.5, 0.08], [x, 0, 0.2], INK.darkTimber);
    }
    // Boxes turn around the middle of their foot.
    const lay = (width: number, depth: number, x: number, down: number, up: number, colour: number) =>
      desk.box(
        [width, 0.03, depth],
        [
          x,
          0.68 - down * Math.sin(SLANT) + up * Math.cos(SLANT),
          down * Math.cos(SLANT) + up * Math.sin(SLANT),
        ],
        colour,
        slanted,
      );
    lay(1.25, 0.78, 0, 0, 0, INK.timber);
    lay(1.1, 0.64, 0, 0, 0.03, INK.sail);
    // The sheet fills 0.03 to 0.06 above the board's underside. Lines that start at 0.045 are
    // rooted in it and stand out by 1.5 cm.
    for (const [width, depth, x, down] of PLAN_LINES) lay(width, depth, x, down, 0.045, INK.teal);
    lay(0.24, 0.16, 0.19, -0.1, 0.045, INK.coral);
    return desk;
  },
  compass: () =>
    new Sculpture()
      .rod(0.09, 1.05, [0, 0, 0], INK.timber, {}, 7)
      .rod(0.36, 0.13, [0, 1.05, 0], INK.gold, {}, 14)
      .rod(0.3, 0.02, [0, 1.18, 0], INK.sail, {}, 14)
      .box([0.06, 0.03, 0.46], [0, 1.2, 0], INK.coral, { turn: [0, 0.6, 0] }),

  LANTERN: () =>
    new Sculpture()
      .rod(0.2, 0.06, [0, 0, 0], INK.iron, {}, 8)
      .rod(0.04, 1.3, [0, 0, 0], INK.iron, {}, 6)
      .with(lamp([0, 1.25, 0], 1.2)),
  BENCH: () =>
    new Sculpture()
      .box([1.72, 0.09, 0.8], [0, 0.44, 0], INK.paleTimber)
      .box([0.14, 0.44, 0.7], [-0.7, 0, 0], INK.timber)
      .box([0.14, 0.44, 0.7], [0.7, 0, 0], INK.timber),
  FLOWERBOX: () => {
    const box = new Sculpture().box([1.05, 0.42, 0.75], [0, 0, 0], INK.timber);
    // Two rows of four. Bloom 5 is in the second row, at x = -0.36 + 0.24 = -0.12, and takes
    // colour 1, the same as bloom 1 behind it.
    for (let bloom = 0; bloom < 8; bloom++) {
      const x = -0.36 + (bloom % 4) * 0.24;
      const z = bloom < 4 ? -0.16 : 0.18;
      box
        .ball([0.26, 0.26, 0.26], [x, 0.4, z], INK.leaf, {}, 0)
        .ball([0.16, 0.13, 0.16], [x, 0.62, z], [0xf2857c, 0xf7d06a, 0xfaf3e4, 0xe8a8d8][bloom % 4]!, {}, 0);
    }
    return box;
  },
  PENNANT: () => new Sculpture().with(flag([-0.4, 0, 0], 1.9, INK.coral)),
  DESK: () =>
    new Sculpture()
      .box([1.85, 0.09, 1.25], [0, 0.78, 0], INK.paleTimber)
      .box([0.55, 0.78, 1.1], [-0.6, 0, 0], INK.timber)
      .box([0.1, 0.78, 1.1], [0.85, 0, 0], INK.timber)
      .box([0.6, 0.02, 0.45], [0.15, 0.87, 0.1], INK.sail, { turn: [0, 0.15, 0] })
      .with(lamp([-0.65, 0.87, -0.3])),
  TABLE: () =>
    new Sculpture()
      .box([1.4, 0.08, 1.25], [0, 0.68, 0], INK.paleTimber)
      .rod(0.13, 0.68, [0, 0, 0], INK.timber, {}, 8)
      .rod(0.1, 0.24, [0.2, 0.76, 0.1], INK.teal, {}, 8, 1.3),
  RUG: () => {
    // All four layers start at 0.015, and each is smaller and 4 mm higher than the last. With
    // equal heights their tops would lie in one plane and flicker.
    const rug = new Sculpture().box([2.2, 0.02, 1.85], [0, 0.015, 0], INK.coral);
    return rug
      .box([1.9, 0.024, 1.55], [0, 0.015, 0], 0xf0d9a8)
      .box([1.5, 0.028, 1.15], [0, 0.015, 0], INK.teal)
      .box([0.6, 0.032, 0.6], [0, 0.015, 0], darker(INK.gold, 1), { turn: [0, PI / 4, 0] });
  },
};

function pedestal(glow: number): Sculpture {
  // Every stone part starts 2 cm inside the one below, 0.14 under 0.16 and 0.92 under 0.94, so no
  // gap shows.
  return new Sculpture()
    .rod(0.46, 0.16, [0, 0, 0], INK.stone, { grain: 0.14 }, 8)
    .rod(0.32, 0.8, [0, 0.14, 0], INK.stone, { grain: 0.14 }, 8, 0.85)
    .rod(0.4, 0.1, [0, 0.92, 0], INK.stone, { grain: 0.1 }, 12)
    .ring(0.34, 0.035, [0, 1.03, 0], INK.gold, { turn: [PI / 2, 0, 0], glow }, 16);
}

/** A coil around a mast with a ball on top. Freshly attuned, it shines. */
function relay(wire: number, ball: number, glow: number): Sculpture {
  const coil = new Sculpture()
    .rod(0.42, 0.22, [0, 0, 0], INK.darkTimber, {}, 8)
    .rod(0.05, 1.25, [0, 0.2, 0], INK.iron, {}, 6);
  // Going up 0.25, a ring gets 0.06 narrower. The wire shines at 0.8 of the ball's glow, and not
  // at all when that is 0.
  for (const [radius, up] of [
    [0.3, 0.5],
    [0.24, 0.75],
    [0.18, 1],
  ] as const)
    coil.ring(radius, 0.04, [0, up, 0], wire, { turn: [PI / 2, 0, 0], glow: glow * 0.8 }, 16);
  // The mast ends at 0.2 + 1.25 = 1.45, hidden inside the ball.
  return coil.ball([0.3, 0.3, 0.3], [0, 1.35, 0], ball, { glow });
}
