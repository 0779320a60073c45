import { PLATE_REGIONS } from "@brindova/content/world-geography/plates";
import type { RegionId } from "@brindova/content/world-geography/regions";
import { isImageReady, loadImage } from "./images";

/** The ground of a region from near. */
export interface RegionGround {
  /** Repeats without seams. */
  interior: HTMLImageElement;
  /** Its upper half lies along the north of a clearing, its lower half along the south. */
  edges: HTMLImageElement;
  details: HTMLImageElement;
}

/** Fetches the ground of a region when somebody first asks for it. */
export class RegionPlates {
  readonly #grounds = new Map<RegionId, RegionGround>();
  readonly #onReady: () => void;
  #isDisposed = false;

  constructor(onReady: () => void) {
    this.#onReady = onReady;
  }

  /** Nothing until all of it is there. */
  ensureTerrain(region: RegionId = "coastal-meadow"): RegionGround | undefined {
    if (this.#isDisposed) return undefined;
    if (!this.#grounds.has(region)) {
      const load = (part: string) =>
        loadImage(`/game/${region}-${part}-v1.webp`, () => {
          if (!this.#isDisposed) this.#onReady();
        });
      this.#grounds.set(region, {
        interior: load("interior"),
        edges: load("edge"),
        details: load("details"),
      });
    }
    return this.regionReady(region) ? this.#grounds.get(region) : undefined;
  }

  regionReady(region: RegionId): boolean {
    const ground = this.#grounds.get(region);
    return ground !== undefined && Object.values(ground).every(isImageReady);
  }

  /** A bit for each region, in their order. */
  get readyMask(): number {
    return PLATE_REGIONS.reduce((mask, region, at) => mask | (this.regionReady(region) ? 1 << at : 0), 0);
  }

  get terrainReady(): boolean {
    return this.readyMask > 0;
  }

  dispose(): void {
    this.#isDisposed = true;
    this.#grounds.clear();
  }
}
