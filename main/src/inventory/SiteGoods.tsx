import { type ConstructionSite, resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import { useI18n } from "../i18n";
import { itemName } from "../i18n/content-names";
import { ItemChip } from "../ui/ItemChip";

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
      <ItemChip
        compact
        itemId="VUROZORE"
        name={`Wood (${itemName(t, "VUROZORE", ITEM_CATALOG.VUROZORE.name)})`}
        count={wood}
        need={reqWood}
      />
      <ItemChip compact itemId="SHORESTONE" name="Stone" count={stone} need={reqStone} />
    </p>
  );
}
