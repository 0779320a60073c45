import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { searchedGround } from "../../quests/online/guidance";
import { visitNpc } from "./meeting";
import type { SceneState } from "./state";
import { planWalk, walkAlong } from "./walking";

/** Sets out for a dragon: to its ground, from track to track, and at last up to the dragon, each time on arrival. */
export function followTracks(state: SceneState, game: GameState, player: Readonly<Point>, npcId: string) {
  const { place, npcId: found } = searchedGround(npcId, player, game);
  const path = place && !found ? planWetWalk(state, player, place, game) : [];
  if (path.length > 0) {
    walkAlong(state, path, { pendingTracksOf: npcId });
    return;
  }
  // Also where no way leads to its next track.
  state.goal = null;
  const dragon = game.npcs?.find(({ id }) => id === npcId);
  if (dragon) visitNpc(state, game, player, dragon);
}

/** Some places lie behind a river. */
export function planWetWalk(
  state: SceneState,
  from: Readonly<Point>,
  to: Readonly<Point>,
  game: GameState,
): Point[] {
  const dry = planWalk(state, from, to, game);
  return dry.length > 0 ? dry : planWalk(state, from, to, game, { allowSwim: true });
}
