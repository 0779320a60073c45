/*
 * Checks that a look leads back to its preset, and that new hair breaks the link.
 */
import { CHARACTER_PRESETS, presetAppearance } from "@brindova/content/characters";
import { expect, test } from "vitest";
import { presetOf } from "./signatures";

test("whoever keeps a preset's look is known by it, and who changes a part of it is not", () => {
  const ids = CHARACTER_PRESETS.map(({ id }) => id);
  // Two presets with the same look would fail here too.
  expect(ids.map((id) => presetOf(presetAppearance(id)))).toEqual(ids);
  expect(presetOf({ ...presetAppearance("baker"), hairStyle: "buns" })).toBeUndefined();
});
