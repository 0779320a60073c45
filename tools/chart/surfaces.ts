import type { Pen } from "../../main/src/maps/cartography/shapes";
import { fillEllipse, fillRoundRect, strokePolyline } from "../../main/src/maps/pictures/brush";

/** What covers floors and walls: it fills its place to the edge, so that it can be laid beside itself. */

const planks = (pen: Pen) => {
  fillRoundRect(pen, 0, 0, 100, 100, "#7a5231", 0);
  for (let row = 0; row < 6; row++) {
    const top = (row * 100) / 6;
    fillRoundRect(pen, 0, top, 100, 15.8, row % 2 ? "#b58556" : "#a67748", 0);
    fillRoundRect(pen, 0, top, 100, 1.6, "rgba(255, 226, 178, 0.28)", 0);
    for (const grain of [5, 10]) {
      fillRoundRect(pen, (row * 23 + grain * 7) % 60, top + grain, 38, 0.8, "rgba(70, 42, 20, 0.22)", 0);
    }
    fillRoundRect(pen, 5 + ((row * 37) % 90), top, 1.4, 15.8, "rgba(60, 36, 18, 0.5)", 0);
  }
};

const paving = (pen: Pen) => {
  fillRoundRect(pen, 0, 0, 100, 100, "#727a6f", 0);
  for (const [x, y, width, height] of [
    [3, 3, 44, 40],
    [51, 3, 46, 30],
    [3, 47, 30, 50],
    [37, 47, 30, 50],
    [71, 37, 26, 60],
  ]) {
    fillRoundRect(pen, x, y, width, height, "#858c7f", 6);
    fillRoundRect(pen, x, y, width - 1.5, height - 2, "#b4b9a8", 6);
    fillRoundRect(pen, x + 1.5, y + 2, width - 3, height - 4, (x + y) % 2 ? "#a3a996" : "#989f8e", 5);
  }
};

/** One slab with a few cracks: it is seen whole as a step, and cut out as a stepping stone. */
const slab = (pen: Pen) => {
  fillRoundRect(pen, 0, 0, 100, 100, "#6f776c", 0);
  fillRoundRect(pen, 2, 2, 96, 96, "#b9beac", 5);
  fillRoundRect(pen, 4, 5, 94, 93, "#9ea494", 5);
  for (const [x, y, radiusX, radiusY] of [
    [30, 26, 24, 13],
    [70, 60, 22, 14],
    [26, 80, 18, 9],
  ])
    fillEllipse(pen, x, y, radiusX, radiusY, "rgba(214, 218, 200, 0.3)");
  for (const crack of [
    [0, 40, 24, 44, 48, 37, 100, 46],
    [48, 37, 53, 60, 46, 76, 50, 100],
    [70, 0, 66, 20, 72, 41],
  ]) {
    strokePolyline(pen, crack, "rgba(74, 82, 74, 0.5)", 1.8);
  }
};

export const SURFACES: Readonly<Partial<Record<string, (pen: Pen) => void>>> = {
  wood: planks,
  wall: planks,
  stone: slab,
  mosaic: paving,
};
