/*
 * Checks the bag rules through their public functions: cleaning raw input, weight, adding, moving,
 * splitting, equipping, sorting, dropping, eating, speeds and resource counts. Bags come from the
 * fixture builders, and most results are compared as slot index to "quantity item" text. In the
 * tables, `outcome` lets one column hold either the expected slots or the expected refusal.
 */
import type { Inventory } from "@brindova/content/items/types";
import { expect, test } from "vitest";
import { addItemWithinCarryCapacity } from "./add";
import { dropBagItem, moveBagItem, sortBackpack, splitBagStack } from "./bag";
import { consumeBagItem } from "./consume";
import {
  carriedItemSummary,
  grantGatheredMaterials,
  legacyResourceCounts,
  setLegacyResourceCounts,
} from "./counts";
import { toggleEquip } from "./equip";
import { bagOf, filled, held, inBag, stored, worn } from "./fixtures";
import { createEmptyBag, normalizeBag } from "./normalize";
import { backpackSlotCount, usableBagSlots } from "./slots";
import { bagBuildSpeed, gatherDurationMs } from "./speeds";
import { bagCarryWeight, carryCapacityWithPack, itemStackCarryWeight } from "./weight";

/** What a refused rule says, or what the bag's slots hold. */
const outcome = (result: { ok: true; inventory: Inventory } | { ok: false; error: string }) =>
  result.ok ? held(result.inventory.slots) : result.error;

test("a bag from outside keeps only what can exist", () => {
  expect(normalizeBag(null)).toEqual(createEmptyBag());
  const raw = {
    slots: [
      { itemId: "VUROZORE", qty: 250 },
      { itemId: "constructor", qty: 1 },
      { itemId: "BRICK", qty: -1 },
      ...Array(60).fill({ itemId: "BRICK", qty: 1.9 }),
    ],
    equipment: { offhand: { itemId: "STONE_CHISEL", qty: 1 }, mainhand: { itemId: "IRON_AXE", qty: 3 } },
    selectedHotbar: 9,
    vigorUntil: 12.7,
    vigorSpeed: Number.POSITIVE_INFINITY,
  };
  // The 250 wood are cut to 100. The unknown id and the negative quantity leave slots 1 and 2
  // empty. The 60 bricks start at slot 3 but end at 47, since a bag has 48 slots, and 1.9 becomes
  // 1.
  const bag = normalizeBag(raw);
  expect(held(bag.slots)).toEqual({ 0: "100 VUROZORE", ...heldBricks(3, 47) });
  // The chisel does not belong in the off hand and goes, while the axe stays with its quantity cut
  // from 3 to 1.
  expect(bag.equipment).toEqual({ mainhand: { itemId: "IRON_AXE", qty: 1 }, offhand: null, pack: null });
  // The hotbar index is held between 0 and 5 and the end time is rounded down. An infinite speed
  // is removed altogether, so the key itself must be absent.
  expect([bag.selectedHotbar, bag.vigorUntil, "vigorSpeed" in bag]).toEqual([5, 12, false]);
  expect(normalizeBag({ selectedHotbar: -2 }).selectedHotbar).toBe(0);
});

/**
 * Declared below the test that uses it, which works because vitest runs test bodies after the file
 * has been evaluated.
 */
const heldBricks = (from: number, to: number) => held(bagOf(filled(from, to, "BRICK")).slots);

test.each([
  ["100 wood", "VUROZORE", 100, false, 10],
  ["5 wood", "VUROZORE", 5, false, 1],
  ["a full quiver", "COAST_ARROW", 30, false, 1],
  ["a pick in the bag", "SEASTEEL_PICK", 1, false, 4],
  ["a pick in the hand", "SEASTEEL_PICK", 1, true, 2],
  ["a worn satchel", "ROPE_SATCHEL", 1, true, 0],
  ["two of what nobody knows", "constructor", 2, false, 2],
  ["any amount of reed", "COASTAL_FIBER", 100, false, 0],
])("%s weighs its due", (_, itemId, qty, equipped, weight) => {
  // Weight is rounded up for a stack: 100 wood weigh 10, yet 5 still weigh 1. A pick weighs half
  // as much in the hand, a worn satchel nothing, and an unknown id 1 for each unit.
  expect(itemStackCarryWeight(itemId, qty, equipped)).toBe(weight);
});

