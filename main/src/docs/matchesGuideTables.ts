import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { CIVIC_PROJECTS } from "@brindova/content/cities";
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { SCROLL_CATALOG } from "@brindova/content/scrolls/catalog";
import type { GuideFeature } from "./registry/types";

const namesIn = (table: object) =>
  Object.values(table).map(({ name }: { name: string }) => name.toLowerCase());

/** What a search reads of each table, by the ids that features use. Further names of the same tables don't count. */
const SEARCHED_TEXTS: Readonly<Record<string, readonly string[]>> = {
  ITEM_CATALOG: namesIn(ITEM_CATALOG),
  SCROLL_CATALOG: SCROLL_CATALOG.flatMap(({ name, effectSummary, family }) =>
    [name, effectSummary, family].map((text) => text.toLowerCase()),
  ),
  BUILDING_HIERARCHY: namesIn(BUILDING_HIERARCHY),
  INTERIOR_MACHINES: namesIn(INTERIOR_MACHINES),
  CRAFT_RECIPES: namesIn(CRAFT_RECIPES),
  CROP_CATALOG: namesIn(CROP_CATALOG),
  CIVIC_PROJECTS: namesIn(CIVIC_PROJECTS),
};

/** Whether a table that the feature names holds the words, which come in lower case. */
export function matchesGuideTables(feature: Pick<GuideFeature, "content_tables">, query: string): boolean {
  return Object.entries(SEARCHED_TEXTS).some(
    ([id, texts]) => feature.content_tables.includes(id) && texts.some((text) => text.includes(query)),
  );
}
