/*
 * Builds the models for cave decor out of simple solids and keeps them for reuse. A Decor tuple
 * enters at sculptureOf, its kind chooses a function from MAKERS, and its shades become that
 * function's arguments by position. Heights, offsets and sizes come from loop counters rather than
 * from random numbers, so the same tuple gives the same shape each time. The finished Sculpture is
 * kept under the tuple and shared by all who ask for it.
 */
import { INK } from "../../buildings/parts";
import { blade } from "../../scenery/plants";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import type { Decor, DecorKind } from "./decor";

/**
 * What decorates caves. Along walls it has its back to the rock at z = 0 and reaches half a metre into the way; in
 * halls it lies flat on the floor around the middle, for people walk over it.
 */

const { PI, sin, cos } = Math;
/**
 * A quarter turn in radians. About z it lays an upright rod along the wall, about x it points the
 * rod out of the rock or lays a ring flat.
 */
const LYING = PI / 2;

function dripstones(colour: number): Sculpture {
  const row = new Sculpture();
  for (let stone = 0; stone < 5; stone++) {
    // Since 7 and 5 share no factor, each of the five heights comes once, out of order: 0.4, 0.78,
    // 1.16, 0.59, 0.97.
    const tall = 0.4 + ((stone * 7) % 5) * 0.19;
    row.cone(0.13 + tall * 0.08, tall, [(stone - 2) * 0.34, 0, 0.15 + (stone % 2) * 0.16], colour, {}, 7);
  }
  return row;
}

function columns(...shades: readonly number[]): Sculpture {
  const organ = new Sculpture();
  for (let pipe = 0; pipe < 7; pipe++) {
    // The same trick with 5 and 7 gives seven different heights from 0.35 to 1.55, with no
    // neighbours in a plain staircase.
    const tall = 0.35 + ((pipe * 5) % 7) * 0.2;
    const at: Triple = [(pipe - 3) * 0.27, 0, 0.06 + (pipe % 2) * 0.2];
    // The shades repeat along the row, so two or three both work. At least one is needed: with
    // none, the remainder is NaN and the colour undefined.
    organ.rod(0.17, tall, at, shades[pipe % shades.length]!, { fade: 0.2, grain: 0.06 }, 6);
  }
  return organ;
}

/** A crack in which the rock still glows. */
function embers(): Sculpture {
  const crack = new Sculpture();
  for (let part = 0; part < 6; part++) {
    // Turn and depth alternate together, which joins the short pieces into a zigzag instead of a
    // straight bar.
    const turn: Triple = [0, part % 2 ? 0.7 : -0.5, 0];
    crack.box([0.4, 0.03, 0.09], [(part - 2.5) * 0.3, 0, 0.35 + (part % 2) * 0.1], 0xff7a2e, {
      glow: 1,
      turn,
      grain: 0,
    });
  }
  return crack;
}

/** It runs down the rock into a basin. */
function spring(colour: number): Sculpture {
  const fall = new Sculpture()
    .box([0.55, 0.72, 0.08], [0, 0, 0.06], colour, { glow: 0.1, turn: [-0.16, 0, 0] })
    .box([0.2, 0.74, 0.08], [0.08, 0, 0.1], 0xe9fbff, { glow: 0.2, turn: [-0.16, 0, 0] })
    .rod(0.55, 0.04, [0, 0, 0.36], colour, { glow: 0.1 }, 10);
  for (let drop = 0; drop < 5; drop++)
    fall.ball([0.2, 0.12, 0.16], [(drop - 2) * 0.15, 0.02, 0.2], 0xf2fdff, { glow: 0.2 }, 0);
  return fall;
}

/** Of a whale: one walks past its ribs. */
function bones(): Sculpture {
  const whale = new Sculpture();
  // The sine makes the middle ribs widest: the radii are about 0.5, 0.64, 0.7, 0.64 and 0.49.
  for (let rib = 0; rib < 5; rib++)
    whale.ring(0.5 + sin(rib * 0.8) * 0.2, 0.05, [(rib - 2) * 0.32, 0, 0.1], 0xf0e8d4, {
      turn: [0, LYING - 0.2, 0],
    });
  return whale
    .rod(0.07, 1.5, [0.75, 0.62, 0.1], 0xe4dac2, { turn: [0, 0, LYING] }, 6)
    .ball([0.5, 0.4, 0.45], [-0.85, 0, 0.3], 0xf0e8d4, { rough: 0.12 });
}

