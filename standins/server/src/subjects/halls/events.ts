/*
 * Keeps the events that neighbours plan, with their guests, in one list on the world's record, and
 * shows each player the board from their own side. Most actions on an event start at planFor,
 * which admits neighbours only and finds nothing that is over or hosted by somebody the player is
 * apart from. Plans and guests are replaced and not altered, and found again by reference, so each
 * action must work on the plan it has just looked up. Changes to guests go through setGuests,
 * which also tells the hall.
 */
import { HALL_EVENT_RSVP_LIMIT, type HallEventKind } from "@brindova/content/community-hall";
import type { HallBoardView, HallEvent, HallReminder } from "@brindova/protocol/rest/halls";
import type { HallBoardAction } from "@brindova/protocol/rest/social";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { hallWith, isNeighbour, requireAtHall, requireNeighbour, tellNeighbours } from "./neighbours";

/** What neighbours plan to do together. */

interface Plan {
  id: string;
  hallId: string;
  hostId: string;
  kind: HallEventKind;
  startsAt: number;
  /**
   * Starts out empty: the host is no guest until they answer like everybody else.
   */
  guests: readonly Guest[];
}

interface Guest {
  accountId: string;
  /**
   * Off until asked for with setReminder, which needs an RSVP first.
   */
  wantsReminder: boolean;
  /** Nobody is reminded twice. */
  wasReminded: boolean;
  /**
   * Set by checkIn, once the event has begun and the guest stands at the hall.
   */
  isHere: boolean;
}

declare module "../../world/records" {
  interface WorldRecord {
    hallEvents: readonly Plan[];
  }
}

const MINUTE = 60_000;
/** How long an event stays on the board once it has begun. */
const LASTS = 120 * MINUTE;
/**
 * A reminder can be claimed in the last five minutes before the start, and no longer once the
 * event has begun.
 */
const REMINDED_BEFORE = 5 * MINUTE;
/** "Now" may have been a while ago when a lost answer makes the page post again. */
const LATEST = 10 * MINUTE;
/**
 * Events can be posted up to two days ahead.
 */
const FARTHEST = 48 * 60 * MINUTE;
/**
 * Counted for each hall.
 */
const MOST_EVENTS = 32;
/**
 * Counted for one host in one hall.
 */
const MOST_OF_ONE_HOST = 4;

export function boardFor(world: World, player: LivePlayer, asked?: string): HallBoardView {
  const { neighbourhood } = player.record;
  const hallId = asked ?? neighbourhood?.hallId ?? null;
  // Called for its check alone: a hall that was asked for by id has to exist, while the player's
  // own is taken as it is.
  if (asked !== undefined) hallWith(world, asked);
  const member = hallId !== null && isNeighbour(player, hallId);
  // Whoever is no neighbour here gets the board without its events.
  const events = member ? plansFor(world, player, hallId) : [];
  return {
    member,
    hallId,
    otherHall: neighbourhood !== undefined && !member,
    now: Date.now(),
    events: events.map((plan) => shownTo(player, plan)).sort((a, b) => a.startsAt - b.startsAt),
  };
}

function plansFor(world: World, { record }: LivePlayer, hallId: string): Plan[] {
  return standing(world).filter((plan) => {
    const host = world.record.players[plan.hostId];
    // A host without a record any more hides nothing, as there is nobody to be apart from.
    return plan.hallId === hallId && !(host && areApart(host, record));
  });
}

/**
 * Reads the clock at every call, so an event drops out by itself: one that starts at 18:00 stands
 * until just before 20:00. It may remain on the record after that, until createEvent writes the
 * list anew.
 */
const standing = ({ record }: World) =>
  record.hallEvents.filter(({ startsAt }) => startsAt + LASTS > Date.now());

/**
 * Of the other guests only their number is given away; the remaining answers are about the player
 * who looks.
 */
function shownTo({ account }: LivePlayer, { id, kind, startsAt, guests, hostId }: Plan): HallEvent {
  const guest = guests.find(({ accountId }) => accountId === account.id);
  return {
    id,
    label: kind,
    startsAt,
    rsvps: guests.length,
    yours: hostId === account.id,
    rsvp: guest !== undefined,
    remind: guest?.wantsReminder ?? false,
    checkedIn: guest?.isHere ?? false,
    reminderDue: isReminderDue(startsAt, guest),
  };
}

/**
 * With 15 minutes to go nothing is due; with 4 left it is; at 0 it is too late.
 */
function isReminderDue(startsAt: number, guest: Guest | undefined): boolean {
  const left = startsAt - Date.now();
  return Boolean(guest?.wantsReminder && !guest.wasReminded && left > 0 && left <= REMINDED_BEFORE);
}

type Creation = Extract<HallBoardAction, { action: "create" }>;

