/*
 * Decides whether a swat is allowed, applies it, and selects and words the strikes to be shown.
 * resolveSwat picks the target, runs the checks and hands over to wound, which takes the hp and
 * starts the flight. The creature is changed in place, but the cooldown is not stored here: the
 * caller passes in the current one and receives the next with a successful result.
 */
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "../game/tiles";
import { type Critter, compareIds, startCritterFlee } from "./critters";

/** The one answer to a creature that bites: a swat wounds it a little and drives it off. */

/** In world units. */
export const SWAT_REACH = 76;
export const SWAT_COOLDOWN_MS = 420;
export const SWAT_IMPACT_SHOW_MS = 1400;
export const MAX_RECENT_SWAT_IMPACTS = 12;
const FLIGHT_MS = 1800;

/** In the main hand they strike harder. */
export const SWAT_TOOLS: ReadonlySet<string> = new Set([
  "STONE_HATCHET",
  "STONE_CHISEL",
  "BUILD_MALLET",
  "IRON_AXE",
  "OAK_MALLET",
  "SEASTEEL_PICK",
]);

/**
 * The keys are also the type SwatRefusal, so a new reason needs its text here before resolveSwat
 * can return it.
 */
export const SWAT_REFUSALS = Object.freeze({
  unavailable: "There is no creature to swat here.",
  "out-of-range": "Move closer to swat.",
  blocked: "Step into sight of the creature to swat it.",
  cooldown: "Wait for your next swat.",
});

export type SwatRefusal = keyof typeof SWAT_REFUSALS;

export interface SwatImpact extends Point {
  targetId: string;
  damage: number;
  hp: number;
  maxHp: number;
  /** The creature was about to bite. */
  interrupted: boolean;
  defeated: boolean;
}

export interface Strike extends SwatImpact {
  id: string;
  actorId: string;
  at: number;
}

export type SwatResult =
  { ok: true; impact: SwatImpact; cooldownUntil: number } | { ok: false; reason: SwatRefusal };

/** Wounds the struck creature in place. */
export function resolveSwat(
  critters: readonly Critter[],
  actor: Readonly<Point>,
  targetId: "nearest" | (string & {}),
  canSee: (actor: Readonly<Point>, critter: Critter) => boolean,
  now: number,
  cooldownUntil: number,
  mainhandItemId?: string | null,
): SwatResult {
  const refuse = (reason: SwatRefusal): SwatResult => ({ ok: false, reason });
  const living = critters.filter(({ hp }) => hp > 0);
  const isNearest = targetId === "nearest";
  const target = isNearest
    ? living
        .filter((critter) => planeDistance(actor, critter) <= SWAT_REACH && canSee(actor, critter))
        .sort((a, b) => planeDistance(actor, a) - planeDistance(actor, b) || compareIds(a.id, b.id))[0]
    : living.find(({ id }) => id === targetId);
  // For "nearest", creatures out of reach and creatures out of sight have both been filtered out,
  // so either gives "out-of-range" as long as one is alive. An id that is unknown or belongs to a
  // defeated creature gives "unavailable".
  if (!target) return refuse(isNearest && living.length > 0 ? "out-of-range" : "unavailable");
  if (planeDistance(actor, target) > SWAT_REACH) return refuse("out-of-range");
  if (!canSee(actor, target)) return refuse("blocked");
  // Comes last, so somebody badly placed is told about the place first. A refusal changes neither
  // the creature nor the cooldown.
  if (cooldownUntil > now) return refuse("cooldown");

  const force = mainhandItemId && SWAT_TOOLS.has(mainhandItemId) ? 2 : 1;
  return { ok: true, impact: wound(target, actor, force, now), cooldownUntil: now + SWAT_COOLDOWN_MS };
}

/** In place. Whatever struck it, the creature runs from whoever did that. */
export function wound(target: Critter, actor: Readonly<Point>, force: number, now: number): SwatImpact {
  // Has to be read before startCritterFlee, which overwrites the state with "flee".
  const interrupted = target.state === "windup";
  // Capped so that hp stops at 0 and the impact reports what was really taken: force 2 against 1
  // hp is a damage of 1.
  const damage = Math.min(target.hp, force);
  target.hp -= damage;
  startCritterFlee(target, actor, now + FLIGHT_MS);
  const { id, x, y, hp, maxHp } = target;
  return { targetId: id, x, y, damage, hp, maxHp, interrupted, defeated: hp === 0 };
}

export function recentStrikes<Kind extends Pick<Strike, "at">>(
  strikes: readonly Kind[],
  now: number,
): Kind[] {
  // Cutting from the end keeps the newest strikes if the list runs from oldest to newest. A strike
  // disappears at an age of exactly 1400 ms.
  return strikes.filter(({ at }) => now - at < SWAT_IMPACT_SHOW_MS).slice(-MAX_RECENT_SWAT_IMPACTS);
}

export function lastOwnStrike<Kind extends Pick<Strike, "actorId">>(
  actorId: string,
  encounter?: { strikes?: readonly Kind[] } | null,
  breaker?: { strikes?: readonly Kind[] } | null,
): Kind | undefined {
  const isOwn = (strike: Kind) => strike.actorId === actorId;
  // An own strike in the encounter wins over one in the breaker, without comparing their times.
  return encounter?.strikes?.findLast(isOwn) ?? breaker?.strikes?.findLast(isOwn);
}

export function strikeResultText(
  strike?: Pick<SwatImpact, "hp" | "maxHp" | "interrupted" | "defeated"> | null,
): string | undefined {
  if (!strike) return undefined;
  // Comes before the interruption, so a blow that does both is reported as a defeat.
  if (strike.defeated) return "Creature driven off.";
  const outcome = strike.interrupted ? "Attack interrupted" : "Swat landed";
  return `${outcome} · ${strike.hp}/${strike.maxHp} creature HP`;
}
