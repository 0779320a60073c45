import { type FormEvent, type ReactNode, useEffect, useRef } from "react";
import { useI18n } from "../../../i18n";
import { ErrorLine } from "../../../ui/StatusLine";
import type { AccountGate } from "./useAccountGate";

interface AccountFormProps {
  gate: AccountGate;
  send(fields: FormData): void;
  submit: string;
  /** Under the main button: the way to elsewhere. */
  other?: ReactNode;
  children: ReactNode;
}

/** The frame of every account form: what went wrong, its fields, and the one main button. */
export function AccountForm({ gate, send, submit, other, children }: AccountFormProps) {
  const { t } = useI18n();
  const form = useRef<HTMLFormElement>(null);
  useEffect(() => {
    // Whoever comes to choose among the forms by keyboard stays there; on a touch screen the keyboard would cover all.
    const isFree = document.activeElement === document.body && matchMedia("(pointer: fine)").matches;
    if (isFree) form.current?.querySelector("input")?.focus({ preventScroll: true });
  }, []);
  useEffect(() => {
    if (!gate.error) return;
    form.current?.scrollIntoView({ block: "start" });
    const wrong = form.current?.querySelector<HTMLElement>(`input[name="${gate.wrongField}"]`);
    wrong?.focus({ preventScroll: true });
  }, [gate.error, gate.wrongField]);
  const submitForm = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    send(new FormData(event.currentTarget));
  };
  return (
    <form ref={form} className="account-form" method="post" onSubmit={submitForm}>
      <ErrorLine>{gate.error}</ErrorLine>
      {children}
      <button
        type="submit"
        className="hud-button hud-button--primary account-submit"
        disabled={gate.busy}
        data-hud-activation=""
      >
        {gate.busy ? t("auth.oneMoment", {}, "One moment…") : submit}
      </button>
      {other}
    </form>
  );
}
