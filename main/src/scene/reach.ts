import { CRAFT_BUILDING_REACH, MACHINE_REACH } from "@brindova/content/crafting-reach";
import { STONE_CONTROL_REACH, TIDE_CONTROL_REACH } from "@brindova/content/expeditions/observatory-controls";
import { CHART_HOUSE_REACH } from "@brindova/content/game/hearts-charts";
import {
  COMMUNITY_HALL_REACH,
  LOOKOUT_REACH,
  PROJECT_SITE_REACH,
} from "@brindova/content/home-projects/sites";
import type { Point } from "@brindova/content/world-geography/units";
import { isStoneControl, isTideControl } from "../engine3d/observatory/poses";
import { isPuzzleControl } from "./puzzleControl";

/** How near to a thing the player must stand to use it, in world units. */

/** The answer to a tap on a tree or a rock of the landscape. */
export const ONLY_SCENERY = "Only scenery. What can be gathered has a golden ring at its foot.";

export interface ReachableTarget {
  id: string;
  action?: string;
  /** The server's own word on it. */
  range?: number;
}

export const DEFAULT_TARGET_REACH = 64;

export function interactionRange(target: ReachableTarget): number {
  return rangeByPlace(target) ?? rangeByAction(target);
}

function rangeByPlace({ id, action, range }: ReachableTarget): number | undefined {
  const begins = (...starts: string[]) => starts.some((start) => id.startsWith(start));
  if (isTideControl(id)) return range ?? TIDE_CONTROL_REACH;
  if (isStoneControl(id)) return range ?? STONE_CONTROL_REACH;
  if (begins("world-prop:") && range !== undefined) return range;
  // A little less than the server allows, which sees the player a moment earlier.
  if (begins("pav:")) return (range ?? 52) - 6;
  if (action === "CULTIVATION") return range ?? 112;
  if (begins("mailbox:")) return (range ?? 160) - 8;
  // Their panels close by themselves where the player is further away.
  if (begins("chart-desk:")) return CHART_HOUSE_REACH;
  if (begins("community-hall-board:")) return COMMUNITY_HALL_REACH;
  if (begins("lookout:")) return LOOKOUT_REACH;
  if (begins("home-project:")) return range ?? PROJECT_SITE_REACH;
  if (begins("guild-station:")) return 128;
  if (begins("guild-courtyard:", "guild-house:")) return 160;
  if (begins("farm-plot:") || id === "mount-starter") return 152;
  if (begins("machine:", "machine-site:", "building-upgrade:", "public-barn:")) return MACHINE_REACH - 8;
  return undefined;
}

function rangeByAction(target: ReachableTarget): number {
  const { id, action, range } = target;
  if (action === "USE_STAIR") return 64;
  if (action === "VERTICAL_BOARD" || action === "USE_PROP") return 84;
  if (id === "cabin-bed" || id === "cabin-cupboard") return 120;
  if (id === "cabin-exit" || id.startsWith("observatory-")) return 64;
  switch (action) {
    case "SHORE_DOCK":
      return range || 288;
    case "ENTER_MAZE":
      return 160;
    case "MAZE_INTERACT":
    case "MAZE_SWAT":
      return 72;
    case "RECOVER":
    case "CARRY":
    case "FIT":
      return 48;
  }
  if (isPuzzleControl(target)) return 80;
  return action === "ENTER" ? 64 : 192;
}

/** For doors and landings. */
export function isWithinTargetReach(point: Point, target: Point & { id: string }): boolean {
  return Math.hypot(point.x - target.x, point.y - target.y) <= targetReach(target.id);
}

function targetReach(id: string): number {
  if (id === "coastal-skiff" || id.startsWith("craft-building:")) return CRAFT_BUILDING_REACH;
  return id.startsWith("guild-house:") ? 160 : DEFAULT_TARGET_REACH;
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
