import { table } from "@brindova/content/table";
import { chance } from "../../light/noise";

/** What decorates caves, and where it stands. All of it is rock or masonry: nothing looks as if one could take it. */

export type DecorKind =
  | "bones"
  | "chimes"
  | "columns"
  | "culvert"
  | "dripstones"
  | "embers"
  | "lava"
  | "painting"
  | "pennants"
  | "pool"
  | "rose"
  | "spring"
  | "stars"
  | "sunlight"
  | "wayfarer";

/** What it is, and the colours that it is made with. */
export type Decor = readonly [kind: DecorKind, ...shades: number[]];

interface CaveDecor {
  walls: readonly Decor[];
  /** At the end of ways that lead nowhere. */
  ends: readonly Decor[];
  halls: readonly Decor[];
}

/** By the ids of the caves' mouths. Each is as its description promises. */
// biome-ignore format: a row a line
const DECOR = table<Record<string, CaveDecor>>({
  "cove-north-ridge": {
    walls: [["dripstones", 0xc9a274], ["dripstones", 0xe8dcc4]],
    ends: [["painting", 0xd9bd8c, 0x9c3f2c], ["spring", 0x7fc9d8], ["bones"]],
    halls: [["pool", 0x4fb0b4, 0xcaa878], ["sunlight"]],
  },
  "cove-east-bluff": {
    walls: [["dripstones", 0xd4dade], ["bones"]],
    ends: [["bones"], ["chimes"], ["painting", 0xc3ccd2, 0x2f5f86]],
    halls: [["sunlight"], ["pool", 0x5fa8d0, 0x9aa6b2]],
  },
  "cove-west-hollow": {
    walls: [["culvert"], ["dripstones", 0x98a076]],
    ends: [["spring", 0x8fcaa4], ["painting", 0x98a076, 0xf0e2a8]],
    halls: [["pool", 0x3f8f6c, 0x7a875c], ["rose", 0x5c4c3a, 0xe0c070]],
  },
  "clover-hollow-grotto": {
    walls: [["dripstones", 0xe6ddc2], ["columns", 0xb9b394, 0xa8a284]],
    ends: [["spring", 0x93dccf], ["painting", 0xe6ddc2, 0x4f8a4a], ["wayfarer", 0xb9b394, 0xd8ff9a]],
    halls: [["sunlight"], ["pool", 0x6fc4ae, 0xd6ccac]],
  },
  "shingle-arch-cavern": {
    walls: [["dripstones", 0xf0e6de], ["bones"]],
    ends: [["bones"], ["painting", 0xe6d2cc, 0x7a3f56]],
    halls: [["pool", 0x8fc4cc, 0xf0e6de], ["rose", 0x8c7478, 0xffeede]],
  },
  "cascade-gorge-cavern": {
    walls: [["spring", 0x9fe4f2], ["dripstones", 0x86a0a6]],
    ends: [["spring", 0xb4f0ff], ["chimes"], ["wayfarer", 0x7f959c, 0x9ff0ff]],
    halls: [["pool", 0x52b8d8, 0x86a0a6], ["pool", 0x8fe0ee, 0x5f7f8c]],
  },
  "cindercrest-lava-tube": {
    walls: [["embers"], ["columns", 0x3f3238, 0x54424a]],
    ends: [["wayfarer", 0x54424a, 0xff8a3c], ["painting", 0x6e5654, 0xffb05c], ["columns", 0x2a242c, 0x3c3038]],
    halls: [["lava"], ["rose", 0x3f3034, 0xff9a4c]],
  },
  "reedbank-burrow": {
    walls: [["culvert"], ["dripstones", 0x977b62]],
    ends: [["culvert"], ["spring", 0x9fb86c]],
    halls: [["pool", 0x7f9f4c, 0x977b62], ["rose", 0x6a5442, 0xd8c88a]],
  },
  "gale-reach-fissure": {
    walls: [["pennants"], ["dripstones", 0xc4b2c8], ["chimes"]],
    ends: [["chimes"], ["pennants"], ["wayfarer", 0xa494ac, 0xf0d8ff], ["painting", 0xcabcd0, 0x5a3f8a]],
    halls: [["rose", 0x7a6a8c, 0xf0e0c0], ["sunlight"]],
  },
  "pale-shoals-grotto": {
    walls: [["dripstones", 0xf6f6f0], ["columns", 0xe4e8e0, 0xd0d8d2]],
    ends: [["spring", 0x7fe4dc], ["painting", 0xf4f2ea, 0x2f8f94], ["bones"]],
    halls: [["pool", 0x7fe4dc, 0xf6f6f0], ["rose", 0x9fb8b8, 0xffffff]],
  },
  "basalt-undervault": {
    walls: [["columns", 0x4a4656, 0x625c70, 0x3c3848], ["wayfarer", 0x6a6474, 0xffd070]],
    ends: [["wayfarer", 0x7c7484, 0xffc24c], ["painting", 0x6a6474, 0xffd070], ["bones"]],
    halls: [["rose", 0x3c3848, 0xeabf5c], ["stars", 0x2a2840, 0xffd070, 0xfff0c0]],
  },
  "starlight-chasm": {
    walls: [["dripstones", 0x8fb0ff], ["columns", 0x5a6a9c, 0x6d86d4]],
    ends: [["spring", 0x9f8fff], ["wayfarer", 0x5a6a9c, 0x9ffff0], ["bones"]],
    halls: [["stars", 0x18204c, 0x9ffff0, 0xffffff, 0xff9fe8], ["pool", 0x3fd0e0, 0x465688]],
  },
});

