import { dragonById } from "@brindova/content/dragons/roster";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { setOut } from "../../scene/steering";
import { offsetBetween } from "./place";
import { forgetIntents, type SceneState } from "./state";
import { NO_WAY, planWalk } from "./walking";

/** Going up to the creatures of the world, and greeting them. */

type Creature = NonNullable<GameState["npcs"]>[number];

const NPC_REACH = 180;
/** Where one stands to speak with them, as a share of their reach. */
const SPEAKING_SHARE = 0.65;
export const SOUTH_OF = 44;

export function npcReach(npcId: string): number {
  return dragonById(npcId)?.behavior.reachRadiusWu ?? NPC_REACH;
}

/** Greets somebody at hand, or sets out to them first. */
export function meetNpc(state: SceneState, game: GameState, player: Readonly<Point>, npc: Creature): void {
  const reach = npcReach(npc.id);
  if (pointDistance(npc, player) <= reach) {
    greetNpc(state, npc, pointDistance(npc, player));
    return;
  }
  const way = offsetBetween(game, player, npc);
  const share = (SPEAKING_SHARE * reach) / Math.hypot(way.x, way.y);
  const beside = { x: Math.round(npc.x + way.x * share), y: Math.round(npc.y + way.y * share) };
  const isOnTheWay = walkUp(state, game, player, beside, { x: npc.x, y: npc.y + SOUTH_OF });
  if (isOnTheWay) state.pendingNpcInteractId = npc.id;
}

/** A dragon answers with its call. */
export function greetNpc(state: SceneState, { id }: Creature, distance: number): void {
  const { model, gameSfx } = state;
  forgetIntents(state);
  state.walkPath = [];
  model.interact?.("NPC_INTERACT", { npc_id: id });
  const audio = dragonById(id)?.audio;
  if (audio) gameSfx.playSpatial(audio.callSfx, distance, audio.audibleRangeWu, 0, model.muteEffects, 0);
}

/** Sets out to the first of the goals that can be walked to. Answers whether there is one. */
export function walkUp(
  state: SceneState,
  game: GameState,
  player: Readonly<Point>,
  ...goals: readonly Point[]
): boolean {
  forgetIntents(state);
  const path = goals.reduce<Point[]>(
    (found, goal) => (found.length > 0 ? found : planWalk(state, player, goal, game)),
    [],
  );
  setOut(state, path, state.predicted.avatar);
  if (path.length === 0) state.model.hint?.(NO_WAY);
  return path.length > 0;
}
