import type { WaterSample } from "../water-sample";
import { WORLD_DIMENSIONS } from "../world-geography/units";
import {
  forEachChunkKey,
  TERRAIN_CHUNK_COLUMNS,
  TERRAIN_CHUNK_ROWS,
  TERRAIN_CHUNK_SIZE,
  terrainChunkKey,
  terrainChunkOf,
  type WorldBox,
} from "./chunks";
import {
  type BasinPatchOp,
  type FeatureClearPatchOp,
  type FeaturePlacePatchOp,
  normalizeTerrainPatchOp,
  type SplinePatchOp,
  type TerrainPatchOp,
  terrainPatchOpBounds,
} from "./patch-ops";
import { patchWaterAt } from "./patch-water";

/** Edits that the server made together. The store's own copies hold normalised edits. */
export interface TerrainPatchBatch<Op = TerrainPatchOp> {
  batchId: string;
  revision: number;
  status: "active" | "reverted";
  ops: readonly Op[];
  /** The area that the batch touches. */
  bbox?: WorldBox;
}

/** A batch as it arrives, with edits that nobody has looked at. */
export type IncomingTerrainPatchBatch = TerrainPatchBatch<unknown>;

/** A batch's further edits are left out. */
export const TERRAIN_PATCH_OP_LIMIT = 48;
/** Edits over more chunks than this stay out of the index, and each query looks at their boxes. */
export const MACRO_PATCH_CHUNK_LIMIT = 576;

const NO_OPS: readonly TerrainPatchOp[] = Object.freeze([]);

interface MacroPatchOp {
  op: TerrainPatchOp;
  bbox: WorldBox;
  coast: boolean;
}

/** Whether the edit moves the coastline. */
export function isCoastPatchOp(op: TerrainPatchOp): boolean {
  return op.kind === "brush" && (op.brush === "raise_land" || op.brush === "carve_sea");
}

/**
 * The live edits of the terrain, as one thread knows them. All lists that it returns are shared: read them,
 * never change them.
 */
export class TerrainPatchStore {
  revision = 0;
  /** Terrain workers notice a change by this list being another object. */
  batches: readonly TerrainPatchBatch[] = [];
  /** All edits in the order in which they act. */
  activeOps: readonly TerrainPatchOp[] = NO_OPS;
  macroOps: readonly MacroPatchOp[] = [];
  readonly chunkIndex = new Map<string, TerrainPatchOp[]>();
  readonly coastChunks = new Set<string>();

  getRevision(): number {
    return this.revision;
  }

  hasAny(): boolean {
    return this.activeOps.length > 0;
  }

  getBatches(): readonly TerrainPatchBatch[] {
    return this.batches;
  }

  /** Replaces everything, or throws and changes nothing when an edit is beyond repair. */
  setBatches(batches: readonly IncomingTerrainPatchBatch[], revision?: number): void {
    const kept = batches
      .filter((batch) => batch.status === "active")
      .map((batch) => ({
        ...batch,
        ops: batch.ops
          .slice(0, TERRAIN_PATCH_OP_LIMIT)
          .map((op, index) => normalizeTerrainPatchOp(op, `${batch.batchId}:${index}`)),
      }))
      .sort((a, b) => a.revision - b.revision);
    this.batches = kept;
    this.revision =
      revision === undefined
        ? kept.reduce((latest, batch) => Math.max(latest, batch.revision), 0)
        : Math.max(0, Math.floor(revision));
    this.rebuildIndex();
  }

  /** Adds, replaces or takes back single batches. The revision never goes backwards. */
  appendBatches(batches: readonly IncomingTerrainPatchBatch[], revision = 0): void {
    if (batches.length === 0) {
      if (revision > this.revision) this.revision = Math.floor(revision);
      return;
    }
    const byId = new Map<string, IncomingTerrainPatchBatch>(
      this.batches.map((batch) => [batch.batchId, batch]),
    );
    for (const batch of batches) {
      if (batch.status === "reverted") byId.delete(batch.batchId);
      else byId.set(batch.batchId, batch);
    }
    const latest = Math.max(this.revision, revision, ...batches.map((batch) => batch.revision));
    this.setBatches([...byId.values()], latest);
  }

  clear(): void {
    this.batches = [];
    this.revision = 0;
    this.rebuildIndex();
  }

