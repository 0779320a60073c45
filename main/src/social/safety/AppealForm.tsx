/*
 * Takes the text of an appeal and passes it to `send`. The form knows nothing of the decision it
 * is about: AccountStanding adds the id, makes the request and removes the form after success or
 * cancelling.
 */
import { APPEAL_MAX_LENGTH } from "@brindova/protocol/constants";
import { useEffect, useId, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";

interface AppealFormProps {
  isBusy: boolean;
  send(statement: string): void;
  cancel(): void;
}

export function AppealForm({ isBusy, send, cancel }: AppealFormProps) {
  const { t } = useI18n();
  // Ties the label to the textarea by an id that no other component on the page shares.
  const id = useId();
  const field = useRef<HTMLTextAreaElement>(null);
  // Lives only as long as the form. Cancelling discards the text, while a failed request leaves
  // the form mounted and the text in place.
  const [statement, setStatement] = useState("");
  // The button that opened the form is gone.
  useEffect(() => field.current?.focus(), []);
  return (
    <form
      className="standing-form"
      onSubmit={(event) => {
        event.preventDefault();
        // A statement of spaces alone is not sent. Any other goes out as typed, with its outer
        // spaces. `isBusy` is not checked here, as the caller's `run` drops a second submit.
        if (statement.trim()) send(statement);
      }}
    >
      <div className="field">
        <label htmlFor={id}>{t("standing.question", {}, "What should the reviewer reconsider?")}</label>
        <textarea
          ref={field}
          id={id}
          rows={5}
          required
          maxLength={APPEAL_MAX_LENGTH}
          value={statement}
          onChange={(event) => setStatement(event.target.value)}
        />
      </div>
      <div className="item-actions">
        <button
          type="submit"
          className="hud-button hud-button--primary"
          disabled={isBusy || !statement.trim()}
          data-hud-activation=""
        >
          {t("standing.submit", {}, "Submit appeal")}
        </button>
        <HudButton disabled={isBusy} onPress={cancel}>
          {t("common.cancel", {}, "Cancel")}
        </HudButton>
      </div>
    </form>
  );
}
