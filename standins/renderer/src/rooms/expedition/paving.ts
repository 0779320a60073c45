/*
 * Builds stone floors into a given Sculpture, cell by cell, with what grows on them. Terraces are
 * first gathered into one map of cells, so that kerbs, corner posts and plants appear just where a
 * cell has neither floor nor way beside it; a floor by itself gets only its foundation and slabs.
 * Variation comes from chance, fed with the coordinates of a cell and a different last number for
 * each purpose.
 */
import { darker, INK } from "../../buildings/parts";
import { chance } from "../../light/noise";
import type { CellArea } from "../../records";
import { CELL_M } from "../../scene";
import type { Sculpture, Triple } from "../../shapes/Sculpture";
import { BLOSSOMS, hangingVine, tuft } from "./plants";

/** Old stone floors over the sea: slabs with open joints, a kerb around them, and what grows there. */

export type Floor = CellArea & { colour: number };

const JOINT_M = 0.035;
const KERB_M = 0.5;
const MOSS = [0x7d9a56, 0x8faa62, 0x6f8c50] as const;
const { PI, sin, cos, floor } = Math;

/** Terraces that join where they meet. There is no kerb where a way leads on. */
export function pave(place: Sculpture, floors: readonly Floor[], ways: readonly CellArea[]): void {
  // Where floors overlap, a cell is laid once, in the colour of the later floor. Keys are compared
  // as text, so all floors and ways must lie on the same grid to the last digit.
  const cells = new Map(floors.flatMap((one) => cellsOf(one).map((cell) => [keyOf(cell), one.colour])));
  // Cells of a way are not paved here; they only keep the kerb away.
  const open = new Set(ways.flatMap((way) => cellsOf(way).map(keyOf)));
  for (const one of floors) layFoundation(place, one, one.colour);
  for (const [key, colour] of cells) {
    const [x = 0, z = 0] = key.split(" ").map(Number);
    const edges = SIDES.filter(([east, south]) => {
      const beside = keyOf([x + east * CELL_M, z + south * CELL_M]);
      return !cells.has(beside) && !open.has(beside);
    });
    laySlab(place, [x, z], edges.length > 0 ? darker(colour, 0.86) : colour);
    for (const edge of edges) layKerb(place, [x, z], edge);
    if (edges.length > 1) layCorner(place, [x, z], edges);
    // Only the first open side gets plants. SIDES begins with the south, so a cell open to the
    // south is overgrown there, and that is the side where vines may hang.
    if (edges[0]) overgrow(place, [x, z], edges[0]);
    else if (chance(x, z, 10) < 0.05) growMoss(place, x + CELL_M, z + CELL_M, 0.25 + chance(x, z, 9) * 0.3);
  }
}

/** A floor by itself, such as a bridge. */
export function layFloor(place: Sculpture, area: CellArea, colour: number, up = 0): void {
  layFoundation(place, area, colour, up);
  for (const cell of cellsOf(area)) laySlab(place, cell, colour, up);
}

/** The corner of a cell that has the lowest coordinates, in metres. */
type Cell = readonly [x: number, z: number];

const SIDES: readonly (readonly [east: number, south: number])[] = [
  [0, 1],
  [1, 0],
  [0, -1],
  [-1, 0],
];

const keyOf = ([x, z]: Cell) => `${x} ${z}`;

/**
 * Row by row: in an area 3 cells wide, index 4 is the second cell of the second row.
 */
function cellsOf({ x, z, width, height }: CellArea): Cell[] {
  return Array.from({ length: width * height }, (_, index) => [
    x + (index % width) * CELL_M,
    z + floor(index / width) * CELL_M,
  ]);
}

/** Down to the water, each course a little further out than the one above. */
function layFoundation(place: Sculpture, { x, z, width, height }: CellArea, colour: number, up = 0): void {
  const [wide, deep] = [width * CELL_M, height * CELL_M];
  // Each box stands on its underside and the next begins where it ends: with `up` 0 the undersides
  // lie at -0.82, -3.22 and -8.62. The gap of 0.12 gives the open joints their depth.
  let top = up - 0.12;
  for (const [high, out, shade] of [
    [0.7, 1.1, 0.76],
    [2.4, 0.8, 0.7],
    [5.4, 1.2, 0.6],
  ] as const) {
    const at: Triple = [x + wide / 2, top - high, z + deep / 2];
    place.box([wide + out, high, deep + out], at, darker(colour, shade), { grain: 0.1 });
    top -= high;
  }
}

