import {
  type Camera,
  CapsuleGeometry,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  Raycaster,
  Vector2,
  Vector3,
  type Vector3Like,
} from "three";
import type { Outdoors } from "../Outdoors";
import type { Drawn } from "../shapes/Instances";

/** What the renderer draws at a point of the picture, without drawing it. */

export interface DrawnThing<Thing> {
  thing: Thing;
  /** From the eye, in metres. */
  distance: number;
  point: Vector3;
  /** Above the foot of the thing, in metres. */
  riseM: number;
}

const ray = new Raycaster();
const matrix = new Matrix4();
const place = new Vector3();
const SAME_PLACE_M = 0.01;

/** Looks for things by the places where their copies stand. `right` and `up` go from -1 to 1. */
export function drawnThings<Thing extends { x: number; z: number }>(
  { group }: Outdoors,
  camera: Camera,
  things: readonly Thing[],
) {
  const thingOf = (mesh: InstancedMesh, copy: number): Thing | undefined => {
    mesh.getMatrixAt(copy, matrix);
    const { x, z } = place.setFromMatrixPosition(matrix);
    return things.find(
      (thing) => Math.abs(thing.x - x) < SAME_PLACE_M && Math.abs(thing.z - z) < SAME_PLACE_M,
    );
  };
  const meshes: InstancedMesh[] = [];
  group.traverse((object) => {
    // Foam lies around a rock, and is none.
    const isSolid = object instanceof InstancedMesh && !(object.material as Material).transparent;
    if (isSolid && object.count > 0 && thingOf(object, 0)) meshes.push(object);
  });
  return (right: number, up: number): DrawnThing<Thing>[] => {
    ray.setFromCamera(new Vector2(right, up), camera);
    return ray.intersectObjects(meshes, false).flatMap(({ object, instanceId = 0, distance, point }) => {
      const thing = thingOf(object as InstancedMesh, instanceId);
      return thing ? { thing, distance, point, riseM: point.y - place.y } : [];
    });
  };
}

/** Where the last look meets a thing that stands for itself, if at all. */
export function meetingWith({
  mesh,
  x,
  y,
  z,
  turn = 0,
}: Drawn): Omit<DrawnThing<Drawn>, "thing"> | undefined {
  const shape = new Mesh(mesh);
  shape.position.set(x, y, z);
  shape.rotation.y = turn;
  shape.updateMatrixWorld();
  const [met] = ray.intersectObject(shape);
  return met && { distance: met.distance, point: met.point, riseM: met.point.y - y };
}

/** Somebody, about as large as people are drawn. */
const body = new Mesh(new CapsuleGeometry(0.26, 1.2).translate(0, 0.86, 0));

/** How far away somebody with their feet at a point is met, if at all: where the last look went. */
export function bodyAt(feet: Readonly<Vector3Like>): number | undefined {
  body.position.copy(feet);
  body.updateMatrixWorld();
  return ray.intersectObject(body)[0]?.distance;
}
