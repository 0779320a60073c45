/*
 * Shows the page behind an invitation link and finds out whether the invitation can still be used.
 * The token is taken once, from the address or else from storage, and handed down to the parts
 * that need it. An effect stores it, clears it from the address and asks the server; the answer
 * decides which buttons appear. Starting over is done by reloading, so the page has no path for
 * changing its token in place.
 */
import { useEffect, useState } from "react";
import { LanguagePicker, useI18n } from "./i18n";
import {
  invitationLink,
  parseInvitationToken,
  readInvitationToken,
  storeInvitationToken,
} from "./network/invitation";
import { previewInvitation } from "./network/social";
import { APP_PACKAGE, PUBLIC_SITE } from "./page/build-env";
import { Disclosure } from "./ui/Disclosure";
import { GameIcon } from "./ui/GameIcon";
import { HudButton } from "./ui/HudButton";
import "./invitation.css";

type Availability = "checking" | "available" | "unavailable" | "failed";

/** Where a friend's private link leads: it keeps the invitation and shows the ways into the game. */
export function InvitationPage() {
  const { t } = useI18n();
  // The initializer runs during the first render, before the effect in useAvailability clears the
  // address. A token in the address wins over a stored one, so a new link replaces an older
  // invitation.
  const [token] = useState(() => parseInvitationToken(location.href) ?? readInvitationToken());
  const availability = useAvailability(token);
  useEffect(() => {
    // Another link in the same tab changes the fragment only: the page must begin anew with its token.
    const follow = () => parseInvitationToken(location.href) && location.reload();
    // Clearing the address with replaceState fires no hashchange, so the page doesn't reload
    // itself by that.
    window.addEventListener("hashchange", follow);
    return () => window.removeEventListener("hashchange", follow);
  }, []);
  return (
    <main className="invitation">
      <header className="invitation-bar">
        <a href="/">{t("common.appName", {}, "Brindova")}</a>
        <LanguagePicker compact />
      </header>
      <article className="invitation-letter">
        <GameIcon name="crew" className="invitation-seal" />
        <p className="invitation-eyebrow">{t("invite.eyebrow", {}, "EXPLORE TOGETHER")}</p>
        <h1>{t("invite.heading", {}, "A friend saved you a place.")}</h1>
        <p>{t("invite.body")}</p>
        <WaysIn availability={availability} token={token} />
        <small>{t("invite.bonus")}</small>
        <AndroidHelp token={token} />
        <small>{t("invite.ownershipNote")}</small>
        <a href="/play/#harbour">{t("invite.continueWithout", {}, "Continue without an invitation")}</a>
      </article>
    </main>
  );
}

/** Keeps the token on the device, takes it out of the address, and asks once whether it can still be used. */
function useAvailability(token: string | null): Availability {
  // Without a token there is nothing to ask, and the effect below returns early, so the state must
  // start at its final value.
  const [availability, setAvailability] = useState<Availability>(token ? "checking" : "unavailable");
  useEffect(() => {
    if (!token) return;
    // The address is cleared only once storing has succeeded. Otherwise the token stays in the
    // link, where a reload can still find it.
    if (storeInvitationToken(token)) history.replaceState(history.state, "", "/invite/");
    // Keeps an answer that comes after unmounting, or after the token has changed, from setting
    // the state.
    let shown = true;
    previewInvitation(token).then(
      ({ available }) => shown && setAvailability(available ? "available" : "unavailable"),
      () => shown && setAvailability("failed"),
    );
    return () => {
      shown = false;
    };
  }, [token]);
  return availability;
}

function WaysIn({ availability, token }: { availability: Availability; token: string | null }) {
  const { t } = useI18n();
  if (availability === "checking") return <p role="status">{t("common.loading", {}, "Loading…")}</p>;
  // The check itself failed, so nothing is known about the invitation. Retry reloads the page,
  // which takes the token from storage or from the address and asks again.
  if (availability === "failed") {
    return (
      <>
        <p role="alert">
          {t(
            "invite.checkFailed",
            {},
            "We could not check this invitation. You can try again when connected.",
          )}
        </p>
        <HudButton onPress={() => location.reload()}>{t("common.retry", {}, "Retry")}</HudButton>
      </>
    );
  }
  // A null token already comes with "unavailable"; testing it again narrows the type to string for
  // appOpenLink below.
  if (availability === "unavailable" || !token) return <p role="status">{t("invite.expired")}</p>;
  return (
    <>
      <a className="hud-button hud-button--primary" href="/play/#harbour">
        {t("invite.playBrowser", {}, "Play in browser")}
        <GameIcon name="next" />
      </a>
      <a className="hud-button" href={appOpenLink(token)}>
        {t("invite.openApp", {}, "Open installed app")}
      </a>
      <small>{t("invite.noDownload")}</small>
    </>
  );
}

/**
 * Stands on the page whatever the check says. The code field depends on the token alone, so it can
 * be copied even while the check is running or after it has failed. Focusing the field selects the
 * whole code.
 */
function AndroidHelp({ token }: { token: string | null }) {
  const { t } = useI18n();
  return (
    <Disclosure summary={t("invite.androidSummary", {}, "Want to play on Android?")}>
      <p>
        <a href="/downloads/brindova-latest.apk">
          {t("invite.downloadAndroid", {}, "Download the Android app")}
        </a>
        {t(
          "invite.androidNext",
          {},
          ", then reopen the original invitation from your messages. If it opens in your browser, choose Play in browser or paste the code into friend invitations in the app.",
        )}
      </p>
      {token && (
        <div className="field">
          <label htmlFor="invitation-code">{t("invite.codeLabel", {}, "Invitation code")}</label>
          <input id="invitation-code" readOnly value={token} onFocus={(event) => event.target.select()} />
          <small>{t("invite.keepPrivate", {}, "Keep this invitation private. It isn’t a password.")}</small>
        </div>
      )}
    </Disclosure>
  );
}

/** On Android the link opens the installed app, and the browser where there is none. */
export function appOpenLink(token: string, userAgent = navigator.userAgent): string {
  const link = invitationLink(token);
  // Other systems don't know intent addresses, so they get the plain invitation link.
  if (!/android/i.test(userAgent)) return link;
  const host = new URL(PUBLIC_SITE).host;
  // Encoding turns the ";" and "#" of the link into percent escapes; unencoded they could be taken
  // for separators of the intent. The first "#" in the result belongs to the invitation address,
  // the second begins the intent's own part with scheme, package and fallback.
  const fallback = encodeURIComponent(link);
  return `intent://${host}/invite/#${token}#Intent;scheme=https;package=${APP_PACKAGE};S.browser_fallback_url=${fallback};end`;
}
