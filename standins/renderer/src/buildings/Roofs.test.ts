/*
 * Checks when a roof is lifted and which structures turn into veils instead. The plain cases call
 * isUnder with numbers; the others hand one structure to Structures, run clearSight where sight
 * matters, then read lifted or bulks.
 */
import { PerspectiveCamera } from "three";
import { expect, test } from "vitest";
import type { FrameStructure } from "../records";
import { isUnder } from "./Roofs";
import { Structures } from "./Structures";

/** Eight metres square, in the middle of the world. */
const HALL = { x: 0, z: 0, halfX: 4, halfZ: 4 };

test.each([
  ["over the person's head", { x: 3, z: -3 }, true],
  ["over whoever has just stepped in", { x: 0, z: 3.5 }, true],
  ["in front of them", { x: 0, z: -4.5 }, false],
  ["behind their back, at its very door", { x: 0, z: 4.5 }, false],
])("a roof %s", (_, spot, isLifted) => {
  expect(isUnder(HALL, spot)).toBe(isLifted);
});

test("a lifted roof stays lifted for a step more", () => {
  // The spot is 0.3 m within the edge at 4: short of the 0.4 m needed, but past the 0.1 m that
  // remains after the slack.
  const spot = { x: 3.7, z: 0 };
  expect([isUnder(HALL, spot), isUnder(HALL, spot, 0.3)]).toEqual([false, true]);
});

test.each([
  ["a house opens over whoever stands in it", "CABIN", 1],
  ["the rock of a cave keeps its top over whoever stands in its mouth", "SEA_CAVE", 0],
])("%s", (_, templateId, lifted) => {
  const structures = new Structures();
  const building = { id: "one", templateId, x: 0, y: 0, z: 0, rotation: 0, complete: true, tier: 1 };
  structures.update([building as unknown as FrameStructure], () => 0);
  // Eye and person share one point, so the sight distance is 0 and no ray can meet a roof before
  // it. Only standing under the roof can lift it.
  structures.clearSight(new PerspectiveCamera(), { x: 0, y: 0, z: 0 }, 1);
  expect(structures.lifted.size).toBe(lifted);
});

test.each(["SEA_CAVE", "WAYGATE_PORTAL", "LOOKOUT_WALK"])(
  "%s turns into a veil before the eye",
  (templateId) => {
    const structures = new Structures();
    const building = { id: "one", templateId, x: 0, y: 0, z: 0, rotation: 0, complete: true, tier: 1 };
    structures.update([building as unknown as FrameStructure], () => 0);
    expect(structures.bulks.map(({ isVeiled }) => isVeiled)).toEqual([true]);
  },
);

test.each([
  ["close before the eye opens", 17, 1],
  ["a few steps before the person stays whole", 4, 0],
])("a roof %s", (_, towardsEyeM, lifted) => {
  const structures = new Structures();
  const [place, look] = [
    { x: 0, y: 0, z: towardsEyeM },
    { rotation: 0, complete: true, tier: 1 },
  ];
  structures.update(
    [{ id: "one", templateId: "WORKSHOP", ...place, ...look } as unknown as FrameStructure],
    () => 0,
  );
  const camera = new PerspectiveCamera(50, 16 / 9);
  camera.position.set(0, 7, 24);
  camera.lookAt(0, 1, 0);
  // The rays come from unproject, which reads matrixWorld, and no renderer refreshes that here.
  camera.updateMatrixWorld();
  // The eye is 25 m from the person. A closed roof must meet at least 8 of the 36 rays, as 36 ×
  // 0.22 is 7.92.
  structures.clearSight(camera, { x: 0, y: 0, z: 0 }, 1);
  expect(structures.lifted.size).toBe(lifted);
});
