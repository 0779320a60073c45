import { table } from "../table";

/** In the order in which they take turns. */
export const FARM_CRITTER_KINDS = Object.freeze(["SHORE_HARE", "MARSH_BOAR", "CLIFF_GULL"] as const);

export type FarmCritterKind = (typeof FARM_CRITTER_KINDS)[number];

export interface FarmCritterDefinition {
  kind: FarmCritterKind;
  name: string;
  /** What one bite adds to a crop's damage, in percentage points. */
  nibblePctPerTick: number;
  /** The experience for shooing it away. */
  shooXp: number;
  summary: string;
}

const critters = (rows: Record<FarmCritterKind, FarmCritterDefinition>) => table(rows);

// biome-ignore format: a critter a line
export const FARM_CRITTERS = critters({
  SHORE_HARE: { kind: "SHORE_HARE", name: "Hungry Shore Hare",    nibblePctPerTick: 8,  shooXp: 14, summary: "Quick coastal hare that hops into unfenced gardens to nibble young sprouts." },
  MARSH_BOAR: { kind: "MARSH_BOAR", name: "Rooting Marsh Piglet", nibblePctPerTick: 12, shooXp: 20, summary: "Stubborn marsh rooter that digs up tubers unless kept out by wood or stone fences." },
  CLIFF_GULL: { kind: "CLIFF_GULL", name: "Thieving Ridge Gull",  nibblePctPerTick: 10, shooXp: 16, summary: "Bold seabird that pecks at ripening grain unless warded off by a Scarecrow or Cloche." },
});

export const FARM_CRITTER_STATES = Object.freeze([
  "approaching",
  "nibbling",
  "blocked_by_fence",
  "spooked",
] as const);

/** A critter in the world, on its way to a plot. */
export interface FarmCritter {
  id: string;
  kind: FarmCritterKind;
  name: string;
  /** The structure that the plot belongs to. */
  targetPlotId: string;
  /** Of the plot. */
  ownerId: string;
  /** In world units. */
  x: number;
  y: number;
  state: (typeof FARM_CRITTER_STATES)[number];
  /** In milliseconds since the epoch. */
  spawnedAt: number;
}
