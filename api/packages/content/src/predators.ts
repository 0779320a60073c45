/** How the animals can look that hunt in the wilds. */
export const PREDATOR_MODELS = Object.freeze(["wolf", "raptor", "charger_bull", "apex_tyrant"] as const);

export type PredatorModel = (typeof PREDATOR_MODELS)[number];
