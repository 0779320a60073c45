/*
 * Runs showNewHouse frame by frame against a real FollowCamera, to see when the view turns to a
 * finished House and when it stays. The player's place and the scenery vary from test to test,
 * while the house stays the same. Most tests go through finish(), which first shows the house
 * unfinished and then complete.
 */
import type { SolidThing } from "@brindova/content/scenery/solids";
import { beforeEach, expect, test, vi } from "vitest";
import { FollowCamera } from "../../engine3d/followCamera";
import { type HouseShow, showNewHouse } from "./newHouse";

let scenery: SolidThing[] = [];
// The mock reads scenery at each call, so a test can change it between two runs.
vi.mock("@brindova/content/scenery/around", () => ({ solidsAround: () => scenery }));
beforeEach(() => {
  scenery = [];
});

const screen = { width: 1280, height: 720, zoom: 1.3 };
const FROM_NORTH = 180;
const house = { id: "house", templateId: "CABIN", version: 1, x: 100, y: 100, rotation: 0 } as const;

/** Somebody finishes a House whose door looks south. Answers from where it is seen then, and at the end, in degrees. */
function finish(own: { x: number; y: number }) {
  const camera = new FollowCamera();
  const show: HouseShow = {};
  const pass = (complete: boolean, frames: number) => {
    for (let frame = 0; frame < frames; frame++) {
      const built = [{ ...house, complete }];
      camera.track("me", 0, false, false, 0.05);
      showNewHouse(camera, show, { built, structures: built, own, screen });
    }
    // The sign is dropped, so that a half turn reads 180 whichever way round it is given.
    return Math.round((Math.abs(camera.yaw) * 180) / Math.PI);
  };
  // The house has to be seen unfinished first: showNewHouse remembers its id then, and turns the
  // view only when that same id is complete.
  pass(false, 2);
  const shown = pass(true, 80);
  const isShown = Boolean(show.houseShown);
  return [shown, pass(true, 100), isShown];
}

/**
 * The house counts in tiles, the player in world units, 32 to a tile. South is the greater y.
 */
const behind = { x: 101.5 * 32, y: 99.5 * 32 };
const before = { x: 101.5 * 32, y: 104 * 32 };

test("who built their House from behind it stays in the picture, and the view as it was", () => {
  expect(finish(behind)).toEqual([FROM_NORTH, FROM_NORTH, false]);
});

test("who stands before the door of their new House stays in the picture with it", () => {
  const [shown, later] = finish(before);
  expect(shown).toBeLessThan(50);
  expect(later).toBe(shown);
});

test("no rock between the eye and the door hides the new House", () => {
  const [open] = finish(before);
  const turn = (Number(open) * Math.PI) / 180;
  // finish() does not tell to which side the view turned, so a rock stands on the open bearing and
  // another on its mirror image, both 4 units from the player.
  scenery = [-1, 1].map((side) => {
    const x = before.x / 16 + side * 4 * Math.sin(turn);
    const z = before.y / 16 + 4 * Math.cos(turn);
    return { x, z, roomM: 3, circles: [{ x, z, r: 1.65 }] };
  });
  const [beside] = finish(before);
  expect(Math.abs(Number(beside) - Number(open))).toBeGreaterThan(10);
});

test("a new House is shown also in a wood, where every view has a tree in it", () => {
  // The tree stands about 0.7 units from the player. The House is shown because the search is
  // repeated without scenery when no view is free.
  const at = { x: before.x / 16 + 0.5, z: before.y / 16 + 0.5 };
  scenery = [{ ...at, roomM: 1, circles: [{ ...at, r: 0.4 }] }];
  expect(finish(before)[2]).toBe(true);
});

test("a House that is finished far from the player leaves their view alone", () => {
  // Row 110 lies 320 units south of the row where the house begins; the view turns only within 128
  // of its middle.
  expect(finish({ x: 101.5 * 32, y: 110 * 32 })).toEqual([FROM_NORTH, FROM_NORTH, false]);
});

test("a new House stays in the middle of the view until its builder is elsewhere", () => {
  const camera = new FollowCamera();
  const show: HouseShow = {};
  const isShownTo = (own: { x: number; y: number }, complete = true) => {
    const built = [{ ...house, complete }];
    camera.track("me", 0, false, false, 0.05);
    showNewHouse(camera, show, { built, structures: built, own, screen });
    return Boolean(show.houseShown);
  };
  isShownTo(before, false);
  // The first of these frames turns the view; the others find no newly finished House and only
  // check whether the show should end.
  const stays = Array.from({ length: 1000 }, () => isShownTo(before));
  expect(stays).not.toContain(false);
  // 30 units are more than the 8 that count as having walked on.
  expect(isShownTo({ x: before.x + 30, y: before.y })).toBe(false);
});
