/*
 * Scatters small gatherable things over the world, cell by cell, from hashes of the cell's column
 * and row instead of random numbers. A request goes through the cache to the scattering, where
 * several passes append to one shared list: drift and stone, coastal reeds, marsh material and the
 * tended beds. The scattered kinds sample the ground and ask the habitat rules, while the beds
 * only need buildable ground. The order of the passes counts, because some look at what earlier
 * ones placed.
 */
import { CRAFT_QUARTER_BOUNDS } from "./open-land";
import { RESOURCE_HABITATS } from "./resource-catalog/habitats";
import {
  type ResourceSource,
  resolveLegacyResourceSource,
  resourceSourceById,
} from "./resource-catalog/sources";
import { isUnderWater } from "./scenery/fresh-water";
import { signedCoastDistance } from "./world-geography/coast";
import { hashCell } from "./world-geography/hash";
import { cellCenter } from "./world-geography/tiles";
import { WORLD_DIMENSIONS } from "./world-geography/units";
import { isBuildableAt, sampleTerrain, type TerrainSample } from "./world-terrain/sampler";

/** World units along the side of a cell of salvage. */
export const SALVAGE_CELL_SIZE = 512;

/** Something small to gather. The same cell holds the same nodes on every machine. */
export interface ResourceNode {
  /**
   * Made of the cell and a number within it: 0 to 13 for drift and stone, 14 for reeds, 15 and 16
   * for marsh material, 20 to 27 for beds. A new kind needs a number of its own, or two nodes of a
   * cell could share an id.
   */
  id: string;
  x: number;
  y: number;
  /** The family of the resource. */
  resource: string;
  sourceId: string;
  amount: number;
}

export interface HabitatResult {
  eligible: boolean;
  reason: string;
  habitatTag: string;
}

/** Whether a source of raw materials may occur on this ground. */
export function checkHabitat(sourceId: string, ground: TerrainSample): HabitatResult {
  const rule = RESOURCE_HABITATS[sourceId];
  if (!rule) {
    const reason = `Unknown habitat rule for source ${sourceId}`;
    return { eligible: false, reason, habitatTag: "unknown" };
  }
  const { primaryRegion, habitatTag } = rule;
  if (!rule.allowFallbackRegions && ground.region !== primaryRegion) {
    const reason = `${sourceId} is restricted to ${primaryRegion} (found ${ground.region})`;
    return { eligible: false, reason, habitatTag };
  }
  const { ok, reason } = rule.check(ground);
  return { eligible: ok, reason, habitatTag };
}

interface Cell {
  column: number;
  row: number;
}

const MOST_CELLS = 4096;
const cells = new Map<string, readonly ResourceNode[]>();

export function coastalSalvageNodes(column: number, row: number): readonly ResourceNode[] {
  const key = `${column}:${row}`;
  const known = cells.get(key);
  if (known) return known;
  const nodes = scatterSalvage({ column, row });
  // Once the map is full, further cells are worked out afresh on every call, and those already
  // kept stay. An empty list is kept too, which spares the open sea a second look.
  if (cells.size < MOST_CELLS) cells.set(key, nodes);
  return nodes;
}

/** The nodes of the cells around a point, row by row. */
export function resourceNodesAround(x: number, y: number, radius = 2): ResourceNode[] {
  const column = Math.floor(x / SALVAGE_CELL_SIZE);
  const row = Math.floor(y / SALVAGE_CELL_SIZE);
  const nodes: ResourceNode[] = [];
  for (let dy = -radius; dy <= radius; dy++) {
    for (let dx = -radius; dx <= radius; dx++) nodes.push(...coastalSalvageNodes(column + dx, row + dy));
  }
  return nodes;
}

function scatterSalvage(cell: Cell): ResourceNode[] {
  const nodes: ResourceNode[] = [];
  const middle = SALVAGE_CELL_SIZE / 2;
  const { x, y } = pointIn(cell, middle, middle);
  if (signedCoastDistance(x, y) < -900) return nodes;
  // This has to run first: it stops when the list holds three nodes, whichever pass put them
  // there.
  addDriftAndStone(cell, nodes);
  addCoastalReeds(cell, nodes);
  addMarshMaterial(cell, nodes, 15, "reedfiber");
  addMarshMaterial(cell, nodes, 16, "seaclay");
  craftQuarterSalvageNodes(cell.column, cell.row, nodes);
  // Nodes under water go only now, so they have still used up places among the three and kept
  // marsh material at a distance.
  return nodes.filter((node) => !isUnderWater(node.x, node.y));
}

function pointIn({ column, row }: Cell, dx: number, dy: number): { x: number; y: number } {
  return { x: column * SALVAGE_CELL_SIZE + dx, y: row * SALVAGE_CELL_SIZE + dy };
}

function nodeOf(
  { column, row }: Cell,
  number: number,
  point: { x: number; y: number },
  source: ResourceSource,
  resource: string = source.family,
): ResourceNode {
  const id = ["coastal-salvage", WORLD_DIMENSIONS.version, column, row, number].join(":");
  return { id, x: point.x, y: point.y, resource, sourceId: source.id, amount: source.yieldQty };
}

