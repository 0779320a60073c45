import type { DisplayObject } from "./runtime/DisplayObject";
import type { Scene } from "./runtime/Game";

/**
 * The painted land of a scene. As the 3D world shows the land, nothing is ever laid here: the layer is there for scenes
 * that draw their own.
 */
export class LandTileLayer {
  readonly scene: Scene;
  readonly depth: number;
  readonly #tiles: DisplayObject[] = [];

  constructor(scene: Scene, depth = -5) {
    this.scene = scene;
    this.depth = depth;
  }

  update(_view: object, isVisible: boolean): void {
    if (!isVisible) this.setVisible(false);
  }

  setVisible(isVisible: boolean): void {
    for (const tile of this.#tiles) tile.setVisible(isVisible);
  }

  destroy(): void {
    for (const tile of this.#tiles.splice(0)) tile.destroy();
  }
}
