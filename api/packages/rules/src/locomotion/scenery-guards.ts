import type { ResourceNode } from "@brindova/content/resource-nodes";
import { solidsAround } from "@brindova/content/scenery/around";
import { type Building, clears } from "@brindova/content/scenery/clearing";
import { canopyNav, climbAt, greatTreeAt } from "@brindova/content/scenery/great-trees";
import { BODY_RADIUS_M, pushedOut, type SolidThing, type Spot } from "@brindova/content/scenery/solids";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import {
  type Point,
  TILE_SIZE,
  UNITS_PER_METRE,
  wrapWorldPoint,
} from "@brindova/content/world-geography/units";
import { turnedFootprint, type WorldStructure } from "../game/structures";
import { heldToTree } from "./canopy";
import type { WorldObjectGuards } from "./outdoors";

/**
 * Keeps those who walk out of trees, rocks and cliffs, as the renderer's report does on the page. What is built makes
 * room for itself: the list of buildings never changes once it is there. `isFelled` tells of what players gather.
 */
export function sceneryGuards(
  structures: readonly WorldStructure[],
  isFelled: (node: ResourceNode) => boolean = () => false,
): WorldObjectGuards {
  return {
    keepOnRamp(point, from) {
      const climber = climberAt(from);
      const near = climber && greatTreeAt(point.x, point.y);
      if (!near) return undefined;
      const nav = canopyNav({ x: 0, z: 0 }, climber.east, climber.south);
      const held = heldToTree(nav, { x: near.east, z: near.south });
      if (!held) return undefined;
      const { x, z } = near.tree;
      return wrapWorldPoint((x + held.x) * UNITS_PER_METRE, (z + held.z) * UNITS_PER_METRE);
    },
    pushOut(point, from) {
      // Nothing is in the way of somebody who climbs over it.
      if (climberAt(from)) return undefined;
      const at = wrapWorldPoint(point.x, point.y);
      const things = solidsAround(at.x, at.y);
      const spot = { x: at.x / UNITS_PER_METRE, z: at.y / UNITS_PER_METRE };
      // Most steps touch nothing, and then nobody has to look through the buildings.
      if (!things.some((thing) => isTouched(thing, spot))) return undefined;
      const standing = leftOf(things, structures).filter(({ node }) => !node || !isFelled(node));
      const pushed = pushedOut(
        standing.flatMap(({ circles }) => circles),
        spot,
      );
      return pushed && wrapWorldPoint(pushed.x * UNITS_PER_METRE, pushed.z * UNITS_PER_METRE);
    },
  };
}

/** The trees, rocks and cliffs that stand within some eleven metres of a point of the open land. */
export function sceneryAround(
  structures: readonly WorldStructure[],
  point: Readonly<Point>,
): readonly SolidThing[] {
  const { x, y } = wrapWorldPoint(point.x, point.y);
  return leftOf(solidsAround(x, y), structures);
}

/** Whether no tree, rock or cliff reaches so near to a point of the open land. */
export function isClearOfScenery(
  structures: readonly WorldStructure[],
  point: Readonly<Point>,
  radiusM: number,
): boolean {
  const at = wrapWorldPoint(point.x, point.y);
  const circles = sceneryAround(structures, at).flatMap((thing) => thing.circles);
  return !pushedOut(circles, { x: at.x / UNITS_PER_METRE, z: at.y / UNITS_PER_METRE }, radiusM);
}

/** Whether a tree or a rock that still stands goes as soon as this is built there. */
export function takesScenery(structures: readonly WorldStructure[], plan: WorldStructure): boolean {
  const building = buildingOf(plan);
  const at = wrapWorldPoint(building.x * UNITS_PER_METRE, building.z * UNITS_PER_METRE);
  return leftOf(solidsAround(at.x, at.y), structures).some(({ x, z, roomM }) =>
    clears(building, x, z, roomM),
  );
}

interface Ground {
  buildings: readonly Building[];
  left: WeakMap<readonly SolidThing[], readonly SolidThing[]>;
}

const grounds = new WeakMap<readonly WorldStructure[], Ground>();

/** What the buildings have left standing. */
function leftOf(things: readonly SolidThing[], structures: readonly WorldStructure[]): readonly SolidThing[] {
  let ground = grounds.get(structures);
  if (!ground) {
    ground = { buildings: [...structures.map(buildingOf), ...SEA_CAVES], left: new WeakMap() };
    grounds.set(structures, ground);
  }
  const { buildings, left } = ground;
  const known = left.get(things);
  if (known) return known;
  const found = things.filter(
    ({ x, z, roomM }) => !buildings.some((building) => clears(building, x, z, roomM)),
  );
  left.set(things, found);
  return found;
}

/** Where somebody is on a great tree, if they climb there. */
function climberAt({ x, y }: Readonly<Point>): ReturnType<typeof greatTreeAt> {
  const near = greatTreeAt(x, y);
  const on = near && climbAt(near.east, near.south)?.on;
  return on === undefined || on === "foot" ? undefined : near;
}

function isTouched({ circles }: SolidThing, { x, z }: Spot): boolean {
  return circles.some((circle) => {
    const reach = circle.r + BODY_RADIUS_M;
    return (x - circle.x) ** 2 + (z - circle.z) ** 2 < reach * reach;
  });
}

function buildingOf({ templateId, rotation, x, y }: WorldStructure): Building {
  const { width, height } = turnedFootprint({ templateId, rotation });
  const middle = (tile: number, tiles: number) => ((tile + tiles / 2) * TILE_SIZE) / UNITS_PER_METRE;
  return { templateId, rotation, x: middle(x, width), z: middle(y, height) };
}

const SEA_CAVES: readonly Building[] = SEA_CAVE_ENTRANCES.map(({ x, y }) => ({
  templateId: "SEA_CAVE",
  rotation: 0,
  x: x / UNITS_PER_METRE,
  z: y / UNITS_PER_METRE,
}));
