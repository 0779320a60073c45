/*
 * Runs the boat itself: where it lies, who gets in and out, and how it moves. Each sailor's record
 * holds its own copy of the skiff, so whatever changes the boat must reach everybody in the
 * boatload, including those who are offline. Boarding sets seat and skiff and then calls the crew.
 * The helmsman's commands write a course into all copies, and `sailOn` advances each record along
 * it on every tick. The targets and views at the end are derived from these records.
 */
import {
  ANCHORAGE_REACH,
  ANCHORAGES,
  CUTTER_SPEED,
  PASSAGE_BOUND,
} from "@brindova/content/expeditions/passage";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget, Navigation, Player } from "@brindova/protocol/gameState";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "../../refusal";
import { comeHome } from "../../world/aside";
import { crewOf } from "../../world/crew";
import { hearthFor } from "../../world/guild";
import { type LivePlayer, takeAfield } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure, PlayerRecord } from "../../world/records";
import type { Command, Reply, Use } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { takeBackReady } from "../crew/proposals";
import { isLivingAtSea } from "../formation/atlas";
import { setIslandCourse, stopIslands } from "../formation/sailing";
import { rememberDeed } from "../stories/facts";
import { findBeach } from "./beach";
import { aboardWith, boatload, callCrew, endCall, freeSeat, helmsmanOf, tellHelm } from "./company";
import { offTheRocks, turnsBefore } from "./rocks";

/** The skiff that lies by the shore of one's house, and the way over the water to an expedition. */

export interface Skiff extends Point {
  /**
   * Without a course the boat lies still. Once it has arrived the course stays, so that the page
   * can still show it.
   */
  course?: {
    to: Point;
    status: "sailing" | "arrived";
    /** Where the boat still turns on its way round the isles. */
    turns?: readonly Point[];
  };
}

/** As it is called in the 3D world. */
const NAME = "Expedition Cutter";
const REACH = 208;
const HARBOUR: Point = { x: 0, y: 0 };

/** The search along the coast takes its time: once for each house is enough. */
const landingOf = unsaved((house: PlacedStructure) => findBeach(structureDoor(house).door));

function launchOf(world: World, { record, account }: LivePlayer): Point | undefined {
  // Before the tutorial is complete, or without a house, there is no launch, and so neither a
  // target nor a landmark.
  const house = record.tutorial.complete ? world.homeOf(account.id) : undefined;
  return house && landingOf(house);
}

export function launchTargets(world: World, player: LivePlayer): GameTarget[] {
  const launch = launchOf(world, player);
  if (!launch) return [];
  return [{ ...target("coastal-skiff", NAME, launch), navigation: "walk" }];
}

export function launchLandmarks(world: World, player: LivePlayer): WorldLandmark[] {
  const { homeId: id, accountId: ownerId } = player.record;
  const launch = launchOf(world, player);
  if (!launch) return [];
  const { x, y } = launch;
  const mark = { id, ownerId, ownerName: NAME, x, y, regionId: regionAt(x, y) };
  return [{ ...mark, templateId: "PERSONAL_WAYMARK", tier: 1 }];
}

export const board: Use = (world, player) => {
  requireReach(player, launchOf(world, player), REACH, "Walk up to your skiff.");
  rememberDeed(world, player, "observatoryPrepared");
  return goAboard(world, player);
};

