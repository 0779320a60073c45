import { table } from "@brindova/content/table";
import { REGION_ORDER, type RegionId } from "@brindova/content/world-geography/regions";
import type { Colour } from "../cartography/colours";
import { loadImage, readPixels } from "../pictures/images";
import { extractPlateLand, type PlateLand } from "./plateLand";

/** What the painted chart colours its ground from. Each picture is loaded once for the page, when it is first needed. */

/** What stands for a texture until it has arrived. */
export const GROUND_FALLBACK_RGB = table({
  "meadow-lush": [96, 140, 79],
  "forest-floor": [68, 108, 60],
  "forest-canopy": [46, 86, 48],
  "sand-beach": [224, 199, 141],
  "rocky-foothills": [132, 126, 112],
  "mountain-rock": [114, 110, 108],
  "mountain-snow": [236, 241, 246],
  "river-bed": [70, 148, 162],
  "marsh-wetland": [83, 120, 88],
  "wind-cliff-turf": [128, 145, 112],
  "basalt-ash": [74, 72, 74],
  "volcanic-lava": [228, 86, 28],
  "coral-shoal": [78, 174, 173],
  "ocean-deep": [28, 86, 110],
} satisfies Record<string, Colour>);

export type GroundTexture = keyof typeof GROUND_FALLBACK_RGB;
export const GROUND_TEXTURES = Object.keys(GROUND_FALLBACK_RGB) as readonly GroundTexture[];
export const FEATURE_SHEETS = ["features-mountains", "features-trees", "features-rocks"] as const;
export type FeatureSheet = (typeof FEATURE_SHEETS)[number];

/** In pixels along each side. */
export const GROUND_TEXTURE_SIZE = 512;
/** In world units: from there on a texture repeats. */
export const GROUND_TEXTURE_SPAN = 384;
/** Pixels of a texture for a world unit. */
export const TEXTURE_LOD_SCALE = GROUND_TEXTURE_SIZE / GROUND_TEXTURE_SPAN;
const TOP_SHIFT = Math.log2(GROUND_TEXTURE_SIZE);

/** A texture at one size. */
export interface MipLevel {
  size: number;
  mask: number;
  shift: number;
  pixels: Uint8ClampedArray;
}

const textures = new Map<GroundTexture, MipLevel[]>();
const sheets = new Map<FeatureSheet, HTMLImageElement>();
const plates = new Map<RegionId, PlateLand>();
const listeners = new Set<() => void>();
let stamp = 0;
let started = 0;
let isLoadingGround = false;
let isLoadingPlates = false;

/** Changes with every picture that arrives: what was painted before is painted again. */
export function groundTextureStamp(): number {
  return stamp;
}

export function groundTextureMips(name: GroundTexture): MipLevel[] | null {
  return textures.get(name) ?? null;
}

export function featureSheetImage(name: FeatureSheet): HTMLImageElement | null {
  return sheets.get(name) ?? null;
}

export function regionPlateData(region: RegionId): PlateLand | null {
  return plates.get(region) ?? null;
}

/** Answers whether all textures and sheets are there. The listener is told of every picture that arrives. */
export function ensureGroundTextures(listener?: () => void): boolean {
  if (listener) listeners.add(listener);
  if (typeof Image === "undefined" || typeof document === "undefined") return false;
  if (!isLoadingGround) {
    isLoadingGround = true;
    for (const name of GROUND_TEXTURES) {
      load(`/game/tile-${name}-v1.webp`, (image) => {
        const pixels = readPixels(image, GROUND_TEXTURE_SIZE, GROUND_TEXTURE_SIZE);
        if (pixels) textures.set(name, buildMipChain(pixels));
      });
    }
    for (const name of FEATURE_SHEETS) load(`/game/${name}-v1.webp`, (image) => sheets.set(name, image));
  }
  return textures.size === GROUND_TEXTURES.length && sheets.size === FEATURE_SHEETS.length;
}

export function ensureRegionPlates(): void {
  if (isLoadingPlates || typeof Image === "undefined") return;
  isLoadingPlates = true;
  for (const region of REGION_ORDER) {
    load(`/game/${region}-plate-v1.webp`, (image) => {
      const land = extractPlateLand(image);
      if (land) plates.set(region, land);
    });
  }
}

