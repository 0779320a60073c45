import { type ReactNode, useId, useState } from "react";
import { HudButton } from "./HudButton";

interface DisclosureProps {
  summary: ReactNode;
  startsOpen?: boolean;
  /** For a section that not only a press on it opens. */
  open?: boolean;
  onToggle?(open: boolean): void;
  className?: string;
  children: ReactNode;
}

/**
 * A row that unfolds. Not a `<details>`: its summary is no stop for the focus trap, and over the world Space on it
 * would jump.
 */
export function Disclosure({
  summary,
  startsOpen = false,
  open: given,
  onToggle,
  className = "",
  children,
}: DisclosureProps) {
  const [own, setOwn] = useState(startsOpen);
  const open = given ?? own;
  const bodyId = useId();
  return (
    <div className={`disclosure ${className}`.trimEnd()}>
      <HudButton
        look="quiet"
        className="disclosure-row"
        expanded={open}
        aria-controls={bodyId}
        onPress={() => (onToggle ?? setOwn)(!open)}
      >
        {summary}
      </HudButton>
      <div id={bodyId} className="disclosure-body" hidden={!open}>
        {open && children}
      </div>
    </div>
  );
}
