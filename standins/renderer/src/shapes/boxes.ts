import type { BufferGeometry } from "three";

export type Bounds = readonly [
  minX: number,
  minY: number,
  minZ: number,
  maxX: number,
  maxY: number,
  maxZ: number,
];

/** A box and the part of the shape that it belongs to. */
export interface PartBox {
  part: number;
  bounds: Bounds;
}

/** To which part of a shape a point belongs; 0 is the shape itself. */
export type PartAt = (x: number, y: number, z: number) => number;

const WHOLE: PartAt = () => 0;

/**
 * Boxes that together cover all that a mesh shows, and the rooms that it closes off. None reaches more than a cell
 * beyond what is drawn.
 */
export function boxesOf(mesh: BufferGeometry, cellM: number, turn = 0, partAt = WHOLE): PartBox[] {
  const cells = new Cells(mesh, cellM, turn);
  cells.fillRooms();
  return cells.cover(partAt);
}

/** At each side a box is drawn in by no more than this share of its size. */
const MOST_DRAWN_IN = 0.3;

const EMPTY = 0;
const ROOM = 1;
const DRAWN = 2;
const COVERED = 3;

/** The space around a mesh, cut into cells. One row of empty ones lies around it. */
class Cells {
  readonly #cellM: number;
  readonly #from: [number, number, number];
  readonly #size: [number, number, number];
  readonly #kind: Uint8Array;
  /** What is drawn in each cell reaches so far: six numbers a cell. */
  readonly #reach: Float32Array;

