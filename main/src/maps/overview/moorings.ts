/*
 * Paints the bridges, gangplanks and clearings that lie between islands and shore. paintDeck picks
 * the painter by kind and adds the margin by which the picture reaches beyond the deck. Each
 * painter works through spriteCache, under a key that names what its picture depends on; anything
 * new that changes a picture has to go into its key.
 */
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import type { Pen } from "../cartography/shapes";
import {
  fillEllipse,
  fillRoundRect,
  makePaintCanvas,
  softShadow,
  spriteCache,
  strokePolyline,
} from "./brush";
import { paintFixtureSprite } from "./island";
import { drawPaintedSheet, drawSprite } from "./sheets";

/** What joins home islands to each other and to a shore. */

/** How far each picture reaches beyond its decks, in units. */
const MARGINS = {
  bridge: { left: 0, top: 0, width: 0, height: 8 },
  gangplank: { left: 8, top: 6, width: 16, height: 20 },
  clearing: { left: 48, top: 48, width: 96, height: 96 },
} as const;

export type DeckKind = keyof typeof MARGINS;

export interface Deck {
  kind: DeckKind;
  width: number;
  height: number;
  /** Of a clearing. */
  landingId?: string;
}

/** The picture of a deck, and where it lies around the deck's corner. */
export function paintDeck({ kind, width, height, landingId = "" }: Deck) {
  // These are functions so that only the chosen one paints.
  const paint = {
    bridge: () => paintPlankBridge(width > height),
    gangplank: () => paintGangplank(width, height),
    clearing: () => paintShoreClearing(landingId, width, height),
  }[kind];
  // What a painter adds to its canvas must agree with MARGINS, or the picture is shifted or
  // stretched. A clearing of 512 by 384 gives 608 by 480, placed at -48, -48.
  const { left, top, ...margin } = MARGINS[kind];
  return { picture: paint(), x: -left, y: -top, width: width + margin.width, height: height + margin.height };
}

const WOOD = "#a67c4d";

/** Between two islands. */
function paintPlankBridge(isVertical: boolean): HTMLCanvasElement {
  // Vertical means that one walks north or south, which is why a deck wider than it is high counts
  // as such: the planks lie across and the rails stand at both sides. The size is fixed, so the
  // key needs only the direction.
  return spriteCache(`bridge-${isVertical}`, () => {
    const [width, height] = isVertical ? [64, 32] : [32, 64];
    const { canvas, pen } = makePaintCanvas(width, height + 8);
    pen.fillStyle = "#102f3980";
    // The shadow ends at height + 7, within the 8 pixels added below the deck.
    pen.fillRect(2, 5, width - 2, height + 2);
    layWood(pen, 0, 0, width, height);
    for (let seam = 0; seam <= 30; seam += 6)
      strokePolyline(pen, isVertical ? [0, seam, 64, seam] : [seam, 0, seam, 64], "#604b35");
    for (const rail of [3, 61])
      strokePolyline(pen, isVertical ? [rail, 0, rail, 32] : [0, rail, 32, rail], "#e6cb91", 2);
    return canvas;
  });
}

/**
 * The flat colour goes first and shows wherever the sprite leaves the board uncovered.
 */
function layWood(pen: Pen, x: number, y: number, width: number, height: number): void {
  pen.fillStyle = WOOD;
  pen.fillRect(x, y, width, height);
  drawSprite(pen, "wood", x, y, width, height);
}

