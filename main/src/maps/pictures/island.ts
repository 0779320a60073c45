/*
 * Paints the home island in layers that are meant to lie on each other: sand, meadow, fixtures and
 * the walking sailor. The painters hand spriteCache a key that names whatever the picture depends
 * on, and do their work in the function that goes with it. The layouts are plain numbers in units
 * of the canvas they are painted on, so a change of canvas size has to be carried through to them.
 * The meadow is painted on a canvas of its own first, because its edge is faded by erasing.
 */
import { table } from "@brindova/content/table";
import type { Pen } from "../cartography/shapes";
import { fillEllipse, fillRoundRect, makePaintCanvas, softShadow, spriteCache } from "./brush";
import { PAINTED_SPRITE_CROPS, type SpriteKey } from "./crops";
import type { SailorDirection } from "./order";
import { drawSprite, paintedSheetImage } from "./sheets";

/** The ground of a home island, what stands on every one from the start, and who walks on it. */

export type FixtureName = "cabin" | "tree" | "shrub" | "Grove" | "Gale" | "Glow" | "Unfitted";

/** In world units from the corner of the island; x and y are the foot. */
export const HOME_DECOR_LAYOUT = Object.freeze([
  { key: "cabin", x: 80, y: 128, width: 112, height: 130 },
  { key: "heart", x: 224, y: 94, width: 88, height: 92 },
  { key: "tree", x: 18, y: 76, width: 64, height: 82 },
  { key: "tree", x: 298, y: 248, width: 58, height: 74 },
  { key: "shrub", x: 26, y: 224, width: 28, height: 28 },
  { key: "shrub", x: 296, y: 86, width: 28, height: 28 },
  { key: "shrub", x: 46, y: 24, width: 26, height: 26 },
  { key: "shrub", x: 274, y: 24, width: 26, height: 26 },
] as const);

/** Where in its height a fixture stands on the ground. */
export const FIXTURE_FOOT = 134 / 144;

type Numbers4 = readonly [number, number, number, number];
const heart = { shadow: [65, 131, 43, 10], at: [16, 18, 96, 116] } as const;

/**
 * On a canvas of 128 by 144. The pictures end at y = 134, the shrub at 133, which is the height
 * that FIXTURE_FOOT expresses as a share; a box that ends elsewhere would float or sink.
 */
const FIXTURES = table<Record<FixtureName, { shadow: Numbers4; at: Numbers4 }>>({
  cabin: { shadow: [68, 134, 51, 12], at: [8, 6, 112, 128] },
  tree: { shadow: [65, 131, 37, 10], at: [6, 1, 112, 133] },
  shrub: { shadow: [64, 129, 43, 8], at: [12, 43, 104, 90] },
  Grove: heart,
  Gale: heart,
  Glow: heart,
  Unfitted: { ...heart, at: [16, 57, 96, 77] },
});

export const FIXTURE_NAMES = Object.keys(FIXTURES) as readonly FixtureName[];

export function paintFixtureSprite(name: FixtureName): HTMLCanvasElement {
  return spriteCache(name, () => {
    const { canvas, pen } = makePaintCanvas(128, 144);
    softShadow(pen, ...FIXTURES[name].shadow);
    drawSprite(pen, name, ...FIXTURES[name].at);
    return canvas;
  });
}

export function paintSailorFrame(direction: SailorDirection, frame: number): HTMLCanvasElement {
  // The cast hides a wrong frame from the compiler. The frame has to be a whole number from 0 to
  // 5, or there is no row, and reading its crop below throws.
  const key = `sailor-${direction}-${frame}` as SpriteKey;
  return spriteCache(key, () => {
    const { canvas, pen } = makePaintCanvas(64);
    const [, , width, height] = PAINTED_SPRITE_CROPS[key].crop;
    // The height is fixed at 49 and the width follows the crop, so the sailor does not change size
    // between steps: frame 0 to the south is about 20.8 wide, and the widest, frame 5 to the west,
    // about 41.2.
    const shown = Math.min(48, (49 * width) / height);
    softShadow(pen, 32, 54, 11, 4);
    // The feet come to y = 54, the middle of the shadow.
    drawSprite(pen, key, 32 - shown / 2, 5, shown, 49);
    return canvas;
  });
}

// biome-ignore format: a stone a line would be long
const STONES: readonly Numbers4[] = [
  [208, 208, 21, 16],
  [208, 164, 12, 9], [208, 126, 11, 8], [208, 86, 12, 9], [208, 250, 12, 9], [208, 290, 12, 9], [208, 330, 13, 9],
  [162, 208, 10, 8], [120, 208, 11, 8], [82, 208, 10, 8], [254, 208, 10, 8], [296, 208, 11, 8], [334, 208, 10, 8],
];

