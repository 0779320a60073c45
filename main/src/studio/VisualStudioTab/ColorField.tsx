import { useEffect, useId, useRef } from "react";

interface ColorFieldProps {
  label: string;
  value: string;
  pick(color: string): void;
}

/** One choice is one step back: the colours that the pointer passes on its way don't count. */
export function ColorField({ label, value, pick }: ColorFieldProps) {
  const id = useId();
  const input = useRef<HTMLInputElement>(null);
  const latest = useRef(pick);
  latest.current = pick;
  useEffect(() => {
    const field = input.current;
    const choose = () => field && latest.current(field.value);
    field?.addEventListener("change", choose);
    return () => field?.removeEventListener("change", choose);
  }, []);
  useEffect(() => {
    if (input.current) input.current.value = value;
  }, [value]);
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <input ref={input} id={id} type="color" defaultValue={value} />
    </div>
  );
}
