import { needs, type Recipe } from "../recipes/types";
import { deepFreeze, table } from "../table";

/** The paints of a frame. One without a finish is natural. */
export const PAINT_FINISHES = table({
  "sea-glass": { label: "Sea Glass", color: "#5ea597" },
  ochre: { label: "Ochre", color: "#b98247" },
  oxblood: { label: "Oxblood", color: "#8b4e4e" },
  indigo: { label: "Indigo", color: "#525b87" },
  whitewash: { label: "Whitewash", color: "#decfb3" },
  moss: { label: "Moss", color: "#69784e" },
});

export type PaintFinish = keyof typeof PAINT_FINISHES;
export type FrameShape = "straight" | "bowed";

export interface FrameConfiguration {
  shape: FrameShape;
  finish?: PaintFinish;
}

/** The most configured frames in a player's folio. */
export const CONFIGURED_FRAME_LIMIT = 128;

const VARIANT_NAMES = { painted: "Painted Frame", bowed: "Bowed Frame", both: "Painted Bowed Frame" };

/** The frame recipe for a shape and a finish; the very same recipe for a plain frame. */
export function applyFrameVariant(recipe: Recipe, { shape, finish }: FrameConfiguration): Recipe {
  const isBowed = shape === "bowed";
  if (!isBowed && !finish) return recipe;
  const inputs = recipe.inputs.map((input) =>
    isBowed && input.itemId === "REEDBINDING" ? { ...input, qty: input.qty + 1 } : input,
  );
  if (finish) inputs.push({ itemId: "SEACLAY", qty: 1 });
  const variant = isBowed ? (finish ? "both" : "bowed") : "painted";
  return { ...recipe, name: VARIANT_NAMES[variant], inputs };
}

export const JOINERY_KIT_RECIPE_ID = "make-joinery-kit";
export const FINE_JOINERY_KIT_RECIPE_ID = "upgrade-joinery-kit";

const kitRecipe = (id: string, name: string, inputs: Recipe["inputs"], summary: string): Recipe => ({
  id,
  name,
  outputItemId: "BUILD_MALLET",
  outputQty: 1,
  minLevel: 3,
  xpReward: 0,
  category: "tools",
  requiredMachine: "MACHINE_WORKBENCH",
  inputs,
  summary,
});

/** Toolkits raise how much of a rank's savings counts. They are not among the ordinary recipes. */
const JOINERY_KITS: readonly Recipe[] = deepFreeze([
  kitRecipe(
    JOINERY_KIT_RECIPE_ID,
    "Joinery Kit",
    needs({ TIMBER: 2, REEDBINDING: 1 }),
    "A permanent toolkit with a Skilled cap.",
  ),
  kitRecipe(
    FINE_JOINERY_KIT_RECIPE_ID,
    "Fine Joinery Kit",
    needs({ FRAME: 1 }),
    "Refit your existing toolkit for an Artisan cap.",
  ),
]);

export function joineryKitRecipe(recipeId: string): Recipe | undefined {
  return JOINERY_KITS.find(({ id }) => id === recipeId);
}
