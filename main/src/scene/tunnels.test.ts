import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { MAZE_CELL_SIZE, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import type { Point } from "@brindova/content/world-geography/units";
import { interactInMaze } from "@brindova/rules/labyrinth/deeds";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import { mazeCellCentre, stepMazeMovement } from "@brindova/rules/labyrinth/grid";
import { planMazeRoute, waysIntoDark } from "@brindova/rules/labyrinth/route";
import { createMazeRun, joinMazeRun, moveMazeMember } from "@brindova/rules/labyrinth/run";
import { mazeThings } from "@brindova/rules/labyrinth/things";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { expect, test } from "vitest";
import { chartOf, mazeLead } from "./mazeLead";
import { emptiedAt, isSightMeant, planTunnelWalk, wayThroughTunnels } from "./tunnels";

const STEP_MS = 50;
const MOST_STEPS = 1200;

/** Walks to the vault like somebody who only ever points roughly at the next corner. Answers the steps that it takes. */
function stepsToVault(seed: number, aside: number): number {
  const maze = generateTunnelMaze(seed, "TIER_1", "cove-north-ridge", new Set());
  const { width, height, cells, spawn, vault } = maze;
  const chart = { width, height, tiles: cells, fog: new Uint8Array(cells.length).fill(3) };
  const goal = mazeCellCentre(vault.gx, vault.gy);
  let at = mazeCellCentre(spawn.gx, spawn.gy);
  for (let step = 0; step < MOST_STEPS; step++) {
    const route = planMazeRoute(chart, at, goal);
    if (route.length === 0) return step;
    const wish = turned(at, route[Math.min(1, route.length - 1)], aside + Math.sin(step / 4) / 4);
    at = stepMazeMovement(maze, at, wayThroughTunnels(maze, at, wish), STEP_MS, 160);
  }
  return MOST_STEPS;
}

function turned(from: Point, to: Point, angle: number): Point {
  const heading = Math.atan2(to.y - from.y, to.x - from.x) + angle;
  return { x: Math.cos(heading), y: Math.sin(heading) };
}

test.each([0, 0.3, -0.3])("a finger %d radians off the way leads through a labyrinth", (aside) => {
  const slowest = Math.max(...Array.from({ length: 12 }, (_, seed) => stepsToVault(seed, aside)));
  expect(slowest).toBeLessThan(MOST_STEPS);
});

test("a tap anywhere on an arrow in the dark leads onto it, and no arrow stands on rock or a seam", () => {
  for (let seed = 1; seed <= 12; seed++) {
    const layout = generateTunnelMaze(seed);
    const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
    for (let walk = 0; walk < 6; walk++) {
      const view = mazeRunView(member, 0);
      const chart = chartOf(view);
      const stairs = mazeCellCentre(layout.entrance.gx, layout.entrance.gy);
      for (const dark of waysIntoDark(chart, stairs)) {
        expect([MAZE_TILE.SOLID_WALL, MAZE_TILE.RETURN_SEAM]).not.toContain(layout.cells[dark]);
        const arrow = mazeCellCentre(dark % chart.width, Math.floor(dark / chart.width));
        for (const aside of [-0.45, 0, 0.45]) {
          const tap = { x: arrow.x + aside * MAZE_CELL_SIZE, y: arrow.y - aside * MAZE_CELL_SIZE };
          expect(planTunnelWalk(chart, member.position, tap)?.at(-1)).toEqual(arrow);
        }
      }
      for (const place of mazeLead(view, member.position)?.route ?? []) moveMazeMember(member, place);
    }
  }
});

test("whoever taps a coffer or vault that somebody has emptied reads so", () => {
  const layout = generateTunnelMaze(1);
  const run = createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout);
  const [mara, jonas] = ["mara", "jonas"].map((name) => joinMazeRun(run, name, 0));
  const coffer = mazeCellCentre(layout.decoy.gx, layout.decoy.gy);
  const emptied = (place: Point) => emptiedAt(layout, [place], mazeThings(mara));
  moveMazeMember(jonas, coffer);
  expect(emptied(coffer)).toBeUndefined();
  expect(interactInMaze(jonas, "maze-decoy")).toBe("decoy");
  expect([emptied(coffer), emptied(mara.position)]).toEqual(["This coffer is empty.", undefined]);

  const vault = mazeCellCentre(layout.vault.gx, layout.vault.gy);
  moveMazeMember(jonas, vault);
  expect(emptied(vault), "barred").toBeUndefined();
  run.vaultUnlocked = true;
  expect(interactInMaze(jonas, "maze-vault")).toBe("strongbox");
  expect(emptied(vault)).toContain("Stolen Strongbox claimed!");
});

test("a tap in a cave means what is there to look at: at the ends of ways, in the middle of halls and where one stands", () => {
  const tiles = Array.from("#######" + "#.....#" + "###.#.#" + "#.#.###" + "#######", (cell) =>
    cell === "." ? 1 : 0,
  );
  const chart = { width: 7, height: 5, tiles: Uint8Array.from(tiles), fog: new Uint8Array(35).fill(2) };
  const start = mazeCellCentre(3, 1);
  const means = (gx: number, gy: number) => {
    const to = mazeCellCentre(gx, gy);
    return isSightMeant(chart, start, to, [to]);
  };
  expect([means(1, 1), means(3, 3), means(3, 1)], "ends, and here").toEqual([true, true, true]);
  expect([means(2, 1), means(5, 1)], "on the way").toEqual([false, false]);
  chart.tiles[3 * 7 + 3] = MAZE_TILE.SEAL_VALVE;
  expect(means(3, 3), "a lever").toBe(false);
  chart.fog[1 * 7] = 0;
  expect(means(1, 1), "a way that may go on").toBe(false);

  const layout = generateTunnelMaze(1);
  const hall = layout.cells.indexOf(MAZE_TILE.CHAMBER_FLOOR);
  const known = { ...layout, tiles: layout.cells, fog: new Uint8Array(layout.cells.length).fill(2) };
  const corner = mazeCellCentre(hall % layout.width, Math.floor(hall / layout.width));
  const middle = { x: corner.x + MAZE_CELL_SIZE / 2, y: corner.y + MAZE_CELL_SIZE / 2 };
  expect(isSightMeant(known, start, middle, [corner]), "a pool").toBe(true);
  const aside = { x: corner.x - MAZE_CELL_SIZE / 3, y: corner.y - MAZE_CELL_SIZE / 3 };
  expect(isSightMeant(known, start, aside, [corner]), "beside it").toBe(false);
});
