/*
 * Paints mini-map terrain off the main thread: patches update the ground, and any other message is
 * a request answered with a finished frame.
 */
import {
  applyPatchSync,
  isPatchSync,
  type PatchSyncMessage,
  type WorkerScope,
} from "../cartography/patchSync";
import {
  finishMinimapTerrain,
  generateMinimapTerrain,
  type MinimapTerrainFrame,
  type MinimapTerrainRequest,
} from "./terrainFrame";

const scope = globalThis as unknown as WorkerScope<PatchSyncMessage | MinimapTerrainRequest>;
let remembered: MinimapTerrainFrame | null = null;

scope.onmessage = ({ data }) => {
  if (isPatchSync(data)) {
    applyPatchSync(data);
    // Its pixels may show the ground before the patches, so the next request starts afresh.
    remembered = null;
    return;
  }
  remembered = finishMinimapTerrain(generateMinimapTerrain(data, remembered));
  // Copied, not handed over: the next picture is made from this one.
  scope.postMessage(remembered);
};
