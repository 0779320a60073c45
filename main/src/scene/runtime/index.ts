import { Game, Scene } from "./Game";
import { Circle, Rectangle } from "./shapes";
import { TEXTURE_EVENTS } from "./textures";

export type { GameConfig } from "./Game";
export type { RuntimeCamera } from "./RuntimeCamera";
export type { PointerRecord, RuntimeInput } from "./RuntimeInput";
export type { RuntimeKey, RuntimeKeyboard } from "./RuntimeKeyboard";
export type { ScaleManager } from "./ScaleManager";

/**
 * The small scene runtime of both world scenes: frames, keys, pointers and a 2D camera. What is seen of the world is
 * drawn by the 3D renderer; the canvas here is the surface that takes touches and clicks.
 */
export const SceneRuntime = {
  CANVAS: 1,
  Game,
  Scene,
  Scale: { RESIZE: 3, CENTER_BOTH: 1 },
  Math: {
    Clamp: (value: number, min: number, max: number) => Math.max(min, Math.min(max, value)),
    Linear: (a: number, b: number, t: number) => a + (b - a) * t,
  },
  Geom: { Circle, Rectangle },
  Textures: { Events: TEXTURE_EVENTS },
} as const;

export { Game, Scene };
