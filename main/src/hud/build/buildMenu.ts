/** Floors and facings by their names. */

export const FLOOR_CHOICES = [
  { floor: 1, label: "Upper 1 (+1)" },
  { floor: 2, label: "Upper 2 (+2)" },
  { floor: -1, label: "Basement 1 (-1)" },
  { floor: -2, label: "Basement 2 (-2)" },
] as const;

/** By rotation in degrees. */
export const FACING_NAMES = { 0: "South", 90: "West", 180: "North", 270: "East" } as const;
