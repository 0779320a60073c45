import { useEffect, useRef, useState } from "react";

/** A screen reader misses what a line says as soon as it is there. */
const QUIET_MS = 600;
const SAID_MS = 5000;

interface SaidLineProps {
  /**
   * Names what the words are about, where they change meanwhile, such as with each step towards it: they are said once for
   * it, and are gone before somebody who reads through the page takes them for the newest.
   */
  about?: string;
  children: string;
}

/** Says what is new to those who do not see where it is shown. It stays mounted, or it would say the same again. */
export function SaidLine({ about, children }: SaidLineProps) {
  const words = useRef(children);
  words.current = children;
  const [said, say] = useState({ key: "", words: "" });
  const key = about ?? children;
  const isPassing = about !== undefined;
  useEffect(() => {
    const timers = [setTimeout(() => say({ key, words: words.current }), QUIET_MS)];
    if (isPassing) timers.push(setTimeout(() => say({ key, words: "" }), QUIET_MS + SAID_MS));
    return () => timers.forEach(clearTimeout);
  }, [key, isPassing]);
  return (
    <p role="status" className="visually-hidden">
      <span key={said.key}>{said.words}</span>
    </p>
  );
}
