/*
 * Lists the player's craft work page by page, with a switch for showing their name on it.
 * `useHistory` fetches the first page on mount and owns the page, the error and the busy flag. The
 * dialog draws from these and calls `showName` or `loadEarlier`, which share one helper that asks
 * the server and then replaces the page. `WorkList` only turns the rows it is given into pictures
 * and text.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { PAINT_FINISHES } from "@brindova/content/crafting/joinery";
import type { CraftHistoryPage } from "@brindova/protocol/rest/credits";
import { type RefObject, useEffect, useId, useRef, useState } from "react";
import { useI18n, withPlainDigits } from "../i18n";
import * as craftCreditsClient from "../network/craftCreditsClient";
import { messageOf } from "../network/messageOf";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";
import { ItemArt } from "../ui/ItemArt";
import { StatusLine } from "../ui/StatusLine";
import { useCreditRoleLabels } from "./roles";
import "./credits.css";

interface CraftHistoryProps {
  /** Of the screen whose place the history takes, with the keys that it holds. */
  shelf: RefObject<HTMLElement | null>;
  /**
   * Leads to the inventory, while `onClose` leads out to the coast.
   */
  back(): void;
  onClose(): void;
}

/** What the player has prepared and fitted, and whether their name stands on it. */
export function CraftHistory({ shelf, back, onClose }: CraftHistoryProps) {
  const { t } = useI18n();
  const titleId = useId();
  const { page, error, busy, showName, loadEarlier } = useHistory();
  const head = useRef<HTMLElement>(null);
  // The first button in the header is the one that leads back. It gets the focus once, on mount,
  // so that the keyboard starts inside the dialog, and `preventScroll` keeps the view from
  // jumping.
  useEffect(() => head.current?.querySelector("button")?.focus({ preventScroll: true }), []);
  return (
    <section
      ref={shelf}
      role="dialog"
      aria-modal
      aria-labelledby={titleId}
      className="inventory-screen craft-history"
    >
      <header ref={head} className="inv-top">
        <HudButton
          icon="back"
          aria-label={t("project.backInventory", {}, "Back to inventory")}
          onPress={back}
        />
        <div className="inv-title">
          <h2 id={titleId}>{t("project.history", {}, "Craft history")}</h2>
        </div>
        <HudButton
          icon="close"
          look="quiet"
          aria-label={t("project.backCoast", {}, "Back to coast")}
          onPress={onClose}
        />
      </header>
      <div className="inv-body credits">
        {page && (
          <HudButton
            icon={page.showCredits ? "check" : "key"}
            pressed={page.showCredits}
            disabled={busy}
            onPress={() => showName(!page.showCredits)}
          >
            {page.showCredits
              ? t("project.creditOn", {}, "My name is shown on finished work")
              : t("project.creditOff", {}, "Show my name on finished work")}
          </HudButton>
        )}
        {error && <StatusLine tone="bad">{error}</StatusLine>}
        {!page && !error && (
          <StatusLine>{t("project.historyLoading", {}, "Opening craft history…")}</StatusLine>
        )}
        {page && <WorkList work={page.work} />}
        {page?.before && (
          <HudButton disabled={busy} onPress={loadEarlier}>
            {t("project.earlierWork", {}, "Earlier work")}
          </HudButton>
        )}
      </div>
    </section>
  );
}

function WorkList({ work }: Pick<CraftHistoryPage, "work">) {
  const { t, locale } = useI18n();
  const labels = useCreditRoleLabels();
  if (work.length === 0) {
    return <p>{t("project.historyEmpty", {}, "Parts you prepare and projects you fit will appear here.")}</p>;
  }
  // One formatter serves all rows, because creating one is much dearer than using it.
  const day = new Intl.DateTimeFormat(withPlainDigits(locale), { dateStyle: "medium" });
  return (
    <ul className="credit-list">
      {work.map(({ key, occurredAt, blueprint, itemId, finish, roles }) => {
        // The roles come first, then the finish if there is one: `maker` and `installer` without a
        // finish read "Prepared · Fitted" in English.
        const did = roles.map((role) => labels[role]);
        return (
          <li key={key}>
            {itemId ? <ItemArt itemId={itemId} size={36} /> : <GameIcon name="build" />}
            <span>
              <b>{BUILDING_HIERARCHY[blueprint].name}</b>
              <small>{[...did, ...(finish ? [PAINT_FINISHES[finish].label] : [])].join(" · ")}</small>
            </span>
            <time dateTime={new Date(occurredAt).toISOString()}>{day.format(occurredAt)}</time>
          </li>
        );
      })}
    </ul>
  );
}

/**
 * While `page` is null and `error` is empty, the first fetch is still running; the dialog shows
 * its loading line for just that state.
 */
function useHistory() {
  const [page, setPage] = useState<CraftHistoryPage | null>(null);
  const [error, setError] = useState("");
  const [busy, setBusy] = useState(false);
  useEffect(() => {
    const leaving = new AbortController();
    // Both outcomes look at the signal, so that neither an answer nor a failure that comes after
    // leaving reaches the state.
    craftCreditsClient.fetchCraftHistory(leaving.signal).then(
      (first) => !leaving.signal.aborted && setPage(first),
      (reason) => !leaving.signal.aborted && setError(messageOf(reason, "Could not open craft history.")),
    );
    return () => leaving.abort();
  }, []);

  /** What is listed stays, whatever becomes of the rest. */
  const change = async (otherwise: string, ask: (known: CraftHistoryPage) => Promise<CraftHistoryPage>) => {
    // There has to be a first page to build on. `ask` gets the page of the render whose button was
    // pressed, and `busy` disables both buttons so that no second change starts from the same
    // page.
    if (!page) return;
    setBusy(true);
    setError("");
    try {
      setPage(await ask(page));
    } catch (reason) {
      setError(messageOf(reason, otherwise));
    }
    setBusy(false);
  };
  return {
    page,
    error,
    busy,
    showName: (wish: boolean) =>
      void change("Could not save your choice.", async (known) => {
        // Only the flag is taken from the answer. The list and its `before` stay, so earlier work
        // that was already loaded is not lost.
        const { showCredits } = await craftCreditsClient.saveCraftPrivacy(wish);
        return { ...known, showCredits };
      }),
    loadEarlier: () =>
      void change("Could not open earlier work.", async (known) => {
        const older = await craftCreditsClient.fetchCraftHistory(undefined, known.before);
        // The older page supplies the new `before`, but its rows go behind the known ones: 20
        // listed and 10 older make 30. Without a `before` in the answer the button for earlier
        // work disappears.
        return { ...older, work: [...known.work, ...older.work] };
      }),
  };
}
