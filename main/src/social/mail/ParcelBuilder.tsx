/*
 * Renders the part of the mail form that fills a parcel: a grid of slots to attach from, the
 * attached stacks with their quantities, the gift switch, the price field and the maker label. It
 * keeps no form state of its own. Values come in through props, and each press or keystroke goes
 * out through a callback, so a change shows only once the owner passes the new value back down.
 * Slots and attachments are matched by `key`, which must therefore be the same for a slot and the
 * attachment made from it.
 */
import { MAX_PARCEL_ATTACHMENTS, PARCEL_POSTAGE_CROWNS } from "@brindova/content/parcels";
import type { PriceBand } from "@brindova/content/stewardship";
import { useId } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { Switch } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { NumberDraft } from "../../ui/NumberDraft";
import type { ParcelAttachment, ParcelSlot } from "./parcel";

interface ParcelBuilderProps {
  attachments: readonly ParcelAttachment[];
  /**
   * Slots with nothing to mail belong in here too: they are drawn disabled with the reason as
   * their title, not left out.
   */
  eligibleSlots: readonly ParcelSlot[];
  isGift: boolean;
  /**
   * Shown in the label and set as the input's limits. Typing is not clamped to it, so the draft
   * can hold a price outside the band.
   */
  codBand: Pick<PriceBand, "minPrice" | "maxPrice">;
  /**
   * Kept as raw text, so the field can be empty or half typed; turning it into a number is left to
   * the owner.
   */
  codCoinsDraft: string;
  creatorTitle: string;
  setIsGift(isGift: boolean): void;
  setCodCoinsDraft(text: string): void;
  setCreatorTitle(text: string): void;
  toggleAttachment(slot: ParcelSlot): void;
  /**
   * Takes the whole new list, not just the entry that changed.
   */
  setAttachments(attachments: readonly ParcelAttachment[]): void;
}

/** Picks what goes into a parcel, and what its recipient pays for it. */
export function ParcelBuilder(props: ParcelBuilderProps) {
  const { attachments, eligibleSlots, isGift, codBand, codCoinsDraft, creatorTitle } = props;
  const { t } = useI18n();
  const nameOf = useItemNames();
  // Prefixes the ids of both inputs, so each label finds its own field even if the form is on the
  // page twice.
  const id = useId();
  const attached = new Set(attachments.map(({ key }) => key));
  return (
    <fieldset className="parcel">
      <legend>{`${t("mail.attach", {}, "Attach Unbound Items")} (${attachments.length}/${MAX_PARCEL_ATTACHMENTS})`}</legend>
      <p>
        {t(
          "mail.postage",
          { price: PARCEL_POSTAGE_CROWNS },
          "Craft-Bound items cannot be sold or mailed. Postage: {{price}} Crowns.",
        )}
      </p>
      {eligibleSlots.length === 0 && (
        <p>{t("mail.nothingToSend", {}, "No items in your Backpack or House Cabinet.")}</p>
      )}
      <div className="parcel-slots">
        {eligibleSlots.map((slot) => {
          const isInBag = slot.source === "bag";
          const place = isInBag ? t("mail.bag", {}, "Bag") : t("mail.cabinet", {}, "Cabinet");
          const source = isInBag ? t("mail.inBag", {}, "bag") : t("mail.inStorage", {}, "storage");
          // A stack can be full and still be bound: with `qty` 2 and `unboundMax` 0 the button
          // shows ×2 but can't be pressed.
          const isBound = slot.unboundMax <= 0;
          const hint = isBound
            ? t("mail.isBound", {}, "Craft-Bound items cannot be mailed")
            : `${nameOf(slot.itemId)} (${source})`;
          return (
            <HudButton
              key={slot.key}
              title={hint}
              disabled={isBound}
              pressed={attached.has(slot.key)}
              onPress={() => props.toggleAttachment(slot)}
            >
              <ItemArt itemId={slot.itemId} size={24} />
              <span>{nameOf(slot.itemId)}</span>
              <small>{`${place} ×${slot.qty}${isBound ? ` · ${t("mail.bound", {}, "Bound")}` : ""}`}</small>
            </HudButton>
          );
        })}
      </div>
      <ul className="parcel-contents">
        {attachments.map((attachment) => {
          const { key, itemId, qty, maxQty } = attachment;
          // Compared by identity, which works because `attachment` comes from this same array.
          const others = attachments.filter((one) => one !== attachment);
          const change = (next: number) => {
            // The lower limit is applied first, so `maxQty` has the last word. With `maxQty` 3, a
            // 5 becomes 3 and a 0 becomes 1; taking a stack out altogether is left to the Remove
            // button.
            const bounded = Math.min(maxQty, Math.max(1, next));
            props.setAttachments(
              attachments.map((one) => (one === attachment ? { ...one, qty: bounded } : one)),
            );
          };
          return (
            <li key={key}>
              <NumberDraft
                label={t("mail.quantity", { name: nameOf(itemId) }, "Quantity for {{name}}")}
                value={qty}
                min={1}
                max={maxQty}
                fallback={1}
                onValue={change}
              />
              <HudButton look="quiet" onPress={() => props.setAttachments(others)}>
                {t("guild.remove", {}, "Remove")}
              </HudButton>
            </li>
          );
        })}
      </ul>
      <div className="switches">
        <Switch
          label={t("mail.asGift", {}, "Send as Free Gift (0 Crowns COD)")}
          on={isGift}
          turn={props.setIsGift}
        />
      </div>
      {!isGift && (
        <div className="field">
          <label htmlFor={`${id}-price`}>
            {t(
              "mail.codPrice",
              { from: codBand.minPrice, to: codBand.maxPrice },
              "COD Price (Crowns · Fair-Value Band: {{from}}–{{to}})",
            )}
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
        <label htmlFor={`${id}-label`}>{t("mail.makerLabel", {}, "Optional Maker Label")}</label>
        <input
          id={`${id}-label`}
          maxLength={48}
          placeholder={t("mail.makerExample", {}, "e.g. Tide-carved Commission")}
          value={creatorTitle}
          onChange={(event) => props.setCreatorTitle(event.target.value)}
        />
      </div>
    </fieldset>
  );
}
