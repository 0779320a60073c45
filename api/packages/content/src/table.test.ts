/*
 * Checks that a content table answers to no inherited name and that arrays nested in its rows
 * refuse changes.
 */
import { expect, test } from "vitest";
import { table } from "./table";

test("a table finds nothing under the names that every object answers to", () => {
  const towns = table({ COVE: { name: "Cove", docks: [1, 2] } });
  expect((towns as Record<string, unknown>).constructor).toBeUndefined();
  expect(() => (towns.COVE.docks as number[]).push(3)).toThrow(TypeError);
});
