/*
 * Places a player among box-shaped houses and checks which way the camera turns, mostly by the
 * bearing in radians that the outlook functions return. Those score 48 bearings, 7.5 degrees
 * apart, so the expectations are ranges, and exact only where the view should not turn at all. The
 * last two tests go elsewhere: one to the stop before a door, one to a real FollowCamera that has
 * to be tracked step by step.
 */
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import type { WorldStructure } from "@brindova/rules/game/structures";
import { expect, test } from "vitest";
import { normaliseAngle } from "../../engine3d/angles";
import { FollowCamera } from "../../engine3d/followCamera";
import { stopBeforeDoor } from "./doorways";
import { bearingOnPlan, bearingTowards, isPlanSeen, showPlan } from "./outlook";

/**
 * The width decides more than the shape: below 600 the view counts as narrow, which allows less
 * room at the bottom but keeps no corner free for the building card.
 */
const DESK = { width: 1280, height: 720, zoom: 1.3 };
const PHONE = { width: 390, height: 844, zoom: 0.95 };
const own = { x: 3200, y: 3200 };

/** Three tiles wide, with its middle so many tiles east and south of the player. */
const house = (east: number, south: number): WorldStructure => ({
  id: `${east},${south}`,
  templateId: "CABIN",
  version: 1,
  x: 98.5 + east,
  y: 98.5 + south,
  rotation: 0,
});
const lantern = (east: number, south: number) =>
  ({ templateId: "LANTERN", x: 99.5 + east, y: 99.5 + south, rotation: 0 }) as const;
const workshop = { templateId: "WORKSHOP", x: 101, y: 98, rotation: 0 } as const;

/** A camera at 0 degrees stands south of the player, at 90 east. */
test.each([
  ["stays where a plan is in open view", DESK, lantern(1, -1), [], (turned: number) => turned === 0],
  [
    "leaves the house that hides a plan",
    DESK,
    lantern(0, -6),
    [house(0, -3)],
    (turned: number) => turned > 15,
  ],
  [
    "leaves the house before the player",
    DESK,
    lantern(1, -1),
    [house(0, 4)],
    (turned: number) => turned > 15,
  ],
  ["shows both sides of a wide plan", PHONE, workshop, [], (turned: number) => turned > 25 && turned < 120],
  ["leaves no plan below the screen", DESK, lantern(0, 6), [], (turned: number) => turned > 30],
])("the camera %s", (_, screen, plan, structures, isRight) => {
  // A turn to either side will do, so only its size in degrees is judged.
  const bearing = bearingOnPlan({ own, structures, screen }, plan, 0);
  expect((Math.abs(normaliseAngle(bearing)) * 180) / Math.PI).toSatisfy(isRight);
});

test("a plan beside the camera is not taken for seen, though no turn of the view would show it", () => {
  const atGreenhouse = { x: 2_397_529, y: 3_098_347 };
  const around = { own: atGreenhouse, structures: CRAFT_QUARTER_BUILDINGS, screen: DESK };
  const scarecrow = { templateId: "SCARECROW", x: 74_918, y: 96_827, rotation: 0 } as const;
  const fromWest = -Math.PI / 2;
  // The search starts at the present bearing and leaves it only for a cheaper one, so an unchanged
  // result does not prove that the plan is seen.
  expect(bearingOnPlan(around, scarecrow, fromWest)).toBe(fromWest);
  expect(isPlanSeen(around, scarecrow, fromWest)).toBe(false);
  expect(isPlanSeen(around, { ...scarecrow, x: 74_921, y: 96_822 }, fromWest)).toBe(true);
});

test("whoever is led somewhere sees it and themselves, and not a roof", () => {
  const north = { x: 0, y: -2000 };
  const towards = (structures: WorldStructure[]) =>
    Math.abs(bearingTowards({ own, structures, screen: PHONE }, north));
  // At 2000 units north is beyond WITHIN_SIGHT, so only the direction counts and there is no mark
  // to keep in view.
  expect(towards([house(0, -5)])).toBe(0);
  expect(towards([house(0, 5)])).toBeGreaterThan(0.2);
  expect(towards([house(0, 5)])).toBeLessThan(1.6);
});

test("who stands at a door and looks for the boat behind the house's back has it before them", () => {
  const boat = { x: -69, y: -284 };
  const structures = [house(0, 2), house(-5, 2)];
  // The boat is about 292 units off, near enough to be a mark. If the best bearing hides it, the
  // nearest one that shows it is taken, even at the player's cost.
  const yaw = bearingTowards({ own, structures, screen: DESK }, boat);
  expect(Math.abs(normaliseAngle(yaw - Math.atan2(-boat.x, -boat.y)))).toBeLessThan(0.8);
});

test("what grows beside the rock of a cave is no way to its mouth", () => {
  const [{ x, y }] = SEA_CAVE_ENTRANCES;
  const bush = { x: x - 54, y: y - 21 };
  expect(stopBeforeDoor(bush, [])).toEqual(bush);
});

test("the view rests as soon as a plan is chosen, whatever it was turning to", () => {
  const followCamera = new FollowCamera();
  const pass = () => followCamera.track("me", 0, false, false, 0.1);
  pass();
  followCamera.gaze({ x: 1, y: 0 }, false);
  pass();
  // The empty record has no framed plan yet; with the same template in it, showPlan would return
  // before touching the camera.
  showPlan({ followCamera }, {}, { preview: lantern(1, 1) }, { own, structures: [], screen: DESK });
  const { yaw } = followCamera;
  pass();
  expect(followCamera.yaw).toBeCloseTo(yaw);
});
