import type { ItemId } from "@brindova/content/items/ids";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { useGame } from "../../../harbour/shell/world";
import { useItemNames } from "../../../i18n/item-names";

/** What the player carries, each kind once and in the order of the bag. What they have bought stays with them. */
export function useBagItems(): { itemId: ItemId; name: string; isBought: boolean }[] {
  const nameOf = useItemNames();
  const { bag, houseStorage, stewardship } = useGame().you;
  const itemIds = new Set(bag?.slots.flatMap((slot) => slot?.itemId ?? []));
  return [...itemIds].map((itemId) => {
    const owned = countBagItem(bag, itemId) + countBagItem(houseStorage, itemId);
    const isBought = owned <= (stewardship?.boundCounts[itemId] ?? 0);
    return { itemId: itemId as ItemId, name: nameOf(itemId), isBought };
  });
}
