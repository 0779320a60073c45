/*
 * Builds the small pieces that buildings share out of coloured primitives, in metres. Some
 * functions draw straight into the house they are given, others return a fresh Sculpture that the
 * caller places. A box is placed by the middle of its underside, and hung or ringed pieces take
 * local +z as outwards, so a piece's position and turn should come from the same angle. Nothing is
 * cut out: windows and doors are thin layers laid on the wall.
 */
import { type Finish, Sculpture, type Triple } from "../shapes/Sculpture";
import { DOOR_FOUNDATION_M } from "./floors";

const { PI, sin, cos } = Math;

/** One paint box for everything that is built. */
export const INK = {
  timber: 0xa5744b,
  darkTimber: 0x6f4c35,
  paleTimber: 0xcfa676,
  lime: 0xf4ead4,
  plaster: 0xe9d3ae,
  stone: 0xb1a898,
  darkStone: 0x8a8378,
  slate: 0x5f7485,
  tile: 0xc8664a,
  thatch: 0xd6b268,
  teal: 0x4f8f92,
  sail: 0xf7efdc,
  coral: 0xe4694f,
  gold: 0xeabf5c,
  iron: 0x4a4e55,
  copper: 0x6fae9b,
  glass: 0xa9dbe0,
  lamp: 0xffd489,
  leaf: 0x6f9f4a,
  soil: 0x7b573c,
  rope: 0xd9b679,
};

/** Walls on a stone foot. The foot reaches into the ground, so that a slope leaves no gap. */
export function walls(house: Sculpture, size: Triple, colour: number, foot = INK.stone, up = 0): void {
  const [width, height, depth] = size;
  const deep = DOOR_FOUNDATION_M + 0.15;
  // Only a ground storey gets a foot; a storey with `up` above 0 stands on the one below. The foot
  // ends at 0.35 and the wall starts at 0.3, so they overlap and show no seam.
  if (up === 0) house.box([width + 0.24, deep + 0.35, depth + 0.24], [0, -deep, 0], foot, { grain: 0.14 });
  house.box([width, height, depth], [0, up + 0.3, 0], colour, { fade: 0.14 });
}

/** Upright beams at the corners and a beam below the roof. */
export function frame(house: Sculpture, [width, height, depth]: Triple, colour: number, up = 0): void {
  // Posts start at `up` + 0.3 like the walls, so pass the same size and `up` to both functions.
  // Being centred on the wall's edge, half of each post stands out.
  for (const x of [-1, 1]) {
    for (const z of [-1, 1])
      house.box([0.24, height, 0.24], [(x * width) / 2, up + 0.3, (z * depth) / 2], colour);
  }
  for (const z of [-1, 1])
    house.box([width + 0.1, 0.2, 0.16], [0, up + height + 0.12, (z * depth) / 2], colour);
  for (const x of [-1, 1])
    house.box([0.16, 0.2, depth + 0.1], [(x * width) / 2, up + height + 0.12, 0], colour);
}

/** A saddle roof in courses, its ridge along x, standing over the walls by `over`. */
export function saddle(
  house: Sculpture,
  [width, height, depth]: Triple,
  up: number,
  colour: number,
  trim = INK.darkTimber,
  over = 0.5,
): void {
  const wide = width + over * 2;
  const half = depth / 2 + over;
  // The slope goes on past the wall by `over`, so the whole roof is taller than its gable. With
  // height 1.2, depth 2.6, `over` 0.2 and `up` 3.1, `half` is 1.5, `rise` about 1.385 and `foot`
  // about 2.915: the eaves hang below `up`, while the slope still crosses the wall line at exactly
  // 3.1.
  const rise = height * (1 + over / (depth / 2));
  const foot = up + height - rise;
  const courses = 4;
  const slope = Math.atan2(rise, half);
  const run = Math.hypot(rise, half) / courses;
  // Slightly smaller than the roof, so that the plaster stays under the boards.
  house.gable([width, height - 0.14, depth - 0.1], [0, up, 0], INK.plaster);
  for (const side of [-1, 1]) {
    for (let course = 0; course < courses; course++) {
      const part = (course + 0.5) / courses;
      // `part` runs from the eaves (0) to the ridge (1): height grows with it while the distance
      // from the middle shrinks.
      const at: Triple = [0, foot + rise * part - 0.04, side * half * (1 - part)];
      const shade = course % 2 ? colour : darker(colour, 0.93);
      // The factor 1.13 makes neighbouring courses overlap; at 1 the tilted boards would only just
      // meet.
      house.box([wide, 0.16, run * 1.13], at, shade, { turn: [side * slope, 0, 0], grain: 0.07 });
    }
    for (const end of [-1, 1]) {
      const at: Triple = [(end * wide) / 2, foot + rise / 2 - 0.02, (side * half) / 2];
      house.box([0.14, 0.22, run * courses + 0.1], at, trim, { turn: [side * slope, 0, 0] });
    }
  }
  house.box([wide + 0.1, 0.16, 0.3], [0, up + height + 0.02, 0], trim);
}

