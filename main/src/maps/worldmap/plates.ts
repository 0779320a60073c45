/*
 * Loads the painted pictures of the world and its regions and draws them behind the map. The hook
 * asks for all pictures, gets those already loaded, and asks again whenever one more arrives. The
 * pictures live in one cache for the page, so a second map finds them there.
 */
import { REGION_PLATE_BOXES } from "@brindova/content/world-geography/plates";
import { REGION_ORDER, type RegionId } from "@brindova/content/world-geography/regions";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { useEffect, useState } from "react";
import { assetUrl } from "../../page/assets";
import { type MapTier, mapWorldToScreen, type WorldMapView } from "./view";

/** The painted pictures of the world and of its regions. */
export interface AtlasPlates {
  world: HTMLImageElement | null;
  regions: Partial<Record<RegionId, HTMLImageElement>>;
  /** There is something to look at. */
  ready: boolean;
}

const ATLAS_PLATE_VERSION = "3";
/**
 * Runs while the module loads, so the version must already be set above it.
 */
const WORLD_PLATE = plateUrl("world-master-v1");

/** Shared by all maps of the page. */
const PLATE_IMAGE_CACHE = new Map<string, HTMLImageElement>();

function plateUrl(name: string): string {
  return `/game/atlas/${name}.webp?v=${ATLAS_PLATE_VERSION}`;
}

/** The picture, if it is there; else it is loaded, and `onLoad` tells when to ask again. */
export function loadPlateImage(url: string, onLoad: () => void): HTMLImageElement | null {
  if (typeof Image === "undefined") return null;
  const known = PLATE_IMAGE_CACHE.get(url);
  // A picture that failed is also complete, but has no width; only the width shows that it can be
  // drawn.
  if (known?.complete && known.naturalWidth > 0) return known;
  if (known && !known.complete) {
    // Asking again with the same function adds no second listener.
    known.addEventListener("load", onLoad, { once: true });
    return null;
  }
  const image = new Image();
  image.decoding = "async";
  image.addEventListener("load", onLoad, { once: true });
  image.addEventListener("error", () => {
    // A later try may have taken this place in the cache, and the late failure of an older picture
    // must not remove it.
    if (PLATE_IMAGE_CACHE.get(url) === image) PLATE_IMAGE_CACHE.delete(url);
  });
  // Set after the listeners, so that they are in place before loading begins.
  image.src = url;
  PLATE_IMAGE_CACHE.set(url, image);
  return null;
}

const NO_PLATES: AtlasPlates = { world: null, regions: {}, ready: false };

export function useAtlasPlates(enabled: boolean, preferred: RegionId): AtlasPlates {
  const [plates, setPlates] = useState(NO_PLATES);
  useEffect(() => {
    if (!enabled) return;
    // Listeners stay on the cached pictures after the effect ends; this flag keeps them from
    // setting the state for an old region or a closed map.
    let isAsking = true;
    const ask = () => {
      if (isAsking) setPlates(loadPlates(preferred, ask));
    };
    ask();
    return () => {
      isAsking = false;
    };
  }, [enabled, preferred]);
  return plates;
}

function loadPlates(preferred: RegionId, onLoad: () => void): AtlasPlates {
  const world = loadPlateImage(assetUrl(WORLD_PLATE), onLoad);
  const regions: AtlasPlates["regions"] = {};
  // The preferred region goes first, so its picture is requested before those of the others.
  for (const region of [preferred, ...REGION_ORDER.filter((id) => id !== preferred)]) {
    const image = loadPlateImage(assetUrl(plateUrl(`${region}-plate-v1`)), onLoad);
    if (image) regions[region] = image;
  }
  // The world's picture or the preferred region's is enough; the rest may follow later.
  return { world, regions, ready: world !== null || regions[preferred] !== undefined };
}

/** The painted world, as often side by side as the view needs it. */
export function drawAtlasBackdrop(
  pen: CanvasRenderingContext2D,
  view: WorldMapView,
  tier: MapTier,
  { world, regions }: AtlasPlates,
): void {
  const scale = view.width / Math.max(1, view.spanX);
  const width = WORLD_DIMENSIONS.width * scale;
  const height = WORLD_DIMENSIONS.height * scale;
  const centre = mapWorldToScreen(view, WORLD_DIMENSIONS.width / 2, WORLD_DIMENSIONS.height / 2);
  const [left, top] = [centre.x - width / 2, centre.y - height / 2];
  // With the canvas 1000 wide, the world 1200 and left at 300, a second copy at -900 fills the gap
  // on the left, and none is needed on the right.
  const lefts = [left];
  if (left > 0) lefts.push(left - width);
  if (left + width < view.width) lefts.push(left + width);
  pen.imageSmoothingEnabled = true;
  pen.imageSmoothingQuality = "high";
  if (world) for (const copy of lefts) pen.drawImage(world, copy, top, width, height);
  if (tier === "world") return;
  // Boxes are in thousandths of the world's width, down as well as across. On a world 2000 pixels
  // wide, 100 to 250 covers 300 pixels.
  const unit = width / 1000;
  for (const region of REGION_ORDER) {
    const image = regions[region];
    if (!image) continue;
    const [minX, minY, maxX, maxY] = REGION_PLATE_BOXES[region];
    for (const copy of lefts) {
      const [x, y] = [copy + minX * unit, top + minY * unit];
      const [w, h] = [(maxX - minX) * unit, (maxY - minY) * unit];
      if (x < view.width && y < view.height && x + w > 0 && y + h > 0) pen.drawImage(image, x, y, w, h);
    }
  }
}
