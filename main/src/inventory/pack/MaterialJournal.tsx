import { type Translate, useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { FoldMark } from "../../ui/FoldMark";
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
        {title} ({entries.length}) <FoldMark open={open} />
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
                  {reasonText(t, reason)}
                  {resource === "Stamp" && ` · ${t("pack.stampRecord", {}, "Discovery record")}`}
                </small>
              </li>
            ))}
        </ul>
      )}
    </section>
  );
}

/** Reasons are called after commands. What one did tells the first word of them. */
// biome-ignore format: a kind of work a line
const WORK: Readonly<Record<string, readonly string[]>> = {
  gathering: ["gathering", "forage", "interact", "coastal", "ranged", "predator"],
  building: ["building", "build", "machine", "home", "house", "plot", "regional", "pavilion", "lookout", "wayboard", "structure"],
  crafting: ["craft", "joinery", "gem", "creator", "configured", "scroll", "tool"],
  farm: ["farm", "barn", "cultivation", "silo"],
  market: ["market"],
  order: ["work"],
  claimed: ["pending"],
  dropped: ["drop"],
  pickedUp: ["pickup"],
  used: ["inventory", "storage"],
  story: ["quest", "dragon", "npc", "shore", "chart"],
  cave: ["maze", "breaker"],
  city: ["city"],
};

/** Languages name only the kind of work. */
function reasonText(t: Translate, reason: string): string {
  const english = reason.replaceAll("_", " ");
  const [work] = Object.entries(WORK).find(([, words]) => words.includes(reason.split("_")[0])) ?? [];
  return work ? t(`pack.reason.${work}`, {}, english) : english;
}

function changeText(t: Translate, delta: number, entryKind?: string): string {
  if (delta === 0) return entryKind === "PENDING_CLAIM_CREATE" ? t("pack.owed", {}, "Pending") : "0";
  return delta > 0 ? `+${delta}` : String(delta);
}
