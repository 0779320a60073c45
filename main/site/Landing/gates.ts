/*
 * Turns a release into a table of yes-or-no answers, one per feature. openGates reduces the
 * release to two version numbers, keeps the record itself beside them, and runs each condition in
 * GATES on that. The keys of GATES also form GateName and thereby Gates, so a new condition
 * reaches the types without further edits.
 */
import type { SiteRelease } from "../releaseRecord";

/** What the current release must bring before the page may call something playable. */
const GATES = {
  characterChoice: ({ protocol }) => protocol >= 5,
  worldMap: ({ protocol }) => protocol >= 7,
  starterTips: ({ protocol }) => protocol >= 9,
  journalOpened: ({ protocol }) => protocol >= 17,
  cameraFollow: ({ protocol }) => protocol >= 21,
  regionalMaterials: ({ content }) => content >= 24,
  // Both numbers must suffice: protocol 23 with content 25 stays closed.
  nibblerHollow: ({ protocol, content }) => content >= 25 && protocol >= 24,
  buildingManagement: ({ protocol, content }) => protocol >= 34 && content >= 35,
  decorations: ({ protocol, content }) => protocol >= 38 && content >= 39,
  craftExpertise: ({ content }) => content >= 43,
  groupWork: ({ protocol, content }) => protocol >= 47 && content >= 47,
  compassTrails: ({ protocol, content }) => protocol >= 48 && content >= 48,
  contributionFittings: ({ protocol, content }) => protocol >= 49 && content >= 49,
  specialistWorks: ({ protocol, content }) => protocol >= 50 && content >= 50,
  tideSluices: ({ protocol, content }) => protocol >= 51 && content >= 51,
  stoneCrossings: ({ protocol, content }) => protocol >= 52 && content >= 52,
  driftlineBreaker: ({ protocol, content }) => protocol >= 54 && content >= 53,
  // A proof counts only when it is literally true; with a null release the chain gives undefined,
  // which compares as false.
  observatory: ({ release }) => release?.observatoryVerified === true,
  journalVerified: ({ release }) => release?.questJournalVerified === true,
  journalFirstUse: ({ release }) => release?.questJournalFirstUseVerified === true,
  journalReturning: ({ release }) => release?.questJournalReturningVerified === true,
  friendInvitations: ({ release }) => release?.friendInvitationVersion === 1,
} satisfies Record<string, (versions: Versions) => boolean>;

interface Versions {
  protocol: number;
  content: number;
  release: SiteRelease | null;
}

export type GateName = keyof typeof GATES;
/** Which gates are open. Without a release, none. */
export type Gates = Readonly<Record<GateName, boolean>>;

export function openGates(release: SiteRelease | null): Gates {
  // Zero lies below every threshold above, so a null release fails the numeric conditions without
  // a case of its own.
  const versions: Versions = {
    protocol: release?.connectedProtocolVersion ?? 0,
    content: release?.contentVersion ?? 0,
    release,
  };
  // Object.entries loses the exact key names, hence the cast; it holds because each key of GATES
  // yields one pair.
  const entries = Object.entries(GATES).map(([name, isOpen]) => [name, isOpen(versions)]);
  return Object.fromEntries(entries) as Gates;
}
