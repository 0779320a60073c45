import { type KeyboardEvent, type ReactNode, useEffect, useId, useState } from "react";
import { NOTICED_MS } from "./noticed";
import "./controls.css";

/**
 * The one that was picked, else the first, which stays although others come before it: somebody has read its name. The
 * stored id is only a wish: when its record goes away, nothing has to be repaired, and when it comes back, it is picked
 * again.
 */
export function usePick<Item extends { id: string }>(
  list: readonly Item[],
  firstWish = "",
): [Item | undefined, (id: string) => void] {
  const [wish, pick] = useState(firstWish);
  const [shownId, show] = useState("");
  const withId = (wanted: string) => list.find(({ id }) => id === wanted);
  const picked = withId(wish) ?? withId(shownId) ?? list[0];
  if (picked && picked.id !== shownId) show(picked.id);
  return [picked, pick];
}

interface PickFieldProps {
  label: ReactNode;
  options: readonly { id: string; label: string; disabled?: boolean }[];
  picked: string | undefined;
  pick(id: string): void;
  disabled?: boolean;
  /** The full name, where the label is clear only to those who see what stands around it. */
  spoken?: string;
}

export function PickField({ label, options, picked = "", pick, disabled, spoken }: PickFieldProps) {
  const id = useId();
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <select
        id={id}
        aria-label={spoken}
        value={picked}
        disabled={disabled || options.length === 0}
        onChange={(event) => pick(event.target.value)}
      >
        {options.map((option) => (
          <option key={option.id} value={option.id} disabled={option.disabled}>
            {option.label}
          </option>
        ))}
      </select>
    </div>
  );
}

interface SwitchesProps<Name extends string> {
  /** What they all are about, for those who cannot see them together. */
  label: string;
  switches: readonly (readonly [name: Name, label: string])[];
  on: Readonly<Record<Name, boolean>>;
  turn(name: Name, on: boolean): void;
}

/** Choices of yes or no that apply at once. */
export function Switches<Name extends string>({ label, switches, on, turn }: SwitchesProps<Name>) {
  return (
    <fieldset className="switches" aria-label={label}>
      {switches.map(([name, text]) => (
        <Switch key={name} label={text} on={on[name]} turn={(isOn) => turn(name, isOn)} />
      ))}
    </fieldset>
  );
}

interface SwitchProps {
  label: string;
  on: boolean;
  disabled?: boolean;
  turn(on: boolean): void;
}

export function Switch({ label, on, disabled, turn }: SwitchProps) {
  return (
    <label>
      <input
        type="checkbox"
        checked={on}
        disabled={disabled}
        onChange={(event) => turn(event.target.checked)}
      />
      {label}
    </label>
  );
}

/** What a button needs that asks first. It keeps its looks and the focus while it takes no answer yet. */
interface AskingProps {
  "aria-disabled": boolean | undefined;
  onKeyDown(event: KeyboardEvent): void;
  onPress(): void;
}

/**
 * For what cannot be undone: the first press arms, the second acts. A new key disarms. The button gets all that `ask`
 * gives.
 */
export function useArmed(resetKey: unknown = ""): [armed: boolean, ask: (act: () => void) => AskingProps] {
  const [armedFor, arm] = useState<{ key: unknown; atMs: number } | null>(null);
  const [readFor, markRead] = useState<typeof armedFor>(null);
  const armed = armedFor !== null && armedFor.key === resetKey;
  useEffect(() => {
    if (!armedFor) return;
    const timer = setTimeout(() => markRead(armedFor), NOTICED_MS);
    return () => clearTimeout(timer);
  }, [armedFor]);
  const ask = (act: () => void): AskingProps => ({
    "aria-disabled": (armed && readFor !== armedFor) || undefined,
    // A key that is held presses again and again: that is one press.
    onKeyDown: (event) => {
      if (event.repeat) event.preventDefault();
    },
    onPress: () => {
      // By the clock: on a slow page the timer comes late, and the second press is meant all the same.
      const atMs = performance.now();
      if (armed && atMs - armedFor.atMs < NOTICED_MS) return;
      arm(armed ? null : { key: resetKey, atMs });
      if (armed) act();
    },
  });
  return [armed, ask];
}
