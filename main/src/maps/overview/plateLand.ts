/*
 * Turns the picture of a region into two sets of pixels, one as painted and one with its water
 * taken out, and reads colours from either by world position. Land is picked pixel by pixel, then
 * spread over the neighbouring gaps, so that blending at a coast finds land on both sides.
 * Sampling stretches the plate over its bounds and blends the four nearest pixels.
 */
import { WORLD_DIMENSIONS, wrapModulo } from "@brindova/content/world-geography/units";
import type { ViewRect } from "../../engine3d/sceneView";
import { readPixels } from "../pictures/images";

/** The painted land of a region, which tints the ground seen from afar. */
export interface PlateLand {
  width: number;
  height: number;
  /** Land alone, grown over its own coast, so that no water bleeds in. */
  landRgb: Uint8ClampedArray;
  rawRgba: Uint8ClampedArray;
}

/** How far beyond its edge a plate still counts, in world units. */
const MARGIN = 32_768;

export function extractPlateLand(image: HTMLImageElement): PlateLand | null {
  const { naturalWidth: width, naturalHeight: height } = image;
  const pixels = readPixels(image, width, height);
  return pixels && separateLand(pixels, width, height);
}

export function separateLand(rawRgba: Uint8ClampedArray, width: number, height: number): PlateLand {
  const landRgb = new Uint8ClampedArray(rawRgba.length);
  let marked = new Uint8Array(width * height);
  for (let at = 0; at < marked.length; at++) {
    const [red, green, blue, alpha] = rawRgba.subarray(at * 4, at * 4 + 4);
    // Blue-green counts as water only where it is also slightly transparent. At alpha 250 even a
    // clear blue stays land, and below 225 everything is left out.
    const isWatery = alpha < 245 && blue >= red + 20 && green >= red + 15 && red < 95;
    if (alpha < 225 || isWatery) continue;
    landRgb.set([red, green, blue, 255], at * 4);
    marked[at] = 1;
  }
  // A pass grows the land by one pixel, so the coast moves out by two.
  for (let pass = 0; pass < 2; pass++) marked = growLand(landRgb, marked, width);
  return { width, height, landRgb, rawRgba };
}

/** Gives each pixel beside land the colour of the land around it. */
function growLand(landRgb: Uint8ClampedArray, marked: Uint8Array, width: number) {
  // Marks go into a copy, so land grown in this pass does not spread further within it.
  const grown = marked.slice();
  for (let at = 0; at < marked.length; at++) {
    if (marked[at]) continue;
    const column = at % width;
    const near = [column > 0 ? at - 1 : -1, column < width - 1 ? at + 1 : -1, at - width, at + width];
    // Places above the first row or below the last read as undefined and drop out here.
    const land = near.filter((place) => marked[place]);
    if (land.length === 0) continue;
    for (let channel = 0; channel < 3; channel++) {
      const sum = land.reduce((total, place) => total + landRgb[place * 4 + channel], 0);
      landRgb[at * 4 + channel] = Math.trunc(sum / land.length);
    }
    landRgb[at * 4 + 3] = 255;
    grown[at] = 1;
  }
  return grown;
}

export type Rgba = [red: number, green: number, blue: number, alpha: number];

/** The plate's colour at a place of the world; nothing where it has none. */
export function samplePlate(
  plate: PlateLand | null,
  { left, right, top, bottom }: ViewRect,
  worldX: number,
  worldY: number,
  landOnly: boolean,
  out: Rgba = [0, 0, 0, 0],
): Rgba | null {
  if (!plate) return null;
  const x = wrapModulo(worldX, WORLD_DIMENSIONS.width);
  if (x < left - MARGIN || x > right + MARGIN || worldY < top - MARGIN || worldY > bottom + MARGIN)
    return null;
  const { width, height } = plate;
  const u = Math.min(1, Math.max(0, (x - left) / (right - left))) * (width - 1);
  const v = Math.min(1, Math.max(0, (worldY - top) / (bottom - top))) * (height - 1);
  // Stops one short of the last column, because the pixel to the right is read too. With two
  // columns and u = 1, column is 0 and fx is 1, which gives the right pixel in full.
  const column = Math.max(0, Math.min(width - 2, Math.floor(u)));
  const row = Math.max(0, Math.min(height - 2, Math.floor(v)));
  const [fx, fy] = [u - column, v - row];
  const pixels = landOnly ? plate.landRgb : plate.rawRgba;
  const at = (row * width + column) * 4;
  const below = at + width * 4;
  for (let channel = 0; channel < 4; channel++) {
    const north = pixels[at + channel] * (1 - fx) + pixels[at + 4 + channel] * fx;
    const south = pixels[below + channel] * (1 - fx) + pixels[below + 4 + channel] * fx;
    out[channel] = north * (1 - fy) + south * fy;
  }
  // The answer is `out` itself, so a caller that reuses the array loses the earlier colour. Even
  // when the answer is null, `out` has been overwritten.
  return out[3] < 8 ? null : out;
}