/** A crewmate who is under way is joined where they are, and needs no boat of one's own. */
export function goAboard(world: World, player: LivePlayer): Reply {
  const { record } = player;
  // A mate's boat comes before one's own, which is how somebody who changes crews at sea moves
  // over. Only with neither does the voyage start at the harbour.
  const boat = aboardWith(world, player)[0]?.record.skiff ?? record.skiff ?? HARBOUR;
  takeAfield(player, record.crewId, boat);
  // One more than the highest seat taken: beside seats 1 and 3 a newcomer gets 4, and so is last
  // in line for the helm. Alone, one gets 1.
  record.seat = freeSeat(world, player);
  // The copy includes the course, so whoever boards a sailing boat sails on with it.
  record.skiff = { ...boat };
  // Nobody finds the boat where somebody fell asleep in it.
  for (const sailor of boatload(world, player)) {
    // The player is in this list too, now that their skiff is set. Sleepers are moved to the place
    // of the boat that was boarded.
    sailor.skiff = { ...boat };
    sailor.position = { x: boat.x, y: boat.y };
  }
  // The call to come aboard.
  player.notice = null;
  record.stateVersion++;
  world.changed();
  rememberDeed(world, player, "observatoryLaunched");
  // Needs the seat and the skiff from above, since both decide who is the helmsman.
  callCrew(world, player);
  const helmsman = helmsmanOf(world, player);
  if (helmsman === player) {
    const goal = record.monuments.length > 0 ? "an island" : "the Observatory in the north";
    return { message: `Tap ${goal} to sail there, or the sea to set a course.` };
  }
  return { message: `You are aboard. ${helmsman.account.characterName} sets the course.` };
}

/** Whoever has changed the crew at sea sits in the boat of the new one, or in their own where the old one was. */
export function changeBoats(world: World): void {
  for (const player of world.players.values()) {
    const { skiff, room, crewId } = player.record;
    // At sea the room is the crew with which one set out. If it no longer matches `crewId`, the
    // player has changed crews since.
    if (!skiff || !room || room === crewId) continue;
    // Read first, because `goAboard` clears the notice.
    const { notice } = player;
    const { message = "" } = goAboard(world, player);
    // Why they have changed boats comes first.
    if (notice && notice.until > Date.now()) player.notice = notice;
    else world.tell(player, message, 8000);
  }
}

export const goAshore: Use = (world, player) => {
  if (!player.record.skiff) throw new Refusal("INVALID_STATE", "You are ashore.");
  disembark(world, player);
  return { message: "You are back ashore." };
};

export function disembark(world: World, player: LivePlayer): void {
  // Has to go first: the steps below ask who is still aboard, and the mates' next helmsman is
  // chosen from those with a skiff.
  player.record.skiff = undefined;
  player.record.stateVersion++;
  comeHome(world, player);
  takeBackReady(world, player);
  endCall(world, player);
  for (const mate of aboardWith(world, player)) {
    world.tell(mate, `${player.account.characterName} has gone ashore.`);
    tellHelm(world, mate);
  }
  world.changed();
}

export const setCourse: Command<"AUTOPILOT_SET"> = (world, player, { target_x, target_y }) => {
  // For whoever lives at sea the same command moves the islands. They get the raw target, without
  // the bounds and the detour round the rocks.
  if (isLivingAtSea(player)) return setIslandCourse(world, player, { x: target_x, y: target_y });
  // A tap beyond the bounds counts as one at the edge, and one on an isle as one at its anchorage.
  const to = offTheRocks({ x: inBounds(target_x), y: inBounds(target_y) });
  steer(world, player, ({ x, y }) => {
    return { x, y, course: { to, status: "sailing", turns: turnsBefore(to, { x, y }) } };
  });
  return {};
};

export const stopSailing: Command<"AUTOPILOT_STOP"> = (world, player) => {
  if (isLivingAtSea(player)) return stopIslands(world, player);
  // A skiff without a course is one that has stopped.
  steer(world, player, ({ x, y }) => ({ x, y }));
  return { message: "The sail is down." };
};

function steer(world: World, player: LivePlayer, change: (skiff: Skiff) => Skiff): void {
  const { skiff } = player.record;
  if (!skiff) throw new Refusal("INVALID_STATE", "Board your skiff first.");
  if (helmsmanOf(world, player) !== player) {
    throw new Refusal("FORBIDDEN", "Only the captain can set course.");
  }
  // Every copy is made from the helmsman's skiff, not from the sailor's own, so all continue from
  // one place on one route.
  for (const record of boatload(world, player)) record.skiff = change(skiff);
  world.changed();
}

function inBounds(at: number): number {
  return Math.max(-PASSAGE_BOUND, Math.min(PASSAGE_BOUND, at));
}

