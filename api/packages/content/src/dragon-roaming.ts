/*
 * Works out where dragons are from the terrain and the clock, with no stored movement. For the
 * starter dragon, spokes around its home become waypoints, the waypoints become timed legs, and a
 * time is wrapped into one round and walked off leg by leg. For the dragons of the roster, a
 * wished place is tested and, if it does not suit, rings around it are searched. Both results are
 * kept after the first request, so later changes to the terrain or a definition do not reach them.
 */
import type { WorldNpcDefinition } from "./dragons/roster";
import {
  isStarterDragonGround,
  pointsOnCircle,
  STARTER_DRAGON,
  starterDragonHome,
} from "./dragons/starter-dragon";
import { DRIFTLINE_COVE } from "./open-land";
import { cos, sin } from "./steady-math";
import { sampleWater } from "./water-immersion";
import { type Point, wrapModulo } from "./world-geography/units";
import { sampleTerrain } from "./world-terrain/sampler";

/** Where the starter dragon's legs lead from its home: degrees from east by south, and world units. */
const SPOKES: readonly (readonly [degrees: number, length: number])[] = [
  [25, 1150],
  [80, 1450],
  [135, 1320],
  [195, 1580],
  [255, 1400],
  [310, 1220],
];
/**
 * Tried from the longest down, so a spoke of 1150 is cut to 977.5, then 805, and so on to 460.
 */
const SHORTENED = [1, 0.85, 0.7, 0.55, 0.4];
const PAUSE_MS = 4500;
/**
 * Legs under 81 units take this long, and so are walked more slowly than the roaming speed.
 */
const SHORTEST_WALK_MS = 1500;

let waypoints: readonly Readonly<Point>[] | undefined;

/** The loop that the starter dragon walks, from its home and back. */
export function dragonRoamWaypoints(): readonly Readonly<Point>[] {
  if (!waypoints) {
    const home = starterDragonHome();
    const loop = [home];
    for (const [degrees, length] of SPOKES) {
      // The way is checked from the last point that was kept, which need not belong to the spoke
      // before this one.
      const next = firstOnSpoke(home, loop[loop.length - 1], degrees, length);
      // A spoke without a fitting point is left out; with none left, the loop is home alone.
      if (next) loop.push(next);
    }
    waypoints = Object.freeze(loop);
  }
  return waypoints;
}

function firstOnSpoke(home: Point, before: Point, degrees: number, length: number): Point | undefined {
  const angle = (degrees / 180) * Math.PI;
  return SHORTENED.map((share) => ({
    x: Math.round(home.x + cos(angle) * length * share),
    y: Math.round(home.y + sin(angle) * length * share),
  })).find(
    (point) =>
      Math.hypot(point.x - home.x, point.y - home.y) <= STARTER_DRAGON.roamRadius &&
      isStarterDragonGround(point) &&
      // From any place on its loop the dragon may turn home.
      isDryWay(before, point) &&
      isDryWay(home, point),
  );
}

/** World units between the places that are looked at on a way. */
const STRIDE = 32;

/**
 * The start is not looked at, but the end is, at a share of exactly 1. A way of 100 units has 4
 * strides of 25.
 */
function isDryWay(from: Point, to: Point): boolean {
  const strides = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / STRIDE);
  for (let stride = 1; stride <= strides; stride++) {
    const share = stride / strides;
    if (isWaterAt(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share)) return false;
  }
  return true;
}

export interface DragonRoamPose extends Point {
  moving: boolean;
  /** 0 faces south, a quarter turn east. */
  yawRad: number;
}

interface Leg {
  from: Point;
  to: Point;
  walkMs: number;
  yawRad: number;
}

/**
 * Derived from the waypoints and kept like them, so the two must be reset together.
 */
let legs: readonly Leg[] | undefined;

