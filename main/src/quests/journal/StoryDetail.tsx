/*
 * Shows one journal story in full, or a placeholder when none is selected. The entry arrives
 * already worked out, and the parts below only lay it out: what comes next, what can be chosen,
 * and the buttons that fit its status. Decisions go up through the callbacks in the props, and
 * their results come back as a new entry. The one piece of state held here is the option somebody
 * has pressed but not yet confirmed. Two effects move the page when the story or its stage
 * changes, and they depend on their order.
 */
import { Fragment, type RefObject, useEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { questTitle, regionName } from "../../i18n/content-names";
import { inTouchWords } from "../../page/isByTouch";
import { Disclosure } from "../../ui/Disclosure";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { BookIcon } from "./BookIcon";
import { awaitsChoice, type JournalChoice, type JournalEntry, questStatusLabel } from "./entries";
import { QuestHint } from "./QuestHint";
import type { QuestJournalProps } from "./QuestJournal";

interface StoryDetailProps extends QuestJournalProps {
  /**
   * Undefined as long as no story is selected, which brings up the placeholder.
   */
  entry: JournalEntry | undefined;
  /**
   * Goes on the heading, whose `tabIndex` of -1 lets a caller focus it from code while it stays
   * out of the Tab order.
   */
  titleRef: RefObject<HTMLHeadingElement | null>;
  back(): void;
}

/** One story: what it tells, what comes next, and what can be decided. */
export function StoryDetail({ entry, titleRef, back, ...props }: StoryDetailProps) {
  const { t } = useI18n();
  // Attached to the article alone. While the placeholder is shown it is null, so the effects below
  // reach through `?.`.
  const page = useRef<HTMLElement>(null);
  // Another story, and the ending of this one, are read from the top.
  const reading = `${entry?.id} ${entry?.status === "completed"}`;
  // The id and the ending are joined in one string, so a change of either runs this: "closed-sky
  // false" becomes "closed-sky true" when that story is completed. A step from accepted to
  // ready_to_conclude leaves the string, and so the scroll position, as it was.
  useEffect(() => {
    if (reading) page.current?.scrollTo({ top: 0 });
  }, [reading]);
  // Whoever has to decide finds the question and what there is to choose, not the tale before it.
  const isDeciding = entry !== undefined && awaitsChoice(entry);
  // Must stay below the effect that scrolls to the top. React runs effects in the order they are
  // declared, so when a story opens on an undecided question, this scroll comes last and wins.
  useEffect(() => {
    if (isDeciding) page.current?.querySelector(".quest-next")?.scrollIntoView();
  }, [isDeciding]);
  // This return has to come after the hooks: React needs the same hooks in the same order on each
  // render, with an entry or without.
  if (!entry) {
    return (
      <section aria-label={t("quest.details", {}, "Story details")} className="quest-detail">
        <BookIcon />
        <b>{t("quest.selectLeadTitle", {}, "A story starts with a little curiosity.")}</b>
        <p>
          {t("quest.selectLeadHint", {}, "Select a known lead to read it. Reading never accepts a quest.")}
        </p>
      </section>
    );
  }
  const { id, status, title, family, regionLabel, sourceLabel, story, conclusionText, why } = entry;
  const isOver = status === "completed";
  const busy = isBusy(props);
  // Without a current objective there is no hint. With one, its id is part of the key of
  // `QuestHint`, so the next objective mounts a fresh hint instead of carrying over the state of
  // the last.
  const current = entry.objectives.find((objective) => objective.current);
  const learned = entry.objectives.filter(({ completed }) => completed);
  // Choices are listed for whatever status the entry has, but they can be answered only while it
  // is accepted or ready_to_conclude and nothing blocks saving.
  return (
    <article ref={page} aria-labelledby="quest-story-title" className="quest-detail">
      <HudButton icon="back" look="quiet" className="quest-back" onPress={back}>
        {t("auth.back", {}, "Back")}
      </HudButton>
      <p className="quest-status">
        {family} · {regionName(t, regionLabel, regionLabel)} · {questStatusLabel(t, entry)}
      </p>
      <h3 ref={titleRef} id="quest-story-title" tabIndex={-1}>
        {questTitle(t, id, title)}
      </h3>
      <small>{sourceLabel}</small>
      <p className="quest-story">{isOver && conclusionText ? conclusionText : story}</p>
      <p>{why}</p>
      {!isOver && <NextStep entry={entry} />}
      {props.onHint && status === "accepted" && current && (
        <QuestHint
          key={`${id}:${current.id}:${props.hintContextKey}`}
          questId={id}
          objectiveId={current.id}
          fallback={current.description || entry.nextStep}
          ask={props.onHint}
        />
      )}
      {!isOver && entry.readiness.length > 0 && (
        <section>
          <h4>{t("quest.preparation", {}, "Preparation")}</h4>
          {entry.readiness.map((line) => (
            <p key={line}>{line}</p>
          ))}
        </section>
      )}
      {entry.choices.map((choice) => (
        <Choice
          key={choice.objectiveId}
          choice={choice}
          disabled={busy || !["accepted", "ready_to_conclude"].includes(status)}
          choose={(option) => props.onChoose(id, choice.objectiveId, option)}
        />
      ))}
      {learned.length > 0 && (
        <Disclosure
          summary={
            isOver
              ? t("quest.yourDiscoveries", {}, "Your discoveries")
              : t("quest.whatLearned", {}, "What you have learned")
          }
        >
          {learned.map((objective) => (
            <p key={objective.id}>
              <GameIcon name="check" /> <b>{objective.title}</b> {objective.description}
            </p>
          ))}
        </Disclosure>
      )}
      <dl>
        <dt>{t("quest.whatIsSaved", {}, "What is saved")}</dt>
        <dd>{entry.savedProgressText}</dd>
        <dt>{t("quest.rewards", {}, "Rewards")}</dt>
        <dd>
          {entry.rewardText} {entry.rewardStatus && <b>{entry.rewardStatus}</b>}
        </dd>
      </dl>
      <StoryActions {...props} entry={entry} />
      {props.pending && <p role="status">{t("settings.saving", {}, "Saving…")}</p>}
    </article>
  );
}

/**
 * Left out by `StoryDetail` once the story is completed. That is why the last caption needs to fit
 * only accepted and ready_to_conclude.
 */
function NextStep({ entry }: { entry: JournalEntry }) {
  const { status, nextStep, where, guidanceNote } = entry;
  const { t } = useI18n();
  const caption =
    status === "offer"
      ? t("quest.whereBegins", {}, "Where this begins")
      : status === "set_aside"
        ? t("quest.whenReturn", {}, "When you return")
        : t("quest.yourNextStep", {}, "Your next step");
  // `StoryDetail` finds this section by its class `quest-next` to scroll to it, so the two names
  // must change together.
  return (
    <section className="quest-next">
      <h4>{caption}</h4>
      <p>
        <b>{nextStep}</b>
      </p>
      {where && (
        <p>
          <GameIcon name="pin" /> {where}
        </p>
      )}
      {guidanceNote && <p>{inTouchWords(guidanceNote)}</p>}
    </section>
  );
}

interface ChoiceProps {
  choice: JournalChoice;
  disabled: boolean;
  /**
   * Called by the Confirm button alone, not by a press on an option.
   */
  choose(optionId: string): void;
}

/**
 * Serves as a ref callback: React passes the element when it appears and null when it goes. Being
 * declared outside the component, it stays the same function between renders; an inline one would
 * be called, and would scroll, again on each render. With "nearest" the page moves no further than
 * needed.
 */
function bringIntoView(part: HTMLElement | null): void {
  part?.scrollIntoView({ block: "nearest" });
}

/** What is chosen once stays: the first press only shows what one means. */
function Choice({ choice: { prompt, options, selectedId }, disabled, choose }: ChoiceProps) {
  const { t } = useI18n();
  // The option pressed but not confirmed. Pressing another moves the confirmation there, and
  // nothing is sent yet.
  const [meantId, mean] = useState<string>();
  // Also true while saving is blocked, which hides the confirmation but keeps `meantId`; it
  // returns if the block ends with nothing selected. A saved `selectedId` outranks `meantId` in
  // what is shown as pressed.
  const isOver = disabled || selectedId !== undefined;
  return (
    <fieldset className="quest-choice" disabled={isOver}>
      <legend>{prompt}</legend>
      {options.map(({ id, label, description }) => (
        <Fragment key={id}>
          <HudButton pressed={id === (selectedId ?? meantId)} disabled={isOver} onPress={() => mean(id)}>
            <span>
              <b>
                {id === selectedId && "✓ "}
                {label}
              </b>
              <small>{description}</small>
            </span>
          </HudButton>
          {id === meantId && !isOver && (
            <div ref={bringIntoView} className="quest-confirm">
              <small role="status">{t("quest.choiceStays", {}, "You can’t change this later.")}</small>
              <HudButton icon="check" look="primary" onPress={() => choose(id)}>
                {t("common.confirm", {}, "Confirm")}
              </HudButton>
            </div>
          )}
        </Fragment>
      ))}
    </fieldset>
  );
}

/**
 * One of the four is enough to block whatever would change a story. Buttons that only navigate,
 * such as Back, Not now and the map, do not ask for this.
 */
function isBusy({ loading, pending, offline, readOnly }: QuestJournalProps): boolean {
  return Boolean(loading || pending || offline || readOnly);
}

/**
 * Completed, offer and set_aside each return early, so the last block serves accepted and
 * ready_to_conclude.
 */
function StoryActions({ entry, ...props }: QuestJournalProps & { entry: JournalEntry }) {
  const { t } = useI18n();
  const { id, status, tracked } = entry;
  const busy = isBusy(props);
  // Concluding then takes the primary look, and following steps back to a plain one.
  const isReady = status === "ready_to_conclude";
  if (status === "completed") {
    return (
      <p>
        <GameIcon name="check" /> {t("quest.storyRecorded", {}, "Your story is recorded.")}
      </p>
    );
  }
  if (status === "offer") {
    // Both ways to accept make the same call; the second argument says whether the player also
    // wants to be guided.
    return (
      <div className="item-actions quest-actions">
        <HudButton icon="compass" look="primary" disabled={busy} onPress={() => props.onAccept(id, true)}>
          {t("quest.acceptFollow", {}, "Accept & follow")}
        </HudButton>
        <HudButton disabled={busy} onPress={() => props.onAccept(id, false)}>
          {t("quest.acceptNoGuide", {}, "Accept without guidance")}
        </HudButton>
        <HudButton onPress={props.onClose}>{t("quest.notNow", {}, "Not now")}</HudButton>
      </div>
    );
  }
  if (status === "set_aside") {
    return (
      <div className="item-actions quest-actions">
        <HudButton look="primary" disabled={busy} onPress={() => props.onResume(id)}>
          {t("quest.resumeStory", {}, "Resume story")}
        </HudButton>
        <span>{t("quest.discoveriesKept", {}, "Your discoveries are kept.")}</span>
      </div>
    );
  }
  // Recording and the map each need the flag of the entry and a callback from the caller. The `?.`
  // inside the handlers is there because TypeScript does not carry the check on a property into a
  // later function.
  return (
    <div className="item-actions quest-actions">
      {entry.observeAvailable && props.onObserve && (
        <HudButton icon="reveal" look="primary" disabled={busy} onPress={() => props.onObserve?.(id)}>
          {t("quest.recordView", {}, "Record this view")}
        </HudButton>
      )}
      {isReady && (
        <HudButton icon="check" look="primary" disabled={busy} onPress={() => props.onConclude(id)}>
          {t("quest.concludeStory", {}, "Conclude story")}
        </HudButton>
      )}
      {tracked ? (
        <HudButton disabled={busy} onPress={props.onStopTracking}>
          {t("quest.stopTracking", {}, "Stop tracking")}
        </HudButton>
      ) : (
        <HudButton
          icon="compass"
          look={isReady ? "plain" : "primary"}
          disabled={busy}
          onPress={() => props.onTrack(id)}
        >
          {t("quest.followStory", {}, "Follow this story")}
        </HudButton>
      )}
      {entry.canShowOnMap && props.onShowOnMap && (
        <HudButton icon="atlas" onPress={() => props.onShowOnMap?.(id)}>
          {t("quest.showOnMap", {}, "Show place on map")}
        </HudButton>
      )}
      <HudButton disabled={busy} onPress={() => props.onSetAside(id)}>
        {t("quest.setAside", {}, "Set aside")}
      </HudButton>
    </div>
  );
}
