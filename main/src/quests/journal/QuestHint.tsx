/*
 * Lets the player ask a question about the current step and shows the reply below the form. Each
 * question goes to the caller's ask function with its own abort signal, and the reply counts only
 * if it is about the step that was asked about. The component holds one question, one answer and
 * one request at a time.
 */
import { type FormEvent, useEffect, useId, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";

export interface HintAnswer {
  /** The step that the hint is about. */
  objectiveId: string;
  hint: string;
}

interface QuestHintProps {
  questId: string;
  objectiveId: string;
  fallback: string;
  ask(questId: string, query: string, cancel: AbortSignal): Promise<HintAnswer>;
}

const LONGEST_QUESTION = 120;

/** A question about the current step. What has no answer gets the step's own text, never an error. */
export function QuestHint({ questId, objectiveId, fallback, ask }: QuestHintProps) {
  const { t, locale } = useI18n();
  const id = useId();
  const [question, setQuestion] = useState("");
  const [answer, setAnswer] = useState("");
  const [asking, setAsking] = useState(false);
  const call = useRef<AbortController>(undefined);
  // Leaving ends a request that is still under way. The ref is read at that moment, so it is the
  // latest one.
  useEffect(() => () => call.current?.abort(), []);

  const submit = async (event: FormEvent) => {
    event.preventDefault();
    const query = question.trim();
    // The same test as on the button, since the form's own submit event arrives here as well.
    if (!query || asking) return;
    const own = new AbortController();
    call.current = own;
    setAsking(true);
    const reply = await ask(questId, query, own.signal).catch(() => null);
    // An aborted request may also end as null through the catch above, so the signal decides, and
    // no state is set after leaving.
    if (own.signal.aborted) return;
    // A failure (null) and a hint about another step both fail this comparison and give the
    // fallback.
    setAnswer(reply?.objectiveId === objectiveId ? reply.hint : fallback);
    setAsking(false);
  };
  return (
    <Disclosure summary={t("quest.askHint", {}, "Ask for a hint")}>
      <form className="quest-hint" onSubmit={submit}>
        <div className="field">
          <label htmlFor={id}>{t("quest.askAboutStep", {}, "Ask about this step")}</label>
          <input
            id={id}
            value={question}
            maxLength={LONGEST_QUESTION}
            placeholder={t("quest.hintPlaceholder", {}, "What do I need to bring?")}
            onChange={(event) => setQuestion(event.target.value)}
          />
        </div>
        <HudButton disabled={asking || !question.trim()} onPress={(event) => void submit(event)}>
          {t("quest.ask", {}, "Ask")}
        </HudButton>
      </form>
      <p role="status">{asking ? t("quest.lookingHint", {}, "Looking up a hint…") : told(locale, answer)}</p>
    </Disclosure>
  );
}
