import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import type { Point } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { isWithinTargetReach } from "../../scene/reach";
import type { GroundItem } from "../types";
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

/** Where one goes through the house door, if there is one. */
export function cabinDoorTarget({ inside, homeCabin }: PracticeState): Point | null {
  if (inside) return CABIN_INTERIOR_LAYOUT.exit;
  return homeCabin && structureDoor(homeCabin).door;
}

export function isAtDoor(state: PracticeState): boolean {
  if (state.mazeState) return false;
  const door = cabinDoorTarget(state);
  return door !== null && isWithinTargetReach(state.position, { id: "cabin-door", ...door });
}
