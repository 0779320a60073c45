/*
 * Holds two complete adventures, each with its draft, the proof of its review and the options of
 * its package. Both are spread from one base draft and one base proof, and then override what
 * differs. Small fragments for ownership, size and station flags are spread into the rows of the
 * base draft, so a change to a fragment reaches every row that uses it. In the graph one choice
 * opens two routes that meet again at the same objective, which starts as soon as either route
 * arrives.
 */
import { deepFreeze } from "@brindova/content/table";
import type { AdventureDraft } from "./draft";
import type { AdventureReviewProof, PackageOptions } from "./review";

/** A worked example: one small adventure that leaves nothing to wish for, as two packages. */

const CREATOR = { creatorId: "creator-lumen-hale", creatorName: "Lumen Hale" };
/**
 * Read from the creator constant so that the owner always equals the draft's creatorId. checkProp
 * demands that equality for creator_approved props, and checkStation accepts it for stations.
 */
const mine = { assetOwnerId: CREATOR.creatorId };
/**
 * Without "as const" the kind would widen to string and no longer fit the union type of assetKind.
 */
const ours = { assetKind: "approved_env", assetOwnerId: "brindova_env" } as const;
/**
 * checkStation reports a station when either of the two flags is false. Each station row spreads
 * this last, so its values win over fields of the same name written earlier in the row.
 */
const sound = { hasSafeRecovery: true, soloSubstituteEnabled: true, variantIndex: 0, ...mine };
/**
 * Covers exactly one tile. A station may use it only where its mechanism has a footprint of 1 by
 * 1, since checkMechanism compares both sides.
 */
const single = { width: 1, height: 1 };

// biome-ignore format: a thing of the adventure a line
const DRAFT: AdventureDraft = { draftId: "tidebreak-lantern-vault",
  revision: 1,
  ...CREATOR,
  title: "Tidebreak Lantern Vault",
  summary: "Follow the light or the wind to an old vault, wake its bell and bring the lantern creature home.",
  accessibilityNotes: "Every clue is shown as well as heard, and no step needs quick hands.",
  languages: ["en", "fr", "es"],
  mapWidth: 24, mapHeight: 16, spawnTile: { x: 2, y: 8 }, exitTile: { x: 21, y: 8 },
  props: [
    { propId: "prop-pier-post-1",    label: "Pier Post",    x: 5,  y: 2,  ...single, blocksMovement: true, ...ours },
    { propId: "prop-arch-stone",     label: "Stone Arch",   x: 11, y: 13, width: 2, height: 1, blocksMovement: true, ...ours },
    { propId: "prop-lantern-bench",  label: "Lantern Bench", x: 17, y: 11, width: 2, height: 1, blocksMovement: false, assetKind: "creator_approved", ...mine },
  ],
  stations: [
    { stationId: "st-mirror-1",  moduleId: "MIRROR",         label: "Sunbeam Mirror",  x: 8,  y: 4,  ...single,            blocksMovement: true,  socketId: "SUNBEAM_IN",   timingPreset: "standard", stage: 1, resetMode: "module_reset",     inFreePreview: true,  ...sound },
    { stationId: "st-gust-2",    moduleId: "GUST_RAIL",      label: "Wind Rail",       x: 8,  y: 12, width: 2, height: 1,  blocksMovement: true,  socketId: "WIND_VANE",    timingPreset: "relaxed",  stage: 1, resetMode: "module_reset",     inFreePreview: true,  ...sound },
    { stationId: "st-bell-3",    moduleId: "BELL_SEQUENCE",  label: "Vault Bell",      x: 14, y: 8,  ...single,            blocksMovement: false, socketId: "CHIME_POST",   timingPreset: "standard", stage: 2, resetMode: "stage_checkpoint", inFreePreview: false, ...sound },
    { stationId: "st-lantern-4", moduleId: "LANTERN_RESCUE", label: "Lantern Perch",   x: 19, y: 8,  ...single,            blocksMovement: false, socketId: "BEACON_PERCH", timingPreset: "standard", stage: 3, resetMode: "stage_checkpoint", inFreePreview: false, ...sound },
  ],
  nodes: [
    { nodeId: "n-start",       type: "Start",     label: "Arrive at the pier",        stage: 1, boardX: 40,  boardY: 160 },
    { nodeId: "n-choice",      type: "Choice",    label: "Light or wind",             stage: 1, boardX: 180, boardY: 160 },
    { nodeId: "n-obj-mirror",  type: "Objective", label: "Turn the sunbeam",          stage: 1, boardX: 320, boardY: 80,  stationId: "st-mirror-1" },
    { nodeId: "n-obj-gust",    type: "Objective", label: "Send the carriage across",  stage: 1, boardX: 320, boardY: 240, stationId: "st-gust-2" },
    { nodeId: "n-obj-bell",    type: "Objective", label: "Ring the vault open",       stage: 2, boardX: 460, boardY: 160, stationId: "st-bell-3" },
    { nodeId: "n-obj-lantern", type: "Objective", label: "Carry the lantern creature", stage: 3, boardX: 600, boardY: 160, stationId: "st-lantern-4" },
    { nodeId: "n-finish",      type: "Finish",    label: "Leave by the sea gate",     stage: 3, boardX: 740, boardY: 160 },
  ],
  links: [
    { linkId: "l-1", fromNodeId: "n-start",       toNodeId: "n-choice" },
    { linkId: "l-2", fromNodeId: "n-choice",      toNodeId: "n-obj-mirror", branchLabel: "Sunbeam Route" },
    { linkId: "l-3", fromNodeId: "n-choice",      toNodeId: "n-obj-gust",   branchLabel: "Wind Rail Route" },
    { linkId: "l-4", fromNodeId: "n-obj-mirror",  toNodeId: "n-obj-bell" },
    { linkId: "l-5", fromNodeId: "n-obj-gust",    toNodeId: "n-obj-bell" },
    { linkId: "l-6", fromNodeId: "n-obj-bell",    toNodeId: "n-obj-lantern" },
    { linkId: "l-7", fromNodeId: "n-obj-lantern", toNodeId: "n-finish" },
  ],
  declaredCapacity: 16,
  processedContentBytes: 1_850_000,
  rewards: {
    cosmeticTrophyId: "trophy-tidebreak-lantern",
    cosmeticTrophyTitle: "Tidebreak Lantern",
    journalEntryId: "journal-tidebreak-vault",
    journalEntryTitle: "The Vault Behind the Tide",
  },
  estimatedDurationMinutes: 12,
  updatedAt: 1_763_500_000_000,
};

