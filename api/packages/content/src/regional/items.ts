/*
 * Merges the regional tables into two catalogues, one for found goods and gear and one for crafted
 * parts.
 */
import { table } from "../table";
import { BASALT_CRAFT_ITEMS, MARSH_CRAFT_ITEMS, REEF_CRAFT_ITEMS } from "./crafted-parts";
import { REGIONAL_GEAR } from "./gear";
import { GEM_ITEMS, GEM_LANTERNS } from "./gem-items";
import { REGIONAL_MATERIALS } from "./materials";

/**
 * The spreads follow the order of `REGIONAL_ITEM_IDS`, which a test compares with the keys; moving
 * a line breaks it.
 */
export const REGIONAL_ITEMS = table({
  ...REGIONAL_MATERIALS,
  ...GEM_ITEMS,
  ...REGIONAL_GEAR,
  ...GEM_LANTERNS,
});

/**
 * Marsh, basalt, reef, for the same reason.
 */
export const REGIONAL_CRAFT_ITEMS = table({
  ...MARSH_CRAFT_ITEMS,
  ...BASALT_CRAFT_ITEMS,
  ...REEF_CRAFT_ITEMS,
});
