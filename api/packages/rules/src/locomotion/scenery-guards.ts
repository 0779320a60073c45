import { solidsAround } from "@brindova/content/scenery/around";
import { type Building, isBuiltOver } from "@brindova/content/scenery/clearing";
import type { SolidCircle, SolidThing } from "@brindova/content/scenery/solids";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { TILE_SIZE, UNITS_PER_METRE, wrapWorldPoint } from "@brindova/content/world-geography/units";
import { turnedFootprint, type WorldStructure } from "../game/structures";
import type { WorldObjectGuards } from "./context-step";
import { BODY_RADIUS_M, pushedOut } from "./solids";

/**
 * Keeps those who walk out of trees, rocks and cliffs, as the renderer's report does on the page. What is built makes
 * room for itself: these are the guards among the buildings of a list, which never changes once it is there.
 */
export function sceneryGuards(structures: readonly WorldStructure[]): WorldObjectGuards {
  const known = guardsAmong.get(structures);
  if (known) return known;
  const guards = makeGuards(structures);
  guardsAmong.set(structures, guards);
  return guards;
}

const guardsAmong = new WeakMap<readonly WorldStructure[], WorldObjectGuards>();

function makeGuards(structures: readonly WorldStructure[]): WorldObjectGuards {
  const left = new WeakMap<readonly SolidThing[], readonly SolidCircle[]>();
  let buildings: readonly Building[] | undefined;
  /** What the buildings have left of them. */
  const circlesOf = (things: readonly SolidThing[]) => {
    const found = left.get(things);
    if (found) return found;
    buildings ??= [...structures.map(buildingOf), ...SEA_CAVES];
    const isLeft = ({ x, z, roomM }: SolidThing) =>
      !buildings?.some((building) => isBuiltOver(building, x, z, roomM));
    const circles = things.filter(isLeft).flatMap((thing) => thing.circles);
    left.set(things, circles);
    return circles;
  };
  return {
    pushOut(point) {
      const at = wrapWorldPoint(point.x, point.y);
      const things = solidsAround(at.x, at.y);
      const spot = { x: at.x / UNITS_PER_METRE, z: at.y / UNITS_PER_METRE };
      // Most steps touch nothing, and then nobody has to look through the buildings.
      if (!things.some((thing) => isTouched(thing, spot))) return undefined;
      const pushed = pushedOut(circlesOf(things), spot);
      return pushed && wrapWorldPoint(pushed.x * UNITS_PER_METRE, pushed.z * UNITS_PER_METRE);
    },
  };
}

function isTouched({ circles }: SolidThing, { x, z }: { x: number; z: number }): boolean {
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
  ...{ templateId: "SEA_CAVE", rotation: 0, x: x / UNITS_PER_METRE, z: y / UNITS_PER_METRE },
}));
