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
  return (
    <section aria-label="Material Journal">
      <HudButton look="quiet" expanded={open} onPress={onToggle}>
        Material Journal ({entries.length}) {open ? "▾" : "▸"}
      </HudButton>
      {open && entries.length === 0 && (
        <p>Confirmed material grants, spends, refunds, and pending claims appear here.</p>
      )}
      {open && (
        <ul className="folio">
          {entries
            .slice(-MOST_SHOWN)
            .reverse()
            .map(({ id, resource, delta, reason, entryKind }) => (
              <li key={id}>
                <b>{resource === "Stamp" ? "Discovery Stamp" : nameOf(resource)}</b>
                <span className={delta > 0 ? "gain" : delta < 0 ? "loss" : ""}>
                  {changeText(delta, entryKind)}
                </span>
                <small>
                  {reason.replaceAll("_", " ")}
                  {resource === "Stamp" && " · Discovery record"}
                </small>
              </li>
            ))}
        </ul>
      )}
    </section>
  );
}

function changeText(delta: number, entryKind?: string): string {
  if (delta === 0) return entryKind === "PENDING_CLAIM_CREATE" ? "Pending" : "0";
  return delta > 0 ? `+${delta}` : String(delta);
}
