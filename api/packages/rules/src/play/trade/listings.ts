/*
 * Puts a player's goods or single pieces up for sale, takes them back, and settles a purchase
 * between two players. Each step either refuses or returns changes that the caller lays over the
 * player; nothing is stored here. Plain goods leave the bag or cabinet when listed, so a sale only
 * has to give them to the buyer. A piece stays in its seller's list with the listing's id on it,
 * and that id is how a later sale or withdrawal finds it. Whatever is bought becomes bound to its
 * buyer and can't be listed again.
 */
import { configuredCraftDisplayName, MAX_CONFIGURED_CRAFTS } from "@brindova/content/configured-crafts";
import { gemSettingDisplayName, MAX_GEM_SETTINGS } from "@brindova/content/gem-settings";
import type { ItemId } from "@brindova/content/items/ids";
import type { SlotRef } from "@brindova/content/items/types";
import { ok, type Result, refuse } from "@brindova/content/result";
import {
  canRelistQuantity,
  fairValuePriceBand,
  gemSettingPriceBand,
  type PriceBand,
} from "@brindova/content/stewardship";
import { dropFromBagOrCabinet } from "../../inventory/cabinet";
import { noRoomIn, putInto } from "../materials";
import { nameOf, say, UNAVAILABLE } from "../player";
import { type Delivery, deliver, whereItIsWorn, whereItWaits } from "./claims";
import { makePiece, type PieceWish, type Workplace } from "./creatorCrafts";
import {
  boundUnits,
  type ConfiguredCraft,
  type GemSetting,
  type Maker,
  type MakerChanges,
  type MakerOutcome,
  ownedUnits,
  withBound,
  withCredit,
} from "./maker";
import { wornPieceRefusal } from "./pieces";

/** Trade between players, within fair prices. Plain goods wait in their listing; pieces stay with their seller, marked. */

export interface Listing {
  /**
   * Comes from the offer. A listed piece carries the same value as its `listingId`, so the two
   * must stay equal until the piece is sold or taken back.
   */
  id: string;
  sellerId: string;
  sellerName: string;
  itemId: ItemId;
  /**
   * Is 1 for a piece. For plain goods it is the amount that was really taken out of the slot.
   */
  qty: number;
  /**
   * Checked against the fair band when the listing is made, and not again at the sale.
   */
  unitPrice: number;
  createdAt: number;
  /**
   * A copy of the look, for showing. The sale reads the real piece from the seller's list, but the
   * presence of this field or the next decides whether the listing is treated as a piece or as
   * plain goods.
   */
  gemSetting?: Pick<GemSetting, "id" | "baseItemId" | "finish" | "gemId" | "gemQty" | "cut" | "motif">;
  configuredCraft?: Pick<
    ConfiguredCraft,
    "id" | "blueprintId" | "recipeRevision" | "baseItemId" | "customName" | "finishId" | "preparingMakerName"
  >;
}

/** With what the market offers from now on. */
export type ListingOutcome = MakerOutcome<{ listing: Listing }>;

/**
 * Price, time and new id come from the caller, so the same input gives the same listing.
 */
export interface Offer {
  /** Of the listing that is made. */
  id: string;
  unitPrice: number;
  /** In milliseconds since the epoch. */
  now: number;
}

export function listGoods(maker: Maker, from: SlotRef, qty: number, offer: Offer): ListingOutcome {
  // Goods in the cabinet count only for somebody with a home, even if the cabinet data holds some.
  if (from.area === "storage" && !maker.hasHome) return UNAVAILABLE;
  // A worn piece lies in its equipment slot as a plain item. Listed from there as plain goods, the
  // item would go while the piece still counted as worn.
  const worn = wornPieceRefusal(maker, from);
  if (worn) return worn;
  const taken = dropFromBagOrCabinet(maker.bag, maker.houseStorage, from, qty);
  if (!taken.ok) return refuse(taken.error, 2600);
  const { itemId, bag, storage: houseStorage } = taken;
  // Counts what the maker had before the goods were taken out, so the units to be listed are still
  // among those owned. With 10 owned and 8 bound, 2 may be listed and 3 are refused.
  const check = canRelistQuantity(ownedUnits(maker, itemId), boundUnits(maker, itemId), taken.qty);
  // The price is judged only once the quantity is allowed, so a refusal names the quantity first.
  const refused = check.ok ? priceRefusal(fairValuePriceBand(itemId), offer.unitPrice) : check.reason;
  if (refused) return refuse(refused, 3600);
  return ok({
    changes: { bag, houseStorage },
    listing: newListing(maker, offer, { itemId, qty: taken.qty }),
    sound: "coin-trade",
    ...say(`Listed ${taken.qty}× ${nameOf(itemId)} for ${offer.unitPrice} Crowns each.`, 3200),
  });
}

