import type { SolidCircle, SolidThing } from "../scenery/solids";
import { deepFreeze } from "../table";
import { UNITS_PER_METRE } from "../world-geography/units";
import { SEA_CAVE_ENTRANCES } from "./entrances";

/** The rock behind a mouth and on both sides of it, in metres from the mouth: one comes to it from the south. */
const ROCK: readonly SolidCircle[] = [
  { x: -2, z: -2.4, r: 1.3 },
  { x: 0, z: -2.6, r: 1.3 },
  { x: 2, z: -2.4, r: 1.3 },
  { x: -3, z: -0.3, r: 1.1 },
  { x: 3, z: -0.3, r: 1.1 },
];

/** In metres from the world's corner. */
export const SEA_CAVE_ROCKS: readonly SolidThing[] = deepFreeze(
  SEA_CAVE_ENTRANCES.map((mouth) => {
    const [x, z] = [mouth.x / UNITS_PER_METRE, mouth.y / UNITS_PER_METRE];
    // Nobody may build here, so nothing of it ever has to go.
    const roomM = Number.NEGATIVE_INFINITY;
    return { x, z, roomM, circles: ROCK.map((rock) => ({ x: x + rock.x, z: z + rock.z, r: rock.r })) };
  }),
);
