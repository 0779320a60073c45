/*
 * Holds the rules of the fight as functions that leave the given round alone and return the next
 * one, so the caller has to store it. Players move it on through `useControl` and `strike`, time
 * and people's positions through `advance`. The phases go from gathering to bracing, to the
 * warning, to an open vent and back to bracing for the next attack, and end in a rest, after which
 * a fresh round gathers. A failed attack repeats the same beat; only an attack whose vents were
 * all struck leads on.
 */
import { randomUUID } from "node:crypto";
import {
  BREAKER_ATTACK_PATTERNS,
  BREAKER_MAX_COUNT,
  BREAKER_MUSTER_COUNT,
  BREAKER_STATIONS,
  type BREAKER_VENTS,
  breakerVentPoints,
} from "@brindova/content/game/breaker";
import { ok, type Result, refuse } from "@brindova/content/result";
import type { Point } from "@brindova/content/world-geography/units";
import type { BreakerView } from "@brindova/protocol/families/adventure";
import {
  BREAKER_REACH,
  type BreakerControl,
  breakerAdvice,
  breakerControlPoints,
} from "@brindova/rules/creatures/breaker";
import { planeDistance } from "@brindova/rules/game/tiles";

/**
 * The Breaker's round. Four muster at the bell; two hold the sluices, one calls, all clear the way of the attack, and
 * whoever is free strikes the vent that it leaves open. After three attacks the creature is driven off.
 */

type Vent = (typeof BREAKER_VENTS)[number];
type Tell = NonNullable<BreakerView["tell"]>;

export interface Round {
  id: string;
  phase: BreakerView["phase"];
  /**
   * Index into the attack patterns. It must stay below their number, as `patternOf` looks it up
   * unchecked.
   */
  beat: number;
  members: readonly string[];
  /** Who holds what. */
  west?: string;
  east?: string;
  lure?: string;
  tell?: Tell;
  /** Of the pattern's vents, the one that is open. */
  vent: number;
  /**
   * Blows on the vent that is open now; it starts at zero for each vent.
   */
  strikes: number;
  /** When each member may strike again. */
  rests: Readonly<Record<string, number>>;
  /**
   * End of the bracing, the open vent or the rest. Gathering has none, and during the warning
   * `tell.until` counts instead.
   */
  dueAt: number;
  win: boolean;
}

export interface Fighter extends Point {
  id: string;
}

/**
 * Time to man both sluices and call. It starts anew with each bracing, also after a failed attack.
 */
const BRACING_MS = 180_000;
const TELL_MS = 2600;
const STRIKE_REST_MS = 900;
const REST_MS = { win: 120_000, loss: 45_000 };
/** Whoever strays farther lets go. */
const HOLD_REACH = 100;
/**
 * The whole width: whoever is within 42 of the middle line is caught.
 */
const LANE = 84;
const RING = { inner: 84, outer: 190 };

export function newRound(): Round {
  // A fresh id makes commands meant for an older round fail.
  return {
    id: randomUUID(),
    phase: "gathering",
    beat: 0,
    members: [],
    vent: 0,
    strikes: 0,
    rests: {},
    dueAt: 0,
    win: false,
  };
}

function patternOf({ beat }: Round) {
  return BREAKER_ATTACK_PATTERNS[beat];
}

function ventOf(round: Round): Vent | undefined {
  // Undefined in every other phase, so no thrown thing can hit a vent then and the view shows
  // none.
  return round.phase === "exposed" ? patternOf(round).vents[round.vent] : undefined;
}

export function strikesNeeded({ members }: Round): number {
  // Two are busy at the sluices, so the others count: four members need 2 blows, six need 4, and
  // more than six still 4. With three or fewer it is 1. It follows the present members, so it
  // drops when somebody leaves.
  return Math.min(4, Math.max(1, members.length - 2));
}

/** The creature waits in its den, and lies in the middle once it was called. */
function beastOf({ phase }: Round): Point {
  return phase === "gathering" || phase === "resting" ? BREAKER_STATIONS.den : BREAKER_STATIONS.center;
}

/**
 * Tells a player whether the posts are held, not by whom. `useControl` judges by the same sight,
 * so a control is active for the server exactly as that sight has it.
 */
export function sightOf(round: Round, playerId: string) {
  const { phase, beat, members, west, east, lure } = round;
  const yourBrace = west === playerId ? "west" : east === playerId ? "east" : undefined;
  return {
    phase,
    beat,
    joined: members.includes(playerId),
    west: Boolean(west),
    east: Boolean(east),
    beast: beastOf(round),
    yourLure: lure === playerId,
    ...(yourBrace && { yourBrace: yourBrace as "west" | "east" }),
    ...(ventOf(round) && { vent: ventOf(round) }),
  };
}

