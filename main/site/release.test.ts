/*
 * Checks how a release record is read and which of its claims are believed. One complete RECORD is
 * the base, and the cases spread it with a small change to see whether the whole record is refused
 * or just one claim is lost. Required fields lead to null, while a proof that doesn't hold turns
 * its own flag to false. The sizes shown for the download are checked at the end.
 */
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { describe, expect, test } from "vitest";
import { parseSiteRelease } from "./release";
import { readSiteRelease } from "./releaseRecord";
import { apkSize } from "./wording";

/**
 * Shared by the record and its proofs, because a proof counts only when all three values equal
 * those of the release.
 */
const ids = { buildId: "client-1", apiBuildId: "server-1", godotPckSha256: "a".repeat(64) };
const observatoryProof = {
  ...ids,
  status: "passed",
  renderer: "godot",
  mechanicsRevision: 4,
  earnedJourney: true,
  publicProofSha256: "b".repeat(64),
};
/**
 * The stories are reversed to show that their order doesn't matter. There is no journeyScope,
 * which is accepted for questJournalProof alone.
 */
const journalProof = {
  ...ids,
  status: "passed",
  scope: "isolated-prepared-api",
  proofSha256: "c".repeat(64),
  storyIds: QUEST_DEFINITIONS.map(({ id }) => id).reverse(),
};
/**
 * Of the six notes the first is dropped for its word, whatever its case, and the limit of four
 * then cuts off "six".
 */
const RECORD = {
  ...ids,
  versionCode: 208,
  apkUrl: "/downloads/releases/0.1.0-alpha-208/brindova.apk",
  bytes: 36_909_875,
  buildTime: "2026-01-05T23:30:00-05:00",
  releaseNotes: ["New PRACTICE area", "two", "three", "four", "five", "six"],
  connectedProtocolVersion: 54,
  contentVersion: 53,
  observatoryVersion: 4,
  friendInvitationVersion: 1,
  observatoryProof,
  questJournalProof: journalProof,
};

test("a whole record is read, with four notes, none of them about practice", () => {
  expect(parseSiteRelease(RECORD)).toMatchObject({
    versionCode: 208,
    connectedProtocolVersion: 54,
    observatoryVersion: 4,
    friendInvitationVersion: 1,
    releaseNotes: ["two", "three", "four", "five"],
    observatoryVerified: true,
    questJournalVerified: true,
    questJournalReturningVerified: false,
  });
});

test("the local server's release still proves what it claims", () => {
  const file = resolve(import.meta.dirname, "../../standins/server/downloads/latest.json");
  expect(parseSiteRelease(JSON.parse(readFileSync(file, "utf8")))).toMatchObject({
    observatoryVerified: true,
    questJournalVerified: true,
  });
});

// Apart from the first two, each case changes a single required field, so a null result can be put
// down to that field.
test.each([
  ["no record", null],
  ["a list", [RECORD]],
  ["version 0", { ...RECORD, versionCode: 0 }],
  ["a version in words", { ...RECORD, versionCode: "208" }],
  ["half a byte", { ...RECORD, bytes: 1.5 }],
  ["a date in words", { ...RECORD, buildTime: "soon" }],
  ["notes that are no texts", { ...RECORD, releaseNotes: [1] }],
  ["another site's file", { ...RECORD, apkUrl: `https://elsewhere.example${RECORD.apkUrl}` }],
  ["a way out of the folder", { ...RECORD, apkUrl: "/downloads/releases/../brindova.apk" }],
  ["a deeper folder", { ...RECORD, apkUrl: "/downloads/releases/a/b/brindova.apk" }],
  ["a line break after the path", { ...RECORD, apkUrl: `${RECORD.apkUrl}\n` }],
])("%s is no release", (_, value) => {
  expect(readSiteRelease(value)).toBeNull();
});

describe("a claim without its proof is dropped, and the release stays", () => {
  test.each([
    ["a proof of another build", { observatoryProof: { ...observatoryProof, buildId: "client-1 " } }],
    [
      "a digest in capitals",
      { observatoryProof: { ...observatoryProof, publicProofSha256: "B".repeat(64) } },
    ],
    ["a revision in words", { observatoryProof: { ...observatoryProof, mechanicsRevision: "4" } }],
    ["an earlier Observatory", { observatoryVersion: 3 }],
    ["builds without a name", { buildId: " ", observatoryProof: { ...observatoryProof, buildId: " " } }],
  ])("the Observatory: %s", (_, change) => {
    // If the record were refused, the optional chain would give undefined and not false, so this
    // also proves that the release stays.
    expect(parseSiteRelease({ ...RECORD, ...change })?.observatoryVerified).toBe(false);
  });

  // 16 is one below the first protocol with a journal. A journeyScope of null differs from a
  // missing one: only undefined passes without naming a scope.
  test.each([
    ["an early protocol", { connectedProtocolVersion: 16 }],
    ["a missing story", { questJournalProof: { ...journalProof, storyIds: journalProof.storyIds.slice(1) } }],
    ["a scope of nothing", { questJournalProof: { ...journalProof, journeyScope: null } }],
    ["a list for a proof", { questJournalProof: [journalProof] }],
  ])("the journal: %s", (_, change) => {
    expect(parseSiteRelease({ ...RECORD, ...change })?.questJournalVerified).toBe(false);
  });
});

test("the first use of the journal needs both reports, the others don't", () => {
  // Both added proofs share the ids and stories of journalProof and differ in scope; reports
  // matters to the first-use proof alone.
  const proofs = (reports: object) => ({
    ...RECORD,
    questJournalReturningProof: { ...journalProof, journeyScope: "returning-native-history" },
    questJournalFirstUseProof: { ...journalProof, journeyScope: "first-use-and-returning", reports },
  });
  const digest = "d".repeat(64);
  const both = { questJournalReturningVerified: true, questJournalFirstUseVerified: true };
  expect(parseSiteRelease(proofs({ firstUse: digest, returning: digest }))).toMatchObject(both);
  // With one digest missing the first-use claim falls, while the returning claim, which has its
  // own proof, holds.
  expect(parseSiteRelease(proofs({ firstUse: digest }))).toMatchObject({
    ...both,
    questJournalFirstUseVerified: false,
  });
});

// 262,144 bytes are exactly 0.25 MB: times ten that is 2.5, which rounds up to 3 and shows as 0.3.
test.each([
  [36_909_875, "35.2"],
  [262_144, "0.3"],
  [1, "0.0"],
  [104_857_600, "100.0"],
])("%i bytes are %s MB", (bytes, megabytes) => {
  expect(apkSize(bytes)).toBe(megabytes);
});