/** From the islands to the shore. */
function paintGangplank(width: number, height: number): HTMLCanvasElement {
  return spriteCache(`shore-gangplank:${width}x${height}`, () => {
    const { canvas, pen } = makePaintCanvas(width + 16, height + 20);
    const isAcross = width >= height;
    fillRoundRect(pen, 8, 12, width, height + 4, "rgba(14, 45, 54, 0.42)", 8);
    // Boards are cut along the longer side and the last takes what is left: 80 gives 32, 32 and
    // 16. A square deck counts as lying across.
    for (let along = 0; along < Math.max(width, height); along += 32) {
      const board: [number, number, number, number] = isAcross
        ? [8 + along, 6, Math.min(32, width - along), height]
        : [8, 6 + along, width, Math.min(32, height - along)];
      // The clip rounds the wood's corners and is lifted before the outline, which would otherwise
      // lose its outer half.
      pen.save();
      pen.beginPath();
      pen.roundRect(...board, 4);
      pen.clip();
      layWood(pen, ...board);
      pen.restore();
      pen.strokeStyle = "#4e3926";
      pen.lineWidth = 1.2;
      pen.beginPath();
      pen.roundRect(...board, 4);
      pen.stroke();
    }
    // Both rails run 3 pixels inside the edges of the boards, which begin at 8, 6.
    for (const rail of isAcross ? [9, 3 + height] : [11, 5 + width]) {
      // The light line sits one pixel higher only on rails that lie across; upright ones ignore
      // `up`.
      const line = (up: number) =>
        isAcross ? [10, rail - up, 6 + width, rail - up] : [rail, 8, rail, 4 + height];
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

/** The ground ashore, with the trees and boulders that one walks around. */
function paintShoreClearing(landingId: string, width: number, height: number): HTMLCanvasElement {
  return spriteCache(`shore-clearing:${landingId}:${width}x${height}`, () => {
    const { canvas, pen } = makePaintCanvas(width + 96, height + 96);
    // The middle of the canvas, which has 48 pixels of margin on each side.
    const [x, y] = [width / 2 + 48, height / 2 + 48];
    const shallows = pen.createRadialGradient(
      x,
      y,
      0.3 * Math.min(width, height),
      x,
      y,
      0.72 * Math.max(width, height),
    );
    shallows.addColorStop(0, "rgba(138, 224, 206, 0.42)");
    shallows.addColorStop(0.75, "rgba(78, 179, 172, 0.24)");
    shallows.addColorStop(1, "rgba(20, 68, 78, 0)");
    fillRoundRect(pen, 8, 8, width + 80, height + 80, shallows, 44);
    fillRoundRect(pen, 42, 52, width + 12, height + 14, "rgba(16, 49, 56, 0.42)", 28);
    // `spread` must stay smaller than `inset`: the sheet then reaches beyond the clip and its own
    // border never shows.
    const cover = (inset: number, radius: number, spread: number, fill: string) => {
      pen.save();
      pen.beginPath();
      pen.roundRect(inset, inset, width + 96 - 2 * inset, height + 96 - 2 * inset, radius);
      pen.clip();
      pen.fillStyle = fill;
      pen.fillRect(0, 0, width + 96, height + 96);
      drawPaintedSheet(pen, "ground", spread, spread, width + 96 - 2 * spread, height + 96 - 2 * spread);
      pen.restore();
    };
    cover(36, 28, 20, "#e2cf9c");
    // A smaller cover over the first leaves a ring of sand 58 - 36 = 22 pixels wide.
    cover(58, 20, 32, "#8db066");
    // Seven stones, edge to edge at half the height, lead in from the west. Their number doesn't
    // depend on the clearing's size.
    for (let stone = 56; stone <= 200; stone += 24) drawSprite(pen, "stone", stone, y - 16, 24, 32);
    const landing = HARBOUR_SHORE_LANDINGS.find(({ id }) => id === landingId);
    // Pictures are a fifth higher than the obstacle and raised by as much, so the lower edge stays
    // put: a height of 50 is drawn from dy - 10 to dy + 50, before the margin. An unknown landing
    // has none.
    for (const { dx, dy, width: wide, height: high, kind } of landing?.obstacles ?? [])
      pen.drawImage(
        paintFixtureSprite(kind === "tree" ? "tree" : "shrub"),
        48 + dx,
        48 + dy - high * 0.2,
        wide,
        high * 1.2,
      );
    return canvas;
  });
}
