import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemDefinition, ItemStack, SlotRef } from "@brindova/content/items/types";
import { SCROLL_FAMILY_STYLES } from "@brindova/content/scrolls/catalog";
import { checkScrollLearn, type ScrollCheck } from "@brindova/content/scrolls/knowledge";
import { npcSellPrice } from "@brindova/content/stats/trader";
import { useEffect } from "react";
import { useI18n } from "../../i18n";
import { itemName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { requestResourceFocus, useResourceSearch } from "../../maps/resource-search/focus";
import { ResourceSearchPicker } from "../../maps/resource-search/ResourceSearchPicker";
import { rangedActionForItem } from "../../scene/ranged/actions";
import { ReadyRangedButton } from "../../scene/ranged/ReadyRangedButton";
import { useArmed } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { onceNoticed } from "../../ui/noticed";
import { Pieces } from "../../ui/Pieces";
import { levelOf, useGoods } from "../goods";
import { sameSlotRef, slotAt } from "../slots/refs";
import type { SlotMoves } from "../slots/useSlotMoves";

/** The selected item from near, and all that can be done with it. */
export function Inspector({ moves }: { moves: SlotMoves }) {
  const { bag, characterStats, onlineMode } = useGoods();
  const { focusId } = useResourceSearch();
  const { t } = useI18n();
  const { selected: place, selections } = moves;
  const stack = slotAt(bag, undefined, place);
  // On a phone the card would hide the slot, and those around it.
  useEffect(() => {
    if (selections === 0) return;
    return onceNoticed(() =>
      document.querySelector(".item-slot.is-selected")?.scrollIntoView({ block: "nearest" }),
    );
  }, [selections]);
  return (
    <section aria-label={t("pack.inspectorPart", {}, "Item inspector")} className="pack-column">
      <Disclosure summary={t("pack.fieldNotes", {}, "Find resources · Field Notes")}>
        <ResourceSearchPicker
          focusId={focusId}
          characterLevel={characterStats?.level}
          hasCircuits={Boolean(onlineMode)}
          onFindResource={requestResourceFocus}
        />
      </Disclosure>
      <h3>{t("pack.inspector", {}, "Item Inspector")}</h3>
      {stack ? (
        <ItemCard moves={moves} place={place} stack={stack} />
      ) : (
        <p>
          {t(
            "pack.selectItem",
            {},
            "Select any item in your Backpack, Hotbar, or Equipped slots to inspect stats, equip gear, eat provisions, split stacks, or drop onto shore.",
          )}
        </p>
      )}
      <p className="pack-tip">
        {t(
          "pack.controls",
          {},
          "Controls: Drag & drop slots · Double-click Equip/Use · Shift+Click quick-transfer · Right-click split ½ · Press I or Esc to return.",
        )}
      </p>
    </section>
  );
}

interface ItemCardProps {
  moves: SlotMoves;
  place: SlotRef;
  stack: ItemStack;
}

function ItemCard(props: ItemCardProps) {
  const { moves, place, stack } = props;
  const goods = useGoods();
  const { characterStats, knowledge, onClose } = goods;
  const { t, locale } = useI18n();
  const item = ITEM_CATALOG[stack.itemId];
  const weight = place.area === "equip" ? (item.equippedWeight ?? item.weight) : item.weight;
  const price = npcSellPrice(item.id, characterStats?.attributes.per, knowledge);
  const check = item.scrollId && checkScrollLearn(item.scrollId, levelOf(goods), knowledge);
  const canBeSought = item.category === "material" || item.category === "consumable";
  return (
    <article className={moves.selections === 0 ? "item-card item-card--first" : "item-card"}>
      <header>
        <ItemArt itemId={item.id} size={62} />
        <div>
          <h4>{itemName(t, item.id, item.name)}</h4>
          <p className="tags">
            <span className={`tag tag--${item.rarity}`}>
              {t(`pack.rarity.${item.rarity}`, {}, item.rarity)}
            </span>
            <span className="tag">{t(`pack.kind.${item.category}`, {}, item.category)}</span>
            <span className="tag">
              ×{stack.qty}/{item.maxStack}
            </span>
            <span className="tag">{t("pack.itemWeight", { weight }, "Wt {{weight}}")}</span>
            <span className="tag">{t("pack.itemValue", { price }, "Value {{price}}c")}</span>
          </p>
        </div>
      </header>
      <p>{told(locale, item.summary)}</p>
      {canBeSought && (
        <HudButton
          icon="surroundings"
          look="quiet"
          onPress={() => {
            requestResourceFocus(`item:${item.id}`);
            onClose();
          }}
        >
          {t("pack.findItem", { name: itemName(t, item.id, item.name) }, "Find {{name}}")}
        </HudButton>
      )}
      {item.stats.length > 0 && (
        <ul className="item-stats">
          {item.stats.map((line) => (
            <li key={line}>
              <Pieces
                of={withPrice(line, price)
                  .split(" · ")
                  .map((remark) => told(locale, remark))}
              />
            </li>
          ))}
        </ul>
      )}
      {check && <ScrollSheet check={check} />}
      <p className="flavor">“{told(locale, item.flavor)}”</p>
      <ItemActions {...props} item={item} check={check || undefined} />
    </article>
  );
}

/** The catalogue tells what traders pay anybody; whoever haggles well gets more. */
function withPrice(line: string, price: number): string {
  return line.replace(/^Value: \d+ Crowns?/, `Value: ${price} ${price === 1 ? "Crown" : "Crowns"}`);
}

function ScrollSheet({ check }: { check: ScrollCheck }) {
  const { t, locale } = useI18n();
  const { family, minLevel, effectSummary, sourceHint } = check.scroll;
  const { label, inkHex } = SCROLL_FAMILY_STYLES[family];
  return (
    <div className="parchment">
      <b style={{ color: inkHex }}>{t(`scrolls.kind.${family}`, {}, `${label} Scroll`)}</b>
      <span>{t("scrolls.seal", { level: minLevel }, "Lv {{level}}+ · Wax Seal")}</span>
      <p>{told(locale, effectSummary)}</p>
      <p>{told(locale, `Source: ${sourceHint}`)}</p>
      {!check.ok && (
        <p>
          {check.code === "already_learned"
            ? t("scrolls.mastered", {}, "Already Mastered ✓ (safe to archive, scribe, or trade)")
            : t(
                "scrolls.needLevel",
                { level: check.requiredLevel },
                "Requires Character Level {{level}} to study",
              )}
        </p>
      )}
    </div>
  );
}

interface ItemActionsProps extends ItemCardProps {
  item: ItemDefinition;
  check?: ScrollCheck;
}

function ItemActions({ item, place, stack, moves, check }: ItemActionsProps) {
  const goods = useGoods();
  const { pending, canDrop = true, onlineMode, onLearnScroll } = goods;
  const { t } = useI18n();
  const [armed, ask] = useArmed(`${moves.selections}:${item.id}:${stack.qty}`);
  const ranged = onlineMode ? rangedActionForItem(item.id) : undefined;
  const isWorn = place.area === "equip";
  const isSource = sameSlotRef(moves.source, place);
  const { qty } = stack;
  const outsideOnly = canDrop
    ? undefined
    : t("pack.dropOutside", {}, "Step outside onto dry land to drop items");
  return (
    <div className="item-actions">
      {check && onLearnScroll && (
        <HudButton look="primary" pending={pending} disabled={!check.ok} onPress={() => onLearnScroll(place)}>
          {studyLabel(check, t)}
        </HudButton>
      )}
      {ranged && <ReadyRangedButton action={ranged} />}
      {(item.equipSlot || isWorn) && (
        <HudButton look="primary" pending={pending} onPress={() => goods.onEquipToggle(place)}>
          {isWorn ? t("pack.unequip", {}, "Unequip Gear") : t("pack.equip", {}, "Equip Gear")}
        </HudButton>
      )}
      {item.category === "consumable" && (
        <HudButton look="primary" pending={pending} onPress={() => goods.onUse(place)}>
          {t("pack.eat", {}, "Use Ration")}
        </HudButton>
      )}
      <HudButton pending={pending} onPress={() => moves.setSource(moves.source ? null : place)}>
        {isSource ? t("storage.cancelMove", {}, "Cancel Move") : t("storage.moveSwap", {}, "Move / Swap")}
      </HudButton>
      {place.area === "bag" && qty >= 2 && (
        <HudButton pending={pending} onPress={() => goods.onSplit(place)}>
          {t("pack.split", {}, "Split Stack ½")}
        </HudButton>
      )}
      <HudButton
        pending={pending}
        disabled={!canDrop}
        title={outsideOnly ?? t("pack.dropOneHelp", {}, "Drop 1 onto dry ground")}
        onPress={() => goods.onDrop(place, 1)}
      >
        {qty > 1 ? t("pack.dropOne", {}, "Drop 1") : t("pack.drop", {}, "Drop onto Shore")}
      </HudButton>
      {qty > 1 && (
        <HudButton
          look="danger"
          pending={pending}
          disabled={!canDrop}
          title={outsideOnly ?? t("pack.dropStack", { qty }, "Drop entire stack (×{{qty}})")}
          {...ask(() => goods.onDrop(place, qty))}
        >
          {armed
            ? t("pack.dropSure", { qty }, "Confirm Drop (×{{qty}})?")
            : t("pack.dropAll", { qty }, "Drop All (×{{qty}})")}
        </HudButton>
      )}
    </div>
  );
}

function studyLabel(check: ScrollCheck, t: ReturnType<typeof useI18n>["t"]): string {
  if (check.ok) return t("scrolls.unrollAndStudy", {}, "Unroll & Study");
  if (check.code === "already_learned") return t("scrolls.known", {}, "Known ✓");
  return t("craft.requiresLv", { level: check.requiredLevel }, "Requires Lv {{level}}");
}
