import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import {
  SEA_CAVE_APPROACH_RADIUS,
  SEA_CAVE_ENTRANCES,
  type SeaCaveEntrance,
} from "@brindova/content/sea-caves/entrances";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import type { MazeChart } from "@brindova/rules/labyrinth/route";
import { type MazeMember, mazeGateState } from "@brindova/rules/labyrinth/run";
import { mazeThings } from "@brindova/rules/labyrinth/things";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { siteCenter } from "@brindova/rules/play/sites";
import type { PickResult } from "../../engine3d/picking/context";
import { findTapped } from "../../scene/caveFinds";
import { attackerOf, type MazeLead, mayLeadOn } from "../../scene/mazeLead";
import { stopAutoRun } from "../../scene/steering";
import { emptiedAt, NOT_CHARTED, planTunnelWalk } from "../../scene/tunnels";
import { startConstruction } from "./construction";
import { handleDragonInteract, visitDragon } from "./dragon";
import { gatherSalvage } from "./gathering";
import { pickupGroundItem } from "./ground";
import { isHubBuilding, openHubAt } from "./hubBuildings";
import { enterMaze, handleLocalMazeAction, interactWith, leadOn, nearestCaveMouth } from "./labyrinth";
import { distanceTo, isAtDoor, REACH } from "./nearby";
import { say } from "./pack";
import type { InteractTarget, PracticeState } from "./state";
import { planWalk, stopWalking, walkAlong } from "./steering";

/** What the player uses where they stand, or walks up to first. `now` is frame time. */

type ThingKind = keyof typeof REACH;

/** A little less than the reach, so that somebody who arrives is always near enough. */
const ARRIVES_AT = { loot: 130, salvage: 124, site: 160, hub: 130, cave: 90 } as const;
const WALK_UP_REACH = 380;
const BEFORE_WALL = 20;

interface Thing {
  place: Point;
  /** Where one goes to be beside it. */
  stand: Point;
  use(now: number): void;
}

function thingOf(state: PracticeState, kind: ThingKind, id: string): Thing | undefined {
  const isMeant = (one: { id: string }) => one.id === id;
  if (kind === "loot") {
    const item = state.groundItems.find(isMeant);
    return item && { place: item, stand: item, use: (now) => pickupGroundItem(state, item, now) };
  }
  if (kind === "salvage") {
    const node = state.salvageNodes.find(isMeant);
    return node && { place: node, stand: node, use: (now) => gatherSalvage(state, node, now) };
  }
  const site = state.structures.find(isMeant);
  if (!site) return undefined;
  const place = siteCenter(site);
  if (kind === "hub") {
    const before = { x: place.x, y: place.y + (turnedFootprint(site).height / 2) * TILE_SIZE + BEFORE_WALL };
    return isHubBuilding(site) ? { place, stand: before, use: () => openHubAt(state, site) } : undefined;
  }
  if (site.complete) return undefined;
  const stand = { x: place.x, y: place.y + 42 };
  return { place, stand, use: (now) => startConstruction(state, site, now) };
}

/** Answers false where there is no such thing, or no way to it. */
export function goAndUse(state: PracticeState, kind: ThingKind, id: string, now: number): boolean {
  const thing = thingOf(state, kind, id);
  if (!thing) return false;
  const { place, stand, use } = thing;
  if (distanceTo(state, place) > REACH[kind]) return walkUpTo(state, stand, place, { kind, id });
  stopWalking(state);
  use(now);
  return true;
}

/** Sets out for something that is a little too far away. */
export function walkUpTo(state: PracticeState, stand: Point, place: Point, target: InteractTarget): boolean {
  const path = distanceTo(state, place) <= WALK_UP_REACH ? planWalk(state, stand) : undefined;
  if (path) walkAlong(state, path, { pendingInteractTarget: target });
  return path !== undefined;
}

/** Does what the player walked up to do. */
export function arrive(state: PracticeState, now: number): void {
  const { mazeState, walkPath } = state;
  const target = state.goal?.pendingInteractTarget;
  if (!target || state.inside) return;
  const { kind, id } = target;
  const isAtEnd = walkPath.length === 0;
  if (kind === "maze") {
    const isThere = walkPath.length <= 1;
    if (mazeState && isThere && interactWith(state, mazeState, now, Date.now(), id)) stopWalking(state);
    else if (isAtEnd) state.goal = null;
  } else if (kind === "door") {
    // Not before the last step: whoever is let in from afar sees no door.
    if (isAtEnd && isAtDoor(state)) state.control.cabin = true;
  } else if (kind === "cave") {
    const mouth = nearestCaveMouth(state.position, ARRIVES_AT.cave);
    if (mouth?.id === id) enterMaze(state, id, now, Date.now());
    else if (isAtEnd) state.goal = null;
  } else {
    const thing = thingOf(state, kind, id);
    if (!thing) state.goal = null;
    else if (distanceTo(state, thing.place) <= ARRIVES_AT[kind]) {
      stopWalking(state);
      thing.use(now);
    }
  }
}