export function removeTextureListener(listener: () => void): void {
  listeners.delete(listener);
}

function load(path: string, keep: (image: HTMLImageElement) => void): void {
  const bit = 1 << (started++ % 30);
  loadImage(path, (image) => {
    keep(image);
    stamp = (stamp + 1) | bit;
    for (const listener of [...listeners]) {
      try {
        listener();
      } catch {
        // One map that fails must not keep the others from their textures.
      }
    }
  });
}

/** Each level has half the side of the one before, down to a single pixel. */
export function buildMipChain(pixels: Uint8ClampedArray, size = GROUND_TEXTURE_SIZE): MipLevel[] {
  const levels: MipLevel[] = [{ size, mask: size - 1, shift: Math.log2(size), pixels }];
  for (let above = levels[0]; above.size > 1; above = levels[levels.length - 1]) {
    const half = above.size / 2;
    const smaller = new Uint8ClampedArray(half * half * 4);
    const row = above.size * 4;
    for (let y = 0; y < half; y++) {
      for (let x = 0; x < half; x++) {
        const from = y * 2 * row + x * 8;
        const to = (y * half + x) * 4;
        for (let channel = 0; channel < 3; channel++) {
          const at = from + channel;
          const sum =
            above.pixels[at] + above.pixels[at + 4] + above.pixels[at + row] + above.pixels[at + row + 4];
          smaller[to + channel] = (sum + 2) >> 2;
        }
        smaller[to + 3] = 255;
      }
    }
    levels.push({ size: half, mask: half - 1, shift: above.shift - 1, pixels: smaller });
  }
  return levels;
}

/** Red, green and blue, as real numbers. */
export type Rgb = [red: number, green: number, blue: number];

/**
 * Two places of a texture, mixed, at a level between two sizes. It runs several times for every pixel, so that a caller
 * can give the array that takes the answer.
 */
export function sampleGroundTexture(
  mips: readonly MipLevel[] | null,
  fallback: Colour,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  mix: number,
  level: number,
  out: Rgb = [0, 0, 0],
): Rgb {
  if (!mips) {
    out[0] = fallback[0];
    out[1] = fallback[1];
    out[2] = fallback[2];
    return out;
  }
  const top = mips.length - 1;
  const wanted = Math.min(top, Math.max(0, level));
  const fine = Math.floor(wanted);
  const coarse = Math.min(top, fine + 1);
  const share = wanted - fine;
  const isSharp = share <= 0.001 || fine === coarse;
  out[0] = 0;
  out[1] = 0;
  out[2] = 0;
  addLevel(mips[fine], x1, y1, x2, y2, mix, isSharp ? 1 : 1 - share, out);
  if (!isSharp) addLevel(mips[coarse], x1, y1, x2, y2, mix, share, out);
  return out;
}

function addLevel(
  { pixels, mask, shift }: MipLevel,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  mix: number,
  weight: number,
  out: Rgb,
): void {
  const down = TOP_SHIFT - shift;
  const one = ((((y1 >> down) & mask) << shift) + ((x1 >> down) & mask)) * 4;
  const other = ((((y2 >> down) & mask) << shift) + ((x2 >> down) & mask)) * 4;
  const [first, second] = [mix * weight, (1 - mix) * weight];
  out[0] += pixels[one] * first + pixels[other] * second;
  out[1] += pixels[one + 1] * first + pixels[other + 1] * second;
  out[2] += pixels[one + 2] * first + pixels[other + 2] * second;
}

/** Between the four values around a point of a grid; the points along the last edges belong to the last cells. */
export function bilinearSample(
  values: ArrayLike<number>,
  cols: number,
  rows: number,
  x: number,
  y: number,
): number {
  const column = Math.min(cols - 2, Math.max(0, Math.floor(x)));
  const row = Math.min(rows - 2, Math.max(0, Math.floor(y)));
  const [fx, fy] = [x - column, y - row];
  const at = row * cols + column;
  const north = values[at] + (values[at + 1] - values[at]) * fx;
  const south = values[at + cols] + (values[at + cols + 1] - values[at + cols]) * fx;
  return north + (south - north) * fy;
}
