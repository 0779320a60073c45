import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import type { Point } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { isWithinTargetReach } from "../../scene/reach";
import type { GroundItem, PracticeStructure } from "../types";
import { isOutdoors, type PracticeState } from "./state";

/** What lies within the player's reach. */

/** How far the player sees what can be picked up or gathered. */
export const NEARBY = 128;
/** How near one uses a thing. */
export const REACH = { loot: 135, salvage: 128, site: 165, hub: 140 } as const;

export function distanceTo({ position }: PracticeState, { x, y }: Point): number {
  return Math.hypot(x - position.x, y - position.y);
}

export function nearbyGroundItemsList(state: PracticeState): GroundItem[] {
  if (!isOutdoors(state)) return [];
  return state.groundItems
    .map((item) => ({ item, distance: distanceTo(state, item) }))
    .filter(({ distance }) => distance <= NEARBY)
    .sort((a, b) => a.distance - b.distance)
    .map(({ item }) => item);
}

export function nearestGroundItem(state: PracticeState): GroundItem | null {
  return nearbyGroundItemsList(state)[0] ?? null;
}

export function isHouse({ templateId, complete }: PracticeStructure): boolean {
  return templateId === "CABIN" && complete;
}

/** The one with the nearest door. The first house stays home, but each of them can be entered. */
export function nearestHouse(state: PracticeState): PracticeStructure | undefined {
  const away = (house: PracticeStructure) => distanceTo(state, structureDoor(house).door);
  return state.structures.filter(isHouse).sort((a, b) => away(a) - away(b))[0];
}

/** Where one goes through the house door, if there is one. */
export function cabinDoorTarget(state: PracticeState): Point | null {
  if (state.inside) return CABIN_INTERIOR_LAYOUT.exit;
  const house = nearestHouse(state);
  return house ? structureDoor(house).door : null;
}

export function isAtDoor(state: PracticeState): boolean {
  if (state.mazeState) return false;
  const door = cabinDoorTarget(state);
  return door !== null && isWithinTargetReach(state.position, { id: "cabin-door", ...door });
}
