/*
 * Walks somebody around a great tree and checks that they keep to the root, the ramp and the deck.
 * walk sends them through stepOutdoors in steps of 50 ms and answers in metres from the trunk,
 * which climbAt then turns into a height. One locomotion state serves all walks, so whatever a
 * step keeps in it carries over to the next walk.
 */
import { greatTreeWalls } from "@brindova/content/scenery/great-tree-walls";
import {
  aroundTrunk,
  canopyNav,
  climbAt,
  DECK,
  GREAT_TREES,
  WAY_UP,
} from "@brindova/content/scenery/great-trees";
import { pushedOut, type Spot } from "@brindova/content/scenery/solids";
import { expect, test } from "vitest";
import { heldToTree } from "./canopy";
import { stepOutdoors } from "./outdoors";
import { sceneryGuards } from "./scenery-guards";
import { createLocomotionState } from "./state";

const [tree] = GREAT_TREES;
const state = createLocomotionState();
const guards = sceneryGuards([]);

/** Walks straight from mark to mark, in metres from the trunk; answers where that leads. */
function walk(from: Spot, marks: readonly Spot[], speedWu = 220): Spot {
  // The world has 16 units to the metre, and its y is the z of the scenery.
  let point = { x: (tree.x + from.x) * 16, y: (tree.z + from.z) * 16 };
  const at = () => ({ x: point.x / 16 - tree.x, z: point.y / 16 - tree.z });
  for (const mark of marks) {
    // At most 60 steps, or three seconds, go to each mark. Whoever is held back then turns to the
    // next one, so a walk may end far from its last mark.
    for (let step = 0; step < 60; step++) {
      const [east, south] = [mark.x - at().x, mark.z - at().z];
      const away = Math.hypot(east, south);
      if (away < 0.5) break;
      const moveDir = { x: east / away, y: south / away };
      // At 20 steps a second and 16 units a metre, `away * 320` covers just the distance left: 0.6
      // m gives 192, or 9.6 units in 50 ms.
      point = stepOutdoors(point, { state, moveDir, speedWu: Math.min(speedWu, away * 320) }, 50, [], guards);
    }
  }
  return at();
}

const heightAt = ({ x, z }: Spot) => climbAt(x, z)?.elevM ?? 0;
/**
 * Thirty marks with both ends included. From 4 to 311 degrees they lie 307 / 29, about 10.6
 * degrees, apart; a smaller `to` leads back down.
 */
const around = (from: number, to: number) =>
  Array.from({ length: 30 }, (_, index) => aroundTrunk(from + ((to - from) * index) / 29, 8.1));

test.each([
  ["walks", 135],
  ["runs", 380],
])("whoever %s along the root comes up to the deck, and down again", (_, speedWu) => {
  const top = walk({ x: 0, z: 27 }, [{ x: 0, z: 8.1 }, ...around(4, 311), { x: 0, z: 0 }], speedWu);
  expect(heightAt(top)).toBe(DECK.heightM);
  expect(Math.hypot(top.x, top.z)).toBeLessThan(1);
  const down = walk(top, [aroundTrunk(309, 8.1), ...around(300, 0), { x: 0, z: 27 }], speedWu);
  expect(down.z).toBeGreaterThan(26);
});

test.each([30, 90, 150, 210, 270, 325, 336])(
  "nobody gets onto the tree from the side, such as from %d degrees",
  (bearing) => {
    const end = walk(aroundTrunk(bearing, 16), [{ x: 0, z: 0 }]);
    expect(heightAt(end)).toBe(0);
  },
);

test("nobody steps off the ramp or the deck", () => {
  const up = walk({ x: 0, z: 27 }, [{ x: 0, z: 8.1 }, ...around(4, 200)]);
  expect(heightAt(walk(up, [aroundTrunk(200, 30)]))).toBeGreaterThan(10);
  expect(heightAt(walk({ x: 0, z: 0 }, [aroundTrunk(90, 30)]))).toBe(DECK.heightM);
  // Beside the landing's straight edge.
  expect(heightAt(aroundTrunk(331, 6))).toBe(DECK.heightM);
});

test("whoever may stand at the tip of the landing stands on it", () => {
  const from = aroundTrunk(WAY_UP.landingMiddle, 9);
  const isHeld = (spot: Spot) => heldToTree(canopyNav({ x: 0, z: 0 }, from.x, from.z), spot) !== null;
  // Tries every 2 cm. Either heldToTree moves the spot elsewhere, or climbAt must already count it
  // as deck; a gap between the two rules would fail with its distance.
  for (let away = 9; away < 11; away += 0.02) {
    const spot = aroundTrunk(WAY_UP.landingMiddle, away);
    expect([away, isHeld(spot) ? DECK.heightM : heightAt(spot)]).toEqual([away, DECK.heightM]);
  }
});

test("whoever runs up along the trunk is seen on the ramp, also on the straight line between two steps", () => {
  let at = aroundTrunk(30, 7);
  for (let bearing = 50; bearing < 290; bearing += 20) {
    const next = walk(at, [aroundTrunk(bearing, 5)], 380);
    // The straight line between two stops cuts across the curve of the ramp, so its middle could
    // miss the ramp and drop to 0.
    const between = heightAt({ x: (at.x + next.x) / 2, z: (at.z + next.z) / 2 });
    expect(Math.abs(between - heightAt(next)), `${bearing} degrees`).toBeLessThan(2);
    at = next;
  }
});

test("whoever arrives on a tree stays there, though the page takes them for somebody on the ground at first", () => {
  const { circles } = greatTreeWalls({ x: 0, z: 0 });
  for (let bearing = 0; bearing < 360; bearing += 5) {
    for (const away of [0.1, 2, 4, 5.2, 6, 8.1, 10.3]) {
      const spot = aroundTrunk(bearing, away);
      const perch = climbAt(spot.x, spot.z)?.on;
      // At these bearings spots on the ramp are left out of the check, as are those on the foot or
      // off the tree.
      const isPassage = perch === "ramp" && (bearing < 30 || bearing > 290);
      if (perch === "foot" || !perch || isPassage) continue;
      // Without a push the spot itself counts. Only the trunk's wall circles act here, not the
      // rules for climbers.
      const after = pushedOut(circles, spot) ?? spot;
      expect([bearing, away, climbAt(after.x, after.z)?.on]).toEqual([bearing, away, perch]);
    }
  }
});
