/*
 * Renders the privacy policy as one article, from the shared legal opening down to a form for
 * requests. The domain and the package name come from the build settings, so they follow the site
 * that is built, while everything else the policy states is fixed text. Only the title goes
 * through `t`; the sections below it are written in English.
 */
import { useI18n } from "../../src/i18n";
import { APP_PACKAGE } from "../../src/page/build-env";
import { FeedbackForm } from "../FeedbackForm";
import { LegalHead, SITE_DOMAIN } from "./head";

/**
 * Put together for display only: nothing here connects to it. With a site host of play.example the
 * text names visits.play.example, so the policy is right only as long as the counter runs under
 * that subdomain.
 */
const VISIT_COUNTER = `visits.${SITE_DOMAIN}`;

export function PrivacyArticle() {
  const { t } = useI18n();
  // The text describes what the server, the Android app and the game do, and nothing ties it to
  // their code: a change there, say to the 36 slots that each Cabinet tier adds (36, 72, 108), has
  // to be carried over by hand. The explicit space after HttpOnly is needed because JSX drops
  // white space at the end of a line. The id feedback-help lets a link lead straight to the form.
  return (
    <article>
      <LegalHead title={t("site.privacyTitle", {}, "Privacy Policy")}>
        This policy is in effect from 22 November 2026. It applies to Brindova on the web (
        <b>{SITE_DOMAIN}</b>) and on Android (<b>{APP_PACKAGE}</b>). The game is designed for adults (18+).
      </LegalHead>

      <h2>1. What data we collect</h2>
      <p>
        <b>Sample / offline play:</b> Your preferences for the placement of controls, reduced motion and
        background music stay on your device. Sample scenes reset when you open them again.
      </p>
      <p>
        <b>Online accounts:</b> For an account our server keeps your username, the name and appearance of your
        character, an Argon2 hash of your password, your specialization, your House and the structures you
        placed in the world, your House Cabinet (36, 72 or 108 slots for tiers I to III), your character’s
        stats, Crowns and inventory, your friends and direct messages, and your position in the world. A
        recovery e-mail address is optional; we use it only to send one-time reset codes and links.
      </p>
      <p>
        <b>Operational logs & feedback:</b> Server logs may record IP addresses and the headers that your
        browser or app sends. Feedback that you send through the form on this site is stored privately.
      </p>

      <h2>2. Website analytics and advertising</h2>
      <p>
        Our home page counts visits and how long a page is open, with a visit counter that we host ourselves (
        <b>{VISIT_COUNTER}</b>). It records page addresses, referrers, browser and device details, language
        and approximate location. It tells visitors apart by a hash whose salt changes daily, sets no
        analytics cookies, and honours Do Not Track and Global Privacy Control.
      </p>
      <p>
        Updated Android releases count one view, labelled <code>/android/app</code>, when the app opens or
        returns to the foreground. It carries no account, device identifier, chat or gameplay. It is sent if
        you are online at that moment, and never kept for later.
      </p>
      <p>
        The browser game is not instrumented. There are no advertising kits, and we share nothing with data
        brokers. All game traffic uses HTTPS and secure WebSockets (WSS).
      </p>

      <h2>3. Session security</h2>
      <p>
        In a browser your session uses cookies with the attributes <code>Secure</code>, <code>HttpOnly</code>{" "}
        and <code>SameSite=Strict</code>. On Android (<code>{APP_PACKAGE}</code>) your credentials stay in the
        memory of the app only, and are cleared when the app closes or you sign out.
      </p>

      <h2>4. Account & data deletion</h2>
      <p>
        You can delete your account, your House, your friends and messages and your saved position at any time
        inside the game, under <b>Account → Delete account</b> (the request <code>DELETE /v1/account</code>).
        If you have uninstalled the app, go to the <a href="/delete-account/">Account Deletion page</a>.
      </p>

      <section id="feedback-help">
        <h2>5. Contact & privacy requests</h2>
        <p>
          Write to us through this private form, also if you want an earlier feedback report removed: name its
          reference.
        </p>
        <FeedbackForm build="Privacy Inquiry" />
      </section>
    </article>
  );
}
