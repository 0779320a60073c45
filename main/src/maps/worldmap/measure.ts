/**
 * Measures the map and reports its size again when the element or the window changes. A width or
 * height of zero falls back to the window's, then to 1280 or 720, each on its own. The function
 * that observeMapSize returns must be called to stop both listeners.
 */
export interface MapSize {
  width: number;
  height: number;
}

/** Of the map's element, else of the window. */
export function measureMapElement(element: Element | null): MapSize {
  const box = element?.getBoundingClientRect();
  const inner = typeof window === "undefined" ? { innerWidth: 0, innerHeight: 0 } : window;
  return {
    width: (box && box.width > 0 && box.width) || inner.innerWidth || 1280,
    height: (box && box.height > 0 && box.height) || inner.innerHeight || 720,
  };
}

/** Tells every change, not the first size. */
export function observeMapSize(
  element: Element | null,
  onSize: (width: number, height: number) => void,
): () => void {
  const measure = () => {
    const { width, height } = measureMapElement(element);
    onSize(width, height);
  };
  const observer = element && typeof ResizeObserver !== "undefined" ? new ResizeObserver(measure) : null;
  if (element) observer?.observe(element);
  window.addEventListener("resize", measure);
  return () => {
    window.removeEventListener("resize", measure);
    observer?.disconnect();
  };
}
