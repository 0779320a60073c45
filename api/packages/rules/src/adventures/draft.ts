import type { AdventureBranch, AdventureLink, AdventureNode } from "./graph";

/** An adventure as its creator keeps it. Places and sizes are in tiles. */
export interface AdventureDraft {
  draftId: string;
  revision: number;
  creatorId: string;
  creatorName: string;
  title: string;
  summary: string;
  accessibilityNotes: string;
  languages: string[];
  mapWidth: number;
  mapHeight: number;
  spawnTile: AdventureTile;
  exitTile: AdventureTile;
  props: AdventureProp[];
  stations: AdventureStation[];
  nodes: AdventureNode[];
  links: AdventureLink[];
  /** Most players at once. */
  declaredCapacity: number;
  processedContentBytes: number;
  rewards: AdventureRewards;
  estimatedDurationMinutes: number;
  updatedAt: number;
}

export interface AdventureTile {
  x: number;
  y: number;
}

export interface AdventureRewards {
  cosmeticTrophyId: string;
  cosmeticTrophyTitle: string;
  journalEntryId: string;
  journalEntryTitle: string;
  /** Each of these is refused when it grants anything. */
  materialsGranted?: unknown[];
  chartStampsGranted?: number;
  crownsGranted?: number;
  superiorToolId?: string;
}

export interface Footprint extends AdventureTile {
  width: number;
  height: number;
  blocksMovement: boolean;
}

export interface AdventureProp extends Footprint {
  propId: string;
  label: string;
  assetKind: "approved_env" | "creator_approved" | "third_party_cosmetic";
  assetOwnerId: string;
  /** From this stage on it blocks nobody. */
  clearsAtStage?: number;
}

export interface AdventureStation extends Footprint {
  stationId: string;
  /** The mechanism that it works by. */
  moduleId: string;
  label: string;
  socketId: string;
  timingPreset: string;
  variantIndex: number;
  stage: number;
  resetMode: "module_reset" | "stage_checkpoint";
  hasSafeRecovery: boolean;
  soloSubstituteEnabled: boolean;
  inFreePreview: boolean;
  assetOwnerId: string;
}

export interface AdventureIssue {
  code: string;
  severity: "error";
  message: string;
  /** The prop, station, node or link at fault. */
  entityId?: string;
}

export interface AdventureValidation {
  valid: boolean;
  errors: readonly AdventureIssue[];
  /** No check gives any. */
  warnings: readonly AdventureIssue[];
  /** The first of them, when there are many. */
  selectableBranches: readonly AdventureBranch[];
  branchExamplesTruncated: boolean;
  maxStageUsed: number;
  previewStationIds: readonly string[];
  /** The party sizes that a review must play. */
  requiredRosterSizes: readonly number[];
}

/** Notes an issue and goes on. */
export type Report = (code: string, message: string, entityId?: string) => void;
