/*
 * Paints buildings and outdoor furniture as flat shapes in coordinates from 0 to 100, with y
 * growing downwards. Each drawing works from back to front: a later call covers parts of an
 * earlier one, so the order of calls is part of the picture. BUILT pairs the drawing functions
 * with names. They take nothing but a pen, so position and scale have to be set on that pen
 * beforehand. The cabin and the trophy share one roof routine.
 */
import type { Pen } from "../../main/src/maps/cartography/shapes";
import {
  fillEllipse,
  fillPolygon,
  fillRoundRect,
  outlineEllipse,
  strokePolyline,
} from "../../main/src/maps/pictures/brush";

/** What stands outdoors because somebody built it, each in a square of 100. */

const WOOD = "#a9794a";
const DARK_WOOD = "#6b4a30";
const PALE_WOOD = "#cb9c69";
const BRASS = "#c9a04e";
const PALE_BRASS = "#f0d07a";
const TEAL = "#2b6e73";
const SLATE = "#48646a";

/** Rows of shingles between two slanting edges. */
function coverRoof(pen: Pen, top: number, foot: number, [upper, lower]: readonly [number, number]): void {
  // Both half widths are measured from the middle line at x = 50: `upper` holds at `top`, `lower`
  // at `foot`.
  fillPolygon(pen, [50 - lower, foot, 50 - upper, top, 50 + upper, top, 50 + lower, foot], SLATE);
  const rows = 4;
  for (let row = 0; row < rows; row++) {
    // Height and half width are taken at the lower edge of the row. For the cabin (12 to 49, 25 to
    // 47) the rows end at y = 21.25, 30.5, 39.75 and 49, with half widths 30.5, 36, 41.5 and 47.
    const y = top + ((row + 1) * (foot - top)) / rows;
    const half = upper + ((lower - upper) * (row + 1)) / rows;
    strokePolyline(pen, [51 - half, y, 49 + half, y], "rgba(22, 38, 44, 0.55)", 1.4);
    // Odd rows begin 4 further in from the slope, half the spacing of 8.
    for (let x = 50 - half + 5 + (row % 2) * 4; x < 48 + half; x += 8)
      strokePolyline(pen, [x, y - (foot - top) / rows + 1, x, y], "rgba(22, 38, 44, 0.32)", 1);
  }
  strokePolyline(pen, [50 - upper, top, 50 + upper, top], "#7f9a9c", 3);
}

function cabin(pen: Pen): void {
  fillRoundRect(pen, 12, 88, 76, 10, "#7d8579", 3);
  for (const x of [14, 30, 62, 76]) fillRoundRect(pen, x, 89, 12, 6, "#a3a996");
  fillRoundRect(pen, 17, 44, 66, 46, "#c49b68", 1);
  // Logs 8 high stand 8.4 apart, from 48 down to 89.6, so the wall behind shows as a thin seam.
  for (let log = 0; log < 5; log++) {
    fillRoundRect(pen, 15, 48 + log * 8.4, 70, 8, log % 2 ? "#c9a06d" : "#bd915e", 4);
    fillRoundRect(pen, 17, 54.6 + log * 8.4, 66, 1.4, "rgba(80, 50, 26, 0.4)", 0);
  }
  // The roof follows the logs because its foot at 49 overlaps the topmost one; the beam then hides
  // the roof's lower edge.
  coverRoof(pen, 12, 49, [25, 47]);
  fillRoundRect(pen, 2, 47, 96, 5, DARK_WOOD);
  fillRoundRect(pen, 2, 47, 96, 1.6, WOOD, 1);
  // The chimney has to come after the roof, whose slope would otherwise cover its lower part.
  fillRoundRect(pen, 66, 5, 12, 20, "#8d9688", 1);
  for (const y of [11, 17]) fillRoundRect(pen, 66, y, 12, 1, "#5d675f", 0);
  fillRoundRect(pen, 64, 2, 16, 5, "#5d675f", 1);
  fillRoundRect(pen, 40, 59, 20, 31, DARK_WOOD, 4);
  fillRoundRect(pen, 42.5, 62, 15, 28, "#2b6e73", 3);
  strokePolyline(pen, [50, 63, 50, 89], "rgba(14, 40, 44, 0.5)", 1.2);
  fillEllipse(pen, 54.5, 77, 1.4, 1.4, PALE_BRASS);
  for (const x of [21, 65]) {
    fillRoundRect(pen, x, 59, 15, 15, DARK_WOOD, 1);
    fillRoundRect(pen, x + 2, 61, 11, 11, "#ffe2a0", 1);
    fillRoundRect(pen, x + 7, 61, 1.2, 11, DARK_WOOD, 0);
    fillRoundRect(pen, x + 2, 66, 11, 1.2, DARK_WOOD, 0);
    fillRoundRect(pen, x - 1, 74, 17, 4, "#8d6236", 1);
    for (const flower of [2, 7.5, 13])
      fillEllipse(pen, x + flower, 73.5, 2.6, 2.4, flower === 7.5 ? "#f08a7c" : "#5f8f48");
  }
}

