/*
 * Lets one player pay another to craft something, from posting to withdrawal or fulfilment.
 * Posting takes the fee from the buyer, and in buyer_supplied mode the materials too, and records
 * both in the order; withdrawing or fulfilling later works from that record. Posting and
 * fulfilling resolve the recipe or blueprint through the same lookup, so level, machine and output
 * come from the current catalog while the inputs stay as pinned. A refusal at any step carries no
 * changes, and a success returns them for the caller to store.
 */
import { type CreatorFinishId, MAX_CONFIGURED_CRAFTS } from "@brindova/content/configured-crafts";
import { CREATOR_BLUEPRINTS, type CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import type { ItemId } from "@brindova/content/items/ids";
import type { MachineId } from "@brindova/content/machines";
import { craftRecipe } from "@brindova/content/recipes/lookup";
import type { Ingredient } from "@brindova/content/recipes/types";
import { forDevelopers, ok, type Result, refuse } from "@brindova/content/result";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { hasLearnedScroll, isScrollId } from "@brindova/content/scrolls/knowledge";
import { configuredCraftPriceBand, type SupplyMode } from "@brindova/content/stewardship";
import { lacking } from "../materials";
import { nameOf, say, withXp } from "../player";
import { craftXp } from "../skills";
import { type Delivery, deliver, whereItIsWorn, whereItWaits } from "./claims";
import { BLUEPRINT_REVISION, newPiece, tidyName } from "./creatorCrafts";
import { priceRefusal, type Sale } from "./listings";
import { type Maker, type MakerChanges, type MakerOutcome, notOwn, useUp, withCredit } from "./maker";

/** Pieces that players order from each other. The fee, and the buyer's own materials, wait with the order. */

export interface WorkOrder {
  id: string;
  buyerId: string;
  buyerName: string;
  recipeId: string;
  outputItemId: ItemId;
  /** Batches of the recipe. */
  qty: number;
  /**
   * Taken from the buyer when the order is posted, so neither payment nor refund looks at the
   * buyer's balance to cover it.
   */
  rewardCoins: number;
  status: "open";
  /**
   * With buyer_supplied the inputs were used up at posting; otherwise the maker's own are used up
   * at fulfilment.
   */
  sourceMode: SupplyMode;
  /**
   * Set together with the three fields below, and only for a blueprint; a recipe order has none of
   * the four.
   */
  blueprintId?: string;
  recipeRevision?: number;
  customName?: string;
  finishId?: CreatorFinishId;
  /** For the whole order, as they were when it was posted. */
  pinnedInputs: { itemId: ItemId; qty: number }[];
  createdAt: number;
}

export interface OrderWish {
  recipeId: string;
  /**
   * Ignored for a blueprint, which is ordered one at a time.
   */
  qty: number;
  rewardCoins: number;
  sourceMode?: SupplyMode;
  blueprintId?: string;
  customName?: string;
  finishId?: CreatorFinishId;
}

export type OrderOutcome = MakerOutcome<{ order: WorkOrder }>;

/** What an order asks for, be it a recipe or a creator's blueprint. */
interface Pattern {
  itemId: ItemId;
  /**
   * Pieces per batch, so an order yields this times its qty.
   */
  outputQty: number;
  minLevel: number;
  xpReward: number;
  machine: MachineId;
  requiredScrollId?: string;
  inputs: readonly Ingredient[];
  blueprint?: CreatorBlueprint;
}

export function postWorkOrder(
  maker: Maker,
  wish: OrderWish,
  { id, now }: { id: string; now: number },
): OrderOutcome {
  const pattern = patternOf(wish);
  if (!pattern) return refuse(forDevelopers("That can't be ordered."), 2800);
  const { itemId, outputQty, inputs, blueprint } = pattern;
  const { rewardCoins, sourceMode = "maker_supplied" } = wish;
  // Everything below multiplies by this qty, not by the wished one, or a blueprint could be priced
  // and supplied for several pieces.
  const qty = blueprint ? 1 : wish.qty;
  // The price band is for pieces, not batches: 3 batches of a recipe that yields 2 are priced as
  // 6.
  const refused = priceRefusal(configuredCraftPriceBand(itemId, qty * outputQty, sourceMode), rewardCoins);
  if (refused) return refuse(refused, 3200);
  const { coins } = maker.charStats;
  if (coins < rewardCoins) return refuse(`Need ${rewardCoins} Crowns (you have ${coins}).`, 2800);
  // An input of 4 per batch becomes 12 for 3 batches. Refund and fulfilment use these totals as
  // they stand, so nobody may multiply them by qty again.
  const pinnedInputs = inputs.map((input) => ({ itemId: input.itemId as ItemId, qty: input.qty * qty }));
  // A maker_supplied order takes nothing from the buyer, but still passes through useUp so that
  // bag, storage and stewardship come from one result in both modes.
  const used = useUp(maker, sourceMode === "buyer_supplied" ? pinnedInputs : []);
  if (!used.ok) return lacking(maker, used.missing);
  // They would come back as one's own when the order is withdrawn.
  if (used.bound.size > 0) return notOwn(used.bound);
  const { bag, houseStorage, stewardship } = used;
  // Undefined for a recipe, and spreading undefined into the order adds no fields. A custom name
  // that is tidied down to nothing falls back to the item's name, hence || and not ??.
  const piece = blueprint && {
    blueprintId: blueprint.id,
    recipeRevision: BLUEPRINT_REVISION,
    finishId: wish.finishId ?? "natural",
    customName: tidyName(wish.customName ?? "") || nameOf(itemId),
  };
  const order: WorkOrder = {
    id,
    buyerId: maker.id,
    buyerName: maker.name,
    recipeId: wish.recipeId,
    outputItemId: itemId,
    qty,
    rewardCoins,
    status: "open",
    sourceMode,
    ...piece,
    pinnedInputs,
    createdAt: now,
  };
  return ok({
    changes: {
      bag,
      houseStorage,
      stewardship,
      charStats: { ...maker.charStats, coins: coins - rewardCoins },
    },
    order,
    sound: "coin-trade",
    ...say(`Posted a work order for ${qty * outputQty}× ${nameOf(itemId)} (${rewardCoins} Crowns).`, 3200),
  });
}

/** Gives back the fee, and the materials that waited with it. */
export function cancelWorkOrder(
  maker: Maker,
  { id, rewardCoins, sourceMode, pinnedInputs }: WorkOrder,
  claim: Pick<Delivery, "id" | "now">,
): MakerOutcome {
  const { charStats } = maker;
  const back = { ...claim, sourceKey: `work_order:${id}`, reason: "work_order_refund", isBought: false };
  // In the other mode the buyer never handed over materials, so returning the pinned inputs would
  // create items from nothing.
  const materials = sourceMode === "buyer_supplied" ? deliver(maker, pinnedInputs, back) : {};
  return ok({
    changes: { ...materials, charStats: { ...charStats, coins: charStats.coins + rewardCoins } },
    ...say(`Work order withdrawn. ${rewardCoins} Crowns are yours again.${whereItWaits(materials)}`, 3200),
  });
}

/** For each batch. */
const ORDER_CREDIT = 25;

/**
 * For a blueprint, this id and time become those of the new piece; for a recipe they go to the
 * delivery.
 */
export interface Fulfilment extends Pick<Delivery, "id" | "now"> {
  machineId: string;
  /** The structure that houses the machine. */
  stationId: string;
  /** The terms that the maker saw: an order that changed meanwhile is refused. */
  expectedReward?: number;
  expectedMode?: SupplyMode;
}

/** The maker makes the piece with the buyer's materials or their own, is paid, and the buyer gets it wherever they are. */
export function fulfilWorkOrder(
  maker: Maker,
  buyer: Maker,
  order: WorkOrder,
  terms: Fulfilment,
): Result<Sale> {
  const { rewardCoins, sourceMode, qty, pinnedInputs } = order;
  // An order keeps its recipeId and blueprintId, so the lookup used at posting works here too. It
  // finds nothing if the catalog has since dropped the entry, which the maker is told as a changed
  // order.
  const pattern = patternOf(order);
  // A term that was left out falls back to the order's own value and so matches. An expectedReward
  // of 50 against a reward of 60 is refused before anything is used up.
  const isSame =
    (terms.expectedReward ?? rewardCoins) === rewardCoins &&
    (terms.expectedMode ?? sourceMode) === sourceMode;
  if (!pattern || !isSame) return refuse("That order has changed. Look at it again.");
  if (maker.id === buyer.id) return refuse("That is your own order.");
  const refused = skillRefusal(maker, pattern, terms.machineId);
  if (refused) return refuse(refused);
  // The buyer's materials already left their hands at posting, so here the maker uses up either
  // nothing or exactly the pinned totals.
  const used = useUp(maker, sourceMode === "buyer_supplied" ? [] : pinnedInputs);
  if (!used.ok) return lacking(maker, used.missing);
  if (used.bound.size > 0) return notOwn(used.bound);
  // A blueprint becomes a configured piece and can still be refused for lack of room; a recipe's
  // output is delivered as plain items, 6 of them for 3 batches of 2.
  const delivered = pattern.blueprint
    ? pieceFor(maker, buyer, order, pattern.blueprint, terms)
    : ok({
        buyer: deliver(buyer, [{ itemId: pattern.itemId, qty: qty * pattern.outputQty }], {
          id: terms.id,
          now: terms.now,
          isBought: true,
          sourceKey: `work_order:${order.id}`,
          reason: "work_order_delivery",
        }),
      });
  if (!delivered.ok) return delivered;
  const where = pattern.blueprint ? whereItIsWorn(pattern.machine) : whereItWaits(delivered.buyer);
  const { bag, houseStorage } = used;
  // The fee is added further down to the stats returned here, not to maker.charStats, or the XP
  // just gained would be lost.
  const { stats } = withXp(maker, bag, craftXp(maker, pattern.xpReward * qty));
  // Builds on the stewardship that useUp returned, so that its changes are kept. Three batches
  // earn 75 credit.
  const stewardship = withCredit({ ...maker, stewardship: used.stewardship }, ORDER_CREDIT * qty);
  // The seller is the maker. The buyer's part holds no coins, as the fee left them at posting.
  return ok({
    buyer: delivered.buyer,
    seller: {
      bag,
      houseStorage,
      charStats: { ...stats, coins: stats.coins + rewardCoins },
      stewardship: { ...stewardship, fulfilledOrders: stewardship.fulfilledOrders + 1 },
    },
    text: `Made ${qty * pattern.outputQty}× ${nameOf(pattern.itemId)} for ${buyer.name} (+${rewardCoins} Crowns).`,
    news: `${maker.name} made what you ordered: ${order.customName ?? nameOf(pattern.itemId)}.${where}`,
  });
}

function pieceFor(
  maker: Maker,
  buyer: Maker,
  order: WorkOrder,
  blueprint: CreatorBlueprint,
  { id, stationId, now }: Fulfilment,
): Result<{ buyer: MakerChanges }> {
  // Posting does not check for room, so this is where a full list stops the order, before the
  // maker's materials are given up in any returned change.
  if (buyer.configuredCrafts.length >= MAX_CONFIGURED_CRAFTS) {
    return refuse(`${buyer.name} has no room for another crafted piece.`);
  }
  const { customName = nameOf(order.outputItemId), finishId = "natural", sourceMode, pinnedInputs } = order;
  // The inputs can be recorded as unbound because bound materials were refused earlier, whether
  // the buyer or the maker supplied them.
  const piece = newPiece(
    { blueprint },
    { id, stationId, now },
    {
      customName,
      finishId,
      preparingMakerId: maker.id,
      preparingMakerName: maker.name,
      beneficiaryId: buyer.id,
      buyerBound: true,
      sourceMode,
      workOrderId: order.id,
      immediateInputs: pinnedInputs.map((input) => ({ ...input, buyerBound: false })),
    },
  );
  return ok({ buyer: { configuredCrafts: [...buyer.configuredCrafts, piece] } });
}

/**
 * Returns the first reason why this maker can't do the work, or undefined if they can.
 */
function skillRefusal(
  { charStats, knowledge }: Maker,
  pattern: Pattern,
  machineId: string,
): string | undefined {
  const { machine, minLevel, requiredScrollId } = pattern;
  if (machine !== machineId) return "That can't be made at this machine.";
  if (charStats.level < minLevel) return `Requires Lv ${minLevel} (you are Lv ${charStats.level}).`;
  if (!requiredScrollId || hasLearnedScroll(knowledge, requiredScrollId)) return undefined;
  // An id that the scroll catalog doesn't know is shown as it is, as there is no name to look up.
  return `Study ${isScrollId(requiredScrollId) ? SCROLLS_BY_ID[requiredScrollId].name : requiredScrollId} first.`;
}

/**
 * A blueprintId takes precedence over the recipeId, and an unknown one gives undefined instead of
 * falling back to the recipe.
 */
function patternOf({
  recipeId,
  blueprintId,
}: Pick<OrderWish, "recipeId" | "blueprintId">): Pattern | undefined {
  if (blueprintId) {
    const blueprint = CREATOR_BLUEPRINTS.find(({ id }) => id === blueprintId);
    if (!blueprint) return undefined;
    const { baseItemId, requiredMachine: machine, minLevel, xpReward, inputs } = blueprint;
    // No scroll is set, so a blueprint is held back only by machine and level.
    return { itemId: baseItemId as ItemId, outputQty: 1, machine, minLevel, xpReward, inputs, blueprint };
  }
  const recipe = craftRecipe(recipeId);
  if (!recipe) return undefined;
  // Only these two fields are renamed; the rest of the recipe already has the names that a pattern
  // uses.
  const { outputItemId, requiredMachine: machine, ...rest } = recipe;
  return { ...rest, itemId: outputItemId as ItemId, machine };
}
