import { BufferAttribute, BufferGeometry, Group, Mesh, type ShaderMaterial } from "three";
import { paint } from "../light/paint";
import type { WaterFeatureSet } from "../records";
import { Instances, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";
import type { GroundWindow } from "./GroundWindow";
import { waterMaterial } from "./Sea";

const LAKE_RINGS = 4;
const LAKE_SIDES = 28;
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

  ribbon(points: WaterFeatureSet["reaches"][number]["points"]): void {
    let last = -1;
    points.forEach(({ x, z, surfaceM, halfWidthM }, index) => {
      const before = points[Math.max(0, index - 1)]!;
      const after = points[Math.min(points.length - 1, index + 1)]!;
      const length = Math.hypot(after.x - before.x, after.z - before.z) || 1;
      const sideX = (-(after.z - before.z) / length) * halfWidthM;
      const sideZ = ((after.x - before.x) / length) * halfWidthM;
      const isNear = this.#isNear(x, z, halfWidthM + length);
      const left = isNear ? this.#point(x - sideX, surfaceM - BELOW_M, z - sideZ) : -1;
      if (isNear) {
        this.#point(x, surfaceM - BELOW_M, z);
        this.#point(x + sideX, surfaceM - BELOW_M, z + sideZ);
        if (last >= 0) {
          for (const part of [0, 1]) {
            this.#index.push(
              last + part,
              left + part,
              left + part + 1,
              last + part,
              left + part + 1,
              last + part + 1,
            );
          }
        }
      }
      last = left;
    });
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
