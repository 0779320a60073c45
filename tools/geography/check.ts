import { dragonTerritoryAccepts } from "@brindova/content/dragon-roaming";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { BREAKER_ARENA_RADIUS, BREAKER_CENTER } from "@brindova/content/game/breaker";
import { GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/data";
import { suitsCircuit, wishedCircuitAnchor } from "@brindova/content/gathering-circuits/placed";
import { CRAFT_QUARTER_BOUNDS, DRIFTLINE_COVE } from "@brindova/content/open-land";
import { suitsSeaCave, wishedCaveMouth } from "@brindova/content/sea-caves/placing";
import { SEA_CAVE_SITES } from "@brindova/content/sea-caves/sites";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { intendedPoint, isGateGround } from "@brindova/content/waygates/placed";
import { WAYGATE_SITES } from "@brindova/content/waygates/sites";
import { signedCoastDistance, WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Point } from "@brindova/content/world-geography/units";
import { LANDFORMS } from "@brindova/content/world-terrain/landform-table";
import { isBuildableAt, isWalkableAt, sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { ATLAS_UNIT } from "./start";

/** Everything that is laid out in the world must find good ground there. Each check names what does not. */
const CHECKS: Readonly<Record<string, () => string[]>> = {
  "coasts are closed rings inside the world": () =>
    WORLD_GEOGRAPHY.landmasses.flatMap(({ id, points }) => {
      const places = new Set(points.map(String));
      const isInside = points.every(([x, y]) => x >= 0 && x <= 1000 && y >= 0 && y <= 750);
      return places.size === points.length && points.length > 3 && isInside ? [] : [id];
    }),
  "names of regions stand on their land": () =>
    WORLD_GEOGRAPHY.regions
      .filter(({ id, mapLabelAnchor: [x, y] }) => {
        const ground = sampleTerrain(x * ATLAS_UNIT, y * ATLAS_UNIT);
        return ground.region !== id || ground.coastDist <= 0;
      })
      .map(({ name }) => name),
  "shore entries lie on good shore of their region": () =>
    SHORE_ENTRY_POINTS.filter(({ x, y, region }) => {
      const ground = sampleTerrain(x, y);
      return ground.region !== region || !ground.buildable || ground.coastDist > 700;
    }).map(({ name }) => name),
  "landforms lie as far inland as they need": () =>
    LANDFORMS.filter((landform) =>
      middlesOf(landform).some(({ x, y }) => signedCoastDistance(x, y) <= inlandNeed(landform)),
    ).map(({ id }) => id),
  "the Craft Quarter can be built on": () => {
    const { minX, maxX, minY, maxY } = CRAFT_QUARTER_BOUNDS;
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
    return grid(x - reach, x + reach, 16, y - reach, y + reach)
      .filter((point) => Math.hypot(point.x - x, point.y - y) <= reach && !isWalkableAt(point.x, point.y))
      .map((point) => `${point.x}, ${point.y}`);
  },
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
      const { dx, dy } = dragon.territory.anchorOffset;
      return !dragonTerritoryAccepts(dragon, { x: DRIFTLINE_COVE.x + dx, y: DRIFTLINE_COVE.y + dy });
    }).map(({ name }) => name),
};

type Landform = (typeof LANDFORMS)[number];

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

function inlandNeed(landform: Landform): number {
  return landform.kind === "ridge" ? landform.minCoastDist : 0;
}

function grid(left: number, right: number, step: number, top: number, bottom: number): Point[] {
  const points: Point[] = [];
  for (let y = top; y <= bottom; y += step) for (let x = left; x <= right; x += step) points.push({ x, y });
  return points;
}

for (const [name, faultsOf] of Object.entries(CHECKS)) {
  const faults = faultsOf();
  console.log(faults.length === 0 ? `  ${name}` : `✗ ${name}: not ${faults.slice(0, 8).join("; ")}`);
  if (faults.length > 0) process.exitCode = 1;
}
