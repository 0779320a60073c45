import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import type { Recipe } from "@brindova/content/recipes/types";
import { DEFAULT_LOCALE, type I18nContext } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";

/**
 * Only English has words of its own for every recipe. In other languages it is called after what it makes, and says what
 * that is good for.
 */

type Language = Pick<I18nContext, "t" | "locale">;

export function recipeName({ t, locale }: Language, { name, outputItemId }: Recipe): string {
  if (locale === DEFAULT_LOCALE) return name;
  const [, variant] = name.split(" · ");
  const made = nameOfItem(t, outputItemId);
  return variant ? `${made} · ${told(locale, variant)}` : made;
}

export function recipeSummary({ locale }: Pick<Language, "locale">, recipe: Recipe): string {
  if (locale === DEFAULT_LOCALE) return recipe.summary;
  return told(locale, ITEM_CATALOG[recipe.outputItemId as ItemId].summary);
}

/** The words on the button. */
export function craftVerb({ t, locale }: Language, { actionLabel }: Pick<Recipe, "actionLabel">): string {
  return (locale === DEFAULT_LOCALE && actionLabel) || t("craft.craftAction", {}, "Craft");
}
