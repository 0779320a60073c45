import { BONE_NAMES, type BoneName } from "./skeleton";

export type Point = readonly [x: number, y: number, z: number];
/** Which bones carry a point, and with what share. */
export type Hold = readonly (readonly [BoneName, number])[];

export interface Ring {
  at: Point;
  /** Half the width across and from front to back. */
  across: number;
  deep: number;
  hold: Hold | ((x: number) => Hold);
  colour?: number;
}

let isSparing = false;

/** Makes the same flesh with far fewer points, for figures that are seen from afar. */
export function sparingly<Made>(make: () => Made): Made {
  isSparing = true;
  try {
    return make();
  } finally {
    isSparing = false;
  }
}

/** One mesh of a figure: soft tubes, pebbles and boards, each point held by up to four bones. */
export class Flesh {
  readonly position: number[] = [];
  readonly normal: number[] = [];
  readonly colour: number[] = [];
  readonly joints: number[] = [];
  readonly weights: number[] = [];
  readonly index: number[] = [];

  get isEmpty(): boolean {
    return this.index.length === 0;
  }

  /** Gives all of it one colour. */
  paintAll(colour: number): this {
    const ink = shares(colour);
    for (let at = 0; at < this.colour.length; at++) this.colour[at] = ink[at % 3]!;
    return this;
  }

  /** Puts one colour in place of another. */
  dye(from: number, to: number): this {
    const [old, fresh] = [shares(from), shares(to)];
    for (let at = 0; at < this.colour.length; at += 3) {
      if (old.every((part, index) => this.colour[at + index] === part)) this.colour.splice(at, 3, ...fresh);
    }
    return this;
  }

  /** A skin around rings that lie above each other, from the lowest up or from the highest down. */
  tube(rings: readonly Ring[], colour: number, wantedSides = 10, closed = true): this {
    const sides = isSparing ? Math.max(5, Math.ceil(wantedSides * 0.5)) : wantedSides;
    const grid = rings.map((ring) =>
      Array.from({ length: sides }, (_, side): Point => {
        const angle = (side / sides) * Math.PI * 2;
        return [
          ring.at[0] + Math.sin(angle) * ring.across,
          ring.at[1],
          ring.at[2] + Math.cos(angle) * ring.deep,
        ];
      }),
    );
    this.skin(grid, (row) => rings[row]!, colour, closed);
    return this;
  }

  /** A skin over a grid of points whose rows close into rings. */
  skin(
    grid: readonly (readonly Point[])[],
    ringOf: (row: number) => Pick<Ring, "hold" | "colour">,
    colour: number,
    closed = false,
    around = true,
  ): this {
    const first = this.position.length / 3;
    const sides = grid[0]!.length;
    const rising = grid.at(-1)![0]![1] >= grid[0]![0]![1];
    grid.forEach((points, row) => {
      const { hold, colour: own } = ringOf(row);
      for (const point of points)
        this.#point(point, typeof hold === "function" ? hold(point[0]) : hold, own ?? colour);
    });
    const at = (row: number, side: number) => first + row * sides + (side % sides);
    const face = (a: number, b: number, c: number) => this.index.push(...(rising ? [a, b, c] : [a, c, b]));
    for (let row = 0; row + 1 < grid.length; row++) {
      for (let side = 0; side < (around ? sides : sides - 1); side++) {
        face(at(row, side), at(row, side + 1), at(row + 1, side + 1));
        face(at(row, side), at(row + 1, side + 1), at(row + 1, side));
      }
    }
    if (closed) {
      const last = grid.length - 1;
      for (let side = 1; side + 1 < sides; side++) {
        face(at(0, 0), at(0, side + 1), at(0, side));
        face(at(last, 0), at(last, side), at(last, side + 1));
      }
    }
    this.#soften(first);
    return this;
  }

  /** An egg-shaped piece; `size` holds its half diameters. */
  ball(at: Point, size: Point, bone: BoneName, colour: number, sides = 8, wantedRows = 5): this {
    const rows = isSparing ? Math.min(3, wantedRows) : wantedRows;
    const rings: Ring[] = Array.from({ length: rows + 1 }, (_, row) => {
      const angle = (row / rows) * Math.PI;
      const wide = Math.max(0.02, Math.sin(angle));
      return {
        at: [at[0], at[1] - Math.cos(angle) * size[1], at[2]],
        across: size[0] * wide,
        deep: size[2] * wide,
        hold: [[bone, 1]],
      };
    });
    return this.tube(rings, colour, sides);
  }

