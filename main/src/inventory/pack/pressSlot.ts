/*
 * Turns a press or double press on a slot into one of the pack's actions. A press first finishes a
 * move in progress, then tries the shift shortcut, and otherwise just selects. Nothing here
 * changes the bag: it is read to choose an action, and the callbacks do the rest.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { HOTBAR_SIZE, type Inventory, type SlotRef } from "@brindova/content/items/types";
import { checkScrollLearn, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { usableBagSlots } from "@brindova/rules/inventory/slots";
import type { PackActions } from "../goods";
import { sameSlotRef, slotAt } from "../slots/refs";
import type { SlotMoves } from "../slots/useSlotMoves";

/** What pressing a slot does. The rules of goods decide whether it works. */

export function pressSlot(
  place: SlotRef,
  withShift: boolean,
  bag: Inventory,
  moves: SlotMoves,
  actions: PackActions,
): void {
  const { source, select, setSource } = moves;
  // With a source set, shift is ignored. Pressing the source itself moves nothing and merely ends
  // the move.
  if (source) {
    if (!sameSlotRef(source, place)) {
      actions.onMove(source, place);
      select(place);
    }
    setSource(null);
  } else if (withShift && slotAt(bag, undefined, place)) sendAcross(place, bag, actions);
  else select(place);
}

/** Between the hotbar and the backpack; gear that finds no place is put on. */
function sendAcross(place: SlotRef, bag: Inventory, { onMove, onEquipToggle }: PackActions): void {
  if (place.area !== "bag") {
    onEquipToggle(place);
    return;
  }
  const isInHotbar = place.index < HOTBAR_SIZE;
  // The search covers the other half: from hotbar slot 2 it runs from HOTBAR_SIZE up to the last
  // usable slot, from the backpack over 0 to HOTBAR_SIZE - 1.
  const [from, to] = isInHotbar ? [HOTBAR_SIZE, usableBagSlots(bag)] : [0, HOTBAR_SIZE];
  const free = bag.slots.findIndex((stack, index) => index >= from && index < to && !stack);
  const item = slotAt(bag, undefined, place);
  if (free >= 0) onMove(place, { area: "bag", index: free });
  else if (item && ITEM_CATALOG[item.itemId].equipSlot) onEquipToggle(place);
}

/** The one thing that is done with an item of its kind. */
export function actAtOnce(
  place: SlotRef,
  bag: Inventory,
  who: { level: number; knowledge: ScrollKnowledge },
  { onUse, onLearnScroll, onEquipToggle }: PackActions,
): void {
  const stack = slotAt(bag, undefined, place);
  if (!stack) return;
  const { category, scrollId, equipSlot } = ITEM_CATALOG[stack.itemId];
  if (category === "consumable") onUse(place);
  else if (scrollId) {
    // A scroll that can't be learned yet ends here; it doesn't fall through to equipping.
    if (onLearnScroll && checkScrollLearn(scrollId, who.level, who.knowledge).ok) onLearnScroll(place);
  } else if (equipSlot || place.area === "equip") onEquipToggle(place);
}
