/*
 * Plays fingers, mouse, wheel and keys against a CameraInput on a stubbed page and checks which
 * taps, pinches, turns, walks, jumps and long presses come of them. Before each test the page and
 * its globals are made anew under fake timers; setUp then joins the input to a real FollowCamera
 * and to mocks for zoom and recentre. Its helpers dispatch straight at the canvas or at the
 * window, since these targets form no tree and nothing bubbles from one to the other. Frames and
 * timeouts run only when a test advances the timers.
 */
import { setMaxListeners } from "node:events";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { FollowCamera } from "../../engine3d/followCamera";
import type { Scene } from "../runtime";
import { CameraInput } from "./CameraInput";
import type { CameraInputOptions } from "./types";

/** As much of a page as the gestures touch. */
class FakeElement extends EventTarget {
  style = {};
  clientWidth = 800;
  clientHeight = 600;
  /**
   * Nothing lies over the world unless a test puts another function here.
   */
  closest = () => null;
  matches = () => false;
  contains = (node: unknown) => node === this;
  /**
   * With the corner at 0, 0, client coordinates are canvas coordinates too, which the long press
   * test relies on.
   */
  getBoundingClientRect = () => ({ left: 0, top: 0 });
}

let page: { window: EventTarget; canvas: FakeElement };

// Node warns of more than ten listeners under one signal.
setMaxListeners(32);

