import {
  createDefaultSilo,
  type FarmItemId,
  farmSiloCapacity,
  siloTotal,
} from "@brindova/content/farming/silo";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { ReactNode } from "react";
import type { FarmGroup, Goods } from "../InventoryScreen/props";
import { filledSlots } from "../slots/refs";

export interface FarmTabProps extends Goods, FarmGroup {
  characterLevel: number;
  knowledge: ScrollKnowledge;
  /** One section alone, for a single building. */
  lockedView?: FarmSection;
  /** Of the plot that was opened: what can be fitted over it, and what is. */
  coverShelf?: ReactNode;
  hasCover?: boolean;
  hasWindbreak?: boolean;
}

export type FarmSection = "plots" | "silo" | "barn" | "neighbours";

/** What a farmer has at hand, by place. */
export interface FarmGoods {
  inPack(itemId: string): number;
  inSilo(itemId: string): number;
  /** In the house cabinet, which only the barn draws on. */
  atHome(itemId: string): number;
  stored: number;
  capacity: number;
  fillPercent: number;
}

export function farmGoods(props: FarmTabProps): FarmGoods {
  const { bag, houseStorage, hasBuiltHouse, farmSilo = createDefaultSilo(), publicBarn } = props;
  const { siloBuildingCount = 0, barnBuildingCount = 0, maxSiloCapacity } = props;
  const count = (stacks: ReturnType<typeof filledSlots>, itemId: string) =>
    stacks.reduce((sum, { stack }) => sum + (stack.itemId === itemId ? stack.qty : 0), 0);
  const packed = filledSlots("bag", bag.slots);
  const shelved = hasBuiltHouse && houseStorage ? filledSlots("storage", houseStorage.slots) : [];
  const hasSilo = !publicBarn || siloBuildingCount > 0;
  const stored = siloTotal(farmSilo);
  const capacity = maxSiloCapacity ?? farmSiloCapacity(siloBuildingCount, barnBuildingCount);
  return {
    inPack: (itemId) => count(packed, itemId),
    inSilo: (itemId) => (hasSilo ? (farmSilo.counts[itemId as FarmItemId] ?? 0) : 0),
    atHome: (itemId) => count(shelved, itemId),
    stored,
    capacity,
    fillPercent: Math.min(100, Math.round((stored / Math.max(1, capacity)) * 100)),
  };
}

export function plural(count: number, word: string): string {
  return `${count} ${word}${count === 1 ? "" : "s"}`;
}
