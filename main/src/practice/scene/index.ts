/*
 * Puts the running sample into a page element: a 3D engine with its canvas below, and a game with
 * a transparent canvas above that takes the pointers. While the page is hidden the game loop
 * sleeps. The function handed back takes it all down again.
 */
import { randomSpawnPoint } from "@brindova/content/shorelines";
import { WorldEngine3D } from "../../engine3d/WorldEngine3D";
import { Game } from "../../scene/runtime";
import type { PracticeControl, PracticeSnapshot } from "../types";
import { PracticeScene } from "./PracticeScene";

/** Starts the sample in an element of the page. What it answers ends it. */
export function createPracticeScene(
  container: HTMLElement,
  control: PracticeControl,
  onSnapshot: (snapshot: PracticeSnapshot) => void,
): () => void {
  const spawn = randomSpawnPoint();
  if (getComputedStyle(container).position === "static") container.style.position = "relative";
  const engine = new WorldEngine3D(container);
  Object.assign(engine.canvas.style, { zIndex: "0", pointerEvents: "none" });
  const canvas = document.createElement("canvas");
  Object.assign(canvas.style, { zIndex: "1", opacity: "0" });

  // The game is given a class and not an object, so this one carries the arguments in from the
  // enclosing call.
  class Sample extends PracticeScene {
    constructor() {
      super({ container, control, engine, spawn, onSnapshot });
    }
  }
  const { clientWidth: width, clientHeight: height } = container;
  const game = new Game({ scene: Sample, parent: container, canvas, width, height });
  const scene = game.activeScene as Sample;
  const listeners = new AbortController();
  const sleepWhileHidden = () => {
    if (!document.hidden) {
      game.loop.wake();
      return;
    }
    scene.release();
    game.loop.sleep();
  };
  document.addEventListener("visibilitychange", sleepWhileHidden, { signal: listeners.signal });

  return () => {
    // The scene goes first, while the game and the engine it works with still exist.
    scene.dispose();
    listeners.abort();
    game.destroy(true);
    engine.dispose();
  };
}
