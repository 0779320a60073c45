/*
 * Checks which control points the breaker encounter offers as active, each row being a small
 * change to one shared sight.
 */
import { expect, test } from "vitest";
import { type BreakerSight, breakerControlPoints } from "./breaker";

/**
 * Both sluices are held here, so the row without changes expects the call, and at this beat it
 * comes from the south.
 */
const sight: BreakerSight = {
  phase: "bracing",
  beat: 1,
  joined: true,
  west: true,
  east: true,
  beast: { x: 1000, y: 500 },
};
/**
 * Keeps the order of the points, which the comparison tests too.
 */
const activeIn = (changes: Partial<BreakerSight>) =>
  breakerControlPoints({ ...sight, ...changes })
    .filter(({ active }) => active)
    .map(({ control }) => control);

test.each([
  ["from outside only the bell", { joined: false }, ["bell"]],
  ["a sluice that nobody holds", { west: false }, ["west"]],
  ["one side to call from, once both are held", {}, ["south"]],
  ["the exposed vent", { phase: "exposed", vent: "port" }, ["port"]],
  ["nothing else for somebody who braces", { phase: "exposed", vent: "port", yourBrace: "west" }, []],
  ["nothing while it rests", { phase: "resting", joined: false }, []],
] as const)("the encounter offers %s", (_, changes, controls) => {
  expect(activeIn(changes)).toEqual(controls);
});