/** Every other row is shifted by half a slab. */
function laySlab(place: Sculpture, [x, z]: Cell, colour: number, up = 0): void {
  // The corners run so that the face of the sheet points up.
  const lay = (left: number, right: number, stone: number) =>
    place.sheet(
      [
        [left, up, z + CELL_M - JOINT_M],
        [right, up, z + CELL_M - JOINT_M],
        [right, up, z + JOINT_M],
        [left, up, z + JOINT_M],
      ],
      toneOf(colour, stone, z),
      { grain: 0 },
    );
  // Needs z to be a whole number of cells; otherwise no row counts as even.
  if ((z / CELL_M) % 2 === 0) {
    lay(x + JOINT_M, x + CELL_M - JOINT_M, x);
    return;
  }
  // In the other rows the joint is in the middle and none is left at the cell's sides. The right
  // half takes the number of the next cell, whose left half uses the same one, so both are toned
  // as one slab across the border.
  const middle = x + CELL_M / 2;
  lay(x, middle - JOINT_M, x);
  lay(middle + JOINT_M, x + CELL_M, x + CELL_M);
}

/** Here and there a stone is green with age. */
function toneOf(colour: number, x: number, z: number): number {
  const tone = darker(colour, 0.9 + 0.12 * chance(x, z, 3));
  // Keeps the green part and takes red and blue from a darker tone.
  return chance(x, z, 4) < 0.1 ? (tone & 0x00ff00) | (darker(tone, 0.95) & 0xff00ff) : tone;
}

function layKerb(place: Sculpture, [x, z]: Cell, [east, south]: readonly [number, number]): void {
  // Half a cell and half a kerb, so that the kerb's inner face meets the edge of the slabs.
  const out = (CELL_M + KERB_M) / 2;
  const high = 0.46 + 0.08 * chance(x, z, 8);
  const size: Triple = [east ? KERB_M : CELL_M - 0.04, high, south ? KERB_M : CELL_M - 0.04];
  const at: Triple = [x + CELL_M / 2 + east * out, -0.14, z + CELL_M / 2 + south * out];
  place.box(size, at, INK.stone, { grain: 0.16 });
}

function layCorner(place: Sculpture, [x, z]: Cell, edges: readonly (readonly [number, number])[]): void {
  // Opposite sides cancel out. A post stands only where exactly two neighbouring sides are open:
  // south and east give [1, 1], but south, east and north give [1, 0] and no post.
  const [east, south] = edges.reduce(([a, b], [c, d]) => [a + c, b + d], [0, 0]);
  if (!east || !south) return;
  const out = (CELL_M + KERB_M) / 2;
  const at: Triple = [x + CELL_M / 2 + east * out, -0.14, z + CELL_M / 2 + south * out];
  place
    .box([0.74, 0.8, 0.74], at, INK.stone, { grain: 0.12 })
    .box([0.9, 0.14, 0.9], [at[0], 0.66, at[2]], INK.darkStone, { grain: 0.1 });
}

/** Moss creeps in from the edge; towards the eye, which looks north, vines hang down to the water. */
function overgrow(place: Sculpture, [x, z]: Cell, [east, south]: readonly [number, number]): void {
  // One number decides everything here: 0.44 gives moss 0.94 wide and a tuft with blossoms, 0.35
  // moss and a tuft without, and 0.7 on a south side a vine of length 2.
  const luck = chance(x, z, 11);
  const at = (out: number, up: number): Triple => [
    x + CELL_M / 2 + east * out + south * (luck - 0.5),
    up,
    z + CELL_M / 2 + south * out + east * (luck - 0.5),
  ];
  if (luck < 0.5) {
    const [left, , top] = at(0.5, 0);
    growMoss(place, left, top, 0.5 + luck);
  }
  if (luck > 0.3 && luck < 0.6) {
    const bloom = luck > 0.42 ? BLOSSOMS[floor(luck * 40) % BLOSSOMS.length]! : null;
    place.with(tuft(0x8fb85a, bloom), at(0.75, 0), luck * 9, 1.3);
  }
  if (south > 0 && luck > 0.62) {
    const vine = hangingVine(1.5 + 5 * (luck - 0.6), BLOSSOMS[floor(luck * 50) % BLOSSOMS.length]!);
    place.with(vine, at(CELL_M / 2 + KERB_M + 0.1, 0.3));
  }
}

function growMoss(place: Sculpture, x: number, z: number, wide: number): void {
  const rim = Array.from({ length: 7 }, (_, corner): Triple => {
    const angle = (corner / 7) * PI * 2;
    const out = wide * (0.7 + 0.5 * chance(x + corner, z, 12));
    // A little above the slabs, which lie at 0, so that the two don't flicker through each other.
    return [x + sin(angle) * out, 0.03, z + cos(angle) * out];
  });
  place.sheet(rim, MOSS[floor(wide * 10) % 3]!, { grain: 0.08 });
}
