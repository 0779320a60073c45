/*
 * Turns the labyrinth's packed cells into one code per cell, row by row, and adds what lies in it.
 * The signature is a short text of the changing parts, and it goes along with the layout.
 */
import { MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { decodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { toMazeCell } from "@brindova/rules/labyrinth/grid";
import type { FrameMazeLayout } from "../frameTypes";
import type { MazeRenderRecord } from "../renderState";

const flag = (value: boolean) => (value ? 1 : 0);

/** Changes with what there is to see of the labyrinth. */
export function mazeSignature(maze: MazeRenderRecord): string {
  // Seals become a row of digits, so pulled, unpulled, pulled reads 101. Chalk marks enter by
  // their number alone.
  const { runId, fogRev, seals, vault, sluicesOpened, seamOpened, chalkMarks } = maze;
  const pulled = seals.map((seal) => flag(seal.pulled)).join("");
  const opened = sluicesOpened.join(",");
  const vaultFlags = `${flag(vault.unlocked)}:${flag(vault.claimed)}`;
  return `${runId}:${fogRev}:${pulled}:${vaultFlags}:${opened}:${flag(seamOpened)}:${chalkMarks.length}`;
}

export function frameMazeLayout(maze: MazeRenderRecord, signature: string): FrameMazeLayout {
  const { entranceId, width, height, seals, vault, chalkMarks } = maze;
  const cells = mazeCellCodes(maze);
  const opened = openedCells(maze, cells);
  return { signature, entranceId, width, height, cells, seals, vault, chalkMarks, opened };
}

function openedCells({ width, unopened }: MazeRenderRecord, cells: readonly number[]): number[] {
  // Positions become cell indices: column 3 of row 2 at width 10 is 23.
  const closed = new Set(unopened.map(({ x, y }) => toMazeCell(y) * width + toMazeCell(x)));
  // Unexplored caches and gates carry the code for unseen, so they are not given away here.
  return [...cells.keys()].filter((at) => (cells[at] === CACHE || cells[at] === SLUICE) && !closed.has(at));
}

/**
 * The codes 4 and 5 are taken too, in CODES below.
 */
const UNSEEN = 0;
const FLOOR = 1;
const ROCK = 2;
/** One sees its face from the floor behind it. */
const ROCK_WITH_FLOOR_BEHIND = 3;
const CACHE = 6;
const SLUICE = 7;
const SEAM = 8;

const CODES: ReadonlyMap<number, number> = new Map([
  [MAZE_TILE.ENTRANCE, 4],
  [MAZE_TILE.VAULT_DOOR, 5],
  [MAZE_TILE.DECOY_CACHE, CACHE],
  [MAZE_TILE.SLUICE_GATE, SLUICE],
]);

function mazeCellCodes({ cellMask, width, height, seamOpened }: MazeRenderRecord): number[] {
  const { fog, tiles } = decodeCellMask(cellMask, width * height);
  // Above the first row the index is negative: cell 3 at width 10 asks for -7. Without the check
  // the missing entries would pass as open.
  const isOpen = (cell: number) =>
    cell >= 0 && fog[cell] !== MAZE_FOG.UNEXPLORED && tiles[cell] !== MAZE_TILE.SOLID_WALL;
  return Array.from(tiles, (tile, cell) => {
    // Fog comes first, so that the tile beneath does not show.
    if (fog[cell] === MAZE_FOG.UNEXPLORED) return UNSEEN;
    if (tile === MAZE_TILE.SOLID_WALL) return isOpen(cell - width) ? ROCK_WITH_FLOOR_BEHIND : ROCK;
    if (tile === MAZE_TILE.RETURN_SEAM) return seamOpened ? FLOOR : SEAM;
    // Tiles without a code of their own look like floor.
    return CODES.get(tile) ?? FLOOR;
  });
}
