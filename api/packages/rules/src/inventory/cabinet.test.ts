/*
 * Checks how goods pass between a player's bag and a house cabinet, and how a cabinet is sized,
 * sorted and split. Fixtures build both from slot numbers, and results are flattened to short text
 * such as "100 BRICK" per slot. The tables can thus state either the full contents of both sides
 * or the exact refusal in one row.
 */
import type { HouseCabinet, Inventory } from "@brindova/content/items/types";
import { expect, test } from "vitest";
import {
  cabinetUsedSlots,
  createCabinet,
  depositAllMaterials,
  depositMatchingItems,
  dropFromBagOrCabinet,
  moveBetweenBagAndCabinet,
  normalizeCabinet,
  sortCabinet,
  splitCabinetStack,
  transferStack,
} from "./cabinet";
import { bagOf, cabinetOf, filled, held, inBag, stored, worn } from "./fixtures";

/**
 * A refusal becomes its bare text and a success an object, so a row that expects one cannot pass
 * with the other.
 */
const outcome = (
  result: { ok: true; bag: Inventory; storage: HouseCabinet } | { ok: false; error: string },
) => (result.ok ? { bag: held(result.bag.slots), cabinet: held(result.storage.slots) } : result.error);

test("a cabinet has 36 to 108 slots", () => {
  // No size and 0 both give the minimum of 36, 50.7 is cut to 50, and 200 is held at 108.
  expect([undefined, 0, 50.7, 200].map((size) => createCabinet(size).slots.length)).toEqual([
    36, 36, 50, 108,
  ]);
  // A stack of 300 is cut to 100 and stays in slot 1, behind the empty one. Of 120 stacks only the
  // first 108 slots are kept.
  const brick = { itemId: "BRICK", qty: 300 };
  expect(held(normalizeCabinet({ slots: [null, brick] }).slots)).toEqual({ 1: "100 BRICK" });
  expect(cabinetUsedSlots(normalizeCabinet({ slots: Array(120).fill(brick) }))).toBe(108);
});

/** Weighs 28. */
const heavyBag = bagOf(filled(0, 13, "FRAME"));
/**
 * The 100 VUROZORE weigh 10, which is why moving them into the heavy bag gives 38. The
 * COASTAL_FIBER weighs nothing, so it goes even into a bag at its limit.
 */
const woodpile = cabinetOf({ 0: ["VUROZORE", 100], 1: ["COASTAL_FIBER", 9] });
/** Weighs 35, with a capacity of 70 thanks to the pack. */
const packedBag = bagOf({ ...filled(0, 15, "FRAME"), 16: ["FOOTING", 1] }, { pack: "SEAFARER_PACK" });
/**
 * Both refusals about a full pack begin alike and differ only in what the player was doing.
 */
const packAlone = "Move or drop items from your extra bag slots before";

// biome-ignore format: a case a line
test.each([
  ["with no such slot", heavyBag, woodpile, stored(36), inBag(20), 30, "Invalid slot reference."],
  ["from nothing", heavyBag, woodpile, stored(3), inBag(20), 30, "Source slot is empty."],
  ["into the wrong place", heavyBag, woodpile, stored(0), worn("pack"), 30, "Vurozore cannot be equipped in that slot."],
  ["for the wrong thing", bagOf({}, { mainhand: "IRON_AXE" }), woodpile, worn("mainhand"), stored(0), 30, "Vurozore does not fit in that equipment slot."],
  ["that is too heavy", heavyBag, woodpile, stored(0), inBag(20), 30, "Pack cannot carry that weight (38/30). Deposit items first."],
  ["that is too heavy for nobody", heavyBag, woodpile, stored(0), stored(1), 0, { bag: held(heavyBag.slots), cabinet: { 0: "9 COASTAL_FIBER", 1: "100 VUROZORE" } }],
  ["beyond the worn pack", bagOf({}), woodpile, stored(0), inBag(40), undefined, { bag: { 40: "100 VUROZORE" }, cabinet: { 1: "9 COASTAL_FIBER" } }],
  ["of the pack that carries it all", packedBag, woodpile, worn("pack"), stored(2), 70, "Pack cannot carry that weight (35/30). Deposit items first."],
  ["out of a bag that is too heavy", heavyBag, createCabinet(), inBag(0), stored(0), 10, { bag: held(bagOf(filled(1, 13, "FRAME")).slots), cabinet: { 0: "1 FRAME" } }],
  ["of a full pack", bagOf(filled(0, 41, "BRICK"), { pack: "SEAFARER_PACK" }), createCabinet(), worn("pack"), stored(0), 99, `${packAlone} removing or downsizing this bag.`],
])("a move %s", (_, bag, cabinet, from, to, capacity, expected) => {
  // The capacity matters only when the bag would carry more or lose its pack. A move within the
  // cabinet passes at 0, and taking a FRAME out passes at 10 though the bag still weighs 26.
  // Taking off the pack is measured against the 30 that remain without it, not the 70 given.
  expect(outcome(moveBetweenBagAndCabinet(bag, cabinet, from, to, capacity))).toEqual(expected);
});

/**
 * Each of the 36 stacks is one short of 100, so no slot is free for a new item, yet 36 more BRICK
 * can be stored.
 */
const fullCabinet = cabinetOf(filled(0, 35, "BRICK", 99));

