/*
 * Checks the creatures' looks through small pure functions: names that lead to bodies, marks of
 * courage, lights, spurts and steps. Bodies are compared by their geometry alone, so nothing has
 * to be drawn.
 */
import { PREDATOR_MODELS } from "@brindova/content/predators";
import { CRITTER_SPECIES } from "@brindova/content/tunnel-maze/tables";
import { expect, test } from "vitest";
import { Sculpture } from "../shapes/Sculpture";
import { lightsLeft } from "../things/nodes";
import { spurtPart } from "../things/Spurts";
import { beastFor, beastShape } from "./beasts";
import { resolveMarks } from "./Creatures";
import { midStep, stepAfter } from "./gait";

test("every hunter of the open land and every creature of the caves has a body of its own", () => {
  const models = [...PREDATOR_MODELS, ...CRITTER_SPECIES];
  // A model without a body of its own would come back as "?".
  expect(models.map((model) => beastFor(model, "?"))).toEqual(models);
  const tiers = ["adult", "alpha", "colossal"].map((tier) => beastShape("wolf", tier)!);
  // The first model is left out because the wolf comes in with its three tiers; this counts on the
  // wolf leading the list.
  const bodies = [...models.slice(1).map((model) => beastShape(model, "adult")!), ...tiers];
  // The number of corners stands for the shape. Two different bodies may share one by chance, so a
  // single match is let through.
  const corners = bodies.map((body) => body.geometry().getAttribute("position").count);
  expect(new Set(corners).size).toBeGreaterThanOrEqual(bodies.length - 1);
});

test.each([
  [3, 5, "●●●○○"],
  [0, 2, "○○"],
  [1, 50, "●○○○○○○○"],
])("a hunter with %i of %i courage shows %s", (left, most, marks) => {
  expect(resolveMarks(left, most)).toBe(marks);
});

test.each([
  [undefined, undefined, 6],
  [3, 3, 6],
  [1, 3, 2],
  [1, 40, 1],
])("a place with %s of %s harvests left has %i lights", (remaining, maxHarvests, lights) => {
  expect(lightsLeft({ remaining, maxHarvests })).toBe(lights);
});

test("a spring spurts once in its interval", () => {
  expect([0, 1.6, 5, 18, 19.6].map((now) => spurtPart(now, 18))).toEqual([
    0,
    0.5,
    null,
    0,
    expect.closeTo(0.5),
  ]);
});

test("legs go apart by turns, and the back stays where it is", () => {
  // The box reaches from 0 to 1 with the hip at 0.5, so only its lower corners may move.
  const cornersOf = (step: number) =>
    midStep(new Sculpture().box([1, 1, 1], [1, 0, 1], 0), { hip: 0.5, reach: 0.3 }, step)
      .geometry()
      .getAttribute("position");
  const [rest, left] = [cornersOf(0), cornersOf(1)];
  for (let corner = 0; corner < rest.count; corner++)
    expect(left.getZ(corner) - rest.getZ(corner)).toBeCloseTo(rest.getY(corner) > 0.5 ? 0 : 0.3);
  // Four poses make up a stride of 1.5 m, so 1.6 is back at the first.
  expect([0, 0.4, 0.8, 1.2, 1.6].map((metres) => stepAfter(metres, 1.5))).toEqual([1, 0, -1, 0, 1]);
});
