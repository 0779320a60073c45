import { type ReactNode, useId, useState } from "react";
import { HudButton } from "./HudButton";

interface DisclosureProps {
  summary: ReactNode;
  startsOpen?: boolean;
  className?: string;
  children: ReactNode;
}

/**
 * A row that unfolds. Not a `<details>`: its summary is no stop for the focus trap, and over the world Space on it
 * would jump.
 */
export function Disclosure({ summary, startsOpen = false, className = "", children }: DisclosureProps) {
  const [open, setOpen] = useState(startsOpen);
  const bodyId = useId();
  return (
    <div className={`disclosure ${className}`.trimEnd()}>
      <HudButton
        look="quiet"
        className="disclosure-row"
        expanded={open}
        aria-controls={bodyId}
        onPress={() => setOpen(!open)}
      >
        {summary}
      </HudButton>
      <div id={bodyId} className="disclosure-body" hidden={!open}>
        {open && children}
      </div>
    </div>
  );
}
