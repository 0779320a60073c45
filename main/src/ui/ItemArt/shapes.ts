/** A fill by name is one of the shared gradients; anything else is a colour. */
export type Fill = "glow" | "glass" | "steel" | "brass" | "material" | `#${string}`;

export interface Shape {
  path: string;
  fill?: Fill;
  /** A stroke of its own; without one the shape has the drawing's outline. "none" has none. */
  stroke?: string;
  width?: number;
  opacity?: number;
}

/** A picture in the square of 48 × 48: one outline colour, the shapes behind first. */
export interface Drawing {
  outline: string;
  shapes: readonly Shape[];
}

export const fill = (colour: Fill, path: string): Shape => ({ path, fill: colour });
/** A highlight, a grain or a seam. */
export const line = (colour: string, path: string, width = 1.3): Shape => ({ path, stroke: colour, width });
/** A light or a shadow without an edge. */
export const soft = (colour: Fill, path: string, opacity = 1): Shape => ({
  path,
  fill: colour,
  stroke: "none",
  opacity,
});
export const oval = (x: number, y: number, rx: number, ry = rx) =>
  `M${x - rx} ${y}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0z`;

export function drawing(outline: string, ...shapes: Shape[]): Drawing {
  return { outline, shapes };
}
