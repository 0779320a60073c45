/*
 * Paints the repeating tile of the sea and the wide backdrop of the coast. The tile comes from the
 * water sheet, whose edges are blended with its middle before a tint goes over it. The backdrop is
 * built from back to front: shallow water, sand, meadow, trees, then shrubs. Its outlines are
 * fixed curves in canvas units, and the points where the layers start and end must agree with
 * them. Both pictures are made inside spriteCache, each under its own key.
 */
import type { Pen } from "../cartography/shapes";
import { fillEllipse, gradient, makePaintCanvas, softShadow, spriteCache } from "./brush";
import { drawPaintedSheet, drawSprite, paintedSheetImage } from "./sheets";

/** The sea, and the shore behind it. */

const SEA = 512;

export function paintSeaTexture(): HTMLCanvasElement {
  return spriteCache("sea", () => {
    const { canvas, pen } = makePaintCanvas(SEA);
    const water = paintedSheetImage("water");
    if (water) pen.drawImage(makeSeamlessTile(water, SEA), 0, 0, SEA, SEA);
    else drawPaintedSheet(pen, "water", 0, 0, SEA, SEA);
    // An even tint over the whole tile changes both sides of a seam alike, so the edges still fit.
    pen.fillStyle = "rgba(12, 74, 88, 0.24)";
    pen.fillRect(0, 0, SEA, SEA);
    return canvas;
  });
}

/** Its edges show the middle of the picture, so that it can be laid beside itself. */
export function makeSeamlessTile(image: CanvasImageSource, size = 512): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.width = size;
  canvas.height = size;
  // The pixels are read back below, which is what this hint tells the browser. Reading throws if
  // the image came from another origin without its permission.
  const pen = canvas.getContext("2d", { willReadFrequently: true });
  if (!pen) throw new Error("This browser has no canvas to paint on.");
  pen.drawImage(image, 0, 0, size, size);
  const picture = pen.getImageData(0, 0, size, size);
  // The data of an ImageData can't be replaced, only filled, so the blended bytes are copied into
  // it.
  picture.data.set(blendEdges(picture.data, size));
  pen.putImageData(picture, 0, 0);
  return canvas;
}

/**
 * Mixes each pixel with those half a tile away across, down and both. The result goes into an
 * array of its own, because every input pixel is still needed for others after its own place has
 * been computed.
 */
export function blendEdges(pixels: Uint8ClampedArray, size: number): Uint8ClampedArray {
  const blended = new Uint8ClampedArray(pixels.length);
  const half = Math.floor(size / 2);
  // The weight is 0 at the edge and 1 in the middle; for size 4 it runs 0, 0.5, 1, 0.5. The
  // shifted picture has its own seam in the middle, just where it counts for nothing.
  const weights = Array.from({ length: size }, (_, at) => Math.sin((Math.PI * at) / size) ** 2);
  for (let y = 0; y < size; y++) {
    // Wraps round the tile: with size 4, row 3 is paired with row 1.
    const otherY = (y + half) % size;
    for (let x = 0; x < size; x++) {
      const otherX = (x + half) % size;
      const [wx, wy] = [weights[x], weights[y]];
      const here = (y * size + x) * 4;
      const across = (y * size + otherX) * 4;
      const down = (otherY * size + x) * 4;
      const both = (otherY * size + otherX) * 4;
      for (let channel = 0; channel < 3; channel++) {
        // The four shares add up to 1, so brightness is kept. At (1, 0) in a tile of 4, wx is 0.5
        // and wy is 0: half comes from both and half from down.
        blended[here + channel] = Math.round(
          pixels[here + channel] * wx * wy +
            pixels[both + channel] * (1 - wx) * (1 - wy) +
            pixels[across + channel] * (1 - wx) * wy +
            pixels[down + channel] * wx * (1 - wy),
        );
      }
      // The result is opaque whatever the alpha of the input, which isn't read.
      blended[here + 3] = 255;
    }
  }
  return blended;
}

/**
 * The arguments of one bezierCurveTo, in its order. A curve starts where the one before it ended,
 * so the first needs a moveTo or lineTo ahead of it.
 */
type Curve = readonly [
  controlX: number,
  controlY: number,
  secondX: number,
  secondY: number,
  x: number,
  y: number,
];

/**
 * Runs from west to east, starting at (0, 960). The control points on both sides of x 1000 share
 * its height, which keeps the joint smooth.
 */
const BEACH_TOP: readonly Curve[] = [
  [450, 1005, 700, 1038, 1000, 1038],
  [1300, 1038, 1550, 1005, 2000, 960],
];
/**
 * Runs back from east to west, starting at (2000, 1058), so that it closes the beach when drawn
 * after its top.
 */
