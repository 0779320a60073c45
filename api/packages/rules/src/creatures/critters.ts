/*
 * Advances a creature tick by tick through its states and tells which creatures somebody can
 * perceive. tickMazeCritter settles flight, windup and recovery in that order, and after them
 * either hunts a target in sight or searches and walks home. A hunt starts a windup, which a later
 * tick ends in a lunge; startCritterFlee breaks into this from outside. What lasts between ticks
 * is kept on the Critter, which is changed in place, and its times are milliseconds on the same
 * clock as `now`.
 */
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { type CritterSpeciesId, TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "../game/tiles";
import {
  FOUR_NEIGHBOURS,
  isMazeCellPassable,
  type MazeGrid,
  type MazeTraversalState,
  mazeCellCentre,
  mazeNextStep,
  stepMazeMovement,
  toMazeCell,
} from "../labyrinth/grid";
import { mazeLineOfSight } from "../labyrinth/sight";

/** The creatures of labyrinths: they patrol, notice somebody, wind up, and bite. */

export type CritterState = "patrol" | "alert" | "windup" | "lunge" | "flee";

export interface Critter extends Point {
  id: string;
  species: CritterSpeciesId;
  /**
   * The cell of x and y. moveTowards renews both indices with each step, and the choice of a
   * refuge in flight starts from them.
   */
  gx: number;
  gy: number;
  hp: number;
  maxHp: number;
  state: CritterState;
  spawnWave?: string;
  /**
   * Centre of the leash, and the place to which a calm creature walks back.
   */
  patrolOrigin: Point;
  /**
   * Has a meaning while state is "windup"; the old value stays behind afterwards.
   */
  windupUntil: number;
  windupTargetId?: string;
  attackCooldownUntil: number;
  /**
   * Until then the creature stands still after a lunge, unless it is put to flight.
   */
  recoverUntil?: number;
  fleeFrom?: Point;
  fleeUntil: number;
  /**
   * Where the hunted target was last seen, kept for 1600 ms after the latest sighting.
   */
  memory?: { targetId: string; point: Point; until: number };
}

/** Somebody as a creature sees them. */
export interface CritterTarget extends Point {
  id: string;
  /** Until then crumbs are more interesting. */
  distractedUntil: number;
  /**
   * Until then no windup begins against them and a lunge misses, though a creature still follows
   * them.
   */
  invulnUntil: number;
}

/**
 * `windup` marks the tick in which a threat begins and `bite` the one in which it lands; other
 * ticks give undefined.
 */
export type CritterTick<Target> = { windup: true } | { bite: Target } | undefined;

const RADIUS = 7;
const ROUTE_LIMIT = 128;
const ATTACK_REACH = 28;
/**
 * Wider than ATTACK_REACH, so somebody threatened at 28 has to get more than 38 away to escape the
 * bite by distance.
 */
const BITE_REACH = 38;
/**
 * Below ATTACK_REACH, so a creature that waits for its cooldown still closes in from 28 to 20, and
 * then stops.
 */
const CLOSE_ENOUGH = 20;
const THERE = 9;
const SWAT_SIGHT_CELLS = 5;
const MOST_CANDIDATES = 32;

export function createMazeCritter(spawn: {
  id: string;
  species: CritterSpeciesId;
  gx: number;
  gy: number;
  spawnWave?: string;
}): Critter {
  const { id, species, gx, gy, spawnWave } = spawn;
  const { hp } = TUNNEL_CRITTER_ECOLOGY[species];
  const point = mazeCellCentre(gx, gy);
  return {
    id,
    species,
    gx,
    gy,
    ...point,
    hp,
    maxHp: hp,
    state: "patrol",
    spawnWave,
    patrolOrigin: point,
    windupUntil: 0,
    attackCooldownUntil: 0,
    fleeUntil: 0,
  };
}

/** One moment of a creature's life, and the labyrinth around it. */
interface Moment {
  maze: MazeGrid;
  state: MazeTraversalState | undefined;
  critter: Critter;
  now: number;
  dtMs: number;
}

/** Moves a creature by one tick, in place, and tells when it threatens or bites. */
export function tickMazeCritter<Target extends CritterTarget>(
  maze: MazeGrid,
  state: MazeTraversalState | undefined,
  critter: Critter,
  targets: readonly Target[],
  now: number,
  dtMs: number,
): CritterTick<Target> {
  const moment: Moment = { maze, state, critter, now, dtMs };
  const { speed, sightCells } = TUNNEL_CRITTER_ECOLOGY[critter.species];
  // Tested first, so flight also overrides recovery. A creature with no farther cell to run to
  // stays where it is until the time is over.
  if (critter.fleeUntil > now) {
    const refuge = farthestNeighbour(maze, state, critter);
    if (refuge) moveTowards(moment, refuge, speed * 0.9);
    return undefined;
  }
  // Returning here keeps the creature on its spot during the threat and stops it from choosing
  // another target.
  if (critter.state === "windup") return now < critter.windupUntil ? undefined : lunge(moment, targets);
  if ((critter.recoverUntil ?? 0) > now) return undefined;
  const noticed = isWithinLeash(critter, critter)
    ? nearestTarget(critter, targets, sightCells * MAZE_CELL_SIZE, (target) => isTargetable(moment, target))
    : undefined;
  if (noticed) return hunt(moment, noticed);
  searchOrPatrol(moment, targets);
  return undefined;
}

/** Ends the threat: with a bite, if the one who was threatened is still there. */
function lunge<Target extends CritterTarget>(
  moment: Moment,
  targets: readonly Target[],
): CritterTick<Target> {
  const { critter, now } = moment;
  const target = targets.find(({ id }) => id === critter.windupTargetId);
  const lands =
    target !== undefined &&
    target.invulnUntil <= now &&
    planeDistance(critter, target) <= BITE_REACH &&
    isTargetable(moment, target);
  critter.state = "lunge";
  critter.recoverUntil = now + 440;
  critter.windupTargetId = undefined;
  // Sets the earliest next windup, apart from the recovery. A bite at 1700 means standing still
  // until 2140 and no new threat before 2850; after a miss that is 2400.
  critter.attackCooldownUntil = now + (lands ? 1150 : 700);
  return lands ? { bite: target } : undefined;
}

/** Runs after somebody in sight, and threatens them when it is near enough. */
function hunt(moment: Moment, { id, x, y, invulnUntil }: CritterTarget): { windup: true } | undefined {
  const { critter, now } = moment;
  const { speed, windupMs } = TUNNEL_CRITTER_ECOLOGY[critter.species];
  critter.state = "alert";
  critter.memory = { targetId: id, point: { x, y }, until: now + 1600 };
  const distance = planeDistance(critter, { x, y });
  if (distance <= ATTACK_REACH && now >= critter.attackCooldownUntil && now >= invulnUntil) {
    critter.state = "windup";
    critter.windupTargetId = id;
    critter.windupUntil = now + windupMs;
    return { windup: true };
  }
  if (distance > CLOSE_ENOUGH) walkTo(moment, { x, y }, speed);
  return undefined;
}

/** Looks where it saw somebody last, and after a while goes back to its place. */
function searchOrPatrol(moment: Moment, targets: readonly CritterTarget[]): void {
  const { critter, now } = moment;
  const { memory, patrolOrigin } = critter;
  const { speed } = TUNNEL_CRITTER_ECOLOGY[critter.species];
  const remembered = memory && targets.find(({ id }) => id === memory.targetId);
  const isSearching =
    remembered && memory.until > now && remembered.distractedUntil <= now && isWithinLeash(critter, critter);
  // At the remembered point it waits until the memory runs out. The search also ends when the
  // target leaves the list or is distracted, or when the creature itself is beyond its leash.
  if (isSearching) {
    if (planeDistance(critter, memory.point) > THERE) walkTo(moment, memory.point, speed * 0.8);
    return;
  }
  critter.memory = undefined;
  critter.state = "patrol";
  if (planeDistance(critter, patrolOrigin) > THERE) walkTo(moment, patrolOrigin, speed * 0.65);
}

function isWithinLeash({ species, patrolOrigin }: Critter, point: Readonly<Point>): boolean {
  return planeDistance(point, patrolOrigin) <= TUNNEL_CRITTER_ECOLOGY[species].leashCells * MAZE_CELL_SIZE;
}

/**
 * The leash is measured to the target here, so somebody outside the creature's ground is ignored
 * even while the creature is well within it.
 */
function isTargetable({ maze, state, critter, now }: Moment, target: CritterTarget): boolean {
  return (
    target.distractedUntil <= now &&
    isWithinLeash(critter, target) &&
    mazeLineOfSight(maze, critter, target, state)
  );
}

function walkTo(moment: Moment, point: Readonly<Point>, speed: number): void {
  const next = mazeNextStep(moment.maze, moment.critter, point, moment.state, ROUTE_LIMIT);
  if (next) moveTowards(moment, next, speed);
}

function moveTowards({ maze, state, critter, dtMs }: Moment, point: Readonly<Point>, speed: number): void {
  const distance = planeDistance(critter, point);
  if (distance <= 0.1) return;
  const direction = { x: point.x - critter.x, y: point.y - critter.y };
  // Slows the last step so that it does not overshoot: with 2 units left and a tick of 50 ms, the
  // speed is at most 2 * 1000 / 50 = 40 per second.
  const capped = Math.min(speed, (distance * 1000) / dtMs);
  const next = stepMazeMovement(maze, critter, direction, dtMs, capped, state, RADIUS);
  Object.assign(critter, next, { gx: toMazeCell(next.x), gy: toMazeCell(next.y) });
}

/**
 * Leaving the "windup" state is what cancels a pending bite, because a tick reaches the lunge from
 * that state alone. The point is copied, so the creature runs from where the actor stood, even if
 * the actor moves on.
 */
export function startCritterFlee(critter: Critter, from: Readonly<Point>, untilMs: number): void {
  critter.state = "flee";
  critter.fleeFrom = { x: from.x, y: from.y };
  critter.fleeUntil = untilMs;
  critter.memory = undefined;
  critter.windupTargetId = undefined;
}

/** Those that are awake: the second wave only when it was woken. */
export function activeCritters<Kind extends Pick<Critter, "hp" | "spawnWave">>(
  critters: readonly Kind[],
  withLaterWaves: boolean,
): Kind[] {
  // A creature without a spawnWave counts as one of the later waves.
  return critters.filter(({ hp, spawnWave }) => hp > 0 && (withLaterWaves || spawnWave === "initial"));
}

/** The creatures that somebody can perceive, the nearest first. */
export function swatCandidates<Kind extends Pick<Critter, "id" | "x" | "y" | "hp" | "spawnWave">>(
  critters: readonly Kind[],
  withLaterWaves: boolean,
  from: Readonly<Point>,
  maze: MazeGrid,
  state?: MazeTraversalState,
): Kind[] {
  // Distance is tested before the line of sight, so sight is traced just for creatures within five
  // cells. Equal distances are ordered by id, which keeps the list the same for any input order of
  // distinct ids.
  return activeCritters(critters, withLaterWaves)
    .map((critter) => ({ critter, distance: planeDistance(from, critter) }))
    .filter(
      ({ critter, distance }) =>
        distance <= SWAT_SIGHT_CELLS * MAZE_CELL_SIZE && mazeLineOfSight(maze, from, critter, state),
    )
    .sort((a, b) => a.distance - b.distance || compareIds(a.critter.id, b.critter.id))
    .slice(0, MOST_CANDIDATES)
    .map(({ critter }) => critter);
}

export interface CreatureView extends Point {
  id: string;
  species: CritterSpeciesId;
  hp: number;
  maxHp: number;
  state: CritterState;
  windupUntil?: number;
}

/** What a player is told of a creature. */
export function creatureView({ id, species, x, y, hp, maxHp, state, windupUntil }: Critter): CreatureView {
  const view = { id, species, x: Math.round(x), y: Math.round(y), hp, maxHp, state };
  // Outside a windup the field is left out, since it would hold the time of an earlier threat.
  return state === "windup" ? { ...view, windupUntil } : view;
}

/**
 * Compares by code units and not by locale, so the order of ids is the same on any machine.
 */
export function compareIds(a: string, b: string): number {
  return a < b ? -1 : Number(a > b);
}

/** The nearest one in sight; the smaller id of equals. */
function nearestTarget<Target extends CritterTarget>(
  critter: Critter,
  targets: readonly Target[],
  sight: number,
  isTargetable: (target: Target) => boolean,
): Target | undefined {
  let range = sight;
  let chosen: Target | undefined;
  for (const target of targets) {
    const distance = planeDistance(critter, target);
    if (distance > range || (distance === range && chosen && chosen.id <= target.id)) continue;
    if (!isTargetable(target)) continue;
    chosen = target;
    // The range shrinks after a target has passed isTargetable, so a hidden one at 30 does not
    // shut out a visible one at 50.
    range = distance;
  }
  return chosen;
}

/** Where a frightened creature runs: the next cell that is farther away, if there is one. */
function farthestNeighbour(
  maze: MazeGrid,
  state: MazeTraversalState | undefined,
  { gx, gy, fleeFrom }: Critter,
): Point | undefined {
  if (!fleeFrom) return undefined;
  let farthest: Point | undefined;
  // Starts with the creature's own cell, so a neighbour has to be farther than that to count.
  // Among equals the first in FOUR_NEIGHBOURS wins, and a cornered creature gets undefined.
  let distance = planeDistance(fleeFrom, mazeCellCentre(gx, gy));
  for (const [dx, dy] of FOUR_NEIGHBOURS) {
    if (!isMazeCellPassable(maze, gx + dx, gy + dy, state)) continue;
    const centre = mazeCellCentre(gx + dx, gy + dy);
    const away = planeDistance(fleeFrom, centre);
    if (away <= distance) continue;
    distance = away;
    farthest = centre;
  }
  return farthest;
}
