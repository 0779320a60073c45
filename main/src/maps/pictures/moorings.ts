/*
 * Paints the decks between islands and shore, and the skiff beside them. A deck's canvas is larger
 * than the deck itself, to leave room for shadows, posts and shallows, and the extra matches
 * DECK_MARGINS, so a change to one needs the same change in the other. What a picture depends on,
 * such as its size or direction, goes into its key for spriteCache. Within a picture the order is
 * from the bottom up: shadow, surface, edges, then rails or boat fittings.
 */
import type { Pen } from "../cartography/shapes";
import {
  fillEllipse,
  fillRoundRect,
  makePaintCanvas,
  outlineRoundRect,
  radial,
  softShadow,
  spriteCache,
  strokePolyline,
  within,
} from "./brush";
import { isImageReady } from "./images";
import type { RegionGround } from "./RegionPlates";
import { drawPaintedSheet, drawSprite } from "./sheets";

/** What joins home islands to each other and to a shore. */

export type DeckKind = "bridge" | "gangplank" | "clearing";

/**
 * Width and height are those of the deck alone, without the margins below.
 */
export interface Deck {
  kind: DeckKind;
  width: number;
  height: number;
  /** Of a clearing. */
  landingId?: string;
}

/** How far each picture reaches beyond its deck, in units. */
export const DECK_MARGINS: Readonly<
  Record<DeckKind, { left: number; top: number; width: number; height: number }>
> = {
  bridge: { left: 0, top: 0, width: 0, height: 8 },
  gangplank: { left: 8, top: 6, width: 16, height: 20 },
  clearing: { left: 48, top: 48, width: 96, height: 96 },
};

/** Between two islands. */
export function paintPlankBridge(isVertical: boolean): HTMLCanvasElement {
  return spriteCache(`bridge-${isVertical}`, () => {
    // The long side lies across the way one walks: a vertical bridge is 64 wide and spans 32.
    const [width, height] = isVertical ? [64, 32] : [32, 64];
    const { canvas, pen } = makePaintCanvas(width, height + 8);
    pen.fillStyle = "#102f3980";
    // The planks cover this shadow except for the lowest 7 units, which show beneath the bridge.
    pen.fillRect(2, 5, width - 2, height + 2);
    drawSprite(pen, "wood", 0, 0, width, height);
    for (let seam = 0; seam <= 30; seam += 6)
      strokePolyline(pen, isVertical ? [0, seam, 64, seam] : [seam, 0, seam, 64], "#604b35");
    for (const rail of [3, 61])
      strokePolyline(pen, isVertical ? [rail, 0, rail, 32] : [0, rail, 32, rail], "#e6cb91", 2);
    return canvas;
  });
}

/** From the islands to the shore. */
export function paintGangplank(width: number, height: number): HTMLCanvasElement {
  return spriteCache(`shore-gangplank:${width}x${height}`, () => {
    const { canvas, pen } = makePaintCanvas(width + 16, height + 20);
    const isAcross = width >= height;
    fillRoundRect(pen, 8, 12, width, height + 4, "rgba(14, 45, 54, 0.42)", 8);
    // Boards of 32 units along the longer side, the last one cut to what is left: a length of 80
    // gives 32, 32 and 16.
    for (let along = 0; along < Math.max(width, height); along += 32) {
      const board: [number, number, number, number] = isAcross
        ? [8 + along, 6, Math.min(32, width - along), height]
        : [8, 6 + along, width, Math.min(32, height - along)];
      within(pen, board, 4, () => drawSprite(pen, "wood", ...board));
      outlineRoundRect(pen, ...board, "#4e3926", 1.2, 4);
    }
    // Both rails run 3 units inside the edge of the deck, which starts at x = 8 and y = 6.
    for (const rail of isAcross ? [9, 3 + height] : [11, 5 + width]) {
      const line = (up: number) =>
        isAcross ? [10, rail - up, 6 + width, rail - up] : [rail, 8, rail, 4 + height];
      // The light line lies one unit higher than the dark one when the plank runs across; on an
      // upright plank both have the same place. The posts, too, belong to the plank that runs
      // across, 6 units from its ends and in the middle.
      strokePolyline(pen, line(0), "#5a422b", 4);
      strokePolyline(pen, line(1), "#e5cb90", 2);
      if (isAcross) for (const x of [14, 8 + width / 2, width + 2]) standPost(pen, x, rail);
    }
    return canvas;
  });
}

function standPost(pen: Pen, x: number, y: number): void {
  softShadow(pen, x, y + 3, 6, 3);
  fillEllipse(pen, x, y, 4.5, 4.5, "#4d3723");
  fillEllipse(pen, x, y - 1, 2.8, 2.8, "#dfbe82");
}

