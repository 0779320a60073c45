/*
 * Builds the item catalog by joining rows of numbers with their texts. Core items get defaults
 * from their category and generated descriptions, scrolls are converted from their own catalog,
 * and regional items are taken over as they are. The order of the spreads in the catalog sets the
 * order of the listing, so moving one changes what readers of the guide see first.
 */
import { REGIONAL_CRAFT_ITEMS, REGIONAL_ITEMS } from "../regional/items";
import { SCROLL_FAMILY_STYLES, SCROLLS_BY_ID } from "../scrolls/catalog";
import { table, tableOf } from "../table";
import { type ItemNumbers, statLines, summaryOf } from "./describe";
import type { ItemFacts } from "./facts";
import { FOOD, MATERIALS } from "./food-materials";
import {
  CORE_ITEM_IDS,
  type CoreItemId,
  type ItemId,
  RANGED_GEAR_IDS,
  SCROLL_IDS,
  type ScrollId,
} from "./ids";
import { ITEM_TEXTS } from "./texts";
import { OFFHAND_GEAR, PACKS, RANGED_GEAR, TOOLS } from "./tools-gear";
import type { ItemCategory, ItemDefinition } from "./types";

/**
 * The Record type demands every core id, so an item left out of all tables fails type checking.
 */
const CORE_ITEMS: Record<CoreItemId, ItemDefinition> = {
  ...described("tool", TOOLS),
  ...described("gear", PACKS),
  ...described("gear", OFFHAND_GEAR),
  ...described("gear", RANGED_GEAR),
  ...described("consumable", FOOD),
  ...described("material", MATERIALS),
};

export const RANGED_GEAR_ITEMS = tableOf(RANGED_GEAR_IDS, (id) => CORE_ITEMS[id]);

/** Every item that can be carried, in the order in which the guide lists them. */
export const ITEM_CATALOG: Readonly<Record<ItemId, ItemDefinition>> = table({
  ...REGIONAL_ITEMS,
  ...REGIONAL_CRAFT_ITEMS,
  ...RANGED_GEAR_ITEMS,
  ...tableOf(CORE_ITEM_IDS, (id) => CORE_ITEMS[id]),
  ...tableOf(SCROLL_IDS, scrollItem),
});

/** For an id that may come from anywhere. */
export function itemDefinition(id: string): ItemDefinition | undefined {
  // The cast only satisfies the type checker and verifies nothing, so callers must handle
  // undefined.
  return ITEM_CATALOG[id as ItemId];
}

function described<Id extends CoreItemId>(
  category: ItemCategory,
  rows: Record<Id, ItemFacts>,
): Record<Id, ItemDefinition> {
  const maxStack = category === "tool" || category === "gear" ? 1 : 100;
  return tableOf(Object.keys(rows) as Id[], (id) => {
    const text = ITEM_TEXTS[id];
    // The row is spread last so that it overrides the defaults: FRAME is a material, which would
    // stack to 100, but its row sets 1. Food rows give no weight and keep 0.
    const numbers: ItemNumbers = { category, maxStack, weight: 0, ...rows[id] };
    // Summary and stats are made from the merged numbers, so they show a row's overrides too.
    return {
      ...numbers,
      id,
      kind: category,
      summary: summaryOf(numbers, text),
      flavor: text.flavor,
      stats: statLines(numbers, text),
    };
  });
}

function scrollItem(id: ScrollId): ItemDefinition {
  const { name, family, rarity, minLevel, buyPrice, sellPrice, sourceHint, effectSummary, lore } =
    SCROLLS_BY_ID[id];
  // The stats below repeat the stack limit and weight as plain text, so a change to maxStack or
  // weight has to be made there as well. The family and minimum level reach the item only through
  // that text.
  return {
    id,
    name,
    category: "scroll",
    kind: "scroll",
    rarity,
    maxStack: 5,
    weight: 0,
    buyPrice,
    sellPrice,
    scrollId: id,
    summary: `${effectSummary} Unroll & Study consumes this scroll permanently.`,
    flavor: lore,
    stats: [
      `Scroll · ${SCROLL_FAMILY_STYLES[family].label} Seal · Lv ${minLevel}+`,
      `Source: ${sourceHint} · Stack: up to 5 · Weight: 0`,
    ],
  };
}
