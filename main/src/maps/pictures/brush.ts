import type { Pen } from "../cartography/shapes";

/** What all painters of the islands share. Their pictures have twice as many pixels as units. */

export const PAINT_SCALE = 2;

export interface PaintCanvas {
  canvas: HTMLCanvasElement;
  pen: Pen;
}

export function makePaintCanvas(width: number, height = width): PaintCanvas {
  const canvas = document.createElement("canvas");
  canvas.width = width * PAINT_SCALE;
  canvas.height = height * PAINT_SCALE;
  const pen = canvas.getContext("2d");
  if (!pen) throw new Error("This browser has no canvas to paint on.");
  pen.scale(PAINT_SCALE, PAINT_SCALE);
  pen.imageSmoothingQuality = "high";
  return { canvas, pen };
}

/** A pixel for each unit, for large grounds that are made of lines and shapes. */
export function makeLineCanvas(side: number): PaintCanvas {
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = side;
  const pen = canvas.getContext("2d");
  if (!pen) throw new Error("This browser has no canvas to paint on.");
  pen.lineCap = "round";
  pen.lineJoin = "round";
  return { canvas, pen };
}

const painted = new Map<string, HTMLCanvasElement>();

/** A picture that is painted once for the page. Nobody draws on it again. */
export function spriteCache(key: string, make: () => HTMLCanvasElement): HTMLCanvasElement {
  const known = painted.get(key);
  if (known) return known;
  const made = make();
  painted.set(key, made);
  return made;
}

export type Fill = string | CanvasGradient;

/** An elliptical shadow on the ground. */
export function softShadow(pen: Pen, x: number, y: number, radiusX: number, radiusY: number): void {
  glow(pen, x, y, radiusX, radiusY, "rgba(20,43,36,.32)", "rgba(20,43,36,0)");
}

/** From one colour in the middle to another at the rim. */
export function glow(
  pen: Pen,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
  middle: string,
  rim: string,
): void {
  pen.save();
  pen.translate(x, y);
  pen.scale(1, radiusY / radiusX);
  const light = pen.createRadialGradient(0, 0, 0, 0, 0, radiusX);
  light.addColorStop(0, middle);
  light.addColorStop(1, rim);
  fillEllipse(pen, 0, 0, radiusX, radiusX, light);
  pen.restore();
}

export function fillEllipse(
  pen: Pen,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
  fill: Fill,
): void {
  pen.fillStyle = fill;
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2);
  pen.fill();
}

export function fillRoundRect(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  fill: Fill,
  radius = 2,
): void {
  pen.fillStyle = fill;
  pen.beginPath();
  pen.roundRect(x, y, width, height, radius);
  pen.fill();
}

export function outlineEllipse(
  pen: Pen,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
  stroke: string,
  width = 1,
): void {
  pen.strokeStyle = stroke;
  pen.lineWidth = width;
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2);
  pen.stroke();
}

export function outlineRoundRect(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  stroke: string,
  lineWidth = 1,
  radius = 2,
): void {
  pen.strokeStyle = stroke;
  pen.lineWidth = lineWidth;
  pen.beginPath();
  pen.roundRect(x, y, width, height, radius);
  pen.stroke();
}

/** What `draw` draws is seen within the rectangle only. */
export function within(
  pen: Pen,
  [x, y, width, height]: readonly [number, number, number, number],
  radius: number,
  draw: () => void,
): void {
  pen.save();
  pen.beginPath();
  pen.roundRect(x, y, width, height, radius);
  pen.clip();
  draw();
  pen.restore();
}

/** Colours from the middle to the rim, each with its place between 0 and 1. */
export function radial(
  pen: Pen,
  x: number,
  y: number,
  [inner, outer]: readonly [number, number],
  stops: readonly (readonly [at: number, colour: string])[],
): CanvasGradient {
  const shades = pen.createRadialGradient(x, y, inner, x, y, outer);
  for (const [at, colour] of stops) shades.addColorStop(at, colour);
  return shades;
}

/** An open line through x and y, x and y … */
export function strokePolyline(pen: Pen, points: readonly number[], stroke: Fill, width = 1): void {
  pen.strokeStyle = stroke;
  pen.lineWidth = width;
  pen.beginPath();
  for (let at = 0; at < points.length; at += 2) pen.lineTo(points[at], points[at + 1]);
  pen.stroke();
}

/** A closed shape with such corners. */
export function fillPolygon(pen: Pen, corners: readonly number[], fill: Fill): void {
  pen.fillStyle = fill;
  pen.beginPath();
  for (let at = 0; at < corners.length; at += 2) pen.lineTo(corners[at], corners[at + 1]);
  pen.fill();
}

/** Along a line. Colours without a place of their own are spread evenly. */
export function gradient(
  pen: Pen,
  [x0, y0, x1, y1]: readonly [number, number, number, number],
  colours: readonly (string | readonly [at: number, colour: string])[],
): CanvasGradient {
  const shades = pen.createLinearGradient(x0, y0, x1, y1);
  for (const [index, colour] of colours.entries()) {
    if (typeof colour === "string") shades.addColorStop(index / (colours.length - 1), colour);
    else shades.addColorStop(...colour);
  }
  return shades;
}
