import type { Scene } from "../runtime";
import { CameraInput } from "./CameraInput";
import type { CameraGestures, CameraInputOptions } from "./types";

export type { CameraGestures, CameraInputOptions, TapCallback } from "./types";

/**
 * Attaches camera input to a world scene until that ends. `zoom` is called with a factor, above 1 to come nearer;
 * `recentre` asks for the view from behind the player.
 */
export function attachCameraInput(
  scene: Scene,
  isEnabled: () => boolean,
  zoom: (factor: number) => void,
  recentre: () => void,
  options?: CameraInputOptions,
): CameraGestures {
  return new CameraInput(scene, isEnabled, zoom, recentre, options);
}