export function useControl(
  round: Round,
  control: BreakerControl,
  fighter: Fighter,
  now: number,
): Result<{ round: Round }> {
  const sight = sightOf(round, fighter.id);
  const point = breakerControlPoints(sight).find((one) => one.control === control);
  if (!point?.active) return refuse(breakerAdvice(sight));
  if (planeDistance(point, fighter) > BREAKER_REACH) return refuse("Walk closer to use that.");
  // Taking a sluice lets go of whatever else the player held, so nobody holds both.
  const free = released(round, fighter.id);
  switch (control) {
    case "bell":
      return join(round, fighter.id, now);
    case "west":
    case "east":
      return ok({ round: { ...free, [control]: fighter.id } });
    case "north":
    case "south":
      // Anyone who holds a sluice cannot call as well.
      if (free !== round) return refuse("Hold your sluice. Somebody else must call.");
      return ok({ round: { ...round, lure: fighter.id, phase: "tell", tell: tellOf(round, now) } });
    default:
      return strike(round, fighter.id, now);
  }
}

function join(round: Round, playerId: string, now: number): Result<{ round: Round }> {
  if (round.members.length >= BREAKER_MAX_COUNT) return refuse("Enough have mustered for this round.");
  const members = [...round.members, playerId];
  // Only the bell that completes the muster starts the bracing. Joining in any other phase changes
  // the members alone and leaves the deadline as it is.
  const isFull = round.phase === "gathering" && members.length >= BREAKER_MUSTER_COUNT;
  return ok({ round: { ...round, members, ...(isFull && { phase: "bracing", dueAt: now + BRACING_MS }) } });
}

function tellOf(round: Round, now: number): Tell {
  const { attack, lure } = patternOf(round);
  const from = BREAKER_STATIONS.center;
  const kind = attack === "undertow" ? "undertow" : "charge";
  // Carries the measures of both the lane and the ring; `isCaught` uses the ones that fit the
  // kind.
  return { kind, from, to: BREAKER_STATIONS[lure], width: LANE, ...RING, until: now + TELL_MS };
}

/**
 * Used for blows by hand and by throw. It does not ask whether a vent is open or within reach;
 * that is up to the caller.
 */
export function strike(round: Round, playerId: string, now: number): Result<{ round: Round }> {
  if ((round.rests[playerId] ?? 0) > now) return refuse("Get your breath back first.");
  const rests = { ...round.rests, [playerId]: now + STRIKE_REST_MS };
  const strikes = round.strikes + 1;
  // With four members the first blow is only counted, and the second finishes the vent.
  if (strikes < strikesNeeded(round)) return ok({ round: { ...round, rests, strikes } });
  const { vents, openMs } = patternOf(round);
  // The next vent of the same attack gets its full time again, and its blows are counted from
  // zero.
  if (round.vent + 1 < vents.length) {
    return ok({ round: { ...round, rests, strikes: 0, vent: round.vent + 1, dueAt: now + openMs } });
  }
  if (round.beat + 1 < BREAKER_ATTACK_PATTERNS.length) {
    // `rests` is carried along, so the arm that struck last still has to wait. The sluices stay
    // held into the next attack.
    return ok({ round: { ...braceAgain(round, now), rests, beat: round.beat + 1 } });
  }
  return ok({ round: rest(round, true, now) });
}

/** Whether something thrown at a point hits the open vent. */
export function hitsVent(round: Round, point: Readonly<Point>): boolean {
  const vent = ventOf(round);
  // Measured around the middle, where the creature lies while a vent is open.
  return vent !== undefined && planeDistance(breakerVentPoints(beastOf(round))[vent], point) <= 44;
}

/** The sluices stay held, as long as their holders stay. */
function braceAgain(round: Round, now: number): Round {
  // The undefined fields are written out because they must overwrite those of the old round.
  // `beat` is left as it was, so the same attack comes again unless the caller raises it.
  const fresh = { lure: undefined, tell: undefined, vent: 0, strikes: 0 };
  return { ...round, ...fresh, phase: "bracing", dueAt: now + BRACING_MS };
}

function rest(round: Round, win: boolean, now: number): Round {
  const { members } = round;
  // Everything starts anew except the members, who are needed for the reward. Posts and resting
  // arms are forgotten.
  return { ...newRound(), members, phase: "resting", win, dueAt: now + (win ? REST_MS.win : REST_MS.loss) };
}

