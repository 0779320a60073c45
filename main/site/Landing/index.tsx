/*
 * Puts the front page together and hands the sections what they need to know about the release.
 * One release comes out of useRelease; openGates turns it into gates, and Adventures, Features,
 * Play and Help get those same gates, so they work from one answer to what is playable. Play also
 * receives the whole check, and Help the release itself.
 */
import { useI18n } from "../../src/i18n";
import { SiteFooter } from "../../src/ui/site/SiteFooter";
import { SiteHeader } from "../../src/ui/site/SiteHeader";
import { APK_DOWNLOAD } from "../ReleasePanel";
import type { SiteRelease } from "../releaseRecord";
import { SiteIcon } from "../SiteIcon";
import { useRelease } from "../useRelease";
import { Adventures } from "./Adventures";
import { Features } from "./Features";
import { openGates } from "./gates";
import { Help } from "./Help";
import { Hero } from "./Hero";
import { Makers } from "./Makers";
import { Play } from "./Play";
import { useOpenedQuestion } from "./useOpenedQuestion";
import { Specializations, World } from "./World";
import "./landing.css";

/** The site's front page. What it calls playable follows from the current release. */
export function Landing({ initialRelease = null }: { initialRelease?: SiteRelease | null }) {
  const { t } = useI18n();
  const check = useRelease(initialRelease);
  // Worked out anew on each render, so a release that arrives later opens its gates without
  // further state. Until then null gives gates that are all closed.
  const gates = openGates(check.release);
  // Its effects run after this render is committed, when the element named in the hash can be
  // looked up in the document.
  useOpenedQuestion();
  // Without a release the actions slot gets null, so no download button appears in the header.
  return (
    <div className="brindova-site landing" id="top">
      <SiteHeader
        label="Main navigation"
        home="#top"
        links={<PageLinks />}
        actions={check.release && <ApkButton />}
        lastInMenu={
          <a href="#play">
            Play & download <SiteIcon name="arrow" />
          </a>
        }
      />
      <main id="content">
        <Hero />
        <World />
        <Specializations />
        <Adventures gates={gates} />
        <Makers />
        <Features gates={gates} />
        <Play gates={gates} check={check} />
        <Help gates={gates} release={check.release} />
      </main>
      <SiteFooter home="#top" tagline={t("site.footerTagline")} withLanguage>
        <a href="/docs/">Game Guide</a>
        <a href="/updates/">Updates</a>
        <a href="/privacy/">{t("site.privacyPolicy", {}, "Privacy Policy")}</a>
        <a href="/delete-account/">{t("site.deleteAccount", {}, "Delete Account")}</a>
        <a href="#feedback-help">{t("site.feedback", {}, "Feedback")}</a>
        <a href="#top">
          Back to top <SiteIcon name="arrow" />
        </a>
      </SiteFooter>
    </div>
  );
}

function PageLinks() {
  const { t } = useI18n();
  return (
    <>
      <a href="#world">{t("site.navWorld", {}, "The world")}</a>
      <a href="#adventures">{t("site.navAdventures", {}, "Adventures")}</a>
      <a href="#makers">{t("site.navCreators", {}, "For creators")}</a>
      <a href="#features">{t("site.navFeatures", {}, "Complete & coming")}</a>
      <a href="/docs/">Game Guide</a>
    </>
  );
}

/**
 * Both spans are without text children, so aria-label gives the link its name for screen readers.
 */
function ApkButton() {
  const { t } = useI18n();
  return (
    <a
      className="site-apk"
      href={APK_DOWNLOAD}
      download
      aria-label={t("site.downloadApk", {}, "Download Android APK")}
    >
      <SiteIcon name="down" />
      <span className="site-long" data-text="Android APK" />
      <span className="site-short" data-text="APK" />
    </a>
  );
}
