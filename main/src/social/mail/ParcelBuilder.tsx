import { MAX_PARCEL_ATTACHMENTS, PARCEL_POSTAGE_CROWNS } from "@brindova/content/parcels";
import type { PriceBand } from "@brindova/content/stewardship";
import { useId } from "react";
import { useItemNames } from "../../i18n/item-names";
import { Switch } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { NumberDraft } from "../../ui/NumberDraft";
import type { ParcelAttachment, ParcelSlot } from "./parcel";

interface ParcelBuilderProps {
  attachments: readonly ParcelAttachment[];
  eligibleSlots: readonly ParcelSlot[];
  isGift: boolean;
  codBand: Pick<PriceBand, "minPrice" | "maxPrice">;
  codCoinsDraft: string;
  creatorTitle: string;
  setIsGift(isGift: boolean): void;
  setCodCoinsDraft(text: string): void;
  setCreatorTitle(text: string): void;
  toggleAttachment(slot: ParcelSlot): void;
  setAttachments(attachments: readonly ParcelAttachment[]): void;
}

/** Picks what goes into a parcel, and what its recipient pays for it. */
export function ParcelBuilder(props: ParcelBuilderProps) {
  const { attachments, eligibleSlots, isGift, codBand, codCoinsDraft, creatorTitle } = props;
  const nameOf = useItemNames();
  const id = useId();
  const attached = new Set(attachments.map(({ key }) => key));
  return (
    <fieldset className="parcel">
      <legend>{`Attach Unbound Items (${attachments.length}/${MAX_PARCEL_ATTACHMENTS})`}</legend>
      <p>{`Craft-Bound items cannot be sold or mailed. Postage: ${PARCEL_POSTAGE_CROWNS} Crowns.`}</p>
      {eligibleSlots.length === 0 && <p>No items in your Backpack or House Cabinet.</p>}
      <div className="parcel-slots">
        {eligibleSlots.map((slot) => {
          const place = slot.source === "bag" ? "Bag" : "Cabinet";
          const isBound = slot.unboundMax <= 0;
          const hint = isBound
            ? "Craft-Bound items cannot be mailed"
            : `${nameOf(slot.itemId)} (${slot.source})`;
          return (
            <HudButton
              key={slot.key}
              title={hint}
              disabled={isBound}
              pressed={attached.has(slot.key)}
              onPress={() => props.toggleAttachment(slot)}
            >
              <span>{nameOf(slot.itemId)}</span>
              <small>{`${place} ×${slot.qty}${isBound ? " · Bound" : ""}`}</small>
            </HudButton>
          );
        })}
      </div>
      <ul className="parcel-contents">
        {attachments.map((attachment) => {
          const { key, itemId, qty, maxQty } = attachment;
          const others = attachments.filter((one) => one !== attachment);
          const change = (next: number) => {
            const bounded = Math.min(maxQty, Math.max(1, next));
            props.setAttachments(
              attachments.map((one) => (one === attachment ? { ...one, qty: bounded } : one)),
            );
          };
          return (
            <li key={key}>
              <NumberDraft
                label={`Quantity for ${nameOf(itemId)}`}
                value={qty}
                min={1}
                max={maxQty}
                fallback={1}
                onValue={change}
              />
              <HudButton look="quiet" onPress={() => props.setAttachments(others)}>
                Remove
              </HudButton>
            </li>
          );
        })}
      </ul>
      <div className="switches">
        <Switch label="Send as Free Gift (0 Crowns COD)" on={isGift} turn={props.setIsGift} />
      </div>
      {!isGift && (
        <div className="field">
          <label htmlFor={`${id}-price`}>
            {`COD Price (Crowns · Fair-Value Band: ${codBand.minPrice}–${codBand.maxPrice})`}
          </label>
          <input
            id={`${id}-price`}
            type="number"
            inputMode="numeric"
            min={codBand.minPrice}
            max={codBand.maxPrice}
            value={codCoinsDraft}
            onChange={(event) => props.setCodCoinsDraft(event.target.value)}
          />
        </div>
      )}
      <div className="field">
        <label htmlFor={`${id}-label`}>Optional Maker Label</label>
        <input
          id={`${id}-label`}
          maxLength={48}
          placeholder="e.g. Tide-carved Commission"
          value={creatorTitle}
          onChange={(event) => props.setCreatorTitle(event.target.value)}
        />
      </div>
    </fieldset>
  );
}
