import {
  BufferAttribute,
  BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  Euler,
  IcosahedronGeometry,
  Matrix4,
  Quaternion,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from "three";
import { chance } from "../light/noise";

export type Triple = readonly [x: number, y: number, z: number];

/** How a part looks and behaves. `sway` 0..1 bends in the wind, `glow` 0..1 shines when the light fades. */
export interface Finish {
  turn?: Triple;
  sway?: number;
  glow?: number;
  /** A window pane seen from inside a room: it has the colour of the sky. */
  sky?: boolean;
  /** How much neighbouring faces differ in lightness, 0..1. */
  grain?: number;
  smooth?: boolean;
  /** How much darker the foot is than the top, 0..1. */
  fade?: number;
  /** How far corners stray, as a share of the size: makes rocks and crowns out of balls. */
  rough?: number;
}

const SKY = -2;
/** How much a face has to look up, 0 to 1, and what covers it then. */
const SNOW_HOLDS = 0.42;
const SNOW = [0.84, 0.87, 0.92] as const;

/**
 * Collects coloured low-poly parts into one mesh. Parts stand on `at`: their middle is at x and z, their foot at y.
 * The fourth colour value carries what the paint shader needs: sway above 0, glow below.
 */
export class Sculpture {
  readonly #position: number[] = [];
  readonly #normal: number[] = [];
  readonly #colour: number[] = [];
  #seed = 7;
  readonly #lastFacing = new Vector3();
  #lastLight = 1;

  box(size: Triple, at: Triple, colour: number, finish?: Finish): this {
    return this.#add(UNIT_BOX, size, at, colour, finish);
  }

  /** A round or many-sided post; `top` is the upper radius as a share of the lower one. */
  rod(radius: number, height: number, at: Triple, colour: number, finish?: Finish, sides = 6, top = 1): this {
    const isOpen = isCoarse && radius < TRUNK_RADIUS_M;
    return this.#add(cylinder(fewer(sides, 5), top, isOpen), [radius, height, radius], at, colour, finish);
  }

  cone(radius: number, height: number, at: Triple, colour: number, finish?: Finish, sides = 6): this {
    return this.#add(cone(fewer(sides, 5)), [radius, height, radius], at, colour, finish);
  }

  /** A pebble-like ball, `size` being its three diameters. */
  ball(size: Triple, at: Triple, colour: number, finish?: Finish, detail = 1): this {
    return this.#add(ball(fewer(detail, 0)), size, at, colour, finish);
  }

  ring(radius: number, thickness: number, at: Triple, colour: number, finish?: Finish, sides = 16): this {
    return this.#add(ring(thickness / radius, sides), [radius, radius, radius], at, colour, finish);
  }

  /** A saddle roof over `size`, its ridge along x. */
  gable(size: Triple, at: Triple, colour: number, finish?: Finish): this {
    return this.#add(GABLE, size, at, colour, finish);
  }

  /** A roof that slopes on all four sides, flat over `top` of its width. */
  hip(size: Triple, at: Triple, colour: number, finish?: Finish, top = 0.25): this {
    return this.#add(hip(top), size, at, colour, finish);
  }

  /** Corners in the order of their outline, seen from the front. */
  sheet(corners: readonly Triple[], colour: number, finish: Finish = {}): this {
    this.#lastFacing.set(0, 0, 0);
    for (let corner = 1; corner + 1 < corners.length; corner++) {
      this.#face([corners[0]!, corners[corner]!, corners[corner + 1]!], colour, finish);
    }
    return this;
  }

  /** Another sculpture's parts, moved. */
  with(other: Sculpture, at: Triple = [0, 0, 0], turnY = 0, scale = 1): this {
    return this.#copy(other, new Matrix4().makeRotationY(turnY), at, scale);
  }

  /** The same parts rolled about the z axis, as the sails of a mill are. */
  rolled(turnZ: number): Sculpture {
    return new Sculpture().#copy(this, new Matrix4().makeRotationZ(turnZ), [0, 0, 0], 1);
  }

  /** Moves every corner; faces keep their light. */
  bent(move: (x: number, y: number, z: number) => Triple): this {
    for (let i = 0; i < this.#position.length; i += 3) {
      const [x, y, z] = move(this.#position[i]!, this.#position[i + 1]!, this.#position[i + 2]!);
      this.#position[i] = x;
      this.#position[i + 1] = y;
      this.#position[i + 2] = z;
    }
    return this;
  }

  #copy(other: Sculpture, turn: Matrix4, at: Triple, scale: number): this {
    const place = new Matrix4()
      .makeTranslation(...at)
      .multiply(turn)
      .scale(new Vector3(scale, scale, scale));
    const point = new Vector3();
    for (let i = 0; i < other.#position.length; i += 3) {
      point.fromArray(other.#position, i).applyMatrix4(place);
      this.#position.push(point.x, point.y, point.z);
      point.fromArray(other.#normal, i).applyMatrix4(turn);
      this.#normal.push(point.x, point.y, point.z);
    }
    for (const value of other.#colour) this.#colour.push(value);
    return this;
  }

  /** Darkens what lies near the ground, as if little light came there. */
  grounded(height = 0.8, depth = 0.28): this {
    for (let i = 0; i < this.#position.length / 3; i++) {
      const light = 1 - depth * Math.max(0, 1 - Math.max(0, this.#position[i * 3 + 1]!) / height);
      for (let part = 0; part < 3; part++) this.#colour[i * 4 + part]! *= light;
    }
    return this;
  }

  /** Lays snow on whatever looks up and doesn't glow. */
  snowed(): this {
    for (let face = 0; face < this.#position.length / 9; face++) {
      const up =
        (this.#normal[face * 9 + 1]! + this.#normal[face * 9 + 4]! + this.#normal[face * 9 + 7]!) / 3;
      if (up < SNOW_HOLDS || this.#colour[face * 12 + 3]! < 0) continue;
      for (let corner = 0; corner < 3; corner++) {
        SNOW.forEach((part, index) => {
          this.#colour[face * 12 + corner * 4 + index] = part * (0.88 + 0.12 * up);
        });
      }
    }
    return this;
  }

  /** Gives every face the light of level ground. */
  litFromAbove(): this {
    for (let i = 0; i < this.#normal.length; i += 3) {
      this.#normal[i] = this.#normal[i + 2] = 0;
      this.#normal[i + 1] = 1;
    }
    return this;
  }

  geometry(): BufferGeometry {
    const geometry = new BufferGeometry();
    geometry.setAttribute("position", new BufferAttribute(new Float32Array(this.#position), 3));
    geometry.setAttribute("normal", new BufferAttribute(new Float32Array(this.#normal), 3));
    geometry.setAttribute("color", new BufferAttribute(new Float32Array(this.#colour), 4));
    return geometry;
  }

  #add(form: Form, size: Triple, at: Triple, colour: number, finish: Finish = {}): this {
    this.#lastFacing.set(0, 0, 0);
    const [turnX, turnY, turnZ] = finish.turn ?? [0, 0, 0];
    const turn = new Quaternion().setFromEuler(new Euler(turnX, turnY, turnZ, "YXZ"));
    const corners: Triple[] = [];
    const normals: Triple[] = [];
    const lights: number[] = [];
    const { rough = 0, fade = 0 } = finish;
    const salt = rough ? Math.floor(this.#random() * 1000) : 0;
    for (let i = 0; i < form.position.length; i += 3) {
      const corner = new Vector3().fromArray(form.position, i);
      lights.push(1 - fade * (1 - corner.y));
      if (rough) stray(corner, rough, salt);
      corner.multiply(SIZE.set(...size)).applyQuaternion(turn);
      corners.push([corner.x + at[0], corner.y + at[1], corner.z + at[2]]);
      const normal = new Vector3(
        form.normal[i]! / (size[0] || 1),
        form.normal[i + 1]! / (size[1] || 1),
        form.normal[i + 2]! / (size[2] || 1),
      );
      normal.normalize().applyQuaternion(turn);
      normals.push([normal.x, normal.y, normal.z]);
    }
    for (let i = 0; i < corners.length; i += 3) {
      this.#face(
        corners.slice(i, i + 3),
        colour,
        finish,
        lights.slice(i, i + 3),
        finish.smooth ? normals.slice(i, i + 3) : undefined,
      );
    }
    return this;
  }

  #face(
    corners: readonly Triple[],
    colour: number,
    finish: Finish,
    lights?: readonly number[],
    normals?: readonly Triple[],
  ): void {
    const [a, b, c] = corners.map((corner) => new Vector3(...corner)) as [Vector3, Vector3, Vector3];
    const flat = b.clone().sub(a).cross(c.clone().sub(a)).normalize();
    const life = finish.sky ? SKY : finish.glow ? -finish.glow : (finish.sway ?? 0);
    // Triangles that lie in one plane are one face, and faces differ, not triangles.
    if (this.#lastFacing.dot(flat) < 0.9999) {
      this.#lastLight = 1 + (this.#random() - 0.5) * (finish.smooth ? 0 : (finish.grain ?? 0.1));
    }
    this.#lastFacing.copy(flat);
    const light = this.#lastLight;
    const { r, g, b: blue } = INK.set(colour);
    corners.forEach((corner, index) => {
      this.#position.push(...corner);
      this.#normal.push(...(normals?.[index] ?? [flat.x, flat.y, flat.z]));
      const own = light * (lights?.[index] ?? 1);
      this.#colour.push(r * own, g * own, blue * own, life);
    });
  }

  #random(): number {
    this.#seed = (this.#seed * 16807) % 2147483647;
    return this.#seed / 2147483647;
  }
}

let isCoarse = false;
/** From afar nobody sees the end of a post or a trunk; of anything thicker, such as a cliff, one sees the top. */
const TRUNK_RADIUS_M = 0.5;
const fewer = (count: number, most: number) => (isCoarse ? Math.min(count, most) : count);

/** Makes the same shape with far fewer faces, to be seen from afar. */
export function coarsely<Shape>(make: () => Shape): Shape {
  isCoarse = true;
  try {
    return make();
  } finally {
    isCoarse = false;
  }
}

interface Form {
  position: ArrayLike<number>;
  normal: ArrayLike<number>;
}

const INK = new Color();
const SIZE = new Vector3();

/** Corners that lie together stray together, so that no gap opens between faces. */
function stray(corner: Vector3, rough: number, salt: number): void {
  const [x, y, z] = [corner.x, corner.y, corner.z].map((value) => Math.round(value * 97)) as [
    number,
    number,
    number,
  ];
  corner.x += (chance(x + y * 31, z, salt) - 0.5) * rough;
  corner.y += (chance(x, z + y * 17, salt + 1) - 0.5) * rough * Math.min(1, corner.y * 4);
  corner.z += (chance(z, x + y * 13, salt + 2) - 0.5) * rough;
}
const forms = new Map<string, Form>();

/** Triangles without shared corners, so that each can have a colour and a normal of its own. */
function loose(key: string, make: () => BufferGeometry): Form {
  let form = forms.get(key);
  if (!form) {
    const made = make();
    const geometry = made.index ? made.toNonIndexed() : made;
    form = {
      position: geometry.getAttribute("position").array,
      normal: geometry.getAttribute("normal").array,
    };
    forms.set(key, form);
  }
  return form;
}

const cylinder = (sides: number, top: number, isOpen: boolean) =>
  loose(`rod ${sides} ${top} ${isOpen}`, () =>
    new CylinderGeometry(top, 1, 1, sides, 1, isOpen).translate(0, 0.5, 0),
  );
const cone = (sides: number) =>
  loose(`cone ${sides}`, () => new ConeGeometry(1, 1, sides, 1, true).translate(0, 0.5, 0));
const ball = (detail: number) =>
  loose(`ball ${detail}`, () =>
    (detail > 2 ? new SphereGeometry(0.5, 12, 9) : new IcosahedronGeometry(0.5, detail)).translate(0, 0.5, 0),
  );
const ring = (thickness: number, sides: number) =>
  loose(`ring ${thickness} ${sides}`, () => new TorusGeometry(1, thickness, 5, sides));
const hip = (top: number) => loose(`hip ${top}`, () => prism([-top / 2, -top / 2, top / 2, top / 2]));

/** A block from y 0 to 1 whose top lies within `x0 z0 x1 z1`. */
function prism([x0, z0, x1, z1]: [number, number, number, number]): BufferGeometry {
  const foot: Triple[] = [
    [-0.5, 0, 0.5],
    [0.5, 0, 0.5],
    [0.5, 0, -0.5],
    [-0.5, 0, -0.5],
  ];
  const head: Triple[] = [
    [x0, 1, z1],
    [x1, 1, z1],
    [x1, 1, z0],
    [x0, 1, z0],
  ];
  const corners: number[] = [];
  const quad = (a: Triple, b: Triple, c: Triple, d: Triple) =>
    corners.push(...a, ...b, ...c, ...a, ...c, ...d);
  for (let side = 0; side < 4; side++) {
    const next = (side + 1) % 4;
    quad(foot[side]!, foot[next]!, head[next]!, head[side]!);
  }
  quad(head[0]!, head[1]!, head[2]!, head[3]!);
  quad(foot[3]!, foot[2]!, foot[1]!, foot[0]!);
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(new Float32Array(corners), 3));
  geometry.computeVertexNormals();
  return geometry;
}

const UNIT_BOX = loose("box", () => prism([-0.5, -0.5, 0.5, 0.5]));
const GABLE = loose("gable", () => prism([-0.5, 0, 0.5, 0]));
