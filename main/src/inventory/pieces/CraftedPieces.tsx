import { configuredCraftDisplayName } from "@brindova/content/configured-crafts";
import type { ConfiguredCraft } from "@brindova/protocol/families/craft";
import { useItemNames } from "../../i18n/item-names";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import type { ConfiguredCraftShelfProps } from "./ConfiguredCraftShelf";
import { fittingLicences } from "./wish";

/** The named pieces that the player has, to wear and to dress. */
export function CraftedPieces(props: ConfiguredCraftShelfProps) {
  const { configuredCrafts = [] } = props;
  if (configuredCrafts.length === 0) return null;
  return (
    <Disclosure startsOpen summary={`Crafted Pieces (${configuredCrafts.length})`}>
      <ul>
        {configuredCrafts.map((craft) => (
          <CraftedPiece key={craft.id} {...props} craft={craft} />
        ))}
      </ul>
    </Disclosure>
  );
}

function CraftedPiece(props: ConfiguredCraftShelfProps & { craft: ConfiguredCraft }) {
  const nameOf = useItemNames();
  const { craft, creatorEntitlements = [], pending, onConfiguredCraftOp } = props;
  const { id: craftId, baseItemId, equipped, status, licensedAppearance } = craft;
  const isListed = status === "listed";
  const [licence] = fittingLicences(creatorEntitlements, baseItemId);
  return (
    <li className="piece-row">
      <ItemArt itemId={baseItemId} size={36} />
      <div>
        <b>{configuredCraftDisplayName(craft)}</b>
        <small>{historyOf(craft, nameOf(baseItemId))}</small>
      </div>
      {onConfiguredCraftOp && (
        <div className="piece-actions">
          <HudButton
            pending={pending}
            disabled={isListed}
            onPress={() => onConfiguredCraftOp({ kind: "equip", craftId, equipped: !equipped })}
          >
            {equipped ? "Unequip" : "Equip"}
          </HudButton>
          {licensedAppearance && !isListed && (
            <HudButton
              pending={pending}
              onPress={() => onConfiguredCraftOp({ kind: "appearance", craftId, productId: null })}
            >
              Use Free Finish
            </HudButton>
          )}
          {!licensedAppearance && !isListed && licence && (
            <HudButton
              pending={pending}
              onPress={() =>
                onConfiguredCraftOp({ kind: "appearance", craftId, productId: licence.productId })
              }
            >
              Apply {licence.title}
            </HudButton>
          )}
        </div>
      )}
    </li>
  );
}

function historyOf(craft: ConfiguredCraft, itemName: string): string {
  const { recipeRevision, preparingMakerName, licensedAppearance, buyerBound } = craft;
  const parts = [
    itemName,
    `rev ${recipeRevision}`,
    preparingMakerName && `Made by ${preparingMakerName}`,
    licensedAppearance && `Appearance: ${licensedAppearance.title} (${licensedAppearance.licensorName})`,
    buyerBound ? "Bound" : "Tradeable",
    craft.equipped ? "Equipped" : craft.status === "listed" && "Listed",
  ];
  return parts.filter(Boolean).join(" · ");
}