/** Where the starter dragon is at a time: the same for everybody who asks at that moment. */
export function dragonRoamPosition(timeMs: number): DragonRoamPose {
  const points = dragonRoamWaypoints();
  if (points.length < 2) return { x: points[0].x, y: points[0].y, moving: false, yawRad: 0 };
  legs ??= points.map((from, index) => legBetween(from, points[(index + 1) % points.length]));
  const periodMs = legs.reduce((sum, { walkMs }) => sum + walkMs + PAUSE_MS, 0);
  // Negative times wrap as well: -1 becomes the last millisecond of the round.
  let phase = wrapModulo(timeMs, periodMs);
  for (const { from, to, walkMs, yawRad } of legs) {
    if (phase < walkMs) {
      const share = phase / walkMs;
      // Speed is zero at both ends and 1.5 times the mean halfway.
      const eased = share * share * (3 - 2 * share);
      const x = from.x + (to.x - from.x) * eased;
      const y = from.y + (to.y - from.y) * eased;
      return { x, y, moving: true, yawRad };
    }
    // While it rests, the dragon keeps the heading on which it arrived.
    if (phase < walkMs + PAUSE_MS) return { x: to.x, y: to.y, moving: false, yawRad };
    phase -= walkMs + PAUSE_MS;
  }
  // A phase that is NaN fails every comparison above and ends here, at home.
  return { x: points[0].x, y: points[0].y, moving: false, yawRad: 0 };
}

function legBetween(from: Point, to: Point): Leg {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const walkMs = Math.round((Math.hypot(dx, dy) / STARTER_DRAGON.roamSpeedWuPerSec) * 1000);
  // With dx first, the angle is 0 towards growing y, which is south, and a quarter turn towards
  // growing x.
  return { from, to, walkMs: Math.max(SHORTEST_WALK_MS, walkMs), yawRad: Math.atan2(dx, dy) };
}

export function isWaterAt(x: number, y: number): boolean {
  const water = sampleWater(x, y);
  return water.isWet && water.depthM > 0;
}

/** Whether a point suits a dragon's territory. */
export function dragonTerritoryAccepts({ territory }: WorldNpcDefinition, { x, y }: Point): boolean {
  const ground = sampleTerrain(x, y);
  // Ground that cannot be walked passes only as water, and only for a dragon bound to it.
  if (!ground.walkable && !(territory.hydrologyBound && isWaterAt(x, y))) return false;
  if (ground.coastDist < territory.minCoastDistWu) return false;
  if (territory.maxCoastDistWu !== undefined && ground.coastDist > territory.maxCoastDistWu) return false;
  return territory.minElevationM === undefined || ground.heightM >= territory.minElevationM;
}

/** The territory anchors found so far, by dragon. */
export const dragonAnchorCache = new Map<string, Readonly<Point>>();

/** The middle of a dragon's territory. */
export function dragonTerritoryAnchor(dragon: WorldNpcDefinition): Readonly<Point> {
  let anchor = dragonAnchorCache.get(dragon.id);
  if (!anchor) {
    anchor = Object.freeze(findAnchor(dragon));
    dragonAnchorCache.set(dragon.id, anchor);
  }
  return anchor;
}

function findAnchor(dragon: WorldNpcDefinition): Point {
  const { anchorOffset, roamRadiusWu } = dragon.territory;
  const wished = { x: DRIFTLINE_COVE.x + anchorOffset.dx, y: DRIFTLINE_COVE.y + anchorOffset.dy };
  if (dragonTerritoryAccepts(dragon, wished)) return wished;
  // A roaming radius of 1800 gives 630, so the last ring is at 608; from about 1829 on, the cap of
  // 640 holds.
  const farthest = Math.min(640, Math.round(0.35 * roamRadiusWu));
  for (let radius = 32; radius <= farthest; radius += 32) {
    for (const point of pointsOnCircle(wished, radius, 16)) {
      if (dragonTerritoryAccepts(dragon, point)) return point;
    }
  }
  // The caller gets a point in any case, so an anchor may fail dragonTerritoryAccepts.
  return wished;
}
