/*
 * Offers the player's sellable configured crafts for listing on the market. Each craft that passes
 * isSellable becomes an entry with its id, a readable label and the fair price band of its base
 * item, and PieceListingForm reports the chosen id and price back through onListConfiguredCraft.
 */
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type { ConfiguredCraft } from "@brindova/protocol/families/craft";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { PieceListingForm } from "../market/PieceListingForm";
import { pieceName } from "./pieceName";

interface ConfiguredCraftListingFormProps {
  configuredCrafts: readonly ConfiguredCraft[];
  pending?: boolean;
  onListConfiguredCraft(craftId: string, unitPrice: number): void;
}

export function ConfiguredCraftListingForm(props: ConfiguredCraftListingFormProps) {
  const { configuredCrafts, pending, onListConfiguredCraft } = props;
  const { t, locale } = useI18n();
  const nameOf = useItemNames();
  const pieces = configuredCrafts.filter(isSellable).map((craft) => ({
    id: craft.id,
    label: `${pieceName(locale, craft)} (${nameOf(craft.baseItemId)})`,
    band: fairValuePriceBand(craft.baseItemId),
  }));
  return (
    <PieceListingForm
      title={t("market.listPiece", {}, "List Configured Craft")}
      pieces={pieces}
      pending={pending}
      onList={onListConfiguredCraft}
    />
  );
}

/** A creator's appearance is its holder's alone. */
function isSellable({ status, equipped, buyerBound, licensedAppearance }: ConfiguredCraft): boolean {
  // All four conditions must hold. A piece already listed fails on its status, and a worn one has
  // to be taken off first.
  return status === "owned" && !equipped && !buyerBound && !licensedAppearance;
}
