/*
 * Builds the small things that stand outdoors, from mailbox to path, as a new sculpture on each
 * call. The table GARDEN at the end leads from a template id to its builder. Only mailbox and
 * wayboard read the structure they are given; the others look the same each time. Round
 * arrangements share one pattern: a loop index becomes an angle, whose sine gives x and whose
 * cosine gives z, so that angle 0 points south.
 */
import type { FrameStructure } from "../records";
import { PLANTS } from "../scenery/plants";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { darker, flag, INK, lamp, trough } from "./parts";

const { PI, sin, cos } = Math;

function mailbox({ hasUnread }: FrameStructure): Sculpture {
  // The round top starts at -0.375 and is laid forward by a quarter turn. Its length of 0.75 then
  // covers the box below exactly.
  const post = new Sculpture()
    .box([0.14, 1.4, 0.14], [0, -0.3, 0], INK.darkTimber)
    .box([0.5, 0.4, 0.75], [0, 1.08, 0], INK.coral)
    .rod(0.25, 0.75, [0, 1.48, -0.375], INK.coral, { turn: [PI / 2, 0, 0] }, 10)
    .box([0.32, 0.05, 0.04], [0, 1.38, 0.38], INK.iron)
    .box([0.62, 0.06, 0.9], [0, 1.03, 0], INK.darkTimber);
  // Upright with unread mail, otherwise laid down by 1.4, about 80 degrees. A missing hasUnread
  // counts as no mail.
  post.box([0.05, 0.42, 0.05], [0.29, 1.3, 0.1], INK.gold, { turn: [hasUnread ? 0 : 1.4, 0, 0] });
  if (hasUnread)
    post
      .box([0.05, 0.2, 0.3], [0.29, 1.62, 0.2], INK.gold, { glow: 0.7 })
      .box([0.4, 0.04, 0.28], [0, 1.72, 0], INK.sail, { turn: [0, 0.3, 0.1] });
  return post;
}

/**
 * The lamp hangs 0.46 beside the pole. The hood and the diffuser in fittings.ts use the same
 * offset, so move them together.
 */
const lantern = (): Sculpture =>
  new Sculpture()
    .rod(0.26, 0.4, [0, -0.2, 0], INK.stone, { grain: 0.2 }, 8)
    .box([0.12, 2.3, 0.12], [0, 0.1, 0], INK.darkTimber)
    .box([0.62, 0.09, 0.09], [0.24, 2.3, 0], INK.darkTimber)
    .with(lamp([0.46, 1.82, 0], 1.35));

function bench(): Sculpture {
  const seat = new Sculpture();
  for (const x of [-1.3, 1.3])
    seat
      .box([0.14, 0.5, 0.6], [x, -0.06, 0], INK.darkTimber)
      .box([0.12, 0.65, 0.1], [x, 0.45, -0.3], INK.darkTimber, { turn: [-0.15, 0, 0] });
  for (const z of [-0.18, 0.04, 0.26])
    seat.box([3.0, 0.07, 0.19], [0, 0.44, z], INK.paleTimber, { grain: 0.16 });
  // The higher plank sits a little further back, at -0.402 against -0.387, and shares the lean of
  // the posts behind it.
  for (const up of [0.62, 0.86])
    seat.box([3.0, 0.17, 0.06], [0, up, -0.35 - up * 0.06], INK.paleTimber, {
      grain: 0.16,
      turn: [-0.15, 0, 0],
    });
  return seat.box([0.5, 0.14, 0.42], [0.95, 0.5, 0.02], INK.coral, { turn: [0, 0.2, 0] });
}

function pond(): Sculpture {
  const pool = new Sculpture();
  // The paler disc ends at 0.15, just 0.01 above the larger one, and would vanish inside it if set
  // lower.
  pool
    .rod(1.72, 0.1, [0, 0.04, 0], 0x4fa5b5, { grain: 0.06 }, 16)
    .rod(1.3, 0.02, [0.1, 0.13, 0], 0x6cc3c6, { grain: 0.1 }, 12);
  // Sizes run 0.5, 0.63, 0.76 and begin again. As 15 is a multiple of three, the sequence also
  // closes where the ring does.
  for (let stone = 0; stone < 15; stone++) {
    const angle = (stone / 15) * PI * 2;
    const size = 0.5 + (stone % 3) * 0.13;
    pool.ball(
      [size, size * 0.75, size],
      [sin(angle) * 1.72, -0.14, cos(angle) * 1.72],
      stone % 2 ? INK.stone : INK.darkStone,
      { rough: 0.25 },
      0,
    );
  }
  // The exclamation marks only quiet the compiler: if PLANTS lost one of these names, the call
  // would throw.
  return pool
    .with(PLANTS.lilypad!(), [0.45, 0.12, 0.3], 0, 0.7)
    .with(PLANTS.reed!(), [-1.1, 0.05, -0.9], 0, 0.75)
    .ball([0.3, 0.08, 0.12], [-0.4, 0.14, 0.5], INK.coral, {}, 0);
}

