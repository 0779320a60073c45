/*
 * Answers each message with a terrain packet built from its grid, after storing any patches that
 * came along.
 */
import { setTerrainPatchBatches } from "@brindova/content/world-terrain/patch-store";
import type { OutdoorTerrainRequest } from "./terrainClient";
import { buildTerrainWindowPacket } from "./terrainWindow";

/** What a worker's global scope offers, of which the page's types know nothing. */
interface WorkerScope {
  onmessage: ((event: MessageEvent<OutdoorTerrainRequest>) => void) | null;
  postMessage(message: unknown, transfer: Transferable[]): void;
}

const scope = globalThis as unknown as WorkerScope;

scope.onmessage = ({ data: { grid, patches } }) => {
  if (patches) setTerrainPatchBatches(patches.batches, patches.revision);
  const packet = buildTerrainWindowPacket(grid);
  // The buffer is moved, not copied: once posted it is detached here, so the packet cannot be read
  // afterwards.
  scope.postMessage(packet, [packet.buffer]);
};
