/*
 * Builds one scene, gives it its camera, input, textures and size, and drives it frame by frame.
 * The constructor puts the canvas in place, makes and furnishes the scene, calls `preload` and
 * `create`, and asks for the first frame. After that `#step` hands the time to `update` and asks
 * for the next frame itself, so the loop goes on only while neither `sleeping` nor `destroyed` is
 * set. A change of size goes its own way, through `#takeSize` to the canvas, the camera and the
 * scale manager.
 */
import { displayFactories } from "./DisplayObject";
import { EventEmitter } from "./EventEmitter";
import { RuntimeCamera } from "./RuntimeCamera";
import { RuntimeInput } from "./RuntimeInput";
import { ScaleManager } from "./ScaleManager";
import { RuntimeLoader, TextureManager } from "./textures";

const FALLBACK_SIZE = { width: 1280, height: 720 };
/**
 * A longer gap between two frames is reported to the scene as this much, so that `update` never
 * gets a huge step after a stall.
 */
const LONGEST_FRAME_MS = 100;

/** A world scene. The game gives it everything but `events` and `add` before it calls `preload` and `create`. */
export class Scene {
  readonly events = new EventEmitter();
  readonly add = displayFactories;
  game!: Game;
  cameras!: { main: RuntimeCamera };
  sys!: { cameras: { main: RuntimeCamera } };
  scale!: ScaleManager;
  input!: RuntimeInput;
  textures!: TextureManager;
  load!: RuntimeLoader;

  preload?(): void;
  create?(): void;
  /** Once per display frame, both in milliseconds. */
  update?(time: number, delta: number): void;
}

export interface GameConfig {
  scene: new () => Scene;
  /** An element or the id of one, else the page's body. */
  parent?: HTMLElement | string;
  canvas?: HTMLCanvasElement;
  width?: number;
  height?: number;
  scale?: { width?: number; height?: number; mode?: number; autoCenter?: number };
  /** Accepted from older configurations; there is only one kind of game. */
  [setting: string]: unknown;
}

