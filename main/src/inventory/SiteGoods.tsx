import { type ConstructionSite, resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import { useEffect, useState } from "react";
import { useI18n } from "../i18n";
import { itemName } from "../i18n/content-names";
import { useResourceSearch } from "../maps/resource-search/focus";
import { ItemChip } from "../ui/ItemChip";
import "./site-goods.css";

interface SiteGoodsProps {
  carried: Pick<LegacyResourceCounts, "Vurozore" | "Shorestone">;
  /** Of a building that is not staked yet. */
  cost: LegacyResourceCounts;
  /** What was paid into it counts too. */
  site?: ConstructionSite;
}

/** How much of each there is already, carried and built in. */
function goodsOf({ carried, cost, site }: SiteGoodsProps) {
  const { paidWood, reqWood, paidStone, reqStone } = site
    ? resolveConstructionProgress(site)
    : { paidWood: 0, reqWood: cost.Vurozore, paidStone: 0, reqStone: cost.Shorestone };
  const wood = Math.min(reqWood, paidWood + carried.Vurozore);
  const stone = Math.min(reqStone, paidStone + carried.Shorestone);
  return { wood, reqWood, stone, reqStone };
}

export function hasEnough(goods: SiteGoodsProps): boolean {
  const { wood, reqWood, stone, reqStone } = goodsOf(goods);
  return wood >= reqWood && stone >= reqStone;
}

/** What a House takes, in pictures. */
export function SiteGoods(goods: SiteGoodsProps) {
  const { t } = useI18n();
  const { wood, reqWood, stone, reqStone } = goodsOf(goods);
  return (
    <p className="tags">
      {/* Under that name it comes into the bag. */}
      <Wanted
        itemId="VUROZORE"
        name={`Wood (${itemName(t, "VUROZORE", ITEM_CATALOG.VUROZORE.name)})`}
        count={wood}
        need={reqWood}
      />
      <Wanted itemId="SHORESTONE" name="Stone" count={stone} need={reqStone} />
    </p>
  );
}

/** A press leads to the nearest, and then to the next, until there is enough. */
function Wanted(goods: { itemId: string; name: string; count: number; need: number }) {
  const { t } = useI18n();
  const { focusId, findResource } = useResourceSearch();
  const [isLed, setLed] = useState(false);
  const focus = `item:${goods.itemId}`;
  const isShort = goods.count < goods.need;
  const isSought = focusId === focus;
  useEffect(() => {
    if (isShort || !isLed) return;
    setLed(false);
    if (isSought) findResource(null);
  }, [isShort, isLed, isSought, findResource]);
  if (!isShort) return <ItemChip compact {...goods} />;
  return (
    <button
      type="button"
      data-hud-activation=""
      className="site-find"
      title={t("hud.findNearest", {}, "Find the nearest")}
      aria-pressed={isSought}
      onClick={() => {
        setLed(!isSought);
        findResource(isSought ? null : focus);
      }}
    >
      <ItemChip compact {...goods} />
    </button>
  );
}
