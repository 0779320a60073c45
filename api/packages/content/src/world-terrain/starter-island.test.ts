/*
 * Tests the hand-made starter island at known places: its limits, clearings, volcano, water and
 * trails. Most probes use legacy coordinates, which `atLegacy` scales to world units before
 * sampling.
 */
import { expect, test } from "vitest";
import { DRIFTLINE_ANCHOR, LEGACY_TO_WORLD_SCALE } from "../world-geography/units";
import { sampleStarterIsland, starterIslandHeight } from "./starter-island";
import { STARTER_CLEARINGS, STARTER_ISLAND_PLACES } from "./starter-island-features";

/**
 * A coast distance far from the shore, passed in directly so that the real coastline plays no
 * part.
 */
const inland = 100_000;
const atLegacy = (lx: number, ly: number, coastDist = inland) =>
  sampleStarterIsland(lx * LEGACY_TO_WORLD_SCALE, ly * LEGACY_TO_WORLD_SCALE, coastDist);

test("the island ends at the water and at its bounds", () => {
  expect(atLegacy(15_000_000, 34_600_000, 0)).toBeUndefined();
  // The western bound itself belongs to the island; one legacy unit further west does not.
  expect(atLegacy(5_799_999, 34_600_000)).toBeUndefined();
  expect(atLegacy(5_800_000, 34_600_000)).toBeDefined();
});

test("a village clearing is level and dry, also where a trail crosses it", () => {
  const [driftline] = STARTER_CLEARINGS;
  expect(driftline).toEqual({ x: DRIFTLINE_ANCHOR.x - 188, y: DRIFTLINE_ANCHOR.y + 343, radius: 1920 });
  for (const { x, y } of STARTER_CLEARINGS) {
    expect(sampleStarterIsland(x, y, inland)).toMatchObject({
      heightM: 2.4,
      riverFactor: 0,
      lavaFactor: 0,
      rockFactor: 0,
      inRoute: false,
    });
  }
});

test.each([
  [
    "the volcano's crater",
    16_200_000,
    31_800_000,
    { biomeOverride: "LAVA_FISSURE", lavaFactor: 1, snowFactor: 0 },
  ],
  ["the lake", 15_000_000, 34_600_000, { biomeOverride: "RIVER_WATER", riverFactor: 1 }],
  ["the falls", 15_650_000, 36_250_000, { biomeOverride: "RIVER_WATER", inWaterfall: true }],
  ["the trail", 18_800_000, 29_500_000, { inRoute: true }],
])("%s", (_, lx, ly, expected) => {
  // The coordinates repeat those in the feature tables, so moving a feature there means moving its
  // probe here.
  expect(atLegacy(lx, ly)).toMatchObject(expected);
});

test("rivers lower the lake that they start from", () => {
  // The lake's own surface is 46 m; the river beds take it down by about 5.7 m at its centre.
  expect(atLegacy(15_000_000, 34_600_000)?.heightM).toBeCloseTo(40.3, 1);
});

test("the trail round the island fords the lake river", () => {
  let wettest = 0;
  for (let lx = 13_700_000; lx < 14_000_000; lx += 10_000) {
    // Follows the straight trail stretch between two loop points: `lx` 13,700,000 gives an `ly` of
    // about 28,918,177.
    const ly = 29_050_000 - ((15_600_000 - lx) / (15_600_000 - 13_438_016)) * 150_000;
    wettest = Math.max(wettest, atLegacy(lx, ly)?.riverFactor ?? 0);
  }
  expect(wettest).toBe(0.36);
});

test("the height alone agrees with the whole sample, and places are in world units", () => {
  for (const { x, y } of STARTER_ISLAND_PLACES) {
    expect(starterIslandHeight(x, y, inland)).toBe(sampleStarterIsland(x, y, inland)?.heightM);
  }
  // The scale is 51/512, so legacy 23,300,000 becomes 2,320,898.4375; scaling twice or not at all
  // would fail here.
  expect(STARTER_ISLAND_PLACES[0]).toMatchObject({ x: 2_320_898.4375, y: 3_107_812.5 });
});
