/*
 * Checks against the real terrain that the selected scenery does not stand under water in one
 * known lake.
 */
import { LAKES } from "@brindova/content/water-features";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { expect, test } from "vitest";
import { selectWorldFeatures } from "./scenery";

test("no tree stands at the bottom of the tarn beside the start", () => {
  const tarn = LAKES.find(({ x, y }) => Math.hypot(x - 2394814, y - 3104323) < 2000)!;
  const place = { origin: { wx: tarn.x, wy: tarn.y }, originSeq: 1, halfSize: 300 };
  const features = selectWorldFeatures(tarn.x, tarn.y, place, (x, y) => sampleTerrain(x, y).heightM);
  // The origin is the tarn's middle, so x and z give the distance from it. About half a metre
  // under the surface is allowed.
  const drowned = features.filter(
    ({ x, y, z }) => Math.hypot(x, z) < tarn.radiusM && y < tarn.surfaceM - 0.51,
  );
  expect(features.length).toBeGreaterThan(50);
  expect(drowned).toEqual([]);
});
