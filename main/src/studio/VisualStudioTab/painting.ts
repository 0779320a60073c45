import type { StudioDesign } from "@brindova/content/studio/design";
import { STUDIO_CANVAS } from "@brindova/content/studio/limits";
import { type PointerEvent, useRef } from "react";

const RADIUS = 6;
const MOST_DABS = 200;

interface Place {
  x: number;
  y: number;
}

/** Where on the shown picture a press landed. Before there is one, nobody can paint on it. */
function dabAt({ currentTarget, clientX, clientY }: PointerEvent<HTMLElement>): Place | null {
  const box = currentTarget.querySelector("img")?.getBoundingClientRect();
  if (!box) return null;
  return {
    x: within((clientX - box.left) / box.width, STUDIO_CANVAS.width),
    y: within((clientY - box.top) / box.height, STUDIO_CANVAS.height),
  };
}

/** Paints where a press began, once it ends. A finger that scrolls the page leaves before that. */
export function useBrush(paint: (place: Place) => void) {
  const began = useRef<Place | null>(null);
  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      began.current = event.button === 0 ? dabAt(event) : null;
    },
    onPointerUp() {
      if (began.current) paint(began.current);
      began.current = null;
    },
    onPointerLeave() {
      began.current = null;
    },
  };
}

export function withDab(design: StudioDesign, { x, y }: Place): StudioDesign {
  const dab = { x, y, radius: RADIUS, color: design.accentColor };
  return { ...design, strokes: [...design.strokes, dab].slice(-MOST_DABS) };
}

function within(share: number, size: number): number {
  return Math.min(size, Math.max(0, Math.round(share * size)));
}
