/*
 * Draws the cells around the player as a square chart the size of the small map. The mask is
 * decoded once per call, then the layers go down in order: dark ground, explored cells, seals,
 * chalk marks, critters and last the player's arrow, so later ones cover earlier ones. Maze
 * coordinates become chart coordinates by subtracting `west` and `north`, the window's first
 * column and row. Unexplored cells stay dark and hide their seals, while chalk marks and critters
 * are drawn without asking the fog.
 */
import { MAZE_CELL_SIZE, MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { decodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { disc, type Pen } from "../cartography/shapes";
import { MINIMAP_SIZE } from "./grid";
import { drawHeadingArrow } from "./headingArrow";

/** Cells along a side of the chart. */
export const MAZE_CHART_CELLS = 9;
const CELL = MINIMAP_SIZE / MAZE_CHART_CELLS;
const DARK = "#070c11";

export type ChartedMaze = Pick<
  TunnelMazeView,
  "cellMask" | "width" | "height" | "seamOpened" | "seals" | "vault" | "chalkMarks" | "critters"
>;

/** What the player knows of the labyrinth around them. */
export function drawLabyrinthChart(
  pen: Pen,
  maze: ChartedMaze,
  player: { x: number; y: number },
  heading?: number,
  yaw?: number,
): void {
  const { fog, tiles } = decodeCellMask(maze.cellMask, maze.width * maze.height);
  // Puts the player's cell in the middle: in cell 20 the window starts at 20 - 4 = 16 and ends at
  // 24. Near an edge it may start below zero.
  const west = Math.floor(player.x / MAZE_CELL_SIZE) - (MAZE_CHART_CELLS >> 1);
  const north = Math.floor(player.y / MAZE_CELL_SIZE) - (MAZE_CHART_CELLS >> 1);
  // Cells are stored row by row. Without the bounds, column 10 of a maze 10 wide would pass for
  // the first cell of the next row.
  const indexOf = (gx: number, gy: number) =>
    gx >= 0 && gy >= 0 && gx < maze.width && gy < maze.height ? gy * maze.width + gx : -1;
  const isExplored = (index: number) => index >= 0 && fog[index] !== MAZE_FOG.UNEXPLORED;
  // Also takes fractions, as critters stand between cells: 8.9 is on the chart, 9 is not.
  const isCharted = (column: number, row: number) =>
    column >= 0 && row >= 0 && column < MAZE_CHART_CELLS && row < MAZE_CHART_CELLS;

  pen.fillStyle = DARK;
  pen.fillRect(0, 0, MINIMAP_SIZE, MINIMAP_SIZE);
  for (let row = 0; row < MAZE_CHART_CELLS; row++) {
    for (let column = 0; column < MAZE_CHART_CELLS; column++) {
      const index = indexOf(west + column, north + row);
      if (isExplored(index)) drawCell(pen, column * CELL, row * CELL, tiles[index], fog[index], maze);
    }
  }
  for (const { sealId, gx, gy, pulled } of maze.seals) {
    if (!isCharted(gx - west, gy - north) || !isExplored(indexOf(gx, gy))) continue;
    const fill = pulled ? "#7b9998" : MAZE_SEALS[sealId].colorHex;
    disc(pen, (gx - west + 0.5) * CELL, (gy - north + 0.5) * CELL, 0.3 * CELL, { fill });
  }
  pen.fillStyle = "#f6efd0";
  for (const { gx, gy } of maze.chalkMarks) {
    if (!isCharted(gx - west, gy - north)) continue;
    pen.fillRect((gx - west + 0.32) * CELL, (gy - north + 0.32) * CELL, 0.36 * CELL, 0.36 * CELL);
  }
  for (const { x, y, state } of maze.critters) {
    // The fraction is kept, so a critter is drawn where it stands and not in the middle of its
    // cell.
    const [column, row] = [x / MAZE_CELL_SIZE - west, y / MAZE_CELL_SIZE - north];
    if (!isCharted(column, row)) continue;
    disc(pen, column * CELL, row * CELL, 2.5, { fill: state === "windup" ? "#ff9d47" : "#e65a4f" });
  }
  const [column, row] = [player.x / MAZE_CELL_SIZE - west, player.y / MAZE_CELL_SIZE - north];
  drawHeadingArrow(pen, column * CELL, row * CELL, heading, yaw, 20);
}

function drawCell(pen: Pen, x: number, y: number, tile: number, fog: number, maze: ChartedMaze): void {
  // A return seam looks like any solid wall until it is opened, so the chart does not give it
  // away.
  const isWall = tile === MAZE_TILE.SOLID_WALL || (tile === MAZE_TILE.RETURN_SEAM && !maze.seamOpened);
  // A little over the next cell, or a line would show between the two.
  const side = Math.ceil(CELL);
  const floor = fog === MAZE_FOG.VISITED ? "#6f818f" : "#4e5d6a";
  pen.fillStyle = isWall ? "#26333e" : floor;
  pen.fillRect(x, y, side, side);
  if (isWall) {
    pen.strokeStyle = "rgba(130, 160, 178, 0.25)";
    pen.lineWidth = 1;
    // The inset of half a line keeps the whole stroke inside the cell.
    pen.strokeRect(x + 0.5, y + 0.5, CELL - 1, CELL - 1);
  }
  const mark = cellMark(tile, maze.vault);
  if (!mark) return;
  pen.fillStyle = mark;
  pen.fillRect(x + 2, y + 2, CELL - 4, CELL - 4);
}

/**
 * `claimed` is asked first, so an emptied vault keeps its own colour whatever `unlocked` says.
 * Other tiles get no mark.
 */
function cellMark(tile: number, vault: ChartedMaze["vault"]): string | undefined {
  if (tile === MAZE_TILE.ENTRANCE) return "#73d68f";
  if (tile !== MAZE_TILE.VAULT_DOOR) return undefined;
  if (vault.claimed) return "#7999a4";
  return vault.unlocked ? "#ffe27a" : "#d68a38";
}