// The first number is larger by 6 in each row, which is the hotbar.
test.each([
  [undefined, 24, 18],
  ["DRIFTWOOD_POUCH", 30, 24],
  ["CLIFFWEAVE_PACK", 48, 42],
] as const)("wearing %s, %d slots can be used", (pack, slots, backpack) => {
  // Without a pack this passes undefined, so bagOf falls back to wearing nothing.
  const bag = bagOf({}, pack && { pack });
  expect([usableBagSlots(bag), backpackSlotCount(bag)]).toEqual([slots, backpack]);
});

test("only a pack adds to the carry capacity", () => {
  // The pack adds 40 to the base of 36; the lantern in the off hand adds nothing.
  const bag = bagOf({}, { pack: "SEAFARER_PACK", offhand: "WAYFARER_LANTERN" });
  expect(carryCapacityWithPack(36, bag)).toBe(76);
});

// biome-ignore format: a case a line
test.each([
  ["inside the rounding of its stack for free", 25, 3, { 6: "10 VUROZORE", 7: "1 FRAME" }, 20],
  ["as far as the weight allows", 25, 4, { 6: "20 VUROZORE", 7: "1 FRAME" }, 10],
  ["nowhere with a capacity of 0 once its stack is full", 6, 0, { 6: "10 VUROZORE", 7: "1 FRAME" }, 1],
  ["into new slots from the first on", 150, undefined, { 0: "55 VUROZORE", 6: "100 VUROZORE", 7: "1 FRAME" }, 0],
])("wood goes %s", (_, qty, capacity, slots, remainder) => {
  const bag = bagOf({ 6: ["VUROZORE", 5], 7: ["FRAME", 1] });
  // The 5 wood weigh 1 and the frame 2. Wood can therefore grow to 10 without adding weight, which
  // is why a capacity of 3 still lets 5 in and leaves 20 of 25.
  expect(bagCarryWeight(bag)).toBe(3);
  const added = addItemWithinCarryCapacity(bag, "VUROZORE", qty, capacity);
  // With a capacity of 4 the stack reaches 20, weighing 2 beside the frame's 2. Without a
  // capacity, 95 top up slot 6 and the other 55 go to slot 0, the first empty one.
  expect(held(added.inventory.slots)).toEqual(slots);
  expect([added.added, added.remainder]).toEqual([qty - remainder, remainder]);
  // The bag passed in must stay as it was.
  expect(held(bag.slots)).toEqual({ 6: "5 VUROZORE", 7: "1 FRAME" });
});

test("a new stack takes no more than the capacity, and weightless goods ignore it", () => {
  // At a weight of 10 for 100 wood, a capacity of 20 is used up by 200, so 50 of the 250 stay out.
  const { added, inventory } = addItemWithinCarryCapacity(createEmptyBag(), "VUROZORE", 250, 20);
  expect([added, held(inventory.slots)]).toEqual([200, { 0: "100 VUROZORE", 1: "100 VUROZORE" }]);
  // The bag is at its weight limit and the capacity is 0, but reed weighs nothing and all 5 go in.
  expect(addItemWithinCarryCapacity(inventory, "COASTAL_FIBER", 5, 0).added).toBe(5);
  expect(addItemWithinCarryCapacity(inventory, "constructor", 5)).toMatchObject({ added: 0, remainder: 5 });
});

/**
 * Slot 8 is full, so a move onto it must swap, while slot 7 has room for 30 and can merge.
 */
const wood = { 6: ["VUROZORE", 60], 7: ["VUROZORE", 70], 8: ["VUROZORE", 100] } as const;
const lantern = { 6: ["CAMP_LANTERN", 1] } as const;
/**
 * These 42 stacks cannot fit the 24 slots that remain without a pack.
 */
const rucksackFull = bagOf(filled(0, 41, "FRAME"), { pack: "SEAFARER_PACK" });

