/*
 * Checks the way from a raw appearance to what is drawn: the repair against a preset, the model
 * file chosen for the result, and the preset or portrait by which a look is known. The portrait
 * cases depend on the weights in unlikeness and on the preset rows, so a change to either can move
 * an expected name.
 */
import { expect, test } from "vitest";
import {
  CHARACTER_PRESETS,
  characterModelFile,
  DEFAULT_APPEARANCE,
  normalizeAppearance,
  portraitOf,
  presetAppearance,
  presetOf,
} from "./characters";

test("an appearance from outside keeps what is valid and takes the rest from the preset", () => {
  // "Fair" fails because ids are compared with their case, "constructor" because it is sought in a
  // list and not as a key, and tail because it is no part of an appearance.
  const stored = { sex: "female", skinTone: "Fair", hairStyle: "long", outfit: "constructor", tail: "broad" };
  expect(normalizeAppearance(stored, "beava")).toEqual({
    ...presetAppearance("beava"),
    sex: "female",
    hairStyle: "long",
  });
  expect([null, "x", 3].map((value) => normalizeAppearance(value))).toEqual(
    Array(3).fill(presetAppearance("sailor")),
  );
  // An inherited name such as toString must count as an unknown preset.
  expect(presetAppearance("toString")).toEqual(DEFAULT_APPEARANCE);
});

test.each([
  [{}, "Peasant_Male_SimpleParted.glb"],
  [{ hairStyle: "buzzed", outfit: "wizard" }, "Wizard_Male_Buzzed.glb"],
  [{ sex: "female", hairStyle: "bald", outfit: "ranger" }, "Ranger_Female_Buns.glb"],
])("the model of %j is %s", (change, file) => {
  expect(characterModelFile(normalizeAppearance({ ...DEFAULT_APPEARANCE, ...change }))).toBe(file);
});

test("whoever keeps a preset's look is known by it, and who changes a part of it is not", () => {
  const ids = CHARACTER_PRESETS.map(({ id }) => id);
  // This holds only while no two presets share a look, as presetOf gives the first match.
  expect(ids.map((id) => presetOf(presetAppearance(id)))).toEqual(ids);
  expect(presetOf({ ...presetAppearance("baker"), hairStyle: "buns" })).toBeUndefined();
});

test.each([
  ["keeps a preset's look", "sailor", presetAppearance("beava"), "beava"],
  ["has no look of their own", "baker", undefined, "baker"],
  ["is new", undefined, undefined, "sailor"],
  [
    "is a red-haired man in green",
    "surveyor",
    { ...presetAppearance("surveyor"), hairColor: "copper", skinTone: "fair" },
    "boatwright",
  ],
  [
    "is the first character with red hair and in green",
    "surveyor",
    { ...presetAppearance("sailor"), hairColor: "copper", outfit: "ranger" },
    "boatwright",
  ],
  [
    "has a red beard and green clothes",
    "sailor",
    { ...presetAppearance("sailor"), hairColor: "copper", outfit: "ranger", facialHair: "beard" },
    "boatwright",
  ],
  [
    "is a white-haired man with a beard and a long coat",
    "sailor",
    { ...presetAppearance("fisherman"), outfit: "noble" },
    "mapmaker",
  ],
  [
    "is a dark-haired woman in rags",
    "mechanic",
    { ...presetAppearance("mechanic"), skinTone: "light", hairStyle: "long" },
    "potter",
  ],
])("the portrait of somebody who %s", (_, characterId, appearance, portrait) => {
  expect(portraitOf(characterId, appearance)).toBe(portrait);
});
