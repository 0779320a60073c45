/*
 * Loads the moderation decisions about an account, shows them one by one and sends appeals against
 * them. A signed-in player's decisions are fetched on mount; otherwise the credentials of a
 * refused sign-in are used, or those typed into the sign-in form. Later requests go through the
 * local `run`, which shares one busy flag and one message. A sent appeal is written into the
 * loaded decisions, so the card shows its new state without another fetch.
 */
import type { ModerationAction, ModerationStanding } from "@brindova/protocol/rest/standing";
import { useEffect, useState } from "react";
import { useI18n, withPlainDigits } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { type Credentials, fetchStanding, submitAppeal } from "../../network/standing";
import { HudButton } from "../../ui/HudButton";
import { PageStepper } from "../../ui/PageStepper";
import { StatusLine } from "../../ui/StatusLine";
import { APPEAL_STATE_LABELS, MODERATION_ACTION_LABELS } from "../moderation";
import { AppealForm } from "./AppealForm";
import { StandingSignIn } from "./StandingSignIn";
import "./safety.css";

interface AccountStandingProps {
  signedIn: boolean;
  inProfile?: boolean;
  /** Of a sign-in that was refused just now. */
  initialCredentials?: Credentials;
}

/** What was decided about the account, a decision at a time, and the way to appeal it. */
export function AccountStanding({ signedIn, inProfile = false, initialCredentials }: AccountStandingProps) {
  const { t } = useI18n();
  const tryAgain = t("standing.tryAgain", {}, "Try again.");
  // Kept here and not in the sign-in form, because the form disappears once the decisions are
  // loaded and a signed-out appeal still has to carry them.
  const [credentials, setCredentials] = useState(initialCredentials ?? { username: "", password: "" });
  const [standing, setStanding] = useState<ModerationStanding | null>(null);
  // The id of the decision being appealed, or null. While it is set, the form takes the place of
  // the stepper, so the player cannot turn to another decision under a half-written appeal.
  const [appealed, setAppealed] = useState<string | null>(null);
  const [message, setMessage] = useState("");
  // Starts true with initial credentials, because the effect below sends the first request at once
  // and the sign-in form must not send a second beside it.
  const [isBusy, setBusy] = useState(initialCredentials !== undefined);
  const [page, setPage] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another language asks for nothing anew
  useEffect(() => {
    // Signed out and with no credentials there is nothing to ask with yet; the sign-in form makes
    // the first request.
    if (!signedIn && !initialCredentials) return;
    // Set to false on unmount or when the inputs change, so that a late answer cannot overwrite
    // newer state.
    let isShown = true;
    fetchStanding(signedIn ? undefined : initialCredentials)
      .then((found) => isShown && setStanding(found))
      .catch((failure) => isShown && setMessage(messageOf(failure, tryAgain)))
      .finally(() => isShown && setBusy(false));
    return () => {
      isShown = false;
    };
  }, [signedIn, initialCredentials]);

  const run = async (act: () => Promise<void>) => {
    // A second press during a request is dropped, not queued.
    if (isBusy) return;
    setBusy(true);
    // Cleared before the act and not after it, so a message that the act sets on success remains.
    setMessage("");
    try {
      await act();
    } catch (failure) {
      setMessage(messageOf(failure, tryAgain));
    } finally {
      setBusy(false);
    }
  };
  const appeal = (action_id: string, statement: string) =>
    run(async () => {
      // A rejection leaves through `run`, which shows the message. The lines below are skipped, so
      // the appeal form stays open with its text.
      const { status } = await submitAppeal({ action_id, statement }, signedIn ? undefined : credentials);
      // Works on the latest state and replaces only the matching decision. With decisions A and B
      // and an appeal against B, A stays the same object and B gets the returned status.
      setStanding(
        (now) =>
          now && {
            actions: now.actions.map((one) => (one.id === action_id ? { ...one, appeal: status } : one)),
          },
      );
      setAppealed(null);
      setMessage(t("standing.submitted", {}, "Appeal submitted."));
    });
  // Opens the form with an id and closes it with null; either way the last message no longer
  // applies.
  const turnTo = (id: string | null) => {
    setAppealed(id);
    setMessage("");
  };

  // A failed first request sets a message, which ends the checking state. With nothing but typed
  // credentials this stays false, so the sign-in form remains in place while its request runs.
  const isChecking = !standing && !message && (signedIn || (initialCredentials !== undefined && isBusy));
  const actions = standing?.actions ?? [];
  // Undefined before loading and for an empty list, and then no card is drawn.
  const decision = actions[page];
  return (
    <div className="standing">
      {isChecking && <StatusLine>{t("standing.checking", {}, "Checking account status…")}</StatusLine>}
      {!signedIn && !standing && !isChecking && (
        <StandingSignIn
          credentials={credentials}
          isBusy={isBusy}
          change={setCredentials}
          send={() => void run(async () => setStanding(await fetchStanding(credentials)))}
        />
      )}
      {standing && actions.length === 0 && (
        <p>{t("standing.none", {}, "There are no recent moderation decisions for this account.")}</p>
      )}
      {decision && !(inProfile && appealed) && (
        <DecisionCard
          decision={decision}
          inProfile={inProfile}
          isBusy={isBusy}
          appeal={appealed ? undefined : () => turnTo(decision.id)}
        />
      )}
      {appealed ? (
        <AppealForm
          isBusy={isBusy}
          send={(statement) => void appeal(appealed, statement)}
          cancel={() => turnTo(null)}
        />
      ) : (
        <PageStepper
          label={t("standing.decisions", {}, "Moderation decisions")}
          page={page}
          pages={actions.length}
          onPage={setPage}
        />
      )}
      <StatusLine>{message}</StatusLine>
    </div>
  );
}

interface DecisionCardProps {
  decision: ModerationAction;
  inProfile: boolean;
  /**
   * Blocks the appeal button while a request runs.
   */
  isBusy: boolean;
  /** Missing while an appeal is being written. */
  appeal?(): void;
}

/**
 * Outside the profile the card stays above the form during an appeal, but without its button. In
 * the profile it is hidden until the form closes.
 */
function DecisionCard({ decision, inProfile, isBusy, appeal }: DecisionCardProps) {
  const { t, locale } = useI18n();
  // The decision's `appeal` is the state of an appeal, while the prop of that name opens the form,
  // hence the renaming.
  const { kind, reason, until, reversedAt, appeal: state, appealable } = decision;
  const label = t(`standing.action.${kind}`, {}, MODERATION_ACTION_LABELS[kind]);
  // A reversal outranks the state of the appeal. Either one gives an outcome line and removes the
  // appeal button; a reversal also hides the end date.
  const result = reversedAt ? "reversed" : state;
  const outcome = result && t(`standing.appeal.${result}`, {}, APPEAL_STATE_LABELS[result]);
  return (
    <article className="standing-decision">
      {inProfile ? <h3>{`${label} · ${reason}`}</h3> : <h2>{label}</h2>}
      {!inProfile && <p dir="auto">{reason}</p>}
      {until && !reversedAt && (
        <p>
          {t(
            "standing.ends",
            { date: new Date(until).toLocaleString(withPlainDigits(locale)) },
            "Ends {{date}}",
          )}
        </p>
      )}
      {outcome && <p>{outcome}</p>}
      {!outcome && appealable && appeal && (
        <HudButton disabled={isBusy} onPress={appeal}>
          {t("standing.appealIt", {}, "Appeal decision")}
        </HudButton>
      )}
    </article>
  );
}
