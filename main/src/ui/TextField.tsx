import { type FormEvent, type InputHTMLAttributes, type ReactNode, useId, useState } from "react";
import { useI18n } from "../i18n";
import "./controls.css";

interface TextFieldProps extends InputHTMLAttributes<HTMLInputElement> {
  name: string;
  label: ReactNode;
  /** Says what is wanted, when what stands in the field is not it. */
  advice: string;
  /** The advice stands there from the start. */
  advised?: boolean;
}

/** A field that says beside itself what is wrong with it, as soon as the form is sent and until it is mended. */
export function TextField({ label, advice, advised = false, ...input }: TextFieldProps) {
  const id = useId();
  const [isWrong, setWrong] = useState(false);
  const isAdvised = advised || isWrong;
  const refuse = (event: FormEvent<HTMLInputElement>) => {
    event.preventDefault();
    setWrong(true);
    const first = event.currentTarget.form?.querySelector<HTMLElement>("input:invalid");
    if (first === event.currentTarget) first.focus();
  };
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <input
        {...input}
        id={id}
        aria-invalid={isWrong || undefined}
        aria-describedby={isAdvised ? `${id}-advice` : undefined}
        onInvalid={refuse}
        onInput={(event) => isWrong && setWrong(!event.currentTarget.validity.valid)}
      />
      {isAdvised && (
        <p id={`${id}-advice`} className="field-advice">
          {advice}
        </p>
      )}
    </div>
  );
}

/** Browsers also take an address without a dot, which the server refuses. */
const EMAIL = "[^\\s@]+@[^\\s@]+\\.[^\\s@]+";

export function EmailField(props: Omit<TextFieldProps, "name" | "type">) {
  return (
    <TextField
      name="email"
      type="email"
      pattern={EMAIL}
      autoComplete="email"
      dir="ltr"
      maxLength={254}
      {...props}
    />
  );
}

/** For a form that holds by itself what is typed. */
type Held = Pick<InputHTMLAttributes<HTMLInputElement>, "value" | "onChange" | "readOnly">;

export function UsernameField(held: Held) {
  const { t } = useI18n();
  return (
    <TextField
      name="username"
      label={t("auth.username", {}, "Username")}
      advice={t("auth.usernameHelp", {}, "3–24 letters from A to Z, numbers or underscores.")}
      autoComplete="username"
      autoCapitalize="none"
      autoCorrect="off"
      spellCheck={false}
      dir="ltr"
      minLength={3}
      maxLength={24}
      pattern="[A-Za-z0-9_]+"
      required
      {...held}
    />
  );
}

interface PasswordFieldProps extends Held {
  label: string;
  autoComplete: "current-password" | "new-password";
}

export function PasswordField({ label, autoComplete, ...held }: PasswordFieldProps) {
  const { t } = useI18n();
  return (
    <TextField
      name="password"
      type="password"
      label={label}
      advice={t("auth.passwordHelp", {}, "A password has 12 to 128 characters.")}
      // Whoever only enters what they chose long ago needs no rule.
      advised={autoComplete === "new-password"}
      autoComplete={autoComplete}
      dir="ltr"
      minLength={12}
      maxLength={128}
      required
      {...held}
    />
  );
}
