import { cos, sin } from "../steady-math";
import { coastUndulation, continentalSwell, nearestCoastDistance } from "../world-geography/coast";
import { COASTLINE_RINGS } from "../world-geography/coastlines";
import { WORLD_DIMENSIONS, wrapModulo } from "../world-geography/units";

/** Blocks up to this many world units across get the exact distance of every cell. */
const MAX_EXACT_SIZE = 65_536;
/** The exact distance stops here. */
const MAX_EXACT_DISTANCE = 14_336;
/** Cells that a large block looks beyond its edges, so that its blur has neighbours. */
const MARGIN = 6;
const FAR_SQ = 1e18;
const { width: WIDTH, height: HEIGHT } = WORLD_DIMENSIONS;

/** A lattice of cells: cell (i, j) lies at (x0 + i · dx, y0 + j · dy), wrapped into the world. */
export interface Lattice {
  x0: number;
  y0: number;
  dx: number;
  dy: number;
  cols: number;
  rows: number;
}

export function wrapX(x: number): number {
  return wrapModulo(x, WIDTH);
}

export function wrapY(y: number): number {
  return wrapModulo(y, HEIGHT);
}

/** The signed coast distance of every cell of a square block, `size` world units across. */
export function coastDistanceGrid(lattice: Lattice, size: number): Float32Array {
  return size <= MAX_EXACT_SIZE ? exactDistances(lattice) : smoothedDistances(lattice);
}

function exactDistances({ x0, y0, dx, dy, cols, rows }: Lattice): Float32Array {
  const mask = landMaskGrid(x0, y0, dx, dy, cols, rows);
  const distances = new Float32Array(cols * rows);
  for (let j = 0, index = 0; j < rows; j++) {
    const y = wrapY(y0 + j * dy);
    for (let i = 0; i < cols; i++, index++) {
      const x = wrapX(x0 + i * dx);
      const nearest = Math.min(MAX_EXACT_DISTANCE, nearestCoastDistance(x, y));
      distances[index] = (mask[index] === 1 ? nearest : -nearest) + coastUndulation(x, y);
    }
  }
  return distances;
}

/** For blocks so large that a cell sees the shape of the coast alone: far cheaper, and without fine detail. */
function smoothedDistances({ x0, y0, dx, dy, cols, rows }: Lattice): Float32Array {
  const wideCols = cols + 2 * MARGIN;
  const wideRows = rows + 2 * MARGIN;
  const mask = landMaskGrid(x0 - MARGIN * dx, y0 - MARGIN * dy, dx, dy, wideCols, wideRows);
  let wide = new Float32Array(wideCols * wideRows);
  signedDistanceField(mask, wideCols, wideRows, dx, dy, wide);
  for (let pass = 0; pass < 3; pass++) wide = blurred(wide, wideCols, wideRows);

  // Where cells grow too large for the coast's own swell, a broad wobble takes its place.
  const coarse = dx <= 16_384 ? 0 : (dx - 16_384) / 7616;
  const swell = Math.max(0, 1 - coarse);
  const wobble = Math.min(18_000, 0.9 * dx) * Math.min(1, coarse);
  const distances = new Float32Array(cols * rows);
  for (let j = 0, index = 0; j < rows; j++) {
    const y = Math.min(HEIGHT - 1, Math.max(0, y0 + j * dy));
    for (let i = 0; i < cols; i++, index++) {
      const x = wrapX(x0 + i * dx);
      let distance = wide[(j + MARGIN) * wideCols + i + MARGIN];
      if (swell > 0) distance += swell * continentalSwell(x, y);
      if (wobble > 0) {
        const wave = 0.65 * sin(0.000045 * x + 0.000037 * y) + 0.35 * cos(0.000095 * x - 0.000081 * y);
        distance += wobble * wave;
      }
      distances[index] = distance;
    }
  }
  return distances;
}

/** 1 for every cell on land, 0 for every cell at sea. */
export function landMaskGrid(
  x0: number,
  y0: number,
  dx: number,
  dy: number,
  cols: number,
  rows: number,
): Uint8Array {
  const mask = new Uint8Array(cols * rows);
  const xs = Float64Array.from({ length: cols }, (_, i) => wrapX(x0 + i * dx));
  for (let j = 0; j < rows; j++) {
    const crossings = coastCrossings(wrapY(y0 + j * dy));
    for (let pair = 0; pair + 1 < crossings.length; pair += 2) {
      for (let i = 0; i < cols; i++) {
        if (xs[i] >= crossings[pair] && xs[i] < crossings[pair + 1]) mask[j * cols + i] = 1;
      }
    }
  }
  return mask;
}

