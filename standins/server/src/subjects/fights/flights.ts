/*
 * Takes a throw from the command to its landing. `release` checks the player, takes the ammunition
 * and puts the throw into the air of that world; the tick calls `flyOn`, which lands whatever is
 * due and asks the other subjects whether it struck something. Landed throws stay a moment longer
 * to be seen, and frost lies until its time is up. How long an arm rests is kept apart from this,
 * by account.
 */
import { randomUUID } from "node:crypto";
import { ok } from "@brindova/content/result";
import { isThrowAbilityUnlocked, type ThrowAbility, throwAbility } from "@brindova/content/throw-abilities";
import {
  type Point,
  pointDistance,
  worldOffset,
  wrapWorldPoint,
} from "@brindova/content/world-geography/units";
import type { Ranged } from "@brindova/protocol/families/adventure";
import { carriesItem } from "@brindova/rules/inventory/counts";
import { takeFromSlots } from "@brindova/rules/play/materials";
import { nameOf } from "@brindova/rules/play/player";
import type { Account } from "../../accounts/records";
import { Refusal } from "../../refusal";
import { guarded } from "../../world/guarded";
import { nearest } from "../../world/nearest";
import type { LivePlayer } from "../../world/players";
import { spend } from "../../world/settle";
import type { Command } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** What is thrown and shot in the open, until it has landed. */

type Flight = Ranged["flights"][number];
type Rime = Ranged["rime"][number];

/**
 * Only `flight` goes out to players; the rest is what the server needs in order to land it.
 */
interface Throw {
  flight: Flight;
  thrower: LivePlayer;
  ability: ThrowAbility;
  landsAt: number;
  /**
   * A throw stays in the list after landing, so this keeps the following ticks from landing it
   * again.
   */
  hasLanded: boolean;
}

/** How long one sees where it came down. */
const SHOWN_AFTER_MS = 700;

const airOf = unsaved((_world: World) => ({ throws: [] as Throw[], rime: [] as Rime[] }));
/** Until when somebody's arm rests. Opening the page again does not shorten it. */
const restOf = unsaved((_: Account) => ({ until: 0 }));

export const release: Command<"RANGED_RELEASE"> = (world, player, { action, x, y }) => {
  const { record } = player;
  const ability = throwAbility(action);
  if (!ability || record.surface || record.room) {
    throw new Refusal("INVALID_STATE", "Step outside onto dry land to aim.");
  }
  const now = Date.now();
  const rest = restOf(player.account);
  if (rest.until > now) throw new Refusal("INVALID_STATE", `${ability.name} is not ready yet.`);
  if (!isThrowAbilityUnlocked(action, record.charStats.level, record.knowledge)) {
    throw new Refusal("FORBIDDEN", `Learn ${ability.name} to cast it.`);
  }
  // The last check, because it also takes the ammunition. Whatever is refused up to here costs
  // neither a stone nor any rest.
  arm(world, player, ability);
  rest.until = now + ability.recoveryMs;
  const from = record.position;
  const flight = {
    id: randomUUID(),
    action,
    from,
    to: within(from, { x, y }, ability.range),
    at: now,
    impact: false,
  };
  const landsAt = now + ability.flightMs;
  airOf(world).throws.push({ flight, thrower: player, ability, landsAt, hasLanded: false });
  record.stateVersion++;
  world.changed();
  return {};
};

/** Takes the piece that flies, if the player has it and the weapon for it. */
function arm(world: World, player: LivePlayer, { weapon, ammo }: ThrowAbility): void {
  // The weapon need only be carried and is not used up. An ability without `ammo` costs nothing
  // from the bag.
  const { bag } = player.record;
  if (weapon && !carriesItem(bag, weapon)) {
    throw new Refusal("INVALID_STATE", `Bring a ${nameOf(weapon)}.`);
  }
  if (!ammo) return;
  // Taking changes the list it is given, so it works on a copy, and the bag changes only through
  // `spend`.
  const slots = [...bag.slots];
  // The result is what could not be taken: asked for one, anything above zero means there was
  // none.
  if (takeFromSlots(slots, ammo, 1) > 0) {
    throw new Refusal("INVALID_STATE", `Out of ammunition. Bring ${nameOf(ammo)}.`);
  }
  spend(world, player, ok({ changes: { bag: { ...bag, slots } } }));
}

/** What is aimed too far falls short. */
function within(from: Point, to: Point, range: number): Point {
  // With a range of 224 and an aim 1000 away the share is 0.224, so it lands 224 along the line. A
  // nearer aim keeps a share of 1 and is not stretched. The inner 1 avoids a division by zero when
  // somebody aims at their own feet.
  const share = Math.min(1, range / Math.max(1, pointDistance(from, to)));
  const way = worldOffset(from, to);
  return wrapWorldPoint(from.x + way.x * share, from.y + way.y * share);
}

export function flyOn(world: World): void {
  const air = airOf(world);
  if (air.throws.length + air.rime.length === 0) return;
  const now = Date.now();
  for (const one of air.throws) {
    // Must come before the lists are thinned out: after a late tick, a throw more than 700 ms
    // overdue would otherwise vanish without having struck.
    if (!one.hasLanded && one.landsAt <= now) land(world, one, now);
  }
  air.throws = air.throws.filter(({ landsAt }) => landsAt + SHOWN_AFTER_MS > now);
  air.rime = air.rime.filter(({ until }) => until > now);
}

function land(world: World, one: Throw, now: number): void {
  const { flight, thrower, ability } = one;
  // Set first, so that a throw whose landing fails half way is not tried again at the next tick.
  one.hasLanded = true;
  const { field, damage } = ability;
  if (field) {
    const until = now + field.lifetimeMs;
    airOf(world).rime.push({ id: randomUUID(), at: now, until, center: flight.to });
  }
  const hit = { point: flight.to, damage };
  // Stops at the first subject that says it was struck, so one throw wounds one thing at most. A
  // subject without `struck` counts as not hit.
  const impact = world.offers.subjects.some(({ struck }) =>
    guarded("A throw", () => struck?.(world, thrower, hit)),
  );
  one.flight = { ...flight, impact };
}

/** How fast creatures are at a place: frost slows them. */
export function paceAt(world: World, place: Readonly<Point>): number {
  // The radius comes from the ability, not from the patch, so every patch counts as that of a rime
  // pearl. Patches that overlap do not add up: the pace is 0.45 or 1.
  const radius = throwAbility("rime-pearl")?.field?.radius ?? 0;
  return airOf(world).rime.some(({ center }) => pointDistance(center, place) <= radius) ? 0.45 : 1;
}

/**
 * Limits on what one view carries. The nearest win, and a flight is measured by where it comes
 * down, not by who threw it.
 */
const MOST_FLIGHTS = 24;
const MOST_RIME = 16;

/** Nothing while nothing flies and the player's arm is rested. */
export function rangedView(world: World, player: LivePlayer): Ranged | undefined {
  const { throws, rime } = airOf(world);
  if (throws.length + rime.length === 0 && restOf(player.account).until <= Date.now()) return undefined;
  const { position } = player.record;
  const flights = throws.map(({ flight }) => flight);
  return {
    cooldownUntil: restOf(player.account).until,
    flights: nearest(flights, position, ({ to }) => to, MOST_FLIGHTS),
    rime: nearest(rime, position, ({ center }) => center, MOST_RIME),
  };
}
