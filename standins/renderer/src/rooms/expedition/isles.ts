/*
 * Builds two pieces of scenery that take no input: a terraced isle with waterfalls and a temple,
 * and sandbanks with coral, lantern posts and a tower. The loops use no random numbers; variety
 * comes from remainders and angles of the counter. Heights are measured from the sea at 0, and
 * what stands in the water starts below it. Greenery, falls and temple take their places from
 * `TERRACES`, but the trees have heights of their own that must be changed along with it.
 */
import { INK, lamp } from "../../buildings/parts";
import { ROCKS } from "../../scenery/rocks";
import { TREES } from "../../scenery/trees";
import { coarsely, Sculpture, type Triple } from "../../shapes/Sculpture";

const { PI, sin, cos } = Math;

const STONE = 0xc9bd9f;
const MEADOW = 0x7fb35a;
const FALLING = [0xc4ecf0, 0xffffff, 0xa9dfe8, 0xf2fdff, 0xbce8ee] as const;

/** Its terraces from the sea up: how wide, where the top lies, and how far their middle is from the isle's. */
const TERRACES = [
  { wide: 21, topM: 3, x: 0, z: 0 },
  { wide: 14.5, topM: 7, x: 2.5, z: -2.5 },
  { wide: 9, topM: 11, x: 0.5, z: -4 },
  { wide: 4.6, topM: 14.4, x: 1.5, z: -5 },
] as const;

/** Terraces of stone with green hanging over their edges, and water that falls from one to the next. */
export function hangingGarden(): Sculpture {
  const isle = new Sculpture();
  TERRACES.forEach(({ wide, topM, x, z }, tier) => {
    // The lowest terrace starts 2 m under the sea. The others start 0.4 m inside the one below, so
    // no gap opens between them: the second runs from 2.6 to 7.
    const footM = tier === 0 ? -2 : TERRACES[tier - 1]!.topM - 0.4;
    const finish = { rough: 0.1, fade: 0.3, grain: 0.16, turn: [0, tier * 0.9, 0] as Triple };
    isle.rod(wide, topM - footM, [x, footM, z], STONE, finish, 13, 0.93);
    isle.rod(wide * 0.98, 0.7, [x, topM - 0.35, z], MEADOW, { ...finish, fade: 0 }, 13, 0.95);
    const strands = Math.round(wide * 1.9);
    for (let strand = 0; strand < strands; strand++) {
      const angle = (strand / strands) * 2 * PI + tier;
      // The remainder mixes the lengths: 1.2, 2.3, 3.4, 1.75, 2.85, then again from the start.
      const long = 1.2 + ((strand * 7) % 5) * 0.55;
      // Taking the length off the height lets the strands hang from one line, 0.3 m above the
      // edge, however long they are.
      const at: Triple = [x + sin(angle) * wide * 0.95, topM + 0.3 - long, z + cos(angle) * wide * 0.95];
      const green = strand % 9 === 4 ? 0xe58fb0 : strand % 2 ? 0x5f9a48 : 0x86b957;
      isle.ball([1.5, long, 1], at, green, { rough: 0.2, fade: 0.35, turn: [0, angle, 0] }, 0);
    }
  });
  // Starts at 1 because a fall needs a terrace to land on; the lowest one drops into the sea and
  // follows after the loop.
  for (let tier = 1; tier < TERRACES.length; tier++) {
    const { wide, topM, x, z } = TERRACES[tier]!;
    const below = TERRACES[tier - 1]!.topM;
    // The front edge of this terrace, where the water goes over.
    const out = z + wide * 0.99;
    fall(isle, [x, below, out], topM - below);
    isle.rod(2.6, 0.3, [x, below + 0.25, out + 1.6], 0x8fd6d8, {}, 9);
  }
  fall(isle, [0, -0.3, TERRACES[0].wide * 0.99], TERRACES[0].topM + 0.3);

  // `up` must equal the top of the terrace under the tree: 3, 7 or 11.
  const trees: readonly (readonly [kind: string, x: number, up: number, z: number, size: number])[] = [
    ["jacaranda", -13, 3, 8, 1.2],
    ["oak", 14, 3, 8, 1.1],
    ["cedar_pale", -16, 3, -4, 1],
    ["jacaranda", -7, 7, 1, 1],
    ["cedar_pale", 12, 7, -3, 0.9],
    ["oak", -5, 11, -5, 0.8],
  ];
  // `x` serves as the turn as well, so that two trees of one kind do not face the same way.
  for (const [kind, x, up, z, size] of trees) isle.with(coarsely(TREES[kind]!), [x, up, z], x, size);
  // A little temple on top.
  const { topM, x, z } = TERRACES[3];
  for (let post = 0; post < 6; post++) {
    const angle = (post / 6) * 2 * PI;
    isle.rod(0.22, 3, [x + sin(angle) * 2.3, topM, z + cos(angle) * 2.3], 0xf2ecdf);
  }
  // The roof lies on the posts, which are 3 m high; the gold dome starts 0.4 m lower, so that it
  // grows out of the roof.
  return isle.rod(2.8, 0.4, [x, topM + 3, z], 0xf2ecdf, {}, 12).ball([5, 3, 5], [x, topM + 2.6, z], INK.gold);
}

