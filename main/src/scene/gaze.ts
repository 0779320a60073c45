import type { Point } from "@brindova/content/world-geography/units";
import type { FollowCamera } from "../engine3d/followCamera";

/** What the page asks of the view. */
export interface GazeWish {
  /** A way in the world, of any length, on which there is something to see. The view turns there once. */
  lookTowards?: Readonly<Point>;
}

export function gazeOnce(
  wish: GazeWish & { readonly reducedMotion: boolean },
  camera: Pick<FollowCamera, "gaze">,
): void {
  if (!wish.lookTowards) return;
  camera.gaze(wish.lookTowards, wish.reducedMotion);
  wish.lookTowards = undefined;
}
