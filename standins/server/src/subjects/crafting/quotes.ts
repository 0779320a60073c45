import { randomUUID } from "node:crypto";
import type { Slot } from "@brindova/content/items/types";
import { CRAFT_RECIPES, craftBatchLimit } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { craftRecipe } from "@brindova/rules/play/craft";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { settle } from "../../world/settle";
import type { World } from "../../world/World";
import type { Command } from "../subject";
import { requireMachine } from "./machine";

const QUOTE_MS = 60_000;

/** The last price that was named to a player. */
interface Quote {
  id: string;
  recipeId: string;
  batch: number;
  expiresAt: number;
}
const quotes = new WeakMap<LivePlayer, Quote>();

interface CraftRequest {
  structure_id: string;
  machine_id: string;
  recipe_id: string;
}

export const quote: Command<"CRAFT_QUOTE"> = (world, player, request) => {
  const recipe = recipeAt(world, player, request);
  const batch = Math.min(craftBatchLimit(recipe), request.batch_qty ?? 1);
  const named: Quote = {
    ...{ id: randomUUID(), recipeId: recipe.id, batch, expiresAt: Date.now() + QUOTE_MS },
  };
  quotes.set(player, named);
  const { bag, houseStorage } = player.record;
  const hasHouse = world.homeOf(player.account.id) !== undefined;
  const lines = recipe.inputs.map(({ itemId, qty }) => {
    const needed = qty * batch;
    const backpack = Math.min(needed, count(bag.slots, itemId));
    const cabinet = hasHouse ? Math.min(needed - backpack, count(houseStorage.slots, itemId)) : 0;
    return { itemId, needed, backpack, cabinet, missing: needed - backpack - cabinet };
  });
  const outputQuantity = recipe.outputQty * batch;
  return { data: { quote: { ...named, outputQuantity, lines, destination: "bag" } } };
};

export const craft: Command<"CRAFT_ITEM"> = (world, player, request) => {
  const recipe = recipeAt(world, player, request);
  const named = quotes.get(player);
  const batch = request.batch_qty ?? 1;
  const isQuoted = named?.id === request.quote_id && named?.recipeId === recipe.id && named.batch === batch;
  if (!isQuoted || named.expiresAt < Date.now()) {
    throw new Refusal("QUOTE_EXPIRED", "Review the materials once more.");
  }
  quotes.delete(player);
  return settle(world, player, craftRecipe(world.goodsOf(player), recipe, batch));
};

function recipeAt(world: World, player: LivePlayer, request: CraftRequest): Recipe {
  requireMachine(world, player, request.structure_id, request.machine_id);
  const recipe = CRAFT_RECIPES.find(({ id }) => id === request.recipe_id);
  if (recipe?.requiredMachine !== request.machine_id) {
    throw new Refusal("NOT_FOUND", "That can't be made at this machine.");
  }
  return recipe;
}

function count(slots: readonly Slot[], itemId: string): number {
  return slots.reduce((sum, stack) => sum + (stack?.itemId === itemId ? stack.qty : 0), 0);
}
