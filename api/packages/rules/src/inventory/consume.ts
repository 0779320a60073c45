/*
 * Turns one unit of food from the bag into health, stamina and a timed speed boost. consumeBagItem
 * writes the boost into the bag it returns but only reports the restored amounts. vigorSpeedAt
 * reads the boost back, here to carry a running one over.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { PLAIN_MEAL_VIGOR } from "@brindova/content/items/effects";
import type { ItemId } from "@brindova/content/items/ids";
import type { Inventory, SlotRef } from "@brindova/content/items/types";
import { forDevelopers, ok, type Result, refuse } from "@brindova/content/result";
import { without } from "./moves";
import { normalizeBag } from "./normalize";
import { getBagSlot, isValidBagSlotRef, setBagSlot } from "./slots";

export interface Eaten {
  inventory: Inventory;
  itemId: ItemId;
  /** The caller adds these to the character. */
  hpRestore: number;
  staminaRestore: number;
  message: string;
}

/** Eats one unit. It starts Sea Vigor, or extends it from its current end. `nourishing` multiplies what it restores. */
export function consumeBagItem(bag: Inventory, ref: SlotRef, now: number, nourishing = 1): Result<Eaten> {
  // Checked without the bag, so food in a slot beyond the worn pack can still be eaten.
  if (!isValidBagSlotRef(ref)) return refuse(forDevelopers("Invalid slot."));
  const inventory = normalizeBag(bag);
  const stack = getBagSlot(inventory, ref);
  if (!stack) return refuse("Slot is empty.");
  const { itemId } = stack;
  const {
    name,
    category,
    buffMs = PLAIN_MEAL_VIGOR.durationMs,
    buffSpeedMultiplier = PLAIN_MEAL_VIGOR.speed,
    ...food
  } = ITEM_CATALOG[itemId];
  if (category !== "consumable") return refuse(`${name} cannot be consumed.`);
  // Rounded after multiplying: 35 at 1.5 gives 52.5 and so 53.
  const hpRestore = Math.round((food.hpRestore ?? 0) * nourishing);
  const staminaRestore = Math.round((food.staminaRestore ?? 0) * nourishing);
  setBagSlot(inventory, ref, without(stack, 1));
  // Read before the end time is overwritten. An expired boost counts as 1, so its old speed does
  // not pass to the new meal.
  const currentSpeed = vigorSpeedAt(inventory, now);
  const currentEnd = inventory.vigorUntil ?? now;
  inventory.vigorSpeed = Math.max(currentSpeed, buffSpeedMultiplier);
  // With an end at 46,000, a 90-second meal eaten at 11,000 runs until 136,000. Eaten after the
  // end, it counts from now.
  inventory.vigorUntil = Math.max(currentEnd, now) + buffMs;
  const seconds = Math.max(1, Math.round(buffMs / 1000));
  const message = `Ate ${name} · +${hpRestore} HP, +${staminaRestore} Stamina & ${seconds}s Sea Vigor.`;
  return ok({ inventory, itemId, hpRestore, staminaRestore, message });
}

/** How much faster Sea Vigor makes a player; 1 when it is over. */
export function vigorSpeedAt({ vigorUntil, vigorSpeed }: Inventory, now = Date.now()): number {
  return vigorUntil !== undefined && vigorUntil > now ? (vigorSpeed ?? PLAIN_MEAL_VIGOR.speed) : 1;
}
