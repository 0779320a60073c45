const LINE_PER_M = 0.026;
/** Names are larger in low windows, or nobody could read them on a phone held sideways. */
const LOW_WINDOW_PX = 620;

/** How high a line of a name in the world is, as a share of its distance from the eye. */
export function nameLinePerM(windowHeightPx: number): number {
  return LINE_PER_M * Math.max(1, LOW_WINDOW_PX / windowHeightPx);
}

/**
 * The name of a building hangs so high over the ground of its middle, and is read from so far away, in metres. It shows at
 * the edge of the picture as long as the middle is not further out than `besideM`: one still sees a wall there.
 */
export const BUILDING_NAME = Object.freeze({ upM: 2.8, withinM: 42, besideM: 1.5 });

/** A card or button over the world, in pixels of the window. */
export interface Cover {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** A name as it would stand by itself, in pixels of the window. */
interface NameBox {
  middle: number;
  half: number;
  top: number;
  bottom: number;
}

/** The middle of a name where it can be read whole: inside the window, and beside what covers it if there is room. */
export function readableMiddle(name: NameBox, windowWidth: number, covers: readonly Cover[]): number {
  const { half, top, bottom } = name;
  const middle = between(half, name.middle, windowWidth - half);
  let [from, to] = [0, windowWidth];
  for (const cover of covers) {
    if (cover.top >= bottom || cover.bottom <= top) continue;
    if (cover.left + cover.right < windowWidth) from = Math.max(from, cover.right);
    else to = Math.min(to, cover.left);
  }
  // What is itself so far under a card that its name would not show either is not named beside it.
  const isSeen = middle + half > from && middle - half < to;
  const hasRoom = isSeen && to - from >= 2 * half;
  return hasRoom ? between(from + half, middle, to - half) : middle;
}

const between = (least: number, value: number, most: number) => Math.max(least, Math.min(most, value));

/** How many pixels a sign moves down, to be read whole below cards that leave no room beside them. */
export function dropUnderCards(sign: NameBox, windowWidth: number, covers: readonly Cover[]): number {
  const middle = readableMiddle(sign, windowWidth, covers);
  const [left, right] = [middle - sign.half, middle + sign.half];
  const over = covers.filter(
    (cover) => cover.top < sign.bottom && cover.bottom > sign.top && cover.left < right && cover.right > left,
  );
  return Math.max(0, ...over.map(({ bottom }) => bottom - sign.top));
}
