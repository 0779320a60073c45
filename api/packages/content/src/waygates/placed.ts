import { BUILDING_TEMPLATES } from "../game/templates";
import { deepFreeze } from "../table";
import { sampleMacroFields } from "../world-geography/rasters";
import type { RegionId } from "../world-geography/regions";
import {
  fromLegacyCoords,
  LEGACY_REGION_ANCHORS,
  MOVER_RADIUS,
  type Point,
  searchSquareRings,
  shiftByRegionAnchor,
  TILE_SIZE,
} from "../world-geography/units";
import { isBuildableAt, isWalkableAt } from "../world-terrain/sampler";
import { WAYGATE_SITES, type WaygateSite } from "./sites";

/** A World Gateway on its ground. Positions are world units. */
export interface Waygate {
  id: string;
  name: string;
  regionId: RegionId;
  islandName: string;
  /** The first tile of its two by two. */
  cellX: number;
  cellY: number;
  x: number;
  y: number;
  arrivalX: number;
  arrivalY: number;
  rotation: 0;
  version: number;
  archetype: number;
  seed: number;
}

/** Around a gate's site, and around the place where travellers arrive. */
const SEARCH_RADIUS = 512;
const STANDING_ROOM = 0.65 * MOVER_RADIUS;
/** From a gate to its arrival place, southwards. */
const ARRIVAL_DISTANCE = 2 * TILE_SIZE;

const toTile = (value: number) => Math.round(value / TILE_SIZE) * TILE_SIZE;

/** The first site lies beside the Driftline and keeps its distances; the others are scaled with the world. */
export function intendedPoint({ cellX, cellY }: WaygateSite, index: number): Point {
  const legacy = { x: (cellX + 1) * TILE_SIZE, y: (cellY + 1) * TILE_SIZE };
  const { x, y } =
    index === 0 ? shiftByRegionAnchor(legacy, LEGACY_REGION_ANCHORS.driftline) : fromLegacyCoords(legacy);
  return { x: toTile(x), y: toTile(y) };
}

export function isGateGround({ x, y }: Point, regionId: RegionId): boolean {
  if (sampleMacroFields(x, y).region !== regionId || !isBuildableAt(x, y)) return false;
  const arrivalY = y + ARRIVAL_DISTANCE;
  return (
    isWalkableAt(x, arrivalY) &&
    isWalkableAt(x + STANDING_ROOM, arrivalY) &&
    isWalkableAt(x - STANDING_ROOM, arrivalY) &&
    isWalkableAt(x, arrivalY + STANDING_ROOM) &&
    isWalkableAt(x, arrivalY - STANDING_ROOM)
  );
}

function placeWaygate(site: WaygateSite, index: number): Waygate {
  const { name, regionId, islandName, archetype } = site;
  const seed = index + 1;
  const intended = intendedPoint(site, index);
  const { x, y } =
    searchSquareRings(intended, TILE_SIZE, SEARCH_RADIUS, (point) => isGateGround(point, regionId)) ??
    intended;
  return {
    id: `824e0001-5a52-4474-9af5-245f1222${String(seed).padStart(4, "0")}`,
    name,
    regionId,
    islandName,
    cellX: x / TILE_SIZE - 1,
    cellY: y / TILE_SIZE - 1,
    x,
    y,
    arrivalX: x,
    arrivalY: y + ARRIVAL_DISTANCE,
    rotation: 0,
    version: BUILDING_TEMPLATES.WAYGATE_PORTAL.version,
    archetype,
    seed,
  };
}

/** Placed as this module loads: later edits of the terrain do not move a gate, here or on the server. */
export const WORLD_WAYGATES: readonly Waygate[] = deepFreeze(WAYGATE_SITES.map(placeWaygate));

const WAYGATES_BY_ID: ReadonlyMap<string, Waygate> = new Map(WORLD_WAYGATES.map((gate) => [gate.id, gate]));

export function findWaygate(id: string): Waygate | undefined {
  return WAYGATES_BY_ID.get(id);
}
