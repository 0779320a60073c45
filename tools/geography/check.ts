/*
 * Runs a table of named checks over the world's content and prints one line for each. A check
 * returns the ids, names or coordinates of what fails it, so an empty list means it passed. The
 * helpers lay sample points along box edges, paths, rivers and grids in world units, and the
 * checks ask the terrain and coast functions about those points. The loop at the end must stay
 * below the constants, because the checks read them only when it calls them.
 */
import { dragonRoamWaypoints, dragonTerritoryAccepts, isWaterAt } from "@brindova/content/dragon-roaming";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { BREAKER_ARENA_RADIUS, BREAKER_CENTER } from "@brindova/content/game/breaker";
import { GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/data";
import { suitsCircuit, wishedCircuitAnchor } from "@brindova/content/gathering-circuits/placed";
import { CRAFT_QUARTER_BOUNDS, DRIFTLINE_COVE } from "@brindova/content/open-land";
import { GREAT_TREES } from "@brindova/content/scenery/great-trees";
import { suitsSeaCave, wishedCaveMouth } from "@brindova/content/sea-caves/placing";
import { SEA_CAVE_SITES } from "@brindova/content/sea-caves/sites";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { RIVER_REACHES, type RiverReach } from "@brindova/content/water-features";
import { intendedPoint, isGateGround } from "@brindova/content/waygates/placed";
import { WAYGATE_SITES } from "@brindova/content/waygates/sites";
import { signedCoastDistance, WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import {
  fromLegacyCoords,
  offsetMetres,
  type Point,
  pointDistance,
  UNITS_PER_METRE,
} from "@brindova/content/world-geography/units";
import { LANDFORMS } from "@brindova/content/world-terrain/landform-table";
import {
  isBuildableAt,
  isWalkableAt,
  sampleMacro,
  sampleTerrain,
} from "@brindova/content/world-terrain/sampler";
import { STARTER_ISLAND_BOUNDS } from "@brindova/content/world-terrain/starter-island-features";
import { ATLAS_UNIT } from "./start";

/** Everything that is laid out in the world must find good ground there. Each check names what does not. */
const CHECKS: Readonly<Record<string, () => string[]>> = {
  "coasts are closed rings inside the world": () =>
    WORLD_GEOGRAPHY.landmasses.flatMap(({ id, points }) => {
      // A Set compares arrays by identity, so each point becomes text such as "12,30" first. A
      // ring that repeats a point, its first one at the end included, fails.
      const places = new Set(points.map(String));
      // Coast points are in atlas units, on a map of 1000 by 750 whose edges still count as
      // inside.
      const isInside = points.every(([x, y]) => x >= 0 && x <= 1000 && y >= 0 && y <= 750);
      return places.size === points.length && points.length > 3 && isInside ? [] : [id];
    }),
  "the starting island ends at its coast, not at its bounds": () =>
    boundsOf(STARTER_ISLAND_BOUNDS)
      .filter(({ x, y }) => signedCoastDistance(x, y) > 0 && sampleMacro(x, y).region === "coastal-meadow")
      .map(({ x, y }) => `${Math.round(x)}, ${Math.round(y)}`),
  "tidal channels reach the sea": () =>
    RIVER_REACHES.filter(({ kind, points }) => {
      // The last point counts as the mouth. It may lie inland by at most the channel's own half
      // width, which is converted from metres because coast distances are in world units.
      const { x, y, halfWidthM } = points[points.length - 1];
      return kind === "tidal_channel" && signedCoastDistance(x, y) > halfWidthM * UNITS_PER_METRE;
    }).map(({ id }) => id),
  "no river stands above the sea beside it": () =>
    RIVER_REACHES.filter((reach) =>
      alongRiver(reach, [-1.3, -1.1, -0.9, 0, 0.9, 1.1, 1.3]).some(
        ({ x, y, surfaceM }) => surfaceM > MOST_SWELL_M && signedCoastDistance(x, y) <= 0,
      ),
    ).map(({ id }) => id),
  "tidal channels and fords lie in beds of their own": () =>
    RIVER_REACHES.filter(({ kind }) => kind === "tidal_channel" || kind === "ford")
      .filter((reach) =>
        alongRiver(reach, [-0.6, 0, 0.6]).some(
          ({ x, y, surfaceM }) => sampleTerrain(x, y).heightM > surfaceM,
        ),
      )
      .map(({ id }) => id),
  "fords can be waded through": () =>
    RIVER_REACHES.filter(({ kind }) => kind === "ford")
      .filter((reach) =>
        alongRiver(reach, [-0.6, 0, 0.6]).some(
          ({ x, y, surfaceM }) => surfaceM - sampleTerrain(x, y).heightM > WADING_DEPTH_M,
        ),
      )
      .map(({ id }) => id),
  "the first dragon keeps its feet dry": () => {
    const points = dragonRoamWaypoints();
    return points.flatMap((from, index) => {
      // The remainder joins the last waypoint to the first, so the way home is checked too.
      const to = points[(index + 1) % points.length];
      const isWet = between(from, to, 64).some(({ x, y }) => isWaterAt(x, y));
      return isWet ? [`${from.x}, ${from.y} to ${to.x}, ${to.y}`] : [];
    });
  },
  "terraces are dry land": () =>
    LANDFORMS.filter((landform) => {
      if (landform.kind !== "terrace") return false;
      const reach = landform.flatRadiusM * UNITS_PER_METRE;
      // The grid covers the square around the flat part, and the distance test cuts it to a
      // circle. Ground at exactly 0 still counts as dry.
      return grid(landform.x - reach, landform.x + reach, 32, landform.y - reach, landform.y + reach).some(
        (point) => pointDistance(point, landform) <= reach && sampleTerrain(point.x, point.y).heightM < 0,
      );
    }).map(({ id }) => id),
  "names of regions stand on their land": () =>
    WORLD_GEOGRAPHY.regions
      .filter(({ id, mapLabelAnchor: [x, y] }) => {
        // Label anchors are in atlas units, while the terrain is sampled in world units.
        const ground = sampleTerrain(x * ATLAS_UNIT, y * ATLAS_UNIT);
        return ground.region !== id || ground.coastDist <= 0;
      })
      .map(({ name }) => name),
  "shore entries lie on good shore of their region": () =>
    SHORE_ENTRY_POINTS.filter(({ x, y, region }) => {
      const ground = sampleTerrain(x, y);
      // An entry must pass all three tests: its own region, ground that can be built on, and a
      // coast distance of no more than 700.
      return ground.region !== region || !ground.buildable || ground.coastDist > 700;
    }).map(({ name }) => name),
  "landforms lie as far inland as they need": () =>
    LANDFORMS.filter((landform) =>
      middlesOf(landform).some(({ x, y }) => signedCoastDistance(x, y) <= inlandNeed(landform)),
    ).map(({ id }) => id),
  "the Craft Quarter can be built on": () => {
    const { minX, maxX, minY, maxY } = CRAFT_QUARTER_BOUNDS;
    // These bounds count tiles, hence the step of 1. Each tile is judged at its centre only.
    return grid(minX, maxX, 1, minY, maxY)
      .filter((tile) => {
        const { x, y } = cellCenter(tile);
        return !isBuildableAt(x, y);
      })
      .map(({ x, y }) => `tile ${x}, ${y}`);
  },
  "the Breaker's arena can be walked": () => {
    const { x, y } = BREAKER_CENTER;
    const reach = BREAKER_ARENA_RADIUS;
    // Corners of the square beyond the radius are dropped, so only ground within the arena has to
    // be walkable.
    return grid(x - reach, x + reach, 16, y - reach, y + reach)
      .filter((point) => Math.hypot(point.x - x, point.y - y) <= reach && !isWalkableAt(point.x, point.y))
      .map((point) => `${point.x}, ${point.y}`);
  },
  "great trees stand on level ground": () =>
    GREAT_TREES.map(({ x, z }) => ({ x: x * UNITS_PER_METRE, y: z * UNITS_PER_METRE }))
      .filter((trunk) => {
        // Offsets are in metres from the trunk, while the trunk itself is already in world units.
        const heightAt = (eastM: number, southM: number) => {
          const { x, y } = offsetMetres(trunk, eastM, southM);
          return sampleTerrain(x, y).heightM;
        };
        const foot = heightAt(0, 0);
        // Every rim point must differ from the foot by less than 2 m, up or down. With the foot at
        // 10 m, 11.9 passes and 12 fails.
        const isLevel = TREE_RIM_M.every(([east, south]) => Math.abs(heightAt(east, south) - foot) < 2);
        return !isLevel || !isWalkableAt(trunk.x, trunk.y);
      })
      .map(({ x, y }) => `${x}, ${y}`),
  "gates stand where they were wished": () =>
    WAYGATE_SITES.filter((site, index) => !isGateGround(intendedPoint(site, index), site.regionId)).map(
      ({ name }) => name,
    ),
  "sea-caves open where they were wished": () =>
    SEA_CAVE_SITES.filter((site) => !suitsSeaCave(site, wishedCaveMouth(site))).map(({ name }) => name),
  "gathering circuits lie where they were wished": () =>
    GATHERING_CIRCUITS.filter((circuit) => !suitsCircuit(circuit, wishedCircuitAnchor(circuit))).map(
      ({ name }) => name,
    ),
  "dragons find their territories where they were wished": () =>
    STARTER_ISLAND_DRAGONS.filter((dragon) => {
      // The wished place is stored as an offset from the cove, so moving the cove moves every
      // territory tested here.
      const { dx, dy } = dragon.territory.anchorOffset;
      return !dragonTerritoryAccepts(dragon, { x: DRIFTLINE_COVE.x + dx, y: DRIFTLINE_COVE.y + dy });
    }).map(({ name }) => name),
};

/** The most by which a river may flow over the sea at its mouth. */
const MOST_SWELL_M = 0.5;
/**
 * The deepest water, in metres from ground to surface, that a ford may have; exactly this depth
 * still passes.
 */
const WADING_DEPTH_M = 1.15;
/** Around a great tree and along its root, east and south of the trunk. */
// biome-ignore format: one glance
const TREE_RIM_M = [[-10, 0], [10, 0], [0, -10], [0, 10], [0, 18], [0, 26]] as const;

/** Points on the edges of a box in legacy units. */
function boundsOf({ minX, maxX, minY, maxY }: typeof STARTER_ISLAND_BOUNDS): Point[] {
  // The corners go round the box in order, so that each pair of neighbours, the last with the
  // first included, spans one edge.
  const corners = [
    { x: minX, y: minY },
    { x: maxX, y: minY },
    { x: maxX, y: maxY },
    { x: minX, y: maxY },
  ].map(fromLegacyCoords);
  return corners.flatMap((corner, index) => between(corner, corners[(index + 1) % 4], 256));
}

/** Points every so many world units on the way from one place to another. */
function between(from: Point, to: Point, step: number): Point[] {
  // Rounding up keeps the gaps no wider than the step. Each point sits in the middle of its share,
  // so neither end is included: 100 units at a step of 32 give four points, at 12.5, 37.5, 62.5
  // and 87.5. Two equal places give none.
  const count = Math.ceil(pointDistance(from, to) / step);
  return Array.from({ length: count }, (_, index) => ({
    x: from.x + ((to.x - from.x) * (index + 0.5)) / count,
    y: from.y + ((to.y - from.y) * (index + 0.5)) / count,
  }));
}

/** Points all along a river, at each of these shares of its half width to the side. */
function alongRiver({ points }: RiverReach, sides: readonly number[]): (Point & { surfaceM: number })[] {
  // Leaving out the first point makes the index refer to the point before, so each round handles
  // one stretch of river.
  return points.slice(1).flatMap((to, index) => {
    const from = points[index];
    // A stretch of no length would make the direction NaN, but it also yields no points below, so
    // nothing of it gets out.
    const length = pointDistance(from, to);
    const [east, south] = [(to.x - from.x) / length, (to.y - from.y) / length];
    return between(from, to, 32).flatMap(({ x, y }, step, { length: count }) => {
      // This must match the share used in between, or surface and width would belong to another
      // spot. With two steps t is 0.25 and 0.75, so a half width growing from 4 to 8 m gives 5 and
      // 7.
      const t = (step + 0.5) / count;
      const surfaceM = from.surfaceM + (to.surfaceM - from.surfaceM) * t;
      const halfWidth = (from.halfWidthM + (to.halfWidthM - from.halfWidthM) * t) * UNITS_PER_METRE;
      // Positive sides lie to the right of who follows the points, as y grows southwards. Beyond 1
      // or -1 the place is outside the banks.
      return sides.map((side) => ({
        x: x - south * halfWidth * side,
        y: y + east * halfWidth * side,
        surfaceM,
      }));
    });
  });
}

type Landform = (typeof LANDFORMS)[number];

/**
 * Picks the places that stand for a landform, whichever fields its kind keeps them in. Kinds that
 * reach the default must have an x and y of their own.
 */
function middlesOf(landform: Landform): readonly Point[] {
  switch (landform.kind) {
    case "ridge":
    case "channel":
      return landform.points;
    case "route":
      return landform.waypoints;
    case "waterfall_cliff":
      return [
        { x: landform.lipX, y: landform.lipY },
        { x: landform.poolX, y: landform.poolY },
      ];
    default:
      return [landform];
  }
}

/**
 * Only ridges state a distance of their own. The caller rejects anything at or below the result,
 * so with 0 the others must lie strictly inland.
 */
function inlandNeed(landform: Landform): number {
  return landform.kind === "ridge" ? landform.minCoastDist : 0;
}

function grid(left: number, right: number, step: number, top: number, bottom: number): Point[] {
  const points: Point[] = [];
  // Both ends are included when the step divides the span; otherwise the last point falls short: 0
  // to 10 by 4 gives 0, 4 and 8.
  for (let y = top; y <= bottom; y += step) for (let x = left; x <= right; x += step) points.push({ x, y });
  return points;
}

for (const [name, faultsOf] of Object.entries(CHECKS)) {
  const faults = faultsOf();
  // At most eight faults are printed, though any number of them fails the check.
  console.log(faults.length === 0 ? `  ${name}` : `✗ ${name}: not ${faults.slice(0, 8).join("; ")}`);
  // Setting the exit code instead of exiting lets the remaining checks run and report too.
  if (faults.length > 0) process.exitCode = 1;
}
