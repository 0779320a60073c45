/*
 * Gives the name to show for a recipe: the output item's translated name where the two names are
 * equal in the catalog, otherwise the recipe's own through told.
 */
import { itemDefinition } from "@brindova/content/items/catalog";
import type { Recipe } from "@brindova/content/recipes/types";
import type { I18nContext } from "../../i18n";
import { itemName } from "../../i18n/content-names";
import { told } from "../../i18n/told";

/** Most recipes are named after what they make. */
export function recipeName(
  { t, locale }: Pick<I18nContext, "t" | "locale">,
  { name, outputItemId }: Pick<Recipe, "name" | "outputItemId">,
): string {
  return itemDefinition(outputItemId)?.name === name ? itemName(t, outputItemId, name) : told(locale, name);
}