  rebuildIndex(): void {
    this.chunkIndex.clear();
    this.coastChunks.clear();
    const macroOps: MacroPatchOp[] = [];
    const activeOps = this.batches.flatMap((batch) => batch.ops);
    for (const op of activeOps) {
      const bbox = terrainPatchOpBounds(op);
      const coast = isCoastPatchOp(op);
      if (chunksAcross(bbox) > MACRO_PATCH_CHUNK_LIMIT) macroOps.push({ op, bbox, coast });
      else this.#indexOp(op, bbox, coast);
    }
    this.activeOps = activeOps.length > 0 ? activeOps : NO_OPS;
    this.macroOps = macroOps;
  }

  #indexOp(op: TerrainPatchOp, bbox: WorldBox, coast: boolean): void {
    forEachChunkKey(bbox, (key) => {
      const known = this.chunkIndex.get(key);
      if (!known) this.chunkIndex.set(key, [op]);
      else if (!known.includes(op)) known.push(op);
      if (coast) this.coastChunks.add(key);
    });
  }

  /** The edits that may touch the point, in the order in which they act. */
  opsAt(x: number, y: number): readonly TerrainPatchOp[] {
    if (this.activeOps.length === 0) return NO_OPS;
    const { cx, cy } = terrainChunkOf(x, y);
    const indexed = this.chunkIndex.get(terrainChunkKey(cx, cy)) ?? NO_OPS;
    if (this.macroOps.length === 0) return indexed;
    const covering = this.macroOps.filter(({ bbox }) => pointInBoxWrapped(x, y, bbox));
    if (covering.length === 0) return indexed;
    return this.#inOrder(new Set([...indexed, ...covering.map(({ op }) => op)]));
  }

  /** Whether an edit may have moved the coast here. */
  hasCoastOpsAt(x: number, y: number): boolean {
    if (this.macroOps.some(({ coast, bbox }) => coast && pointInBoxWrapped(x, y, bbox))) return true;
    if (this.coastChunks.size === 0) return false;
    const { cx, cy } = terrainChunkOf(x, y);
    return this.coastChunks.has(terrainChunkKey(cx, cy));
  }

  /** The edits that may touch the box [x, x + w] × [y, y + h], in the order in which they act. */
  opsInBounds(x: number, y: number, w: number, h = w): readonly TerrainPatchOp[] {
    if (this.activeOps.length === 0) return NO_OPS;
    const box = { minX: x, maxX: x + w, minY: y, maxY: y + h };
    const columnSpan = chunkIndexOf(box.maxX) - chunkIndexOf(box.minX);
    const rowSpan = chunkIndexOf(box.maxY) - chunkIndexOf(box.minY);
    if (columnSpan >= TERRAIN_CHUNK_COLUMNS || rowSpan >= TERRAIN_CHUNK_ROWS) return this.activeOps;

    const found = new Set<TerrainPatchOp>();
    for (const { op, bbox } of this.macroOps) if (boxesOverlapWrapped(bbox, box)) found.add(op);
    if (this.chunkIndex.size > 0) {
      forEachChunkKey(box, (key) => {
        for (const op of this.chunkIndex.get(key) ?? NO_OPS) found.add(op);
      });
    }
    return found.size > 0 ? this.#inOrder(found) : NO_OPS;
  }

  #inOrder(ops: ReadonlySet<TerrainPatchOp>): TerrainPatchOp[] {
    return this.activeOps.filter((op) => ops.has(op));
  }
}

/** This thread's edits. */
export const terrainPatchStore = new TerrainPatchStore();

export const getTerrainPatchRevision = () => terrainPatchStore.getRevision();
export const hasTerrainPatches = () => terrainPatchStore.hasAny();
export const getTerrainPatchBatches = () => terrainPatchStore.getBatches();
export const setTerrainPatchBatches = (batches: readonly IncomingTerrainPatchBatch[], revision?: number) =>
  terrainPatchStore.setBatches(batches, revision);
export const appendTerrainPatchBatches = (batches: readonly IncomingTerrainPatchBatch[], revision?: number) =>
  terrainPatchStore.appendBatches(batches, revision);
export const terrainPatchOpsAt = (x: number, y: number) => terrainPatchStore.opsAt(x, y);
export const hasCoastPatchOpsAt = (x: number, y: number) => terrainPatchStore.hasCoastOpsAt(x, y);
export const terrainPatchOpsInBounds = (x: number, y: number, w: number, h = w) =>
  terrainPatchStore.opsInBounds(x, y, w, h);

