/*
 * Paints atlas pictures in a worker: patch messages update the ground it paints from, and other
 * messages are requests, each painted to its end and posted back.
 */
import {
  applyPatchSync,
  isPatchSync,
  type PatchSyncMessage,
  type WorkerScope,
} from "../../cartography/patchSync";
import { type AtlasTerrainRequest, finishAtlasFrame, rasterizeAtlasFrame } from "./rasterize";

const scope = globalThis as unknown as WorkerScope<PatchSyncMessage | AtlasTerrainRequest>;

scope.onmessage = ({ data }) => {
  if (isPatchSync(data)) {
    applyPatchSync(data);
    return;
  }
  const frame = finishAtlasFrame(rasterizeAtlasFrame(data));
  // Transferring the buffer hands over the pixels without copying them; afterwards it is unusable
  // here.
  scope.postMessage(frame, [frame.pixels.buffer]);
};
