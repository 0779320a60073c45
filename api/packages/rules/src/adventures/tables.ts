/*
 * Holds the limits of an authored adventure and the catalogue of mechanisms it can be built of,
 * both frozen. The mechanisms are written as two short lists, approved and pending, and are
 * completed into full records when the module loads. What the entries of a list have in common is
 * filled in at that point, so the status of a mechanism follows from the list it stands in.
 * Approved ones come first, and within each list the written order is kept.
 */
import { deepFreeze } from "@brindova/content/table";

/** What an authored adventure may be built of, and how large it may grow. */

export const ADVENTURE_LIMITS = deepFreeze({
  /** In tiles; the smallest map is 4 by 4. */
  maxMapWidth: 64,
  maxMapHeight: 64,
  maxProps: 300,
  maxStations: 24,
  maxNodes: 32,
  maxLinks: 48,
  minStage: 1,
  maxStages: 8,
  maxProcessedContentBytes: 20_971_520,
  /** In one pass of a running adventure. */
  maxNodeActivationsPerTick: 32,
  minDeclaredCapacity: 1,
  maxDeclaredCapacity: 16,
  maxInvitedGuests: 15,
  minAllInputs: 2,
  maxAllInputs: 4,
  minChoiceOutputs: 2,
  maxChoiceOutputs: 3,
  minPreviewModules: 1,
  maxPreviewModules: 3,
  representativeRosterSizes: [1, 2, 4, 8, 16],
});

/**
 * The full record, as readers of the catalogue get it. No field is optional, so a pending
 * mechanism carries a placeholder text where an approved one describes its solo play and its
 * reset.
 */
export interface AdventureMechanism {
  /**
   * Has to be unique across both lists. Nothing here checks that, so mind it when adding an entry.
   */
  id: string;
  label: string;
  /**
   * The lists are joined with `as const` on this value, as a plain string would not fit these two
   * words.
   */
  allowlistStatus: "approved_v1" | "unqualified_future";
  /**
   * The same for a whole list: "1.0" for approved mechanisms, "0.0-pending" for the others.
   */
  version: string;
  /**
   * The order counts, because the first socket of an approved mechanism becomes its default. The
   * list must not be empty, or there would be no default to take.
   */
  permittedSockets: readonly string[];
  /**
   * One of the permitted sockets in each record, since it is taken from them or is the only one.
   */
  defaultSocket: string;
  /**
   * Approved mechanisms offer relaxed, standard and brisk, pending ones just standard. That makes
   * "standard" the one preset found in each record.
   */
  timingPresets: readonly string[];
  soloSubstituteDescription: string;
  resetDescription: string;
  colorHex: string;
  /** In tiles. */
  footprintW: number;
  /**
   * The footprint need not be square: the Gust Rail is 2 wide and 1 high, the Deeproot Platform 2
   * by 2. Pending mechanisms are entered as 1 by 1.
   */
  footprintH: number;
}

/**
 * What an approved entry leaves out because the join supplies it. To give mechanisms a value of
 * their own, take the name out here and its line out of the join as well; otherwise the joined
 * value would still win.
 */
type Shared = "allowlistStatus" | "version" | "defaultSocket" | "timingPresets";

