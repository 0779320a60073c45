import { BUILDING_HIERARCHY } from "./buildings/hierarchy-data";
import { BUILDING_TEMPLATES, type BuildingTemplateId } from "./game/templates";
import { machinesOfBuilding } from "./machines";
import { deepFreeze } from "./table";
import { quarterColumn, quarterRow } from "./world-geography/craft-quarter";
import { DRIFTLINE_ANCHOR, type Point, pointDistance } from "./world-geography/units";

export { CRAFT_QUARTER_BOUNDS } from "./world-geography/craft-quarter";
export { isBuildableAt, isWalkableAt } from "./world-terrain/sampler";

/** Where the world begins. */
export const DRIFTLINE_COVE = deepFreeze({
  ...DRIFTLINE_ANCHOR,
  region: "coastal-meadow",
  name: "Radiroziz Evez",
} as const);

/** In a little more than a minute one has walked so far. */
const NEAR_COVE = 16_000;

/** Whether somebody without a House is too far from there to walk back. Their Home Portal leads there. */
export function isFarFromCove(place: Readonly<Point>): boolean {
  return pointDistance(place, DRIFTLINE_COVE) > NEAR_COVE;
}

/** Of structures that belong to everybody. */
export const PUBLIC_OWNER_ID = "022bc709-155f-4263-b734-4fc9710527a6";

export interface PublicBuilding {
  id: string;
  templateId: BuildingTemplateId;
  x: number;
  y: number;
  rotation: 0;
  version: number;
  minLevel: number;
  machines: readonly string[];
}

// biome-ignore format: a building a line
const PLACES: readonly (readonly [templateId: BuildingTemplateId, x: number, y: number])[] = [
  ["WORKSHOP",     752_350, 971_812],
  ["SAWMILL",      752_356, 971_812],
  ["BLACKSMITH",   752_362, 971_812],
  ["BOATHOUSE",    752_350, 971_823],
  ["FOUNDRY",      752_356, 971_823],
  ["STUDIO_HALL",  752_362, 971_823],
  ["FARM_BARN",    752_368, 971_812],
  ["MARKET_STORE", 752_368, 971_823],
  ["MAILBOX",      752_371, 971_823],
  ["GREENHOUSE",   752_350, 971_817],
];

/** The public block beside the start, which serves everybody. */
export const CRAFT_QUARTER_BUILDINGS: readonly PublicBuilding[] = deepFreeze(
  PLACES.map(([templateId, x, y], index) => ({
    id: `712ddc10-5a52-4474-9af5-245f1222${String(index + 1).padStart(4, "0")}`,
    templateId,
    x: quarterColumn(x),
    y: quarterRow(y),
    rotation: 0 as const,
    version: BUILDING_TEMPLATES[templateId].version,
    minLevel: BUILDING_HIERARCHY[templateId].minLevel,
    machines: machinesOfBuilding(templateId).map(({ id }) => id),
  })),
);

/** Whoever needs one of these finds it at the start. The barn counts, though it houses no machine. */
export const PUBLIC_MACHINE_IDS: ReadonlySet<string> = new Set([
  ...CRAFT_QUARTER_BUILDINGS.flatMap(({ machines }) => machines),
  "FARM_BARN",
]);
