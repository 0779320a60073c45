import { dragonRoamPosition } from "@brindova/content/dragon-roaming";
import { STARTER_ISLAND_DRAGONS, type WorldNpcDefinition } from "@brindova/content/dragons/roster";
import { starterDragonHome } from "@brindova/content/dragons/starter-dragon";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldNpc } from "@brindova/protocol/encounter";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isOutside, type LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { bondWith } from "./bonds";
import { besideBuildings, isClearOfBuildings, restingPlaceIn, standsApart } from "./rest";

/** Where the dragons are, and what they do for whoever comes to them. */

/** Farther than a story points at its dragon, in world units. */
export const SIGHT = 4200;

const LENIENCE = 1.25;

const GREETING_MS = 7000;
/** It comes so near to its guest, in world units, and needs so long for the way. */
const BESIDE_WU = 80;
const COMING_MS = 1300;
/** A friend is welcomed with a flight. */
const FLIGHT_MS = 8000;
const TURNS = 2;
const WIDE_WU = 90;
const HIGH_M = 3;

export interface Pose extends Point {
  yawRad: number;
  altitudeM: number;
  state: WorldNpc["state"];
}

/** How a dragon answered somebody's visit. */
interface Greeting {
  at: number;
  /** Where the dragon was then: perhaps still with the guest before. */
  from: Readonly<Point>;
  guest: Readonly<Point>;
  /** Where it goes to be with its guest. */
  beside: Readonly<Point>;
  flies: boolean;
}

interface Presence {
  /** The first dragon's own time on its loop. It stands still while the dragon rests. */
  roamMs: number;
  isWalking: boolean;
  greetings: Map<string, Greeting>;
  /** How often each dragon was pleased. */
  joys: Map<string, number>;
}

const presenceOf = unsaved((_world: World): Presence => {
  return { roamMs: Date.now(), isWalking: true, greetings: new Map(), joys: new Map() };
});

const [ROVER] = STARTER_ISLAND_DRAGONS;
const BEFRIENDED = 2;

/**
 * The first dragon walks its loop. For whoever looks for it, it waits at the next stop, and it goes nowhere while it has
 * company. But it stops only where it can be told apart from what grows there. Where nobody sees it, it is where the
 * clock has it.
 */
export function roam(world: World, ms: number): void {
  const presence = presenceOf(world);
  const place = dragonRoamPosition(presence.roamMs);
  const watchers = [...world.players.values()]
    .filter(isOutside)
    .map((player) => ({ player, distance: planeDistance(player.record.position, place) }))
    .filter(({ distance }) => distance <= SIGHT);
  const isWanted = watchers.some(
    ({ player, distance }) =>
      distance <= ROVER.behavior.sensoryRangeWu || (!place.moving && looksForRover(player)),
  );
  const isHeld = isWanted && standsApart(world, place);
  presence.isWalking = place.moving && !isHeld;
  if (watchers.length === 0) presence.roamMs = Date.now();
  else if (!isHeld) presence.roamMs += ms;
}

function looksForRover({ record }: LivePlayer): boolean {
  const isOnIt = record.stories.some(
    ({ questId, status }) => questId === ROVER.questId && status === "accepted",
  );
  return isOnIt && bondWith(record, ROVER.id).stage < BEFRIENDED;
}

/** How near one has to be to greet a dragon. The first one moves while a greeting is on its way. */
export function reachOf({ behavior }: WorldNpcDefinition): number {
  return behavior.reachRadiusWu * LENIENCE;
}

/** The dragon turns to its guest for a moment. Nobody leads it away from its place. */
export function attend(
  world: World,
  dragon: WorldNpcDefinition,
  { record }: LivePlayer,
  mood: "calm" | "glad" | "flies",
) {
  const { greetings, joys } = presenceOf(world);
  const last = greetings.get(dragon.id);
  if (last?.flies && Date.now() - last.at < FLIGHT_MS) return;
  const guest = { x: record.position.x, y: record.position.y };
  const place = placeOf(world, dragon);
  if (planeDistance(guest, place) > reachOf(dragon)) return;
  const from = poseOf(world, dragon);
  const beside = wayTo(world, place, guest);
  greetings.set(dragon.id, { at: Date.now(), from, guest, beside, flies: mood === "flies" });
  if (mood !== "calm") joys.set(dragon.id, joysOf(world, dragon.id) + 1);
}

