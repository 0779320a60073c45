/*
 * Runs the encounter between one creature and the players in its ground. The caller keeps the
 * state and hands it to the tick, which updates the members, drops old strikes and then lets the
 * creature act. Swats and thrown things come in between ticks and add strikes to the same state,
 * and the view cuts it down to what one player can see. Member records are made by the tick alone,
 * so somebody who has just walked in cannot swat before the next one.
 */
import { structureCentre } from "@brindova/content/machines";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { isWalkableAt } from "@brindova/content/world-terrain/sampler";
import { stepOpenWorld } from "../game/open-world";
import type { WorldStructure } from "../game/structures";
import { planeDistance } from "../game/tiles";
import { type CreatureView, type Critter, compareIds, creatureView } from "./critters";
import { recentStrikes, resolveSwat, type Strike, type SwatResult, wound } from "./swat";

/** The den beside the start, whose one creature lives by the same rules as those of the labyrinths. */

export interface DenMember {
  /**
   * New for each stay. Whoever is missing at a tick loses the whole record and gets another ID on
   * coming back.
   */
  visitId: string;
  /** Of the member's swat. */
  cooldownUntil: number;
  /**
   * No bite lands before this time; it is set on entering and again with each bite.
   */
  invulnUntil: number;
}

export interface CoastalEncounterState {
  creature: Critter;
  /** Who is in the creature's ground, by player. */
  members: Map<string, DenMember>;
  strikes: Strike[];
  lastTickAt: number;
}

export interface CoastalEncounterView {
  creature: CreatureView | null;
  visitId?: string;
  cooldownUntil: number;
  strikes?: Strike[];
}

type Player = Readonly<Point> & { id: string };

/**
 * A box around the centre, measured from the structure's tile position. A structure has to lie
 * within it and also come near enough with its own centre.
 */
const BUILDING_RANGE = 480;
const BUILDING_CLEARANCE = 192;
const ATTACK_REACH = 28;
/**
 * Longer than the reach at which a windup begins, so stepping back from 28 to 40 units during the
 * windup does not avoid the bite.
 */
const BITE_REACH = 40;
const CLOSE_ENOUGH = 20;

export function inCoastalEncounterView(point: Readonly<Point>): boolean {
  return planeDistance(point, NIBBLER_HOLLOW.center) <= NIBBLER_HOLLOW.viewRadius;
}

/**
 * The rim itself is outside, unlike in the view above. Membership, swats and the creature's own
 * steps all go by this test.
 */
export function inCoastalEncounterArea(point: Readonly<Point>): boolean {
  return planeDistance(point, NIBBLER_HOLLOW.center) < NIBBLER_HOLLOW.radius;
}

/** Where people build, the creature stays away. */
export function structuresNearCoastalEncounter(structures: readonly WorldStructure[]): boolean {
  const { center, radius } = NIBBLER_HOLLOW;
  return structures.some(
    (structure) =>
      Math.abs(structure.x * TILE_SIZE - center.x) <= BUILDING_RANGE &&
      Math.abs(structure.y * TILE_SIZE - center.y) <= BUILDING_RANGE &&
      planeDistance(structureCentre(structure), center) < radius + BUILDING_CLEARANCE,
  );
}

/** Over walkable land only; where one looks from does not matter. */
export function coastalLineOfSight(a: Readonly<Point>, b: Readonly<Point>): boolean {
  // One sample for each 16 units begun: 100 units give 7 steps. There is at least one, so two
  // equal points do not lead to a division by zero, and the last step falls on `b` itself.
  const steps = Math.max(1, Math.ceil(planeDistance(a, b) / 16));
  for (let step = 1; step <= steps; step++) {
    const share = step / steps;
    if (!isWalkableAt(a.x + (b.x - a.x) * share, a.y + (b.y - a.y) * share)) return false;
  }
  return true;
}

export function createCoastalEncounter(now: number, newId: () => string): CoastalEncounterState {
  const { center, hp } = NIBBLER_HOLLOW;
  const creature: Critter = {
    id: newId(),
    species: "TUNNEL_NIBBLER",
    x: center.x,
    y: center.y,
    state: "patrol",
    patrolOrigin: { x: center.x, y: center.y },
    gx: 0,
    gy: 0,
    hp,
    maxHp: hp,
    windupUntil: 0,
    attackCooldownUntil: 0,
    fleeUntil: 0,
  };
  return { creature, members: new Map(), strikes: [], lastTickAt: now };
}

