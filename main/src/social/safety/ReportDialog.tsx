/*
 * Sends a report about a player to the server and, once a receipt has come back, offers to block
 * that player and to leave the group or voice. The target passed in says who and what is reported,
 * and whether there is something to leave. A step state decides what is drawn: the form, then the
 * saved report with its follow-ups, then the same with blocking used up. Filing and blocking share
 * one runner, which gives both the busy flag and the status text.
 */
import { REPORT_REASONS, type ReportReason } from "@brindova/protocol/constants";
import { type FormEvent, useState } from "react";
import { blockContact } from "../../harbour/shell/people";
import type { ReportTarget } from "../../harbour/shell/reports";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { ApiError } from "../../network/api-error";
import { randomUuid } from "../../network/random";
import { fileReport } from "../../network/social";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { useActions } from "../../ui/useActions";
import { ChatActionDialog } from "../chat/ChatActionDialog";
import type { ChatAction } from "../chat/records";
import { REPORT_REASON_LABELS } from "../moderation";
import "./safety.css";

interface ReportDialogProps {
  target: ReportTarget;
  close(): void;
}

/** Reports a player or what they said, and then offers to be rid of them. */
export default function ReportDialog({ target, close }: ReportDialogProps) {
  const { t } = useI18n();
  const shell = useShellServices();
  const { id, ref, kind, name, voice, onLeave } = target;
  const [reason, setReason] = useState<ReportReason>("OTHER");
  // Stays the same for another try, so that the server keeps one report.
  const [requestId, setRequestId] = useState(randomUuid);
  // Moves from form to saved to blocked and has no way back, so a report that got its receipt
  // cannot be sent again from the same dialog.
  const [step, setStep] = useState<"form" | "saved" | "blocked">("form");
  const failureWords = (failure: unknown) => {
    // A failure that is no ApiError, such as the missing receipt below, has no code to compare and
    // ends at the general words.
    const code = failure instanceof ApiError ? failure.code : "";
    if (code === "FORBIDDEN") return t("social.reportUnavailable", {}, "This report context is unavailable.");
    if (code === "RATE_LIMITED") {
      return t("social.reportRateLimited", {}, "Please wait before filing another report.");
    }
    return t("social.reportFailed", {}, "Could not submit the report. Try again.");
  };
  const isForm = step === "form";
  // While the form is shown a failure concerns the report. Afterwards blocking is the one request
  // left, so the words speak of the contact instead.
  const {
    isBusy,
    status: news,
    run,
  } = useActions((failure) =>
    isForm
      ? failureWords(failure)
      : t("social.contactActionError", {}, "Could not update this contact. Try again."),
  );
  const submit = (event: FormEvent) => {
    event.preventDefault();
    const report = { target_id: id, reason, request_id: requestId, context: { kind, ref } };
    run(async () => {
      const { receipt } = await fileReport(report);
      // Without a receipt the step stays at the form and the request id is kept, so pressing
      // submit again repeats the same request.
      if (!receipt) throw new Error("The server gave no receipt.");
      setStep("saved");
    });
  };
  const block = () =>
    run(async () => {
      // The step changes after the block has succeeded. If it fails, the button can be pressed
      // again.
      await blockContact(shell, id);
      setStep("blocked");
      return t("social.contactBlocked", {}, "Contact blocked.");
    });

  const followUps: ChatAction[] = [{ label: t("common.done", {}, "Done"), icon: "check", run: () => {} }];
  // Leaving goes in front of Done, and is offered when the opener passed a way to leave.
  if (onLeave) {
    const label = voice ? t("voice.leave", {}, "Leave voice") : t("social.leaveGroup", {}, "Leave Group");
    followUps.unshift({ label, icon: "back", run: onLeave });
  }
  const saved = isForm ? "" : t("social.reportSaved", {}, "Report saved for automated review.");
  return (
    <ChatActionDialog
      title={
        voice
          ? t("voice.reportTitle", {}, "Report Group voice")
          : t(`social.report.${kind}`, {}, `Report ${kind}`)
      }
      closeLabel={t("social.closeReport", {}, "Close report")}
      actions={isForm ? [] : followUps}
      close={close}
    >
      <form className="report" onSubmit={submit}>
        {name && <p>{name}</p>}
        <StatusLine>{news || saved}</StatusLine>
        {isForm ? (
          <>
            <PickField
              label={t("social.reportReason", {}, "Reason")}
              options={REPORT_REASONS.map((one) => {
                return { id: one, label: t(`social.reportReason.${one}`, {}, REPORT_REASON_LABELS[one]) };
              })}
              picked={reason}
              disabled={isBusy}
              pick={(picked) => {
                setReason(picked as ReportReason);
                // Another reason makes another report, so it needs its own id. Under the old id it
                // would count as a retry of the earlier one.
                setRequestId(randomUuid());
              }}
            />
            <button
              type="submit"
              className="hud-button hud-button--primary"
              disabled={isBusy}
              data-hud-activation=""
            >
              {isBusy ? t("settings.saving", {}, "Saving…") : t("social.submitReport", {}, "Submit report")}
            </button>
          </>
        ) : (
          <HudButton icon="shield" disabled={isBusy || step === "blocked"} onPress={block}>
            {t("social.blockExplorer", {}, "Block explorer")}
          </HudButton>
        )}
      </form>
    </ChatActionDialog>
  );
}
