import { cloudAt } from "../light/noise";

/** What ground and plants have to agree about. */

/** A marsh has standing water where the clouds of the noise rise above this. */
export const POOL = 0.58;
/** From this share of forest on there is a wood, whose floor is bare between its thickets. */
export const WOOD = 0.45;

/** How thickly bushes and ferns stand at a place of a wood, 0 to 1, in metres of the world. */
export const thicketAt = (x: number, z: number): number => cloudAt(z * 1.4 + 17, x * 1.4 + 41);
