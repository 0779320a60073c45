import type { Inventory } from "@brindova/content/items/types";
import type { QuestObjective } from "@brindova/content/quests/types";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { STARTER_OFFERING } from "@brindova/rules/play/starter-dragon";

/** What the player has to bring, and how much of it they carry. */
export interface Good {
  itemId: string;
  count: number;
  need: number;
}

export const isShort = ({ count, need }: Good) => count < need;

const SHARING = "share-coastal-warmth";

/** Whether the player gives something to a dragon in this step. */
export const isOffering = (step: QuestObjective | undefined): boolean => step?.id === SHARING;

/** What the step of a story takes. */
export function goodsFor(step: QuestObjective | undefined, bag: Inventory | undefined): Good[] {
  if (!isOffering(step) || !bag) return [];
  return STARTER_OFFERING.map(({ itemId, qty }) => {
    return { itemId, count: countBagItem(bag, itemId), need: qty };
  });
}
