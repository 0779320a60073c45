import { type Point, worldOffset } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget, Portal } from "@brindova/protocol/gameState";
import { walkableNear } from "@brindova/rules/game/collision";
import { canReachArch } from "@brindova/rules/game/reach";
import { aheadOf, bearingTowards } from "../../scene/buildings/outlook";
import { serverNow, surroundingsOf } from "./place";
import type { SceneState } from "./state";

export type PortalTarget = GameTarget & { portal: Portal };

export function isPortal(target: GameTarget | undefined): target is PortalTarget {
  return target?.portal !== undefined;
}

/** Whether a Home Portal stands open right before a point, with nothing in between. */
export function portalInReach(
  { model }: Pick<SceneState, "model">,
  game: GameState,
  from: Readonly<Point>,
  target: GameTarget,
): boolean {
  const { portal } = target;
  if (!portal || portal.expiresAt <= serverNow(model, game)) return false;
  const gate = { arch: { x: target.x, y: target.y }, approach: portal.approach };
  return canReachArch(from, gate, walkableNear(game.worldStructures ?? [], from));
}

const ASIDE = 0.28;

/** Turns the view towards a portal, past the houses that would hide it or the player. */
export function framePortal(
  state: SceneState,
  game: GameState,
  from: Readonly<Point>,
  portal: Readonly<Point>,
): void {
  const yaw = bearingTowards(surroundingsOf(state, game, from), worldOffset(from, portal), ASIDE);
  const { x, y } = aheadOf(yaw);
  state.engine.followCamera.facePoint(2 * x, 2 * y, state.model.reducedMotion, 0);
}
