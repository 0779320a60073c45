/*
 * Builds the hundred shore entries by joining two parallel lists: the names, flattened region by
 * region, and the rooms in `ENTRY_ROOMS`. A name's position in the flattened list decides both its
 * room and the number in its id, so a name added or moved anywhere but at the very end shifts the
 * entries after it. The result is kept in legacy units first and then converted to world units as
 * a second list.
 */
import { deepFreeze } from "./table";
import { ENTRY_ROOMS } from "./world-geography/data/entry-rooms";
import type { RegionId } from "./world-geography/regions";
import { fromLegacyCoords, LEGACY_WORLD_DIMENSIONS } from "./world-geography/units";

export interface ShoreEntry {
  /**
   * Numbered from one across all regions: "Reedbank Cove" follows the twenty meadow names and
   * becomes "shore-entry-021".
   */
  id: string;
  name: string;
  region: RegionId;
  /** The legacy room, counted row by row. */
  cell: number;
  /**
   * Legacy units in `AUTHORED_SHORE_ENTRIES`, world units in `SHORE_ENTRY_POINTS`. The type is the
   * same for both, so the list an entry came from is what tells.
   */
  x: number;
  y: number;
}

/** The coves, landings and beaches of the world. The first of each region is where its explorers arrive. */
// biome-ignore format: eight names a line
const ENTRY_NAMES: Readonly<Record<RegionId, readonly string[]>> = {
  "coastal-meadow": [
    "Radiroziz Evez", "Meadow Landing", "Clover Shore", "Sungrass Shingle", "Gullsrest Reach",
    "Tideflower Cove", "Sheltered Landing", "Warmstone Shore", "Larkspur Shingle", "Greenhead Reach",
    "Breezy Cove", "Saltmeadow Landing", "Heron Shore", "Golden Shingle", "Fairwind Reach",
    "Seagrass Cove", "Morning Landing", "Quiet Shore", "Cobbled Shingle", "Westmeadow Reach",
  ],
  "reed-marsh": [
    "Reedbank Cove", "Siltwater Landing", "Fenlight Shore", "Cattail Shingle", "Tidal Reach",
    "Brackish Cove", "Wren Landing", "Willow Shore", "Mudflat Shingle", "Estuary Reach",
    "Sedge Cove", "Bittern Landing", "Lowtide Shore", "Marsh Shingle", "Riverbend Reach",
    "Rushwater Cove",
  ],
  "wind-cliffs": [
    "Gale Reach", "Highcliff Cove", "Spindrift Landing", "Kestrel Shore", "Skyridge Shingle",
    "Whitecap Reach", "Sheerstone Cove", "Cloudbreak Landing", "Headland Shore", "Cragside Shingle",
    "Stormwatch Reach", "Windward Cove", "Puffin Landing", "Bluff Shore", "Cairn Shingle",
    "Gullcry Reach",
  ],
  "dark-basalt": [
    "Basalt Shingle", "Obsidian Reach", "Cinder Cove", "Ironstone Landing", "Blackrock Shore",
    "Pillar Shingle", "Anvil Reach", "Quarry Cove", "Deepwater Landing", "Skerry Shore",
    "Hexstone Shingle", "Ashen Reach", "Seaforge Cove", "Column Landing", "Raven Shore",
    "Forgecove Shingle",
  ],
  "luminous-reef": [
    "Wakeglass Shore", "Starlight Shingle", "Coral Reach", "Glowreef Cove", "Lagoon Landing",
    "Biolume Shore", "Prism Shingle", "Shallows Reach", "Emerald Cove", "Lantern Landing",
    "Moonpool Shore", "Atoll Shingle", "Tidepool Reach", "Glimmer Cove", "Sunken Landing",
    "Refuge Shore",
  ],
  "pale-shoals": [
    "Glasswash Landing", "Palesand Shore", "Shellbank Shingle", "Pearl Reach", "Dune Cove",
    "Bleachwood Landing", "Sunshoal Shore", "Sandbar Shingle", "Oyster Reach", "Silver Cove",
    "Mirage Landing", "Clearwater Shore", "Drift Shingle", "Chalkstone Reach", "Whiteshore Cove",
    "Spit Landing",
  ],
};

const ROOM = LEGACY_WORLD_DIMENSIONS.roomSize;
/**
 * Has to be a whole number for the counting of cells to work: with 10 columns, row 2 and column 3
 * give cell 23.
 */
const ROOM_COLUMNS = LEGACY_WORLD_DIMENSIONS.width / ROOM;

/** In legacy units, each at the centre of its room. */
export const AUTHORED_SHORE_ENTRIES: readonly ShoreEntry[] = deepFreeze(
  (Object.keys(ENTRY_NAMES) as RegionId[])
    .flatMap((region) => ENTRY_NAMES[region].map((name) => ({ region, name })))
    .map(({ region, name }, index) => {
      // The pair has the row first, while `x` comes from the column. With rooms of 100 units,
      // column 3 has its centre at 350. A name without a room at its index would throw here, as
      // soon as the module loads.
      const [row, column] = ENTRY_ROOMS[index];
      return {
        id: `shore-entry-${String(index + 1).padStart(3, "0")}`,
        name,
        region,
        cell: row * ROOM_COLUMNS + column,
        x: (column + 0.5) * ROOM,
        y: (row + 0.5) * ROOM,
      };
    }),
);

/** In world units. */
export const SHORE_ENTRY_POINTS: readonly ShoreEntry[] = deepFreeze(
  AUTHORED_SHORE_ENTRIES.map(fromLegacyCoords),
);
