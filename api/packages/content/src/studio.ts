import { STUDIO_PERMITTED_TARGETS, type StudioTarget } from "./studio-targets";
import { deepFreeze } from "./table";

/** What can be designed in the Studio, and within which limits. Designs change looks and nothing else. */

export const STUDIO_LIMITS = deepFreeze({
  /** Of a texture, in pixels and bytes. */
  maxWidth: 1024,
  maxHeight: 1024,
  maxDecodedPixels: 1_048_576,
  maxFileBytes: 2_097_152,
  maxTexturesPerDesign: 4,
  maxUndoOperations: 50,
  autosaveDebounceMs: 2000,
  /** Of the catalogue's first group and of its batches for discovery. */
  pilotCohortMaxSkus: 50,
  discoveryBatchSize: 20,
  discoveryNewMakerSlots: 5,
  discoveryMaxPerCreatorPerBatch: 2,
});

export const STUDIO_STYLE_TAGS = deepFreeze([
  "coastal",
  "garden",
  "glass",
  "metal",
  "painted",
  "textile",
  "woodland",
] as const);

/** What the studio service accepts; the other objects can be sketched and kept on the device. */
export const STUDIO_DESIGN_TARGETS = deepFreeze([
  "LANTERN",
  "BENCH",
  "FLOWERBOX",
  "CABIN",
  "PLOT_DRESS",
] as const);

export function studioTarget(id: string | null | undefined): StudioTarget | undefined {
  return STUDIO_PERMITTED_TARGETS.find((candidate) => candidate.id === id);
}
