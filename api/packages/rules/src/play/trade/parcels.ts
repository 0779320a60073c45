/*
 * Sends goods from one player to another in two steps. Packing takes the goods and the postage
 * from the sender, and claiming later gives the goods to the recipient and moves the price, if
 * there is one. Both steps check everything first and then return changes for the caller to apply,
 * so a refusal leaves both players as they were. Bound goods can't be sent, and goods that were
 * paid for become bound to the recipient, while a gift stays free.
 */
import type { ItemId } from "@brindova/content/items/ids";
import { PARCEL_POSTAGE_CROWNS, parcelPriceBand } from "@brindova/content/parcels";
import { ok, type Result, refuse } from "@brindova/content/result";
import { dropFromBagOrCabinet } from "../../inventory/cabinet";
import { noRoomIn, putInto } from "../materials";
import { nameOf } from "../player";
import { boundUnits, type Maker, type MakerChanges, ownedUnits, withBound } from "./maker";

/** Goods that travel by mail, as a gift or against a price that is paid when they are taken. */

export interface ParcelWish {
  source: "bag" | "storage";
  slotIndex: number;
  /**
   * Kind and quantity are what the sender expects in the slot; packing compares them with what is
   * really there.
   */
  itemId: ItemId;
  qty: number;
}

type Goods = readonly { itemId: ItemId; qty: number }[];

/** What leaves the sender: the goods and the postage. */
export function packParcel(
  sender: Maker,
  wishes: readonly ParcelWish[],
  price: number,
): Result<{ changes: MakerChanges }> {
  const { coins } = sender.charStats;
  if (coins < PARCEL_POSTAGE_CROWNS)
    return refuse(`Need ${PARCEL_POSTAGE_CROWNS} Crowns for parcel postage.`);
  const { minPrice, maxPrice } = parcelPriceBand(wishes);
  // A price of 0 is a gift and skips the band.
  if (price > 0 && (price < minPrice || price > maxPrice)) {
    return refuse(`Enter a COD price between ${minPrice} and ${maxPrice} Crowns, or select Free Gift.`);
  }
  if (!sender.hasHome && wishes.some(({ source }) => source === "storage")) {
    return refuse("You have no House Cabinet to send from.");
  }
  // Carried from wish to wish, so two wishes for the same slot can't both take the same units.
  let { bag, houseStorage } = sender;
  for (const { source, slotIndex, itemId, qty } of wishes) {
    const taken = dropFromBagOrCabinet(bag, houseStorage, { area: source, index: slotIndex }, qty);
    if (!taken.ok || taken.itemId !== itemId || taken.qty !== qty) {
      return refuse(`There are no ${qty}× ${nameOf(itemId)} in that slot any more.`);
    }
    bag = taken.bag;
    houseStorage = taken.storage;
  }
  // Adds up all wishes of a kind before comparing. With 10 owned and 6 bound, two wishes for 3
  // each would pass alone, but together they send 6 where only 4 are free. The counts are taken
  // from the sender before packing.
  for (const itemId of new Set(wishes.map((wish) => wish.itemId))) {
    const sent = wishes.reduce((sum, wish) => sum + (wish.itemId === itemId ? wish.qty : 0), 0);
    if (sent > ownedUnits(sender, itemId) - boundUnits(sender, itemId)) {
      return refuse(`Craft-Bound items cannot be mailed: ${nameOf(itemId)}.`);
    }
  }
  // Only the postage is paid here; the price is the recipient's to pay.
  const charStats = { ...sender.charStats, coins: coins - PARCEL_POSTAGE_CROWNS };
  return ok({ changes: { bag, houseStorage, charStats } });
}

/** Both sides of taking a parcel. What was paid for is bound to who paid. */
export function claimParcel(
  recipient: Maker,
  sender: Maker,
  items: Goods,
  price: number,
  destination: "bag" | "storage",
): Result<{ recipient: MakerChanges; sender: MakerChanges }> {
  const { coins } = recipient.charStats;
  if (coins < price) return refuse(`Need ${price} Crowns (you have ${coins}).`);
  if (destination === "storage" && !recipient.hasHome) return refuse("Build your House first.");
  // All items must fit, or none are taken and nothing is paid.
  const stored = putInto(recipient, destination, items);
  if (!stored) return refuse(noRoomIn(destination));
  // For a gift the change is 0, which leaves the bound counts untouched.
  const bound = items.reduce(
    (stewardship, { itemId, qty }) => withBound(stewardship, itemId, price > 0 ? qty : 0),
    recipient.stewardship,
  );
  const paid = (stats: Maker["charStats"], change: number) => ({ ...stats, coins: stats.coins + change });
  // The sender gets the full price, but no maker credit and no completed sale.
  return ok({
    recipient: { ...stored, stewardship: bound, charStats: paid(recipient.charStats, -price) },
    sender: price > 0 ? { charStats: paid(sender.charStats, price) } : {},
  });
}
