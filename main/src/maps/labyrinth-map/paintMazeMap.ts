/*
 * Paints a labyrinth on a square canvas and tells how much of it is explored. Later layers cover
 * earlier ones: background, cells, seals, chalk marks, critters, and last the view's own position,
 * which therefore stays visible. The mask must have the maze's width and height, since cells are
 * looked up by row.
 */
import { MAZE_CELL_SIZE, MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import type { CellMask } from "@brindova/content/tunnel-maze/codec";
import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { drawMazeCell, type MazeColours, UNCHARTED } from "../cartography/labyrinth";
import { disc, type Pen } from "../cartography/shapes";

export const MAZE_MAP_SIZE = 400;

const COLOURS: MazeColours = {
  visited: "#728492",
  seen: "#4d5c69",
  rockEdge: "rgba(138, 170, 190, 0.22)",
  entrance: "#6ad48a",
  vault: { claimed: "#7b99a8", unlocked: "#ffe27a", locked: "#d68836" },
};

/** In per cent of all cells, the rock around the labyrinth among them. */
export function exploredPercent({ fog }: CellMask): number {
  const explored = fog.reduce((count, level) => count + (level > MAZE_FOG.UNEXPLORED ? 1 : 0), 0);
  // An empty mask gives 0 instead of a division by zero.
  return Math.round((explored / Math.max(1, fog.length)) * 100);
}

/** Everything that the player has seen of the labyrinth. */
export function paintMazeMap(pen: Pen, maze: TunnelMazeView, { fog, tiles }: CellMask): void {
  // Each side is divided on its own, so a maze of 40×20 gets cells of 10 by 20 pixels.
  const width = MAZE_MAP_SIZE / maze.width;
  const height = MAZE_MAP_SIZE / maze.height;
  // In a maze 10 wide, the cell (3, 2) is at index 23.
  const isExplored = (gx: number, gy: number) => fog[gy * maze.width + gx] > MAZE_FOG.UNEXPLORED;
  // For positions finer than a cell: one and a half MAZE_CELL_SIZE ends up at one and a half cells
  // on the canvas.
  const place = ({ x, y }: { x: number; y: number }) =>
    [(x / MAZE_CELL_SIZE) * width, (y / MAZE_CELL_SIZE) * height] as const;

  pen.fillStyle = UNCHARTED;
  pen.fillRect(0, 0, MAZE_MAP_SIZE, MAZE_MAP_SIZE);
  for (let gy = 0; gy < maze.height; gy++) {
    for (let gx = 0; gx < maze.width; gx++) {
      if (!isExplored(gx, gy)) continue;
      const index = gy * maze.width + gx;
      const cell = { x: gx * width, y: gy * height, width, height, tile: tiles[index], fog: fog[index] };
      drawMazeCell(pen, cell, maze, COLOURS);
    }
  }
  for (const { gx, gy, sealId, pulled } of maze.seals) {
    // Without this check a seal would show through ground that is still uncharted.
    if (!isExplored(gx, gy)) continue;
    const fill = pulled ? "#7b9998" : MAZE_SEALS[sealId].colorHex;
    disc(pen, (gx + 0.5) * width, (gy + 0.5) * height, 0.34 * width, { fill });
  }
  // Letters follow the cell's height but don't shrink below 10 pixels.
  pen.font = `bold ${Math.max(10, Math.round(0.72 * height))}px sans-serif`;
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.fillStyle = "#faf3d6";
  for (const { gx, gy, symbol } of maze.chalkMarks) {
    if (isExplored(gx, gy)) pen.fillText(symbol, (gx + 0.5) * width, (gy + 0.5) * height);
  }
  for (const critter of maze.critters) {
    disc(pen, ...place(critter), 4, { fill: critter.state === "windup" ? "#ff9f43" : "#e65a4f" });
  }
  disc(pen, ...place(maze), 5.2, { fill: "#fff8dc", stroke: "#0e2830", width: 2 });
}