/** Painted on a smooth stone long ago: a sun, a boat and a fish. */
function painting(stone: number, ink: number): Sculpture {
  const lean: Triple = [-0.22, 0, 0];
  // This refers to slab before its declaration, which works only because the first call comes
  // after slab has been set.
  const stroke = (size: Triple, at: Triple, turn = 0) =>
    slab.box(size, at, ink, { glow: 0.45, turn: [-0.22, 0, turn], grain: 0 });
  const slab = new Sculpture().box([1.5, 1.15, 0.14], [0, 0, 0.28], stone, { turn: lean, grain: 0.05 });
  slab.ring(0.16, 0.03, [-0.45, 0.84, 0.18], ink, { turn: lean, glow: 0.45 }, 12);
  // The slab leans back, so the higher a stroke is, the smaller its z must be to stay on the face:
  // 0.31 at height 0.24, 0.25 at 0.5, 0.2 at 0.72. A stroke moved up without this would float in
  // front.
  stroke([0.5, 0.07, 0.04], [0.22, 0.5, 0.25]);
  stroke([0.05, 0.34, 0.04], [0.22, 0.55, 0.24]);
  stroke([0.26, 0.05, 0.04], [0.32, 0.72, 0.2], 0.7);
  stroke([0.36, 0.1, 0.04], [-0.32, 0.24, 0.31]);
  stroke([0.14, 0.05, 0.04], [-0.54, 0.22, 0.31], 0.8);
  return slab;
}

/** Somebody from far away, cut in stone, who holds a light for others. */
const wayfarer = (stone: number, light: number): Sculpture =>
  new Sculpture()
    .rod(0.42, 0.2, [0, 0, 0.4], stone, { grain: 0.1 }, 8)
    .rod(0.3, 0.85, [0, 0.2, 0.4], stone, { fade: 0.2 }, 7, 0.62)
    .ball([0.34, 0.38, 0.34], [0, 1.0, 0.4], stone, { fade: 0.1 })
    .rod(0.05, 0.4, [0.2, 0.72, 0.45], stone, { turn: [0.9, 0, -0.3] }, 5)
    .ball([0.22, 0.26, 0.22], [0.3, 0.86, 0.72], light, { glow: 1 }, 1);

/** The wind that comes through the cave plays on them. */
function chimes(): Sculpture {
  const frame = new Sculpture().box([1.4, 0.07, 0.07], [0, 1.15, 0.2], INK.darkTimber);
  for (const x of [-0.66, 0.66]) frame.rod(0.05, 1.2, [x, 0, 0.2], INK.darkTimber, {}, 5);
  for (let pipe = 0; pipe < 6; pipe++) {
    const long = 0.35 + pipe * 0.08;
    // Subtracting the length puts all the tops at 1.08, so the pipes hang level and differ only at
    // their lower ends.
    frame.rod(0.04, long, [-0.45 + pipe * 0.18, 1.08 - long, 0.2], INK.copper, { sway: 0.4, glow: 0 }, 5);
  }
  return frame;
}

function pennants(): Sculpture {
  const line = new Sculpture().rod(0.02, 1.7, [0.85, 0.95, 0.12], INK.rope, { turn: [0, 0, LYING] }, 4);
  [0xe4694f, 0xf4ead4, 0x4f8f92, 0xeabf5c, 0x8f7fc0].forEach((colour, index) => {
    const x = (index - 2) * 0.33;
    const [left, right, tip]: Triple[] = [
      [x - 0.13, 0.95, 0.14],
      [x + 0.13, 0.95, 0.14],
      [x, 0.55, 0.2],
    ] as [Triple, Triple, Triple];
    // Left, tip, right runs counter-clockwise as seen from the way, so the front of the cloth
    // faces the people and not the rock.
    line.sheet([left!, tip!, right!], colour, { sway: 0.3 });
  });
  return line;
}

/** The end of an old drain, walled up with bricks. */
function culvert(): Sculpture {
  const drain = new Sculpture()
    .rod(0.5, 0.1, [0, 0.02, 0.1], 0x1d2422, { turn: [LYING, 0, 0] }, 14)
    .box([0.5, 0.03, 0.6], [0, 0, 0.4], 0x6fae8c, { glow: 0.3 });
  for (let brick = 0; brick < 9; brick++) {
    // Dividing by 8 for nine bricks puts the first and last at exactly a quarter turn to either
    // side and brick 4 at the crown. Each is turned by the negative angle to point outwards.
    const angle = (brick / 8 - 0.5) * PI;
    drain.box([0.2, 0.22, 0.26], [sin(angle) * 0.62, cos(angle) * 0.62 - 0.08, 0.16], 0xa8765a, {
      turn: [0, 0, -angle],
      grain: 0.3,
    });
  }
  return drain;
}

// In the middle of halls

function rim(floor: Sculpture, radius: number, colour: number): Sculpture {
  for (let stone = 0; stone < 11; stone++) {
    // Eleven steps of 0.571 make 6.281, almost a full circle. Another number of stones needs
    // another step, or the rim gapes or overlaps.
    const angle = stone * 0.571;
    const size = 0.24 + (stone % 3) * 0.08;
    const at: Triple = [sin(angle) * radius, -0.04, cos(angle) * radius];
    floor.ball([size, 0.16, size], at, colour, { rough: 0.2 }, 0);
  }
  return floor;
}

