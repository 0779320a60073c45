import {
  getTerrainPatchBatches,
  getTerrainPatchRevision,
  setTerrainPatchBatches,
  type TerrainPatchBatch,
} from "@brindova/content/world-terrain/patch-store";

/** Tells a map's worker every live edit of the terrain that the page knows. It replaces what the worker knew. */
export interface PatchSyncMessage {
  type: "sync-patches";
  revision: number;
  batches: readonly TerrainPatchBatch[];
}

export function patchSyncMessage(): PatchSyncMessage {
  return {
    type: "sync-patches",
    revision: getTerrainPatchRevision(),
    batches: getTerrainPatchBatches(),
  };
}

export function isPatchSync(message: object): message is PatchSyncMessage {
  return "type" in message && message.type === "sync-patches";
}

export function applyPatchSync({ batches, revision }: PatchSyncMessage): void {
  setTerrainPatchBatches(batches, revision);
}
