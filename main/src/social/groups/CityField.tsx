import { useId } from "react";

interface CityFieldProps {
  label: string;
  value: string;
  change(text: string): void;
  /** A name and not a number. */
  isText?: boolean;
  placeholder?: string;
}

/** What is typed here never reaches the world's keys. */
export function CityField({ label, value, change, isText, placeholder }: CityFieldProps) {
  const id = useId();
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <input
        id={id}
        type="text"
        // Empty it reads as the page does, or what it asks for would run the wrong way.
        dir={value ? "auto" : undefined}
        autoComplete="off"
        inputMode={isText ? undefined : "numeric"}
        maxLength={isText ? 40 : undefined}
        placeholder={placeholder}
        value={value}
        onChange={(event) => change(event.target.value)}
        onKeyDown={(event) => event.stopPropagation()}
      />
    </div>
  );
}
