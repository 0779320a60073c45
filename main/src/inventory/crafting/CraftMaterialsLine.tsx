import { useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { ownedCount, type Stock } from "./workplace";

interface CraftMaterialsLineProps extends Stock {
  inputs: readonly { itemId: string; needed: number }[];
  /** Leads the player to the first thing that is short. */
  onFindResource?(focusId: string): void;
}

/** What something takes, beside what the player has of it. */
export function CraftMaterialsLine({ inputs, onFindResource, ...stock }: CraftMaterialsLineProps) {
  const short = inputs.find(({ itemId, needed }) => ownedCount(stock, itemId) < needed);
  const nameOf = useItemNames();
  return (
    <p className="craft-materials">
      {inputs
        .map(({ itemId, needed }) => `${nameOf(itemId)} ${ownedCount(stock, itemId)}/${needed}`)
        .join(" · ")}
      {short && onFindResource && (
        <HudButton look="quiet" onPress={() => onFindResource(`item:${short.itemId}`)}>
          Find {nameOf(short.itemId)}
        </HudButton>
      )}
    </p>
  );
}
