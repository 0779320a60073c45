import { type CaveFind, findsOf } from "../sea-caves/finds";
import { hashCell } from "../world-geography/hash";

/** Where something to look at stands in a labyrinth: the 3D world draws it there, and a tap on it answers what it is. */

type Way = readonly [east: number, south: number];

/** What is known of a labyrinth's cells. What is unseen counts as rock, too. */
export interface CaveGround {
  isRock(x: number, y: number): boolean;
  isFloor(x: number, y: number): boolean;
  isUnseen(x: number, y: number): boolean;
}

export interface PlacedFind {
  find: CaveFind;
  place: "end" | "wall" | "hall";
  /** The way to the rock behind it. In halls it lies in the middle, south-east of their first cell. */
  back: Way;
}

const AROUND: readonly Way[] = [
  [0, 1],
  [1, 0],
  [0, -1],
  [-1, 0],
];
const STRETCH_CELLS = 6;
/** So many cells beside rock have something at it. */
const WALLS_SHARE = 0.24;

const chance = (x: number, y: number, salt: number) => hashCell(x, y, salt) / 2 ** 32;
const pick = (finds: readonly CaveFind[], x: number, y: number): CaveFind =>
  finds[Math.floor(chance(x, y, 18) * finds.length)];

/** Each stretch of a cave has floors and finds of its own. */
export const stretchAt = (x: number, y: number): number =>
  Math.floor(chance(Math.floor(x / STRETCH_CELLS), Math.floor(y / STRETCH_CELLS), 17) * 3);

/** What makes one cell of floor another place than the next: at the end of a way, along its side, or in a hall. */
export function findsAt(caveId: string, ground: CaveGround, x: number, y: number): PlacedFind[] {
  const { walls, ends, halls } = findsOf(caveId);
  const placed: PlacedFind[] = [];
  // Halls begin at even cells. What else is as wide belongs to one, with the ways into it.
  const isHall =
    x % 2 === 0 &&
    y % 2 === 0 &&
    ground.isFloor(x + 1, y) &&
    ground.isFloor(x, y + 1) &&
    ground.isFloor(x + 1, y + 1);
  if (isHall) placed.push({ find: pick(halls, x, y), place: "hall", back: [0, 0] });
  const isOpen = ([east, south]: Way) => !ground.isRock(x + east, y + south);
  const ways = AROUND.filter(isOpen);
  const isEnd = ways.length === 1 && AROUND.every(([east, south]) => !ground.isUnseen(x + east, y + south));
  if (isEnd) {
    // It looks towards whoever comes.
    const [[east, south]] = ways;
    placed.push({ find: pick(ends, x, y), place: "end", back: [-east, -south] });
    return placed;
  }
  const back = AROUND.findLast((side) => !isOpen(side));
  if (back && chance(x, y, 19) < WALLS_SHARE) {
    placed.push({ find: pick(walls[stretchAt(x, y)], x, y), place: "wall", back });
  }
  return placed;
}

/** The way to the rock at which a lantern hangs. Where there is none, glowing stones stand in the cell's corner. */
export function lightAt({ isRock }: CaveGround, x: number, y: number): { back?: Way } | undefined {
  if ((x * 5 + y * 11) % 17 !== 0) return undefined;
  if (isRock(x, y - 1)) return { back: [0, -1] };
  return isRock(x - 1, y) ? { back: [-1, 0] } : {};
}
