/*
 * Checks whether a walking player has come near enough to what `state.goal` names, then stops them
 * and uses it. Targets and furniture go through `arriveAtTargets`, creatures, finds and the dragon
 * through `arriveOutdoors`. Both read the same goal, whose pending fields say what is meant, and
 * `walkPath`, which is empty once the walk is over. A call that finds the goal too far off leaves
 * a walk that is still under way alone, so the checks can be repeated as the player moves.
 */
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { actionOf, isUsable } from "@brindova/content/usables";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { targetFromAfar, whyUnused } from "../../scene/buildings/targets";
import { interactionRange, isWithinTargetReach } from "../../scene/reach";
import { starterDragonAt } from "../../scene/starterDragon";
import { arriveAtBreaker } from "./breaker";
import { standsAt } from "./elbowRoom";
import { FURNITURE_USES } from "./furniture";
import { meetNpc, npcReach } from "./meeting";
import { isOutdoors, ownEntity, serverNow, targetOf } from "./place";
import { portalInReach } from "./portals";
import type { ForageProp, SceneState } from "./state";
import { askOnce, inReachOf, isTooEarly, isWithinArms, useTarget } from "./targetUse";
import { stopWalking, walkToUse } from "./walking";

/** Uses what the player has walked up to. */

export const FORAGE_REACH = 288;

export const isDoor = (action: string) => actionOf(action)?.tap === "door";

/** Goes by the server's position of the player. Answers whether they stop here. */
export function arriveAtTargets(state: SceneState, snapshot: Snapshot): boolean {
  // Furniture is looked at only if no target has stopped the player, so one call does not use
  // both.
  return arriveAtTarget(state, snapshot) || arriveAtFurniture(state, snapshot);
}

function arriveAtTarget(state: SceneState, snapshot: Snapshot): boolean {
  const { model } = state;
  const id = state.goal?.pendingActivateId;
  if (!id) return false;
  const { game } = snapshot;
  const target = targetOf(game, id);
  const isPortal = isUsable(id, "home-portal");
  // A portal that is missing or has run out ends the walk before any reach is measured. One whose
  // `expiresAt` equals the server's time counts as gone.
  if (isPortal && !(target?.portal && target.portal.expiresAt > serverNow(model, game))) {
    stopWalking(state);
    model.hint?.("The Home Portal is no longer available.");
    return true;
  }
  const player = ownEntity(snapshot);
  const building = game.worldStructures?.find((one) => one.id === id);
  // Here the goal names the building and not yet a target in it. Nobody has arrived, so the answer
  // is false whatever `comeToBuilding` decides.
  if (building && player) {
    comeToBuilding(state, snapshot, building);
    return false;
  }
  if (!target || !player) {
    // What is far off becomes usable on the way.
    if (state.walkPath.length === 0) state.goal = null;
    return false;
  }
  const isInReach = target.portal
    ? portalInReach(state, game, player, target)
    : isDoor(target.action)
      ? isWithinTargetReach(player, target)
      : inReachOf(snapshot, target);
  const isThere =
    isDoor(target.action) || (isWithinArms(snapshot, player, target) && hasRoom(state, snapshot));
  // Out of reach nothing happens. In reach but still walking, the player goes on until the target
  // is within arms' length and the place is free; a door asks for neither. Once the path is empty,
  // plain reach is enough, so a walk that ended a little short or on a crowded place still uses
  // the target.
  if (!isInReach || (state.walkPath.length > 0 && !isThere)) return false;
  stopWalking(state);
  if (isDoor(target.action)) {
    // When it is too early for a target, the player stops all the same and the answer is true, but
    // nothing is used.
    askOnce(state, target.id, () => model.interact?.("INTERACT_START", { target_id: target.id }));
  } else if (!isTooEarly(state, target)) useTarget(state, target);
  return true;
}

/** Goes on to use a building that was tapped from afar, as soon as the server says what can be done there. */
function comeToBuilding(state: SceneState, snapshot: Snapshot, building: WorldStructure): void {
  const { targets, you } = snapshot.game;
  const target = targetFromAfar(targets, building.id, state.predicted.avatar);
  const closed = target && whyClosed(target);
  if (target && !closed) walkToUse(state, target, snapshot);
  else if (closed || state.walkPath.length === 0) {
    state.goal = null;
    state.model.hint?.(closed || whyUnused(building, you.id));
  }
}

