import type { Point } from "@brindova/content/world-geography/units";
import type { PickResult } from "../../engine3d/picking/context";
import { isDoubleTap } from "../../rendering/touchGestures";
import { startPointerAutoRun } from "./input";
import type { PracticeScene } from "./PracticeScene";

/** In pixels of the view. */
export interface Tap extends Point {
  isTouch: boolean;
}

/**
 * Does the one thing that a tap means. Answers whether it was a tap on plain ground, which a second one can make a double
 * tap.
 */
export function resolveTap(
  scene: PracticeScene,
  tap: Tap,
  _pick: PickResult | undefined,
  isDouble: boolean,
): boolean {
  const now = performance.now();
  if (tap.isTouch && isDoubleTap(scene.lastTap, now, tap.x, tap.y)) {
    startPointerAutoRun(scene, null);
    return false;
  }
  scene.lastTap = tap.isTouch ? { at: now, x: tap.x, y: tap.y } : null;
  if (isDouble) startPointerAutoRun(scene, null);
  return true;
}
