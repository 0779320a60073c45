import { type Translate, useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import type { MaterialJournalEntry } from "../goods";

const MOST_SHOWN = 16;

interface MaterialJournalProps {
  /** The oldest first. */
  entries: readonly MaterialJournalEntry[];
  open: boolean;
  onToggle(): void;
}

export function MaterialJournal({ entries, open, onToggle }: MaterialJournalProps) {
  const nameOf = useItemNames();
  const { t } = useI18n();
  const title = t("pack.journal", {}, "Material Journal");
  return (
    <section aria-label={title}>
      <HudButton look="quiet" expanded={open} onPress={onToggle}>
        {title} ({entries.length}) {open ? "▾" : "▸"}
      </HudButton>
      {open && entries.length === 0 && (
        <p>
          {t(
            "pack.journalEmpty",
            {},
            "Confirmed material grants, spends, refunds, and pending claims appear here.",
          )}
        </p>
      )}
      {open && (
        <ul className="folio">
          {entries
            .slice(-MOST_SHOWN)
            .reverse()
            .map(({ id, resource, delta, reason, entryKind }) => (
              <li key={id}>
                <b>{resource === "Stamp" ? t("pack.stamp", {}, "Discovery Stamp") : nameOf(resource)}</b>
                <span className={delta > 0 ? "gain" : delta < 0 ? "loss" : ""}>
                  {changeText(t, delta, entryKind)}
                </span>
                <small>
                  {reason.replaceAll("_", " ")}
                  {resource === "Stamp" && ` · ${t("pack.stampRecord", {}, "Discovery record")}`}
                </small>
              </li>
            ))}
        </ul>
      )}
    </section>
  );
}

function changeText(t: Translate, delta: number, entryKind?: string): string {
  if (delta === 0) return entryKind === "PENDING_CLAIM_CREATE" ? t("pack.owed", {}, "Pending") : "0";
  return delta > 0 ? `+${delta}` : String(delta);
}
