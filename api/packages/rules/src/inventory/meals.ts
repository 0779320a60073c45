import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { Inventory } from "@brindova/content/items/types";

/** Of full health. Somebody with less is better fed before they go where creatures bite. */
const LITTLE = 0.4;

export function hasLittleHealth({ hp, maxHp }: { hp: number; maxHp: number }): boolean {
  return hp < LITTLE * maxHp;
}

/** The place in the bag of the food that comes nearest to what somebody lacks. */
export function mealFor(
  { slots }: Inventory,
  { hp, maxHp }: { hp: number; maxHp: number },
): number | undefined {
  const missing = maxHp - hp;
  let best: { index: number; off: number } | undefined;
  slots.forEach((stack, index) => {
    const { hpRestore = 0 } = stack ? ITEM_CATALOG[stack.itemId] : {};
    const off = Math.abs(missing - hpRestore);
    if (hpRestore > 0 && (!best || off < best.off)) best = { index, off };
  });
  return best?.index;
}

/** Whether the key of a quick slot eats what lies there: it is food, and in hand already. */
export function isEatenByKey({ slots, selectedHotbar }: Inventory, index: number): boolean {
  const stack = slots[index];
  return index === selectedHotbar && stack !== null && ITEM_CATALOG[stack.itemId].category === "consumable";
}
