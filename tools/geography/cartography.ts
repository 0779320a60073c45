/*
 * Paints a piece of the world as a shaded map on paper and returns it as WebP bytes. Each pixel is
 * first sampled into land or sea, a colour and a height; passes over the whole grid then find how
 * far the sea lies from land and smooth the heights. Only then are the final colours made, from
 * slopes on land and from distances at sea, and the mountains drawn on top. Plates are measured in
 * atlas units, sampling is done in world units, and neighbours are found by pixel index.
 */
import { sceneryInBounds } from "@brindova/content/scenery/index";
import { isOpenSea, NO_COAST_DISTANCE, signedCoastDistance } from "@brindova/content/world-geography/coast";
import type { RegionId } from "@brindova/content/world-geography/regions";
import { type MacroSample, sampleMacro } from "@brindova/content/world-terrain/sampler";
import { sampleStarterIsland } from "@brindova/content/world-terrain/starter-island";
import { createCanvas, type SKRSContext2D } from "@napi-rs/canvas";
import { gradientNoise } from "./noise";
import { ATLAS_UNIT } from "./start";

/** A map as a cartographer would draw it. */
export interface Plate {
  /** In atlas units. */
  left: number;
  top: number;
  right: number;
  bottom: number;
  /**
   * Sets the size of the picture too: 100 units at 4 pixels each make 400 pixels.
   */
  pixelsPerUnit: number;
  /** Leaves the sea out, for maps that paint their own. */
  landOnly?: boolean;
  /** Fades into the plate of the whole world, on which it lies. */
  softEdge?: boolean;
}

type Colour = readonly [red: number, green: number, blue: number];

interface Ground {
  land: boolean;
  /**
   * At sea this is only the reef colour, darkened by its weight, from which the weight is read
   * back later.
   */
  colour: Colour;
  /** From 0 to 1. */
  height: number;
}

export function paintPlate(view: Plate): Buffer {
  const width = Math.round((view.right - view.left) * view.pixelsPerUnit);
  const height = Math.round((view.bottom - view.top) * view.pixelsPerUnit);
  // World units per pixel. The half added below puts each sample in the middle of its pixel.
  const step = ATLAS_UNIT / view.pixelsPerUnit;
  const at = (pixel: number, from: number) => from * ATLAS_UNIT + (pixel + 0.5) * step;
  const grounds: Ground[] = [];
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      grounds.push(groundAt(at(column, view.left), at(row, view.top), step));
    }
  }

  const offshore = distancesToLand(grounds, width);
  const heights = calmHeights(grounds, width);
  const canvas = createCanvas(width, height);
  const context = canvas.getContext("2d");
  const image = context.createImageData(width, height);
  grounds.forEach((ground, index) => {
    const x = view.left + (index % width) / view.pixelsPerUnit;
    const y = view.top + Math.floor(index / width) / view.pixelsPerUnit;
    // At the left edge a pixel serves as its own neighbour, or the end of the row above would be
    // read; the top row does likewise.
    const west = heights[index % width === 0 ? index : index - 1];
    const north = heights[index - width] ?? heights[index];
    const colour = ground.land
      ? lit(ground.colour, heights[index] * 2 - west - north, view.pixelsPerUnit)
      : seaColour(offshore[index] / view.pixelsPerUnit, x, y, ground.colour);
    // A fine and a broad noise tint land and sea alike. They follow the place on the map, not the
    // pixel, and the image data clamps what passes 255.
    const paper = 1 + 0.035 * gradientNoise(x / 1.7, y / 1.7, 91) + 0.03 * gradientNoise(x / 23, y / 23, 92);
    for (let channel = 0; channel < 3; channel++) image.data[index * 4 + channel] = colour[channel] * paper;
    image.data[index * 4 + 3] = view.landOnly && !ground.land ? 0 : 255 * edgeShare(view, x, y);
  });
  // Must come before the mountains, since putImageData replaces pixels instead of blending with
  // them.
  context.putImageData(image, 0, 0);
  drawMountains(context, view);
  return canvas.toBuffer("image/webp", 84);
}

const EDGE_UNITS = 16;

function edgeShare({ left, top, right, bottom, softEdge }: Plate, x: number, y: number): number {
  if (!softEdge) return 1;
  // The nearest of the four edges counts, with a soft start and end: 4 units inside, t is 0.25 and
  // the share about 0.16.
  const t = Math.min(1, Math.min(x - left, y - top, right - x, bottom - y) / EDGE_UNITS);
  return t * t * (3 - 2 * t);
}

// biome-ignore format: a region a line
const GRASS: Readonly<Record<RegionId, Colour>> = {
  "coastal-meadow": [172, 188, 118],
  "reed-marsh":     [164, 170, 116],
  "wind-cliffs":    [170, 182, 140],
  "dark-basalt":    [134, 124, 116],
  "luminous-reef":  [142, 182, 122],
  "pale-shoals":    [224, 208, 168],
};
const FOREST: Colour = [92, 126, 84];
const REEF: Colour = [118, 190, 176];

