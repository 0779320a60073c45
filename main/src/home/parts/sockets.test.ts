/*
 * Checks socketChoices and isFillable against the Pavilion's own slots: a wished part blocks the
 * other sockets, and a wish for an unknown part counts as none.
 */
import { PAVILION_OPTICS_SLOTS } from "@brindova/content/pavilion";
import { expect, test } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { isFillable, socketChoices } from "./sockets";

const frame = (id: string, variant = "straight") => ({ id, item: "FRAME", variant });

test("one Frame never fits two sockets, and keeps its number", () => {
  const parts = [frame("bent", "bowed"), frame("a"), frame("b")];
  const choices = socketChoices(PAVILION_OPTICS_SLOTS, parts, { 1: "a", 2: "gone" }, DEFAULT_I18N_CONTEXT.t);
  expect(choices.map(({ chosen }) => chosen)).toEqual(["", "a", "", ""]);
  // "b" is third among all Frames, the bowed one included, so it stays "Frame 3" though "a" is
  // taken.
  expect(choices[2].options.map(({ label }) => label)).toEqual(["Choose straight Frame", "Frame 3"]);
  expect(choices.map(isFillable)).toEqual([false, true, true, false]);
});
