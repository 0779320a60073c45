import { dragonById } from "@brindova/content/dragons/roster";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { LEVEL_TILT } from "../../engine3d/followCamera";
import { aheadOf, bearingTowards } from "../../scene/buildings/outlook";
import { offsetBetween, surroundingsOf } from "./place";
import type { Goal, SceneState } from "./state";
import { NO_WAY, planWalk, stopWalking, walkAlong } from "./walking";

/** Going up to the creatures of the world, and greeting them. */

type Creature = NonNullable<GameState["npcs"]>[number];

const NPC_REACH = 180;
/** How far from them the player stops, as a share of their reach. */
const SPEAKING_SHARE = 0.65;
export const SOUTH_OF = 44;

export function npcReach(npcId: string): number {
  return dragonById(npcId)?.behavior.reachRadiusWu ?? NPC_REACH;
}

/** Greets somebody at hand, or sets out to them first. */
export function meetNpc(state: SceneState, game: GameState, player: Readonly<Point>, npc: Creature): void {
  if (pointDistance(npc, player) <= npcReach(npc.id)) {
    greetNpc(state, game, player, npc);
    return;
  }
  const way = offsetBetween(game, player, npc);
  const share = (SPEAKING_SHARE * npcReach(npc.id)) / Math.hypot(way.x, way.y);
  const beside = { x: Math.round(npc.x + way.x * share), y: Math.round(npc.y + way.y * share) };
  const south = { x: npc.x, y: npc.y + SOUTH_OF };
  walkUp(state, game, player, { pendingNpcInteractId: npc.id }, beside, south);
}

/** A dragon answers with its call. */
function greetNpc(state: SceneState, game: GameState, player: Readonly<Point>, npc: Creature): void {
  const { model, gameSfx } = state;
  const { id } = npc;
  const distance = pointDistance(npc, player);
  stopWalking(state);
  watchNpc(state, game, player, npc);
  model.interact?.("NPC_INTERACT", { npc_id: id });
  const audio = dragonById(id)?.audio;
  if (audio) gameSfx.playSpatial(audio.callSfx, distance, audio.audibleRangeWu, 0, model.muteEffects, 0);
}

/** The longest answer is a flight of eight seconds. */
const ANSWER_MS = 9000;

function watchNpc(state: SceneState, game: GameState, player: Readonly<Point>, npc: Creature): void {
  const way = offsetBetween(game, npc, player);
  const around = surroundingsOf(state, game, player);
  const level = { ...around, screen: { ...around.screen, tilt: LEVEL_TILT } };
  const aside = bearingTowards(level, way) - Math.atan2(-way.x, -way.y);
  state.watched = { id: npc.id, until: performance.now() + ANSWER_MS, aside };
  state.engine.followCamera.watch(turned(way, aside), state.model.reducedMotion);
}

function turned({ x, y }: Readonly<Point>, aside: number): Point {
  return aheadOf(Math.atan2(-x, -y) + aside);
}

/** Keeps the view on a dragon that answers, until the player looks or goes elsewhere. */
export function keepWatching(
  state: SceneState,
  game: GameState,
  own: Readonly<Point>,
  isSteering: boolean,
): void {
  const { watched, model } = state;
  const { followCamera } = state.engine;
  if (!watched) return;
  const npc = game.npcs?.find(({ id }) => id === watched.id);
  const isOver = performance.now() > watched.until || followCamera.gazeYaw === undefined;
  if (!npc || isOver || isSteering) state.watched = null;
  else if (!model.reducedMotion)
    followCamera.watch(turned(offsetBetween(game, npc, own), watched.aside), false);
}

/** Sets out to the first of the places that can be walked to. Answers whether there is one. */
export function walkUp(
  state: SceneState,
  game: GameState,
  player: Readonly<Point>,
  goal: Goal,
  ...places: readonly Point[]
): boolean {
  const path = places.reduce<Point[]>(
    (found, place) => (found.length > 0 ? found : planWalk(state, player, place, game)),
    [],
  );
  walkAlong(state, path, path.length > 0 ? goal : null);
  if (path.length === 0) state.model.hint?.(NO_WAY);
  return path.length > 0;
}