function groundAt(x: number, y: number, step: number): Ground {
  const coast = isOpenSea(x, y) ? -NO_COAST_DISTANCE : signedCoastDistance(x, y);
  const macro = sampleMacro(x, y);
  if (coast <= 0) return { land: false, colour: mix([0, 0, 0], REEF, macro.reefW), height: 0 };
  const starter = macro.region === "coastal-meadow" ? sampleStarterIsland(x, y, coast) : undefined;
  const rough = 0.06 * roughness(x / ATLAS_UNIT, y / ATLAS_UNIT);
  // Heights grow from 0 at the waterline to their full value over six pixels at any scale, so that
  // the shore is not shaded like a cliff.
  const shore = Math.min(1, coast / (6 * step));
  let colour = mix(GRASS["coastal-meadow"], FOREST, 0.75 * grove(x, y));
  if (!starter) {
    // The start's own island looks alike where its rules end.
    if (macro.region === "coastal-meadow") return { land: true, colour, height: (0.06 + rough) * shore };
    return { land: true, colour: landColour(macro), height: (macro.macroElev + rough) * shore };
  }
  // Each layer covers the ones before it, so the order matters: snow lies over sand and marsh,
  // lava over snow, and a river replaces whatever was there. A height of 55 m gives half of the
  // rock colour.
  colour = mix(colour, [150, 138, 122], Math.min(1, starter.heightM / 110));
  colour = mix(colour, [226, 208, 164], starter.sandFactor);
  colour = mix(colour, [124, 136, 96], starter.marshFactor);
  colour = mix(colour, [244, 246, 244], starter.snowFactor);
  colour = mix(colour, [206, 92, 50], starter.lavaFactor);
  if (starter.inRoute) colour = mix(colour, [226, 204, 154], 0.7);
  if (starter.riverFactor > 0.4) colour = [98, 152, 170];
  return { land: true, colour, height: (Math.min(1, starter.heightM / 150) + rough) * shore };
}

/** Hills as the pen sees them: none is finer than the finest plate's pixels, or close views would show a grid. */
function roughness(u: number, v: number): number {
  return gradientNoise(u / 1.3, v / 1.3, 96) + 1.6 * gradientNoise(u / 4.5, v / 4.5, 97);
}

/** The woods of the starting island, from 0 to 1. */
function grove(x: number, y: number): number {
  const [u, v] = [x / ATLAS_UNIT, y / ATLAS_UNIT];
  return Math.min(
    1,
    Math.max(0, 0.35 + 1.1 * gradientNoise(u / 13, v / 13, 93) + 0.5 * gradientNoise(u / 3, v / 3, 94)),
  );
}

function landColour({
  region,
  macroElev,
  macroForest,
  sandW,
  marshW,
  rockW,
  lavaW,
  snowW,
}: MacroSample): Colour {
  let colour = mix(GRASS[region], FOREST, Math.min(0.85, macroForest * 1.15));
  colour = mix(colour, [122, 142, 106], marshW * 0.6);
  colour = mix(colour, [232, 216, 172], sandW * 0.8);
  // Rock shows by its own weight or by elevation, whichever is more: an elevation of 0.8 gives
  // 0.5, and below 0.55 the second term is negative.
  colour = mix(
    colour,
    region === "dark-basalt" ? [92, 84, 84] : [158, 148, 132],
    Math.max(rockW, (macroElev - 0.55) * 2),
  );
  colour = mix(colour, [204, 88, 46], lavaW * 0.9);
  return mix(colour, [246, 248, 246], snowW);
}

/** Waterlines run along the coasts; farther out the sea deepens. */
function seaColour(offshore: number, x: number, y: number, reef: Colour): Colour {
  // The distance is in atlas units here. The root darkens the sea quickly near the coast: 8.5
  // units out, depth is 0.25 but the share already 0.5.
  const depth = Math.min(1, offshore / 34);
  const swell = 0.04 * gradientNoise(x / 31, y / 31, 95);
  let colour = mix([138, 178, 172], [70, 116, 130], Math.sqrt(depth) + swell);
  const lines = [1.4, 3.2, 5.6, 8.8];
  // The addition for each index makes the outer lines thinner and fainter: the last starts at
  // 0.18, so it shows only within 0.1 of its middle.
  const line = Math.min(...lines.map((at, index) => Math.abs(offshore - at) + index * 0.06));
  if (line < 0.28) colour = mix(colour, [214, 226, 208], 0.5 * (1 - line / 0.28));
  // Green tells the reef's weight: 95 of 190 is 0.5, which mixes in 0.275 of the reef colour.
  if (reef[1] > 0) colour = mix(colour, REEF, (reef[1] / REEF[1]) * 0.55);
  // The last half unit before land becomes the dark outline of the coast, whatever was mixed
  // above.
  return offshore < 0.5 ? [74, 88, 84] : colour;
}

function lit(colour: Colour, rise: number, pixelsPerUnit: number): Colour {
  // Height steps between pixels shrink as the scale grows; multiplying by it makes them slopes, so
  // that plates of different scales are shaded alike.
  const light = 1 + Math.min(0.3, Math.max(-0.34, rise * pixelsPerUnit * 1.1));
  return [colour[0] * light, colour[1] * light, colour[2] * light];
}

