/*
 * Collects a recovery address and the current password, and hands both to `save`. The fields are
 * uncontrolled, so their text is read from the submitted FormData. Spaces around the address are
 * dropped, while the password is passed on exactly as typed.
 */
import { useI18n } from "../../i18n";
import { EmailField, PasswordField } from "../../ui/TextField";
import { textOf } from "../../ui/textOf";
import { ProfileForm } from "./ProfileForm";

interface EmailFormProps {
  /**
   * Undefined when the account has no address yet; the field then starts empty. It is only a
   * default value, so a later change of this prop does not replace what the player has typed.
   */
  email: string | undefined;
  busy: boolean;
  cancel(): void;
  save(email: string, password: string): void;
}

/** Where a forgotten password can be recovered. */
export function EmailForm({ email, busy, cancel, save }: EmailFormProps) {
  const { t } = useI18n();
  return (
    <ProfileForm
      busy={busy}
      submit={busy ? t("settings.saving", {}, "Saving…") : t("settings.saveEmail", {}, "Save email")}
      cancel={cancel}
      send={(fields) => save(textOf(fields, "email").trim(), textOf(fields, "password"))}
    >
      <EmailField
        label={t("auth.recoveryEmail", {}, "Recovery email")}
        advice={t("settings.emailHelp", { example: "name@example.com" }, "An address like {{example}}.")}
        required
        defaultValue={email}
      />
      <PasswordField
        label={t("settings.confirmPassword", {}, "Confirm password")}
        autoComplete="current-password"
      />
    </ProfileForm>
  );
}
