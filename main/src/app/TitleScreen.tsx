/*
 * Draws the first screen and offers the ways into the game. It begins with the buttons for a
 * visitor, asks in the background whether somebody is signed in, and swaps them for the returning
 * player's buttons when an answer comes. That one player value drives the swap in both directions,
 * since signing out sets it back to null. Choosing a way in changes the address and tells the
 * parent, which then shows another screen.
 */
import { portraitOf } from "@brindova/content/characters";
import { type CSSProperties, useEffect, useState } from "react";
import { CharacterPortrait } from "../characters/CharacterPortrait";
import { LanguagePicker, useI18n } from "../i18n";
import { type BootstrapAnswer, bootstrap, signOut } from "../network/account";
import { readInvitationToken } from "../network/invitation";
import { BUILD_VERSION } from "../page/build-version";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";
import { useUntilSeen } from "../ui/useUntilSeen";
import type { Route } from "./routes";
import "./title.css";

/** Glowing specks over the sea: place in percent, size in pixels, delay and duration in seconds. */
// biome-ignore format: a mote a line
export const TITLE_MOTES = [
  { left: 14, top: 62, size: 4, delayS: 0,   durationS: 11 },
  { left: 22, top: 74, size: 3, delayS: 2.1, durationS: 13 },
  { left: 31, top: 54, size: 5, delayS: 1.2, durationS: 9.5 },
  { left: 38, top: 69, size: 3, delayS: 4.3, durationS: 12 },
  { left: 46, top: 48, size: 4, delayS: 0.8, durationS: 14 },
  { left: 53, top: 66, size: 3, delayS: 3.2, durationS: 10.5 },
  { left: 18, top: 42, size: 3, delayS: 5.1, durationS: 15 },
  { left: 28, top: 82, size: 4, delayS: 1.7, durationS: 11.5 },
  { left: 42, top: 34, size: 3, delayS: 2.8, durationS: 13.5 },
  { left: 61, top: 52, size: 3, delayS: 0.4, durationS: 12.5 },
  { left: 10, top: 50, size: 3, delayS: 3.9, durationS: 14.5 },
  { left: 50, top: 78, size: 4, delayS: 2.4, durationS: 10 },
];

interface TitleScreenProps {
  onNavigate(route: Route): void;
}

export function TitleScreen({ onNavigate }: TitleScreenProps) {
  const { t } = useI18n();
  const { player, setPlayer, isNew } = useReturningPlayer();
  const [signOutFailed, setSignOutFailed] = useState(false);
  // The hashchange event comes later, and not at all when the address already has this hash, so
  // the parent is told directly as well. AppRouter then hears of the same route twice, which
  // changes nothing.
  const go = (route: Route) => {
    location.hash = `#${route}`;
    onNavigate(route);
  };
  // Catches its own failure, so a button can call it without waiting for the promise. The player
  // is cleared only after signOut has succeeded; until then the returning player's buttons stay,
  // and with them the place where the warning is shown.
  const leave = async () => {
    // Takes away the warning of an earlier attempt while the new one runs.
    setSignOutFailed(false);
    try {
      await signOut();
      setPlayer(null);
    } catch {
      setSignOutFailed(true);
    }
  };
  // The invitation notice reads the stored token on each render and depends on no state, so it
  // shows for visitors and returning players alike. A false isNew becomes undefined because React
  // would write data-new="false", which a selector for the bare attribute would still match.
  return (
    <main className="title-screen" aria-label={t("title.screen", {}, "Brindova title screen")}>
      <TitleScenery />
      <header className="title-brand">
        <img src="/mark.svg" width="34" height="34" alt="" />
        <p className="title-eyebrow">{t("title.openWorldSandbox", {}, "OPEN WORLD SANDBOX")}</p>
        <h1>{t("common.appName", {}, "Brindova")}</h1>
        <span className="title-ornament" aria-hidden="true" />
        <p className="title-tagline">{t("title.tagline")}</p>
      </header>
      <section
        className="title-card"
        data-new={isNew || undefined}
        aria-label={t("title.waysIn", {}, "Choose how to enter Brindova")}
      >
        {["start-start", "start-end", "end-start", "end-end"].map((corner) => (
          <i key={corner} className={`title-corner title-corner--${corner}`} aria-hidden="true" />
        ))}
        {readInvitationToken() && (
          <p className="title-invitation" role="status">
            <GameIcon name="crew" />
            <span>
              {t(
                "title.inviteReady",
                {},
                "Your friend’s invitation is ready — sign in or create an account to join them.",
              )}
            </span>
          </p>
        )}
        {player ? (
          <ReturningActions account={player.account} go={go} leave={leave} signOutFailed={signOutFailed} />
        ) : (
          <VisitorActions go={go} />
        )}
      </section>
      <footer className="title-footer">
        <span>{`Build ${BUILD_VERSION.code} · ${BUILD_VERSION.version}`}</span>
        <LanguagePicker compact />
      </footer>
    </main>
  );
}

