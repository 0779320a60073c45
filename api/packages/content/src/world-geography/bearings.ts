import { type Point, worldOffset } from "./units";

/** As the server names them in a sentence, eastward first and then clockwise. The page has letters for them. */
export const BEARING_WORDS = Object.freeze({
  E: "east",
  SE: "south-east",
  S: "south",
  SW: "south-west",
  W: "west",
  NW: "north-west",
  N: "north",
  NE: "north-east",
} as const);

export function bearingWord(from: Readonly<Point>, to: Readonly<Point>): string {
  const { x, y } = worldOffset(from, to);
  const words = Object.values(BEARING_WORDS);
  return words[(Math.round((Math.atan2(y, x) * 4) / Math.PI) + 8) % 8];
}
