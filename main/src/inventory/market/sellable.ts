import {
  EQUIPMENT_SLOTS,
  type HouseCabinet,
  type Inventory,
  type SlotRef,
} from "@brindova/content/items/types";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { npcSellPrice } from "@brindova/content/stats/trader";
import { wornPieceRefusal } from "@brindova/rules/play/trade/pieces";
import type { Translate } from "../../i18n";
import { filledSlots, slotRefKey } from "../slots/refs";

/** Something that can be sold from where it lies. */
export interface SellableStack {
  id: string;
  place: SlotRef;
  location: "Pack" | "Equipped" | "Cabinet";
  itemId: string;
  qty: number;
  /** What the trader pays for one. */
  price: number;
}

export function sellableStacks(
  bag: Inventory,
  cabinet: HouseCabinet | undefined,
  perception: number,
  knowledge: ScrollKnowledge,
  storeTier?: number,
): SellableStack[] {
  const worn = EQUIPMENT_SLOTS.flatMap((slot) => {
    const stack = bag.equipment[slot];
    return stack ? [{ ref: { area: "equip", slot } as SlotRef, stack }] : [];
  });
  const stacks = (found: typeof worn, location: SellableStack["location"]) =>
    found
      .filter(({ stack }) => stack.qty > 0)
      .map(({ ref, stack: { itemId, qty } }) => ({
        id: slotRefKey(ref),
        place: ref,
        location,
        itemId,
        qty,
        price: npcSellPrice(itemId, perception, knowledge, storeTier),
      }));
  return [
    ...stacks(filledSlots("bag", bag.slots), "Pack"),
    ...stacks(worn, "Equipped"),
    ...stacks(cabinet ? filledSlots("storage", cabinet.slots) : [], "Cabinet"),
  ];
}

/** How many of a stack can be listed. What came from other players is counted by item, whichever stack it lies in. */
export function listableUnits(
  { itemId, qty }: SellableStack,
  stacks: readonly SellableStack[],
  pieces: Parameters<typeof wornPieceRefusal>[0],
  bound: number,
): number {
  const held = stacks
    .filter((one) => one.itemId === itemId && !wornPieceRefusal(pieces, one.place))
    .reduce((sum, one) => sum + one.qty, 0);
  return Math.max(0, Math.min(qty, held - bound));
}

/** Where a stack lies, in the player's language. */
export function locationName(t: Translate, location: SellableStack["location"]): string {
  if (location === "Equipped") return t("inv.equipped", {}, location);
  return location === "Pack" ? t("market.inPack", {}, "Pack") : t("mail.cabinet", {}, "Cabinet");
}
