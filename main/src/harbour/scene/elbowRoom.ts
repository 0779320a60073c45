import type { Point } from "@brindova/content/world-geography/units";
import type { Snapshot } from "@brindova/protocol/messages";
import { ELBOW_ROOM } from "@brindova/rules/game/freeGround";
import { commitmentOf } from "../../scene/contribution";
import { setOut } from "../../scene/steering";
import { pedestalAt } from "./pedestals";
import { heldPoint, offsetBetween } from "./place";
import type { SceneState } from "./state";
import { localWalkable } from "./walking";

/** Whoever walks to where somebody stands stops beside them, and nobody stays standing in a stone. */

/** How near to the end of a way the player looks whether it is taken, in world units. */
const LAST_STEPS = 3 * ELBOW_ROOM;
/** The directions from the other in which to stop. Beside them first, so that neither hides the other. */
const SIDES = [1, -1, 2, -2, 0, 3, -3, 4].map((eighth) => (eighth * Math.PI) / 4);

/** Somebody who stands so near to a place that two people would overlap there. */
export function standsAt(
  state: SceneState,
  { entities, you_id, game }: Snapshot,
  place: Readonly<Point>,
): Point | undefined {
  const { crew } = state.predicted;
  return entities
    .filter(({ id }) => id !== you_id)
    .map((other) => heldPoint(other, crew, game))
    .find((other) => distanceIn(game, other, place) < ELBOW_ROOM);
}

/** Moves the end of the way aside when the player comes near it and finds it taken. */
export function stopBesideOthers(state: SceneState, snapshot: Snapshot): void {
  const { walkPath, predicted } = state;
  const { game } = snapshot;
  const [end] = walkPath;
  if (walkPath.length !== 1 || distanceIn(game, end, predicted.avatar) > LAST_STEPS) return;
  const other = standsAt(state, snapshot, end);
  if (!other) return;
  const place = placeBeside(state, snapshot, other, end);
  if (place) state.walkPath = [place];
}

/** How long somebody may stand in a stone: they may have come to use something there. */
const PATIENCE_MS = 400;

/** Call it in every frame in which the player stands still. */
export function stepOutOfStone(state: SceneState, snapshot: Snapshot, frameMs: number): void {
  const { predicted, model } = state;
  const { game, you_id } = snapshot;
  const { avatar } = predicted;
  const isBusy =
    game.you.interaction || model.paused || model.suspended || commitmentOf(game.activities, you_id);
  const stone = isBusy ? undefined : pedestalAt(game, avatar);
  state.inStoneMs = stone ? state.inStoneMs + frameMs : 0;
  if (!stone || state.inStoneMs < PATIENCE_MS) return;
  const place = placeBeside(state, snapshot, stone, avatar);
  if (place) setOut(state, [place], avatar);
}

/** A free place beside somebody or something, as near as possible to where the player wants to be. */
function placeBeside(
  state: SceneState,
  snapshot: Snapshot,
  other: Readonly<Point>,
  wanted: Readonly<Point>,
): Point | undefined {
  const { predicted, engine } = state;
  const { game } = snapshot;
  const back = offsetBetween(game, predicted.avatar, other);
  const isWalkable = localWalkable(game, engine);
  const places = SIDES.map((side) => {
    const angle = Math.atan2(back.y, back.x) + side;
    // A little more, so that it counts as free.
    return {
      x: other.x + (ELBOW_ROOM + 1) * Math.cos(angle),
      y: other.y + (ELBOW_ROOM + 1) * Math.sin(angle),
    };
  }).filter((place) => isWalkable(place.x, place.y) && !standsAt(state, snapshot, place));
  const away = (place: Readonly<Point>) => Math.round(distanceIn(game, place, wanted));
  return places.sort((a, b) => away(a) - away(b))[0];
}

function distanceIn(game: Snapshot["game"], a: Readonly<Point>, b: Readonly<Point>): number {
  const { x, y } = offsetBetween(game, a, b);
  return Math.hypot(x, y);
}