function opsInRect(minX: number, minY: number, maxX: number, maxY: number): readonly TerrainPatchOp[] {
  return terrainPatchOpsInBounds(minX, minY, Math.max(1, maxX - minX), Math.max(1, maxY - minY));
}

/** The edits that place or clear scenery in the rectangle. */
export function featurePatchOpsInRect(
  minX: number,
  minY: number,
  maxX: number,
  maxY: number,
): (FeaturePlacePatchOp | FeatureClearPatchOp)[] {
  return opsInRect(minX, minY, maxX, maxY).filter(
    (op) => op.kind === "feature_place" || op.kind === "feature_clear",
  );
}

/** The edits that make lakes, rivers and vents in the rectangle. */
export function waterPatchOpsInRect(
  minX: number,
  minY: number,
  maxX: number,
  maxY: number,
): (BasinPatchOp | SplinePatchOp | FeaturePlacePatchOp)[] {
  return opsInRect(minX, minY, maxX, maxY).filter(
    (op): op is BasinPatchOp | SplinePatchOp | FeaturePlacePatchOp =>
      op.kind === "basin" ||
      (op.kind === "spline" && op.spline === "river") ||
      (op.kind === "feature_place" && op.fx !== undefined),
  );
}

/** The water that the live edits force at a point, where `surfaceM` is the level of the sea. */
export function patchWaterSample(
  x: number,
  y: number,
  surfaceM: number,
  version: number,
): WaterSample | null {
  const water = patchWaterAt(x, y, surfaceM, terrainPatchOpsAt(x, y));
  if (!water) return null;
  const sample: WaterSample = {
    version,
    reachId: null,
    zone: "dry",
    isWet: water.kind !== "force_dry",
    bedHeightM: water.bedHeightM,
    surfaceHeightM: surfaceM,
    depthM: 0,
    velocityMps: { x: 0, y: 0, z: 0 },
    meanSpeedMps: 0,
    speedMps: 0,
    inEddy: false,
    tidalReversed: false,
    intertidal: false,
  };
  if (water.kind === "force_dry") return sample;
  if (water.kind === "carved_sea") {
    sample.zone = water.coastDist > -160 ? "marine_shore" : "open_ocean";
    sample.depthM = Math.max(0.1, surfaceM - water.bedHeightM);
    return sample;
  }
  sample.zone = water.kind;
  sample.reachId = water.id;
  sample.surfaceHeightM = water.surfaceHeightM;
  sample.depthM = water.depthM;
  if (water.kind === "river_channel") {
    const { vxMps, vzMps } = water;
    sample.velocityMps = { x: vxMps, y: 0, z: vzMps };
    sample.speedMps = sample.meanSpeedMps = Math.sqrt(vxMps * vxMps + vzMps * vzMps);
  }
  return sample;
}

/** Whether two closed intervals meet on a circle of the given size. */
export function intervalsOverlapWrapped(
  a0: number,
  a1: number,
  b0: number,
  b1: number,
  size: number,
): boolean {
  const meets = (shift: number) => a0 + shift <= b1 && a1 + shift >= b0;
  return meets(0) || meets(size) || meets(-size);
}

export function pointInBoxWrapped(x: number, y: number, box: WorldBox, margin = 0): boolean {
  const { width, height } = WORLD_DIMENSIONS;
  return (
    intervalsOverlapWrapped(x, x, box.minX - margin, box.maxX + margin, width) &&
    intervalsOverlapWrapped(y, y, box.minY - margin, box.maxY + margin, height)
  );
}

export function boxesOverlapWrapped(a: WorldBox, b: WorldBox): boolean {
  const { width, height } = WORLD_DIMENSIONS;
  return (
    intervalsOverlapWrapped(a.minX, a.maxX, b.minX, b.maxX, width) &&
    intervalsOverlapWrapped(a.minY, a.maxY, b.minY, b.maxY, height)
  );
}

function chunkIndexOf(coordinate: number): number {
  return Math.floor(coordinate / TERRAIN_CHUNK_SIZE);
}

function chunksAcross(box: WorldBox): number {
  const columns = chunkIndexOf(box.maxX) - chunkIndexOf(box.minX) + 1;
  return columns * (chunkIndexOf(box.maxY) - chunkIndexOf(box.minY) + 1);
}
