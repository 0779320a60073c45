/** Where a chest is best seen: from the south one looks at it. */
const BACKS = [
  [0, -1],
  [1, 0],
  [-1, 0],
  [0, 1],
] as const;

/** From the middle of its cell, in metres. */
export const CHEST_TO_ROCK_M = 0.6;

/**
 * Whoever opens a chest stands in the middle of its cell, and not in the chest: it has its back to the rock. This is the way
 * there, in cells; nothing where there is no rock beside it.
 */
export function backOfChest(
  isRock: (east: number, south: number) => boolean,
): readonly [east: number, south: number] | undefined {
  return BACKS.find(([east, south]) => isRock(east, south));
}
