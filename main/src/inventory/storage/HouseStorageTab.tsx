/*
 * Draws the house cabinet next to the carried pack and turns presses, double presses, drags and
 * right-clicks on slots into transfer requests. One SlotMoves state is shared by the slots and the
 * bar below them: it holds the selected slot and, between the two presses of a move, the slot to
 * move from. Contents are read from props and useGoods, and changes go out through callbacks, so a
 * slot shows its new contents only when new data comes in. Slot gestures send nothing unless the
 * cabinet is accessible and no request is pending.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import {
  EQUIPMENT_SLOTS,
  HOTBAR_SIZE,
  type HouseCabinet,
  type Inventory,
  type SlotRef,
} from "@brindova/content/items/types";
import { cabinetUsedSlots } from "@brindova/rules/inventory/cabinet";
import { backpackSlotCount } from "@brindova/rules/inventory/slots";
import { type MouseEvent, type ReactNode, useState } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { isByTouch } from "../../page/isByTouch";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { KeptRoom } from "../../ui/KeptRoom";
import { StatusLine } from "../../ui/StatusLine";
import { type StorageGroup, useGoods } from "../goods";
import { type CategoryChoice, CategoryFilter, isOutside } from "../slots/CategoryFilter";
import { ItemSlot } from "../slots/ItemSlot";
import { filledSlots, sameSlotRef, slotAt, slotRefKey } from "../slots/refs";
import { type SlotMoves, useSlotMoves } from "../slots/useSlotMoves";
import "./storage.css";

interface HouseStorageTabProps extends StorageGroup {
  storage: HouseCabinet;
}

/** The house cabinet beside the pack. */
export function HouseStorageTab(props: HouseStorageTabProps) {
  const { storage, canAccessStorage } = props;
  const { bag, carryUsed, carryCapacity, pending = false, onSort } = useGoods();
  const { t } = useI18n();
  // firstFilled runs only to set the initial state. Later changes to the contents leave the
  // selection where it is, even when its slot becomes empty.
  const moves = useSlotMoves(() => firstFilled(bag, storage));
  // The category reaches the slots only as their dimmed flag. No slot is left out of the grid, so
  // positions and addresses stay the same under any filter.
  const [category, setCategory] = useState<CategoryChoice>("all");
  // Needed for whatever sends a request from a slot. Selecting a slot doesn't ask for it, so goods
  // can still be looked at from outside the house or during a request.
  const isFree = canAccessStorage && !pending;

  // A waiting source comes first, so Shift has no effect on the second press of a move. Without a
  // source, a Shift press on an empty slot, or while isFree is false, falls through to a plain
  // selection.
  const press = (place: SlotRef, event: MouseEvent) => {
    const stack = slotAt(bag, storage, place);
    if (moves.source) {
      // With storage:3 as source, a press on bag:0 sends the transfer from storage:3 to bag:0. A
      // press on storage:3 itself sends nothing.
      if (!sameSlotRef(moves.source, place) && isFree) {
        props.onStorageTransfer(moves.source, place);
        // The selection follows the goods, so the transfer bar turns to the destination.
        moves.select(place);
      }
      // Runs whether or not a transfer was sent. This is how pressing the source again ends the
      // move, and a refused press doesn't leave the source waiting either.
      moves.setSource(null);
    } else if (event.shiftKey && stack && isFree) props.onStorageQuickTransfer(place, stack.qty);
    else moves.select(place);
  };
  // Keyed by equipment slot. The names serve both as labels in slot() and as captions in the
  // equipped group, so a new equipment slot needs an entry here.
  const wornName = {
    mainhand: t("pack.main", {}, "Main"),
    offhand: t("pack.off", {}, "Off"),
    pack: t("pack.pack", {}, "Pack"),
  };
  // Builds a slot of any of the three areas, so cabinet, pack and worn gear share the same
  // gestures. The React key includes the area, which keeps bag:0 and storage:0 apart. Shown
  // numbers are one higher than the index.
  const slot = (place: SlotRef, caption?: string) => {
    const stack = slotAt(bag, storage, place);
    const name = stack && nameOfItem(t, stack.itemId);
    return (
      <ItemSlot
        key={slotRefKey(place)}
        place={place}
        stack={stack}
        moves={moves}
        caption={caption}
        label={
          place.area === "equip"
            ? wornName[place.slot]
            : t("pack.slot", { number: place.index + 1 }, "Slot {{number}}")
        }
        title={
          stack
            ? t(
                "storage.slotHelp",
                { name, count: stack.qty },
                "{{name}} ×{{count}} (Shift+Click to transfer)",
              )
            : t("pack.emptySlot", {}, "Empty slot")
        }
        dimmed={isOutside(category, stack)}
        canDrag={isFree}
        canDropOn={canAccessStorage}
        onPress={press}
        onDoublePress={() => isFree && stack && props.onStorageQuickTransfer(place, stack.qty)}
        onMenu={(_, event) => {
          // Only a cabinet stack of two or more can be split. Returning before preventDefault
          // leaves the browser's own menu in place in the other cases.
          if (place.area !== "storage" || !stack || stack.qty < 2 || !isFree) return;
          event.preventDefault();
          props.onStorageSplit(place.index);
        }}
        onDropped={(from, to) => {
          // canDropOn looks at access alone, so a drop made while a request is pending has to be
          // turned away here.
          if (!isFree) return;
          props.onStorageTransfer(from, to);
          moves.select(to);
        }}
      />
    );
  };
  // Without access these buttons are disabled, while a running request is passed on separately as
  // pending. Sorting the pack goes through here too, so it also needs cabinet access in this view.
  const action = (key: string, english: string, act: () => void, look?: "primary") => (
    <HudButton look={look} pending={pending} disabled={!canAccessStorage} onPress={act}>
      {t(key, {}, english)}
    </HudButton>
  );
  // Counts filled equipment slots. The heading sets the count against a fixed 3, which has to
  // agree with the length of EQUIPMENT_SLOTS.
  const worn = EQUIPMENT_SLOTS.filter((place) => bag.equipment[place]).length;
  // Quick slots and backpack are two ranges of the same bag.slots: the quick slots take the
  // indices below HOTBAR_SIZE, and the backpack starts at HOTBAR_SIZE. Dropping that offset would
  // show the quick slots twice and address the wrong goods.
  return (
    <div className="storage-view">
      <section className="pack-column">
        <h3>
          {t("hud.storage", {}, "House Cabinet")} ({cabinetUsedSlots(storage)}/{storage.slots.length})
        </h3>
        <div className="pack-line">
          {action(
            "storage.storeMaterials",
            "Store Materials",
            () => props.onDepositMaterials("materials"),
            "primary",
          )}
          {action("storage.quickStack", "Quick Stack", () => props.onDepositMaterials("quick_stack"))}
          {action("storage.sortCabinet", "Sort Cabinet", props.onStorageSort)}
        </div>
        {!canAccessStorage && (
          <StatusLine tone="warning">
            {t(
              "storage.stepInside",
              {},
              "Step inside your finished House to deposit, organize, or withdraw items from your House Cabinet.",
            )}
          </StatusLine>
        )}
        <CategoryFilter
          label={t("storage.filter", {}, "Filter cabinet and pack items")}
          prefix="storage-filter"
          panelId="cabinet"
          active={category}
          select={setCategory}
        />
        {moves.source && (
          <div className="pack-line pack-moving">
            <span>
              {t("storage.tapDest", {}, "Tap any destination slot across your Cabinet or Pack to transfer")}
            </span>
            <HudButton onPress={() => moves.setSource(null)}>{t("common.cancel", {}, "Cancel")}</HudButton>
          </div>
        )}
        <SlotGroup id="cabinet" label={t("storage.slots", {}, "Cabinet storage slots")}>
          {storage.slots.map((_, index) => slot({ area: "storage", index }))}
        </SlotGroup>
      </section>
      <section
        aria-label={t("storage.packSide", {}, "Your carried pack for cabinet transfer")}
        className="pack-column"
      >
        <h3>
          {t("storage.yourPack", {}, "Your Pack")} (
          {t("storage.load", { load: `${carryUsed}/${carryCapacity}` }, "{{load}} wt")})
        </h3>
        <div className="pack-line">{action("storage.sortPack", "Sort Pack", onSort)}</div>
        <h4>
          {t("inv.equipped", {}, "Equipped")} ({worn}/3)
        </h4>
        <SlotGroup label={t("storage.wornSlots", {}, "Equipped gear transfer slots")}>
          {EQUIPMENT_SLOTS.map((place) => slot({ area: "equip", slot: place }, wornName[place]))}
        </SlotGroup>
        <h4>
          {t("inv.backpack", {}, "Backpack")} ({backpackSlotCount(bag)})
        </h4>
        <SlotGroup label={t("storage.backpackSlots", {}, "Backpack transfer slots")}>
          {Array.from({ length: backpackSlotCount(bag) }, (_, index) =>
            slot({ area: "bag", index: HOTBAR_SIZE + index }),
          )}
        </SlotGroup>
        <h4>{t("inv.quickSlots", {}, "Quick Slots (1–6)")}</h4>
        <SlotGroup label={t("storage.quickSlots", {}, "Hotbar transfer slots")}>
          {Array.from({ length: HOTBAR_SIZE }, (_, index) => slot({ area: "bag", index }, String(index + 1)))}
        </SlotGroup>
      </section>
      <TransferBar key={slotRefKey(moves.selected)} {...props} moves={moves} />
    </div>
  );
}

