import type { CharacterAppearance } from "@brindova/content/characters";
import {
  Bone,
  Euler,
  Group,
  Quaternion,
  type ShaderMaterial,
  Skeleton,
  SkinnedMesh,
  Sphere,
  Vector3,
} from "three";
import { approach } from "../eased";
import { CYCLE_SECONDS, MOVEMENTS, type MovementName } from "./poses";
import type { Wardrobe } from "./Wardrobe";

/** One figure. Its movements flow into each other: every joint turns towards where the present one wants it. */
export class Person {
  readonly group = new Group();
  readonly #wardrobe: Wardrobe;
  readonly #bones: Bone[];
  readonly #skeleton: Skeleton;
  readonly #hipsRest: Vector3;
  #mesh: SkinnedMesh | null = null;
  #look = "";
  #phase = Math.random() * 6;
  #fresh = true;

  constructor(wardrobe: Wardrobe) {
    this.#wardrobe = wardrobe;
    this.#bones = wardrobe.bones.map(({ name, at }) => {
      const bone = new Bone();
      bone.name = name;
      bone.position.set(...at);
      return bone;
    });
    wardrobe.bones.forEach(({ parent }, index) => {
      if (parent >= 0) this.#bones[parent]!.add(this.#bones[index]!);
    });
    this.#skeleton = new Skeleton(this.#bones, [...wardrobe.inverses]);
    this.#hipsRest = this.#bones[0]!.position.clone();
  }

  dress(look: CharacterAppearance, material: ShaderMaterial): void {
    const key = JSON.stringify(look);
    if (key === this.#look) return;
    this.#look = key;
    this.#mesh?.removeFromParent();
    const mesh = new SkinnedMesh(this.#wardrobe.dress(look), material);
    mesh.boundingSphere = new Sphere(new Vector3(0, 0.9, 0), 1.7);
    mesh.add(this.#bones[0]!);
    mesh.bind(this.#skeleton, mesh.matrixWorld.identity());
    const { scaleXZ, scaleY } = this.#wardrobe.buildOf(look);
    mesh.scale.set(scaleXZ, scaleY, scaleXZ);
    this.#mesh = mesh;
    this.group.add(mesh);
  }

  /** `pace` 1 is the movement's usual speed. */
  move(movement: MovementName, seconds: number, pace = 1): void {
    this.#phase += (seconds * pace * Math.PI * 2) / CYCLE_SECONDS[movement];
    this.pose(movement, this.#phase, this.#fresh ? 1 : 1 - Math.exp(-16 * seconds));
    this.#fresh = false;
  }

  /** `share` 1 takes the pose at once, less goes part of the way. */
  pose(movement: MovementName, phase: number, share = 1): void {
    const { turns, hips } = MOVEMENTS[movement](phase);
    for (const bone of this.#bones) {
      const turn = turns[bone.name];
      GOAL.setFromEuler(turn ? ANGLES.set(turn[0], turn[1], turn[2], "YXZ") : ANGLES.set(0, 0, 0));
      bone.quaternion.slerp(GOAL, share);
    }
    const root = this.#bones[0]!;
    root.position.set(
      mix(root.position.x, this.#hipsRest.x + hips[0], share),
      mix(root.position.y, this.#hipsRest.y + hips[1], share),
      mix(root.position.z, this.#hipsRest.z + hips[2], share),
    );
  }

  turn(yaw: number, seconds: number): void {
    const { rotation } = this.group;
    const gap = Math.atan2(Math.sin(yaw - rotation.y), Math.cos(yaw - rotation.y));
    rotation.y = approach(rotation.y, rotation.y + gap, 14, seconds);
  }

  dispose(): void {
    this.group.removeFromParent();
    this.#skeleton.dispose();
  }
}

const mix = (from: number, to: number, share: number) => from + (to - from) * share;
const GOAL = new Quaternion();
const ANGLES = new Euler();
