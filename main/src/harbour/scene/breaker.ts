import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import {
  BREAKER_REACH,
  type BreakerControl,
  breakerAdvice,
  breakerControlPoints,
} from "@brindova/rules/creatures/breaker";
import { planeDistance } from "@brindova/rules/game/tiles";
import { ownEntity } from "./place";
import type { SceneState } from "./state";
import { startWalkTo, stopWalking } from "./walking";

/** The way to the Breaker's controls, and what the beast itself means to whoever points at it. */

/** Right at a control, in world units. */
const AT_HAND = 40;

type Breaker = NonNullable<GameState["breaker"]>;

/** Whoever has not joined can only ring the bell. The beast means its open vent. */
function meantControl(breaker: Breaker, control?: BreakerControl) {
  const points = breakerControlPoints(breaker);
  const bell = points.find((point) => point.control === "bell" && point.active);
  return bell ?? points.find((point) => point.active && point.control === (control ?? breaker.vent));
}

/** Works at a control, goes there first, or says what it waits for. */
export function workAtBreaker(state: SceneState, snapshot: Snapshot, control?: BreakerControl): boolean {
  const { breaker } = snapshot.game;
  const own = ownEntity(snapshot);
  if (!breaker || !own) return false;
  state.objectPose = null;
  state.goal = null;
  const meant = meantControl(breaker, control);
  if (!meant || meant.control !== control) state.model.hint?.(breakerAdvice(breaker));
  if (!meant) return true;
  if (planeDistance(meant, own) <= BREAKER_REACH) use(state, breaker, meant.control);
  else {
    startWalkTo(state, meant, snapshot, AT_HAND);
    state.goal = { pendingBreaker: meant.control };
  }
  return true;
}

function use({ model }: SceneState, { roundId }: Breaker, control: BreakerControl): void {
  model.interact?.("BREAKER_USE", { control, round_id: roundId });
}

/** Does what the player came for, if it can still be done. */
export function arriveAtBreaker(
  state: SceneState,
  { breaker }: GameState,
  own: Readonly<Point>,
  control: BreakerControl,
): void {
  const hasStopped = state.walkPath.length === 0;
  const point = breaker && breakerControlPoints(breaker).find((one) => one.control === control && one.active);
  const isThere = point && planeDistance(point, own) <= (hasStopped ? BREAKER_REACH : AT_HAND);
  if (point && !isThere && !hasStopped) return;
  stopWalking(state);
  if (isThere) use(state, breaker, control);
}
