import type { ItemId } from "@brindova/content/items/ids";
import { useGame } from "../../../harbour/shell/world";
import { useItemNames } from "../../../i18n/item-names";

/** What the player carries, each kind once and in the order of the bag. */
export function useBagItems(): { itemId: ItemId; name: string }[] {
  const nameOf = useItemNames();
  const { bag } = useGame().you;
  const itemIds = new Set(bag?.slots.flatMap((slot) => slot?.itemId ?? []));
  return [...itemIds].map((itemId) => ({ itemId: itemId as ItemId, name: nameOf(itemId) }));
}
