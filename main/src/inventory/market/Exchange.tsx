/*
 * Renders trade with the trader as two sides, a store to buy from and a list of the player's
 * stacks to sell. The parent decides which item ids and stacks appear, in what order, and where
 * purchases go. Prices of store goods are looked up here, while stacks arrive with their unit
 * price already worked out. No state is held here: a button only calls a market handler with a
 * quantity and either an item id or a place, and the pending flag comes from the goods context.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { npcBuyPrice } from "@brindova/content/stats/trader";
import { wornPieceRefusal } from "@brindova/rules/play/trade/pieces";
import { amountOf, useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { KeptRoom } from "../../ui/KeptRoom";
import { type Destination, useGoods } from "../goods";
import { GoodsRow } from "./GoodsRow";
import type { MarketTabProps } from "./MarketTab";
import { Sides } from "./Sides";
import { locationName, type SellableStack } from "./sellable";

interface ExchangeProps extends MarketTabProps {
  /** Names the order of the goods. */
  search: string;
  /**
   * Item ids in the order of display. Store casts them to ItemId and destructures the catalog
   * entry, so an id that the catalog lacks would throw while rendering.
   */
  goods: readonly string[];
  stacks: readonly SellableStack[];
  destination: Destination;
}

/**
 * Serves both as the size of the larger purchase and as the stack size an item must reach before
 * that purchase is offered.
 */
const MANY = 5;

/** Buying from the trader and selling to him, at fixed prices. */
export function Exchange(props: ExchangeProps) {
  const { t } = useI18n();
  return (
    <Sides
      sides={[
        {
          title: t("market.buyGoods", {}, "Buy Goods & Gear"),
          label: t("market.store", {}, "Coastal Exchange store"),
          content: <Store {...props} />,
        },
        {
          title: `${t("market.sellItems", {}, "Sell Items")} (+${props.stats.barterBonusPct}% ${t("pack.attribute.per", {}, "PER")})`,
          label: t("market.sellFor", {}, "Sell items for Crowns"),
          content: <Purchase {...props} />,
        },
      ]}
    />
  );
}

function Store({ search, goods, destination, stats, onMarketBuyNpc }: ExchangeProps) {
  const { t, locale } = useI18n();
  const { pending, knowledge } = useGoods();
  if (goods.length === 0) return <p>{t("market.noGoods", {}, "No matching goods in stock.")}</p>;
  // A new search id as key remounts the list, so nothing KeptList holds from the former order
  // carries over.
  return (
    <KeptList key={search}>
      {goods.map((itemId) => {
        const { summary, weight, maxStack } = ITEM_CATALOG[itemId as ItemId];
        const price = npcBuyPrice(itemId as ItemId);
        // Coins must cover the whole quantity, not one unit: at a price of 12, the button for 5
        // stays off below 60 coins.
        const buy = (qty: number) => (
          <HudButton
            pending={pending}
            disabled={stats.coins < price * qty}
            onPress={() => onMarketBuyNpc(itemId, qty, destination)}
          >
            {t("market.buy", { count: qty }, "Buy {{count}}")}
          </HudButton>
        );
        const actions = (
          <>
            {buy(1)}
            {maxStack >= MANY && buy(MANY)}
          </>
        );
        return (
          <GoodsRow key={itemId} itemId={itemId} knowledge={knowledge} actions={actions}>
            <small className="price">
              {amountOf(locale, price, t("vitals.crowns", {}, "Crowns"))} ·{" "}
              {t("pack.itemWeight", { weight }, "Wt {{weight}}")}
            </small>
            <small>{told(locale, summary)}</small>
          </GoodsRow>
        );
      })}
    </KeptList>
  );
}

/** What the trader takes of the player. */
function Purchase({ stacks, gemSettings = [], onMarketSellNpc }: ExchangeProps) {
  // Having a house only picks the wording of the empty message here. Whether cabinet stacks are in
  // the list was settled by MarketTab before.
  const { pending, hasBuiltHouse } = useGoods();
  const { t, locale } = useI18n();
  return (
    <>
      <KeptList>
        {stacks.map(({ id, place, location, itemId, qty, price }) => {
          // A crafted piece is sold as it is, but no stone with its lantern.
          const worn = wornPieceRefusal({ gemSettings, configuredCrafts: [] }, place);
          // The second button is for two units or more, since for a single one both would send the
          // same quantity. The price is per unit, so 3 units at 4 read as +12.
          const actions = (
            <>
              <HudButton pending={pending} disabled={Boolean(worn)} onPress={() => onMarketSellNpc(place, 1)}>
                {t("market.sellOne", { price }, "Sell 1 (+{{price}})")}
              </HudButton>
              <KeptRoom shown={qty > 1}>
                <HudButton pending={pending} onPress={() => onMarketSellNpc(place, qty)}>
                  {t("market.sellAll", { price: price * qty }, "All (+{{price}})")}
                </HudButton>
              </KeptRoom>
            </>
          );
          // The item id is part of the key, so a stack id that comes to stand for another item
          // gets a fresh row.
          return (
            <GoodsRow key={`${id} ${itemId}`} itemId={itemId} qty={qty} actions={actions}>
              <small>
                {locationName(t, location)} · {t("market.each", { price }, "+{{price}} Crowns each")}
              </small>
              {worn && <small className="loss">{told(locale, worn.error)}</small>}
            </GoodsRow>
          );
        })}
      </KeptList>
      {stacks.length === 0 && (
        <p>
          {hasBuiltHouse
            ? t("market.nothingAtHome", {}, "No items in your Pack or House Cabinet to sell right now.")
            : t("market.nothingToSell", {}, "No items in your Pack to sell right now.")}
        </p>
      )}
    </>
  );
}
