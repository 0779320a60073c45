/*
 * Checks the locomotion step, the search for ledges and the tuning against a made-up landscape.
 * The mocks for terrain and water read the shared object land at each call, so a test changes the
 * world by writing to it, even between two steps. Both land and the tuning outlive a test, and
 * beforeEach puts them back.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createLocomotionState, type LocomotionState } from "./state";
import { type LocomotionContext, type LocomotionInput, locomotionSpeed, stepLocomotion } from "./step";
import {
  applyLocomotionConfig,
  DEFAULT_LOCOMOTION_SPEEDS,
  DEFAULT_LOCOMOTION_TUNING,
  getLocomotionSpeeds,
  getLocomotionTuning,
} from "./tuning";
import { findVaultTarget } from "./vault";

/**
 * vi.mock factories are lifted above the imports, so what they use has to be hoisted with them; a
 * plain const would not be set yet.
 */
const land = vi.hoisted(() => ({ heightAt: (_x: number): number => 0, waterDepthM: 0, coastDist: 100 }));
vi.mock("@brindova/content/world-terrain/sampler", () => ({
  isWalkableAt: () => true,
  sampleTerrain: (x: number) => ({ heightM: land.heightAt(x), coastDist: land.coastDist }),
}));
vi.mock("@brindova/content/water-immersion", () => ({
  sampleWater: () => ({
    isWet: land.waterDepthM > 0,
    depthM: land.waterDepthM,
    surfaceHeightM: 0,
    velocityMps: { x: 1, y: 0, z: 2 },
  }),
}));

beforeEach(() => {
  // Assigned in place, because the mocks hold this very object.
  Object.assign(land, { heightAt: () => 0, waterDepthM: 0, coastDist: 100 });
  applyLocomotionConfig(
    { speeds: DEFAULT_LOCOMOTION_SPEEDS, tuning: DEFAULT_LOCOMOTION_TUNING },
    { revision: 0 },
  );
});

const step = (
  state: Partial<LocomotionState>,
  input: Partial<LocomotionInput> = {},
  context: Partial<LocomotionContext> = {},
) =>
  stepLocomotion(
    { ...createLocomotionState(), ...state },
    { direction: { x: 0, y: 0 }, ...input },
    { ms: 50, nowMs: 1000, ...context },
  );

// The first two sticks have the lengths 0.5 and 5: half of the jog's 220 is 110, and a length
// above 1 counts as 1. The multiplier of 0.2 still gives 88, which is 0.4 of 220. Exhaustion ends
// between 11 and 12 points of stamina.
test.each([
  ["half a stick is half the speed", {}, { direction: { x: 0.3, y: 0.4 } }, {}, { speedWu: 110 }],
  ["a long vector is full speed", {}, { direction: { x: 3, y: 4 } }, {}, { speedWu: 220 }],
  ["a broken stick stands still", {}, { direction: { x: Number.NaN, y: 0 } }, {}, { speedWu: 0 }],
  ["a heavy load still moves", {}, { direction: { x: 1, y: 0 } }, { moveMultiplier: 0.2 }, { speedWu: 88 }],
  [
    "no breath, no sprint",
    {},
    { direction: { x: 1, y: 0 }, gait: "sprint" },
    { stamina: 0 },
    { speedWu: 220, sprintActive: false },
  ],
  [
    "exhaustion lasts until some breath is back",
    { sprintExhausted: true },
    { gait: "sprint" },
    { stamina: 11 },
    { state: { gait: "jog", sprintExhausted: true } },
  ],
  [
    "then sprinting works again",
    { sprintExhausted: true },
    { gait: "sprint" },
    { stamina: 12 },
    { state: { gait: "sprint", sprintExhausted: false } },
  ],
  [
    "a jump while operating is used up",
    {},
    { jumpSeq: 3 },
    { operating: true },
    { jumped: false, state: { lastJumpSeq: 3, zM: 0 } },
  ],
  [
    "a jump breaks the sitting",
    {},
    { jumpSeq: 1 },
    { sitting: true },
    { jumped: true, state: { emote: "none" } },
  ],
  [
    "moving on a seat keeps it",
    {},
    { direction: { x: 1, y: 0 } },
    { sitting: true },
    { state: { emote: "sit" } },
  ],
  [
    "rest keeps the jump for later",
    { lastJumpSeq: 1 },
    { jumpSeq: 2 },
    { resting: true },
    { pose: "lie", state: { lastJumpSeq: 1 } },
  ],
] as const)("%s", (_, state, input, context, result) => {
  expect(step(state, input as LocomotionInput, context)).toMatchObject(result);
});

