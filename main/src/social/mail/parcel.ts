import type { Slot } from "@brindova/content/items/types";
import { PARCEL_POSTAGE_CROWNS, parcelPriceBand } from "@brindova/content/parcels";
import type { GameState } from "@brindova/protocol/gameState";
import { normalizeCabinet } from "@brindova/rules/inventory/cabinet";
import { normalizeBag } from "@brindova/rules/inventory/normalize";
import { ownGoodsOf } from "../../harbour/shell/useOwnGoods";
import type { Translate } from "../../i18n";
import { crewmatesOf } from "../../scene/whereabouts";

/** What the compose form reckons with. */

export interface ParcelSlot {
  key: string;
  source: "bag" | "storage";
  slotIndex: number;
  itemId: string;
  qty: number;
  /** How many of them may be mailed: what was bought stays with its buyer. */
  unboundMax: number;
}

export interface ParcelAttachment extends Omit<ParcelSlot, "unboundMax"> {
  maxQty: number;
}

/** The post takes no goods from the last slots of the largest cabinet. */
const SLOTS_IN_REACH = 96;

/** Each slot is capped by itself: two of one item may both offer all of its unbound units. */
export function mailableSlots(you: GameState["you"]): ParcelSlot[] {
  const own = ownGoodsOf(you);
  const slotsOf = (source: ParcelSlot["source"], slots: readonly Slot[]) =>
    slots.slice(0, SLOTS_IN_REACH).flatMap((stack, slotIndex) => {
      if (!stack || stack.qty <= 0) return [];
      const { itemId, qty } = stack;
      const unboundMax = Math.min(qty, own(itemId));
      return [{ key: `${source}:${slotIndex}`, source, slotIndex, itemId, qty, unboundMax }];
    });
  return [
    ...slotsOf("bag", normalizeBag(you.bag).slots),
    ...(you.homeBuilt ? slotsOf("storage", normalizeCabinet(you.houseStorage).slots) : []),
  ];
}

/** Why the parcel can't be sent as it is; nothing when it can. */
export function parcelRefusal(
  t: Translate,
  attachments: readonly ParcelAttachment[],
  coins: number,
  isGift: boolean,
  price: number,
): string | undefined {
  if (attachments.length === 0) return t("mail.attachFirst", {}, "Select at least 1 unbound item to attach.");
  if (coins < PARCEL_POSTAGE_CROWNS) {
    return t(
      "mail.postageMissing",
      { price: PARCEL_POSTAGE_CROWNS },
      "Need {{price}} Crowns for parcel postage.",
    );
  }
  const { minPrice, maxPrice } = parcelPriceBand(attachments);
  if (isGift || (price >= minPrice && price <= maxPrice)) return undefined;
  return t(
    "mail.priceOutside",
    { from: minPrice, to: maxPrice },
    "Enter a COD price between {{from}} and {{to}} Crowns, or select Free Gift.",
  );
}

/** Whole Crowns; what is no number counts as 0. */
export function priceOf(text: string): number {
  const price = Math.floor(Number(text));
  return Number.isFinite(price) ? Math.max(0, price) : 0;
}

/** Friends, then those who travel along: each name once, where it came first. */
export function quickAddresses(
  friends: readonly { state: string; username: string; characterName?: string }[],
  game: GameState,
): { username: string; label: string }[] {
  const crew = crewmatesOf(game);
  const labels = new Map<string, string>();
  for (const { username, characterName } of [
    ...friends.filter(({ state }) => state === "accepted"),
    ...crew,
  ]) {
    labels.set(username, characterName || username);
  }
  return [...labels].map(([username, label]) => ({ username, label }));
}