/**
 * The part of the proof that both adventures share; roster sizes and measured duration are added
 * by each entry. The branch keys have the form that branchKeyOf in graph.ts builds, the choice id,
 * an equals sign and the id of the node it leads to. The single choice has two routes, hence two
 * keys. Renaming one of those nodes, or adding a route, means changing this list as well.
 */
const reviewed = {
  soloBranchKeysCompleted: ["n-choice=n-obj-mirror", "n-choice=n-obj-gust"],
  repeatedTypeChecked: true,
  mobileReadabilityChecked: true,
  departureChecked: true,
  reconnectChecked: true,
  previewFidelityChecked: true,
  reviewerId: "reviewer-brindova",
};

/**
 * The three parts belong together: the branch keys in the proof name nodes of the draft beside it,
 * so neither can be swapped alone.
 */
interface ReferenceAdventure {
  draft: AdventureDraft;
  proof: AdventureReviewProof;
  options: PackageOptions;
}

/**
 * The spread copies only the top level, so both drafts share the same props, stations, nodes and
 * links, and an edit through one would show in the other. Overrides must come after the spread or
 * the base values would win. The first entry keeps the base capacity of 16 and lists roster sizes
 * 1, 2, 4, 8 and 16; the second lowers it to 4, so its sizes end at 4. A new capacity therefore
 * calls for a new list of sizes.
 */
export const REFERENCE_ADVENTURES: readonly ReferenceAdventure[] = deepFreeze([
  {
    draft: {
      ...DRAFT,
      draftId: "sunspire-tideworks",
      title: "Sunspire Tideworks (16-Player Reference)",
    },
    proof: { ...reviewed, verifiedRosterSizes: [1, 2, 4, 8, 16], measuredDurationMinutes: 14 },
    options: { packageId: "adv-pkg-sunspire-16", version: 1 },
  },
  {
    draft: {
      ...DRAFT,
      draftId: "driftbell-cove-trial",
      title: "Driftbell Cove Trial (Free Authored)",
      declaredCapacity: 4,
    },
    proof: { ...reviewed, verifiedRosterSizes: [1, 2, 4], measuredDurationMinutes: 9 },
    options: { packageId: "adv-pkg-driftbell-4", version: 1 },
  },
]);
