/*
 * Leads through the recovery of an account in two steps with a single form: ask for the mail, then
 * set a new password. `recoverStep` in the gate decides which fields, button texts and step mark
 * appear. The identifier and the code live in the gate as well and are edited through `change`, so
 * they outlast the switch between the steps. The password is given no value here and travels only
 * in the form's fields.
 */
import { useI18n } from "../../../i18n";
import { HudButton } from "../../../ui/HudButton";
import { StatusLine } from "../../../ui/StatusLine";
import { PasswordField, TextField } from "../../../ui/TextField";
import { AccountForm } from "./AccountForm";
import { isLinkToken } from "./bodies";
import type { AccountGate } from "./useAccountGate";

interface RecoveryFormProps {
  gate: AccountGate;
  send(fields: FormData): void;
  /**
   * Takes only the parts of the gate that are to change, as in `change({ code: "" })`.
   */
  change(next: Partial<AccountGate>): void;
}

export function RecoveryForm({ gate, send, change }: RecoveryFormProps) {
  const { t } = useI18n();
  // True in the first step. The code and the new password are not in the form then, so their
  // `required` checks cannot hold up the request for a mail.
  const asks = gate.recoverStep === "request";
  const submit = asks
    ? t("auth.sendRecoveryEmail", {}, "Send recovery email")
    : t("auth.resetPassword", {}, "Reset password");
  // Going back clears the error and the banner of the step being left but keeps the identifier, so
  // it need not be typed again. The way forward clears only the error.
  const turnBack = () => change({ recoverStep: "request", error: "", banner: "" });
  return (
    <AccountForm
      gate={gate}
      send={send}
      submit={submit}
      other={
        <HudButton
          look="quiet"
          disabled={gate.busy}
          onPress={asks ? () => change({ recoverStep: "reset", error: "" }) : turnBack}
        >
          {asks
            ? t("auth.haveCode", {}, "Already have a 6-digit code?")
            : t("auth.newRecoveryEmail", {}, "Send a new recovery email")}
        </HudButton>
      }
    >
      <ol className="recovery-steps" aria-label={t("auth.recoverySteps", {}, "Account recovery steps")}>
        <li aria-current={asks ? "step" : undefined} data-done={!asks || undefined}>
          {t("auth.recoveryStep1", {}, "1. Send email")}
        </li>
        <li aria-current={asks ? undefined : "step"}>{t("auth.recoveryStep2", {}, "2. Set new password")}</li>
      </ol>
      <StatusLine tone="good">{gate.banner}</StatusLine>
      <TextField
        name="identifier"
        label={t("auth.usernameOrEmail", {}, "Username or email")}
        advice={t("auth.identifierHelp", {}, "The name or the address has at least 3 characters.")}
        placeholder={asks ? t("auth.identifierExample", {}, "username or name@example.org") : undefined}
        autoComplete="username"
        autoCapitalize="none"
        spellCheck={false}
        dir="ltr"
        minLength={3}
        maxLength={254}
        required
        value={gate.identifier}
        onChange={(event) => change({ identifier: event.target.value })}
      />
      {!asks && <CodeField code={gate.code} busy={gate.busy} change={change} />}
      {!asks && (
        <PasswordField label={t("auth.newPassword", {}, "New password")} autoComplete="new-password" />
      )}
    </AccountForm>
  );
}

interface CodeFieldProps {
  code: string;
  busy: boolean;
  change(next: Partial<AccountGate>): void;
}

/**
 * Shows either a field for the code or, for a link's token, a short notice. The notice has no
 * input named "code", so the token is then missing from the form's fields and has to reach
 * `recoverBody` as its `heldCode`.
 */
function CodeField({ code, busy, change }: CodeFieldProps) {
  const { t } = useI18n();
  // Asked at each render, so typed text counts too: 63 hex digits keep the field, and the 64th
  // turns it into the notice.
  if (isLinkToken(code)) {
    // The button empties the code, which then fails the token test, and so the empty field comes
    // back.
    return (
      <div className="recovery-link">
        <span>{t("auth.recoveryLinkReady", {}, "Recovery link ready")}</span>
        <HudButton look="quiet" disabled={busy} onPress={() => change({ code: "", banner: "" })}>
          {t("auth.useCode", {}, "Use 6-digit code instead")}
        </HudButton>
      </div>
    );
  }
  // The lengths from 6 to 64 take in both kinds of answer: a 6-digit code and a token of 64
  // characters.
  return (
    <TextField
      name="code"
      label={t("auth.emailCode", {}, "6-digit email code (or link token)")}
      advice={t("auth.codeHelp", {}, "The code in our email has 6 digits.")}
      placeholder={t("auth.codeExample", {}, "6-digit code from your email")}
      inputMode="numeric"
      autoComplete="one-time-code"
      dir="ltr"
      minLength={6}
      maxLength={64}
      required
      value={code}
      onChange={(event) => change({ code: event.target.value })}
    />
  );
}
