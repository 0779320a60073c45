/*
 * Carves the grid in three steps that share one cell array and one random source. A tree of
 * passages first reaches every room, then chambers are cut into it, and last some of the remaining
 * walls are opened to make loops. Each step works on the cells that the one before has left, so
 * braiding must come after the chambers: its wall candidates and its counts depend on them.
 */
import { MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import type { MazeTier } from "@brindova/content/tunnel-maze/tables";
import { mazeDistanceField, mazeGraphMetrics, openNeighbours } from "./graph";
import { FOUR_NEIGHBOURS } from "./grid";
import type { MazeCell } from "./sight";

/**
 * Cuts the passages of a labyrinth into rock. Every draw, its order and every scan order is a promise: whoever has the
 * seed gets the same labyrinth.
 */

export interface Carving {
  width: number;
  height: number;
  cells: Uint8Array;
  entrance: MazeCell;
  chambers: MazeCell[];
  /** Walls between two passages, in shuffled order, and whether braiding opened them. */
  connectors: Connector[];
}

export interface Connector extends MazeCell {
  sides: readonly [MazeCell, MazeCell];
  opened: boolean;
}

type Random = () => number;

/** Between the two ends of an opened wall there must have been a way of this length. */
const SHORTEST_LOOP = 6;

export function carveMaze(tier: MazeTier, random: Random): Carving {
  const { width, height } = tier;
  const cells = new Uint8Array(width * height);
  const entrance = growTree(width, height, cells, random);
  const chambers = carveChambers(tier, cells, entrance, random);
  const connectors = braid(tier, cells, random);
  return { width, height, cells, entrance, chambers, connectors };
}

export function shuffle<Item>(items: Item[], random: Random): Item[] {
  // Going down from the end, each place swaps with one at or below it, itself included. That takes
  // length - 1 draws and changes the given array.
  for (let index = items.length - 1; index > 0; index--) {
    const other = Math.floor(random() * (index + 1));
    [items[index], items[other]] = [items[other], items[index]];
  }
  return items;
}

/** Rooms lie on odd cells; a passage opens the wall between two of them. */
function growTree(width: number, height: number, cells: Uint8Array, random: Random): MazeCell {
  // A width of 21 gives 10 columns, on cells 1 to 19, with rock left around them.
  const [columns, rows] = [(width - 1) / 2, (height - 1) / 2];
  const column = Math.min(columns - 1, Math.floor(random() * 3));
  const row = Math.min(rows - 1, Math.floor(random() * rows));
  const visited = new Set([row * columns + column]);
  const open = (gx: number, gy: number) => {
    cells[gy * width + gx] = MAZE_TILE.CORRIDOR;
  };
  open(2 * column + 1, 2 * row + 1);
  const active = [{ column, row }];
  while (active.length > 0) {
    const index = pickActive(active.length, random);
    const room = active[index];
    const free = FOUR_NEIGHBOURS.filter(([dx, dy]) => {
      const [x, y] = [room.column + dx, room.row + dy];
      return x >= 0 && y >= 0 && x < columns && y < rows && !visited.has(y * columns + x);
    });
    // A room without unvisited neighbours is done; the loop ends when every room is, so none stays
    // cut off.
    if (free.length === 0) {
      active.splice(index, 1);
      continue;
    }
    const [dx, dy] = free[Math.floor(random() * free.length)];
    const next = { column: room.column + dx, row: room.row + dy };
    visited.add(next.row * columns + next.column);
    // From column 2 to 3, cell 5 leads to cell 7, and this opens cell 6 between them.
    open(2 * room.column + 1 + dx, 2 * room.row + 1 + dy);
    open(2 * next.column + 1, 2 * next.row + 1);
    active.push(next);
  }
  return { gx: 2 * column + 1, gy: 2 * row + 1 };
}

/** Mostly the newest room, sometimes the oldest, sometimes any: long ways with side ways. */
function pickActive(count: number, random: Random): number {
  // A draw of 0.85 or more costs a second one, which shifts all later draws.
  const draw = random();
  if (draw < 0.65) return count - 1;
  if (draw < 0.85) return 0;
  return Math.floor(random() * count);
}

function carveChambers(tier: MazeTier, cells: Uint8Array, entrance: MazeCell, random: Random): MazeCell[] {
  const { width, height, chamberCount } = tier;
  const candidates: MazeCell[] = [];
  // An even corner such as (2, 2) makes the 2 by 2 chamber cover the room at (3, 3) and the walls
  // to its left and above, so it is joined to the passages. Stopping at size - 4 keeps the outer
  // wall whole.
  for (let gy = 2; gy <= height - 4; gy += 2) {
    for (let gx = 2; gx <= width - 4; gx += 2) candidates.push({ gx, gy });
  }
  const isNear = (a: MazeCell, b: MazeCell, cellsAway: number) =>
    Math.abs(a.gx - b.gx) <= cellsAway && Math.abs(a.gy - b.gy) <= cellsAway;
  const chambers: MazeCell[] = [];
  for (const candidate of shuffle(candidates, random)) {
    if (chambers.length >= chamberCount) break;
    // Corners are even, so within 3 means 0 or 2 apart; two chambers differ by at least 4 on one
    // axis.
    if (isNear(candidate, entrance, 2) || chambers.some((other) => isNear(candidate, other, 3))) continue;
    for (const [dx, dy] of [
      [0, 0],
      [1, 0],
      [0, 1],
      [1, 1],
    ]) {
      cells[(candidate.gy + dy) * width + candidate.gx + dx] = MAZE_TILE.CHAMBER_FLOOR;
    }
    chambers.push(candidate);
  }
  return chambers;
}

/** Opens walls until there are loops enough, but keeps the dead ends that the labyrinth needs. */
function braid(tier: MazeTier, cells: Uint8Array, random: Random): Connector[] {
  const { width, height, minCycles, minDeadEnds, braidRatio } = tier;
  const { atDeadEnds, plain } = findConnectors(width, height, cells);
  shuffle(atDeadEnds, random);
  shuffle(plain, random);
  // With 20 walls at dead ends and a ratio of 0.5 this is 14, unless minCycles is higher.
  const target = Math.max(minCycles, Math.round(atDeadEnds.length * braidRatio) + 4);
  let openings = 0;
  // Walls away from dead ends go first, since opening the others uses dead ends up.
  for (const connector of [...plain, ...atDeadEnds]) {
    if (openings >= target && mazeGraphMetrics(width, height, cells).cycleCount >= minCycles) break;
    const [a, b] = connector.sides;
    if (mazeDistanceField(width, height, cells, a)[b.gy * width + b.gx] < SHORTEST_LOOP) continue;
    const cell = connector.gy * width + connector.gx;
    cells[cell] = MAZE_TILE.CORRIDOR;
    // The effect on dead ends can only be counted with the wall open, so it is opened on trial and
    // closed again if too few are left.
    if (mazeGraphMetrics(width, height, cells).deadEndCount < minDeadEnds) {
      cells[cell] = MAZE_TILE.SOLID_WALL;
      continue;
    }
    connector.opened = true;
    openings++;
  }
  return plain;
}

function findConnectors(
  width: number,
  height: number,
  cells: Uint8Array,
): { atDeadEnds: Connector[]; plain: Connector[] } {
  const grid = { width, height, cells };
  const atDeadEnds: Connector[] = [];
  const plain: Connector[] = [];
  const isOpen = ({ gx, gy }: MazeCell) => cells[gy * width + gx] !== MAZE_TILE.SOLID_WALL;
  for (let gy = 1; gy <= height - 2; gy++) {
    for (let gx = 1; gx <= width - 2; gx++) {
      // One even and one odd coordinate mark a wall between two rooms; both even is a corner post,
      // both odd a room.
      if (isOpen({ gx, gy }) || gx % 2 === gy % 2) continue;
      const [dx, dy] = gx % 2 === 0 ? [1, 0] : [0, 1];
      const sides = [
        { gx: gx - dx, gy: gy - dy },
        { gx: gx + dx, gy: gy + dy },
      ] as const;
      if (!sides.every(isOpen)) continue;
      const touchesDeadEnd = sides.some((side) => openNeighbours(grid, side.gx, side.gy) === 1);
      (touchesDeadEnd ? atDeadEnds : plain).push({ gx, gy, sides, opened: false });
    }
  }
  return { atDeadEnds, plain };
}
