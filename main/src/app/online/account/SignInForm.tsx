/*
 * Asks for username and password in the common account frame, with the way to recovery under the
 * main button.
 */
import { useI18n } from "../../../i18n";
import { HudButton } from "../../../ui/HudButton";
import { PasswordField, UsernameField } from "../../../ui/TextField";
import { AccountForm } from "./AccountForm";
import type { AccountGate } from "./useAccountGate";

interface SignInFormProps {
  gate: AccountGate;
  send(fields: FormData): void;
  recover(): void;
}

/**
 * Neither field is given a value here: what is typed reaches `send` through the `FormData` that
 * `AccountForm` reads at submit.
 */
export function SignInForm({ gate, send, recover }: SignInFormProps) {
  const { t } = useI18n();
  return (
    <AccountForm
      gate={gate}
      send={send}
      submit={t("title.signIn", {}, "Sign in")}
      other={
        <HudButton look="quiet" disabled={gate.busy} onPress={recover}>
          {t("auth.forgotPassword", {}, "Forgot password? Recover by email")}
        </HudButton>
      }
    >
      <UsernameField />
      <PasswordField label={t("auth.password", {}, "Password")} autoComplete="current-password" />
    </AccountForm>
  );
}
