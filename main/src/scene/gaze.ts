import type { Point } from "@brindova/content/world-geography/units";
import type { FollowCamera } from "../engine3d/followCamera";
import { aheadOf, bearingTowards } from "./buildings/outlook";
import type { Surroundings } from "./buildings/sight";

/** What the page asks of the view. */
export interface GazeWish {
  /** A way in the world, of any length, on which there is something to see. The view turns there once. */
  lookTowards?: Readonly<Point>;
}

/** Past the buildings around, if there are any. */
export function gazeOnce(
  wish: GazeWish & { readonly reducedMotion: boolean },
  camera: Pick<FollowCamera, "gaze">,
  around?: Surroundings,
): void {
  const way = wish.lookTowards;
  wish.lookTowards = undefined;
  if (!way || (way.x === 0 && way.y === 0)) return;
  camera.gaze(around ? aheadOf(bearingTowards(around, way)) : way, wish.reducedMotion);
}