// biome-ignore format: a case a line
test.each([
  ["with no such slot", heavyBag, woodpile, stored(108), undefined, "Invalid slot reference."],
  ["from a slot that the cabinet lacks", heavyBag, woodpile, stored(50), undefined, "That slot is empty."],
  ["of what still fits", heavyBag, woodpile, stored(0), 30, { bag: { ...held(heavyBag.slots), 14: "20 VUROZORE" }, cabinet: { 0: "80 VUROZORE", 1: "9 COASTAL_FIBER" } }],
  ["into a bag as heavy as can be", heavyBag, woodpile, stored(0), 28, "Pack is full (28/28)."],
  ["of weightless goods all the same", heavyBag, woodpile, stored(1), 28, { bag: { ...held(heavyBag.slots), 14: "9 COASTAL_FIBER" }, cabinet: { 0: "100 VUROZORE" } }],
  ["into a bag without a free slot", bagOf(filled(0, 23, "FRAME")), woodpile, stored(0), undefined, "Your Backpack and Hotbar have no open slot or carry room."],
  ["into a full cabinet", heavyBag, fullCabinet, inBag(0), undefined, "Your House Cabinet is full (36/36 slots)."],
  ["of the pack that carries it all", packedBag, woodpile, worn("pack"), 70, "Pack cannot carry that weight without this bag (35/30). Deposit items first."],
  ["of a full pack", bagOf(filled(0, 41, "BRICK"), { pack: "SEAFARER_PACK" }), woodpile, worn("pack"), 99, `${packAlone} storing this bag.`],
])("a quick move %s", (_, bag, cabinet, from, capacity, expected) => {
  // No count means as much of the stack as fits. With 28 of 30 carried, 2 are left, and at 10
  // VUROZORE to a unit of weight 20 of them go into slot 14, the first free one.
  expect(outcome(transferStack(bag, cabinet, from, undefined, capacity))).toEqual(expected);
});

test("a full cabinet still tops up its stacks, and a count is kept to", () => {
  const bag = bagOf({ 0: ["BRICK", 50] });
  // Only 36 of the 50 fit, one on each stack. A partial move still succeeds and reports the number
  // moved.
  expect(transferStack(bag, fullCabinet, inBag(0))).toMatchObject({ ok: true, moved: 36, itemName: "Brick" });
  expect(transferStack(bag, createCabinet(), inBag(0), 7)).toMatchObject({ ok: true, moved: 7 });
});

test("quick deposits take materials from the hotbar too, or only what the cabinet knows", () => {
  const bag = bagOf({
    0: ["SEED_SEA_OAT", 4],
    1: ["IRON_AXE", 1],
    2: ["FRAME", 1],
    30: ["VUROZORE", 7],
    7: ["CROP_SEA_OAT", 1],
  });
  // The 12 are 4 seeds, 1 FRAME and 7 VUROZORE. The tool and the crop stay behind in their slots.
  const all = depositAllMaterials(bag, createCabinet());
  expect([all.moved, held(all.bag.slots)]).toEqual([12, { 1: "1 IRON_AXE", 7: "1 CROP_SEA_OAT" }]);
  // Uses the same bag again, so the deposit above must leave its argument as it was. The stored
  // VUROZORE is already at 100, so the 7 start a new stack in slot 2.
  const known = depositMatchingItems(bag, woodpile);
  expect([known.moved, held(known.storage.slots)]).toEqual([
    7,
    { 0: "100 VUROZORE", 1: "9 COASTAL_FIBER", 2: "7 VUROZORE" },
  ]);
});

test.each([
  ["in half", cabinetOf({ 1: ["BRICK", 9] }), 1, { 0: "4 BRICK", 1: "5 BRICK" }],
  ["outside", createCabinet(), 36, "Invalid cabinet slot."],
  ["of one", cabinetOf({ 1: ["BRICK", 1] }), 1, "Need at least 2 items to split."],
  ["in a full cabinet", fullCabinet, 1, "No empty cabinet slot available."],
])("splitting a stored stack %s", (_, cabinet, index, expected) => {
  // Half of 9 is rounded down, so 4 go to the first free slot and 5 stay. Slot 36 is the first one
  // past a cabinet of the smallest size.
  const result = splitCabinetStack(cabinet, index);
  expect(result.ok ? held(result.storage.slots) : result.error).toEqual(expected);
});

test("sorting packs a cabinet from its first slot and keeps its size", () => {
  // The two stacks of 60 make 120, which becomes a full 100 and a rest of 20.
  const { slots } = sortCabinet(cabinetOf({ 70: ["BRICK", 60], 50: ["IRON_AXE", 1], 2: ["BRICK", 60] }, 72));
  expect([slots.length, held(slots)]).toEqual([72, { 0: "1 IRON_AXE", 1: "100 BRICK", 2: "20 BRICK" }]);
});

test("goods are taken out of any slot in the House", () => {
  // A count of 0 still takes one.
  expect(dropFromBagOrCabinet(heavyBag, woodpile, stored(0), 0)).toMatchObject({
    itemId: "VUROZORE",
    qty: 1,
  });
  // Asking for 9 of a single FRAME takes the one that is there.
  expect(dropFromBagOrCabinet(heavyBag, woodpile, inBag(0), 9)).toMatchObject({ itemId: "FRAME", qty: 1 });
  // Slot 50 lies outside this cabinet of 36, while slot 5 exists and is empty, so the two refusals
  // differ.
  expect(outcome(dropFromBagOrCabinet(heavyBag, woodpile, stored(50), 1))).toBe("Invalid slot reference.");
  expect(outcome(dropFromBagOrCabinet(heavyBag, woodpile, stored(5), 1))).toBe("Nothing in that slot.");
});
