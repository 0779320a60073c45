/*
 * Joins the account's stored stories, the live game and the journal's views. The records and the
 * id of the followed story feed storyOf and guidanceFor, and the resulting way goes up to the
 * parent through onGuidanceChange. Decisions travel in the other direction: decide sends a
 * command, the records are read again, and only then do follow-ups such as tracking run. Whether
 * the journal is open belongs to the parent, which is asked through onOpenChange. While the
 * journal is open or a story is followed, the costly work runs on a sampled view of the game
 * instead of on each snapshot.
 */
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity } from "@brindova/protocol/messages";
import { isTideLinePoint } from "@brindova/rules/game/reach";
import { nextAvailableObjective } from "@brindova/rules/quests/progress";
import { seawardFrom } from "@brindova/rules/shoreline";
import { useEffect, useMemo } from "react";
import { createPortal } from "react-dom";
import { useI18n } from "../../i18n";
import type { QuestStepGuidance } from "../../maps/questStep";
import { useResourceSearch } from "../../maps/resource-search/focus";
import { request } from "../../network/transport";
import { crewmatesOf, isInOpenWorld } from "../../scene/whereabouts";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import { type Company, useCaveToFind } from "../journal/cave";
import { buildJournalEntries, type JournalPlace } from "../journal/entries";
import { useQuestFocus } from "../journal/focus";
import { goodsFor } from "../journal/goods";
import type { HintAnswer } from "../journal/QuestHint";
import { QuestJournalButton } from "../journal/QuestJournalButton";
import { StoryCue } from "../journal/StoryCue";
import { useSameContent, useSampled } from "../journal/sampled";
import { useQuestJournalHotkey, useQuestJournalShortcut } from "../journal/shortcut";
import { type SendDecision, useDecisions } from "./decisions";
import { launchOf, resolveQuestStepGuidance } from "./guidance";
import { type QuestJournalState, useQuestRecords } from "./records";
import { isStepHere, isWelcomed } from "./stepHere";

const QuestJournal = lazy(async () => ({
  default: (await import("../journal/QuestJournal")).QuestJournal,
}));

export interface QuestSystemProps {
  accountId: string;
  game: GameState;
  player: PlayerEntity;
  connected: boolean;
  /**
   * Counts as true when left out. When false, nothing is drawn and the hotkey is off, but the
   * hooks still run and guidance is still reported.
   */
  enabled?: boolean;
  isOpen: boolean;
  /** A building waits for its place: nothing else may lie over the world. */
  isPlacing?: boolean;
  /** The player is on the way to something that they picked. */
  isLed: boolean;
  /** Where the next step is told. */
  cuePlace: Element | null;
  clearPlace(): void;
  send: SendDecision;
  onOpenChange(open: boolean): void;
  /**
   * Called when the content of the guidance changes, and with null when there is no way to show or
   * the component goes away.
   */
  onGuidanceChange(guidance: QuestStepGuidance | null): void;
  /** The world map, which marks where this story goes on. */
  onOpenMap(story: QuestStepGuidance | null): void;
  /** Turns the view, in a direction of the world. */
  onGaze(direction: Point): void;
  /** What the player has seen, or how a story ended, is kept from now on. */
  onKept(): void;
}

/**
 * Leaves out the two fields that update fills in from the record, so a caller cannot set them.
 */
type Update = Omit<CommandPayloads["QUEST_UPDATE"], "quest_id" | "expected_revision">;