// biome-ignore format: a mechanism a paragraph
const APPROVED: readonly Omit<AdventureMechanism, Shared>[] = [
  { id: "MIRROR", label: "Mirror", permittedSockets: ["SUNBEAM_IN", "BEAM_OUT", "PRISM_SPLIT"], footprintW: 1, footprintH: 1, colorHex: "#e6c873",
    soloSubstituteDescription: "Brass angle-lock pawl holds beam alignment for solo play.",
    resetDescription: "Returns mirror to neutral angle without losing prior stages." },
  { id: "ANCHOR_WINCH", label: "Anchor Winch", permittedSockets: ["TENSION_LINE", "GATE_LATCH", "CHAIN_DRUM"], footprintW: 1, footprintH: 1, colorHex: "#8fa3ad",
    soloSubstituteDescription: "Ratchet cleat holds winch tension between solo pulls.",
    resetDescription: "Releases slack safely to checkpoint without trapping players." },
  { id: "GUST_RAIL", label: "Gust Rail", permittedSockets: ["WIND_VANE", "SAIL_CARRIAGE", "BRAKE_STOP"], footprintW: 2, footprintH: 1, colorHex: "#7cc7d6",
    soloSubstituteDescription: "Counterweight sail catch holds carriage progress solo.",
    resetDescription: "Glides carriage back to stage dock smoothly." },
  { id: "PATTERN_REVEAL", label: "Pattern Reveal", permittedSockets: ["MOSAIC_LENS", "CLUE_DIAL", "GLYPH_SLATE"], footprintW: 1, footprintH: 1, colorHex: "#93d4b5",
    soloSubstituteDescription: "Fixed coastal prism keeps revealed glyph lit for solo play.",
    resetDescription: "Clears current glyph input and restores clue visibility." },
  { id: "SKYVINE_CROSSING", label: "Skyvine Crossing", permittedSockets: ["BRIDGE_ANCHOR", "WALK_SPAN", "TRELLIS_POST"], footprintW: 2, footprintH: 1, colorHex: "#6da86b",
    soloSubstituteDescription: "Self-cinching vine knot keeps crossing steady solo.",
    resetDescription: "Returns explorer to entry landing safely." },
  { id: "DEEPROOT_PLATFORM", label: "Deeproot Platform", permittedSockets: ["ROOT_LIFT", "ELEVATION_LOCK", "STONE_PAD"], footprintW: 2, footprintH: 2, colorHex: "#8d7453",
    soloSubstituteDescription: "Timed root-chock holds platform height for solo crossing.",
    resetDescription: "Lowers platform gently to ground level." },
  { id: "SEED_CARRY", label: "Seed Carry", permittedSockets: ["PLANTER_SOCKET", "BLOOM_GATE", "SPROUT_BASIN"], footprintW: 1, footprintH: 1, colorHex: "#a3c96b",
    soloSubstituteDescription: "Single-carrier satchel allows sequential seed placement.",
    resetDescription: "Replenishes seed at origin planter." },
  { id: "BELL_SEQUENCE", label: "Bell Sequence", permittedSockets: ["CHIME_POST", "HARMONY_LOCK", "RESONATOR_ARCH"], footprintW: 1, footprintH: 1, colorHex: "#d9a760",
    soloSubstituteDescription: "Extended resonance window permits solo bell sequence.",
    resetDescription: "Silences chimes cleanly for a fresh sequence attempt." },
  { id: "LANTERN_RESCUE", label: "Lantern Rescue", permittedSockets: ["BEACON_PERCH", "SHELTER_HOOK", "SAFE_PERCH"], footprintW: 1, footprintH: 1, colorHex: "#f4c86a",
    soloSubstituteDescription: "Tethered lantern cradle keeps creature safe during solo carry.",
    resetDescription: "Returns lantern creature to last safe perch." },
];

// biome-ignore format: a mechanism a line
const PENDING = [
  { id: "TIDE_FLOW", label: "Tide Flow (Pending IMP-0131)", socket: "SLUICE_GATE", colorHex: "#4f7a8a" },
  { id: "STONE_SUPPORT", label: "Stone Support (Pending IMP-0131)", socket: "PILLAR_BASE", colorHex: "#6c7375" },
  { id: "ECHO_SEQUENCE", label: "Echo Sequence (Pending IMP-0131)", socket: "ECHO_HORN", colorHex: "#7d6e96" },
  { id: "EMBER_HEAT", label: "Ember Heat (Pending IMP-0131)", socket: "BRAZIER_VENT", colorHex: "#b36148" },
  { id: "FROST_COOLING", label: "Frost Cooling (Pending IMP-0131)", socket: "FROST_COIL", colorHex: "#79a8bd" },
  { id: "SPARK_CIRCUIT", label: "Spark Circuit (Pending IMP-0131)", socket: "COIL_NODE", colorHex: "#c7b858" },
] as const;

/**
 * The entry is spread first, so the shared fields written after it take precedence. The Mirror,
 * for example, gets SUNBEAM_IN as its default, the first of its three sockets, while Tide Flow
 * gets SLUICE_GATE both as its default and as its whole list of permitted sockets. A pending entry
 * names its fields one by one, because its `socket` has no place in the full record.
 */
export const ADVENTURE_MECHANISMS: readonly AdventureMechanism[] = deepFreeze([
  ...APPROVED.map((mechanism) => ({
    ...mechanism,
    allowlistStatus: "approved_v1" as const,
    version: "1.0",
    defaultSocket: mechanism.permittedSockets[0],
    timingPresets: ["relaxed", "standard", "brisk"],
  })),
  ...PENDING.map(({ id, label, socket, colorHex }) => ({
    id,
    label,
    colorHex,
    permittedSockets: [socket],
    defaultSocket: socket,
    allowlistStatus: "unqualified_future" as const,
    version: "0.0-pending",
    timingPresets: ["standard"],
    footprintW: 1,
    footprintH: 1,
    soloSubstituteDescription: "Pending free-game qualification.",
    resetDescription: "Pending free-game qualification.",
  })),
]);
