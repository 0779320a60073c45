/*
 * Plays whole labyrinth runs and checks what the deeds, the critter tick and walking do to the
 * shared records. Each test takes a member from newRun, puts them somewhere or lets them step,
 * then reads the run, the member or mazeRunView. The records change in place, so a `run` taken at
 * the top of a test also shows what happens later. Moments are handed in as numbers, so nothing
 * waits on a clock.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { expect, test, vi } from "vitest";
import { createMazeCritter } from "../creatures/critters";
import { chalkMazeCell, distractMazeCritters, interactInMaze, swatInMaze } from "./deeds";
import { generateTunnelMaze } from "./generate";
import { mazeCellCentre, mazeNextStep, toMazeCell } from "./grid";
import {
  canJoinMazeRun,
  createMazeRun,
  joinMazeRun,
  type MazeMember,
  stepMazeMember,
  tickMazeRunCritters,
} from "./run";
import type { MazeCell } from "./sight";
import { mazeRunView } from "./view";

/**
 * Later than 0, where the cooldowns of a new member start.
 */
const START = 10_000;

/**
 * Builds a separate run with one member, who stands at the spawn cell and is invulnerable until
 * START + 1500.
 */
function newRun(): MazeMember {
  return joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], generateTunnelMaze(7)), "player", START);
}

/**
 * Sets the position alone: no wall stops the move and no fog is lifted, because lookAround does
 * not run.
 */
function standAt(member: MazeMember, { gx, gy }: MazeCell) {
  member.position = mazeCellCentre(gx, gy);
}

test("three seals open the vault, and its strongbox wakes the second wave", () => {
  const member = newRun();
  const { run } = member;
  const { seals, vault, entrance, returnSeam } = run.layout;
  // Only the surroundings of the spawn and the entrance are charted at first, so no seal is listed
  // and the vault is given as (0, 0).
  expect(mazeRunView(member, START)).toMatchObject({ seals: [], vault: { gx: 0, gy: 0, unlocked: false } });
  expect(interactInMaze(member)).toBe("exit");
  standAt(member, vault);
  expect(interactInMaze(member)).toBe("barred_vault");
  for (const seal of seals) {
    standAt(member, seal);
    interactInMaze(member);
  }
  expect(run).toMatchObject({ vaultUnlocked: true, escapeTriggered: false });
  expect(member.notice).toContain("released (3/3) — Deep Vault unbarred!");
  standAt(member, vault);
  expect([interactInMaze(member), run.escapeTriggered]).toEqual(["strongbox", true]);
  expect(mazeRunView(member, START).vault).toEqual({ ...vault, unlocked: true, claimed: true });
  standAt(member, returnSeam);
  // An opened seam no longer blocks sight, so the revision must rise even if the member has not
  // moved.
  const before = member.fogRev;
  while (!run.seamOpened) interactInMaze(member);
  expect(member.fogRev).toBeGreaterThan(before);
  standAt(member, entrance);
  expect(interactInMaze(member)).toBe("exit");
});

test("a barred vault right behind the stairs keeps nobody in", () => {
  const member = newRun();
  const { run } = member;
  const { gx, gy } = run.layout.entrance;
  // The run gets a copy of the layout with the barred vault two columns from the stairs, so that
  // both compete for a use that names no target.
  run.layout = { ...run.layout, vault: { gx: gx + 2, gy } };
  expect(interactInMaze(member)).toBe("exit");
});

test("nobody takes anything through the rock, however near it is", () => {
  const member = newRun();
  const { run } = member;
  const { vault, width, cells } = run.layout;
  // Looks for a cell two away from the vault, open itself but with rock between. For a vault at
  // (10, 5) in a maze 21 wide, `away` = 2 along the row gives `between` = 5 * 21 + 10 + 1 = 116,
  // which is cell (11, 5).
  const behind = [-2, 2]
    .flatMap((away) => [
      { gx: vault.gx + away, gy: vault.gy, between: vault.gy * width + vault.gx + away / 2 },
      { gx: vault.gx, gy: vault.gy + away, between: (vault.gy + away / 2) * width + vault.gx },
    ])
    .find(({ between, gx, gy }) => cells[between] === 0 && cells[gy * width + gx]);
  // Unbarred beforehand, so that the refusal below cannot come from the bars. The same call from
  // the vault's own cell then succeeds.
  run.vaultUnlocked = true;
  standAt(member, behind!);
  expect(interactInMaze(member, "maze-vault")).toBeUndefined();
  standAt(member, vault);
  expect(interactInMaze(member, "maze-vault")).toBe("strongbox");
});

