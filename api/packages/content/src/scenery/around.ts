/*
 * Gathers the solid things near a square of the world and keeps the answer for that square. A
 * point is rounded down to its square; on a miss, scenery, resource nodes, sea-cave rocks and a
 * great tree are collected in metres and sorted into one list. The kept squares hold for one
 * terrain revision and are all dropped when it changes.
 */
import { resourceNodesAround } from "../resource-nodes";
import { SEA_CAVE_ROCKS } from "../sea-caves/rocks";
import { UNITS_PER_METRE } from "../world-geography/units";
import { getTerrainPatchRevision } from "../world-terrain/patch-store";
import { greatTreeWalls } from "./great-tree-walls";
import { greatTreeAt } from "./great-trees";
import { sceneryInBounds } from "./index";
import { sceneryLook } from "./looks";
import { inOrder, type SolidThing, solidNode, solidThing } from "./solids";

/** In world units. Wide enough that most steps stay inside, narrow enough to hold few things. */
const SQUARE = 256;
const SQUARES_ACROSS = 65_536;
const MOST_SQUARES = 4096;
/** Beyond the square: the widest thing, and the way out of it. */
const REACH_M = 11;
const squares = new Map<number, readonly SolidThing[]>();
let revision = 0;

/** Everything that somebody near a point could touch, in metres from the world's corner. Points are world units. */
export function solidsAround(wx: number, wy: number): readonly SolidThing[] {
  if (revision !== getTerrainPatchRevision()) {
    squares.clear();
    revision = getTerrainPatchRevision();
  }
  const [column, row] = [Math.floor(wx / SQUARE), Math.floor(wy / SQUARE)];
  // Columns must stay from 0 to 65,535, or a square would share its key with one in another row.
  const key = row * SQUARES_ACROSS + column;
  const known = squares.get(key);
  if (known) return known;
  const found = solidsIn(column * SQUARE, row * SQUARE);
  // A Map yields its keys in the order they were added, so the first is the square kept longest,
  // however recently it was asked for.
  if (squares.size >= MOST_SQUARES) squares.delete(squares.keys().next().value!);
  squares.set(key, found);
  return found;
}

function solidsIn(left: number, top: number): readonly SolidThing[] {
  const [middleX, middleZ] = [left + SQUARE / 2, top + SQUARE / 2].map((at) => at / UNITS_PER_METRE);
  const reach = SQUARE / 2 / UNITS_PER_METRE + REACH_M;
  const isNear = (x: number, z: number) => Math.abs(x - middleX) < reach && Math.abs(z - middleZ) < reach;

  const props = (["S", "M"] as const).flatMap((tier) =>
    sceneryInBounds(left, top, left + SQUARE, top + SQUARE, tier),
  );
  const things = props.flatMap((prop) => {
    const [x, z] = [prop.wx / UNITS_PER_METRE, prop.wy / UNITS_PER_METRE];
    // Whatever fails a check turns into an empty list, which flatMap drops.
    return (isNear(x, z) && prop.collidable && solidThing(sceneryLook(prop), x, z)) || [];
  });
  // The square fits inside one salvage cell, which is twice as wide, so a radius of 1 takes that
  // cell and its eight neighbours for things just over the edge.
  for (const node of resourceNodesAround(left, top, 1)) {
    const [x, z] = [node.x / UNITS_PER_METRE, node.y / UNITS_PER_METRE];
    const thing = isNear(x, z) && solidNode(node.sourceId, x, z);
    if (thing) things.push({ ...thing, node });
  }
  const tree = greatTreeAt(left + SQUARE / 2, top + SQUARE / 2)?.tree;
  const caves = SEA_CAVE_ROCKS.filter(({ x, z }) => isNear(x, z));
  return [...things, ...caves, ...(tree ? [greatTreeWalls(tree)] : [])].sort(inOrder);
}
