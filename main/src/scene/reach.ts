import { actionOf, USUAL_REACH, usableOf } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import { isPuzzleControl } from "./puzzleControl";

/** How near to a thing the player must stand to use it, in world units. */

export interface ReachableTarget {
  id: string;
  action?: string;
  /** The server's own word on it. */
  range?: number;
}

export const DEFAULT_TARGET_REACH = 64;
const PUZZLE_REACH = 80;
/** The server sees the player a moment earlier. */
const FARTHEST = USUAL_REACH - 8;

export function interactionRange(target: ReachableTarget): number {
  const { id, action, range } = target;
  const thing = usableOf(id);
  for (const row of [thing, actionOf(action)]) {
    const reach = (row?.named && range) || row?.reach;
    if (reach) return reach - (row?.margin ?? 0);
  }
  return thing?.otherwise ?? (isPuzzleControl(target) ? PUZZLE_REACH : FARTHEST);
}

/** For doors and landings. */
export function isWithinTargetReach(point: Point, target: Point & { id: string }): boolean {
  const reach = usableOf(target.id)?.doorReach ?? DEFAULT_TARGET_REACH;
  return Math.hypot(point.x - target.x, point.y - target.y) <= reach;
}

export interface DoorwayBox extends Point {
  width: number;
  height: number;
}

/** By its middle. `inside` is for the way out of a building. */
export function doorwayTargetBox({ x, y }: Point, inside: boolean): DoorwayBox {
  return inside ? { x, y: y + 16, width: 52, height: 16 } : { x: x + 5.5, y: y - 37, width: 21, height: 28 };
}

/** The least size of a door on the screen, in pixels. */
const DOOR_PX = 48;

export function hitsDoorwayBox(pointer: Point, target: Point, inside: boolean, zoom: number): boolean {
  const box = doorwayTargetBox(target, inside);
  const least = DOOR_PX / zoom;
  return (
    Math.abs(pointer.x - box.x) <= Math.max(box.width, least) / 2 &&
    Math.abs(pointer.y - box.y) <= Math.max(box.height, least) / 2
  );
}

export { hitsDoorwayBox as hitsActorBox };