// biome-ignore format: a case a line
test.each([
  ["merges", bagOf(wood), inBag(6), inBag(7), { 6: "30 VUROZORE", 7: "100 VUROZORE", 8: "100 VUROZORE" }],
  ["swaps with a full stack", bagOf(wood), inBag(6), inBag(8), { 6: "100 VUROZORE", 7: "70 VUROZORE", 8: "60 VUROZORE" }],
  ["onto itself", bagOf(wood), inBag(9), inBag(9), { 6: "60 VUROZORE", 7: "70 VUROZORE", 8: "100 VUROZORE" }],
  ["beyond the pack", bagOf(wood), inBag(6), inBag(30), "Invalid inventory slot."],
  ["into the House", bagOf(wood), inBag(6), stored(0), "Invalid inventory slot."],
  ["from nothing", bagOf(wood), inBag(9), inBag(6), "Source slot is empty."],
  ["into the wrong hand", bagOf(lantern), inBag(6), worn("mainhand"), "Storm Lantern cannot be equipped in that slot."],
  ["for the wrong thing", bagOf(lantern, { mainhand: "STONE_HATCHET" }), worn("mainhand"), inBag(6), "Storm Lantern does not fit into that equipment slot."],
  ["of a full pack", bagOf({ ...filled(1, 41, "FRAME") }, { pack: "SEAFARER_PACK" }), worn("pack"), inBag(0), "Move or drop items from your extra bag slots before removing or downsizing this bag."],
])("a move %s", (_, bag, from, to, expected) => {
  // In the merge, 30 of the 60 fill slot 7 up to 100 and 30 stay behind. The move onto itself
  // starts from an empty slot and still succeeds, so that check comes before the one for an empty
  // source.
  expect(outcome(moveBagItem(bag, from, to))).toEqual(expected);
});

/**
 * The 99 bricks leave room for exactly one more, which separates a split that fits from one that
 * overfills.
 */
const seven = bagOf({ 3: ["BRICK", 7], 4: ["BRICK", 99], 5: ["TIMBER", 1] });

// biome-ignore format: a case a line
test.each([
  ["in half", seven, inBag(3), undefined, undefined, { 0: "3 BRICK", 3: "4 BRICK", 4: "99 BRICK", 5: "1 TIMBER" }],
  ["by more than it has", seven, inBag(3), inBag(9), 10, { 3: "1 BRICK", 4: "99 BRICK", 5: "1 TIMBER", 9: "6 BRICK" }],
  ["onto its like", seven, inBag(3), inBag(4), 1, { 3: "6 BRICK", 4: "100 BRICK", 5: "1 TIMBER" }],
  ["that is worn", seven, worn("mainhand"), undefined, undefined, "Only bag stacks can be split."],
  ["of one", seven, inBag(5), undefined, undefined, "Need at least 2 items in a stack to split."],
  ["in a full bag", bagOf(filled(0, 23, "BRICK", 2)), inBag(3), undefined, undefined, "No empty inventory slot available for splitting."],
  ["into a hand", seven, inBag(3), worn("mainhand"), undefined, "Choose an empty bag slot for the split stack."],
  ["onto itself", seven, inBag(3), inBag(3), undefined, "Choose a different slot to split into."],
  ["onto a stack that it would overfill", seven, inBag(3), inBag(4), 2, "Target slot is already occupied."],
])("splitting a stack %s", (_, bag, from, to, count, expected) => {
  // Half of 7 is 3, sent to the first empty slot when no target is named. Asking for 10 moves only
  // 6, because one brick must stay in the source.
  expect(outcome(splitBagStack(bag, from, to, count))).toEqual(expected);
});

// biome-ignore format: a case a line
test.each([
  ["no such slot", bagOf({}), inBag(24), "Invalid slot."],
  ["nothing there", bagOf({}), worn("pack"), "That slot is empty."],
  ["what is not worn", bagOf(wood), inBag(6), "Vurozore cannot be equipped."],
  ["a pack too full to take off", rucksackFull, worn("pack"), "Move or drop items from your extra bag slots before unequipping this bag."],
  ["a tool with a full bag", bagOf(filled(0, 23, "FRAME"), { mainhand: "IRON_AXE" }), worn("mainhand"), "Free up a backpack or hotbar slot before unequipping."],
  ["a smaller pack", bagOf({ ...filled(0, 41, "FRAME"), 5: ["ROPE_SATCHEL", 1] }, { pack: "SEAFARER_PACK" }), inBag(5), "Move or drop items from your extra bag slots before swapping to a smaller bag."],
])("equipping refuses %s", (_, bag, ref, error) => {
  // Slot 24 is the first one out of reach without a pack, as counting starts at 0. The tool with a
  // full bag fails for want of a free slot, the two pack cases because 24 or more goods exceed the
  // smaller size.
  expect(toggleEquip(bag, ref)).toEqual({ ok: false, error });
});

