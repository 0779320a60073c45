/*
 * Lists the account's links: email, appeals, sign-out and deletion, and outside the native app two
 * more to the website. Opening pages and signing out are done by the callbacks passed in, so
 * nothing about the account changes here.
 */
import { useI18n } from "../../i18n";
import { nativeShell } from "../../page/native-shell";
import { GameIcon } from "../../ui/GameIcon";
import { ProfileLink } from "./ProfileLink";
import { type OpenPage, titleOf } from "./pages";

interface AccessPageProps {
  hasEmail: boolean;
  /**
   * Disables signing out and deletion while true; the email and appeals links stay usable.
   */
  busy: boolean;
  open: OpenPage;
  signOut(): void;
}

/** The ways back into the account, and out of it. */
export function AccessPage({ hasEmail, busy, open, signOut }: AccessPageProps) {
  const { t } = useI18n();
  // Only the wording depends on `hasEmail`: both titles lead to the same `recovery` page.
  const email = hasEmail
    ? t("settings.updateEmail", {}, "Update email")
    : t("settings.addRecoveryEmail", {}, "Add recovery email");
  return (
    <div className="profile-links">
      <ProfileLink icon="mail" title={email} open={() => open("recovery")} />
      <ProfileLink icon="shield" title={titleOf("appeals", t)} open={() => open("appeals")} />
      <ProfileLink icon="exit" title={t("title.signOut", {}, "Sign out")} disabled={busy} open={signOut} />
      <ProfileLink
        icon="remove"
        title={titleOf("delete", t)}
        disabled={busy}
        danger
        open={() => open("delete")}
      />
      {!nativeShell.isNative() && <SiteLinks />}
    </div>
  );
}

/** What the app has no pages for. */
function SiteLinks() {
  // The guide opens in a new tab and leaves the game's page running, while the second link
  // replaces it in the same tab.
  const { t } = useI18n();
  return (
    <nav className="profile-links" aria-label={t("settings.profileLinks", {}, "Brindova resources")}>
      <a className="hud-button profile-link" href="/docs/" target="_blank" rel="noreferrer">
        <GameIcon name="atlas" />
        {t("settings.openGuide", {}, "Open Game Guide")}
      </a>
      <a className="hud-button profile-link" href="/">
        <GameIcon name="horizon" />
        {t("settings.returnSite", {}, "Return to Brindova site")}
      </a>
    </nav>
  );
}