/** Answers with the encounter to keep: the same one, changed in place, or a fresh one once everybody has left. */
export function tickCoastalEncounter(
  encounter: CoastalEncounterState | null | undefined,
  players: readonly Player[],
  now: number,
  newId: () => string,
  onBite: (playerId: string, damage: number) => void,
  speedFactor: (creature: Critter) => number = () => 1,
): CoastalEncounterState {
  const inside = players.filter(inCoastalEncounterArea);
  // The member count tells a den that has just emptied from one that nobody has entered yet.
  // Without it, an empty den would get a new creature with a new ID at each tick.
  if (!encounter || (encounter.members.size > 0 && inside.length === 0)) {
    return createCoastalEncounter(now, newId);
  }
  // Has to come before the creature acts, which looks up the record of its target.
  admit(encounter, inside, now, newId);
  // A long pause counts as 100 ms at most, so the creature does not leap after it. A clock that
  // runs backwards gives 0, and the creature then does nothing in this tick.
  const dtMs = Math.min(100, Math.max(0, now - encounter.lastTickAt));
  encounter.lastTickAt = now;
  encounter.strikes = recentStrikes(encounter.strikes, now);
  const { creature } = encounter;
  if (creature.hp > 0 && dtMs > 0) {
    const move = (goal: Readonly<Point>, speed: number) =>
      moveInDen(creature, goal, speed * speedFactor(creature), dtMs);
    tickCreature(encounter, inside, now, move, onBite);
  }
  return encounter;
}

export function coastalEncounterView(
  state: CoastalEncounterState,
  player: Player,
  now: number,
  isVisible: (actorId: string) => boolean = () => true,
): CoastalEncounterView {
  const { creature, members } = state;
  // A dead creature stays in the state, where the ticks pass it over, but is no longer shown.
  const isSeen = creature.hp > 0 && coastalLineOfSight(player, creature);
  // The record can be older than the player's last step, so the position is asked again.
  const member = inCoastalEncounterArea(player) ? members.get(player.id) : undefined;
  const strikes = recentStrikes(state.strikes, now).filter(
    (strike) => isVisible(strike.actorId) && coastalLineOfSight(player, strike),
  );
  return {
    creature: isSeen ? creatureView(creature) : null,
    ...(member && { visitId: member.visitId }),
    cooldownUntil: member?.cooldownUntil ?? 0,
    ...(strikes.length > 0 && { strikes }),
  };
}

/** Somebody swats at the creature. Only those can who stand in its ground; a landed swat is kept under the id. */
export function swatAtDen(
  encounter: CoastalEncounterState,
  player: Player,
  strikeId: string,
  now: number,
  mainhandItemId?: string | null,
): SwatResult {
  const member = encounter.members.get(player.id);
  // Both are needed: the record holds the cooldown, and the position may have changed since the
  // tick that made it.
  if (!member || !inCoastalEncounterArea(player)) return { ok: false, reason: "unavailable" };
  const { creature, strikes } = encounter;
  const { cooldownUntil } = member;
  const creatures = [creature];
  const seen = coastalLineOfSight;
  const swat = resolveSwat(creatures, player, creature.id, seen, now, cooldownUntil, mainhandItemId);
  if (!swat.ok) return swat;
  // Only a swat that succeeded sets the cooldown; a refused one costs nothing.
  member.cooldownUntil = swat.cooldownUntil;
  const strike = { id: strikeId, actorId: player.id, at: now, ...swat.impact };
  encounter.strikes = recentStrikes([...strikes, strike], now);
  return swat;
}

/** How near to the creature something must come down to hit it. */
const HIT_RADIUS = 40;

/** Something thrown comes down. Answers with the strike, if it is one. */
export function hitAtDen(
  encounter: CoastalEncounterState,
  thrower: Player,
  { point, damage }: { point: Readonly<Point>; damage: number },
  strikeId: string,
  now: number,
): Strike | undefined {
  const { creature, strikes } = encounter;
  // A distance of exactly 40 still hits. The thrower needs neither a member record nor to stand in
  // the ground.
  if (creature.hp <= 0 || damage <= 0 || planeDistance(creature, point) > HIT_RADIUS) return undefined;
  const strike = { id: strikeId, actorId: thrower.id, at: now, ...wound(creature, thrower, damage, now) };
  encounter.strikes = recentStrikes([...strikes, strike], now);
  return strike;
}

