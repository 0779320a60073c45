/*
 * Asks for the password once more and passes it to `remove`, which the modal ties to ending the
 * session. The password is never put into state: ProfileForm collects the fields on submit, and it
 * is read from there.
 */
import { useI18n } from "../../i18n";
import { PasswordField } from "../../ui/TextField";
import { textOf } from "../../ui/textOf";
import { ProfileForm } from "./ProfileForm";

interface DeleteFormProps {
  busy: boolean;
  cancel(): void;
  remove(password: string): void;
}

/**
 * The password goes on untrimmed, since spaces can be part of it. An empty string would still be a
 * password argument to the caller.
 */
export function DeleteForm({ busy, cancel, remove }: DeleteFormProps) {
  const { t } = useI18n();
  return (
    <ProfileForm
      busy={busy}
      submit={t("settings.deleteAccountPerm", {}, "Delete account permanently")}
      look="danger"
      cancel={cancel}
      send={(fields) => remove(textOf(fields, "password"))}
    >
      <p>
        {t(
          "settings.deleteWarning",
          {},
          "Remove your account, home and saved position from the active service. You cannot undo this. Private local backup archives can retain earlier copies.",
        )}
      </p>
      <PasswordField
        label={t("settings.confirmPassword", {}, "Confirm password")}
        autoComplete="current-password"
      />
    </ProfileForm>
  );
}
