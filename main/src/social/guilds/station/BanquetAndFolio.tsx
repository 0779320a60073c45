/*
 * Draws two panels of a guild station: Banquet, where members dine and add dishes, and Folio,
 * where they study archived scrolls and add their own. Both pick fitting goods from useBagItems,
 * ask useGivingRefusal about them and show its answer below the buttons. What the guild already
 * holds comes from work.data, and presses go out as "station" actions through work.act.
 */
import { itemDefinition } from "@brindova/content/items/catalog";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { hasLearnedScroll } from "@brindova/content/scrolls/knowledge";
import { EMPTY_TABLE } from "@brindova/rules/play/guild-stations";
import { useGivingRefusal } from "../../../harbour/shell/useOwnGoods";
import { useGame } from "../../../harbour/shell/world";
import { useI18n } from "../../../i18n";
import { nameOfItem } from "../../../i18n/item-names";
import { told } from "../../../i18n/told";
import { HudButton } from "../../../ui/HudButton";
import { KeptList } from "../../../ui/KeptList";
import { useBagItems } from "./bagItems";
import type { StationProps } from "./GuildStation";

export function Banquet({ work: { data, busy, act } }: StationProps) {
  const { t, locale } = useI18n();
  const served = data?.banquet;
  // True just for a list that is there and has no entries. While data is missing this is false, so
  // the text about an empty table does not show too early.
  const isEmpty = served?.length === 0;
  // An item counts as a dish if its definition has a staminaRestore other than zero; an item
  // without a definition drops out.
  const dishes = useBagItems().filter(({ itemId }) => itemDefinition(itemId)?.staminaRestore);
  const refusal = useGivingRefusal()(dishes);
  return (
    <>
      <p>
        {isEmpty
          ? told(locale, EMPTY_TABLE)
          : served?.map(({ itemId, quantity }) => `${nameOfItem(t, itemId)} ×${quantity}`).join(" · ")}
      </p>
      <KeptList className="item-actions">
        <li>
          <HudButton
            look="primary"
            disabled={busy || isEmpty}
            onPress={() => act("station", { action: "dine" })}
          >
            {t("guild.dine")}
          </HudButton>
        </li>
        {dishes.map(({ itemId, name, isBought }) => (
          <li key={itemId}>
            <HudButton
              disabled={busy || isBought}
              onPress={() => act("station", { action: "feast", itemId })}
            >
              {`${t("guild.contribute")} ${name}`}
            </HudButton>
          </li>
        ))}
      </KeptList>
      {refusal && <small>{refusal}</small>}
    </>
  );
}

export function Folio({ work: { data, busy, act } }: StationProps) {
  const { t } = useI18n();
  const { characterStats, knowledge } = useGame().you;
  // Without stats the level counts as 1, which keeps scrolls with a higher minLevel locked.
  const level = characterStats?.level ?? 1;
  // Filters and extends in one pass: an empty array drops the item, an object stays with its
  // scrollId added. Charts are left out, so they can't be archived from here.
  const scrolls = useBagItems().flatMap((item) => {
    const scrollId = itemDefinition(item.itemId)?.scrollId;
    return scrollId && SCROLLS_BY_ID[scrollId].family !== "chart" ? { ...item, scrollId } : [];
  });
  const refusal = useGivingRefusal()(scrolls);
  // Serves twice: as the rows to study, and to switch off archiving for a scroll that the guild
  // already has.
  const archived = data?.depot.archivedScrollIds ?? [];
  return (
    <>
      <p>{t("guild.folioHelp")}</p>
      <KeptList className="hud-list guild-list">
        {archived.map((scrollId) => (
          <li key={scrollId}>
            <span>{nameOfItem(t, scrollId)}</span>
            <HudButton
              disabled={
                busy || level < SCROLLS_BY_ID[scrollId].minLevel || hasLearnedScroll(knowledge, scrollId)
              }
              onPress={() => act("station", { action: "study", scrollId })}
            >
              {t("guild.study")}
            </HudButton>
          </li>
        ))}
      </KeptList>
      <KeptList className="item-actions">
        {scrolls.map(({ scrollId, name, isBought }) => (
          <li key={scrollId}>
            <HudButton
              disabled={busy || isBought || archived.includes(scrollId)}
              onPress={() => act("station", { action: "archive", scrollId })}
            >
              {`${t("guild.archive")} ${name}`}
            </HudButton>
          </li>
        ))}
      </KeptList>
      {refusal && <small>{refusal}</small>}
    </>
  );
}
