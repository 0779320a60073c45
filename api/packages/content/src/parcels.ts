import { fairValuePriceBand } from "./stewardship";

/** In world units: from how far a mailbox opens. */
export const MAIL_REACH = 160;
export const MAX_PARCEL_ATTACHMENTS = 4;
export const PARCEL_POSTAGE_CROWNS = 2;

/** What a parcel's contents are worth together, and what sending them costs. */
export function parcelPriceBand(lines: readonly { itemId: string; qty: number }[]) {
  const total = { minPrice: 0, maxPrice: 0, recommendedPrice: 0 };
  for (const { itemId, qty } of lines) {
    const band = fairValuePriceBand(itemId);
    const pieces = Math.max(1, Math.floor(qty));
    total.minPrice += band.minPrice * pieces;
    total.maxPrice += band.maxPrice * pieces;
    total.recommendedPrice += band.recommendedPrice * pieces;
  }
  return { ...total, postageCrowns: lines.length > 0 ? PARCEL_POSTAGE_CROWNS : 0 };
}