/** The same event that comes again, because its answer was lost, is posted once. */
export function createEvent(world: World, player: LivePlayer, creation: Creation): void {
  const { hall_id: hallId, event_id: id, label: kind, starts_at: startsAt } = creation;
  requireNeighbour(player, hallId);
  const { id: hostId } = player.account;
  const events = standing(world);
  // Looks through the whole record and not just what still stands, so an id is also recognised
  // after its event is over, as long as it has not been cleared out.
  const known = world.record.hallEvents.find((plan) => plan.id === id);
  if (known) {
    // The same id with another host, kind, time or hall is no repetition, and is refused.
    const isSame = known.hostId === hostId && known.kind === kind && known.startsAt === startsAt;
    if (isSame && known.hallId === hallId) return;
    throw new Refusal("BAD_MESSAGE", "That event could not be posted. Try again.");
  }
  const now = Date.now();
  // A start from ten minutes ago up to 48 hours from now is accepted, both ends included.
  if (startsAt < now - LATEST || startsAt > now + FARTHEST) {
    throw new Refusal("BAD_MESSAGE", "Choose another time for that event.");
  }
  const here = events.filter((plan) => plan.hallId === hallId);
  const own = here.filter((plan) => plan.hostId === hostId);
  if (here.length >= MOST_EVENTS || own.length >= MOST_OF_ONE_HOST) {
    throw new Refusal("FULL", "There are enough events for now.", 409);
  }
  // Building on the standing events clears out those that are over, in all halls at once.
  world.record.hallEvents = [...events, { id, hallId, hostId, kind, startsAt, guests: [] }];
  tellNeighbours(world, hallId);
}

interface Reference {
  hall_id: string;
  event_id: string;
}

/**
 * The plan returned is the one on the record and no copy, which setGuests and cancelEvent rely on.
 */
function planFor(world: World, player: LivePlayer, { hall_id, event_id }: Reference): Plan {
  requireNeighbour(player, hall_id);
  const plan = plansFor(world, player, hall_id).find(({ id }) => id === event_id);
  if (!plan) throw new Refusal("NOT_FOUND", "That event is over.", 404);
  return plan;
}

function guestOf({ guests }: Plan, { account }: LivePlayer): Guest {
  const guest = guests.find(({ accountId }) => accountId === account.id);
  if (!guest) throw new Refusal("INVALID_STATE", "RSVP first.");
  return guest;
}

/**
 * The plan must still be on the record. After this call its place is taken by a new object, so a
 * second call with the old plan would find nothing to replace.
 */
function setGuests(world: World, plan: Plan, guests: readonly Guest[]): void {
  const next = { ...plan, guests };
  world.record.hallEvents = world.record.hallEvents.map((other) => (other === plan ? next : other));
  tellNeighbours(world, plan.hallId);
}

const amendGuest = (world: World, plan: Plan, guest: Guest, changes: Partial<Guest>) =>
  setGuests(
    world,
    plan,
    plan.guests.map((other) => (other === guest ? { ...guest, ...changes } : other)),
  );

export function answerEvent(world: World, player: LivePlayer, at: Reference, isComing: boolean): void {
  const plan = planFor(world, player, at);
  const { id: accountId } = player.account;
  // Leaving the player out first answers two questions: a shorter list means they were coming, and
  // its length is the number of places others have taken.
  const others = plan.guests.filter((guest) => guest.accountId !== accountId);
  const wasComing = others.length < plan.guests.length;
  // The same answer given again changes nothing, and is not refused when the event is full.
  if (isComing === wasComing) return;
  if (isComing && others.length >= HALL_EVENT_RSVP_LIMIT) {
    throw new Refusal("FULL", "All places are taken.", 409);
  }
  // Whoever cancels and answers again starts afresh, without a reminder or a check-in.
  const guest = { accountId, wantsReminder: false, wasReminded: false, isHere: false };
  setGuests(world, plan, isComing ? [...others, guest] : others);
}

/**
 * Leaves wasReminded alone, so switching off and on again after a claim brings no second reminder.
 */
export function setReminder(world: World, player: LivePlayer, at: Reference, wantsReminder: boolean): void {
  const plan = planFor(world, player, at);
  amendGuest(world, plan, guestOf(plan, player), { wantsReminder });
}

export function claimReminder(world: World, player: LivePlayer, at: Reference): HallReminder {
  const plan = planFor(world, player, at);
  const guest = guestOf(plan, player);
  if (!isReminderDue(plan.startsAt, guest)) return { reminder: null };
  // Marked before the answer goes out, so that of several open pages only the first to claim gets
  // the reminder.
  amendGuest(world, plan, guest, { wasReminded: true });
  return { reminder: plan.kind };
}

/** Only the server's clock tells whether an event has begun. */
export function checkIn(world: World, player: LivePlayer, at: Reference): void {
  const plan = planFor(world, player, at);
  const guest = guestOf(plan, player);
  // At the very moment of the start, checking in is already allowed.
  if (plan.startsAt > Date.now()) throw new Refusal("INVALID_STATE", "This event has not started yet.");
  requireAtHall(player, hallWith(world, plan.hallId));
  amendGuest(world, plan, guest, { isHere: true });
}

/**
 * Starts at planFor too, so a host can cancel only while still a neighbour and before the event is
 * over.
 */
export function cancelEvent(world: World, player: LivePlayer, at: Reference): void {
  const plan = planFor(world, player, at);
  if (plan.hostId !== player.account.id) {
    throw new Refusal("FORBIDDEN", "Only whoever posted an event can cancel it.", 403);
  }
  world.record.hallEvents = world.record.hallEvents.filter((other) => other !== plan);
  tellNeighbours(world, plan.hallId);
}

/** Somebody leaves a neighbourhood, or the game: their places are free again, and nobody waits for what they planned. */
export function withdraw({ record }: World, accountId: string): void {
  // Goes through the events of all halls, and drops both what this account hosts and its places as
  // a guest elsewhere.
  record.hallEvents = record.hallEvents
    .filter(({ hostId }) => hostId !== accountId)
    .map((plan) => ({ ...plan, guests: plan.guests.filter((guest) => guest.accountId !== accountId) }));
}
