/*
 * Turns a craft request into the recipe, the station and, for some toolkits, the fitted part that
 * it is about, or refuses it. The machine is checked first, then the recipe against that machine,
 * and last the part or the configuration. Nothing is changed here, so the same request can be
 * resolved once for its quote and again for the craft.
 */
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { frameRecipe } from "@brindova/rules/play/practice/frames";
import { type Toolkit, toolkitOf } from "@brindova/rules/play/practice/toolkits";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { granted } from "../../world/settle";
import type { World } from "../../world/World";
import { type FittedPart, isRegular, partsOf } from "../parts/parts";
import { requireMachine } from "./machine";

export type CraftRequest = CommandPayloads["CRAFT_QUOTE"];

/** What somebody wants to make, and where. */
export interface Wish {
  recipe: Recipe;
  station: PlacedStructure;
  /**
   * Where it is set, the batch is one and the craft goes through makeKit.
   */
  toolkit?: Toolkit;
  /** The very part that a toolkit is refitted with. */
  part?: FittedPart;
}

export function wishOf(world: World, player: LivePlayer, request: CraftRequest): Wish {
  const { structure_id, machine_id, recipe_id, configuration } = request;
  const station = requireMachine(world, player, structure_id, machine_id);
  const toolkit = toolkitOf(recipe_id);
  const recipe = toolkit?.recipe ?? CRAFT_RECIPES.find(({ id }) => id === recipe_id);
  // An unknown recipe id leaves the recipe undefined, which equals no machine id, so this one test
  // refuses it too.
  if (recipe?.requiredMachine !== machine_id) {
    throw new Refusal("NOT_FOUND", "That can't be made at this machine.");
  }
  if (toolkit?.cap === 3) return { recipe, station, toolkit, part: partFor(player, recipe, request) };
  // A configured frame gets a recipe worked out from the player's practices; without a
  // configuration the listed recipe is used.
  if (recipe_id === "craft-frame" && configuration) {
    return { ...granted(frameRecipe(player.record.practices, configuration)), station };
  }
  return { recipe, station, toolkit };
}

/** The part that was chosen, if it is one of those that the recipe takes. */
function partFor(player: LivePlayer, { inputs }: Recipe, request: CraftRequest): FittedPart {
  // The frame id stands in only where no part id was sent.
  const { fitted_frame_id, fitted_part_id = fitted_frame_id } = request;
  const part = partsOf(player).find(({ id }) => id === fitted_part_id);
  // Only the first input is compared, so a toolkit's recipe must list the part to be refitted
  // there.
  if (part?.item === inputs[0].itemId && isRegular(part)) return part;
  throw new Refusal("NOT_FOUND", "Choose a fitted part that you still have.");
}
