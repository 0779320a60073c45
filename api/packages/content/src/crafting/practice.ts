/*
 * Works out how much material a craft needs once practice is counted. A recipe id leads to a
 * practice, the maker's rank is capped by toolkit and station, the resulting rank picks a rate,
 * and the rate lowers the summed inputs of a batch. The specialist table stands beside this path
 * and feeds the toolkit recipes.
 */
import { needs, type Recipe } from "../recipes/types";
import { deepFreeze } from "../table";

/** How practice in a craft saves material. */

export type Practice = "joinery" | "masonry" | "lightcraft" | "cultivation";

/**
 * A recipe that isn't listed belongs to no practice, and its lookup gives undefined.
 */
export const RECIPE_PRACTICES: ReadonlyMap<string, Practice> = new Map<string, Practice>([
  ["mill-timber", "joinery"],
  ["bind-reedbinding", "joinery"],
  ["fire-structural-brick", "masonry"],
  ["craft-lenspane", "lightcraft"],
  ["grow-flower", "cultivation"],
]);

const LAYOUT_CHOICES = ["FRAME", "FOOTING", "LENS_ASSEMBLY"] as const;

/**
 * Joinery has no entry, as its kits are built separately. The literal types let a part serve as an
 * item id and a machine as a station.
 */
export const SPECIALIST_PRACTICES = deepFreeze({
  masonry: {
    title: "Masonry",
    machine: "MACHINE_WORKBENCH",
    level: 3,
    part: "FOOTING",
    inputs: { BRICK: 2, SHORESTONE: 2 },
    variant: "form-granite-base",
    combination: "assemble-granite-windbreak",
    layout: { prompt: "Which part supports the floor of an upper room?", choices: LAYOUT_CHOICES },
  },
  lightcraft: {
    title: "Lightcraft",
    machine: "MACHINE_OPTICS",
    level: 5,
    part: "LENS_ASSEMBLY",
    inputs: { LENSPANE: 1, TIMBER: 1, REEDBINDING: 1 },
    variant: "shape-refracting-lens",
    combination: "assemble-refracting-spyglass",
    layout: { prompt: "Which part fits the optical socket in a Chart House?", choices: LAYOUT_CHOICES },
  },
} as const);

export type SpecialistPractice = keyof typeof SPECIALIST_PRACTICES;

/** A discipline's permanent toolkit, or its finer form, which uses up a fitted part. Not among the ordinary recipes. */
export function toolkitRecipe(practice: SpecialistPractice, isUpgrade: boolean): Recipe {
  // Masonry gives "make-masonry-kit" for 2 BRICK and 2 SHORESTONE, or "upgrade-masonry-kit" for 1
  // FOOTING. Every kit puts out BUILD_MALLET, so the recipe id tells them apart, not the item.
  const { title, machine, level, part, inputs } = SPECIALIST_PRACTICES[practice];
  return {
    id: `${isUpgrade ? "upgrade" : "make"}-${practice}-kit`,
    name: isUpgrade ? `Fine ${title} Kit` : `${title} Kit`,
    outputItemId: "BUILD_MALLET",
    outputQty: 1,
    minLevel: level,
    xpReward: 0,
    category: "tools",
    requiredMachine: machine,
    inputs: needs(isUpgrade ? { [part]: 1 } : inputs),
    summary: isUpgrade ? "Upgrade your own kit in place." : "A permanent toolkit for this discipline.",
  };
}

/** What is saved of the inputs, in percent by rank. */
export const EXPERTISE_RATES = deepFreeze([0, 0, 5, 10] as const);

/**
 * Doubles as the index into EXPERTISE_RATES, so both must grow together.
 */
export type ExpertiseRank = 0 | 1 | 2 | 3;

export interface CraftExpertise {
  practice: Practice;
  rank: ExpertiseRank;
  rate: number;
}

export function practiceForRecipe(recipeId: string): Practice | undefined {
  return RECIPE_PRACTICES.get(recipeId);
}

/**
 * Tiers 1 and 2 cap the rank at their own number; from tier 3 on the station no longer holds it
 * down.
 */
export function stationExpertiseCap(stationTier: number): ExpertiseRank {
  return stationTier === 1 || stationTier === 2 ? stationTier : 3;
}

/** The least of what the maker, the toolkit and the station allow. */
export function resolveCraftExpertise(
  practice: Practice,
  practiceRank: ExpertiseRank,
  toolkitCap: ExpertiseRank,
  stationCap: ExpertiseRank,
): CraftExpertise {
  // A maker of rank 3 with a toolkit cap of 2 at a station cap of 3 works at rank 2 and saves 5
  // percent.
  const rank = Math.min(practiceRank, toolkitCap, stationCap) as ExpertiseRank;
  return { practice, rank, rate: EXPERTISE_RATES[rank] };
}

export interface AdjustedInput {
  itemId: string;
  base: number;
  needed: number;
}

/** Saved is what is whole: of a part of a unit all of it is needed. */
export function expertiseAdjustedInputs(
  inputs: readonly { itemId: string; qty: number }[],
  batch: number,
  expertise?: Pick<CraftExpertise, "rate"> | null,
): AdjustedInput[] {
  // Lines for the same item are summed before rounding. At 10 percent, two lines of 5 become 10
  // and need 9; rounded apart they would need 5 each and save nothing.
  const bases = new Map<string, number>();
  for (const { itemId, qty } of inputs) bases.set(itemId, (bases.get(itemId) ?? 0) + qty * batch);
  const rate = expertise?.rate ?? 0;
  // Adding 99 before the floor rounds whole quantities up: at 10 percent, 7 gives 729 / 100 and
  // still needs 7. Without expertise the rate is 0 and needed equals base.
  return [...bases].map(([itemId, base]) => ({
    itemId,
    base,
    needed: Math.floor((base * (100 - rate) + 99) / 100),
  }));
}
