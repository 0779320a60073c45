import { type KeyboardEvent, type MouseEvent, type ReactNode, useRef } from "react";
import { useI18n } from "../../i18n";
import { GameIcon } from "../GameIcon";
import { SiteBrand } from "./SiteBrand";
import "./site-frame.css";

interface SiteHeaderProps {
  /** Where the mark leads. */
  home?: string;
  /** What assistive technology calls the row of links. */
  label: string;
  /** The page's links. Small screens show them in a menu. */
  links: ReactNode;
  /** Stands before the play button. */
  actions?: ReactNode;
  /** The last entry of the menu; without it, the way into the game. */
  lastInMenu?: ReactNode;
}

/** The top of every page of the site. */
export function SiteHeader({ home, label, links, actions, lastInMenu }: SiteHeaderProps) {
  const { t } = useI18n();
  const menu = useRef<HTMLDetailsElement>(null);
  const followLink = ({ target }: MouseEvent) => {
    const link = target instanceof Element ? target.closest("a") : null;
    if (!link || !menu.current) return;
    const wasOpen = menu.current.open;
    menu.current.open = false;
    if (wasOpen) focusSection(link.getAttribute("href") ?? "");
  };
  const leaveMenu = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || !menu.current?.open) return;
    menu.current.open = false;
    menu.current.querySelector("summary")?.focus();
  };
  const play = t("title.playNow", {}, "Play Brindova");
  return (
    <>
      <a className="site-skip" href="#content">
        {t("site.skipToContent", {}, "Skip to content")}
      </a>
      <header className="site-head">
        <SiteBrand href={home} />
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link clicks it */}
        <nav className="site-nav" aria-label={label} onClick={followLink}>
          {links}
        </nav>
        <div className="site-actions">
          {actions}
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
              {links}
              {lastInMenu ?? (
                <a href="/play/">
                  {play} <GameIcon name="next" />
                </a>
              )}
            </nav>
          </details>
        </div>
      </header>
    </>
  );
}

/** The menu goes away with the focus in it: a link to a place on this page takes the focus along. */
function focusSection(address: string): void {
  const section = address.startsWith("#") && document.getElementById(address.slice(1));
  if (!section) return;
  section.tabIndex = -1;
  // The browser scrolls by itself, and smoothly.
  section.focus({ preventScroll: true });
}