/**
 * A share above 1 lightens, as the door's panel does with 1.14. The cap at 255 keeps a channel
 * from spilling into its neighbour: 0xf4ead4 at 1.14 gives 0xfffff2.
 */
export function darker(colour: number, share: number): number {
  const part = (shift: number) => Math.min(255, Math.round(((colour >> shift) & 255) * share)) << shift;
  return part(16) | part(8) | part(0);
}

/** Looks south; hang it on another wall by turning it. */
export function casement(
  trim: number,
  width = 0.9,
  height = 1,
  shutters = true,
  glass: Finish = { glow: 0.85, grain: 0.04 },
): Sculpture {
  // Frame, glass and bars reach further out in turn (0.07, 0.10, 0.125); at equal depth their
  // faces would flicker.
  const pane = new Sculpture();
  pane.box([width + 0.2, height + 0.2, 0.1], [0, -0.1, 0.02], trim);
  pane.box([width, height, 0.06], [0, 0, 0.07], 0xffd98f, glass);
  pane.box([0.06, height, 0.05], [0, 0, 0.1], trim).box([width, 0.06, 0.05], [0, height / 2, 0.1], trim);
  if (!shutters) return pane;
  for (const side of [-1, 1])
    pane.box([0.3, height + 0.06, 0.07], [side * (width / 2 + 0.28), -0.03, 0.05], trim);
  return pane;
}

export function door(colour: number, width = 1.1, height = 2): Sculpture {
  // The origin is the threshold. The step tops lie at -0.32, -0.62 and -0.92, each 0.2 further
  // out.
  const entry = new Sculpture();
  // Where the ground falls away one climbs to it; on level ground these steps lie in the earth.
  for (const step of [1, 2, 3])
    entry.box([width + 0.5, 0.5, 0.2], [0, -0.52 - step * 0.3, 0.65 + step * 0.2], INK.darkStone);
  return entry
    .box([width + 0.3, height + 0.16, 0.12], [0, 0, 0.02], INK.darkTimber)
    .box([width, height, 0.1], [0, 0, 0.07], colour)
    .box([width * 0.7, height * 0.34, 0.05], [0, height * 0.54, 0.12], darker(colour, 1.14))
    .ball([0.11, 0.11, 0.11], [width * 0.34, height * 0.46, 0.14], INK.gold, {}, 0)
    .box([width + 0.5, 0.18, 0.7], [0, -0.2, 0.4], INK.darkStone);
}

export function chimney(house: Sculpture, at: Triple, height: number, colour = INK.stone): void {
  house.box([0.75, height, 0.75], at, colour, { grain: 0.16 });
  house.box([0.95, 0.2, 0.95], [at[0], at[1] + height, at[2]], darker(colour, 0.85));
  house.rod(0.2, 0.35, [at[0], at[1] + height + 0.2, at[2]], INK.tile, {}, 7);
}

