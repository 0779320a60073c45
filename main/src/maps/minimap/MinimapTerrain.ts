import { patchSyncMessage } from "../cartography/patchSync";
import {
  type GridPoint,
  MINIMAP_IMAGE_SIZE,
  MINIMAP_MARGIN,
  minimapCentreDistance,
  sameMinimapCentre,
} from "./grid";
import { generateMinimapTerrain, type MinimapTerrainFrame } from "./terrainFrame";

const SLICE_MS = 3;

export type MapWorker = Pick<Worker, "postMessage" | "terminate" | "onmessage" | "onerror">;

export function createMinimapWorker(): MapWorker {
  return new Worker(new URL("./minimap-terrain.worker.ts", import.meta.url), { type: "module" });
}

/**
 * Keeps a picture of the ground around the player. A worker paints it; when the worker fails, this thread does from
 * then on, a little in each display frame.
 */
export class MinimapTerrain {
  readonly #show: (frame: MinimapTerrainFrame) => void;
  #createWorker: (() => MapWorker) | null;
  #worker: MapWorker | null = null;
  #wanted: GridPoint | null = null;
  #cached: MinimapTerrainFrame | null = null;
  #busy = false;
  #slice = 0;

  constructor(show: (frame: MinimapTerrainFrame) => void, createWorker: (() => MapWorker) | null) {
    this.#show = show;
    this.#createWorker = createWorker;
  }

  /** Nothing while no picture is needed. */
  request(centre: GridPoint | null): void {
    this.#wanted = centre;
    if (this.#cached && sameMinimapCentre(this.#cached.center, centre)) this.#show(this.#cached);
    else this.#pump();
  }

  /** The ground itself has changed. */
  refresh(): void {
    this.#cached = null;
    this.#worker?.postMessage(patchSyncMessage());
    this.#pump();
  }

  dispose(): void {
    this.#wanted = null;
    this.#createWorker = null;
    this.#dropWorker();
    cancelAnimationFrame(this.#slice);
  }

  #pump(): void {
    const wanted = this.#wanted;
    if (!wanted || this.#busy || sameMinimapCentre(this.#cached?.center, wanted)) return;
    this.#busy = true;
    if (this.#createWorker) this.#paintElsewhere(wanted, this.#createWorker);
    else this.#paintHere(wanted);
  }

  #paintElsewhere(wanted: GridPoint, createWorker: () => MapWorker): void {
    try {
      this.#worker ??= this.#startWorker(createWorker);
      this.#worker.postMessage(wanted);
    } catch {
      this.#giveUpWorker();
    }
  }

  #startWorker(createWorker: () => MapWorker): MapWorker {
    const worker = createWorker();
    worker.onmessage = ({ data }: MessageEvent<MinimapTerrainFrame>) => this.#receive(data);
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
    this.#busy = false;
    this.#pump();
  }

  #dropWorker(): void {
    if (!this.#worker) return;
    this.#worker.onmessage = null;
    this.#worker.onerror = null;
    this.#worker.terminate();
    this.#worker = null;
  }

  #receive(frame: MinimapTerrainFrame): void {
    this.#busy = false;
    this.#cached = frame;
    if (this.#wanted && minimapCentreDistance(this.#wanted, frame.center) <= MINIMAP_MARGIN)
      this.#show(frame);
    this.#pump();
  }

  #paintHere(target: GridPoint): void {
    const job = generateMinimapTerrain(target, this.#cached);
    const paintSlice = () => {
      if (!this.#wanted || minimapCentreDistance(target, this.#wanted) >= MINIMAP_IMAGE_SIZE) {
        this.#busy = false;
        return this.#pump();
      }
      const until = performance.now() + SLICE_MS;
      do {
        const step = job.next();
        if (step.done) return this.#receive(step.value);
      } while (performance.now() < until);
      this.#slice = requestAnimationFrame(paintSlice);
    };
    this.#slice = requestAnimationFrame(paintSlice);
  }
}
