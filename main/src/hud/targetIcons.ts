/*
 * Chooses the icon for a target by its action, from a fixed map.
 */
import type { IconName } from "../ui/icons";

/** By what using a target does. */
const ACTION_ICONS = new Map<string, IconName>(
  Object.entries({
    PRIVACY: "lock",
    INSTALL: "compass",
    RELAY: "power",
    SALVAGE: "wood",
    PICKUP: "bag",
    CONSTRUCT: "build",
    MAIL: "mail",
    FARM: "tools",
    FARM_HARVEST: "bag",
    SHOO_CRITTER: "shield",
    MAZE_INTERACT: "tools",
    MAZE_SWAT: "shield",
    RECOVER: "compass",
    OBSERVE: "reveal",
    SHORE_DOCK: "link",
    SHORE_UNDOCK: "home",
    SHORE_GATHER: "wood",
    SHORE_SURVEY: "compass",
    SEED_PICKUP: "bag",
    BED_PLANT: "anchor",
    BLOOM_ANCHOR: "anchor",
  }),
);

/**
 * An action without an entry, such as CRAFT, gets "tools", so a new action needs an entry only if
 * another icon is wanted.
 */
export function targetActionIcon({ action }: { action: string }): IconName {
  return ACTION_ICONS.get(action) ?? "tools";
}
