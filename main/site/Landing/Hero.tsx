/*
 * Renders the top of the page: a cover image with the heading and the ways into the game over it,
 * and the trailer with its caption. It takes no props and reads no gates, so it looks the same for
 * every release. Part of the wording comes from translation keys, and the rest is written here in
 * English.
 */
import { useI18n } from "../../src/i18n";
import { assetUrl } from "../../src/page/assets";
import { SiteIcon, SiteStatusBadge } from "../SiteIcon";
import { TrailerPlayer } from "./TrailerPlayer";

/**
 * Describes the cover for those who can't see it, so it has to change along with the image.
 */
const COVER_TEXT =
  "A long beach at first light: turquoise surf on one side, a green meadow with trees and boulders on the other.";

/** What the game is, at a glance, and the way into it. */
export function Hero() {
  const { t } = useI18n();
  // The cover is asked for with high priority, as it is in view at once. The second link leads to
  // the id of the makers section on this same page.
  return (
    <section className="hero" aria-labelledby="hero-heading">
      <img
        className="hero-cover"
        src={assetUrl("/site/title-world-cover.webp")}
        width="1376"
        height="768"
        fetchPriority="high"
        alt={COVER_TEXT}
      />
      <div className="hero-text">
        <h1 id="hero-heading">
          {t("site.worldHeading")} <em>{t("site.worldHeadingEmphasis")}</em>
        </h1>
        <p className="hero-intro">{t("site.worldIntro")}</p>
        <p className="hero-state">
          <SiteStatusBadge complete label="Playable alpha" /> Free to play
        </p>
        <p className="site-ways">
          <a className="site-button site-button--large" href="/play/">
            {t("title.playNow", {}, "Play Brindova")} <SiteIcon name="arrow" />
          </a>
          <a className="site-link" href="#makers">
            {t("site.creatorToolsLink", {}, "For creators")} <SiteIcon name="down" />
          </a>
        </p>
        <p className="hero-where">Free to play · Browser and Android</p>
      </div>
      <div className="hero-trailer">
        <TrailerPlayer />
        <p className="hero-caption">
          <span>Recorded in the game</span> <span>Radiroziz Evez, where everybody begins</span>
        </p>
      </div>
    </section>
  );
}
