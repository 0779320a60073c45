/*
 * Shows the store's usable name beside the pointer; pointer moves write the position straight to
 * the element, without a React render.
 */
import { useEffect, useRef } from "react";
import { useShell } from "../shell/store";
import "./overlays.css";

/** What the mouse points at in the world, if it can be used. */
export function UsableName() {
  const name = useShell(({ usable }) => usable);
  const tag = useRef<HTMLSpanElement>(null);
  useEffect(() => {
    const follow = ({ clientX, clientY }: PointerEvent) => {
      // The span stays mounted while hidden, so a new name appears at the last pointer position.
      if (tag.current) tag.current.style.translate = `${clientX}px ${clientY}px`;
    };
    window.addEventListener("pointermove", follow);
    return () => window.removeEventListener("pointermove", follow);
  }, []);
  return (
    <span ref={tag} className="usable-name" hidden={!name} aria-hidden="true">
      {name}
    </span>
  );
}
