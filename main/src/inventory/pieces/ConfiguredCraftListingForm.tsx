import { configuredCraftDisplayName } from "@brindova/content/configured-crafts";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type { ConfiguredCraft } from "@brindova/protocol/families/craft";
import { PieceListingForm } from "../market/PieceListingForm";

interface ConfiguredCraftListingFormProps {
  configuredCrafts: readonly ConfiguredCraft[];
  pending?: boolean;
  onListConfiguredCraft(craftId: string, unitPrice: number): void;
}

export function ConfiguredCraftListingForm(props: ConfiguredCraftListingFormProps) {
  const { configuredCrafts, pending, onListConfiguredCraft } = props;
  const pieces = configuredCrafts.filter(isSellable).map((craft) => ({
    id: craft.id,
    label: `${configuredCraftDisplayName(craft)} (${ITEM_CATALOG[craft.baseItemId].name})`,
    band: fairValuePriceBand(craft.baseItemId),
  }));
  return (
    <PieceListingForm
      title="List Configured Craft"
      pieces={pieces}
      pending={pending}
      onList={onListConfiguredCraft}
    />
  );
}

/** A creator's appearance is its holder's alone. */
function isSellable({ status, equipped, buyerBound, licensedAppearance }: ConfiguredCraft): boolean {
  return status === "owned" && !equipped && !buyerBound && !licensedAppearance;
}
