/*
 * Builds one repeatable square of sea on the first request and hands that same canvas to later
 * callers. The painted sheet is 128 pixels larger each way than the square, and this surplus is
 * blended over the left and top edges.
 */
import { drawPaintedSheet } from "../pictures/sheets";

const SHEET_PX = 1024;
const PATTERN_PX = 896;
const SEAM_PX = SHEET_PX - PATTERN_PX;

let pattern: HTMLCanvasElement | undefined;

/** The sea, to be repeated without seams. */
export function waterPatternCanvas(): HTMLCanvasElement {
  pattern ??= makePattern();
  return pattern;
}

/** What lies beyond an edge fades in over the opposite one. */
function makePattern(): HTMLCanvasElement {
  const sheet = canvasOf(SHEET_PX, SHEET_PX);
  drawPaintedSheet(sheet.pen, "water", 0, 0, SHEET_PX, SHEET_PX);
  // It keeps the full height, because the second pass still takes the 128 rows below the square,
  // already joined sideways.
  const across = canvasOf(PATTERN_PX, SHEET_PX);
  across.pen.drawImage(sheet.canvas, 0, 0);
  const whole = canvasOf(PATTERN_PX, PATTERN_PX);
  for (let line = 0; line < SEAM_PX; line++) {
    across.pen.globalAlpha = 1 - line / SEAM_PX;
    across.pen.drawImage(sheet.canvas, PATTERN_PX + line, 0, 1, SHEET_PX, line, 0, 1, SHEET_PX);
  }
  whole.pen.drawImage(across.canvas, 0, 0);
  for (let line = 0; line < SEAM_PX; line++) {
    whole.pen.globalAlpha = 1 - line / SEAM_PX;
    whole.pen.drawImage(across.canvas, 0, PATTERN_PX + line, PATTERN_PX, 1, 0, line, PATTERN_PX, 1);
  }
  // Otherwise the tint would be laid on at the last line's 1/128.
  whole.pen.globalAlpha = 1;
  whole.pen.fillStyle = "rgba(15,75,88,.38)";
  whole.pen.fillRect(0, 0, PATTERN_PX, PATTERN_PX);
  return whole.canvas;
}

function canvasOf(width: number, height: number) {
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  return { canvas, pen: canvas.getContext("2d")! };
}
