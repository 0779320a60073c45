import { dragonById } from "@brindova/content/dragons/roster";
import { describeSpoor } from "@brindova/content/dragons/spoor";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { FINDS } from "@brindova/content/first-steps";
import {
  getMachine,
  INTERIOR_MACHINES,
  type MachineDefinition,
  machineWorldPosition,
} from "@brindova/content/machines";
import { type Point, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { cutterBerthCache } from "../../engine3d/frameRecords/cutter";
import { COASTAL_SKIFF } from "../../engine3d/sceneFrame/build";
import { isByTouch } from "../../page/isByTouch";
import { searchedGround } from "../../quests/online/guidance";
import { ownSites } from "../../scene/buildings/own";
import { workshopToUse } from "../../scene/buildings/publicWorkshop";
import { carriedGoods, hasEnough } from "../../scene/buildings/siteNeeds";
import { leadToSomebody, type MazeLead, mazeGuide, mazeLead } from "../../scene/mazeLead";
import { accountOf, personId } from "../../scene/personId";
import { DEFAULT_TARGET_REACH, interactionRange } from "../../scene/reach";
import type { GuideReport } from "../../scene/sceneModel";
import { starterDragonAt } from "../../scene/starterDragon";
import { hasVoyaged } from "../../scene/voyage";
import { type Helm, helmOfOthers } from "../shell/helm";
import { isOutdoors, isWrapping, offsetBetween, ownEntity, serverNow, targetOf } from "./place";
import type { GuideSubject, SceneState } from "./state";
import { isUsedByKey } from "./targetUse";

const EVERY_MS = 200;
const WORD_MS = 6000;
const berthOf = cutterBerthCache();
const PEER_RANGE = 96;
const TRAIL = "trail:";
/** A machine, or the free bay for one. */
const MACHINE = /^machine(-site)?:/;

/** The way along a dragon's tracks, to the dragon itself. */
export const trailOf = (npcId: string): string => TRAIL + npcId;

/** Tells now and then where the selected thing or player lies. `time` is the frame's. */
export function reportGuide(state: SceneState, snapshot: Snapshot, own: Readonly<Point>, time: number): void {
  if (time - state.lastGuide <= EVERY_MS) return;
  state.lastGuide = time;
  if (snapshot.game.tunnelMaze) {
    state.model.onGuide?.(guideInMaze(state, snapshot, own));
    return;
  }
  if (tellOfSign(state, snapshot, own)) return;
  const subject = subjectOf(state, snapshot, own);
  state.model.onGuide?.(subject ? guideTo(state, snapshot, subject, own) : null);
}

function guideInMaze(state: SceneState, snapshot: Snapshot, own: Readonly<Point>): GuideReport | null {
  const { engine, model } = state;
  const lead = leadInMaze(state, snapshot, own);
  const { active, yaw } = engine.followCamera;
  return lead && !model.declinedPlaces?.has(lead.id) ? mazeGuide(lead, active ? yaw : 0) : null;
}

/** To the friend whom the player follows, and else on through the labyrinth. */
export function leadInMaze(
  { model }: Pick<SceneState, "model">,
  { game: { tunnelMaze, targets }, entities }: Snapshot,
  own: Readonly<Point>,
): MazeLead | undefined {
  if (!tunnelMaze) return undefined;
  const friend = personHere(model.guidedTo, entities);
  if (friend) return leadToSomebody(tunnelMaze, own, friend);
  return mazeLead(tunnelMaze, own, targets);
}

/** Says something where the way is shown otherwise, long enough to be read. */
export function sayAtGuide(state: SceneState, word: Omit<GuideReport, "travel" | "isWord">): void {
  state.model.onGuide?.({ ...word, travel: "Walk", isWord: true });
  state.lastGuide = performance.now() + WORD_MS;
}

function subjectOf(state: SceneState, snapshot: Snapshot, own: Readonly<Point>): GuideSubject | undefined {
  const { selectedTarget, guidedTo } = state.model;
  const selected = selectedTarget ? subjectNamed(selectedTarget, snapshot) : undefined;
  const helm = selected?.isVoyage ? helmOfOthers(snapshot.game) : undefined;
  if (helm) return goalOf(helm, snapshot.game);
  const wanted = selected ?? (guidedTo ? wayTo(state, guidedTo, snapshot) : undefined);
  return wanted ?? proposedPlace(state, snapshot.game, own);
}

/** Whatever isle a passenger has tapped, the boat goes where its helmsman steers. */
function goalOf({ isle }: Helm, { targets }: GameState): GuideSubject | undefined {
  const goal = targets.find(({ destination, label }) => destination && label === isle);
  return goal && placeToFind(goal);
}

/** Where a newcomer is shown to, unless a story leads them elsewhere or they have closed the guide to it. */
export function proposedPlace(
  { model }: Pick<SceneState, "model">,
  game: GameState,
  own: Readonly<Point>,
): GuideSubject | undefined {
  if (model.isLedByStory) return undefined;
  const near = siteToFinish(game, own) ?? doorToGoTo(game, own);
  const proposed = near ? placeToFind(near) : (boatToFind(model, game) ?? workbenchToFind(game));
  return proposed && !model.declinedPlaces?.has(proposed.id) ? proposed : undefined;
}

/** A place is known also from where one does not see it. */
function wayTo(state: SceneState, id: string, snapshot: Snapshot): GuideSubject | undefined {
  const subject = subjectNamed(id, snapshot) ?? personHere(id, snapshot.entities);
  if (!isOutdoors(snapshot.game)) return subject;
  // People move on.
  if (subject && accountOf(id) === undefined) state.guidedPlace = subject;
  return subject ?? (state.guidedPlace?.id === id ? state.guidedPlace : undefined);
}

function subjectNamed(id: string, snapshot: Snapshot): GuideSubject | undefined {
  const { game, entities } = snapshot;
  const target = targetOf(game, id);
  if (target) return placeToFind(target);
  if (MACHINE.test(id)) return isOutdoors(game) ? machineNamed(id, game) : undefined;
  if (id.startsWith(TRAIL)) return nextOnTrail(id, snapshot);
  const peer = accountOf(id);
  if (peer === undefined || !isOutdoors(game)) return undefined;
  const far = game.onlineExplorers?.find(({ accountId }) => accountId === peer);
  return personHere(id, entities) ?? (far && personAt(id, far.characterName ?? far.username, far));
}

/** Somebody in sight, or in the same room. */
export function personHere(
  id: string | null | undefined,
  entities: Snapshot["entities"],
): GuideSubject | undefined {
  const peer = accountOf(id);
  const person = entities.find((one) => one.id === peer);
  return person && personAt(personId(person.id), person.character_name ?? person.username, person);
}

function personAt(id: string, label: string, { x, y }: Point): GuideSubject {
  return { id, label, x, y, isVoyage: false, isBySea: false, range: PEER_RANGE };
}

/** One track after the other. The first dragon walks about: its trail leads straight to it. */
function nextOnTrail(id: string, snapshot: Snapshot): GuideSubject | undefined {
  const { game } = snapshot;
  const own = ownEntity(snapshot);
  const dragon = dragonById(id.slice(TRAIL.length));
  if (!dragon || !own || !isOutdoors(game)) return undefined;
  const isRover = dragon.id === STARTER_DRAGON.id;
  const way: ReturnType<typeof searchedGround> = isRover
    ? { place: starterDragonAt(game, game.now), npcId: dragon.id }
    : searchedGround(dragon.id, own, game);
  if (!way.place) return undefined;
  const { x, y } = way.place;
  const { behavior, territory, name } = dragon;
  const label = way.npcId ? name : way.track ? behavior.spoorLabel : territory.areaLabel;
  // It ends at the dragon, not at a track.
  const range = way.npcId ? behavior.reachRadiusWu : 0;
  return { id, label, x, y, isVoyage: false, isBySea: false, range };
}

/** Whoever looks for a dragon reads when the way to it goes on to another sign, and which. Answers whether it told one. */
function tellOfSign(state: SceneState, { game }: Snapshot, own: Readonly<Point>): boolean {
  const { engine, model, soughtSign: before } = state;
  const dragon = isOutdoors(game) && model.tracksOf ? dragonById(model.tracksOf) : undefined;
  const { place, npcId, track } = dragon ? searchedGround(dragon.id, own, game) : {};
  const ground = `ground:${dragon?.id}`;
  state.soughtSign = place && (track ?? npcId ?? ground);
  const isOther = before && state.soughtSign && before !== state.soughtSign;
  if (!dragon || !place || !isOther || state.soughtSign === ground) return false;
  const { name, behavior } = dragon;
  const mark = game.npcSpoor?.find(({ id }) => id === track);
  const trackLabel =
    before === ground
      ? `You are on the ground of ${name}. Look for this: ${behavior.spoorLabel}`
      : mark && describeSpoor(mark, serverNow(model, game));
  // Whoever is led goes on to it.
  if (state.goal?.pendingTracksOf) state.walkPath = [];
  const { x, y } = offsetBetween(game, place, own);
  const { active, yaw } = engine.followCamera;
  sayAtGuide(state, {
    id: `sign:${state.soughtSign}`,
    label: (track && trackLabel) || `${name} is near.`,
    angle: Math.atan2(y, x) + (active ? yaw : 0),
    tiles: Math.ceil(Math.hypot(x, y) / TILE_SIZE),
    near: false,
  });
  return true;
}

function placeToFind(target: GameTarget): GuideSubject {
  const { id, label, x, y, destination, navigation } = target;
  const range = target.range ?? interactionRange(target);
  return { id, label, x, y, isVoyage: destination !== undefined, isBySea: navigation === "sea", range };
}

/** What the player has begun to build, once they carry all that it still takes and until they stand there. */
function siteToFinish(game: GameState, own: Readonly<Point>): GameTarget | undefined {
  if (!isWrapping(game)) return undefined;
  const carried = carriedGoods(game.you);
  const site = ownSites(game).find((one) => hasEnough({ carried, site: one }));
  const target = site && targetOf(game, `construct:${site.id}`);
  return target && pointDistance(target, own) > interactionRange(target) ? target : undefined;
}

/** The door of a new house, where its first heart is mounted and the Compass waits inside, until the player stands there. */
function doorToGoTo(game: GameState, own: Readonly<Point>): GameTarget | undefined {
  const { assembly, homeBuilt, homeLocation, openWorld } = game.you;
  if (!openWorld || !homeBuilt || !isOutdoors(game) || (assembly && !hasWorkInside(game))) return undefined;
  const door = targetOf(game, `world-cabin:${homeLocation?.structureId}`);
  return door && pointDistance(door, own) > DEFAULT_TARGET_REACH ? door : undefined;
}

/** The light of a Lantern has woken the relay in the house. */
function hasWorkInside({ you: { id, tutorial }, worldStructures = [] }: GameState): boolean {
  const isLit = worldStructures.some(
    ({ templateId, ownerId, complete }) => templateId === "LANTERN" && ownerId === id && complete !== false,
  );
  return isLit && !tutorial.complete && tutorial.salvage.length >= FINDS;
}

/** Whoever can set out on their first voyage is shown to their boat, and whoever has sailed only in that of others. */
function boatToFind({ isBoatNew }: SceneState["model"], game: GameState): GuideSubject | undefined {
  const { assembly, tutorial } = game.you;
  if (!assembly || !tutorial.complete || (hasVoyaged(game) && !isBoatNew) || !isOutdoors(game))
    return undefined;
  const boat = targetOf(game, COASTAL_SKIFF);
  return boat && placeToFind(boat);
}

/** In the workshop of others, for whoever needs none of their own. */
function workbenchToFind(game: GameState): GuideSubject | undefined {
  const workshop = isOutdoors(game) ? workshopToUse(game) : undefined;
  if (!workshop) return undefined;
  const bench = INTERIOR_MACHINES.MACHINE_WORKBENCH;
  const kind = workshop.machines?.includes("MACHINE_WORKBENCH") ? "machine" : "machine-site";
  return machineAt(`${kind}:${workshop.id}:${bench.id}`, workshop, bench);
}

/** A machine is known also where only its workshop is in sight. */
function machineNamed(id: string, { worldStructures = [] }: GameState): GuideSubject | undefined {
  const [, structureId, machineId = ""] = id.split(":");
  const workshop = worldStructures.find((structure) => structure.id === structureId);
  const machine = getMachine(machineId);
  return workshop && machine && machineAt(id, workshop, machine);
}

function machineAt(id: string, workshop: WorldStructure, machine: MachineDefinition): GuideSubject {
  return placeToFind({ id, label: machine.name, action: "", ...machineWorldPosition(workshop, machine) });
}

function guideTo(
  state: SceneState,
  { game }: Snapshot,
  subject: GuideSubject,
  own: Readonly<Point>,
): GuideReport {
  const { engine, predicted } = state;
  const from = subject.isVoyage ? (game.you.skiff ?? predicted.crew) : own;
  const foot = offsetBetween(game, subject, from);
  const distance = Math.hypot(foot.x, foot.y);
  const { active, yaw } = engine.followCamera;
  const near = distance <= subject.range;
  const { x, y } = near ? offsetBetween(game, seenAt(subject), from) : foot;
  const target = near ? targetOf(game, subject.id) : undefined;
  const isByKey = target && isMeantByKey(state, game, target, own);
  return {
    id: subject.id,
    label: subject.label,
    angle: Math.atan2(y, x) + (active ? yaw : 0),
    tiles: Math.ceil(distance / TILE_SIZE),
    travel: subject.isBySea ? "Autopilot" : "Walk",
    near,
    isByKey,
    // What the key does is on a phone for the card: a boat can lie hidden behind a house.
    ...(isByKey && isByTouch() && isOutdoors(game) && { byTap: "use" }),
    way: { x, y },
  };
}

/** One boards on the beach, but the boat to look at lies off it, on another side than the beach for many a player. */
function seenAt(subject: GuideSubject): Readonly<Point> {
  return (subject.id === COASTAL_SKIFF && berthOf(subject.x, subject.y)) || subject;
}

/** In reach the use key means what the player asked for, and of what the game proposes only the nearest thing. */
function isMeantByKey(
  { model }: SceneState,
  { targets }: GameState,
  target: GameTarget,
  own: Readonly<Point>,
): boolean {
  const isAskedFor = [model.selectedTarget, model.guidedTo].includes(target.id);
  const isNearer = (other: GameTarget) => planeDistance(other, own) < planeDistance(target, own);
  return isUsedByKey(target) && (isAskedFor || !targets.filter(isUsedByKey).some(isNearer));
}
