/*
 * Counts the listed goods in the player's house storage and names those of which there is at least
 * one.
 */
import { countBagItem } from "@brindova/rules/inventory/counts";
import { amountOf, useI18n } from "../../i18n";
import { Pieces } from "../../ui/Pieces";
import { useGame } from "./world";

interface InCabinetProps {
  /** What to list. By default, the building materials. */
  goods?: readonly { itemId: string; name: string }[];
}

/** What lies at home, for places where only carried goods count. */
export function InCabinet({ goods }: InCabinetProps) {
  const { t, locale } = useI18n();
  const { you } = useGame();
  const materials = [
    { itemId: "VUROZORE", name: t("hud.wood", {}, "Wood") },
    { itemId: "SHORESTONE", name: t("hud.stone", {}, "Stone") },
    { itemId: "VUDADOROV", name: t("hud.glass", {}, "Glass") },
  ];
  // Given goods replace the building materials and are not added to them, so an empty list shows
  // nothing.
  const stored = (goods ?? materials)
    .map(({ itemId, name }) => ({ name, count: countBagItem(you.houseStorage, itemId) }))
    .filter(({ count }) => count > 0);
  // Hides the whole line, since its heading would make no sense without a home or without anything
  // in it.
  if (!you.homeBuilt || stored.length === 0) return null;
  return (
    <small>
      {t("storage.fetchFromCabinet", {}, "In your cabinet:")}{" "}
      <Pieces of={stored.map(({ name, count }) => amountOf(locale, count, name))} />
    </small>
  );
}
