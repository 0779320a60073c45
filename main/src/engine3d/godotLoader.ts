import { t } from "../i18n";
import { BUILD_ENV } from "../page/build-env";
import type { SceneFrame } from "./frameTypes";
import { godotUiLabels } from "./godotUiLabels";
import { graphicsName } from "./graphics";
import type { GodotBridge } from "./mailbox";
import { LoadingOverlay } from "./overlays";

export const GODOT_SCRIPT = "/godot-engine/index.js";
const GODOT_EXECUTABLE = "/godot-engine/index";
export const GODOT_MAIN_PACK = "/godot-engine/index.pck";
/** How often the player's language is looked up, which reads the storage. */
const LABEL_FRAMES = 30;

interface GodotConfig {
  executable: string;
  canvas: HTMLCanvasElement;
  /** 0: the page sizes the canvas. */
  canvasResizePolicy: 0;
  focusCanvas: boolean;
  args: readonly string[];
  onProgress: (current: number, total: number) => void;
}

interface GodotEngine {
  init(executable: string): Promise<void>;
  preloadFile(url: string, storagePath: string): Promise<void>;
  start(): Promise<unknown>;
  requestQuit?(): void;
}

/** What the engine's script defines. */
function engineClass(): (new (config: GodotConfig) => GodotEngine) | undefined {
  return (window as { Engine?: new (config: GodotConfig) => GodotEngine }).Engine;
}

/** Starts the 3D renderer behind a loading card, and publishes the mailbox through which it is told what to draw. */
export class GodotLoader {
  readonly #canvas: HTMLCanvasElement;
  readonly #bridge: GodotBridge;
  #overlay: LoadingOverlay | null;
  #engine: GodotEngine | null = null;
  #labels = godotUiLabels();
  #disposed = false;

  constructor(parent: HTMLElement, canvas: HTMLCanvasElement, bridge: GodotBridge) {
    this.#canvas = canvas;
    this.#bridge = bridge;
    this.#overlay = new LoadingOverlay(parent);
    window.__brindovaGodot = bridge;
    window.__brindovaGodotReady = false;
  }

  /** Never throws: what goes wrong is told on the card. */
  async start(onStarted: () => void): Promise<void> {
    const graphics = graphicsName();
    if (graphics === undefined) {
      this.#overlay?.askForWebGl2();
      return;
    }
    this.#bridge.graphics = graphics;
    try {
      await loadGodotScript();
      const Engine = engineClass();
      if (this.#disposed || !Engine) return;
      if (await this.#boot(new Engine(this.#config()))) onStarted();
    } catch (error) {
      if (this.#disposed) return;
      console.error("Brindova Godot 4 engine boot failed:", error);
      const reason = error instanceof Error ? error.message : String(error);
      this.#overlay?.say(t("engine.failed", { error: reason }, "3D Engine error: {{error}}"));
    }
  }

  publishFrame(frame: SceneFrame): void {
    if (this.#bridge.frameSeq % LABEL_FRAMES === 0) this.#labels = godotUiLabels();
    frame.uiLabels = this.#labels;
    this.#bridge.frameJson = JSON.stringify(frame);
    this.#bridge.frameSeq++;
  }

  /** Takes the card away once the renderer has shown the world. */
  revealPresentedWorld(): void {
    if (this.#overlay && window.__brindovaGodot === this.#bridge && window.__brindovaGodotReady === true) {
      this.#removeOverlay();
    }
  }

  /** Where the 3D world isn't shown, nothing waits for it. */
  uncover(): void {
    this.#removeOverlay();
  }

  /** A newer world's mailbox is left alone. */
  dispose(): void {
    this.#disposed = true;
    this.#quit();
    this.#removeOverlay();
    if (window.__brindovaGodot !== this.#bridge) return;
    delete window.__brindovaGodot;
    window.__brindovaGodotReady = false;
  }

  #config(): GodotConfig {
    return {
      executable: GODOT_EXECUTABLE,
      canvas: this.#canvas,
      canvasResizePolicy: 0,
      focusCanvas: false,
      args: ["--main-pack", GODOT_MAIN_PACK],
      onProgress: (current, total) => this.#overlay?.progress(current, total),
    };
  }

  /** Whether the engine runs, and somebody still wants it. */
  async #boot(engine: GodotEngine): Promise<boolean> {
    this.#engine = engine;
    await engine.init(GODOT_EXECUTABLE);
    if (this.#disposed) return false;
    await engine.preloadFile(withBuildQuery(GODOT_MAIN_PACK), GODOT_MAIN_PACK);
    if (this.#disposed) return false;
    this.#overlay?.say(t("engine.preparing", {}, "Preparing the world…"));
    await engine.start();
    if (this.#disposed) this.#quit();
    return !this.#disposed;
  }

  #quit(): void {
    try {
      this.#engine?.requestQuit?.();
    } catch {
      // It is going anyway.
    }
  }

  #removeOverlay(): void {
    this.#overlay?.remove();
    this.#overlay = null;
  }
}

/** Another build must not get the engine's files that the browser keeps from this one. */
export function withBuildQuery(path: string): string {
  return `${path}?build=${encodeURIComponent(BUILD_ENV.sourceId)}`;
}

let scriptLoad: Promise<void> | null = null;

/** One script for all callers. After a failure the next call tries again. */
export function loadGodotScript(): Promise<void> {
  if (typeof window === "undefined" || engineClass()) return Promise.resolve();
  scriptLoad ??= new Promise((resolve, reject) => {
    const script = document.createElement("script");
    script.src = withBuildQuery(GODOT_SCRIPT);
    script.async = true;
    script.onload = () => resolve();
    script.onerror = () => {
      scriptLoad = null;
      script.remove();
      reject(new Error(`Failed to load ${GODOT_SCRIPT}`));
    };
    document.head.append(script);
  });
  return scriptLoad;
}
