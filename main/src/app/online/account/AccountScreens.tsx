/*
 * Decides what stands on the account card and joins the sign-in, register and recovery forms to
 * one shared gate. `AccountScreens` picks one of four contents: the search for a saved session,
 * the appeal page, the notice of a restricted account, or the tabbed forms. The gate's state
 * drives that choice, and the screens answer through its `change`, `send` and `open`, or by
 * setting the address's hash. The draft of a new account is held by `AccountForms`, above the
 * single form.
 */
import { useI18n } from "../../../i18n";
import { readInvitationToken } from "../../../network/invitation";
import { GameIcon } from "../../../ui/GameIcon";
import { HudButton } from "../../../ui/HudButton";
import { lazy } from "../../../ui/lazy";
import { OnDemand } from "../../../ui/OnDemand";
import { ErrorLine } from "../../../ui/StatusLine";
import { TabPanel, Tabs } from "../../../ui/Tabs";
import { type AccountMode, hashOf } from "./accountHash";
import { CompassEmblem } from "./CompassEmblem";
import { RecoveryForm } from "./RecoveryForm";
import { RegisterForm } from "./RegisterForm";
import { SignInForm } from "./SignInForm";
import type { useAccountGate } from "./useAccountGate";
import { useWish } from "./useWish";
import "./account.css";

/**
 * Loaded when the appeal screen is first drawn, so the other screens do not wait for its code.
 */
const AccountStatusPage = lazy(() => import("../../../social/safety/AccountStatusPage"));

interface AccountScreensProps {
  /**
   * The hook's whole result: the state in its own `gate` field, with the functions that change it
   * beside it.
   */
  gate: ReturnType<typeof useAccountGate>;
  /** The saved session is still being looked for. */
  loading: boolean;
}

/** Everything between a visitor and the world. */
export function AccountScreens({ gate, loading }: AccountScreensProps) {
  const { t } = useI18n();
  // The state sits one level down, hence `gate.gate`.
  const { mode, error, busy, restricted } = gate.gate;
  // The order of the cases matters. The appeal comes before the restriction, so a player whose
  // `restricted` is still set can reach the page that needs it. The notice wants the mode "login",
  // an error and `restricted` together; if one is lacking, the forms appear.
  return (
    <div className="account-cover">
      <BackLink isAppeal={mode === "appeal"} />
      <section
        className="account-card"
        aria-busy={busy || loading}
        aria-label={t("hud.account", {}, "Account")}
      >
        {loading ? (
          <Loading />
        ) : mode === "appeal" ? (
          <OnDemand
            close={() => {
              // Closing the appeal goes through the address: `hashOf("login")` is "#harbour", the
              // same place that `BackLink` leads to from here.
              location.hash = hashOf("login");
            }}
          >
            <AccountStatusPage credentials={restricted ?? undefined} />
          </OnDemand>
        ) : mode === "login" && error && restricted ? (
          <Restricted error={error} busy={busy} leave={() => gate.change({ restricted: null, error: "" })} />
        ) : (
          <AccountForms {...gate} />
        )}
      </section>
    </div>
  );
}

/**
 * A plain link, so going back is a change of hash. From the appeal it leads one step back to
 * signing in, from the other screens to "#title".
 */
function BackLink({ isAppeal }: { isAppeal: boolean }) {
  const { t } = useI18n();
  return (
    <header className="account-head">
      <a className="hud-button hud-button--quiet" href={isAppeal ? "#harbour" : "#title"}>
        <GameIcon name="back" />
        {isAppeal ? t("auth.backToSignIn", {}, "Back to sign in") : t("auth.back", {}, "Back")}
      </a>
    </header>
  );
}

function Loading() {
  const { t } = useI18n();
  return (
    <div className="account-loading">
      <CompassEmblem />
      <h1>{t("auth.findingShore", {}, "Finding your shore…")}</h1>
      <p>{t("auth.checkingSession", {}, "Checking your saved session.")}</p>
    </div>
  );
}

/**
 * Offers two ways on. The appeal button sets only the address and does not itself touch
 * `restricted`, which the status page takes as its credentials. `leave` clears both `restricted`
 * and the error, so the parent's condition fails and the forms return.
 */
