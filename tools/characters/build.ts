/*
 * Builds the character models and writes them as binary glTF files as soon as the module runs.
 * Each mesh pairs a name and a material with flesh from the head, outfit and preset builders, and
 * `write` turns a list of them into one file. Outfits come first, then presets, the shared
 * animations, and one pack that holds the pieces side by side. Everything runs from top to bottom,
 * so the folders and `facialHair` must exist before the writes that use them.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { CHARACTER_PRESETS, type CharacterId, presetAppearance } from "@brindova/content/characters";
import { Euler, Quaternion } from "three";
import { CYCLE_SECONDS, MOVEMENTS, type MovementName } from "../../standins/renderer/src/people/poses";
import { CLOTH_OF } from "../../standins/renderer/src/people/signatures";
import { sparingly } from "./Flesh";
import { type Clip, type FigureMesh, writeGlb } from "./glb";
import { beard, brows, bunHair, buzzedHair, face, headSkin, longHair, partedHair } from "./head";
import { bareSkin, clothes, type Outfit } from "./outfits";
import { ownThings } from "./presets";
import { BONES, type BoneName } from "./skeleton";

const ROOT = resolve(import.meta.dirname, "../..");
const MODELS = join(ROOT, "main/public/models/characters");
const OUTFITS: readonly Outfit[] = ["Peasant", "Ranger", "Noble", "Wizard"];

const HAIR = {
  Long: { name: "Hair_Long", make: longHair },
  Buns: { name: "Hair_Buns", make: bunHair },
  SimpleParted: { name: "Hair_SimpleParted", make: partedHair },
  Buzzed: { name: "Cylinder_Buzzed", make: buzzedHair },
};

const HAIR_OF = {
  bald: "Buzzed",
  buzzed: "Buzzed",
  short: "SimpleParted",
  buns: "Buns",
  long: "Long",
} as const;

const hair = (style: keyof typeof HAIR): FigureMesh => ({
  name: HAIR[style].name,
  material: "MI_Hair",
  flesh: HAIR[style].make(),
});

/** All but the hair. In the renderer's pack every outfit lies side by side, so there the names tell them apart. */
function figure(outfit: Outfit, female: boolean, suffix = ""): FigureMesh[] {
  // `headSkin` appends to the flesh that `bareSkin` returned, so both end up in one mesh.
  const skin = bareSkin(outfit, female);
  headSkin(skin, female);
  // `farFigure` keeps the first two entries, so skin and outfit have to stay in front.
  return [
    { name: `Skin${suffix}`, material: "MI_Regular_Skin", flesh: skin },
    { name: `Outfit${suffix}`, material: "MI_Outfit", flesh: clothes(outfit, female) },
    { name: `Face${suffix}`, material: "MI_Face", flesh: face(female) },
    { name: `Brows${suffix}`, material: "MI_Hair_Brows", flesh: brows(female) },
  ];
}

/** Somebody in a preset's own clothes, with all that its look needs. */
function presetModel(id: CharacterId): FigureMesh[] {
  const { sex, outfit, hairStyle } = presetAppearance(id);
  const name = (outfit[0]!.toUpperCase() + outfit.slice(1)) as Outfit;
  const meshes = figure(name, sex === "female");
  const cloth = meshes.find(({ material }) => material === "MI_Outfit")!.flesh;
  // Object keys are strings, hence `Number`. The pairs run one after another on the same flesh, so
  // a colour just put in is dyed again if a later pair starts from it.
  for (const [from, to] of Object.entries(CLOTH_OF[id])) cloth.dye(Number(from), to);
  const things: FigureMesh = { name: "Own", material: "MI_Own", flesh: ownThings(id) };
  // Flesh to which nothing was added is dropped, because the writer takes the bounds of the
  // positions and cannot do so for an empty list.
  return [...meshes, hair(HAIR_OF[hairStyle]), facialHair, things].filter(({ flesh }) => !flesh.isEmpty);
}