/** What keeps the player out of somebody's House, in the words of the server. */
export const whyClosed = ({ id, state }: GameTarget): string | undefined =>
  isUsable(id, "world-cabin") ? state : undefined;

/** Nobody stops where somebody else stands. */
function hasRoom(state: SceneState, snapshot: Snapshot): boolean {
  return !standsAt(state, snapshot, state.predicted.avatar);
}

function arriveAtFurniture(state: SceneState, snapshot: Snapshot): boolean {
  const piece = state.goal?.pendingCabinFurniture;
  const { you } = snapshot.game;
  const player = ownEntity(snapshot);
  if (!piece || !player || !you.surface || you.resting) return false;
  const { place, reach, use } = FURNITURE_USES[piece];
  // Somebody in the way keeps the player walking only while path is left. At its end the piece is
  // used in spite of them.
  const goesOn = state.walkPath.length > 0 && !hasRoom(state, snapshot);
  if (planeDistance(player, place) > reach || goesOn) return false;
  stopWalking(state);
  use(state);
  return true;
}

/** The same for creatures and finds outdoors, by the position that the player sees. */
export function arriveOutdoors(
  state: SceneState,
  game: GameState,
  own: Readonly<Point>,
  wallMs: number,
): void {
  const { goal } = state;
  if (!goal || !isOutdoors(game)) return;
  // If several pending fields are set, only the first in this order is handled.
  if (goal.pendingNpcInteractId) arriveAtNpc(state, game, own, goal.pendingNpcInteractId);
  else if (goal.pendingBreaker) arriveAtBreaker(state, game, own, goal.pendingBreaker);
  else if (goal.pendingCritterId) arriveAtCritter(state, game, own, goal.pendingCritterId);
  else if (goal.pendingForageProp) arriveAtProp(state, own, goal.pendingForageProp);
  else if (goal.pendingDragonInteract) arriveAtStarterDragon(state, own, starterDragonAt(game, wallMs));
}

function arriveAtStarterDragon(state: SceneState, own: Readonly<Point>, dragon: Readonly<Point>): void {
  if (pointDistance(dragon, own) <= STARTER_DRAGON.reachRadius) greetDragon(state);
  else if (state.walkPath.length === 0) state.goal = null;
}

function arriveAtCritter(state: SceneState, game: GameState, own: Readonly<Point>, id: string): void {
  const critter = game.farmCritters?.find((one) => one.id === id);
  const isThere = critter && pointDistance(critter, own) <= interactionRange(critter);
  // A critter that is gone or a path that is used up ends the walk too, but only an arrival shoos
  // anything.
  if (isThere || !critter || state.walkPath.length === 0) stopWalking(state);
  if (isThere) state.model.interact?.("FARM_SHOO_CRITTER", { critter_id: id });
}

function arriveAtProp(state: SceneState, own: Readonly<Point>, prop: ForageProp): void {
  // A find exactly 288 away is in reach, one 289 away is not.
  const isThere = pointDistance(prop, own) <= FORAGE_REACH;
  if (isThere || state.walkPath.length === 0) stopWalking(state);
  const payload = { prop_id: prop.id, prop_kind: prop.kind, prop_name: prop.name };
  if (isThere) state.model.interact?.("FORAGE_WORLD_PROP", payload);
}

function arriveAtNpc(state: SceneState, game: GameState, own: Readonly<Point>, id: string): void {
  const npc = game.npcs?.find((one) => one.id === id);
  if (!npc) {
    state.goal = null;
    return;
  }
  // If the player has stopped out of its reach, it has moved on: they follow.
  if (pointDistance(npc, own) > npcReach(id) && state.walkPath.length > 0) return;
  meetNpc(state, game, own, npc);
}

export function greetDragon(state: SceneState): void {
  stopWalking(state);
  state.dragonCelebrateSeq++;
  state.model.interact?.("DRAGON_INTERACT", {});
}
