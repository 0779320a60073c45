import type { GameState } from "@brindova/protocol/gameState";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { lacking, type Material } from "@brindova/rules/play/materials";
import { boundUnits, newStewardship, notOwn, ownedUnits } from "@brindova/rules/play/trade/maker";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { useGame } from "./world";

/** Tells how many of an item the player can give away. What came from other players stays with them. */
export function useOwnGoods(): (itemId: string) => number {
  return ownGoodsOf(useGame().you);
}

export function ownGoodsOf(you: GameState["you"]): (itemId: string) => number {
  const { bag, houseStorage = { slots: [] }, gemSettings = [], configuredCrafts = [] } = you;
  const farmSilo = you.farmSilo ?? { counts: {} };
  if (!bag) return () => 0;
  const stewardship = you.stewardship ?? newStewardship();
  const holder = { bag, houseStorage, farmSilo, gemSettings, configuredCrafts, stewardship };
  return (itemId) => Math.min(atHand(you, itemId), ownedUnits(holder, itemId) - boundUnits(holder, itemId));
}

/** What lies in a cabinet waits there for the next House when the last one is gone. */
const atHand = ({ bag, houseStorage, homeBuilt }: GameState["you"], itemId: string) =>
  countBagItem(bag, itemId) + (homeBuilt ? countBagItem(houseStorage, itemId) : 0);

/** Tells why the player can't give these goods away, in the server's words. */
export function useGivingRefusal(): (goods: readonly Material[]) => string | undefined {
  const { locale } = useI18n();
  const { you } = useGame();
  const own = ownGoodsOf(you);
  return (goods) => {
    const missing = goods.find(({ itemId, qty }) => atHand(you, itemId) < qty);
    if (missing) return told(locale, lacking({ hasHome: you.homeBuilt === true }, missing).error);
    const bought = goods.filter(({ itemId, qty }) => own(itemId) < qty).map(({ itemId }) => itemId);
    return bought.length > 0 ? told(locale, notOwn(new Set(bought)).error) : undefined;
  };
}
