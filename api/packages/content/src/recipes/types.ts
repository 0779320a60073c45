import type { MachineId } from "../machines";

export interface Ingredient {
  itemId: string;
  qty: number;
}

export type RecipeCategory = "tools" | "gear" | "materials" | "provisions";

/** One thing that can be made at a machine. */
export interface Recipe {
  id: string;
  name: string;
  /** The word on the craft button; "Craft" without one. */
  actionLabel?: string;
  outputItemId: string;
  outputQty: number;
  minLevel: number;
  xpReward: number;
  category: RecipeCategory;
  requiredMachine: MachineId;
  /** The scroll that must be known; its own level then counts too. */
  requiredScrollId?: string;
  inputs: readonly Ingredient[];
  summary: string;
}

/** Ingredients in the order written: `needs({ TIMBER: 2, REEDBINDING: 1 })`. */
export function needs(amounts: Readonly<Record<string, number>>): Ingredient[] {
  return Object.entries(amounts).map(([itemId, qty]) => ({ itemId, qty }));
}
