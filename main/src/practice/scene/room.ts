/*
 * Carries out what the player does in the cabin by changing the practice state. Sitting and lying
 * set `objectPose`, which the renderer reads and which standing up or passing the door clears.
 * Passing the door also swaps `position` between world and room coordinates, with the world point
 * kept in `outside` meanwhile.
 */
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { sleepInBed } from "@brindova/rules/play/storage";
import { cabinFurnitureSpots } from "../../scene/interactionSpots";
import { settle } from "./actions/apply";
import { isAtDoor } from "./nearby";
import { playerOf, report, say } from "./pack";
import type { PracticeState } from "./state";
import { stopWalking } from "./steering";

/** The player's house from inside: its door, and what one does with the furniture. */

export function restOnBed(state: PracticeState, wallMs: number, now: number): void {
  settle(state, sleepInBed(playerOf(state), wallMs), now);
}

export function openCabinet(state: PracticeState): void {
  const { onOpenHub } = state.control;
  if (!onOpenHub) return;
  state.sfx.play("cabinet-open");
  onOpenHub("storage");
}

export function sitDown(state: PracticeState, now: number): void {
  const table = CABIN_INTERIOR_LAYOUT.furniture.find(({ id }) => id === "table");
  const spot = table && cabinFurnitureSpots({ x: table.x, y: table.y }, state.position);
  // Without a table there is no spot, and the pose stays as it was.
  if (!spot) return;
  state.objectPose = { id: "cabin:table", kind: "sit", status: spot.status };
  state.facing = spot.facing;
  say(state, spot.status, now, 2800);
}

export function lieDown(state: PracticeState, now: number): void {
  state.objectPose = { id: "cabin:bed", kind: "lie" };
  state.facing = "south";
  state.interactionUntil = now + 800;
  // The sleeping rule gets wall time, while the gesture above ends in frame time.
  restOnBed(state, Date.now(), now);
}

export function standUp(state: PracticeState): void {
  state.objectPose = null;
  report(state);
}

/** Answers whether the player went in or out. */
export function passDoor(state: PracticeState): boolean {
  if (!isAtDoor(state)) return false;
  // This must come before `position` is overwritten: whoever goes in from (500, 700) comes out
  // there again.
  if (!state.inside) state.outside = state.position;
  const { entrance } = CABIN_INTERIOR_LAYOUT;
  state.position = state.inside ? state.outside : { x: entrance.x, y: entrance.y };
  state.inside = !state.inside;
  state.homeEntered = true;
  state.objectPose = null;
  state.activeBuildId = null;
  stopWalking(state);
  report(state);
  return true;
}
