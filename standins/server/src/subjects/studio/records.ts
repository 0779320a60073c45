import type {
  StudioAsset,
  StudioDraftRecord,
  StudioSubmissionRecord,
  StudioWireDesign,
} from "@brindova/protocol/rest/studio";

declare module "../../world/records" {
  interface WorldRecord {
    studio: StudioRecord;
  }
  interface PlayerRecord {
    /** Makers whose designs the player does not want to see. */
    hiddenMakers: string[];
    /** The Studio's latest answers, so that nothing is done twice. */
    studioReceipts: { requestId: string; answer: unknown }[];
  }
}

export interface StudioRecord {
  /** Newest change first. */
  drafts: Owned<StudioDraftRecord>[];
  /** Their pictures are files by the same id. */
  assets: Owned<StudioAsset>[];
  /** Newest first. */
  submissions: Submission[];
  /** How many there have ever been. */
  submissionCount: number;
  /** Newest edition first. */
  products: Product[];
}

export type Owned<Thing> = Thing & { ownerId: string };

export interface Submission extends Owned<StudioSubmissionRecord> {
  draftId: string;
  /** Which of all it is, from 1. */
  number: number;
  reviewAt: number;
}

/** A published design. Its editions never change. */
export interface Product {
  id: string;
  ownerId: string;
  ownerName: string;
  draftId: string;
  isWithdrawn: boolean;
  /** Oldest first. */
  editions: Edition[];
}

export interface Edition {
  version: number;
  design: StudioWireDesign;
  assets: StudioAsset[];
  publishedAt: number;
  reports: { by: string; reason: string }[];
}