export function listGemSetting(maker: Maker, settingId: string, offer: Offer): ListingOutcome {
  const setting = maker.gemSettings.find(({ id }) => id === settingId);
  if (!setting) return UNAVAILABLE;
  const { baseItemId, gemId } = setting;
  // The state of the piece is asked before the price. The band depends on the item and on its gem
  // together.
  const refused =
    pieceRefusal(setting) ?? priceRefusal(gemSettingPriceBand(baseItemId, gemId), offer.unitPrice);
  if (refused) return refuse(refused, 3200);
  const { id, finish, gemQty, cut, motif } = setting;
  const gemSetting = { id, baseItemId, finish, gemId, gemQty, cut, motif };
  // The piece is marked, not removed. The mark stops a second listing, and `listingId` ties it to
  // this offer.
  const listed = { ...setting, status: "listed" as const, listingId: offer.id, updatedAt: offer.now };
  return ok({
    changes: { gemSettings: maker.gemSettings.map((other) => (other === setting ? listed : other)) },
    listing: newListing(maker, offer, { itemId: baseItemId, qty: 1, gemSetting }),
    sound: "coin-trade",
    ...say(`Listed ${gemSettingDisplayName(setting)} for ${offer.unitPrice} Crowns.`, 3200),
  });
}

export function listConfiguredCraft(maker: Maker, craftId: string, offer: Offer): ListingOutcome {
  const craft = maker.configuredCrafts.find(({ id }) => id === craftId);
  if (!craft) return UNAVAILABLE;
  const { id, blueprintId, recipeRevision, baseItemId, customName, finishId, preparingMakerName } = craft;
  // Without a licensed appearance the middle part is undefined, so `??` goes on to the price. The
  // first reason found is the one the player reads.
  const refused =
    pieceRefusal(craft) ??
    (craft.licensedAppearance && "Take its creator appearance off first: it can't be sold.") ??
    priceRefusal(fairValuePriceBand(baseItemId), offer.unitPrice);
  if (refused) return refuse(refused, 3200);
  // The maker's name is left out altogether when there is none, instead of being an empty field.
  const configuredCraft = {
    id,
    blueprintId,
    recipeRevision,
    baseItemId,
    customName,
    finishId,
    ...(preparingMakerName && { preparingMakerName }),
  };
  const listed = { ...craft, status: "listed" as const, listingId: offer.id, updatedAt: offer.now };
  return ok({
    changes: { configuredCrafts: maker.configuredCrafts.map((other) => (other === craft ? listed : other)) },
    listing: newListing(maker, offer, { itemId: baseItemId, qty: 1, configuredCraft }),
    sound: "coin-trade",
    ...say(`Listed ${configuredCraftDisplayName(craft)} for ${offer.unitPrice} Crowns.`, 3200),
  });
}

/** Makes a piece and offers it at once: both or neither. */
export function craftAndList(
  maker: Maker,
  wish: Omit<PieceWish, "forSale" | "appearance">,
  place: Workplace,
  offer: Offer,
): ListingOutcome {
  // `forSale` makes bound materials a reason to refuse, since a piece made of them could not be
  // listed afterwards.
  const made = makePiece(maker, { ...wish, forSale: true }, place);
  if (!made.ok) return made;
  // The new piece exists only in the changes, so they are laid over the maker first. It is found
  // by `place.id`, which is the id it was made with.
  const listed = listConfiguredCraft({ ...maker, ...made.changes }, place.id, offer);
  // The listing's changes come last, so its list with the piece marked as listed wins over the one
  // from the making, while the used materials stay. If the listing is refused, the making is
  // dropped with it.
  return listed.ok ? ok({ ...listed, changes: { ...made.changes, ...listed.changes } }) : listed;
}

