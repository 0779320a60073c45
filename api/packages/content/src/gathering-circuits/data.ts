/*
 * Turns five hand-written gathering walks into full circuits and freezes them. While the module
 * loads, `circuit` takes each compact row, adds the offsets of its stops to the anchor and works
 * out the total yield. `placed.ts` maps over the result, moves each anchor into the world and
 * keeps every stop's distance from it, so the positions here are not yet those of the world.
 * `nodes.ts` later finds a stop by its place in the list, so the order of the stops in a row is
 * part of their ids.
 */
import { deepFreeze } from "../table";
import type { RegionId } from "../world-geography/regions";
import type { Point } from "../world-geography/units";

/**
 * Keep the order equal to that of `GATHERING_CIRCUITS`, since the test compares both lists
 * position by position. Without `as const` the id type below would widen to `string`, and
 * `placed.ts` would no longer be forced to name a region anchor for each circuit.
 */
export const GATHERING_CIRCUIT_IDS = [
  "shorestone-quarry",
  "reedfiber-marsh",
  "seaclay-flats",
  "driftline-vurozore",
  "glasswash-vudadorov",
] as const;

/**
 * A new id makes the compiler ask for its entry in `ANCHORS` in `placed.ts`, but not for a circuit
 * in the table below. Only the test notices when that one is missing.
 */
export type GatheringCircuitId = (typeof GATHERING_CIRCUIT_IDS)[number];

/**
 * `x` and `y` are absolute and in the same units as the circuit's anchor: legacy units here, world
 * units once `placed.ts` has rebuilt the stops.
 */
export interface GatheringStop extends Point {
  /**
   * Counts from 0 and equals the position in `nodes`. It is the last part of a stop's id, where
   * `parseCircuitNodeId` accepts only 0 to 3, so a fifth stop could not be reached by its id.
   */
  index: number;
  label: string;
  actionLabel: string;
  /**
   * Names the yield in words, as in "3 Shorestone", so it has to be edited by hand along with
   * `yieldPerNode`.
   */
  accessibleHint: string;
}

/** A short walk with four stops, each of which gives once in a run. */
export interface GatheringCircuit {
  /**
   * Must not contain a colon, because a stop's id is split at its colons to get this part back.
   */
  id: GatheringCircuitId;
  name: string;
  regionId: RegionId;
  /**
   * `nodes.ts` looks up the look of the stops by this. A circuit whose item has no entry in
   * `STOP_RESOURCES` gives no resource nodes, and no error tells of it.
   */
  itemId: string;
  yieldPerNode: number;
  /**
   * Derived in `circuit` and never written in a row: four stops of 3 give 12, four stops of 1 give
   * 4.
   */
  totalYield: number;
  durationMs: number;
  targetActiveMinutes: readonly [least: number, most: number];
  /**
   * The stops lie around this point and none lies on it. Moving a circuit means moving this and
   * shifting all stops by the same amount.
   */
  anchor: Readonly<Point>;
  /**
   * Spells out stops, yield and total as plain text, such as "4 quarry nodes × 3 Shorestone = 12",
   * and does not follow when the numbers of the row change.
   */
  atlasRouteHint: string;
  downstreamUses: readonly string[];
  nodes: readonly GatheringStop[];
}

/** World units east and south of the anchor, then the texts. */
type StopRow = readonly [dx: number, dy: number, label: string, actionLabel: string, accessibleHint: string];

/**
 * The row type leaves out the two derived fields and asks for `stops` instead, so a row cannot
 * state a total that disagrees with its stops.
 */
function circuit(
  row: Omit<GatheringCircuit, "totalYield" | "nodes"> & { stops: readonly StopRow[] },
): GatheringCircuit {
  // Taken out here so that the spread below does not carry the raw offset rows into the finished
  // circuit.
  const { stops, ...fields } = row;
  const nodes = stops.map(([dx, dy, label, actionLabel, accessibleHint], index) => {
    // For the first quarry stop, 24_075_973 + 65 = 24_076_038 and 31_097_742 - 35 = 31_097_707. A
    // negative `dy` lies north of the anchor.
    const place = { x: fields.anchor.x + dx, y: fields.anchor.y + dy };
    return { index, ...place, label, actionLabel, accessibleHint };
  });
  // The total follows the number of stops, so adding or removing one needs no second edit here,
  // though the texts of the row do.
  return { ...fields, totalYield: nodes.length * fields.yieldPerNode, nodes };
}

