import { deepFreeze } from "../table";
import { type Point, UNITS_PER_METRE, WORLD_DIMENSIONS, wrapDelta } from "../world-geography/units";
import { GREAT_TREE_PLACES } from "./great-trees.generated";
import type { SolidCircle, Spot } from "./solids";

/**
 * Giant trees that one climbs: along a root, once around the trunk and onto a deck among the boughs. How high somebody
 * is follows from where they stand alone, so everybody agrees on it at any time. All in metres; x runs east, z south.
 */

export const GREAT_TREES: readonly Spot[] = deepFreeze(
  GREAT_TREE_PLACES.map(([x, y]) => ({ x: x / UNITS_PER_METRE, z: y / UNITS_PER_METRE })),
);

/** The way up winds between two circles around the trunk. */
export const RAMP = deepFreeze({ inner: 5.8, outer: 10.4, fromM: 1.2, toM: 23.4 });
/** The root runs south, half of its width to either side. */
export const ROOT = deepFreeze({ halfWidth: 2.8, length: 16.5, begins: 10, topM: 1 });
export const DECK = deepFreeze({ heightM: 23.6, radius: 5.7, landing: 8.1, landingHalfWidth: 2.6 });

/** In degrees from the root on, to the east first. Behind the landing a wall keeps those below from walking in. */
export const WAY_UP = deepFreeze({ ramp: 16, landing: 300, landingMiddle: 311.4, wall: 327, root: 344 });

export const TRUNK_RADIUS = 5.4;
/** Nothing else grows this near to the trunk, or beside the root. */
const CLEARING = { radius: 14, beside: 6 };
/** Those who are held to an edge stand exactly on it. */
const HAIR = 0.05;
/** Nobody on the deck comes so near to its edge. */
const EDGE = 0.45;

export type Perch = "root" | "foot" | "ramp" | "deck";

export interface Climb {
  on: Perch;
  /** Above the tree's foot. */
  elevM: number;
}

/** Where somebody is on a tree who stands that far east and south of its middle; nothing for those on the ground. */
export function climbAt(east: number, south: number): Climb | undefined {
  const along = south - ROOT.begins;
  if (Math.abs(east) <= ROOT.halfWidth + HAIR && along >= 0 && along <= ROOT.length) {
    return { on: "root", elevM: ROOT.topM * (1 - along / ROOT.length) };
  }
  const away = Math.hypot(east, south);
  if (away > RAMP.outer + HAIR) return undefined;
  const bearing = bearingOf(east, south);
  if (isOnDeck(bearing, away)) return { on: "deck", elevM: DECK.heightM };
  if (bearing <= WAY_UP.ramp || bearing >= WAY_UP.root) return { on: "foot", elevM: ROOT.topM };
  if (bearing >= WAY_UP.landing) return undefined;
  const part = (bearing - WAY_UP.ramp) / (WAY_UP.landing - WAY_UP.ramp);
  return { on: "ramp", elevM: RAMP.fromM + part * (RAMP.toM - RAMP.fromM) };
}

function isOnDeck(bearing: number, away: number): boolean {
  // Whoever runs up along the trunk cuts the corner between two steps, and is not up there yet.
  if (bearing < WAY_UP.landing) return away < DECK.radius - EDGE;
  // The landing's side is straight: close to the trunk it lies beyond the wall.
  const aside = away * Math.sin(((bearing - WAY_UP.landingMiddle) * Math.PI) / 180);
  return away < RAMP.inner - HAIR || bearing < WAY_UP.wall || aside < DECK.landingHalfWidth;
}

/** In degrees from south, to the east first. */
function bearingOf(east: number, south: number): number {
  return ((Math.atan2(east, south) * 180) / Math.PI + 360) % 360;
}

/** The point that lies so many degrees around and so far out. */
export function aroundTrunk(bearing: number, away: number): Spot {
  const angle = (bearing * Math.PI) / 180;
  return { x: Math.sin(angle) * away, z: Math.cos(angle) * away };
}

/** The tree that somebody could be on or run into, and where they stand from its middle. Points are world units. */
export function greatTreeAt(wx: number, wy: number): { tree: Spot; east: number; south: number } | undefined {
  for (const tree of GREAT_TREES) {
    const east = wrapDelta(wx, tree.x * UNITS_PER_METRE, WORLD_DIMENSIONS.width) / UNITS_PER_METRE;
    if (Math.abs(east) > REACH_M) continue;
    const south = wrapDelta(wy, tree.z * UNITS_PER_METRE, WORLD_DIMENSIONS.height) / UNITS_PER_METRE;
    if (Math.abs(south) <= REACH_M) return { tree, east, south };
  }
  return undefined;
}

/** How high above the ground a great tree holds whoever is there, in metres. */
export function perchHeightM({ x, y }: Readonly<Point>): number {
  const near = greatTreeAt(x, y);
  return (near && climbAt(near.east, near.south)?.elevM) ?? 0;
}

/** From the end of the root, with room for whoever comes along. */
const REACH_M = ROOT.begins + ROOT.length + 14;

/** Whether a point belongs to a great tree and its root: nothing else grows there, and nobody builds. */
export function isGreatTreeGround(wx: number, wy: number): boolean {
  const near = greatTreeAt(wx, wy);
  if (!near) return false;
  const { east, south } = near;
  const isBesideRoot = Math.abs(east) < CLEARING.beside && south > 0 && south < ROOT.begins + ROOT.length + 3;
  return isBesideRoot || Math.hypot(east, south) < CLEARING.radius;
}

/** What keeps a climber on the tree, measured from wherever its middle is given. */
export interface CanopyNav {
  inCanopy: boolean;
  inRoot: boolean;
  elevM: number;
  cx: number;
  cz: number;
  /** The middles of the spiral ramps. */
  ramps?: readonly Spot[];
  /** The decks. */
  nodes?: readonly SolidCircle[];
  /** Between decks, with half their width. */
  bridges?: readonly { ax: number; az: number; bx: number; bz: number; w: number }[];
  /** Where the walk along the root begins. */
  rx: number;
  rz: number;
}

export function canopyNav({ x, z }: Spot, east: number, south: number): CanopyNav {
  const { on, elevM = 0 } = climbAt(east, south) ?? {};
  const landing = aroundTrunk(WAY_UP.landingMiddle, DECK.landing);
  return {
    inCanopy: on === "ramp" || on === "deck",
    inRoot: on === "root",
    elevM,
    cx: x,
    cz: z,
    ramps: [{ x, z }],
    nodes: [{ x, z, r: DECK.radius }],
    bridges: [{ ax: x, az: z, bx: x + landing.x, bz: z + landing.z, w: DECK.landingHalfWidth }],
    rx: x,
    rz: z + ROOT.begins,
  };
}