function mix(from: Colour, to: Colour, share: number): Colour {
  // Callers count on this clamp, as their shares may fall below 0 or pass 1.
  const t = Math.min(1, Math.max(0, share));
  return [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t, from[2] + (to[2] - from[2]) * t];
}

/** How far each pixel of the sea lies from land, in pixels. */
function distancesToLand(grounds: readonly Ground[], width: number): Float32Array {
  // Land starts at 0 and sea at a value no real distance reaches. On a plate without land it stays
  // so, which counts as full depth.
  const distances = Float32Array.from(grounds, ({ land }) => (land ? 0 : 1e6));
  const spread = (index: number, direction: 1 | -1) => {
    const column = index % width;
    for (const [dx, dy] of [
      [-1, 0],
      [-1, -1],
      [0, -1],
      [1, -1],
    ]) {
      const from = column + dx * direction;
      // Columns need this test, as the index would slip into another row. Beyond the first or last
      // row the array gives undefined, the sum is NaN and the comparison fails, so nothing
      // changes.
      if (from < 0 || from >= width) continue;
      const distance = distances[index + (dx + dy * width) * direction] + Math.sqrt(dx * dx + dy * dy);
      if (distance < distances[index]) distances[index] = distance;
    }
  };
  // The first pass carries distances rightward and down, the second back leftward and up. Each
  // builds on values it has just updated, so the direction of both loops matters.
  for (let index = 0; index < distances.length; index++) spread(index, 1);
  for (let index = distances.length - 1; index >= 0; index--) spread(index, -1);
  return distances;
}

/** Each height with those around it: the ground has ripples finer than a pixel, which would come out as a grid. */
function calmHeights(grounds: readonly Ground[], width: number): Float32Array {
  const averageAlong = (heights: Float32Array, step: number) =>
    heights.map((height, index) => {
      let [sum, count] = [0, 0];
      for (let away = -2; away <= 2; away++) {
        const near = index + away * step;
        // Sea is left out, or its zeros would pull the coast down. A sea pixel near land takes the
        // mean of that land, which softens the slope at the shore.
        if (!grounds[near]?.land) continue;
        sum += heights[near];
        count++;
      }
      return count > 0 ? sum / count : height;
    });
  const heights = Float32Array.from(grounds, ({ height }) => height);
  // First along the rows, then along the columns: inland, this makes the mean of a square of five
  // by five.
  return averageAlong(averageAlong(heights, 1), width);
}

/** A small drawn peak for every great mountain of the land. */
function drawMountains(context: SKRSContext2D, view: Plate): void {
  const scale = view.pixelsPerUnit / ATLAS_UNIT;
  const peaks = sceneryInBounds(
    view.left * ATLAS_UNIT,
    view.top * ATLAS_UNIT,
    view.right * ATLAS_UNIT,
    view.bottom * ATLAS_UNIT,
    "XL",
  );
  const drawn: { x: number; y: number }[] = [];
  for (const { wx, wy, worldW, spriteKey } of peaks) {
    const x = wx * scale - view.left * view.pixelsPerUnit;
    const y = wy * scale - view.top * view.pixelsPerUnit;
    const half = (worldW * scale) / 5;
    // The first peak keeps its place. Height differences count double, so with a half width of 10
    // peaks need 16 pixels side by side but only 8 one above the other.
    if (drawn.some((other) => Math.hypot(other.x - x, (other.y - y) * 2) < half * 1.6)) continue;
    drawn.push({ x, y });
    const tall = half * 1.5;
    const snowy = spriteKey !== "mtn-volcanic-peak";
    // The lighter western face; the darker eastern one shares its ridge, which meets the ground
    // right of the middle.
    shape(context, snowy ? "#cfc8b4" : "#8d7f78", [
      [x - half, y],
      [x, y - tall],
      [x + half * 0.2, y],
    ]);
    shape(context, snowy ? "#8f8874" : "#5a4d4a", [
      [x, y - tall],
      [x + half, y],
      [x + half * 0.2, y],
    ]);
    if (snowy)
      shape(context, "#f7f6ee", [
        [x - half * 0.3, y - tall * 0.7],
        [x, y - tall],
        [x + half * 0.3, y - tall * 0.7],
        [x + half * 0.05, y - tall * 0.58],
      ]);
    context.strokeStyle = "rgba(52, 50, 44, 0.75)";
    // Never thinner than 0.8 pixels, so that outlines survive on small scales.
    context.lineWidth = Math.max(0.8, view.pixelsPerUnit * 0.28);
    context.beginPath();
    context.moveTo(x - half, y);
    context.lineTo(x, y - tall);
    context.lineTo(x + half, y);
    context.stroke();
  }
}

function shape(
  context: SKRSContext2D,
  colour: string,
  points: readonly (readonly [x: number, y: number])[],
): void {
  context.fillStyle = colour;
  context.beginPath();
  for (const [x, y] of points) context.lineTo(x, y);
  context.fill();
}
