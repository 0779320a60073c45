import { expect, test } from "vitest";
import { FollowCamera } from "../../engine3d/followCamera";
import { bearingOn, type Outlook, openBearing, showPlan } from "./outlook";

const beside = { plan: { x: 40, y: -40 }, radius: 16, buildings: [] };
const behindHouse = {
  plan: { x: 0, y: -160 },
  radius: 16,
  buildings: [{ centre: { x: 0, y: -80 }, radius: 48 }],
};
const workshop = { plan: { x: 96, y: 0 }, radius: 64, buildings: [] };
const farPlot = { plan: { x: 0, y: 200 }, radius: 32, buildings: [] };
const house = { plan: { x: 0, y: 80 }, radius: 48, buildings: [] };

/** A camera at 0 degrees stands south of the player, at 90 east. */
test.each<[string, Outlook, number, (turned: number) => boolean]>([
  ["stays where a plan is in open view", beside, 200, (turned) => turned === 0],
  ["leaves the house that hides a plan", behindHouse, 0, (turned) => Math.abs(turned) > 15],
  ["stays where one sees the back of a house behind oneself", house, 180, (turned) => turned === 0],
  [
    "shows both sides of a wide plan",
    workshop,
    0,
    (turned) => Math.abs(turned) > 50 && Math.abs(turned) < 90,
  ],
  ["leaves no plan below the screen", farPlot, 0, (turned) => Math.abs(turned) > 50],
])("the camera %s", (_, outlook, degrees, isRight) => {
  const yaw = (degrees * Math.PI) / 180;
  expect(((bearingOn(outlook, yaw) - yaw) * 180) / Math.PI).toSatisfy(isRight);
});

test("whoever comes ashore before a house is not seen through its roof", () => {
  const buildings = [{ centre: { x: 0, y: 300 }, radius: 48 }];
  expect(Math.abs(openBearing(buildings, 0))).toBeGreaterThan(0.2);
  expect(openBearing(buildings, Math.PI)).toBe(Math.PI);
  const friend = { x: -40, y: 100 };
  const alone = openBearing(buildings, 0);
  expect(openBearing(buildings, 0, [friend]), "nor is the friend whom they visit").toBeCloseTo(-alone);
});

test("the view rests as soon as a plan is chosen, whatever it was turning to", () => {
  const followCamera = new FollowCamera();
  const pass = () => followCamera.track("me", 0, false, false, 0.1);
  pass();
  followCamera.gaze({ x: 1, y: 0 }, false);
  pass();
  const preview = { templateId: "CABIN", x: 100, y: 104, rotation: 0 } as const;
  showPlan({ followCamera }, {}, { preview }, { x: 101.5 * 32, y: 103 * 32 });
  const { yaw } = followCamera;
  pass();
  expect(followCamera.yaw).toBeCloseTo(yaw);
});
