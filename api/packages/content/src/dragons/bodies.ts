import { table } from "../table";

/** How dragons are built and hold themselves, for whoever draws them and whoever asks what a pointer meets. */

export interface DragonBuild {
  legs: 0 | 2 | 4;
  wings: boolean;
  /** Length of body and tail as a share of the usual. */
  long: number;
  bulk: number;
}

/** By a dragon's slug. */
// biome-ignore format: a row a line
export const DRAGON_BUILDS = table({
  tideglow:    { legs: 4, wings: true,  long: 1,    bulk: 0.92 },
  brinecrest:  { legs: 2, wings: true,  long: 1,    bulk: 1.15 },
  siltcoil:    { legs: 4, wings: false, long: 1.6,  bulk: 0.72 },
  bramblehide: { legs: 4, wings: true,  long: 1.05, bulk: 0.8 },
  shaleback:   { legs: 4, wings: false, long: 0.9,  bulk: 1.4 },
  windvane:    { legs: 0, wings: true,  long: 1.7,  bulk: 0.66 },
  cinderwake:  { legs: 4, wings: true,  long: 1.1,  bulk: 1 },
  rimevane:    { legs: 4, wings: true,  long: 1,    bulk: 1 },
  ironjaw:     { legs: 4, wings: true,  long: 0.95, bulk: 1.25 },
  gloomveil:   { legs: 4, wings: true,  long: 1.25, bulk: 0.82 },
} satisfies Record<string, DragonBuild>);

/** From its feet to its shoulders, in metres. */
export const shoulderHeightM = ({ legs, bulk }: DragonBuild): number =>
  (legs === 0 ? 0.25 : 0.78) + 0.5 * bulk;

/** The head's tilt in radians, metres that it ducks, and how far the wings are spread, 0 to 1. */
interface DragonBearing {
  head: number;
  duck: number;
  spread: number;
}

export const AT_EASE: DragonBearing = { head: 0, duck: 0, spread: 0 };

/** By a dragon's state; in all others it is at ease. */
// biome-ignore format: a row a line
export const DRAGON_BEARINGS: Readonly<Record<string, DragonBearing | undefined>> = table({
  bask_rest:         { head: 0.55,  duck: 0.38, spread: 0.15 },
  stalk_concealed:   { head: 0.4,   duck: 0.46, spread: 0 },
  perch_survey:      { head: -0.2,  duck: 0.1,  spread: 0 },
  alert_inspect:     { head: -0.32, duck: 0,    spread: 0 },
  intimidate_circle: { head: -0.2,  duck: 0,    spread: 0.7 },
  warn_strike:       { head: -0.5,  duck: -0.1, spread: 1 },
  interact_engaged:  { head: 0.42,  duck: 0.22, spread: 0 },
});

/** How far a dragon turns its head to look at somebody, in radians. */
export const FARTHEST_LOOK = 1.1;
/** Metres of air below it from which on it counts as flying. */
export const FLIES_FROM_M = 0.8;
