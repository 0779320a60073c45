/*
 * Counts the parts a player has and shows them against what is needed. componentStock reads fitted
 * parts alone; stockFor builds on it and looks into the bag and the storage for what is not among
 * them. Either result can be given to ComponentStockLine, which treats a missing kind as none.
 */
import { CHART_HOUSE_COMPONENTS } from "@brindova/content/game/hearts-charts";
import type { GameState } from "@brindova/protocol/gameState";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { amountOf, useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { ItemArt } from "../../ui/ItemArt";
import "./parts.css";

type Counts = Readonly<Record<string, number | undefined>>;

/** How many fitted parts of each kind the player has. */
export function componentStock({ chartHouse, pavilionComponents = [] }: GameState["you"]): Counts {
  // This stock replaces the pavilion list; the two are not added up.
  if (chartHouse?.stock) return chartHouse.stock;
  const counts: Record<string, number> = {};
  // One entry is one part, so two entries of the same item count as 2.
  for (const { item } of pavilionComponents) counts[item] = (counts[item] ?? 0) + 1;
  return counts;
}

/** The same of all that is needed, also of what is no such part. */
export function stockFor(you: GameState["you"], needs: Readonly<Record<string, number>>): Counts {
  const { bag, houseStorage, homeBuilt } = you;
  const parts = componentStock(you);
  // House storage counts only once the home is built.
  const held = (itemId: string) =>
    countBagItem(bag, itemId) + (homeBuilt ? countBagItem(houseStorage, itemId) : 0);
  // A fitted count of 0 stays 0, since only a missing kind falls back to the bag.
  return Object.fromEntries(Object.keys(needs).map((itemId) => [itemId, parts[itemId] ?? held(itemId)]));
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
        // Having 2 of 3 reads "2/3" and is marked as a loss.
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
