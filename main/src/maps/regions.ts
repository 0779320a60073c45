/*
 * Ties the regions to their plates and to the coves where one lands, joining geography and shore
 * entries by region id when the module loads.
 */
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";

/** Each region's painted plate. */
export const REGION_PLATE_IDS = {
  "coastal-meadow": "coastal-meadow",
  "reed-marsh": "reed-marsh",
  "luminous-reef": "luminous-reef",
  "wind-cliffs": "wind-cliffs",
  "dark-basalt": "dark-basalt",
  "pale-shoals": "pale-shoals",
} as const;

/** The cove by which one comes to each region. */
export const ENTRY_COVES = WORLD_GEOGRAPHY.regions.flatMap(({ id, name }) => {
  // The first entry of a region counts. A region without one is left out, as flatMap drops the
  // empty list.
  const entry = SHORE_ENTRY_POINTS.find(({ region }) => region === id);
  return entry ? { id, regionName: name, coveName: entry.name, x: entry.x, y: entry.y } : [];
});
