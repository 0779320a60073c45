import { useId, useState } from "react";
import "./controls.css";

interface NumberDraftProps {
  label: string;
  value: number;
  min: number;
  max: number;
  onValue(value: number): void;
  disabled?: boolean;
  /** For what must be typed: an emptied field counts as 0, and becomes this when it is left. */
  fallback?: number;
}

/** A field for a whole number. The typed text stays as typed; leaving the field brings it into its bounds. */
export function NumberDraft({ label, value, min, max, onValue, disabled, fallback }: NumberDraftProps) {
  const id = useId();
  const [draft, setDraft] = useState<string | null>(null);
  const type = (text: string) => {
    setDraft(text);
    const whole = wholePart(text) ?? (fallback === undefined ? null : 0);
    if (whole !== null) onValue(whole);
  };
  const leave = () => {
    setDraft(null);
    const bounded = Math.min(max, Math.max(min, value || (fallback ?? value)));
    if (bounded === value) return;
    // What was grey for this number wakes now, perhaps under the very press that left the field for it.
    const grey = document.querySelector("button:disabled:hover");
    if (grey) ignorePressOn(grey);
    onValue(bounded);
  };
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <input
        id={id}
        type="text"
        inputMode="numeric"
        autoComplete="off"
        value={draft ?? value}
        disabled={disabled}
        onChange={(event) => type(event.target.value)}
        onBlur={leave}
      />
    </div>
  );
}

/** Keeps the press that is under way from a button. The next one counts, and so does whatever presses without a pointer. */
function ignorePressOn(button: Element): void {
  const press = new AbortController();
  const options = { capture: true, signal: press.signal };
  const ignore = (event: Event) => {
    if (event instanceof MouseEvent && event.detail === 0) return;
    event.preventDefault();
    event.stopPropagation();
  };
  button.addEventListener("click", ignore, options);
  window.addEventListener("pointerdown", () => press.abort(), options);
}

/** The whole part of a typed number; nothing for anything else. */
export function wholePart(text: string): number | null {
  const match = /^\s*([+-]?\d+)(?:[.,]\d*)?\s*$/.exec(text);
  const value = match ? Number(match[1]) : Number.NaN;
  return Number.isSafeInteger(value) ? value : null;
}
