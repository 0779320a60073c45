import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { sleepInBed } from "@brindova/rules/play/storage";
import { cabinFurnitureSpots } from "../../scene/interactionSpots";
import { settle } from "./actions/apply";
import { isAtDoor } from "./nearby";
import { playerOf, report, say } from "./pack";
import type { PracticeState } from "./state";

/** The player's house from inside: its door, and what one does with the furniture. */

export function restOnBed(scene: PracticeState, wallMs: number, now: number): void {
  settle(scene, sleepInBed(playerOf(scene), wallMs), now);
}

export function openCabinet(scene: PracticeState): void {
  const { onOpenHub } = scene.control;
  if (!onOpenHub) return;
  scene.sfx.play("cabinet-open");
  onOpenHub("storage");
}

export function sitDown(scene: PracticeState, now: number): void {
  const table = CABIN_INTERIOR_LAYOUT.furniture.find(({ id }) => id === "table");
  const spot = table && cabinFurnitureSpots({ x: table.x, y: table.y }, scene.position);
  if (!spot) return;
  scene.objectPose = { id: "cabin:table", kind: "sit", status: spot.status };
  scene.facing = spot.facing;
  say(scene, spot.status, now, 2800);
}

export function lieDown(scene: PracticeState, now: number): void {
  scene.objectPose = { id: "cabin:bed", kind: "lie" };
  scene.facing = "south";
  scene.interactionUntil = now + 800;
  restOnBed(scene, Date.now(), now);
}

export function standUp(scene: PracticeState): void {
  scene.objectPose = null;
  report(scene);
}

/** Answers whether the player went in or out. */
export function passDoor(scene: PracticeState): boolean {
  if (!isAtDoor(scene)) return false;
  if (!scene.inside) scene.outside = scene.position;
  const { entrance } = CABIN_INTERIOR_LAYOUT;
  scene.position = scene.inside ? scene.outside : { x: entrance.x, y: entrance.y };
  scene.inside = !scene.inside;
  scene.homeEntered = true;
  scene.objectPose = null;
  scene.activeBuildId = null;
  scene.walkPath = [];
  scene.pendingInteractTarget = null;
  report(scene);
  return true;
}
