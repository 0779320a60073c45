/*
 * Compares the cached, cell-based answers about the coast with a plain walk over the nearby
 * segments, at 4000 scattered points. The other tests hold the edge cases: far sea, wrapping round
 * the world, lakes inside land, and the shape of the smoothed rings.
 */
import { expect, test } from "vitest";
import {
  coastUndulation,
  isOpenSea,
  NO_COAST_DISTANCE,
  regionAt,
  signedCoastDistance,
  WORLD_GEOGRAPHY,
} from "./coast";
import {
  COASTLINE_RINGS,
  coastSegments,
  isInsideLand,
  nearbyCoastSegments,
  segmentDistanceSq,
} from "./coastlines";
import { hashCell } from "./hash";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "./units";

const { width, height } = WORLD_DIMENSIONS;

/** Half of them around the start, where the coast is fine, half all over the world. */
const points = Array.from({ length: 4000 }, (_, index) => {
  // The hash stays below 2^32, so both shares run from 0 up to but not including 1, and each run
  // tests the same points.
  const share = { x: hashCell(index, 0, 7) / 2 ** 32, y: hashCell(index, 1, 7) / 2 ** 32 };
  if (index % 2 === 0) return { x: share.x * width, y: share.y * height };
  return {
    x: DRIFTLINE_ANCHOR.x + (share.x - 0.5) * 40_000,
    y: DRIFTLINE_ANCHOR.y + (share.y - 0.5) * 40_000,
  };
});

test("the short way to the coast finds the same distance and region as the long one", () => {
  for (const { x, y } of points) {
    let best = Number.POSITIVE_INFINITY;
    let region = "coastal-meadow";
    for (const segment of nearbyCoastSegments(x, y)) {
      const distanceSq = segmentDistanceSq(x, y, segment);
      // On a tie the earlier segment stays, as in `regionAt`; this only agrees while a cell keeps
      // its segments in their order.
      if (distanceSq >= best) continue;
      best = distanceSq;
      region = segment.region;
    }
    const distance = best === Number.POSITIVE_INFINITY ? NO_COAST_DISTANCE : Math.sqrt(best);
    const sign = isInsideLand(x, y) ? 1 : -1;
    // Compared exactly, without a tolerance: the cells may leave segments out but must not change
    // a single bit of the result.
    expect(signedCoastDistance(x, y)).toBe(sign * distance + coastUndulation(x, y));
    expect(regionAt(x, y)).toBe(region);
    // Holds in one direction only, since `isOpenSea` may say no for a point at sea.
    if (isOpenSea(x, y)) expect(signedCoastDistance(x, y)).toBeLessThan(0);
  }
});

test("far out at sea there is no coast, and the water belongs to the meadow", () => {
  const [x, y] = [3_480_000, 2_100_000];
  expect(nearbyCoastSegments(x, y)).toEqual([]);
  expect(signedCoastDistance(x, y)).toBe(-NO_COAST_DISTANCE + coastUndulation(x, y));
  expect(regionAt(x, y)).toBe("coastal-meadow");
});

test("the world has no edge", () => {
  const { x, y } = DRIFTLINE_ANCHOR;
  expect(signedCoastDistance(x + width, y - height)).toBe(signedCoastDistance(x, y));
});

test("a ring within a ring is water", () => {
  // The first pair where one ring's box lies strictly within another's and the middle of the inner
  // box is water.
  const [mainland, lagoon] = COASTLINE_RINGS.flatMap((outer) =>
    COASTLINE_RINGS.filter(
      (inner) =>
        inner.minX > outer.minX &&
        inner.maxX < outer.maxX &&
        inner.minY > outer.minY &&
        inner.maxY < outer.maxY,
    )
      .filter((inner) => !isInsideLand((inner.minX + inner.maxX) / 2, (inner.minY + inner.maxY) / 2))
      .map((inner) => [outer, inner]),
  )[0];
  expect(mainland.region).toBe(lagoon.region);
  // One unit west of the lagoon's westernmost point is land again.
  expect(isInsideLand(lagoon.minX - 1, lagoon.ys[lagoon.xs.indexOf(lagoon.minX)])).toBe(true);
});

test("whoever searches along the coasts gets the same list each time", () => {
  // `toBe` asks for the same array, not merely an equal one.
  expect(coastSegments()).toBe(coastSegments());
});

test("coasts are smoothed twice, and stay inside the world", () => {
  WORLD_GEOGRAPHY.landmasses.forEach(({ points: authored }, index) => {
    const { len, minX, maxX, minY, maxY } = COASTLINE_RINGS[index];
    // Each smoothing turns a point into two, so two passes make 10 authored points into 40.
    expect(len).toBe(authored.length * 4);
    // `isInsideLand` compares plain coordinates without wrapping, so a ring must not cross the
    // world's border.
    expect(minX > 0 && maxX < width && minY > 0 && maxY < height).toBe(true);
  });
});
