import {
  applyFrameVariant,
  FINE_JOINERY_KIT_RECIPE_ID,
  type FrameConfiguration,
  JOINERY_KIT_RECIPE_ID,
  joineryKitRecipe,
  PAINT_FINISHES,
  type PaintFinish,
} from "@brindova/content/crafting/joinery";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import type { Player } from "@brindova/protocol/gameState";
import type { Translate } from "../../../i18n";

/** What a joiner can make here, by what they have learned. */

export type JoineryProgress = NonNullable<Player["joinery"]>;

export const CRAFT_FRAME_RECIPE = CRAFT_RECIPES.find(({ id }) => id === "craft-frame") as Recipe;

export function hasLearned({ rank, lessons = [] }: JoineryProgress, lesson: "bowed" | "painted"): boolean {
  return lessons.includes(lesson) && (lesson === "painted" || rank >= 1);
}

/** The Frame always; a kit as long as it is the next one. */
export function joineryPlans({ rank, toolkit }: JoineryProgress): Recipe[] {
  const kits = [
    rank >= 1 && !toolkit && JOINERY_KIT_RECIPE_ID,
    rank >= 2 && toolkit?.cap === 2 && FINE_JOINERY_KIT_RECIPE_ID,
  ];
  const recipes = kits.flatMap((id) => (id && joineryKitRecipe(id)) || []);
  return [CRAFT_FRAME_RECIPE, ...recipes];
}

/** What was chosen, as far as it was learned. */
export function frameWish(
  view: JoineryProgress,
  shape: FrameConfiguration["shape"],
  finish: PaintFinish | undefined,
): FrameConfiguration {
  return {
    shape: hasLearned(view, "bowed") ? shape : "straight",
    ...(finish && hasLearned(view, "painted") && { finish }),
  };
}

export function frameName(configuration: FrameConfiguration): string {
  return applyFrameVariant(CRAFT_FRAME_RECIPE, configuration).name;
}

export function finishName(t: Translate, finish?: PaintFinish): string {
  return finish
    ? t(`joinery.finish.${finish}`, {}, PAINT_FINISHES[finish].label)
    : t("joinery.natural", {}, "Natural");
}

/** By their numbers. A painted one says so, or nobody would know which it is. */
export function straightFrameOptions(
  t: Translate,
  frames: readonly { id: string }[],
  folio: JoineryProgress["configuredFrames"],
): { id: string; label: string }[] {
  return frames.map(({ id }, index) => {
    const label = t("build.frameNumber", { number: index + 1 }, "Straight Frame {{number}}");
    const finish = folio?.find((frame) => frame.id === id)?.finish;
    return { id, label: finish ? `${label} · ${finishName(t, finish)}` : label };
  });
}
