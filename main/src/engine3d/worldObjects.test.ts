/*
 * Drives WorldObjects through the JSON strings it reads, with one trunk and an optional climb. The
 * helper places points in metres around world point 1600, 1600 and turns results back. Collisions
 * depend on the climb that constrain read last, so the order of calls matters.
 */
import { expect, test } from "vitest";
import { type CanopyNav, WorldObjects } from "./worldObjects";

/** Metres become units of 16 from the origin. */
function setUp(climb: Partial<CanopyNav> = {}, circle = { x: 0, z: 0, r: 0.5 }, originSeq = 1) {
  const source = {
    solidObstaclesJson: JSON.stringify({ originSeq, circles: [circle] }),
    canopyNavJson: JSON.stringify({ originSeq: 1, elevM: 0, cx: 0, cz: 0, rx: 0, rz: 0, ...climb }),
    predatorEventJson: "",
  };
  // The place stays at originSeq 1, so passing another number to setUp makes only the obstacles
  // stale.
  const objects = new WorldObjects(source, { origin: { wx: 1600, wy: 1600 }, originSeq: 1 });
  const held = (x: number, z = 0) => {
    const point = objects.constrain(1600 + x * 16, 1600 + z * 16);
    return [(point.x - 1600) / 16, (point.y - 1600) / 16].map((metres) => Number(metres.toFixed(3)));
  };
  return { source, objects, held };
}

test("trunks block, and push out whoever stands in them", () => {
  const { objects } = setUp();
  // The trunk's 0.5 m and the walker's 0.42 m add up to a reach of 0.92 m, between the two points.
  expect([
    objects.isBlocked(1600 + 0.9 * 16, 1600, 0.42),
    objects.isBlocked(1600 + 0.93 * 16, 1600, 0.42),
  ]).toEqual([true, false]);
  const pushed = objects.resolve(1600 + 0.9 * 16, 1600, 0.48);
  expect(pushed).toEqual({ x: expect.closeTo(1600 + 0.98 * 16), y: 1600, collided: true });
  expect(objects.resolve(1700, 1700, 0.48)).toEqual({ x: 1700, y: 1700, collided: false });
});

test("obstacles of older ground, and those under a climber, are not there", () => {
  expect(setUp({}, undefined, 0).objects.isBlocked(1600, 1600, 0.4)).toBe(false);
  const { objects, held } = setUp({ inCanopy: true, elevM: 30 });
  // The climb is read only in constrain, so the trunk still blocks until held has run once.
  expect(objects.isBlocked(1600, 1600, 0.4)).toBe(true);
  held(0);
  expect(objects.isBlocked(1600, 1600, 0.4)).toBe(false);
});

// Each row gives the climb, the point asked for and the point expected, in metres. At 40 m the
// point comes back unchanged, since a pull of more than 6 m is dropped.
test.each([
  ["a ramp from within", { inCanopy: true, elevM: 5 }, [4, 0], [5.8, 0]],
  ["a ramp from outside", { inCanopy: true, elevM: 5 }, [12, 0], [10.4, 0]],
  ["the middle of a ramp", { inCanopy: true, elevM: 5 }, [8, 0], [8, 0]],
  ["the deck around the trunk", { inCanopy: true, elevM: 24 }, [12, 0], [10.2, 0]],
  [
    "a bridge",
    { inCanopy: true, elevM: 24, bridges: [{ ax: 0, az: 0, bx: 40, bz: 0, w: 1 }] },
    [20, 0.8],
    [20, 0.6],
  ],
  ["nothing that they were taken away from", { inCanopy: true, elevM: 5 }, [40, 0], [40, 0]],
  ["a root's side", { inRoot: true }, [3, 10], [2.8, 10]],
  ["beyond a root's end", { inRoot: true }, [3, 17], [3, 17]],
])("a climber is held to %s", (_, climb, [x, z], expected) => {
  expect(setUp(climb).held(x, z)).toEqual(expected);
});

test("a predator's lunge is told once", () => {
  const { source, objects } = setUp();
  // Only a seq above the last one told counts: 2 passes, its repeat and the late 1 do not, 3 does.
  const seqs = [2, 2, 1, 3].map((seq) => {
    source.predatorEventJson = JSON.stringify({ seq, kind: "lunge" });
    return objects.pollPredatorEvent()?.seq;
  });
  expect(seqs).toEqual([2, undefined, undefined, 3]);
  source.predatorEventJson = "{";
  expect(objects.pollPredatorEvent()).toBeNull();
});
