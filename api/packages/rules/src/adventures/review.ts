/*
 * Decides whether an adventure draft may be published and, if so, turns it into the frozen
 * package. The gate validates the draft first, then holds the reviewer's proof against what the
 * validation asks for and collects a sentence for each gap; an empty list means ready. The package
 * builder runs that gate itself, so no package comes out of it without a complete proof, and it
 * takes the preview stations from the same validation. The package carries a JSON copy of the
 * draft and a digest over a manifest with that copy in it.
 */
import { hex32 } from "@brindova/content/studio/digest";
import { deepFreeze } from "@brindova/content/table";
import type { AdventureDraft, AdventureValidation } from "./draft";
import { enumerateAdventureBranches, orderAdventureGraph } from "./graph";
import { ADVENTURE_LIMITS } from "./tables";
import { validateAdventure } from "./validate";

/**
 * Goes into the manifest as well as the package, so a new number gives the same draft a different
 * digest.
 */
const ADVENTURE_CONTENT_VERSION = 16;
const COMPATIBILITY_VERSION = "stage-h-v1";

/** What a reviewer has played and looked at. */
export interface AdventureReviewProof {
  soloBranchKeysCompleted: readonly string[];
  verifiedRosterSizes: readonly number[];
  repeatedTypeChecked: boolean;
  mobileReadabilityChecked: boolean;
  departureChecked: boolean;
  reconnectChecked: boolean;
  previewFidelityChecked: boolean;
  measuredDurationMinutes: number;
  reviewerId: string;
}

/**
 * Each pair is a flag of the proof and the sentence for when it is not set. `as const` keeps the
 * names literal, which is what lets the gate index the proof with them. Sentences come out in this
 * order.
 */
const NAMED_REVIEWS = [
  ["repeatedTypeChecked", "Repeated-type specialization roster review required."],
  ["mobileReadabilityChecked", "Mobile readability review required."],
  ["departureChecked", "Mid-run departure review required."],
  ["reconnectChecked", "Disconnect/reconnect recovery review required."],
  ["previewFidelityChecked", "Free playable preview fidelity review required."],
] as const;

export interface AdventureReview {
  ready: boolean;
  /** A sentence for everything that still has to be done. */
  missing: string[];
  validation: AdventureValidation;
}

export function adventureReviewGate(draft: AdventureDraft, proof: AdventureReviewProof): AdventureReview {
  const validation = validateAdventure(draft);
  const { errors, selectableBranches, requiredRosterSizes } = validation;
  const missing: string[] = [];
  // One line stands for all errors together; the single issues are in the validation that is
  // returned with it.
  if (errors.length > 0) missing.push(`Deterministic validation has ${errors.length} error(s).`);

  const played = new Set(proof.soloBranchKeysCompleted);
  const isUnplayed = ({ branchKey }: { branchKey: string }) => !played.has(branchKey);
  const unplayed = selectableBranches.filter(isUnplayed);
  // The examples may be only a part of the branches, so having played them all does not prove that
  // none is left. At this point `missing` can hold nothing but the validation line, so the wider
  // search runs only for a valid draft whose listed branches have all been played.
  if (missing.length === 0 && unplayed.length === 0 && validation.branchExamplesTruncated) {
    for (const branch of everyBranch(draft)) {
      if (!isUnplayed(branch)) continue;
      unplayed.push(branch);
      // One unplayed branch is enough to keep the gate shut. Whoever plays it and comes back is
      // told of the next one, if there is one.
      break;
    }
  }
  for (const { branchKey } of unplayed) {
    missing.push(`Creator solo completion proof missing for branch "${branchKey}".`);
  }

  for (const size of requiredRosterSizes) {
    // Only the very size counts: a roster of 8 that was looked at does not stand in for the band
    // of 4.
    if (proof.verifiedRosterSizes.includes(size)) continue;
    missing.push(
      `Representative roster review missing for ${size}-player band (declared capacity ${draft.declaredCapacity}).`,
    );
  }
  for (const [review, sentence] of NAMED_REVIEWS) if (!proof[review]) missing.push(sentence);
  const { measuredDurationMinutes, reviewerId } = proof;
  // NaN has to be ruled out by itself, since `NaN <= 0` is false and would pass for a duration.
  if (!Number.isFinite(measuredDurationMinutes) || measuredDurationMinutes <= 0) {
    missing.push("Measured duration in minutes must be recorded.");
  }
  if (!reviewerId.trim()) missing.push("Reviewer ID is required.");
  return { ready: missing.length === 0, missing, validation };
}

/**
 * The first Finish node in list order is taken as the end, and the graph is put in order before
 * its branches are listed.
 */
function everyBranch({ nodes, links }: AdventureDraft) {
  const finish = nodes.find(({ type }) => type === "Finish");
  return enumerateAdventureBranches(orderAdventureGraph(nodes, links), finish?.nodeId ?? "", () => true);
}

export interface PackageOptions {
  now?: number;
  version?: number;
  packageId?: string;
}

/**
 * Follows from what the builder returns, so a field added there is part of the type at once.
 */
export type AdventurePackage = ReturnType<typeof packageOf>;

