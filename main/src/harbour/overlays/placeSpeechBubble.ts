import { clamp } from "../../engine3d/sceneView";
import { type Box, overlaps } from "../frame/boxes";

interface BubblePlace {
  anchorX: number;
  anchorY: number;
  bubbleWidth: number;
  bubbleHeight: number;
  viewportWidth: number;
  viewportHeight: number;
  fadeDriftPx: number;
  reducedMotion: boolean;
  /** What it must not cover. */
  taken?: readonly Box[];
}

const MARGIN = 12;
const GAP = 6;
/** Readers look above the speaker: when it has to move, a pixel to the side or below counts as this many above. */
const ASIDE = 1.5;
const BELOW = 2;

/** Where a bubble's lower middle belongs, all in pixels. Its tail keeps pointing at the speaker. */
export function placeSpeechBubble(place: BubblePlace): { x: number; y: number; tailOffsetPx: number } {
  const { anchorX, anchorY, bubbleWidth, bubbleHeight, viewportWidth, viewportHeight, taken = [] } = place;
  const half = clamp(bubbleWidth / 2, 22, 130);
  const highest = Math.max(58, bubbleHeight + MARGIN);
  const leftmost = MARGIN + half;
  const rest = {
    x: clamp(anchorX, leftmost, viewportWidth - leftmost),
    y: clamp(anchorY, highest, viewportHeight - 24),
  };
  const isFree = (x: number, y: number) => {
    const box = { left: x - half, right: x + half, top: y - bubbleHeight, bottom: y };
    return !taken.some((other) => overlaps(box, other));
  };
  let { x, y } = rest;
  if (!isFree(x, y)) {
    const inRoom = (at: number, lowest: number, most: number) => at >= lowest && at <= most;
    const columns = [x, ...taken.flatMap(({ left, right }) => [left - GAP - half, right + GAP + half])];
    const rows = [y, ...taken.flatMap(({ top, bottom }) => [top - GAP, bottom + GAP + bubbleHeight])];
    let least = Infinity;
    for (const column of columns.filter((at) => inRoom(at, leftmost, viewportWidth - leftmost))) {
      for (const row of rows.filter((at) => inRoom(at, highest, viewportHeight - 24))) {
        const rise = rest.y - row;
        const way = ASIDE * Math.abs(column - rest.x) + (rise < 0 ? -BELOW * rise : rise);
        if (way >= least || !isFree(column, row)) continue;
        least = way;
        x = column;
        y = row;
      }
    }
  }
  const reach = Math.max(0, half - 16);
  return {
    x,
    y: y - (place.reducedMotion ? 0 : place.fadeDriftPx),
    tailOffsetPx: clamp(anchorX - x, -reach, reach),
  };
}
