import type { StudioDesign } from "@brindova/content/studio/design";
import { STUDIO_PERMITTED_TARGETS } from "@brindova/content/studio/targets";
import type { StudioWireDesign } from "@brindova/protocol/rest/studio";
import { readStored, readStoredRecord, store } from "../page/readStored";

/** What the device keeps of a creator's edits until the studio service has them. */

export const STUDIO_RECOVERY_KEY_PREFIX = "brindova.studio.recovery.";
export const STUDIO_LEGACY_STATE_KEY = "brindova.stageE.studio.v1";

/** A saved draft at one of its revisions. */
export interface DraftBase {
  id: string;
  revision: number;
}

export interface StudioRecoveryRecord {
  /** What the edits build on. */
  base: DraftBase | null;
  /** Textures that the service stores come without their pictures. */
  design: StudioDesign;
  /** An earlier state of it, of which nobody knows whether the service has it. */
  sent?: StudioWireDesign;
}

export function readRecovery(creatorId: string): StudioRecoveryRecord | null {
  const { base, design, sent } = readStoredRecord(STUDIO_RECOVERY_KEY_PREFIX + creatorId);
  if (!isDesign(design)) return null;
  return {
    base: isBase(base) ? base : null,
    design,
    sent: isDesign(sent) ? (sent as StudioWireDesign) : undefined,
  };
}

/** Answers whether the device had room for it. */
export function writeRecovery(creatorId: string, { base, design, sent }: StudioRecoveryRecord): boolean {
  const textures = design.textures.map((texture) =>
    texture.assetId ? { ...texture, dataUrl: "" } : texture,
  );
  const text = JSON.stringify({ base, design: { ...design, textures }, sent });
  return store(STUDIO_RECOVERY_KEY_PREFIX + creatorId, text);
}

export function removeRecovery(creatorId: string): void {
  store(STUDIO_RECOVERY_KEY_PREFIX + creatorId, null);
}

/** What a creator finds who has never designed anything, or designed it with an early version of the Studio. */
export function firstDesign(creatorId: string): StudioDesign {
  return legacyDesign(creatorId) ?? defaultStudioDraft();
}

export function defaultStudioDraft(): StudioDesign {
  const { id, defaultPrimary, defaultAccent, defaultTrim } = STUDIO_PERMITTED_TARGETS[0];
  return {
    title: "Driftline Sea-Glass Lantern",
    targetId: id,
    strokes: [],
    textures: [],
    primaryColor: defaultPrimary,
    accentColor: defaultAccent,
    trimColor: defaultTrim,
  };
}

function legacyDesign(creatorId: string): StudioDesign | null {
  const ownKey = creatorId ? `${STUDIO_LEGACY_STATE_KEY}.${creatorId}` : STUDIO_LEGACY_STATE_KEY;
  const own = legacyDraft(ownKey, creatorId);
  if (own || !creatorId || readStored(ownKey) !== null) return own;
  const shared = legacyDraft(STUDIO_LEGACY_STATE_KEY, creatorId);
  if (shared) store(ownKey, readStored(STUDIO_LEGACY_STATE_KEY));
  return shared;
}

function legacyDraft(key: string, creatorId: string): StudioDesign | null {
  const draft = readStoredRecord(key).draft as { creatorId?: unknown; data?: unknown } | null | undefined;
  return draft?.creatorId === creatorId && isDesign(draft.data) ? draft.data : null;
}

function isBase(value: unknown): value is DraftBase {
  const { id, revision } = (value ?? {}) as Partial<DraftBase>;
  return typeof id === "string" && Number.isInteger(revision);
}

/** Whether a stored value can be edited. */
function isDesign(value: unknown): value is StudioDesign {
  const design = (value ?? {}) as Partial<StudioDesign>;
  const texts = [design.title, design.targetId, design.primaryColor, design.accentColor, design.trimColor];
  return (
    texts.every((text) => typeof text === "string") &&
    Array.isArray(design.strokes) &&
    Array.isArray(design.textures)
  );
}
