/*
 * Ties the stored cave mouths to the terrain: when the ground or a site changes so that the search
 * ends elsewhere, the stored places have to be generated again.
 */
import { expect, test } from "vitest";
import { DRIFTLINE_ANCHOR } from "../world-geography/units";
import { nearestSeaCave, SEA_CAVE_ENTRANCES } from "./entrances";
import { placeSeaCave, suitsSeaCave } from "./placing";
import { SEA_CAVE_SITES } from "./sites";

test("the written places are those that the ground gives", () => {
  SEA_CAVE_SITES.forEach((site, index) => {
    const { x, y } = SEA_CAVE_ENTRANCES[index];
    expect(placeSeaCave(site), site.name).toEqual({ x, y });
    // `placeSeaCave` falls back to the wished point when no ground suits, so the equality alone
    // would not prove this.
    expect(suitsSeaCave(site, { x, y })).toBe(true);
  });
});

test("the nearest cave to the start is the one just inland", () => {
  expect(nearestSeaCave(DRIFTLINE_ANCHOR)?.id).toBe("cove-north-ridge");
  // Comparisons with NaN are false, so without a guard the search would simply return the first
  // cave.
  expect(nearestSeaCave({ x: Number.NaN, y: 0 })).toBeNull();
});
