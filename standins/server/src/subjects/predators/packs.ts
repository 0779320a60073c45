/*
 * Builds the fixed list of predators once, when the module is loaded. Each den names a kind and an
 * offset from a known place; the offset is turned into a point, moved to walkable ground if need
 * be, and merged with the traits of the kind. Nothing here changes afterwards: how far an animal
 * has been pushed back is kept elsewhere, under the `id` made here.
 */
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { DRIFTLINE_ANCHOR, type Point, searchSquareRings } from "@brindova/content/world-geography/units";
import { isWalkableAt } from "@brindova/content/world-terrain/sampler";
import type { WorldPredator } from "@brindova/protocol/encounter";

/**
 * The traits that all animals of a kind share. `aggroM` is in metres and also decides from how far
 * one can be pushed back: 16 gives 16 × 1.7 + 8 = 35.2 metres.
 */
type Kind = Pick<
  WorldPredator,
  "species" | "tier" | "name" | "model" | "scale" | "maxResolve" | "speedMps" | "aggroM"
>;

/** What hunts in the wilds. `maxResolve` is how often one has to push them back. */
// biome-ignore format: a kind a line
const KINDS = {
  youngWolf:  { species: "greywood_wolf", tier: "young",    name: "Greywood Yearling", model: "wolf",         scale: 0.8, maxResolve: 2,  speedMps: 8,  aggroM: 12 },
  wolf:       { species: "greywood_wolf", tier: "adult",    name: "Greywood Wolf",     model: "wolf",         scale: 1,   maxResolve: 3,  speedMps: 10, aggroM: 16 },
  leadWolf:   { species: "greywood_wolf", tier: "alpha",    name: "Greywood Leader",   model: "wolf",         scale: 1.3, maxResolve: 5,  speedMps: 11, aggroM: 20 },
  raptor:     { species: "fen_raptor",    tier: "adult",    name: "Fen Raptor",        model: "raptor",       scale: 1,   maxResolve: 4,  speedMps: 12, aggroM: 18 },
  bull:       { species: "cinder_bull",   tier: "adult",    name: "Cinder Bull",       model: "charger_bull", scale: 1.3, maxResolve: 6,  speedMps: 11, aggroM: 22 },
  tyrant:     { species: "crag_tyrant",   tier: "colossal", name: "Crag Tyrant",       model: "apex_tyrant",  scale: 2.2, maxResolve: 12, speedMps: 9,  aggroM: 30 },
} satisfies Record<string, Kind>;

/**
 * Declared before `DENS`, which calls it while loading. The name has to match a placed waygate
 * exactly, or reading `from.x` below fails and the module does not load.
 */
const gate = (name: string): Point => WORLD_WAYGATES.find((one) => one.name === name)!;

/** World units from a known place. None lives where newcomers take their first steps. */
// biome-ignore format: a den a line
const DENS: readonly (readonly [id: string, kind: keyof typeof KINDS, from: Point, east: number, south: number])[] = [
  ["woods-1",  "youngWolf", DRIFTLINE_ANCHOR,               -7200, 900],
  ["woods-2",  "wolf",      DRIFTLINE_ANCHOR,               -7700, 1300],
  ["woods-3",  "leadWolf",  DRIFTLINE_ANCHOR,               -8100, 800],
  ["meadow-1", "wolf",      gate("Clover Canopy Gate"),     2600,  -1800],
  ["bluffs-1", "wolf",      gate("Pinecrest Bluffs Gate"),  2200,  1700],
  ["fen-1",    "raptor",    gate("Sedge Basin Gate"),       2300,  1200],
  ["fen-2",    "raptor",    gate("Cattail Crossing Gate"),  -1900, 2100],
  ["cinder-1", "bull",      gate("Cinder Shore Gate"),      2400,  2000],
  ["cinder-2", "bull",      gate("Ember Foothills Gate"),   -2500, 1500],
  ["crag-1",   "tyrant",    gate("Highcliff Spire Gate"),   2900,  2600],
];

export type Predator = Kind & Point & { id: string };

/** On the nearest dry ground. */
export const WILD_PREDATORS: readonly Predator[] = DENS.map(([id, kind, from, east, south]) => {
  // East adds to x and south to y, so negative numbers lead west and north. At 16 units to the
  // metre, -7200 is 450 metres west.
  const wished = { x: Math.round(from.x + east), y: Math.round(from.y + south) };
  // If the search finds nothing, the wished point is kept even though it is not walkable; a test
  // checks each den for that.
  const den = searchSquareRings(wished, 96, 4800, ({ x, y }) => isWalkableAt(x, y)) ?? wished;
  return { id: `pred:${id}`, ...KINDS[kind], ...den };
});
