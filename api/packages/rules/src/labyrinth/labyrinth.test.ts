/*
 * Tries walking, searching, sight and fog on small hand-drawn labyrinths. Most cases share one
 * map, where a closed seam parts two halves of the top passage and a long way round joins them, so
 * opening the seam changes each answer.
 */
import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { describe, expect, test } from "vitest";
import { isMazeCellPassable, mazeNextStep, stepMazeMovement } from "./grid";
import { hasMazeLineOfSight, revealMazeFog } from "./sight";

/** A `#` is rock, an `s` the return seam. */
function mazeOf(...rows: string[]) {
  const cells = [...rows.join("")].map((cell) => (cell === "#" ? 0 : cell === "s" ? 7 : 1));
  return { width: rows[0].length, height: rows.length, cells };
}

/**
 * The seam is at 3,1, and cell 8 of the flat array is 1,1.
 */
const maze = mazeOf(
  "#######", //
  "#..s..#",
  "#.###.#",
  "#.....#",
  "#######",
);

describe("a labyrinth", () => {
  test("a seam is rock until it is opened, and nothing lies beyond the edge", () => {
    expect(isMazeCellPassable(maze, 3, 1)).toBe(false);
    expect(isMazeCellPassable(maze, 3, 1, { openedSeam: true })).toBe(true);
    expect(isMazeCellPassable(maze, 7, 1)).toBe(false);
  });

  test("a step slides along rock, is capped, and moves nobody out of it", () => {
    const start = { x: 48, y: 48 };
    // The 16 units are what the top speed of 160 covers in 100 ms, not the 100 units asked for.
    expect(stepMazeMovement(maze, start, { x: 1, y: 0 }, 250, 400)).toEqual({ x: 64, y: 48 });
    const slid = stepMazeMovement(maze, { x: 56, y: 41 }, { x: 1, y: -1 }, 100, 100);
    expect(slid.x).toBeGreaterThan(60);
    expect(slid.y).toBe(41);
    // At x = 30 the centre is still inside the rock of column 0.
    expect(stepMazeMovement(maze, { x: 30, y: 48 }, { x: 1, y: 0 }, 100)).toEqual({ x: 30, y: 48 });
  });

  test("creatures find the way round, and the short way once the seam is open", () => {
    const [from, to] = [
      { x: 80, y: 48 },
      { x: 144, y: 48 },
    ];
    // The seam is shut, so the first step leads west, away from the goal.
    expect(mazeNextStep(maze, from, to)).toEqual({ x: 48, y: 48 });
    expect(mazeNextStep(maze, from, to, { openedSeam: true })).toEqual({ x: 112, y: 48 });
    expect(mazeNextStep(maze, from, { x: 112, y: 80 })).toBeUndefined();
    // The queue holds three cells long before the search comes round to the goal.
    expect(mazeNextStep(maze, from, to, undefined, 3)).toBeUndefined();
  });

  test("rock hides what lies behind it, and fog only ever lifts", () => {
    expect(hasMazeLineOfSight(maze, 1, 1, 5, 1)).toBe(false);
    expect(hasMazeLineOfSight(maze, 1, 1, 5, 1, { openedSeam: true })).toBe(true);
    const open = mazeOf("...", "...", "...");
    // The middle is open, but the line passes between two rocks that touch at a corner.
    const pinched = mazeOf(".#.", "#..", "...");
    expect([hasMazeLineOfSight(open, 0, 0, 2, 2), hasMazeLineOfSight(pinched, 0, 0, 2, 2)]).toEqual([
      true,
      false,
    ]);

    const fog = new Uint8Array(35);
    expect(revealMazeFog(maze, 1, 1, fog).changed).toBe(true);
    // The closed seam shows as wall and hides the cell behind it.
    expect([fog[8], fog[9], fog[10], fog[11]]).toEqual([
      MAZE_FOG.VISITED,
      MAZE_FOG.SEEN_FLOOR,
      MAZE_FOG.SEEN_WALL,
      MAZE_FOG.UNEXPLORED,
    ]);
    expect(revealMazeFog(maze, 1, 1, fog).changed).toBe(false);
    revealMazeFog(maze, 2, 1, fog, 3, { openedSeam: true });
    // The opened seam turns from wall to floor, while the visited cell, now only looked at, keeps
    // its higher level.
    expect([fog[8], fog[10]]).toEqual([MAZE_FOG.VISITED, MAZE_FOG.SEEN_FLOOR]);
  });
});
