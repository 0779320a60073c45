import { CHART_HOUSE_COMPONENTS } from "@brindova/content/game/hearts-charts";
import { itemDefinition } from "@brindova/content/items/catalog";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import type { Ingredient } from "@brindova/content/recipes/types";

/** What players call an item; an id that the catalogue lacks stands for itself. */
export const nameOfItem = (itemId: string) => itemDefinition(itemId)?.name ?? itemId;

/** "3× Vurozore, 1× Reedbinding" */
export function ingredientList(ingredients: readonly Ingredient[]): string {
  return ingredients.map(({ itemId, qty }) => `${qty}× ${nameOfItem(itemId)}`).join(", ");
}

/** "1 Frame", "2 Lens Assembly" */
export function countedItems(counts: Readonly<Record<string, number>>): string[] {
  return Object.entries(counts).map(([itemId, count]) => `${count} ${nameOfItem(itemId)}`);
}

/** The fitted parts of a building: "1 Frame + 1 Footing". */
export function joinComponents(
  components: Readonly<Record<string, number>> = CHART_HOUSE_COMPONENTS,
): string {
  return countedItems(components).join(" + ");
}

/** "6 Wood, 4 Stone", and glass only where it takes some. */
export function woodStoneGlass({ Vurozore, Shorestone, Vudadorov }: LegacyResourceCounts): string {
  const glass = Vudadorov > 0 ? `, ${Vudadorov} Glass` : "";
  return `${Vurozore} Wood, ${Shorestone} Stone${glass}`;
}
