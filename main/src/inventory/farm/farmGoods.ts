import type { FarmStructure } from "@brindova/content/farming/protection";
import {
  createDefaultSilo,
  type FarmItemId,
  siloCapacityWith,
  siloTotal,
} from "@brindova/content/farming/silo";
import type { FarmGroup, Goods } from "../goods";
import { filledSlots } from "../slots/refs";

export interface FarmTabProps {
  farm: FarmGroup;
  /** One section alone, for a single building. */
  lockedView?: FarmSection;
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

export function farmGoods(
  { bag, houseStorage, hasBuiltHouse }: Pick<Goods, "bag" | "houseStorage" | "hasBuiltHouse">,
  { farmBuildings, farmSilo = createDefaultSilo(), publicBarn }: FarmGroup,
): FarmGoods {
  const count = (stacks: ReturnType<typeof filledSlots>, itemId: string) =>
    stacks.reduce((sum, { stack }) => sum + (stack.itemId === itemId ? stack.qty : 0), 0);
  const packed = filledSlots("bag", bag.slots);
  const shelved = hasBuiltHouse && houseStorage ? filledSlots("storage", houseStorage.slots) : [];
  const hasSilo = !publicBarn || countBuilt(farmBuildings, "FARM_SILO") > 0;
  const stored = siloTotal(farmSilo);
  const capacity = siloCapacityWith(farmBuildings);
  return {
    inPack: (itemId) => count(packed, itemId),
    inSilo: (itemId) => (hasSilo ? (farmSilo.counts[itemId as FarmItemId] ?? 0) : 0),
    atHome: (itemId) => count(shelved, itemId),
    stored,
    capacity,
    fillPercent: Math.min(100, Math.round((stored / Math.max(1, capacity)) * 100)),
  };
}

export function countBuilt(buildings: readonly FarmStructure[], ...templates: string[]): number {
  return buildings.filter(({ templateId }) => templates.includes(templateId)).length;
}
