import { deepFreeze } from "../table";

/** The numbers of the regions in rasters and baked grids are their places in this list. */
export const REGION_ORDER = [
  "coastal-meadow",
  "reed-marsh",
  "wind-cliffs",
  "dark-basalt",
  "luminous-reef",
  "pale-shoals",
] as const;

export type RegionId = (typeof REGION_ORDER)[number];

export interface Region {
  id: RegionId;
  name: string;
  /** Where the maps write the name, in atlas units (1000 across the world, 750 down). */
  mapLabelAnchor: readonly [x: number, y: number];
  adoptedSites: readonly string[];
}

// biome-ignore format: a region a line
export const REGIONS: readonly Region[] = deepFreeze([
  { id: "coastal-meadow", name: "Coastal Meadow Archipelago",  mapLabelAnchor: [210, 545], adoptedSites: ["Starting harbour", "Meeting harbour", "Driftline"] },
  { id: "reed-marsh",     name: "Reed-marsh Coast",            mapLabelAnchor: [168, 330], adoptedSites: ["Reedfiber marsh", "Seaclay tidal flats", "Tidal works"] },
  { id: "wind-cliffs",    name: "Wind-cut Cliffs",             mapLabelAnchor: [414, 166], adoptedSites: ["Hanging Garden", "Ridge crossing"] },
  { id: "dark-basalt",    name: "Dark Basalt Islands",         mapLabelAnchor: [776, 206], adoptedSites: ["Shorestone quarry", "Resonant beacon chain"] },
  { id: "luminous-reef",  name: "Luminous Reef Archipelago",   mapLabelAnchor: [824, 485], adoptedSites: ["Drowned Observatory"] },
  { id: "pale-shoals",    name: "Pale Shoals",                 mapLabelAnchor: [558, 614], adoptedSites: ["Lantern Shoal", "Glasswash"] },
]);