const WATERLINE: readonly Curve[] = [
  [1550, 1094, 1280, 1118, 1000, 1118],
  [720, 1118, 450, 1094, 0, 1058],
];
/**
 * Also from east to west, starting at (2000, 985). It lies lower than the top of the beach, 1052
 * against 1038 at x 1000, so no gap opens between grass and sand.
 */
const MEADOW_EDGE: readonly Curve[] = [
  [1550, 1024, 1300, 1052, 1000, 1052],
  [700, 1052, 450, 1024, 0, 985],
];

// biome-ignore format: a patch a line
const PATCHES: readonly (readonly [x: number, y: number, radiusX: number, radiusY: number, colour: string])[] = [
  [340, 740, 250, 76, "rgba(148, 174, 102, 0.26)"],
  [1650, 760, 260, 78, "rgba(148, 174, 102, 0.24)"],
  [580, 560, 320, 96, "rgba(72, 118, 72, 0.28)"],
  [1420, 580, 300, 92, "rgba(72, 118, 72, 0.26)"],
  [980, 320, 420, 120, "rgba(58, 102, 62, 0.28)"],
  [260, 360, 280, 88, "rgba(128, 158, 90, 0.18)"],
  [1740, 340, 290, 90, "rgba(128, 158, 90, 0.18)"],
];
type Box = readonly [x: number, y: number, width: number, height: number];
// biome-ignore format: a few trees a line
const TREES: readonly Box[] = [
  [260, 780, 90, 108], [460, 820, 84, 100], [1480, 815, 86, 104], [1690, 775, 92, 110], [680, 620, 82, 98],
  [1310, 625, 84, 100], [380, 500, 88, 106], [1020, 470, 92, 110], [1620, 510, 88, 106],
];
// biome-ignore format: a few shrubs a line
const SHRUBS: readonly Box[] = [
  [610, 905, 64, 54], [1325, 900, 64, 54], [250, 935, 60, 50], [1710, 925, 62, 52], [530, 962, 54, 46],
  [1430, 960, 54, 46],
];

/** 2000 by 1200 units, the sea below. */
export function paintCoastalShore(): HTMLCanvasElement {
  return spriteCache("coastal-shore-backdrop", () => {
    const { canvas, pen } = makePaintCanvas(2000, 1200);
    pen.fillStyle = gradient(
      pen,
      [0, 1020, 0, 1200],
      [
        [0, "rgba(98, 188, 178, 0.78)"],
        [0.55, "rgba(54, 148, 150, 0.36)"],
        [1, "rgba(15, 75, 88, 0)"],
      ],
    );
    pen.fillRect(0, 1020, 2000, 180);
    // The sand has to come before the meadow, which covers its upper rim.
    layBeach(pen);
    layMeadow(pen);
    for (const [x, y, width, height] of TREES) {
      // Centred under the trunk and a little above the lower edge of the box: the first tree, at
      // (260, 780) and 90 by 108, gets its shadow at (305, 880).
      softShadow(pen, x + width / 2, y + height - 8, 0.32 * width, 8);
      drawSprite(pen, "tree", x, y, width, height);
    }
    for (const box of SHRUBS) drawSprite(pen, "shrub", ...box);
    return canvas;
  });
}

function layBeach(pen: Pen): void {
  pen.fillStyle = "#d8c28e";
  pen.beginPath();
  pen.moveTo(0, 960);
  for (const curve of BEACH_TOP) pen.bezierCurveTo(...curve);
  pen.lineTo(2000, 1058);
  for (const curve of WATERLINE) pen.bezierCurveTo(...curve);
  // Filling closes the path by a straight line up the western edge, from (0, 1058) to (0, 960).
  pen.fill();
  // Two lines of foam along the same curve, the second 14 units further down, fainter and thinner.
  for (const [down, alpha, width] of [
    [0, 0.56, 3],
    [14, 0.28, 2],
  ]) {
    pen.strokeStyle = `rgba(240, 250, 246, ${alpha})`;
    pen.lineWidth = width;
    pen.beginPath();
    pen.moveTo(2000, 1058 + down);
    for (const [x1, y1, x2, y2, x, y] of WATERLINE)
      pen.bezierCurveTo(x1, y1 + down, x2, y2 + down, x, y + down);
    pen.stroke();
  }
}

function layMeadow(pen: Pen): void {
  // The gradient ends at 1045 but the meadow reaches 1052; below its end the last colour simply
  // goes on.
  pen.fillStyle = gradient(
    pen,
    [0, 0, 0, 1045],
    [
      [0, "#3f6745"],
      [0.45, "#527e51"],
      [0.78, "#6d9458"],
      [1, "#8aa564"],
    ],
  );
  pen.beginPath();
  pen.moveTo(0, 0);
  pen.lineTo(2000, 0);
  pen.lineTo(2000, 985);
  for (const curve of MEADOW_EDGE) pen.bezierCurveTo(...curve);
  pen.fill();
  for (const patch of PATCHES) fillEllipse(pen, ...patch);
}
