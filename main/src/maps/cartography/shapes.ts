/** What maps draw on a canvas, in the units of that canvas. */

export type Pen = CanvasRenderingContext2D;

export interface Ink {
  fill?: string | CanvasGradient;
  stroke?: string;
  width?: number;
}

export function paint(pen: Pen, { fill, stroke, width = 1 }: Ink): void {
  if (fill) {
    pen.fillStyle = fill;
    pen.fill();
  }
  if (stroke) {
    pen.strokeStyle = stroke;
    pen.lineWidth = width;
    pen.stroke();
  }
}

/** A closed shape; its corners count from (x, y). */
export function polygon(
  pen: Pen,
  x: number,
  y: number,
  corners: readonly (readonly [number, number])[],
  ink: Ink,
): void {
  pen.beginPath();
  for (const [dx, dy] of corners) pen.lineTo(x + dx, y + dy);
  pen.closePath();
  paint(pen, ink);
}

export function disc(pen: Pen, x: number, y: number, radius: number, ink: Ink): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, Math.PI * 2);
  paint(pen, ink);
}

export function diamond(pen: Pen, x: number, y: number, half: number, ink: Ink): void {
  polygon(
    pen,
    x,
    y,
    [
      [0, -half],
      [half, 0],
      [0, half],
      [-half, 0],
    ],
    ink,
  );
}

export function square(pen: Pen, x: number, y: number, side: number, ink: Ink): void {
  pen.beginPath();
  pen.rect(x - side / 2, y - side / 2, side, side);
  paint(pen, ink);
}

/** A shape whose corners are given for an angle of 0, that is pointing to the east. */
export function turnedPolygon(
  pen: Pen,
  x: number,
  y: number,
  angle: number,
  corners: readonly (readonly [number, number])[],
  ink: Ink,
): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(angle);
  pen.lineJoin = "round";
  polygon(pen, 0, 0, corners, ink);
  pen.restore();
}

/** The mark of a guild's hall. */
export function drawGuildShield(pen: Pen, x: number, y: number, size = 6): void {
  polygon(
    pen,
    x,
    y,
    [
      [-size, -size],
      [size, -size],
      [size, 0.45 * size],
      [0, size],
      [-size, 0.45 * size],
    ],
    { fill: "#287a78", stroke: "#f5d58c", width: 1.5 },
  );
  pen.fillStyle = "#fff2ce";
  pen.fillRect(x - 0.75, y - 0.55 * size, 1.5, size);
}
