import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { TerrainUpdate } from "../page/events";
import type { GodotBridge } from "./mailbox";
import type { StructureRenderRecord } from "./renderState";
import type { WindowPlace } from "./scenery";
import { OutdoorTerrainClient } from "./terrainClient";
import {
  MIN_TERRAIN_HALF_SIZE,
  makeTerrainGrid,
  needsRecentre,
  REUSE_BAND,
  terrainHalfSize,
  terrainKeepThreshold,
  terrainUpdateTouchesWindow,
} from "./terrainWindow";
import type { WindowOrigin } from "./windowCoords";

/** What the camera needs of the ground. */
export interface GroundView {
  cameraWX: number;
  cameraWY: number;
  cssWidth: number;
  zoom: number;
  structures: readonly StructureRenderRecord[];
}

/** Keeps one window of ground under the camera: the one that the renderer shows, and the next one on its way. */
export class OutdoorWindow implements WindowPlace {
  readonly #client: OutdoorTerrainClient;
  origin: WindowOrigin = { wx: DRIFTLINE_COVE.x, wy: DRIFTLINE_COVE.y };
  originSeq = 0;
  halfSize = MIN_TERRAIN_HALF_SIZE;
  #isInUse = false;

  constructor(client = new OutdoorTerrainClient()) {
    this.#client = client;
  }

  /**
   * Once per display frame outdoors. "adopted" moves the origin, and with it every position of the frame; while it is
   * "waiting" there is no ground to stand on, and no frame may go out.
   */
  update(bridge: GodotBridge, view: GroundView): "ready" | "adopted" | "waiting" {
    const { cameraWX, cameraWY, structures } = view;
    const wanted = terrainHalfSize(view.cssWidth, view.zoom);
    const strays = (origin: WindowOrigin, threshold: number, wantedHalf: number, half: number) =>
      needsRecentre(cameraWX, cameraWY, origin, threshold, wantedHalf, half);
    const band = (half: number) => half * UNITS_PER_METRE * REUSE_BAND;

    if (this.#isInUse && !strays(this.origin, terrainKeepThreshold(this.halfSize), wanted, this.halfSize)) {
      this.withdraw(bridge);
      return "ready";
    }
    const grid = makeTerrainGrid(cameraWX, cameraWY, wanted, this.originSeq + 1);
    const suits = ({ origin, halfSize }: typeof grid) => !strays(origin, band(halfSize), wanted, halfSize);
    const accepted = this.#client.prepare(bridge, grid, suits, structures);
    if (!accepted) {
      const widest = Math.max(wanted, this.halfSize);
      const serves = this.#isInUse && !strays(this.origin, band(this.halfSize), widest, this.halfSize);
      return serves ? "ready" : "waiting";
    }
    this.origin = accepted.grid.origin;
    this.originSeq = accepted.grid.originSeq;
    this.halfSize = accepted.grid.halfSize;
    this.#isInUse = true;
    bridge.terrainJson = accepted.offer.header;
    bridge.terrainSeq = accepted.offer.id;
    return "adopted";
  }

  withdraw(bridge: GodotBridge): void {
    this.#client.cancelPreparation(bridge);
  }

  /** Whether an edit changed this ground, which then has to be built anew. */
  takeEdit(edit: Partial<TerrainUpdate>): boolean {
    const touches = terrainUpdateTouchesWindow(edit, this.origin, this.halfSize);
    if (touches) this.#isInUse = false;
    return touches;
  }

  dispose(): void {
    this.#client.dispose();
  }
}
