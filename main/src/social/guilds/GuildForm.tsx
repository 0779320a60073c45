import { type ReactNode, useId } from "react";
import { TextField } from "../../ui/TextField";

interface GuildFormProps {
  button: string;
  disabled?: boolean;
  send(fields: FormData): void;
  children: ReactNode;
}

/** A form that the Enter key sends too, and that refuses by itself what does not fit. */
export function GuildForm({ button, disabled = false, send, children }: GuildFormProps) {
  return (
    <form
      className="guild-form"
      onSubmit={(event) => {
        event.preventDefault();
        if (!disabled) send(new FormData(event.currentTarget));
      }}
    >
      {children}
      <button type="submit" className="hud-button" disabled={disabled} data-hud-activation="">
        {button}
      </button>
    </form>
  );
}

export const textIn = (fields: FormData, name: string) => String(fields.get(name) ?? "");

interface PlainFieldProps {
  name: string;
  label: string;
  maxLength: number;
  defaultValue?: string;
}

/** A field that nothing can be wrong with. */
export function PlainField(props: PlainFieldProps) {
  return <TextField {...props} advice="" />;
}

interface PickProps {
  name: string;
  label: string;
  options: readonly { id: string; label: string }[];
  defaultValue: string;
}

/** A choice that counts when the form is sent. */
export function FormPick({ name, label, options, defaultValue }: PickProps) {
  const id = useId();
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <select id={id} name={name} defaultValue={defaultValue}>
        {options.map((option) => (
          <option key={option.id} value={option.id}>
            {option.label}
          </option>
        ))}
      </select>
    </div>
  );
}

/** A box to tick in a form. */
export function FormCheck({
  name,
  label,
  defaultChecked,
}: {
  name: string;
  label: string;
  defaultChecked?: boolean;
}) {
  return (
    <label className="guild-check">
      <input type="checkbox" name={name} defaultChecked={defaultChecked} />
      {label}
    </label>
  );
}

interface TextInputProps {
  label: string;
  text: string;
  maxLength?: number;
  setText(text: string): void;
}

/** A field whose text its form does not own. */
export function TextInput({ label, text, maxLength = 500, setText }: TextInputProps) {
  return (
    <label className="field guild-text">
      <span>{label}</span>
      <input
        dir="auto"
        value={text}
        maxLength={maxLength}
        autoComplete="off"
        onChange={(event) => setText(event.target.value)}
      />
    </label>
  );
}
