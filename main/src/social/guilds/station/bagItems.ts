import type { ItemId } from "@brindova/content/items/ids";
import { boundUnits, newStewardship, ownedUnits } from "@brindova/rules/play/trade/maker";
import { useGame } from "../../../harbour/shell/world";
import { useItemNames } from "../../../i18n/item-names";

/** What the player carries, each kind once and in the order of the bag. What they have bought stays with them. */
export function useBagItems(): { itemId: ItemId; name: string; isBought: boolean }[] {
  const nameOf = useItemNames();
  const { you } = useGame();
  const { bag, houseStorage = { slots: [] }, gemSettings = [], configuredCrafts = [] } = you;
  if (!bag) return [];
  const stewardship = you.stewardship ?? newStewardship();
  // What one wears counts, too.
  const holder = { bag, houseStorage, gemSettings, configuredCrafts, stewardship };
  const itemIds = new Set(bag.slots.flatMap((slot) => slot?.itemId ?? []));
  return [...itemIds].map((itemId) => {
    const isBought = boundUnits(holder, itemId) === ownedUnits(holder, itemId);
    return { itemId: itemId as ItemId, name: nameOf(itemId), isBought };
  });
}
