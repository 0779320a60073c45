/*
 * Holds the fixed numbers and texts of the labyrinths: seals, tiers, critters and rewards. The
 * lists of ids come first, and their types are derived from them; the tables are keyed by those
 * types, so an id without its row does not compile. Rewards are built by one helper while the
 * module loads, and everything exported here as a list or table is frozen in depth, so that no
 * reader can change it for the others.
 */
import { deepFreeze, table } from "../table";

/** The sizes of labyrinths, what lives in them, and what a cleared one gives. */

/** World units per cell, and distances in cells. */
export const MAZE_MIN_SEAL_SPACING = 12;
/**
 * This is more than the side of even the largest tier, 25, so two cells in one row or column are
 * never this far apart in a straight line. Keep that in mind when changing it or the sizes.
 */
export const MAZE_MIN_VAULT_DISTANCE = 28;
export const MAZE_CHALK_LIMIT = 24;
/** How many layouts are remembered for a player, so that a new run is a new one. */
export const MAZE_FINGERPRINT_HISTORY = 64;

/** For everybody in a labyrinth, once its vault is empty. */
export const STRONGBOX_CLAIMED = "Stolen Strongbox claimed! Escape back to the Sea-Cave Exit Stairs!";

/**
 * Without "as const" the names would widen to string, and the id type below would accept any text.
 */
export const MAZE_SEAL_ORDER = deepFreeze(["SUN", "TIDE", "GALE"] as const);

export type MazeSealId = (typeof MAZE_SEAL_ORDER)[number];

export const MAZE_SEALS = table({
  SUN: { id: "SUN", label: "Sun Seal", symbol: "☀", colorHex: "#e6a832" },
  TIDE: { id: "TIDE", label: "Tide Seal", symbol: "≈", colorHex: "#3fa7b8" },
  GALE: { id: "GALE", label: "Gale Seal", symbol: "⚑", colorHex: "#84b868" },
} satisfies Record<MazeSealId, { id: MazeSealId; label: string; symbol: string; colorHex: string }>);

/**
 * A new tier needs a row both in the table of tiers and in that of rewards.
 */
export const MAZE_TIER_IDS = deepFreeze(["TIER_1", "TIER_2", "TIER_3"] as const);

export type MazeTierId = (typeof MAZE_TIER_IDS)[number];

export interface MazeTier {
  id: MazeTierId;
  /**
   * It repeats the level as text, "Lv 8+" beside a minLevel of 8, so the two must be changed
   * together.
   */
  label: string;
  minLevel: number;
  /**
   * In cells: 21 of them at 32 world units each make 672.
   */
  width: number;
  height: number;
  chamberCount: number;
  /** The share of dead ends that are opened into loops. */
  braidRatio: number;
  /**
   * Opening dead ends makes loops, so a higher braidRatio helps to reach this minimum but works
   * against minDeadEnds.
   */
  minCycles: number;
  minDeadEnds: number;
  critterCount: number;
  escapeCritterCount: number;
  sluiceCount: number;
}

// biome-ignore format: a tier a line
export const MAZE_TIERS = table<Record<MazeTierId, MazeTier>>({
  TIER_1: { id: "TIER_1", label: "Coastal Warren (Lv 1+)",            minLevel: 1,  width: 21, height: 21, chamberCount: 6, braidRatio: 0.24, minCycles: 10, minDeadEnds: 14, critterCount: 9,  escapeCritterCount: 4, sluiceCount: 2 },
  TIER_2: { id: "TIER_2", label: "Deep Tidal Burrows (Lv 8+)",        minLevel: 8,  width: 23, height: 23, chamberCount: 7, braidRatio: 0.24, minCycles: 12, minDeadEnds: 16, critterCount: 11, escapeCritterCount: 5, sluiceCount: 2 },
  TIER_3: { id: "TIER_3", label: "Abyssal Stone Undercroft (Lv 25+)", minLevel: 25, width: 25, height: 25, chamberCount: 8, braidRatio: 0.24, minCycles: 14, minDeadEnds: 18, critterCount: 13, escapeCritterCount: 5, sluiceCount: 2 },
});

export const CRITTER_SPECIES = deepFreeze([
  "TUNNEL_NIBBLER",
  "CAVE_MITE",
  "ROOT_MOLE",
  "PACK_SQUEAKER",
] as const);

export type CritterSpeciesId = (typeof CRITTER_SPECIES)[number];

