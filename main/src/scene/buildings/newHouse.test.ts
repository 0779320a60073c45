import { expect, test } from "vitest";
import { FollowCamera } from "../../engine3d/followCamera";
import { type HouseShow, showNewHouse } from "./newHouse";

const FROM_NORTH = 180;
const house = { id: "house", templateId: "CABIN", version: 1, x: 100, y: 100, rotation: 0 } as const;

/** Somebody finishes a House whose door looks south. Answers from where it is seen then, and at the end, in degrees. */
function finish(own: { x: number; y: number }, meanwhile: (camera: FollowCamera) => void = () => {}) {
  const camera = new FollowCamera();
  const show: HouseShow = {};
  const pass = (complete: boolean, from: number, to: number) => {
    for (let now = from; now < to; now += 50) {
      const built = [{ ...house, complete }];
      camera.track("me", 0, false, false, 0.05);
      showNewHouse(camera, show, { built, structures: built, own, now });
    }
    return Math.round((Math.abs(camera.yaw) * 180) / Math.PI);
  };
  pass(false, 0, 100);
  const shown = pass(true, 100, 4000);
  meanwhile(camera);
  const isShown = Boolean(show.houseShown);
  return [shown, pass(true, 4000, 9000), isShown];
}

const behind = { x: 101.5 * 32, y: 99.5 * 32 };
const before = { x: 101.5 * 32, y: 104 * 32 };

test("a new House is seen from its door, and then again who built it behind it", () => {
  const [shown, later] = finish(behind);
  expect(shown).toBeLessThan(30);
  expect(later).toBe(FROM_NORTH);
});

test("who stands before the door of their new House stays in the picture with it", () => {
  const [shown, later] = finish(before);
  expect(shown).toBeLessThan(45);
  expect(later).toBe(shown);
});

test("who turns the view from their new House keeps it", () => {
  const [, later] = finish(behind, (camera) => camera.rotate(1, 0));
  expect(later).not.toBe(FROM_NORTH);
});

test("a House that is finished far from the player leaves their view alone", () => {
  expect(finish({ x: 101.5 * 32, y: 110 * 32 })).toEqual([FROM_NORTH, FROM_NORTH, false]);
});
