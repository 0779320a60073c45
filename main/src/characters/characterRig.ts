/*
 * Turns a loaded model into one character: copies it, scales it, decides which meshes show, paints
 * hair and skin, adds borrowed hair and prepares the idle and walk actions. The loaded model stays
 * as it was, because meshes of the copy get other materials instead of having theirs recoloured.
 * The two new materials belong to this rig and are listed in `ownedMaterials` for its disposal.
 */
import {
  BODY_WEIGHT_OPTIONS,
  type CharacterAppearance,
  HAIR_COLOR_OPTIONS,
  SKIN_TONE_OPTIONS,
} from "@brindova/content/characters";
import {
  type AnimationClip,
  AnimationMixer,
  type Group,
  type Material,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
} from "three";
import { clone } from "three/addons/utils/SkeletonUtils.js";
import type { CharacterRig } from "./characterModels";
import { type HairModel, hairOverrideModel } from "./looks";

export interface CharacterParts {
  model: Group;
  clips: readonly AnimationClip[];
  /** Only for hair that the model does not have. */
  hairModel?: Group;
}

/** Dresses a copy of the model in the character's looks. */
export function buildCharacterRig(
  { model, clips, hairModel }: CharacterParts,
  appearance: CharacterAppearance,
): CharacterRig {
  const char = clone(model);
  // An unknown weight falls back to the second option. Width and depth share a factor, so the body
  // stays evenly round.
  const { scaleXZ, scaleY } = optionOf(BODY_WEIGHT_OPTIONS, appearance.weight) ?? BODY_WEIGHT_OPTIONS[1];
  char.scale.set(scaleXZ, scaleY, scaleXZ);
  const hair = matte(optionOf(HAIR_COLOR_OPTIONS, appearance.hairColor)?.hex ?? "#6c3e26", 0.78);
  const skin = matte(optionOf(SKIN_TONE_OPTIONS, appearance.skinTone)?.hex ?? "#e8b992", 0.72);
  const borrowed = hairOverrideModel(appearance);

  char.traverse((part) => {
    if (!(part instanceof Mesh)) return;
    part.visible = isWorn(part.name, appearance, borrowed !== undefined) ?? part.visible;
    part.material = repainted(part.material, hair, skin);
  });
  // Must follow the traversal: a borrowed mesh such as `Hair_Long` would otherwise be hidden by
  // the rule for the model's own hair.
  if (borrowed && hairModel) putOnHair(char, hairModel, borrowed, hair);

  const mixer = new AnimationMixer(char);
  const clipNamed = (name: string) => clips.find((clip) => clip.name === name);
  const idle = clipNamed("Idle_Loop") ?? clips[0];
  const walk = clipNamed("Jog_Fwd_Loop") ?? clipNamed("Walk_Loop") ?? idle;
  const ownedMaterials = [hair, skin];
  return {
    char,
    mixer,
    idleAction: mixer.clipAction(idle),
    walkAction: mixer.clipAction(walk),
    ownedMaterials,
  };
}

/** The first rule that fits decides; a mesh that none fits stays as it is. */
export function isWorn(
  meshName: string,
  { facialHair, hairStyle }: Pick<CharacterAppearance, "facialHair" | "hairStyle">,
  hasBorrowedHair: boolean,
): boolean | undefined {
  if (/Head_(Crown|Hood)$/.test(meshName)) return false;
  // Must stand before the `Hair_` rule, which fits this name too. So a bald character can keep a
  // beard, and borrowed hair does not hide it.
  if (meshName === "Hair_Beard") return facialHair === "beard";
  if (/^(Hair_|Cylinder|Plane)/.test(meshName)) return hairStyle !== "bald" && !hasBorrowedHair;
  return undefined;
}

function optionOf<Option extends { id: string }>(options: readonly Option[], id: string): Option | undefined {
  return options.find((option) => option.id === id);
}

function matte(color: string, roughness: number): MeshStandardMaterial {
  return new MeshStandardMaterial({ color, roughness, metalness: 0 });
}

function repainted(worn: Material | Material[], hair: Material, skin: Material): Material | Material[] {
  const paint = (material: Material) => {
    if (material.name.startsWith("MI_Hair")) return hair;
    return /^MI_(Superhero|Regular)/.test(material.name) ? skin : material;
  };
  return Array.isArray(worn) ? worn.map(paint) : paint(worn);
}

/** Hair moves with the head: it is bound to the bones of whoever wears it. */
function putOnHair(char: Object3D, hairModel: Group, { meshes }: HairModel, material: Material): void {
  const skeleton = firstMesh(char, (mesh) => mesh instanceof SkinnedMesh);
  // Searches a copy, since `add` takes a mesh away from its former parent, and the hair model has
  // to stay whole for the next character.
  const hair = firstMesh(clone(hairModel), ({ name }) => meshes.some((start) => name.startsWith(start)));
  if (!hair || !(skeleton instanceof SkinnedMesh)) return;
  hair.material = material;
  hair.visible = true;
  // Vertices name their bones by position in the skeleton, so the hair and the body need the same
  // order of bones.
  if (hair instanceof SkinnedMesh) hair.bind(skeleton.skeleton, hair.bindMatrix);
  char.add(hair);
}

function firstMesh(root: Object3D, fits: (mesh: Mesh) => boolean): Mesh | undefined {
  let found: Mesh | undefined;
  root.traverse((part) => {
    if (!found && part instanceof Mesh && fits(part)) found = part;
  });
  return found;
}
