/*
 * Draws a window of 9 by 9 maze cells with the player's cell in the middle. The packed mask is
 * first unpacked into fog and tiles, then the cells are painted, and seals, chalk marks, critters
 * and the player follow in that order, later ones on top. The window moves by whole cells, while
 * the arrow moves within the middle one.
 */
import { MAZE_CELL_SIZE, MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { decodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { drawMazeCell, type MazeColours, UNCHARTED } from "../cartography/labyrinth";
import { disc, type Pen } from "../cartography/shapes";
import { MINIMAP_SIZE } from "./grid";
import { drawHeadingArrow } from "./headingArrow";

/** Cells along a side of the chart. */
export const MAZE_CHART_CELLS = 9;
const CELL = MINIMAP_SIZE / MAZE_CHART_CELLS;
const COLOURS: MazeColours = {
  visited: "#6f818f",
  seen: "#4e5d6a",
  rockEdge: "rgba(130, 160, 178, 0.25)",
  entrance: "#73d68f",
  vault: { claimed: "#7999a4", unlocked: "#ffe27a", locked: "#d68a38" },
};

export type ChartedMaze = Pick<
  TunnelMazeView,
  "x" | "y" | "cellMask" | "width" | "height" | "seamOpened" | "seals" | "vault" | "chalkMarks" | "critters"
>;

/** What the player knows of the labyrinth around them. */
export function drawLabyrinthChart(pen: Pen, maze: ChartedMaze, heading?: number, yaw?: number): void {
  // Both lists run row by row, so the cell in column gx and row gy lies at gy * width + gx.
  const { fog, tiles } = decodeCellMask(maze.cellMask, maze.width * maze.height);
  // A player in cell 12 gets 12 - 4 = 8 as the first column, so the chart shows cells 8 to 16.
  // Near the border this can be negative.
  const west = Math.floor(maze.x / MAZE_CELL_SIZE) - (MAZE_CHART_CELLS >> 1);
  const north = Math.floor(maze.y / MAZE_CELL_SIZE) - (MAZE_CHART_CELLS >> 1);
  // Without the bounds, a column of -1 would land on the last cell of the row above.
  const indexOf = (gx: number, gy: number) =>
    gx >= 0 && gy >= 0 && gx < maze.width && gy < maze.height ? gy * maze.width + gx : -1;
  const isExplored = (index: number) => index >= 0 && fog[index] !== MAZE_FOG.UNEXPLORED;
  const isCharted = (column: number, row: number) =>
    column >= 0 && row >= 0 && column < MAZE_CHART_CELLS && row < MAZE_CHART_CELLS;

  pen.fillStyle = UNCHARTED;
  pen.fillRect(0, 0, MINIMAP_SIZE, MINIMAP_SIZE);
  for (let row = 0; row < MAZE_CHART_CELLS; row++) {
    for (let column = 0; column < MAZE_CHART_CELLS; column++) {
      const index = indexOf(west + column, north + row);
      // Unexplored cells and those beyond the maze keep the background.
      if (!isExplored(index)) continue;
      const cell = { x: column * CELL, y: row * CELL, width: CELL, height: CELL };
      drawMazeCell(pen, { ...cell, tile: tiles[index], fog: fog[index] }, maze, COLOURS);
    }
  }
  for (const { sealId, gx, gy, pulled } of maze.seals) {
    // Seals stay off the chart until their cell is explored.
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
    // Fractions of a cell are kept, so critters move smoothly instead of jumping from cell to
    // cell.
    const [column, row] = [x / MAZE_CELL_SIZE - west, y / MAZE_CELL_SIZE - north];
    if (!isCharted(column, row)) continue;
    disc(pen, column * CELL, row * CELL, 2.5, { fill: state === "windup" ? "#ff9d47" : "#e65a4f" });
  }
  const [column, row] = [maze.x / MAZE_CELL_SIZE - west, maze.y / MAZE_CELL_SIZE - north];
  drawHeadingArrow(pen, column * CELL, row * CELL, heading, yaw, 20);
}
