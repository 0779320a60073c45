import { storeBarterForTier } from "../buildings/benefits";
import { ITEM_CATALOG } from "../items/catalog";
import { type ItemId, SEED_ITEM_IDS } from "../items/ids";
import { EXCHANGE_SOLD_SCROLL_IDS } from "../scrolls/catalog";
import { type Knowledge, knowledgeBonuses } from "../scrolls/knowledge";
import { above5 } from "./attributes";

/** What the Harbor Exchange sells, in the order of its shelf. */
// biome-ignore format: as many a line as fit
export const NPC_MARKET_ITEM_IDS: readonly ItemId[] = Object.freeze([
  "VUROZORE", "SHORESTONE", "VUDADOROV", "COASTAL_FIBER", "SEASALT_RATION", "STONE_HATCHET", "STONE_CHISEL",
  "BUILD_MALLET", "FARMING_HOE", "WATERING_CAN", "HARVEST_SCYTHE", "CAMP_LANTERN", "DRIFTWOOD_POUCH",
  "ROPE_SATCHEL", "SEAFARER_PACK", "WAYFARER_TRUNK_PACK", "IRON_AXE", "SPYGLASS",
  ...SEED_ITEM_IDS,
  "FERTILIZER", "FARM_FLOUR", "FARMER_FEAST",
  ...EXCHANGE_SOLD_SCROLL_IDS,
]);

/** What one unit costs at the trader. */
export function npcBuyPrice(itemId: ItemId): number {
  return ITEM_CATALOG[itemId].buyPrice;
}

/**
 * What the trader pays for one unit: more to the perceptive, up to a fifth, to those who learned to trade, and in a better
 * store.
 */
export function npcSellPrice(
  itemId: ItemId,
  perception = 5,
  knowledge?: Knowledge,
  storeTier?: number,
): number {
  const learned = knowledgeBonuses(knowledge).tradeBonus + storeBarterForTier(storeTier);
  const bonus = Math.min(0.2, 0.02 * above5(perception)) + learned;
  return Math.max(1, Math.round(ITEM_CATALOG[itemId].sellPrice * (1 + bonus)));
}