/** Nobody sees a face from afar. */
const farFigure = (outfit: Outfit, female: boolean, suffix: string): FigureMesh[] =>
  sparingly(() => figure(outfit, female, suffix)).slice(0, 2);

function clip(name: string, movement: MovementName): Clip {
  // Sixteen steps need seventeen poses, the last of them at a full turn to close the loop. Key 4,
  // for example, lies at phase π/2 and a quarter of the cycle's seconds.
  const keys = 16;
  const poses = Array.from({ length: keys + 1 }, (_, key) => MOVEMENTS[movement]((key / keys) * Math.PI * 2));
  // The first pose decides which bones get a track, so it has to name every bone that the movement
  // turns.
  const bones = Object.keys(poses[0]!.turns) as BoneName[];
  // A translation track replaces the node's own translation, so each pose's hip offset is added to
  // the rest position.
  const rest = BONES.Hips.at;
  return {
    name,
    times: poses.map((_, key) => (key / keys) * CYCLE_SECONDS[movement]),
    turns: Object.fromEntries(
      bones.map((bone) => [
        bone,
        poses.map(({ turns }) => {
          const [x, y, z] = turns[bone] ?? [0, 0, 0];
          // glTF wants rotations as quaternions in the order x, y, z, w, which is what `toArray`
          // gives.
          const turn = new Quaternion().setFromEuler(new Euler(x, y, z, "YXZ"));
          return turn.toArray() as [number, number, number, number];
        }),
      ]),
    ),
    hips: poses.map(({ hips }) => [rest[0]! + hips[0], rest[1]! + hips[1], rest[2]! + hips[2]] as const),
  };
}

mkdirSync(MODELS, { recursive: true });
const write = (path: string, meshes: readonly FigureMesh[], clips?: readonly Clip[]) => {
  const bytes = writeGlb(meshes, clips);
  writeFileSync(path, bytes);
  const triangles = meshes.reduce((sum, { flesh }) => sum + flesh.index.length / 3, 0);
  console.log(
    `${path.slice(ROOT.length + 1)}: ${Math.round(bytes.length / 1024)} KB, ${triangles} triangles`,
  );
};

const facialHair: FigureMesh = { name: "Hair_Beard", material: "MI_Hair", flesh: beard() };
for (const outfit of OUTFITS) {
  for (const style of ["Long", "Buns"] as const) {
    write(join(MODELS, `${outfit}_Female_${style}.glb`), [...figure(outfit, true), hair(style), facialHair]);
  }
  for (const style of ["Buzzed", "SimpleParted"] as const) {
    write(join(MODELS, `${outfit}_Male_${style}.glb`), [...figure(outfit, false), hair(style), facialHair]);
  }
}
for (const { id } of CHARACTER_PRESETS) write(join(MODELS, `Preset_${id}.glb`), presetModel(id));
// With no meshes, the file holds just the bone nodes and the three clips.
write(
  join(MODELS, "animations.glb"),
  [],
  [clip("Idle_Loop", "idle"), clip("Walk_Loop", "walk"), clip("Jog_Fwd_Loop", "jog")],
);

const wardrobe = OUTFITS.flatMap((outfit) => [
  ...figure(outfit, true, `_${outfit}_Female`),
  ...figure(outfit, false, `_${outfit}_Male`),
  ...farFigure(outfit, true, `_${outfit}_Female_far`),
  ...farFigure(outfit, false, `_${outfit}_Male_far`),
]);
/** What tells a preset from others in its outfit. */
const things = CHARACTER_PRESETS.flatMap(({ id }) => [
  { name: `Own_${id}`, material: "MI_Own", flesh: ownThings(id) },
  { name: `Own_${id}_far`, material: "MI_Own", flesh: sparingly(() => ownThings(id)) },
]).filter(({ flesh }) => !flesh.isEmpty);
const hairs = (Object.keys(HAIR) as (keyof typeof HAIR)[]).map(hair);
mkdirSync(join(ROOT, "standins/renderer/assets"), { recursive: true });
write(join(ROOT, "standins/renderer/assets/people.glb"), [...wardrobe, ...hairs, facialHair, ...things]);
