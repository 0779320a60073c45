/*
 * Moves a whole formation across its room and ties it to a shore. The course, the mooring and the
 * sea offset are kept on the leader's island alone, so commands that change them first pass
 * requireLead. A course set here is carried out by sailIslands tick by tick, until it arrives and
 * perhaps moors. While moored no course can be set: retractDock must come first. Positions are
 * stored in room coordinates, so each shift of the sea has to shift the people on it as well.
 */
import { HARBOUR_SHORE_LANDINGS, type ShoreLanding } from "@brindova/content/shore-landings";
import type { Point } from "@brindova/content/world-geography/units";
import type { Navigation } from "@brindova/protocol/gameState";
import { homeFormationBounds } from "@brindova/rules/game/formation";
import { landingGround, landingLayout } from "@brindova/rules/game/landing";
import { routeAroundObstacles } from "@brindova/rules/game/routing";
import { planeDistance } from "@brindova/rules/game/tiles";
import { DEFAULT_LOCOMOTION_SPEEDS } from "@brindova/rules/locomotion/tuning";
import { Refusal } from "../../refusal";
import { type LivePlayer, relocate } from "../../world/players";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { doorstepOf, type Island, type Islander, leaderOf, neighboursOf } from "./island";
import { islanderOf } from "./plots";

const TOLD_MS = 8000;
/** From an island to a cove, in world units. */
const BESIDE = 160;

/** All islands of a crew sail together. Where a shore is near at the end of the way, they are moored to it. */

export function setIslandCourse(world: World, player: LivePlayer & { record: Islander }, to: Point): Reply {
  // The target is where the formation's corner will lie, not its middle. A new course simply
  // replaces the one under way.
  const { island } = requireLead(world, player.record);
  if (island.shoreDock) throw new Refusal("INVALID_STATE", "Retract the mooring before you sail.");
  island.course = { to, status: "sailing" };
  world.changed();
  return {};
}

/**
 * The islands stay where the last tick left them. Without a course this changes nothing, and a
 * mooring is not touched.
 */
export function stopIslands(world: World, player: LivePlayer & { record: Islander }): Reply {
  requireLead(world, player.record).island.course = undefined;
  world.changed();
  return { message: "The sail is down." };
}

/**
 * Compares the record objects themselves. Whoever sails alone is their own leader and passes.
 */
function requireLead(world: World, record: Islander): Islander {
  const leader = leaderOf(world, record);
  if (leader !== record) throw new Refusal("FORBIDDEN", "Only the captain can set course.");
  return leader;
}

export const retractDock: Command<"SHORE_DOCK_RETRACT"> = (world, player) => {
  const record = islanderOf(player);
  const { island } = requireLead(world, record);
  if (!island.shoreDock) throw new Refusal("INVALID_STATE", "Your islands are not moored.");
  island.shoreDock = undefined;
  // The arrived course would otherwise still be shown as autopilot by islandNavigation.
  island.course = undefined;
  const neighbours = neighboursOf(world, record);
  const { width, height } = homeFormationBounds(neighbours.length);
  for (const { accountId } of neighbours) {
    const mate = world.players.get(accountId);
    if (!mate) continue;
    const { position } = mate.record;
    // Counted from the formation's corner: in one 800 wide, x = 850 is on the bridge or ashore,
    // and that player goes to their own doorstep.
    const [x, y] = [position.x - island.sea.x, position.y - island.sea.y];
    // Nobody stays behind on the shore.
    if (x < 0 || y < 0 || x > width || y > height) relocate(mate, doorstepOf(world, mate.record as Islander));
  }
  world.changed();
  return { message: "The mooring is retracted." };
};

/**
 * Takes one step towards the next point of the route. It is to be called for the leader once a
 * tick, or the islands would sail too fast.
 */
export function sailIslands(world: World, leader: Islander, ms: number): void {
  const { island } = leader;
  const { course, sea } = island;
  if (course?.status !== "sailing") return;
  const neighbours = neighboursOf(world, leader);
  const size = homeFormationBounds(neighbours.length);
  const { next } = routeAroundObstacles(sea, course.to, size, []);
  const left = planeDistance(sea, next);
  // The part of the remaining way covered in this tick. At a speed of 60, 500 ms give 30 units:
  // with 120 left that is a quarter, with 20 left it is capped at the whole. The 0.01 avoids
  // dividing by zero when already there.
  const share = Math.min(1, (DEFAULT_LOCOMOTION_SPEEDS.flotilla * ms) / 1000 / Math.max(left, 0.01));
  moveTo(leader, neighbours, { x: sea.x + (next.x - sea.x) * share, y: sea.y + (next.y - sea.y) * share });
  if (planeDistance(island.sea, course.to) > 0.5) return;
  // Marked before mooring, so the next tick does not sail on. The target is kept, although mooring
  // may then shift the islands a little away from it.
  island.course = { ...course, status: "arrived" };
  const landing = HARBOUR_SHORE_LANDINGS.find(
    (one) => isNear(island, one, size) || isBeside(island, one, size),
  );
  if (landing) moor(world, leader, landing);
  world.changed();
}

