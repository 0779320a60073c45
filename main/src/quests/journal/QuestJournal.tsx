/*
 * Shows the player's stories in a modal dialog: tabs above, a list on one side and the chosen
 * story on the other. The entries are put into the player's language once, and tab, list and
 * detail all work from that copy. Tab and selection are kept here, but a decision is only reported
 * to the caller; when the entries come back with another status, the selected story is found under
 * its new tab and the tab follows it. Focus moves between list and detail along with the
 * selection.
 */
import { useEffect, useMemo, useRef, useState } from "react";
import { type Translate, useI18n } from "../../i18n";
import { questTitle, regionName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { BookIcon } from "./BookIcon";
import { type JournalEntry, questStatusLabel } from "./entries";
import { entryIn } from "./inLanguage";
import type { HintAnswer } from "./QuestHint";
import { ShortcutButton } from "./ShortcutButton";
import { StoryDetail } from "./StoryDetail";
import "./journal.css";

/**
 * The whole set is also passed on to StoryDetail, with the entries replaced by the translated
 * ones.
 */
export interface QuestJournalProps {
  entries: readonly JournalEntry[];
  /**
   * Opens the journal with this story's detail on show. It also keeps the tab from being chosen
   * anew when loading ends.
   */
  initialQuestId?: string | null;
  /** The first records are on their way. */
  loading?: boolean;
  /** A decision is on its way. */
  pending?: boolean;
  offline?: boolean;
  /** Without records nothing can be decided. */
  readOnly?: boolean;
  error?: string;
  /**
   * Shown on the shortcut button, with j when absent. Without onShortcutChange there is no such
   * button.
   */
  shortcut?: string;
  onShortcutChange?(letter: string): void;
  previousFocusLabel?: string;
  /**
   * Its button needs this and previousFocusLabel; with only one of them nothing is shown.
   */
  onRestorePreviousFocus?(): void;
  onClose(): void;
  onAccept(questId: string, follow: boolean): void;
  onTrack(questId: string): void;
  onStopTracking(): void;
  onSetAside(questId: string): void;
  onResume(questId: string): void;
  onConclude(questId: string): void;
  onChoose(questId: string, objectiveId: string, choiceId: string): void;
  onShowOnMap?(questId: string): void;
  onObserve?(questId: string): void;
  onHint?(questId: string, query: string, cancel: AbortSignal): Promise<HintAnswer>;
  /** Another place makes another hint. */
  hintContextKey?: string;
  moreAvailable?: boolean;
  onLoadMore?(): void;
}

export type JournalTab = "active" | "leads" | "completed";

/**
 * The order here is the order of the tabs on screen. Each heading is a translation key followed by
 * its English text.
 */
const TABS: readonly {
  id: JournalTab;
  key: string;
  label: string;
  heading: [string, string];
}[] = [
  {
    id: "active",
    key: "quest.tabActive",
    label: "Active",
    heading: ["quest.listActiveHeading", "The threads you have picked up"],
  },
  {
    id: "leads",
    key: "quest.tabLeads",
    label: "Leads",
    heading: ["quest.listLeadsHeading", "Something worth a look"],
  },
  {
    id: "completed",
    key: "quest.tabCompleted",
    label: "Completed",
    heading: ["quest.listCompletedHeading", "Your account of the coast"],
  },
];

/**
 * Each pair is a translation key and its English text, as in TABS. The Record type demands an
 * entry for any tab that is added.
 */
const EMPTY: Record<JournalTab, { title: [string, string]; text: [string, string] }> = {
  active: {
    title: ["quest.emptyActiveTitle", "A little room for curiosity"],
    text: [
      "quest.emptyActiveText",
      "Your accepted stories will be kept here. Read a lead when you feel like exploring one.",
    ],
  },
  leads: {
    title: ["quest.emptyLeadsTitle", "More to discover"],
    text: [
      "quest.emptyLeadsText",
      "Known invitations appear here as you find them. You can explore, build and make your own way in the meantime.",
    ],
  },
  completed: {
    title: ["quest.emptyCompletedTitle", "A place for your stories"],
    text: [
      "quest.emptyCompletedText",
      "Your conclusions and personal choices will be kept here when a story is finished.",
    ],
  },
};

const NARROW = "(max-width: 640px)";

/**
 * Whatever is neither an offer nor completed counts as active, so a status added later lands there
 * too.
 */
export function journalTabOf({ status }: Pick<JournalEntry, "status">): JournalTab {
  if (status === "offer") return "leads";
  return status === "completed" ? "completed" : "active";
}

/** The followed story comes first. */
export function journalEntriesForTab(entries: readonly JournalEntry[], tab: JournalTab): JournalEntry[] {
  // The filter makes a new array, so the sort below leaves the caller's entries in their order.
  const rows = entries.filter((entry) => journalTabOf(entry) === tab);
  // Sorting is stable: of A, B and C with only C tracked the result is C, A, B.
  return rows.sort((a, b) => Number(b.tracked) - Number(a.tracked));
}

/** All stories: to read, to follow, to set aside and to keep. Reading never accepts one. */
export function QuestJournal(props: QuestJournalProps) {
  const {
    entries: stories,
    initialQuestId,
    loading = false,
    pending = false,
    offline = false,
    error,
    onClose,
  } = props;
  const { t, locale } = useI18n();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a dictionary that has arrived brings a new `t`
  const entries = useMemo(() => stories.map((entry) => entryIn(locale, entry)), [stories, locale, t]);
  const panel = useRef<HTMLElement>(null);
  const row = useRef<HTMLButtonElement>(null);
  const heading = useRef<HTMLHeadingElement>(null);
  const title = useRef<HTMLHeadingElement>(null);
  // Worked out on the first render only. Later the tab changes through openTab or by following the
  // selected story.
  const [tab, setTab] = useState(() => firstTab(entries, initialQuestId));
  const rows = journalEntriesForTab(entries, tab);
  const [selectedId, setSelectedId] = useState(initialQuestId ?? rows[0]?.id);
  const [detailOpen, setDetailOpen] = useState(Boolean(initialQuestId));
  // An id that is not among the entries, perhaps because they are still loading, falls back to the
  // first row of the tab. The wanted story takes over once it is there, as selectedId is kept.
  const selected = entries.find(({ id }) => id === selectedId) ?? rows[0];

  // A lead that was accepted, or a story that is over, is found under another tab.
  const selectedTab = selected && journalTabOf(selected);
  // Runs when the selected story's tab changes, not at each render. Accepting a lead turns
  // selectedTab from leads to active, and the list follows with the story still selected. On an
  // empty tab nothing is selected, so the tab just opened stays.
  useEffect(() => {
    if (selectedTab) setTab(selectedTab);
  }, [selectedTab]);

  const news = useNews(selected, t);
  const backToList = () => {
    setDetailOpen(false);
    // Waits a frame so that the list is rendered without the open detail before it takes the
    // focus. An empty tab has no row, and then the heading is focused, which its tabIndex of -1
    // allows.
    requestAnimationFrame(() => (row.current ?? heading.current)?.focus());
  };
  // Given to the focus trap as its way to close. On a narrow screen with a story open it first
  // goes back to the list, and a second call closes the journal. The close button in the header
  // calls onClose directly.
  const close = () => (detailOpen && matchMedia(NARROW).matches ? backToList() : onClose());
  useModalFocusTrap(panel, true, close, { autoFocusSelector: "[data-journal-close]" });
  // The stories may come in after the journal has opened. Then it shows those under way, unless one reads already.
  const isUntouched = useRef(loading && !initialQuestId);
  // Picking a story counts as touching the journal, so records that arrive later do not switch the
  // tab. The title gets the focus a frame later, after the detail has been rendered as open.
  const choose = (id: string) => {
    isUntouched.current = false;
    setSelectedId(id);
    setDetailOpen(true);
    requestAnimationFrame(() => title.current?.focus());
  };
  // Selects the first story of the new tab but leaves the detail closed. The selection has to move
  // along with the tab: one left under the old tab would keep its detail beside a list it is not
  // in.
  const openTab = (next: JournalTab) => {
    isUntouched.current = false;
    setTab(next);
    // The rows of this render still belong to the old tab, so those of the next one are worked out
    // here. An empty tab gives undefined.
    setSelectedId(journalEntriesForTab(entries, next)[0]?.id);
    setDetailOpen(false);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the stories are there
  useEffect(() => {
    // Acts once at most: openTab clears isUntouched, so a later round of loading leaves the reader
    // where they are. If the records were there from the start, isUntouched was false already.
    if (!loading && isUntouched.current) openTab(firstTab(entries));
  }, [loading]);
  // Each JournalTab has its entry in TABS, so the empty pair only satisfies the type of find.
  const [headingKey, headingText] = TABS.find(({ id }) => id === tab)?.heading ?? ["", ""];
  return (
    <div className="quest-journal-backdrop">
      <section
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-labelledby="quest-journal-title"
        aria-busy={loading || pending || undefined}
        className={detailOpen ? "quest-journal quest-journal-detail-open" : "quest-journal"}
        onKeyDown={(event) => event.stopPropagation()}
      >
        <header className="dialog-head">
          <BookIcon />
          <div>
            <h2 id="quest-journal-title">{t("quest.journalTitle", {}, "Quest Journal")}</h2>
            <small>{t("quest.journalSubtitle", {}, "Follow your curiosity.")}</small>
          </div>
          <HudButton
            icon="close"
            look="quiet"
            data-journal-close=""
            aria-label={t("quest.closeJournal", {}, "Close Quest Journal")}
            onPress={onClose}
          />
        </header>
        <nav className="quest-tabs" aria-label={t("quest.sections", {}, "Journal sections")}>
          {TABS.map(({ id, key, label }) => (
            <HudButton key={id} look="quiet" pressed={id === tab} onPress={() => openTab(id)}>
              {t(key, {}, label)}
            </HudButton>
          ))}
        </nav>
        {error && (
          <p role="alert" className="status-line status-line--bad">
            {told(locale, error)}
          </p>
        )}
        {offline && !error && (
          <p role="status" className="status-line">
            {t(
              "quest.offlineNotice",
              {},
              "Connection lost. Showing last confirmed progress; reconnect to change your stories.",
            )}
          </p>
        )}
        <div className="quest-columns">
          <section aria-label={listName(t, tab)} className="quest-list">
            <h3 ref={heading} tabIndex={-1}>
              {t(headingKey, {}, headingText)}
            </h3>
            <ul>
              {rows.map((entry) => (
                <li key={entry.id}>
                  <button
                    ref={entry === selected ? row : undefined}
                    type="button"
                    data-hud-activation=""
                    aria-current={entry === selected || undefined}
                    onClick={() => choose(entry.id)}
                  >
                    {entry.status === "completed" ? (
                      <GameIcon name="check" />
                    ) : entry.tracked ? (
                      <GameIcon name="compass" />
                    ) : (
                      <BookIcon />
                    )}
                    <span>
                      <small>{entry.family}</small>
                      <b>{questTitle(t, entry.id, entry.title)}</b>
                      <span>{lineOf(entry, t)}</span>
                      <small className="quest-status">{questStatusLabel(t, entry)}</small>
                    </span>
                    <GameIcon name="next" />
                  </button>
                </li>
              ))}
            </ul>
            {loading && entries.length === 0 ? (
              <p role="status">{t("common.loading", {}, "Loading…")}</p>
            ) : (
              rows.length === 0 && <EmptyTab tab={tab} readLeads={() => openTab("leads")} />
            )}
            {props.moreAvailable && (
              <HudButton disabled={loading || offline} onPress={props.onLoadMore}>
                {t("quest.readMore", {}, "Read more saved stories")}
              </HudButton>
            )}
            <p className="quest-note">
              {t(
                "quest.optionalNote",
                {},
                "Every story is optional. Ordinary exploration, building and rewards remain yours.",
              )}
            </p>
          </section>
          <StoryDetail {...props} entries={entries} entry={selected} titleRef={title} back={backToList} />
        </div>
        <span role="status" className="visually-hidden">
          {news}
        </span>
        <footer className="dialog-actions">
          <span>{t("quest.footerHint", {}, "Close the journal whenever you want to wander.")}</span>
          {props.previousFocusLabel && props.onRestorePreviousFocus && (
            <HudButton onPress={props.onRestorePreviousFocus}>{props.previousFocusLabel}</HudButton>
          )}
          {props.onShortcutChange && (
            <ShortcutButton letter={props.shortcut ?? "j"} change={props.onShortcutChange} />
          )}
        </footer>
      </section>
    </div>
  );
}

/** Tells by ear when the story on show has moved on. */
function useNews(entry: JournalEntry | undefined, t: Translate): string {
  const [news, setNews] = useState("");
  // Holds the story and line seen last. It is a ref because updating it must not cause a render.
  const told = useRef({ id: entry?.id, line: "" });
  const line = entry
    ? `${questTitle(t, entry.id, entry.title)}. ${questStatusLabel(t, entry)}. ${entry.nextStep}`
    : "";
  const id = entry?.id;
  useEffect(() => {
    const before = told.current;
    // Stored whether or not anything is announced, so the next comparison is with the newest line.
    told.current = { id, line };
    // Speaks only if the same story had a line before and that line is now another. Choosing a
    // different story changes the id and stays silent, and so does the first run, where the stored
    // line is empty.
    if (before.id === id && before.line && before.line !== line) setNews(line);
  }, [id, line]);
  return news;
}

/**
 * Names the list for screen readers; the visible heading comes from TABS instead.
 */
function listName(t: Translate, tab: JournalTab): string {
  if (tab === "active") return t("quest.listActive", {}, "active quests");
  return tab === "leads"
    ? t("quest.listLeads", {}, "leads quests")
    : t("quest.listCompleted", {}, "completed quests");
}

/**
 * A known initial story decides. Otherwise it is active if there is an active story, and leads if
 * not, even when all stories are completed.
 */
function firstTab(entries: readonly JournalEntry[], initialId?: string | null): JournalTab {
  const initial = entries.find(({ id }) => id === initialId);
  if (initial) return journalTabOf(initial);
  return entries.some((entry) => journalTabOf(entry) === "active") ? "active" : "leads";
}

/**
 * The second line of a row: what a lead is about, where a finished story took place, or what to do
 * next in one under way. The region's label serves as both the name to look up and the fallback.
 */
function lineOf({ status, summary, regionLabel, nextStep }: JournalEntry, t: Translate): string {
  if (status === "offer") return summary;
  return status === "completed" ? regionName(t, regionLabel, regionLabel) : nextStep;
}

/**
 * The way to the leads is offered on the active tab alone.
 */
function EmptyTab({ tab, readLeads }: { tab: JournalTab; readLeads(): void }) {
  const { t } = useI18n();
  const [[titleKey, title], [textKey, text]] = [EMPTY[tab].title, EMPTY[tab].text];
  return (
    <div className="quest-empty">
      <BookIcon />
      <b>{t(titleKey, {}, title)}</b>
      <p>{t(textKey, {}, text)}</p>
      {tab === "active" && (
        <HudButton onPress={readLeads}>{t("quest.readLeads", {}, "Read your known leads")}</HudButton>
      )}
    </div>
  );
}
