import { getMachine, structureCentre } from "@brindova/content/machines";
import { recipeForOutput } from "@brindova/content/recipes/lookup";
import { pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";

/** Where a part of a house is made. */
export interface Bench {
  machineId: string;
  recipeId: string;
  /** The building that one needs for it. */
  building: string;
  /** The nearest one to the house: its machine, or the free bay for it. */
  place?: string;
}

export function benchFor(
  { you, worldStructures = [] }: Pick<GameState, "you" | "worldStructures">,
  itemId: string,
): Bench | undefined {
  const recipe = recipeForOutput(itemId);
  const machine = recipe && getMachine(recipe.requiredMachine);
  const home = you.homeLocation;
  if (!machine || !home) return undefined;
  const { id: machineId, building } = machine;
  const hasIt = ({ machines }: { machines?: readonly string[] }) => machines?.includes(machineId) ?? false;
  const away = (one: (typeof worldStructures)[number]) => pointDistance(structureCentre(one), home);
  const [nearest] = worldStructures
    .filter(({ templateId, complete }) => templateId === building && complete !== false)
    .sort((a, b) => Number(hasIt(b)) - Number(hasIt(a)) || away(a) - away(b));
  const place = nearest && `${hasIt(nearest) ? "machine" : "machine-site"}:${nearest.id}:${machineId}`;
  return { machineId, recipeId: recipe.id, building, place };
}
