/*
 * Holds the colours of each region's ground, stones and plants, and paints WebP pictures of strewn
 * stones and tufts from them. A painter sets up the canvas and a way to roll places; the strewing
 * sorts those places and rolls size, kind and colour with a generator of its own. All chance is
 * seeded, so the same shore gives the same picture each time.
 */
import type { RegionId } from "@brindova/content/world-geography/regions";
import type { Pen } from "../../main/src/maps/cartography/shapes";
import { fillEllipse, fillPolygon } from "../../main/src/maps/pictures/brush";
import { makeCanvas } from "./canvas";
import type { Colour } from "./textures";

/** The ground of each region from near, for the clearings at which islands are moored. */

interface Shore {
  ground: Colour;
  /** The texture whose grain it has. */
  grain: string;
  /**
   * Needs at least one colour, as one is picked by index; the same holds for the plants.
   */
  stones: readonly string[];
  plants: readonly string[];
  flower?: string;
}

export const SHORES: Readonly<Record<RegionId, Shore>> = {
  "coastal-meadow": {
    ground: [126, 164, 92],
    grain: "meadow-lush",
    stones: ["#8e938a", "#b7bbae"],
    plants: ["#5a8a48", "#86b05e"],
    flower: "#f2dc8e",
  },
  "reed-marsh": {
    ground: [96, 138, 96],
    grain: "marsh-wetland",
    stones: ["#6b7069", "#7d8a6c"],
    plants: ["#6f8f4c", "#9db06a"],
  },
  "wind-cliffs": {
    ground: [134, 150, 116],
    grain: "wind-cliff-turf",
    stones: ["#8e938a", "#aab0a4"],
    plants: ["#7b8a58", "#a3ad78"],
  },
  "dark-basalt": {
    ground: [92, 90, 92],
    grain: "basalt-ash",
    stones: ["#37383d", "#53545a", "#74747a"],
    plants: ["#5c6a44", "#7b8a58"],
  },
  "luminous-reef": {
    ground: [122, 176, 140],
    grain: "coral-shoal",
    stones: ["#c98f7c", "#dfb8a0"],
    plants: ["#4d9a80", "#7cc4be"],
    flower: "#f2b8c6",
  },
  "pale-shoals": {
    ground: [222, 208, 166],
    grain: "sand-beach",
    stones: ["#c4c5b4", "#e6e6d8"],
    plants: ["#a3ad78", "#c4c98e"],
  },
};

/** Always the same numbers between 0 and 1. */
function dice(seed: number): () => number {
  let state = seed;
  return () => {
    // Math.imul keeps the low 32 bits and the shift makes them unsigned, so the quotient can be 0
    // but never reaches 1.
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 2 ** 32;
  };
}

function tuft(pen: Pen, x: number, y: number, size: number, fill: string): void {
  // The more a blade leans, the lower its tip: at size 10 the one at -0.7 ends 7 to the left and
  // 7.5 up.
  for (const lean of [-0.7, -0.25, 0.2, 0.65]) {
    fillPolygon(
      pen,
      [
        x + lean * size * 0.3 - size * 0.08,
        y,
        x + lean * size,
        y - size * (1.1 - Math.abs(lean) * 0.5),
        x + lean * size * 0.3 + size * 0.08,
        y,
      ],
      fill,
    );
  }
}

function strew(
  pen: Pen,
  { stones, plants, flower }: Shore,
  count: number,
  place: () => readonly [number, number],
): void {
  // Seeded by the count, so both edge strips roll from the same sequence here and differ by their
  // places.
  const roll = dice(count);
  const one = (colours: readonly string[]) => colours[Math.floor(roll() * colours.length)];
  // Sorted from north to south, so that what stands nearer covers what is behind it.
  const places = Array.from({ length: count }, place).sort(([, a], [, b]) => a - b);
  for (const [x, y] of places) {
    const size = 12 + roll() * 20;
    if (roll() < 0.4) {
      fillEllipse(pen, x, y + size * 0.2, size * 0.75, size * 0.45, "rgba(20, 43, 36, 0.25)");
      fillEllipse(pen, x, y, size * 0.7, size * 0.45, one(stones));
      fillEllipse(
        pen,
        x - size * 0.15,
        y - size * 0.14,
        size * 0.35,
        size * 0.15,
        "rgba(255, 255, 255, 0.25)",
      );
    } else {
      tuft(pen, x, y, size * 1.4, one(plants));
      if (flower && roll() < 0.4) fillEllipse(pen, x, y - size, size * 0.2, size * 0.2, flower);
    }
  }
}

const [WIDE, STRIP] = [1024, 256];

/** What grows along the north of a clearing, and under it what grows along the south. */
export function paintShoreEdges(shore: Shore): Buffer {
  const { canvas, pen } = makeCanvas(WIDE, 2 * STRIP);
  for (const top of [0, STRIP]) {
    const roll = dice(top + 7);
    pen.save();
    // The clip keeps tall tufts of one strip out of the other.
    pen.beginPath();
    pen.rect(0, top, WIDE, STRIP);
    pen.clip();
    // Drawn flat, for it is shown seven times as wide as high.
    pen.translate(0, top);
    pen.scale(0.8, 2.8);
    // In the scaled space a strip is 1280 wide and about 91 high, so these ranges leave a margin
    // on each side.
    strew(pen, shore, 60, () => [80 + roll() * 1120, 40 + roll() * 46]);
    pen.restore();
  }
  return canvas.toBuffer("image/webp", 55);
}

export function paintShoreDetails(shore: Shore): Buffer {
  const { canvas, pen } = makeCanvas(STRIP, STRIP);
  const roll = dice(3);
  strew(pen, shore, 14, () => [30 + roll() * 196, 40 + roll() * 190]);
  return canvas.toBuffer("image/webp", 55);
}