  constructor(mesh: BufferGeometry, cellM: number, turn: number) {
    this.#cellM = cellM;
    const corners = turned(mesh, turn);
    const [low, high] = spanOf(corners);
    this.#from = low.map((value) => value - cellM) as [number, number, number];
    this.#size = high.map((value, axis) => Math.floor((value - this.#from[axis]!) / cellM) + 2) as [
      number,
      number,
      number,
    ];
    const count = this.#size[0] * this.#size[1] * this.#size[2];
    this.#kind = new Uint8Array(count);
    this.#reach = new Float32Array(count * 6);
    const index = mesh.index?.array;
    const total = index?.length ?? corners.length / 3;
    for (let at = 0; at < total; at += 3) {
      const [a, b, c] = index ? [index[at]!, index[at + 1]!, index[at + 2]!] : [at, at + 1, at + 2];
      this.#draw(corners, a * 3, b * 3, c * 3);
    }
  }

  /** Marks the cells of a triangle, by points that lie half a cell apart. */
  #draw(at: Float32Array, a: number, b: number, c: number): void {
    const [ux, uy, uz] = [at[b]! - at[a]!, at[b + 1]! - at[a + 1]!, at[b + 2]! - at[a + 2]!];
    const [vx, vy, vz] = [at[c]! - at[a]!, at[c + 1]! - at[a + 1]!, at[c + 2]! - at[a + 2]!];
    const longest = Math.max(
      Math.hypot(ux, uy, uz),
      Math.hypot(vx, vy, vz),
      Math.hypot(ux - vx, uy - vy, uz - vz),
    );
    const steps = Math.max(1, Math.ceil((2 * longest) / this.#cellM));
    for (let i = 0; i <= steps; i++) {
      for (let j = 0; j <= steps - i; j++) {
        const [u, v] = [i / steps, j / steps];
        this.#mark(at[a]! + ux * u + vx * v, at[a + 1]! + uy * u + vy * v, at[a + 2]! + uz * u + vz * v);
      }
    }
  }

  #mark(x: number, y: number, z: number): void {
    const cell = this.#cellAt(this.#column(x, 0), this.#column(y, 1), this.#column(z, 2));
    const reach = this.#reach;
    const at = cell * 6;
    if (this.#kind[cell] === EMPTY) {
      this.#kind[cell] = DRAWN;
      reach[at] = reach[at + 3] = x;
      reach[at + 1] = reach[at + 4] = y;
      reach[at + 2] = reach[at + 5] = z;
      return;
    }
    if (x < reach[at]!) reach[at] = x;
    if (y < reach[at + 1]!) reach[at + 1] = y;
    if (z < reach[at + 2]!) reach[at + 2] = z;
    if (x > reach[at + 3]!) reach[at + 3] = x;
    if (y > reach[at + 4]!) reach[at + 4] = y;
    if (z > reach[at + 5]!) reach[at + 5] = z;
  }

  #column(value: number, axis: 0 | 1 | 2): number {
    return Math.floor((value - this.#from[axis]) / this.#cellM);
  }

  #cellAt(x: number, y: number, z: number): number {
    return (y * this.#size[2] + z) * this.#size[0] + x;
  }

  /** Whatever cannot be reached from outside is inside. */
  fillRooms(): void {
    const [wide, high, deep] = this.#size;
    const kind = this.#kind;
    const outside = new Uint8Array(kind.length);
    const open = [0];
    outside[0] = 1;
    const visit = (cell: number) => {
      if (outside[cell] || kind[cell] !== EMPTY) return;
      outside[cell] = 1;
      open.push(cell);
    };
    for (let cell = open.pop(); cell !== undefined; cell = open.pop()) {
      const x = cell % wide;
      const z = Math.floor(cell / wide) % deep;
      const y = Math.floor(cell / (wide * deep));
      if (x > 0) visit(cell - 1);
      if (x < wide - 1) visit(cell + 1);
      if (z > 0) visit(cell - wide);
      if (z < deep - 1) visit(cell + wide);
      if (y > 0) visit(cell - wide * deep);
      if (y < high - 1) visit(cell + wide * deep);
    }
    for (let cell = 0; cell < kind.length; cell++)
      if (kind[cell] === EMPTY && !outside[cell]) kind[cell] = ROOM;
  }

  /** Boxes as large as they can be, until all that is drawn lies in one. They may overlap. */
  cover(partAt: PartAt): PartBox[] {
    const [wide, high, deep] = this.#size;
    const parts = this.#partsBy(partAt);
    const boxes: PartBox[] = [];
    for (let y = 0; y < high; y++)
      for (let z = 0; z < deep; z++)
        for (let x = 0; x < wide; x++) {
          const cell = this.#cellAt(x, y, z);
          if (this.#kind[cell] !== DRAWN) continue;
          const part = parts[cell]!;
          const box = this.#grown([x, y, z, x, y, z], part, parts);
          boxes.push({ part, bounds: this.#take(box) });
        }
    return boxes;
  }

  #partsBy(partAt: PartAt): number[] {
    const [wide, high, deep] = this.#size;
    const parts: number[] = [];
    const middle = (place: number, axis: 0 | 1 | 2) => this.#from[axis] + (place + 0.5) * this.#cellM;
    for (let y = 0; y < high; y++)
      for (let z = 0; z < deep; z++)
        for (let x = 0; x < wide; x++) parts.push(partAt(middle(x, 0), middle(y, 1), middle(z, 2)));
    return parts;
  }

  /** By whole layers, in turn to each side, as long as no cell of them is empty or belongs to another part. */
  #grown(box: number[], part: number, parts: readonly number[]): number[] {
    const sides = new Set([0, 1, 2, 3, 4, 5]);
    while (sides.size > 0) {
      for (const side of sides) {
        const axis = side % 3;
        const layer = side < 3 ? box[side]! - 1 : box[side]! + 1;
        const slab = box.slice();
        slab[axis] = slab[axis + 3] = layer;
        if (layer >= 0 && layer < this.#size[axis]! && this.#isSolid(slab, part, parts)) box[side] = layer;
        else sides.delete(side);
      }
    }
    return box;
  }

  #isSolid(box: readonly number[], part: number, parts: readonly number[]): boolean {
    return this.#cellsOf(box).every((cell) => this.#kind[cell] !== EMPTY && parts[cell] === part);
  }

  #cellsOf([minX, minY, minZ, maxX, maxY, maxZ]: readonly number[]): number[] {
    const cells: number[] = [];
    for (let y = minY!; y <= maxY!; y++)
      for (let z = minZ!; z <= maxZ!; z++)
        for (let x = minX!; x <= maxX!; x++) cells.push(this.#cellAt(x, y, z));
    return cells;
  }

  /**
   * Boxes side by side meet at the border of their cells: nobody looks through between them. Elsewhere a side lies as far
   * out as what is drawn there does on average. That is where a wall stands, and of a slope as much sticks out of the box
   * as the box out of the slope.
   */
  #setSide(bounds: [number, number, number, number, number, number], box: readonly number[], side: number) {
    const axis = (side % 3) as 0 | 1 | 2;
    const isLow = side < 3;
    const layer = (place: number) => {
      const slab = box.slice();
      slab[axis] = slab[axis + 3] = place;
      return this.#cellsOf(slab);
    };
    const beyond = layer(box[side]! + (isLow ? -1 : 1));
    const bare = layer(box[side]!).filter((_, index) => this.#kind[beyond[index]!] === EMPTY);
    if (bare.length === 0) {
      bounds[side] = this.#from[axis] + (box[side]! + (isLow ? 0 : 1)) * this.#cellM;
      return;
    }
    const average = bare.reduce((sum, cell) => sum + this.#reach[cell * 6 + side]!, 0) / bare.length;
    const most = MOST_DRAWN_IN * (bounds[axis + 3]! - bounds[axis]!);
    const by = Math.min(Math.abs(average - bounds[side]!), most);
    bounds[side]! += isLow ? by : -by;
  }

  /** Covers the cells, and answers how far reaches what is drawn in them. */
  #take(box: readonly number[]): Bounds {
    const bounds: [number, number, number, number, number, number] = [
      Number.POSITIVE_INFINITY,
      Number.POSITIVE_INFINITY,
      Number.POSITIVE_INFINITY,
      Number.NEGATIVE_INFINITY,
      Number.NEGATIVE_INFINITY,
      Number.NEGATIVE_INFINITY,
    ];
    for (const cell of this.#cellsOf(box)) {
      if (this.#kind[cell] === ROOM) continue;
      this.#kind[cell] = COVERED;
      for (let axis = 0; axis < 3; axis++) {
        bounds[axis] = Math.min(bounds[axis]!, this.#reach[cell * 6 + axis]!);
        bounds[axis + 3] = Math.max(bounds[axis + 3]!, this.#reach[cell * 6 + axis + 3]!);
      }
    }
    for (let side = 0; side < 6; side++) this.#setSide(bounds, box, side);
    return bounds;
  }
}

function turned(mesh: BufferGeometry, turn: number): Float32Array {
  const from = mesh.getAttribute("position").array;
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  const corners = new Float32Array(from.length);
  for (let at = 0; at < from.length; at += 3) {
    corners[at] = from[at]! * cos + from[at + 2]! * sin;
    corners[at + 1] = from[at + 1]!;
    corners[at + 2] = from[at + 2]! * cos - from[at]! * sin;
  }
  return corners;
}

function spanOf(corners: Float32Array): [low: number[], high: number[]] {
  const low = [0, 1, 2].map(() => Number.POSITIVE_INFINITY);
  const high = [0, 1, 2].map(() => Number.NEGATIVE_INFINITY);
  for (let at = 0; at < corners.length; at++) {
    low[at % 3] = Math.min(low[at % 3]!, corners[at]!);
    high[at % 3] = Math.max(high[at % 3]!, corners[at]!);
  }
  return [low, high];
}
