import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { expect, test, vi } from "vitest";
import { createMazeCritter } from "../creatures/critters";
import { generateTunnelMaze } from "./generate";
import { mazeCellCentre, mazeNextStep, toMazeCell } from "./grid";
import {
  chalkMazeCell,
  createMazeRun,
  distractMazeCritters,
  interactInMaze,
  type MazeRun,
  mazeRunView,
  stepMazeRun,
  swatInMaze,
  tickMazeRunCritters,
} from "./run";
import type { MazeCell } from "./sight";

const START = 10_000;

function newRun(): MazeRun {
  return createMazeRun("run", "player", SEA_CAVE_ENTRANCES[0], generateTunnelMaze(7), START);
}

function standAt(run: MazeRun, { gx, gy }: MazeCell) {
  run.player = mazeCellCentre(gx, gy);
}

test("three seals open the vault, and its strongbox wakes the second wave", () => {
  const run = newRun();
  const { seals, vault, entrance, returnSeam } = run.layout;
  expect(mazeRunView(run, START)).toMatchObject({ seals: [], vault: { gx: 0, gy: 0, unlocked: false } });
  expect(interactInMaze(run)).toBe("exit");
  standAt(run, vault);
  expect(interactInMaze(run)).toBe("barred_vault");
  for (const seal of seals) {
    standAt(run, seal);
    interactInMaze(run);
  }
  expect(run).toMatchObject({ vaultUnlocked: true, escapeTriggered: false });
  expect(run.notice).toContain("released (3/3) — Deep Vault unbarred!");
  standAt(run, vault);
  expect([interactInMaze(run), run.escapeTriggered]).toEqual(["strongbox", true]);
  expect(mazeRunView(run, START).vault).toEqual({ ...vault, unlocked: true, claimed: true });
  standAt(run, returnSeam);
  const before = run.fogRev;
  while (!run.seamOpened) interactInMaze(run);
  expect(run.fogRev).toBeGreaterThan(before);
  standAt(run, entrance);
  expect(interactInMaze(run)).toBe("exit");
});

test("a barred vault right behind the stairs keeps nobody in", () => {
  const run = newRun();
  const { gx, gy } = run.layout.entrance;
  run.layout = { ...run.layout, vault: { gx: gx + 2, gy } };
  expect(interactInMaze(run)).toBe("exit");
});

test("walking charts the labyrinth", () => {
  const run = newRun();
  const { vault, width } = run.layout;
  const { cellMask } = run;
  for (let step = 0; step < 12; step++) {
    const next = mazeNextStep(run.layout, run.player, mazeCellCentre(vault.gx, vault.gy), {}, 1000)!;
    const way = { x: next.x - run.player.x, y: next.y - run.player.y };
    expect(stepMazeRun(run, way, 100, Math.min(160, Math.hypot(way.x, way.y) * 10))).toBe(true);
  }
  const [gx, gy] = [toMazeCell(run.player.x), toMazeCell(run.player.y)];
  expect(run.fogMask[gy * width + gx]).toBe(MAZE_FOG.VISITED);
  expect(run.cellMask).not.toBe(cellMask);
});

test("creatures bite one at a time, run from crumbs and from a swat", () => {
  const run = newRun();
  const { gx, gy } = run.layout.spawn;
  run.critters = ["a", "b"].map((id) =>
    createMazeCritter({ id, species: "CAVE_MITE", gx, gy, spawnWave: "initial" }),
  );
  const bite = vi.fn();
  let now = START + 2000;
  for (; bite.mock.calls.length === 0 && now < START + 5000; now += 50) {
    tickMazeRunCritters(run, 50, now, bite, () => {});
  }
  expect(bite.mock.calls).toEqual([[5, "Cave Mite"]]);

  expect([distractMazeCritters(run, now), distractMazeCritters(run, now)]).toEqual([true, false]);
  expect(run.notice).toBe("Spiced crumbs scattered 2 critter(s)!");
  expect(run.critters.map(({ state }) => state)).toEqual(["flee", "flee"]);

  expect(swatInMaze(run, "nearest", "swat-1", now)).toMatchObject({ ok: true, impact: { defeated: true } });
  expect(swatInMaze(run, "nearest", "swat-2", now)).toMatchObject({ ok: false, reason: "cooldown" });
  expect(mazeRunView(run, now)).toMatchObject({ critters: [{ state: "flee" }], strikes: [{ id: "swat-1" }] });
});

test("chalk marks a cell once, and the oldest mark fades", () => {
  const run = newRun();
  for (let gx = 0; gx < 30; gx++) {
    standAt(run, { gx: gx % 21, gy: Math.floor(gx / 21) });
    chalkMazeCell(run, gx === 29 ? "" : "★★★");
  }
  expect(run.chalkMarks).toHaveLength(24);
  expect(run.chalkMarks.map(({ symbol }) => symbol).slice(-2)).toEqual(["★★", "•"]);
  chalkMazeCell(run, "✓");
  expect(run.chalkMarks).toHaveLength(24);
});
