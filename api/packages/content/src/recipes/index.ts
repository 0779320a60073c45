export * from "./lookup";
export * from "./regional";
export type { Ingredient, Recipe, RecipeCategory } from "./types";
