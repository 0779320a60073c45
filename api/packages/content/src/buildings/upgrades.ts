import type { BuildingUpgrade } from "./ladders";
import { buildingDefinition } from "./requirements";

/** The rung above a building's tier, if there is one. */
export function nextUpgrade(templateId: string, currentTier: number): BuildingUpgrade | undefined {
  return buildingDefinition(templateId)?.upgrades.find(({ tier }) => tier === currentTier + 1);
}

/** The whole price of a rung, by item id and in the order in which it is shown. */
export function upgradeCostItems({
  cost,
  refinedCost = {},
}: Pick<BuildingUpgrade, "cost" | "refinedCost">): Record<string, number> {
  return costItems([
    ["VUROZORE", cost.Vurozore],
    ["SHORESTONE", cost.Shorestone],
    ["VUDADOROV", cost.Vudadorov],
    ...Object.entries(refinedCost),
  ]);
}

/** Adds amounts up by item id; what costs nothing is left out. */
export function costItems(
  amounts: readonly (readonly [itemId: string, quantity: number])[],
): Record<string, number> {
  const items: Record<string, number> = {};
  for (const [itemId, quantity] of amounts) {
    if (quantity > 0) items[itemId] = (items[itemId] ?? 0) + quantity;
  }
  return items;
}
