import { getTerrainPatchRevision, setTerrainPatchBatches } from "@brindova/content/world-terrain/patch-store";
import type { TerrainPatchesAnswer, TuningAnswer } from "@brindova/protocol/pushes";
import { applyLocomotionConfig } from "@brindova/rules/locomotion/tuning";
import { announce } from "../page/events";
import { request } from "./transport";

/** The world's terrain edits and movement settings, which come from the server while the game runs. */

/** Fetches both. A failure leaves what there is. */
export async function syncWorldRuntimeConfig(): Promise<void> {
  const since = getTerrainPatchRevision();
  await Promise.allSettled([
    request<TerrainPatchesAnswer>(`/v1/world/terrain-patches?since=${since}`, "GET", undefined, false).then(
      takePatches,
    ),
    request<TuningAnswer>("/v1/world/tuning", "GET", undefined, false).then(({ locomotion }) =>
      applyTuning(locomotion),
    ),
  ]);
}

function takePatches({ unchanged, batches, revision }: TerrainPatchesAnswer): void {
  if (unchanged) return;
  setTerrainPatchBatches(Array.isArray(batches) ? batches : [], revision);
  announce("terrain-updated", { revision, fullSync: true });
}

/** Puts movement settings in force when they are complete, and tells whether they were. */
export function applyTuning(config: TuningAnswer["locomotion"]): boolean {
  if (!config?.speeds || !config.tuning) return false;
  const { revision, updatedAt, updatedBy } = config;
  announce("locomotion-tuning", applyLocomotionConfig(config, { revision, updatedAt, updatedBy }));
  return true;
}