/** The account's stories. The server keeps them: what is decided here shows when it has confirmed it. */
export function QuestSystem(props: QuestSystemProps) {
  const {
    accountId,
    game,
    player,
    connected,
    enabled = true,
    isOpen,
    isPlacing = false,
    isLed,
    cuePlace,
    clearPlace,
    send,
  } = props;
  const { t } = useI18n();
  const { onOpenChange, onGuidanceChange, onOpenMap, onGaze, onKept } = props;
  const { shortcut, changeShortcut } = useQuestJournalShortcut();
  const focus = useQuestFocus(accountId, useResourceSearch().focusId, isLed, clearPlace);
  const { questId: followedId, stop } = focus;
  // The third argument is true while somebody reads or follows a story, the same condition that
  // keeps the sampled view below running.
  const { state, refresh } = useQuestRecords(accountId, connected, isOpen || followedId !== null);
  const { records, facts, loaded, nextCursor } = state;
  const readAgain = () => refresh({ force: true });
  const { pending, refusal, forgetRefusal, decide } = useDecisions(connected && loaded, send, readAgain);
  const recordOf = (id: string | null) => records.find(({ questId }) => questId === id);

  const followed = recordOf(followedId);
  // The records come in pages. A followed story that is not among them counts as over only when no
  // further page is left; until then it may still turn up.
  const isOver = followed ? isLeft(followed.status) : !nextCursor;
  // Waits for the first load: before it the list may be empty, and following would stop for a
  // story that is still going on.
  useEffect(() => {
    if (followedId && loaded && isOver) stop();
  }, [followedId, loaded, isOver, stop]);

  const { you, encounter, tunnelMaze } = game;
  // Names the player's whereabouts: on foot with surfaceEpoch 3 and neither encounter nor
  // labyrinth it reads "3:::false". A new value makes useSampled take a fresh view at once, and it
  // is also part of the key for hints.
  const context = `${you.surfaceEpoch}:${encounter?.id ?? ""}:${tunnelMaze?.runId ?? ""}:${Boolean(you.skiff)}`;
  const view = useSampled({ game, player }, isOpen || followedId !== null, context);
  // The way is looked for on the ground: not with every snapshot.
  const company = useMemo(() => companyOf(view.game), [view]);
  const cave = useCaveToFind(view.player, isInOpenWorld(view.game), company);
  const story = useMemo(() => storyOf(state, followedId), [state, followedId]);
  // After a failed read there is no guidance, even if older records are still in the state.
  const step = useMemo(
    () => (state.error ? null : guidanceFor(story, view, cave)),
    [state.error, story, view, cave],
  );
  // Each sample builds a new object. This keeps the earlier one while its content is equal, so the
  // effect below does not report the same way twice a second.
  const guidance = useSameContent(connected ? step : null);
  useEffect(() => onGuidanceChange(guidance), [onGuidanceChange, guidance]);
  useEffect(() => {
    if (isOpen) forgetRefusal();
  }, [isOpen, forgetRefusal]);
  // The cleanup also runs when either callback changes its identity. The parent has to pass stable
  // functions, or a mere render would close the journal and clear the guidance.
  useEffect(() => {
    return () => {
      onOpenChange(false);
      onGuidanceChange(null);
    };
  }, [onOpenChange, onGuidanceChange]);
  useEffect(() => {
    if (!enabled) onOpenChange(false);
  }, [enabled, onOpenChange]);

  const open = () => onOpenChange(true);
  const close = () => onOpenChange(false);
  useQuestJournalHotkey(shortcut, enabled, open);

  // Does not look at the record. follow checks it first; accept cannot, as explained there.
  const track = (id: string) => {
    focus.track(id);
    close();
  };
  const update = (id: string, change: Update) => {
    const record = recordOf(id);
    if (!record) return;
    const ends = change.action === "set_aside" || change.action === "conclude";
    // The revision is the one last read. If the server answers that it is stale, useDecisions
    // reads the records again before it shows the refusal.
    const payload = { quest_id: id, expected_revision: record.revision, ...change };
    // The callback runs only when the command went through and the records were read again, so a
    // refused decision leaves the story followed.
    void decide("QUEST_UPDATE", payload, () => {
      if (change.action === "conclude") onKept();
      if (ends) focus.leaveStory(id);
    });
  };
  const follow = (id: string) => {
    const record = recordOf(id);
    if (record && !isLeft(record.status)) track(id);
  };
  // Calls track and not follow: this closure still holds the records from before the acceptance,
  // in which follow would not find the new story.
  const accept = (id: string, following: boolean) =>
    void decide("QUEST_ACCEPT", { quest_id: id }, () => following && track(id));
  // Works out the way for the story that was picked, which need not be the followed one. A story
  // without a record, or one that is left, gives the map null.
  const showOnMap = (id: string) => {
    close();
    onOpenMap(guidanceFor(storyOf(state, id), view, cave));
  };
  const askHint = (questId: string, query: string, cancel: AbortSignal) =>
    request<HintAnswer>("/v1/quests/hint", "POST", { questId, query }, true, cancel);

  // Uses the sampled view, so the entries are not rebuilt with every step the player takes.
  const entries = useMemo(
    () => buildJournalEntries(records, facts, followedId, { ...placeOf(view.game, view.player), cave }),
    [records, facts, followedId, view, cave],
  );
  const told = entries.find(({ tracked }) => tracked);
  // Turns the view from the live position, not the sampled one, which may be half a second old.
  const observe = () => {
    onGaze(seawardFrom(player));
    void decide("QUEST_OBSERVE_SHORE", {}, onKept);
  };

  // Has to stay below all hooks: React needs the same ones in the same order on every render,
  // enabled or not.
  if (!enabled) return null;
  const previous = focus.previousResource
    ? {
        previousFocusLabel: t("quest.backToSearch", {}, "Return to your previous resource search"),
        onRestorePreviousFocus: focus.restore,
      }
    : {};
  // The cue gives way to everything that wants the view: the open journal, a building being
  // placed, a dragon's welcome. It also needs a followed entry, an element to be drawn into, and a
  // step that belongs where the player is. The journal goes into the body instead, outside this
  // control.
  return (
    <div className="quest-system-control">
      <QuestJournalButton onOpen={open} open={isOpen} letter={shortcut} />
      {told &&
        cuePlace &&
        !isOpen &&
        !isPlacing &&
        !isWelcomed(game, player) &&
        isStepHere(story?.next?.guidance, game) &&
        createPortal(
          <StoryCue
            entry={told}
            disabled={pending || !connected}
            isInLabyrinth={tunnelMaze !== undefined}
            error={refusal}
            observe={observe}
            goods={goodsFor(story?.next, game.you.bag)}
            openJournal={open}
          />,
          cuePlace,
        )}
      {isOpen &&
        createPortal(
          <OnDemand close={close}>
            <QuestJournal
              entries={entries}
              pending={pending}
              shortcut={shortcut}
              {...previous}
              initialQuestId={followedId}
              loading={!loaded && !state.error}
              offline={!connected}
              readOnly={!loaded}
              error={refusal || state.error}
              hintContextKey={`${context}:${Boolean(facts["observatory.prepared"])}`}
              onHint={connected && loaded ? askHint : undefined}
              moreAvailable={nextCursor !== undefined}
              onLoadMore={() => void refresh({ more: true })}
              onShortcutChange={changeShortcut}
              onClose={close}
              onAccept={accept}
              onTrack={follow}
              onStopTracking={stop}
              onSetAside={(id) => update(id, { action: "set_aside" })}
              onResume={(id) => update(id, { action: "resume" })}
              onConclude={(id) => update(id, { action: "conclude" })}
              onChoose={(id, objective_id, choice_id) =>
                update(id, { action: "choose", objective_id, choice_id })
              }
              onObserve={observe}
              onShowOnMap={showOnMap}
            />
          </OnDemand>,
          document.body,
        )}
    </div>
  );
}

