/*
 * Lets the player pick one of their stacks, draft a quantity and a unit price, and post it to the
 * player market. The outer component holds the choice of stack, the inner one the two drafts. What
 * may be posted is limited by the item's fair price band, by bound units not accounted for in the
 * silo, and by the refusal for worn pieces. The form must stand inside GoodsContext, because the
 * silo counts are read from there.
 */
import type { SlotRef } from "@brindova/content/items/types";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import { wornPieceRefusal } from "@brindova/rules/play/trade/pieces";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { NumberDraft } from "../../ui/NumberDraft";
import { useGoods } from "../goods";
import { listableUnits, locationName, type SellableStack } from "./sellable";

interface ItemListingFormProps {
  /** Those of one's own making have a form of their own, and are listed when they are not worn. */
  pieces: Parameters<typeof wornPieceRefusal>[0];
  stacks: readonly SellableStack[];
  /** By item: what may not be sold on. */
  boundCounts: Readonly<Record<string, number>>;
  pending?: boolean;
  onList(place: SlotRef, qty: number, unitPrice: number): void;
}

export function ItemListingForm(props: ItemListingFormProps) {
  const nameOf = useItemNames();
  const { t } = useI18n();
  const [stack, pick] = usePick(props.stacks);
  // Without a picked stack there is nothing to draft, so the whole form is left out.
  if (!stack) return null;
  const options = props.stacks.map(({ id, itemId, qty, location }) => ({
    id,
    label: `${nameOf(itemId)} ×${qty} (${locationName(t, location)})`,
  }));
  // The stack id as key remounts StackForm on a new choice. Without it, the quantity and price
  // drafted for one item would carry over to another with a different band.
  return (
    <div className="market-form">
      <PickField
        label={t("market.selectItem", {}, "Select Item to List")}
        options={options}
        picked={stack.id}
        pick={pick}
      />
      <StackForm {...props} key={stack.id} stack={stack} />
    </div>
  );
}

/** Starts afresh for each stack. */
function StackForm(props: ItemListingFormProps & { stack: SellableStack }) {
  const { stack, stacks, pieces, boundCounts, pending, onList } = props;
  const { minPrice, maxPrice, recommendedPrice } = fairValuePriceBand(stack.itemId);
  const { t, locale } = useI18n();
  const [qty, setQty] = useState(1);
  // The recommended price is only the first value of the draft; later renders do not put it back
  // over what the player typed.
  const [price, setPrice] = useState(recommendedPrice);
  // What was bought may lie in the silo, and one's own harvest in the pack.
  const inSilo: Readonly<Record<string, number>> = useGoods().farm?.farmSilo?.counts ?? {};
  // Bound units in the silo are not held back a second time here: 5 bound with 4 in the silo leave
  // 1. With 2 bound and 4 in the silo the result is 0 instead of −2.
  const bound = Math.max(0, (boundCounts[stack.itemId] ?? 0) - (inSilo[stack.itemId] ?? 0));
  const available = listableUnits(stack, stacks, pieces, bound);
  const worn = wornPieceRefusal(pieces, stack.place);
  // Both ends of the band are allowed: with a band of 8 to 12, 8 and 12 pass while 7 and 13 switch
  // the button off.
  const isOutOfBand = price < minPrice || price > maxPrice;
  // The draft can exceed what is left when the stack shrinks: with 6 drafted and 4 available, 4
  // are sent. With none available this still gives 1, but the button is then disabled.
  const listed = Math.max(1, Math.min(Math.max(1, available), qty));
  return (
    <>
      <NumberDraft
        label={t("market.quantity", { count: available }, "Quantity (max {{count}})")}
        value={qty}
        min={1}
        max={Math.max(1, available)}
        fallback={1}
        onValue={setQty}
      />
      <NumberDraft
        label={t("market.priceEach", {}, "Price / Unit (Crowns)")}
        value={price}
        min={minPrice}
        max={maxPrice}
        fallback={recommendedPrice}
        onValue={setPrice}
      />
      <p className="price">
        {t(
          "market.fairBand",
          { prices: `${minPrice}–${maxPrice}`, price: recommendedPrice },
          "Fair-Value Stewardship Band: {{prices}} Crowns/ea (recommended {{price}}).",
        )}
        {bound > 0 &&
          ` · ${t("market.bound", { count: bound }, "{{count}} unit(s) Craft-Bound to Buyer (non-resellable).")}`}
        {isOutOfBand && ` · ${t("market.adjustPrice", {}, "Adjust price into the fair band to list.")}`}
      </p>
      <HudButton
        look="primary"
        pending={pending}
        disabled={isOutOfBand || price <= 0 || available === 0 || Boolean(worn)}
        onPress={() => onList(stack.place, listed, price)}
      >
        {t("market.post", {}, "Post to Player Market")}
      </HudButton>
      {worn && <small className="loss">{told(locale, worn.error)}</small>}
    </>
  );
}
