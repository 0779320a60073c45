import type { Inventory } from "@brindova/content/items/types";
import type { QuestObjective } from "@brindova/content/quests/types";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { STARTER_OFFERING } from "@brindova/rules/play/starter-dragon";

/** What the player has to bring, and how much of it they carry. */
interface Good {
  itemId: string;
  count: number;
  need: number;
}

const SHARING = "share-coastal-warmth";

/** What the step of a story takes. */
export function goodsFor(step: QuestObjective | undefined, bag: Inventory | undefined): Good[] {
  if (step?.id !== SHARING || !bag) return [];
  return STARTER_OFFERING.map(({ itemId, qty }) => {
    return { itemId, count: countBagItem(bag, itemId), need: qty };
  });
}
