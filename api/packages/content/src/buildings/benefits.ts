/** What the tiers of a building give, as its ladder promises. Farm buildings are under `farming/`. */

/** Tiers beyond the last count as the last. */
function ofTier<Value>(values: readonly [Value, ...Value[]], tier = 1): Value {
  return values[Math.min(values.length, Math.max(1, Math.trunc(tier) || 1)) - 1];
}

/** A crafting pavilion's share more of experience, and of what is refined or eaten. */
export interface PavilionBonus {
  xp: number;
  output: number;
}

const PAVILIONS: readonly [PavilionBonus, ...PavilionBonus[]] = [
  { xp: 0, output: 0 },
  { xp: 0.1, output: 0 },
  { xp: 0.2, output: 0.1 },
  { xp: 0.3, output: 0.2 },
  { xp: 0.4, output: 0.25 },
];

export function pavilionBonusForTier(tier?: number): PavilionBonus {
  return ofTier(PAVILIONS, tier);
}

/** How much faster stamina comes back on a bench than beside it. */
export function benchRestForTier(tier?: number): number {
  return ofTier([3, 4, 5], tier);
}

/** How much faster one goes near a pennant, and how near that is in tiles. */
export function tailwindForTier(tier?: number): { speed: number; reach: number } {
  return ofTier(
    [
      { speed: 1.05, reach: 12 },
      { speed: 1.08, reach: 12 },
      { speed: 1.12, reach: 20 },
    ],
    tier,
  );
}

/** How many listings a player with such a store has on the market at once. Without one it is as with the first. */
export function marketListingsForTier(tier?: number): number {
  return ofTier([4, 10, 20], tier);
}

/** Added to what the trader in such a store pays. */
export function storeBarterForTier(tier?: number): number {
  return ofTier([0, 0.08, 0.15], tier);
}

/** How many letters a player's inbox keeps. */
export function lettersKeptForTier(tier?: number): number {
  return ofTier([100, 150, 250], tier);
}

/** Of how many regions a lookout tower shows the homesteads on its owner's map. */
export function regionsSeenForTier(tier?: number): number {
  return ofTier([1, 2, Infinity], tier);
}
