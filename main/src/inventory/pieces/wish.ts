import { studioTargetsForItem } from "@brindova/content/configured-crafts";
import type { CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import { itemDefinition } from "@brindova/content/items/catalog";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type { CreatorEntitlement } from "@brindova/protocol/families/craft";

export const LONGEST_NAME = 48;

/** What a piece is called as long as its owner says nothing else. All see it, whatever their language. */
export const plainName = (itemId: string) => itemDefinition(itemId)?.name ?? itemId;

/** As it will be engraved; nothing when it can't be. */
export function engravedName(typed: string): string | undefined {
  const name = typed.replace(/\s+/g, " ").trim();
  return name.length >= 1 && name.length <= LONGEST_NAME ? name : undefined;
}

/** The price at which a piece goes straight to the market: a fair one, whatever was typed. */
export function fairPrice({ baseItemId }: CreatorBlueprint, typed: number): number {
  const { minPrice, maxPrice, recommendedPrice } = fairValuePriceBand(baseItemId);
  return Math.min(maxPrice, Math.max(minPrice, typed || recommendedPrice));
}

export function fittingLicences(
  entitlements: readonly CreatorEntitlement[],
  baseItemId: string,
): CreatorEntitlement[] {
  const targets: readonly string[] = studioTargetsForItem(baseItemId);
  return entitlements.filter(({ targetId }) => targets.includes(targetId));
}
