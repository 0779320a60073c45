/*
 * Chooses the size of a view's picture, names it by a rounded key, keeps the latest pictures as
 * canvases and draws them. A wish made from a view is looked up by the same key under which the
 * finished picture is later stored. Each picture remembers which part of the world it shows, so it
 * can be drawn in its right place in a different view too.
 */
import { mapWorldToScreen, type WorldMapView } from "../view";
import type { AtlasTerrainFrame, AtlasTerrainRequest } from "./rasterize";

/** A picture of the world, ready to be drawn. */
export interface AtlasFrameBitmap {
  /** In world units. */
  centerX: number;
  centerY: number;
  spanX: number;
  /** In pixels. */
  width: number;
  height: number;
  bitmap: HTMLCanvasElement;
}

export type AtlasFrameWish = Omit<AtlasTerrainRequest, "id">;

const LONGEST_SIDE = 1440;
const MOST_FRAMES = 16;

/** The latest pictures, the one that was used last at the end. All maps of the page share them. */
export const ATLAS_FRAME_CACHE = new Map<string, AtlasFrameBitmap>();

export function atlasRenderSize(
  width: number,
  height: number,
  limit = LONGEST_SIDE,
): { renderW: number; renderH: number } {
  // Never enlarges, and keeps both sides at 64 or more even if that changes the proportions: 4000
  // by 100 becomes 1440 by 64, not 36.
  const [w, h] = [Math.max(64, Math.round(width)), Math.max(64, Math.round(height))];
  const scale = Math.min(1, limit / Math.max(w, h));
  return { renderW: Math.max(64, Math.round(w * scale)), renderH: Math.max(64, Math.round(h * scale)) };
}

export function atlasFrameWish(view: WorldMapView, devicePixelRatio: number): AtlasFrameWish {
  // A ratio of 0 or none counts as 1, and very dense screens count as 2.
  const ratio = Math.min(2, devicePixelRatio || 1);
  const longest = Math.round(Math.max(view.width, view.height) * ratio);
  // With a longest side of 800 the limit is 960, which leaves the picture at 800; with 2000 it is
  // 1440, and the picture shrinks.
  const limit = Math.min(LONGEST_SIDE, Math.max(960, longest));
  const { centerX, centerY, spanX } = view;
  return { centerX, centerY, spanX, ...atlasRenderSize(view.width * ratio, view.height * ratio, limit) };
}

/** Views that differ by less than can be seen have the same key. */
export function atlasFrameKey({ centerX, centerY, spanX, renderW, renderH }: AtlasFrameWish): string {
  const span = Math.max(500, Math.round(spanX / 1000) * 1000);
  // For a span of 64,000 the step is 500, so centres of 10,200 and 10,000 share a key while 10,300
  // becomes 10,500. For a span of 4,000,000 it is 2,000.
  const step = Math.max(500, Math.round(spanX * 0.0005));
  const snap = (value: number) => Math.round(value / step) * step;
  return `${snap(centerX)}:${snap(centerY)}:${span}:${renderW}x${renderH}`;
}

export function findAtlasFrame(wish: AtlasFrameWish): AtlasFrameBitmap | undefined {
  const key = atlasFrameKey(wish);
  const frame = ATLAS_FRAME_CACHE.get(key);
  // Storing it again marks it as the one used last.
  if (frame) remember(key, frame);
  return frame;
}

export function keepAtlasFrame({ pixels, ...frame }: AtlasTerrainFrame): AtlasFrameBitmap {
  const { centerX, centerY, spanX, width, height } = frame;
  const bitmap = document.createElement("canvas");
  bitmap.width = width;
  bitmap.height = height;
  bitmap.getContext("2d")?.putImageData(new ImageData(pixels, width, height), 0, 0);
  const kept = { centerX, centerY, spanX, width, height, bitmap };
  // The picture's width and height must equal the size that was wished for, or the lookup would
  // miss it.
  remember(atlasFrameKey({ centerX, centerY, spanX, renderW: width, renderH: height }), kept);
  return kept;
}

function remember(key: string, frame: AtlasFrameBitmap): void {
  // A Map keeps the order of first insertion, so setting a known key without deleting it would
  // leave it at its old place.
  ATLAS_FRAME_CACHE.delete(key);
  ATLAS_FRAME_CACHE.set(key, frame);
  if (ATLAS_FRAME_CACHE.size <= MOST_FRAMES) return;
  // The first key is the one unused for longest. Each call adds at most one picture, so removing
  // one is enough.
  for (const oldest of ATLAS_FRAME_CACHE.keys()) {
    ATLAS_FRAME_CACHE.delete(oldest);
    break;
  }
}

interface FramePlace {
  left: number;
  top: number;
  width: number;
  height: number;
}

function placeFrame(view: WorldMapView, frame: AtlasFrameBitmap): FramePlace {
  // A picture spanning 64,000 units in a view of 32,000 that is 800 pixels wide becomes 1600 wide.
  // The lower bound of 1 avoids dividing by zero.
  const width = (frame.spanX * view.width) / Math.max(1, view.spanX);
  const height = (width * frame.height) / frame.width;
  const { x, y } = mapWorldToScreen(view, frame.centerX, frame.centerY);
  return { left: x - width / 2, top: y - height / 2, width, height };
}

/** Stretches the picture of an earlier view into its place, until there is a new one. */
export function drawAtlasFrame(
  pen: CanvasRenderingContext2D,
  view: WorldMapView,
  frame: AtlasFrameBitmap,
): void {
  const { left, top, width, height } = placeFrame(view, frame);
  // After a large change of zoom the old picture is of no use: in a view 800 wide it is left out
  // above 4800 or below 120 pixels.
  if (width > 6 * view.width || width < 0.15 * view.width) return;
  pen.imageSmoothingEnabled = true;
  pen.imageSmoothingQuality = "high";
  pen.drawImage(frame.bitmap, left, top, width, height);
}
