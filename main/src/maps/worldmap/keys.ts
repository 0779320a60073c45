import { useEffect, useRef } from "react";
import { isEditableTarget } from "../../page/isEditableTarget";
import { keyNamed } from "../../scene/keyAsked";

export interface MapKeys {
  zoomIn(): void;
  zoomOut(): void;
  showWorld(): void;
  showPlayer(): void;
  close(): void;
}

const KEYS: Readonly<Record<string, keyof MapKeys | undefined>> = Object.freeze({
  m: "close",
  "+": "zoomIn",
  "=": "zoomIn",
  "-": "zoomOut",
  _: "zoomOut",
  w: "showWorld",
  "0": "showPlayer",
  c: "showPlayer",
});

/** The keys of the open map. They come before those of the world under it. */
export function useMapKeys(keys: MapKeys): void {
  const newest = useRef(keys);
  newest.current = keys;
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      if (isEditableTarget(event.target)) return;
      const key = keyNamed(event);
      // What a key writes comes first: French and Swiss keyboards have minus or plus on a digit's key.
      const action = key ? (KEYS[event.key.toLowerCase()] ?? KEYS[key]) : undefined;
      if (!action) return;
      event.preventDefault();
      // Held since before the map was there: M opened it, and W was to walk.
      if (event.repeat && action !== "zoomIn" && action !== "zoomOut") return;
      if (action === "close") event.stopImmediatePropagation();
      newest.current[action]();
    };
    window.addEventListener("keydown", press, true);
    return () => window.removeEventListener("keydown", press, true);
  }, []);
}
