/*
 * Chooses a legacy room on the shore for each numbered entry and rewrites the table of entry
 * rooms, which it also reads as its starting point. Candidates are gathered once along all coasts;
 * then each region fills its block of numbers, first with entries that may stay, then with
 * namesakes, then with the emptiest spots. All regions share one map of choices, so earlier ones
 * push later ones away.
 */
import { writeFileSync } from "node:fs";
import { resolve } from "node:path";
import { regionAt, signedCoastDistance } from "@brindova/content/world-geography/coast";
import { coastSegments } from "@brindova/content/world-geography/coastlines";
import { ENTRY_ROOMS } from "@brindova/content/world-geography/data/entry-rooms";
import { REGION_ORDER } from "@brindova/content/world-geography/regions";
import {
  LEGACY_TO_WORLD_SCALE,
  LEGACY_WORLD_DIMENSIONS,
  pointDistance,
} from "@brindova/content/world-geography/units";
import { ENTRY_BLOCKS, NAMESAKES, SETTLED_ROOMS } from "./entries";
import { ATLAS_UNIT } from "./start";

const ROOM = LEGACY_WORLD_DIMENSIONS.roomSize;
const COLUMNS = LEGACY_WORLD_DIMENSIONS.width / ROOM;
/** Good shore: near the water, yet on land, in world units. */
const SHORE = { from: 24, to: 400 };

interface Room {
  column: number;
  row: number;
  x: number;
  y: number;
  region: string;
}

const roomAt = (column: number, row: number): Room => {
  const x = (column + 0.5) * ROOM * LEGACY_TO_WORLD_SCALE;
  const y = (row + 0.5) * ROOM * LEGACY_TO_WORLD_SCALE;
  return { column, row, x, y, region: regionAt(x, y) };
};

const isGoodShore = ({ x, y }: Room): boolean => {
  const coast = signedCoastDistance(x, y);
  return coast >= SHORE.from && coast <= SHORE.to;
};

/** The rooms along all coasts whose centres lie on good shore. */
const shoreRooms: Room[] = [];
/**
 * Neighbouring segments reach the same rooms; each is tested once, by its row and column in one
 * number.
 */
const seen = new Set<number>();
for (const { ax, ay } of coastSegments()) {
  const nearColumn = Math.floor(ax / LEGACY_TO_WORLD_SCALE / ROOM);
  const nearRow = Math.floor(ay / LEGACY_TO_WORLD_SCALE / ROOM);
  for (let row = nearRow - 1; row <= nearRow + 1; row++) {
    for (let column = nearColumn - 1; column <= nearColumn + 1; column++) {
      if (seen.has(row * COLUMNS + column)) continue;
      seen.add(row * COLUMNS + column);
      const room = roomAt(column, row);
      if (isGoodShore(room)) shoreRooms.push(room);
    }
  }
}

const chosen = new Map<number, Room>();
// These go in first and untested, so neither region nor shore can move them.
for (const [number, { column, row }] of SETTLED_ROOMS) chosen.set(number, roomAt(column, row));
for (const region of REGION_ORDER) {
  const { first, count } = ENTRY_BLOCKS[region];
  // People have settled at the entries: whichever still has its shore stays.
  for (let number = first; number < first + count; number++) {
    // Entries count from 1 but the array from 0, and it holds the row before the column.
    const [row, column] = ENTRY_ROOMS[number - 1];
    const room = roomAt(column, row);
    if (!chosen.has(number) && room.region === region && isGoodShore(room)) chosen.set(number, room);
  }
  const candidates = shoreRooms.filter((room) => room.region === region);
  for (const [number, [x, y]] of NAMESAKES) {
    if (number < first || number >= first + count || chosen.has(number)) continue;
    const place = { x: x * ATLAS_UNIT, y: y * ATLAS_UNIT };
    // The candidate nearest to the wished place. A region without candidates throws, as reduce has
    // no starting value.
    chosen.set(
      number,
      candidates.reduce((a, b) => (pointDistance(b, place) < pointDistance(a, place) ? b : a)),
    );
  }
  // Every next entry goes where it is farthest from all that the world has already.
  for (let number = first; number < first + count; number++) {
    if (chosen.has(number)) continue;
    const taken = [...chosen.values()];
    // Only the nearest neighbour counts: with others 300 and 900 away a candidate scores 300 and
    // loses to one that scores 500. A room already taken scores 0.
    const elbowRoom = (candidate: Room) => Math.min(...taken.map((other) => pointDistance(candidate, other)));
    chosen.set(
      number,
      candidates.reduce((a, b) => (elbowRoom(b) > elbowRoom(a) ? b : a)),
    );
  }
}

/**
 * Readers find entry n at index n - 1, so the rows must be sorted and the numbers run from 1
 * without gaps.
 */
const rooms = [...chosen.entries()]
  .sort(([a], [b]) => a - b)
  .map(([, { column, row }]) => `  [${row}, ${column}],`);
writeFileSync(
  resolve(import.meta.dirname, "../../api/packages/content/src/world-geography/data/entry-rooms.ts"),
  `/** The legacy room of every shore entry, as row and column. Written by tools/geography. */
export const ENTRY_ROOMS: readonly (readonly [row: number, column: number])[] = [
${rooms.join("\n")}
];
`,
);
