import { stoneLaneOf, tideChannelOf } from "@brindova/content/expeditions/observatory-controls";
import { hasMachines, structureCentre } from "@brindova/content/machines";
import { SEA_CAVE_ENTRANCES, type SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { isHouseDoor, usableOf } from "@brindova/content/usables";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { distanceToFootprint } from "@brindova/rules/game/beside";
import { planeDistance } from "@brindova/rules/game/tiles";
import { whyNoRoom } from "@brindova/rules/play/player";
import { regrowthMessage } from "@brindova/rules/play/regrowth";
import type { PickResult } from "../../../engine3d/picking/context";
import { t } from "../../../i18n";
import { toldHere } from "../../../i18n/told";
import { doorstepOf } from "../../../scene/buildings/doorways";
import { structureTargetFor, targetFromAfar, whyUnused } from "../../../scene/buildings/targets";
import {
  DEFAULT_TARGET_REACH,
  hitsActorBox,
  interactionRange,
  isWithinTargetReach,
} from "../../../scene/reach";
import { onlyFurniture, onlyScenery } from "../../../scene/scenery";
import { crewmatesOf } from "../../../scene/whereabouts";
import { isDoor, whyClosed } from "../arrivals";
import { COURT_EDGE } from "../framing";
import { sayAtGuide } from "../guide";
import { bayIndexOf } from "../nextInHall";
import { isOutdoors, serverNow, targetOf } from "../place";
import { isPortal } from "../portals";
import { askOnce, distanceToTarget, goAndUse, inReachOf, isUsedAtOnce, useTarget } from "../targetUse";
import { startWalkTo, stopWalking, walkToUse, walkUpTo } from "../walking";
import type { PointedAt, TapHandler, WorldTap } from "./tap";
import { whyIdle } from "./whyIdle";

/** Things that can be used: doors, controls, finds and buildings. */

/** A target stands upright: its middle is seen this far above its foot. */
const RAISED = 9;
const LEAST_REACH = 44;
const FINGER_PX = 24;

/** Through a Home Portal, or up to it. */
export const tapPortal: TapHandler = ({ state, snapshot, game, pick }) => {
  const target = targetOf(game, pick?.worldTarget);
  if (!isPortal(target) || state.model.preview) return false;
  state.lastTap = null;
  stopWalking(state);
  state.model.selectTarget?.(target.id);
  if (useTarget(state, target)) return true;
  startWalkTo(state, target.portal.approach, snapshot);
  if (state.walkPath.length > 0) state.goal = { pendingActivateId: target.id };
  return true;
};

export const tapDoor: TapHandler = (tap) => activateAny(tap, doorNear(tap));

/** Where the 3D world shows no doors of its own, a finger need not hit them exactly. */
export function doorNear({ state, game, pick, point }: PointedAt): GameTarget | undefined {
  if (pick && (isOutdoors(game) || pick.eyeLevel || pick.worldTarget)) return undefined;
  const isInside = Boolean(game.you.surface);
  return game.targets.find(
    (target) => isHouseDoor(target) && hitsActorBox(point, target, isInside, state.camera.zoom),
  );
}

/** Nobody walks to a tree whose wood they can't carry: they hear at once what helps. */
export const tapWithoutRoom: TapHandler = ({ state, game, pick }) => {
  const node = game.salvageNodes?.find(({ id }) => id === pick?.nodeId);
  const { bag, carryCapacity } = game.you;
  if (!node?.itemId || node.harvestable === false || !bag || !carryCapacity || !isOutdoors(game))
    return false;
  const refusal = whyNoRoom(bag, carryCapacity, node.itemId);
  if (refusal) state.model.hint?.(refusal);
  return refusal !== undefined;
};

export const tapTarget: TapHandler = (tap) => activateAny(tap, targetMeant(tap));

export function targetMeant(place: PointedAt): GameTarget | undefined {
  const { snapshot, game, pick } = place;
  // What stands in front is meant, even if it can't be used just now.
  const isExact =
    pick && (pick.eyeLevel || pick.nodeId || pick.structureId || pick.seaCaveId || pick.isScenery);
  const target = (pick && targetOfPick(game, pick)) ?? (isExact ? undefined : targetNear(place));
  if (!target || (pick?.isBeside && isPassedBy(target))) return undefined;
  return target.action === "ENTER_MAZE" && !inReachOf(snapshot, target) ? undefined : target;
}

/** A tap on the ground before a door or a cave does not enter it, and one beside a workplace starts no work. */
const isPassedBy = (target: GameTarget): boolean =>
  isHouseDoor(target) || target.action === "ENTER_MAZE" || usableOf(target.id)?.at === "part";

/** What grows far off is seen before it can be used: players walk there, and gather on arrival. What grows back says so. */
export const tapIdleNode: TapHandler = ({ state, snapshot, game, pick }) => {
  const node = game.salvageNodes?.find(({ id }) => id === pick?.nodeId);
  if (!node || !isOutdoors(game)) return false;
  const { harvestable = true, stage = "mature", regrowPercent = 0, nextRegenAt = null } = node;
  if (!harvestable) {
    const now = serverNow(state.model, game);
    state.model.hint?.(regrowthMessage(node, { stage, regrowPercent, nextRegenAt }, now));
    return true;
  }
  walkToUse(state, node, snapshot);
  return true;
};

/**
 * Walks up to a cave, and goes in on arrival. Whoever has tapped the ground beside it stays outside, and so does whoever has
 * not seen its mouth: that looks south, and from behind a cave is a rock like others.
 */
export const tapFarCave: TapHandler = (tap) => {
  const cave = caveFarOff(tap);
  if (!cave) return false;
  const { state, snapshot, pick, player } = tap;
  const mouth = { ...cave, id: mouthOf(cave.id) };
  if (pick?.isBeside || (player && player.y < cave.y)) {
    state.model.hint?.(`${cave.name} · tap its mouth once you are there to go in.`);
    walkUpTo(state, mouth, snapshot);
  } else walkToUse(state, mouth, snapshot);
  return true;
};

export function caveFarOff({ snapshot, game, pick }: PointedAt): SeaCaveEntrance | undefined {
  const cave = SEA_CAVE_ENTRANCES.find(({ id }) => id === pick?.seaCaveId);
  if (!cave || !isOutdoors(game)) return undefined;
  const mouth = targetOf(game, mouthOf(cave.id));
  // Only the ground beside it was meant.
  return mouth && inReachOf(snapshot, mouth) ? undefined : cave;
}

/** A World Gateway is seen long before it can be used: the player walks there, and it opens on arrival. */
export const tapFarGate: TapHandler = ({ state, snapshot, game, pick }) => {
  const gate = game.worldStructures?.find(({ id }) => id === pick?.structureId);
  if (!gate?.waygateName || !isOutdoors(game)) return false;
  walkToUse(state, { ...structureCentre(gate), id: `waygate:${gate.id}` }, snapshot);
  return true;
};

/** Tells where the trail leads. */
export const tapDenSign: TapHandler = ({ state, pick }) => {
  if (!pick?.isDenSign) return false;
  const trail = t("combat.coastTrail", {}, "Optional detour · follow the trail past the cairns.");
  state.model.hint?.(`${toldHere(NIBBLER_HOLLOW.name)} · ${trail}`);
  return true;
};

const mouthOf = (seaCaveId: string): string => `tunnel-entrance:${seaCaveId}`;

function targetOfPick(game: GameState, pick: PickResult): GameTarget | undefined {
  const { observatoryTarget, interiorTarget, worldTarget, mazeTarget, seaCaveId, structureId } = pick;
  const named = observatoryTarget ?? interiorTarget ?? worldTarget ?? mazeTarget;
  if (named) return targetOf(game, named);
  if (seaCaveId) return targetOf(game, mouthOf(seaCaveId));
  if (structureId) return structureTargetFor(game.targets, structureId);
  const found = pick.nodeId ?? pick.lootId;
  if (found) return targetOf(game, found);
  const { critterId } = pick;
  if (!critterId) return undefined;
  return game.targets.find(({ id }) => id === critterId || id.endsWith(`:${critterId}`));
}

/**
 * The thing nearest to the tap, where the 3D world can't tell. On the open land, in labyrinths and on expeditions it knows
 * better what was hit, and on the home islands it knows the buildings.
 */
function targetNear({ state, game, point, pick }: PointedAt): GameTarget | undefined {
  if (pick && (game.encounter || game.tunnelMaze)) return undefined;
  const reach = Math.max(LEAST_REACH, FINGER_PX / state.camera.zoom);
  const isOutside = pick !== undefined && isOutdoors(game);
  if (isOutside && game.you.openWorld) return undefined;
  const buildings = isOutside ? (game.worldStructures ?? []) : [];
  let best: GameTarget | undefined;
  for (const target of game.targets) {
    const { id, x, y, portal, action } = target;
    if (portal || action === "ENTER_MAZE" || id.startsWith("cabin")) continue;
    if (buildings.some((building) => id.includes(building.id))) continue;
    if (distanceToTarget(game, point, { x, y: y - RAISED }) > reach) continue;
    if (!best || planeDistance(point, target) < planeDistance(point, best)) best = target;
  }
  return best;
}

export function activateAny(tap: WorldTap, target: GameTarget | undefined): boolean {
  if (target) activateTarget(tap, target);
  return target !== undefined;
}

/** Does with a thing what a tap on it means: uses it, walks up to it, or opens its panel. */
export function activateTarget(tap: WorldTap, target: GameTarget): void {
  const { state, snapshot, game, player } = tap;
  const { model } = state;
  const { id, action, power } = target;
  state.objectPose = null;
  stopWalking(state);
  const workOrApproach = () => {
    if (!goAndUse(state, target)) walkToUse(state, target, snapshot);
  };

  const isStone = stoneLaneOf(id) !== undefined;
  if (power && (isStone || tideChannelOf(id))) {
    const isFar = !player || distanceToTarget(game, player, target) > interactionRange(target);
    if (isFar) startWalkTo(state, target, snapshot);
    model.selectTarget?.(id);
  } else if (action === "WAYGATE") {
    model.selectTarget?.(id);
    workOrApproach();
  } else if (isDoor(action)) {
    model.selectTarget?.(null);
    const closed = whyClosed(target);
    if (closed) model.hint?.(closed);
    else if (player && isWithinTargetReach(player, target)) {
      askOnce(state, id, () => model.interact?.("INTERACT_START", { target_id: id }));
    } else {
      startWalkTo(state, target, snapshot);
      state.goal = { pendingActivateId: id };
    }
  } else if ((game.you.openWorld || isStone) && isUsedAtOnce(target)) {
    model.selectTarget?.(null);
    workOrApproach();
  } else {
    model.selectTarget?.(id);
    // Its panel opens within reach of it.
    const isFar = !player || distanceToTarget(game, player, target) > interactionRange(target);
    if (!goAndUse(state, target) && isFar) walkToUse(state, target, snapshot);
  }
}

/** Says why nothing happens, and walks nearer. */
export const tapIdlePart: TapHandler = (tap) => {
  const { state, snapshot, game, pick, player, point } = tap;
  const id = pick?.observatoryPart;
  if (!game.encounter || !id) return false;
  if (activateAny(tap, diagramOf(tap))) return true;
  if (player && planeDistance(player, point) > interactionRange({ id })) {
    walkUpTo(state, { id, ...point }, snapshot);
  }
  state.model.hint?.(whyIdle(game.encounter, id, crewmatesOf(game)));
  return true;
};

/** From afar the switches cover the diagram, which has to be read before they work. Other machines cover none. */
export function diagramOf({ game, pick }: PointedAt): GameTarget | undefined {
  const id = pick?.observatoryPart;
  return id?.startsWith("switch-") ? targetOf(game, `clue-${bayIndexOf(id)}`) : undefined;
}

/** From further away than this, in world units, it is not known what a building offers. */
const FAR = 800;

export const isFarOff = (building: WorldStructure, player: Readonly<Point>): boolean =>
  pointDistance(structureCentre(building), player) > FAR;

/** Sets out for a building that can't be used yet. What it offers becomes known on the way. */
export function setOutFor({ state, snapshot, game }: WorldTap, building: WorldStructure): void {
  const isHouse = building.templateId === "CABIN";
  const place = isHouse ? { ...doorstepOf(building), action: "ENTER" } : structureCentre(building);
  walkToUse(state, { ...place, id: building.id }, snapshot);
  const isOthers = isHouse && building.ownerId !== game.you.id;
  if (isOthers && state.walkPath.length > 0) state.model.hint?.(whyUnused(building, game.you.id));
}

/** The open workshop or hall whose floor or foundation was tapped from outside: that means the same as its roof. */
export function workplaceOfFloor({ game, pick, player, point }: PointedAt): WorldStructure | undefined {
  const isAt = (place: Readonly<Point>, building: WorldStructure) =>
    distanceToFootprint(place, building) <= EDGE;
  const building =
    pick?.isFloor && game.worldStructures?.find((one) => isOpenWorkplace(one) && isAt(point, one));
  return building && player && !isAt(player, building) ? building : undefined;
}

function tapFloorFromOutside(tap: WorldTap): boolean {
  const { game, player, point } = tap;
  const building = workplaceOfFloor(tap);
  if (!building || !player) return false;
  const target = targetFromAfar(game.targets, building.id, point);
  if (target) activateTarget(tap, target);
  else if (isFarOff(building, player)) setOutFor(tap, building);
  // There is nothing to use: the floor is only a floor.
  else return false;
  return true;
}

const isOpenWorkplace = ({ templateId }: WorldStructure): boolean =>
  hasMachines(templateId) || templateId === "COMMUNITY_HALL";

/** The stones reach a little further than the ground that a workshop takes, in world units. */
const EDGE = 8;

/** Where a crew comes ashore, the walls and the dome behind the Observatory's door mean that door. */
export function entranceBefore({ game, player, point }: PointedAt): GameTarget | undefined {
  const door = targetOf(game, "observatory-door");
  const isBefore = door && player && player.x < COURT_EDGE && point.y < door.y - DEFAULT_TARGET_REACH;
  return isBefore ? door : undefined;
}

/** On expeditions, in labyrinths and in open workshops a tap on the floor walks there. */
export const tapFloor: TapHandler = (tap) => {
  const { state, snapshot, game, pick, point } = tap;
  if (!pick || !(game.encounter || game.tunnelMaze || pick.isFloor) || state.model.viewAccountId)
    return false;
  if (tapFloorFromOutside(tap) || activateAny(tap, entranceBefore(tap))) return true;
  startWalkTo(state, point, snapshot);
  return true;
};

/** Scenery says that it is no more than that. The tap still counts as one on the ground, and a second can follow. */
export const tapScenery: TapHandler = (tap) => {
  const { state, game, pick } = tap;
  if (!pick?.isScenery) return false;
  tap.isTold = true;
  if (isOutdoors(game)) {
    const { ownerId } = game.worldStructures?.find(({ id }) => id === pick.idleAt) ?? {};
    // Beside somebody else's House a barrel tells nobody where their own goods are.
    const isElsewhere = pick.idlePiece === "barrel" && ownerId !== game.you.id;
    const label = onlyScenery(isElsewhere ? {} : pick);
    sayAtGuide(state, { id: "scenery", label, tiles: 0, near: true });
  } else if (game.you.surface) {
    state.model.hint?.(onlyFurniture(pick.idlePiece));
  }
  return false;
};
