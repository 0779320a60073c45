/*
 * Paints a building's template into a fresh canvas sized by its turned footprint. The frame
 * carries the pen and the measures, a common shadow goes down first, and then the template's
 * painter draws over it. Painters count sideways from the middle or the edges and upwards from the
 * ground line, so a height is subtracted from `ground`. Some build the picture from plain shapes,
 * others place a ready sprite.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { type Pen, polygon } from "../cartography/shapes";
import {
  fillEllipse,
  fillRoundRect,
  glow,
  gradient,
  makePaintCanvas,
  softShadow,
  strokePolyline,
} from "./brush";
import type { SpriteKey } from "./crops";
import { drawSprite } from "./sheets";

/** Every building as a small picture. Its foot lies 20 units above the lower edge. */

interface Frame {
  /**
   * Its pixels are twice the units in which the other fields are given.
   */
  canvas: HTMLCanvasElement;
  pen: Pen;
  width: number;
  /** The middle, and the line on which the building stands. */
  middle: number;
  ground: number;
  /**
   * In degrees. The footprint has already been turned by it, and of the painters only the bench
   * looks at it again.
   */
  rotation: number;
}

export function paintStructureProp(template: BuildingTemplateId, rotation = 0): HTMLCanvasElement {
  const frame = frameFor(template, rotation);
  softShadow(frame.pen, frame.middle + 2, frame.ground + 4, 0.32 * frame.width, 6);
  // The table is partial: a template without a painter is shown as a trophy.
  const paint = PAINTERS[template];
  if (paint) paint(frame);
  else stand(frame, "TROPHY", 44);
  return frame.canvas;
}

/** As large as the building's ground, with room around. */
export function frameFor(template: BuildingTemplateId, rotation: number): Frame {
  // A turned footprint of 2 by 1 tiles gives a canvas of two tiles and 32 units across, one tile
  // and 40 units down. That leaves 16 units on either side and as much above the footprint as
  // below the ground line.
  const footprint = turnedFootprint({ templateId: template, rotation });
  const width = footprint.width * TILE_SIZE + 32;
  const height = footprint.height * TILE_SIZE + 40;
  const { canvas, pen } = makePaintCanvas(width, height);
  return { canvas, pen, width, middle: width / 2, ground: height - 20, rotation };
}

/**
 * The sprite's lower edge meets the ground line. Its width follows the footprint, while its height
 * is fixed by the caller.
 */
function stand({ pen, width, ground }: Frame, key: SpriteKey, height: number): void {
  drawSprite(pen, key, 12, ground - height, width - 24, height);
}

const BENCHES: Readonly<Record<number, SpriteKey>> = {
  0: "BENCH",
  90: "bench-east",
  180: "bench-north",
  270: "bench-west",
};

/**
 * The named painters are function declarations, so they can be listed here before their text.
 */
