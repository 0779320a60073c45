import { expect, test, vi } from "vitest";
import { DEPTH_ROUTE, depthForY, walkFrameIndex } from "./order";
import { RegionPlates } from "./RegionPlates";
import { blendEdges } from "./sea";

test("a walk has four steps, and neither hands at work nor reduced motion show them", () => {
  // With 125 ms a step, 124 is still step 0 (frame 1), 500 is step 4 and wraps to frame 1, and 999
  // is step 7, which gives frame 4.
  const steps = [0, 124, 125, 500, 999].map((time) => walkFrameIndex(time, true, false, false));
  expect(steps).toEqual([1, 1, 2, 1, 4]);
  expect([walkFrameIndex(125, true, true, true), walkFrameIndex(125, true, false, true)]).toEqual([5, 0]);
});

test("whatever stands in the world lies below the marks over it", () => {
  expect(depthForY(5_013_504)).toBeCloseTo(521.3504);
  expect(depthForY(5_013_504)).toBeLessThan(DEPTH_ROUTE);
});

test("a tile without seams shows the middle of the picture along its edges", () => {
  const size = 4;
  const pixels = new Uint8ClampedArray(size * size * 4);
  for (let at = 0; at < size * size; at++) pixels[at * 4] = at * 10;
  const blended = blendEdges(pixels, size);
  const red = (x: number, y: number) => blended[(y * size + x) * 4];
  // At (0, 0) the weights are 0, so the pixel half a tile away, number 10 with red 100, shows
  // alone. At (2, 2) they are 1 and it keeps its own red.
  expect([red(0, 0), red(2, 2), blended[3]]).toEqual([100, 100, 255]);
});

test("a region's ground is there when all of it has arrived, and nobody is told after the end", () => {
  const images: { complete: boolean; naturalWidth: number; arrive(): void }[] = [];
  class FakeImage {
    complete = false;
    naturalWidth = 0;
    src = "";
    arrive = () => {};
    constructor() {
      images.push(this);
    }
    addEventListener(_: string, listener: () => void) {
      this.arrive = () => {
        this.complete = true;
        this.naturalWidth = 8;
        listener();
      };
    }
  }
  vi.stubGlobal("Image", FakeImage);
  const onReady = vi.fn();
  const plates = new RegionPlates(onReady);
  expect(plates.ensureTerrain("reed-marsh")).toBeUndefined();
  for (const image of images.slice(0, 2)) image.arrive();
  expect(plates.terrainReady).toBe(false);
  images[2].arrive();
  expect(plates.ensureTerrain("reed-marsh")).toBeDefined();
  // Three images in all means that the second call to ensureTerrain started no new loading.
  expect([plates.readyMask, images.length, onReady.mock.calls.length]).toEqual([2, 3, 3]);
  plates.dispose();
  images[0].arrive();
  expect([plates.ensureTerrain("reed-marsh"), onReady.mock.calls.length]).toEqual([undefined, 3]);
  vi.unstubAllGlobals();
});
