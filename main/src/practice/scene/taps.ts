/*
 * Decides what a tap means by trying candidates in a fixed order, where the first that claims it
 * ends the search, so the order is the priority. What the 3D world hit comes first, then the
 * building preview, the cabin door and the player's house, then furniture or things near the
 * tapped point, and last the bare ground, where a double tap starts a run. Things out of reach
 * mostly become a walk with a goal or a notice. `scene.lastTap` links one tap to the next and has
 * to be cleared wherever a tap was spent on a thing, or two quick taps on it would set the player
 * running.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { distanceToFootprint } from "@brindova/rules/game/beside";
import { structureDoor } from "@brindova/rules/game/collision";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { siteCenter } from "@brindova/rules/play/sites";
import type { PickResult } from "../../engine3d/picking/context";
import { t } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { doorstepOf } from "../../scene/buildings/doorways";
import { FORAGE_PROP_KINDS, wildlifeGreeting } from "../../scene/greetings";
import { walkByKey, walkByTouch } from "../../scene/howToWalk";
import { cabinFurnitureSpots, type InteractionSpot } from "../../scene/interactionSpots";
import { hitsActorBox } from "../../scene/reach";
import { onlyFurniture, onlyScenery } from "../../scene/scenery";
import { isDoubleTap } from "../../scene/touchGestures";
import type { PracticeStructure } from "../types";
import { handleDragonInteract } from "./dragon";
import { handleFarmAction } from "./farm";
import { caveNamed, goAndUse, goToCave, tapInMaze, walkUpTo } from "./goals";
import { swatCoastalNpc } from "./hazards";
import { isHubBuilding } from "./hubBuildings";
import { handleLocalMazeAction } from "./labyrinth";
import { cabinDoorTarget, isAtDoor, isHouse, nearestHouse } from "./nearby";
import type { PracticeScene } from "./PracticeScene";
import { report, say } from "./pack";
import { lieDown, openCabinet, restOnBed, sitDown, standUp } from "./room";
import { isOutdoors, type PracticeState } from "./state";
import { startPointerAutoRun } from "./steering";

/** In pixels of the view. */
export interface Tap extends Point {
  isTouch: boolean;
}

/**
 * Does the one thing that a tap means. Answers whether it was a tap on plain ground, which a second one can make a double
 * tap.
 */
export function resolveTap(
  scene: PracticeScene,
  tap: Tap,
  pick: PickResult | undefined,
  isDouble: boolean,
): boolean {
  const { state, cameras } = scene;
  const now = performance.now();
  // Without a pick the camera converts pixels of the view to world units, and things are then
  // found by distance from that point alone.
  const point = pick ? { x: pick.wx, y: pick.wy } : cameras.main.getWorldPoint(tap.x, tap.y);
  // False tells the caller that this tap cannot be the first half of a double tap.
  if (pick?.isOutside || (pick && actOnPick(scene, pick, now))) return false;
  // While a preview is up outdoors, a tap that gets here only moves it. No walk, door or gathering
  // can start from it.
  if (state.control.preview && isOutdoors(state)) {
    movePreview(state, point);
    return false;
  }

  // Away from eye level any tap counts as ground, even one on a thing. At eye level it does not if
  // the pick names a node, a structure or loot.
  const isGround = !pick?.eyeLevel || !(pick.nodeId || pick.structureId || pick.lootId);
  // This must come before `lastTap` is overwritten below. It also comes before the search for
  // things nearby, so a second quick touch runs even next to loot. If the caller has already
  // counted a double tap, the decision falls further down, where a used thing takes precedence.
  if (tap.isTouch && isGround && !isDouble && isDoubleTap(scene.lastTap, now, tap.x, tap.y)) {
    startPointerAutoRun(scene, null);
    return false;
  }
  scene.lastTap = tap.isTouch && isGround ? { at: now, x: tap.x, y: tap.y } : null;

  const { zoom } = cameras.main;
  // The same flag is set from either side of the door, to go in as well as to leave.
  if (opensDoor(state, point, pick, zoom)) {
    state.control.cabin = true;
    return isGround;
  }
  const house = tappedHouse(state, pick);
  if (house) {
    scene.lastTap = null;
    goHome(state, house, now);
    return false;
  }
  // Scenery gets an answer but is not used up: the search for things nearby is skipped, yet on the
  // ground a second tap can still start a run.
  if (pick?.isScenery) {
    if (state.objectPose) standUp(state);
    say(state, state.inside ? onlyFurniture(pick.idlePiece) : onlyScenery(pick), now, 3500);
  }
  // The chain stops at the first true, so a building site goes before loot, loot before a finished
  // building, and a node comes last. In a labyrinth neither branch applies and nothing is used.
  const isUsed =
    !pick?.isScenery &&
    (state.inside
      ? tapFurniture(state, point, zoom, now)
      : isOutdoors(state) &&
        (tapSite(state, point, pick, zoom, now) ||
          tapLoot(state, point, pick, zoom, now) ||
          tapBuilding(state, point, pick, now) ||
          tapNode(state, point, pick, zoom, now)));
  // Two quick taps on a thing are no wish to run.
  if (isUsed) scene.lastTap = null;
  if (!isUsed && isGround) {
    if (isDouble) startPointerAutoRun(scene, null);
    else explainWalk(state, tap, now);
  }
  return isGround && !isUsed;
}

