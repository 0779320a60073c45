import type { ItemId } from "@brindova/content/items/ids";
import { useOwnGoods } from "../../../harbour/shell/useOwnGoods";
import { useGame } from "../../../harbour/shell/world";
import { useItemNames } from "../../../i18n/item-names";

/** One of each kind that the player carries, in the order of the bag, and whether they have bought all of them. */
export function useBagItems(): { itemId: ItemId; qty: 1; name: string; isBought: boolean }[] {
  const nameOf = useItemNames();
  const own = useOwnGoods();
  const { bag } = useGame().you;
  const itemIds = new Set(bag?.slots.flatMap((slot) => slot?.itemId ?? []));
  return [...itemIds].map((itemId) => ({
    itemId: itemId as ItemId,
    qty: 1,
    name: nameOf(itemId),
    isBought: own(itemId) === 0,
  }));
}
