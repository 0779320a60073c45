/*
 * Lists where the gates are meant to stand. As `placed.ts` loads, it takes each entry once, turns
 * its tile into a point of the present world and searches around that point for fitting ground, so
 * a gate may end up some tiles away from its entry. The first entry is shifted along with the
 * Driftline, while the others are scaled with the world. Order therefore matters: a new site
 * belongs at the end, since one put in between would give every later gate another id and seed,
 * and one put first would also change how two sites are converted.
 */
import { deepFreeze } from "../table";
import type { RegionId } from "../world-geography/regions";

/** Where a World Gateway is meant to stand, as a tile of the older, larger world grid. */
export interface WaygateSite {
  /**
   * Copied to the gate and no part of its id, so a new name does not disturb `findWaygate`. The
   * placement test reports misplaced gates by this name.
   */
  name: string;
  /**
   * The search accepts only ground whose sampled region equals this one. If no candidate within
   * the search radius passes, the gate stays on its intended point, whatever the ground there is
   * like.
   */
  regionId: RegionId;
  /**
   * Passed on as it is. Placement compares the region alone, so it does not notice when a gate
   * comes to stand on another island than the one named here.
   */
  islandName: string;
  /**
   * The west column of the gate's two by two tiles; the point that counts is the corner in their
   * middle, one tile further on. For the second site that is (258957 + 1) × 32 = 8286656 in the
   * older world, and the test expects the gate near 825440, about a tenth of it. A change of one
   * or two tiles here may therefore move nothing, except for the first site, which is not scaled.
   */
  cellX: number;
  /**
   * Grows southwards, with the same step of one tile to the middle. Travellers arrive two tiles
   * south of the gate, so a site needs walkable ground there as well as buildable ground beneath
   * it.
   */
  cellY: number;
  /** From 0 to 5, for the look of the gate. */
  archetype: number;
}