/** A cup under a roof of its own: drawn wide, it stands for a hall. */
function trophy(pen: Pen): void {
  fillRoundRect(pen, 6, 88, 88, 10, "#7d8579", 2);
  fillRoundRect(pen, 14, 80, 72, 10, "#a3a996", 2);
  fillRoundRect(pen, 20, 36, 60, 45, "#30474a", 1);
  for (const x of [16, 74]) {
    fillRoundRect(pen, x, 34, 10, 47, PALE_WOOD, 1);
    fillRoundRect(pen, x + 7, 34, 3, 47, "rgba(80, 50, 26, 0.35)", 0);
  }
  coverRoof(pen, 6, 36, [18, 47]);
  fillRoundRect(pen, 3, 34, 94, 5, DARK_WOOD);
  // The handles go first, so that the cup hides their inner halves and they seem to grow out of
  // its sides.
  for (const side of [-1, 1]) outlineEllipse(pen, 50 + side * 13, 52, 5, 5, BRASS, 2.6);
  fillPolygon(pen, [36, 45, 64, 45, 61, 58, 54, 65, 46, 65, 39, 58], PALE_BRASS);
  fillPolygon(pen, [52, 45, 64, 45, 61, 58, 54, 65, 50, 65], BRASS);
  fillRoundRect(pen, 47.5, 64, 5, 9, BRASS, 0);
  fillRoundRect(pen, 40, 72, 20, 8, BRASS, 2);
}

function lantern(pen: Pen): void {
  fillRoundRect(pen, 32, 92, 36, 6, "#5d675f");
  fillRoundRect(pen, 45, 44, 10, 50, "#4a3a2a");
  fillRoundRect(pen, 22, 40, 56, 5, "#1d3236");
  fillRoundRect(pen, 26, 13, 48, 29, "#263e42", 4);
  fillRoundRect(pen, 33, 17, 34, 22, "#ffd873", 3);
  fillEllipse(pen, 50, 29, 11, 8, "#fff3c4");
  // The bars come after pane and glow, which they divide.
  for (const x of [43, 55]) fillRoundRect(pen, x, 16, 2.4, 24, "#263e42", 0);
  fillPolygon(pen, [16, 15, 36, 4, 64, 4, 84, 15], "#345459");
  outlineEllipse(pen, 50, 3.5, 7, 2.5, BRASS, 2.4);
}

function bench(pen: Pen): void {
  for (const x of [10, 80]) fillRoundRect(pen, x, 18, 10, 80, DARK_WOOD);
  for (const y of [6, 26]) {
    fillRoundRect(pen, 2, y, 96, 15, WOOD, 4);
    fillRoundRect(pen, 4, y + 1, 92, 4, PALE_WOOD);
  }
  fillRoundRect(pen, 0, 52, 100, 14, PALE_WOOD, 4);
  fillRoundRect(pen, 0, 62, 100, 11, "#8d6236", 3);
}

function flowerbox(pen: Pen): void {
  for (const [x, y, size] of [
    [14, 52, 13],
    [86, 52, 13],
    [32, 38, 16],
    [68, 38, 16],
    [50, 46, 18],
  ]) {
    // The middle and outermost heaps reach down to about 67.6, below the upper edge of the box at
    // 62, which is painted later and hides their ends.
    fillEllipse(pen, x, y, size, size * 1.2, "#3c6a3a");
    fillEllipse(pen, x - 2, y - 4, size * 0.78, size * 0.9, "#5f9250");
  }
  for (const [x, y, colour] of [
    [16, 46, "#f6e3a0"],
    [32, 28, "#f08a7c"],
    [50, 40, "#f6e3a0"],
    [68, 28, "#f4c3cf"],
    [84, 46, "#f08a7c"],
  ] as const) {
    fillEllipse(pen, x, y, 6.5, 8.5, colour);
    fillEllipse(pen, x, y, 2.4, 3, "#a85a3c");
  }
  fillRoundRect(pen, 4, 62, 92, 36, "#8d6236", 4);
  for (const y of [73, 85]) fillRoundRect(pen, 4, y, 92, 1.6, "rgba(50, 30, 14, 0.45)", 0);
  fillRoundRect(pen, 1, 60, 98, 9, PALE_WOOD, 3);
}