test("a jump from flat ground lands once, after 23 steps", () => {
  let result = step({}, { jumpSeq: 1 });
  let steps = 1;
  // The same jumpSeq goes in with every step and must not start a second jump. Counting the
  // take-off, 23 steps of 50 ms are 1.15 seconds.
  while (!result.state.grounded) {
    result = step(result.state, { jumpSeq: 1 });
    steps++;
  }
  expect(steps).toBe(23);
  expect(result.landedDropM).toBeCloseTo(1.5678, 4);
  expect(result.pose).toBe("idle");
});

test("deep water carries, shallow water slows, and a hill above a river is dry", () => {
  const sea = { openWorld: true, worldX: 0, worldY: 0 };
  land.waterDepthM = 1.15;
  const floating = step({ zM: 0.15, grounded: true }, {}, sea);
  expect(floating).toMatchObject({ pose: "tread", state: { vxWu: 7.2, vyWu: 14.4 } });
  expect(step({}, { jumpSeq: 1 }, sea).state.vzMps).toBeGreaterThan(4);
  // With 0 ms gravity has no time to act, so this is the bare push-off speed.
  const afloat = step({ grounded: false, swimMode: "swim" }, { jumpSeq: 1 }, { ...sea, ms: 0 });
  expect(afloat.state.vzMps).toBeCloseTo(4.592, 6);
  land.waterDepthM = 0.5;
  expect([0.05, 0.12].map((zM) => step({ zM }, {}, sea).state.swimMode)).toEqual(["wade", "dry"]);
  // The water still reports a depth of 0.5, but the ground now lies at 0.7, above the surface at
  // 0.
  land.heightAt = () => 0.7;
  expect(step({}, {}, sea).state.swimMode).toBe("dry");
  expect(locomotionSpeed({ gait: "jog", stance: "stand", swimMode: "swim" })).toBeCloseTo(136.4, 6);
});

test("only a high ledge stops somebody in the air", () => {
  const ledge = (heightM: number) => {
    // The ground rises beyond x = 10. From 0.5 m up, a ledge of 1.9 m is found and one of 2.0 m is
    // not.
    land.heightAt = (x) => (x > 10 ? heightM : 0);
    return findVaultTarget({ x: 0, y: 0 }, { x: 1, y: 0 }, 0.5, false)?.x;
  };
  expect([1.9, 2.0].map(ledge)).toEqual([18, undefined]);
  expect(findVaultTarget({ x: 0, y: 0 }, { x: 1, y: 0 }, 0, false)).toBeUndefined();
});

test("the server's tuning stays in its bounds, and what it leaves out keeps its value", () => {
  // A numeric string is read as a number, 1000 is cut to 500, 5.556 is rounded to 5.56 and -3 is
  // raised to 0.
  applyLocomotionConfig({
    speeds: { walk: "150", jog: 1000 },
    tuning: { jumpVelocityMps: 5.556, sprintStaminaPerSec: -3 },
  });
  // Neither an array nor a word is taken for a number, although Number([40]) would be 40: walk
  // keeps the 150 of the call before, and sprint its 380.
  const config = applyLocomotionConfig(
    { speeds: { walk: [40], sprint: "fast" } },
    { revision: 7.9, updatedBy: "mira" },
  );
  expect(config).toMatchObject({
    revision: 7,
    updatedBy: "mira",
    speeds: { walk: 150, jog: 500, sprint: 380 },
    tuning: { jumpVelocityMps: 5.56, sprintStaminaPerSec: 0 },
  });
  expect(getLocomotionSpeeds()).toMatchObject({ avatar: 500, flotilla: 360 });
  expect(getLocomotionTuning().gravityMps2).toBe(9.81);
});