/** Runs one scene: its frames, its input and its size. */
export class Game {
  readonly canvas: HTMLCanvasElement;
  readonly activeScene: Scene;
  readonly scene = { getScenes: () => (this.destroyed ? [] : [this.activeScene]) };
  readonly loop = { sleep: () => this.#sleep(), wake: () => this.#wake() };
  destroyed = false;
  sleeping = false;
  rafId = 0;
  readonly #parent: HTMLElement;
  /**
   * Kept in a field because `removeEventListener` needs the very function that was added.
   */
  readonly #resize = () => this.#takeSize();
  readonly #sizeObserver: ResizeObserver | null;
  #lastFrameAt: number;

  constructor(config: GameConfig) {
    this.#parent = parentOf(config.parent);
    this.canvas = config.canvas ?? document.createElement("canvas");
    // A canvas that already has a parent element stays where it is; input and size still go by
    // `#parent`.
    if (!this.canvas.parentElement) this.#parent.append(this.canvas);
    const current = this.#currentSize();
    // With `||` a width of 0 counts as missing: `scale.width` 0 and `width` 800 give 800, and with
    // neither of them the measured size is used.
    const width = config.scale?.width || config.width || current.width;
    const height = config.scale?.height || config.height || current.height;
    this.canvas.width = Math.max(1, width);
    this.canvas.height = Math.max(1, height);
    Object.assign(this.canvas.style, { position: "absolute", inset: "0", width: "100%", height: "100%" });
    // On what listens to no clicks, browsers take a finger's tap for one on the nearest button.
    this.canvas.addEventListener("click", () => {});

    // The scene's own constructor runs before `#furnish`, so it cannot use `cameras`, `input`,
    // `textures` or the rest yet; `preload` is the first place that can.
    this.activeScene = this.#furnish(new config.scene(), width, height);
    window.addEventListener("resize", this.#resize);
    this.#sizeObserver = typeof ResizeObserver === "undefined" ? null : new ResizeObserver(this.#resize);
    this.#sizeObserver?.observe(this.#parent);

    // `create` follows at once, without waiting for anything that `preload` may have started.
    // Names given to the loader are registered in the same call, so `create` finds them.
    this.activeScene.preload?.();
    this.activeScene.create?.();
    // Read after `create`, so that a slow setup is not counted in the first delta.
    this.#lastFrameAt = performance.now();
    this.#requestFrame();
  }

  /** Only the first call acts. */
  destroy(removeCanvas = false): void {
    if (this.destroyed) return;
    this.#sleep();
    // Set before the events go out, so that a listener which calls `destroy` again returns at
    // once.
    this.destroyed = true;
    window.removeEventListener("resize", this.#resize);
    this.#sizeObserver?.disconnect();
    const { events, input, textures, scale } = this.activeScene;
    // Both events go out while input, textures and scale are still intact, so that listeners can
    // use them for their own tidying. Cleared any earlier, the emitter would reach nobody.
    events.emit("shutdown");
    events.emit("destroy");
    events.removeAllListeners();
    input.destroy();
    textures.destroy();
    scale.removeAllListeners();
    if (removeCanvas) this.canvas.remove();
  }

  #furnish(scene: Scene, width: number, height: number): Scene {
    const cameras = { main: new RuntimeCamera(width, height) };
    const textures = new TextureManager();
    return Object.assign(scene, {
      game: this,
      scale: new ScaleManager(width, height),
      cameras,
      sys: { cameras },
      input: new RuntimeInput(this.#parent, this.canvas),
      textures,
      load: new RuntimeLoader(textures),
    });
  }

  /**
   * An arrow function in a field, since `requestAnimationFrame` calls it without the game as
   * `this`.
   */
  #step = (time: number): void => {
    if (this.destroyed || this.sleeping) return;
    // With the last frame at 1000, a time of 1016 gives 16 and a time of 3000 gives 100. A frame's
    // time can lie slightly before the `performance.now` reading taken at the start or on waking;
    // the lower limit turns that into 0.
    const delta = Math.min(LONGEST_FRAME_MS, Math.max(0, time - this.#lastFrameAt));
    this.#lastFrameAt = time;
    this.activeScene.update?.(time, delta);
    // Asked again because `update` itself may have put the game to sleep or destroyed it.
    if (!this.destroyed && !this.sleeping) this.#requestFrame();
  };

  #requestFrame(): void {
    this.rafId = requestAnimationFrame(this.#step);
  }

  #sleep(): void {
    this.sleeping = true;
    cancelAnimationFrame(this.rafId);
  }

  /** The time slept does not count as a frame. */
  #wake(): void {
    if (!this.sleeping || this.destroyed) return;
    this.sleeping = false;
    this.#lastFrameAt = performance.now();
    this.#requestFrame();
  }

  #currentSize(): { width: number; height: number } {
    // An element without layout measures 0, which `||` passes over in favour of the window and
    // then of the fixed size.
    return {
      width: this.#parent.clientWidth || window.innerWidth || FALLBACK_SIZE.width,
      height: this.#parent.clientHeight || window.innerHeight || FALLBACK_SIZE.height,
    };
  }

  #takeSize(): void {
    if (this.destroyed) return;
    const { width, height } = this.#currentSize();
    this.canvas.width = Math.max(1, width);
    this.canvas.height = Math.max(1, height);
    // Canvas and camera come before the scale manager, because its "resize" listeners run inside
    // `updateSize` and should find the new size everywhere.
    this.activeScene.cameras.main.setViewport(0, 0, width, height);
    this.activeScene.scale.updateSize(width, height);
  }
}

function parentOf(parent: HTMLElement | string | undefined): HTMLElement {
  // An id that no element has gives null, which ends at the body like a missing parent.
  const element = typeof parent === "string" ? document.getElementById(parent) : parent;
  return element ?? document.body;
}