export function barrel(at: Triple, colour = INK.timber): Sculpture {
  return new Sculpture()
    .rod(0.3, 0.8, at, colour, { grain: 0.16 }, 8)
    .rod(0.32, 0.07, [at[0], at[1] + 0.15, at[2]], INK.iron, {}, 8)
    .rod(0.32, 0.07, [at[0], at[1] + 0.58, at[2]], INK.iron, {}, 8);
}

export function crate(at: Triple, size = 0.65, fill?: number): Sculpture {
  const box = new Sculpture().box([size, size * 0.8, size], at, INK.paleTimber, { grain: 0.18 });
  // Compared with undefined, because 0 is a valid colour (black).
  if (fill === undefined) return box;
  for (let item = 0; item < 6; item++) {
    // Two rows of three: item 4 gets column 1, the middle, and the second row.
    const x = at[0] + ((item % 3) - 1) * size * 0.28;
    const z = at[2] + (item < 3 ? -0.2 : 0.2) * size;
    box.ball([size * 0.32, size * 0.3, size * 0.32], [x, at[1] + size * 0.72, z], fill, {}, 0);
  }
  return box;
}

/** A lamp that shines at dusk. */
export function lamp(at: Triple, size = 1): Sculpture {
  const [x, y, z] = at;
  return new Sculpture()
    .box([0.22 * size, 0.28 * size, 0.22 * size], at, INK.lamp, { glow: 1 })
    .box([0.28 * size, 0.05 * size, 0.28 * size], [x, y - 0.03, z], INK.iron)
    .cone(0.22 * size, 0.17 * size, [x, y + 0.28 * size, z], INK.iron, {}, 4);
}

export function flag(at: Triple, height: number, colour: number): Sculpture {
  const [x, y, z] = at;
  // The same triangle is laid twice with two corners swapped, which turns its winding round and
  // gives the cloth a back. Both need the same sway, or the sides would drift apart.
  const top = y + height;
  return new Sculpture()
    .rod(0.05, height, at, INK.darkTimber, {}, 5)
    .sheet(
      [
        [x, top - 0.1, z],
        [x, top - 0.75, z],
        [x + 1.2, top - 0.45, z],
      ],
      colour,
      { sway: 0.9 },
    )
    .sheet(
      [
        [x, top - 0.75, z],
        [x, top - 0.1, z],
        [x + 1.2, top - 0.45, z],
      ],
      darker(colour, 0.86),
      { sway: 0.9 },
    );
}

/** A row of flowers in a wooden trough, along x. */
export function trough(at: Triple, width: number): Sculpture {
  const [x, y, z] = at;
  const box = new Sculpture()
    .box([width, 0.24, 0.3], at, INK.timber)
    .box([width - 0.1, 0.05, 0.22], [x, y + 0.22, z], INK.soil);
  const petals = [0xf2857c, 0xf7d06a, 0xfaf3e4, 0xe8a8d8];
  // Spacing is fitted to the width: width 1 gives five blooms at -0.4, -0.2, 0, 0.2 and 0.4 from
  // the middle. Below 0.1 there are none, and the loop does not run.
  const count = Math.round(width / 0.2);
  for (let bloom = 0; bloom < count; bloom++) {
    const along = x - width / 2 + (bloom + 0.5) * (width / count);
    box.ball([0.2, 0.2, 0.22], [along, y + 0.24, z], INK.leaf, { sway: 0.05 }, 0);
    box.ball(
      [0.13, 0.1, 0.13],
      [along, y + 0.41, z + (bloom % 2 ? 0.05 : -0.04)],
      petals[bloom % 4]!,
      { sway: 0.08 },
      0,
    );
  }
  return box;
}

/** Places copies evenly around the middle, each turned to look outwards. */
export function around(
  into: Sculpture,
  part: Sculpture,
  count: number,
  radius: number,
  up = 0,
  from = 0,
): void {
  for (let step = 0; step < count; step++) {
    // Angle 0 points to +z. Four copies from PI / 4 at radius 4.55 stand near ±3.22 on both axes,
    // the corners of a square.
    const angle = from + (step / count) * PI * 2;
    into.with(part, [sin(angle) * radius, up, cos(angle) * radius], angle);
  }
}