/** How much faster a Coastal Launch makes the boat of the captain who wears it. */
const LAUNCH_SPEED = 1.15;

/** As fast as the captain's guild and launch let them sail, so that a crew stays together. */
export function sailOn(world: World, record: PlayerRecord, ms: number): void {
  const { skiff } = record;
  if (skiff?.course?.status !== "sailing") return;
  const { to, turns = [] } = skiff.course;
  // The captain of the crew counts here, even while another one steers. Each record is moved
  // separately, and only a common speed keeps the copies together. Without a captain's record the
  // sailor's own decides.
  const captain = world.record.players[crewOf(world, record).captainId] ?? record;
  const launch = captain.bag.equipment.offhand?.itemId === "COASTAL_LAUNCH" ? LAUNCH_SPEED : 1;
  const speed = CUTTER_SPEED * launch * hearthFor(world.record, captain).skiffSpeed;
  // Speed is per second and `ms` is in milliseconds: at a speed of 100, a tick of 250 ms covers 25
  // units.
  const { place, ahead } = follow(skiff, [...turns, to], (speed * ms) / 1000);
  const status = ahead.length > 0 ? "sailing" : "arrived";
  // What is left ends with the destination, which is kept apart: from [A, to] only [A] remains as
  // turns. A new object is written, since the course may be shared with other records.
  record.skiff = { ...place, course: { to, status, turns: ahead.slice(0, -1) } };
  record.position = place;
}

/** Where one is that far along a way, and what of it is left. */
function follow(
  from: Point,
  way: readonly Point[],
  length: number,
): { place: Point; ahead: readonly Point[] } {
  // The way must not be empty. `sailOn` sees to that by appending the destination.
  const [next, ...then] = way;
  const left = planeDistance(from, next);
  // A long tick can pass several turns: with 50 to go and the next turn 30 away, the remaining 20
  // are spent beyond it. Arriving exactly counts too, so `left` is above zero in the division
  // below.
  if (left <= length) return then.length > 0 ? follow(next, then, length - left) : { place: next, ahead: [] };
  const share = length / left;
  const place = { x: from.x + (next.x - from.x) * share, y: from.y + (next.y - from.y) * share };
  return { place, ahead: way };
}

/**
 * Built once and handed to every sailor, since the anchorages don't move.
 */
const GATES: readonly GameTarget[] = Object.entries(ANCHORAGES).map(([destination, place]) => ({
  ...target(`anchorage:${destination}`, place.name, place),
  navigation: "sea",
  destination: destination as keyof typeof ANCHORAGES,
  range: ANCHORAGE_REACH,
}));

export function seaTargets({ record }: LivePlayer): readonly GameTarget[] {
  // The way home lies where the boat is, so it can be chosen anywhere at sea.
  return record.skiff ? [...GATES, target("skiff-home", "Return to the home shore", record.skiff)] : [];
}

export function skiffView({ record }: LivePlayer): Player["skiff"] {
  if (!record.skiff) return undefined;
  const { x, y } = record.skiff;
  const { x: toX, y: toY } = ANCHORAGES.OBSERVATORY;
  return {
    x,
    y,
    anchorage: { x: toX, y: toY },
    launch: HARBOUR,
    passage: "OBSERVATORY",
    coastalLaunch: true,
  };
}

export function navigationView(world: World, player: LivePlayer): Navigation | undefined {
  const { skiff } = player.record;
  if (!skiff) return undefined;
  const helmsman = helmsmanOf(world, player);
  // Compares the objects themselves, which works because `helmsmanOf` returns the LivePlayer from
  // the world or the one it was given.
  const isSteering = helmsman === player;
  return {
    permitted: isSteering,
    area: "OCEAN",
    operatorId: helmsman.account.id,
    reason: isSteering ? "READY" : "NOT_CAPTAIN",
    ...(skiff.course && {
      autopilot: { status: skiff.course.status, targetX: skiff.course.to.x, targetY: skiff.course.to.y },
    }),
  };
}
