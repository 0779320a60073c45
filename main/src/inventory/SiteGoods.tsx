/*
 * Shows how much of each material a building has against what it requires. The numbers come from
 * goodsOf, and each material becomes a Wanted chip, which turns into a search button while
 * something is short. The search itself belongs to the caller, through find; the current target is
 * read from the shared resource search.
 */
import { useI18n } from "../i18n";
import { nameOfItem } from "../i18n/item-names";
import { useResourceSearch } from "../maps/resource-search/focus";
import { goodsOf, type SiteNeeds } from "../scene/buildings/siteNeeds";
import { ItemChip } from "../ui/ItemChip";
import "./site-goods.css";

interface FindableGoodsProps extends SiteNeeds {
  /** Shows the nearest. */
  find(itemId: string): void;
}

/** What a building takes, in pictures. */
export function SiteGoods({ find, ...goods }: FindableGoodsProps) {
  const { t } = useI18n();
  // Wood and stone are shown even when nothing of them is required; glass appears only when its
  // requirement is above zero.
  const { wood, reqWood, stone, reqStone, glass, reqGlass } = goodsOf(goods);
  return (
    <p className="tags">
      {/* Under that name it comes into the bag. */}
      <Wanted
        itemId="VUROZORE"
        name={`${t("hud.wood", {}, "Wood")} (${nameOfItem(t, "VUROZORE")})`}
        count={wood}
        need={reqWood}
        find={find}
      />
      <Wanted
        itemId="SHORESTONE"
        name={t("hud.stone", {}, "Stone")}
        count={stone}
        need={reqStone}
        find={find}
      />
      {reqGlass > 0 && (
        <Wanted
          itemId="VUDADOROV"
          name={t("hud.glass", {}, "Glass")}
          count={glass}
          need={reqGlass}
          find={find}
        />
      )}
    </p>
  );
}

interface WantedProps extends Pick<FindableGoodsProps, "find"> {
  itemId: string;
  name: string;
  count: number;
  need: number;
}

function Wanted({ find, ...goods }: WantedProps) {
  const { t } = useI18n();
  const { focusId } = useResourceSearch();
  const { itemId, count, need } = goods;
  // Enough means no button: 5 of 5 is a plain chip, 3 of 5 can be pressed. A need of 0 is met by a
  // count of 0. The search focus carries the prefix "item:", while find takes the bare id.
  if (count >= need) return <ItemChip compact {...goods} />;
  return (
    <button
      type="button"
      data-hud-activation=""
      className={focusId === `item:${itemId}` ? "site-find is-sought" : "site-find"}
      title={t("hud.findNearest", {}, "Find the nearest")}
      onClick={() => find(itemId)}
    >
      <ItemChip compact {...goods} />
    </button>
  );
}
