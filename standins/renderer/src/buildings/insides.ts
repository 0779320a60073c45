import { Sculpture, type Triple } from "../shapes/Sculpture";
import { around, barrel, crate, darker, INK, lamp } from "./parts";

/** What one sees in a building whose roof is lifted. It is part of the building, and nobody uses it. */

/** Planks along x, `up` being their top. */
function planks(room: Sculpture, [width, up, depth]: Triple, colour = INK.paleTimber): void {
  const count = Math.round(depth / 0.75);
  for (let plank = 0; plank < count; plank++) {
    const z = ((plank + 0.5) / count - 0.5) * depth;
    room.box([width, 0.06, depth / count - 0.03], [0, up - 0.06, z], darker(colour, plank % 2 ? 1 : 0.9));
  }
}

const rug = (width: number, depth: number, colour: number): Sculpture =>
  new Sculpture()
    .box([width, 0.03, depth], [0, 0, 0], INK.gold)
    .box([width - 0.24, 0.02, depth - 0.24], [0, 0.03, 0], colour);

function table(width: number, depth: number): Sculpture {
  const made = new Sculpture().box([width, 0.1, depth], [0, 0.7, 0], INK.timber);
  for (const side of [-1, 1]) made.box([0.12, 0.7, depth * 0.7], [side * width * 0.36, 0, 0], INK.darkTimber);
  return made;
}

const bench = (width: number): Sculpture =>
  new Sculpture()
    .box([width, 0.1, 0.36], [0, 0.36, 0], INK.timber)
    .box([width * 0.8, 0.36, 0.1], [0, 0, 0], INK.darkTimber);

const bed = (blanket: number): Sculpture =>
  new Sculpture()
    .box([1.2, 0.32, 2.1], [0, 0, 0], INK.timber)
    .box([1.1, 0.16, 1.5], [0, 0.32, 0.26], blanket)
    .box([1.1, 0.14, 0.5], [0, 0.32, -0.76], INK.sail)
    .box([0.7, 0.12, 0.34], [0, 0.46, -0.78], INK.lime)
    .box([1.24, 0.85, 0.1], [0, 0, -1.06], INK.darkTimber);

/** A bed, a stove under the chimney, and a table with a light. */
export function livingRoom(trim: number): Sculpture {
  const room = new Sculpture();
  planks(room, [4.8, 0.42, 4.4]);
  room.with(rug(2, 1.5, trim), [0, 0.42, 0.7]);
  room.with(bed(INK.coral), [1.7, 0.42, -1.05]);
  room
    .box([0.9, 1.5, 0.8], [-1.5, 0.42, -1.6], INK.stone, { grain: 0.16 })
    .box([0.5, 0.45, 0.06], [-1.5, 0.6, -1.19], 0xff9a4a, { glow: 1 });
  room.with(table(1.1, 0.8), [-1.6, 0.42, 0.7]).with(lamp([-1.6, 1.22, 0.7]));
  room.with(bench(0.8), [-1.6, 0.42, 1.45]);
  return room.box([0.9, 0.9, 0.4], [0.2, 0.42, -1.95], INK.darkTimber).with(crate([2, 0.42, 1.75], 0.5));
}

/** Long tables for everybody, under the colour of the guild. */
export function guildRoom(colour: number): Sculpture {
  const room = new Sculpture();
  planks(room, [8.5, 0.42, 5.5]);
  room.with(rug(1.6, 4.6, colour), [0, 0.42, 0.2]);
  for (const x of [-2.4, 2.4]) {
    room.with(table(2.6, 0.9), [x, 0.42, 0.6]).with(lamp([x, 1.22, 0.6]));
    for (const z of [-0.2, 1.4]) room.with(bench(2.4), [x, 0.42, z]);
  }
  return room
    .box([1.2, 0.9, 0.7], [0, 0.42, -2.1], INK.darkTimber)
    .box([0.9, 0.5, 0.12], [0, 1.32, -2.35], colour)
    .with(barrel([3.7, 0.42, -2.2]));
}

/** A round table with a chart on it. */
export function chartRoom(): Sculpture {
  const room = new Sculpture()
    .rod(2.05, 0.06, [0, 0.4, 0], INK.paleTimber, { grain: 0.1 }, 8)
    .rod(0.2, 0.7, [0, 0.46, 0], INK.darkTimber)
    .rod(0.85, 0.08, [0, 1.16, 0], INK.timber, {}, 10)
    .box([1, 0.03, 0.75], [0, 1.24, 0], 0xf0dfb4)
    .box([0.5, 0.02, 0.3], [-0.1, 1.27, 0], INK.teal);
  around(room, bench(0.7), 3, 1.35, 0.46, Math.PI / 3);
  return room.with(lamp([0.45, 1.27, -0.4]));
}

/** Hay on both sides, and a way between. */
export function hayLoft(): Sculpture {
  const room = new Sculpture();
  planks(room, [4.5, 0.42, 5.1], INK.timber);
  for (const [x, up, z] of [
    [-1.65, 0.42, -1.4],
    [-1.65, 0.42, 0],
    [-1.65, 1.12, -0.8],
    [1.65, 0.42, -1.2],
  ] as const)
    room.box([0.9, 0.7, 1.3], [x, up, z], INK.thatch, { grain: 0.2 });
  return room.with(barrel([1.7, 0.42, 0.6])).with(crate([1.7, 0.42, 1.6], 0.7, INK.coral));
}

/** A silo is as full as one sees from above. */
export const grain = (): Sculpture =>
  new Sculpture()
    .rod(1.3, 1.2, [0, 0.42, 0], INK.gold, { grain: 0.1 }, 12)
    .cone(1.2, 0.35, [0, 1.62, 0], INK.thatch, { grain: 0.2 }, 9);
