/*
 * Checks the rules that lead from looks to characters, borrowed hair and visible meshes, with
 * plain values and no loaded model.
 */
import { type CharacterAppearance, presetAppearance } from "@brindova/content/characters";
import { expect, test } from "vitest";
import { isWorn } from "./characterRig";
import { characterForLook, hairOverrideModel } from "./looks";

const look = (changes: Partial<CharacterAppearance>) => ({ ...presetAppearance(), ...changes });

test("outfits stand for the world's characters", () => {
  expect(characterForLook(look({ sex: "male", outfit: "wizard" }))).toBe("sailor");
  expect(characterForLook(look({ sex: "female", outfit: "wizard" }))).toBe("naturalist");
});

// Each hair has a home sex and is borrowed only by the other: `short` is male, so only the female
// row gets a file.
test.each([
  ["female", "short", "Peasant_Male_SimpleParted.glb"],
  ["male", "long", "Peasant_Female_Long.glb"],
  ["male", "short", undefined],
  ["female", "bald", undefined],
] as const)("a %s character borrows %s hair from %s", (sex, hairStyle, file) => {
  expect(hairOverrideModel(look({ sex, hairStyle }))?.file).toBe(file);
});

// The first `Hair_Buns` row holds only while the preset is not bald.
test.each([
  ["Wizard_Head_Hood", true, false],
  ["Hair_Beard", true, true],
  ["Hair_Buns", true, false],
  ["Hair_Buns", false, true],
  ["Body", true, undefined],
])("of a bearded character the mesh %s, with borrowed hair %s, shows: %s", (mesh, isBorrowed, shows) => {
  expect(isWorn(mesh, look({ facialHair: "beard" }), isBorrowed)).toBe(shows);
});
