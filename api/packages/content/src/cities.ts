/*
 * Holds the stages through which a city grows and the projects its citizens contribute to, and
 * works out a city's stage from three counts. evaluateCityEra keeps no state: it is given the
 * counts and reads CITY_ERAS, whose rows have to stay in ascending order. It does not read
 * CIVIC_PROJECTS, so the caller has to count the projects.
 */
import { deepFreeze, table } from "./table";

export interface CityEra {
  era: number;
  name: string;
  minCitizens: number;
  minCivicProjects: number;
  /** The number of trades among the citizens. */
  minTradeDiversity: number;
  /**
   * Repeats minCitizens in words from the second era on ("12+ distinct citizens"), so the two
   * change together.
   */
  summary: string;
}

// biome-ignore format: an era a line
export const CITY_ERAS: readonly CityEra[] = deepFreeze([
  { era: 1, name: "Homestead", minCitizens: 1, minCivicProjects: 0, minTradeDiversity: 0, summary: "Founding charter and early neighbouring homesteads." },
  { era: 2, name: "Hamlet", minCitizens: 4, minCivicProjects: 1, minTradeDiversity: 2, summary: "4+ distinct citizens · Town Hall, stone roads, and shared warehouse." },
  { era: 3, name: "Coastal Village", minCitizens: 12, minCivicProjects: 2, minTradeDiversity: 3, summary: "12+ distinct citizens · Harbor Lighthouse and freshwater Aqueduct." },
  { era: 4, name: "Market Town", minCitizens: 30, minCivicProjects: 4, minTradeDiversity: 4, summary: "30+ distinct citizens · Guild Hall and stone Vavivid Quay." },
  { era: 5, name: "Port City", minCitizens: 75, minCivicProjects: 6, minTradeDiversity: 5, summary: "75+ distinct citizens · Grand Exchange and Coastal Academy." },
  { era: 6, name: "Grand Coastal Metropolis", minCitizens: 150, minCivicProjects: 8, minTradeDiversity: 6, summary: "150+ distinct citizens · Harmonic Spire and multi-year coastal wonder." },
]);

export interface CivicProject {
  id: string;
  name: string;
  /**
   * The table has 2, 4, 6, 8 and 10 projects with a value up to 1, 2, 3, 4 and 5, while eras 2 to
   * 6 ask for 1, 2, 4, 6 and 8. Moving a project to a later era should leave enough of them below
   * each threshold, or a city that counts each project once could not advance.
   */
  eraRequired: number;
  minContributors: number;
  /**
   * All three are written out in each row, with 0 for a material that is not needed, as for
   * ROAD_STONE.
   */
  requiredMaterials: { Vurozore: number; Shorestone: number; Vudadorov: number };
  /** In Crowns. */
  treasuryCost: number;
  /**
   * No other field holds a figure such as "+15%", so changing it here changes the wording alone.
   */
  benefit: string;
}

/**
 * Infers the row names from the argument while checking each row as a CivicProject. Annotated as
 * Record<string, CivicProject>, the rows would lose their names, and CivicProjectId could no
 * longer list them.
 */
const civicProjects = <Ids extends string>(rows: Record<Ids, CivicProject>) => table(rows);

// biome-ignore format: a project a line
export const CIVIC_PROJECTS = civicProjects({
  TOWN_HALL: { id: "TOWN_HALL", name: "Town Hall & Civic Charter", eraRequired: 1, minContributors: 2, requiredMaterials: { Vurozore: 40, Shorestone: 40, Vudadorov: 4 }, treasuryCost: 150, benefit: "Anchors the city’s Public Trust Treasury, Civic Contract Board, and Chronicle." },
  ROAD_STONE: { id: "ROAD_STONE", name: "Cobblestone Thoroughfare", eraRequired: 1, minContributors: 2, requiredMaterials: { Vurozore: 12, Shorestone: 60, Vudadorov: 0 }, treasuryCost: 100, benefit: "+15% movement speed across the settlement district." },
  WAREHOUSE: { id: "WAREHOUSE", name: "Civic Supply Warehouse", eraRequired: 2, minContributors: 3, requiredMaterials: { Vurozore: 60, Shorestone: 45, Vudadorov: 4 }, treasuryCost: 220, benefit: "Expands active Paid Civic Supply Contract slots and public material staging." },
  LIGHTHOUSE: { id: "LIGHTHOUSE", name: "Harbor Lighthouse", eraRequired: 2, minContributors: 4, requiredMaterials: { Vurozore: 40, Shorestone: 90, Vudadorov: 18 }, treasuryCost: 400, benefit: "Illuminates the coast and guides arriving skiffs & wayfarers from afar." },
  AQUEDUCT: { id: "AQUEDUCT", name: "Stone Freshwater Aqueduct", eraRequired: 3, minContributors: 6, requiredMaterials: { Vurozore: 30, Shorestone: 140, Vudadorov: 10 }, treasuryCost: 600, benefit: "Hydrates surrounding farm districts for +15% regional crop vitality." },
  GUILD_HALL: { id: "GUILD_HALL", name: "Artisans’ Guild Hall", eraRequired: 3, minContributors: 8, requiredMaterials: { Vurozore: 110, Shorestone: 110, Vudadorov: 20 }, treasuryCost: 850, benefit: "+10% Maker Credit and cross-trade craft coordination across citizens." },
  HARBOUR_QUAY: { id: "HARBOUR_QUAY", name: "Grand Stone Vavivid Quay", eraRequired: 4, minContributors: 12, requiredMaterials: { Vurozore: 160, Shorestone: 200, Vudadorov: 24 }, treasuryCost: 1200, benefit: "Supports full 16-vessel harbour gatherings and regional trade convoys." },
  GRAND_EXCHANGE: { id: "GRAND_EXCHANGE", name: "Grand Coastal Exchange", eraRequired: 4, minContributors: 18, requiredMaterials: { Vurozore: 180, Shorestone: 220, Vudadorov: 40 }, treasuryCost: 2000, benefit: "Connects regional Work Orders and Fair-Value Stewardship Boards across coves." },
  ACADEMY: { id: "ACADEMY", name: "Coastal Craft Academy", eraRequired: 5, minContributors: 25, requiredMaterials: { Vurozore: 220, Shorestone: 260, Vudadorov: 60 }, treasuryCost: 3500, benefit: "Preserves master blueprints and accelerates apprentice learning across the city." },
  HARMONIC_SPIRE: { id: "HARMONIC_SPIRE", name: "Harmonic Coastal Spire", eraRequired: 5, minContributors: 40, requiredMaterials: { Vurozore: 350, Shorestone: 450, Vudadorov: 120 }, treasuryCost: 6000, benefit: "Generational architectural wonder crowning a Grand Coastal Metropolis." },
});

export type CivicProjectId = keyof typeof CIVIC_PROJECTS;

/** The highest era whose three minima are met; every city is at least a Homestead. */
export function evaluateCityEra(citizens: number, civicProjects: number, tradeDiversity: number): CityEra {
  // All three must hold, so the weakest count decides: 80 citizens with 6 trades but 5 projects
  // make a Market Town, as a Port City asks for 6 projects.
  const isReached = (era: CityEra) =>
    citizens >= era.minCitizens &&
    civicProjects >= era.minCivicProjects &&
    tradeDiversity >= era.minTradeDiversity;
  // Searching from the end finds the highest era, as the minima never fall from row to row. The
  // fallback serves a city without citizens, which misses even the Homestead's minimum of 1.
  return CITY_ERAS.findLast(isReached) ?? CITY_ERAS[0];
}
