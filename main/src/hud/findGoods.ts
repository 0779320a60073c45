/*
 * Guides the player to what a craft lacks. A wanted item is first matched with recipes the player
 * can make and with machines among the game's targets. The nearest such machine becomes the
 * guide's goal, and its recipe is stored for that kind of machine. Without one, the search for
 * resources takes over.
 */
import { type RecipeLike, stationStatusText } from "@brindova/content/crafting-access";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { useShellServices } from "../harbour/shell/shell";
import { guideTo } from "../harbour/shell/view";
import { useActor, useGame } from "../harbour/shell/world";
import { lastMadeAt } from "../inventory/crafting/workplace";
import { requestResourceFocus } from "../maps/resource-search/focus";
import { store } from "../page/readStored";

/** Leads to what a craft lacks: to a machine nearby that makes it, else to where it is gathered. */
export function useFindGoods(): (focusId: string) => void {
  const shell = useShellServices();
  const game = useGame();
  const actor = useActor();
  return (focusId) => {
    // Recipes know the bare item id, so the prefix goes here, while the resource search gets the
    // focus id unchanged. Without an actor there is no distance to measure, and the search takes
    // over as well.
    const maker = actor && makerNearby(game, actor, focusId.replace(/^item:/, ""));
    guideTo(shell, maker?.machine.id ?? null);
    if (maker) store(lastMadeAt(maker.recipe.requiredMachine), maker.recipe.id);
    else requestResourceFocus(focusId);
  };
}

/** The nearest machine in sight where the player can make an item by now. */
export function makerNearby(
  { targets, you }: Pick<GameState, "targets" | "you">,
  player: Readonly<Point>,
  itemId: string,
): { machine: GameTarget; recipe: Recipe } | undefined {
  const level = you.characterStats?.level ?? 1;
  // A recipe counts as known when the station has no status text to give for it.
  const isKnown = (recipe: RecipeLike) =>
    !stationStatusText(recipe, level, you.knowledge, recipe.requiredMachine);
  // Pairs each fitting recipe with each machine of its kind, then takes the nearest pair, or
  // undefined if there is none. The colon in the prefix matters: "machine:near:MACHINE_SAW" fits,
  // "machine-site:here:MACHINE_SAW" does not.
  return CRAFT_RECIPES.filter((recipe) => recipe.outputItemId === itemId && isKnown(recipe))
    .flatMap((recipe) =>
      targets
        .filter(({ id }) => id.startsWith("machine:") && id.endsWith(`:${recipe.requiredMachine}`))
        .map((machine) => ({ machine, recipe })),
    )
    .sort((a, b) => planeDistance(a.machine, player) - planeDistance(b.machine, player))[0];
}