function telescope(pen: Pen): void {
  for (const x of [12, 52, 88]) strokePolyline(pen, [50, 46, x, 95], DARK_WOOD, 6);
  strokePolyline(pen, [32, 74, 69, 74], DARK_WOOD, 3);
  fillEllipse(pen, 50, 46, 9, 6, "#263e42");
  pen.lineCap = "butt";
  strokePolyline(pen, [5, 47, 24, 39], "#263e42", 9);
  strokePolyline(pen, [20, 41, 52, 27], BRASS, 14);
  strokePolyline(pen, [48, 29, 86, 12], TEAL, 20);
  strokePolyline(pen, [46, 30, 52, 27], PALE_BRASS, 22);
  strokePolyline(pen, [80, 15, 89, 11], PALE_BRASS, 24);
  // The pen is shared, so the round caps that makeCanvas sets are put back for whatever is drawn
  // next.
  pen.lineCap = "round";
  pen.save();
  pen.translate(90, 10.5);
  // This is the slope of the tube: from (48, 29) to (86, 12) it rises 17 over 38, about 0.42
  // radians. The sign is negative because y grows downwards.
  pen.rotate(-0.42);
  fillEllipse(pen, 0, 0, 5, 11, "#263e42");
  fillEllipse(pen, 0.6, 0, 3.4, 8.6, "#bfe3ea");
  pen.restore();
}

function pennant(pen: Pen): void {
  fillEllipse(pen, 16, 93, 13, 5, "#7d8579");
  fillRoundRect(pen, 12, 6, 7, 88, DARK_WOOD);
  fillEllipse(pen, 15.5, 5, 6, 5, BRASS);
  fillPolygon(pen, [19, 9, 44, 14, 70, 10, 97, 27, 68, 38, 44, 46, 19, 52], TEAL);
  fillPolygon(pen, [19, 21, 44, 25, 74, 25, 44, 34, 19, 39], "#ffe4a1");
  fillPolygon(pen, [40, 13, 50, 13, 50, 44, 40, 47], "rgba(12, 40, 44, 0.16)");
}

/** Driftwood, tied together. */
function salvage(pen: Pen): void {
  // The middle log comes last, so it lies over both others: it spans 40 to 72, while they end at
  // 52 and begin at 58.
  for (const [x, y] of [
    [2, 58],
    [8, 20],
    [0, 40],
  ]) {
    fillRoundRect(pen, x, y, 86, 32, "#86603b", 13);
    fillRoundRect(pen, x + 5, y + 4, 72, 7, "#b58a5c", 4);
    for (const grain of [16, 22]) fillRoundRect(pen, x + 12, y + grain, 56, 1.6, "rgba(50, 30, 14, 0.4)", 1);
    fillEllipse(pen, x + 82, y + 16, 8, 15.5, "#e0bb88");
    outlineEllipse(pen, x + 82, y + 16, 4, 8, "#a9794a", 1.8);
  }
  // The ropes follow all the logs, since they run across the whole stack.
  for (const x of [22, 58]) {
    strokePolyline(pen, [x + 2, 22, x - 2, 54, x + 2, 88], "#e6dcc2", 5);
    strokePolyline(pen, [x + 4, 24, x, 54, x + 4, 87], "#a89c7c", 1.4);
  }
}

/**
 * One drawing can be reached by its name alone, so renaming a function leaves the table's keys as
 * they are.
 */
export const BUILT: readonly (readonly [name: string, draw: (pen: Pen) => void])[] = [
  ["cabin", cabin],
  ["TROPHY", trophy],
  ["LANTERN", lantern],
  ["BENCH", bench],
  ["FLOWERBOX", flowerbox],
  ["TELESCOPE", telescope],
  ["PENNANT", pennant],
  ["salvage", salvage],
];