/** "5× Timber"; a piece with a name goes by it. */
export const goodsIn = ({ itemId, qty, configuredCraft }: Listing) =>
  `${qty}× ${configuredCraft?.customName ?? nameOf(itemId)}`;

/** Takes one's own goods back from the market. What finds no room waits to be collected. */
export function withdrawListing(
  maker: Maker,
  listing: Listing,
  claim: Pick<Delivery, "id" | "now">,
): MakerOutcome {
  const { id, itemId, qty, gemSetting, configuredCraft } = listing;
  const isPiece = gemSetting || configuredCraft;
  // `isBought: false` keeps the seller's own goods from coming back as bound.
  const goods = { ...claim, sourceKey: `listing:${id}`, reason: "listing_withdrawn", isBought: false };
  // A piece never left its owner, so taking off the mark is enough. Plain goods have to be handed
  // back, and may have to wait.
  const changes = isPiece ? unlisted(maker, id, claim.now) : deliver(maker, [{ itemId, qty }], goods);
  const text = `Took ${goodsIn(listing)} off the market.${whereItWaits(changes)}`;
  return ok({ changes, ...say(text, 3000) });
}

/** The credit of a sale: the first one earns the first title. */
const SALE_CREDIT = 10;

/**
 * The two sets of changes belong together: applying one alone would create or lose goods and
 * Crowns.
 */
export interface Sale {
  buyer: MakerChanges;
  seller: MakerChanges;
  /** For whoever made the deal. */
  text: string;
  /** For the other one, who may be far away. */
  news: string;
}

/** Both sides of a purchase, or why it can't be. What was bought is bound to its buyer. */
export function buyListing(
  buyer: Maker,
  seller: Maker,
  listing: Listing,
  destination: "bag" | "storage",
  now: number,
): Result<Sale> {
  const { itemId, qty, unitPrice } = listing;
  if (buyer.id === seller.id) return refuse("That is your own listing.");
  // 4 units at 9 Crowns cost 36: a buyer with 500 keeps 464, and the seller gets all 36.
  const price = qty * unitPrice;
  const goods = goodsIn(listing);
  const { coins } = buyer.charStats;
  if (coins < price) return refuse(`Need ${price} Crowns (you have ${coins}).`);
  const isPiece = listing.gemSetting || listing.configuredCraft;
  // `destination` matters for plain goods only; a piece goes into the buyer's list and takes no
  // slot.
  const handed = isPiece
    ? handOver(buyer, seller, listing.id, now)
    : goodsFor(buyer, destination, { itemId, qty });
  if (!handed.ok) return handed;
  // Both sides are built only after the handover succeeded, so a refusal costs nobody any Crowns.
  return ok({
    buyer: { ...handed.buyer, charStats: { ...buyer.charStats, coins: coins - price } },
    seller: {
      ...handed.seller,
      charStats: { ...seller.charStats, coins: seller.charStats.coins + price },
      stewardship: {
        ...withCredit(seller, SALE_CREDIT),
        completedSales: seller.stewardship.completedSales + 1,
      },
    },
    text: `Bought ${goods} for ${price} Crowns.${whereBought(listing)}`,
    news: `${buyer.name} bought your ${goods}. ${price} Crowns are yours.`,
  });
}

function whereBought({ gemSetting, configuredCraft }: Listing): string {
  if (gemSetting) return whereItIsWorn("MACHINE_OPTICS");
  return configuredCraft ? whereItIsWorn("MACHINE_DRAFTING") : "";
}

type Handed = Result<{ buyer: MakerChanges; seller: MakerChanges }>;

/**
 * The whole lot must fit, or the purchase is refused. The seller's side is empty because the goods
 * left the seller when they were listed.
 */
function goodsFor(buyer: Maker, place: "bag" | "storage", goods: { itemId: ItemId; qty: number }): Handed {
  const stored = putInto(buyer, place, [goods]);
  if (!stored) return refuse(noRoomIn(place));
  const stewardship = withBound(buyer.stewardship, goods.itemId, goods.qty);
  return ok({ buyer: { ...stored, stewardship }, seller: {} });
}