/**
 * The id is given only for the cabinet grid, where it has to equal the panelId passed to
 * CategoryFilter.
 */
function SlotGroup({ id, label, children }: { id?: string; label: string; children: ReactNode }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a set of fields would be drawn with a frame
    <div role="group" id={id} aria-label={label} className="slot-grid">
      {children}
    </div>
  );
}

/**
 * The parent keys this bar by the selected address, so choosing another slot mounts a new bar and
 * forgets the remembered item. Selecting the same slot again keeps it.
 */
function TransferBar(props: HouseStorageTabProps & { moves: SlotMoves }) {
  const { storage, moves, canAccessStorage } = props;
  const { bag, pending } = useGoods();
  const { t, locale } = useI18n();
  const label = t("storage.controls", {}, "Cabinet transfer controls");
  const place = moves.selected;
  const found = slotAt(bag, storage, place);
  const [itemId, setItemId] = useState(found?.itemId);
  // Setting state while rendering makes React render again at once, and the comparison ends the
  // loop after one round. An empty slot doesn't reset itemId: after the last piece is taken, found
  // is null and the bar goes on with that item at quantity 0.
  if (found && found.itemId !== itemId) setItemId(found.itemId);
  // The bar stays when the last piece has gone: one press too many would meet the slots below it, and move what lies there.
  const stack = found ?? (itemId && { itemId, qty: 0 });
  // Reached only if the slot has been empty ever since this bar was mounted, since otherwise
  // itemId still names what lay there.
  if (!stack) {
    return (
      <section aria-label={label} className="storage-transfer">
        {isByTouch()
          ? t("storage.emptyHintByTouch", {}, "Tap an item in your House Cabinet or Pack to transfer it.")
          : t(
              "storage.emptyHint",
              {},
              "Select any item in your House Cabinet or Pack to transfer · Drag across panes · Double-click or Shift+Click to quick-transfer · Right-click Cabinet stacks to split ½.",
            )}
      </section>
    );
  }
  const { maxStack, weight, summary } = ITEM_CATALOG[stack.itemId];
  const isStored = place.area === "storage";
  // The quick transfer goes to the other side, so the wording depends on where the stack lies.
  // Worn gear counts as the pack's side and gets the store labels.
  const [one, all] = isStored
    ? [t("storage.takeOne", {}, "Take 1 to Pack"), t("storage.takeAll", {}, "Take All")]
    : [t("storage.storeOne", {}, "Store 1 in Cabinet"), t("storage.storeAll", {}, "Store All")];
  // The check on found disables the buttons while the bar shows a remembered item at quantity 0,
  // so no transfer goes out for an empty slot.
  const action = (name: string, act: () => void) => (
    <HudButton pending={pending} disabled={!canAccessStorage || !found} onPress={act}>
      {name}
    </HudButton>
  );
  return (
    <section aria-label={label} className="storage-transfer">
      <ItemArt itemId={stack.itemId} size={44} />
      <p>
        <b>{nameOfItem(t, stack.itemId)}</b>{" "}
        <span className="tag">
          {isStored ? t("storage.inCabinet", {}, "In Cabinet") : t("storage.inPack", {}, "In Pack")}
        </span>{" "}
        ×{stack.qty}/{maxStack} · {t("pack.itemWeight", { weight }, "Wt {{weight}}")}
        <small>{told(locale, summary)}</small>
      </p>
      {action(one, () => props.onStorageQuickTransfer(place, 1))}
      <KeptRoom shown={stack.qty > 1}>
        {action(`${all} (×${stack.qty})`, () => props.onStorageQuickTransfer(place, stack.qty))}
      </KeptRoom>
      {action(
        sameSlotRef(moves.source, place)
          ? t("storage.cancelMove", {}, "Cancel Move")
          : t("storage.moveSwap", {}, "Move / Swap"),
        () => moves.setSource(moves.source ? null : place),
      )}
      {place.area === "storage" && (
        <KeptRoom shown={stack.qty >= 2}>
          {action(t("storage.splitHalf", {}, "Split Stack ½"), () => props.onStorageSplit(place.index))}
        </KeptRoom>
      )}
    </section>
  );
}

/**
 * Cabinet goods come before pack goods, and worn gear isn't considered. With an empty cabinet and
 * a pack whose first stack is at index 4, the result is bag:4. With nothing in either, it is
 * bag:0, an empty slot that makes the bar show its hint.
 */
function firstFilled(bag: Inventory, storage: HouseCabinet): SlotRef {
  const [first] = [...filledSlots("storage", storage.slots), ...filledSlots("bag", bag.slots)];
  return first?.ref ?? { area: "bag", index: 0 };
}
