import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { npcBuyPrice } from "@brindova/content/stats/trader";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { type Destination, useGoods } from "../goods";
import { GoodsRow } from "./GoodsRow";
import type { MarketTabProps } from "./MarketTab";
import type { SellableStack } from "./sellable";

interface ExchangeProps extends MarketTabProps {
  goods: readonly string[];
  stacks: readonly SellableStack[];
  destination: Destination;
}

const MANY = 5;

/** Buying from the trader and selling to him, at fixed prices. */
export function Exchange(props: ExchangeProps) {
  const { goods, stacks, destination, stats } = props;
  const { pending, knowledge, hasBuiltHouse } = useGoods();
  const { t } = useI18n();
  return (
    <>
      <section aria-label="Coastal Exchange store">
        <h3>{t("market.buyGoods", {}, "Buy Goods & Gear")}</h3>
        {goods.length === 0 && <p>No matching goods in stock.</p>}
        <ul>
          {goods.map((itemId) => {
            const { summary, weight, maxStack } = ITEM_CATALOG[itemId as ItemId];
            const price = npcBuyPrice(itemId as ItemId);
            const buy = (qty: number) => (
              <HudButton
                pending={pending}
                disabled={stats.coins < price * qty}
                onPress={() => props.onMarketBuyNpc(itemId, qty, destination)}
              >
                Buy {qty}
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
                <small>{summary}</small>
                <small className="price">
                  {price} Crowns · Wt {weight}
                </small>
              </GoodsRow>
            );
          })}
        </ul>
      </section>
      <section aria-label="Sell items for Crowns">
        <h3>
          {t("market.sellItems", {}, "Sell Items")} (+{stats.barterBonusPct}% PER)
        </h3>
        {stacks.length === 0 && (
          <p>No items in your Pack{hasBuiltHouse && " or House Cabinet"} to sell right now.</p>
        )}
        <ul>
          {stacks.map(({ id, place, location, itemId, qty, price }) => {
            const actions = (
              <>
                <HudButton pending={pending} onPress={() => props.onMarketSellNpc(place, 1)}>
                  Sell 1 (+{price})
                </HudButton>
                {qty > 1 && (
                  <HudButton pending={pending} onPress={() => props.onMarketSellNpc(place, qty)}>
                    All (+{price * qty})
                  </HudButton>
                )}
              </>
            );
            return (
              <GoodsRow key={id} itemId={itemId} qty={qty} actions={actions}>
                <small>
                  {location === "Equipped" ? t("inv.equipped", {}, location) : location} · +{price} Crowns
                  each
                </small>
              </GoodsRow>
            );
          })}
        </ul>
      </section>
    </>
  );
}
