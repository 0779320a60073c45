/*
 * Walks and taps through generated labyrinths and one drawn by hand. The first test steers step by
 * step, with wayThroughTunnels between a rough wish and the movement rules. The others plan walks
 * over a partly seen chart, and ask what a tap on an emptied coffer or vault answers while two
 * members share a run.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { interactInMaze } from "@brindova/rules/labyrinth/deeds";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import { mazeCellCentre, stepMazeMovement } from "@brindova/rules/labyrinth/grid";
import { planMazeRoute } from "@brindova/rules/labyrinth/route";
import { createMazeRun, joinMazeRun, moveMazeMember } from "@brindova/rules/labyrinth/run";
import { mazeThings } from "@brindova/rules/labyrinth/things";
import { expect, test } from "vitest";
import { emptiedAt, planTunnelWalk, wayThroughTunnels } from "./tunnels";

const STEP_MS = 50;
/**
 * Also the answer for a walk that never arrives, which is why the test wants strictly less.
 */
const MOST_STEPS = 1200;

/** Walks to the vault like somebody who only ever points roughly at the next corner. Answers the steps that it takes. */
function stepsToVault(seed: number, aside: number): number {
  const maze = generateTunnelMaze(seed, "TIER_1", "cove-north-ridge", new Set());
  const { width, height, cells, spawn, vault } = maze;
  const chart = { width, height, cells, fog: new Uint8Array(cells.length).fill(3) };
  const goal = mazeCellCentre(vault.gx, vault.gy);
  let at = mazeCellCentre(spawn.gx, spawn.gy);
  for (let step = 0; step < MOST_STEPS; step++) {
    // Planned anew from wherever the last step led, so drifting aside does not add up.
    const route = planMazeRoute(chart, at, goal);
    if (route.length === 0) return step;
    // Aims at the second point of the route, or at the only one. The sine sways the finger by up
    // to 0.25 radians: with 0.3 aside it points between 0.05 and 0.55 off, and the sine of 0.55 is
    // 0.52, just past ASIDE.turn.
    const wish = turned(at, route[Math.min(1, route.length - 1)], aside + Math.sin(step / 4) / 4);
    at = stepMazeMovement(maze, at, wayThroughTunnels(maze, at, wish), STEP_MS, 160);
  }
  return MOST_STEPS;
}

/**
 * Answers a direction of length 1, not a place.
 */
function turned(from: Point, to: Point, angle: number): Point {
  const heading = Math.atan2(to.y - from.y, to.x - from.x) + angle;
  return { x: Math.cos(heading), y: Math.sin(heading) };
}

test.each([0, 0.3, -0.3])("a finger %d radians off the way leads through a labyrinth", (aside) => {
  // One seed that gets stuck is enough to fail, as its MOST_STEPS becomes the maximum.
  const slowest = Math.max(...Array.from({ length: 12 }, (_, seed) => stepsToVault(seed, aside)));
  expect(slowest).toBeLessThan(MOST_STEPS);
});

const TUNNEL = [
  "########", //
  "#....???",
  "####?###",
];
/**
 * Only a dot is floor; a question mark is a cell not yet seen. Its fog of 0 survives because ??
 * replaces only what is missing, where || would turn it into 2.
 */
const CHART = {
  width: 8,
  height: 3,
  cells: Uint8Array.from([...TUNNEL.join("")].map((cell) => Number(cell === "."))),
  fog: Uint8Array.from([...TUNNEL.join("")].map((cell) => ({ "#": 1, "?": 0 })[cell] ?? 2)),
};

// The tap on rock at 3, 2 is moved 0.6 of a cell north, which lands on the floor at 3, 1. The tap
// at 5, 1 gets no such help, though 4, 1 beside it is floor: unexplored goals are turned down
// first.
test.each([
  ["on floor", { x: 4, y: 1 }, 4],
  ["on the rock that hides floor", { x: 3, y: 2 }, 3],
  ["into the dark beside floor", { x: 5, y: 1 }, undefined],
])("a tap %s walks through seen cells alone", (_, cell, end) => {
  const way = planTunnelWalk(CHART, mazeCellCentre(1, 1), mazeCellCentre(cell.x, cell.y));
  expect(way?.at(-1)).toEqual(end && mazeCellCentre(end, 1));
});

test("whoever taps a coffer or vault that somebody has emptied reads so", () => {
  const layout = generateTunnelMaze(1);
  const run = createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout);
  const [mara, jonas] = ["mara", "jonas"].map((name) => joinMazeRun(run, name, 0));
  const coffer = mazeCellCentre(layout.decoy.gx, layout.decoy.gy);
  const stairs = mazeCellCentre(layout.spawn.gx, layout.spawn.gy);
  // Asks for Mara throughout, while Jonas does the taking: what he empties must read as empty to
  // her.
  const emptied = (place: Point) => emptiedAt(layout, [place], mazeThings(mara));
  for (const member of [mara, jonas]) moveMazeMember(member, coffer);
  expect(emptied(coffer)).toBeUndefined();
  expect(interactInMaze(jonas, "maze-decoy")).toBe("decoy");
  // The stairs are neither coffer nor vault, so a way that ends there gets no answer.
  expect([emptied(coffer), emptied(stairs)]).toEqual(["This coffer is empty.", undefined]);

  const vault = mazeCellCentre(layout.vault.gx, layout.vault.gy);
  for (const member of [mara, jonas]) moveMazeMember(member, vault);
  expect(emptied(vault), "barred").toBeUndefined();
  // Set by hand, so that the vault opens without whatever unlocks it in play.
  run.vaultUnlocked = true;
  expect(interactInMaze(jonas, "maze-vault")).toBe("strongbox");
  expect(emptied(vault)).toContain("Stolen Strongbox claimed!");
});
