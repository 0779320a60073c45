/*
 * Turns a character's look into a single geometry and keeps it for the next person with the same
 * look. `open` parses the pack, and the constructor files its skinned meshes by name. `dress`
 * picks parts by names built from the look, then `sew` joins their points, bakes the colours in
 * and cuts the bone weights down to two bones a point. The bones' rest places are read once, from
 * the first mesh.
 */
import {
  BODY_WEIGHT_OPTIONS,
  type CharacterAppearance,
  HAIR_COLOR_OPTIONS,
  presetOf,
  SKIN_TONE_OPTIONS,
} from "@brindova/content/characters";
import {
  type Bone,
  BufferAttribute,
  BufferGeometry,
  Color,
  type Matrix4,
  type Mesh,
  type SkinnedMesh,
} from "three";
import { GLTFLoader } from "three/addons/loaders/GLTFLoader.js";
import { CLOTH_OF } from "./signatures";

/**
 * `tint` says where the colour comes from: skin and hair take one colour from the look, cloth
 * keeps its point colours unless a preset dyes them, and own keeps them as they are.
 */
interface Part {
  geometry: BufferGeometry;
  tint: "skin" | "hair" | "cloth" | "own";
}

export interface BoneRest {
  name: string;
  parent: number;
  /** From its parent. */
  at: readonly [number, number, number];
  /** From between the feet, in the pose in which all clothes were made. */
  fromFeet: readonly [number, number, number];
}

/**
 * A style without an entry here adds no hair part.
 */
const HAIR_PARTS: Record<string, string> = {
  buzzed: "Cylinder_Buzzed",
  short: "Hair_SimpleParted",
  buns: "Hair_Buns",
  long: "Hair_Long",
};

/** All clothes, heads and hair out of the pack. It sews them into one mesh per look, so that a person is one draw call. */
export class Wardrobe {
  readonly bones: readonly BoneRest[];
  readonly #parts: ReadonlyMap<string, Part>;
  /**
   * Sewn geometries by look and distance; they stay until `dispose`.
   */
  readonly #sewn = new Map<string, BufferGeometry>();

  static async open(pack: ArrayBuffer): Promise<Wardrobe> {
    const { scene } = await new GLTFLoader().parseAsync(pack, "");
    const meshes: SkinnedMesh[] = [];
    scene.traverse((node) => {
      if ((node as SkinnedMesh).isSkinnedMesh) meshes.push(node as SkinnedMesh);
    });
    return new Wardrobe(meshes);
  }

  private constructor(meshes: readonly SkinnedMesh[]) {
    // One skeleton speaks for all, so every mesh must number its bones in the same order. The pack
    // must hold at least one skinned mesh.
    const { skeleton } = meshes[0]!;
    // `parent` is an index into this same list, and -1 for a bone whose parent is not in the
    // skeleton.
    this.bones = skeleton.bones.map((bone, index) => ({
      name: bone.name,
      parent: skeleton.bones.indexOf(bone.parent as Bone),
      at: bone.position.toArray(),
      fromFeet: standing(skeleton.boneInverses[index]!),
    }));
    this.#parts = new Map(meshes.map((mesh) => [mesh.name, { geometry: mesh.geometry, tint: tintOf(mesh) }]));
  }