/** A tap on the ground leads nowhere: whoever has not walked yet reads how one does, unless they are told something else. */
function explainWalk(state: PracticeState, { isTouch }: Tap, now: number): void {
  // `steer` sets `steeredAt` only for direct input. Having walked along a path to some goal does
  // not silence the explanation.
  if (state.steeredAt > 0 || state.noticeUntil > now || !isOutdoors(state)) return;
  const word = isTouch ? walkByTouch(t) : walkByKey(t);
  say(state, word, now, 9000);
}

/** What the 3D world itself found under the tap. */
function actOnPick(scene: PracticeScene, pick: PickResult, now: number): boolean {
  const { state } = scene;
  // Creatures go first, so that in a labyrinth a tap on one is a blow and not a step. During a
  // preview they are passed over.
  if (pick.hostileId && !state.control.preview) {
    scene.lastTap = null;
    const { hostileId } = pick;
    if (state.mazeState) {
      handleLocalMazeAction(state, { kind: "mazeSwat", critterId: hostileId }, now, Date.now());
    } else swatCoastalNpc(state, now, Date.now());
    return true;
  }
  // Any other pick in a labyrinth ends here, so none of the outdoor meanings below can see it.
  if (state.mazeState) {
    tapInMaze(state, state.mazeState, pick, now);
    return true;
  }
  // A false from the room is no dead end: `resolveTap` goes on to look for furniture near the
  // point.
  if (state.inside) return tapRoom(state, pick, now);
  if (greetDragon(state, pick, now) || greetWildlife(scene, pick, now)) return true;
  if (pick.critterId) {
    handleFarmAction(state, { kind: "farmShooCritter", critterId: pick.critterId }, now);
    return true;
  }
  const mouth = pick.isBeside ? undefined : caveNamed(pick.seaCaveId);
  if (mouth) goToCave(state, mouth, now);
  return mouth !== undefined;
}

/**
 * A second tap on the table or bed in use makes the player stand up. The ids compared here must
 * match those that `takeSpot` writes into the pose.
 */
function tapRoom(state: PracticeState, { cabinTarget }: PickResult, now: number): boolean {
  switch (cabinTarget) {
    case "door":
      state.control.cabin = true;
      return true;
    case "cabinet":
      openCabinet(state);
      return true;
    case "table":
      if (state.objectPose?.id === "cabin:table") standUp(state);
      else sitDown(state, now);
      return true;
    case "bed":
      if (state.objectPose?.id === "cabin:bed") standUp(state);
      else lieDown(state, now);
      return true;
    default:
      return false;
  }
}

/** Nobody shall follow a dragon's hint for nothing. */
const STORY_GOES_ON_ONLINE = "Continue this dragon’s story in connected play.";

function greetDragon(state: PracticeState, { npcId, dragonId }: PickResult, now: number): boolean {
  if (!npcId && !dragonId) return false;
  if (dragonId || npcId === STARTER_DRAGON.id) {
    handleDragonInteract(state, now);
    return true;
  }
  const dragon = STARTER_ISLAND_DRAGONS.find(({ id }) => id === npcId);
  if (dragon) {
    const { name, epithet, behavior } = dragon;
    const hint = `${toldHere(behavior.approachHint)} ${toldHere(STORY_GOES_ON_ONLINE)}`;
    say(state, `${toldHere(name)} (${toldHere(epithet)}): ${hint}`, now, 9000);
  }
  // An `npcId` that is not in the roster is still used up, without a word, so the tap does not
  // reach whatever lies behind.
  return true;
}

