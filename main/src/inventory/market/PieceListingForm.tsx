/*
 * Lets the player pick one piece, set a price for it and hand both to the caller. The picked piece
 * is state of the outer form and the price is state of the inner one, which is keyed by the
 * piece's id. Picking another piece therefore mounts a new inner form, and a price typed for the
 * old one is dropped.
 */
import type { PriceBand } from "@brindova/content/stewardship";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { NumberDraft } from "../../ui/NumberDraft";

interface PieceListingFormProps {
  title: string;
  pieces: readonly { id: string; label: string; band: PriceBand }[];
  pending?: boolean;
  onList(id: string, unitPrice: number): void;
}

/** Offers one thing that has no like: a gem setting or a named piece. Not there when there is none to offer. */
export function PieceListingForm({ title, pieces, pending, onList }: PieceListingFormProps) {
  const [piece, pick] = usePick(pieces);
  if (!piece) return null;
  return (
    <div className="market-form">
      <PickField label={title} options={pieces} picked={piece.id} pick={pick} />
      <PriceForm
        key={piece.id}
        {...piece}
        title={title}
        pending={pending}
        onList={(price) => onList(piece.id, price)}
      />
    </div>
  );
}

interface PriceFormProps extends Pick<PieceListingFormProps, "title" | "pending"> {
  band: PriceBand;
  onList(price: number): void;
}

/** Starts afresh for each piece. */
function PriceForm({ title, band, pending, onList }: PriceFormProps) {
  const { t } = useI18n();
  const { minPrice, maxPrice, recommendedPrice } = band;
  // The recommended price is read on mount only. If the band changes while the same piece stays
  // picked, the price stands and the button checks it against the new band.
  const [price, setPrice] = useState(recommendedPrice);
  return (
    <>
      <NumberDraft
        label={t("market.priceIn", { prices: `${minPrice}–${maxPrice}` }, "Price ({{prices}} Crowns)")}
        value={price}
        min={minPrice}
        max={maxPrice}
        fallback={recommendedPrice}
        onValue={setPrice}
      />
      <HudButton
        look="primary"
        pending={pending}
        disabled={price < minPrice || price > maxPrice}
        onPress={() => onList(price)}
      >
        {title}
      </HudButton>
    </>
  );
}