const PAINTERS: Readonly<Partial<Record<BuildingTemplateId, (frame: Frame) => void>>> = {
  CABIN: paintCabin,
  MARKET_STORE: paintStall,
  MAILBOX({ pen, middle, ground }) {
    fillRoundRect(pen, middle - 4, ground - 30, 8, 30, "#6a472a");
    fillRoundRect(pen, middle - 12, ground - 42, 24, 15, "#2b6e73", 3);
    fillRoundRect(pen, middle - 12, ground - 45, 24, 6, "#398388", 3);
    fillRoundRect(pen, middle + 12, ground - 48, 4, 11, "#d9534f", 1);
  },
  FARM_PLOT: paintPlot,
  FARM_SILO({ pen, middle, ground }) {
    // The body covers the lower half of this circle, and what remains above is the dome, one unit
    // wider on each side.
    fillEllipse(pen, middle, ground - 62, 21, 21, "#3b7a80");
    fillRoundRect(pen, middle - 20, ground - 62, 40, 62, "#c8b896");
    fillRoundRect(pen, middle - 14, ground - 62, 8, 62, "#ddd0b2", 0);
    for (const up of [14, 32, 50]) fillRoundRect(pen, middle - 20, ground - up, 40, 3, "#7b6340", 0);
    fillRoundRect(pen, middle - 7, ground - 20, 14, 20, "#6e4c2b");
  },
  FARM_BARN({ pen, middle, ground }) {
    fillRoundRect(pen, middle - 36, ground - 54, 72, 54, "#9e4733");
    const roof = [
      [-42, 0],
      [0, -28],
      [42, 0],
    ] as const;
    polygon(pen, middle, ground - 56, roof, { fill: "#6e3422" });
    fillRoundRect(pen, middle - 14, ground - 30, 28, 30, "#5c3b20", 1);
    strokePolyline(pen, [middle - 14, ground - 30, middle + 14, ground], "#dec9a4", 2);
    strokePolyline(pen, [middle + 14, ground - 30, middle - 14, ground], "#dec9a4", 2);
    fillRoundRect(pen, middle - 8, ground - 50, 16, 12, "#352518", 1);
  },
  SCARECROW({ pen, middle, ground }) {
    fillRoundRect(pen, middle - 2, ground - 42, 4, 42, "#7a522b", 1);
    fillRoundRect(pen, middle - 16, ground - 32, 32, 4, "#7a522b", 1);
    // Coat over post, then head, then hat: each hides the end of the one before.
    fillRoundRect(pen, middle - 9, ground - 34, 18, 18, "#c78846");
    fillEllipse(pen, middle, ground - 40, 6, 6, "#e2c58d");
    fillRoundRect(pen, middle - 9, ground - 46, 18, 3, "#5e4022", 1);
    fillRoundRect(pen, middle - 5, ground - 52, 10, 7, "#5e4022", 2);
  },
  FENCE_WOOD: (frame) => paintFence(frame, "#8d6236", "#b8864f"),
  FENCE_STONE: (frame) => paintFence(frame, "#7c8b8a", "#a8b7b5"),
  WAYGATE_PORTAL: paintWaygate,
  LANTERN(frame) {
    const { pen, middle, ground } = frame;
    glow(pen, middle, ground, 28, 12, "rgba(255, 229, 155, 0.5)", "rgba(255, 229, 155, 0)");
    fillEllipse(pen, middle, ground, 11, 4.5, "#6e7668");
    stand(frame, "LANTERN", 44);
  },
  // Seen from the side the bench is deeper: 90 and 270 give 62, while 0 and 180 give 36. An angle
  // outside the table falls back to the front view.
  BENCH: (frame) => stand(frame, BENCHES[frame.rotation] ?? "BENCH", frame.rotation % 180 === 0 ? 36 : 62),
  FLOWERBOX: (frame) => stand(frame, "FLOWERBOX", 44),
  PENNANT: (frame) => stand(frame, "PENNANT", 44),
  POND: (frame) => stand(frame, "POND", 51),
  TELESCOPE: (frame) => stand(frame, "TELESCOPE", 44),
};

function paintCabin({ pen, width, middle, ground }: Frame): void {
  glow(pen, middle, ground + 2, 62, 22, "rgba(255, 224, 146, 0.34)", "rgba(255, 224, 146, 0)");
  // This wider shadow adds to the common one that already lies under the building.
  softShadow(pen, middle, ground + 6, 52, 13);
  const steps = [
    [0, 5, 22, 7.5, "#7e8474"],
    [-18, 3, 12, 5.5, "#6e7668"],
    [19, 3, 12, 5.5, "#747c6d"],
    [0, 11, 14, 5, "#8a8e7c"],
  ] as const;
  // Each stone is three ellipses: a dark one 1.5 lower for its thickness, the stone itself, and a
  // pale gleam shifted up and to the left.
  for (const [dx, dy, radiusX, radiusY, colour] of steps) {
    fillEllipse(pen, middle + dx, ground + dy + 1.5, radiusX, radiusY, "rgba(35, 42, 34, 0.45)");
    fillEllipse(pen, middle + dx, ground + dy, radiusX, radiusY, colour);
    fillEllipse(
      pen,
      middle + dx - 2,
      ground + dy - 1,
      radiusX * 0.6,
      radiusY * 0.4,
      "rgba(255, 250, 226, 0.2)",
    );
  }
  // It reaches 4 below the ground line and is drawn after the steps, so it covers their upper
  // parts and the front ones stick out.
  drawSprite(pen, "cabin", 10, ground - 110, width - 20, 114);
  // The second function mirrors the first: in a frame 128 wide, 20 becomes 108, so both corners
  // get the same bush.
  for (const at of [(x: number) => x, (x: number) => width - x]) {
    fillEllipse(pen, at(20), ground - 2, 6, 6 * 0.65, "#567c46");
    fillEllipse(pen, at(26), ground + 1, 5, 5 * 0.65, "#6d9454");
    fillEllipse(pen, at(23), ground - 1, 2, 2 * 0.65, "#f5e29c");
  }
}

