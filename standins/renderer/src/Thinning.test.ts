/*
 * Checks which trees and sails give way between the eye and a followed person, and how long that
 * lasts. A fixed camera and a person at the origin go into `Thinning.follow`, and the tests then
 * read `places` or `topOf`. Where state must last, one `Thinning` is handed through several calls.
 */
import { BoxGeometry, PerspectiveCamera } from "three";
import { expect, test } from "vitest";
import { type Bulk, sailsOf, Thinning } from "./Thinning";

const PERSON = { x: 0, y: 0, z: 0 };

/** Behind and above a person, as at the first zoom, who looks north. */
function cameraBehind(): PerspectiveCamera {
  const camera = new PerspectiveCamera(50, 16 / 9);
  camera.position.set(0, 6, 16);
  camera.lookAt(0, 1, 0);
  // Nothing is rendered here, so `matrixWorld`, from which the directions of the view are taken,
  // must be brought up to date by hand.
  camera.updateMatrixWorld();
  return camera;
}

const treeAt = (x: number, z: number): Bulk => ({ x, y: 0, z, halfWideM: 2.4, highM: 7, keepM: 0.6 });

function thinnedAfter(seconds: number, trees: readonly Bulk[], thinning = new Thinning()) {
  thinning.follow(cameraBehind(), PERSON, [trees], seconds);
  return thinning.places.map(({ x, z }) => [x, z]);
}

// Depth along the view tells before from beside: at z 0.7 a tree stands about 0.67 m nearer than
// the person, beyond the 0.4 m limit, but at z 0.2 only 0.19 m.
test.each([
  ["right before the eye", treeAt(3, 11), true],
  ["between the eye and the person", treeAt(0.5, 4), true],
  ["right before the person", treeAt(0, 0.7), true],
  ["right before the person, of which little is left", { ...treeAt(0, 0.7), halfWideM: 1.2, highM: 3 }, true],
  ["at the person's side", treeAt(0.8, 0.2), false],
  ["beside the person", treeAt(5, 0), false],
  ["behind the person", treeAt(0, -6), false],
  ["behind the eye", treeAt(0, 20), false],
  ["beside the way, where it hides little", treeAt(-8.5, 3), false],
])("a tree %s", (_, tree, isThin) => {
  expect(thinnedAfter(1, [tree])).toHaveLength(isThin ? 1 : 0);
});

test.each([0, 45, 90, 135])("the boat beside the person keeps its sails, turned by %d°", (degrees) => {
  const mesh = new BoxGeometry(3, 7.8, 9.4).translate(0, 3.9, 0);
  const boat = { mesh, x: -5, y: 0, z: 5, turn: (degrees * Math.PI) / 180 };
  expect(thinnedAfter(1, [sailsOf(boat, cameraBehind().position)])).toEqual([]);
});

test("a crown that has given way neither catches a click nor comes back with the next step", () => {
  const thinning = new Thinning();
  thinnedAfter(1, [treeAt(0, 2)], thinning);
  expect(thinning.topOf({ x: 0, z: 2 })).toBeCloseTo(0.6);
  const { places } = thinning;
  thinnedAfter(0.02, [treeAt(0, 2)], thinning);
  expect(thinning.places).toBe(places);
  // The share only falls from 1 to about 0.94, yet `places` lists just what is wanted now, so the
  // crown can be clicked again at once.
  thinnedAfter(0.02, [], thinning);
  expect(thinning.topOf({ x: 0, z: 2 })).toBe(Number.POSITIVE_INFINITY);
});

test("what has thinned out keeps its place when the window moves on", () => {
  const thinning = new Thinning();
  thinnedAfter(1, [treeAt(0, 4)], thinning);
  thinning.shift(100, -50);
  expect(thinning.topOf({ x: 100, z: -46 })).toBeCloseTo(0.6);
});