test("walking charts the labyrinth", () => {
  const member = newRun();
  const { run } = member;
  const { vault, width } = run.layout;
  const { cellMask } = member;
  const friend = joinMazeRun(run, "friend", START);
  for (let step = 0; step < 12; step++) {
    const next = mazeNextStep(run.layout, member.position, mazeCellCentre(vault.gx, vault.gy), {}, 1000)!;
    const way = { x: next.x - member.position.x, y: next.y - member.position.y };
    // Ten times the distance left is the speed, in units a second, that covers it in 100 ms. The
    // step therefore ends at the next mark instead of beyond it, unless the cap of 160 makes it
    // shorter.
    stepMazeMember(member, way, 100, Math.min(160, Math.hypot(way.x, way.y) * 10));
  }
  const [gx, gy] = [toMazeCell(member.position.x), toMazeCell(member.position.y)];
  expect(member.fogMask[gy * width + gx]).toBe(MAZE_FOG.VISITED);
  expect(mazeRunView(member, START).cellMask).not.toBe(cellMask);
  // The friend's fog was lifted from the same two cells as the walker's, so both began with equal
  // masks, and another member's walk must not change it.
  expect(mazeRunView(friend, START).cellMask, "who has stayed has seen nothing new").toBe(cellMask);
});

test("creatures bite one at a time, run from crumbs and from a swat", () => {
  const member = newRun();
  const { run } = member;
  const { gx, gy } = run.layout.spawn;
  run.critters = ["a", "b"].map((id) =>
    createMazeCritter({ id, species: "CAVE_MITE", gx, gy, spawnWave: "initial" }),
  );
  const bite = vi.fn();
  // The protection from joining ends at START + 1500, so the ticks begin after it.
  let now = START + 2000;
  for (; bite.mock.calls.length === 0 && now < START + 5000; now += 50) {
    tickMazeRunCritters(run, 50, now, bite, () => {});
  }
  // The loop ends with the first tick that brings a bite, so a second mite biting in that same
  // tick would show up here as a second entry.
  expect(bite.mock.calls.map(([, ...bitten]) => bitten)).toEqual([[5, "Cave Mite"]]);

  expect([distractMazeCritters(member, now), distractMazeCritters(member, now)]).toEqual([true, false]);
  expect(member.notice).toBe("Spiced crumbs scattered 2 critter(s)!");
  expect(run.critters.map(({ state }) => state)).toEqual(["flee", "flee"]);

  expect(swatInMaze(member, "nearest", "swat-1", now)).toMatchObject({
    ok: true,
    impact: { defeated: true },
  });
  expect(swatInMaze(member, "nearest", "swat-2", now)).toMatchObject({ ok: false, reason: "cooldown" });
  // Arrays must match in length here: the defeated mite is gone, and the refused swat has left no
  // strike.
  expect(mazeRunView(member, now)).toMatchObject({
    critters: [{ state: "flee" }],
    strikes: [{ id: "swat-1" }],
  });
});

test("two share what was opened and are bitten each on their own, and nobody comes late to the strongbox", () => {
  const first = newRun();
  const { run } = first;
  const second = joinMazeRun(run, "second", START);
  const [seal] = run.layout.seals;
  standAt(first, seal);
  interactInMaze(first);
  expect(second.notice).toContain("(1/3)");
  // The second player has not been near the seal. A pulled seal is shown to everybody, whatever
  // their fog.
  expect(mazeRunView(second, START)).toMatchObject({ partyCount: 2, seals: [{ ...seal, pulled: true }] });

  const { gx, gy } = run.layout.spawn;
  run.critters = [createMazeCritter({ id: "a", species: "CAVE_MITE", gx, gy, spawnWave: "initial" })];
  const bitten: string[] = [];
  for (let now = START + 2000; now < START + 3500; now += 50) {
    tickMazeRunCritters(run, 50, now, ({ id }) => bitten.push(id));
  }
  // The first player stands at the seal, away from the mite. A bite protects for 650 ms, so the
  // 1500 ms leave time for several, and the ids are compared as a set.
  expect(new Set(bitten)).toEqual(new Set(["second"]));
  expect(canJoinMazeRun(run)).toBe(true);
  run.escapeTriggered = true;
  expect(canJoinMazeRun(run)).toBe(false);
});

test("chalk marks a cell once, and the oldest mark fades", () => {
  const member = newRun();
  const { run } = member;
  // Thirty different cells: 21 in the first row, then nine in the second, ending at (8, 1). With
  // 24 marks kept, the first six are gone.
  for (let gx = 0; gx < 30; gx++) {
    standAt(member, { gx: gx % 21, gy: Math.floor(gx / 21) });
    chalkMazeCell(member, gx === 29 ? "" : "★★★");
  }
  expect(run.chalkMarks).toHaveLength(24);
  expect(run.chalkMarks.map(({ symbol }) => symbol).slice(-2)).toEqual(["★★", "•"]);
  const { fogRev } = member;
  chalkMazeCell(member, "✓");
  expect(run.chalkMarks).toHaveLength(24);
  expect(member.fogRev, "or the wall keeps the old mark").toBeGreaterThan(fogRev);
});
