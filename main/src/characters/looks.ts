import {
  type CharacterAppearance,
  type CharacterId,
  characterModelFile,
  presetOf,
} from "@brindova/content/characters";

/** From the choices in the form to the world's characters and to model files. */

type Outfit = CharacterAppearance["outfit"];

const CHARACTER_BY_OUTFIT: Readonly<
  Record<CharacterAppearance["sex"], Readonly<Record<Outfit, CharacterId>>>
> = {
  female: { ranger: "gardener", wizard: "naturalist", noble: "baker", peasant: "mechanic" },
  male: { ranger: "surveyor", wizard: "sailor", noble: "mapmaker", peasant: "sailor" },
};

export function characterForLook({ sex, outfit }: CharacterAppearance): CharacterId {
  return CHARACTER_BY_OUTFIT[sex][outfit];
}

/** Anyone who keeps a preset's look wears its own clothes, as in the world. */
export function modelFileOf(look: CharacterAppearance): string {
  const preset = presetOf(look);
  return preset ? `Preset_${preset}.glb` : characterModelFile(look);
}

/** Hair that is taken from another model: the first mesh whose name begins so. */
export interface HairModel {
  file: string;
  meshes: readonly string[];
}

const BORROWED_HAIR: Readonly<Partial<Record<CharacterAppearance["hairStyle"], HairModel & { of: string }>>> =
  {
    buzzed: { of: "male", file: "Peasant_Male_Buzzed.glb", meshes: ["Cylinder"] },
    short: { of: "male", file: "Peasant_Male_SimpleParted.glb", meshes: ["Hair_SimpleParted", "Plane"] },
    buns: { of: "female", file: "Peasant_Female_Buns.glb", meshes: ["Hair_Buns"] },
    long: { of: "female", file: "Peasant_Female_Long.glb", meshes: ["Hair_Long"] },
  };

/** The character's own model has no such hair. */
export function hairOverrideModel({ sex, hairStyle }: CharacterAppearance): HairModel | undefined {
  const hair = BORROWED_HAIR[hairStyle];
  return hair && hair.of !== sex ? { file: hair.file, meshes: hair.meshes } : undefined;
}
