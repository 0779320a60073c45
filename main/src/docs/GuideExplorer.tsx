/*
 * Shows the guide as a search field, stage filters, a topic list and the chapters that fit. A
 * single view object with search text, stage and category steers it all: the features are filtered
 * by it and by the table matches, then grouped into chapters and drawn. Opening a topic replaces
 * the view and, outside the dialog, writes the address. In the other direction, useAddress turns
 * the address into a view at mount and at each hash change, then scrolls to the feature it names.
 */
import { useEffect, useMemo, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { useI18n } from "../i18n";
import { HudButton } from "../ui/HudButton";
import { CATEGORY_IDS, CATEGORY_META, type CategoryId } from "./categories";
import { addressOfChapter, placeOfAddress } from "./guideAddress";
import {
  chaptersOf,
  chapterView,
  type GuideChapter,
  type GuideView,
  isFiltering,
  type StageFilter,
  tablesOf,
  visibleFeatures,
} from "./guideSearch";
import { LazyGuideTables } from "./LazyGuideTables";
import { FEATURE_SNAPSHOT } from "./registry";
import { useTableMatcher } from "./useTableMatcher";
import "./guide.css";

/**
 * The chapter shown before an address has been read, and the one offered when nothing matches. It
 * depends on the order of CATEGORY_IDS, so moving another category to the front changes both.
 */
const START = CATEGORY_IDS[0];

/**
 * Fixed for the life of the module, so the memo and the effect below can leave features out of
 * their dependencies. Chapter has a features of its own that hides this one.
 */
const { features, totals } = FEATURE_SNAPSHOT;

/**
 * The counts cover the whole guide and do not shrink with a search.
 */
const STAGES: readonly (readonly [StageFilter, string])[] = [
  ["all", "All"],
  ["Complete", `Complete (${totals.complete})`],
  ["Partial", `Partial (${totals.partial})`],
  ["Coming", `Coming (${totals.coming})`],
];

/** What is written here stays English when the page around it speaks another language. */
const ENGLISH = { lang: "en", dir: "ltr" } as const;

interface GuideExplorerProps {
  /** Inside the game's own dialog: the address and the page's scrolling stay alone. */
  compact?: boolean;
  /**
   * The close button is drawn only when this is given.
   */
  onClose?(): void;
}

/** The game guide: search it, or read it chapter by chapter. */
export function GuideExplorer({ compact = false, onClose }: GuideExplorerProps) {
  const { t } = useI18n();
  // The first render uses the start chapter whatever the address says, because the address is read
  // in an effect. So the first render in the browser can match a page served ready-made.
  const [view, setView] = useState(() => chapterView(START));
  const outer = useRef<HTMLDivElement>(null);
  const pane = useRef<HTMLDivElement>(null);
  const filtering = isFiltering(view);
  // A search of nothing but spaces counts as empty here: it neither sets the matcher going nor
  // appears in the banner.
  const searched = view.search.trim();
  const matcher = useTableMatcher(searched !== "");
  useAddress(!compact, setView, matcher.pending);
  const shown = useMemo(() => visibleFeatures(features, view, matcher.matches), [view, matcher.matches]);
  const chapters = useMemo(() => chaptersOf(shown), [shown]);
  // While the tables are still being searched, or cannot be, an empty list does not prove that
  // nothing matches. With 0 features and a pending search the banner says only that it is
  // searching; with 3 it shows that count beside the same line. The "No matching topics" box waits
  // until this is true.
  const countIsKnown = !matcher.pending && !matcher.unavailable;

  // The whole view is replaced, not spread as in the search field, so no search text or stage is
  // carried over from the old one.
  const open = (category: CategoryId) => {
    setView(chapterView(category));
    if (!compact) writeAddress(category);
    // Which of the two boxes scrolls is up to the styles. Both are reset, since scrollTo changes
    // nothing on a box that has nothing to scroll.
    pane.current?.scrollTo(0, 0);
    outer.current?.scrollTo(0, 0);
    if (!compact) outer.current?.scrollIntoView();
  };
  /** From the end of one chapter to the beginning of another, for those who read by keys as well. */
  const readOn = (category: CategoryId) => {
    // React would otherwise hold the update back until the handler has ended, and the heading
    // looked up on the next line would not be there yet.
    flushSync(() => open(category));
    // The heading can take focus because of its tabIndex of -1. Without preventScroll the focus
    // could undo the scroll position that open has just set.
    document.getElementById(`heading-${category}`)?.focus({ preventScroll: true });
  };

  return (
    <div ref={outer} className={compact ? "guide-explorer is-compact" : "guide-explorer"}>
      <search className="guide-search" aria-label="Search the Brindova Game Guide">
        {compact ? <strong>Game Guide</strong> : <h1>Brindova Game Guide</h1>}
        <div className="guide-field">
          <input
            type="search"
            value={view.search}
            placeholder="Search the guide"
            aria-label="Search Brindova Game Guide"
            onChange={(event) => setView({ ...view, search: event.target.value })}
          />
          {view.search !== "" && (
            <HudButton look="quiet" onPress={() => setView({ ...view, search: "" })}>
              Clear
            </HudButton>
          )}
        </div>
        <fieldset className="guide-stages" aria-label="Filter by availability">
          {STAGES.map(([stage, label]) => (
            <HudButton
              key={stage}
              className={stage === view.stage ? "is-active" : ""}
              pressed={stage === view.stage}
              onPress={() => setView({ ...view, stage })}
            >
              {label}
            </HudButton>
          ))}
        </fieldset>
        {onClose && (
          <HudButton icon="close" className="guide-close" aria-label="Close Game Guide" onPress={onClose}>
            {t("common.close", {}, "Close")}
          </HudButton>
        )}
      </search>

      <div className="guide-columns">
        <nav className="guide-topics" aria-label="Guide topics">
          {CATEGORY_IDS.map((id, index) => {
            // During a search or filter no topic is marked, since the results may come from
            // several. The undefined below drops aria-current altogether where false would be
            // written out.
            const isOpen = !filtering && id === view.category;
            return (
              <HudButton
                key={id}
                look="quiet"
                className={isOpen ? "is-active" : ""}
                aria-current={isOpen || undefined}
                onPress={() => open(id)}
              >
                <span>{String(index + 1).padStart(2, "0")}</span>
                <strong>{CATEGORY_META[id].shortTitle}</strong>
                <small>{CATEGORY_META[id].badge}</small>
              </HudButton>
            );
          })}
        </nav>

        <div ref={pane} className="guide-pane">
          {filtering && (
            <div className="guide-banner" role="status" {...ENGLISH}>
              {(countIsKnown || shown.length > 0) && (
                <p>
                  Showing <b>{shown.length}</b> matching topic{shown.length === 1 ? "" : "s"}
                  {searched && ` for “${searched}”`}
                </p>
              )}
              {matcher.pending && <p>Searching reference tables…</p>}
              {matcher.unavailable && (
                <p>Reference tables are unavailable. Search covers guide topics only.</p>
              )}
              <HudButton onPress={() => setView(chapterView(view.category))}>
                Back to {CATEGORY_META[view.category].shortTitle}
              </HudButton>
            </div>
          )}
          {countIsKnown && chapters.length === 0 && (
            <div className="guide-nothing">
              <h2>{t("guide.noTopics", {}, "No matching topics found")}</h2>
              <p>
                {t(
                  "guide.trySimpler",
                  {},
                  "Try a simpler word like “House”, “Farm”, “Workbench”, “Market”, or “City”.",
                )}
              </p>
              <HudButton look="primary" onPress={() => open(START)}>
                {t("guide.showStart", {}, "Show Getting Started")}
              </HudButton>
            </div>
          )}
          {chapters.map((chapter) => (
            <Chapter
              key={chapter.id}
              chapter={chapter}
              eagerTables={compact || filtering || view.category !== START}
            />
          ))}
          {!filtering && <Neighbours of={view.category} open={readOn} />}
        </div>
      </div>
    </div>
  );
}

/**
 * The ids set here are targets for other code: readOn focuses the heading by its id, and
 * useAddress scrolls to an article by its slug. The tables are taken from the features that were
 * passed in, so a filtered chapter shows only the tables of what is left.
 */
function Chapter({
  chapter: { id, features },
  eagerTables,
}: {
  chapter: GuideChapter;
  /**
   * False in just one case: the full page, unfiltered, with the start chapter open. There the
   * tables wait until the reader comes near.
   */
  eagerTables: boolean;
}) {
  const { title, subtitle, badge } = CATEGORY_META[id];
  return (
    <section id={`topic-${id}`} className="guide-chapter" aria-labelledby={`heading-${id}`} {...ENGLISH}>
      <header>
        <span className="tag">{badge}</span>
        <h2 id={`heading-${id}`} tabIndex={-1}>
          {title}
        </h2>
        <p>{subtitle}</p>
      </header>
      {features.map((feature) => (
        <article key={feature.id} id={feature.slug} aria-labelledby={`title-${feature.id}`}>
          <h3 id={`title-${feature.id}`}>{feature.title}</h3>
          <span className={`guide-status-badge is-${feature.delivery_stage.toLowerCase()}`}>
            {feature.delivery_stage}
          </span>
          <p className="guide-summary">{feature.summary}</p>
          <p>{feature.player_guide}</p>
        </article>
      ))}
      <LazyGuideTables tableKeys={tablesOf(features)} eager={eagerTables} />
    </section>
  );
}

/** The chapters before and after this one. */
function Neighbours({ of, open }: { of: CategoryId; open(category: CategoryId): void }) {
  // At either end the index falls outside the list and gives undefined: place 0 looks up -1. The
  // first chapter then gets an empty span in place of the button, the last one no next button.
  const place = CATEGORY_IDS.indexOf(of);
  const previous = CATEGORY_IDS[place - 1];
  const next = CATEGORY_IDS[place + 1];
  return (
    <nav className="guide-neighbours" aria-label="Next and previous guide chapters" {...ENGLISH}>
      {previous ? (
        <HudButton onPress={() => open(previous)}>
          <small>Previous Topic</small>
          <strong>← {CATEGORY_META[previous].shortTitle}</strong>
        </HudButton>
      ) : (
        <span />
      )}
      {next && (
        <HudButton onPress={() => open(next)}>
          <small>Next Topic</small>
          <strong>{CATEGORY_META[next].shortTitle} →</strong>
        </HudButton>
      )}
    </nav>
  );
}

/** Opens the chapter or the feature that the address names, at first and whenever it changes. */
function useAddress(follows: boolean, setView: (view: GuideView) => void, isSearching: boolean): void {
  // The slug is wrapped in an object so that naming the same feature twice still makes a new goal.
  // An equal string would leave the state unchanged and scroll nowhere.
  const [goal, setGoal] = useState<{ slug: string } | null>(null);
  useEffect(() => {
    if (!follows) return;
    // An address that names no place leaves the view as it is.
    const read = () => {
      const place = placeOfAddress(location.hash, features);
      if (!place) return;
      setView(place.view);
      if (place.slug) setGoal({ slug: place.slug });
    };
    // The browser sends no hashchange for the address the page was opened with, so that one is
    // read here.
    read();
    window.addEventListener("hashchange", read);
    return () => window.removeEventListener("hashchange", read);
  }, [follows, setView]);

  // One frame later the chapter has been drawn. What the search then finds or takes away above moves it once more.
  useEffect(() => {
    if (!goal) return;
    // While a table search is pending the goal is kept. When the search ends, isSearching changes,
    // this effect runs again and scrolls a second time, and only then is the goal cleared. A goal
    // left standing would pull the reader back at the next search.
    const frame = requestAnimationFrame(() => {
      document.getElementById(goal.slug)?.scrollIntoView();
      if (!isSearching) setGoal(null);
    });
    return () => cancelAnimationFrame(frame);
  }, [goal, isSearching]);
}

/**
 * Replacing the entry adds no step to the back button, and it sends no hashchange, so useAddress
 * does not answer with a view of its own.
 */
function writeAddress(category: CategoryId): void {
  try {
    history.replaceState(history.state, "", addressOfChapter(category));
  } catch {
    // Some frames forbid it; the guide works without.
  }
}
