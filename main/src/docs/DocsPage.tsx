/*
 * Lays out the guide as a page: a header with section links and a language picker, the guide
 * itself, a row of links to longer player guides, and the footer. The page keeps no state of its
 * own. GuideExplorer is mounted without props, so it runs in its full form, with the main heading
 * and an address that follows the open chapter.
 */
import { LanguagePicker, useI18n } from "../i18n";
import { GameIcon } from "../ui/GameIcon";
import { SiteFooter } from "../ui/site/SiteFooter";
import { SiteHeader } from "../ui/site/SiteHeader";
import { GuideExplorer } from "./GuideExplorer";
import "./docs-page.css";

/**
 * Pairs of title and address. The address is also the React key, so it may appear only once. The
 * titles are marked as English when drawn, which is why the French guide is written out below with
 * its own language.
 */
const GUIDES = [
  ["First steps", "/docs/getting-started/"],
  ["Build your first home", "/docs/building-your-first-home/"],
  ["Play with friends", "/docs/play-with-friends/"],
] as const;

/** The guide as a page of the site. It is served ready in English and only then turns to the reader's language. */
export function DocsPage() {
  const { t } = useI18n();
  return (
    <div className="brindova-site docs-page" id="top">
      <SiteHeader
        label="Documentation navigation"
        links={<PageLinks />}
        actions={
          <span className="site-head-language">
            <LanguagePicker id="guide-header-language" compact />
          </span>
        }
      />

      <main id="content">
        <GuideExplorer />
        <nav className="site-guides" aria-label="Player guides">
          {GUIDES.map(([title, address]) => (
            <a key={address} href={address} lang="en">
              {title}
            </a>
          ))}
          <a href="/fr/guide/bien-debuter/" lang="fr" hrefLang="fr">
            Premiers pas en français
          </a>
        </nav>
      </main>

      <SiteFooter tagline={t("site.footerTagline")} withLanguage>
        <a href="/">{t("site.home", {}, "Home")}</a>
        <a href="/docs/" aria-current="page">
          {t("site.gameGuide", {}, "Game Guide")}
        </a>
        <a href="/download/">Android</a>
        <a href="/updates/">Updates</a>
        <a href="/privacy/">{t("site.privacyPolicy", {}, "Privacy Policy")}</a>
        <a href="/delete-account/">{t("site.deleteAccount", {}, "Delete Account")}</a>
        <a href="#top">
          {t("site.backToTop", {}, "Back to top")} <GameIcon name="next" />
        </a>
      </SiteFooter>
    </div>
  );
}

/**
 * A component of its own, handed to the header as an element, so it asks for t itself and turns
 * with the language too.
 */
function PageLinks() {
  const { t } = useI18n();
  return (
    <>
      <a href="/">{t("site.home", {}, "Home")}</a>
      <a href="/docs/" aria-current="page">
        {t("site.gameGuide", {}, "Game Guide")}
      </a>
      <a href="/#features">{t("site.navFeatures", {}, "Complete & coming")}</a>
      <a href="/privacy/">{t("site.privacyPolicy", {}, "Privacy Policy")}</a>
    </>
  );
}
