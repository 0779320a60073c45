import { itemDefinition } from "@brindova/content/items/catalog";
import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import {
  nearestSeaCave,
  SEA_CAVE_APPROACH_RADIUS,
  SEA_CAVE_ENTRANCES,
} from "@brindova/content/sea-caves/entrances";
import {
  MAZE_FINGERPRINT_HISTORY,
  type MazeReward,
  TUNNEL_CRITTER_ECOLOGY,
  TUNNEL_MAZE_QUEST,
  TUNNEL_MAZE_TIER_REWARDS,
} from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { SWAT_REFUSALS } from "@brindova/rules/creatures/swat";
import { addItemIgnoringWeight } from "@brindova/rules/inventory/add";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import {
  chalkMazeCell,
  createMazeRun,
  distractMazeCritters,
  interactInMaze,
  type MazeRun,
  type MazeUse,
  swatInMaze,
  tickMazeRunCritters,
} from "@brindova/rules/labyrinth/run";
import { goodsOf, groundItemId } from "@brindova/rules/play/ground";
import { randomHex, randomUuid } from "../../network/random";
import type { MazeAction } from "../types";
import { apply } from "./actions/apply";
import { dropPoint, layOnGround } from "./ground";
import { recoverFromBite } from "./hazards";
import { type MazeHistory, saveMazeHistory } from "./mazeHistory";
import { earnXp, report, say } from "./pack";
import type { PracticeState } from "./state";
import { stopWalking } from "./steering";

/** The sea caves of the sample, and the labyrinths behind them. `now` is frame time, `wallMs` the wall clock. */

const REWARD_MOUTH_WITHIN = 600;

const SOUNDS: Readonly<Partial<Record<MazeUse, string>>> = {
  seal: "seal-pull",
  unlocked_vault: "vault-unlock",
  strongbox: "vault-unlock",
  sluice: "seal-pull",
  seam: "stone-chip",
};

export function nearestCaveMouth(point: Readonly<Point>, radius = 220): SeaCaveEntrance | null {
  const mouth = nearestSeaCave(point);
  return mouth && Math.hypot(mouth.x - point.x, mouth.y - point.y) <= radius ? mouth : null;
}

export function enterMaze(scene: PracticeState, entranceId: string, now: number, wallMs: number): void {
  if (scene.mazeState || scene.inside) return;
  const mouth = nearestCaveMouth(scene.position, SEA_CAVE_APPROACH_RADIUS);
  if (mouth?.id !== entranceId) {
    say(scene, "Walk beside the Sea-Cave mouth to enter.", now, 2600);
    return;
  }
  scene.mazeState = startLocalMazeRun(mouth, scene.mazeHistory, wallMs);
  stopWalking(scene);
  scene.activeGather = null;
  scene.activeBuildId = null;
  say(scene, `Entered ${mouth.name}. Release 3 Seal Valves to unlock the Deep Vault!`, now, 4500);
}

/** Lays out a labyrinth that is not among the last ones, and remembers it. */
export function startLocalMazeRun(entrance: SeaCaveEntrance, history: MazeHistory, wallMs: number): MazeRun {
  const seed = Number.parseInt(randomHex(4), 16);
  const recent = new Set(history.recentFingerprints);
  const layout = generateTunnelMaze(seed, entrance.tier, entrance.id, recent);
  const others = history.recentFingerprints.filter((fingerprint) => fingerprint !== layout.fingerprint);
  history.recentFingerprints = [...others, layout.fingerprint].slice(-MAZE_FINGERPRINT_HISTORY);
  history.lastEntranceId = entrance.id;
  saveMazeHistory(history);
  const runId = `local-maze-${wallMs}-${Math.floor(Math.random() * 10_000)}`;
  return createMazeRun(runId, "player", entrance, layout, wallMs);
}

export function handleLocalMazeAction(
  scene: PracticeState,
  action: MazeAction,
  now: number,
  wallMs: number,
): void {
  const { mazeState: run } = scene;
  if (action.kind === "claimMazeQuest") {
    if (!run && scene.mazeHistory.claimable) claimReward(scene, now);
    return;
  }
  if (!run) return;
  switch (action.kind) {
    case "mazeLeave":
      leaveMaze(scene, run);
      say(scene, `Climbed out of ${run.entrance.name}.`, now, 3000);
      return;
    case "mazeChalk":
      chalkMazeCell(run, action.symbol);
      scene.sfx.play("chalk-scratch");
      report(scene);
      return;
    case "mazeDistract":
      if (distractMazeCritters(run, wallMs)) report(scene);
      return;
    case "mazeSwat":
      swat(scene, run, action.critterId, now, wallMs);
      return;
    case "mazeInteract":
      interact(scene, run, now);
  }
}

