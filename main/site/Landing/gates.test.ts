/*
 * Checks openGates at its edges: with no release, with one that meets every condition, and with
 * versions on or just under single thresholds.
 */
import { expect, test } from "vitest";
import type { SiteRelease } from "../releaseRecord";
import { type GateName, openGates } from "./gates";

/**
 * The proofs default to false and are spread last, so a test can switch them on or add
 * friendInvitationVersion.
 */
const release = (connectedProtocolVersion: number, contentVersion: number, proofs = {}): SiteRelease => ({
  versionCode: 1,
  buildTime: "2026-01-01",
  apkUrl: "",
  bytes: 1,
  releaseNotes: [],
  connectedProtocolVersion,
  contentVersion,
  observatoryVerified: false,
  questJournalVerified: false,
  questJournalReturningVerified: false,
  questJournalFirstUseVerified: false,
  ...proofs,
});

test("nothing is promised without a release, and everything by a whole one", () => {
  expect(Object.values(openGates(null))).not.toContain(true);
  const proofs = {
    observatoryVerified: true,
    questJournalVerified: true,
    questJournalReturningVerified: true,
    questJournalFirstUseVerified: true,
    friendInvitationVersion: 1,
  };
  expect(Object.values(openGates(release(54, 53, proofs)))).not.toContain(false);
});

// Each false row misses by one thing alone: driftlineBreaker has protocol 54 but content 52 of 53,
// and observatory has the versions but no proof.
test.each<[GateName, number, number, boolean]>([
  ["compassTrails", 48, 47, false],
  ["compassTrails", 48, 48, true],
  ["regionalMaterials", 23, 24, true],
  ["nibblerHollow", 23, 25, false],
  ["driftlineBreaker", 54, 52, false],
  ["observatory", 54, 53, false],
])("%s with protocol %i and content %i: %s", (gate, protocol, content, isOpen) => {
  expect(openGates(release(protocol, content))[gate]).toBe(isOpen);
});
