/** What the site knows about the Android release that is offered now. */
export interface SiteRelease {
  versionCode: number;
  buildTime: string;
  apkUrl: string;
  bytes: number;
  releaseNotes: string[];
  /**
   * The optional fields are left out altogether when the record has no usable value for them; that
   * alone doesn't make the record invalid.
   */
  connectedProtocolVersion?: number;
  contentVersion?: number;
  observatoryVersion?: 3 | 4;
  observatoryVerified: boolean;
  /**
   * The three journal flags are false as they leave readSiteRelease; parseSiteRelease works them
   * out.
   */
  questJournalVerified: boolean;
  questJournalReturningVerified: boolean;
  questJournalFirstUseVerified: boolean;
  friendInvitationVersion?: 1;
}

export type JsonRecord = Readonly<Record<string, unknown>>;

const MOST_NOTES = 4;
/**
 * The folder is one segment that starts with a letter or digit, so ".." doesn't match, and neither
 * does a host in front or a second folder.
 */
const APK_PATH = /^\/downloads\/releases\/[A-Za-z0-9][A-Za-z0-9.-]*\/brindova\.apk$/;
const ISO_DATE = /^\d{4}-\d{2}(-\d{2})?(T\d{2}:\d{2}.*)?$/;
const DIGEST = /^[0-9a-f]{64}$/;

/** Reads the record in `/downloads/latest.json`. Nothing when any of its required fields is not as it must be. */
export function readSiteRelease(value: unknown): SiteRelease | null {
  if (!isRecord(value)) return null;
  // A fault in any of these five refuses the whole record.
  const { versionCode, apkUrl, bytes, buildTime, releaseNotes } = value;
  if (!isCount(versionCode) || !isCount(bytes)) return null;
  if (typeof apkUrl !== "string" || !APK_PATH.test(apkUrl)) return null;
  if (typeof buildTime !== "string" || !isIsoDate(buildTime)) return null;
  if (!Array.isArray(releaseNotes) || !releaseNotes.every((note) => typeof note === "string")) return null;

  const { connectedProtocolVersion, contentVersion, observatoryVersion, friendInvitationVersion } = value;
  // Spreading false adds no key, so an optional field that fails its check is absent and not
  // undefined. Notes are filtered before they are cut, so a dropped note doesn't use up one of the
  // four places.
  return {
    versionCode,
    buildTime,
    apkUrl,
    bytes,
    releaseNotes: releaseNotes.filter((note) => !/\bpractice\b/i.test(note)).slice(0, MOST_NOTES),
    ...(typeof connectedProtocolVersion === "number" && { connectedProtocolVersion }),
    ...(typeof contentVersion === "number" && { contentVersion }),
    ...((observatoryVersion === 3 || observatoryVersion === 4) && { observatoryVersion }),
    observatoryVerified: observatoryReleaseVerified(value),
    questJournalVerified: false,
    questJournalReturningVerified: false,
    questJournalFirstUseVerified: false,
    ...(friendInvitationVersion === 1 && { friendInvitationVersion }),
  };
}

/** Whether somebody has earned the way through the Observatory in this very release. */
export function observatoryReleaseVerified(release: JsonRecord): boolean {
  // Version 3 may be shown as a version but can't be verified: the version and the proof's
  // mechanicsRevision must both be the number 4.
  const { observatoryVersion, observatoryProof: proof } = release;
  return (
    observatoryVersion === 4 &&
    isRecord(proof) &&
    proof.status === "passed" &&
    proof.renderer === "godot" &&
    proof.mechanicsRevision === 4 &&
    proof.earnedJourney === true &&
    isDigest(proof.publicProofSha256) &&
    isProofOf(release, proof)
  );
}

/** A proof counts only for the build, the server and the renderer that it was made with. */
export function isProofOf(release: JsonRecord, proof: JsonRecord): boolean {
  const isSame = (key: string) => proof[key] === release[key];
  // Two missing or blank ids would be equal to each other, so equality alone would let a proof
  // match a release that names no build.
  const isNamed = (id: unknown) => typeof id === "string" && id.trim() !== "";
  return (
    isNamed(release.buildId) &&
    isNamed(release.apiBuildId) &&
    isDigest(proof.godotPckSha256) &&
    ["buildId", "apiBuildId", "godotPckSha256"].every(isSame)
  );
}

/**
 * Arrays are objects to typeof too, hence the extra test.
 */
export function isRecord(value: unknown): value is JsonRecord {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

export function isDigest(value: unknown): boolean {
  return typeof value === "string" && DIGEST.test(value);
}

function isCount(value: unknown): value is number {
  return Number.isSafeInteger(value) && (value as number) >= 1;
}

/**
 * The pattern checks the shape and Date.parse the values: "2026-13" fits the pattern but is no
 * date.
 */
function isIsoDate(text: string): boolean {
  return ISO_DATE.test(text) && Number.isFinite(Date.parse(text));
}