/** A piece goes from one list to the other. */
function handOver(buyer: Maker, seller: Maker, listingId: string, now: number): Handed {
  // Matches by listing, not by the piece's own id, so a piece that is no longer under this listing
  // isn't handed over.
  const isThis = (piece: { listingId?: string }) => piece.listingId === listingId;
  const setting = seller.gemSettings.find(isThis);
  const craft = seller.configuredCrafts.find(isThis);
  if (setting) {
    // Listed settings still count towards the buyer's limit, as they stay in the list.
    if (buyer.gemSettings.length >= MAX_GEM_SETTINGS)
      return refuse("You have no room for more gem settings.");
    // The old listing's id must not travel along, or the piece would still answer to it in its new
    // list.
    const { listingId: _, ...kept } = setting;
    // The gem is marked as bound only if there is one; the base and the whole are bound in either
    // case.
    const bound = { baseBuyerBound: true, gemBuyerBound: setting.gemId !== null, buyerBound: true };
    const bought = { ...kept, ...bound, ownerId: buyer.id, status: "mounted" as const, updatedAt: now };
    return ok({
      buyer: { gemSettings: [...buyer.gemSettings, bought] },
      seller: { gemSettings: seller.gemSettings.filter((other) => other !== setting) },
    });
  }
  if (craft) {
    if (buyer.configuredCrafts.length >= MAX_CONFIGURED_CRAFTS) {
      return refuse("You have no room for more crafted pieces.");
    }
    const { listingId: _, ...kept } = craft;
    // Laid over the old fields, so the name of the piece and of whoever made it are kept while the
    // beneficiary changes.
    const mine = { beneficiaryId: buyer.id, buyerBound: true, status: "owned" as const, updatedAt: now };
    return ok({
      buyer: { configuredCrafts: [...buyer.configuredCrafts, { ...kept, ...mine }] },
      seller: { configuredCrafts: seller.configuredCrafts.filter((other) => other !== craft) },
    });
  }
  // Neither list has a piece under this id, for example because an earlier sale already moved it.
  return refuse("That listing is gone.");
}

/**
 * Undoes the marking of a listing. Pieces under other listings, or none, are passed on as they
 * are; the two kinds differ only in the status they return to.
 */
function unlisted({ gemSettings, configuredCrafts }: Maker, listingId: string, now: number): MakerChanges {
  const back = <Piece extends GemSetting | ConfiguredCraft>(
    pieces: readonly Piece[],
    status: Piece["status"],
  ) =>
    pieces.map((piece) => {
      if (piece.listingId !== listingId) return piece;
      const { listingId: _, ...kept } = piece;
      return { ...kept, status, updatedAt: now } as Piece;
    });
  return { gemSettings: back(gemSettings, "mounted"), configuredCrafts: back(configuredCrafts, "owned") };
}

function newListing(
  { id, name }: Maker,
  offer: Offer,
  what: Pick<Listing, "itemId" | "qty" | "gemSetting" | "configuredCraft">,
): Listing {
  const { unitPrice, now } = offer;
  // `what` adds only the item, the quantity and a look, so it can't replace the seller or the
  // price.
  return { id: offer.id, sellerId: id, sellerName: name, unitPrice, createdAt: now, ...what };
}

function pieceRefusal({ status, equipped, buyerBound }: GemSetting | ConfiguredCraft): string | undefined {
  if (status !== "mounted" && status !== "owned") return "That piece is on the market already.";
  if (equipped) return "Take it off first.";
  // Set by a purchase, and also on a piece made of bound materials, so neither can be sold on.
  return buyerBound ? "What came from another player stays with you." : undefined;
}

export function priceRefusal({ minPrice, maxPrice }: PriceBand, price: number): string | undefined {
  // Both ends of the band are fair. A price must be a whole number, so 9.5 is refused, and so is
  // NaN.
  const isFair = Number.isInteger(price) && price >= minPrice && price <= maxPrice;
  return isFair ? undefined : `A fair price lies between ${minPrice} and ${maxPrice} Crowns.`;
}
