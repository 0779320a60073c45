/*
 * Paints a square picture of the ground as a generator, so that the caller decides when each
 * further step runs and the thread is free in between. Pixels that the previous frame shows
 * already are copied row by row; the others are sampled from terrain and water and coloured one at
 * a time. The finished frame is the generator's return value, not a yielded one, and can be handed
 * in as the previous frame of the next run.
 */
import { sampleWater, waterOnGround, waterPresentation } from "@brindova/content/water-immersion";
import { WORLD_DIMENSIONS, wrapDelta, wrapModulo } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import {
  type GridPoint,
  MINIMAP_IMAGE_SIZE as SIZE,
  MINIMAP_UNITS_PER_COLUMN as UNITS_PER_COLUMN,
  MINIMAP_UNITS_PER_ROW as UNITS_PER_ROW,
  MINIMAP_WORLD_COLUMNS as WORLD_COLUMNS,
} from "./grid";
import { minimapPixelColour } from "./pixelColour";

/** The picture that is wanted, by its middle. */
export type MinimapTerrainRequest = GridPoint;

export interface MinimapTerrainFrame {
  center: GridPoint;
  /** Red, green, blue and 255 for each pixel, row after row from the north-west. */
  pixels: Uint8ClampedArray<ArrayBuffer>;
}

const PIXELS_PER_STEP = 8;

/** Paints a picture of the ground, pausing often. What the previous picture showed already is copied from it. */
export function* generateMinimapTerrain(
  center: GridPoint,
  previous: MinimapTerrainFrame | null,
  tidePhase = 0,
): Generator<undefined, MinimapTerrainFrame> {
  const pixels = new Uint8ClampedArray(SIZE * SIZE * 4);
  // Without a previous picture the shift is a whole picture, so no column counts as kept.
  const dx = previous ? wrapDelta(center.x, previous.center.x, WORLD_COLUMNS) : SIZE;
  const dy = previous ? center.y - previous.center.y : SIZE;
  // With a shift of 10 to the east, columns 0 to SIZE - 11 are copied from old columns 10 onwards;
  // with one of 10 to the west, copying starts at column 10.
  const firstKept = Math.max(0, -dx);
  const endOfKept = Math.min(SIZE, SIZE - dx);
  let coloured = 0;
  for (let row = 0; row < SIZE; row++) {
    const north = (center.y + row - SIZE / 2) * UNITS_PER_ROW;
    const worldY = wrapModulo(north, WORLD_DIMENSIONS.height);
    const oldRow = row + dy;
    const isKept = previous !== null && oldRow >= 0 && oldRow < SIZE;
    for (let column = 0; column < SIZE; column++) {
      if (isKept && column === firstKept && column < endOfKept) {
        const from = (oldRow * SIZE + column + dx) * 4;
        const kept = previous.pixels.subarray(from, from + (endOfKept - column) * 4);
        pixels.set(kept, (row * SIZE + column) * 4);
        // The loop's own increment then goes on at the first column after the copied stretch.
        column = endOfKept - 1;
        continue;
      }
      const worldX = (center.x + column - SIZE / 2) * UNITS_PER_COLUMN;
      paintPixel(pixels, (row * SIZE + column) * 4, worldX, worldY, tidePhase);
      // Copied pixels do not count towards the pause, since they cost next to nothing.
      if (++coloured % PIXELS_PER_STEP === 0) yield;
    }
  }
  return { center, pixels };
}

function paintPixel(
  pixels: Uint8ClampedArray,
  at: number,
  worldX: number,
  worldY: number,
  tidePhase: number,
): void {
  const ground = sampleTerrain(worldX, worldY);
  const surface = sampleWater(worldX, worldY, tidePhase, ground.coastDist);
  const water = waterPresentation(waterOnGround(surface, ground.heightM));
  const [red, green, blue] = minimapPixelColour(ground, water, {
    worldX,
    worldY,
    worldUnitsPerPixel: UNITS_PER_ROW,
  });
  pixels[at] = red;
  pixels[at + 1] = green;
  pixels[at + 2] = blue;
  pixels[at + 3] = 255;
}
