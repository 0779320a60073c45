import { itemDefinition } from "./items/catalog";
import { SCROLLS_BY_ID } from "./scrolls/catalog";

/** What players may ask of each other for an item, in whole Crowns. */
export interface PriceBand {
  itemId: string;
  recommendedPrice: number;
  minPrice: number;
  maxPrice: number;
}

/** Who brings the materials of a commissioned piece. */
export const SUPPLY_MODES = Object.freeze(["maker_supplied", "buyer_supplied"] as const);

export type SupplyMode = (typeof SUPPLY_MODES)[number];

/** A player's standing in trade. */
export interface Stewardship {
  makerCredit: number;
  makerTitle: string;
  completedSales: number;
  fulfilledOrders: number;
  /** Bought from other players, and therefore not to be sold on. */
  boundCounts: Record<string, number>;
}

const UNKNOWN_ITEM_PRICE = 10;

function bandAround(itemId: string, recommendedPrice: number): PriceBand {
  const minPrice = Math.max(1, Math.floor(recommendedPrice * 0.5));
  const maxPrice = Math.max(minPrice + 4, Math.ceil(recommendedPrice * 2.5));
  return { itemId, recommendedPrice, minPrice, maxPrice };
}

/** For one unit. */
export function fairValuePriceBand(itemId: string): PriceBand {
  const item = itemDefinition(itemId);
  const scrollPrice = item?.scrollId ? SCROLLS_BY_ID[item.scrollId].referencePrice : 0;
  const price = scrollPrice || item?.buyPrice || item?.sellPrice || UNKNOWN_ITEM_PRICE;
  return bandAround(itemId, Math.max(2, Math.round(price)));
}

/** For all pieces of a commission. A buyer who brings the materials pays for the work alone. */
export function configuredCraftPriceBand(itemId: string, quantity: number, mode: SupplyMode): PriceBand {
  const pieces = Math.max(1, Math.floor(quantity) || 1);
  const whole = fairValuePriceBand(itemId);
  const { recommendedPrice, minPrice, maxPrice } = mode === "buyer_supplied" ? workAlone(whole) : whole;
  return {
    itemId,
    recommendedPrice: recommendedPrice * pieces,
    minPrice: minPrice * pieces,
    maxPrice: maxPrice * pieces,
  };
}

function workAlone({ itemId, recommendedPrice: value }: PriceBand): PriceBand {
  const minPrice = Math.max(4, Math.floor(value * 0.15));
  const recommendedPrice = Math.max(minPrice, Math.round(value * 0.35));
  const maxPrice = Math.max(recommendedPrice + 6, Math.ceil(value * 1.25));
  return { itemId, recommendedPrice, minPrice, maxPrice };
}

/** For an item with a gem set into it: worth what both are worth. Sea-glass is free. */
export function gemSettingPriceBand(baseItemId: string, gemId?: string | null): PriceBand {
  const gemPrice = gemId ? fairValuePriceBand(gemId).recommendedPrice : 0;
  return bandAround(baseItemId, fairValuePriceBand(baseItemId).recommendedPrice + gemPrice);
}

/** Whoever buys to sell on should know it before. */
export const NOT_FOR_RESALE =
  "Craft-Bound to Buyer: items purchased from other players cannot be resold on the Market Board.";

export type RelistCheck =
  { ok: true; resellable: number } | { ok: false; resellable: number; reason: string };

/** What was bought from other players stays with its buyer. */
export function canRelistQuantity(owned: number, bound: number, toList: number): RelistCheck {
  const units = Math.max(0, Math.floor(owned));
  const kept = Math.max(0, Math.min(units, Math.floor(bound)));
  const resellable = units - kept;
  if (toList <= resellable) return { ok: true, resellable };
  const reason =
    resellable === 0
      ? NOT_FOR_RESALE
      : `Only ${resellable} self-crafted/gathered unit(s) may be listed; ${kept} unit(s) are Craft-Bound to Buyer.`;
  return { ok: false, resellable, reason };
}

/** From the highest Maker Credit down. */
export const MAKER_TITLES = Object.freeze([
  { credit: 500, title: "Grand Coastal Wright" },
  { credit: 200, title: "Master Guild Steward" },
  { credit: 60, title: "Trusted Artisan" },
  { credit: 10, title: "Neighborhood Maker" },
] as const);

export function makerTitleForCredit(makerCredit: number): string {
  return MAKER_TITLES.find(({ credit }) => makerCredit >= credit)?.title ?? "Apprentice Maker";
}
