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
const FARTHEST_CLEARING = 800;

/**
 * In the middle of its territory, beside what grows there. A dragon of the water basks on the bank, where guests can
 * stand.
 */
export const restingPlaceOf = remembered(
  (dragon: WorldNpcDefinition): Readonly<Point> => clearingBeside(dragonTerritoryAnchor(dragon)),
);

function clearingBeside(middle: Readonly<Point>): Readonly<Point> {
  for (let radius = 0; radius <= FARTHEST_CLEARING; radius += STEP) {
    for (const point of pointsOnCircle(middle, radius, radius > 0 ? 16 : 1)) {
      if (isDryLand(point) && isApartFrom(landAround(point, 1), point)) return point;
    }
  }
  return middle;
}

/** Water keeps no marks and carries no guests. */
export function isDryLand({ x, y }: Readonly<Point>): boolean {
  return isWalkableAt(x, y) && !isWaterAt(x, y);
}

/** So much room a dragon takes around its middle, in world units. */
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

/** Dragons go round what people have built, also where it was built on their way. */
export function besideBuildings(structures: readonly PlacedStructure[], place: Readonly<Point>): Point {
  const room = roomOfBuildings(structures).find((one) => planeDistance(one, place) < one.radius);
  if (!room) return { x: place.x, y: place.y };
  const angle = Math.atan2(place.y - room.y, place.x - room.x);
  return { x: room.x + Math.cos(angle) * room.radius, y: room.y + Math.sin(angle) * room.radius };
}