const pool = (water: number, stone: number): Sculpture =>
  rim(
    new Sculpture()
      .rod(1.35, 0.015, [0, 0, 0], water, { glow: 0.1, grain: 0 }, 13)
      .rod(0.8, 0.02, [0.15, 0, -0.1], water, { glow: 0.35, grain: 0 }, 11),
    1.35,
    stone,
  );

/** Daylight falls in through a hole high above, and grass grows there. */
function sunlight(): Sculpture {
  const glade = new Sculpture()
    .rod(1.6, 0.012, [0, 0, 0], 0x86a05c, { glow: 0.1, grain: 0 }, 14)
    .rod(1.1, 0.02, [0.1, 0, 0.1], 0xb4c47a, { glow: 0.2, grain: 0 }, 12);
  for (let tuft = 0; tuft < 16; tuft++) {
    const angle = tuft * 2.4;
    // Steps of 2.4 radians, close to the golden angle, with a distance that grows by the square
    // root, spread the tufts evenly. The last stands 1.39 out, still on the disc of 1.6.
    const out = 0.36 * Math.sqrt(tuft);
    const at: Triple = [sin(angle) * out, 0, cos(angle) * out];
    blade(glade, at, angle, 0.22, 0.1, 0.1, 0x8fc05a);
  }
  return glade;
}

/** A compass rose, laid of coloured stones. */
function rose(dark: number, light: number): Sculpture {
  const floor = new Sculpture()
    .rod(1.5, 0.012, [0, 0, 0], dark, { grain: 0 }, 18)
    .ring(1.4, 0.03, [0, 0.01, 0], light, { turn: [LYING, 0, 0], glow: 0.3 }, 24);
  for (let ray = 0; ray < 8; ray++) {
    const angle = (ray / 8) * PI * 2;
    const long = ray % 2 ? 0.75 : 1.3;
    const corner = (turn: number, out: number): Triple => [
      sin(angle + turn) * out,
      0.025,
      cos(angle + turn) * out,
    ];
    // Each ray is two halves that meet along its middle line, one light and one teal. Their
    // corners are listed so that both face upwards; swapping two would turn one half to the floor.
    floor.sheet([corner(-0.6, 0.25), corner(0, long), corner(0, 0.02)], light, { glow: 0.35 });
    floor.sheet([corner(0, 0.02), corner(0, long), corner(0.6, 0.25)], INK.teal, { glow: 0.2 });
  }
  return floor;
}

/** Crust over what still glows. */
function lava(): Sculpture {
  const lake = new Sculpture().rod(1.45, 0.012, [0, 0, 0], 0xff6a24, { glow: 1, grain: 0 }, 13);
  for (let plate = 0; plate < 12; plate++) {
    // The plates spread as the tufts of grass do, from the middle to about 1.33, and the glow
    // shows through the gaps.
    const [angle, out] = [plate * 2.4, 0.4 * Math.sqrt(plate)];
    lake.rod(0.3, 0.03, [sin(angle) * out, 0, cos(angle) * out], 0x3a2a2c, { turn: [0, angle, 0] }, 6);
  }
  return lake;
}

/** Tiny lights in dark water, like the sky at night. */
function stars(water: number, ...lights: readonly number[]): Sculpture {
  const sky = new Sculpture().rod(1.5, 0.012, [0, 0, 0], water, { glow: 0.1, grain: 0 }, 14);
  for (let star = 0; star < 26; star++) {
    const [angle, out] = [star * 2.4, 0.28 * Math.sqrt(star)];
    // Every fifth star is a large one, beginning with the middle: six of the 26.
    const size = star % 5 ? 0.06 : 0.13;
    const at: Triple = [sin(angle) * out, 0.01, cos(angle) * out];
    sky.ball([size, 0.03, size], at, lights[star % lights.length]!, { glow: 1 }, 0);
  }
  return sky;
}

/**
 * The type demands a maker for each DecorKind, but doesn't check how many shades a kind needs. A
 * tuple with too few passes undefined as a colour.
 */
const MAKERS: Readonly<Record<DecorKind, (...shades: number[]) => Sculpture>> = {
  bones,
  chimes,
  columns,
  culvert,
  dripstones,
  embers,
  lava,
  painting,
  pennants,
  pool,
  rose,
  spring,
  stars,
  sunlight,
  wayfarer,
};

/**
 * The key is the tuple itself, not its contents. Tuples from the decor table hit again, while two
 * equal ones, such as the ["bones"] of two caves, are built separately. Fresh tuples on each call
 * would make this grow, for nothing is removed.
 */
const made = new Map<Decor, Sculpture>();

/**
 * Callers share what they get, so they must not add to it or dispose of it as their own.
 */
export function sculptureOf(decor: Decor): Sculpture {
  const [kind, ...shades] = decor;
  const sculpture = made.get(decor) ?? MAKERS[kind](...shades);
  made.set(decor, sculpture);
  return sculpture;
}
