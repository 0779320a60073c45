/*
 * Manages goods lying in the world: dropping, picking up, and the starter pouch that is earned and
 * then laid out. Inventory changes go through the rules and are settled or applied before the
 * ground list changes. The drop counter in the state serves both as the source of loot ids and as
 * the direction of the next drop, so successive drops land around the player instead of on one
 * spot.
 */
import type { Point } from "@brindova/content/world-geography/units";
import { isWalkable } from "@brindova/rules/game/collision";
import {
  collectStarterPouch,
  dropItem,
  type GroundGoods,
  POUCH_READY,
  pickUp,
  starterPouchProgress,
} from "@brindova/rules/play/ground";
import type { DropAction, GroundItem } from "../types";
import { apply, settle } from "./actions/apply";
import { playerOf, report } from "./pack";
import type { PracticeState } from "./state";

/** What lies on the ground. */

const DROP_DISTANCE = 26;
const GOLDEN_ANGLE = 137.5;

/**
 * Nothing is laid down unless the removal from the pack settles; otherwise the goods would exist
 * twice.
 */
export function dropFromPack(state: PracticeState, action: DropAction, now: number): void {
  const dropped = dropItem(playerOf(state), action);
  const place = dropPoint(state);
  if (settle(state, dropped, now)) layOnGround(state, dropped.laid, place);
}

export function pickupGroundItem(state: PracticeState, item: GroundItem, now: number): void {
  const goods: GroundGoods = item;
  const pickedUp = pickUp(playerOf(state), goods);
  if (!settle(state, pickedUp, now)) return;
  const { taken } = pickedUp;
  // A full pack may take only part: of 5 with 3 taken, 2 stay on the ground under the same id.
  // Only when all are taken is the item removed.
  if (taken >= item.qty) state.groundItems = state.groundItems.filter(({ id }) => id !== item.id);
  else item.qty -= taken;
  state.interactionUntil = now + 350;
  checkStarterPouchMilestone(state, now);
}

/** Two recovered resources bring the first pack. */
export function checkStarterPouchMilestone(state: PracticeState, now: number): void {
  // Both flags are needed: one stops a second announcement while the pouch waits, the other stops
  // it from being earned again after the claim.
  if (state.starterPouchReady || state.starterPouchClaimed) return;
  state.starterPouchProgress = starterPouchProgress(state.bag, state.gatherCount);
  if (state.starterPouchProgress < 2) return;
  // Set before the outcome is applied, so that further gathers or pickups return early above.
  state.starterPouchReady = true;
  apply(state, POUCH_READY, now);
}

export function claimStarterPouch(state: PracticeState, now: number): void {
  if (!state.starterPouchReady || state.starterPouchClaimed) return;
  // Both flags change before anything is collected, so a second claim ends at the check above.
  state.starterPouchClaimed = true;
  state.starterPouchReady = false;
  // `laid` is split off because it belongs on the ground, while the rest is applied to the player.
  const { laid, ...outcome } = collectStarterPouch(playerOf(state));
  apply(state, outcome, now);
  if (laid) state.groundItems.push(groundItem(`quest-pouch-${Date.now()}`, laid, dropPoint(state)));
}

export function layOnGround(state: PracticeState, goods: GroundGoods, place: Point): void {
  // Raised before use, so each call has a new number for its id, and the next dropPoint turns to
  // another direction.
  state.dropCounter++;
  state.groundItems.push(groundItem(`loot-${state.dropCounter}`, goods, place));
  report(state);
}

/** Beside the player, each time in another direction, or at their feet. */
export function dropPoint(state: PracticeState): Point {
  // Reads the counter without raising it: two calls with no drop between them give the same
  // direction.
  const { dropCounter, structures } = state;
  const position = outdoorPoint(state);
  const beside = pointAround(position, dropCounter, DROP_DISTANCE);
  if (isWalkable(beside, structures)) return beside;
  return { x: Math.round(position.x), y: Math.round(position.y) };
}

/** In the house, positions count from a corner of the room: what finds no place there waits before the door. */
const outdoorPoint = ({ inside, outside, position }: PracticeState): Point => (inside ? outside : position);

/** Numbers spread points evenly around a centre. */
export function pointAround({ x, y }: Readonly<Point>, number: number, distance: number): Point {
  // Multiples of 137.5 degrees do not soon repeat: numbers 1, 2 and 3 give 137.5, 275 and 52.5.
  // Around (100, 100) at distance 26, number 1 gives (81, 118).
  const angle = (((number * GOLDEN_ANGLE) % 360) * Math.PI) / 180;
  return { x: Math.round(x + Math.cos(angle) * distance), y: Math.round(y + Math.sin(angle) * distance) };
}

/**
 * The coordinates come last, so the given place wins over any `x` or `y` carried by the goods.
 */
function groundItem(id: string, goods: GroundGoods, { x, y }: Point): GroundItem {
  return { id, ...goods, x, y };
}