  /** A flat-faced block, `size` being its full lengths, turned about z and then about y. */
  board(at: Point, size: Point, bone: BoneName, colour: number, turnZ = 0, turnY = 0, taper = 1): this {
    const corner = (x: number, y: number, z: number): Point => {
      const narrow = y > 0 ? taper : 1;
      const px = (x * size[0] * narrow) / 2;
      const py = (y * size[1]) / 2;
      const pz = (z * size[2] * narrow) / 2;
      const tx = px * Math.cos(turnZ) - py * Math.sin(turnZ);
      const ty = px * Math.sin(turnZ) + py * Math.cos(turnZ);
      return [
        at[0] + tx * Math.cos(turnY) + pz * Math.sin(turnY),
        at[1] + ty,
        at[2] - tx * Math.sin(turnY) + pz * Math.cos(turnY),
      ];
    };
    const sides: Point[][] = [
      [
        [-1, -1, 1],
        [1, -1, 1],
        [1, 1, 1],
        [-1, 1, 1],
      ],
      [
        [1, -1, -1],
        [-1, -1, -1],
        [-1, 1, -1],
        [1, 1, -1],
      ],
      [
        [1, -1, 1],
        [1, -1, -1],
        [1, 1, -1],
        [1, 1, 1],
      ],
      [
        [-1, -1, -1],
        [-1, -1, 1],
        [-1, 1, 1],
        [-1, 1, -1],
      ],
      [
        [-1, 1, 1],
        [1, 1, 1],
        [1, 1, -1],
        [-1, 1, -1],
      ],
      [
        [-1, -1, -1],
        [1, -1, -1],
        [1, -1, 1],
        [-1, -1, 1],
      ],
    ];
    for (const side of sides) {
      const first = this.position.length / 3;
      for (const [x, y, z] of side) this.#point(corner(x, y, z), [[bone, 1]], colour);
      this.index.push(first, first + 1, first + 2, first, first + 2, first + 3);
      this.#soften(first);
    }
    return this;
  }

  /** The same piece on both sides of the body. */
  both(build: (side: 1 | -1, end: "L" | "R") => void): this {
    build(1, "L");
    build(-1, "R");
    return this;
  }

  #point(point: Point, hold: Hold, colour: number): void {
    this.position.push(...point);
    this.normal.push(0, 0, 0);
    this.colour.push(...shares(colour));
    const total = hold.reduce((sum, [, share]) => sum + share, 0);
    for (let place = 0; place < 4; place++) {
      const held = hold[place];
      this.joints.push(held ? BONE_NAMES.indexOf(held[0]) : 0);
      this.weights.push(held ? held[1] / total : 0);
    }
  }

  /** Works out the normals of all points from `first` on. */
  #soften(first: number): void {
    const { position, normal, index } = this;
    for (let at = 0; at < index.length; at += 3) {
      const [a, b, c] = [index[at]! * 3, index[at + 1]! * 3, index[at + 2]! * 3] as const;
      if (a < first * 3) continue;
      const ab = [0, 1, 2].map((axis) => position[b + axis]! - position[a + axis]!) as [
        number,
        number,
        number,
      ];
      const ac = [0, 1, 2].map((axis) => position[c + axis]! - position[a + axis]!) as [
        number,
        number,
        number,
      ];
      const face = [
        ab[1] * ac[2] - ab[2] * ac[1],
        ab[2] * ac[0] - ab[0] * ac[2],
        ab[0] * ac[1] - ab[1] * ac[0],
      ];
      for (const corner of [a, b, c])
        for (let axis = 0; axis < 3; axis++) normal[corner + axis]! += face[axis]!;
    }
    for (let at = first * 3; at < normal.length; at += 3) {
      const length = Math.hypot(normal[at]!, normal[at + 1]!, normal[at + 2]!) || 1;
      for (let axis = 0; axis < 3; axis++) normal[at + axis]! /= length;
    }
  }
}

/** Red, green and blue from 0 to 1. */
function shares(colour: number): [number, number, number] {
  return [(colour >> 16) / 255, ((colour >> 8) & 255) / 255, (colour & 255) / 255];
}
