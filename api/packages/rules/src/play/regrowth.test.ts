/*
 * Pins down how capacity, regrowth stages, harvesting and wait texts come out of a record and a
 * clock value. `felled` empties a node at time 0, so the time handed to each call is also the time
 * since it was emptied.
 */
import { hashCell } from "@brindova/content/world-geography/hash";
import { describe, expect, test } from "vitest";
import { formatRegrowWait, harvestResourceNode, nodeMaxHarvests, resourceNodeState } from "./regrowth";

const MINUTE = 60_000;
const node = (resource: string) => ({ id: "n", x: 10.4, y: 20, resource, amount: 1 });
const felled = (resource: string, maxHarvests: number) => ({
  _id: "n",
  resource,
  maxHarvests,
  remaining: 0,
  felledAt: 0,
  lastHarvestAt: 0,
});

describe("what grows back", () => {
  test("a place always holds as much as it always held", () => {
    // 10.4 rounds to 10 before hashing, and 12 to 16 inclusive gives five outcomes, hence the
    // modulo 5.
    expect(nodeMaxHarvests(node("Vurozore"))).toBe(12 + (hashCell(10, 20, 97) % 5));
    expect(nodeMaxHarvests(node("Shorestone"))).toBe(200);
  });

  test.each([
    [
      "Vurozore",
      12,
      3 * MINUTE,
      { stage: "stump", regrowPercent: 20, harvestable: false, nextRegenAt: 225_000 },
    ],
    ["Vurozore", 12, 5 * MINUTE, { stage: "sapling", harvestable: false }],
    ["Vurozore", 12, 9 * MINUTE, { stage: "young", harvestable: true, remaining: 6 }],
    ["Vurozore", 12, 15 * MINUTE, { stage: "mature", remaining: 12, fullyRestored: true, nextRegenAt: null }],
    ["CoastalFiber", 8, 3 * MINUTE, { stage: "depleted", harvestable: false }],
    ["Shorestone", 200, MINUTE, { stage: "depleted", remaining: 0 }],
    ["Shorestone", 200, 3.5 * MINUTE, { stage: "worn", remaining: 62 }],
  ])("%s with %d harvests, %d ms after it was emptied", (resource, most, elapsed, expected) => {
    expect(resourceNodeState(node(resource), felled(resource, most), elapsed)).toMatchObject(expected);
  });

  test("each harvest takes one, and the last one fells", () => {
    // The 62 units present at 3.5 minutes become 61. The new record is no longer felled, so the
    // stage moves from worn to mature.
    const first = harvestResourceNode(node("Shorestone"), felled("Shorestone", 200), 3.5 * MINUTE);
    expect(first).toMatchObject({ ok: true, state: { stage: "mature", remaining: 61 }, felledNow: false });
    const last = { ...felled("Vudadorov", 6), remaining: 1, felledAt: null };
    expect(harvestResourceNode(node("Vudadorov"), last, 1000)).toMatchObject({ ok: true, felledNow: true });
    // The stump span ends at 150,000 ms. From 1,000 ms that leaves 149 seconds, which rounds up to
    // 3 minutes.
    expect(harvestResourceNode(node("Vudadorov"), felled("Vudadorov", 6), 1000)).toMatchObject({
      ok: false,
      reason: "Sea-glass bed replenishing with the tide (0%) — shards return in 3m.",
    });
  });

  test("waits are told in seconds and then in minutes", () => {
    // 59,001 ms rounds up to 60 seconds and so crosses into minutes.
    expect([500, 59_000, 59_001, 61_000].map(formatRegrowWait)).toEqual(["1s", "59s", "1m", "2m"]);
  });
});
