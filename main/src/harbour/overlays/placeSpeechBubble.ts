import type { MapFrame } from "./groupArrows";

interface BubblePlace {
  anchorX: number;
  anchorY: number;
  bubbleWidth: number;
  bubbleHeight: number;
  viewportWidth: number;
  viewportHeight: number;
  fadeDriftPx: number;
  reducedMotion: boolean;
  /** The little map, which would cover what is said. */
  mapFrame?: MapFrame;
}

const MARGIN = 12;

/** Where a bubble's lower middle belongs, all in pixels. Its tail keeps pointing at the speaker. */
export function placeSpeechBubble(place: BubblePlace): { x: number; y: number; tailOffsetPx: number } {
  const { anchorX, anchorY, bubbleWidth, bubbleHeight, viewportWidth, viewportHeight } = place;
  const half = clamp(bubbleWidth / 2, 22, 130);
  let rest = clamp(anchorY, Math.max(58, bubbleHeight + MARGIN), viewportHeight - 24);
  let x = clamp(anchorX, MARGIN + half, viewportWidth - MARGIN - half);
  const { mapFrame: map } = place;
  const isBesideMap = map && rest > map.top && rest - bubbleHeight < map.bottom;
  if (isBesideMap && x - half < map.right && x + half > map.left) {
    const isMapLeft = map.left + map.right < viewportWidth;
    const beside = isMapLeft ? map.right + MARGIN + half : map.left - MARGIN - half;
    // A phone has no room there, but below.
    if (Math.abs(beside - viewportWidth / 2) + half <= viewportWidth / 2) x = beside;
    else rest = map.bottom + MARGIN + bubbleHeight;
  }
  const reach = Math.max(0, half - 16);
  return {
    x,
    y: rest - (place.reducedMotion ? 0 : place.fadeDriftPx),
    tailOffsetPx: clamp(anchorX - x, -reach, reach),
  };
}

/** A placed bubble: its lower middle and its size. */
export interface PlacedBubble {
  x: number;
  y: number;
  width: number;
  height: number;
}

const GAP = 6;

/** Moves a bubble above those that are placed already and would cover it. It stays where there is no room above. */
export function riseAbove(bubble: PlacedBubble, placed: readonly PlacedBubble[]): number {
  let { y } = bubble;
  // From the lowest upwards, each is met once.
  for (const other of placed.toSorted((one, next) => next.y - one.y)) {
    const isBeside = Math.abs(bubble.x - other.x) >= (bubble.width + other.width) / 2;
    const isApart = y <= other.y - other.height || y - bubble.height >= other.y;
    if (!isBeside && !isApart) y = other.y - other.height - GAP;
  }
  return y - bubble.height < MARGIN ? bubble.y : y;
}

function clamp(value: number, lowest: number, highest: number): number {
  return Math.max(lowest, Math.min(highest, value));
}
