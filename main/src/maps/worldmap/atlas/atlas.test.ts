/*
 * Checks the land mask, the coast distances, the painted pixels, the cache keys and the order in
 * which AtlasTerrain has pictures painted. The geometry tests use small square coasts with a pixel
 * size of 1, so that results can be counted by hand. The last test replaces the worker, the timers
 * and the canvas, and decides itself when a picture is finished.
 */
import type { CoastlineRing } from "@brindova/content/world-geography/coastlines";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type GroundWorker, paintAll } from "../../cartography/GroundPainter";
import { wholeWorldView } from "../view";
import { AtlasTerrain } from "./AtlasTerrain";
import { buildLandMask, chamferDistance } from "./coast";
import { ATLAS_FRAME_CACHE, atlasFrameKey, atlasFrameWish, atlasRenderSize } from "./frames";
import { type AtlasTerrainRequest, rasterizeAtlasFrame } from "./rasterize";

/**
 * A square given by its four corners in turn. The first corner is not repeated, since the search
 * for crossings joins the last one to it.
 */
function box(from: number, to: number): CoastlineRing {
  const range = { minX: from, maxX: to, minY: from, maxY: to };
  const [xs, ys] = [Float64Array.of(from, to, to, from), Float64Array.of(from, from, to, to)];
  return { xs, ys, len: 4, ...range, region: "coastal-meadow" };
}

const rowText = (mask: Uint8Array, width: number, row: number) =>
  mask.slice(row * width, (row + 1) * width).join("");

test("an island in a lake on an island", () => {
  // Centred on 5, the view starts at 0 and pixel n has its middle at n + 0.5. In row 5 the outer
  // ring sets columns 1 to 8, the lake clears 3 to 6 and the inner island sets 4 and 5 again.
  const mask = buildLandMask(5, 5, 1, 10, 10, [box(1, 9), box(3, 7), box(4, 6)]);
  expect([0, 1, 3, 5].map((row) => rowText(mask, 10, row))).toEqual([
    "0000000000",
    "0111111110",
    "0110000110",
    "0110110110",
  ]);
});

test("land goes on over the sides of the world", () => {
  const { width } = WORLD_DIMENSIONS;
  const east = {
    minX: width - 3,
    maxX: width - 1,
    xs: Float64Array.of(-3, -1, -1, -3).map((x) => x + width),
  };
  // The view runs from -5 to 5, while the ring lies at the far east. Moved by one world width it
  // spans -3 to -1, which is columns 2 and 3.
  const mask = buildLandMask(0, 5, 1, 10, 10, [{ ...box(1, 9), ...east }]);
  expect(rowText(mask, 10, 5)).toBe("0011000000");
});

test("distances to the coast are negative at sea and end at the cap", () => {
  // The coast runs between the second and third pixel, hence the halves. The last pixel is 4 steps
  // from land, but the cap of 3 makes it 0.5 - 3 = -2.5.
  const distances = chamferDistance(Uint8Array.of(1, 1, 0, 0, 0, 0), 6, 1, 3);
  expect([...distances]).toEqual([1.5, 0.5, -0.5, -1.5, -2.5, -2.5]);
});

test("above the world there is nothing, and the open sea is deep", () => {
  // A pixel is 104,448 units wide and the upper edge lies at -835,584, so the first 8 rows are
  // above the world. Row 10 has its middle at 261,120.
  const view = { id: 1, centerX: 3_342_336, centerY: 2_506_752, spanX: 6_684_672, renderW: 64, renderH: 64 };
  const { pixels } = paintAll(rasterizeAtlasFrame(view));
  const pixel = (column: number, row: number) => [...pixels.slice((row * 64 + column) * 4).slice(0, 4)];
  expect(pixel(5, 0)).toEqual([8, 34, 62, 255]);
  expect(pixel(0, 10)[3]).toBe(255);
});

test("pictures have the size and the name of what can be seen", () => {
  // The longer side shrinks to 1440, a factor of 0.5625, which turns 1440 into 810.
  expect(atlasRenderSize(2560, 1440)).toEqual({ renderW: 1440, renderH: 810 });
  expect(atlasRenderSize(10, 10)).toEqual({ renderW: 64, renderH: 64 });
  const wish = atlasFrameWish(wholeWorldView(1280, 960), 1);
  // Keys round the centre to steps of 0.0005 of the span, so a shift of 300 should vanish when the
  // whole world is in view.
  expect(atlasFrameKey({ ...wish, centerX: wish.centerX + 300 })).toBe(atlasFrameKey(wish));
});

/**
 * Only records what it is asked; nothing is finished until the test calls answer().
 */
class SlowWorker implements GroundWorker {
  onmessage: Worker["onmessage"] = null;
  onerror: Worker["onerror"] = null;
  readonly asked: AtlasTerrainRequest[] = [];
  postMessage(message: AtlasTerrainRequest): void {
    if ("renderW" in message) this.asked.push(message);
  }
  terminate(): void {}
  answer(): void {
    // Answers the latest request with an empty picture, naming the sizes as a finished frame does.
    const { renderW: width, renderH: height, ...request } = this.asked[this.asked.length - 1];
    const pixels = new Uint8ClampedArray(width * height * 4);
    this.onmessage?.call(this as never, { data: { ...request, width, height, pixels } } as MessageEvent);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  // Without a drawing context keepAtlasFrame skips the painting but still keeps the frame.
  vi.stubGlobal("document", { createElement: () => ({ getContext: () => null }) });
  vi.stubGlobal("ImageData", class {});
  vi.stubGlobal("cancelAnimationFrame", () => {});
});
afterEach(() => {
  // The cache belongs to the module, so pictures would otherwise be found by later tests.
  ATLAS_FRAME_CACHE.clear();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test("while one picture is painted only the newest wish waits, and known pictures come at once", () => {
  const worker = new SlowWorker();
  const tell = vi.fn();
  const terrain = new AtlasTerrain(tell, () => worker);
  const wish = (centerX: number) => ({ centerX, centerY: 0, spanX: 64_000, renderW: 64, renderH: 64 });
  terrain.request(wish(10_000));
  terrain.request(wish(20_000));
  // No picture exists yet, so none of the three wishes waits for the timer: the first starts at
  // once, and the third replaces the second.
  terrain.request(wish(30_000));
  expect(worker.asked.map(({ centerX }) => centerX)).toEqual([10_000]);
  worker.answer();
  expect(worker.asked.map(({ centerX }) => centerX)).toEqual([10_000, 30_000]);
  // The first picture is shown although it is outdated, and rendering stays true because its id is
  // not the newest.
  expect(tell.mock.lastCall).toMatchObject([{ frame: { centerX: 10_000 }, rendering: true }]);
  worker.answer();
  expect(tell.mock.lastCall).toMatchObject([{ frame: { centerX: 30_000 }, rendering: false }]);
  terrain.request(wish(10_000));
  vi.advanceTimersByTime(100);
  expect(worker.asked).toHaveLength(2);
  const back = { frame: { centerX: 10_000 }, rendering: false };
  expect(tell.mock.lastCall).toMatchObject([back]);
  terrain.request(wish(40_000));
  // Longer than the settling time, so the worker already has 40,000 when the player goes back. Its
  // answer must not replace the known picture.
  vi.advanceTimersByTime(100);
  terrain.request(wish(10_000));
  worker.answer();
  expect(tell.mock.lastCall).toMatchObject([back]);
  terrain.dispose();
});
