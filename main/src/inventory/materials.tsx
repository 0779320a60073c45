/*
 * Adds up materials from the inventory and the house cabinet, compares counts with what a building
 * requires, and puts costs and parts into words, icons and chips.
 */
import { CHART_HOUSE_COMPONENTS } from "@brindova/content/game/hearts-charts";
import { LOOKOUT_PARTS } from "@brindova/content/home-projects/sites";
import type { GameState } from "@brindova/protocol/gameState";
import { amountOf, type I18nContext, useI18n } from "../i18n";
import { nameOfItem } from "../i18n/item-names";
import { GameIcon } from "../ui/GameIcon";
import { ItemChip } from "../ui/ItemChip";

/** Counting and naming what buildings take. */

export function meetsRequirements(
  counts: Readonly<Record<string, number | undefined>>,
  requirements: Readonly<Record<string, number>> = CHART_HOUSE_COMPONENTS,
): boolean {
  // An item missing from the counts is taken as 0, and an empty set of requirements is met.
  return Object.entries(requirements).every(([itemId, need]) => (counts[itemId] ?? 0) >= need);
}

/** What the player carries and has in the house, together. Without a house its cabinet is closed. */
export function materialTotals({ you }: Pick<GameState, "you">) {
  // Only an explicit false closes the cabinet; when homeBuilt is undefined its slots still count.
  const shelves = you.homeBuilt === false ? [] : (you.houseStorage?.slots ?? []);
  const stored = (itemId: string) =>
    shelves.reduce((sum, slot) => sum + (slot?.itemId === itemId ? Math.max(0, slot.qty) : 0), 0);
  // Carrying 2 with 3 and 4 in two slots gives 9. Empty slots and negative quantities add nothing,
  // and a missing stone count is 0.
  return {
    Vurozore: you.inventory.Vurozore + stored("VUROZORE"),
    Shorestone: (you.stone ?? 0) + stored("SHORESTONE"),
    Vudadorov: you.inventory.Vudadorov + stored("VUDADOROV"),
  };
}

export function costText({ t, locale }: I18nContext, cost: Readonly<Record<string, number>>): string {
  return Object.entries(cost)
    .map(([itemId, amount]) => amountOf(locale, amount, nameOfItem(t, itemId)))
    .join(" + ");
}

export function ResourceKindIcon({ kind }: { kind: string }) {
  // A stamp borrows the compass icon; other kinds are used as the icon's name unchanged.
  return <GameIcon name={kind === "stamp" ? "compass" : kind} />;
}

export function LookoutPartsList() {
  const { t } = useI18n();
  return (
    <ul className="lookout-parts" aria-label={t("hall.lookoutWalkParts", {}, "Required Lookout parts")}>
      {Object.entries(LOOKOUT_PARTS).map(([itemId, count]) => (
        <li key={itemId}>
          <ItemChip itemId={itemId} name={nameOfItem(t, itemId)} count={count} />
        </li>
      ))}
    </ul>
  );
}