function telescope(): Sculpture {
  const made = new Sculpture();
  // Feet stand 0.48 out and lean inwards by 0.36. Over a length of 1.35 that carries the tips
  // about 0.48 back, so they meet inside the golden ball. Change length, lean or distance and they
  // miss it.
  for (let leg = 0; leg < 3; leg++) {
    const angle = (leg / 3) * PI * 2;
    made.rod(
      0.045,
      1.35,
      [sin(angle) * 0.48, -0.05, cos(angle) * 0.48],
      INK.darkTimber,
      { turn: [-cos(angle) * 0.36, 0, sin(angle) * 0.36] },
      5,
    );
  }
  // Tube, front rim and eyepiece share the turn of 0.95, and their starting points lie close to
  // one line. Turning the tube means moving and turning all three.
  return made
    .ball([0.24, 0.24, 0.24], [0, 1.16, 0], INK.gold)
    .rod(0.13, 1.15, [0, 1.05, -0.42], INK.copper, { turn: [0.95, 0, 0] }, 10, 1.25)
    .rod(0.18, 0.12, [0, 1.68, 0.48], INK.gold, { turn: [0.95, 0, 0] }, 10)
    .rod(0.08, 0.22, [0, 0.94, -0.58], INK.gold, { turn: [0.95, 0, 0] }, 8);
}

function lens(): Sculpture {
  // A ball is placed by its underside and a ring by its middle: 0.89 plus half of 1.12 is 1.45, so
  // the glass sits centred in both rings.
  return new Sculpture()
    .rod(0.6, 0.5, [0, -0.2, 0], INK.stone, { grain: 0.16 }, 8, 0.8)
    .rod(0.09, 0.55, [0, 0.3, 0], INK.gold, {}, 8)
    .ring(0.62, 0.08, [0, 1.45, 0], INK.gold, { turn: [0, 0.3, 0] }, 18)
    .ball([1.12, 1.12, 0.24], [0, 0.89, 0], 0xb6f0ee, { glow: 0.8, turn: [0, 0.3, 0] }, 3)
    .ring(0.8, 0.04, [0, 1.45, 0], INK.copper, { turn: [0, 1.2, 0] }, 18);
}

function nest(): Sculpture {
  const pole = new Sculpture().rod(0.13, 1.9, [0, -0.3, 0], INK.darkTimber, { turn: [0, 0, 0.04] }, 6);
  // A twig starts 0.3 back along its own direction from a point on the circle, and is laid nearly
  // flat by -1.45. So it crosses the circle there instead of pointing outwards. The remainder by
  // three spreads the twigs over three layers.
  for (let twig = 0; twig < 14; twig++) {
    const angle = (twig / 14) * PI * 2;
    pole.rod(
      0.05,
      0.8,
      [sin(angle) * 0.42 - cos(angle) * 0.3, 1.55 + (twig % 3) * 0.1, cos(angle) * 0.42 + sin(angle) * 0.3],
      twig % 2 ? INK.thatch : INK.timber,
      { turn: [0, angle, -1.45] },
      4,
    );
  }
  // Fills the hole that the ring of twigs leaves beneath the eggs.
  pole.rod(0.42, 0.14, [0, 1.5, 0], INK.thatch, {}, 9);
  const eggs: readonly (readonly [number, number])[] = [
    [-0.15, 0],
    [0.15, 0.08],
    [0, -0.16],
  ];
  for (const [x, z] of eggs) pole.ball([0.26, 0.36, 0.26], [x, 1.66, z], INK.lamp, { glow: 1 });
  return pole;
}

function skyflower(): Sculpture {
  const flower = new Sculpture().rod(
    0.07,
    1.7,
    [0, -0.1, 0],
    0x5c9a78,
    { sway: 0.15, turn: [0.06, 0, 0] },
    6,
  );
  // The stem leans by 0.06, which carries its tip about 0.1 southwards. Petals and heart are
  // therefore centred on z 0.1 and not on 0.
  for (let petal = 0; petal < 8; petal++) {
    const angle = (petal / 8) * PI * 2;
    const at: Triple = [sin(angle) * 0.33, 1.62, 0.1 + cos(angle) * 0.33];
    flower.ball(
      [0.26, 0.1, 0.62],
      at,
      petal % 2 ? 0x9fc4ff : 0xbfd8ff,
      { glow: 0.45, sway: 0, turn: [-0.4, angle, 0] },
      0,
    );
  }
  flower.ball([0.3, 0.26, 0.3], [0, 1.62, 0.1], 0xfff0b0, { glow: 1 });
  for (const angle of [0.4, 2.2, 4.1])
    flower.ball(
      [0.18, 0.05, 0.62],
      [sin(angle) * 0.3, 0.35, cos(angle) * 0.3],
      0x6fae86,
      { turn: [-0.5, angle, 0] },
      0,
    );
  return flower;
}

