import { useEffect, useRef, useState } from "react";

/** Whether the text stood there before a panel covered it: screen readers need not tell it again. */
export function useRepeated(text: string, shown: boolean): boolean {
  const latest = useRef(text);
  const [known, setKnown] = useState("");
  useEffect(() => {
    if (!shown) return;
    latest.current = text;
    if (text !== known) setKnown("");
  }, [text, shown, known]);
  useEffect(() => (shown ? () => setKnown(latest.current) : undefined), [shown]);
  return text !== "" && text === known;
}
