/*
 * Tests how the packed rasters are unpacked, how `sampleMacroFields` blends their texels, and
 * whether the regions painted in them agree with the coasts.
 */
import { expect, test } from "vitest";
import { regionAt } from "./coast";
import { decodeMacroRaster, MACRO_SURFACE_RASTER, MACRO_TERRAIN_RASTER, sampleMacroFields } from "./rasters";
import { REGION_ORDER } from "./regions";
import { WORLD_DIMENSIONS } from "./units";

const { width, height } = WORLD_DIMENSIONS;
const TEXEL = width / 768;

// In the first case 130 repeats the 7 three times, 1 announces two literal bytes, and the sixth
// place stays 0. The others show that damaged input is cut off or left at zero rather than
// throwing.
test.each([
  ["runs and literals", [130, 7, 1, 8, 9], [7, 7, 7, 8, 9, 0]],
  ["a run past the end", [255, 7], [7, 7, 7, 7, 7, 7]],
  ["a literal past the end", [7, 1, 2, 3, 4, 5, 6, 7, 8], [1, 2, 3, 4, 5, 6]],
  ["a literal cut short", [5, 1, 2], [1, 2, 0, 0, 0, 0]],
  ["a run without its value", [0, 4, 131], [4, 0, 0, 0, 0, 0]],
])("a raster unpacks %s", (_, packed, raster) => {
  expect([...decodeMacroRaster(btoa(String.fromCharCode(...packed)), 6)]).toEqual(raster);
});

test("fields blend the four nearest texels; columns go round the world, rows end at its edges", () => {
  // The upper four bits hold the elevation, from 0 to 15, here brought to 0 to 1.
  const nibble = (row: number, column: number) => (MACRO_TERRAIN_RASTER[row * 768 + column] >> 4) / 15;
  const [row, column] = [85, 300];
  // Texel centres lie at one half, so 0.75 is a quarter of the way to the next column: weights
  // 0.75 and 0.25. The row is hit exactly and adds no blending.
  const inLand = sampleMacroFields((column + 0.75) * TEXEL, (row + 0.5) * TEXEL);
  expect(inLand.macroElev).toBeCloseTo(0.75 * nibble(row, column) + 0.25 * nibble(row, column + 1), 12);
  expect(inLand.macroElev).toBeGreaterThan(0);
  expect(sampleMacroFields(0, 0.5 * TEXEL)).toEqual(sampleMacroFields(width, 0.5 * TEXEL));
  expect(sampleMacroFields(width / 2, height - 1).macroElev).toBe(0);
});

test("every region owns the land that its coasts enclose", () => {
  const counts = new Map<string, number>();
  for (let row = 0; row < 576; row += 4) {
    for (let column = 0; column < 768; column += 4) {
      // Below 16 the upper four bits are zero, so the texel has no elevation and is passed over.
      if (MACRO_TERRAIN_RASTER[row * 768 + column] < 16) continue;
      const region = REGION_ORDER[(MACRO_SURFACE_RASTER[row * 768 + column] >> 2) & 7];
      expect(regionAt((column + 0.5) * TEXEL, (row + 0.5) * TEXEL)).toBe(region);
      counts.set(region, (counts.get(region) ?? 0) + 1);
    }
  }
  // Without this count, a region with no sampled land would go unnoticed.
  expect(counts.size).toBe(6);
});
