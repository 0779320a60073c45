import { actionOf, usableOf } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import type { PickResult } from "../engine3d/picking/context";
import { t } from "../i18n";
import { isPuzzleControl } from "./puzzleControl";

/** How near to a thing the player must stand to use it, in world units. */

/** The answer to a tap on a tree or a rock of the landscape, or on what stands beside a House. */
export const onlyScenery = ({ isBarrel }: Pick<PickResult, "isBarrel">): string =>
  isBarrel
    ? t("scene.onlyBarrel", {}, "Only an old barrel. Your goods are in the House Cabinet inside.")
    : t("scene.onlyScenery", {}, "Only scenery. What can be gathered has a golden ring at its foot.");

/** The same in a room. */
export function onlyFurniture(piece: PickResult["idlePiece"]): string {
  switch (piece) {
    case "compass":
      return t("scene.onlyCompass", {}, "Your Wayfinder Compass. Its needle points out to sea.");
    case "relay":
      return t("scene.onlyRelay", {}, "The Coastal relay. It keeps your Compass awake.");
    case "hearth":
      return t("scene.onlyHearth", {}, "A fireplace. It keeps the room warm.");
    case "sideTable":
      return t("scene.onlySideTable", {}, "A side table. You can sit down at the long one.");
    default:
      return t("scene.nothingHere", {}, "There is nothing to do here.");
  }
}

export interface ReachableTarget {
  id: string;
  action?: string;
  /** The server's own word on it. */
  range?: number;
}

export const DEFAULT_TARGET_REACH = 64;
const PUZZLE_REACH = 80;
const FARTHEST = 192;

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
