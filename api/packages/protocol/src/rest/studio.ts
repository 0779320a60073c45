/*
 * Shapes for a design's way from saved draft through submission and review to a published product,
 * and for browsing, reporting and moderating. Bodies are put together from shared pieces for the
 * station, the request id and the filters. The design itself travels only when a draft is saved; a
 * submission points to it by draft id and revision.
 */
import { STUDIO_STYLE_TAGS } from "@brindova/content/studio/design";
import { STUDIO_CANVAS, STUDIO_TERMS_VERSION } from "@brindova/content/studio/limits";
import { STUDIO_DESIGN_TARGETS } from "@brindova/content/studio/targets";
import {
  always,
  closed,
  distinct,
  flag,
  list,
  matching,
  number,
  type Of,
  oneOf,
  optional,
  text,
  whole,
} from "../schema";
import { MAX_REVISION, Uuid } from "../values";

/** Designs that players make for objects, from draft to catalogue. */

const Color = matching(/^#[0-9a-fA-F]{6}$/);

const StrokeSchema = closed({
  x: number(0, STUDIO_CANVAS.width),
  y: number(0, STUDIO_CANVAS.height),
  radius: number(1, 32),
  color: Color,
});

/**
 * Title, description, tags, strokes and textures may all be empty, so unfinished work can be
 * saved. The target and the three colours are always needed.
 */
export const StudioDesignSchema = closed({
  title: text(0, 60),
  description: text(0, 400),
  tags: distinct(oneOf(STUDIO_STYLE_TAGS), 0, 3),
  targetId: oneOf(STUDIO_DESIGN_TARGETS),
  primaryColor: Color,
  accentColor: Color,
  trimColor: Color,
  strokes: list(StrokeSchema, 0, 200),
  textures: list(closed({ assetId: Uuid, slotName: text(1, 32) }), 0, 4),
});

const station = { stationId: Uuid };
/** A new request id for each action: repeating one changes nothing. */
const request = { requestId: Uuid };
const Category = oneOf(["prop_skin", "cabin_facade", "plot_dress"]);
const Reason = text(5, 400);
/**
 * Text rather than a number, from "1" to "999999999". Refusing "0" and leading zeros leaves one
 * spelling for each version.
 */
const ProductVersion = matching(/^[1-9][0-9]{0,8}$/);

export const StudioIdParams = closed({ id: Uuid });

export const StudioStationBody = closed(station);

/** Withdraws or publishes a submission, or withdraws a product. */
export const StudioActionBody = closed({ ...station, ...request });

/**
 * The expected revision stops one below MAX_REVISION, which leaves room for the save to raise it.
 * A draft going from 0 to 1 reaches the lowest revision that can be submitted.
 */
export const StudioDraftBody = closed({
  ...station,
  ...request,
  draftId: optional(Uuid),
  expectedRevision: whole(0, MAX_REVISION - 1),
  design: StudioDesignSchema,
});

/**
 * Names the exact revision, so it is clear which state of the draft is meant. The three
 * confirmations accept nothing but true: a false or absent one makes the whole body invalid.
 */
export const StudioSubmitBody = closed({
  ...station,
  ...request,
  draftId: Uuid,
  revision: whole(1, MAX_REVISION),
  termsVersion: always(STUDIO_TERMS_VERSION),
  originalWork: always(true),
  rightsConfirmed: always(true),
  cosmeticOnlyConfirmed: always(true),
});

/**
 * Shared by discovery and catalogue, so both narrow by the same two fields; either may be left
 * out.
 */
const filter = { maker: optional(Uuid), category: optional(Category) };

export const StudioDiscoveryBody = closed({ ...request, ...filter });

export const StudioCatalogueQuery = closed({ q: optional(text(0, 80)), ...filter });

export const StudioProductParams = closed({ id: Uuid, version: ProductVersion });

export const StudioAssetParams = closed({ id: Uuid, version: ProductVersion, assetId: Uuid });

export const StudioReportBody = closed({ ...request, reason: Reason });

export const StudioHideMakerBody = closed({ hidden: flag() });

/**
 * A reason of 5 to 400 is required for approval too, not just for a refusal.
 */
export const StudioReviewBody = closed({
  status: oneOf(["approved", "changes_requested", "rejected"]),
  reason: Reason,
  ...request,
});

export const StudioModerationBody = closed({
  status: oneOf(["active", "quarantined", "taken_down"]),
  reason: Reason,
  ...request,
});

/** A design as it travels. */
export type StudioWireDesign = Of<typeof StudioDesignSchema>;
export type StudioDraft = Of<typeof StudioDraftBody>;
export type StudioSubmission = Of<typeof StudioSubmitBody>;
export type StudioCategory = Of<typeof Category>;

/** A draft as the service keeps it. Every save raises its revision. */
export interface StudioDraftRecord {
  id: string;
  revision: number;
  design: StudioWireDesign;
}

export interface StudioAsset {
  id: string;
  bytes: number;
  width: number;
  height: number;
  sha256: string;
}

/**
 * Wider than what a review can set: "submitted", "withdrawn" and "published" are not accepted in
 * the review body.
 */
export type StudioSubmissionStatus =
  "submitted" | "approved" | "changes_requested" | "rejected" | "withdrawn" | "published";

export interface StudioSubmissionRecord {
  id: string;
  revision: number;
  status: StudioSubmissionStatus;
  /** The reviewer's words. */
  feedback?: string;
  /** Once it is published. */
  productId?: string;
  design: StudioWireDesign;
}

export interface StudioWorkspace {
  drafts: StudioDraftRecord[];
  submissions: StudioSubmissionRecord[];
  /** Ids of makers whose designs this creator does not want to see. */
  hiddenMakers: string[];
}

/** One edition of a published design. */
export interface StudioCatalogueItem {
  /**
   * One product can have several versions, so a key for an edition needs both this id and the
   * version.
   */
  productId: string;
  version: number;
  design: StudioWireDesign;
  makerId: string;
  makerName: string;
  /** Of its textures. */
  assets: StudioAsset[];
}
