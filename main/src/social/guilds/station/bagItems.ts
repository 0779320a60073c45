import { itemDefinition } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { useGame } from "../../../harbour/shell/world";
import { type Translate, useI18n } from "../../../i18n";
import { itemName } from "../../../i18n/content-names";

export const nameOfItem = (t: Translate, itemId: string) =>
  itemName(t, itemId, itemDefinition(itemId)?.name ?? itemId);

/** What the player carries, each kind once and in the order of the bag. */
export function useBagItems(): { itemId: ItemId; name: string }[] {
  const { t } = useI18n();
  const { bag } = useGame().you;
  const itemIds = new Set(bag?.slots.flatMap((slot) => slot?.itemId ?? []));
  return [...itemIds].map((itemId) => ({ itemId: itemId as ItemId, name: nameOfItem(t, itemId) }));
}
