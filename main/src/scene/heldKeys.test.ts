/*
 * Checks that letting go of Cmd empties HeldKeys, and that deleting an undefined code gives false
 * and throws nothing.
 */
import { expect, test } from "vitest";
import { HeldKeys } from "./heldKeys";

test("whoever touches Cmd in a run does not run on for ever", () => {
  const held = new HeldKeys().add("KeyW").add("MetaLeft");
  held.delete("MetaLeft");
  held.countStep();
  expect([...held]).toEqual([]);
});

test("a browser that fills in a form lets go of keys without a place", () => {
  expect(new HeldKeys().delete(undefined as never)).toBe(false);
});
