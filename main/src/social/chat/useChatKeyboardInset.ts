/*
 * Reports how many pixels an on-screen keyboard hides, measured on mount and again whenever the
 * visual viewport resizes or scrolls or the window resizes; without a visual viewport it stays 0.
 */
import { useEffect, useState } from "react";

/** A smaller inset is no keyboard. */
const LEAST_PX = 64;

type Viewport = Pick<VisualViewport, "height" | "offsetTop" | "scale">;

/** How much of the page an on-screen keyboard covers from below, in pixels. */
export function keyboardInset({ height, offsetTop, scale }: Viewport, layoutHeight: number): number {
  // Pinch zoom shrinks the viewport too, so any scale but 1 gives 0. At scale 1, 800 - 500 - 0
  // gives 300.
  const inset = scale === 1 ? Math.round(layoutHeight - height - offsetTop) : 0;
  return inset > LEAST_PX ? inset : 0;
}

export function useChatKeyboardInset(): number {
  const [inset, setInset] = useState(0);
  useEffect(() => {
    const viewport = window.visualViewport;
    if (!viewport) return;
    const measure = () => setInset(keyboardInset(viewport, window.innerHeight));
    const page = new AbortController();
    const { signal } = page;
    viewport.addEventListener("resize", measure, { signal });
    viewport.addEventListener("scroll", measure, { signal });
    window.addEventListener("resize", measure, { signal });
    measure();
    return () => page.abort();
  }, []);
  return inset;
}
