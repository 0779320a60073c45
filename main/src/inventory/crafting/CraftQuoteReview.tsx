/*
 * Shows a quote line by line: what is needed, where it is taken from, what is missing and what
 * expertise saved. It only displays the numbers it is given and does not look into the player's
 * stock or at the expiry. QuotedWork places it above the buttons that edit, commit or refresh the
 * quote.
 */
import { CRAFT_EXPERTISE_RANKS } from "@brindova/content/crafting/expertise";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import "./crafting.css";

/** What the server asks for a craft, exactly, and for how long. */
export interface CraftQuote {
  id: string;
  recipeId: string;
  batch: number;
  outputQuantity: number;
  /** In milliseconds since the epoch; without it the quote has expired. */
  expiresAt?: number;
  lines: readonly CraftQuoteLine[];
  /**
   * The rank is an index into CRAFT_EXPERTISE_RANKS; the rate is shown as a percentage, and at 0
   * the line is left out.
   */
  expertise?: { rank: 0 | 1 | 2 | 3; rate: number };
  buyerBound?: boolean;
  /** Nothing when the result finds no room. */
  destination?: string | null;
}

export interface CraftQuoteLine {
  itemId: string;
  needed: number;
  /** Without the savings of expertise. */
  base?: number;
  backpack: number;
  cabinet: number;
  missing: number;
}

interface CraftQuoteReviewProps {
  quote: CraftQuote;
  /** Looks for what is missing. */
  onFindResource?(focusId: string): void;
}

export function CraftQuoteReview({ quote, onFindResource }: CraftQuoteReviewProps) {
  const { t, locale } = useI18n();
  const { expertise, lines, buyerBound, destination } = quote;
  // The warning about space waits until nothing is missing, so that a player who is short of
  // ingredients is told of those first.
  const hasAll = lines.every(({ missing }) => missing === 0);
  return (
    <div className="craft-quote">
      {expertise && expertise.rate > 0 && (
        <StatusLine tone="good">
          {t(
            "craft.expertiseRate",
            { rank: told(locale, CRAFT_EXPERTISE_RANKS[expertise.rank]), rate: expertise.rate },
            "{{rank}} · {{rate}}% before rounding",
          )}
        </StatusLine>
      )}
      <ul aria-label={t("craft.reservedInputs", {}, "Quoted ingredients")}>
        {lines.map((line) => (
          <QuoteLine key={line.itemId} {...line} onFindResource={onFindResource} />
        ))}
      </ul>
      {buyerBound && <p>{t("craft.quoteBound", {}, "The result stays bound to you.")}</p>}
      {!destination && hasAll && (
        <StatusLine tone="warning">
          {t("craft.quoteFull", {}, "Make space for the finished item.")}
        </StatusLine>
      )}
    </div>
  );
}

function QuoteLine(line: CraftQuoteLine & Pick<CraftQuoteReviewProps, "onFindResource">) {
  // Without a base the needed amount stands in for it, so nothing counts as saved. With base 10
  // and needed 8 the line says 2 saved.
  const { itemId, needed, base = needed, backpack, cabinet, missing, onFindResource } = line;
  const { t } = useI18n();
  // Zero amounts become false and are filtered out before joining. Backpack 2, cabinet 3 and
  // missing 1 read "2 Backpack · 3 Cabinet · 1 missing"; with nothing in the cabinet its part and
  // its separator both vanish.
  const sources = [
    backpack > 0 && t("craft.quoteBackpack", { count: backpack }, "{{count}} Backpack"),
    cabinet > 0 && t("craft.quoteCabinet", { count: cabinet }, "{{count}} Cabinet"),
    missing > 0 && t("craft.quoteMissing", { count: missing }, "{{count}} missing"),
  ];
  return (
    <li className={missing > 0 ? "is-short" : undefined}>
      <span>
        {nameOfItem(t, itemId)} ×{needed}
        {base > needed && (
          <small> {t("craft.savedCount", { count: base - needed }, "{{count}} saved")}</small>
        )}
      </span>
      <small>
        {sources.filter(Boolean).join(" · ")}
        {missing > 0 && onFindResource && (
          <HudButton look="quiet" onPress={() => onFindResource(`item:${itemId}`)}>
            {t("build.find", {}, "Find")}
          </HudButton>
        )}
      </small>
    </li>
  );
}
