/*
 * Small helpers that each paint one plain form with a canvas pen. Each begins a path of its own,
 * so no outline leaks into the next call, but colours, line widths, caps and joins stay set on the
 * pen afterwards.
 */
import type { SKRSContext2D } from "@napi-rs/canvas";

/** What the pictures of things are made of, in a square of 100. */

export type Pen = SKRSContext2D;
export type Corners = readonly (readonly [x: number, y: number])[];

export function shape(pen: Pen, fill: string, corners: Corners): void {
  pen.fillStyle = fill;
  pen.beginPath();
  // On an empty path the first lineTo acts as a moveTo, and fill closes the outline, so the first
  // corner need not be repeated.
  for (const [x, y] of corners) pen.lineTo(x, y);
  pen.fill();
}

export function blob(pen: Pen, fill: string, x: number, y: number, radiusX: number, radiusY = radiusX): void {
  pen.fillStyle = fill;
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2);
  pen.fill();
}

export function block(
  pen: Pen,
  fill: string,
  x: number,
  y: number,
  width: number,
  height: number,
  radius = 2,
): void {
  pen.fillStyle = fill;
  pen.beginPath();
  pen.roundRect(x, y, width, height, radius);
  pen.fill();
}

export function ring(
  pen: Pen,
  stroke: string,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
  width: number,
): void {
  pen.strokeStyle = stroke;
  pen.lineWidth = width;
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2);
  pen.stroke();
}

export function line(pen: Pen, stroke: string, width: number, points: Corners): void {
  pen.strokeStyle = stroke;
  pen.lineWidth = width;
  pen.lineCap = "round";
  pen.lineJoin = "round";
  pen.beginPath();
  for (const [x, y] of points) pen.lineTo(x, y);
  pen.stroke();
}
