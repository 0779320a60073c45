import { patchSyncMessage } from "../../cartography/patchSync";
import {
  ATLAS_FRAME_CACHE,
  type AtlasFrameBitmap,
  type AtlasFrameWish,
  findAtlasFrame,
  keepAtlasFrame,
} from "./frames";
import { type AtlasTerrainFrame, type AtlasTerrainRequest, rasterizeAtlasFrame } from "./rasterize";

const SETTLE_MS = 45;
const SLICE_MS = 8;

export type AtlasWorker = Pick<Worker, "postMessage" | "terminate" | "onmessage" | "onerror">;

export function createAtlasWorker(): AtlasWorker {
  return new Worker(new URL("./atlas.worker.ts", import.meta.url), { type: "module" });
}

export interface AtlasState {
  frame: AtlasFrameBitmap | null;
  /** A picture of the present view is on its way. */
  rendering: boolean;
}

/**
 * Has pictures of the world painted, one at a time, the newest wish next. A worker does it; when the worker fails, this
 * thread does from then on, a little in each display frame.
 */
export class AtlasTerrain {
  readonly #tell: (state: AtlasState) => void;
  #state: AtlasState = { frame: null, rendering: false };
  #createWorker: (() => AtlasWorker) | null;
  #worker: AtlasWorker | null = null;
  #current: AtlasTerrainRequest | null = null;
  #pending: AtlasTerrainRequest | null = null;
  #newestId = 0;
  #timer: ReturnType<typeof setTimeout> | undefined;
  #slice = 0;

  constructor(tell: (state: AtlasState) => void, createWorker: (() => AtlasWorker) | null) {
    this.#tell = tell;
    this.#createWorker = createWorker;
  }

  request(wish: AtlasFrameWish): void {
    clearTimeout(this.#timer);
    const frame = findAtlasFrame(wish);
    if (frame) {
      this.#pending = null;
      this.#show({ frame, rendering: false });
    } else if (this.#state.frame) this.#timer = setTimeout(() => this.#schedule(wish), SETTLE_MS);
    else this.#schedule(wish);
  }

  /** The ground itself has changed. Ask again afterwards. */
  refresh(): void {
    ATLAS_FRAME_CACHE.clear();
    this.#worker?.postMessage(patchSyncMessage());
  }

  dispose(): void {
    clearTimeout(this.#timer);
    cancelAnimationFrame(this.#slice);
    this.#pending = null;
    this.#current = null;
    this.#createWorker = null;
    this.#dropWorker();
  }

  #show(change: Partial<AtlasState>): void {
    this.#state = { ...this.#state, ...change };
    this.#tell(this.#state);
  }

  #schedule(wish: AtlasFrameWish): void {
    const request = { id: ++this.#newestId, ...wish };
    this.#show({ rendering: true });
    if (this.#current) this.#pending = request;
    else this.#start(request);
  }

  #start(request: AtlasTerrainRequest): void {
    this.#current = request;
    this.#pending = null;
    if (this.#createWorker) this.#paintElsewhere(request, this.#createWorker);
    else this.#paintHere(request);
  }

  #paintElsewhere(request: AtlasTerrainRequest, createWorker: () => AtlasWorker): void {
    try {
      this.#worker ??= this.#startWorker(createWorker);
      this.#worker.postMessage(request);
    } catch {
      this.#giveUpWorker();
    }
  }

  #startWorker(createWorker: () => AtlasWorker): AtlasWorker {
    const worker = createWorker();
    worker.onmessage = ({ data }: MessageEvent<AtlasTerrainFrame>) => this.#receive(data);
    worker.onerror = (event) => {
      event.preventDefault();
      this.#giveUpWorker();
    };
    worker.postMessage(patchSyncMessage());
    return worker;
  }

  #giveUpWorker(): void {
    this.#dropWorker();
    this.#createWorker = null;
    const request = this.#pending ?? this.#current;
    if (request) this.#start(request);
  }

  #dropWorker(): void {
    if (!this.#worker) return;
    this.#worker.onmessage = null;
    this.#worker.onerror = null;
    this.#worker.terminate();
    this.#worker = null;
  }

  #paintHere(request: AtlasTerrainRequest): void {
    const job = rasterizeAtlasFrame(request);
    const paintSlice = () => {
      if (request.id !== this.#newestId) {
        this.#next();
        return;
      }
      const until = performance.now() + SLICE_MS;
      do {
        const step = job.next();
        if (step.done) {
          this.#receive(step.value);
          return;
        }
      } while (performance.now() < until);
      this.#slice = requestAnimationFrame(paintSlice);
    };
    this.#slice = requestAnimationFrame(paintSlice);
  }

  #receive(frame: AtlasTerrainFrame): void {
    const shown = keepAtlasFrame(frame);
    this.#show({ frame: shown, rendering: this.#state.rendering && frame.id !== this.#newestId });
    this.#next();
  }

  #next(): void {
    this.#current = null;
    if (this.#pending) this.#start(this.#pending);
  }
}
