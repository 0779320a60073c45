import { BufferAttribute, BufferGeometry } from "three";
import type { WaterFeatureSet } from "../records";
import type { GroundWindow } from "./GroundWindow";

const LAKE_RINGS = 4;
const LAKE_SIDES = 28;
/** Strips side by side in running water, and metres from one row of corners to the next. */
const STRANDS = 6;
const RIVER_STEP_M = 5;
const FALL_STEP_M = 2;
/** How much of a lip's radius the water takes. */
const LIP_SHARE = 0.85;
/** How fast it leaps from the brink. */
const LEAP_MPS = 3.2;
/** Over the last metres before the coast a river sinks to the level of the sea. */
const MOUTH_M = 16;
/** Water is laid a little lower than it is measured, so that its rim lies under the bank, and each one a hair lower. */
const BELOW_M = 0.05;
const HAIR_M = 0.02;
/** Where the sea takes over, a river passes under it. */
const UNDER_SEA_M = 0.6;

/** What the water shader takes for a distance from the coast: far out it is calm, far inland it falls. */
const CALM = 50;
const FALLING = -1000;

/** Collects all standing and running water of a window into one mesh. */
export class WaterSheet {
  readonly #ground: GroundWindow;
  readonly #position: number[] = [];
  readonly #depth: number[] = [];
  readonly #shore: number[] = [];
  readonly #index: number[] = [];
  #belowM = BELOW_M;

  constructor(ground: GroundWindow) {
    this.#ground = ground;
  }

  get isEmpty(): boolean {
    return this.#index.length === 0;
  }