/** What could be foraged online is scenery here. */
function greetWildlife({ state, engine }: PracticeScene, pick: PickResult, now: number): boolean {
  const { wildlifeId, wildlifeKind: kind = "", wildlifeName = "", wildlifeBonded = false } = pick;
  if (!wildlifeId) return false;
  engine.interactWildlife(wildlifeId);
  const isFind = FORAGE_PROP_KINDS.has(kind);
  say(
    state,
    isFind ? onlyScenery(pick) : wildlifeGreeting(kind, toldHere(wildlifeName), wildlifeBonded),
    now,
    3500,
  );
  return true;
}

/** The preview's middle goes where the tap was. */
function movePreview({ control }: PracticeState, point: Point): void {
  if (!control.preview) return;
  const { width, height } = turnedFootprint(control.preview);
  // Centres the footprint on the tap. With a width of 3 and a tap at 10.4 tiles, floor(10.4 - 1)
  // is 9, so tiles 9 to 11 are covered. With a width of 2 the nearer tile edge decides: 10.4 gives
  // 9 and 10, while 10.6 gives 10 and 11.
  const x = Math.floor(point.x / TILE_SIZE - (width - 1) / 2);
  const y = Math.floor(point.y / TILE_SIZE - (height - 1) / 2);
  // The tile is only requested from `control`. If it would start at a negative tile, the tap has
  // no effect.
  if (x >= 0 && y >= 0) control.onPlaceRequest?.(x, y);
}

function opensDoor(state: PracticeState, point: Point, pick: PickResult | undefined, zoom: number): boolean {
  const door = cabinDoorTarget(state);
  // Outdoors the 3D world knows whether it was the house.
  if (!door || (pick && isOutdoors(state)) || !isAtDoor(state)) return false;
  return hitsActorBox(point, door, state.inside, zoom);
}

function tappedHouse(state: PracticeState, pick: PickResult | undefined): PracticeStructure | undefined {
  // A pick that is merely beside the house does not count as its wall, and structures that are no
  // house are left to the later candidates.
  if (!pick?.structureId || pick.isBeside || !isOutdoors(state)) return undefined;
  return state.structures.find((one) => one.id === pick.structureId && isHouse(one));
}

/** Whichever wall was tapped: in through the door, after a walk to it if it is not in reach. */
function goHome(state: PracticeState, house: PracticeStructure, now: number): void {
  // Compares identity, not ids. If the nearest house is another one, standing at that one's door
  // does not open this one, and the player walks instead.
  if (house === nearestHouse(state) && isAtDoor(state)) {
    state.control.cabin = true;
    return;
  }
  const { door } = structureDoor(house);
  // The walk ends at the doorstep and carries the door as its goal. The notice below appears only
  // if `walkUpTo` declines.
  if (walkUpTo(state, doorstepOf(house), door, { kind: "door", id: house.id })) return;
  say(state, "Walk to the door of your House to go in.", now, 2600);
}

/** Then nothing else is looked for nearby. */
const isOnThing = (pick: PickResult | undefined): boolean =>
  Boolean(pick?.nodeId || pick?.lootId || pick?.structureId);

function tapSite(
  state: PracticeState,
  point: Point,
  pick: PickResult | undefined,
  zoom: number,
  now: number,
): boolean {
  // If the pick is on a thing, only its structure is considered, and a picked node or loot gives
  // undefined. The search by distance is for picks that name nothing.
  const id = isOnThing(pick) ? pick?.structureId : tappedConstructionSite(state, point, zoom)?.id;
  return id !== undefined && goAndUse(state, "site", id, now);
}

function tappedConstructionSite(
  { structures }: PracticeState,
  point: Point,
  zoom: number,
): PracticeStructure | undefined {
  // The reach is in world units and widens as the view zooms out: 54 at zoom 1, but 42 / 0.5 = 84
  // at zoom 0.5. Among several sites within it, the first in the list is taken, not the nearest.
  return structures.find(
    (structure) => !structure.complete && isNear(siteCenter(structure), point, Math.max(54, 42 / zoom)),
  );
}

