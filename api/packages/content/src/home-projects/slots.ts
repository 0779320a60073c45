import { MODULE_FINISH_BY_KIND, type ModuleKind } from "../cabin";
import { applyFrameVariant, type PaintFinish } from "../crafting/joinery";
import { craftRecipe } from "../recipes/lookup";
import type { Ingredient, Recipe } from "../recipes/types";
import { deepFreeze, table } from "../table";
import type { ProjectSite } from "./sites";
import { type FittedComponentItem, PROJECT_MANIFEST_MATERIALS } from "./vocabulary";

/** A place of a project's frame that takes one component. */
export interface ProjectSlot {
  itemId: FittedComponentItem;
  recipeId: string;
  /** Where its socket faces while the site is not turned. */
  orientation: 0 | 90 | 180 | 270;
  /** Whether it takes a crafted piece with its own id. */
  fittedComponent: boolean;
  /** Slots are fitted group by group: the foundation, the frame, then lens and binding. */
  group: "foundation" | "frame" | "lens" | "binding";
}

const slots = <Ids extends string>(rows: Record<Ids, ProjectSlot>) => table(rows);

/** A Community Hall. */
// biome-ignore format: a slot a line
const HALL_SLOTS = slots({
  "footing-1": { itemId: "FOOTING", recipeId: "craft-footing", orientation: 0, fittedComponent: true, group: "foundation" },
  "footing-2": { itemId: "FOOTING", recipeId: "craft-footing", orientation: 90, fittedComponent: true, group: "foundation" },
  "footing-3": { itemId: "FOOTING", recipeId: "craft-footing", orientation: 180, fittedComponent: true, group: "foundation" },
  "frame-1": { itemId: "FRAME", recipeId: "craft-frame", orientation: 0, fittedComponent: true, group: "frame" },
  "frame-2": { itemId: "FRAME", recipeId: "craft-frame", orientation: 90, fittedComponent: true, group: "frame" },
  "frame-3": { itemId: "FRAME", recipeId: "craft-frame", orientation: 180, fittedComponent: true, group: "frame" },
  "frame-4": { itemId: "FRAME", recipeId: "craft-frame", orientation: 270, fittedComponent: true, group: "frame" },
  "binding-1": { itemId: "REEDBINDING", recipeId: "bind-reedbinding", orientation: 0, fittedComponent: false, group: "binding" },
  "binding-2": { itemId: "REEDBINDING", recipeId: "bind-reedbinding", orientation: 180, fittedComponent: false, group: "binding" },
});

/** A Chart House has the first three, a Community Hall the next nine, its expansion those of the court. */
// biome-ignore format: a slot a line
export const PROJECT_SLOTS = slots({
  foundation: { itemId: "FOOTING", recipeId: "craft-footing", orientation: 0, fittedComponent: true, group: "foundation" },
  frame: { itemId: "FRAME", recipeId: "craft-frame", orientation: 0, fittedComponent: true, group: "frame" },
  lens: { itemId: "LENS_ASSEMBLY", recipeId: "craft-lens-assembly", orientation: 180, fittedComponent: true, group: "lens" },
  ...HALL_SLOTS,
  "court-footing-1": HALL_SLOTS["footing-1"],
  "court-footing-2": HALL_SLOTS["footing-2"],
  "court-frame-1": HALL_SLOTS["frame-1"],
  "court-frame-2": HALL_SLOTS["frame-2"],
  "court-frame-3": HALL_SLOTS["frame-3"],
  "court-binding-1": HALL_SLOTS["binding-1"],
  "court-binding-2": HALL_SLOTS["binding-2"],
});

export type ProjectSlotId = keyof typeof PROJECT_SLOTS;

export const PROJECT_SLOT_IDS = deepFreeze(Object.keys(PROJECT_SLOTS) as ProjectSlotId[]);

export interface ResolvedProjectSlot extends ProjectSlot {
  recipe: Recipe;
  /** The finish that a fitted component must have. */
  variant?: (typeof MODULE_FINISH_BY_KIND)[ModuleKind];
}

const MANIFEST: ReadonlySet<string> = new Set(PROJECT_MANIFEST_MATERIALS);

/** A slot with what prepares its component. Throws when tables or a server disagree with each other. */
export function resolveProjectSlot(slotId: ProjectSlotId, finish?: PaintFinish): ResolvedProjectSlot {
  const slot = PROJECT_SLOTS[slotId];
  const { itemId, recipeId, fittedComponent } = slot;
  const plain = craftRecipe(recipeId);
  if (plain?.outputItemId !== itemId || plain.outputQty !== 1 || (finish && itemId !== "FRAME")) {
    throw new Error("The project recipe and blueprint disagree.");
  }
  const recipe = applyFrameVariant(plain, { shape: "straight", finish });
  if (recipe.inputs.some((input) => !MANIFEST.has(input.itemId))) {
    throw new Error("The project recipe uses a material outside the manifest.");
  }
  if (!fittedComponent || itemId === "REEDBINDING") return { ...slot, recipe };
  return { ...slot, recipe, variant: MODULE_FINISH_BY_KIND[itemId] };
}

export function projectSlotInputs(slotId: ProjectSlotId, finish?: PaintFinish): readonly Ingredient[] {
  return resolveProjectSlot(slotId, finish).recipe.inputs;
}

/** Where a slot's socket faces in the world. */
export function slotRotation(slotId: ProjectSlotId, { rotation }: Pick<ProjectSite, "rotation">): number {
  return (rotation + PROJECT_SLOTS[slotId].orientation) % 360;
}
