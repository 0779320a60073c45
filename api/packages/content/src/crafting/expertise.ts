/*
 * Supplies the wording for craft ranks and for the accomplishments of joinery. The ranks are found
 * by position, so their order matters: 0 is Learner and 3 is Artisan.
 */
import { deepFreeze } from "../table";

/** By rank, from 0. */
export const CRAFT_EXPERTISE_RANKS = deepFreeze(["Learner", "Practised", "Skilled", "Artisan"] as const);

/** In the words of joinery; masonry and lightcraft have their own for the same accomplishments. */
export const CRAFT_ACCOMPLISHMENTS = deepFreeze({
  "first-preparation": "Mill Timber",
  "first-component": "Fit a Frame",
  "first-installed-output": "Install your Frame in a Wayboard",
  "matching-toolkit": "Make a Joinery Kit",
  "functional-variant": "Make a Bowed Frame",
  "two-compatible-techniques": "Make a Painted Bowed Frame",
  "second-purpose": "Use a Frame in an upper room or basement",
  "station-independence": "Refine at a second public Workbench",
  "accepted-component-job": "Supply a Frame for a named project",
  "lasting-place": "Make a Frame fitted in a Lookout Walk or Home Lookout",
  "design-demonstration": "Match the Wayboard sign and canopy",
} as const);

/**
 * Follows the keys above, so a new entry widens the type. Cultivation words several of the same
 * ids in its own table.
 */
export type CraftAccomplishment = keyof typeof CRAFT_ACCOMPLISHMENTS;
