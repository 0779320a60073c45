import { createCanvas } from "@napi-rs/canvas";

/** Grounds that repeat without seams: one colour, with a grain that is told by a few numbers. */

const SIZE = 512;

export type Colour = readonly [red: number, green: number, blue: number];

interface Grain {
  /** How many patches lie side by side, from broad to fine, and how much each lightens and darkens. */
  patches: readonly (readonly [count: number, strength: number])[];
  /** Patches are drawn out to the side that many times. */
  stretch?: number;
  /** What shines through where the patches are lightest. */
  accent?: Colour;
}

// biome-ignore format: a ground a line
export const GRAINS: Readonly<Record<string, Grain>> = {
  "meadow-lush":     { patches: [[6, 9], [24, 8], [96, 10]], accent: [142, 176, 92] },
  "forest-floor":    { patches: [[8, 10], [40, 10], [110, 8]], accent: [104, 112, 66] },
  "forest-canopy":   { patches: [[12, 12], [30, 20], [90, 8]], accent: [84, 132, 66] },
  "sand-beach":      { patches: [[5, 5], [64, 4], [160, 5]], stretch: 2 },
  "rocky-foothills": { patches: [[7, 12], [22, 14], [80, 9]], accent: [126, 140, 92] },
  "mountain-rock":   { patches: [[6, 14], [20, 16], [70, 10]] },
  "mountain-snow":   { patches: [[6, 6], [30, 4]], accent: [255, 255, 255] },
  "river-bed":       { patches: [[8, 8], [28, 9]], stretch: 3, accent: [120, 190, 196] },
  "marsh-wetland":   { patches: [[9, 12], [32, 10], [100, 8]], accent: [92, 148, 134] },
  "wind-cliff-turf": { patches: [[8, 8], [36, 9], [120, 7]], stretch: 2 },
  "basalt-ash":      { patches: [[7, 8], [26, 10], [90, 8]] },
  "volcanic-lava":   { patches: [[7, 26], [22, 24]], accent: [255, 190, 84] },
  "coral-shoal":     { patches: [[8, 10], [26, 10], [64, 6]], accent: [132, 206, 178] },
  "ocean-deep":      { patches: [[5, 6], [18, 6], [48, 4]], stretch: 2 },
};

export function paintTexture(colour: Colour, { patches, stretch = 1, accent }: Grain): Buffer {
  const canvas = createCanvas(SIZE, SIZE);
  const pen = canvas.getContext("2d");
  const image = pen.createImageData(SIZE, SIZE);
  for (let y = 0, at = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++, at += 4) {
      let light = 0;
      patches.forEach(([count, strength], seed) => {
        const columns = Math.max(1, Math.round(count / stretch));
        light += strength * wrappedNoise((x / SIZE) * columns, (y / SIZE) * count, columns, count, seed + 1);
      });
      const share = accent ? Math.min(0.6, Math.max(0, light - 6) / 24) : 0;
      for (let channel = 0; channel < 3; channel++) {
        const base = colour[channel] + light;
        image.data[at + channel] = accent ? base + (accent[channel] - base) * share : base;
      }
      image.data[at + 3] = 255;
    }
  }
  pen.putImageData(image, 0, 0);
  return canvas.toBuffer("image/webp", 72);
}

/** From -1 to 1, the same again after so many columns and rows. */
function wrappedNoise(x: number, y: number, columns: number, rows: number, seed: number): number {
  const [column, row] = [Math.floor(x), Math.floor(y)];
  const ease = (t: number) => t * t * (3 - 2 * t);
  const [u, v] = [ease(x - column), ease(y - row)];
  const corner = (dx: number, dy: number) => scatter((column + dx) % columns, (row + dy) % rows, seed);
  const north = corner(0, 0) * (1 - u) + corner(1, 0) * u;
  const south = corner(0, 1) * (1 - u) + corner(1, 1) * u;
  return north * (1 - v) + south * v;
}

function scatter(column: number, row: number, seed: number): number {
  let hash = Math.imul(column, 0x27d4eb2d) ^ Math.imul(row, 0x165667b1) ^ Math.imul(seed, 0x9e3779b1);
  hash = Math.imul(hash ^ (hash >>> 15), 0x85ebca6b);
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 31 - 1;
}
