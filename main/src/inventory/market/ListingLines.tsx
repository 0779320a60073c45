import { configuredCraftDisplayName } from "@brindova/content/configured-crafts";
import { GEM_MOTIFS, gemSettingDisplayName } from "@brindova/content/gem-settings";
import type { MarketListing } from "@brindova/protocol/worldLists";
import { useItemNames } from "../../i18n/item-names";

/** What single pieces on the market are, beside who sells them. */

interface Terms {
  sellerLabel: string;
  unitPrice: number;
}

interface GemSettingListingLineProps extends Terms {
  setting: NonNullable<MarketListing["gemSetting"]>;
}

export function GemSettingListingLine({ setting, sellerLabel, unitPrice }: GemSettingListingLineProps) {
  const nameOf = useItemNames();
  const { gemId, motif } = setting;
  return (
    <>
      <b>{gemSettingDisplayName(setting)}</b>
      <small>
        Seller: {sellerLabel} · {unitPrice} Crowns/ea · {gemId ? `1× ${nameOf(gemId)}` : "Free Sea-Glass"} ·{" "}
        {GEM_MOTIFS[motif].label}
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
  const { baseItemId, recipeRevision, preparingMakerName } = craft;
  return (
    <>
      <b>{configuredCraftDisplayName(craft)}</b>
      <small>
        {nameOf(baseItemId)} · rev {recipeRevision}
        {preparingMakerName && ` · Maker: ${preparingMakerName}`} · Seller: {sellerLabel} · {unitPrice}{" "}
        Crowns/ea
      </small>
    </>
  );
}
