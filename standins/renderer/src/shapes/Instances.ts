/*
 * Draws many things with one InstancedMesh per shape, and builds shapes on demand. place groups
 * the things by shape, fetches or enlarges the mesh for a group and rewrites its copies, in place
 * of those from the call before. ShapeStore.get fits as the geometryOf that Instances asks for;
 * the store disposes the geometries it made, while Instances leaves them alone. drawn and moved
 * make new lists and do not change the things they are given.
 */
import {
  type BufferGeometry,
  Color,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  Quaternion,
  Vector3,
} from "three";

export interface Placed {
  /** Names the shape. */
  shape: string;
  x: number;
  y: number;
  z: number;
  /** Radians about the upright axis. */
  turn?: number;
  scale?: number;
  /** Multiplies the shape's own colours. */
  tint?: number;
}

/** A copy with its mesh, as it is drawn. */
export interface Drawn extends Omit<Placed, "shape" | "tint"> {
  mesh: BufferGeometry;
}

const MOST_CHUNKS = 4;

/** Draws many copies of few shapes, each shape in one go. */
export class Instances {
  readonly group = new Group();
  readonly #material: Material;
  readonly #geometryOf: (shape: string) => BufferGeometry | null;
  readonly #meshes = new Map<string, InstancedMesh>();

  constructor(material: Material, geometryOf: (shape: string) => BufferGeometry | null) {
    this.#material = material;
    this.#geometryOf = geometryOf;
  }

  place(things: readonly Placed[]): void {
    const byShape = new Map<string, Placed[]>();
    for (const thing of things) {
      const copies = byShape.get(thing.shape);
      if (copies) copies.push(thing);
      else byShape.set(thing.shape, [thing]);
    }
    // A shape no longer wanted keeps its mesh for later and merely draws nothing.
    for (const [shape, mesh] of this.#meshes) if (!byShape.has(shape)) mesh.count = 0;
    for (const [shape, copies] of byShape) {
      const mesh = this.#meshFor(shape, copies.length);
      if (!mesh) continue;
      copies.forEach((copy, index) => {
        const size = copy.scale ?? 1;
        TURN.setFromAxisAngle(UP, copy.turn ?? 0);
        mesh.setMatrixAt(
          index,
          PLACE.compose(AT.set(copy.x, copy.y, copy.z), TURN, SIZE.set(size, size, size)),
        );
        mesh.setColorAt(index, INK.set(copy.tint ?? 0xffffff));
      });
      mesh.count = copies.length;
      mesh.instanceMatrix.needsUpdate = true;
      mesh.instanceColor!.needsUpdate = true;
      // three.js works the sphere out again when it is null; an old one could hide copies that
      // have moved beyond it.
      mesh.boundingSphere = null;
    }
  }

  dispose(): void {
    for (const mesh of this.#meshes.values()) mesh.dispose();
    this.#meshes.clear();
  }

  #meshFor(shape: string, count: number): InstancedMesh | null {
    const old = this.#meshes.get(shape);
    // instanceMatrix.count is the room there is, mesh.count only what is drawn.
    if (old && old.instanceMatrix.count >= count) return old;
    const geometry = this.#geometryOf(shape);
    if (!geometry) return null;
    old?.removeFromParent();
    old?.dispose();
    // Rounded up to fours with four to spare: 5 copies get room for 12, so small growth needs no
    // new mesh.
    const room = Math.ceil(count / MOST_CHUNKS) * MOST_CHUNKS + MOST_CHUNKS;
    const mesh = new InstancedMesh(geometry, this.#material, room);
    // Makes the colour buffer exist from the start.
    mesh.setColorAt(0, INK.set(0xffffff));
    this.#meshes.set(shape, mesh);
    this.group.add(mesh);
    return mesh;
  }
}

const UP = new Vector3(0, 1, 0);
/**
 * Scratch values for place, used again for each copy. That works because setMatrixAt and
 * setColorAt write the numbers into the mesh at once.
 */
const AT = new Vector3();
const SIZE = new Vector3();
const TURN = new Quaternion();
const PLACE = new Matrix4();
const INK = new Color();

/** Builds each shape when it is first seen, and keeps it. */
export class ShapeStore {
  readonly #make: (shape: string) => { geometry(): BufferGeometry } | null | undefined;
  readonly #made = new Map<string, BufferGeometry | null>();

  constructor(make: (shape: string) => { geometry(): BufferGeometry } | null | undefined) {
    this.#make = make;
  }

  /**
   * An arrow function keeps its store even when taken out of it, as drawn does.
   */
  get = (shape: string): BufferGeometry | null => {
    let geometry = this.#made.get(shape);
    // undefined means not tried yet, null means tried in vain, so a shape without a mesh is not
    // asked for again until dispose.
    if (geometry === undefined) {
      geometry = this.#make(shape)?.geometry() ?? null;
      this.#made.set(shape, geometry);
    }
    return geometry;
  };

  dispose(): void {
    for (const geometry of this.#made.values()) geometry?.dispose();
    this.#made.clear();
  }
}

/** Things with their meshes, without those that have none. */
export function drawn<Thing extends Placed>(
  things: readonly Thing[],
  { get }: ShapeStore,
): (Thing & Drawn)[] {
  return things.flatMap((thing) => {
    const mesh = get(thing.shape);
    return mesh ? { ...thing, mesh } : [];
  });
}

/** The same things at other coordinates. */
export const moved = <Thing extends { x: number; z: number }>(
  things: readonly Thing[],
  dx: number,
  dz: number,
): Thing[] => things.map((thing) => ({ ...thing, x: thing.x + dx, z: thing.z + dz }));
