/*
 * Opens the quest journal on entries built once at load from the first two quest definitions, with
 * handlers that do nothing.
 */
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { acceptQuest } from "@brindova/rules/quests/progress";
import { buildJournalEntries } from "../src/quests/journal/entries";
import { QuestJournal } from "../src/quests/journal/QuestJournal";

const nothing = () => {};
const [underWay, lead] = QUEST_DEFINITIONS;
const SEEN = { "shoreline.observed": true };
/**
 * Only the first quest is accepted, at time 0, and it is also the tracked one.
 */
const ENTRIES = buildJournalEntries([acceptQuest(underWay!, SEEN, 0)], SEEN, underWay!.id, {
  exterior: true,
});

/** The journal over an empty world, with one story to read or one that is under way. */
export function JournalScreen({ isReading = false }: { isReading?: boolean }) {
  // `isReading` opens the second quest, which hasn't been accepted, and otherwise the accepted one
  // is open.
  return (
    <QuestJournal
      entries={ENTRIES}
      initialQuestId={(isReading ? lead : underWay)?.id}
      onShortcutChange={nothing}
      onClose={nothing}
      onAccept={nothing}
      onTrack={nothing}
      onStopTracking={nothing}
      onSetAside={nothing}
      onResume={nothing}
      onConclude={nothing}
      onChoose={nothing}
      onShowOnMap={nothing}
      onObserve={nothing}
    />
  );
}
