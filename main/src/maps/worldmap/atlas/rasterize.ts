import { coastUndulation } from "@brindova/content/world-geography/undulation";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { BIOME_COLOURS, type Colour } from "../../cartography/colours";
import { wrapWorldX } from "../view";
import { buildLandMask, chamferDistance } from "./coast";
import { type AtlasGround, atlasGround } from "./land";

/** What a picture of the world shows. */
export interface AtlasTerrainRequest {
  id: number;
  /** In world units. */
  centerX: number;
  centerY: number;
  spanX: number;
  /** In pixels. */
  renderW: number;
  renderH: number;
}

export interface AtlasTerrainFrame {
  id: number;
  centerX: number;
  centerY: number;
  spanX: number;
  width: number;
  height: number;
  /** Red, green, blue and 255 for each pixel, row after row from the north-west. */
  pixels: Uint8ClampedArray<ArrayBuffer>;
}

const ROWS_PER_STEP = 32;
const COAST_CAP = 40;
/** The sea looks the same from here on, in pixels from the coast. */
const OPEN_SEA = 38;
/** More than the undulation can move a coast by, in world units. */
const MOST_UNDULATION = 1000;
const BEYOND: Colour = [8, 34, 62];
const DEEP: Colour = BIOME_COLOURS.DEEP_OCEAN;

/** Paints the world from above, pausing after every few rows. */
export function* rasterizeAtlasFrame(request: AtlasTerrainRequest): Generator<undefined, AtlasTerrainFrame> {
  const { id, centerX, centerY, spanX, renderW: width, renderH: height } = request;
  const pixelSize = spanX / width;
  const mask = buildLandMask(centerX, centerY, pixelSize, width, height);
  const coast = chamferDistance(mask, width, height, COAST_CAP);
  const heights = new Float32Array(width * height);
  const pixels = new Uint8ClampedArray(width * height * 4);
  const openSea = -OPEN_SEA - MOST_UNDULATION / pixelSize;
  for (let row = 0; row < height; row++) {
    const y = centerY + (row + 0.5 - height / 2) * pixelSize;
    const isWorld = y >= 0 && y < WORLD_DIMENSIONS.height;
    for (let column = 0; column < width; column++) {
      const at = row * width + column;
      if (!isWorld) put(pixels, at, BEYOND);
      else if (coast[at] <= openSea) put(pixels, at, DEEP);
      else {
        const x = wrapWorldX(centerX + (column + 0.5 - width / 2) * pixelSize);
        const inland = coast[at] + coastUndulation(x, y) / pixelSize;
        if (inland <= 0) put(pixels, at, seaColour(-inland));
        else {
          const ground = atlasGround(x, y, inland, pixelSize);
          heights[at] = ground.heightM;
          const hasNeighbours = row > 0 && column > 0;
          const rise = hasNeighbours ? heights[at - 1] + heights[at - width] - 2 * ground.heightM : 0;
          put(pixels, at, landColour(ground, rise, pixelSize));
        }
      }
    }
    if (row % ROWS_PER_STEP === ROWS_PER_STEP - 1) yield;
  }
  return { id, centerX, centerY, spanX, width, height, pixels };
}

function put(pixels: Uint8ClampedArray, pixel: number, [red, green, blue]: Colour): void {
  const at = pixel * 4;
  pixels[at] = toColourByte(red);
  pixels[at + 1] = toColourByte(green);
  pixels[at + 2] = toColourByte(blue);
  pixels[at + 3] = 255;
}

function toColourByte(value: number): number {
  return Math.trunc(Math.min(255, Math.max(0, value)));
}

/** In pixels from the coast, so that its bands are seen at every distance. */
function seaColour(offshore: number): Colour {
  if (offshore <= 1.25) return [14, 58, 74];
  if (offshore < 5) {
    const t = (offshore - 1.25) / 3.75;
    return [56 - 26 * t, 178 - 44 * t, 174 - 22 * t];
  }
  if (offshore < 16) {
    const t = (offshore - 5) / 11;
    return [30 - 12 * t, 134 - 52 * t, 152 - 34 * t];
  }
  const t = Math.min(1, (offshore - 16) / 22);
  return [18 - 8 * t, 82 - 40 * t, 118 - 42 * t];
}

/** `rise` is how much higher the ground to the west and north is, in metres. */
function landColour(ground: AtlasGround, rise: number, pixelSize: number): Colour {
  const { biome, heightM, snow } = ground;
  let [red, green, blue] = BIOME_COLOURS[biome];
  if (ground.inWaterfall) [red, green, blue] = [166, 232, 248];
  else if (ground.inRoute) {
    red = red * 0.38 + 218 * 0.62;
    green = green * 0.38 + 194 * 0.62;
    blue = blue * 0.38 + 146 * 0.62;
  }
  if (snow > 0.15) {
    const t = Math.min(0.92, (snow - 0.15) * 1.1);
    red += (238 - red) * t;
    green += (245 - green) * t;
    blue += (250 - blue) * t;
  }
  if (biome === "RIVER_WATER" || biome === "LAVA_FISSURE") return [red, green, blue];
  const steepness = Math.min(0.22, Math.max(0.03, (0.105 * 10_000) / Math.max(1800, pixelSize)));
  const light = Math.min(0.42, Math.max(-0.42, rise * steepness));
  const line = heightM >= 8 ? contourInk(heightM) : 0;
  if (light >= 0) {
    return [
      red * (1 + 0.72 * light) + 18 * light - line,
      green * (1 + 0.65 * light) + 13 * light - line,
      blue * (1 + 0.48 * light) - line,
    ];
  }
  return [
    red * (1 + 0.72 * light) - line,
    green * (1 + 0.62 * light) - line,
    blue * (1 + 0.48 * light) - line,
  ];
}

function contourInk(heightM: number): number {
  if (heightM >= 60 && heightM % 60 < 2) return 26;
  if (heightM >= 24 && heightM % 24 < 1.35) return 15;
  return heightM % 8 < 0.85 ? 6 : 0;
}