/** As the page has it, which offers to moor there. */
function isNear(
  { sea }: Island,
  landing: ShoreLanding,
  { width, height }: { width: number; height: number },
): boolean {
  const middle = { x: sea.x + width / 2, y: sea.y + height / 2 };
  // Larger formations reach further: at 800 by 400 and a range of 300, the middle may be 700 away.
  return planeDistance(middle, landing) <= landing.range + Math.max(width, height) / 2;
}

/** Whoever sails to any side of a cove wants to go ashore there. */
function isBeside(
  { sea }: Island,
  landing: ShoreLanding,
  { width, height }: { width: number; height: number },
): boolean {
  const ground = landingGround(landing);
  // The two rectangles must come within 160 of each other on both axes. For a ground from x = 1000
  // to 1400 and a formation 800 wide, sea.x must lie between 40 and 1560.
  const isAcross = sea.x < ground.x + ground.width + BESIDE && sea.x + width > ground.x - BESIDE;
  return isAcross && sea.y < ground.y + ground.height + BESIDE && sea.y + height > ground.y - BESIDE;
}

/** For whoever wants to go ashore at a landing that is near enough. */
export function moorAt(world: World, record: Islander, landing: ShoreLanding): Reply {
  const { island } = requireLead(world, record);
  if (!isNear(island, landing, homeFormationBounds(neighboursOf(world, record).length))) {
    throw new Refusal("OUT_OF_REACH", "Sail your island closer to this landing.");
  }
  // A course still under way would pull the islands off the mooring at the next tick.
  island.course = undefined;
  moor(world, record, landing);
  world.changed();
  return {};
}

function moor(world: World, leader: Islander, landing: ShoreLanding): void {
  const neighbours = neighboursOf(world, leader);
  // Nobody is ashore yet, so everyone is carried along, including those who are not online; only
  // players in the world are told.
  lieAt(leader, neighbours, neighbours, landing);
  for (const { accountId } of neighbours) {
    const mate = world.players.get(accountId);
    if (mate) world.tell(mate, `Moored at ${landing.label}. Walk ashore to gather and survey.`, TOLD_MS);
  }
}

/** The bridge begins at the last island: it is laid again when one has come or gone. Nobody ashore is moved by that. */
export function moorAnew(world: World, leader: Islander): void {
  // Runs on every tick, so it ends early unless the size of the formation has moved the bridge.
  // The old sea and clearing are read here because lieAt replaces both.
  const { shoreDock, sea } = leader.island;
  const landing = HARBOUR_SHORE_LANDINGS.find(({ id }) => id === shoreDock?.landingId);
  if (!shoreDock || !landing) return;
  const neighbours = neighboursOf(world, leader);
  const { bridge } = landingLayout(landing, homeFormationBounds(neighbours.length));
  if (bridge.x === shoreDock.bridge.x && bridge.y === shoreDock.bridge.y) return;
  const shore = shoreDock.clearing;
  const isAshore = ({ position }: Islander) => {
    // The clearing counts from the sea: with the sea at 1000 and a clearing from 300, 200 wide, x
    // = 1350 gives 50 and is ashore.
    const [x, y] = [position.x - sea.x - shore.x, position.y - sea.y - shore.y];
    return x >= 0 && y >= 0 && x <= shore.width && y <= shore.height;
  };
  const afloat = neighbours.filter((record) => !isAshore(record));
  lieAt(leader, neighbours, afloat, landing);
  world.changed();
}

/**
 * Takes two lists because the layout depends on how many islands there are, while only those
 * afloat move with them.
 */
function lieAt(
  leader: Islander,
  neighbours: readonly Islander[],
  afloat: readonly Islander[],
  landing: ShoreLanding,
): void {
  const { crewOrigin, bridge, clearing } = landingLayout(landing, homeFormationBounds(neighbours.length));
  moveTo(leader, afloat, crewOrigin);
  leader.island.shoreDock = { landingId: landing.id, socket: landing.socket, bridge, clearing };
}

/** Whoever is on the islands goes along. */
function moveTo({ island }: Islander, neighbours: readonly Islander[], sea: Point): void {
  // The shift must be worked out before the sea is replaced. From 100 to 130, someone at 260 goes
  // to 290 and still stands 160 from the corner.
  const [dx, dy] = [sea.x - island.sea.x, sea.y - island.sea.y];
  island.sea = sea;
  for (const record of neighbours) {
    record.position = { x: record.position.x + dx, y: record.position.y + dy };
  }
}

/**
 * Each member sees the leader's course, but only the leader is permitted to steer. An arrived
 * course is still reported; without one the autopilot is left out.
 */
export function islandNavigation(world: World, record: Islander): Navigation {
  const leader = leaderOf(world, record);
  const isCaptain = leader === record;
  const { course } = leader.island;
  return {
    permitted: isCaptain,
    area: "HARBOUR",
    operatorId: leader.accountId,
    reason: isCaptain ? "READY" : "NOT_CAPTAIN",
    ...(course && { autopilot: { status: course.status, targetX: course.to.x, targetY: course.to.y } }),
  };
}
