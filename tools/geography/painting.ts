/*
 * Turns a view of the world into a PNG file with named places marked on it. The terrain is first
 * sampled at the centre of each pixel, row by row, into one flat list. A second pass gives each
 * sample a colour by biome or sea depth and multiplies it by a light, which may need the samples
 * to the east and south; hence the whole list must exist before it starts. Marks go on last,
 * placed with the same scale and corner as the samples.
 */
import { writeFileSync } from "node:fs";
import type { BiomeId } from "@brindova/content/world-terrain/biomes";
import { sampleTerrain, type TerrainSample } from "@brindova/content/world-terrain/sampler";
import { createCanvas, type SKRSContext2D } from "@napi-rs/canvas";

/** A part of the world as a picture: its middle and width in world units, its size in pixels. */
export interface View {
  x: number;
  y: number;
  /**
   * Spans the width only; the height follows from square pixels, so 100,000 units at 1000 by 500
   * pixels show 50,000 units from top to bottom.
   */
  spanWu: number;
  width: number;
  height: number;
}

/** A named place, marked on the picture. */
export interface Mark {
  x: number;
  y: number;
  colour: string;
  label?: string;
}

type Colour = readonly [red: number, green: number, blue: number];

// biome-ignore format: a biome a line
const COLOURS: Record<BiomeId, Colour> = {
  DEEP_OCEAN:      [38, 84, 112],
  SHALLOW_REEF:    [88, 158, 160],
  SAND_BEACH:      [232, 214, 168],
  PALE_SHOAL:      [226, 218, 190],
  LAVA_FISSURE:    [214, 84, 40],
  RIVER_WATER:     [92, 150, 176],
  VOLCANIC_PEAK:   [74, 62, 66],
  MOUNTAIN_PEAK:   [222, 224, 222],
  REED_MARSH:      [150, 166, 104],
  PINE_HIGHLAND:   [70, 112, 88],
  DENSE_FOREST:    [86, 134, 78],
  MOUNTAIN_SLOPE:  [150, 142, 128],
  ROCKY_FOOTHILLS: [172, 164, 132],
  WIND_CLIFFS:     [166, 180, 138],
  BASALT_PLAIN:    [112, 106, 108],
  COASTAL_MEADOW:  [158, 186, 108],
};

/** Paints the ground as it is walked on, lit from the north-west. */
export function paint(view: View, marks: readonly Mark[], path: string): void {
  const { width, height } = view;
  const step = view.spanWu / width;
  const left = view.x - (width / 2) * step;
  const top = view.y - (height / 2) * step;
  const samples: TerrainSample[] = [];
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      samples.push(sampleTerrain(left + (column + 0.5) * step, top + (row + 0.5) * step));
    }
  }

  const canvas = createCanvas(width, height);
  const context = canvas.getContext("2d");
  const image = context.createImageData(width, height);
  samples.forEach((sample, index) => {
    // In the last column the next index would be the first pixel of the row below, so the sample
    // stands in for its own neighbour, as it does in the bottom row.
    const east = samples[index % width === width - 1 ? index : index + 1];
    const south = samples[index + width] ?? sample;
    const light = lightOn(sample, east, south, step);
    const colour = colourOf(sample);
    for (let channel = 0; channel < 3; channel++) image.data[index * 4 + channel] = colour[channel] * light;
    image.data[index * 4 + 3] = 255;
  });
  // This overwrites the pixels without blending, so marks drawn earlier would be lost.
  context.putImageData(image, 0, 0);
  for (const mark of marks) drawMark(context, mark, (mark.x - left) / step, (mark.y - top) / step);
  writeFileSync(path, canvas.toBuffer("image/png"));
}

function colourOf(sample: TerrainSample): Colour {
  // The biome colours reach 20 units past the coast into the water; beyond that, depth decides.
  if (sample.coastDist > -20) {
    const snow = sample.region === "dark-basalt" ? 0 : sample.snowFactor;
    return mix(COLOURS[sample.biome], [255, 255, 255], snow * 0.7);
  }
  const depth = Math.min(1, -sample.coastDist / 12_000);
  // The root darkens the water quickly near land: 3,000 units out, depth is 0.25 and the mix
  // already half way to the deep colour.
  const shelf = mix([112, 178, 182], COLOURS.DEEP_OCEAN, depth ** 0.5);
  return mix(shelf, [106, 190, 170], sample.reefFactor * 0.5);
}

function mix(from: Colour, to: Colour, share: number): Colour {
  return [0, 1, 2].map(
    (channel) => from[channel] + (to[channel] - from[channel]) * share,
  ) as unknown as Colour;
}

/** Close up the slope of the ground shades it; from afar the rise from one pixel to the next does. */
function lightOn(sample: TerrainSample, east: TerrainSample, south: TerrainSample, step: number): number {
  if (sample.coastDist <= 0) return 1;
  if (step < 200) return sample.hillshade;
  const rise = east.elevation - sample.elevation + (south.elevation - sample.elevation);
  return Math.min(1.22, Math.max(0.7, 1 - rise * 1.6));
}

function drawMark(context: SKRSContext2D, { colour, label }: Mark, x: number, y: number): void {
  context.fillStyle = colour;
  context.beginPath();
  context.arc(x, y, 3.5, 0, Math.PI * 2);
  context.fill();
  if (!label) return;
  context.font = "12px sans-serif";
  context.lineWidth = 3;
  context.strokeStyle = "rgba(20, 30, 40, 0.75)";
  // The dark outline comes first, so that the white letters cover its inner half and stay readable
  // on any ground.
  context.strokeText(label, x + 6, y + 4);
  context.fillStyle = "white";
  context.fillText(label, x + 6, y + 4);
}