export function caveNamed(id: string | undefined): SeaCaveEntrance | undefined {
  return SEA_CAVE_ENTRANCES.find((mouth) => mouth.id === id);
}

/** In, or up to its mouth first. */
export function goToCave(state: PracticeState, mouth: SeaCaveEntrance, now: number): void {
  const { id } = mouth;
  const isThere = distanceTo(state, mouth) <= SEA_CAVE_APPROACH_RADIUS;
  if (isThere || !walkUpTo(state, mouth, mouth, { kind: "cave", id })) enterMaze(state, id, now, Date.now());
}

/** Sets out where the page has asked to go, and uses what is there. */
export function runErrand(state: PracticeState, now: number): void {
  const { errand } = state.control;
  state.control.errand = undefined;
  if (!errand && state.mazeState) turnAtDeadEnd(state, state.mazeState);
  if (!errand || state.inside) return;
  stopAutoRun(state);
  if (state.mazeState) {
    const { x: wx, y: wy, isOnChart } = errand;
    if (isOnChart) tapInMaze(state, state.mazeState, { wx, wy }, now);
    else goOnInMaze(state, state.mazeState, now);
    return;
  }
  const mouth = caveNamed(errand.id);
  if (mouth && distanceTo(state, mouth) <= SEA_CAVE_APPROACH_RADIUS) {
    enterMaze(state, mouth.id, now, Date.now());
    return;
  }
  const isToDragon = errand.id === STARTER_DRAGON.id;
  if (isToDragon) {
    if (errand.greets) handleDragonInteract(state, now);
    else visitDragon(state);
    if (!state.goal?.pendingDragonInteract) return;
  }
  const path = planWalk(state, errand);
  if (!path) return;
  const node = state.salvageNodes.find(({ id }) => id === errand.id);
  const thing = mouth ?? node;
  const target: InteractTarget | undefined = thing && { kind: mouth ? "cave" : "salvage", id: thing.id };
  if (isToDragon) walkAlong(state, path, { pendingDragonInteract: true });
  else walkAlong(state, path, target ? { pendingInteractTarget: target } : null);
}

function chartIn({ run: { layout }, fogMask: fog }: MazeMember): MazeChart {
  const { width, height, cells: tiles } = layout;
  return { width, height, tiles, fog };
}

/** A thing is used from the next cell, after a walk there. */
export function tapInMaze(
  state: PracticeState,
  member: MazeMember,
  { wx, wy, mazeTarget }: Pick<PickResult, "wx" | "wy" | "mazeTarget">,
  now: number,
): void {
  const { run, position } = member;
  const chart = chartIn(member);
  const thing = mazeThings(member).find(({ id }) => id === mazeTarget);
  const path = planTunnelWalk(chart, position, thing ?? { x: wx, y: wy }, mazeGateState(run));
  const isThere = !path || path.length <= 1;
  if (thing && isThere && interactWith(state, member, now, Date.now(), thing.id)) return;
  walkAlong(state, path ?? [], thing ? { pendingInteractTarget: { kind: "maze", id: thing.id } } : null);
  const find = path && !thing ? findTapped(run.entrance.id, chart, { x: wx, y: wy }) : undefined;
  const emptied = path ? emptiedAt(run.layout, path, mazeThings(member)) : NOT_CHARTED;
  const answer = emptied ?? find;
  if (answer) say(state, answer, now, 2600);
}

/** Defends the player, or else uses what comes next or walks on towards it. */
function goOnInMaze(state: PracticeState, member: MazeMember, now: number): void {
  const attacker = attackerOf(mazeRunView(member, Date.now()), member.position);
  const lead = leadOn(member, Date.now());
  if (attacker) {
    handleLocalMazeAction(state, { kind: "mazeSwat", critterId: attacker.id }, now, Date.now());
  } else if (lead?.isInReach) interactWith(state, member, now, Date.now());
  else followLead(state, member, lead);
}

function followLead(state: PracticeState, member: MazeMember, lead: MazeLead | undefined): void {
  const { route = [] } = lead ?? {};
  walkAlong(state, route, mayLeadOn(chartIn(member), route) ? { pendingWayOn: true } : null);
}

/** Whoever was led into the dark goes another way as soon as they see that this one ends. */
function turnAtDeadEnd(state: PracticeState, member: MazeMember): void {
  if (!state.goal?.pendingWayOn) return;
  if (state.walkPath.length === 0) state.goal = null;
  else if (!mayLeadOn(chartIn(member), state.walkPath)) {
    followLead(state, member, leadOn(member, Date.now()));
  }
}
