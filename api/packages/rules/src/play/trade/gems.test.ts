/*
 * Checks gem settings from bench to hand and back, with the bag's slots as the main evidence. Most
 * tests start from `owner`, set a ruby in a spyglass, and feed each outcome through `after` to get
 * the maker for the next step. They cover the return of materials, bound goods, refusals, and a
 * worn setting that must not turn into a loose spyglass.
 */
import { expect, test } from "vitest";
import { bagOf, filled, held, inBag, worn } from "../../inventory/fixtures";
import { equipItem } from "../bag";
import { atLevel, did, maker, whyNot } from "../fixtures";
import { dropItem } from "../ground";
import { refitGem, setGem, unsetGem } from "./gems";
import { listGoods } from "./listings";
import type { GemLook, Maker, MakerOutcome } from "./maker";
import { keepWornPieces, wearPiece } from "./pieces";

const RUBY: GemLook = { finish: "RUBY", cut: "compass", motif: "tide" };
/**
 * The id "s" becomes the setting's id, which is why later calls ask for "s".
 */
const AT_BENCH = { id: "s", stationId: "b", now: 5 };

/**
 * A shallow merge: a field in the changes replaces the maker's whole field.
 */
const after = (before: Maker, outcome: MakerOutcome): Maker => ({ ...before, ...did(outcome).changes });
const bound = (boundCounts: Record<string, number>) => ({
  stewardship: { ...maker().stewardship, boundCounts },
});
/**
 * Slots 0 and 1 empty when the ruby is set, which gives returned goods a predictable place to
 * land.
 */
const owner = maker({ bag: bagOf({ 0: ["SPYGLASS", 1], 1: ["RUBY", 1], 2: ["EMERALD", 2] }) });

test("a gem comes back whole, also when another took its place", () => {
  const set = after(owner, setGem(owner, "SPYGLASS", RUBY, AT_BENCH));
  expect(held(set.bag.slots)).toEqual({ 2: "2 EMERALD" });
  expect(set.gemSettings).toMatchObject([{ gemId: "RUBY", gemQty: 1, buyerBound: false, status: "mounted" }]);

  // Only the cut differs, so no gem is used and the bag stays as it was.
  const recut = after(set, refitGem(set, "s", { ...RUBY, cut: "bezel" }, 6));
  expect(held(recut.bag.slots)).toEqual({ 2: "2 EMERALD" });
  // One emerald of the two goes in, and the ruby comes back to the first empty slot, 0.
  const green = after(recut, refitGem(recut, "s", { ...RUBY, finish: "EMERALD" }, 7));
  expect(held(green.bag.slots)).toEqual({ 0: "1 RUBY", 2: "1 EMERALD" });

  // The spyglass takes slot 1, the next one free, and the emerald joins its stack in slot 2,
  // making 2 again.
  const plain = after(green, unsetGem(green, "s"));
  expect(held(plain.bag.slots)).toEqual({ 0: "1 RUBY", 1: "1 SPYGLASS", 2: "2 EMERALD" });
  expect(plain.gemSettings).toEqual([]);
});

test("what was bought stays bound, in a setting and out of it", () => {
  const buyer = { ...owner, ...bound({ RUBY: 1 }) };
  const set = after(buyer, setGem(buyer, "SPYGLASS", RUBY, AT_BENCH));
  expect(set.gemSettings).toMatchObject([{ baseBuyerBound: false, gemBuyerBound: true, buyerBound: true }]);
  // The mark has moved from the counts to the setting; it comes back to the counts when the gem
  // does.
  expect(set.stewardship.boundCounts).toEqual({});
  expect(after(set, unsetGem(set, "s")).stewardship.boundCounts).toEqual({ RUBY: 1 });
});

// biome-ignore format: a case a line
test.each<[string, Partial<Maker>, string]>([
  ["a beginner", atLevel(4), "Requires Lv 5 to set gems."],
  ["who has no gem", { bag: bagOf({ 0: ["SPYGLASS", 1] }) }, "Need 1× Ruby in your Backpack."],
  ["who has nothing to set it in", { bag: bagOf({ 0: ["RUBY", 1] }) }, "Need 1× Brass Spyglass in your Backpack."],
])("no setting for %s", (_, more, text) => {
  // Each case overrides only part of `owner`, so one requirement fails at a time.
  expect(whyNot(setGem({ ...owner, ...more }, "SPYGLASS", RUBY, AT_BENCH))).toBe(text);
});

test("neither on the market nor without room can a setting be taken apart", () => {
  const set = after(owner, setGem(owner, "SPYGLASS", RUBY, AT_BENCH));
  // The status is written directly, so these refusals are tested without going through a listing.
  const listed = { ...set, gemSettings: [{ ...set.gemSettings[0], status: "listed" as const }] };
  expect(whyNot(unsetGem(listed, "s"))).toMatch(/market/);
  expect(whyNot(refitGem(listed, "s", RUBY, 9))).toMatch(/market/);
  expect(whyNot(wearPiece(listed, "s", true))).toMatch(/market/);
  expect(whyNot(unsetGem({ ...set, bag: bagOf(filled(0, 23, "CAMP_LANTERN")) }, "s"))).toMatch(/^Make room/);
});

test("a worn setting is one thing, however it leaves the hand", () => {
  const set = after(owner, setGem(owner, "SPYGLASS", RUBY, AT_BENCH));
  const wearing = after(set, wearPiece(set, "s", true));
  expect([wearing.bag.equipment.offhand?.itemId, wearing.gemSettings[0].equipped]).toEqual([
    "SPYGLASS",
    true,
  ]);

  // The spyglass does not reappear in the bag: only the emeralds are there, and the setting is
  // merely marked as not worn.
  const takenOff = after(wearing, keepWornPieces(wearing, equipItem(wearing, worn("offhand"))));
  expect([held(takenOff.bag.slots), takenOff.gemSettings[0].equipped]).toEqual([{ 2: "2 EMERALD" }, false]);

  // Dropping gives an ordinary outcome; it is `keepWornPieces` that turns it into a refusal.
  // `listGoods` below refuses by itself.
  const dropped = dropItem(wearing, { from: worn("offhand"), qty: 1 });
  expect(whyNot(keepWornPieces(wearing, dropped))).toContain("one of its kind");
  const listed = listGoods(wearing, worn("offhand"), 1, { id: "l", unitPrice: 100, now: 1 });
  expect(whyNot(listed)).toContain("one of its kind");
  expect(held(after(wearing, unsetGem(wearing, "s")).bag.slots)).toMatchObject({
    0: "1 SPYGLASS",
    1: "1 RUBY",
  });

  // Equipping the lantern pushes the setting out of the hand. The bag ends up empty, since the
  // spyglass must not land there as a plain item.
  const withLantern = { ...wearing, bag: { ...wearing.bag, slots: bagOf({ 0: ["CAMP_LANTERN", 1] }).slots } };
  const swapped = after(withLantern, keepWornPieces(withLantern, equipItem(withLantern, inBag(0))));
  expect([held(swapped.bag.slots), swapped.bag.equipment.offhand?.itemId]).toEqual([{}, "CAMP_LANTERN"]);
});