function Restricted({ error, busy, leave }: { error: string; busy: boolean; leave(): void }) {
  const { t } = useI18n();
  return (
    <>
      <h1>{t("auth.restricted", {}, "Account access restricted")}</h1>
      <ErrorLine>{error}</ErrorLine>
      <HudButton
        look="primary"
        disabled={busy}
        onPress={() => {
          location.hash = hashOf("appeal");
        }}
      >
        {t("auth.reviewDecision", {}, "Review account decision")}
      </HudButton>
      <HudButton look="quiet" onPress={leave}>
        {t("auth.otherAccount", {}, "Use a different account")}
      </HudButton>
    </>
  );
}

/**
 * Gets the hook's result spread out, so `gate` is here the state itself and not the object around
 * it.
 */
function AccountForms({ gate, change, send, open }: ReturnType<typeof useAccountGate>) {
  const { t } = useI18n();
  const [wish, changeWish] = useWish();
  // The parent shows the appeal elsewhere, so this case is for the types: it narrows the mode to
  // the three keys of `screens`, which has no entry for "appeal".
  const mode = gate.mode === "appeal" ? "login" : gate.mode;
  // Moving to another tab sets the character's own name back to null, so the register form follows
  // the username again. With the username "tom" and the character name "Mira", a visit to the
  // sign-in tab and back shows "tom". Choosing the tab that is already active keeps "Mira".
  const choose = (next: AccountMode) => {
    if (next !== mode) changeWish({ ownName: null });
    open(next);
  };
  const recover = t("auth.recoverAccount", {}, "Recover account.");
  // The words for each mode, rebuilt at each render so that they follow the language. An empty
  // `note` leaves out the paragraph below the form.
  const screens = {
    login: {
      tab: t("title.signIn", {}, "Sign in"),
      heading: t("auth.welcomeBack", {}, "Welcome back."),
      intro: t("auth.signInIntro", {}, "Sign in to return to your saved character and home."),
      note: "",
    },
    register: {
      tab: t("title.createAccount", {}, "Create account"),
      heading: t("auth.makePlace", {}, "Make your place."),
      intro: t("auth.registerIntro", {}, "Build your home anywhere on solid land and explore with friends."),
      note: t(
        "auth.registerNote",
        {},
        "Username: 3–24 letters, numbers or underscores. Password: 12+ characters. Add a recovery email now or anytime in Account settings.",
      ),
    },
    recover: {
      tab: recover,
      heading: recover,
      intro: t("auth.recoverIntro", {}, "Receive a 6-digit recovery code and direct reset link by email."),
      note: t(
        "auth.recoverNote",
        {},
        "Resetting your password signs out previous sessions while keeping your character, House and progress.",
      ),
    },
  };
  // Sets the order of the tabs. `as const` keeps the three names as literal types, so that each
  // can index `screens`.
  const ids = ["login", "register", "recover"] as const;
  // While the gate is busy the fieldset is disabled, and with it the form controls inside, so the
  // tabs cannot be switched under a request that is under way.
  return (
    <>
      {readInvitationToken() && (
        <p className="account-invitation">
          <GameIcon name="crew" />
          {t(
            "auth.invitationSaved",
            {},
            "Your friend’s invitation is saved. Create an account or sign in, then open Friends to accept it.",
          )}
        </p>
      )}
      <h1>{screens[mode].heading}</h1>
      <p className="account-intro">{screens[mode].intro}</p>
      <fieldset className="account-tabs" disabled={gate.busy}>
        <Tabs
          prefix="account"
          label={t("auth.access", {}, "Account access")}
          tabs={ids.map((id) => ({ id, label: screens[id].tab }))}
          active={mode}
          select={choose}
        />
      </fieldset>
      <TabPanel prefix="account" id="login" active={mode}>
        <SignInForm gate={gate} send={send} recover={() => open("recover")} />
      </TabPanel>
      <TabPanel prefix="account" id="register" active={mode}>
        <RegisterForm gate={gate} wish={wish} changeWish={changeWish} send={send} />
      </TabPanel>
      <TabPanel prefix="account" id="recover" active={mode}>
        <RecoveryForm gate={gate} send={send} change={change} />
      </TabPanel>
      {screens[mode].note && <p className="account-note">{screens[mode].note}</p>}
    </>
  );
}
