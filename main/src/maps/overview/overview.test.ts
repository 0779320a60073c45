/*
 * Checks the maths and bookkeeping behind the painted chart with small numbers that can be worked
 * out by hand: mixing textures, sampling plates, fading scenery and keeping tiles. The tile tests
 * hand `TilePyramidCache` a mocked painter, so they watch when it is called and what comes back,
 * not any picture. Postponed painting runs on fake timers and moves on when a test runs them.
 * Several calls on one cache build on each other, so their order is part of the test.
 */
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { bilinearSample, buildMipChain, ensureGroundTextures, sampleGroundTexture } from "./groundTextures";
import { samplePlate, separateLand } from "./plateLand";
import { levelToKeep, PYRAMID_MAX_TILES, TilePyramidCache } from "./TilePyramidCache";
import { featureOpacity } from "./tileFeatures";

test("without a texture its colour stands in", () => {
  expect(sampleGroundTexture(null, [1, 2, 3], 0, 0, 5, 5, 0.5, 4)).toEqual([1, 2, 3]);
  expect(ensureGroundTextures()).toBe(false);
});

test("a texture repeats, is mixed from two places, and grows coarse with distance", () => {
  const pixels = new Uint8ClampedArray(512 * 512 * 4).fill(255);
  // Every second pixel gets red 55 beside 255, so neighbouring columns differ as much as a mix can
  // show.
  for (let at = 0; at < pixels.length; at += 8) pixels[at] = 55;
  const mips = buildMipChain(pixels);
  expect(mips.map(({ size }) => size)).toEqual([512, 256, 128, 64, 32, 16, 8, 4, 2, 1]);
  const red = (x1: number, x2: number, level: number) =>
    sampleGroundTexture(mips, [0, 0, 0], x1, -3, x2, 700, 0.25, level)[0];
  // The mix 0.25 is the share of the first place: 55 * 0.25 + 255 * 0.75 = 205. Level 1 averages a
  // pair to 155, and level 0.5 lies halfway between 55 and 155.
  expect([red(0, 1, 0), red(-512, 513, 0), red(0, 0, 1), red(0, 0, 0.5)]).toEqual([205, 205, 155, 105]);
});

test("the last points of a grid belong to its last cells", () => {
  expect(bilinearSample([0, 10, 20, 30, 40, 50], 3, 2, 2, 1)).toBe(50);
  expect(bilinearSample([0, 10, 20, 30, 40, 50], 3, 2, 0.5, 0.5)).toBe(20);
});

test("the land of a plate keeps water out, and ends a little beyond the plate", () => {
  const land = [100, 120, 60, 255];
  const sea = [20, 90, 120, 200];
  const plate = separateLand(Uint8ClampedArray.from([...land, ...sea, ...land, ...sea]), 2, 2);
  const bounds = { left: 100_000, right: 200_000, top: 100_000, bottom: 200_000 };
  expect(samplePlate(plate, bounds, 200_000, 150_000, true)).toEqual(land);
  // 32,768 units past the right edge still counts, and one unit more does not.
  expect(samplePlate(plate, bounds, 232_768, 150_000, false)).toEqual(sea);
  expect(samplePlate(plate, bounds, 232_769, 150_000, false)).toBeNull();
});

test.each([
  [4.5, 0],
  [9, 1],
  [170, 1],
  [200, 0.5],
  [231, 0],
])("a tree of %i pixels is drawn with %d of its colour", (px, opacity) => {
  const sizes = { minPx: 4.5, fullPx: 9, fullMaxPx: 170, maxPx: 230, anchorY: 0.84 };
  // At 200 pixels the tree is halfway out: (230 - 200) / (230 - 170) = 0.5.
  expect(featureOpacity(px, sizes)).toBe(opacity);
});

class Surface {
  width = 512;
  height = 512;
  getContext = () => ({});
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("OffscreenCanvas", Surface);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

const nothing = () => {};
/** On the start's island. */
const [TX, TY] = [23, 29];

test("a level is kept while the view widens a little", () => {
  const cache = new TilePyramidCache(() => true);
  const span = WORLD_DIMENSIONS.width / 16;
  // The calls share one cache, and the level chosen before decides whether a slightly wider view
  // keeps it.
  expect([span, span * 1.13, span * 1.15].map((wide) => cache.selectLevel(wide, 512))).toEqual([4, 4, 4]);
  expect([span * 2.1, span / 2].map((wide) => cache.selectLevel(wide, 512))).toEqual([3, 5]);
  expect([1e12, 1].map((wide) => cache.selectLevel(wide, 512))).toEqual([2, 18]);
});

test.each([
  [1280, 720, 9],
  [390, 844, 9],
  [2560, 1440, 8],
])("a screen of %d by %d pixels shows no more tiles than are kept", (width, height, level) => {
  // Makes a tile of level 9 260 pixels wide on the screen. At 2560 by 1440 up to 11 by 7 tiles
  // could be touched, more than the 48 kept.
  const span = ((WORLD_DIMENSIONS.width / 2 ** 9) * width) / 260;
  expect(levelToKeep(9, span, width, height)).toBe(level);
});

test("what can't be painted at once is shown from a coarser tile, and painted soon after", () => {
  const paint = vi.fn(() => true);
  const cache = new TilePyramidCache(paint);
  const coarse = cache.get(5, TX >> 1, TY >> 1);
  cache.beginFrame(0);
  const invalidate = vi.fn();
  // 23 and 29 are both odd, so the tile is the lower right quarter of its parent at 11, 14.
  expect(cache.resolve(6, TX, TY, invalidate)).toEqual({
    source: coarse,
    sx: 256,
    sy: 256,
    sw: 256,
    sh: 256,
  });
  vi.runAllTimers();
  expect(invalidate).toHaveBeenCalledOnce();
  expect(cache.resolve(6, TX, TY, nothing)).toMatchObject({ sx: 0, sw: 512 });
  expect(paint).toHaveBeenCalledTimes(2);
});

test("what is no longer in view is not painted, open sea only once, and the oldest tiles go", () => {
  const paint = vi.fn(() => false);
  const cache = new TilePyramidCache(paint);
  cache.beginFrame(0);
  cache.resolve(6, TX, TY, nothing);
  // A new frame drops what the last one had asked for.
  cache.beginFrame(0);
  vi.runAllTimers();
  expect(paint).not.toHaveBeenCalled();
  expect([cache.get(6, TX, TY), cache.get(6, TX, TY)]).toEqual([null, null]);
  expect(paint).toHaveBeenCalledOnce();
  const tiles = Array.from({ length: PYRAMID_MAX_TILES + 1 }, () => new OffscreenCanvas(512, 512));
  for (const [index, tile] of tiles.entries()) cache.rememberTile(`${index}`, tile);
  expect(cache.stats()).toMatchObject({ residentTiles: 48, residentBytes: 50_331_648 });
  // The evicted canvas is shrunk to width 0, which lets go of its pixels.
  expect([tiles[0].width, tiles[1].width]).toEqual([0, 512]);
});
