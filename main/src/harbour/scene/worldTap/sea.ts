import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import { wayToOwnBoat } from "../../../scene/voyage";
import { isWrapping } from "../place";
import type { TapHandler } from "./tap";

/** In world units. Nearer to the beach one wades. */
const SURF = 64;

const isSea = ({ x, y }: Readonly<Point>): boolean => signedCoastDistance(x, y) < -SURF;

/** Whoever taps the sea from land wants to sail, and hears what leads to a boat. A second tap still runs there. */
export const tapSea: TapHandler = (tap) => {
  const { state, game, pick, point, player, isDouble } = tap;
  if (!player || isDouble || pick?.isScenery || !isWrapping(game)) return false;
  if (!isSea(point) || isSea(player)) return false;
  tap.isTold = true;
  state.model.hint?.(wayToOwnBoat(game));
  return false;
};