/** The others of the player's Group who are online. Whoever is in a cave or at sea is not among the explorers. */
function companyOf(game: GameState): Company {
  // A crewmate who is not among the explorers stays in the list with an undefined place.
  const others = crewmatesOf(game).filter(({ connected }) => connected);
  return others.map(({ accountId: id }) => ({
    id,
    place: game.onlineExplorers?.find(({ accountId }) => accountId === id),
  }));
}

/**
 * Does not mean final: a story that was set aside can be resumed.
 */
function isLeft(status: string): boolean {
  return status === "completed" || status === "set_aside";
}

/** A story, and what comes next in it. */
function storyOf({ records, facts }: QuestJournalState, storyId: string | null) {
  const record = records.find(({ questId }) => questId === storyId);
  const definition = QUEST_DEFINITIONS.find(({ id }) => id === storyId);
  // A known story that was never accepted has a definition but no record. An unknown or null id
  // gives undefined.
  return definition && { record, definition, next: nextAvailableObjective(definition, record, facts) };
}

function guidanceFor(
  story: ReturnType<typeof storyOf>,
  { game, player }: { game: GameState; player: Point },
  cave: SeaCaveEntrance | null,
): QuestStepGuidance | null {
  if (!story?.record || isLeft(story.record.status)) return null;
  if (story.next) return resolveQuestStepGuidance(story.next.guidance, player, game, cave);
  // Reached when the record is still open but no objective is left: what remains is to conclude
  // the story, and that happens in the journal, so there is no point to walk to.
  return {
    label: story.definition.title,
    hint: "Keep your account in the Quest Journal when you are ready.",
    mode: "decision",
    point: null,
    near: false,
  };
}

/**
 * Reduces the game to what the entries need to know about the player's situation. Only an explicit
 * false in openWorld counts as the home islands, so a missing value does not. An absent or empty
 * list of claimable rewards both give false.
 */
function placeOf(game: GameState, { x, y }: Point): JournalPlace {
  const exterior = isInOpenWorld(game);
  return {
    hasBoat: launchOf(game) !== undefined,
    exterior,
    onHomeIslands: game.you.openWorld === false,
    mazeName: game.tunnelMaze?.entranceName,
    hasMazeReward: Boolean(game.quests?.claimableRewardQuestIds?.length),
    canObserve: exterior && isTideLinePoint({ x, y }),
  };
}
