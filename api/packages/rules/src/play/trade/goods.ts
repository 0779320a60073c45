import type { CraftExpertise } from "@brindova/content/crafting/practice";
import type { Recipe } from "@brindova/content/recipes/types";
import { type CraftPlan, craftRecipe, planCraft } from "../craft";
import { boundUnits, boundUse, type Maker, type MakerOutcome, ownedUnits, withBound } from "./maker";

/** Crafting where goods can be bound. */

export function makeGoods(
  maker: Maker,
  recipe: Recipe,
  batchQty?: number,
  expertise?: CraftExpertise,
  pavilionTier?: number,
): MakerOutcome {
  return madeOf(maker, craftRecipe(maker, recipe, batchQty, expertise, pavilionTier), recipe);
}

/** What is made of bought materials stays with who bought them. */
export function madeOf(
  maker: Maker,
  made: MakerOutcome,
  { inputs, outputItemId }: { inputs: readonly { itemId: string }[]; outputItemId: string },
): MakerOutcome {
  if (!made.ok) return made;
  const after = { ...maker, ...made.changes };
  const itemIds = inputs.map(({ itemId }) => itemId);
  const { stewardship, bound } = boundUse(maker, after, itemIds);
  const qty = bound.size > 0 ? ownedUnits(after, outputItemId) - ownedUnits(maker, outputItemId) : 0;
  return { ...made, changes: { ...made.changes, stewardship: withBound(stewardship, outputItemId, qty) } };
}

export function planGoods(
  maker: Maker,
  recipe: Recipe,
  batchQty?: number,
  expertise?: CraftExpertise,
  pavilionTier?: number,
): CraftPlan & { buyerBound: boolean } {
  const plan = planCraft(maker, recipe, batchQty, expertise, pavilionTier);
  const buyerBound = plan.lines.some(
    ({ itemId, needed }) => needed > ownedUnits(maker, itemId) - boundUnits(maker, itemId),
  );
  return { ...plan, buyerBound: buyerBound && plan.lines.every(({ missing }) => missing === 0) };
}