/** Bites hurt, and whom they beat somebody carries outside. */
export function tickLabyrinth(scene: PracticeState, delta: number, now: number, wallMs: number): void {
  const { mazeState: run } = scene;
  if (!run) return;
  const bite = (damage: number, name: string) => {
    if (scene.mazeState !== run) return;
    const { hp } = scene.charStats;
    if (hp > damage) {
      scene.charStats = { ...scene.charStats, hp: hp - damage };
      run.notice = `${name} nibbled you for ${damage} HP!`;
      report(scene);
      return;
    }
    leaveMaze(scene, run);
    const recovered = recoverFromBite(scene);
    say(
      scene,
      `Overwhelmed by ${name}! Pulled safely outside with gear intact (${recovered} HP).`,
      now,
      6000,
    );
  };
  tickMazeRunCritters(run, delta, wallMs, bite, () => scene.sfx.play("critter-skitter"));
}

function leaveMaze(scene: PracticeState, { entrance }: MazeRun): void {
  scene.position = { x: entrance.x, y: entrance.y };
  scene.mazeState = null;
  stopWalking(scene);
}

function interact(scene: PracticeState, run: MazeRun, now: number): void {
  const used = interactInMaze(run);
  if (!used) return;
  const sound = SOUNDS[used];
  if (sound) scene.sfx.play(sound);
  if (used === "decoy") {
    const bag = addItemIgnoringWeight(scene.bag, "SEASALT_RATION", 1).inventory;
    apply(scene, { changes: { bag } }, now);
  }
  if (used === "exit") comeOut(scene, run, now);
  report(scene);
}

function comeOut(scene: PracticeState, run: MazeRun, now: number): void {
  leaveMaze(scene, run);
  if (!run.strongboxClaimed) {
    say(scene, `Stepped back outside ${run.entrance.name}.`, now, 5500);
    return;
  }
  scene.mazeHistory.claimable = true;
  saveMazeHistory(scene.mazeHistory);
  scene.sfx.play("vault-unlock");
  say(scene, "Escaped with the Strongbox! Click Collect Reward to claim your quest haul.", now, 5500);
}

function swat(scene: PracticeState, run: MazeRun, critterId: string, now: number, wallMs: number): void {
  const done = swatInMaze(run, critterId, randomUuid(), wallMs, scene.bag.equipment.mainhand?.itemId);
  if (!done.ok) {
    say(scene, SWAT_REFUSALS[done.reason], now, 1800);
    return;
  }
  scene.sfx.play("critter-swat");
  report(scene);
  const beaten = done.impact.defeated && run.critters.find(({ id }) => id === done.impact.targetId);
  if (!beaten) return;
  const { name, swatXp } = TUNNEL_CRITTER_ECOLOGY[beaten.species];
  earnXp(scene, swatXp);
  say(scene, `${name} driven off. +${swatXp} XP`, now, 1800);
}

/** The first clear pays best; later ones pay by the cave. */
export function mazeClearReward(clearCount: number, { tier }: Pick<SeaCaveEntrance, "tier">): MazeReward {
  return clearCount === 0 ? TUNNEL_MAZE_QUEST.firstClearReward : TUNNEL_MAZE_TIER_REWARDS[tier];
}

function claimReward(scene: PracticeState, now: number): void {
  const { mazeHistory: history } = scene;
  const mouth = nearestCaveMouth(scene.position, REWARD_MOUTH_WITHIN) ?? SEA_CAVE_ENTRANCES[0];
  const { coins, xp, resources, items } = mazeClearReward(history.clearCount, mouth);
  history.claimable = false;
  history.clearCount++;
  saveMazeHistory(history);

  const materials = Object.entries(resources).map(([resource, qty]) => ({
    itemId: groundItemId({ kind: "resource", resource: resource as keyof typeof resources, qty }),
    qty,
  }));
  for (const { itemId, qty } of [...materials, ...items]) {
    const { inventory: bag, remainder } = addItemIgnoringWeight(scene.bag, itemId, qty);
    apply(scene, { changes: { bag } }, now);
    // What the bag has no slot for lies at the player's feet.
    const item = remainder > 0 ? itemDefinition(itemId) : undefined;
    if (item) layOnGround(scene, goodsOf(item.id, remainder), dropPoint(scene));
  }
  scene.charStats = { ...scene.charStats, coins: scene.charStats.coins + coins };
  earnXp(scene, xp);
  scene.sfx.play("vault-unlock");
  const { title } = TUNNEL_MAZE_QUEST;
  say(scene, `${title} Reward Claimed! +${coins} Crowns, +${xp} XP & supplies.`, now, 5500);
}
