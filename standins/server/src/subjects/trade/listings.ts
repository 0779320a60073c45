/*
 * Puts goods, gem settings and configured crafts up for sale between players, takes them back and
 * sells them. Each command asks for a store in reach, lets the rules work out an outcome, and then
 * has it applied. `world.record.listings` is replaced by a new array each time, not altered in
 * place. Shaped parts travel with a listing: they leave the seller when it is put up and go to
 * whoever receives the goods.
 */
import { randomUUID } from "node:crypto";
import { marketListingsForTier } from "@brindova/content/buildings/benefits";
import { forDevelopers } from "@brindova/content/result";
import {
  buyListing,
  goodsIn,
  type Listing,
  type ListingOutcome,
  listConfiguredCraft,
  listGemSetting,
  listGoods,
  withdrawListing,
} from "@brindova/rules/play/trade/listings";
import { keepWornPieces } from "@brindova/rules/play/trade/pieces";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { granted, settle } from "../../world/settle";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { tellOrWrite } from "../mail/post";
import { bringParts, partsGone, partsOf, type WithParts } from "../parts/parts";
import { deal } from "./deal";
import { isOffered } from "./offered";
import { requireStore } from "./stores";

declare module "../../world/records" {
  interface WorldRecord {
    /** What players offer each other, newest first. */
    listings: readonly (Listing & WithParts)[];
  }
}

export const list: Command<"MARKET_LIST"> = (world, player, wish) => {
  requireStore(world, player);
  const { from, qty = 1, gem_setting_id, configured_craft_id, unit_price: unitPrice } = wish;
  const maker = makerOf(world, player);
  const offer = { id: randomUUID(), unitPrice, now: Date.now() };
  // The first kind given decides: a wish with both a gem setting and a stack lists the setting.
  // `qty` counts for stacks alone.
  if (gem_setting_id) return putUp(world, player, listGemSetting(maker, gem_setting_id, offer));
  if (configured_craft_id)
    return putUp(world, player, listConfiguredCraft(maker, configured_craft_id, offer));
  if (from) return putUp(world, player, listGoods(maker, from, qty, offer));
  throw new Refusal("BAD_MESSAGE", "Choose what to sell.");
};

/** Goods and listing change hands together. */
export function putUp(world: World, player: LivePlayer, outcome: ListingOutcome): Reply {
  const { id } = player.account;
  const stores = world.builtBy(id).filter(({ templateId }) => templateId === "MARKET_STORE");
  // The 1 gives whoever has built no store the allowance of tier 1. What counts is the best store
  // they built, not the one they stand at.
  const most = marketListingsForTier(Math.max(1, ...stores.map(({ tier = 1 }) => tier)));
  if (world.record.listings.filter(({ sellerId }) => sellerId === id).length >= most) {
    throw new Refusal("INVALID_STATE", `You have ${most} listings. A better Market Store takes more.`);
  }
  const { listing, ...listed } = granted(keepWornPieces(makerOf(world, player), outcome));
  // The parts are noted before `apply` takes the goods, so that `partsGone` can tell afterwards
  // which of them left.
  const held = partsOf(player);
  const message = world.apply(player, listed);
  world.record.listings = [{ ...listing, parts: partsGone(player, held) }, ...world.record.listings];
  return { message };
}

export const withdraw: Command<"MARKET_CANCEL"> = (world, player, { listing_id }) => {
  requireStore(world, player);
  const listing = listingOf(world, player, listing_id);
  if (listing.sellerId !== player.account.id)
    throw new Refusal("FORBIDDEN", forDevelopers("That is not your listing."), 403);
  const claim = { id: randomUUID(), now: Date.now() };
  const withdrawn = granted(withdrawListing(makerOf(world, player), listing, claim));
  const reply = settle(world, player, withdrawn);
  // Goods that found no room have become a pending claim, and their parts must follow them there;
  // hence the new claims are passed along.
  bringParts(player, listing.parts, withdrawn.changes?.pendingClaims);
  world.record.listings = without(world, listing);
  return reply;
};

export const buy: Command<"MARKET_BUY_LISTING"> = (world, player, { listing_id, destination = "bag" }) => {
  requireStore(world, player);
  const listing = listingOf(world, player, listing_id);
  const seller = world.playerWith(listing.sellerId);
  if (!seller) throw GONE;
  // The shortened list goes in with the deal, so the listing disappears only if the trade goes
  // through.
  const { message, news } = deal(
    world,
    player,
    seller,
    (buyer, maker) => buyListing(buyer, maker, listing, destination, Date.now()),
    { listings: without(world, listing) },
  );
  bringParts(player, listing.parts);
  tellOrWrite(world, seller, `${goodsIn(listing)} sold for ${listing.qty * listing.unitPrice} Crowns`, news);
  return { message };
};

const GONE = new Refusal("NOT_FOUND", "That is no longer on the market.", 404);

/**
 * An absent listing and one whose seller is parted from the player by a block get the same
 * refusal.
 */
function listingOf(world: World, player: LivePlayer, listingId: string): Listing & WithParts {
  const listing = world.record.listings.find(({ id }) => id === listingId);
  if (!listing || !isOffered(world, player, listing.sellerId)) throw GONE;
  return listing;
}

/**
 * Compares by identity: pass the very object found in the record, since a copy would remove
 * nothing.
 */
const without = ({ record }: World, listing: Listing) => record.listings.filter((other) => other !== listing);