/** As they were written, in legacy units. `placed.ts` puts them into the world. */
// biome-ignore format: a stop a line
export const GATHERING_CIRCUITS: readonly GatheringCircuit[] = deepFreeze([
  circuit({
    id: "shorestone-quarry", name: "Driftline Coastal Quarry", regionId: "coastal-meadow", itemId: "SHORESTONE", yieldPerNode: 3,
    durationMs: 1200, targetActiveMinutes: [3, 5], anchor: { x: 24_075_973, y: 31_097_742 },
    atlasRouteHint: "Follow the Radiroziz Evez coastal quarry shelf just inland of the starter shore (4 quarry nodes × 3 Shorestone = 12).",
    downstreamUses: ["House & Workshop foundations", "Kiln Brick & Stone Chisel", "Masonry Footings"],
    stops: [
      [65, -35, "Quarry Ledge · North Shelf", "Align & pry Shorestone", "Press Enter/Space or click to align and carry 3 Shorestone."],
      [-55, -115, "Quarry Ledge · West Seam", "Wedge & lift Shorestone", "Press Enter/Space or click to wedge and collect 3 Shorestone."],
      [-76, 26, "Quarry Ledge · Tide Cut", "Carry & stack Shorestone", "Press Enter/Space or click to carry and stack 3 Shorestone."],
      [65, 125, "Quarry Ledge · South Outcrop", "Trim & gather Shorestone", "Press Enter/Space or click to trim and gather 3 Shorestone."],
    ],
  }),
  circuit({
    id: "reedfiber-marsh", name: "Sedge Basin Reed Banks", regionId: "reed-marsh", itemId: "REEDFIBER", yieldPerNode: 3,
    durationMs: 1200, targetActiveMinutes: [3, 5], anchor: { x: 4_472_305, y: 13_394_534 },
    atlasRouteHint: "Follow the dry Sedge Basin reed banks along the marsh edge (4 reed stands × 3 Reedfiber = 12).",
    downstreamUses: ["Reedbinding (Weave at Loom/Workshop)", "Marsh Frame & Rain Canopies", "Planter Bed & Garden Beds"],
    stops: [
      [80, -30, "Reed Bank · East Stand", "Cut & bundle Reedfiber", "Press Enter/Space or click to cut and bundle 3 Reedfiber."],
      [-57, 27, "Reed Bank · Channel Bend", "Combing & tying Reedfiber", "Press Enter/Space or click to comb and tie 3 Reedfiber."],
      [-85, -115, "Reed Bank · North Hollow", "Strip & coil Reedfiber", "Press Enter/Space or click to strip and coil 3 Reedfiber."],
      [61, 118, "Reed Bank · South Drift", "Bind & gather Reedfiber", "Press Enter/Space or click to bind and gather 3 Reedfiber."],
    ],
  }),
  circuit({
    id: "seaclay-flats", name: "Sedge Basin Clay Flats", regionId: "reed-marsh", itemId: "SEACLAY", yieldPerNode: 3,
    durationMs: 1200, targetActiveMinutes: [3, 5], anchor: { x: 6_611_653, y: 28_785_715 },
    atlasRouteHint: "Follow the exposed Sedge Basin tidal clay flats (4 clay beds × 3 Seaclay = 12).",
    downstreamUses: ["Kiln Brick (Fire at Glass Kiln)", "Marsh Waymark & Compost", "Brick & Painted component finishes"],
    stops: [
      [80, -30, "Clay Flat · Upper Bank", "Scoop & wedge Seaclay", "Press Enter/Space or click to scoop and wedge 3 Seaclay."],
      [-57, 27, "Clay Flat · Tidal Shelf", "Cut & pack Seaclay", "Press Enter/Space or click to cut and pack 3 Seaclay."],
      [-85, -115, "Clay Flat · Silt Terrace", "Lift & shape Seaclay", "Press Enter/Space or click to lift and shape 3 Seaclay."],
      [61, 118, "Clay Flat · South Basin", "Extract & collect Seaclay", "Press Enter/Space or click to extract and collect 3 Seaclay."],
    ],
  }),
  circuit({
    id: "driftline-vurozore", name: "Driftline Timber Strand", regionId: "coastal-meadow", itemId: "VUROZORE", yieldPerNode: 3,
    durationMs: 1200, targetActiveMinutes: [3, 5], anchor: { x: 24_075_388, y: 31_097_369 },
    atlasRouteHint: "Follow the Radiroziz Evez northern timber strand from the starter shore (4 wrack stops × 3 Vurozore = 12).",
    downstreamUses: ["Timber (2 Vurozore -> 1 at Workshop)", "House, Workshop & Pavilion builds", "Fitted Frames & Wayboards"],
    stops: [
      [-110, -42, "Driftline Strand · North Wrack", "Pry & haul Vurozore", "Press Enter/Space or click to pry and haul 3 Vurozore."],
      [30, -102, "Driftline Strand · Salt Wash", "Drag & stack Vurozore", "Press Enter/Space or click to drag and stack 3 Vurozore."],
      [110, 38, "Driftline Strand · Cedar Bar", "Trim & bundle Vurozore", "Press Enter/Space or click to trim and bundle 3 Vurozore."],
      [-30, 108, "Driftline Strand · Dune Cache", "Carry & tally Vurozore", "Press Enter/Space or click to carry and tally 3 Vurozore."],
    ],
  }),
  circuit({
    id: "glasswash-vudadorov", name: "Driftline Glasswash Strand", regionId: "coastal-meadow", itemId: "VUDADOROV", yieldPerNode: 1,
    durationMs: 1600, targetActiveMinutes: [5, 7], anchor: { x: 24_076_933, y: 31_098_469 },
    atlasRouteHint: "Follow the peaceful eastern Glasswash Strand beyond Driftline Gate (4 tidal beds × 1 Vudadorov = 4; no Observatory needed).",
    downstreamUses: ["Lenspane (2 Vudadorov + 1 Shorestone at Optics)", "Lens Assembly & Signal Lanterns", "Camp Lanterns, Spyglass & Glass Kiln"],
    stops: [
      [-115, -42, "Glasswash Strand · Sun Bar", "Sift & rinse Vudadorov", "Press Enter/Space or click to sift and rinse 1 Vudadorov."],
      [25, -102, "Glasswash Strand · Tidal Pool", "Lift & sort Vudadorov", "Press Enter/Space or click to lift and sort 1 Vudadorov."],
      [125, 28, "Glasswash Strand · Shingle Spit", "Align & polish Vudadorov", "Press Enter/Space or click to align and polish 1 Vudadorov."],
      [-35, 118, "Glasswash Strand · South Reef", "Select & stow Vudadorov", "Press Enter/Space or click to select and stow 1 Vudadorov."],
    ],
  }),
]);
