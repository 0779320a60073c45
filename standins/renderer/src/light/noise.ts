/*
 * Makes the repeatable noise that shaders and plain code share. The hash in chance feeds
 * smoothNoise and cells, clouds adds up layers of smoothNoise, and noiseTexture bakes them into
 * one picture on first use. cloudAt reads that same picture, so code that places things agrees
 * with what the ground's shader shows.
 */
import { DataTexture, LinearFilter, LinearMipmapNearestFilter, RepeatWrapping, RGBAFormat } from "three";

/**
 * Must stay a power of two, because cloudAt wraps its columns and rows with a mask of SIZE - 1.
 */
const SIZE = 256;
/** How wide the ground lays the whole picture. */
const CLOUD_M = 64;
let texture: DataTexture | null = null;

/**
 * Soft noise that repeats without a seam. Red: cloud-like. Green: finer grain. Blue: cells, as light makes them on a
 * sandy sea floor.
 */
export function noiseTexture(): DataTexture {
  if (texture) return texture;
  const data = new Uint8Array(SIZE * SIZE * 4);
  for (let y = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++) {
      const u = x / SIZE;
      const v = y / SIZE;
      const at = (y * SIZE + x) * 4;
      data[at] = 255 * clouds(u, v, 4, 5);
      data[at + 1] = 255 * clouds(u + 0.37, v + 0.11, 16, 4);
      data[at + 2] = 255 * cells(u, v, 9);
      data[at + 3] = 255;
    }
  }
  texture = new DataTexture(data, SIZE, SIZE, RGBAFormat);
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearMipmapNearestFilter;
  texture.generateMipmaps = true;
  texture.needsUpdate = true;
  return texture;
}

/** The cloud-like noise that the ground's shader sees at a place, in metres of the world. */
export function cloudAt(x: number, z: number): number {
  // Four pixels a metre. The mask also wraps places below zero: x = -1 gives -4 and so column 252,
  // the same as x = 63.
  const column = Math.floor((x / CLOUD_M) * SIZE) & (SIZE - 1);
  const row = Math.floor((z / CLOUD_M) * SIZE) & (SIZE - 1);
  return (noiseTexture().image.data as Uint8Array)[(row * SIZE + column) * 4]! / 255;
}

/**
 * The next call of noiseTexture or cloudAt builds the picture anew. Materials that took the old
 * texture keep holding that one.
 */
export function disposeNoise(): void {
  texture?.dispose();
  texture = null;
}

/** A repeatable number 0..1 for a point of a grid. */
export function chance(x: number, y: number, salt = 0): number {
  // Fractions are cut off, so callers pass whole numbers. The salt gives independent values for
  // the same point.
  let hash = Math.imul(x | 0, 374761393) ^ Math.imul(y | 0, 668265263) ^ Math.imul(salt + 1, 1274126177);
  hash = Math.imul(hash ^ (hash >>> 13), 1274126177);
  return ((hash ^ (hash >>> 16)) >>> 0) / 4294967296;
}

function clouds(u: number, v: number, scale: number, layers: number): number {
  let sum = 0;
  let weight = 0;
  // Each layer is twice as fine and half as strong. The period doubles along with the size and
  // stays whole, which keeps every layer seamless.
  for (let layer = 0, size = scale, share = 1; layer < layers; layer++, size *= 2, share *= 0.5) {
    sum += smoothNoise(u * size, v * size, size, layer) * share;
    weight += share;
  }
  // A mean of layers crowds around 0.5, so it is spread out from there: 0.7 becomes 0.84. What
  // passes 0 or 1 is cut off.
  return Math.min(1, Math.max(0, (sum / weight - 0.5) * 1.7 + 0.5));
}

function smoothNoise(x: number, y: number, period: number, salt: number): number {
  const column = Math.floor(x);
  const row = Math.floor(y);
  const across = ease(x - column);
  const down = ease(y - row);
  // The remainder joins the last column to the first. It keeps the sign of a negative number, so u
  // and v must not be below zero.
  const at = (dx: number, dy: number) => chance((column + dx) % period, (row + dy) % period, salt);
  const top = at(0, 0) + (at(1, 0) - at(0, 0)) * across;
  const foot = at(0, 1) + (at(1, 1) - at(0, 1)) * across;
  return top + (foot - top) * down;
}

const ease = (part: number) => part * part * (3 - 2 * part);

/** Bright seams between cells. */
function cells(u: number, v: number, count: number): number {
  const x = (((u % 1) + 1) % 1) * count;
  const y = (((v % 1) + 1) % 1) * count;
  let nearest = 9;
  let second = 9;
  for (let row = Math.floor(y) - 1; row <= Math.floor(y) + 1; row++) {
    for (let column = Math.floor(x) - 1; column <= Math.floor(x) + 1; column++) {
      // The point is drawn by the wrapped cell but measured from the unwrapped one: column -1 of 9
      // uses the point of column 8, and the seam doesn't show.
      const home = [(column + count) % count, (row + count) % count] as const;
      const away = Math.hypot(column + chance(...home, 5) - x, row + chance(...home, 6) - y);
      if (away < nearest) {
        second = nearest;
        nearest = away;
      } else if (away < second) second = away;
    }
  }
  // Where the two nearest points are equally far this is 1, and it reaches 0 once they differ by
  // about 0.31 of a cell.
  return Math.max(0, 1 - (second - nearest) * 3.2);
}
