import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { clearOfAdventureSite } from "@brindova/rules/game/adventure-sites";
import { isWalkable, type WalkOptions } from "@brindova/rules/game/collision";
import { clearOfHomeFormation } from "@brindova/rules/game/formation";
import { collisionIndexOf } from "@brindova/rules/game/open-world";
import { planeDistance } from "@brindova/rules/game/tiles";
import { readHouseLayout } from "@brindova/rules/house/read";
import { isWalkableInHouse } from "@brindova/rules/house/walking";
import { isMazeCircleClear } from "@brindova/rules/labyrinth/grid";
import { homeGround, mazeOf } from "@brindova/rules/locomotion/context-step";
import { unwrapNear } from "../../engine3d/sceneView";
import { stopBeforeDoor } from "../../scene/buildings/doorways";
import { isDiagram } from "../../scene/puzzleControl";
import { interactionRange, type ReachableTarget } from "../../scene/reach";
import type { WalkableTest } from "../../scene/sceneInput";
import { explainRun, setOut, startAutoRun, stopAutoRun } from "../../scene/steering";
import { planFarWalkPath } from "../../scene/tapWalk";
import { emptiedAt, NOT_CHARTED, planTunnelWalk } from "../../scene/tunnels";
import { heldPoint, isWrapping, ownCrew } from "./place";
import type { Goal, SceneEngine, SceneState } from "./state";

/** Walking to a place that was tapped or chosen. */

/** Sets out along a path. `goal` replaces what the player was on the way to before. */
export function walkAlong(state: SceneState, path: readonly Point[], goal: Goal | null = null): void {
  setOut(state, path, state.predicted.avatar);
  state.objectPose = null;
  state.goal = goal;
}

export function stopWalking(state: SceneState): void {
  state.walkPath = [];
  state.goal = null;
}

export const NO_WAY = "Cannot walk to that spot.";

/**
 * Whether the player may stand at a point, in the units of the place that they are in. No way is planned
 * through water, but players may steer into it.
 */
export function localWalkable(game: GameState, engine: SceneEngine, options?: WalkOptions): WalkableTest {
  const { you, tunnelMaze, encounter, worldStructures = [] } = game;
  if (tunnelMaze) {
    const maze = mazeOf(tunnelMaze);
    const { seamOpened: openedSeam, sluicesOpened: openedSluices, vault } = tunnelMaze;
    const opened = { openedSeam, openedSluices, vaultUnlocked: vault.unlocked };
    return (x, y) => isMazeCircleClear(maze, { x, y }, opened);
  }
  if (you.surface) {
    const { floor, buildingTemplate } = you.surface;
    const layout = readHouseLayout(game.verticalHome);
    return (x, y) => isWalkableInHouse({ x, y }, floor, layout, buildingTemplate);
  }
  if (encounter) return (x, y) => clearOfAdventureSite({ x, y }, encounter);
  if (you.openWorld) {
    const index = collisionIndexOf(worldStructures);
    return (x, y) =>
      isWalkable({ x, y }, worldStructures, [], index, options) && !engine.isBlockedByWorldObject(x, y);
  }
  const crew = ownCrew(game);
  if (!crew) return () => false;
  const { surfaces, extraRects } = homeGround(game, crew);
  return (x, y) => clearOfHomeFormation({ x, y }, surfaces, extraRects);
}

/**
 * Sets out to a point, or says why not. The point is one of the world, or of the room that the player is in. If
 * something stands on it, the way ends within `reach` of it, in world units.
 */
export function startWalkTo(state: SceneState, to: Readonly<Point>, { game }: Snapshot, reach = 0): void {
  stopAutoRun(state);
  if (!ownCrew(game)) return;
  const { tunnelMaze } = game;
  const { avatar, crew } = state.predicted;
  if (tunnelMaze) {
    const maze = mazeOf(tunnelMaze);
    const route = planTunnelWalk(maze, avatar, to, { openedSeam: tunnelMaze.seamOpened });
    walkAlong(state, route ?? []);
    const answer = route ? emptiedAt(maze, route, game.targets) : NOT_CHARTED;
    if (answer) state.model.hint?.(answer);
    return;
  }
  const place = nearestPlace(state.engine, heldPoint(to, crew, game), avatar, game);
  const isWalkable = walkableFrom(state.engine, avatar, game);
  const plan = planFarWalkPath(avatar, place, { isWalkable, reach });
  walkAlong(state, plan?.path ?? []);
  if (!plan) state.model.hint?.(NO_WAY);
}

