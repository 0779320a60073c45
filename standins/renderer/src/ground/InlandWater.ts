import { BufferAttribute, BufferGeometry, Group, Mesh, type ShaderMaterial } from "three";
import { paint } from "../light/paint";
import type { WaterFeatureSet } from "../records";
import { Instances, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";
import type { GroundWindow } from "./GroundWindow";
import { waterMaterial } from "./Sea";

const LAKE_RINGS = 4;
const LAKE_SIDES = 28;
/** Metres between the rows of a river's sheet, and strips in each row. */
const RIVER_STEP_M = 5;
const RIVER_STRANDS = 6;
/** Over the last metres before the coast a river sinks to the level of the sea. */
const MOUTH_M = 16;
/** Water is laid a little lower than it is measured, so that its rim lies under the bank. */
const BELOW_M = 0.05;

/** What the water shader takes for a distance from the coast: far out it is calm, far inland it falls. */
const CALM = 50;
const FALLING = -1000;

/** Lakes, rivers, falls and hot springs. Like the sea they know their depth at every corner. */
export class InlandWater {
  readonly group = new Group();
  readonly #spray = paint({ opacity: 0.75 });
  readonly #shapes = new ShapeStore((shape) => (shape === "steam" ? steam() : foam()));
  readonly #puffs = new Instances(this.#spray, this.#shapes.get);
  #mesh: Mesh<BufferGeometry, ShaderMaterial> | null = null;
  #set: WaterFeatureSet | null = null;

  constructor() {
    this.group.add(this.#puffs.group);
  }

  update(set: WaterFeatureSet, ground: GroundWindow): void {
    if (set.sig === this.#set?.sig) return;
    this.#set = set;
    this.#clear();
    this.group.position.set(0, 0, 0);
    const sheet = new WaterSheet(ground);
    for (const { x, z, surfaceM, radiusM } of set.lakes) sheet.round(x, z, surfaceM, radiusM);
    for (const { points } of set.reaches) sheet.ribbon(points);
    for (const fall of set.waterfalls) {
      sheet.round(fall.poolX, fall.poolZ, fall.poolSurfaceM, fall.poolRadiusM);
      sheet.fall(fall);
    }
    if (!sheet.isEmpty) {
      this.#mesh = new Mesh(sheet.geometry(), waterMaterial(ground, 1));
      this.#mesh.frustumCulled = false;
      this.#mesh.renderOrder = 9;
      this.group.add(this.#mesh);
    }
    this.#puffs.place([
      ...set.waterfalls.map(({ poolX, poolZ, poolSurfaceM, poolRadiusM }) => ({
        shape: "foam",
        x: poolX,
        y: poolSurfaceM,
        z: poolZ,
        scale: Math.min(4, poolRadiusM * 0.4),
      })),
      ...set.vents.map(({ x, z, scale }) => ({ shape: "steam", x, y: ground.heightAt(x, z), z, scale })),
    ]);
  }

  shift(dx: number, dz: number): void {
    this.group.position.x += dx;
    this.group.position.z += dz;
  }

  dispose(): void {
    this.#clear();
    this.#puffs.dispose();
    this.#shapes.dispose();
    this.#spray.dispose();
  }

  #clear(): void {
    this.#mesh?.geometry.dispose();
    this.#mesh?.material.dispose();
    this.#mesh?.removeFromParent();
    this.#mesh = null;
  }
}

/** Collects all standing and running water of a window into one mesh. */
class WaterSheet {
  readonly #ground: GroundWindow;
  readonly #position: number[] = [];
  readonly #depth: number[] = [];
  readonly #shore: number[] = [];
  readonly #index: number[] = [];

  constructor(ground: GroundWindow) {
    this.#ground = ground;
  }

  get isEmpty(): boolean {
    return this.#index.length === 0;
  }

  round(x: number, z: number, surface: number, radius: number): void {
    if (!this.#isNear(x, z, radius)) return;
    const middle = this.#point(x, surface - BELOW_M, z);
    const first = middle + 1;
    for (let ring = 1; ring <= LAKE_RINGS; ring++) {
      for (let side = 0; side < LAKE_SIDES; side++) {
        const angle = (side / LAKE_SIDES) * Math.PI * 2;
        const out = (radius * 1.06 * ring) / LAKE_RINGS;
        this.#point(x + Math.sin(angle) * out, surface - BELOW_M, z + Math.cos(angle) * out);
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
  ribbon(points: WaterFeatureSet["reaches"][number]["points"]): void {
    let last = -1;
    for (const { x, z, surfaceM, halfWidthM, sideX, sideZ } of riverRows(points)) {
      if (!this.#isNear(x, z, halfWidthM)) {
        last = -1;
        continue;
      }
      const row = this.#depth.length;
      for (let strand = 0; strand <= RIVER_STRANDS; strand++) {
        const out = ((strand / RIVER_STRANDS) * 2 - 1) * halfWidthM;
        this.#riverPoint(x + sideX * out, surfaceM, z + sideZ * out);
        if (last < 0 || strand === 0) continue;
        const [a, b] = [last + strand - 1, row + strand - 1];
        this.#index.push(a, b, b + 1, a, b + 1, a + 1);
      }
      last = row;
    }
  }

  /** Near its mouth a river comes down to the sea, and beyond the coast it is gone. */
  #riverPoint(x: number, surfaceM: number, z: number): void {
    const coastM = this.#ground.coastM[this.#ground.cellAt(x, z)]!;
    const y = surfaceM * Math.min(1, Math.max(0, coastM / MOUTH_M)) - BELOW_M;
    this.#point(x, y, z, CALM, coastM > 0 ? undefined : -1);
  }

  /** A curtain from the lip down to the pool. */
  fall({
    lipX,
    lipZ,
    lipSurfaceM,
    lipRadiusM,
    poolX,
    poolZ,
    poolSurfaceM,
  }: WaterFeatureSet["waterfalls"][number]): void {
    if (!this.#isNear(lipX, lipZ, lipRadiusM)) return;
    const length = Math.hypot(poolX - lipX, poolZ - lipZ) || 1;
    const wide = Math.min(lipRadiusM, 5);
    const [sideX, sideZ] = [(-(poolZ - lipZ) / length) * wide, ((poolX - lipX) / length) * wide];
    const steps = 6;
    let last = -1;
    for (let step = 0; step <= steps; step++) {
      const part = step / steps;
      const drop = part * part;
      const y = lipSurfaceM + (poolSurfaceM - lipSurfaceM) * drop + 0.1;
      const [x, z] = [lipX + (poolX - lipX) * part, lipZ + (poolZ - lipZ) * part];
      const clearY = Math.max(y, this.#ground.heightAt(x, z) + 0.15);
      const left = this.#point(x - sideX, clearY, z - sideZ, FALLING, -wide);
      this.#point(x + sideX, clearY, z + sideZ, FALLING, wide);
      if (last >= 0) this.#index.push(last, left, left + 1, last, left + 1, last + 1);
      last = left;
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
        ...{ x: at("x"), z: at("z"), surfaceM: at("surfaceM"), halfWidthM: at("halfWidthM") },
        ...{ sideX: at("sideX"), sideZ: at("sideZ") },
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

function foam(): Sculpture {
  const cloud = new Sculpture();
  for (let puff = 0; puff < 9; puff++) {
    const angle = puff * 2.4;
    cloud.ball([0.7, 0.5, 0.7], [Math.sin(angle) * 0.7, -0.15, Math.cos(angle) * 0.7], 0xffffff, {
      sway: 0.6,
      rough: 0.2,
    });
  }
  return cloud;
}

function steam(): Sculpture {
  const plume = new Sculpture().rod(0.7, 0.3, [0, -0.2, 0], 0xb9a994, { grain: 0.2 }, 10, 0.6);
  for (let puff = 0; puff < 6; puff++) {
    const size = 0.4 + puff * 0.2;
    plume.ball(
      [size, size, size],
      [Math.sin(puff) * 0.2, 0.2 + puff * 0.55, Math.cos(puff) * 0.2],
      0xf6fbfb,
      { sway: 0.4 + puff * 0.12, rough: 0.2 },
    );
  }
  return plume;
}