test("a smaller pack takes the place of a larger one, and the goods beyond it move down", () => {
  const bag = bagOf(
    { 0: ["ROPE_SATCHEL", 1], 36: ["BRICK", 9], 41: ["TIMBER", 2] },
    { pack: "SEAFARER_PACK" },
  );
  const swapped = toggleEquip(bag, inBag(0));
  expect(swapped).toMatchObject({ action: "equipped", itemName: "Woven Satchel" });
  // The old pack lands in slot 0, where the satchel lay. Slots 36 and 41 are beyond the satchel's
  // size, so their goods move to the first free slots, 1 and 2.
  expect(outcome(swapped)).toEqual({ 0: "1 SEAFARER_PACK", 1: "9 BRICK", 2: "2 TIMBER" });
  // Without any pack, slot 29 is out of reach. The brick moves down first and the pouch then takes
  // the next free slot.
  const bare = toggleEquip(bagOf({ 29: ["BRICK", 9] }, { pack: "DRIFTWOOD_POUCH" }), worn("pack"));
  expect(outcome(bare)).toEqual({ 0: "9 BRICK", 1: "1 DRIFTWOOD_POUCH" });
});

test("sorting joins stacks by kind, rarity and name, and leaves the hotbar alone", () => {
  const bag = bagOf({
    5: ["VUROZORE", 5],
    6: ["SCROLL_SKILL_SEA_LEGS", 1],
    7: ["VUROZORE", 60],
    9: ["SEASALT_RATION", 1],
    10: ["VUROZORE", 70],
    11: ["CAMP_LANTERN", 1],
    12: ["STONE_HATCHET", 1],
    13: ["IRON_AXE", 1],
    14: ["BRICK", 1],
  });
  // Object.values gives integer keys in rising order, so this list reads from the lowest slot to
  // the highest. The 60 and 70 wood join to 130 and are parted into 100 and 30, while the 5 in the
  // hotbar stay apart.
  expect(Object.values(held(sortBackpack(bag).slots))).toEqual([
    "5 VUROZORE",
    "1 IRON_AXE",
    "1 STONE_HATCHET",
    "1 CAMP_LANTERN",
    "1 SEASALT_RATION",
    "1 BRICK",
    "100 VUROZORE",
    "30 VUROZORE",
    "1 SCROLL_SKILL_SEA_LEGS",
  ]);
});

test("dropping takes out what there is, and keeps a pack that is still needed", () => {
  const bag = bagOf({ 0: ["BRICK", 2] });
  // Asking for 3 of 2 drops both and leaves an empty bag.
  expect(dropBagItem(bag, inBag(0), 3)).toMatchObject({
    itemId: "BRICK",
    qty: 2,
    inventory: createEmptyBag(),
  });
  // A count of 0 still drops one.
  expect(dropBagItem(bag, inBag(0), 0)).toMatchObject({ qty: 1 });
  expect(outcome(dropBagItem(bag, inBag(1), 1))).toBe("Nothing in that slot to drop.");
  expect(outcome(dropBagItem(rucksackFull, worn("pack"), 1))).toBe(
    "Move or drop items from your extra bag slots before dropping this bag.",
  );
});

test("a meal starts Sea Vigor, and the next one extends it at the better speed", () => {
  const bag = bagOf({ 0: ["SEASALT_RATION", 2], 40: ["MOONCAP_MUSHROOM", 1], 1: ["IRON_AXE", 1] });
  const first = consumeBagItem(bag, inBag(0), 1000);
  // Stops the test with the refusal's text, and also narrows the type so that `first.inventory`
  // can be read.
  if (!first.ok) throw new Error(first.error);
  expect(first).toMatchObject({
    itemId: "SEASALT_RATION",
    hpRestore: 35,
    staminaRestore: 45,
    message: "Ate Hardtack & Berries · +35 HP, +45 Stamina & 45s Sea Vigor.",
    inventory: { vigorUntil: 46_000, vigorSpeed: 1.12 },
  });
  // Slot 40 is beyond a bag without a pack, yet its food can be eaten. The boost still runs until
  // 46,000, so 90 seconds more make 136,000, at the better speed of 1.25.
  const second = consumeBagItem(first.inventory, inBag(40), 11_000);
  expect(second).toMatchObject({ inventory: { vigorUntil: 136_000, vigorSpeed: 1.25 } });
  if (!second.ok) throw new Error(second.error);
  // By 200,000 the boost is over, so a new one of 45 seconds starts from now and the speed falls
  // back to 1.12.
  const later = consumeBagItem(second.inventory, inBag(0), 200_000);
  expect(later).toMatchObject({ inventory: { vigorUntil: 245_000, vigorSpeed: 1.12 } });
  expect(outcome(consumeBagItem(bag, inBag(1), 0))).toBe("Salt-Iron Axe cannot be consumed.");
  // Slots run from 0 to 47, so 48 is not a slot in any bag.
  expect(outcome(consumeBagItem(bag, inBag(48), 0))).toBe("Invalid slot.");
});

