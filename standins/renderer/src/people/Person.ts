import type { CharacterAppearance } from "@brindova/content/characters";
import {
  type BufferGeometry,
  Euler,
  Group,
  Matrix4,
  Mesh,
  Quaternion,
  type ShaderMaterial,
  Sphere,
  Vector3,
} from "three";
import { approach } from "../eased";
import { ARMS_FULL, BEGINS_AT, CYCLE_SECONDS, inRobe, MOVEMENTS, type MovementName } from "./poses";
import type { Wardrobe } from "./Wardrobe";

const STRIDES: ReadonlySet<MovementName> = new Set(["walk", "jog", "sprint", "rise", "fall"]);
const ROOM_AROUND = new Sphere(new Vector3(0, 0.9, 0), 1.7);

/** One figure. Its movements flow into each other: every joint turns towards where the present one wants it. */
export class Person {
  readonly group = new Group();
  carries = false;
  readonly #wardrobe: Wardrobe;
  readonly #turns: readonly Quaternion[];
  readonly #hips: Vector3;
  readonly #fist: number;
  /** Where each bone has carried what it holds, one matrix after the other as the shader reads them. */
  readonly #carried: Float32Array;
  #mesh: Mesh<BufferGeometry, ShaderMaterial> | null = null;
  #look = "";
  #near: BufferGeometry | null = null;
  #far: BufferGeometry | null = null;
  /** No two people who stand together shift their weight at once. */
  #phase = Math.random() * 200;
  #movement: MovementName = "idle";
  #fresh = true;
  #isRobed = false;

  constructor(wardrobe: Wardrobe) {
    this.#wardrobe = wardrobe;
    this.#turns = wardrobe.bones.map(() => new Quaternion());
    this.#hips = new Vector3(...wardrobe.bones[0]!.at);
    this.#fist = wardrobe.bones.findIndex(({ name }) => name === "Hand_R");
    this.#carried = new Float32Array(wardrobe.bones.length * 16);
  }

  /** The material is shared by everybody; it is given this person's joints just before they are drawn. */
  dress(look: CharacterAppearance, material: ShaderMaterial): void {
    const key = JSON.stringify(look);
    if (key !== this.#look) this.#sew(look, material);
    this.#look = key;
    this.#isRobed = look.outfit === "wizard";
    if (this.#mesh) this.#mesh.material = material;
  }

  /** Anyone who is far away has no face and far fewer points. */
  showFace(isNear: boolean): void {
    const geometry = isNear ? this.#near : this.#far;
    if (this.#mesh && geometry) this.#mesh.geometry = geometry;
  }

  /** How far through its movement the person is, 0 to 1. */
  get share(): number {
    return (this.#phase / (Math.PI * 2)) % 1;
  }

  /** Where the right hand is, and how it is turned. */
  hand(into: Matrix4): Matrix4 {
    this.group.updateMatrix();
    into.fromArray(this.#carried, this.#fist * 16);
    into.multiply(CARRIED.makeTranslation(...this.#wardrobe.bones[this.#fist]!.fromFeet));
    if (this.#mesh) into.premultiply(CARRIED.makeScale(...this.#mesh.scale.toArray()));
    return into.premultiply(this.group.matrix);
  }

  /** `pace` 1 is the movement's usual speed. */
  move(movement: MovementName, seconds: number, pace = 1): void {
    const begins = BEGINS_AT[movement];
    if (movement !== this.#movement && begins !== undefined) this.#phase = begins * Math.PI * 2;
    this.#movement = movement;
    this.#phase += (seconds * pace * Math.PI * 2) / CYCLE_SECONDS[movement];
    this.#pose(movement, this.#fresh ? 1 : 1 - Math.exp(-16 * seconds));
    this.#fresh = false;
  }

  /** The next pose is taken at once: nobody glides out of bed. */
  cut(): void {
    this.#fresh = true;
  }

  turn(yaw: number, seconds: number): void {
    const { rotation } = this.group;
    const gap = Math.atan2(Math.sin(yaw - rotation.y), Math.cos(yaw - rotation.y));
    rotation.y = approach(rotation.y, rotation.y + gap, 14, seconds);
  }

  dispose(): void {
    this.group.removeFromParent();
  }

  #sew(look: CharacterAppearance, material: ShaderMaterial): void {
    this.#mesh?.removeFromParent();
    this.#near = this.#wardrobe.dress(look);
    this.#far = this.#wardrobe.dress(look, true);
    this.#near.boundingSphere = this.#far.boundingSphere = ROOM_AROUND;
    const mesh = new Mesh(this.#near, material);
    mesh.onBeforeRender = () => {
      mesh.material.uniforms.bones!.value = this.#carried;
      mesh.material.uniformsNeedUpdate = true;
    };
    const { scaleXZ, scaleY } = this.#wardrobe.buildOf(look);
    mesh.scale.set(scaleXZ, scaleY, scaleXZ);
    this.#mesh = mesh;
    this.group.add(mesh);
  }

  /** `share` 1 takes the pose at once, less goes part of the way. */
  #pose(movement: MovementName, share: number): void {
    const pose = MOVEMENTS[movement](this.#phase);
    const { turns, hips } = this.#isRobed && STRIDES.has(movement) ? inRobe(pose) : pose;
    const { bones } = this.#wardrobe;
    const rest = bones[0]!.at;
    this.#hips.lerp(GOAL_AT.set(rest[0] + hips[0], rest[1] + hips[1], rest[2] + hips[2]), share);
    bones.forEach(({ name, parent, at, fromFeet }, index) => {
      const [x, y, z] = (this.carries && ARMS_FULL[name]) || turns[name] || UNTURNED;
      const turn = this.#turns[index]!.slerp(GOAL.setFromEuler(ANGLES.set(x, y, z, "YXZ")), share);
      const place = PLACES[index] ?? new Matrix4();
      PLACES[index] = place;
      place.compose(parent < 0 ? this.#hips : AT.set(...at), turn, WHOLE);
      if (parent >= 0) place.premultiply(PLACES[parent]!);
      CARRIED.makeTranslation(-fromFeet[0], -fromFeet[1], -fromFeet[2]).premultiply(place);
      CARRIED.toArray(this.#carried, index * 16);
    });
  }
}

const UNTURNED = [0, 0, 0] as const;
const WHOLE = new Vector3(1, 1, 1);
const AT = new Vector3();
const GOAL_AT = new Vector3();
const GOAL = new Quaternion();
const ANGLES = new Euler();
const CARRIED = new Matrix4();
const PLACES: Matrix4[] = [];
