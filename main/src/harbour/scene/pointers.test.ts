/*
 * Runs the pointer handlers and readIntent against a made-up world, without a page. The input
 * merely records the handlers that listenToPointers registers, and the tests call them with
 * pointer records of their own. What a gesture meant is then read from the shared state, such as
 * the held walk and the path, or from the messages sent.
 */
import { cellCenter } from "@brindova/content/world-geography/tiles";
import { afterEach, expect, test, vi } from "vitest";
import type { PickResult } from "../../engine3d/picking/context";
import type { PointerRecord, RuntimeInput } from "../../scene/runtime";
import { holdWalkAt } from "../../scene/steering";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { readIntent } from "./intent";
import { listenToPointers } from "./pointers";
import { goalOf, playAlone, targetAt } from "./testing/world";

// Faked timers and the replaced window would otherwise reach into the next row.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Holds a finger in the Observatory for a while, right of where one stands. */
function holdFinger(pick: Partial<PickResult>) {
  // Faked before the press, since a timer started on the real clock would not follow the advance
  // below.
  vi.useFakeTimers();
  // The lever's timer is set through window.setTimeout. With window being the global object, that
  // is the faked one.
  vi.stubGlobal("window", globalThis);
  const encounter = { kind: "OBSERVATORY", seed: 0, band: "solo", stage: 0, bays: [], effect: {} } as never;
  const at = cellCenter({ x: 24, y: 40 });
  const lever = { ...targetAt(0, { id: "lever-final", action: "HOLD" }), x: at.x + 150, y: at.y };
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { encounter, targets: [lever] }, at }));
  // The bare pick is a point on the floor where the lever is; each row adds what was hit there.
  state.engine.pick = () => ({ wx: lever.x, wy: lever.y, ...pick });
  state.gestures = {
    canWalkPointer: () => true,
    canHoldWalk: () => true,
    holdingForContext: () => false,
  } as never;
  const heard = new Map<string, (pointer: PointerRecord) => void>();
  const input = { on: (kind: string, hear: () => void) => heard.set(kind, hear) } as unknown as RuntimeInput;
  listenToPointers(state, input, () => true);
  const event = { clientX: 900, clientY: 360, timeStamp: 0, target: null } as unknown as PointerEvent;
  heard.get("pointerdown")?.({ id: 1, x: 900, y: 360, isDown: true, getDistance: () => 0, event } as never);
  // Longer than the 260 ms a lever waits for, so it has been started before the first frame is
  // read.
  vi.advanceTimersByTime(400);
  for (let frame = 0; frame < 10; frame++) readIntent(state, snapshot, 50);
  return { isSteering: state.holdWalk?.active === true, goesTo: goalOf(state) };
}

test.each([
  ["the floor", {}, { isSteering: true, goesTo: null }],
  ["a lever far off", { observatoryTarget: "lever-final" }, { isSteering: false, goesTo: "lever-final" }],
  [
    "the floor under a lever's name",
    { observatoryTarget: "lever-final", isName: true as const },
    { isSteering: true, goesTo: null },
  ],
  [
    "what waits for something else",
    { observatoryPart: "ratchet-final" },
    { isSteering: false, goesTo: null },
  ],
])("a finger held on %s means that", (_, pick, expected) => {
  expect(holdFinger(pick)).toEqual(expected);
});

test("a finger that points against a wall from the start leads round it, and steers again once it moves", () => {
  const { state, snapshot } = playAlone();
  const place = { wx: SHORE.x + 100, wy: SHORE.y };
  state.engine.pickByFinger = () => place;
  state.gestures = { canHoldWalk: () => true, holdingForContext: () => false } as never;
  const hold = holdWalkAt({ id: 1, x: 900, y: 360 }, 0);
  state.holdWalk = hold;
  const steer = (frames: number) => {
    for (let frame = 0; frame < frames; frame++) readIntent(state, snapshot, 50);
    return state.walkPath.at(-1);
  };
  // Ten frames against the wall are too few to give up steering; after twenty there is a path to
  // the place under the finger.
  expect(steer(10)).toBeUndefined();
  expect(steer(10)).toMatchObject({ x: place.wx, y: place.wy });
  // The state was given this same object, so changing it moves the finger without a pointermove.
  hold.x += 100;
  expect(steer(1)).toBeUndefined();
});

test.each([
  ["a hare in the crops", { critterId: "hare" }, true, [["FARM_SHOO_CRITTER", { critter_id: "hare" }]]],
  ["a door", { structureId: "1" }, false, [["INTERACT_START", { target_id: "world-cabin:1" }]]],
  ["the ground", {}, false, []],
])("beside an open panel a click on %s means the same as without it", (_, pick, staysOpen, expected) => {
  const door = targetAt(0, { id: "world-cabin:1", action: "ENTER" });
  const { state, model, sent } = playAlone(shoreSnapshot({ game: { targets: [door] } }));
  model.suspended = true;
  // Clearing the flag matters: the tap that follows is refused while the model is suspended.
  model.leavePanel = () => {
    model.suspended = false;
  };
  state.engine.pick = () => ({ wx: 0, wy: 0, ...pick });
  const heard = new Map<string, (pointer: PointerRecord) => void>();
  const input = { on: (kind: string, hear: () => void) => heard.set(kind, hear) } as unknown as RuntimeInput;
  listenToPointers(state, input, () => true);
  // As a mouse it is picked with engine.pick, the one replaced above, and not with pickByFinger.
  const event = { clientX: 500, clientY: 460, pointerType: "mouse", target: null } as unknown as PointerEvent;
  heard.get("pointerup")?.({ id: 1, x: 500, y: 460, getDistance: () => 0, event } as never);
  expect([model.suspended, sent]).toEqual([staysOpen, expected]);
  // Even the click on the ground, which closes the panel, sets no path here.
  expect(state.walkPath).toEqual([]);
});
