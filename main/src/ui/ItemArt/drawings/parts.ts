/*
 * Keeps the drawings of plain building parts as constants, and composes frames and scrolls on
 * demand because their colours arrive with the call. Those colours come as ordinary strings and
 * are only cast to the hex type, so the caller must pass a value that starts with #; DrawingGroup
 * would take anything else for the name of a gradient.
 */
import { type Drawing, drawing, fill, line, oval, type Shape } from "../shapes";

/**
 * Bare posts are darker than bare rails; a paint replaces both and that contrast goes.
 */
const WOOD = { post: "#8a5a34", rail: "#c0894f" } as const;

/** The parts of buildings but the frame, which can be painted and bent. */
export const BUILDING_PART_DRAWINGS: Record<string, Drawing> = {
  TIMBER: drawing(
    "#4a2d1c",
    fill("#8a5a34", "M5 33l7-3L41 7v8L13 40z"),
    fill("#c99560", "M5 33L34 7h7L12 33z"),
    line("#f0cd96", "M12 30L34 10M16 31l20-18"),
  ),
  BRICK: drawing(
    "#4a1a14",
    fill("#a34534", "M6 21l23-4v14L6 36z"),
    fill("#823226", "M29 17l13 6v13l-13-5z"),
    fill("#c46550", "M6 21l13-6 23 8-13-6z"),
    fill("#c46550", "M6 21l12-7 24 9-13-6z"),
    line("#f0a48e", "M9 24l17-3"),
  ),
  FOOTING: drawing(
    "#2f3d39",
    fill("#72857c", "M4 29l20-8 20 8v7l-20 8-20-8z"),
    fill("#93a69b", "M4 29l20-8 20 8-20 8z"),
    fill("#7f9288", "M14 19l10-4 10 4v9l-10 4-10-4z"),
    fill("#b9c8bd", "M14 19l10-4 10 4-10 4z"),
    line("#e0ebe2", "M17 19l7-3"),
  ),
  LENS_ASSEMBLY: drawing(
    "#3a2a18",
    fill("#a87a32", "M20 32h8v6h-8zM12 38h24v5H12z"),
    fill("#e0b04c", "M10 22C9 12 16 5 25 5s15 6 14 15-9 14-16 14-12-5-13-12z"),
    fill("#4fb3aa", "M15 22c-1-7 4-12 10-12s9 4 8 10-6 9-10 9-7-3-8-7z"),
    line("#ffffff", "M19 20c0-3 2-6 5-6M28 23l2-3"),
  ),
  LENSPANE: drawing(
    "#245055",
    fill("#8fcfcb", "M13 7l27 5-5 29-27-5z"),
    fill("#c6efe9", "M17 12l18 3-4 21-18-3z"),
    line("#ffffff", "M19 17l7-3M18 26l13-7M30 31l3-2"),
  ),
};

/** A frame of two posts and two rails, or an arch. A paint covers all its wood. */
export function frameDrawing(paint: string | undefined, bowed: boolean): Drawing {
  const post = (paint ?? WOOD.post) as `#${string}`;
  const rail = (paint ?? WOOD.rail) as `#${string}`;
  // The order hides the joints. In the arch the upright post is last and covers the end of the
  // bow; in the straight frame the top rail is last and covers the posts from 10 to 13.
  const wood: Shape[] = bowed
    ? [
        fill(rail, "M8 35h32v5H8z"),
        fill(post, "M7 42V27C7 13 18 5 40 5v7C23 12 13 18 13 28v14z"),
        fill(post, "M35 5h6v37h-6z"),
      ]
    : [
        fill(rail, "M10 20h28v5H10zM10 33h28v5H10z"),
        fill(post, "M8 10h7v32H8zM33 10h7v32h-7z"),
        fill(rail, "M5 6h38v7H5z"),
      ];
  // The glints trace the wood of their own variant, as M12 37h20 runs along the lower rail at 35
  // to 40, so moving a beam means moving its glint.
  const glints = bowed ? "M10 38V28c0-9 6-16 19-19M12 37h20" : "M8 9h30M11 15v23M36 15v23M17 22h13";
  return drawing("#3f2818", ...wood, line("#f0d9b0", glints));
}

/** A rolled parchment with the ribbon and the seal of its family. */
export function scrollDrawing(ribbon: string, seal: string): Drawing {
  // The ribbon is painted in two pieces, the tail before the parchment and the band after it, so
  // it seems to wrap around. The dot in the seal sets its stroke to none to escape the outline it
  // would inherit.
  return drawing(
    "#4d3a22",
    fill(ribbon as `#${string}`, "M24 26l8 2 3 15-5-3-4 4z"),
    fill("#ecd9ab", "M6 27L33 8l9 11-27 20z"),
    fill("#d5bb84", "M32 8c4-4 11 3 9 9-2 3-6 2-8-1s-3-6-1-8zM6 27c4-4 11 4 9 10-2 3-6 2-8-1s-3-7-1-9z"),
    fill(ribbon as `#${string}`, "M18 19l6-4 9 11-6 5z"),
    fill(seal as `#${string}`, oval(25.5, 23, 5)),
    { path: oval(25.5, 23, 2), fill: ribbon as `#${string}`, stroke: "none" },
    line("#fff6da", "M12 26l5-4M31 12l2-1"),
  );
}
