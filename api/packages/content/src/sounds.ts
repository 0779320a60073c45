/** The short effects that rules, server and page play. `tools/sounds/effects.ts` says what each sounds like. */
export type SoundName =
  | "bed-rest"
  | "build-hammer"
  | "cabinet-open"
  | "chalk-scratch"
  | "coin-trade"
  | "critter-skitter"
  | "critter-swat"
  | "glass-pick"
  | "item-drop"
  | "item-pickup"
  | "seal-pull"
  | "stone-chip"
  | "vault-unlock"
  | "wood-chop";
