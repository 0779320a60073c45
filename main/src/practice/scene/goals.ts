/*
 * Turns a tap or a wish to use something into either immediate use or a walk with a pending
 * target. goAndUse, goToCave and tapInMaze decide between the two by distance or by the length of
 * the path. When a walk is chosen, the target's kind and id are kept as the goal, and arrive later
 * checks whether the player is close enough to use it. Things are found anew by id on arrival, so
 * nothing relies on an object remembered from the start of the walk.
 */
import {
  SEA_CAVE_APPROACH_RADIUS,
  SEA_CAVE_ENTRANCES,
  type SeaCaveEntrance,
} from "@brindova/content/sea-caves/entrances";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { type MazeMember, mazeGateState } from "@brindova/rules/labyrinth/run";
import { mazeThings } from "@brindova/rules/labyrinth/things";
import { siteCenter } from "@brindova/rules/play/sites";
import type { PickResult } from "../../engine3d/picking/context";
import { emptiedAt, NOT_CHARTED, planTunnelWalk } from "../../scene/tunnels";
import { startConstruction } from "./construction";
import { gatherSalvage } from "./gathering";
import { pickupGroundItem } from "./ground";
import { isHubBuilding, openHubAt } from "./hubBuildings";
import { enterMaze, interactWith, nearestCaveMouth } from "./labyrinth";
import { distanceTo, isAtDoor, REACH } from "./nearby";
import { say } from "./pack";
import type { InteractTarget, PracticeState } from "./state";
import { planWalk, stopWalking, walkAlong } from "./steering";

/** What the player uses where they stand, or walks up to first. `now` is frame time. */

type ThingKind = keyof typeof REACH;

/** A little less than the reach, so that somebody who arrives is always near enough. */
const ARRIVES_AT = { loot: 130, salvage: 124, site: 160, hub: 130, cave: 90 } as const;
/**
 * Measured to the thing itself, not to the spot beside it; anything farther away gets no walk.
 */
const WALK_UP_REACH = 380;
const BEFORE_WALL = 20;

/**
 * Gives loot, nodes, hubs and building sites one shape, so that goAndUse and arrive need not know
 * what each kind does.
 */
interface Thing {
  place: Point;
  /** Where to stand beside it. */
  stand: Point;
  /**
   * Acts at once and checks no distance; callers do that first.
   */
  use(now: number): void;
}

/**
 * Also answers undefined for a thing that exists but cannot be used this way: a structure that is
 * no hub, or a site that is already complete.
 */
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
    // Half the turned footprint leads from the centre to the lower wall, and BEFORE_WALL adds a
    // gap. A hub 4 tiles high is approached 2 tiles and 20 units below its centre.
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
  // Distance runs to the centre, while the walk leads to the stand beside it.
  if (distanceTo(state, place) > REACH[kind]) return walkUpTo(state, stand, place, { kind, id });
  // Stops before using, so that whatever the use starts is not halted straight after.
  stopWalking(state);
  use(now);
  return true;
}

/** Sets out for something that is a little too far away. */
export function walkUpTo(state: PracticeState, stand: Point, place: Point, target: InteractTarget): boolean {
  // Too far away and no route both end as an undefined path, which leaves the current walk
  // untouched and answers false.
  const path = distanceTo(state, place) <= WALK_UP_REACH ? planWalk(state, stand) : undefined;
  if (path) walkAlong(state, path, { pendingInteractTarget: target });
  return path !== undefined;
}

/** Does what the player walked up to do. */
export function arrive(state: PracticeState, now: number): void {
  // Does nothing while the goal is not reached, so it can be called again and again during a walk.
  // In most branches a goal that can no longer succeed is set to null.
  const { mazeState, walkPath } = state;
  const target = state.goal?.pendingInteractTarget;
  if (!target || state.inside) return;
  const { kind, id } = target;
  const isAtEnd = walkPath.length === 0;
  if (kind === "maze") {
    // One remaining step is near enough, since things in the maze are used from the next cell. If
    // the interaction is declined, the walk goes on and the goal is dropped only at its end.
    const isThere = walkPath.length <= 1;
    if (mazeState && isThere && interactWith(state, mazeState, now, id)) stopWalking(state);
    else if (isAtEnd) state.goal = null;
  } else if (kind === "door") {
    // Only with the last step, so that the player sees the door.
    if (isAtEnd && isAtDoor(state)) state.control.cabin = true;
  } else if (kind === "cave") {
    // The nearest mouth must be the one that was meant; passing close to another does not lead
    // into it.
    const mouth = nearestCaveMouth(state.position, ARRIVES_AT.cave);
    if (mouth?.id === id) enterMaze(state, id, now, Date.now());
    else if (isAtEnd) state.goal = null;
  } else {
    // Looked up again because the thing may have been taken, finished or removed during the walk;
    // then the goal is dropped.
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
  // When the stairs take the press for themselves, no cave is entered and no walk begins.
  if (state.stairsOut.pressOn(now)) return;
  const { id } = mouth;
  const isThere = distanceTo(state, mouth) <= SEA_CAVE_APPROACH_RADIUS;
  // walkUpTo is tried only from outside the approach radius. If it finds no walk, the cave is
  // entered from where the player stands.
  if (isThere || !walkUpTo(state, mouth, mouth, { kind: "cave", id })) enterMaze(state, id, now, Date.now());
}

/** A thing is used from the next cell, after a walk there. */
export function tapInMaze(
  state: PracticeState,
  member: MazeMember,
  { wx, wy, mazeTarget }: Pick<PickResult, "wx" | "wy" | "mazeTarget">,
  now: number,
): void {
  const { run, fogMask, position } = member;
  const chart = { ...run.layout, fog: fogMask };
  const thing = mazeThings(member).find(({ id }) => id === mazeTarget);
  // Aims at the tapped thing if there is one, otherwise at the tapped point, using the fog and the
  // state of the gates.
  const path = planTunnelWalk(chart, position, thing ?? { x: wx, y: wy }, mazeGateState(run));
  // No path counts as being there, so the interaction gets its chance before the player is told
  // anything.
  const isThere = !path || path.length <= 1;
  if (thing && isThere && interactWith(state, member, now, thing.id)) return;
  // Without a route this sets an empty path, and the answer is then NOT_CHARTED. With one,
  // something is said only if emptiedAt gives an answer.
  walkAlong(state, path ?? [], thing ? { pendingInteractTarget: { kind: "maze", id: thing.id } } : null);
  const answer = path ? emptiedAt(run.layout, path, mazeThings(member)) : NOT_CHARTED;
  if (answer) say(state, answer, now, 2600);
}
