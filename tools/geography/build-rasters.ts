/*
 * Samples each texel of the world once and writes its terrain and surface values as two packed
 * strings into a generated module.
 */
import { writeFileSync } from "node:fs";
import { resolve } from "node:path";
import { packRaster, RASTER_HEIGHT, RASTER_WIDTH, texelAt } from "./relief";

/**
 * One byte a texel, row by row: a value above 255 would wrap around.
 */
const terrain = new Uint8Array(RASTER_WIDTH * RASTER_HEIGHT);
const surface = new Uint8Array(RASTER_WIDTH * RASTER_HEIGHT);
for (let row = 0; row < RASTER_HEIGHT; row++) {
  for (let column = 0; column < RASTER_WIDTH; column++) {
    const texel = texelAt(column, row);
    terrain[row * RASTER_WIDTH + column] = texel.terrain;
    surface[row * RASTER_WIDTH + column] = texel.surface;
  }
}

writeFileSync(
  resolve(import.meta.dirname, "../../api/packages/content/src/world-geography/data/rasters.ts"),
  `/** The packed rasters of the whole world. Written by tools/geography. */

export const MACRO_TERRAIN_TEXT =
  "${packRaster(terrain)}";

export const MACRO_SURFACE_TEXT =
  "${packRaster(surface)}";
`,
);
