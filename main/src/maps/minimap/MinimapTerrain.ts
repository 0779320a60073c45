/*
 * Serves the latest wanted centre from one cached frame or has a new one painted. While the
 * painter is busy, a request only replaces the wish; each finished or abandoned picture leads back
 * to #paintWanted, so centres in between are skipped.
 */
import { GroundPainter, type GroundWorker } from "../cartography/GroundPainter";
import {
  type GridPoint,
  MINIMAP_IMAGE_SIZE,
  MINIMAP_MARGIN,
  minimapCentreDistance,
  sameMinimapCentre,
} from "./grid";
import { generateMinimapTerrain, type MinimapTerrainFrame } from "./terrainFrame";

/** Keeps a picture of the ground around the player. */
export class MinimapTerrain {
  readonly #show: (frame: MinimapTerrainFrame) => void;
  readonly #painter: GroundPainter<GridPoint, MinimapTerrainFrame>;
  #wanted: GridPoint | null = null;
  #cached: MinimapTerrainFrame | null = null;

  constructor(show: (frame: MinimapTerrainFrame) => void, createWorker: (() => GroundWorker) | null) {
    this.#show = show;
    this.#painter = new GroundPainter(
      {
        sliceMs: 3,
        paint: (centre) => generateMinimapTerrain(centre, this.#cached),
        // Asked only when painting on this thread: a picture is given up once the wish is gone or
        // too far off.
        isWanted: (centre) => this.#isWithin(centre, MINIMAP_IMAGE_SIZE - 1),
        done: (frame) => this.#receive(frame),
      },
      createWorker,
    );
  }

  /** Nothing while no picture is needed. */
  request(centre: GridPoint | null): void {
    this.#wanted = centre;
    if (this.#cached && sameMinimapCentre(this.#cached.center, centre)) this.#show(this.#cached);
    else this.#paintWanted();
  }

  /** The ground itself has changed. */
  refresh(): void {
    // Otherwise #paintWanted would take the old picture for current. The painter is told before
    // the next wish, as a worker handles messages in order.
    this.#cached = null;
    this.#painter.refresh();
    this.#paintWanted();
  }

  dispose(): void {
    this.#wanted = null;
    this.#painter.dispose();
  }

  #paintWanted(): void {
    const wanted = this.#wanted;
    if (!wanted || this.#painter.isBusy || sameMinimapCentre(this.#cached?.center, wanted)) return;
    this.#painter.start(wanted);
  }

  #receive(frame: MinimapTerrainFrame | null): void {
    if (frame) {
      this.#cached = frame;
      // A picture slightly off the wish is still shown; the exact one is then painted.
      if (this.#isWithin(frame.center, MINIMAP_MARGIN)) this.#show(frame);
    }
    this.#paintWanted();
  }

  /** In tiles of the grid. */
  #isWithin(centre: GridPoint, distance: number): boolean {
    return this.#wanted !== null && minimapCentreDistance(centre, this.#wanted) <= distance;
  }
}
