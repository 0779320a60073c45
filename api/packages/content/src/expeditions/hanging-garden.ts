/*
 * Turns a seed and a group band into one complete garden layout, drawn from fixed tables of
 * platforms, bridges, anchors and beds. The band decides how many crossings there are, while the
 * seed picks the matching beds and the clue text. The tables are joined by position: crossing n
 * goes with bridge n and opens platform n + 1, so a row inserted in one table has to be matched in
 * the others. The builder is handed to the pinning helper when the module loads, and lookups go to
 * that frozen list instead of building again.
 */
import { deepFreeze } from "../table";
import {
  type CellPoint,
  type CellRect,
  type ExpeditionStation,
  type GroupBand,
  pinnedLayout,
  pinnedLayouts,
} from "./types";

export const HANGING_GARDEN_VERSION = 1;

/** By seed: the beds for the two vessels, and the clue that tells them. */
export const GARDEN_MATCHING_BEDS: readonly (readonly [string, string])[] = deepFreeze([
  ["bed-0", "bed-2"],
  ["bed-1", "bed-3"],
  ["bed-2", "bed-0"],
]);
/**
 * Runs parallel to the beds above, and names them in vessel order: at seed 2 the pair is bed-2,
 * bed-0, and the text says High Trellis first, then Dawn Moss. Change both tables together, or the
 * clue sends the crew to the wrong beds.
 */
export const GARDEN_CLUE_TEXTS = deepFreeze([
  "Dawn Moss and High Trellis beds await the twin seeds.",
  "Suncrest Terrace and Windstone Bed nourish the twin seeds.",
  "High Trellis first, then Dawn Moss completes the canopy.",
]);

/**
 * The arrival platform is the one that is open from the start, so it names no crossing. The others
 * name the crossing that leads to them.
 */
export interface GardenPlatform extends CellRect {
  id: string;
  alwaysOpen: boolean;
  requiresCrossing?: string;
}

/**
 * Each rectangle fills the gap between two platforms edge to edge: the one of crossing-0 spans x
 * 18 to 22, where the arrival platform ends and the lower one begins.
 */
export interface GardenBridge extends CellRect {
  crossingId: string;
}

/**
 * Crossings and bridges have the same length, and terraces has one entry more, for the arrival
 * platform.
 */
export interface HangingGardenLayout {
  seed: number;
  version: number;
  band: GroupBand;
  crossings: readonly string[];
  /**
   * The position is the vessel index: the first bed belongs to vessel 0, the second to vessel 1.
   */
  matchingBeds: readonly [string, string];
  clueText: string;
  stations: readonly ExpeditionStation[];
  terraces: readonly GardenPlatform[];
  bridges: readonly GardenBridge[];
}

// biome-ignore format: a platform a line
const PLATFORMS: readonly GardenPlatform[] = [
  { id: "plat-arrival",     x: 6,  y: 42, width: 12, height: 10, alwaysOpen: true },
  { id: "plat-lower",       x: 22, y: 38, width: 12, height: 12, alwaysOpen: false, requiresCrossing: "crossing-0" },
  { id: "plat-mid",         x: 22, y: 22, width: 12, height: 12, alwaysOpen: false, requiresCrossing: "crossing-1" },
  { id: "plat-sanctuary",   x: 38, y: 20, width: 14, height: 14, alwaysOpen: false, requiresCrossing: "crossing-2" },
  { id: "plat-arbor-north", x: 38, y: 10, width: 12, height: 6,  alwaysOpen: false, requiresCrossing: "crossing-3" },
  { id: "plat-arbor-west",  x: 8,  y: 22, width: 10, height: 10, alwaysOpen: false, requiresCrossing: "crossing-4" },
  { id: "plat-arbor-east",  x: 54, y: 22, width: 8,  height: 10, alwaysOpen: false, requiresCrossing: "crossing-5" },
];

// biome-ignore format: a bridge a line
const BRIDGES: readonly GardenBridge[] = [
  { crossingId: "crossing-0", x: 18, y: 45, width: 4, height: 2 },
  { crossingId: "crossing-1", x: 27, y: 34, width: 2, height: 4 },
  { crossingId: "crossing-2", x: 34, y: 26, width: 4, height: 2 },
  { crossingId: "crossing-3", x: 43, y: 16, width: 2, height: 4 },
  { crossingId: "crossing-4", x: 18, y: 26, width: 4, height: 2 },
  { crossingId: "crossing-5", x: 52, y: 26, width: 2, height: 2 },
];

// biome-ignore format: an anchor a line
const CROSSING_STATIONS: readonly [label: string, cell: CellPoint, safePad: CellPoint, result: string][] = [
  ["Lower Skyvine anchor",     { x: 17, y: 46 }, { x: 16, y: 46 }, "Living vines bridge the first cliff chasm."],
  ["Trellis Skyvine anchor",   { x: 28, y: 39 }, { x: 28, y: 40 }, "Living vines lift a path to the middle trellis."],
  ["Sanctuary Skyvine anchor", { x: 33, y: 27 }, { x: 32, y: 27 }, "Living vines join the sky sanctuary."],
  ["North arbor Skyvine",      { x: 44, y: 21 }, { x: 44, y: 22 }, "Living vines reach the northern arbor."],
  ["West terrace Skyvine",     { x: 23, y: 27 }, { x: 24, y: 27 }, "Living vines open the western wind terrace."],
  ["East overhang Skyvine",    { x: 50, y: 27 }, { x: 49, y: 27 }, "Living vines reach the eastern bloom overhang."],
];

