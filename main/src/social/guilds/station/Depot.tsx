/*
 * Draws the guild's depot, where goods move between the bag and the shared bins one at a time, and
 * from rank 2 on also its work orders. Depot passes work down to WorkOrders, which puts OrderForm
 * above the rows of orders and deliveries. For an order's row, stepFor picks the one action open
 * to this member. Bins come from work.data, orders from work.workOrders, and presses go back
 * through act.
 */
import { ITEM_IDS } from "@brindova/content/items/ids";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type { GuildWorkOrder } from "@brindova/protocol/rest/guilds";
import { useState } from "react";
import { InCabinet } from "../../../harbour/shell/InCabinet";
import { useGivingRefusal } from "../../../harbour/shell/useOwnGoods";
import { useGame } from "../../../harbour/shell/world";
import { amountOf, useI18n } from "../../../i18n";
import { nameOfItem } from "../../../i18n/item-names";
import { PickField } from "../../../ui/choices";
import { HudButton } from "../../../ui/HudButton";
import { KeptList } from "../../../ui/KeptList";
import { NumberDraft } from "../../../ui/NumberDraft";
import { useUntilSeen } from "../../../ui/useUntilSeen";
import { useBagItems } from "./bagItems";
import type { StationProps } from "./GuildStation";

export function Depot({ work, guild }: StationProps) {
  const { t } = useI18n();
  const { data, busy, act } = work;
  const items = useBagItems();
  // One answer for the whole bag, shown once below the deposit buttons; bought items are switched
  // off one by one.
  const refusal = useGivingRefusal()(items);
  return (
    <>
      <p>{t("guild.depotHelp")}</p>
      <h3>{t("guild.deposit")}</h3>
      <KeptList className="item-actions">
        {items.map(({ itemId, name, isBought }) => (
          <li key={itemId}>
            <HudButton
              disabled={busy || isBought}
              onPress={() => act("station", { action: "deposit", itemId, quantity: 1 })}
            >
              {`${name} +1`}
            </HudButton>
          </li>
        ))}
      </KeptList>
      {refusal && <small>{refusal}</small>}
      <InCabinet />
      <h3>{t("guild.bins")}</h3>
      <KeptList className="hud-list guild-list">
        {data?.depot.bins.map(({ itemId, quantity }) => (
          <li key={itemId}>
            <span>{`${nameOfItem(t, itemId)} ×${quantity}`}</span>
            <HudButton
              disabled={busy}
              onPress={() => act("station", { action: "withdraw", itemId, quantity: 1 })}
            >
              {t("guild.takeOne")}
            </HudButton>
          </li>
        ))}
      </KeptList>
      {guild.rank >= 2 && <WorkOrders work={work} guild={guild} />}
    </>
  );
}

/**
 * Orders and finished deliveries share one list. A delivery has a single action, collecting, and
 * sends its own _id as the orderId.
 */
function WorkOrders({ work, guild }: StationProps) {
  const { t } = useI18n();
  const { workOrders, busy, act } = work;
  return (
    <>
      <h3>{t("guild.workOrders")}</h3>
      <p>{t("guild.workOrderHelp")}</p>
      <OrderForm work={work} />
      <KeptList className="hud-list guild-list">
        {workOrders.orders.map((order) => (
          <OrderRow key={order._id} order={order} work={work} guild={guild} />
        ))}
        {workOrders.deliveries.map(({ _id: orderId, itemId, quantity }) => (
          <li key={orderId}>
            <span>{`${nameOfItem(t, itemId)} ×${quantity}`}</span>
            <HudButton disabled={busy} onPress={() => act("work-orders", { action: "collect", orderId })}>
              {t("guild.collectDelivery")}
            </HudButton>
          </li>
        ))}
      </KeptList>
    </>
  );
}

/**
 * The item and the first price both start from this id, so the form opens with a price that fits
 * its item.
 */
const FIRST_ITEM = "FARM_FLOUR";

