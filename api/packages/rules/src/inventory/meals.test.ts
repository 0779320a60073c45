/*
 * Checks on one shared starter bag which slot is offered as food at a given health, and when a
 * hotbar key eats.
 */
import { expect, test } from "vitest";
import { isEatenByKey, mealFor } from "./meals";
import { createStarterBag } from "./normalize";

const bag = createStarterBag();
bag.slots[7] = { itemId: "STARSPORE_MUSHROOM", qty: 1 };

test.each([
  ["a scratch", 145, 1],
  ["a bad wound", 20, 7],
])("after %s one is offered the food that fits", (_, hp, slot) => {
  expect(mealFor(bag, { hp, maxHp: 155 })).toBe(slot);
});

test("the key of a quick slot takes food in hand first, and then eats it", () => {
  expect(isEatenByKey(bag, 1)).toBe(false);
  expect(isEatenByKey({ ...bag, selectedHotbar: 1 }, 1)).toBe(true);
  // Slot 0 is selected from the start, but holds the mallet.
  expect(isEatenByKey(bag, 0)).toBe(false);
});
