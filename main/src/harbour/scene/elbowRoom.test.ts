/*
 * Runs whole frames of the game to check where the player comes to stand: beside others at a
 * machine, unmoved when somebody shares their spot, and outside the stones of an expedition.
 * Distances allow 6 to 10 units of play around `ELBOW_ROOM`.
 */
import { cellCenter } from "@brindova/content/world-geography/tiles";
import { ELBOW_ROOM } from "@brindova/rules/game/freeGround";
import { planeDistance } from "@brindova/rules/game/tiles";
import { expect, test } from "vitest";
import { shoreSnapshot } from "../../scene/testing/shore";
import { playFrames, targetAt } from "./testing/world";
import { startWalkTo } from "./walking";

const machine = targetAt(300, { id: "machine:sawmill:saw", action: "CRAFT", range: 40 });

// The numbers are how far east of the machine each friend stands, and the distance to keep from
// each of them.
test.each([
  ["where nobody stands", [], 0],
  ["where a friend stands", [0], ELBOW_ROOM],
  ["where two friends stand", [0, 30], ELBOW_ROOM],
])("whoever walks up to a machine %s stops beside them, and near it", (_, places, apart) => {
  const snapshot = shoreSnapshot({ game: { targets: [machine] } });
  const [own] = snapshot.entities;
  const friends = places.map((east, id) => ({
    ...own,
    id: `friend-${id}`,
    x: machine.x + east,
    y: machine.y,
  }));
  snapshot.entities.push(...friends);
  const { state, run } = playFrames(snapshot);
  run(1);
  startWalkTo(state, machine, snapshot);
  run(600);
  const { avatar } = state.predicted;
  // An empty path shows that the walk has ended within the 600 frames, so the distances below are
  // final.
  expect(state.walkPath).toEqual([]);
  expect(planeDistance(avatar, machine)).toBeLessThan(ELBOW_ROOM + 10);
  // With no friends this loop checks nothing.
  for (const friend of friends) expect(planeDistance(avatar, friend)).toBeGreaterThan(apart - 6);
});

test("nobody who stands is moved by somebody who comes to the same spot", () => {
  const snapshot = shoreSnapshot();
  const [own] = snapshot.entities;
  snapshot.entities.push({ ...own, id: "00000000-0000-4000-8000-000000000000" });
  const { state, run } = playFrames(snapshot);
  run(200);
  expect(planeDistance(state.predicted.avatar, own)).toBe(0);
});

test.each([
  ["a stone of the garden", "HANGING_GARDEN", { x: 14, y: 44 }],
  ["an apparatus of the hall", "OBSERVATORY", { x: 32, y: 40 }],
])("whoever has stopped in %s steps out of it", (_, kind, cell) => {
  // Holds just the fields this test needs, hence the cast.
  const encounter = {
    kind,
    seed: 0,
    band: "solo",
    stage: 0,
    bays: [],
    finale: {},
    crossings: [],
    effect: {},
  } as never;
  const middle = cellCenter(cell);
  const { state, run } = playFrames(shoreSnapshot({ game: { encounter }, at: middle }));
  // Long enough for the patience with somebody standing in a stone to run out and for the steps
  // that follow.
  run(120);
  expect(planeDistance(state.predicted.avatar, middle)).toBeGreaterThan(ELBOW_ROOM - 6);
});
