/*
 * Checks how landforms change the height at a point, and how the chunk index and the cache find
 * them. The first tests build a few landforms around one spot and pass in a ground height of 10 m,
 * so that the expected heights can be worked out by hand. The later tests run on the world's own
 * table, where some checks compare identity and not only content.
 */
import { expect, test } from "vitest";
import { DRIFTLINE_ANCHOR } from "../world-geography/units";
import { terrainChunkKey, terrainChunkOf } from "./chunks";
import { landformBounds } from "./landform-bounds";
import { LANDFORM_CHUNK_INDEX, LandformChunkCache } from "./landform-cache";
import { at, landformsAround } from "./landform-kinds";
import { LANDFORMS } from "./landform-table";
import { applyLandforms } from "./landforms";

const here = { x: 100_000, y: 100_000 };
const made = landformsAround("coastal-meadow", here);
/**
 * Full effect to 48 m, then a slope of 40 m that ends at 88 m.
 */
const terrace = made.terrace("flat", at(0, 0), { targetHeightM: 4, flatRadiusM: 48, blendRadiusM: 88 });
/**
 * Both ridges have the same line and width and differ in their peaks, 20 m and 30 m, so only the
 * lift can decide between them.
 */
const lowRidge = made.ridge("low", 300, [
  [-50, 0, 20, 100],
  [50, 0, 20, 100],
]);
const highRidge = made.ridge("high", 300, [
  [-50, 0, 30, 100],
  [50, 0, 30, 100],
]);
const pond = made.basin("pond", at(0, 0), { surfaceM: 3, maxDepthM: 2, radiusM: 20, bankBlendM: 10 });

/**
 * The last argument replaces the coast's own height with 10, so the coast distance decides here
 * which landforms act, not how high the ground starts.
 */
const groundAt = (
  eastM: number,
  coastDist: number,
  ...landforms: Parameters<typeof applyLandforms>[5][number][]
) => applyLandforms(here.x + eastM * 16, here.y, coastDist, 0.1, 0, landforms, 10);

// At 68 m the point is 20 m into the 40 m slope, so its weight is 0.5 and the height is 10 + (4 -
// 10) * 0.5 = 7.
test.each([
  ["flat ground", 48, 4, true],
  ["half of the slope", 68, 7, false],
  ["its edge", 88, 10, false],
])("a terrace levels %s", (_, eastM, heightM, inTerrace) => {
  expect(groundAt(eastM, 1000, terrace)).toMatchObject({ heightM, inTerrace });
});

test("only the ridge with the larger lift raises a point, and only well inland", () => {
  // The lifts are 10 m and 20 m. Adding them up would give 40.
  expect(groundAt(0, 1000, lowRidge, highRidge)).toMatchObject({ heightM: 30, landformId: "high" });
  // A coast distance of 300 equals the ridges' minimum, where their fade is still 0.
  expect(groundAt(0, 300, lowRidge, highRidge)).toMatchObject({ heightM: 10, landformId: null });
  expect(groundAt(0, 0, terrace)).toMatchObject({ heightM: 10, landformId: null });
});

test("water cuts into open ground, and never into a terrace", () => {
  expect(groundAt(0, 1000, pond)).toMatchObject({ heightM: 1, landformId: "pond" });
  // At the terrace's centre its weight is 1, which leaves the pond a weight of 0.
  expect(groundAt(0, 1000, pond, terrace)).toMatchObject({ heightM: 4, landformId: "flat" });
});

test("the landforms of the world are indexed by chunk", () => {
  expect(new Set(LANDFORMS.map(({ id }) => id)).size).toBe(LANDFORMS.length);
  for (const landform of LANDFORMS) {
    const { minX, maxX, minY, maxY } = landformBounds(landform);
    const { cx, cy } = terrainChunkOf((minX + maxX) / 2, (minY + maxY) / 2);
    // The id is passed as the message, so a failure names the landform that its chunk lacks.
    expect(LANDFORM_CHUNK_INDEX.get(terrainChunkKey(cx, cy)), landform.id).toContain(landform);
  }
  const { cx, cy } = terrainChunkOf(DRIFTLINE_ANCHOR.x, DRIFTLINE_ANCHOR.y);
  // Pins the key's format and the chunk numbering together.
  expect(terrainChunkKey(cx, cy)).toBe("v1:585:756");
});

test("the cache keeps the chunks asked for last", () => {
  const cache = new LandformChunkCache(1);
  const { x, y } = DRIFTLINE_ANCHOR;
  const first = cache.profilesAt(x, y);
  expect(cache.profilesAt(x, y)).toBe(first);
  expect(cache.profilesAt(0, 0)).toEqual([]);
  cache.profilesAt(x, y + 4096);
  // There were four lookups, but hits and misses add up to three: one lookup is in neither count.
  expect(cache.stats()).toMatchObject({
    residentChunks: 1,
    hits: 1,
    misses: 2,
    coarseFallbacks: 1,
    evictions: 1,
  });
  // The chunk had been evicted, as the third miss shows, yet the very same array comes back.
  expect(cache.profilesAt(x, y)).toBe(first);
  expect(cache.stats()).toMatchObject({ hits: 1, misses: 3, evictions: 2 });
  cache.reset();
  expect(cache.stats()).toMatchObject({ residentChunks: 0, residentBytes: 0, misses: 0 });
});

test("a box finds its landforms, and one of more than 256 chunks takes them all", () => {
  const cache = new LandformChunkCache();
  const { x, y } = DRIFTLINE_ANCHOR;
  const near = cache.profilesInBounds(x - 8192, y - 8192, 16_384);
  expect(near.every(({ region }) => region === "coastal-meadow")).toBe(true);
  expect(near).toHaveLength(LANDFORMS.filter(({ id }) => id.startsWith("driftline-")).length);
  expect(cache.profilesInBounds(4096, 4096, 16 * 4096)).toBe(LANDFORMS);
  // The same corner with a small box finds nothing, so the full table above came from the box's
  // size.
  expect(cache.profilesInBounds(4096, 4096, 10)).toEqual([]);
});
