import { coastUndulation, MOST_UNDULATION } from "@brindova/content/world-geography/undulation";
import { WORLD_DIMENSIONS, wrapModulo } from "@brindova/content/world-geography/units";
import { BIOME_COLOURS, type Colour, mixColour } from "../../cartography/colours";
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
const BEYOND: Colour = [8, 34, 62];
const DEEP: Colour = BIOME_COLOURS.DEEP_OCEAN;

/** Paints the world from above, pausing after every few rows. */
export function* rasterizeAtlasFrame(request: AtlasTerrainRequest): Generator<undefined, AtlasTerrainFrame> {
  const { id, centerX, centerY, spanX, renderW: width, renderH: height } = request;
  const pixelSize = spanX / width;
  const mask = buildLandMask(centerX, centerY, pixelSize, width, height);
  const coast = chamferDistance(mask, width, height, COAST_CAP);
  const land = new Uint8Array(width * height);
  const heights = new Float32Array(width * height);
  const colours = [0, 1, 2].map(() => new Float32Array(width * height));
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
        const x = wrapModulo(centerX + (column + 0.5 - width / 2) * pixelSize, WORLD_DIMENSIONS.width);
        const inland = coast[at] + coastUndulation(x, y) / pixelSize;
        if (inland <= 0) put(pixels, at, seaColour(-inland));
        else {
          const ground = atlasGround(x, y, inland, pixelSize);
          land[at] =
            ground.biome === "RIVER_WATER" || ground.biome === "LAVA_FISSURE"
              ? FLOW
              : ground.inRoute
                ? WAY
                : COVER;
          heights[at] = ground.heightM;
          const colour = groundColour(ground);
          for (let channel = 0; channel < 3; channel++) colours[channel][at] = colour[channel];
        }
      }
    }
    if (row % ROWS_PER_STEP === ROWS_PER_STEP - 1) yield;
  }
  const reach = Math.min(9, Math.max(2, Math.round(GROVE / pixelSize)));
  const calmHeights = calm(land, heights, width, reach);
  yield;
  const [red, green, blue] = colours.map((channel) => calm(land, channel, width, reach));
  yield;
  for (let at = 0; at < land.length; at++) {
    if (!land[at]) continue;
    const own = calmHeights[at];
    const west = at % width > 0 && land[at - 1] ? calmHeights[at - 1] : own;
    const north = at >= width && land[at - width] ? calmHeights[at - width] : own;
    const colour: Colour = [red[at], green[at], blue[at]];
    // Water and lava have neither light nor lines.
    put(pixels, at, land[at] === FLOW ? colour : withRelief(colour, own, west + north - 2 * own, pixelSize));
  }
  return { id, centerX, centerY, spanX, width, height, pixels };
}

/** What a pixel of land shows. Ways and flows keep their edges. */
const [COVER, WAY, FLOW] = [1, 2, 3];
/** Groves and hillocks repeat at about this distance, in world units: seen from above they would be a grid of dots. */
const GROVE = 1600;

/** Each value with those of its own kind around it. */
function calm(land: Uint8Array, values: Float32Array, width: number, reach: number): Float32Array {
  return averageAlong(land, averageAlong(land, values, width, 1, reach), width, width, reach);
}

/** Along the rows with a step of 1, along the columns with one of the width. */
function averageAlong(land: Uint8Array, from: Float32Array, width: number, step: number, reach: number) {
  const to = new Float32Array(from.length);
  const height = from.length / width;
  const [lines, length, apart] = step === 1 ? [height, width, width] : [width, height, 1];
  for (let line = 0; line < lines; line++) {
    const start = line * apart;
    const sums = [0, 0, 0, 0];
    const counts = [0, 0, 0, 0];
    for (let entering = 0; entering < length + reach; entering++) {
      if (entering < length) {
        const at = start + entering * step;
        sums[land[at]] += from[at];
        counts[land[at]]++;
      }
      const leaving = entering - 2 * reach - 1;
      if (leaving >= 0) {
        const at = start + leaving * step;
        sums[land[at]] -= from[at];
        counts[land[at]]--;
      }
      const middle = entering - reach;
      if (middle < 0) continue;
      const at = start + middle * step;
      to[at] = sums[land[at]] / counts[land[at]];
    }
  }
  return to;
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

function groundColour({ biome, snow, inWaterfall, inRoute }: AtlasGround): Colour {
  let colour = BIOME_COLOURS[biome];
  if (inWaterfall) colour = [166, 232, 248];
  else if (inRoute) colour = mixColour(colour, [218, 194, 146], 0.62);
  return snow > 0.15 ? mixColour(colour, [238, 245, 250], Math.min(0.92, (snow - 0.15) * 1.1)) : colour;
}

/** `rise` is how much higher the ground to the west and north is, in metres. */
function withRelief([red, green, blue]: Colour, heightM: number, rise: number, pixelSize: number): Colour {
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
