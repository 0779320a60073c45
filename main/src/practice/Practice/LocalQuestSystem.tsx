/*
 * Runs the quest stories of the practice session in component state. Each snapshot is turned into
 * facts, the facts bring the accepted records up to date, and the followed record yields a next
 * step that is reported as guidance to the scene. Player decisions from the journal pass through
 * the shared quest rules before they replace a record. Observing the shore takes another way: it
 * sets a flag that becomes a fact and reaches the records from there.
 */
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import type { QuestFacts, QuestObjective } from "@brindova/content/quests/types";
import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import {
  acceptQuest,
  applyQuestAction,
  nextAvailableObjective,
  type QuestAction,
  type QuestProgress,
  recomputeQuestProgress,
} from "@brindova/rules/quests/progress";
import { seawardFrom } from "@brindova/rules/shoreline";
import { useCallback, useEffect, useMemo, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { useI18n } from "../../i18n";
import type { QuestStepGuidance } from "../../maps/questStep";
import { useCaveToFind } from "../../quests/journal/cave";
import { buildJournalEntries, type JournalEntry } from "../../quests/journal/entries";
import { useQuestFocus } from "../../quests/journal/focus";
import { goodsFor } from "../../quests/journal/goods";
import { QuestJournalButton } from "../../quests/journal/QuestJournalButton";
import { StoryCue } from "../../quests/journal/StoryCue";
import { useSameContent, useSampled } from "../../quests/journal/sampled";
import { useQuestJournalHotkey, useQuestJournalShortcut } from "../../quests/journal/shortcut";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import type { PracticeSnapshot } from "../types";
import { isAtTideLine, localQuestFacts, resolveLocalQuestGuidance } from "./localQuests";

/**
 * The journal is a named export and is handed over as default, the shape a lazy component expects.
 * Its module is imported when the loader runs, not together with this one.
 */
const QuestJournal = lazy(async () => ({
  default: (await import("../../quests/journal/QuestJournal")).QuestJournal,
}));

interface LocalQuestSystemProps {
  snapshot: PracticeSnapshot;
  resourceFocusId: string | null;
  enabled?: boolean;
  clearPlace?(): void;
  onGuidanceChange(guidance: QuestStepGuidance | null): void;
  onOpenChange(open: boolean): void;
  /** The world map, which marks where this story goes on. */
  onOpenMap(story: QuestStepGuidance | null): void;
  /** Turns the view, in a direction of the world. */
  onGaze(direction: Point): void;
}

/**
 * Sent on window by whatever wants the shore view recorded; it runs the same check as the
 * journal's own button.
 */
const OBSERVE_EVENT = "brindova:local-shore-observation";
/**
 * The guidance for a story that is still open but has no objective left to do. It has no point,
 * since what remains is a decision in the journal.
 */
const KEEP_ACCOUNT: QuestStepGuidance = {
  label: "Your personal account",
  hint: "Conclude this story in your Quest Journal whenever you wish.",
  mode: "decision",
  point: null,
  near: false,
};
/**
 * Kept outside the component so that the default clearPlace is the same function in every render.
 */
const nothing = () => {};

/** The stories of the sample. They live as long as the page and never touch an account. */
export function LocalQuestSystem(props: LocalQuestSystemProps) {
  const { snapshot, resourceFocusId, enabled = true, clearPlace = nothing } = props;
  const { onGuidanceChange, onOpenChange, onOpenMap, onGaze } = props;
  const [records, setRecords] = useState<readonly QuestProgress[]>([]);
  // Nothing sets this back, so one observation holds for as long as the component stays mounted.
  const [observed, setObserved] = useState(false);
  const [isOpen, setOpen] = useState(false);
  const [error, setError] = useState("");
  const focus = useQuestFocus("local-session", resourceFocusId, false, clearPlace);
  const { shortcut, changeShortcut } = useQuestJournalShortcut();
  const { questId: followedId, stop } = focus;

  // The effect and the memos below depend on the identity of this value, while localQuestFacts
  // itself is called with every render.
  const facts = useSameContent(localQuestFacts(snapshot, observed));
  // The updater form reads the held records without making them a dependency. As recomputeAll
  // returns the same array when no record changed, React then keeps the state and the effect
  // causes no further round.
  useEffect(() => {
    setRecords((held) => recomputeAll(held, facts));
  }, [facts]);
  // A story of an earlier visit has no progress here.
  useEffect(stop, [stop]);

  // A key that changes on entering or leaving the cabin or on switching maze runs, for example
  // from "false undefined" to "true undefined".
  const place = `${snapshot.cabin} ${snapshot.tunnelMaze?.runId}`;
  // Guidance and journal entries are worked out from this sampled view, whereas the shore
  // observation reads the newest snapshot.
  const view = useSampled(snapshot, isOpen || followedId !== null, place);
  // The way is looked for on the ground: not with every snapshot.
  const cave = useCaveToFind(view.position, !view.cabin && !view.tunnelMaze);
  const story = useMemo(() => storyOf(records, followedId, facts), [records, followedId, facts]);
  const step = useMemo(() => guidanceFor(story, view, cave), [story, view, cave]);
  const guidance = useSameContent(step);
  // Reporting and clearing are separate effects on purpose. A cleanup in this one would send null
  // before every new step, so the marker would vanish briefly; the one below clears on unmounting
  // or when the callback changes. The pair for onOpenChange works the same way.
  useEffect(() => onGuidanceChange(guidance), [onGuidanceChange, guidance]);
  useEffect(() => () => onGuidanceChange(null), [onGuidanceChange]);
  useEffect(() => onOpenChange(isOpen), [onOpenChange, isOpen]);
  useEffect(() => () => onOpenChange(false), [onOpenChange]);
  // Closes the journal for good when the system is switched off, so it does not spring open again
  // once enabled returns.
  useEffect(() => {
    if (!enabled) setOpen(false);
  }, [enabled]);

  const { t } = useI18n();
  // An old message is cleared on opening, so it is not taken for the answer to a new action.
  const open = () => {
    if (!enabled) return;
    setError("");
    setOpen(true);
  };
  const close = () => setOpen(false);
  useQuestJournalHotkey(shortcut, enabled, open);

  // Lets observe read the newest snapshot without depending on it. Otherwise the window listener
  // would be removed and added again with every snapshot.
  const latest = useRef(snapshot);
  latest.current = snapshot;
  const observe = useCallback(() => {
    const isThere = isAtTideLine(latest.current);
    setError(isThere ? "" : "Stand on dry ground beside the tide line before recording this view.");
    if (!isThere) return;
    // The view turns towards the sea from where the player stands now. The flag then changes the
    // facts in the next render, and the effect on facts updates the records.
    onGaze(seawardFrom(latest.current.position));
    setObserved(true);
  }, [onGaze]);
  useEffect(() => {
    window.addEventListener(OBSERVE_EVENT, observe);
    return () => window.removeEventListener(OBSERVE_EVENT, observe);
  }, [observe]);

  const track = (questId: string) => {
    focus.track(questId);
    close();
  };
  // Accepting a story already held adds no second record, but can still follow it. An unknown id
  // does nothing.
  const accept = (questId: string, follow: boolean) => {
    const definition = definitionOf(questId);
    if (!definition) return;
    if (!records.some((record) => record.questId === questId)) {
      setRecords([...records, acceptQuest(definition, facts, Date.now())]);
    }
    setError("");
    if (follow) track(questId);
  };
  // The shared path for setting aside, resuming, concluding and choosing. A refusal leaves the
  // records as they were and shows its message; success clears the message.
  const decide = (questId: string, action: Omit<QuestAction, "expectedRevision">) => {
    const definition = definitionOf(questId);
    const record = records.find((held) => held.questId === questId);
    if (!definition || !record) return;
    // The revision of the record as held here goes along, so the rules can tell which state the
    // decision was made on.
    const decision = { ...action, expectedRevision: record.revision };
    const result = applyQuestAction(definition, record, decision, facts, Date.now());
    setError(result.ok ? "" : result.message);
    if (!result.ok) return;
    // The record is found by identity, and the others keep their objects, so later comparisons see
    // just one change.
    setRecords(records.map((held) => (held === record ? result.progress : held)));
    // A story that is set aside or concluded gives up the focus. Resuming or choosing leaves the
    // focus alone.
    if (action.type === "set_aside" || action.type === "conclude") focus.leaveStory(questId);
  };
  // Guidance is worked out afresh because the story asked for need not be the followed one. It can
  // be null, for instance for a story that was set aside, and the map opens all the same.
  const showOnMap = (questId: string) => {
    close();
    onOpenMap(guidanceFor(storyOf(records, questId, facts), view, cave));
  };

  const entries = useMemo(
    () => localEntries(records, facts, followedId, view, cave),
    [records, facts, followedId, view, cave],
  );
  // Undefined when no entry is tracked, and then no cue is drawn.
  const told = entries.find(({ tracked }) => tracked);

  // Stands after all hooks, because React needs the same hooks in the same order in every render.
  // The component stays mounted, so its records outlast a spell of being disabled.
  if (!enabled) return null;
  // The way back to a resource is offered only if there is one; otherwise the empty object adds no
  // props to the journal.
  const previous = focus.previousResource
    ? {
        previousFocusLabel: t("quest.backToGuide", {}, "Return to resource guide"),
        onRestorePreviousFocus: focus.restore,
      }
    : {};
  return (
    <>
      <QuestJournalButton onOpen={open} open={isOpen} letter={shortcut} />
      {told && !isOpen && (
        <StoryCue
          entry={told}
          disabled={false}
          isInLabyrinth={snapshot.tunnelMaze !== undefined}
          error={error}
          goods={goodsFor(story?.next, snapshot.bag)}
          observe={observe}
          openJournal={open}
        />
      )}
      {isOpen &&
        createPortal(
          <OnDemand close={close}>
            <QuestJournal
              entries={entries}
              error={error}
              shortcut={shortcut}
              {...previous}
              initialQuestId={followedId}
              onShortcutChange={changeShortcut}
              onClose={close}
              onAccept={accept}
              onTrack={track}
              onStopTracking={stop}
              onSetAside={(id) => decide(id, { type: "set_aside" })}
              onResume={(id) => decide(id, { type: "resume" })}
              onConclude={(id) => decide(id, { type: "conclude" })}
              onChoose={(id, objectiveId, choiceId) => decide(id, { type: "choose", objectiveId, choiceId })}
              onObserve={observe}
              onShowOnMap={showOnMap}
            />
          </OnDemand>,
          document.body,
        )}
    </>
  );
}

/**
 * Undefined for an unknown id, which the callers take as a reason to leave things as they are.
 */
function definitionOf(questId: string) {
  return QUEST_DEFINITIONS.find(({ id }) => id === questId);
}

/**
 * Brings every record up to the given facts. A record whose definition is not found is kept
 * unchanged.
 */
function recomputeAll(records: readonly QuestProgress[], facts: QuestFacts): readonly QuestProgress[] {
  const next = records.map((record) => {
    const definition = definitionOf(record.questId);
    return definition ? recomputeQuestProgress(definition, record, facts, Date.now()) : record;
  });
  // Compared by identity: if one of three records is a new object the new array is returned, and
  // if none is, the old array comes back so that dependents stay quiet.
  return next.some((record, index) => record !== records[index]) ? next : records;
}

/** With its next step, as long as there is one. */
function storyOf(
  records: readonly QuestProgress[],
  storyId: string | null,
  facts: QuestFacts,
): { next: QuestObjective | undefined } | null {
  // A null id matches no record, so following nothing ends in null like an unknown story.
  const record = records.find(({ questId }) => questId === storyId);
  const definition = record && definitionOf(record.questId);
  if (!definition || record.status === "set_aside" || record.status === "completed") return null;
  return { next: nextAvailableObjective(definition, record, facts) };
}

function guidanceFor(
  story: ReturnType<typeof storyOf>,
  view: PracticeSnapshot,
  cave: SeaCaveEntrance | null,
): QuestStepGuidance | null {
  if (!story) return null;
  // Three outcomes: no open story gives null, an open one with a next objective gives directions
  // to it, and an open one without gives the reminder to conclude it.
  return story.next ? resolveLocalQuestGuidance(story.next.guidance, view, cave) : KEEP_ACCOUNT;
}

/**
 * These two lists steer the wording in localEntries. An id in the first loses its map button and
 * gets the workshop or voyage note; one in the second gets no note. An id in neither gets the
 * dragon's note and keeps the map button it had.
 */
const CONNECTED_ONLY = ["closed-sky", "useful-joint"];
const COMPLETE_HERE = ["light-to-steer-by", "lost-strongbox", "tideglow-of-driftline"];

function localEntries(
  records: readonly QuestProgress[],
  facts: QuestFacts,
  followedId: string | null,
  view: PracticeSnapshot,
  cave: SeaCaveEntrance | null,
): JournalEntry[] {
  const { cabin, tunnelMaze } = view;
  // Observing is offered until the fact is recorded, and only at the tide line. The check uses the
  // sampled view, so observe tests the newest position again when pressed.
  const entries = buildJournalEntries(records, facts, followedId, {
    cave,
    exterior: !cabin && !tunnelMaze,
    mazeName: tunnelMaze?.entranceName,
    canObserve: !facts["shoreline.observed"] && isAtTideLine(view),
  });
  // Each entry is copied with its texts fitted to the local session. The copies leave id, status
  // and tracking as they were built.
  return entries.map((entry) => {
    const isElsewhere = CONNECTED_ONLY.includes(entry.id);
    return {
      ...entry,
      // What the story itself says here is what an account keeps.
      savedProgressText:
        "This local session keeps your story only until you leave. It is separate from your connected account. Opening the Journal pauses this local scene.",
      rewardText:
        entry.id === "light-to-steer-by"
          ? "A personal field note for this local session. Local stories grant no connected-account rewards or progress."
          : `Local stories grant no connected-account rewards or progress. ${entry.rewardText}`,
      // What the Journal says of an ended story is that it is saved.
      nextStep: entry.status === "completed" ? "" : entry.nextStep,
      readiness: COMPLETE_HERE.includes(entry.id)
        ? entry.readiness
        : [
            `Continue this ${isElsewhere ? "workshop or voyage" : "dragon’s"} story in connected play. You can read and set aside the lead here.`,
            ...entry.readiness,
          ],
      canShowOnMap: entry.canShowOnMap && !isElsewhere,
    };
  });
}
