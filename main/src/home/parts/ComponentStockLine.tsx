import { CHART_HOUSE_COMPONENTS } from "@brindova/content/game/hearts-charts";
import type { GameState } from "@brindova/protocol/gameState";
import { amountOf, useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { ItemArt } from "../../ui/ItemArt";
import "./parts.css";

type Counts = Readonly<Record<string, number | undefined>>;

/** How many fitted parts of each kind the player has. */
export function componentStock({ chartHouse, pavilionComponents = [] }: GameState["you"]): Counts {
  if (chartHouse?.stock) return chartHouse.stock;
  const counts: Record<string, number> = {};
  for (const { item } of pavilionComponents) counts[item] = (counts[item] ?? 0) + 1;
  return counts;
}

interface ComponentStockLineProps {
  stock: Counts;
  needs?: Readonly<Record<string, number>>;
}

/** The parts that something is fitted from, beside those in stock. */
export function ComponentStockLine({ stock, needs = CHART_HOUSE_COMPONENTS }: ComponentStockLineProps) {
  const { t, locale } = useI18n();
  return (
    <ul className="component-stock" aria-label={t("build.componentStock", {}, "Fitted components in stock")}>
      {Object.entries(needs).map(([itemId, need]) => {
        const have = stock[itemId] ?? 0;
        return (
          <li key={itemId} className={have < need ? "loss" : undefined}>
            <ItemArt itemId={itemId} size={22} />
            {amountOf(locale, `${have}/${need}`, nameOfItem(t, itemId))}
          </li>
        );
      })}
    </ul>
  );
}
