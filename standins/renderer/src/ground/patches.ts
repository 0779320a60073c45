import { cloudAt } from "../light/noise";

/** What ground and plants have to agree about. */

/** A marsh has standing water where the clouds of the noise rise above this. */
export const POOL = 0.58;
/** From this share of forest on there is a wood, whose floor is bare between its thickets. */
export const WOOD = 0.45;

/**
 * How high the water of a marsh has risen around a place, 0 to 1, in metres of the world. The noise repeats each 64 m,
 * but with this the pools don't.
 */
export function waterAt(x: number, z: number): number {
  const risen = cloudAt(x * 0.29 + 7, z * 0.29 + 3);
  return Math.min(1, Math.max(0.4, 0.4 + (risen - 0.3) * 2));
}

/** How thickly bushes and ferns stand at a place of a wood, 0 to 1, in metres of the world. */
export const thicketAt = (x: number, z: number): number =>
  0.7 * cloudAt(z * 1.4 + 17, x * 1.4 + 41) + 0.3 * cloudAt(x * 0.37, z * 0.37);
