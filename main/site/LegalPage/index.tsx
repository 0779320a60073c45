/*
 * Builds the frame of the legal pages. Header and footer are the same for both, while `kind`
 * decides which article stands between them and which header link is marked as current.
 */
import { LanguagePicker, useI18n } from "../../src/i18n";
import { SiteFooter } from "../../src/ui/site/SiteFooter";
import { SiteHeader } from "../../src/ui/site/SiteHeader";
import { DeletionArticle } from "./deletion";
import { PrivacyArticle } from "./privacy";

/**
 * A third kind would get the deletion article, as LegalPage tests for "privacy" alone.
 */
export type LegalKind = "privacy" | "delete-account";

export function LegalPage({ kind }: { kind: LegalKind }) {
  return (
    <div className="brindova-site" id="top">
      <SiteHeader
        label="Legal navigation"
        links={<PageLinks kind={kind} />}
        actions={<LanguagePicker compact />}
      />
      <main id="content" className="legal site-paper">
        {kind === "privacy" ? <PrivacyArticle /> : <DeletionArticle />}
      </main>
      <SiteFooter>
        <a href="/">Home</a>
        <a href="/docs/">Game Guide</a>
        <a href="/privacy/">Privacy Policy</a>
        <a href="/delete-account/">Delete Account</a>
      </SiteFooter>
    </div>
  );
}

function PageLinks({ kind }: { kind: LegalKind }) {
  const { t } = useI18n();
  // React leaves out an attribute that is undefined, so with "privacy" only the privacy link
  // carries aria-current.
  return (
    <>
      <a href="/">{t("site.home", {}, "Home")}</a>
      <a href="/docs/">{t("site.gameGuide", {}, "Game Guide")}</a>
      <a href="/privacy/" aria-current={kind === "privacy" ? "page" : undefined}>
        {t("site.privacyPolicy", {}, "Privacy Policy")}
      </a>
      <a href="/delete-account/" aria-current={kind === "delete-account" ? "page" : undefined}>
        {t("site.deleteAccount", {}, "Delete Account")}
      </a>
    </>
  );
}
