import { useI18n } from "../../i18n";
import { ProfileLink } from "./ProfileLink";
import { type OpenPage, titleOf } from "./pages";

interface AccessPageProps {
  hasEmail: boolean;
  busy: boolean;
  open: OpenPage;
  signOut(): void;
}

/** The ways back into the account, and out of it. */
export function AccessPage({ hasEmail, busy, open, signOut }: AccessPageProps) {
  const { t } = useI18n();
  const email = hasEmail
    ? t("settings.updateEmail", {}, "Update email")
    : t("settings.addRecoveryEmail", {}, "Add recovery email");
  return (
    <div className="profile-links">
      <ProfileLink icon="mail" title={email} open={() => open("recovery")} />
      <ProfileLink icon="exit" title={t("title.signOut", {}, "Sign out")} disabled={busy} open={signOut} />
      <ProfileLink
        icon="remove"
        title={titleOf("delete", t)}
        disabled={busy}
        danger
        open={() => open("delete")}
      />
    </div>
  );
}
