import { useEffect, useRef } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { useShell } from "../shell/store";
import "./overlays.css";

/** What the mouse points at in the world, if it can be used. */
export function UsableName() {
  const name = useShell(({ usable }) => usable);
  const { locale } = useI18n();
  const tag = useRef<HTMLSpanElement>(null);
  useEffect(() => {
    const follow = ({ clientX, clientY }: PointerEvent) => {
      if (tag.current) tag.current.style.translate = `${clientX}px ${clientY}px`;
    };
    window.addEventListener("pointermove", follow);
    return () => window.removeEventListener("pointermove", follow);
  }, []);
  return (
    <span ref={tag} className="usable-name" hidden={!name} aria-hidden="true">
      {name && told(locale, name)}
    </span>
  );
}