// biome-ignore format: a bed a line
const BEDS: readonly { id: string; label: string; cell: CellPoint; safePad: CellPoint }[] = [
  { id: "bed-0", label: "Dawn Moss planting bed", cell: { x: 29, y: 45 }, safePad: { x: 28, y: 45 } },
  { id: "bed-1", label: "Suncrest Terrace bed",   cell: { x: 25, y: 27 }, safePad: { x: 25, y: 28 } },
  { id: "bed-2", label: "High Trellis bed",       cell: { x: 42, y: 24 }, safePad: { x: 41, y: 25 } },
  { id: "bed-3", label: "Windstone planting bed", cell: { x: 44, y: 30 }, safePad: { x: 43, y: 30 } },
];

/** The crossings beyond the first three. */
const EXTRA_CROSSINGS: Readonly<Record<GroupBand, number>> = { solo: 0, small: 0, medium: 1, large: 3 };

/**
 * Expects a seed from 0 to 2. Any other number finds no clue and no beds, and both fields come out
 * undefined without an error here.
 */
export function buildHangingGardenLayout(seed: number, band: GroupBand): HangingGardenLayout {
  // Medium gives 3 + 1 = 4 crossings, hence 4 bridges and 5 platforms. Even solo has 3 crossings
  // and 4 platforms, which hold all four beds, both cradles and the bloom anchor, so no band is
  // left without a needed station.
  const count = 3 + EXTRA_CROSSINGS[band];
  const clueText = GARDEN_CLUE_TEXTS[seed];
  // Slicing from the front keeps the ids stable: crossing-2 is the same place in every band, and
  // larger bands merely add to the end.
  const crossings = CROSSING_STATIONS.slice(0, count).map(crossingStation);
  return {
    seed,
    version: HANGING_GARDEN_VERSION,
    band,
    crossings: crossings.map(({ id }) => id),
    matchingBeds: GARDEN_MATCHING_BEDS[seed],
    clueText,
    stations: [
      {
        id: "garden-clue-stone",
        label: "Hanging Garden relief",
        cell: { x: 11, y: 46 },
        safePad: { x: 8, y: 48 },
        action: "OBSERVE",
        result: clueText,
      },
      crossings[0],
      seedCradle(0, "Sunseed", { x: 14, y: 44 }, { x: 14, y: 45 }),
      seedCradle(1, "Windseed", { x: 25, y: 44 }, { x: 25, y: 44 }),
      crossings[1],
      crossings[2],
      ...BEDS.flatMap(bedStations),
      ...crossings.slice(3),
      {
        id: "bloom-anchor",
        label: "Skyflower bloom anchor",
        cell: { x: 46, y: 26 },
        safePad: { x: 45, y: 26 },
        action: "BLOOM_ANCHOR",
        power: "Anchor",
        result: "Anchors the living canopy and brings the Hanging Garden into bloom.",
      },
    ],
    terraces: PLATFORMS.slice(0, count + 1),
    bridges: BRIDGES.slice(0, count),
  };
}

/**
 * The anchor cell lies on the near side of its gap, on a platform that can be reached before the
 * crossing opens. Keep it so when moving one, or nobody could get to it.
 */
function crossingStation(
  [label, cell, safePad, result]: (typeof CROSSING_STATIONS)[number],
  index: number,
): ExpeditionStation {
  // The id comes from the row's place in the table, and must equal the crossing ids written out in
  // the platforms and bridges.
  const id = `crossing-${index}`;
  return { id, label, cell, safePad, action: "SKYVINE_CROSSING", power: "Skyvine", crossingId: id, result };
}

/**
 * The vessel index is the position in the layout's matching beds, so vessel 1, the Windseed,
 * belongs in the second bed of the pair.
 */
function seedCradle(
  vesselIndex: number,
  name: string,
  cell: CellPoint,
  safePad: CellPoint,
): ExpeditionStation {
  const result = `Carrying the ${name} vessel.`;
  return {
    id: `seed-${vesselIndex}`,
    label: `${name} cradle`,
    cell,
    safePad,
    action: "SEED_PICKUP",
    vesselIndex,
    result,
  };
}

/**
 * Both stations share one cell and one pad, so the id prefix and the action tell them apart.
 * Inspecting names a power and planting names none. The texts are the same for matching and other
 * beds, so they give nothing away.
 */
function bedStations({ id, label, cell, safePad }: (typeof BEDS)[number]): ExpeditionStation[] {
  return [
    {
      id: `reveal-${id}`,
      label: `Inspect ${label}`,
      cell,
      safePad,
      action: "BED_REVEAL",
      power: "Reveal",
      bedId: id,
      result: `Reveals whether ${label} matches a seed vessel.`,
    },
    {
      id: `plant-${id}`,
      label: `Plant in ${label}`,
      cell,
      safePad,
      action: "BED_PLANT",
      bedId: id,
      result: `Plants your carried seed vessel in ${label}.`,
    },
  ];
}

export const HANGING_GARDEN_FIXTURES: readonly HangingGardenLayout[] = deepFreeze(
  pinnedLayouts(buildHangingGardenLayout),
);

/**
 * Takes the band as a plain string, and searches the pinned layouts instead of calling the
 * builder.
 */
export function hangingGardenFixture(seed: number, band: string): HangingGardenLayout {
  return pinnedLayout(HANGING_GARDEN_FIXTURES, "Hanging Garden", seed, band);
}
