import { cos, sin } from "../steady-math";
import { deepFreeze } from "../table";
import { DRIFTLINE_ANCHOR, type Point } from "../world-geography/units";

/** A den beside the start whose creature bites. Lengths are world units. */
export const NIBBLER_HOLLOW = deepFreeze({
  id: "driftline-nibbler-hollow",
  name: "Nibbler Hollow",
  center: { x: DRIFTLINE_ANCHOR.x + 352, y: DRIFTLINE_ANCHOR.y + 744 },
  /** Where somebody recovers whom it has beaten. */
  safe: { x: DRIFTLINE_ANCHOR.x + 528, y: DRIFTLINE_ANCHOR.y + 744 },
  /** The creature's ground. */
  radius: 112,
  /** From here the den is seen. */
  viewRadius: 448,
  hp: 3,
  biteDamage: 10,
});

const STAKES = 14;

/** Small flags stand around the creature's ground. */
export const NIBBLER_STAKES: readonly Point[] = deepFreeze(
  Array.from({ length: STAKES }, (_, index) => {
    const { center, radius } = NIBBLER_HOLLOW;
    const angle = (index / STAKES) * Math.PI * 2;
    return { x: center.x + cos(angle) * radius, y: center.y + sin(angle) * radius };
  }),
);
