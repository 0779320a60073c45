import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import {
  isDigest,
  isProofOf,
  isRecord,
  type JsonRecord,
  readSiteRelease,
  type SiteRelease,
} from "./releaseRecord";

/** This file brings the stories along: load it only for a release that has something to prove about them. */

/** How much of the journal each kind of proof covers. */
const PROOF_SCOPES = {
  questJournalProof: "full",
  questJournalReturningProof: "returning-native-history",
  questJournalFirstUseProof: "first-use-and-returning",
} as const;

export type JournalProof = keyof typeof PROOF_SCOPES;

const FIRST_PROTOCOL_WITH_JOURNAL = 17;

/** Reads the release record, and what it proves about the quest journal. */
export function parseSiteRelease(value: unknown): SiteRelease | null {
  const release = readSiteRelease(value);
  if (!release || !isRecord(value)) return null;
  return {
    ...release,
    questJournalVerified: questJournalProofVerified(value, "questJournalProof"),
    questJournalReturningVerified: questJournalProofVerified(value, "questJournalReturningProof"),
    questJournalFirstUseVerified: questJournalProofVerified(value, "questJournalFirstUseProof"),
  };
}

export function questJournalProofVerified(release: JsonRecord, kind: JournalProof): boolean {
  const protocol = release.connectedProtocolVersion;
  const proof = release[kind];
  return (
    Number.isSafeInteger(protocol) &&
    (protocol as number) >= FIRST_PROTOCOL_WITH_JOURNAL &&
    isRecord(proof) &&
    hasScope(proof, kind) &&
    (kind !== "questJournalFirstUseProof" || hasBothReports(proof)) &&
    namesEveryStory(proof.storyIds) &&
    proof.status === "passed" &&
    proof.scope === "isolated-prepared-api" &&
    isDigest(proof.proofSha256) &&
    isProofOf(release, proof)
  );
}

/** The earliest proofs of the whole journal name no scope. */
function hasScope(proof: JsonRecord, kind: JournalProof): boolean {
  if (kind === "questJournalProof" && proof.journeyScope === undefined) return true;
  return proof.journeyScope === PROOF_SCOPES[kind];
}

function hasBothReports({ reports }: JsonRecord): boolean {
  return isRecord(reports) && isDigest(reports.firstUse) && isDigest(reports.returning);
}

function namesEveryStory(ids: unknown): boolean {
  return (
    Array.isArray(ids) &&
    ids.length === QUEST_DEFINITIONS.length &&
    QUEST_DEFINITIONS.every(({ id }) => ids.includes(id))
  );
}
