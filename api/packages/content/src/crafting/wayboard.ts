import { deepFreeze } from "../table";

/** The shapes of the sign and of the canopy. */
export const WAYBOARD_DESIGNS = deepFreeze({
  "flat-flat": ["straight", "straight"],
  "curve-flat": ["bowed", "straight"],
  "flat-curve": ["straight", "bowed"],
} as const);

export type WayboardDesign = keyof typeof WAYBOARD_DESIGNS;

/** The frame that each socket takes. */
export const WAYBOARD_SOCKET_SHAPES = deepFreeze({ sign: "straight", canopy: "bowed" } as const);

export type WayboardSocket = keyof typeof WAYBOARD_SOCKET_SHAPES;

/** In world units: from the owner's house, and from the player. */
export const WAYBOARD_HOME_RADIUS = 320;
export const WAYBOARD_STAND_RADIUS = 128;