/** 416 by 448 units; the paths cross at the middle of the island. */
export function paintMeadowInteriorGround(): HTMLCanvasElement {
  return spriteCache("ground", () => {
    const work = makePaintCanvas(416, 448);
    coverWithGrass(work.pen);
    const path = "rgba(218, 196, 146, 0.78)";
    fillRoundRect(work.pen, 190, 56, 36, 302, path, 16);
    fillRoundRect(work.pen, 60, 191, 296, 34, path, 16);
    fillEllipse(work.pen, 208, 208, 34, 28, path);
    for (const stone of STONES) layStone(work.pen, stone);
    fadeToShore(work.pen);
    // The shrubs go on a second canvas, after the fade, so that they are not thinned out with the
    // grass at the edge.
    const { canvas, pen } = makePaintCanvas(416, 448);
    pen.drawImage(work.canvas, 0, 0, 416, 448);
    drawSprite(pen, "meadow-shrub", 74, 72, 42, 30);
    drawSprite(pen, "meadow-shrub", 302, 74, 40, 28);
    return canvas;
  });
}

/** The sand under the meadow, as large: one can walk into the corners of the island's square. */
export function paintHomeShore(): HTMLCanvasElement {
  return spriteCache("home-shore", () => {
    const { canvas, pen } = makePaintCanvas(416, 448);
    // Lays a rounded square and an ellipse in one colour; the first number pushes both outwards on
    // every side, so 5 turns the square of 326 into one of 336.
    const lay = (wider: number, blurPx: number, fill: string) => {
      pen.filter = `blur(${blurPx}px)`;
      fillRoundRect(pen, 45 - wider, 45 - wider, 326 + 2 * wider, 326 + 2 * wider, fill, 70);
      fillEllipse(pen, 208, 206, 190 + wider, 180 + wider, fill);
    };
    // The shallow water goes first, wider and softer, so that it shows as a rim around the sand.
    lay(5, 10, "rgba(138, 224, 206, 0.6)");
    lay(0, 3, "#e0cd9b");
    pen.filter = "none";
    return canvas;
  });
}

function coverWithGrass(pen: Pen): void {
  const grass = paintedSheetImage("coastal-meadow-interior");
  // Without the sheet, or without a pattern from it, the plain green gradient below is used.
  const pattern = grass && pen.createPattern(grass, "repeat");
  if (pattern) {
    pen.fillStyle = pattern;
    pen.fillRect(0, 0, 416, 448);
    return;
  }
  const light = pen.createRadialGradient(208, 196, 44, 208, 204, 192);
  light.addColorStop(0, "#8db066");
  light.addColorStop(0.62, "#7da15d");
  light.addColorStop(0.88, "#6f9555");
  light.addColorStop(1, "rgba(111, 149, 85, 0)");
  fillEllipse(pen, 208, 204, 186, 174, light);
}

function layStone(pen: Pen, [x, y, radiusX, radiusY]: Numbers4): void {
  pen.save();
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2);
  // The picture of the stone is square-cornered and reaches 6 units beyond the ellipse on each
  // side; the clip rounds it. It is lifted before the outline is drawn, since it would cut off the
  // outer half of that stroke.
  pen.clip();
  drawSprite(pen, "stone", x - radiusX - 6, y - radiusY - 6, radiusX * 2 + 12, radiusY * 2 + 12);
  pen.restore();
  pen.strokeStyle = "rgba(72, 82, 62, 0.35)";
  pen.lineWidth = 1;
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2);
  pen.stroke();
}

function fadeToShore(pen: Pen): void {
  const mask = pen.createRadialGradient(208, 204, 130, 208, 204, 192);
  mask.addColorStop(0, "rgba(0, 0, 0, 1)");
  mask.addColorStop(0.7, "rgba(0, 0, 0, 0.98)");
  mask.addColorStop(0.9, "rgba(0, 0, 0, 0.38)");
  mask.addColorStop(1, "rgba(0, 0, 0, 0)");
  // Keeps what is already painted in the measure of the mask's opacity, and clears the canvas
  // outside the ellipse. The gradient starts to fall off clearly at a radius of about 173, and is
  // down to 0.38 near 186.
  pen.globalCompositeOperation = "destination-in";
  fillEllipse(pen, 208, 204, 192, 178, mask);
  // Left as it was, the mode would make the next shape on this pen erase the meadow too.
  pen.globalCompositeOperation = "source-over";
}