type Way = readonly [east: number, south: number];

/** What is known of a labyrinth's cells. What is unseen counts as rock, too. */
export interface CaveGround {
  isRock(x: number, y: number): boolean;
  isFloor(x: number, y: number): boolean;
  isUnseen(x: number, y: number): boolean;
}

export interface PlacedDecor {
  decor: Decor;
  /** The way to the rock behind it. In the middle of a hall, south-east of its first cell, there is none. */
  back?: Way;
}

const AROUND: readonly Way[] = [
  [0, 1],
  [1, 0],
  [0, -1],
  [-1, 0],
];
const STRETCH_CELLS = 6;
/** The share of cells beside rock that have something there. */
const WALLS_SHARE = 0.24;

const pick = (choices: readonly Decor[], x: number, y: number): Decor =>
  choices[Math.floor(chance(x, y, 18) * choices.length)]!;

/** Each stretch of a cave has floors of its own. */
export const stretchAt = (x: number, y: number): number =>
  Math.floor(chance(Math.floor(x / STRETCH_CELLS), Math.floor(y / STRETCH_CELLS), 17) * 3);

/** What makes one cell of floor another place than the next: at the end of a way, along its side, or in a hall. */
export function decorAt(caveId: string, ground: CaveGround, x: number, y: number): PlacedDecor[] {
  // Unknown caves are like the one beside the first beach.
  const { walls, ends, halls } = DECOR[caveId] ?? DECOR["cove-north-ridge"]!;
  const placed: PlacedDecor[] = [];
  // Halls begin at even cells. What else is as wide belongs to one, with the ways into it.
  const isHall =
    x % 2 === 0 &&
    y % 2 === 0 &&
    ground.isFloor(x + 1, y) &&
    ground.isFloor(x, y + 1) &&
    ground.isFloor(x + 1, y + 1);
  if (isHall) placed.push({ decor: pick(halls, x, y) });
  const isOpen = ([east, south]: Way) => !ground.isRock(x + east, y + south);
  const ways = AROUND.filter(isOpen);
  const isEnd = ways.length === 1 && AROUND.every(([east, south]) => !ground.isUnseen(x + east, y + south));
  if (isEnd) {
    // It looks towards whoever comes.
    const [east, south] = ways[0]!;
    placed.push({ decor: pick(ends, x, y), back: [-east, -south] });
    return placed;
  }
  const back = AROUND.findLast((side) => !isOpen(side));
  if (back && chance(x, y, 19) < WALLS_SHARE) placed.push({ decor: pick(walls, x, y), back });
  return placed;
}

/** The way to the rock at which a lantern hangs, in the few cells that have one. */
export function lanternAt({ isRock }: CaveGround, x: number, y: number): Way | undefined {
  if ((x * 5 + y * 11) % 17 !== 0) return undefined;
  if (isRock(x, y - 1)) return [0, -1];
  return isRock(x - 1, y) ? [-1, 0] : undefined;
}
