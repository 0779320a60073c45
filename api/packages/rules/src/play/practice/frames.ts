/*
 * Checks a wanted Frame against the lessons learned, and turns a finished Frame back into
 * materials. Both ways run the base recipe through applyFrameVariant, so the inputs given back are
 * those of the same configuration that was asked for.
 */
import { applyFrameVariant, type FrameConfiguration } from "@brindova/content/crafting/joinery";
import { craftRecipe as recipeById } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { forDevelopers, ok, type Result, refuse } from "@brindova/content/result";
import { putAway, takeMaterials } from "../materials";
import { type Outcome, type Player, say } from "../player";
import type { Practices } from "./practices";

/** The Frame that somebody wants, if they learned to make it. */
export function frameRecipe(
  practices: Practices,
  configuration: FrameConfiguration,
): Result<{ recipe: Recipe }> {
  const recipe = recipeById("craft-frame");
  const { lessons } = practices;
  if (!recipe) return refuse(forDevelopers("Frames can't be made."));
  // Shape and finish are checked apart, so a painted bowed Frame needs both lessons, and a
  // straight one without a finish needs none.
  if (configuration.shape === "bowed" && !lessons.includes("bowed"))
    return refuse("Learn to bow a Frame first.");
  if (configuration.finish && !lessons.includes("painted")) return refuse("Learn the painted finish first.");
  return ok({ recipe: applyFrameVariant(recipe, configuration) });
}

/** Takes a fitted Frame apart: it is gone, and its materials are back. */
export function disassembleFrame(
  player: Player,
  configuration: FrameConfiguration,
): Outcome<Pick<Recipe, "inputs">> {
  const taken = takeMaterials(player, [{ itemId: "FRAME", qty: 1 }]);
  const recipe = recipeById("craft-frame");
  if (!taken.ok || !recipe) return refuse("You no longer have that Frame.", 2800);
  const { name, inputs } = applyFrameVariant(recipe, configuration);
  // The materials go into the bag and cabinet as they are after the Frame has left, so the slot it
  // freed can hold some of them. On a refusal that result is dropped and the player keeps the
  // Frame.
  const stored = putAway({ ...player, ...taken }, inputs);
  if (!stored) return refuse("Make room in your Backpack or House Cabinet first.", 2800);
  return ok({
    changes: stored,
    inputs,
    sound: "item-pickup",
    ...say(`Took a ${name} apart. Its materials are back.`, 3000),
  });
}
