/*
 * Builds the meshes of inland water from a feature set and a ground window, and holds them in one
 * group. A new set goes through update, which drops the old meshes, gathers falls, reaches, lakes
 * and pools in one sheet, then adds banks and puffs. Between updates shift only moves the group,
 * and covers takes that move off again before it asks the set.
 */
import { type BufferGeometry, DoubleSide, Group, Mesh, MeshBasicMaterial, type ShaderMaterial } from "three";
import { paint } from "../light/paint";
import type { FrameWaterfall, WaterFeatureSet } from "../records";
import { Instances, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";
import { isDrowned } from "./drowned";
import { groundMaterial } from "./GroundMesh";
import type { GroundWindow } from "./GroundWindow";
import { lakeBank } from "./lakeBank";
import { waterMaterial } from "./Sea";
import { WaterSheet } from "./WaterSheet";

/** Lakes, rivers, falls and hot springs. Like the sea they know their depth at every corner. */
export class InlandWater {
  readonly group = new Group();
  readonly #spray = paint({ opacity: 0.75 });
  readonly #shapes = new ShapeStore((shape) => (shape === "steam" ? steam() : foam()));
  readonly #puffs = new Instances(this.#spray, this.#shapes.get);
  /** Where two waters meet, only the upper one is to be seen: this marks how high it lies before any is painted. */
  readonly #topmost = new MeshBasicMaterial({
    colorWrite: false,
    transparent: true,
    side: DoubleSide,
    polygonOffset: true,
    polygonOffsetFactor: 0.04,
    polygonOffsetUnits: 8,
  });
  #mesh: Mesh<BufferGeometry, ShaderMaterial> | null = null;
  #banks: readonly Mesh<BufferGeometry, ShaderMaterial>[] = [];
  #set: WaterFeatureSet | null = null;

  constructor() {
    // The water would be drawn over it.
    this.#puffs.group.renderOrder = 1;
    this.group.add(this.#puffs.group);
  }

  /** Whether there is other water now. */
  update(set: WaterFeatureSet, ground: GroundWindow): boolean {
    // An unchanged sig keeps the meshes and also the offset that shift has gathered.
    if (set.sig === this.#set?.sig) return false;
    this.#set = set;
    this.#clear();
    // The new set's positions are used as they come, so an offset left from earlier shifts would
    // displace them.
    this.group.position.set(0, 0, 0);
    const sheet = new WaterSheet(ground);
    for (const fall of set.waterfalls) sheet.fall(fall);
    for (const { points } of set.reaches) sheet.ribbon(points);
    for (const { x, z, surfaceM, radiusM } of set.lakes) sheet.round(x, z, surfaceM, radiusM);
    for (const fall of set.waterfalls) {
      sheet.round(fall.poolX, fall.poolZ, fall.poolSurfaceM, fall.poolRadiusM);
    }
    if (!sheet.isEmpty) {
      this.#mesh = new Mesh(sheet.geometry(), waterMaterial(ground, { INLAND: 1 }));
      this.#mesh.add(topmost(this.#mesh.geometry, this.#topmost));
      this.#mesh.frustumCulled = false;
      this.#mesh.renderOrder = 9;
      this.group.add(this.#mesh);
    }
    // A lake for which lakeBank gives nothing adds no mesh.
    this.#banks = set.lakes.flatMap((lake) => {
      const bank = lakeBank(lake, ground);
      return bank ? new Mesh(bank, groundMaterial(ground, false)) : [];
    });
    for (const bank of this.#banks) this.group.add(bank);
    this.#puffs.place([
      ...set.waterfalls.flatMap(spray),
      ...set.vents.map(({ x, z, scale }) => ({ shape: "steam", x, y: ground.heightAt(x, z), z, scale })),
    ]);
    return true;
  }

  /** Whether water stands over ground that is so high. */
  covers(x: number, z: number, groundM: number): boolean {
    const { position } = this.group;
    // The set keeps the numbers it came with, so the point is brought back to them: after a shift
    // by 10, x = 15 is looked up as 5.
    return this.#set !== null && isDrowned(this.#set, x - position.x, z - position.z, groundM);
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
    this.#topmost.dispose();
  }

  #clear(): void {
    // The depth mesh hangs below the water mesh and leaves with it. It shares that geometry, while
    // its material is kept for the next build and freed only in dispose.
    for (const mesh of [this.#mesh, ...this.#banks]) {
      mesh?.geometry.dispose();
      mesh?.material.dispose();
      mesh?.removeFromParent();
    }
    this.#mesh = null;
    this.#banks = [];
  }
}

/**
 * Order 8.5 comes before the water's 9, so the depth is written by the time the water is painted.
 */
function topmost(geometry: BufferGeometry, material: MeshBasicMaterial): Mesh {
  const mesh = new Mesh(geometry, material);
  mesh.frustumCulled = false;
  mesh.renderOrder = 8.5;
  return mesh;
}

/** Foam where falling water meets its pool, all along the foot of the fall. */
function spray({ lipX, lipZ, lipRadiusM, poolX, poolZ, poolSurfaceM, poolRadiusM }: FrameWaterfall) {
  // With the lip right above the pool's middle the length is 0; dividing by 1 instead keeps the
  // positions from becoming NaN.
  const length = Math.hypot(poolX - lipX, poolZ - lipZ) || 1;
  const [downX, downZ] = [(poolX - lipX) / length, (poolZ - lipZ) / length];
  // Stops short of the pool's middle: 10 m from the lip with a pool radius of 5 m, the foam lies 7
  // m along. The five puffs spread across the flow, the middle one largest at 2.4, the outer ones
  // 1.6.
  const along = length - poolRadiusM * 0.6;
  return [-0.8, -0.4, 0, 0.4, 0.8].map((side) => ({
    shape: "foam",
    x: lipX + downX * along - downZ * side * lipRadiusM,
    y: poolSurfaceM,
    z: lipZ + downZ * along + downX * side * lipRadiusM,
    scale: 2.4 - Math.abs(side),
  }));
}

function foam(): Sculpture {
  const cloud = new Sculpture();
  // A turn of 2.4 radians, about 137 degrees, spreads the nine balls around the ring without
  // stacking any two.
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
  // The puffs grow from 0.4 to 1.4 and sway more the higher they sit.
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
