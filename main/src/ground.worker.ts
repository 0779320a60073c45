import { setTerrainPatchBatches } from "@brindova/content/world-terrain/patch-store";
import type { OutdoorTerrainRequest } from "./engine3d/terrainClient";
import { buildTerrainWindowPacket } from "./engine3d/terrainWindow";
import { paintAll } from "./maps/cartography/GroundPainter";
import { applyPatchSync, isPatchSync, type PatchSyncMessage } from "./maps/cartography/patchSync";
import {
  generateMinimapTerrain,
  type MinimapTerrainFrame,
  type MinimapTerrainRequest,
} from "./maps/minimap/terrainFrame";
import { type AtlasTerrainRequest, rasterizeAtlasFrame } from "./maps/worldmap/atlas/rasterize";

/**
 * All that works on the ground beside the page: the 3D ground around the player, and the pictures of both maps. Each asks
 * a worker of its own, whose script the browser loads once.
 */

type Message = PatchSyncMessage | OutdoorTerrainRequest | AtlasTerrainRequest | MinimapTerrainRequest;

/** What a worker's global scope offers, of which the page's types know nothing. */
interface WorkerScope {
  onmessage: ((event: MessageEvent<Message>) => void) | null;
  postMessage(message: unknown, transfer?: Transferable[]): void;
}

const scope = globalThis as unknown as WorkerScope;
let lastMinimap: MinimapTerrainFrame | null = null;

scope.onmessage = ({ data }) => {
  if (isPatchSync(data)) {
    applyPatchSync(data);
    lastMinimap = null;
  } else if ("grid" in data) {
    if (data.patches) setTerrainPatchBatches(data.patches.batches, data.patches.revision);
    const packet = buildTerrainWindowPacket(data.grid);
    scope.postMessage(packet, [packet.buffer]);
  } else if ("renderW" in data) {
    const frame = paintAll(rasterizeAtlasFrame(data));
    scope.postMessage(frame, [frame.pixels.buffer]);
  } else {
    lastMinimap = paintAll(generateMinimapTerrain(data, lastMinimap));
    // Copied, not handed over: the next picture is made from this one.
    scope.postMessage(lastMinimap);
  }
};
