import { useI18n } from "../../i18n";
import type { Credentials } from "../../network/standing";
import { TextField } from "../../ui/TextField";

interface StandingSignInProps {
  credentials: Credentials;
  isBusy: boolean;
  change(credentials: Credentials): void;
  send(): void;
}

/** Shows who asks, without signing them in. */
export function StandingSignIn({ credentials, isBusy, change, send }: StandingSignInProps) {
  const { t } = useI18n();
  return (
    <form
      className="standing-form"
      method="post"
      onSubmit={(event) => {
        event.preventDefault();
        send();
      }}
    >
      <TextField
        name="username"
        label={t("auth.username", {}, "Username")}
        advice={t("auth.usernameHelp", {}, "3–24 letters, numbers or underscores.")}
        autoComplete="username"
        autoCapitalize="none"
        spellCheck={false}
        dir="ltr"
        minLength={3}
        maxLength={24}
        pattern="[A-Za-z0-9_]+"
        required
        readOnly={isBusy}
        value={credentials.username}
        onChange={(event) => change({ ...credentials, username: event.target.value })}
      />
      <TextField
        name="password"
        type="password"
        label={t("auth.password", {}, "Password")}
        advice={t("auth.passwordHelp", {}, "A password has 12 to 128 characters.")}
        autoComplete="current-password"
        dir="ltr"
        minLength={12}
        maxLength={128}
        required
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