/** The ground ashore: of its region when that has arrived, otherwise of the home islands. */
export function paintShoreClearing(
  landingId: string,
  width: number,
  height: number,
  { interior, edges, details }: Partial<RegionGround> = {},
): HTMLCanvasElement {
  // All three pictures are needed, because the ground and its edges are painted together or not at
  // all.
  const isReady = isImageReady(interior) && isImageReady(edges) && isImageReady(details);
  // Whether the region's pictures have arrived is part of the key, so a clearing painted earlier
  // with the home ground does not stand in for the finished one.
  return spriteCache(`shore-clearing:${landingId}:${width}x${height}:${isReady}`, () => {
    const { canvas, pen } = makePaintCanvas(width + 96, height + 96);
    // The middle of the deck, whose corner lies at (48, 48).
    const [x, y] = [width / 2 + 48, height / 2 + 48];
    const shallows = radial(
      pen,
      x,
      y,
      [0.3 * Math.min(width, height), 0.72 * Math.max(width, height)],
      [
        [0, "rgba(138, 224, 206, 0.42)"],
        [0.75, "rgba(78, 179, 172, 0.24)"],
        [1, "rgba(20, 68, 78, 0)"],
      ],
    );
    // Without this the light would end in the water like a sheet of glass.
    pen.filter = "blur(12px)";
    fillRoundRect(pen, 8, 8, width + 80, height + 80, shallows, 44);
    pen.filter = "none";
    fillRoundRect(pen, 42, 52, width + 12, height + 14, "rgba(16, 49, 56, 0.42)", 28);
    within(pen, [36, 36, width + 24, height + 24], 28, () => {
      // Reaches 16 units beyond the clip on each side, so that the rim of the sheet's picture is
      // cut away.
      drawPaintedSheet(pen, "ground", 20, 20, width + 56, height + 56);
    });
    within(pen, [58, 58, width - 20, height - 20], 20, () => {
      if (isReady) {
        // Tiles of 256 from the corner of the deck: a width of 300 takes two, and the clip trims
        // the second.
        for (let top = 0; top < height; top += 256)
          for (let left = 0; left < width; left += 256)
            pen.drawImage(interior, 48 + left, 48 + top, 256, 256);
      } else drawPaintedSheet(pen, "ground", 32, 32, width + 32, height + 32);
    });
    for (let stone = 56; stone <= 200; stone += 24) drawSprite(pen, "stone", stone, y - 16, 24, 32);
    if (isReady) {
      pen.globalAlpha = 0.88;
      // The top 256 rows of the picture make the upper edge and the next 256 the lower one. Both
      // strips straddle the border of the deck, to hide where the grounds meet.
      pen.drawImage(edges, 0, 0, 1024, 256, 48, 30, width, 36);
      pen.drawImage(edges, 0, 256, 1024, 256, 48, 48 + height - 22, width, 38);
      pen.globalAlpha = 1;
    }
    return canvas;
  });
}

/** The boat that lies beside each island. */
export function paintSkiff(): HTMLCanvasElement {
  return spriteCache("coastal-skiff", () => {
    const { canvas, pen } = makePaintCanvas(64, 42);
    fillEllipse(pen, 32, 24, 24, 10, "rgba(13, 52, 61, 0.36)");
    pen.strokeStyle = "rgba(222, 245, 240, 0.42)";
    pen.lineWidth = 1.4;
    pen.beginPath();
    // Three quarters of an ellipse, open towards the right end of the boat.
    pen.ellipse(32, 24, 26, 11, 0, 0.25 * Math.PI, 1.75 * Math.PI);
    pen.stroke();
    // The largest shape comes first, so that the smaller ones lie inside it and leave its rim to
    // be seen.
    for (const [fill, left, middle, top, right, end, bottomX, bottom] of HULL) {
      pen.fillStyle = fill;
      pen.beginPath();
      pen.moveTo(left, middle);
      pen.quadraticCurveTo(32, top, right, end);
      pen.quadraticCurveTo(bottomX, bottom, left, middle);
      pen.fill();
    }
    pen.strokeStyle = "#d4b37e";
    pen.lineWidth = 1.6;
    pen.beginPath();
    // Repeats the upper curve of the second shape in HULL, from (11, 21) to (53, 21), and has to
    // move with it.
    pen.moveTo(11, 21);
    pen.quadraticCurveTo(32, 12, 53, 21);
    pen.stroke();
    for (const x of [23, 35]) fillRoundRect(pen, x, 17, 4, 7, "#b48a57", 1);
    strokePolyline(pen, [16, 19, 43, 23], "#e7d8b5", 2.2);
    fillEllipse(pen, 52, 20, 2.3, 2.3, "#ffdf92");
    pen.strokeStyle = "#a38b65";
    pen.lineWidth = 1.2;
    pen.beginPath();
    pen.moveTo(9, 22);
    pen.quadraticCurveTo(4, 20, 4, 15);
    pen.stroke();
    return canvas;
  });
}

/** One shape in the other, each from bow to stern over the one side and back over the other. */
const HULL = [
  ["#5c4129", 8, 22, 10, 56, 21, 34, 33],
  ["#8e6641", 11, 21, 12, 53, 21, 32, 29],
  ["#5f452d", 15, 21, 15, 49, 21, 32, 26],
] as const;
