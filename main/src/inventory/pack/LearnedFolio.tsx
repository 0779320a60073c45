import { SCROLL_IDS } from "@brindova/content/items/ids";
import { SCROLL_FAMILY_STYLES, SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { ReactNode } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { FoldMark } from "../../ui/FoldMark";
import { HudButton } from "../../ui/HudButton";

interface LearnedFolioProps {
  knowledge: ScrollKnowledge;
  open: boolean;
  onToggle(): void;
  /** Entries of the same list, before the scrolls. */
  spells?: ReactNode;
}

/** The scrolls that are known for good. */
export function LearnedFolio({ knowledge: { learnedScrollIds }, open, onToggle, spells }: LearnedFolioProps) {
  const { t, locale } = useI18n();
  const title = t("scrolls.learnedFolio", {}, "Learned Folio");
  return (
    <section aria-label={title}>
      <HudButton look="quiet" expanded={open} onPress={onToggle}>
        {title} ({learnedScrollIds.length}/{SCROLL_IDS.length}) <FoldMark open={open} />
      </HudButton>
      {open && (
        <ul className="folio">
          {spells}
          {learnedScrollIds.length === 0 && (
            <li>
              {t("scrolls.noneLearned", {}, "Unroll & study scrolls to record permanent knowledge here.")}
            </li>
          )}
          {learnedScrollIds.map((id) => {
            const { family, effectSummary } = SCROLLS_BY_ID[id];
            const { label, ribbonHex } = SCROLL_FAMILY_STYLES[family];
            return (
              <li key={id} style={{ borderColor: ribbonHex }}>
                <span className="tag" style={{ background: ribbonHex }}>
                  {t(`scrolls.family.${family}`, {}, label)}
                </span>
                {/* Each is called a scroll or a chart first. */}
                <b>{nameOfItem(t, id).replace(/^[^:：]*[:：]\s*/, "")}</b>
                <small>{told(locale, effectSummary)}</small>
              </li>
            );
          })}
        </ul>
      )}
    </section>
  );
}
