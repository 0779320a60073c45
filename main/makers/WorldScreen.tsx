/*
 * Mounts a small game whose one scene draws the busy sample world. Gestures and taps change the
 * scene's own zoom and last pick, and every update builds a new world state from the clock and
 * hands it to the engine. The React effect owns the game: unmounting destroys it, and the scene's
 * shutdown event disposes of the engine.
 */
import type { Point } from "@brindova/content/world-geography/units";
import { useEffect, useRef } from "react";
import type { PickResult } from "../src/engine3d/picking/context";
import { WorldEngine3D } from "../src/engine3d/WorldEngine3D";
import { attachCameraInput, type CameraGestures } from "../src/scene/cameraInput";
import { Game, type PointerRecord, Scene } from "../src/scene/runtime";
import { busyPlace } from "./busy-place";

/** Looks, zooms and taps in the 3D world, without a game around it. */
class LookoutScene extends Scene {
  /**
   * Spread last into the sample's own player, so a field set here, for instance through
   * `window.lookout`, replaces the sample's value from the next update on.
   */
  readonly player: Partial<Point> = {};
  zoom = 1.3;
  tapped: PickResult | undefined;
  engine!: WorldEngine3D;
  gestures!: CameraGestures;

  override create(): void {
    const parent = this.game.canvas.parentElement!;
    this.engine = new WorldEngine3D(parent);
    const { cameraState, followCamera } = this.engine;
    const zoomBy = (factor: number) => {
      this.zoom = cameraState.zoomBy(this.zoom, factor, "world");
    };
    const canLookInFirstPerson = () => cameraState.perspective === "first-person";
    const options = {
      surface: parent,
      orbit: followCamera,
      canLookInFirstPerson,
      onAimSelect: () => this.aim(),
    };
    this.gestures = attachCameraInput(
      this,
      () => true,
      zoomBy,
      () => followCamera.reset(),
      options,
    );
    this.input.on("pointerup", (pointer: PointerRecord) => {
      const { clientX, clientY } = pointer.event;
      this.gestures.tap(pointer, () => {
        this.tapped = this.engine.pick(clientX, clientY);
      });
    });
    this.events.once("shutdown", () => this.engine.dispose());
  }

  aim(): void {
    this.tapped = this.engine.pickAtReticle();
  }

  override update(time: number, delta: number): void {
    this.gestures.sync();
    const state = busyPlace(time / 1000, this.player);
    // The state brings a zoom of 1.3 of its own; without the override here `zoomBy` would change
    // nothing on the screen. `busyPlace` and the engine are given seconds, hence the divisions by
    // 1000.
    this.engine.render({ ...state, zoom: this.zoom }, delta / 1000);
  }
}

declare global {
  interface Window {
    /** For stories and for the console. */
    lookout?: LookoutScene;
  }
}

export function WorldScreen() {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const game = new Game({ scene: LookoutScene, parent: place.current ?? undefined });
    window.lookout = game.activeScene as LookoutScene;
    return () => game.destroy(true);
  }, []);
  return <main ref={place} style={{ position: "fixed", inset: 0 }} aria-label="World" />;
}