/** Up to the guest, or nowhere where somebody's house stands between the two. */
function wayTo(world: World, place: Readonly<Point>, guest: Readonly<Point>): Readonly<Point> {
  const part = Math.max(0, 1 - BESIDE_WU / planeDistance(place, guest));
  const after = (share: number) => ({
    x: place.x + (guest.x - place.x) * part * share,
    y: place.y + (guest.y - place.y) * part * share,
  });
  const isFree = [0.25, 0.5, 0.75, 1].every((share) => isClearOfBuildings(world.structures, after(share)));
  return isFree ? after(1) : place;
}

/** The first dragon's time on its loop. */
export function roamTimeOf(world: World): number {
  return presenceOf(world).roamMs;
}

export function joysOf(world: World, dragonId: string): number {
  return presenceOf(world).joys.get(dragonId) ?? 0;
}

/** Where a dragon has its perch, also while it is with a guest. */
export function perchOf(world: World, dragon: WorldNpcDefinition): Readonly<Point> {
  return dragon.id === ROVER.id
    ? besideBuildings(world.structures, starterDragonHome())
    : restingPlaceIn(world, dragon);
}

/** Where a dragon is when it has no guest. The first one roams; the others rest on their perches. */
function placeOf(world: World, dragon: WorldNpcDefinition): Readonly<Point> {
  if (dragon.id !== ROVER.id) return perchOf(world, dragon);
  return besideBuildings(world.structures, dragonRoamPosition(presenceOf(world).roamMs));
}

export function poseOf(world: World, dragon: WorldNpcDefinition): Pose {
  const { roamMs, isWalking, greetings } = presenceOf(world);
  const isRover = dragon.id === ROVER.id;
  const { x, y } = placeOf(world, dragon);
  const yawRad = isRover ? dragonRoamPosition(roamMs).yawRad : 0;
  const altitudeM = Math.max(0, dragon.territory.altitudeBandM.min);
  const rest: Pose = { x, y, yawRad, altitudeM, state: isRover && isWalking ? "roam_ground" : "bask_rest" };
  const greeting = greetings.get(dragon.id);
  const age = greeting ? Date.now() - greeting.at : Infinity;
  if (!greeting || age > (greeting.flies ? FLIGHT_MS : GREETING_MS)) return rest;
  const { from, guest, flies } = greeting;
  const pose = flies ? inFlight(rest, guest, age / FLIGHT_MS) : withGuest(rest, greeting, age);
  const behind = 1 - Math.min(1, age / COMING_MS);
  return { ...pose, x: pose.x + (from.x - x) * behind, y: pose.y + (from.y - y) * behind };
}

/** One that lives in the air comes down so far to its guest, in metres. */
const LOW_M = 1.2;

/** To its guest, and in the end back to where it was. */
function withGuest(start: Pose, { guest, beside }: Greeting, age: number): Pose {
  const share = Math.min(1, age / COMING_MS, (GREETING_MS - age) / COMING_MS);
  const eased = share * share * (3 - 2 * share);
  return {
    ...start,
    altitudeM: start.altitudeM - Math.max(0, start.altitudeM - LOW_M) * eased,
    x: start.x + (beside.x - start.x) * eased,
    y: start.y + (beside.y - start.y) * eased,
    yawRad: towards(start, guest),
    state: "interact_engaged",
  };
}

/** Up from where it stood, in circles before its guest, and down again. `share` is how much of the flight is over. */
function inFlight(start: Pose, guest: Readonly<Point>, share: number): Pose {
  const away = Math.atan2(start.y - guest.y, start.x - guest.x);
  const middle = { x: start.x + Math.cos(away) * WIDE_WU, y: start.y + Math.sin(away) * WIDE_WU };
  const placeAt = (part: number) => {
    const angle = away + Math.PI + part * part * (3 - 2 * part) * TURNS * 2 * Math.PI;
    return { x: middle.x + Math.cos(angle) * WIDE_WU, y: middle.y + Math.sin(angle) * WIDE_WU };
  };
  const place = placeAt(share);
  return {
    ...place,
    yawRad: towards(place, placeAt(Math.min(1, share + 0.01))),
    altitudeM: start.altitudeM + HIGH_M * Math.sin(share * Math.PI),
    state: "celebrate_depart",
  };
}

/** 0 faces south, a quarter turn east. */
export function towards(from: Readonly<Point>, to: Readonly<Point>): number {
  return Math.atan2(to.x - from.x, to.y - from.y);
}
