import { type ConstructionSite, resolveConstructionProgress } from "@brindova/content/buildings/construction";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import { useEffect } from "react";
import { useI18n } from "../i18n";
import { nameOfItem } from "../i18n/item-names";
import {
  readStoredResourceFocus,
  requestResourceFocus,
  useResourceSearch,
} from "../maps/resource-search/focus";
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

interface FindableGoodsProps extends SiteGoodsProps {
  /** Leads there, beyond what the map shows; to nothing once there is enough. */
  leadTo?(itemId: string | null): void;
}

/** What a House takes, in pictures. */
export function SiteGoods({ leadTo, ...goods }: FindableGoodsProps) {
  const { t } = useI18n();
  const { wood, reqWood, stone, reqStone } = goodsOf(goods);
  return (
    <p className="tags">
      {/* Under that name it comes into the bag. */}
      <Wanted
        itemId="VUROZORE"
        name={`${t("hud.wood", {}, "Wood")} (${nameOfItem(t, "VUROZORE")})`}
        count={wood}
        need={reqWood}
        leadTo={leadTo}
      />
      <Wanted
        itemId="SHORESTONE"
        name={t("hud.stone", {}, "Stone")}
        count={stone}
        need={reqStone}
        leadTo={leadTo}
      />
    </p>
  );
}

interface WantedProps extends Pick<FindableGoodsProps, "leadTo"> {
  itemId: string;
  name: string;
  count: number;
  need: number;
}

/** The search that was begun here. Panels take the place of these goods meanwhile, and it must end all the same. */
let begunHere: { focus: string; stopLeading(): void } | null = null;

export function endSearchBegunHere(): void {
  const search = begunHere;
  begunHere = null;
  if (!search) return;
  if (readStoredResourceFocus() === search.focus) requestResourceFocus(null);
  search.stopLeading();
}

/** A press shows the nearest, also on the map, which goes on with the next until there is enough. */
function Wanted({ leadTo, ...goods }: WantedProps) {
  const { t } = useI18n();
  const { focusId, findResource } = useResourceSearch();
  const { itemId, count, need } = goods;
  const focus = `item:${itemId}`;
  const isShort = count < need;
  const isSought = focusId === focus;
  useEffect(() => {
    if (!isShort && begunHere?.focus === focus) endSearchBegunHere();
  }, [isShort, focus]);
  if (!isShort) return <ItemChip compact {...goods} />;
  return (
    <button
      type="button"
      data-hud-activation=""
      className={isSought ? "site-find is-sought" : "site-find"}
      title={t("hud.findNearest", {}, "Find the nearest")}
      onClick={() => {
        begunHere = { focus, stopLeading: () => leadTo?.(null) };
        findResource(focus);
        leadTo?.(itemId);
      }}
    >
      <ItemChip compact {...goods} />
    </button>
  );
}