function admit(
  { members }: CoastalEncounterState,
  inside: readonly Player[],
  now: number,
  newId: () => string,
): void {
  // A set, so a player listed twice is admitted once.
  const present = new Set(inside.map(({ id }) => id));
  for (const id of [...members.keys()]) if (!present.has(id)) members.delete(id);
  for (const id of present) {
    // Those already here keep their times. Somebody who enters at 10000 cannot be bitten before
    // 10450.
    if (!members.has(id)) members.set(id, { visitId: newId(), cooldownUntil: 0, invulnUntil: now + 450 });
  }
}

/**
 * Does the first thing that applies and leaves the rest for a later tick: flee, finish a windup,
 * recover, or turn to the nearest player.
 */
function tickCreature(
  { creature, members }: CoastalEncounterState,
  inside: readonly Player[],
  now: number,
  move: (goal: Readonly<Point>, speed: number) => void,
  onBite: (playerId: string, damage: number) => void,
): void {
  if (creature.fleeUntil > now && creature.fleeFrom) {
    const { x, y, fleeFrom } = creature;
    // The goal is the feared point mirrored through the creature: at x 100, fleeing from 80, it
    // heads for 120.
    move({ x: 2 * x - fleeFrom.x, y: 2 * y - fleeFrom.y }, 60);
    return;
  }
  if (creature.state === "windup") {
    if (now < creature.windupUntil) return;
    const target = inside.find(({ id }) => id === creature.windupTargetId);
    const member = target && members.get(target.id);
    // The attack is used up before anyone checks whether it lands, so a miss costs the same
    // recovery and cooldown as a bite.
    creature.state = "lunge";
    creature.recoverUntil = now + 340;
    creature.attackCooldownUntil = now + 1050;
    creature.windupTargetId = undefined;
    const isInReach =
      target && planeDistance(creature, target) <= BITE_REACH && coastalLineOfSight(creature, target);
    // The target was chosen when the windup began and may have left, moved away or gone behind
    // cover since.
    if (!isInReach || !member || member.invulnUntil > now) return;
    member.invulnUntil = now + 650;
    onBite(target.id, NIBBLER_HOLLOW.biteDamage);
    return;
  }
  if ((creature.recoverUntil ?? 0) > now) return;

  // Sorts a copy, as the list belongs to the tick. Equal distances are settled by ID, so the
  // choice does not hang on the order of the players.
  const target = [...inside].sort(
    (a, b) => planeDistance(creature, a) - planeDistance(creature, b) || compareIds(a.id, b.id),
  )[0];
  // Only the nearest player is considered. If that one is out of sight, the creature heads for the
  // centre.
  if (!target || !coastalLineOfSight(creature, target)) {
    creature.state = "patrol";
    move(NIBBLER_HOLLOW.center, 54);
    return;
  }
  creature.state = "alert";
  const distance = planeDistance(creature, target);
  // While the target cannot be bitten no windup starts, but the creature still closes in to 20
  // units.
  const isReady = creature.attackCooldownUntil <= now && (members.get(target.id)?.invulnUntil ?? 0) <= now;
  if (distance <= ATTACK_REACH && isReady) {
    creature.state = "windup";
    creature.windupTargetId = target.id;
    creature.windupUntil = now + TUNNEL_CRITTER_ECOLOGY.TUNNEL_NIBBLER.windupMs;
  } else if (distance > CLOSE_ENOUGH) move(target, 68);
}

/** Never out of its ground. */
function moveInDen(creature: Critter, goal: Readonly<Point>, speed: number, dtMs: number): void {
  const distance = planeDistance(creature, goal);
  // Near enough counts as arrived, and the steps below are spared.
  if (distance <= 1) return;
  const direction = { x: goal.x - creature.x, y: goal.y - creature.y };
  // The speed is capped so that one step does not overshoot: 3 units away with 100 ms to go, it is
  // at most 30 units a second. The tick calls this with a time above zero only, which the division
  // needs.
  const next = stepOpenWorld(creature, direction, dtMs, [], Math.min(speed, (distance * 1000) / dtMs));
  // A step that would end on the rim or beyond is dropped whole, not shortened.
  if (!inCoastalEncounterArea(next)) return;
  creature.x = next.x;
  creature.y = next.y;
}
