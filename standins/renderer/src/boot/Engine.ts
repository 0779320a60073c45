/*
 * Boots the renderer for a page: a pack is downloaded into memory, `start` hands it to a `Stage`
 * together with the canvas and the mailbox, and `requestQuit` ends that stage. `preloadFile` must
 * have finished before `start`, which throws without its pack.
 */
import type { GodotBridge } from "../records";
import { Stage } from "../Stage";
import { fetchPack } from "./pack";

export interface EngineConfig {
  executable: string;
  canvas: HTMLCanvasElement;
  canvasResizePolicy?: number;
  focusCanvas?: boolean;
  args?: readonly string[];
  onProgress?: (done: number, total: number) => void;
}

/** What the page's loader starts: it fetches the pack, finds the mailbox and runs the stage until asked to quit. */
export class Engine {
  readonly #config: EngineConfig;
  readonly #files = new Map<string, ArrayBuffer>();
  #stage: Stage | null = null;
  #quit = false;

  constructor(config: EngineConfig) {
    this.#config = config;
  }

  async init(_executable?: string): Promise<void> {}

  async preloadFile(url: string, path: string): Promise<void> {
    this.#files.set(path, await fetchPack(url, this.#config.onProgress));
  }

  async start(): Promise<void> {
    if (this.#quit) return;
    const args = this.#config.args ?? [];
    const packPath = valueAfter(args, "--main-pack");
    // The path has to be the very string given to `preloadFile`, since it is the key.
    const pack = packPath === undefined ? undefined : this.#files.get(packPath);
    if (!pack) throw new Error("The renderer's pack has not been loaded.");
    const bridge = (window as { __brindovaGodot?: GodotBridge }).__brindovaGodot;
    if (!bridge) throw new Error("The page has no mailbox for the renderer.");
    const stage = await Stage.open(this.#config.canvas, bridge, pack, {
      hour: numberOf(valueAfter(args, "--hour")),
      fine: args.includes("--fine"),
    });
    // The open stage no longer needs them from here; another start would have to load the pack
    // again.
    this.#files.clear();
    // Asked to quit while the pack was being read.
    if (this.#quit) stage.dispose();
    else this.#stage = stage;
  }

  requestQuit(): void {
    // Stays set: while `start` still awaits its stage, `#stage` is null here, and only this flag
    // makes `start` dispose of it.
    this.#quit = true;
    this.#stage?.dispose();
    this.#stage = null;
  }
}

function valueAfter(args: readonly string[], name: string): string | undefined {
  const at = args.indexOf(name);
  return at < 0 ? undefined : args[at + 1];
}

function numberOf(text: string | undefined): number | undefined {
  // A missing text gives NaN and so undefined, which lets the day pass, while "0" stays a fixed
  // hour of 0.
  const value = Number.parseFloat(text ?? "");
  return Number.isFinite(value) ? value : undefined;
}