  /** The mesh of a look. People who look alike share it. From afar it has no face and far fewer points. */
  dress(look: CharacterAppearance, isFar = false): BufferGeometry {
    // The values are joined in the order of the object's fields, so two equal looks share a mesh
    // only if their fields come in the same order.
    const key = `${Object.values(look).join(" ")} ${isFar}`;
    let geometry = this.#sewn.get(key);
    if (!geometry) {
      geometry = sew(this.#partsOf(look, isFar), look);
      this.#sewn.set(key, geometry);
    }
    return geometry;
  }

  /**
   * Weight is a scale for the caller to apply, not a change to the sewn points. An unknown weight
   * leaves the size as it is.
   */
  buildOf({ weight }: CharacterAppearance): { scaleXZ: number; scaleY: number } {
    return BODY_WEIGHT_OPTIONS.find(({ id }) => id === weight) ?? { scaleXZ: 1, scaleY: 1 };
  }

  /**
   * The parts are kept, so a later `dress` would sew anew.
   */
  dispose(): void {
    for (const geometry of this.#sewn.values()) geometry.dispose();
    this.#sewn.clear();
  }

  #partsOf(look: CharacterAppearance, isFar: boolean): Part[] {
    const { sex, outfit, hairStyle, facialHair } = look;
    // A female in the outfit "peasant" gives "Peasant_Female", hence "Skin_Peasant_Female" near
    // and "Skin_Peasant_Female_far" from afar. The names must match those in the pack letter by
    // letter.
    const suffix = `${outfit[0]!.toUpperCase()}${outfit.slice(1)}_${sex === "female" ? "Female" : "Male"}`;
    const names = isFar
      ? [`Skin_${suffix}_far`, `Outfit_${suffix}_far`]
      : [`Skin_${suffix}`, `Outfit_${suffix}`, `Face_${suffix}`, `Brows_${suffix}`];
    // Hair and beard are the same mesh near and far; only face and brows are dropped.
    const hair = HAIR_PARTS[hairStyle];
    if (hair) names.push(hair);
    if (facialHair === "beard") names.push("Hair_Beard");
    const preset = presetOf(look);
    if (preset) names.push(`Own_${preset}${isFar ? "_far" : ""}`);
    // A name that the pack lacks is passed over without an error.
    return names.flatMap((name) => this.#parts.get(name) ?? []);
  }
}

/** Bones are made unturned, so what undoes one is only a way back. */
const standing = ({ elements }: Matrix4): [number, number, number] => [
  -elements[12],
  -elements[13],
  -elements[14],
];

/**
 * Goes by the name of the first material. Whatever matches nothing, or has no material, counts as
 * "own".
 */
function tintOf(mesh: Mesh): Part["tint"] {
  const material = Array.isArray(mesh.material) ? mesh.material[0] : mesh.material;
  if (material?.name.startsWith("MI_Hair")) return "hair";
  if (material?.name.startsWith("MI_Regular")) return "skin";
  return material?.name === "MI_Outfit" ? "cloth" : "own";
}

function sew(parts: readonly Part[], look: CharacterAppearance): BufferGeometry {
  // The arrays cannot grow, so all points are counted before any is copied.
  const count = parts.reduce((sum, { geometry }) => sum + geometry.getAttribute("position").count, 0);
  const position = new Float32Array(count * 3);
  const normal = new Float32Array(count * 3);
  const colour = new Float32Array(count * 4);
  // Three numbers a point: first bone, second bone, and the share of the first.
  const hold = new Float32Array(count * 3);
  const index: number[] = [];
  const ink = new Color();
  const hair = colourOf(HAIR_COLOR_OPTIONS, look.hairColor);
  const skin = colourOf(SKIN_TONE_OPTIONS, look.skinTone);
  const preset = presetOf(look);
  const dyes = preset ? CLOTH_OF[preset] : {};
  let first = 0;
  for (const { geometry, tint } of parts) {
    const from = (name: string) => geometry.getAttribute(name);
    // Null means that each point brings its own colour, so cloth and own parts need a `color`
    // attribute.
    const whole = tint === "hair" ? new Color(hair) : tint === "skin" ? new Color(skin) : null;
    const size = from("position").count;
    for (let point = 0; point < size; point++) {
      const at = first + point;
      for (let axis = 0; axis < 3; axis++) {
        position[at * 3 + axis] = from("position").getComponent(point, axis);
        normal[at * 3 + axis] = from("normal").getComponent(point, axis);
      }
      hold.set(strongestHold(from("skinIndex"), from("skinWeight"), point), at * 3);
      if (whole) ink.copy(whole);
      else ink.fromBufferAttribute(from("color") as BufferAttribute, point).convertLinearToSRGB();
      // A dye applies only where the point's colour equals its key exactly: for the gardener,
      // 0x8a5b38 becomes 0x7a4a73. A dye of 0 would count as none.
      const dye = tint === "cloth" && dyes[ink.getHex()];
      if (dye) ink.set(dye);
      // Fills three of the four numbers; the fourth stays 0.
      ink.toArray(colour, at * 4);
    }
    // Corners count from the start of their own part, so they are shifted by the points already
    // sewn: after a part of 100 points, corner 5 becomes 105. Each part must have an index.
    for (const corner of geometry.index!.array) index.push(first + corner);
    first += size;
  }
  const sewn = new BufferGeometry();
  sewn.setAttribute("position", new BufferAttribute(position, 3));
  sewn.setAttribute("normal", new BufferAttribute(normal, 3));
  sewn.setAttribute("color", new BufferAttribute(colour, 4));
  sewn.setAttribute("hold", new BufferAttribute(hold, 3));
  sewn.setIndex(index);
  return sewn;
}

type Values = { getComponent(index: number, component: number): number };

/** The two bones that hold a point most, and the share of the first. */
function strongestHold(
  bones: Values,
  shares: Values,
  point: number,
): [first: number, second: number, share: number] {
  // Sorted because the strongest bone need not come first in the pack.
  const held = [0, 1, 2, 3]
    .map((place) => ({ bone: bones.getComponent(point, place), share: shares.getComponent(point, place) }))
    .sort((a, b) => b.share - a.share);
  const [first, second] = [held[0]!, held[1]!];
  // The two shares are scaled to sum to 1 again, since the weaker bones are dropped. Of 0.6, 0.2,
  // 0.15 and 0.05 the first keeps 0.6 / 0.8 = 0.75, which leaves 0.25 for the second.
  return [first.bone, second.bone, first.share / (first.share + second.share)];
}

/**
 * An id that is not among the options gets a plain brown instead of failing.
 */
const colourOf = (options: readonly { id: string; hex: string }[], wanted: string): string =>
  options.find(({ id }) => id === wanted)?.hex ?? "#a08060";
