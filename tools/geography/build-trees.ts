import { writeFileSync } from "node:fs";
import { resolve } from "node:path";
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import {
  DRIFTLINE_ANCHOR,
  offsetMetres,
  type Point,
  pointDistance,
  searchSquareRings,
} from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";

/** Finds level ground in the woods for the great trees: one not far from the start, the others beside gates. */

const GATES = ["Clover Canopy Gate", "Starlight Canopy Gate"];
/** In world units: from where everybody walks, and from other great trees. */
const APART = 640;
const MOST_UNEVEN_M = 1.1;

const BUSY: readonly Point[] = [
  DRIFTLINE_ANCHOR,
  ...SHORE_ENTRY_POINTS,
  ...SEA_CAVE_ENTRANCES,
  ...WORLD_WAYGATES,
  ...PLACED_GATHERING_CIRCUITS.flatMap(({ nodes }) => nodes),
];

/** Where the tree, its ramp and its root touch the ground, in metres. */
const FOOTING = [
  ...Array.from({ length: 12 }, (_, index) => [Math.sin(index / 2) * 11, Math.cos(index / 2) * 11]),
  ...[14, 18, 22, 26].flatMap((south) => [
    [-3, south],
    [3, south],
  ]),
];

function suits(point: Point): boolean {
  const ground = sampleTerrain(point.x, point.y);
  const isWooded = ground.canopy >= 0.4 && ground.walkable && ground.coastDist > 320;
  if (!isWooded || ground.riverFactor > 0.1 || ground.inRoute || ground.inTerrace) return false;
  if (BUSY.some((busy) => pointDistance(busy, point) < APART)) return false;
  const isLevel = FOOTING.every(([east, south]) => {
    const { x, y } = offsetMetres(point, east, south);
    const at = sampleTerrain(x, y);
    return at.walkable && !at.inRoute && Math.abs(at.heightM - ground.heightM) < MOST_UNEVEN_M;
  });
  return isLevel && !resourceNodesAround(point.x, point.y, 1).some((node) => isInTheWay(node, point));
}

/** Nobody could gather what lies under the ramp, and nobody wants to walk around a tree on a root. */
function isInTheWay(node: Point, trunk: Point): boolean {
  const [east, south] = [node.x - trunk.x, node.y - trunk.y];
  return Math.hypot(east, south) < 190 || (Math.abs(east) < 72 && south > 0 && south < 450);
}

const wished = [
  { x: DRIFTLINE_ANCHOR.x, y: DRIFTLINE_ANCHOR.y + 5200 },
  ...WORLD_WAYGATES.filter(({ name }) => GATES.includes(name)),
];
const places = wished.flatMap(
  (wish) => searchSquareRings({ x: Math.round(wish.x), y: Math.round(wish.y) }, 80, 16_000, suits) ?? [],
);
writeFileSync(
  resolve(import.meta.dirname, "../../api/packages/content/src/scenery/great-trees.generated.ts"),
  `/** The trunks of the great trees in world units. Written by tools/geography. */
export const GREAT_TREE_PLACES: readonly (readonly [x: number, y: number])[] = [
${places.map(({ x, y }) => `  [${x}, ${y}],`).join("\n")}
];
`,
);
