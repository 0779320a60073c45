import {
  BufferGeometry,
  Color,
  Group,
  InstancedMesh,
  MathUtils,
  Matrix4,
  type PerspectiveCamera,
  type ShaderMaterial,
} from "three";
import { paint } from "../light/paint";
import type { Spot } from "../records";
import type { Placed } from "../shapes/Instances";
import { type Bulk, COVERS, isInTheWay, type View, viewOf } from "../Thinning";

/** What is left of a building without its roof, in metres above its foot, and where its walls are in the way too. */
export const LIFTED_M = 2.2;
const LOW_M = 1.25;
/** What is in the way stays so until it covers much less. */
const COVER_SLACK = 0.7;
/** A roof right under the eye, or so near beside it, fills the picture from below. */
const UNDER_EYE_M = 1;
const LIFTING_S = 0.35;
/** Who is further inside than this has a roof over their head: at the first step one sees what to use there. */
const INSIDE_M = 0.4;
/** A sight line so near the outer edge meets no more than the eaves and the edge of a corner. */
const EDGE_M = 0.9;
/** Above the lower edge of a roof it rises by its pitch to its ridge. */
const EAVES_M = 2.5;
const ROOF_PITCH = 1.2;
/** Who stands before a wall has it behind them: nearer than this only the roof can hide them. */
const BEFORE_M = 2.5;
/** The eye must look so far over a roof at the person, and over one right before it, or it would fill the picture. */
const OVER_M = [0.3, 1.2] as const;
/** A lifted roof stays lifted for so much longer: who walks along an edge sees no flicker. */
const SLACK_M = 0.3;
const CHEST_M = 1.15;
const SAMPLES = 8;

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
  /** How high its walls stand now, in metres. */
  wallsM: number;
}

/** A building as it fills the picture: with its roof, and with its walls alone. */
interface Seen extends Standing {
  whole: Bulk;
  walls: Bulk;
}

