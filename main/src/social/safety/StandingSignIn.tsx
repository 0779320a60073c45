/*
 * Draws a username and password form whose values and busy state belong to the caller. Typing
 * hands a complete new credentials object to the caller, and submitting calls send, which takes no
 * arguments because the caller already holds what was typed.
 */
import { useI18n } from "../../i18n";
import type { Credentials } from "../../network/standing";
import { PasswordField, UsernameField } from "../../ui/TextField";

interface StandingSignInProps {
  credentials: Credentials;
  isBusy: boolean;
  change(credentials: Credentials): void;
  send(): void;
}

/** Shows who asks, without signing them in. */
export function StandingSignIn({ credentials, isBusy, change, send }: StandingSignInProps) {
  const { t } = useI18n();
  // The handler stops the browser's own submit, which would load a new page. Should the browser
  // submit by itself, post keeps the fields out of the address.
  return (
    <form
      className="standing-form"
      method="post"
      onSubmit={(event) => {
        event.preventDefault();
        send();
      }}
    >
      <UsernameField
        readOnly={isBusy}
        value={credentials.username}
        onChange={(event) => change({ ...credentials, username: event.target.value })}
      />
      <PasswordField
        label={t("auth.password", {}, "Password")}
        autoComplete="current-password"
        readOnly={isBusy}
        value={credentials.password}
        onChange={(event) => change({ ...credentials, password: event.target.value })}
      />
      <button
        type="submit"
        className="hud-button hud-button--primary"
        disabled={isBusy}
        data-hud-activation=""
      >
        {isBusy
          ? t("standing.checkingAccount", {}, "Checking account…")
          : t("standing.view", {}, "View account status")}
      </button>
    </form>
  );
}
