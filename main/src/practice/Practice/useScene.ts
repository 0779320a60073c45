/*
 * Runs the practice scene inside a DOM element and turns its callbacks into React state. The
 * callbacks are set on `control` before the scene is created, and cleanup stops the scene before
 * it takes them away.
 */
import { useEffect, useRef, useState } from "react";
import { initThingNames } from "../../i18n/thing-names";
import { syncWorldRuntimeConfig } from "../../network/runtimeConfig";
import { createPracticeScene } from "../scene";
import type { HubTab, PracticeControl, PracticeSnapshot } from "../types";
import { initialSnapshot } from "./initial-snapshot";

interface SceneWishes {
  openHub(tab: HubTab): void;
  movePreview(x: number, y: number): void;
}

/** Runs the sample's world in the element of `ref`, and follows it. */
export function useScene(control: PracticeControl, { openHub, movePreview }: SceneWishes) {
  const ref = useRef<HTMLDivElement>(null);
  const [{ snapshot, ready }, setShown] = useState(() => ({ snapshot: initialSnapshot(), ready: false }));
  const [zoom, setZoom] = useState(1);
  // A new `control`, `openHub` or `movePreview` stops the scene and creates another, so callers
  // should pass stable functions.
  useEffect(() => {
    initThingNames();
    void syncWorldRuntimeConfig();
    control.onView = (view) => setZoom(view.zoom);
    control.onPlaceRequest = movePreview;
    control.onOpenHub = openHub;
    // `ready` turns true with the first snapshot from the scene; until then the initial one is
    // shown.
    const show = (next: PracticeSnapshot) => setShown({ snapshot: next, ready: true });
    const stop = ref.current ? createPracticeScene(ref.current, control, show) : undefined;
    return () => {
      stop?.();
      control.onView = undefined;
      control.onPlaceRequest = undefined;
      control.onOpenHub = undefined;
    };
  }, [control, openHub, movePreview]);
  return { ref, snapshot, ready, zoom };
}
