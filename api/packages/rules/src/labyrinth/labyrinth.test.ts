import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { describe, expect, test } from "vitest";
import { isMazeCellPassable, mazeCellCentre, mazeNextStep, stepMazeMovement } from "./grid";
import { wayToUncharted } from "./route";
import { hasMazeLineOfSight, revealMazeFog } from "./sight";

/** A `#` is rock, an `s` the return seam. */
function mazeOf(...rows: string[]) {
  const cells = [...rows.join("")].map((cell) => (cell === "#" ? 0 : cell === "s" ? 7 : 1));
  return { width: rows[0].length, height: rows.length, cells };
}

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
    expect(stepMazeMovement(maze, start, { x: 1, y: 0 }, 250, 400)).toEqual({ x: 64, y: 48 });
    const slid = stepMazeMovement(maze, { x: 56, y: 41 }, { x: 1, y: -1 }, 100, 100);
    expect(slid.x).toBeGreaterThan(60);
    expect(slid.y).toBe(41);
    expect(stepMazeMovement(maze, { x: 30, y: 48 }, { x: 1, y: 0 }, 100)).toEqual({ x: 30, y: 48 });
  });

  test("creatures find the way round, and the short way once the seam is open", () => {
    const [from, to] = [
      { x: 80, y: 48 },
      { x: 144, y: 48 },
    ];
    expect(mazeNextStep(maze, from, to)).toEqual({ x: 48, y: 48 });
    expect(mazeNextStep(maze, from, to, { openedSeam: true })).toEqual({ x: 112, y: 48 });
    expect(mazeNextStep(maze, from, { x: 112, y: 80 })).toBeUndefined();
    expect(mazeNextStep(maze, from, to, undefined, 3)).toBeUndefined();
  });

  test("rock hides what lies behind it, and fog only ever lifts", () => {
    expect(hasMazeLineOfSight(maze, 1, 1, 5, 1)).toBe(false);
    expect(hasMazeLineOfSight(maze, 1, 1, 5, 1, { openedSeam: true })).toBe(true);
    const open = mazeOf("...", "...", "...");
    const pinched = mazeOf(".#.", "#..", "...");
    expect([hasMazeLineOfSight(open, 0, 0, 2, 2), hasMazeLineOfSight(pinched, 0, 0, 2, 2)]).toEqual([
      true,
      false,
    ]);

    const fog = new Uint8Array(35);
    expect(revealMazeFog(maze, 1, 1, fog).changed).toBe(true);
    expect([fog[8], fog[9], fog[10], fog[11]]).toEqual([
      MAZE_FOG.VISITED,
      MAZE_FOG.SEEN_FLOOR,
      MAZE_FOG.SEEN_WALL,
      MAZE_FOG.UNEXPLORED,
    ]);
    expect(revealMazeFog(maze, 1, 1, fog).changed).toBe(false);
    revealMazeFog(maze, 2, 1, fog, 3, { openedSeam: true });
    expect([fog[8], fog[10]]).toEqual([MAZE_FOG.VISITED, MAZE_FOG.SEEN_FLOOR]);
  });

  /** A `?` is dark. */
  function chartOf(...rows: string[]) {
    const fog = [...rows.join("")].map((cell) => ({ "#": 1, "?": 0 })[cell] ?? 2);
    const { cells, ...size } = mazeOf(...rows.map((row) => row.replaceAll("?", "#")));
    return { ...size, tiles: Uint8Array.from(cells), fog: Uint8Array.from(fog) };
  }

  test("of two dark rooms just as near the one from which a way may lead on is looked into first", () => {
    const chart = chartOf(
      "#######", //
      "#..?###",
      "#.#####",
      "#?#####",
      "#?#####",
      "#######",
    );
    expect(wayToUncharted(chart, mazeCellCentre(1, 1)).at(-1)).toEqual(mazeCellCentre(1, 3));
  });

  test("the way to a place behind rock goes where it can lead round that rock, not up to it", () => {
    const chart = chartOf(
      "#########", //
      "#.??????#",
      "#.#####?#",
      "#.....#?#",
      "#####?###",
      "#?????###",
      "#########",
    );
    const way = wayToUncharted(chart, mazeCellCentre(1, 3), {}, [mazeCellCentre(7, 3)]);
    expect(way.at(-1)).toEqual(mazeCellCentre(1, 1));
  });
});
