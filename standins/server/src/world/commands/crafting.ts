/*
 * Prices a recipe at a machine, then makes it. Both commands first go through `recipeAt`, which
 * checks the station, the distance and the recipe. `CRAFT_QUOTE` leaves its quote on the player,
 * where a newer one replaces it, and `CRAFT_ITEM` accepts only that quote and uses it up, so each
 * craft needs a quote before it.
 */
import { randomUUID } from "node:crypto";
import type { Slot } from "@brindova/content/items/types";
import { getMachine, machineWorldPosition } from "@brindova/content/machines";
import { CRAFT_RECIPES, craftBatchLimit } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { craftRecipe } from "@brindova/rules/play/craft";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../players";
import { isPublic, type World } from "../World";
import { type Handlers, settle } from "./handler";
import { requireReach } from "./reach";

const REACH = 200;
const QUOTE_MS = 60_000;

interface CraftRequest {
  structure_id: string;
  machine_id: string;
  recipe_id: string;
  batch_qty?: number;
}

/** Making things at a machine: first the exact price, then the piece. */
export const CRAFTING: Handlers = {
  CRAFT_QUOTE: (world, player, request) => {
    const recipe = recipeAt(world, player, request);
    // The craft must ask for this capped number: with a limit of 5, a request for 8 is quoted as
    // 5, and crafting 8 on that quote is refused.
    const batch = Math.min(craftBatchLimit(recipe), request.batch_qty ?? 1);
    const expiresAt = Date.now() + QUOTE_MS;
    const id = randomUUID();
    player.quote = { id, recipeId: recipe.id, batch, expiresAt };
    const { bag, houseStorage } = player.record;
    const lines = recipe.inputs.map(({ itemId, qty }) => {
      const needed = qty * batch;
      // The backpack counts first, the cabinet only for the rest. If 12 are needed, with 7 in the
      // bag and 3 in the house, the line says 7, 3 and 2 missing.
      const backpack = Math.min(needed, count(bag.slots, itemId));
      const hasHouse = world.homeOf(player.account.id) !== undefined;
      const cabinet = hasHouse ? Math.min(needed - backpack, count(houseStorage.slots, itemId)) : 0;
      return { itemId, needed, backpack, cabinet, missing: needed - backpack - cabinet };
    });
    const outputQuantity = recipe.outputQty * batch;
    const quote = { id, recipeId: recipe.id, batch, outputQuantity, expiresAt, lines, destination: "bag" };
    return { data: { quote } };
  },
  CRAFT_ITEM: (world, player, request) => {
    const recipe = recipeAt(world, player, request);
    const { quote } = player;
    const batch = request.batch_qty ?? 1;
    // Without a quote the comparison of recipes fails, so `quote.batch` is never read from null.
    const isQuoted = quote?.id === request.quote_id && quote?.recipeId === recipe.id && quote.batch === batch;
    if (!isQuoted || quote.expiresAt < Date.now()) {
      throw new Refusal("QUOTE_EXPIRED", "Review the materials once more.");
    }
    // Cleared before the rule runs: a quote serves one attempt, even if `settle` then refuses it.
    player.quote = null;
    return settle(world, player, craftRecipe(world.goodsOf(player), recipe, batch));
  },
};

function recipeAt(world: World, player: LivePlayer, request: CraftRequest): Recipe {
  const station = world.structure(request.structure_id);
  const machine = getMachine(request.machine_id);
  // Others' stations count only if they are public, and unfinished ones not at all. Whatever fails
  // here leaves `place` undefined.
  const isUsable = station?.complete && (isPublic(station) || station.ownerId === player.account.id);
  const isHere = isUsable && machine?.building === station.templateId;
  const place = isHere ? machineWorldPosition(station, machine) : undefined;
  requireReach(player, place, REACH, "Walk up to the machine.");
  const recipe = CRAFT_RECIPES.find(({ id }) => id === request.recipe_id);
  // An unknown recipe has no required machine, so this comparison refuses it too.
  if (recipe?.requiredMachine !== request.machine_id) {
    throw new Refusal("NOT_FOUND", "That can't be made at this machine.");
  }
  return recipe;
}

function count(slots: readonly Slot[], itemId: string): number {
  return slots.reduce((sum, stack) => sum + (stack?.itemId === itemId ? stack.qty : 0), 0);
}
