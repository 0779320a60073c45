/*
 * Checks how raw edits are brought into bounds and how far a brush's box reaches. The table feeds
 * each raw edit through the normaliser twice, so it pins down both the repaired values and that a
 * second pass changes nothing.
 */
import { expect, test } from "vitest";
import { normalizeTerrainPatchOp, terrainPatchOpBounds } from "./patch-ops";

// In the terrace row, y = -1 wraps to 5,013,503, 12.34 rounds to 12.3, and the absent blend radius
// becomes 12.3 + 1 = 13.3.
test.each([
  [
    "an unknown kind becomes a small basin",
    { kind: "quake" },
    { id: "b7:3", kind: "basin", x: 0, y: 0, radiusM: 1.5, bankBlendM: 1, surfaceM: -20, maxDepthM: 0.25 },
  ],
  [
    "missing numbers take the lower bound, and a terrace always has a slope",
    { kind: "terrace", id: " hill ", x: 6_684_672.4, y: -1, flatRadiusM: 12.34 },
    {
      id: "hill",
      kind: "terrace",
      x: 0,
      y: 5_013_503,
      flatRadiusM: 12.3,
      blendRadiusM: 13.3,
      targetHeightM: -80,
    },
  ],
  [
    "lists and texts are no numbers",
    {
      kind: "brush",
      brush: "raise",
      radiusM: [300],
      strengthM: "9",
      biome: "MOON",
      clearFoliage: 1,
      layer: "top",
    },
    {
      id: "b7:3",
      kind: "brush",
      brush: "raise",
      x: 0,
      y: 0,
      radiusM: 1,
      falloff: "smooth",
      strengthM: -360,
      clearFoliage: true,
    },
  ],
  [
    "unknown scenery becomes a rock, and rocks stand in the way",
    { kind: "feature_place", spriteKey: "castle", scale: 9, fx: "none" },
    {
      id: "b7:3",
      kind: "feature_place",
      x: 0,
      y: 0,
      spriteKey: "rock-boulders-moss",
      scale: 2.5,
      collidable: true,
    },
  ],
  [
    "unknown kinds of scenery are left out",
    { kind: "feature_clear", radiusM: 5, kinds: ["tree", "castle"] },
    { id: "b7:3", kind: "feature_clear", x: 0, y: 0, radiusM: 5, kinds: ["tree"] },
  ],
])("%s, once and for all", (_, raw, expected) => {
  const op = normalizeTerrainPatchOp(raw, "b7:3");
  expect(op).toEqual(expected);
  // No fallback id is passed here, so the id has to survive from the first pass.
  expect(normalizeTerrainPatchOp(op)).toEqual(op);
});

test("a long name is cut, and a spline must have a list of points", () => {
  expect(normalizeTerrainPatchOp({ id: "x".repeat(80) }).id).toHaveLength(64);
  // The edit has no id, so the error names the default "op"; only the end of the message is
  // compared.
  expect(() => normalizeTerrainPatchOp({ kind: "spline", spline: "road" })).toThrow("has no list of points");
});

test("a large brush reaches beyond its radius", () => {
  const reachOf = (radiusM: number) =>
    terrainPatchOpBounds(
      normalizeTerrainPatchOp({ kind: "brush", brush: "raise", x: 9000, y: 9000, radiusM }),
    ).maxX - 9000;
  // At 16 units a metre, 23.9 m is 382.4 units, rounded up to 383. From 24 m the factor 1.45
  // applies: 34.8 m is 556.8 units, so 557.
  expect([reachOf(23.9), reachOf(24)]).toEqual([383, 557]);
});