function released(round: Round, playerId: string): Round {
  const { west, east, lure } = round;
  // Giving back the same object is part of the contract: `useControl` reads from it that the
  // player held no post.
  if (west !== playerId && east !== playerId && lure !== playerId) return round;
  const unless = (holder?: string) => (holder === playerId ? undefined : holder);
  return { ...round, west: unless(west), east: unless(east), lure: unless(lure) };
}

export interface Moment {
  round: Round;
  /** Those whom an attack has caught. */
  hurt: readonly string[];
}

/** `fighters` are all who stand in the arena. */
export function advance(round: Round, fighters: readonly Fighter[], now: number): Moment {
  // Before the strays are removed, so a member may walk off during the rest and still belongs to
  // it. Afterwards all must muster again.
  if (round.phase === "resting") return { round: now >= round.dueAt ? newRound() : round, hurt: [] };
  // Everything below judges by who is still at their post in this tick.
  const held = withoutStrays(round, fighters);
  const { phase, members, tell, dueAt } = held;
  if (phase === "gathering") return { round: held, hurt: [] };
  // All have left a round that had begun: it counts as lost and rests for 45 seconds.
  if (members.length === 0) return { round: rest(held, false, now), hurt: [] };
  if (phase === "tell" && tell) {
    if (now < tell.until) return { round: held, hurt: [] };
    // Somebody who only looks on is not hurt, even in the middle of the lane.
    const hurt = fighters.filter((fighter) => members.includes(fighter.id) && isCaught(tell, fighter));
    const ids = hurt.map(({ id }) => id);
    // Whoever is caught also loses their post. If that was a sluice, no vent opens and the same
    // attack must be called again.
    const shaken = ids.reduce(released, held);
    const open = { tell: undefined, vent: 0, strikes: 0, dueAt: now + patternOf(held).openMs };
    const isHeld = shaken.west && shaken.east;
    return { round: isHeld ? { ...shaken, ...open, phase: "exposed" } : braceAgain(shaken, now), hurt: ids };
  }
  // Letting go of one sluice closes the vent as surely as running out of time. Neither loses the
  // round: it goes back to bracing, with the blows on that attack forgotten.
  const isLost = phase === "exposed" && (now >= dueAt || !held.west || !held.east);
  if (isLost) return { round: braceAgain(held, now), hurt: [] };
  // Only the bracing can run out for good, when nobody has called within its three minutes.
  if (phase === "bracing" && now >= dueAt) return { round: rest(held, false, now), hurt: [] };
  return { round: held, hurt: [] };
}

/** Anyone who has left the arena is out, and anyone who has left their post holds it no more. */
function withoutStrays(round: Round, fighters: readonly Fighter[]): Round {
  const here = new Map(fighters.map((fighter) => [fighter.id, fighter]));
  const { west, east, lure } = round;
  const posts = [
    [west, BREAKER_STATIONS.west],
    [east, BREAKER_STATIONS.east],
    [lure, BREAKER_STATIONS[patternOf(round).lure]],
  ] as const;
  let next = round;
  for (const [holder, post] of posts) {
    const fighter = here.get(holder ?? "");
    // Works on `next`, so that two holders who stray in the same tick are both let go. A holder
    // who has left the arena is not found in `here` and loses the post as well.
    if (holder && (!fighter || planeDistance(fighter, post) > HOLD_REACH)) next = released(next, holder);
  }
  const members = round.members.filter((id) => here.has(id));
  return members.length === round.members.length ? next : { ...next, members };
}

function isCaught({ kind, from, to, width, inner, outer }: Tell, fighter: Point): boolean {
  if (kind === "undertow") {
    const distance = planeDistance(from, fighter);
    // Close to the creature, inside the inner edge, one is spared.
    return distance >= inner && distance <= outer;
  }
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  // How far along the lane the fighter stands, 0 at its start and 1 at its end. For a lane from
  // (0, 0) to (200, 0) and a fighter at (100, 30) it is 0.5; the nearest point is (100, 0), 30
  // away, and 30 is within 42. Start and end must differ, or this divides by zero.
  const along = ((fighter.x - from.x) * dx + (fighter.y - from.y) * dy) / (dx * dx + dy * dy);
  // Held between 0 and 1, so that beyond either end the distance to that end counts and the lane
  // is rounded there.
  const share = Math.min(1, Math.max(0, along));
  return planeDistance({ x: from.x + dx * share, y: from.y + dy * share }, fighter) <= width / 2;
}