/** Where the line of latitude crosses the coast, from west to east. */
function coastCrossings(y: number): Float64Array {
  const crossings: number[] = [];
  for (const { xs, ys, len, minY, maxY } of COASTLINE_RINGS) {
    if (y < minY || y > maxY) continue;
    for (let q = 0, p = len - 1; q < len; p = q++) {
      if (ys[p] > y === ys[q] > y) continue;
      crossings.push(xs[p] + ((y - ys[p]) * (xs[q] - xs[p])) / (ys[q] - ys[p]));
    }
  }
  return Float64Array.from(crossings).sort();
}

/** Signed distances from a land mask, in world units: positive on land. */
export function signedDistanceField(
  mask: Uint8Array,
  cols: number,
  rows: number,
  dx: number,
  dy: number,
  output: Float32Array,
): void {
  const toSea = distancesToKind(mask, 0, cols, rows, dx, dy);
  const toLand = distancesToKind(mask, 1, cols, rows, dx, dy);
  const half = 0.5 * Math.min(dx, dy);
  for (let index = 0; index < mask.length; index++) {
    output[index] =
      mask[index] === 1 ? Math.max(half, toSea[index] - half) : -Math.max(half, toLand[index] - half);
  }
}

function distancesToKind(
  mask: Uint8Array,
  kind: 0 | 1,
  cols: number,
  rows: number,
  dx: number,
  dy: number,
): Float32Array {
  const longest = Math.max(cols, rows);
  const line = new Float32Array(longest);
  const result = new Float32Array(longest);
  const indices = new Int32Array(longest);
  const boundaries = new Float32Array(longest + 1);
  const distances = new Float32Array(cols * rows);
  for (let i = 0; i < cols; i++) {
    for (let j = 0; j < rows; j++) line[j] = mask[j * cols + i] === kind ? 0 : FAR_SQ;
    distanceTransform1D(line, result, indices, boundaries, rows, dy * dy);
    for (let j = 0; j < rows; j++) distances[j * cols + i] = result[j];
  }
  for (let j = 0; j < rows; j++) {
    for (let i = 0; i < cols; i++) line[i] = distances[j * cols + i];
    distanceTransform1D(line, result, indices, boundaries, cols, dx * dx);
    for (let i = 0; i < cols; i++) distances[j * cols + i] = Math.sqrt(result[i]);
  }
  return distances;
}

/**
 * The squared distance transform of Felzenszwalb and Huttenlocher: `output[q]` is the least
 * `weight · (q − p)² + values[p]` over all p, found along the lower envelope of the parabolas.
 */
export function distanceTransform1D(
  values: Float32Array,
  output: Float32Array,
  indices: Int32Array,
  boundaries: Float32Array,
  count: number,
  weight: number,
): void {
  let last = 0;
  indices[0] = 0;
  boundaries[0] = -Infinity;
  boundaries[1] = Infinity;
  const meeting = (q: number, p: number) =>
    (values[q] + weight * (q * q) - (values[p] + weight * (p * p))) / (2 * weight * (q - p));
  for (let q = 1; q < count; q++) {
    let boundary = meeting(q, indices[last]);
    while (boundary <= boundaries[last]) {
      last--;
      boundary = meeting(q, indices[last]);
    }
    last++;
    indices[last] = q;
    boundaries[last] = boundary;
    boundaries[last + 1] = Infinity;
  }
  let parabola = 0;
  for (let q = 0; q < count; q++) {
    while (boundaries[parabola + 1] < q) parabola++;
    const p = indices[parabola];
    output[q] = weight * ((q - p) * (q - p)) + values[p];
  }
}

/** One pass of the kernel 1 2 1 / 2 4 2 / 1 2 1. Beyond the edge lies the edge's own cell. */
function blurred(field: Float32Array, cols: number, rows: number): Float32Array<ArrayBuffer> {
  const result = new Float32Array(field.length);
  for (let j = 0; j < rows; j++) {
    const above = Math.max(0, j - 1) * cols;
    const here = j * cols;
    const below = Math.min(rows - 1, j + 1) * cols;
    for (let i = 0; i < cols; i++) {
      const west = Math.max(0, i - 1);
      const east = Math.min(cols - 1, i + 1);
      result[here + i] =
        (field[above + west] +
          2 * field[above + i] +
          field[above + east] +
          2 * field[here + west] +
          4 * field[here + i] +
          2 * field[here + east] +
          field[below + west] +
          2 * field[below + i] +
          field[below + east]) /
        16;
    }
  }
  return result;
}
