/*
 * Measures a grid of cells by breadth-first search and by counting neighbours. The distance field
 * guides the placing of features and the check that they can be reached, while the counts judge
 * the shape of the passages. Nothing here changes the cells, so results hold only until the next
 * tile turns from rock to open.
 */
import { MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { FOUR_NEIGHBOURS, type MazeGrid } from "./grid";
import type { MazeCell } from "./sight";

/** Distances and loops in a labyrinth. Everything but rock counts as open, a closed seam too. */

export interface MazeGraphMetrics {
  edges: number;
  vertices: number;
  cycleCount: number;
  deadEndCount: number;
}

/** Steps from the start to every cell, and -1 where there is no way. The outer ring is never entered. */
export function mazeDistanceField(
  width: number,
  height: number,
  cells: ArrayLike<number>,
  { gx, gy }: MazeCell,
): Int16Array {
  const field = new Int16Array(width * height).fill(-1);
  const start = gy * width + gx;
  if (cells[start] === MAZE_TILE.SOLID_WALL) return field;
  field[start] = 0;
  const queue = [start];
  // The loop also visits cells pushed while it runs. They come in order of distance, so the first
  // value written is the shortest.
  for (const cell of queue) {
    const [x, y] = [cell % width, Math.floor(cell / width)];
    for (const [dx, dy] of FOUR_NEIGHBOURS) {
      const [nextX, nextY] = [x + dx, y + dy];
      // Staying off the ring also keeps every neighbour's index within its row.
      if (nextX <= 0 || nextY <= 0 || nextX >= width - 1 || nextY >= height - 1) continue;
      const next = nextY * width + nextX;
      if (field[next] !== -1 || cells[next] === MAZE_TILE.SOLID_WALL) continue;
      field[next] = field[cell] + 1;
      queue.push(next);
    }
  }
  return field;
}

export function openNeighbours({ width, height, cells }: MazeGrid, gx: number, gy: number): number {
  let open = 0;
  for (const [dx, dy] of FOUR_NEIGHBOURS) {
    const [x, y] = [gx + dx, gy + dy];
    // Without this, x = -1 would read the last cell of the row above.
    if (x < 0 || y < 0 || x >= width || y >= height) continue;
    if (cells[y * width + x] !== MAZE_TILE.SOLID_WALL) open++;
  }
  return open;
}

export function mazeGraphMetrics(width: number, height: number, cells: ArrayLike<number>): MazeGraphMetrics {
  let [edges, vertices, deadEndCount] = [0, 0, 0];
  const isOpen = (x: number, y: number) => cells[y * width + x] !== MAZE_TILE.SOLID_WALL;
  for (let y = 1; y <= height - 2; y++) {
    for (let x = 1; x <= width - 2; x++) {
      if (!isOpen(x, y)) continue;
      vertices++;
      // Looking only east and south counts each joined pair once.
      edges += Number(isOpen(x + 1, y)) + Number(isOpen(x, y + 1));
      if (openNeighbours({ width, height, cells }, x, y) === 1) deadEndCount++;
    }
  }
  // Holds for connected passages: an open block of two by two has 4 edges and 4 cells, hence one
  // loop.
  return { edges, vertices, cycleCount: Math.max(0, edges - vertices + 1), deadEndCount };
}
