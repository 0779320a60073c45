import {
  Box3,
  BufferGeometry,
  Color,
  Group,
  InstancedMesh,
  MathUtils,
  Matrix4,
  type PerspectiveCamera,
  Ray,
  type ShaderMaterial,
  Vector3,
} from "three";
import { paint } from "../light/paint";
import type { Spot } from "../records";
import type { Placed } from "../shapes/Instances";

/** What is left of a building without its roof, in metres above its foot. */
export const LIFTED_M = 1.9;
const LIFTING_S = 0.35;
/** How far within its edge a roof is over somebody's head: the first step inside shows what there is to use. */
const EDGE_M = 0.4;
/** A lifted roof stays lifted so much further out: it does not flicker for somebody who walks along its edge. */
const SLACK_M = 0.3;
/** The share of the picture at which a roof before the person goes. It comes back when it fills much less. */
const FILLS = 0.22;
/** How far roofs reach over their walls. */
const EAVES_M = 0.5;
const SLACK = 0.6;

/** A building where it stands: `y` is its foot, the halves are those of its ground. */
export interface Standing extends Placed {
  id: string;
  halfX: number;
  halfZ: number;
  heightM: number;
}

interface Open {
  mesh: InstancedMesh<BufferGeometry, ShaderMaterial>;
  heightM: number;
  /** 0 closed, 1 without its roof. */
  share: number;
}

/**
 * Lifts the roof over the followed person's head, and any that fills the picture before them. Whoever stands behind a
 * building further off is seen through it, so it stays whole.
 * Buildings are drawn here, one by one, as long as their roof is off.
 */
export class Roofs {
  readonly group = new Group();
  /** The ids of buildings without a roof. A new set whenever it changes. */
  lifted: ReadonlySet<string> = new Set();
  readonly #paint = paint({ givesWay: true, byLamps: true, isCut: true });
  readonly #geometryOf: (shape: string) => BufferGeometry | null;
  readonly #open = new Map<string, Open>();
  #buildings: readonly Standing[] = [];

  constructor(geometryOf: (shape: string) => BufferGeometry | null) {
    this.#geometryOf = geometryOf;
    // Never seen: with it the shader is ready before the first roof is lifted.
    const waiting = this.#newMesh(new BufferGeometry());
    waiting.visible = false;
    this.group.add(waiting);
  }

  /** Whether a building is drawn here. */
  draws(id: string): boolean {
    return this.#open.has(id);
  }

  update(buildings: readonly Standing[]): void {
    this.#buildings = buildings.filter(({ heightM }) => heightM > LIFTED_M);
    for (const [id, { mesh }] of this.#open) {
      const building = this.#buildings.find((one) => one.id === id);
      const geometry = building && this.#geometryOf(building.shape);
      if (geometry) stand(mesh, building, geometry);
      else this.#close(id);
    }
  }

  /** `camera` is nothing when one looks out of the person's own head. Answers whether others are drawn here than before. */
  follow(camera: PerspectiveCamera | null, person: Spot, seconds: number): boolean {
    if (camera) lookAround(camera, person);
    const over = this.#buildings.filter((building) => {
      if (!camera) return false;
      const isLifted = this.lifted.has(building.id);
      return isUnder(building, person, isLifted ? SLACK_M : 0) || fillsPicture(building, isLifted);
    });
    let isOther = false;
    for (const building of over) isOther = this.#lift(building) || isOther;
    if (over.length !== this.lifted.size || over.some(({ id }) => !this.lifted.has(id)))
      this.lifted = new Set(over.map(({ id }) => id));
    for (const [id, open] of this.#open) {
      open.share = Math.min(1, open.share + (this.lifted.has(id) ? seconds : -seconds) / LIFTING_S);
      if (open.share > 0) continue;
      this.#close(id);
      isOther = true;
    }
    return isOther;
  }

  dispose(): void {
    for (const id of this.#open.keys()) this.#close(id);
    this.#paint.dispose();
  }

  #lift(building: Standing): boolean {
    const geometry = this.#open.has(building.id) ? null : this.#geometryOf(building.shape);
    if (!geometry) return false;
    const mesh = this.#newMesh(geometry);
    const open: Open = { mesh, heightM: building.heightM, share: 0 };
    mesh.onBeforeRender = () => {
      this.#paint.uniforms.cutAt!.value = MathUtils.lerp(open.heightM, LIFTED_M, open.share);
      this.#paint.uniformsNeedUpdate = true;
    };
    stand(mesh, building, geometry);
    this.#open.set(building.id, open);
    this.group.add(mesh);
    return true;
  }

  /** With what all buildings have, so that they share their shadow's shader too. */
  #newMesh(geometry: BufferGeometry) {
    const mesh = new InstancedMesh(geometry, this.#paint, 1);
    mesh.setColorAt(0, WHITE);
    return mesh;
  }

  #close(id: string): void {
    const mesh = this.#open.get(id)?.mesh;
    mesh?.removeFromParent();
    mesh?.dispose();
    this.#open.delete(id);
  }
}

function stand(mesh: InstancedMesh, { x, y, z, turn = 0 }: Standing, geometry: BufferGeometry): void {
  mesh.geometry = geometry;
  mesh.setMatrixAt(0, PLACE.makeRotationY(turn).setPosition(x, y, z));
  mesh.instanceMatrix.needsUpdate = true;
  mesh.boundingSphere = null;
}

/** Whether somebody has a roof over their head. */
export const isUnder = (
  { x, z, halfX, halfZ }: Pick<Standing, "x" | "z" | "halfX" | "halfZ">,
  person: { x: number; z: number },
  slackM = 0,
): boolean => Math.min(halfX - Math.abs(person.x - x), halfZ - Math.abs(person.z - z)) > EDGE_M - slackM;

/** At how many points across the picture, and down, roofs are looked for. */
const LOOKS = 6;
const looks = Array.from({ length: LOOKS * LOOKS }, () => new Ray());
/** How far one looks: to the person. */
let sightM = 0;

function lookAround(camera: PerspectiveCamera, { x, y, z }: Spot): void {
  sightM = camera.position.distanceTo(MET.set(x, y, z));
  for (const [index, { origin, direction }] of looks.entries()) {
    const across = ((index % LOOKS) + 0.5) / LOOKS;
    const up = (Math.floor(index / LOOKS) + 0.5) / LOOKS;
    origin.copy(camera.position);
    direction
      .set(2 * across - 1, 2 * up - 1, 0.5)
      .unproject(camera)
      .sub(origin)
      .normalize();
  }
}

function fillsPicture({ x, y, z, halfX, halfZ, heightM }: Standing, isLifted: boolean): boolean {
  ROOF.min.set(x - halfX - EAVES_M, y + LIFTED_M, z - halfZ - EAVES_M);
  ROOF.max.set(x + halfX + EAVES_M, y + heightM, z + halfZ + EAVES_M);
  if (ROOF.distanceToPoint(looks[0]!.origin) > sightM) return false;
  const met = looks.filter((look) => {
    const at = look.intersectBox(ROOF, MET);
    return at !== null && at.distanceTo(look.origin) < sightM;
  });
  return met.length > looks.length * FILLS * (isLifted ? SLACK : 1);
}

const ROOF = new Box3();
const MET = new Vector3();
const PLACE = new Matrix4();
const WHITE = new Color(1, 1, 1);
