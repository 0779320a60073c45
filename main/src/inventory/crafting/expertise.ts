import {
  type CraftExpertise,
  practiceForRecipe,
  resolveCraftExpertise,
  stationExpertiseCap,
} from "@brindova/content/crafting/practice";
import type { JoineryShelfProps } from "./joinery/JoineryShelf";
import type { PracticeToolkitShelfProps } from "./toolkit/PracticeToolkitShelf";

/** The crafts that can be practised at a machine. */
export interface Practised {
  joinery?: JoineryShelfProps;
  technical?: PracticeToolkitShelfProps;
  /** Of the pavilion around the machine. */
  stationTier?: number;
}

/** What the maker's practice saves of this recipe's materials here. */
export function expertiseAt(place: Practised, recipeId: string): CraftExpertise | undefined {
  const { joinery, technical, stationTier = 1 } = place;
  const practice = practiceForRecipe(recipeId);
  const view =
    practice === "joinery" ? joinery?.view : technical?.practice === practice ? technical?.view : undefined;
  if (!practice || !view) return undefined;
  return resolveCraftExpertise(practice, view.rank, view.toolkit?.cap ?? 1, stationExpertiseCap(stationTier));
}