/** Lifts the roofs that hide the followed person. Buildings are drawn here, one by one, as long as theirs is off. */
export class Roofs {
  readonly group = new Group();
  /** Buildings without a roof, by their ids, and how much is left of them above their feet; another map whenever it changes. */
  lifted: ReadonlyMap<string, number> = new Map();
  readonly #paint = paint({ givesWay: true, byLamps: true, isCut: true });
  readonly #geometryOf: (shape: string) => BufferGeometry | null;
  readonly #open = new Map<string, Open>();
  #buildings: readonly Seen[] = [];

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
    this.#buildings = buildings
      .filter(({ heightM }) => heightM > LIFTED_M)
      .map((building) => {
        const { x, y, z, halfX, halfZ, heightM } = building;
        const whole = { x, y, z, halfWideM: (halfX + halfZ) / 2, highM: heightM, keepM: 0 };
        return { ...building, whole, walls: { ...whole, highM: LIFTED_M, keepM: LOW_M } };
      });
    for (const [id, { mesh }] of this.#open) {
      const building = this.#buildings.find((one) => one.id === id);
      const geometry = building && this.#geometryOf(building.shape);
      if (geometry) stand(mesh, building, geometry);
      else this.#close(id);
    }
  }

  /**
   * `camera` is nothing when one looks out of the person's own head. The building `newId` keeps its roof. Answers whether
   * others are drawn here than before.
   */
  follow(camera: PerspectiveCamera | null, person: Spot, seconds: number, newId = ""): boolean {
    const view = camera && viewOf(camera, person);
    const lifted = new Map<string, number>();
    let isOther = false;
    for (const building of this.#buildings) {
      const leftM = view && building.id !== newId ? this.#leftOf(building, view, person) : building.heightM;
      if (leftM === building.heightM) continue;
      lifted.set(building.id, leftM);
      isOther = this.#lift(building) || isOther;
    }
    if (lifted.size !== this.lifted.size || [...lifted].some(([id, leftM]) => this.lifted.get(id) !== leftM))
      this.lifted = lifted;
    for (const [id, open] of this.#open) {
      const leftM = lifted.get(id);
      open.share = Math.min(1, open.share + (leftM ? seconds : -seconds) / LIFTING_S);
      const fallM = ((LIFTED_M - LOW_M) * seconds) / LIFTING_S;
      open.wallsM = MathUtils.clamp(leftM ?? LIFTED_M, open.wallsM - fallM, open.wallsM + fallM);
      if (open.share > 0) continue;
      this.#close(id);
      isOther = true;
    }
    return isOther;
  }

  /** How much of a building may stand, in metres. */
  #leftOf(building: Seen, view: View, person: Spot): number {
    const leftM = this.lifted.get(building.id);
    const isInside = isOver(building, person, 0);
    const slack = leftM ? COVER_SLACK : 1;
    const isHigh =
      hides(building, view.eye, person, leftM ? SLACK_M : 0) ||
      (!isInside &&
        (isOver(building, view.eye, leftM ? UNDER_EYE_M + SLACK_M : UNDER_EYE_M) ||
          isInTheWay(building.whole, view, slack, COVERS)));
    if (!isHigh) return building.heightM;
    return !isInside && isInTheWay(building.walls, view, leftM === LOW_M ? COVER_SLACK : 1)
      ? LOW_M
      : LIFTED_M;
  }

  dispose(): void {
    for (const id of this.#open.keys()) this.#close(id);
    this.#paint.dispose();
  }

  #lift(building: Standing): boolean {
    const geometry = this.#open.has(building.id) ? null : this.#geometryOf(building.shape);
    if (!geometry) return false;
    const mesh = this.#newMesh(geometry);
    const open: Open = { mesh, share: 0, wallsM: LIFTED_M };
    mesh.onBeforeRender = () => {
      this.#paint.uniforms.lifted!.value = open.share;
      this.#paint.uniforms.cutAt!.value = open.wallsM;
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

const isOver = ({ x, z, halfX, halfZ }: Standing, spot: Spot, besideM: number) =>
  Math.abs(spot.x - x) < halfX + besideM && Math.abs(spot.z - z) < halfZ + besideM;

/** Whether somebody is under a roof, or has a building between their chest and the eye. */
export function hides(
  building: Omit<Standing, "shape" | "id">,
  eye: Spot,
  person: Spot,
  slackM = 0,
): boolean {
  const halfX = building.halfX - EDGE_M + slackM;
  const halfZ = building.halfZ - EDGE_M + slackM;
  const insideM = (x: number, z: number) =>
    Math.min(halfX - Math.abs(x - building.x), halfZ - Math.abs(z - building.z));
  if (insideM(person.x, person.z) > INSIDE_M - EDGE_M) return true;
  const [wayX, wayZ] = [eye.x - person.x, eye.z - person.z];
  const chestM = person.y + CHEST_M;
  const lengthM = Math.hypot(wayX, wayZ);
  const [from, to] = partOver(building, person, { x: wayX, z: wayZ }, halfX, halfZ);
  for (let sample = 0; sample <= SAMPLES && from < to; sample++) {
    const part = from + ((to - from) * sample) / SAMPLES;
    const sightM = chestM + (eye.y - chestM) * part - building.y;
    const roofM = Math.min(
      building.heightM,
      EAVES_M + ROOF_PITCH * insideM(person.x + wayX * part, person.z + wayZ * part),
    );
    const isBehindWall = part * lengthM > BEFORE_M || sightM > EAVES_M;
    if (isBehindWall && sightM < roofM + OVER_M[0] + (OVER_M[1] - OVER_M[0]) * part + slackM) return true;
  }
  return false;
}

/** The part of a way, in shares of it, that lies over the building's ground. */
function partOver(
  { x, z }: { x: number; z: number },
  start: { x: number; z: number },
  way: { x: number; z: number },
  halfX: number,
  halfZ: number,
): [from: number, to: number] {
  let [from, to] = [0, 1];
  for (const [off, step, half] of [
    [start.x - x, way.x, halfX],
    [start.z - z, way.z, halfZ],
  ] as const) {
    if (Math.abs(step) < 1e-6) {
      if (Math.abs(off) > half) return [1, 0];
      continue;
    }
    const [one, other] = [(-half - off) / step, (half - off) / step];
    from = Math.max(from, Math.min(one, other));
    to = Math.min(to, Math.max(one, other));
  }
  return [from, to];
}

const PLACE = new Matrix4();
const WHITE = new Color(1, 1, 1);
