/*
 * Checks home projects against the actual recipe tables, without mocks, so the expected texts
 * carry recipe numbers and a changed recipe can break them. A slot resolves to a recipe, the
 * recipe's inputs go to the expansion, and a stock callback decides what is still missing.
 * Ingredient lists are flattened to text first, which makes their order part of what is checked.
 */
import { expect, test } from "vitest";
import { applyFrameVariant, joineryKitRecipe } from "../crafting/joinery";
import { CRAFT_RECIPES, craftRecipe } from "../recipes/lookup";
import type { Ingredient } from "../recipes/types";
import { expandProjectMaterials } from "./expand";
import {
  PROJECT_SLOT_IDS,
  type ProjectSlotId,
  projectSlotInputs,
  resolveProjectSlot,
  slotRotation,
} from "./slots";

const amounts = (ingredients: readonly Ingredient[]) =>
  ingredients.map(({ itemId, qty }) => `${itemId} ${qty}`).join(", ");

test("a frame takes more binding when it is bowed, and clay when it is painted", () => {
  const frame = craftRecipe("craft-frame")!;
  const variant = (...[configuration]: [Parameters<typeof applyFrameVariant>[1]]) => {
    const { name, inputs } = applyFrameVariant(frame, configuration);
    return `${name}: ${amounts(inputs)}`;
  };
  // Identity, not equality: a straight, unpainted frame must give back the very recipe object that
  // went in.
  expect(applyFrameVariant(frame, { shape: "straight" })).toBe(frame);
  expect(variant({ shape: "bowed" })).toBe("Bowed Frame: TIMBER 2, REEDBINDING 2");
  expect(variant({ shape: "straight", finish: "moss" })).toBe(
    "Painted Frame: TIMBER 2, REEDBINDING 1, SEACLAY 1",
  );
  expect(variant({ shape: "bowed", finish: "moss" })).toBe(
    "Painted Bowed Frame: TIMBER 2, REEDBINDING 2, SEACLAY 1",
  );
  expect([joineryKitRecipe("craft-frame"), joineryKitRecipe("upgrade-joinery-kit")?.name]).toEqual([
    undefined,
    "Fine Joinery Kit",
  ]);
});

test("every slot has a recipe, and only frames are painted", () => {
  // 19 is 3 Chart House slots, 9 hall slots and 7 court slots; adding a slot means raising it.
  expect(PROJECT_SLOT_IDS.map((id) => resolveProjectSlot(id).recipe.outputQty)).toEqual(Array(19).fill(1));
  expect(resolveProjectSlot("frame-2", "ochre")).toMatchObject({
    recipe: { name: "Painted Frame" },
    variant: "straight",
  });
  expect(resolveProjectSlot("binding-1")).not.toHaveProperty("variant");
  expect(() => resolveProjectSlot("footing-1", "ochre")).toThrow(
    "The project recipe and blueprint disagree.",
  );
  // The sum wraps at a full turn: 180 + 270 = 450 gives 90, and 180 + 180 = 360 gives 0.
  expect([slotRotation("frame-4", { rotation: 180 }), slotRotation("lens", { rotation: 180 })]).toEqual([
    90, 0,
  ]);
});

// In the last row one of two TIMBER is in stock, so only the other is refined, from 2 VUROZORE;
// the spare REEDBINDING offsets nothing else.
test.each<[ProjectSlotId, Record<string, number>, string]>([
  ["frame-1", {}, "VUROZORE 4, REEDFIBER 3"],
  ["footing-1", { SHORESTONE: 3 }, "SEACLAY 4, SHORESTONE 1"],
  ["lens", {}, "VUDADOROV 4, SHORESTONE 2, VUROZORE 2"],
  ["frame-1", { TIMBER: 1, REEDBINDING: 5 }, "VUROZORE 2"],
])("%s with %j in stock still needs %s", (slot, stock, missing) => {
  expect(amounts(expandProjectMaterials(projectSlotInputs(slot), (itemId) => stock[itemId] ?? 0))).toBe(
    missing,
  );
});

test("stock is counted once, and what is needed as it is comes before what is refined", () => {
  // The 3 REEDFIBER must serve both the 2 asked for directly and the 3 that a REEDBINDING takes,
  // so 5 - 3 = 2 are missing.
  const stock: Record<string, number> = { REEDFIBER: 3, FRAME: 1 };
  const needed = [
    { itemId: "REEDBINDING", qty: 1 },
    { itemId: "FRAME", qty: 1 },
    { itemId: "REEDFIBER", qty: 2 },
    { itemId: "FRAME", qty: 1 },
  ];
  expect(amounts(expandProjectMaterials(needed, (itemId) => stock[itemId] ?? 0))).toBe(
    "REEDFIBER 2, FRAME 1",
  );
});

test("no recipe leads back to itself", () => {
  for (const { outputItemId } of CRAFT_RECIPES) {
    // With nothing in stock no step is covered early, so each chain is followed as far as it goes.
    expect(() => expandProjectMaterials([{ itemId: outputItemId, qty: 1 }], () => 0)).not.toThrow();
  }
});
