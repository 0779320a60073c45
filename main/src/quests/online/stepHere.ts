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
  { you, tunnelMaze, encounter }: GameState,
): boolean {
  const target = step?.mode === "exact" ? step.target : undefined;
  if (tunnelMaze) return target === "cave_entrance";
  if (you.surface) return target === "own_machine" && (you.surface.buildingTemplate ?? "CABIN") !== "CABIN";
  return !encounter && !you.skiff;
}
