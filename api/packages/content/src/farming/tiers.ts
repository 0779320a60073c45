/** Tiers beyond the last count as the last, and what is no tier as the first. */
function ofTier(values: readonly [number, number, number], tier: number | undefined): number {
  if (tier === 2) return values[1];
  return tier !== undefined && tier >= 3 ? values[2] : values[0];
}

/** What a Storage Silo adds. */
export function siloCapacityForTier(tier?: number): number {
  return ofTier([250, 600, 1200], tier);
}

/** What a Farm Barn adds. */
export function barnCapacityForTier(tier?: number): number {
  return ofTier([150, 350, 700], tier);
}

/** The share of a recipe's output that a Farm Barn's mill gives. */
export function millOutputForTier(tier?: number): number {
  return ofTier([1, 1.25, 1.5], tier);
}

/** In tiles. */
export function scarecrowRadiusForTier(tier?: number): number {
  return ofTier([7.5, 9.5, 14.5], tier);
}

/** In tiles. */
export function lanternWardForTier(tier?: number): number {
  return ofTier([5, 8, 12], tier);
}

/** How long a night in a House keeps a character well rested. */
export function houseRestDurationMsForTier(tier?: number): number {
  return ofTier([180_000, 360_000, 600_000], tier);
}

/** The slots of a House's Cabinet. */
export function cabinetSlotsForTier(tier?: number): number {
  return ofTier([36, 72, 108], tier);
}