/** A gate's id and seed follow from its place in this list. */
// biome-ignore format: a site a line
export const WAYGATE_SITES: readonly WaygateSite[] = deepFreeze([
  { name: "Radiroziz Evez Gate", regionId: "coastal-meadow", islandName: "Coastal Meadow Mainland", cellX: 752383, cellY: 971810, archetype: 1 },
  { name: "Sungrass Meadow Gate", regionId: "coastal-meadow", islandName: "Coastal Meadow Mainland", cellX: 258957, cellY: 1173695, archetype: 0 },
  { name: "Clover Canopy Gate", regionId: "coastal-meadow", islandName: "Coastal Meadow Mainland", cellX: 419937, cellY: 900442, archetype: 2 },
  { name: "Pinecrest Bluffs Gate", regionId: "coastal-meadow", islandName: "Coastal Meadow Mainland", cellX: 527256, cellY: 1173695, archetype: 3 },
  { name: "Western Shingle Gate", regionId: "coastal-meadow", islandName: "Coastal Meadow Mainland", cellX: 258957, cellY: 991527, archetype: 4 },
  { name: "Greenhead Isle Gate", regionId: "coastal-meadow", islandName: "Greenhead Isle", cellX: 659849, cellY: 1154447, archetype: 5 },
  { name: "Sedge Basin Gate", regionId: "reed-marsh", islandName: "Reed-marsh Mainland", cellX: 166671, cellY: 588013, archetype: 3 },
  { name: "Fenlight Reach Gate", regionId: "reed-marsh", islandName: "Reed-marsh Mainland", cellX: 534310, cellY: 713495, archetype: 5 },
  { name: "Cattail Crossing Gate", regionId: "reed-marsh", islandName: "Reed-marsh Mainland", cellX: 442400, cellY: 462532, archetype: 0 },
  { name: "Siltwater Landing Gate", regionId: "reed-marsh", islandName: "Reed-marsh Mainland", cellX: 304536, cellY: 755322, archetype: 2 },
  { name: "Willow Islet Gate", regionId: "reed-marsh", islandName: "Willow Islet", cellX: 622163, cellY: 614977, archetype: 1 },
  { name: "Gale Reach Gate", regionId: "wind-cliffs", islandName: "Wind-cut Mainland", cellX: 590794, cellY: 143730, archetype: 2 },
  { name: "Highcliff Spire Gate", regionId: "wind-cliffs", islandName: "Wind-cut Mainland", cellX: 1076209, cellY: 247747, archetype: 4 },
  { name: "Skyridge Overlook Gate", regionId: "wind-cliffs", islandName: "Wind-cut Mainland", cellX: 772825, cellY: 421110, archetype: 1 },
  { name: "Kestrel Plateau Gate", regionId: "wind-cliffs", islandName: "Wind-cut Mainland", cellX: 833502, cellY: 178402, archetype: 0 },
  { name: "Southwind Isle Gate", regionId: "wind-cliffs", islandName: "Southwind Isle", cellX: 827853, cellY: 491194, archetype: 5 },
  { name: "Spindrift Crag Gate", regionId: "wind-cliffs", islandName: "Spindrift Isle", cellX: 613793, cellY: 395750, archetype: 3 },
  { name: "Cinder Shore Gate", regionId: "dark-basalt", islandName: "Dark Basalt Mainland", cellX: 1379879, cellY: 210757, archetype: 4 },
  { name: "Obsidian Caldera Gate", regionId: "dark-basalt", islandName: "Dark Basalt Mainland", cellX: 1845493, cellY: 519921, archetype: 0 },
  { name: "Basalt Ridge Gate", regionId: "dark-basalt", islandName: "Dark Basalt Mainland", cellX: 1671084, cellY: 210757, archetype: 2 },
  { name: "Ember Foothills Gate", regionId: "dark-basalt", islandName: "Dark Basalt Mainland", cellX: 1554364, cellY: 520143, archetype: 3 },
  { name: "Blackrock Isle Gate", regionId: "dark-basalt", islandName: "Blackrock Isle", cellX: 1324044, cellY: 460272, archetype: 1 },
  { name: "Wakeglass Shore Gate", regionId: "luminous-reef", islandName: "Luminous Reef Mainland", cellX: 1543484, cellY: 758726, archetype: 1 },
  { name: "Starlight Canopy Gate", regionId: "luminous-reef", islandName: "Luminous Reef Mainland", cellX: 1852793, cellY: 943660, archetype: 4 },
  { name: "Coral Basin Gate", regionId: "luminous-reef", islandName: "Luminous Reef Mainland", cellX: 1621137, cellY: 974480, archetype: 5 },
  { name: "Glowreef Point Gate", regionId: "luminous-reef", islandName: "Luminous Reef Mainland", cellX: 1736805, cellY: 789560, archetype: 2 },
  { name: "Outer Reef South Gate", regionId: "luminous-reef", islandName: "Outer Reef South Isle", cellX: 1789241, cellY: 1141991, archetype: 0 },
  { name: "Lagoon Isle Gate", regionId: "luminous-reef", islandName: "Lagoon Isle", cellX: 1776496, cellY: 1065805, archetype: 3 },
  { name: "Glasswash Landing Gate", regionId: "pale-shoals", islandName: "Pale Shoals Mainland", cellX: 870781, cellY: 1167076, archetype: 5 },
  { name: "Palesand Reach Gate", regionId: "pale-shoals", islandName: "Pale Shoals Mainland", cellX: 1175679, cellY: 1228166, archetype: 1 },
  { name: "Pearl Dune Gate", regionId: "pale-shoals", islandName: "Pale Shoals Mainland", cellX: 985118, cellY: 1350345, archetype: 4 },
  { name: "Chalkstone Heights Gate", regionId: "pale-shoals", islandName: "Pale Shoals Mainland", cellX: 1061342, cellY: 1105986, archetype: 2 },
  { name: "Eastern Shoal Isle Gate", regionId: "pale-shoals", islandName: "Eastern Shoal Isle", cellX: 1270456, cellY: 1156909, archetype: 0 },
  { name: "Shellbank Isle Gate", regionId: "pale-shoals", islandName: "Shellbank Isle", cellX: 1167337, cellY: 1383280, archetype: 3 },
]);
