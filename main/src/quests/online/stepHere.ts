import { CLEAR_SKY_MS } from "@brindova/content/expeditions/hall-guide";
import type { QuestGuidance } from "@brindova/content/quests/types";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";

const WELCOME_REACH = 380;

/** A dragon greets the player, or flies for them: for that moment nothing may hide it. */
export function isWelcomed({ npcs = [] }: GameState, player: Readonly<Point>): boolean {
  return npcs.some(
    (npc) =>
      (npc.state === "interact_engaged" || npc.state === "celebrate_depart") &&
      planeDistance(npc, player) <= WELCOME_REACH,
  );
}

/** Whether the step of a story has anything to do with where the player is. Voyages and houses have their own tasks. */
export function isStepHere(
  step: QuestGuidance | undefined,
  { now, you, tunnelMaze, encounter }: GameState,
): boolean {
  const target = step?.mode === "exact" ? step.target : undefined;
  if (tunnelMaze) return target === "cave_entrance";
  if (you.surface) return target === "own_machine" && (you.surface.buildingTemplate ?? "CABIN") !== "CABIN";
  // Where all is done and everybody has seen it, what is left is to be decided in the Journal.
  if (encounter?.closed) return step?.mode === "decision" && now - encounter.effect.at >= CLEAR_SKY_MS;
  return !encounter && !you.skiff;
}
