import { type KeyboardEvent, type MouseEvent, useRef } from "react";
import { LanguagePicker, useI18n } from "../i18n";
import { GameIcon } from "../ui/GameIcon";
import { GuideExplorer } from "./GuideExplorer";
import "./docs-page.css";

const GUIDES = [
  ["First steps", "/docs/getting-started/"],
  ["Build your first home", "/docs/building-your-first-home/"],
  ["Play with friends", "/docs/play-with-friends/"],
] as const;

/** The guide as a page of the site. It is served ready in English and only then turns to the reader's language. */
export function DocsPage() {
  const { t } = useI18n();
  const menu = useRef<HTMLDetailsElement>(null);
  const closeMenu = () => {
    if (menu.current) menu.current.open = false;
  };
  const followLink = ({ target }: MouseEvent) => {
    if (target instanceof Element && target.closest("a")) closeMenu();
  };
  const leaveMenu = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || !menu.current?.open) return;
    closeMenu();
    menu.current.querySelector("summary")?.focus();
  };
  const play = t("title.playNow", {}, "Play Brindova");
  return (
    <div className="brindova-site" id="top">
      <a className="site-skip" href="#content">
        {t("site.skipToContent", {}, "Skip to content")}
      </a>
      <header className="site-head">
        <Brand />
        <nav className="site-nav" aria-label="Documentation navigation">
          <PageLinks />
        </nav>
        <div className="site-actions">
          <span className="site-head-language">
            <LanguagePicker id="guide-header-language" compact />
          </span>
          <a className="site-play" href="/play/" aria-label={play}>
            <span className="site-long">{play}</span>
            <span className="site-short" aria-hidden="true">
              {t("site.playShort", {}, "Play")}
            </span>
            <GameIcon name="next" />
          </a>
          <details ref={menu} className="site-menu" onClick={followLink} onKeyDown={leaveMenu}>
            <summary aria-label="Open navigation">
              <span className="site-long">{t("site.menu", {}, "Menu")}</span>
              <GameIcon name="menu" />
            </summary>
            <nav aria-label="Mobile navigation">
              <PageLinks />
              <a href="/play/">
                {play} <GameIcon name="next" />
              </a>
            </nav>
          </details>
        </div>
      </header>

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

      <footer className="site-foot">
        <Brand />
        <p>{t("site.footerTagline", {}, "A living open world. A place to build and belong.")}</p>
        <nav aria-label="Footer navigation">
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
          <LanguagePicker compact />
        </nav>
      </footer>
    </div>
  );
}

const Brand = () => (
  <a className="site-brand" href="/" aria-label="Brindova home">
    <img src="/mark.svg" alt="" width="30" height="30" />
    <span>brindova</span>
  </a>
);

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
