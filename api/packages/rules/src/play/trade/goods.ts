/*
 * Carries the bound mark from materials to what is made of them. `makeGoods` crafts first and
 * `turnedInto` then compares the maker before and after, so the crafting itself needs no knowledge
 * of binding. `planGoods` foretells the same mark without making anything.
 */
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
  { inputs, outputItemId }: { inputs: Goods; outputItemId: string },
): MakerOutcome {
  return turnedInto(maker, made, inputs, [{ itemId: outputItemId }]);
}

type Goods = readonly { itemId: string }[];

/** The same where several things come of it, as when something is taken apart. */
export function turnedInto(maker: Maker, made: MakerOutcome, used: Goods, gained: Goods): MakerOutcome {
  if (!made.ok) return made;
  const after = { ...maker, ...made.changes };
  const itemIds = used.map(({ itemId }) => itemId);
  const { stewardship, bound } = boundUse(maker, after, itemIds);
  // The gain is measured, not taken from the recipe, so it holds for any batch: 2 owned before and
  // 5 after bind 3.
  const more = (itemId: string) => ownedUnits(after, itemId) - ownedUnits(maker, itemId);
  // A single bound material is enough to bind the whole gain; with none, the list is empty and the
  // stewardship from `boundUse` stands.
  const kept = (bound.size > 0 ? gained : []).reduce(
    (all, { itemId }) => withBound(all, itemId, more(itemId)),
    stewardship,
  );
  return { ...made, changes: { ...made.changes, stewardship: kept } };
}

export function planGoods(
  maker: Maker,
  recipe: Recipe,
  batchQty?: number,
  expertise?: CraftExpertise,
  pavilionTier?: number,
): CraftPlan & { buyerBound: boolean } {
  const plan = planCraft(maker, recipe, batchQty, expertise, pavilionTier);
  // Free units count as spent first. With 10 owned and 4 bound, needing 6 leaves the result free,
  // while needing 7 binds it.
  const buyerBound = plan.lines.some(
    ({ itemId, needed }) => needed > ownedUnits(maker, itemId) - boundUnits(maker, itemId),
  );
  // A plan with something missing is not marked as bound, whatever its lines say.
  return { ...plan, buyerBound: buyerBound && plan.lines.every(({ missing }) => missing === 0) };
}