function OrderForm({ work }: Pick<StationProps, "work">) {
  const { act } = work;
  const { t, locale } = useI18n();
  // The submit handler and the button both go by this value instead of work.busy.
  const busy = useUntilSeen(work.busy);
  const [itemId, setItemId] = useState<string>(FIRST_ITEM);
  const [quantity, setQuantity] = useState(1);
  const [pricePerUnit, setPrice] = useState(fairValuePriceBand(FIRST_ITEM).minPrice);
  // Worked out anew in each render, so the label, the limits and the check below follow the picked
  // item.
  const { minPrice, maxPrice } = fairValuePriceBand(itemId);
  // Both ends count as fair: quantities 1 and 99 pass, 0 and 100 do not. With a band of 4 to 9, a
  // price of 10 fails.
  const isFair = quantity >= 1 && quantity <= 99 && pricePerUnit >= minPrice && pricePerUnit <= maxPrice;
  const post = () => act("work-orders", { action: "post", itemId, quantity, pricePerUnit });
  return (
    <form
      className="guild-form"
      onSubmit={(event) => {
        // Without this the browser would submit the form by itself and load a page.
        event.preventDefault();
        // Repeats the button's own conditions, so a submit that reaches the form in another way
        // sends nothing unfair.
        if (!busy && isFair) post();
      }}
    >
      <PickField
        label={t("guild.requestedItem")}
        options={ITEM_IDS.map((id) => ({ id, label: nameOfItem(t, id) }))}
        picked={itemId}
        pick={(id) => {
          setItemId(id);
          // The price has to move with the item: 4 is fair in a band of 4 to 9, but would block
          // the form after a switch to an item with 20 to 30.
          setPrice(fairValuePriceBand(id).minPrice);
        }}
      />
      <NumberDraft label={t("guild.quantity")} value={quantity} min={1} max={99} onValue={setQuantity} />
      <NumberDraft
        label={`${t("guild.unitPrice")} (${minPrice}–${maxPrice})`}
        value={pricePerUnit}
        min={minPrice}
        max={maxPrice}
        onValue={setPrice}
      />
      <button type="submit" className="hud-button" disabled={busy || !isFair} data-hud-activation="">
        {`${t("guild.post")} · ${amountOf(locale, pricePerUnit * quantity, t("guild.crowns"))}`}
      </button>
    </form>
  );
}

/**
 * Roles that may claim an open order; members and initiates are left out.
 */
const CLAIMANTS = ["guildmaster", "steward", "artisan"];

function OrderRow({ order, work, guild }: StationProps & { order: GuildWorkOrder }) {
  const { t, locale } = useI18n();
  const { you } = useGame();
  // The hook is called here in every render, as React demands; the function it returns may then be
  // used under a condition.
  const refusalOf = useGivingRefusal();
  const { _id: orderId, itemId, quantity, pricePerUnit, status } = order;
  const step = stepFor(order, you.id, guild.role);
  // Once it is claimed, the button gives the goods.
  const isNew = useUntilSeen(false, step?.action);
  // Goods leave the bag at this step alone, so claiming and cancelling are not held up by a
  // refusal.
  const refusal = step?.action === "fulfill" ? refusalOf([{ itemId, qty: quantity }]) : undefined;
  // The price of the whole order: 3 pieces at 12 come to 36.
  const price = amountOf(locale, quantity * pricePerUnit, t("guild.crowns"));
  return (
    <li>
      <span>{`${nameOfItem(t, itemId)} ×${quantity} · ${price} · ${t(`guild.order.${status}`)}`}</span>
      {step && (
        <HudButton
          disabled={work.busy || isNew || refusal !== undefined}
          onPress={() => work.act("work-orders", { action: step.action, orderId })}
        >
          {t(step.label)}
        </HudButton>
      )}
      {refusal && <small>{refusal}</small>}
    </li>
  );
}

/** What a member can do about an order: at most one thing. */
function stepFor(
  order: Pick<GuildWorkOrder, "requesterAccountId" | "claimedByAccountId" | "status">,
  youId: string,
  role: string,
): { action: string; label: string } | undefined {
  // Comes first, so requesters are offered the refund whatever the status, and a steward can't
  // claim an order of their own.
  if (order.requesterAccountId === youId) return { action: "cancel", label: "guild.refund" };
  if (order.status === "open") {
    return CLAIMANTS.includes(role) ? { action: "claim", label: "guild.claim" } : undefined;
  }
  // Past the open state, the claimant can deliver and other members get no button.
  return order.claimedByAccountId === youId ? { action: "fulfill", label: "guild.fulfill" } : undefined;
}
