import {
  type Point,
  WORLD_DIMENSIONS,
  worldOffset,
  wrapWorldPoint,
} from "@brindova/content/world-geography/units";
import type { Flotilla, GameState, GameTarget } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import type { PredictedPlayer } from "@brindova/rules/locomotion/context-step";
import type { ZoomKind } from "../../engine3d/sceneView";
import type { Surroundings } from "../../scene/buildings/sight";
import type { SceneModel } from "../../scene/sceneModel";
import { isInOpenWorld, isOutdoors, ownCrew } from "../../scene/whereabouts";
import type { SceneState } from "./state";

export { isOutdoors, ownCrew };

/** Where the player is, and in what units: each question is asked in many places and answered here. */

/** Whether the 3D world shows it. The home islands are on the painted chart, but for what is inside of their houses. */
export function isShownIn3D({ you, encounter }: GameState): boolean {
  return Boolean(you.openWorld || you.surface || encounter);
}

/** Whether positions are points of the world that wraps, and not of a room of its own. */
export function isWrapping(game: GameState): boolean {
  return isInOpenWorld(game);
}

export function sceneKind(game: GameState): ZoomKind {
  if (game.you.surface) return "interior";
  return isWrapping(game) ? "world" : "local";
}

/** The shorter way where the world wraps. */
export function offsetBetween(game: GameState, to: Readonly<Point>, from: Readonly<Point>): Point {
  return isWrapping(game) ? worldOffset(from, to) : { x: to.x - from.x, y: to.y - from.y };
}

/** For a look between the buildings. */
export function surroundingsOf(
  { scale, model, engine }: Pick<SceneState, "scale" | "model" | "engine">,
  { worldStructures: structures = [] }: GameState,
  own: Readonly<Point>,
): Surroundings {
  const { width, height } = scale;
  return { own, structures, screen: { width, height, zoom: model.zoom, tilt: engine.followCamera.tilt } };
}

/** On the home islands a player's position counts from the crew's origin. */
function isHeldFromCrew({ you, encounter }: GameState): boolean {
  return !encounter && !you.surface && !you.openWorld;
}

export function worldPoint({ avatar, crew }: PredictedPlayer, game: GameState): Point {
  const origin = isHeldFromCrew(game) ? crew : { x: 0, y: 0 };
  return { x: origin.x + avatar.x, y: origin.y + avatar.y };
}

/** The other way round. */
export function heldPoint({ x, y }: Readonly<Point>, crew: Readonly<Point>, game: GameState): Point {
  return isHeldFromCrew(game) ? { x: x - crew.x, y: y - crew.y } : { x, y };
}

export function ownEntity({ entities, you_id }: Snapshot): PlayerEntity | undefined {
  return entities.find(({ id }) => id === you_id);
}

/** On the home islands a player may have no crew yet: then they see the first one. */
export function ownOrFirstCrew(game: GameState): Flotilla | undefined {
  return ownCrew(game) ?? game.flotillas[0];
}

export function targetOf({ targets }: GameState, id: string | null | undefined): GameTarget | undefined {
  return id ? targets.find((target) => target.id === id) : undefined;
}

/** The server's clock, now. */
export function serverNow({ receivedAt }: Pick<SceneModel, "receivedAt">, game: GameState): number {
  return game.now + Math.max(0, performance.now() - receivedAt);
}

/** The room's place in the world, as far as it is known; otherwise the middle of the world. */
export function roomOrigin({ origin, snapshot }: Pick<SceneModel, "origin" | "snapshot">): Point {
  if (origin && origin.roomId === snapshot?.room_id) return origin;
  return { x: WORLD_DIMENSIONS.width / 2, y: WORLD_DIMENSIONS.height / 2 };
}

/** Where something of the player's room lies on a map of the world. */
export function pointOnMap(model: Pick<SceneModel, "origin" | "snapshot">, { x, y }: Readonly<Point>): Point {
  if (model.snapshot?.game.you.openWorld !== false) return { x, y };
  const origin = roomOrigin(model);
  return wrapWorldPoint(origin.x + x, origin.y + y);
}

/** The meeting place of the player's crew, in the units of their own position: at sea these count from the shore they left. */
export function meetingPlace(game: GameState): (Point & { label?: string }) | undefined {
  const waypoint = ownCrew(game)?.group?.waypoint;
  const { skiff, worldLocation } = game.you;
  return waypoint && skiff && worldLocation
    ? { ...waypoint, ...worldOffset(worldLocation, waypoint) }
    : waypoint;
}

/** In a house, in a labyrinth and at sea, positions count from elsewhere: there the player is where they left the land. */
export function playerOnMap(
  model: Pick<SceneModel, "origin" | "snapshot">,
  player: Readonly<Point>,
): Readonly<Point> {
  const game = model.snapshot?.game;
  const left = game?.you.openWorld && !isOutdoors(game) ? game.you.worldLocation : undefined;
  return left ?? pointOnMap(model, player);
}
