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

export function dropFromPack(scene: PracticeState, action: DropAction, now: number): void {
  const dropped = dropItem(playerOf(scene), action);
  const place = dropPoint(scene);
  if (settle(scene, dropped, now)) layOnGround(scene, dropped.laid, place);
}

export function pickupGroundItem(scene: PracticeState, item: GroundItem, now: number): void {
  const goods: GroundGoods = item;
  const pickedUp = pickUp(playerOf(scene), goods);
  if (!settle(scene, pickedUp, now)) return;
  const { taken } = pickedUp;
  if (taken >= item.qty) scene.groundItems = scene.groundItems.filter(({ id }) => id !== item.id);
  else item.qty -= taken;
  scene.interactionUntil = now + 350;
  checkStarterPouchMilestone(scene, now);
}

/** Two recovered resources bring the first pack. */
export function checkStarterPouchMilestone(scene: PracticeState, now: number): void {
  if (scene.starterPouchReady || scene.starterPouchClaimed) return;
  scene.starterPouchProgress = starterPouchProgress(scene.bag, scene.gatherCount);
  if (scene.starterPouchProgress < 2) return;
  scene.starterPouchReady = true;
  apply(scene, POUCH_READY, now);
}

export function claimStarterPouch(scene: PracticeState, now: number): void {
  if (!scene.starterPouchReady || scene.starterPouchClaimed) return;
  scene.starterPouchClaimed = true;
  scene.starterPouchReady = false;
  const { laid, ...outcome } = collectStarterPouch(playerOf(scene));
  apply(scene, outcome, now);
  if (!laid) return;
  const { x, y } = scene.position;
  scene.groundItems.push(groundItem(`quest-pouch-${Date.now()}`, laid, { x: x + 18, y: y + 12 }));
}

export function layOnGround(scene: PracticeState, goods: GroundGoods, place: Point): void {
  scene.dropCounter++;
  scene.groundItems.push(groundItem(`loot-${scene.dropCounter}`, goods, place));
  report(scene);
}

/** Beside the player, each time in another direction, or at their feet. */
export function dropPoint({ dropCounter, position, structures }: PracticeState): Point {
  const beside = pointAround(position, dropCounter, DROP_DISTANCE);
  if (isWalkable(beside, structures)) return beside;
  return { x: Math.round(position.x), y: Math.round(position.y) };
}

/** Numbers spread points evenly around a centre. */
export function pointAround({ x, y }: Readonly<Point>, number: number, distance: number): Point {
  const angle = (((number * GOLDEN_ANGLE) % 360) * Math.PI) / 180;
  return { x: Math.round(x + Math.cos(angle) * distance), y: Math.round(y + Math.sin(angle) * distance) };
}

function groundItem(id: string, goods: GroundGoods, { x, y }: Point): GroundItem {
  return { id, ...goods, x, y };
}
