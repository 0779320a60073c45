interface BubblePlace {
  anchorX: number;
  anchorY: number;
  bubbleWidth: number;
  bubbleHeight: number;
  viewportWidth: number;
  viewportHeight: number;
  fadeDriftPx: number;
  reducedMotion: boolean;
}

const MARGIN = 12;

/** Where a bubble's lower middle belongs, all in pixels. Its tail keeps pointing at the speaker. */
export function placeSpeechBubble(place: BubblePlace): { x: number; y: number; tailOffsetPx: number } {
  const { anchorX, anchorY, bubbleWidth, bubbleHeight, viewportWidth, viewportHeight } = place;
  const half = clamp(bubbleWidth / 2, 22, 130);
  const x = clamp(anchorX, MARGIN + half, viewportWidth - MARGIN - half);
  const rest = clamp(anchorY, Math.max(58, bubbleHeight + MARGIN), viewportHeight - 24);
  const reach = Math.max(0, half - 16);
  return {
    x,
    y: rest - (place.reducedMotion ? 0 : place.fadeDriftPx),
    tailOffsetPx: clamp(anchorX - x, -reach, reach),
  };
}

function clamp(value: number, lowest: number, highest: number): number {
  return Math.max(lowest, Math.min(highest, value));
}