function wayboard(structure: FrameStructure): Sculpture {
  // Without any fittings both names are undefined, which gives a board of pale timber and no roof.
  const { signColour, canopy } = structure.wayboardFittings ?? {};
  // Drops the leading sign and reads the rest as hexadecimal: "#81a49a" becomes 0x81a49a.
  const sign = signColour ? Number.parseInt(signColour.slice(1), 16) : INK.paleTimber;
  const board = new Sculpture();
  for (const x of [-0.6, 0.6]) board.box([0.12, 2.1, 0.12], [x, -0.3, 0], INK.darkTimber);
  board
    .box([1.5, 0.85, 0.09], [0, 0.85, 0.04], sign)
    .box([1.2, 0.07, 0.05], [0, 1.42, 0.1], INK.darkTimber)
    .box([0.9, 0.07, 0.05], [0, 1.22, 0.1], INK.darkTimber);
  board
    .box([0.3, 0.34, 0.03], [-0.42, 0.9, 0.1], INK.sail, { turn: [0, 0, 0.08] })
    .box([0.26, 0.28, 0.03], [0.3, 0.92, 0.1], INK.gold, { turn: [0, 0, -0.1] });
  const cover = canopy?.colour ? Number.parseInt(canopy.colour.slice(1), 16) : INK.tile;
  // The canopy itself decides whether there is a roof; its colour is optional and falls back to
  // tile. The two halves lean away from each other, the northern one in a darker shade.
  if (canopy)
    for (const side of [-1, 1])
      board.box([1.9, 0.07, 0.62], [0, 1.86, side * 0.25], side > 0 ? cover : darker(cover, 0.85), {
        turn: [side * 0.55, 0, 0],
      });
  return board;
}

function stonePath(): Sculpture {
  const path = new Sculpture();
  // East, south and diameter of a stone. The small fifth one fills the gap between the other four.
  const flags: readonly (readonly [number, number, number])[] = [
    [-0.5, -0.55, 1],
    [0.48, -0.5, 0.92],
    [-0.48, 0.46, 0.9],
    [0.5, 0.5, 1.02],
    [0, 0, 0.5],
  ];
  for (const [index, [x, z, size]] of flags.entries()) {
    // The index serves as an angle in radians, so no two stones show their corners alike. Their
    // tops lie at 0.07, level with those of timberPath.
    path.rod(
      size * 0.5,
      0.32,
      [x, -0.25, z],
      index % 2 ? INK.stone : 0xc4bbab,
      { turn: [0, index, 0], grain: 0.1 },
      7,
      0.94,
    );
  }
  return path;
}

function timberPath(): Sculpture {
  const path = new Sculpture();
  // Planks of 0.29 every 0.33 leave gaps of 0.04, and every second one is shifted by 0.05 for an
  // uneven edge.
  for (let plank = 0; plank < 6; plank++)
    path.box(
      [1.92, 0.3, 0.29],
      [(plank % 2) * 0.05, -0.23, -0.83 + plank * 0.33],
      plank % 2 ? INK.paleTimber : INK.timber,
      { grain: 0.16 },
    );
  return path;
}

/**
 * The keys are plain strings, so the compiler does not notice a missing template, and looking one
 * up gives undefined.
 */
export const GARDEN: Record<string, (structure: FrameStructure) => Sculpture> = {
  MAILBOX: mailbox,
  LANTERN: lantern,
  BENCH: bench,
  FLOWERBOX: () =>
    new Sculpture()
      .with(trough([0, 0, -0.3], 1.5))
      .with(trough([0, 0, 0.3], 1.5))
      .box([1.7, 0.12, 1.1], [0, -0.08, 0], INK.darkTimber),
  PENNANT: () =>
    new Sculpture()
      .rod(0.24, 0.3, [0, -0.15, 0], INK.stone, {}, 7)
      .with(flag([0, 0, 0], 3.1, INK.coral))
      .ball([0.16, 0.16, 0.16], [0, 3.05, 0], INK.gold, {}, 0),
  POND: pond,
  TELESCOPE: telescope,
  OBSERVATORY_LENS: lens,
  LANTERN_NEST: nest,
  SKYFLOWER: skyflower,
  WAYBOARD: wayboard,
  STONE_PATH: stonePath,
  TIMBER_PATH: timberPath,
};
