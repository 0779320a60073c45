import {
  getTerrainPatchBatches,
  getTerrainPatchRevision,
  type TerrainPatchBatch,
} from "@brindova/content/world-terrain/patch-store";
import { takeGroundWorker } from "./groundWorker";
import type { GodotBridge, TerrainOffer, TerrainStructure, TerrainWindowPacket } from "./mailbox";
import { buildTerrainWindowPacket, type TerrainWindowGrid } from "./terrainWindow";
import { toLocalXZ, type WindowOrigin } from "./windowCoords";

/** The live edits that a window was built with. Another list object means other edits. */
interface PatchState {
  revision: number;
  batches: readonly TerrainPatchBatch[];
}

export interface OutdoorTerrainRequest {
  grid: TerrainWindowGrid;
  /** Only when they changed since the last request. */
  patches?: PatchState;
}

interface BuiltWindow {
  grid: TerrainWindowGrid;
  patches: PatchState;
  packet: TerrainWindowPacket;
}

interface StagedWindow extends BuiltWindow {
  gridId: number;
}

export interface AcceptedWindow extends StagedWindow {
  offer: TerrainOffer;
}

export type AcceptGrid = (grid: TerrainWindowGrid) => boolean;

type StructureOnGround = Omit<TerrainStructure, "x" | "z" | "watered"> & {
  x: number;
  y: number;
  watered?: boolean;
};

/**
 * Has ground windows built in a worker, one at a time, and offers them to the renderer. After any trouble with the
 * worker, and after a refusal, it builds them on this thread for the rest of its life.
 */
export class OutdoorTerrainClient {
  readonly #createWorker: () => Worker;
  /** Nothing until it is needed, "gone" once it failed. */
  #worker: Worker | "gone" | null = null;
  /** What the worker was told last. */
  #workerPatches: PatchState | null = null;
  #pending: Omit<BuiltWindow, "packet"> | null = null;
  #completed: BuiltWindow | null = null;
  #staging: StagedWindow | null = null;
  #offerSequence = 0;
  #gridSequence = 0;

  constructor(createWorker: () => Worker = takeGroundWorker) {
    this.#createWorker = createWorker;
  }

  /**
   * Call it on every display frame that wants another window. It answers one when the renderer has taken it; `accept`
   * says whether a finished window still suits the camera.
   */
  prepare(
    bridge: GodotBridge,
    grid: TerrainWindowGrid,
    accept: AcceptGrid,
    structures: readonly StructureOnGround[],
  ): AcceptedWindow | undefined {
    const patches = currentPatches();
    if (this.#staging && !(samePatches(this.#staging.patches, patches) && accept(this.#staging.grid))) {
      this.cancelPreparation(bridge);
    }
    if (!this.#staging) {
      const built = this.#sample(grid, accept);
      if (!built) return undefined;
      this.#staging = { ...built, patches, gridId: ++this.#gridSequence };
    }
    return this.#offer(bridge, this.#staging, structures);
  }

  /** Forgets the window that is being offered. */
  cancelPreparation(bridge: GodotBridge): void {
    this.#staging = null;
    bridge.terrainOffer = null;
  }

  /** Leaves the mailbox alone. */
  dispose(): void {
    if (this.#worker !== "gone") this.#worker?.terminate();
    this.#worker = "gone";
    this.#workerPatches = null;
    this.#pending = null;
    this.#completed = null;
    this.#staging = null;
  }

  #offer(
    bridge: GodotBridge,
    staged: StagedWindow,
    list: readonly StructureOnGround[],
  ): AcceptedWindow | undefined {
    const { packet, gridId, grid } = staged;
    const structures = structuresForTerrain(list, grid.origin);
    const offer = bridge.terrainOffer;
    if (!offer || offer.buffer !== packet.buffer || offer.structures !== structures) {
      const header = JSON.stringify(packet.header);
      const id = ++this.#offerSequence;
      bridge.terrainOffer = { id, gridId, header, buffer: packet.buffer, structures };
      return undefined;
    }
    if (bridge.terrainReady === -offer.id) {
      this.dispose();
      this.cancelPreparation(bridge);
      return undefined;
    }
    if (bridge.terrainReady !== offer.id) return undefined;
    this.#staging = null;
    return { ...staged, offer };
  }

  #sample(grid: TerrainWindowGrid, accept: AcceptGrid): BuiltWindow | undefined {
    const patches = currentPatches();
    const done = this.#completed;
    this.#completed = null;
    if (done && samePatches(done.patches, patches) && accept(done.grid)) return done;
    if (this.#pending) return undefined;
    if (this.#worker !== "gone" && this.#request(grid, patches)) return undefined;
    return { grid, patches, packet: buildTerrainWindowPacket(grid) };
  }

  /** Whether the worker has the job. */
  #request(grid: TerrainWindowGrid, patches: PatchState): boolean {
    try {
      const worker = this.#startedWorker();
      this.#pending = { grid, patches };
      const isKnown = this.#workerPatches !== null && samePatches(this.#workerPatches, patches);
      const request: OutdoorTerrainRequest = isKnown ? { grid } : { grid, patches };
      worker.postMessage(request);
      this.#workerPatches = patches;
      return true;
    } catch {
      this.dispose();
      return false;
    }
  }

  #startedWorker(): Worker {
    if (this.#worker && this.#worker !== "gone") return this.#worker;
    const worker = this.#createWorker();
    worker.onmessage = ({ data }: MessageEvent<TerrainWindowPacket>) => {
      if (this.#pending) this.#completed = { ...this.#pending, packet: data };
      this.#pending = null;
    };
    worker.onmessageerror = () => this.dispose();
    worker.onerror = (event) => {
      event.preventDefault();
      this.dispose();
    };
    this.#worker = worker;
    return worker;
  }
}

function currentPatches(): PatchState {
  return { revision: getTerrainPatchRevision(), batches: getTerrainPatchBatches() };
}

function samePatches(a: PatchState, b: PatchState): boolean {
  return a.revision === b.revision && a.batches === b.batches;
}

function structuresForTerrain(structures: readonly StructureOnGround[], origin: WindowOrigin): string {
  const placed = structures.map(({ x, y, templateId, complete, watered = false }): TerrainStructure => {
    return { ...toLocalXZ({ x, y }, origin), templateId, complete, watered };
  });
  return JSON.stringify(placed);
}
