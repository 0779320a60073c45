/*
 * Supplies fixed goods for a market: gem settings, crafted pieces, listings and work orders. The
 * lists are made from base objects and spread copies that override a few fields, so a change to a
 * base shows in each copy that does not override it. The copies are shallow and a listing holds
 * `piece` itself, so a change made in place would show in several lists.
 */
import type { ConfiguredCraft, GemSetting } from "@brindova/protocol/families/craft";
import type { WorkOrder } from "@brindova/protocol/families/goods";
import type { MarketListing } from "@brindova/protocol/worldLists";

/** What a player of the canned market has, sells and wants. */

const gemSetting: GemSetting = {
  id: "ruby",
  baseItemId: "SPYGLASS",
  finish: "RUBY",
  gemId: "RUBY",
  gemQty: 1,
  cut: "compass",
  motif: "starlight",
  ownerId: "you",
  stationId: "bench",
  updatedAt: 0,
  baseBuyerBound: false,
  gemBuyerBound: false,
  buyerBound: false,
  status: "mounted",
  equipped: false,
};

/**
 * The second one shows a finish without a gem: `gemId` is null and `gemQty` 0, and it is listed
 * instead of mounted.
 */
export const gemSettings: GemSetting[] = [
  gemSetting,
  {
    ...gemSetting,
    id: "glass",
    baseItemId: "CAMP_LANTERN",
    finish: "SEA_GLASS",
    gemId: null,
    gemQty: 0,
    cut: "bezel",
    motif: "reef",
    status: "listed",
  },
];

const piece: ConfiguredCraft = {
  id: "tom",
  blueprintId: "bp-artisan-hatchet",
  recipeRevision: 1,
  baseItemId: "STONE_HATCHET",
  customName: "Old Tom",
  finishId: "gale-etched",
  preparingMakerId: "you",
  beneficiaryId: "you",
  preparingMakerName: "Mira of the Reeds",
  buyerBound: false,
  sourceMode: "personal",
  status: "owned",
  equipped: false,
  stationId: "bench",
  immediateInputs: [],
  updatedAt: 0,
};

export const configuredCrafts: ConfiguredCraft[] = [
  piece,
  { ...piece, id: "tim", customName: "Young Tim", equipped: true },
];

const offer: MarketListing = {
  id: "1",
  sellerId: "tomas",
  sellerName: "Tomas",
  itemId: "SPYGLASS",
  qty: 1,
  unitPrice: 150,
  createdAt: 0,
};

/**
 * One listing with a gem setting, one with a crafted piece and one of plain goods, 12 at 4 each,
 * whose `sellerId` is the player's own.
 */
export const marketListings: MarketListing[] = [
  { ...offer, gemSetting: { ...gemSetting, cut: "marquise", motif: "tide" } },
  { ...offer, id: "2", itemId: "STONE_HATCHET", unitPrice: 40, configuredCraft: piece },
  { ...offer, id: "3", itemId: "TIMBER", qty: 12, unitPrice: 4, sellerId: "you" },
];

const order: WorkOrder = {
  id: "1",
  buyerId: "tomas",
  buyerName: "Tomas",
  recipeId: "craft-frame",
  outputItemId: "FRAME",
  qty: 2,
  rewardCoins: 60,
  status: "open",
  sourceMode: "buyer_supplied",
  createdAt: 0,
};

/**
 * The second order names a blueprint, with the same id as its recipe, and keeps the base's reward
 * of 60.
 */
export const workOrders: WorkOrder[] = [
  order,
  {
    ...order,
    id: "2",
    recipeId: "bp-artisan-lantern",
    blueprintId: "bp-artisan-lantern",
    qty: 1,
    outputItemId: "CAMP_LANTERN",
    customName: "Harbour Light",
    sourceMode: "maker_supplied",
  },
];
