import { dragonTerritoryAnchor, isWaterAt } from "@brindova/content/dragon-roaming";
import type { WorldNpcDefinition } from "@brindova/content/dragons/roster";
import { pointsOnCircle } from "@brindova/content/dragons/starter-dragon";
import { structureCentre } from "@brindova/content/machines";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { isWalkableAt } from "@brindova/content/world-terrain/sampler";
import { structureCollisionBox } from "@brindova/rules/game/collision";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { PlacedStructure } from "../../world/records";
import { remembered, unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { landAround } from "../gathering/land";
import { nodesAround } from "../gathering/nodes";

/** Where a dragon can be. */

const STEP = 40;
/** Farther than people build a village. */
const FARTHEST_CLEARING = 2400;

/**
 * In the middle of its territory, beside what grows there. A dragon of the water basks on the bank, where guests can
 * stand.
 */
export const restingPlaceOf = remembered(
  (dragon: WorldNpcDefinition): Readonly<Point> => clearingBeside(dragonTerritoryAnchor(dragon)),
);

function clearingBeside(
  middle: Readonly<Point>,
  hasRoom: (place: Readonly<Point>) => boolean = () => true,
): Readonly<Point> {
  for (let radius = 0; radius <= FARTHEST_CLEARING; radius += STEP) {
    for (const point of pointsOnCircle(middle, radius, radius > 0 ? 16 : 1)) {
      if (hasRoom(point) && isDryLand(point) && isApartFrom(landAround(point, 1), point)) return point;
    }
  }
  return middle;
}

/** Water keeps no marks and carries no guests. */
export function isDryLand({ x, y }: Readonly<Point>): boolean {
  return isWalkableAt(x, y) && !isWaterAt(x, y);
}

/** How much room a dragon takes around its middle, in world units. */
const BODY = 56;

/** A few steps, in world units: whoever presses a dragon means nothing beside it. */
const APART = 96;

/** Whether nothing that players gather stands beside a dragon there. */
export function standsApart(world: World, place: Readonly<Point>): boolean {
  return isApartFrom(nodesAround(world, place, 1), place);
}

function isApartFrom(nodes: readonly ResourceNode[], place: Readonly<Point>): boolean {
  return nodes.every((node) => planeDistance(node, place) > APART);
}

/** In world units, so that nobody who was put beside a building counts as inside it. */
const HAIR = 0.01;

const roomOfBuildings = unsaved((structures: readonly PlacedStructure[]) =>
  structures.filter((structure) => structureCollisionBox(structure)).map(roomOf),
);

function roomOf(structure: PlacedStructure): Point & { radius: number } {
  const { width, height } = turnedFootprint(structure);
  return {
    ...structureCentre(structure),
    radius: (Math.hypot(width, height) / 2) * TILE_SIZE + BODY,
  };
}

function buildingAt(structures: readonly PlacedStructure[], place: Readonly<Point>) {
  return roomOfBuildings(structures).find((one) => planeDistance(one, place) < one.radius);
}

export function isClearOfBuildings(structures: readonly PlacedStructure[], place: Readonly<Point>): boolean {
  return !buildingAt(structures, place);
}

/** Where dragons rest whose own place was built over. */
const sparePerches = unsaved((_world: World) => new Map<string, Readonly<Point>>());

/** On its own place, or as near to it as there is room between the buildings. */
export function restingPlaceIn(world: World, dragon: WorldNpcDefinition): Readonly<Point> {
  const own = restingPlaceOf(dragon);
  const hasRoom = (place: Readonly<Point>) => isClearOfBuildings(world.structures, place);
  if (hasRoom(own)) return own;
  const spare = sparePerches(world);
  const known = spare.get(dragon.id);
  if (known && hasRoom(known)) return known;
  const found = clearingBeside(own, hasRoom);
  spare.set(dragon.id, found);
  return found;
}

/** Dragons go round what people have built, also where it was built on their way. */
export function besideBuildings(structures: readonly PlacedStructure[], place: Readonly<Point>): Point {
  const building = buildingAt(structures, place);
  if (!building) return { x: place.x, y: place.y };
  const angle = Math.atan2(place.y - building.y, place.x - building.x);
  const away = building.radius + HAIR;
  const beside = { x: building.x + Math.cos(angle) * away, y: building.y + Math.sin(angle) * away };
  // Between two buildings there may be no room.
  return isClearOfBuildings(structures, beside)
    ? beside
    : clearingBeside(place, (one) => isClearOfBuildings(structures, one));
}
