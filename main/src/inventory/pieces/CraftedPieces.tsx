/*
 * Lists the player's configured crafts with their history and, where onConfiguredCraftOp is given,
 * buttons to equip them or change their appearance. The list scrolls to its last row when it
 * grows. Each row reads its state from the craft itself and sends its wishes through that one
 * callback, so what it shows changes when new props arrive. Without any crafts nothing is drawn.
 */
import type { ConfiguredCraft } from "@brindova/protocol/families/craft";
import { useEffect, useRef } from "react";
import { type Translate, useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import type { ConfiguredCraftShelfProps } from "./ConfiguredCraftShelf";
import { pieceName } from "./pieceName";
import { fittingLicences } from "./wish";

/** The named pieces that the player has, to wear and to dress. */
export function CraftedPieces(props: ConfiguredCraftShelfProps) {
  const { configuredCrafts = [] } = props;
  const { t } = useI18n();
  const list = useRef<HTMLUListElement>(null);
  const count = configuredCrafts.length;
  // Starts at the current count, so pieces present at the first render cause no scrolling.
  const known = useRef(count);
  // What was just made is no part of the bag: here alone it is found, and perhaps out of sight.
  useEffect(() => {
    // Only growth scrolls: from 2 to 3 the last row comes into view, from 3 to 2 nothing happens.
    // This relies on new pieces being put at the end of the list.
    if (count > known.current) list.current?.lastElementChild?.scrollIntoView({ block: "nearest" });
    known.current = count;
  }, [count]);
  // Must stay below the hooks, which React needs in the same order on each render. It also lets
  // the effect note a count of 0, so the very first piece is scrolled to as well.
  if (count === 0) return null;
  return (
    <Disclosure startsOpen summary={t("pieces.own", { count }, "Crafted Pieces ({{count}})")}>
      <ul ref={list}>
        {configuredCrafts.map((craft) => (
          <CraftedPiece key={craft.id} {...props} craft={craft} />
        ))}
      </ul>
    </Disclosure>
  );
}

function CraftedPiece(props: ConfiguredCraftShelfProps & { craft: ConfiguredCraft }) {
  const nameOf = useItemNames();
  const { t, locale } = useI18n();
  const { craft, creatorEntitlements = [], pending, onConfiguredCraftOp } = props;
  const { id: craftId, baseItemId, equipped, status, licensedAppearance } = craft;
  // A listed piece keeps its equip button, though disabled, and loses both appearance buttons.
  const isListed = status === "listed";
  // Just the first fitting licence is offered. To apply another, the player's present appearance
  // doesn't matter; the order of the entitlements decides.
  const [licence] = fittingLicences(creatorEntitlements, baseItemId);
  return (
    <li className="piece-row">
      <ItemArt itemId={baseItemId} size={36} />
      <div>
        <b>{pieceName(locale, craft)}</b>
        <small>{historyOf(t, craft, nameOf(baseItemId))}</small>
      </div>
      {onConfiguredCraftOp && (
        <div className="piece-actions">
          <HudButton
            pending={pending}
            disabled={isListed}
            onPress={() => onConfiguredCraftOp({ kind: "equip", craftId, equipped: !equipped })}
          >
            {equipped ? t("pieces.unequip", {}, "Unequip") : t("pieces.equip", {}, "Equip")}
          </HudButton>
          {licensedAppearance && !isListed && (
            <HudButton
              pending={pending}
              onPress={() => onConfiguredCraftOp({ kind: "appearance", craftId, productId: null })}
            >
              {t("pieces.freeFinish", {}, "Use Free Finish")}
            </HudButton>
          )}
          {!licensedAppearance && !isListed && licence && (
            <HudButton
              pending={pending}
              onPress={() =>
                onConfiguredCraftOp({ kind: "appearance", craftId, productId: licence.productId })
              }
            >
              {t("pieces.apply", { title: licence.title }, "Apply {{title}}")}
            </HudButton>
          )}
        </div>
      )}
    </li>
  );
}

function historyOf(t: Translate, craft: ConfiguredCraft, itemName: string): string {
  const { recipeRevision, preparingMakerName, licensedAppearance, buyerBound } = craft;
  // Absent facts leave a falsy entry that the filter below drops. An unbound, listed piece without
  // maker or licence reads like "Camp Lantern · rev 2 · Tradeable · Listed". Being equipped takes
  // precedence over being listed, so the two don't appear together.
  const parts = [
    itemName,
    t("market.revision", { number: recipeRevision }, "rev {{number}}"),
    preparingMakerName && t("pieces.madeBy", { name: preparingMakerName }, "Made by {{name}}"),
    licensedAppearance &&
      t(
        "pieces.look",
        { title: licensedAppearance.title, name: licensedAppearance.licensorName },
        "Appearance: {{title}} ({{name}})",
      ),
    buyerBound ? t("pieces.bound", {}, "Bound") : t("pieces.free", {}, "Tradeable"),
    craft.equipped
      ? t("inv.equipped", {}, "Equipped")
      : craft.status === "listed" && t("pieces.listed", {}, "Listed"),
  ];
  return parts.filter(Boolean).join(" · ");
}