export type PackageResult =
  { ok: true; pkg: AdventurePackage } | { ok: false; code: "REVIEW_INCOMPLETE"; errors: string[] };

/** Makes what is published of an adventure that passed its review. It never changes again. */
export function buildAdventurePackage(
  draft: AdventureDraft,
  proof: AdventureReviewProof,
  options: PackageOptions = {},
): PackageResult {
  const { ready, missing, validation } = adventureReviewGate(draft, proof);
  // The sentences of the gate become the errors of the result, word for word.
  if (!ready) return { ok: false, code: "REVIEW_INCOMPLETE", errors: missing };
  return { ok: true, pkg: packageOf(draft, proof, validation.previewStationIds, options) };
}

/**
 * Relies on a gate that has passed: the five named reviews are written down as true without
 * another look at the proof. Defaults are worked out from left to right, so `version` has to stand
 * before `packageId`, which uses it: draft d7 in version 2 becomes adv-pkg-d7-v2.
 */
function packageOf(
  draft: AdventureDraft,
  proof: AdventureReviewProof,
  previewStationIds: readonly string[],
  { now = Date.now(), version = 1, packageId = `adv-pkg-${draft.draftId}-v${version}` }: PackageOptions,
) {
  // The way through JSON gives a copy that shares no object with the draft, so later edits of the
  // draft do not reach it. Fields that are undefined drop out.
  const snapshot: Readonly<AdventureDraft> = Object.freeze(JSON.parse(JSON.stringify(draft)));
  // The digest runs over the text of this record, so the order of its fields is part of the result.
  const manifest = {
    packageId,
    version,
    contentVersion: ADVENTURE_CONTENT_VERSION,
    compatibilityVersion: COMPATIBILITY_VERSION,
    snapshot,
  };
  const { cosmeticTrophyId, cosmeticTrophyTitle, journalEntryId, journalEntryTitle } = draft.rewards;
  // One place is not a guest's: a capacity of 4 leaves 3 guests, 1 leaves none, and 16 leaves 15,
  // which is also the limit.
  const guests = Math.min(ADVENTURE_LIMITS.maxInvitedGuests, Math.max(0, draft.declaredCapacity - 1));
  return deepFreeze({
    packageId,
    version,
    contentVersion: ADVENTURE_CONTENT_VERSION,
    compatibilityVersion: COMPATIBILITY_VERSION,
    manifestSha256: adventureManifestDigest(manifest),
    creatorId: draft.creatorId,
    creatorName: draft.creatorName,
    title: draft.title.trim(),
    summary: draft.summary.trim(),
    declaredCapacity: draft.declaredCapacity,
    maxGuests: guests,
    freeRetriesIncluded: true,
    globalDiscoverable: true,
    clusterGated: false,
    preview: { stationIds: previewStationIds, carryOverProgress: false },
    rewards: {
      cosmeticTrophyId: cosmeticTrophyId.trim(),
      cosmeticTrophyTitle: cosmeticTrophyTitle.trim() || cosmeticTrophyId.trim(),
      journalEntryId: journalEntryId.trim(),
      journalEntryTitle: journalEntryTitle.trim() || journalEntryId.trim(),
      materialsGranted: [],
      chartStampsGranted: 0,
    },
    seedRules: { deterministicSeedSupported: true, defaultSeed: `seed-${packageId}` },
    reviewProof: {
      verifiedRosterSizes: [...proof.verifiedRosterSizes].sort((a, b) => a - b),
      soloBranchKeysCompleted: [...proof.soloBranchKeysCompleted],
      repeatedTypeChecked: true,
      mobileReadabilityChecked: true,
      departureChecked: true,
      reconnectChecked: true,
      previewFidelityChecked: true,
      measuredDurationMinutes: proof.measuredDurationMinutes,
      reviewerId: proof.reviewerId.trim(),
    },
    languages: [...draft.languages],
    accessibilityNotes: draft.accessibilityNotes,
    snapshot,
    moderationStatus: "active" as const,
    publishedAt: now,
  });
}

/**
 * One start value for each lane. A lane yields eight digits, so their number sets the length of
 * the digest and their order the order of its parts.
 */
const LANE_SEEDS: readonly number[] = [
  0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a, 0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19,
];

/** The fingerprint of a record's JSON text: 64 hexadecimal digits. */
export function adventureManifestDigest(value: unknown): string {
  const text = JSON.stringify(value);
  return LANE_SEEDS.map((seed, lane) => {
    let state = seed;
    for (let index = 0; index < text.length; index++) {
      // Lane and position are mixed in so that the same letter counts differently in each lane and
      // place: "a" (97) at index 2 of lane 1 goes in as 97 + 31 + 2 = 130. `Math.imul` keeps the
      // low 32 bits, which an ordinary product of this size would lose to rounding.
      state = Math.imul(state ^ (text.charCodeAt(index) + 31 * lane + index), 0x01000193);
      // Turns the bits left by 7; the seven pushed out at the top come back at the bottom. The
      // shift must be `>>>`, as `>>` would fill in copies of the sign.
      state = (state << 7) | (state >>> 25);
    }
    return hex32(state);
  }).join("");
}
