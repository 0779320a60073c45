/*
 * Collects a message with an optional device and contact, sends them as one report, and shows
 * either the reference that came back or why it failed. Changes to the fields go through one
 * function, which also clears the outcome of the last attempt, so that what is shown belongs to
 * the text in the fields. Sending draws an id on the first try and holds it in a ref until the
 * text changes. The same text can be saved as a local file instead, which touches neither the id
 * nor the reference.
 */
import { type FormEvent, useId, useRef, useState } from "react";
import { useI18n } from "../src/i18n";
import { GameIcon } from "../src/ui/GameIcon";
import {
  FeedbackRefused,
  type FeedbackText,
  feedbackFileText,
  MOST_LETTERS,
  NOT_REACHED,
  newFeedbackId,
  sendFeedback,
} from "./feedback";

const EMPTY: FeedbackText = { message: "", device: "", contact: "" };

/** A report to the makers. `build` tells them where it comes from. */
export function FeedbackForm({ build }: { build: string }) {
  const { t } = useI18n();
  // Prefix for the ids that tie each label to its field, so that a second form on the page would
  // not clash with this one.
  const fieldId = useId();
  const [text, setText] = useState(EMPTY);
  const [sending, setSending] = useState(false);
  const [reference, setReference] = useState("");
  const [failure, setFailure] = useState("");
  const [fileSaved, setFileSaved] = useState(false);
  /** Kept over failed attempts, so that the inbox knows a repeat. Only an edit makes another report of it. */
  const submissionId = useRef("");
  // Spaces and line breaks alone count as blank, which blocks sending and saving alike. Only this
  // check trims: the text is passed on as it was typed.
  const isBlank = text.message.trim() === "";

  const edit = (change: Partial<FeedbackText>) => {
    // The change holds one field, and the spread keeps the other two.
    setText({ ...text, ...change });
    submissionId.current = "";
    // An empty reference also enables the send button again, so after a success another report
    // needs an edit first.
    setReference("");
    setFailure("");
    setFileSaved(false);
  };
  const send = async (event: FormEvent) => {
    event.preventDefault();
    // Repeats the conditions of the disabled button, so that a submit event from elsewhere can't
    // send twice or send nothing.
    if (sending || reference || isBlank) return;
    setSending(true);
    setFailure("");
    // Set before the request, so that a failed try leaves its id behind: pressing send again
    // carries the same one.
    submissionId.current ||= newFeedbackId();
    try {
      setReference(await sendFeedback({ id: submissionId.current, ...text, build }));
    } catch (error) {
      // Only a refusal is shown in its own words. Whatever else is thrown, a lost connection for
      // instance, becomes the one general message.
      setFailure(error instanceof FeedbackRefused ? error.message : NOT_REACHED);
    } finally {
      // Runs after success and failure alike; without it a failed try would leave the fieldset
      // disabled.
      setSending(false);
    }
  };
  const saveFile = () => {
    offerFile("brindova-feedback.txt", feedbackFileText(build, text));
    setFileSaved(true);
  };

  return (
    <form className="feedback-form" onSubmit={send}>
      <p>{t("feedback.intro")}</p>
      <fieldset disabled={sending}>
        <label htmlFor={`${fieldId}-message`}>{t("feedback.whatNoticed", {}, "What did you notice?")}</label>
        <textarea
          id={`${fieldId}-message`}
          rows={5}
          maxLength={MOST_LETTERS.message}
          placeholder={t("feedback.placeholder", {}, "What felt good? Where did you get stuck?")}
          value={text.message}
          onChange={(event) => edit({ message: event.target.value })}
        />
        <label htmlFor={`${fieldId}-device`}>
          {t("feedback.deviceLabel", {}, "Device and Android or browser version (optional)")}
        </label>
        <input
          id={`${fieldId}-device`}
          maxLength={MOST_LETTERS.device}
          placeholder={t("feedback.devicePlaceholder", {}, "For example: Pixel 8, Android 15")}
          value={text.device}
          onChange={(event) => edit({ device: event.target.value })}
        />
        <label htmlFor={`${fieldId}-contact`}>
          {t("feedback.emailLabel", {}, "Email for a reply (optional)")}
        </label>
        <input
          id={`${fieldId}-contact`}
          type="email"
          autoComplete="email"
          maxLength={MOST_LETTERS.contact}
          value={text.contact}
          onChange={(event) => edit({ contact: event.target.value })}
        />
        <small>{t("feedback.fineprint", { build })}</small>
        <div className="feedback-actions">
          <button type="submit" className="site-button" disabled={isBlank || reference !== ""}>
            <GameIcon name={reference ? "check" : "send"} />
            {sendLabel(t, sending, reference !== "")}
          </button>
          <button
            type="button"
            className="site-button site-button--quiet"
            disabled={isBlank}
            onClick={saveFile}
          >
            <GameIcon name="download" />
            {t("feedback.saveFile", {}, "Save feedback file")}
          </button>
        </div>
      </fieldset>
      {reference && (
        <p className="feedback-thanks" role="status">
          {t("feedback.thanks", {}, "Thanks — your feedback is saved. Keep this reference:")}{" "}
          <code>{reference}</code>.
        </p>
      )}
      {failure && (
        <p className="feedback-failure" role="alert">
          {failure}
        </p>
      )}
      {fileSaved && <p role="status">{t("feedback.fileSaved", {}, "Feedback file saved on your device.")}</p>}
    </form>
  );
}

/**
 * Sending is asked first, so it wins over the sent state.
 */
function sendLabel(t: ReturnType<typeof useI18n>["t"], sending: boolean, isSent: boolean): string {
  if (sending) return t("feedback.sending", {}, "Sending…");
  return isSent ? t("feedback.sent", {}, "Feedback sent") : t("feedback.send", {}, "Send feedback");
}

function offerFile(name: string, text: string): void {
  // The URL keeps the blob in memory until it is revoked, hence the timer below.
  const url = URL.createObjectURL(new Blob([text], { type: "text/plain" }));
  // The link never joins the page: it exists to carry the file name and to be clicked once.
  const link = Object.assign(document.createElement("a"), { href: url, download: name });
  link.click();
  // The browser reads it after the click.
  setTimeout(() => URL.revokeObjectURL(url), 1000);
}