  round(x: number, z: number, surface: number, radius: number): void {
    if (!this.#isNear(x, z, radius)) return;
    this.#belowM += HAIR_M;
    const middle = this.#point(x, surface - this.#belowM, z);
    const first = middle + 1;
    for (let ring = 1; ring <= LAKE_RINGS; ring++) {
      for (let side = 0; side < LAKE_SIDES; side++) {
        const angle = (side / LAKE_SIDES) * Math.PI * 2;
        const out = (radius * 1.06 * ring) / LAKE_RINGS;
        this.#point(x + Math.sin(angle) * out, surface - this.#belowM, z + Math.cos(angle) * out);
      }
    }
    const at = (ring: number, side: number) => first + ring * LAKE_SIDES + (side % LAKE_SIDES);
    for (let side = 0; side < LAKE_SIDES; side++) {
      this.#index.push(middle, at(0, side), at(0, side + 1));
      for (let ring = 0; ring + 1 < LAKE_RINGS; ring++) {
        this.#index.push(at(ring, side), at(ring + 1, side), at(ring + 1, side + 1));
        this.#index.push(at(ring, side), at(ring + 1, side + 1), at(ring, side + 1));
      }
    }
  }

  /** A river lies in its bed like a cloth: its banks decide where it ends, and the sea where it is the sea. */
  ribbon(points: readonly RiverPoint[]): void {
    this.#belowM += HAIR_M;
    let last = -1;
    for (const { x, z, surfaceM, halfWidthM, sideX, sideZ } of riverRows(points)) {
      if (!this.#isNear(x, z, halfWidthM)) {
        last = -1;
        continue;
      }
      last = this.#row(last, (side) => {
        const out = side * halfWidthM;
        this.#riverPoint(x + sideX * out, surfaceM, z + sideZ * out);
      });
    }
  }

  /** Lays corners across the flow, from -1 on one side to 1 on the other, and joins them to the row before. */
  #row(last: number, lay: (side: number) => void): number {
    const row = this.#depth.length;
    for (let strand = 0; strand <= STRANDS; strand++) {
      lay((strand / STRANDS) * 2 - 1);
      if (last < 0 || strand === 0) continue;
      const [a, b] = [last + strand - 1, row + strand - 1];
      this.#index.push(a, b, b + 1, a, b + 1, a + 1);
    }
    return row;
  }

  /** Near its mouth a river comes down to the sea, and beyond the coast it is gone. */
  #riverPoint(x: number, surfaceM: number, z: number): void {
    const coastM = this.#ground.coastM[this.#ground.cellAt(x, z)]!;
    if (coastM <= 0) this.#point(x, -UNDER_SEA_M, z, CALM, -1);
    else this.#point(x, surfaceM * Math.min(1, coastM / MOUTH_M) - this.#belowM, z);
  }

  /** Water leaves its lake level over the lip, falls from the brink, and runs down whatever rock it meets. */
  fall({ lipX, lipZ, lipRadiusM, ...fall }: WaterFeatureSet["waterfalls"][number]): void {
    const { lipSurfaceM, poolX, poolZ, poolSurfaceM, poolRadiusM } = fall;
    if (!this.#isNear(lipX, lipZ, lipRadiusM)) return;
    const length = Math.hypot(poolX - lipX, poolZ - lipZ) || 1;
    const [downX, downZ] = [(poolX - lipX) / length, (poolZ - lipZ) / length];
    const wide = lipRadiusM * LIP_SHARE;
    const brink = lipRadiusM * LIP_SHARE;
    const place = (along: number, out: number) =>
      [lipX + downX * along - downZ * out, lipZ + downZ * along + downX * out] as const;

    let last = -1;
    for (let along = -lipRadiusM * 1.6; along < brink + FALL_STEP_M; along += FALL_STEP_M) {
      last = this.#row(last, (side) => {
        const [x, z] = place(Math.min(along, brink), side * wide);
        this.#point(x, lipSurfaceM - this.#belowM, z);
      });
    }
    last = -1;
    for (let along = brink; along < length - poolRadiusM * 0.4; along += FALL_STEP_M) {
      const fallenM = 4.9 * ((along - brink) / LEAP_MPS) ** 2;
      last = this.#row(last, (side) => {
        const out = side * wide;
        const [x, z] = place(along, out);
        const y = Math.max(lipSurfaceM - fallenM, poolSurfaceM, this.#ground.heightAt(x, z) + 0.15);
        this.#point(x, y, z, FALLING, out);
      });
    }
  }

  geometry(): BufferGeometry {
    const geometry = new BufferGeometry();
    geometry.setAttribute("position", new BufferAttribute(new Float32Array(this.#position), 3));
    geometry.setAttribute("depth", new BufferAttribute(new Float32Array(this.#depth), 1));
    geometry.setAttribute("shore", new BufferAttribute(new Float32Array(this.#shore), 1));
    geometry.setIndex(this.#index);
    return geometry;
  }

  /** Where water falls, `depth` is how far to the side of the fall's middle a corner lies. */
  #point(x: number, y: number, z: number, shore = CALM, depth = y - this.#ground.heightAt(x, z)): number {
    this.#position.push(x, y, z);
    this.#depth.push(depth);
    this.#shore.push(shore);
    return this.#depth.length - 1;
  }

  #isNear(x: number, z: number, radius: number): boolean {
    const reach = this.#ground.half + radius;
    return Math.abs(x) < reach && Math.abs(z) < reach;
  }
}

type RiverPoint = WaterFeatureSet["reaches"][number]["points"][number];

interface RiverRow extends Pick<RiverPoint, "x" | "z" | "surfaceM" | "halfWidthM"> {
  /** One metre to the side. */
  sideX: number;
  sideZ: number;
}

/** Lines across a river every few metres. Both ends are round, so that rivers flow into each other. */
function riverRows(points: readonly RiverPoint[]): RiverRow[] {
  const corners = points.map((point, index) => {
    const before = points[Math.max(0, index - 1)]!;
    const after = points[Math.min(points.length - 1, index + 1)]!;
    const length = Math.hypot(after.x - before.x, after.z - before.z) || 1;
    return { ...point, sideX: -(after.z - before.z) / length, sideZ: (after.x - before.x) / length };
  });
  const rows: RiverRow[] = corners.slice(0, 1);
  for (const [index, to] of corners.slice(1).entries()) {
    const from = corners[index]!;
    const steps = Math.ceil(Math.hypot(to.x - from.x, to.z - from.z) / RIVER_STEP_M);
    for (let step = 1; step <= steps; step++) {
      const at = (key: keyof RiverRow) => from[key] + ((to[key] - from[key]) * step) / steps;
      rows.push({
        x: at("x"),
        z: at("z"),
        surfaceM: at("surfaceM"),
        halfWidthM: at("halfWidthM"),
        sideX: at("sideX"),
        sideZ: at("sideZ"),
      });
    }
  }
  const roundEnd = (row: RiverRow, direction: 1 | -1) =>
    [0.4, 0.75, 0.94, 1].map((share) => ({
      ...row,
      x: row.x + row.sideZ * row.halfWidthM * share * direction,
      z: row.z - row.sideX * row.halfWidthM * share * direction,
      halfWidthM: row.halfWidthM * Math.sqrt(1 - share * share),
    }));
  return [...roundEnd(rows[0]!, -1).reverse(), ...rows, ...roundEnd(rows[rows.length - 1]!, 1)];
}
