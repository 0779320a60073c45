import { itemDefinition } from "@brindova/content/items/catalog";
import { BUILD_FOCUS, GATHER_FOCUS } from "@brindova/content/items/effects";
import type { Inventory, ItemDefinition, ResourceName, Slot } from "@brindova/content/items/types";
import { table } from "@brindova/content/table";
import { vigorSpeedAt } from "./consume";

const gatherTimes = (rows: Record<ResourceName, number>) => table(rows);

/** One gathering without a tool, in milliseconds. */
export const BASE_GATHER_MS = gatherTimes({
  CoastalFiber: 1300,
  Vurozore: 1350,
  Shorestone: 1450,
  Vudadorov: 950,
});

const OTHER_GATHER_MS = 1200;
const SHORTEST_GATHER_MS = 450;

/** How long one gathering takes with the best tool carried. */
export function gatherDurationMs(resource: string, bag: Inventory, rate = 1, now = Date.now()): number {
  const { mainhand, offhand } = bag.equipment;
  const tool = bestFactor(bag, [mainhand, offhand], GATHER_FOCUS, ({ gatherResource, speedMultiplier }) =>
    gatherResource === resource ? speedMultiplier : undefined,
  );
  const baseMs = BASE_GATHER_MS[resource as ResourceName] ?? OTHER_GATHER_MS;
  const speed = Math.max(0.5, rate * tool * vigorSpeedAt(bag, now));
  return Math.max(SHORTEST_GATHER_MS, Math.round(baseMs / speed));
}

/** How much faster the best tool carried and Sea Vigor make building. */
export function bagBuildSpeed(bag: Inventory, now = Date.now()): number {
  const held = [bag.equipment.mainhand];
  const tool = bestFactor(bag, held, BUILD_FOCUS, ({ buildMultiplier }) => buildMultiplier);
  return Math.round(tool * vigorSpeedAt(bag, now) * 1000) / 1000;
}

/** The best single tool counts, and more so in a hand or in the selected hotbar slot. */
function bestFactor(
  { slots, selectedHotbar }: Inventory,
  held: readonly Slot[],
  focus: { hand: number; selected: number },
  factorOf: (item: ItemDefinition) => number | undefined,
): number {
  let best = 1;
  const consider = (stack: Slot | undefined, weight: number) => {
    const item = stack && stack.qty > 0 ? itemDefinition(stack.itemId) : undefined;
    const factor = item && factorOf(item);
    if (factor) best = Math.max(best, 1 + (factor - 1) * weight);
  };
  for (const stack of held) consider(stack, focus.hand);
  consider(slots[selectedHotbar], focus.selected);
  for (const stack of slots) consider(stack, 1);
  return best;
}
