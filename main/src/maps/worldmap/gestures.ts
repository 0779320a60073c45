/*
 * Turns the pointer, click and wheel events of a canvas into pans, zooms, hovers and presses. The
 * hook attaches the listeners once and lets them reach the handlers of the latest render through a
 * ref. The listeners share their state in the closure of followPointers: one pointer held down
 * drags, two pinch, and a move outside of both is a hover. A click arrives after pointerup, which
 * by then has noted whether the pointer dragged.
 */
import { planeDistance } from "@brindova/rules/game/tiles";
import { type RefObject, useEffect, useRef } from "react";
import { panMap, type WorldMapView, zoomMapAt } from "./view";

export interface MapGestures {
  change(update: (view: WorldMapView) => WorldMapView): void;
  /** A pointer moves over the map, or no longer does. In pixels of the map. */
  hover(x: number, y: number): void;
  leave(): void;
  press(x: number, y: number): void;
}

/** A pointer that moved further than this drags the map and does not press it. */
const DRAG_FROM = 5;
/** Fingers that lie closer together do not zoom. */
const PINCH_FROM = 10;

interface Place {
  x: number;
  y: number;
}

/** Lets the map be dragged, pinched, turned by the wheel and pressed. */
export function useMapGestures(canvas: RefObject<HTMLCanvasElement | null>, gestures: MapGestures): void {
  const newest = useRef(gestures);
  newest.current = gestures;
  useEffect(() => {
    const element = canvas.current;
    return element ? followPointers(element, () => newest.current) : undefined;
  }, [canvas]);
}

function followPointers(canvas: HTMLCanvasElement, act: () => MapGestures): () => void {
  const pointers = new Map<number, Place>();
  let drag: { id: number; start: Place; last: Place; moved: boolean } | null = null;
  let pinch: number | null = null;
  let wasDragged = false;

  const placeOf = ({ clientX, clientY }: MouseEvent): Place => {
    const { left, top } = canvas.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  };
  const spread = () => {
    const [a, b] = pointers.values();
    return { distance: planeDistance(a, b), x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
  };

  const down = (event: PointerEvent) => {
    // Capture keeps the move and up events of a finger coming here when it slides off the map, so
    // that its entry in pointers gets deleted.
    canvas.setPointerCapture(event.pointerId);
    act().leave();
    const place = placeOf(event);
    pointers.set(event.pointerId, place);
    if (pointers.size === 1) drag = { id: event.pointerId, start: place, last: place, moved: false };
    else if (pointers.size === 2) {
      // A second finger ends the drag for good: when one of the two lifts, the other does not pan
      // until it is pressed anew.
      drag = null;
      pinch = spread().distance;
    }
  };
  const move = (event: PointerEvent) => {
    const place = placeOf(event);
    if (pointers.has(event.pointerId)) pointers.set(event.pointerId, place);
    if (pointers.size === 2) {
      const { distance, x, y } = spread();
      const before = pinch;
      // Fingers that go from 100 to 200 pixels apart pass 0.5, with the point midway between them.
      // A missing or zero earlier spread is skipped.
      if (before && distance > PINCH_FROM) act().change((view) => zoomMapAt(view, before / distance, x, y));
      pinch = distance;
    } else if (drag?.id === event.pointerId) {
      const [dx, dy] = [place.x - drag.last.x, place.y - drag.last.y];
      // Measured from the start and not from the last place, so slow steps of 2 pixels add up to a
      // drag. Once true it stays true, even if the pointer returns.
      drag.moved ||= planeDistance(place, drag.start) > DRAG_FROM;
      drag.last = place;
      if (dx !== 0 || dy !== 0) act().change((view) => panMap(view, dx, dy));
    } else act().hover(place.x, place.y);
  };
  const up = ({ pointerId }: PointerEvent) => {
    pointers.delete(pointerId);
    if (pointers.size < 2) pinch = null;
    if (drag?.id !== pointerId) return;
    wasDragged = drag.moved;
    drag = null;
  };
  const leave = () => act().leave();
  const click = (event: MouseEvent) => {
    const place = placeOf(event);
    if (!wasDragged) act().press(place.x, place.y);
    wasDragged = false;
  };
  const wheel = (event: WheelEvent) => {
    event.preventDefault();
    const { x, y } = placeOf(event);
    act().change((view) => zoomMapAt(view, event.deltaY > 0 ? 1.2 : 0.83, x, y));
  };

  const listening = new AbortController();
  const { signal } = listening;
  canvas.addEventListener("pointerdown", down, { signal });
  canvas.addEventListener("pointermove", move, { signal });
  canvas.addEventListener("pointerup", up, { signal });
  canvas.addEventListener("pointercancel", up, { signal });
  canvas.addEventListener("pointerleave", leave, { signal });
  canvas.addEventListener("click", click, { signal });
  // The wheel listener must not be passive, or preventDefault would have no effect and the page
  // could scroll.
  canvas.addEventListener("wheel", wheel, { signal, passive: false });
  return () => listening.abort();
}
