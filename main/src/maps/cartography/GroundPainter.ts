import { patchSyncMessage } from "./patchSync";

/** What a picture of the ground is painted by: it pauses often, so that it can be painted between display frames. */
export type Painting<Picture> = Generator<undefined, Picture>;

export type GroundWorker = Pick<Worker, "postMessage" | "terminate" | "onmessage" | "onerror">;

/** One script for all that works on the ground beside the page, so that the world's data is loaded once. */
export function createGroundWorker(): GroundWorker {
  return new Worker(new URL("../../ground.worker.ts", import.meta.url), { type: "module" });
}

export interface PaintersWork<Wish, Picture> {
  /** Begins a picture on this thread. */
  paint(wish: Wish): Painting<Picture>;
  /** Of each display frame, while it is painted here. */
  sliceMs: number;
  /** Asked between two slices. */
  isWanted(wish: Wish): boolean;
  /** The painter is free again. Nothing for a picture that was given up. */
  done(picture: Picture | null): void;
}

/**
 * Paints one picture of the ground at a time. A worker does it; when the worker fails, this thread does from then on, a
 * little in each display frame.
 */
export class GroundPainter<Wish extends object, Picture> {
  readonly #work: PaintersWork<Wish, Picture>;
  #createWorker: (() => GroundWorker) | null;
  #worker: GroundWorker | null = null;
  #wish: Wish | null = null;
  #slice = 0;

  constructor(work: PaintersWork<Wish, Picture>, createWorker: (() => GroundWorker) | null) {
    this.#work = work;
    this.#createWorker = createWorker;
  }

  get isBusy(): boolean {
    return this.#wish !== null;
  }

  /** Only while it is free. */
  start(wish: Wish): void {
    this.#wish = wish;
    if (!this.#createWorker) {
      this.#paintHere(wish);
      return;
    }
    try {
      this.#worker ??= this.#startWorker(this.#createWorker);
      this.#worker.postMessage(wish);
    } catch {
      this.#giveUpWorker();
    }
  }

  /** The ground itself has changed. */
  refresh(): void {
    this.#worker?.postMessage(patchSyncMessage());
  }

  dispose(): void {
    this.#wish = null;
    this.#createWorker = null;
    this.#dropWorker();
    cancelAnimationFrame(this.#slice);
  }

  #startWorker(createWorker: () => GroundWorker): GroundWorker {
    const worker = createWorker();
    worker.onmessage = ({ data }: MessageEvent<Picture>) => this.#finish(data);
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
    if (this.#wish) this.#paintHere(this.#wish);
  }

  #dropWorker(): void {
    if (!this.#worker) return;
    this.#worker.onmessage = null;
    this.#worker.onerror = null;
    this.#worker.terminate();
    this.#worker = null;
  }

  #paintHere(wish: Wish): void {
    const painting = this.#work.paint(wish);
    const paintSlice = () => {
      if (!this.#work.isWanted(wish)) {
        this.#finish(null);
        return;
      }
      const until = performance.now() + this.#work.sliceMs;
      do {
        const step = painting.next();
        if (step.done) {
          this.#finish(step.value);
          return;
        }
      } while (performance.now() < until);
      this.#slice = requestAnimationFrame(paintSlice);
    };
    this.#slice = requestAnimationFrame(paintSlice);
  }

  #finish(picture: Picture | null): void {
    this.#wish = null;
    this.#work.done(picture);
  }
}

/** Without pauses. */
export function paintAll<Picture>(painting: Painting<Picture>): Picture {
  let step = painting.next();
  while (!step.done) step = painting.next();
  return step.value;
}
