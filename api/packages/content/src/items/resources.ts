import { table } from "../table";
import type { ItemId } from "./ids";
import type { LegacyResource, ResourceName } from "./types";

const itemIds = (rows: Record<ResourceName, ItemId>) => table(rows);

/** The names that gathering and building costs give to the basic resources, and their items. */
export const LEGACY_RESOURCE_ITEM_IDS = itemIds({
  Vurozore: "VUROZORE",
  Shorestone: "SHORESTONE",
  Vudadorov: "VUDADOROV",
  CoastalFiber: "COASTAL_FIBER",
});

/** The other way round, for those that are counted apart. */
export const LEGACY_RESOURCE_NAMES = table({
  VUROZORE: "Vurozore",
  SHORESTONE: "Shorestone",
  VUDADOROV: "Vudadorov",
} satisfies Partial<Record<ItemId, LegacyResource>>);