function tapLoot(
  state: PracticeState,
  point: Point,
  pick: PickResult | undefined,
  zoom: number,
  now: number,
): boolean {
  const reach = Math.max(30, 22 / zoom);
  // The picked item wins. A pick on some other thing rules out loot lying close by, so that the
  // tap does not go to a neighbour.
  const item =
    state.groundItems.find(({ id }) => id === pick?.lootId) ??
    (isOnThing(pick) ? undefined : state.groundItems.find((loot) => isNear(loot, point, reach)));
  return item !== undefined && goAndUse(state, "loot", item.id, now);
}

/** Opens its screen, or says what it is for. */
function tapBuilding(state: PracticeState, point: Point, pick: PickResult | undefined, now: number): boolean {
  // An open workshop is seen from inside too.
  const building = state.structures.find((one) =>
    pick?.isFloor ? distanceToFootprint(point, one) === 0 : one.id === pick?.structureId,
  );
  // False for an unfinished building or none at all, so that a node at the same spot still gets
  // its turn.
  if (!building?.complete) return false;
  if (goAndUse(state, "hub", building.id, now)) return true;
  // A tap beside a building may use it but earns no description, and the search goes on to the
  // nodes.
  if (pick?.isBeside) return false;
  const { name, purpose } = BUILDING_HIERARCHY[building.templateId];
  const isFar = isHubBuilding(building);
  const answer = ONLY_ONLINE.has(building.templateId) ? name : `${name} · ${purpose}`;
  say(state, isFar ? `${name} is out of reach. Walk closer.` : answer, now, 3500);
  return true;
}

/** Here they only stand there: what they are for begins in the shared world. */
const ONLY_ONLINE: ReadonlySet<string> = new Set(["BENCH", "PENNANT", "TELESCOPE"]);

function tapNode(
  state: PracticeState,
  point: Point,
  pick: PickResult | undefined,
  zoom: number,
  now: number,
): boolean {
  const reach = Math.max(38, 26 / zoom);
  // Same order as for loot: the picked node, then the first one in reach. The distance is taken to
  // a point 8 units above the node's own y.
  const node =
    state.salvageNodes.find(({ id }) => id === pick?.nodeId) ??
    (isOnThing(pick)
      ? undefined
      : state.salvageNodes.find(({ x, y }) => isNear({ x, y: y - 8 }, point, reach)));
  if (!node) return false;
  if (goAndUse(state, "salvage", node.id, now)) return true;
  say(state, `${resolveResourceSource(node).name} is out of reach. Walk closer.`, now, 2600);
  // The player has been told something, but the tap stays unused, so on the ground it may still
  // become a double tap.
  return false;
}

function isNear(a: Point, b: Point, reach: number): boolean {
  return Math.hypot(a.x - b.x, a.y - b.y) <= reach;
}

function tapFurniture(state: PracticeState, point: Point, zoom: number, now: number): boolean {
  const spot = cabinFurnitureSpots(point, state.position, zoom);
  // With no furniture at the point, a tap ends the current pose. It counts as unused all the same,
  // and `resolveTap` may go on to start a run.
  if (spot) takeSpot(state, spot, now);
  else if (state.objectPose) standUp(state);
  return spot !== null;
}

function takeSpot(state: PracticeState, spot: InteractionSpot, now: number): void {
  // Measured from the player, not from the tap: the spot was chosen by the point, but only
  // somebody standing close enough may use it.
  if (!isNear(state.position, spot.reachCenter, spot.reachRadius)) {
    say(state, `Walk closer to use ${spot.label.toLowerCase()}.`, now, 2600);
    return;
  }
  if (spot.kind === "use") {
    state.objectPose = null;
    openCabinet(state);
    return;
  }
  // Has to stay in step with the ids in `tapRoom`, or a pose begun through one way of tapping
  // could not be ended through the other.
  const id = spot.kind === "sit" ? "cabin:table" : "cabin:bed";
  if (state.objectPose?.id === id) {
    standUp(state);
    return;
  }
  const { kind, status, facing } = spot;
  state.objectPose = { id, kind, status };
  state.facing = facing;
  // Frame time, as is `now`: the character looks busy for 600 ms when sitting down and 800 ms when
  // lying down.
  state.interactionUntil = now + (kind === "sit" ? 600 : 800);
  // Resting takes the wall clock first and the frame time second. Both are plain numbers, so the
  // compiler would not notice a swap.
  if (kind === "lie") restOnBed(state, Date.now(), now);
  report(state);
}
