import { BufferGeometry, Color, Group, InstancedMesh, Matrix4, type ShaderMaterial } from "three";
import { paint } from "../light/paint";
import type { Spot } from "../records";
import type { Placed } from "../shapes/Instances";

/** What is left of a building without its roof, in metres above its foot. */
export const LIFTED_M = 2.2;
const LIFTING_S = 0.35;
/** A roof is in the way if the eye looks over it so closely, or past it. */
const OVER_M = 2;
const PAST_M = 0.3;
/** Who stands before a building has it behind them: only what is further in front of them hides them. */
const BEFORE_M = 2.5;
/** Under the eaves nobody is inside yet. */
const EAVES_M = 0.4;
/** A lifted roof stays lifted for so much longer: who walks along an edge sees no flicker. */
const SLACK_M = 0.3;

/** A building where it stands: `y` is its foot, the halves are those of its ground. */
export interface Standing extends Placed {
  id: string;
  halfX: number;
  halfZ: number;
  heightM: number;
}

interface Open {
  mesh: InstancedMesh<BufferGeometry, ShaderMaterial>;
  /** 0 closed, 1 without its roof. */
  share: number;
}

/** Lifts the roofs that hide the followed person. Buildings are drawn here, one by one, as long as theirs is off. */
export class Roofs {
  readonly group = new Group();
  /** Ids of buildings without a roof; another set whenever it changes. */
  lifted: ReadonlySet<string> = new Set();
  readonly #paint = paint({ givesWay: true, byLamps: true, cutAtM: LIFTED_M });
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

  /** `eye` is nothing when one looks out of the person's own head. Answers whether others are drawn here than before. */
  follow(eye: Spot | null, person: Spot, seconds: number): boolean {
    const hiding = this.#buildings.filter(
      (building) => eye && hides(building, eye, person, this.lifted.has(building.id) ? SLACK_M : 0),
    );
    if (hiding.length !== this.lifted.size || hiding.some(({ id }) => !this.lifted.has(id)))
      this.lifted = new Set(hiding.map(({ id }) => id));
    let isOther = false;
    for (const building of hiding) isOther = this.#lift(building) || isOther;
    for (const [id, open] of this.#open) {
      const step = (this.lifted.has(id) ? seconds : -seconds) / LIFTING_S;
      open.share = Math.min(1, open.share + step);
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
    const open: Open = { mesh, share: 0 };
    mesh.onBeforeRender = () => {
      this.#paint.uniforms.lifted!.value = open.share;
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

/** Whether somebody is under a roof, or has one between them and the eye. */
export function hides(
  building: Omit<Standing, "shape" | "id">,
  eye: Spot,
  person: Spot,
  slackM = 0,
): boolean {
  const { x, y, z, halfX, halfZ, heightM } = building;
  const beside = Math.max(Math.abs(person.x - x) - halfX, Math.abs(person.z - z) - halfZ);
  if (beside < slackM - EAVES_M) return true;
  const [wayX, wayZ] = [eye.x - person.x, eye.z - person.z];
  // The part of the way to the eye that lies over the building's ground.
  let from = BEFORE_M / Math.max(BEFORE_M, Math.hypot(wayX, wayZ));
  let to = 1;
  for (const [start, way, half] of [
    [person.x - x, wayX, halfX + PAST_M + slackM],
    [person.z - z, wayZ, halfZ + PAST_M + slackM],
  ] as const) {
    if (Math.abs(way) < 1e-6) {
      if (Math.abs(start) > half) return false;
      continue;
    }
    const [one, other] = [(-half - start) / way, (half - start) / way];
    from = Math.max(from, Math.min(one, other));
    to = Math.min(to, Math.max(one, other));
  }
  const sightM = person.y + (eye.y - person.y) * from;
  return from < to && sightM < y + heightM + OVER_M + slackM;
}

const PLACE = new Matrix4();
const WHITE = new Color(1, 1, 1);