/** Where a thing's own place can't be reached, the way ends at this share of its reach. */
const REACHED = 0.75;

export function walkUpTo(state: SceneState, target: ReachableTarget & Point, snapshot: Snapshot): void {
  const place = snapshot.game.encounter ? besideStation(target, state.predicted.avatar) : target;
  startWalkTo(state, place, snapshot, REACHED * interactionRange(target));
}

/** How far from its middle the player stops before a thing on an expedition's ground, which bars no way. */
const BESIDE = 32;
/** Before a star diagram, beside the switch in its middle: a phone shows all three from there, and none is hidden. */
const BESIDE_SWITCH = 18;

function besideStation({ id, x, y }: ReachableTarget & Point, from: Readonly<Point>): Point {
  const away = planeDistance({ x, y }, from);
  if (isDiagram({ id })) return { x: x + (from.x < x ? -BESIDE_SWITCH : BESIDE_SWITCH), y: y + BESIDE };
  if (away < 1) return { x, y: y + BESIDE };
  return { x: x + ((from.x - x) / away) * BESIDE, y: y + ((from.y - y) / away) * BESIDE };
}

/** Walks up to something, and uses it on arrival. */
export function walkToUse(state: SceneState, target: ReachableTarget & Point, snapshot: Snapshot): void {
  walkUpTo(state, target, snapshot);
  state.goal = { pendingActivateId: target.id };
}

/** Ways lead through water only for a player who is in it already. */
function walkableFrom(engine: SceneEngine, from: Readonly<Point>, game: GameState) {
  const isWalkable = localWalkable(game, engine);
  const isSwimmable = localWalkable(game, engine, { allowSwim: true });
  return !isWalkable(from.x, from.y) && isSwimmable(from.x, from.y) ? isSwimmable : isWalkable;
}

/** The way from where the server has the player, or none. */
export function planWalk(
  { engine }: SceneState,
  from: Readonly<Point>,
  to: Readonly<Point>,
  game: GameState,
): Point[] {
  const isWalkable = walkableFrom(engine, from, game);
  return planFarWalkPath(from, nearestPlace(engine, to, from, game), { isWalkable })?.path ?? [];
}

/** Beside a tree or a rock, if one stands there. As the world wraps, a place has copies: the nearest is taken. */
function nearestPlace(
  engine: SceneEngine,
  goal: Readonly<Point>,
  from: Readonly<Point>,
  game: GameState,
): Point {
  if (!isWrapping(game)) return { x: goal.x, y: goal.y };
  const { width, height } = WORLD_DIMENSIONS;
  const copy = { x: unwrapNear(goal.x, from.x, width), y: unwrapNear(goal.y, from.y, height) };
  const near = stopBeforeDoor(copy, game.worldStructures ?? []);
  if (!engine.isBlockedByWorldObject(near.x, near.y)) return near;
  // From its very middle the way out could lead to any side.
  const away = Math.max(1, planeDistance(near, from));
  const { x, y } = engine.resolveWorldObjectCollision(
    near.x + (from.x - near.x) / away,
    near.y + (from.y - near.y) / away,
  );
  return { x: unwrapNear(x, from.x, width), y: unwrapNear(y, from.y, height) };
}

/** Runs on by itself, in a direction of the world or where the camera looks. */
export function startPointerAutoRun(state: SceneState, direction: Point | null): void {
  state.lastTap = null;
  state.goal = null;
  startAutoRun(state, direction);
  const word = explainRun(state);
  if (word) state.model.hint?.(word);
}

/** Also when the player begins to aim or throws something. */
export function stopForBuildingMenu(state: SceneState): void {
  stopWalking(state);
  state.holdWalk = null;
  state.lastTap = null;
}
