import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { BACKPACK_SIZE, HOTBAR_SIZE } from "@brindova/content/items/types";
import { hasLearnedScroll } from "@brindova/content/scrolls/knowledge";
import { backpackSlotCount, packExtraSlots, usableBagSlots } from "@brindova/rules/inventory/slots";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem, useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { KeptList } from "../../ui/KeptList";
import { type NearbyItem, useGoods } from "../goods";
import { type CategoryChoice, CategoryFilter } from "../slots/CategoryFilter";
import { readDraggedSlot, slotAt } from "../slots/refs";
import type { SlotMoves } from "../slots/useSlotMoves";
import type { DrawSlot } from "./PackView";

interface BagColumnProps {
  moves: SlotMoves;
  drawSlot: DrawSlot;
  category: CategoryChoice;
  setCategory(category: CategoryChoice): void;
}

/** The backpack and the hotbar, and the ground to drop things on. */
export function BagColumn({ moves, drawSlot, category, setCategory }: BagColumnProps) {
  const { bag, knowledge, pending, canDrop = true, onSort } = useGoods();
  const nameOf = useItemNames();
  const { t } = useI18n();
  const usable = usableBagSlots(bag);
  const reachable = bag.slots.slice(0, usable);
  const unread = reachable.filter((stack) => {
    const scrollId = stack && ITEM_CATALOG[stack.itemId].scrollId;
    return scrollId && !hasLearnedScroll(knowledge, scrollId);
  }).length;
  const backpack = backpackSlotCount(bag);
  const extra = packExtraSlots(bag);
  const { pack } = bag.equipment;
  const slots = (from: number, count: number) =>
    Array.from({ length: count }, (_, offset) => {
      const index = from + offset;
      const caption = index < HOTBAR_SIZE ? String(index + 1) : undefined;
      return drawSlot(
        { area: "bag", index },
        {
          label: t("pack.slot", { number: index + 1 }, "Slot {{number}}"),
          emptyTitle: t("pack.emptySlot", {}, "Empty slot"),
          caption,
        },
      );
    });
  return (
    <section aria-label={t("pack.slots", {}, "Backpack and hotbar slots")} className="pack-column">
      <PendingClaims />
      <CategoryFilter
        label={t("pack.filter", {}, "Filter items by category")}
        prefix="pack-filter"
        panelId="backpack"
        active={category}
        select={setCategory}
        unreadScrolls={unread}
      />
      <div className="pack-line">
        <span>
          {reachable.filter(Boolean).length}/{usable}
        </span>
        <HudButton pending={pending} onPress={onSort}>
          {t("pack.sort", {}, "Sort Backpack")}
        </HudButton>
      </div>
      {moves.source && (
        <div className="pack-line pack-moving">
          <span>{t("pack.chooseSlot", {}, "Tap any destination slot to move or swap item")}</span>
          <HudButton onPress={() => moves.setSource(null)}>{t("common.cancel", {}, "Cancel")}</HudButton>
        </div>
      )}
      <h3>
        {t("pack.backpack", {}, "Backpack")} ({backpack}/{BACKPACK_SIZE})
        <small>
          {extra > 0 && pack
            ? ` · ${t("pack.slotsFrom", { extra, name: nameOf(pack.itemId) }, "+{{extra}} from {{name}}")}`
            : ` · ${t("pack.expand", { size: BACKPACK_SIZE }, "Equip a bag in Pack slot to expand up to {{size}} backpack slots")}`}
        </small>
      </h3>
      {/* biome-ignore lint/a11y/useSemanticElements: a set of fields would be drawn with a frame */}
      <div
        role="group"
        id="backpack"
        aria-label={t("pack.backpackSlots", {}, "Backpack slots")}
        className="slot-grid"
      >
        {slots(HOTBAR_SIZE, backpack)}
      </div>
      <h3>{t("pack.quick", {}, "Quick Access (Keys 1–6)")}</h3>
      {/* biome-ignore lint/a11y/useSemanticElements: as above */}
      <div role="group" aria-label={t("pack.quickSlots", {}, "Hotbar slots")} className="slot-grid">
        {slots(0, HOTBAR_SIZE)}
      </div>
      {canDrop && <DropZone />}
      <GroundStrip />
    </section>
  );
}

function PendingClaims() {
  const { pendingClaims = [], onCollectPendingClaim, hasBuiltHouse, pending } = useGoods();
  const nameOf = useItemNames();
  const { t } = useI18n();
  const title = t("claims.title", {}, "Pending Material Claims");
  return (
    <section aria-label={title} className="pack-claims">
      <h3>
        {title} ({pendingClaims.length})
      </h3>
      <p>{t("claims.help", {}, "Conserved overflow & refunds ready to collect")}</p>
      <KeptList>
        {pendingClaims.map(({ id, items, reason }) => (
          <li key={id} className="pack-line">
            <span>
              {items.map(({ itemId, qty }) => `${qty}× ${nameOf(itemId)}`).join(", ")}
              <small> {t(`claims.reason.${reason}`, {}, reason.replaceAll("_", " "))}</small>
            </span>
            {onCollectPendingClaim && (
              <HudButton pending={pending} onPress={() => onCollectPendingClaim(id, "bag")}>
                {t("claims.toPack", {}, "Collect to Pack")}
              </HudButton>
            )}
            {onCollectPendingClaim && hasBuiltHouse && (
              <HudButton pending={pending} onPress={() => onCollectPendingClaim(id, "storage")}>
                {t("claims.toCabinet", {}, "To Cabinet")}
              </HudButton>
            )}
          </li>
        ))}
      </KeptList>
    </section>
  );
}

function DropZone() {
  const { bag, pending, onDrop } = useGoods();
  const { t } = useI18n();
  const [over, setOver] = useState(false);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the inspector's buttons drop by key
    <div
      className={over ? "drop-zone is-drag-over" : "drop-zone"}
      onDragOver={(event) => {
        event.preventDefault();
        setOver(true);
      }}
      onDragLeave={() => setOver(false)}
      onDrop={(event) => {
        event.preventDefault();
        setOver(false);
        const from = readDraggedSlot(event.dataTransfer.getData("text/plain"));
        const stack = from && from.area !== "storage" ? slotAt(bag, undefined, from) : null;
        if (from && stack && !pending) onDrop(from, stack.qty);
      }}
    >
      {t("pack.dropHere", {}, "Drag item here to drop onto shore")}
    </div>
  );
}

/** What is taken leaves its place empty while the bag is open: somebody may be about to press what lies beside it. */
function GroundStrip() {
  const { nearbyGroundItems = [], onPickup, pending } = useGoods();
  const { t } = useI18n();
  if (!onPickup) return null;
  return (
    <section aria-label={t("pack.onGround", {}, "Items on the ground within reach")}>
      <h3>{t("pack.nearby", {}, "Nearby on ground:")}</h3>
      <KeptList className="pack-ground">
        {nearbyGroundItems.map((item) => {
          const itemId = groundItemId(item);
          return (
            <li key={item.id}>
              <HudButton pending={pending} onPress={() => onPickup(item.id)}>
                <ItemArt itemId={itemId} size={24} />
                {nameOfItem(t, itemId)}
                {item.qty > 1 && ` ×${item.qty}`}
                <small>{t("action.pickUp", {}, "Pick up")}</small>
              </HudButton>
            </li>
          );
        })}
      </KeptList>
    </section>
  );
}

function groundItemId({ itemId, resource }: NearbyItem): string {
  if (itemId) return itemId;
  if (resource === "Vurozore") return "VUROZORE";
  return resource === "Shorestone" ? "SHORESTONE" : "VUDADOROV";
}