export interface CritterSpecies {
  id: CritterSpeciesId;
  name: string;
  /**
   * The lowest tier it belongs to. Two species start at TIER_1 and two at TIER_2; TIER_3 adds none
   * of its own.
   */
  tierMin: MazeTierId;
  hp: number;
  /** What a bite takes. */
  damage: number;
  /** In world units per second. */
  speed: number;
  /**
   * In cells, unlike speed: 4 cells are 128 world units, which a nibbler at 74 a second covers in
   * about 1.7 seconds. In each row the leash is at least twice this.
   */
  sightCells: number;
  /** How far it strays from where it lives. */
  leashCells: number;
  /** The experience for driving it off. */
  swatXp: number;
  windupMs: number;
  colorHex: string;
  /**
   * Plain text that repeats some of the numbers, such as "within 4 tiles" for sightCells and
   * "1-hit" for hp. It does not follow when those change.
   */
  behavior: string;
}

// biome-ignore format: a species a paragraph
export const TUNNEL_CRITTER_ECOLOGY = table<Record<CritterSpeciesId, CritterSpecies>>({
  TUNNEL_NIBBLER: {
    id: "TUNNEL_NIBBLER", name: "Tunnel Nibbler", tierMin: "TIER_1", hp: 2, damage: 7, speed: 74, sightCells: 4,
    leashCells: 8, swatXp: 12, windupMs: 620, colorHex: "#a87d56",
    behavior: "Scurries toward lone explorers when within 4 tiles; flees after a clean swat.",
  },
  CAVE_MITE: {
    id: "CAVE_MITE", name: "Cave Mite", tierMin: "TIER_1", hp: 1, damage: 5, speed: 90, sightCells: 3,
    leashCells: 6, swatXp: 8, windupMs: 350, colorHex: "#639b86",
    behavior: "Fast 1-hit glass-chewing scuttler drawn toward lantern light and Valve chambers.",
  },
  ROOT_MOLE: {
    id: "ROOT_MOLE", name: "Root Mole", tierMin: "TIER_2", hp: 3, damage: 9, speed: 58, sightCells: 4,
    leashCells: 9, swatXp: 16, windupMs: 400, colorHex: "#735a4b",
    behavior: "Sturdy ambusher resting beside Sluice wheels and Cracked Seams.",
  },
  PACK_SQUEAKER: {
    id: "PACK_SQUEAKER", name: "Pack Squeaker", tierMin: "TIER_2", hp: 2, damage: 6, speed: 84, sightCells: 5,
    leashCells: 10, swatXp: 14, windupMs: 320, colorHex: "#b88c52",
    behavior: "Foraging pair scout whose squeaks alert nearby mites along long corridors.",
  },
});

export interface MazeReward {
  coins: number;
  xp: number;
  resources: { Vurozore: number; Shorestone: number; Vudadorov: number };
  items: readonly { itemId: string; qty: number }[];
}

/**
 * The three resources go by position alone: [10, 14, 8] means 10 Vurozore, 14 Shorestone and 8
 * Vudadorov. The result is not frozen yet; the table or record that takes it in does that.
 */
function reward(
  coins: number,
  xp: number,
  [Vurozore, Shorestone, Vudadorov]: [number, number, number],
  items: Record<string, number>,
): MazeReward {
  // The stacks keep the order in which the ids are written, and as they are keys, an item has one
  // stack at most.
  const stacks = Object.entries(items).map(([itemId, qty]) => ({ itemId, qty }));
  return { coins, xp, resources: { Vurozore, Shorestone, Vudadorov }, items: stacks };
}

/**
 * The summary names the number of seals and each of them in words, so it must be edited along with
 * the seal order.
 */
export const TUNNEL_MAZE_QUEST = deepFreeze({
  id: "driftline-labyrinth",
  title: "The Driftline Labyrinth",
  summary:
    "Delve into a shifting coastal sea-cave, break the 3 Seal Valves (Sun, Tide, Gale) to unbar the Deep Vault, claim the Stolen Strongbox, and fight back out before starving critters nibble you dry.",
  firstClearReward: reward(45, 120, [10, 10, 4], {
    CAMP_LANTERN: 1,
    SEASALT_RATION: 3,
    SCROLL_CHART_DEEP_COAST: 1,
  }),
});

/** For every clear but the first. */
export const TUNNEL_MAZE_TIER_REWARDS = table<Record<MazeTierId, MazeReward>>({
  TIER_1: reward(22, 65, [6, 6, 2], { SEASALT_RATION: 2 }),
  TIER_2: reward(40, 110, [8, 10, 4], { SEASALT_RATION: 2, HARBOR_CHOWDER: 1 }),
  TIER_3: reward(68, 175, [10, 14, 8], { CINDER_TONIC: 1, HARBOR_CHOWDER: 1 }),
});
