/*
 * Renders the text for single pieces on the market, one line for gem settings and one for
 * configured crafts. Both give the piece's name in bold, then smaller details that end in or
 * include the shared terms of sale. They only show what the listing carries and offer no action.
 */
import { GEM_MOTIFS } from "@brindova/content/gem-settings";
import type { MarketListing } from "@brindova/protocol/worldLists";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { PlayerText } from "../../ui/PlayerText";
import { gemSettingName } from "../gems/gemNames";
import { pieceName } from "../pieces/pieceName";

/** What single pieces on the market are, beside who sells them. */

interface Terms {
  sellerLabel: string;
  unitPrice: number;
}

/**
 * Returns a fragment without an element of its own, so that both lines can set it among their
 * other details.
 */
export function TermsOfSale({ sellerLabel, unitPrice }: Terms) {
  const { t } = useI18n();
  return (
    <>
      {t("market.seller", { name: sellerLabel }, "Seller: {{name}}")} ·{" "}
      {t("market.unitPrice", { price: unitPrice }, "{{price}} Crowns/ea")}
    </>
  );
}

interface GemSettingListingLineProps extends Terms {
  /**
   * Not nullable, so the caller has to check that the listing carries a gem setting before
   * rendering this line.
   */
  setting: NonNullable<MarketListing["gemSetting"]>;
}

export function GemSettingListingLine({ setting, sellerLabel, unitPrice }: GemSettingListingLineProps) {
  const nameOf = useItemNames();
  const { t, locale } = useI18n();
  // The name above takes its gem from the finish, while the detail reads this gemId. The two must
  // match for the line to agree with itself.
  const { gemId, motif } = setting;
  return (
    <>
      <b>{gemSettingName({ t, locale }, setting)}</b>
      <small>
        <TermsOfSale sellerLabel={sellerLabel} unitPrice={unitPrice} /> ·{" "}
        {gemId ? `1× ${nameOf(gemId)}` : t("gems.free", {}, "Free Sea-Glass")} ·{" "}
        {told(locale, GEM_MOTIFS[motif].label)}
      </small>
    </>
  );
}

interface ConfiguredCraftListingLineProps extends Terms {
  craft: NonNullable<MarketListing["configuredCraft"]>;
}

export function ConfiguredCraftListingLine({
  craft,
  sellerLabel,
  unitPrice,
}: ConfiguredCraftListingLineProps) {
  const nameOf = useItemNames();
  const { t, locale } = useI18n();
  // The maker is left out when the name is missing or empty, together with its separator.
  const { baseItemId, recipeRevision, preparingMakerName } = craft;
  return (
    <>
      <b>
        <PlayerText>{pieceName(locale, craft)}</PlayerText>
      </b>
      <small>
        {nameOf(baseItemId)} · {t("market.revision", { number: recipeRevision }, "rev {{number}}")}
        {preparingMakerName && ` · ${t("market.maker", { name: preparingMakerName }, "Maker: {{name}}")}`} ·{" "}
        <TermsOfSale sellerLabel={sellerLabel} unitPrice={unitPrice} />
      </small>
    </>
  );
}
