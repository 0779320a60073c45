/*
 * Lists each ingredient as owned/needed and offers a search for the first one that is short. Both
 * the numbers and the shortage come from ownedCount over the same stock, so they agree.
 */
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { type Needed, ownedCount, type Stock } from "./workplace";

interface CraftMaterialsLineProps extends Stock {
  inputs: readonly Needed[];
  /** Leads the player to the first thing that is short. */
  onFindResource?(focusId: string): void;
}

/** What something takes, beside what the player has of it. */
export function CraftMaterialsLine({ inputs, onFindResource, ...stock }: CraftMaterialsLineProps) {
  // The order of the inputs decides: with 4/4, 1/3 and 0/2 the button names the second. When
  // nothing is short there is no button.
  const short = inputs.find(({ itemId, needed }) => ownedCount(stock, itemId) < needed);
  const { t } = useI18n();
  const nameOf = useItemNames();
  return (
    <p className="craft-materials">
      {inputs
        .map(({ itemId, needed }) => `${nameOf(itemId)} ${ownedCount(stock, itemId)}/${needed}`)
        .join(" · ")}
      {short && onFindResource && (
        <HudButton look="quiet" onPress={() => onFindResource(`item:${short.itemId}`)}>
          {t("craft.findItem", { name: nameOf(short.itemId) }, "Find {{name}}")}
        </HudButton>
      )}
    </p>
  );
}