beforeEach(() => {
  // Must come before the window is put together: that copies setTimeout and clearTimeout as they
  // are at that moment, and would otherwise keep the real ones.
  vi.useFakeTimers();
  const window = Object.assign(new EventTarget(), { setTimeout, clearTimeout });
  page = { window, canvas: new FakeElement() };
  vi.stubGlobal("window", window);
  vi.stubGlobal("document", Object.assign(new EventTarget(), { hidden: false, pointerLockElement: null }));
  // Both names stand for the same class, so the canvas passes an instanceof check for either,
  // while the window, a bare EventTarget, passes none.
  vi.stubGlobal("Element", FakeElement);
  vi.stubGlobal("HTMLElement", FakeElement);
  // A frame is a timer of 16 ms, so advancing by 20 ms runs exactly one that was asked for just
  // before.
  vi.stubGlobal("requestAnimationFrame", (step: () => void) => setTimeout(step, 16));
  vi.stubGlobal("cancelAnimationFrame", clearTimeout);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function setUp(options: CameraInputOptions = {}) {
  const zoom = vi.fn();
  const recentre = vi.fn();
  const scene = {
    game: { canvas: page.canvas },
    cameras: { main: {} },
    events: { once() {} },
  } as unknown as Scene;
  const camera = new FollowCamera();
  // The view can be turned while this is tracked; the test of the fixed view tracks anew to change
  // that.
  camera.track("me", 0, false, false, 0);
  // The options are spread last, so a test may also replace the camera.
  const input = new CameraInput(scene, () => true, zoom, recentre, { orbit: camera, ...options });
  const send = (target: EventTarget, type: string, fields: object) => {
    const event = Object.assign(new Event(type, { cancelable: true }), fields);
    // An event's timeStamp has only a getter, so assigning it with the other fields would throw. A
    // property defined on the event itself covers it.
    return target.dispatchEvent(Object.defineProperty(event, "timeStamp", { value: performance.now() }));
  };
  const finger = (id: number) => {
    const at = (x: number, y: number) => ({
      pointerId: id,
      pointerType: "touch",
      clientX: x,
      clientY: y,
      buttons: 1,
      button: 0,
    });
    return {
      down: (x: number, y: number) => send(page.canvas, "pointerdown", at(x, y)),
      // Goes to the window alone, so whatever listens on the canvas never hears of this finger.
      downOnPanel: (x: number, y: number) => send(page.window, "pointerdown", at(x, y)),
      move: (x: number, y: number) => send(page.window, "pointermove", at(x, y)),
      up: (x: number, y: number) => send(page.window, "pointerup", at(x, y)),
      /** What the scene asks while it hears of the release. */
      taps: (distance = 0) => {
        const tap = vi.fn();
        input.tap({ id, getDistance: () => distance }, tap);
        return tap.mock.calls.length > 0;
      },
    };
  };
  const key = (name: string, code = name, type = "keydown") =>
    send(page.window, type, { key: name, code, repeat: false });
  return { input, camera, zoom, recentre, send, key, first: finger(1), second: finger(2) };
}

test("a finger that comes and goes taps, one that has wandered does not", () => {
  const { first } = setUp();
  first.down(100, 100);
  expect(first.taps()).toBe(true);
  // Never more than 3 pixels from where it came down, yet 9 pixels of way in all: 3 there, 3 back,
  // 3 there again.
  for (const x of [103, 100, 103]) first.move(x, 100);
  expect(first.taps()).toBe(false);
});

test("two fingers zoom and turn, and a tap right after them is none", () => {
  const onPinchStart = vi.fn();
  const { input, camera, zoom, first, second } = setUp({ onPinchStart });
  const tilt = vi.spyOn(camera, "orbit");
  first.down(100, 100);
  second.down(200, 100);
  expect(onPinchStart).toHaveBeenCalledOnce();
  // The gap grows from 100 to 200 pixels, hence the factor 2 below. The middle also shifts, from
  // 150 to 200, and that is what turns the view.
  second.move(300, 100);
  vi.advanceTimersByTime(20);
  expect(zoom.mock.calls).toEqual([[2]]);
  expect(tilt).toHaveBeenCalled();
  first.up(100, 100);
  second.up(300, 100);
  // The pinch outlasts its fingers for a while, so that a finger set down again at once neither
  // taps nor walks.
  expect(input.isPinching).toBe(true);
  first.down(100, 100);
  expect([first.taps(), input.canWalkPointer(1)]).toEqual([false, false]);
  first.up(100, 100);
  // With 351 ms gone since the last finger of the pinch left, the same touch is a tap again.
  vi.advanceTimersByTime(351);
  first.down(100, 100);
  expect(first.taps()).toBe(true);
});

test("a second finger jumps while the first walks, unless it stays or goes on to pinch", () => {
  const onRunJumpTap = vi.fn();
  const onPinchStart = vi.fn();
  const { first, second } = setUp({ isWalkingTouch: (id) => id === 1, onRunJumpTap, onPinchStart });
  first.down(100, 300);
  const touch = (ms: number, x: number) => {
    second.down(400, 100);
    second.move(x, 100);
    vi.advanceTimersByTime(ms);
    second.up(x, 100);
  };
  // The most that still jumps: 280 ms and 18 pixels. The two touches after it each pass one of
  // these bounds by one, and neither adds a jump.
  touch(280, 418);
  expect(onRunJumpTap).toHaveBeenCalledOnce();
  touch(281, 400);
  touch(100, 419);
  expect(onRunJumpTap).toHaveBeenCalledOnce();
  // Counted over all three touches, so no more than one of them became a pinch.
  expect(onPinchStart).toHaveBeenCalledOnce();
});

test.each([
  ["the world", false, 0],
  ["the world, a little later", false, 80],
  ["a panel", true, 0],
  ["a panel, a little later", true, 80],
])(
  "two fingers that slide turn the view and walk nobody, also when the second comes down on %s",
  (_, isOnPanel, lagMs) => {
    const onPinchStart = vi.fn();
    // In the later rows both fingers are said to be walking, and the slide must win over that too.
    const { input, camera, first, second } = setUp({ isWalkingTouch: () => lagMs > 0, onPinchStart });
    const turn = vi.spyOn(camera, "orbit");
    first.down(200, 400);
    vi.advanceTimersByTime(lagMs);
    if (isOnPanel) second.downOnPanel(290, 400);
    else second.down(290, 400);
    // The gap is 90 pixels again after each pair of moves, so it is the shared way to the left
    // that makes this a gesture, not a change of distance.
    for (const x of [170, 100]) {
      first.move(x, 400);
      second.move(x + 90, 400);
    }
    vi.advanceTimersByTime(20);
    expect(onPinchStart).toHaveBeenCalledOnce();
    expect(turn).toHaveBeenCalled();
    first.up(100, 400);
    // Much longer than the wait after a pinch, but the second finger is still down: as long as it
    // stays, time alone does not make it a tap or a walk.
    vi.advanceTimersByTime(1000);
    expect([second.taps(), input.canWalkPointer(2)]).toEqual([false, false]);
  },
);

test.each([
  ["right after the first walks nobody until it has jumped", 150, false],
  ["later jumps while the first walks on", 300, true],
])("a second finger that comes down %s", (_, lagMs, walksOn) => {
  const onRunJumpTap = vi.fn();
  const { input, first, second } = setUp({ isWalkingTouch: (id) => id === 1, onRunJumpTap });
  first.down(200, 400);
  vi.advanceTimersByTime(lagMs);
  second.down(290, 400);
  // After 150 ms the two still count as one gesture and hold up the walk; after 300 ms the first
  // finger has the walk to itself.
  expect([input.canWalkPointer(1), input.isPinching]).toEqual([walksOn, !walksOn]);
  // Released without delay or movement, so it jumps in both rows, and the walk is free afterwards.
  second.up(290, 400);
  expect(onRunJumpTap).toHaveBeenCalledOnce();
  expect([input.canWalkPointer(1), input.isPinching]).toEqual([true, false]);
});

test("a finger walks on while another works at a panel", () => {
  const onPinchStart = vi.fn();
  const { input, first, second } = setUp({ onPinchStart });
  first.down(200, 400);
  // The wait decides: in the rows above, a finger on a panel 80 ms after the first still made a
  // pair with it.
  vi.advanceTimersByTime(300);
  second.downOnPanel(290, 400);
  second.move(200, 400);
  expect([input.canWalkPointer(1), input.hadTwoFingers]).toEqual([true, false]);
});

test("a finger that had another beside it neither taps nor flicks", () => {
  const { input, first, second } = setUp({ isWalkingTouch: (id) => id === 1 });
  first.down(200, 400);
  second.down(290, 400);
  second.up(290, 400);
  expect([first.taps(), input.hadTwoFingers]).toEqual([false, true]);
  first.up(200, 400);
  // No time has passed, yet this finger taps: a new first finger starts afresh, and a mere jump
  // leaves no wait behind as a pinch does.
  first.down(200, 400);
  expect([first.taps(), input.hadTwoFingers]).toEqual([true, false]);
});

test("whoever runs with both mouse buttons held turns with the mouse", () => {
  const { input, camera, send } = setUp();
  const turn = vi.spyOn(camera, "rotate");
  const mouse = (type: string, buttons: number, clientX: number) => {
    const target = type === "pointerdown" ? page.canvas : page.window;
    send(target, type, { pointerId: 9, pointerType: "mouse", button: 0, buttons, clientX, clientY: 100 });
  };
  mouse("pointerdown", 1, 100);
  // A browser reports a second mouse button as a pointermove with changed buttons, not as another
  // pointerdown. Here 3 is left (1) plus right (2).
  mouse("pointermove", 3, 100);
  expect(input.isDualMouseForward).toBe(true);
  mouse("pointermove", 3, 104);
  // Four pixels to the right give a negative first argument; the sign is the point here, not the
  // amount.
  expect(turn.mock.lastCall?.[0]).toBeLessThan(0);
  mouse("pointerup", 0, 104);
  expect(input.isDualMouseForward).toBe(false);
});

test("the mouse turns the view from a message too, but a panel or a button in its way keeps it", () => {
  const { camera, send } = setUp({ longPress: () => true });
  const turn = vi.spyOn(camera, "rotate");
  /** Something over the world, by the selectors that it or what it lies in answers to. */
  const turnsFrom = (...names: string[]) => {
    turn.mockClear();
    // A selector counts if its whole text equals a name: "button, .shelf" is split into "button"
    // and ".shelf", and either is enough.
    const isNamed = (selectors: string) => selectors.split(/, ?/).some((name) => names.includes(name));
    page.canvas.closest = ((selectors: string) => (isNamed(selectors) ? page.canvas : null)) as never;
    const at = (clientX: number) => ({
      pointerId: 9,
      pointerType: "mouse",
      button: 0,
      clientX,
      clientY: 100,
    });
    send(page.canvas, "pointerdown", { ...at(100), buttons: 1 });
    // Two moves, 24 pixels in all, so that the drag is clearly more than a click.
    for (const x of [112, 124]) send(page.window, "pointermove", { ...at(x), buttons: 1 });
    send(page.window, "pointerup", { ...at(124), buttons: 0 });
    return turn.mock.calls.length > 0;
  };
  expect(turnsFrom(".place", ".hud-toast")).toBe(true);
  expect(turnsFrom(".place", ".hud-toast", "button")).toBe(false);
  // Without the name of the message, what lies in the place keeps the mouse to itself.
  expect(turnsFrom(".place", ".shelf")).toBe(false);
});

test("a long press on a building acts once, and then the release is no tap", () => {
  const longPress = vi.fn(() => true);
  const { input, first } = setUp({ longPress, reserveLongPress: () => true });
  first.down(100, 100);
  expect(input.holdingForContext(1)).toBe(true);
  vi.advanceTimersByTime(450);
  expect(longPress.mock.calls).toEqual([[{ x: 100, y: 100 }]]);
  expect([input.holdingForContext(1), first.taps()]).toEqual([false, false]);
  first.up(100, 100);
  first.down(100, 100);
  // Nine pixels are enough to give up the long press, so the full 450 ms afterwards bring no
  // second call.
  first.move(109, 100);
  vi.advanceTimersByTime(450);
  expect(longPress).toHaveBeenCalledOnce();
});

test("wheel and keys zoom by their own measure", () => {
  const { zoom, recentre, send, key } = setUp();
  send(page.canvas, "wheel", { deltaY: 3, deltaMode: 1 });
  // A deltaMode of 1 counts lines, 0 pixels. The exponent for 9000 pixels is only 2.5 times that
  // for 3 lines (1.008 against 0.4032), so one turn of the wheel is limited. Scrolling down gives
  // factors below 1, here about 0.67 and 0.36.
  send(page.canvas, "wheel", { deltaY: 9000, deltaMode: 0 });
  key("+");
  key("0");
  // The numbers are compared exactly, so even a reordered multiplication in the input can fail
  // this. The key "0" adds no factor; it only recentres.
  expect(zoom.mock.calls.flat()).toEqual([Math.exp(-0.4032), Math.exp(-1.008), 1.3]);
  expect(recentre).toHaveBeenCalledOnce();
});

test("the camera's keys turn as long as they are held, and whoever leaves lets go of them", () => {
  const onLookInterrupted = vi.fn();
  const { camera, key, send } = setUp({ onLookInterrupted });
  const turn = vi.spyOn(camera, "turnWithKeys");
  key("[");
  send(page.window, "blur", {});
  // No keyup is sent: losing the window must itself bring the 0, or the camera would go on
  // turning.
  expect(turn.mock.calls.map(([held]) => held)).toEqual([1, 0]);
  expect(onLookInterrupted).toHaveBeenCalledOnce();
});

test("a key that turns the camera lets go of it, whenever Shift went down", () => {
  const { camera, key } = setUp();
  const turn = vi.spyOn(camera, "turnWithKeys");
  // Shift changes the key between press and release but not its code, so the release has to be
  // matched by code.
  for (const [down, up] of ["[{", "{["]) {
    key(down, "BracketLeft");
    key(up, "BracketLeft", "keyup");
  }
  // On a Mac only Cmd is heard to come up after the two.
  key("[", "BracketLeft");
  key("Meta", "MetaLeft", "keyup");
  expect(turn.mock.calls.map(([held]) => held)).toEqual([1, 0, 1, 0, 1, 0]);
});

test("whoever slides two fingers or the mouse over a view that stays as it is hears so, once each time", () => {
  const onFixedView = vi.fn();
  const { camera, first, second, send } = setUp({ onFixedView });
  const slide = () => {
    first.down(100, 100);
    second.down(200, 100);
    // Each step moves both fingers by 40 pixels and lets a frame pass, so a report for each frame
    // would show up as four calls.
    for (const x of [140, 180, 220, 260]) {
      first.move(x, 100);
      second.move(x + 100, 100);
      vi.advanceTimersByTime(20);
    }
    first.up(260, 100);
    second.up(360, 100);
  };
  slide();
  expect(onFixedView).not.toHaveBeenCalled();
  camera.track("", 0, false, false, 0);
  slide();
  expect(onFixedView).toHaveBeenCalledOnce();
  const mouse = { pointerId: 3, pointerType: "mouse", button: 0, buttons: 1, clientY: 100 };
  send(page.canvas, "pointerdown", { ...mouse, clientX: 100 });
  // Three moves of one drag add a single report to the one from the fingers.
  for (const clientX of [140, 180, 220]) send(page.window, "pointermove", { ...mouse, clientX });
  expect(onFixedView).toHaveBeenCalledTimes(2);
});