/** Water in strands, so that it is seen to fall. */
function fall(isle: Sculpture, [x, y, z]: Triple, highM: number): void {
  FALLING.forEach((colour, strand) => {
    // Five strands, 0.5 m wide and 0.5 m apart, close up to a sheet 2.5 m wide. Every other one
    // stands 0.25 m forward, which keeps them apart to the eye.
    const out = z + (strand % 2) * 0.25;
    isle.box([0.5, highM + 0.15, 0.5], [x + (strand - 2) * 0.5, y, out], colour, { glow: 0.3, grain: 0 });
  });
}

/** Sandbanks and coral, with lanterns that lead through them. */
export function lanternShoal(): Sculpture {
  const shoal = new Sculpture();
  const banks = [
    [0, 0, 22, 12],
    [-11, 8, 13, 8],
    [13, 6, 12, 9],
    [9, -11, 15, 8],
    [-13, -9, 11, 10],
  ] as const;
  for (const [x, z, wide, deep] of banks)
    shoal.ball([wide, 2.6, deep], [x, -1.3, z], 0xecd9a8, { rough: 0.14, fade: 0.12 });
  for (let reef = 0; reef < 22; reef++) {
    // A step of 2.4 radians is close to the golden angle, so the reefs spread all around without
    // forming spokes. The distance jumps between 7 and 20.2 m.
    const angle = reef * 2.4;
    const out = 7 + ((reef * 5) % 7) * 2.2;
    const size = 0.8 + (reef % 4) * 0.45;
    const colour = [0xf29a7c, 0xe7798b, 0xf6c07a][reef % 3]!;
    const at: Triple = [sin(angle) * out, -0.5, cos(angle) * out];
    shoal.ball([size * 1.5, size * 1.5, size], at, colour, { rough: 0.34, fade: 0.2 }, 0);
  }
  shoal.with(coarsely(ROCKS.boulder!), [-4, 0.6, -3], 1, 1.3);
  const posts = [
    [-15, 12, 4.5],
    [-6, 13, 5.5],
    [5, 12, 4.5],
    [15, 9, 6],
    [18, -3, 5],
    [-19, -2, 5.5],
  ] as const;
  for (const [x, z, high] of posts) {
    // The post starts 1 m under the sea and is 1 m longer than `high`, so it ends near `high`,
    // just below its lamp. Using `x` as the turn makes the posts lean in different directions.
    shoal.rod(0.22, high + 1, [x, -1, z], INK.timber, { turn: [0.06, x, 0.05] }, 6, 0.7);
    shoal.with(lamp([x, high + 0.3, z], 2.2));
  }
  // The great lantern in the middle.
  shoal.rod(2.6, 1.6, [1, 0.8, -1], 0xb9ae94, { grain: 0.16 }, 9, 0.9);
  // The tower starts at 2, inside the base that ends at 2.4, and reaches 11, where the gallery
  // lies. The lamp and the roof stand on these heights, so a change here moves them too.
  shoal.rod(1.5, 9, [1, 2, -1], 0xf2ecdf, { grain: 0.08 }, 9, 0.72);
  shoal.rod(1.55, 1.2, [1, 5, -1], INK.coral, {}, 9, 0.95).rod(1.9, 0.3, [1, 11, -1], INK.timber, {}, 9);
  shoal.ball([1.9, 2.2, 1.9], [1, 11.3, -1], 0xffd98a, { glow: 1 });
  return shoal.cone(1.8, 1.6, [1, 13.4, -1], INK.coral, {}, 9);
}