function addDriftAndStone(cell: Cell, nodes: ResourceNode[]): void {
  const roll = (salt: number) => hashCell(cell.column, cell.row, salt);
  for (let attempt = 0; attempt < 14 && nodes.length < 3; attempt++) {
    // The remainder is at most 423, so a point lies from 44 to 467 within the 512 of its cell and
    // keeps clear of the edges.
    const point = pointIn(cell, 44 + (roll(2 * attempt + 1) % 424), 44 + (roll(2 * attempt + 2) % 424));
    const ground = sampleTerrain(point.x, point.y);
    if (!ground.walkable || ground.coastDist < 8) continue;
    const resource = salvageOn(ground, roll(7 * attempt + 19) % 10);
    const source = resolveLegacyResourceSource(resource, ground.region);
    // The node keeps the basic name that was rolled, while its source is the region's kind of it.
    if (checkHabitat(source.id, ground).eligible) nodes.push(nodeOf(cell, attempt, point, source, resource));
  }
}

/** What a roll from 0 to 9 finds: sea glass is rare, stone lies on rock and driftwood on beaches and in woods. */
function salvageOn({ coastDist, biome }: TerrainSample, roll: number): string {
  // Within 60 of the coast the ten rolls split 2, 4 and 4 between Vudadorov, Shorestone and
  // Vurozore; farther inland only a 0 gives Vudadorov.
  if (coastDist <= 60) return roll <= 1 ? "Vudadorov" : roll <= 5 ? "Shorestone" : "Vurozore";
  if (roll === 0) return "Vudadorov";
  switch (biome) {
    case "ROCKY_FOOTHILLS":
    case "MOUNTAIN_SLOPE":
    case "BASALT_PLAIN":
    case "WIND_CLIFFS":
      return roll <= 7 ? "Shorestone" : "Vurozore";
    case "DENSE_FOREST":
    case "PINE_HIGHLAND":
    case "REED_MARSH":
      return roll <= 7 ? "Vurozore" : "Shorestone";
    default:
      return roll <= 5 ? "Vurozore" : "Shorestone";
  }
}

function addCoastalReeds(cell: Cell, nodes: ResourceNode[]): void {
  for (let attempt = 0; attempt < 6; attempt++) {
    const point = reedPoint(cell, 701 + 2 * attempt);
    const ground = sampleTerrain(point.x, point.y);
    if (!ground.walkable || ground.coastDist < 12) continue;
    const source = resolveLegacyResourceSource("CoastalFiber", ground.region);
    if (!checkHabitat(source.id, ground).eligible) continue;
    nodes.push(nodeOf(cell, 14, point, source, "CoastalFiber"));
    return;
  }
}

function addMarshMaterial(cell: Cell, nodes: ResourceNode[], number: number, sourceId: string): void {
  for (let attempt = 0; attempt < 8; attempt++) {
    // Multiplying by 101 keeps the two materials on separate salts: 15 uses 1515 to 1530, and 16
    // uses 1616 to 1631.
    const point = reedPoint(cell, number * 101 + 2 * attempt);
    const ground = sampleTerrain(point.x, point.y);
    if (ground.region !== "reed-marsh" || !checkHabitat(sourceId, ground).eligible) continue;
    // Only nodes of this cell are compared. That is enough for scattered ones, since the margins
    // leave at least 97 units between this point and those of the next cell.
    if (nodes.some((node) => Math.hypot(node.x - point.x, node.y - point.y) < 48)) continue;
    nodes.push(nodeOf(cell, number, point, knownSource(sourceId)));
    return;
  }
}

function reedPoint(cell: Cell, salt: number): { x: number; y: number } {
  const { column, row } = cell;
  return pointIn(
    cell,
    52 + (hashCell(column, row, salt) % 408),
    52 + (hashCell(column, row, salt + 1) % 408),
  );
}

function knownSource(id: string): ResourceSource {
  const source = resourceSourceById(id);
  if (!source) throw new Error(`There is no resource source "${id}".`);
  return source;
}

const QUARTER_ROWS = [1, 3, 5, 7, 9, 11, 14, 16];

/** Appends the tended beds on the west side of the Craft Quarter that lie in the cell: reeds, then clay. */
export function craftQuarterSalvageNodes(column: number, row: number, nodes: ResourceNode[]): void {
  const { minX, minY } = CRAFT_QUARTER_BOUNDS;
  QUARTER_ROWS.forEach((offset, index) => {
    const point = cellCenter({ x: minX + 1, y: minY + offset });
    // Each bed belongs to the one cell that contains it, so neighbouring cells never repeat it.
    if (Math.floor(point.x / SALVAGE_CELL_SIZE) !== column) return;
    if (Math.floor(point.y / SALVAGE_CELL_SIZE) !== row || !isBuildableAt(point.x, point.y)) return;
    const source = knownSource(index < 6 ? "driftline-reedfiber" : "driftline-seaclay");
    // The number comes from the place in the table, not from a running count, so a bed keeps its
    // id when another is left out.
    nodes.push(nodeOf({ column, row }, 20 + index, point, source));
  });
}
