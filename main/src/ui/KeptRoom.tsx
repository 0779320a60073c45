import { type ReactNode, useState } from "react";
import "./controls.css";

/** Shows a button while it is of use. Afterwards its room stays empty: no other button slips under the pointer. */
export function KeptRoom({ shown, children }: { shown: boolean; children: ReactNode }) {
  const [wasShown, setWasShown] = useState(shown);
  if (shown && !wasShown) setWasShown(true);
  if (!shown && !wasShown) return null;
  return (
    <span className="kept-room" data-empty={!shown || undefined}>
      {children}
    </span>
  );
}
