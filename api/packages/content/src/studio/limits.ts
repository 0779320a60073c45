import { deepFreeze } from "../table";

/** What the Studio allows. */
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

/** The picture of an object on which creators paint: strokes are measured on it. */
export const STUDIO_CANVAS = deepFreeze({ width: 320, height: 240 });

/** Of the terms that a submission accepts. */
export const STUDIO_TERMS_VERSION = 1;
