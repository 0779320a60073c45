import { BufferAttribute, BufferGeometry } from "three";
import { gridIndex } from "./GroundMesh";
import { GRID, type GroundWindow } from "./GroundWindow";
import { tiled } from "./tiles";

/** From this share of water on nobody can walk the ground: there the shore is drawn. */
const SHORE = 0.52;
/** Where the share has risen so far, the water lies level over all that is under it. */
const OPEN = 0.7;
/** The share rises by a few thousandths a metre, and the water is to be deep within a dozen metres. */
const DEEPENING_M = 60;
const MOST_DEPTH_M = 3.5;
/** Over so many cells to each side the ground is evened out for the water's level, and the share for its shore. */
const EVEN_CELLS = { level: 9, shore: 2 };
/** What the water shader takes for a distance from the coast: without breakers. */
const CALM = 50;

/** The large lakes and rivers that are part of the ground itself and have neither bed nor surface of their own. */
export function wideWaterPieces(ground: GroundWindow): BufferGeometry[] {
  const { half, spacing, heightM } = ground;
  const count = GRID * GRID;
  const share = Float32Array.from({ length: count }, (_, cell) => ground.riverAt(cell));
  if (!share.some((part) => part > SHORE)) return [];
  const water = evenedOut(share, EVEN_CELLS.shore);
  const wet: number[] = [];
  const cells = gridIndex();
  for (let at = 0; at < cells.length; at += 3) {
    const corners = [cells[at]!, cells[at + 1]!, cells[at + 2]!];
    if (corners.some((corner) => water[corner]! > SHORE)) wet.push(...corners);
  }

  const levelM = evenedOut(evenedOut(heightM, EVEN_CELLS.level), EVEN_CELLS.level);
  const position = new Float32Array(count * 3);
  const depth = new Float32Array(count);
  for (let cell = 0; cell < count; cell++) {
    const out = Math.min(1, Math.max(0, (water[cell]! - SHORE) / (OPEN - SHORE)));
    const bedM = heightM[cell]!;
    const surfaceM = bedM + out * Math.max(0.4, levelM[cell]! + 1 - bedM);
    position[cell * 3] = -half + (cell % GRID) * spacing;
    position[cell * 3 + 1] = surfaceM + 0.12;
    position[cell * 3 + 2] = -half + Math.floor(cell / GRID) * spacing;
    depth[cell] = Math.min(MOST_DEPTH_M, (water[cell]! - SHORE) * DEEPENING_M);
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(position, 3));
  geometry.setAttribute("depth", new BufferAttribute(depth, 1));
  geometry.setAttribute("shore", new BufferAttribute(new Float32Array(count).fill(CALM), 1));
  return tiled(geometry, wet);
}

/** The mean of the cells around each cell, first along the rows and then along the columns. */
function evenedOut(values: Float32Array, reach: number): Float32Array {
  return meansAlong(meansAlong(values, reach, 1, GRID), reach, GRID, 1);
}

function meansAlong(values: Float32Array, reach: number, step: number, stride: number): Float32Array {
  const means = new Float32Array(values.length);
  const sums = new Float64Array(GRID + 1);
  for (let line = 0; line < GRID; line++) {
    for (let at = 0; at < GRID; at++) sums[at + 1] = sums[at]! + values[line * stride + at * step]!;
    for (let at = 0; at < GRID; at++) {
      const [first, end] = [Math.max(0, at - reach), Math.min(GRID, at + reach + 1)];
      means[line * stride + at * step] = (sums[end]! - sums[first]!) / (end - first);
    }
  }
  return means;
}
