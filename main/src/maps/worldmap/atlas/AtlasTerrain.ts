/*
 * Answers wishes for views with pictures, from the shared cache where possible and otherwise from
 * the painter, and tells its owner about each change of state. A wish without a known picture may
 * first wait for the view to settle, then takes the single pending place until the painter is
 * free. A finished picture is cached, perhaps shown, and makes room for the next wish. Growing ids
 * tell whether a picture still answers the newest scheduled wish.
 */
import { GroundPainter, type GroundWorker } from "../../cartography/GroundPainter";
import {
  ATLAS_FRAME_CACHE,
  type AtlasFrameBitmap,
  type AtlasFrameWish,
  findAtlasFrame,
  keepAtlasFrame,
} from "./frames";
import { type AtlasTerrainFrame, type AtlasTerrainRequest, rasterizeAtlasFrame } from "./rasterize";

/**
 * In milliseconds. The wait applies only while an earlier picture can be shown; the very first
 * wish is scheduled at once.
 */
const SETTLE_MS = 45;

export interface AtlasState {
  frame: AtlasFrameBitmap | null;
  /** A picture of the present view is on its way. */
  rendering: boolean;
}

/** Has pictures of the world painted, one at a time, the newest wish next. */
export class AtlasTerrain {
  readonly #tell: (state: AtlasState) => void;
  readonly #painter: GroundPainter<AtlasTerrainRequest, AtlasTerrainFrame>;
  #state: AtlasState = { frame: null, rendering: false };
  #pending: AtlasTerrainRequest | null = null;
  #newestId = 0;
  #timer: ReturnType<typeof setTimeout> | undefined;

  constructor(tell: (state: AtlasState) => void, createWorker: (() => GroundWorker) | null) {
    this.#tell = tell;
    this.#painter = new GroundPainter(
      {
        sliceMs: 8,
        paint: rasterizeAtlasFrame,
        isWanted: ({ id }) => id === this.#newestId,
        done: (frame) => this.#receive(frame),
      },
      createWorker,
    );
  }

  request(wish: AtlasFrameWish): void {
    // During a drag each new wish cancels the one still waiting, so only the last gets scheduled.
    clearTimeout(this.#timer);
    const frame = findAtlasFrame(wish);
    if (frame) {
      // A picture already being painted is not stopped here; when it arrives it is cached but not
      // shown, because rendering is false by then.
      this.#pending = null;
      this.#show({ frame, rendering: false });
    } else if (this.#state.frame) this.#timer = setTimeout(() => this.#schedule(wish), SETTLE_MS);
    else this.#schedule(wish);
  }

  /** The ground itself has changed. Ask again afterwards. */
  refresh(): void {
    // Cached pictures show the old ground and would be found again by the next request.
    ATLAS_FRAME_CACHE.clear();
    this.#painter.refresh();
  }

  dispose(): void {
    clearTimeout(this.#timer);
    this.#pending = null;
    this.#painter.dispose();
  }

  #show(change: Partial<AtlasState>): void {
    this.#state = { ...this.#state, ...change };
    this.#tell(this.#state);
  }

  #schedule(wish: AtlasFrameWish): void {
    // Overwrites a wish that has not been started, so wishes never queue up.
    this.#pending = { id: ++this.#newestId, ...wish };
    this.#show({ rendering: true });
    this.#paintNext();
  }

  #receive(frame: AtlasTerrainFrame | null): void {
    if (frame) {
      const kept = keepAtlasFrame(frame);
      // Whoever has gone back to a known picture meanwhile sees the right one already.
      if (this.#state.rendering) this.#show({ frame: kept, rendering: frame.id !== this.#newestId });
    }
    // Also needed when no picture came, or the waiting wish would be stuck.
    this.#paintNext();
  }

  #paintNext(): void {
    const next = this.#pending;
    // A wish that finds the painter busy keeps its place until #receive calls again.
    if (!next || this.#painter.isBusy) return;
    this.#pending = null;
    this.#painter.start(next);
  }
}