/** Asks once whether somebody is signed in. Any failure leaves the screen as for a new visitor. */
function useReturningPlayer() {
  // Null means both "not known yet" and "nobody", so the screen can be used at once and doesn't
  // wait for the network.
  const [player, setPlayer] = useState<BootstrapAnswer | null>(null);
  // Other buttons stand there now.
  const isNew = useUntilSeen(false, player?.account.username);
  useEffect(() => {
    // A player may leave this screen before the answer is there; it is then ignored. The empty
    // second handler keeps a failed request from surfacing as an unhandled rejection.
    let shown = true;
    bootstrap().then(
      (answer) => shown && setPlayer(answer),
      () => {},
    );
    return () => {
      shown = false;
    };
  }, []);
  // setPlayer is handed out as well because signing out must be able to empty the value.
  return { player, setPlayer, isNew };
}

interface ActionProps {
  go(route: Route): void;
}

interface ReturningActionProps extends ActionProps {
  /**
   * Taken from the type of the answer, so it follows any change made there.
   */
  account: BootstrapAnswer["account"];
  leave(): void;
  signOutFailed: boolean;
}

function ReturningActions({ account, go, leave, signOutFailed }: ReturningActionProps) {
  const { t } = useI18n();
  const name = account.character_name || account.username;
  return (
    <>
      <HudButton look="primary" className="title-primary title-continue" onPress={() => go("harbour")}>
        <CharacterPortrait id={portraitOf(account.character_id, account.appearance)} />
        <span>
          <b>{t("title.continueAs", { name }, "Continue as {{name}}")}</b>
          <small>
            @{account.username} · {t("title.enterSavedWorld", {}, "Enter your saved world")}
          </small>
        </span>
        <GameIcon name="next" />
      </HudButton>
      <HudButton icon="sail" onPress={() => go("sample")}>
        {t("title.trySample", {}, "Try the sample")}
      </HudButton>
      <HudButton icon="exit" look="quiet" onPress={leave}>
        {t("title.signOut", {}, "Sign out")}
      </HudButton>
      {signOutFailed && (
        <p className="status-line status-line--warning" role="alert">
          {t(
            "title.signOutFailed",
            {},
            "You may still be signed in on this device. Check your connection and sign out again.",
          )}
        </p>
      )}
    </>
  );
}

/**
 * "Sign in" leads to the same route as "Continue" does for a returning player: harbour, which
 * AppRouter opens in the mode "login". "Create account" passes its route on as the mode unchanged.
 */
function VisitorActions({ go }: ActionProps) {
  const { t } = useI18n();
  return (
    <>
      <HudButton icon="enter" look="primary" className="title-primary" onPress={() => go("harbour")}>
        {t("title.signIn", {}, "Sign in")}
      </HudButton>
      <HudButton icon="add" onPress={() => go("register")}>
        {t("title.createAccount", {}, "Create account")}
      </HudButton>
      <p className="title-divider" aria-hidden="true">
        {t("title.orOffline", {}, "or explore offline")}
      </p>
      <HudButton icon="sail" onPress={() => go("sample")}>
        {t("title.trySample", {}, "Try the sample")}
      </HudButton>
    </>
  );
}

/**
 * Purely decorative, so all of it is hidden from screen readers. The motes use left as their React
 * key, so two entries of TITLE_MOTES must not share that value.
 */
function TitleScenery() {
  return (
    <div className="title-scenery" aria-hidden="true">
      <div className="title-cover" />
      <div className="title-sunbeam" />
      <div className="title-vignette" />
      {TITLE_MOTES.map((mote) => (
        <i key={mote.left} className="title-mote" style={moteStyle(mote)} />
      ))}
    </div>
  );
}

/**
 * React adds px to the bare numbers for width and height, while the other values need their unit
 * in the string. The first mote becomes left 14%, top 62%, 4px in both directions, a delay of 0s
 * and a duration of 11s.
 */
function moteStyle({ left, top, size, delayS, durationS }: (typeof TITLE_MOTES)[number]): CSSProperties {
  return {
    left: `${left}%`,
    top: `${top}%`,
    width: size,
    height: size,
    animationDelay: `${delayS}s`,
    animationDuration: `${durationS}s`,
  };
}