function paintStall({ pen, middle, ground }: Frame): void {
  fillEllipse(pen, middle, ground + 2, 34, 10, "rgba(20, 43, 36, 0.25)");
  // These are left edges of poles 5 wide, which therefore span -27 to -22 and 22 to 27, evenly
  // about the middle.
  for (const side of [-27, 22]) fillRoundRect(pen, middle + side, ground - 48, 5, 32, "#5e3f25", 1);
  fillRoundRect(pen, middle - 28, ground - 20, 56, 22, "#7d5736");
  fillRoundRect(pen, middle - 30, ground - 23, 60, 6, "#b88a56");
  // Six stripes of 10 fill the 60 units of the counter's width.
  for (let stripe = 0; stripe < 6; stripe++) {
    const fill = stripe % 2 === 0 ? "#2b6e73" : "#f3e5c3";
    fillRoundRect(pen, middle - 30 + stripe * 10, ground - 58, 10, 14, fill, 1);
  }
  fillRoundRect(pen, middle - 30, ground - 60, 60, 3, "#c79e54", 1);
  fillEllipse(pen, middle, ground - 38, 3, 4, "#ffe599");
}

function paintPlot({ pen, width, middle, ground }: Frame): void {
  fillRoundRect(pen, 12, ground - 46, width - 24, 48, "#6e4e2e", 5);
  fillRoundRect(pen, 16, ground - 42, width - 32, 40, "#4f361e", 4);
  // From the far row to the near one, each furrow before its seedlings, so that they sit on it.
  for (const up of [34, 22, 10]) {
    strokePolyline(pen, [20, ground - up, width - 20, ground - up], "#3b2613", 3);
    for (const seedling of [-21, -7, 7, 21]) {
      fillEllipse(pen, middle + seedling, ground - up - 2, 3.5, 2.5, "#68a357");
    }
  }
}

function paintFence({ pen, width, ground }: Frame, posts: string, rails: string): void {
  // Rails first, so that the posts cover them where they cross.
  for (const up of [23, 13]) fillRoundRect(pen, 12, ground - up, width - 24, 6, rails, 1);
  for (const x of [14, width - 21]) fillRoundRect(pen, x, ground - 26, 7, 26, posts);
}

function paintWaygate({ pen, middle, ground }: Frame): void {
  glow(pen, middle, ground, 34, 11, "#82d7d088", "#143c4400");
  fillRoundRect(pen, middle - 28, ground - 7, 56, 9, "#586968");
  fillRoundRect(pen, middle - 24, ground - 14, 48, 9, "#7c8d86");
  // The gradient is fixed to the canvas and not to a shape, so the round top and the straight part
  // below share it and join without a visible line.
  const stone = gradient(pen, [0, ground - 64, 0, ground - 10], ["#8d9b94", "#6c7c79", "#445556"]);
  fillEllipse(pen, middle, ground - 42, 22, 22, stone);
  fillRoundRect(pen, middle - 22, ground - 42, 44, 30, stone, 0);
  // Made by hand because the outer circle lies 2 units lower than the inner one, and `radial`
  // takes a single centre for both.
  const pane = pen.createRadialGradient(middle, ground - 42, 1, middle, ground - 40, 24);
  pane.addColorStop(0, "#fff5cf");
  pane.addColorStop(0.35, "#8ee6dc");
  pane.addColorStop(0.8, "#2b8693");
  pane.addColorStop(1, "#174854");
  fillEllipse(pen, middle, ground - 42, 12.5, 12.5, pane);
  // It squares off the lower half of the circle, which makes an arch.
  fillRoundRect(pen, middle - 12.5, ground - 42, 25, 28, pane, 0);
  for (const side of [-20, 14]) fillRoundRect(pen, middle + side, ground - 32, 6, 4, "#d5b772", 1);
  fillRoundRect(pen, middle - 5, ground - 67, 10, 11, "#dfbf76");
  fillEllipse(pen, middle, ground - 62, 2, 2, "#fff3c4");
}
