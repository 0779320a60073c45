import { itemDefinition } from "@brindova/content/items/catalog";
import { itemName } from "./content-names";
import { type Translate, useI18n } from "./provider";

/** Apart from the other names, as it brings the whole catalogue along. */
export function nameOfItem(t: Translate, itemId: string): string {
  return itemName(t, itemId, itemDefinition(itemId)?.name ?? itemId);
}

/** What the player calls an item, by its id. */
export function useItemNames(): (itemId: string) => string {
  const { t } = useI18n();
  return (itemId) => nameOfItem(t, itemId);
}