test.each([
  ["with bare hands", bagOf({}), "Vurozore", 1, 1350],
  ["with a hatchet in hand", bagOf({}, { mainhand: "STONE_HATCHET" }), "Vurozore", 1, 875],
  ["with a hatchet in the bag", bagOf({ 20: ["STONE_HATCHET", 1] }), "Vurozore", 1, 1000],
  ["with a hatchet, stone", bagOf({}, { mainhand: "STONE_HATCHET" }), "Shorestone", 1, 1450],
  ["at no speed at all", bagOf({}), "Vurozore", 0, 2700],
  ["however fast", bagOf({}), "Vurozore", 99, 450],
  ["of what nobody knows", bagOf({}), "constructor", 1, 1200],
])("gathering %s takes its time", (_, bag, resource, rate, ms) => {
  // A hatchet helps more in the hand than in the bag. The rate is bounded both ways: 0 doubles the
  // 1350 of bare hands to 2700, and 99 cuts it to a third, 450.
  expect(gatherDurationMs(resource, bag, rate, 0)).toBe(ms);
});

test("a mallet in hand and a good meal speed building up", () => {
  const bag = bagOf({}, { mainhand: "BUILD_MALLET" });
  // The second bag has a boost that ends at 1, just after the time 0 asked for, and no speed of
  // its own. The plain meal speed applies: 1.35 × 1.12 = 1.512.
  expect([bagBuildSpeed(bag, 0), bagBuildSpeed({ ...bag, vigorUntil: 1 }, 0)]).toEqual([1.35, 1.512]);
});

test("resource counts are read from the bag and set in it", () => {
  const bag = bagOf({
    3: ["VUROZORE", 20],
    9: ["VUROZORE", 20],
    10: ["SHORESTONE", 5],
    11: ["COASTAL_FIBER", 50],
  });
  expect(legacyResourceCounts(bag)).toEqual({ Vurozore: 40, Shorestone: 5, Vudadorov: 0 });
  // Wood falls from 40 to 30, taken from slot 9, the later stack. Shorestone is not named and so
  // goes to 0, while the reed is no such resource and stays.
  const fewer = setLegacyResourceCounts(bag, { Vurozore: 30 });
  expect(held(fewer.slots)).toEqual({ 3: "20 VUROZORE", 9: "10 VUROZORE", 11: "50 COASTAL_FIBER" });
  // Wood needs 100 more: 80 fill slot 3 and 20 go to slot 9. toMatchObject lets the reed stack go
  // unmentioned.
  expect(held(setLegacyResourceCounts(fewer, { Vurozore: 130, Vudadorov: 1 }).slots)).toMatchObject({
    0: "1 VUDADOROV",
    3: "100 VUROZORE",
    9: "30 VUROZORE",
  });
  // Two stacks of the same item become one entry, 100 + 50 = 150. The expected list leaves out the
  // wood, which is not among the carried item ids.
  expect(
    carriedItemSummary(bagOf({ 0: ["COASTAL_FIBER", 100], 1: ["COASTAL_FIBER", 50], 2: ["VUROZORE", 1] })),
  ).toEqual([{ itemId: "COASTAL_FIBER", qty: 150 }]);
});

test("a find is parted between the bag and the ground, one resource after the other", () => {
  // The 15 wood weigh 2 of the 3 allowed. The weight of 1 that is left holds 10 stone, so 5 go to
  // the ground.
  expect(grantGatheredMaterials(createEmptyBag(), { Vurozore: 15, Shorestone: 15 }, 3)).toEqual({
    toPack: { Vurozore: 15, Shorestone: 10, Vudadorov: 0 },
    toGround: { Vurozore: 0, Shorestone: 5, Vudadorov: 0 },
  });
});
