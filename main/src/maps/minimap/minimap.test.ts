/*
 * Pins down the mini-map's numbers and its ways of painting terrain: the wrap of the grid at the
 * edge of the world, markers and their rim, quest bearings, pixel colours, and pictures built from
 * an earlier one or without a worker. Many expected values are plain numbers, so a change to the
 * grid or the palette shows up here.
 */
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { expect, test, vi } from "vitest";
import { paintAll } from "../cartography/GroundPainter";
import { questBearing } from "../questStep";
import {
  MINIMAP_IMAGE_SIZE,
  MINIMAP_UNITS_PER_COLUMN,
  MINIMAP_UNITS_PER_ROW,
  MINIMAP_WORLD_COLUMNS,
  minimapCentreDistance,
  minimapImageOffset,
  minimapTileCentre,
} from "./grid";
import { MinimapTerrain } from "./MinimapTerrain";
import { type MapGround, minimapPixelColour } from "./pixelColour";
import { radarMarker } from "./radar";
import { generateMinimapTerrain } from "./terrainFrame";
import { vitalsPercent } from "./vitals";

const { width } = WORLD_DIMENSIONS;

test("pictures meet where the world does", () => {
  expect(MINIMAP_WORLD_COLUMNS).toBe(84_436);
  // The place is 0.13 columns short of the edge, snaps to column 84436 and wraps to 0.
  expect(minimapTileCentre(width - 10, 0)).toEqual({ x: 0, y: 0 });
  expect(minimapTileCentre(-200, 0).x).toBe(84_432);
  expect(minimapCentreDistance({ x: 84_432, y: 0 }, { x: 0, y: 0 })).toBe(4);
  // The centre lies two columns east of the player across the edge, so the picture starts at 2 - 4
  // = -2.
  expect(minimapImageOffset({ x: 0, y: 0 }, width - 2 * MINIMAP_UNITS_PER_COLUMN, 0)).toEqual({
    x: -2,
    y: -4,
  });
});

test.each([
  ["4 pixels from the edge", 44, true],
  ["nearer to the edge", 44.1, false],
])("a marker %s", (_, pixels, inBounds) => {
  // 44 pixels right of the middle at 48 is 92, the last value inside; 92.1 is out.
  expect(radarMarker(0, 1000, { x: (pixels / 96) * 7600, y: 1000 }).inBounds).toBe(inBounds);
});

test("markers out of range sit on the rim, the shorter way round the world", () => {
  expect(radarMarker(100, 9000, { x: 90_100, y: 9000 })).toMatchObject({ rimX: 91, rimY: 48 });
  // Both offsets are equally long here, so the arrow lands in the upper right corner of the rim.
  expect(radarMarker(100, 99_000, { x: 90_100, y: 9000 })).toMatchObject({ rimX: 91, rimY: 5 });
  expect(radarMarker(100, 0, { x: width - 900, y: 0 }).px).toBeLessThan(48);
});

test("a story points over the edge of the world on land only", () => {
  const guidance = { label: "", hint: "", point: { x: 50, y: 0 } };
  // The two are 100 units apart across the edge: east on land, the long way west by sea.
  const player = { x: width - 50, y: 0 };
  expect(questBearing(player, { ...guidance, mode: "walk" })).toBe(0);
  expect(questBearing(player, { ...guidance, mode: "sea" })).toBe(Math.PI);
  expect(questBearing(player, { ...guidance, mode: "clue" })).toBeNull();
  expect(questBearing(player, { ...guidance, mode: "walk", near: true })).toBeNull();
});

test("bars never leave their track", () => {
  expect([vitalsPercent(5, 0), vitalsPercent(-3, 10)]).toEqual([100, 0]);
});

/**
 * Plain, level ground that shows the bare biome colour, so a case differs by the trait or the
 * water it changes.
 */
const MEADOW: MapGround = {
  biome: "COASTAL_MEADOW",
  floraKind: "meadow",
  coastDist: 500,
  heightM: 2,
  hillshade: 1,
  inRoute: false,
  canopy: 0,
  lavaFactor: 0,
  reefFactor: 0,
  riverFactor: 0,
  sandFactor: 0,
  snowFactor: 0,
  vegetation: 0,
};
const DRY = { submerged: false, mapKind: "dry" } as const;
const PLACE = { worldX: 0, worldY: 0, worldUnitsPerPixel: MINIMAP_UNITS_PER_ROW };

test.each([
  ["meadow", {}, DRY, [142, 188, 86]],
  ["the line of the coast", { coastDist: 0 }, DRY, [16, 66, 82]],
  ["the deep sea", { coastDist: -9000 }, DRY, [10, 42, 76]],
  ["a lake", {}, { submerged: true, mapKind: "fresh_calm" }, [44, 144, 176]],
  ["land that the tide reaches", {}, { submerged: true, mapKind: "marine" }, [142, 188, 86]],
  ["a line of height", { heightM: 24.5 }, DRY, [128, 174, 72]],
] as const)("the colour of %s", (_, ground, water, colour) => {
  // The height of 24.5 works out as 2.5 for its step less 17 for the line, so 142 becomes 127.5
  // and rounds to 128.
  expect(minimapPixelColour({ ...MEADOW, ...ground }, water, PLACE)).toEqual(colour);
});

test("a step of the player repaints only what it uncovers, and paints it right", () => {
  const start = minimapTileCentre(2_361_000, 3_107_000);
  const first = paintAll(generateMinimapTerrain(start, null));
  const next = { x: start.x - 4, y: start.y + 4 };
  const job = generateMinimapTerrain(next, first);
  let pauses = 0;
  let step = job.next();
  for (; !step.done; step = job.next()) pauses++;
  // The step uncovers four columns and four rows of 104 pixels that share 16, which is 816 in all,
  // at eight pixels to a pause: 102.
  expect(pauses).toBe((2 * 4 * MINIMAP_IMAGE_SIZE - 16) / 8);
  // The moved picture must equal one painted from nothing.
  expect(step.value).toEqual(paintAll(generateMinimapTerrain(next, null)));
});

test("when its worker fails, the map goes on without it", () => {
  const frames: FrameRequestCallback[] = [];
  vi.stubGlobal("requestAnimationFrame", (next: FrameRequestCallback) => frames.push(next));
  vi.stubGlobal("cancelAnimationFrame", () => {});
  const worker = { postMessage: vi.fn(), terminate: vi.fn(), onmessage: null, onerror: null };
  const show = vi.fn();
  const terrain = new MinimapTerrain(show, () => worker);
  const centre = minimapTileCentre(2_361_000, 3_107_000);
  terrain.request(centre);
  // Patches go first, so that the worker paints ground that has them.
  expect(worker.postMessage.mock.calls).toMatchObject([[{ type: "sync-patches" }], [centre]]);
  (worker.onerror as unknown as (event: object) => void)({ preventDefault() {} });
  expect(worker.terminate).toHaveBeenCalled();
  // A frame may queue the next one, so the loop runs until none is left.
  for (let next = frames.shift(); next; next = frames.shift()) next(0);
  expect(show.mock.lastCall).toMatchObject([{ center: centre }]);
  terrain.dispose();
  vi.unstubAllGlobals();
});
