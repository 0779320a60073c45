import type { QuestObjective } from "@brindova/content/quests/types";
import { nearestTo, type Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { type QuestStepGuidance, questErrand } from "../../maps/questStep";
import { salvageNodeSummaries } from "../../maps/resource-search/nodes";
import { nearestPlaceFor } from "../../maps/resource-search/resolve";
import type { Errand } from "../../scene/sceneModel";
import { isInOpenWorld } from "../../scene/whereabouts";
import { goodsFor, isShort } from "../journal/goods";
import { craftingPlace } from "./guidance";

const MAKING = "put-work-to-use";

/** The shortest way to put a fitting to use, as the step itself tells. */
export function workFor(step: QuestObjective | undefined): QuestStepGuidance["work"] {
  return step?.id === MAKING ? { itemId: "FRAME", building: "WAYBOARD" } : undefined;
}

/** Where one goes for the step of a story: to what it still takes first. */
export function errandFor(
  step: QuestObjective | undefined,
  guidance: QuestStepGuidance | null,
  game: GameState,
  { x, y }: Readonly<Point>,
): Errand | undefined {
  // The scene knows the way on through a labyrinth.
  if (game.tunnelMaze) return { x, y };
  const missing = goodsFor(step, game.you.bag).find(isShort);
  if (missing) {
    const nodes = salvageNodeSummaries(game.salvageNodes ?? []);
    const level = game.you.characterStats?.level ?? 1;
    return nearestPlaceFor(missing.itemId, nodes, { x, y, level });
  }
  if (!guidance) return undefined;
  const work = workFor(step);
  if (work) {
    // Whoever has made the fitting opens Build.
    const isMade = game.you.bag && countBagItem(game.you.bag, work.itemId) > 0;
    return isMade || !isInOpenWorld(game) ? undefined : craftingPlace(game, { x, y });
  }
  if (guidance.near && step?.guidance.mode === "exact" && step.guidance.target === "cave_entrance") {
    // Whoever stands before the mouth goes in.
    const mouths = game.targets.filter(({ action }) => action === "ENTER_MAZE");
    return nearestTo({ x, y }, mouths);
  }
  // Whoever is to be met is walked to round everything that bars the straight way.
  const npc = guidance.npcId && game.npcs?.find(({ id }) => id === guidance.npcId);
  return npc ? { x: npc.x, y: npc.y, id: npc.id } : questErrand(guidance);
}
