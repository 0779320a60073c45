import type { Point } from "@brindova/content/world-geography/units";
import type { FollowCamera } from "../engine3d/followCamera";

/** What the page asks of the view. */
interface Gaze {
  /** A direction in the world, of length 1, in which there is something to see. The view turns there once. */
  lookTowards?: Readonly<Point>;
  reducedMotion: boolean;
}

export type GazeWish = Pick<Gaze, "lookTowards">;

export function gazeOnce(wish: Gaze, camera: Pick<FollowCamera, "gaze">): void {
  if (!wish.lookTowards) return;
  camera.gaze(wish.lookTowards, wish.reducedMotion);
  wish.lookTowards = undefined;
}
