import { useEffect } from "react";
import { useI18n } from "../i18n";
import { nameOfItem } from "../i18n/item-names";
import {
  readStoredResourceFocus,
  requestResourceFocus,
  useResourceSearch,
} from "../maps/resource-search/focus";
import { ItemChip } from "../ui/ItemChip";
import { goodsOf, type SiteNeeds } from "./siteNeeds";
import "./site-goods.css";

interface FindableGoodsProps extends SiteNeeds {
  /** Leads there, beyond what the map shows; to nothing once there is enough. */
  leadTo?(itemId: string | null): void;
}

/** What a building takes, in pictures. */
export function SiteGoods({ leadTo, ...goods }: FindableGoodsProps) {
  const { t } = useI18n();
  const { wood, reqWood, stone, reqStone, glass, reqGlass } = goodsOf(goods);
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
      {reqGlass > 0 && (
        <Wanted
          itemId="VUDADOROV"
          name={t("hud.glass", {}, "Glass")}
          count={glass}
          need={reqGlass}
          leadTo={leadTo}
        />
      )}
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
