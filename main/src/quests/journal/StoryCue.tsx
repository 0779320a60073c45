import { useEffect, useMemo, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { ItemChip } from "../../ui/ItemChip";
import { useNewFor } from "../../ui/useNewFor";
import { awaitsChoice, type JournalEntry } from "./entries";
import { entryIn } from "./inLanguage";
import "./story-cue.css";

const NEWS_MS = 12_000;

/** What was told last. After a panel was open the same is shown again, but not read out again. */
let lastTold = "";

interface StoryCueProps {
  /** The story that the player follows. */
  entry: JournalEntry;
  disabled: boolean;
  /** A finger held on the floor walks there: the line is only read, and the Journal has its own button. */
  isInLabyrinth: boolean;
  /** What went wrong with the last press. */
  error: string;
  /** What the step takes. */
  goods?: readonly { itemId: string; count: number; need: number }[];
  observe(): void;
  /** Decisions and endings are read and kept there. */
  openJournal(): void;
}

/** Over the world: the step of a story in one line, and whatever the story lets one do right here. The Journal tells the rest. */
export function StoryCue(props: StoryCueProps) {
  const { entry: story, disabled, isInLabyrinth, error, goods = [], observe, openJournal } = props;
  const { t, locale } = useI18n();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a dictionary that has arrived brings a new `t`
  const entry = useMemo(() => entryIn(locale, story), [story, locale, t]);
  const { id, nextStep, status, observeAvailable } = entry;
  const isReady = status === "ready_to_conclude";
  const isDeciding = awaitsChoice(entry);
  const news = `${id}:${nextStep}`;
  const [known] = useState(lastTold);
  const isNew = useNewFor(news, NEWS_MS) && news !== known;
  useEffect(() => {
    lastTold = news;
  }, [news]);
  const recorded = useRef<string>(undefined);
  const isDoneHere = observeAvailable || isReady || isDeciding;
  const isQuiet = !isNew && !isDoneHere;
  // It has one place from the first word on: a finger may be on its way to it.
  const line = isDoneHere || goods.length > 0 ? "" : "quest-cue--line";
  const look = isDoneHere ? "quest-cue--deed" : `${isQuiet ? "quest-cue--quiet" : ""} ${line}`;
  return (
    <aside
      className={`quest-cue ${look}`}
      data-known={!isNew || undefined}
      aria-label={t("quest.yourNextStep", {}, "Your next step")}
    >
      <p role="status" aria-live={isQuiet || news === known ? "off" : "polite"}>
        {isDoneHere || isInLabyrinth ? (
          <b>{nextStep}</b>
        ) : (
          <HudButton
            look="quiet"
            icon="next"
            title={t("quest.openJournal", {}, "Open Journal")}
            onPress={openJournal}
          >
            {/* On a phone it is cut short. */}
            <span dir="auto">
              {nextStep}
              {id === "lost-strongbox" && (
                <small>{t("quest.accountMeans", {}, "An old record, hidden in a sea-cave")}</small>
              )}
            </span>
          </HudButton>
        )}
      </p>
      {goods.length > 0 && (
        <p className="tags">
          {goods.map((good) => (
            <ItemChip key={good.itemId} compact name={nameOfItem(t, good.itemId)} {...good} />
          ))}
        </p>
      )}
      {error && <p role="alert">{told(locale, error)}</p>}
      {observeAvailable && (
        <HudButton
          icon="reveal"
          look="primary"
          disabled={disabled}
          onPress={() => {
            recorded.current = nextStep;
            observe();
          }}
        >
          {t("quest.recordView", {}, "Record this view")}
        </HudButton>
      )}
      {(isDeciding || isReady) && !isInLabyrinth && (
        <HudButton look="primary" onPress={openJournal}>
          {t("quest.openJournal", {}, "Open Journal")}
        </HudButton>
      )}
      {/* Once it is kept, as of a camera. */}
      {recorded.current !== undefined && recorded.current !== nextStep && (
        <span className="quest-flash" aria-hidden="true" />
      )}
    </aside>
  );
}
