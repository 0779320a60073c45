/*
 * Turns coastlines into a mask of land, and the mask into signed distances from the coast. For
 * each row of pixels a ring's crossings are sorted and paired, and the pixels between a pair are
 * flipped, so nested rings alternate between land and water. The distances come from two sweeps
 * over the mask in opposite directions. The crossings live in one shared buffer, which has to be
 * read before the next row is searched.
 */
import { COASTLINE_RINGS, type CoastlineRing } from "@brindova/content/world-geography/coastlines";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";

/** More crossings of one row than this are left out. */
const MOST_CROSSINGS = 512;
const crossings = new Float64Array(MOST_CROSSINGS);

/** 1 for each pixel on land. A coast inside another coast is the shore of a lake. */
export function buildLandMask(
  centerX: number,
  centerY: number,
  pixelSize: number,
  width: number,
  height: number,
  rings: readonly CoastlineRing[] = COASTLINE_RINGS,
): Uint8Array {
  const mask = new Uint8Array(width * height);
  const left = centerX - (width / 2) * pixelSize;
  const right = centerX + (width / 2) * pixelSize;
  const frame: MaskFrame = {
    mask,
    left,
    right,
    top: centerY - (height / 2) * pixelSize,
    pixelSize,
    width,
    height,
  };
  // The world joins up from east to west. Where the view overhangs a side, each ring is tried a
  // second time, one world width over.
  const offsets = [0];
  if (left < 0) offsets.push(-WORLD_DIMENSIONS.width);
  if (right > WORLD_DIMENSIONS.width) offsets.push(WORLD_DIMENSIONS.width);
  for (const ring of rings) for (const offset of offsets) toggleRing(frame, ring, offset);
  return mask;
}

interface MaskFrame {
  mask: Uint8Array;
  left: number;
  right: number;
  top: number;
  pixelSize: number;
  width: number;
  height: number;
}

function toggleRing(frame: MaskFrame, ring: CoastlineRing, offset: number): void {
  const { mask, left, right, top, pixelSize, width, height } = frame;
  const bottom = top + height * pixelSize;
  // Fewer than 3 corners enclose nothing, and a ring outside the view need not be scanned row by
  // row.
  if (ring.len < 3 || ring.minY > bottom || ring.maxY < top) return;
  if (ring.minX + offset > right || ring.maxX + offset < left) return;
  const firstRow = Math.max(0, Math.floor((ring.minY - top) / pixelSize));
  const lastRow = Math.min(height - 1, Math.ceil((ring.maxY - top) / pixelSize));
  for (let row = firstRow; row <= lastRow; row++) {
    const count = findCrossings(ring, offset, top + (row + 0.5) * pixelSize);
    for (let pair = 0; pair + 1 < count; pair += 2) {
      // A pixel counts if its middle lies between the crossings: with left 0 and a pixel size of
      // 1, crossings at 1 and 9 give columns 1 to 8. Crossings outside the view are clamped to its
      // edge columns.
      const from = Math.max(0, Math.ceil((crossings[pair] - left) / pixelSize - 0.5));
      const to = Math.min(width - 1, Math.floor((crossings[pair + 1] - left) / pixelSize - 0.5));
      // Flipping instead of setting makes a ring inside another one cut out a lake, in whichever
      // order the rings come.
      for (let at = row * width + from; at <= row * width + to; at++) mask[at] ^= 1;
    }
  }
}

/** Fills `crossings` from west to east, and tells how many there are. */
function findCrossings({ xs, ys, len }: CoastlineRing, offset: number, y: number): number {
  let count = 0;
  for (let index = 0, before = len - 1; index < len && count < MOST_CROSSINGS; before = index++) {
    const [startY, endY] = [ys[before], ys[index]];
    // An edge counts only if exactly one end lies beyond y. A corner exactly on the row therefore
    // keeps the number of crossings even, and level edges, which would divide by zero, are
    // skipped.
    if (startY > y === endY > y) continue;
    const x = xs[before] + ((y - startY) / (endY - startY)) * (xs[index] - xs[before]) + offset;
    // Sorts while inserting, since edges come in ring order but pairs must run from west to east.
    let place = count++;
    for (; place > 0 && crossings[place - 1] > x; place--) crossings[place] = crossings[place - 1];
    crossings[place] = x;
  }
  return count;
}

/** How far each pixel lies from the coast, in pixels: above 0 on land. Not told further than to the cap. */
export function chamferDistance(mask: Uint8Array, width: number, height: number, cap = 48): Float32Array {
  const toWater = new Float32Array(mask.length);
  const toLand = new Float32Array(mask.length);
  for (let at = 0; at < mask.length; at++) {
    toWater[at] = mask[at] ? cap : 0;
    toLand[at] = mask[at] ? 0 : cap;
  }
  // The first sweep brings distances from the west and north, the second from the east and south.
  // The visiting order matters, because spread relies on neighbours that are already updated.
  for (const field of [toWater, toLand]) {
    for (let row = 0; row < height; row++) {
      for (let column = 0; column < width; column++) spread(field, width, height, column, row, -1);
    }
    for (let row = height - 1; row >= 0; row--) {
      for (let column = width - 1; column >= 0; column--) spread(field, width, height, column, row, 1);
    }
  }
  // The coast runs between pixel middles, half a step from either: land beside water gets 1 - 0.5
  // = 0.5, the water beside it -0.5. No pixel gets exactly 0 unless the cap is 0.5.
  for (let at = 0; at < mask.length; at++) toWater[at] = mask[at] ? toWater[at] - 0.5 : 0.5 - toLand[at];
  return toWater;
}

/** Takes the shortest way from the neighbours that were visited before. */
function spread(
  field: Float32Array,
  width: number,
  height: number,
  column: number,
  row: number,
  side: -1 | 1,
): void {
  const at = row * width + column;
  let nearest = field[at];
  if (nearest === 0) return;
  const hasBeside = side < 0 ? column > 0 : column < width - 1;
  if (hasBeside) nearest = Math.min(nearest, field[at + side] + 1);
  if (side < 0 ? row > 0 : row < height - 1) {
    const across = at + side * width;
    nearest = Math.min(nearest, field[across] + 1);
    // A diagonal step is about the square root of 2 long.
    if (column > 0) nearest = Math.min(nearest, field[across - 1] + 1.414);
    if (column < width - 1) nearest = Math.min(nearest, field[across + 1] + 1.414);
  }
  field[at] = nearest;
}
