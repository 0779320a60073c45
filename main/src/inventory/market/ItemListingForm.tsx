import type { SlotRef } from "@brindova/content/items/types";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import { useState } from "react";
import { useItemNames } from "../../i18n/item-names";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { NumberDraft } from "../../ui/NumberDraft";
import type { SellableStack } from "./sellable";

interface ItemListingFormProps {
  stacks: readonly SellableStack[];
  /** By item: what may not be sold on. */
  boundCounts: Readonly<Record<string, number>>;
  pending?: boolean;
  onList(place: SlotRef, qty: number, unitPrice: number): void;
}

export function ItemListingForm(props: ItemListingFormProps) {
  const nameOf = useItemNames();
  const [stack, pick] = usePick(props.stacks);
  if (!stack) return null;
  const options = props.stacks.map(({ id, itemId, qty, location }) => ({
    id,
    label: `${nameOf(itemId)} ×${qty} (${location})`,
  }));
  return (
    <div className="market-form">
      <PickField label="Select Item to List" options={options} picked={stack.id} pick={pick} />
      <StackForm {...props} key={stack.id} stack={stack} />
    </div>
  );
}

/** Starts afresh for each stack. */
function StackForm({ stack, boundCounts, pending, onList }: ItemListingFormProps & { stack: SellableStack }) {
  const { minPrice, maxPrice, recommendedPrice } = fairValuePriceBand(stack.itemId);
  const [qty, setQty] = useState(1);
  const [price, setPrice] = useState(recommendedPrice);
  const bound = Object.hasOwn(boundCounts, stack.itemId) ? boundCounts[stack.itemId] : 0;
  const available = stack.qty - bound;
  const isOutOfBand = price < minPrice || price > maxPrice;
  const listed = Math.max(1, Math.min(Math.max(1, available), qty));
  return (
    <>
      <NumberDraft
        label={`Quantity (max ${Math.max(0, available)})`}
        value={qty}
        min={1}
        max={Math.max(1, available)}
        fallback={1}
        onValue={setQty}
      />
      <NumberDraft
        label="Price / Unit (Crowns)"
        value={price}
        min={minPrice}
        max={maxPrice}
        fallback={recommendedPrice}
        onValue={setPrice}
      />
      <p className="price">
        Fair-Value Stewardship Band: {minPrice}–{maxPrice} Crowns/ea (recommended {recommendedPrice}).
        {bound > 0 && ` · ${bound} unit(s) Craft-Bound to Buyer (non-resellable).`}
        {isOutOfBand && " · Adjust price into the fair band to list."}
      </p>
      <HudButton
        look="primary"
        pending={pending}
        disabled={isOutOfBand || price <= 0 || available <= 0}
        onPress={() => onList(stack.place, listed, price)}
      >
        Post to Player Market
      </HudButton>
    </>
  );
}
