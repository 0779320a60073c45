/*
 * Checks the rules of zoom, perspective and view direction without a browser or a real clock.
 * Hand-made storage stands in for the page's, so a second `CameraState` on the same object acts as
 * the next visit. The `FollowCamera` tests advance time by calling `track` in fixed steps. Most
 * expectations depend on the calls before them, because both classes carry state from one call to
 * the next.
 */
import { expect, test } from "vitest";
import { normaliseAngle } from "./angles";
import { CameraState } from "./cameraState";
import { FollowCamera } from "./followCamera";

function storageWith(view?: object): Storage {
  // The key has to equal the one `CameraState` reads. A missing key answers null, as in a real
  // `Storage`, and the older perspective key is always missing here.
  const values = new Map(view ? [["brindova.camera.view", JSON.stringify(view)]] : []);
  return {
    getItem: (key: string) => values.get(key) ?? null,
    setItem: (key: string, value: string) => void values.set(key, value),
  } as Storage;
}

const FOLLOWING = { zoom: 1, manualZoom: false };

// A stored zoom is fitted to its perspective: 3 rises to 5.65, the least in first person, and 6
// falls to the third-person cap of 5, while 2 already fits.
test.each([
  ["first-person", 3, 5.65],
  ["third-person", 6, 5],
  ["third-person", 2, 2],
])("a remembered %s view with zoom %d opens at %d", (perspective, zoom, expected) => {
  const camera = new CameraState(storageWith({ perspective, zoom }));
  expect(camera.perspective).toBe(perspective);
  expect(camera.transition("world", "me", FOLLOWING)).toEqual({ zoom: expected, manualZoom: true });
});

test("two steps lead into the first person, one leads out, and the next visit remembers", () => {
  const storage = storageWith();
  const camera = new CameraState(storage);
  // 4 × 2 overshoots, but a step that begins below the cap of 5 stops there. Only the next one,
  // which begins at 5, may go on to 6.4 and change the perspective.
  expect([camera.zoomBy(4, 2, "world"), camera.perspective]).toEqual([5, "third-person"]);
  expect([camera.zoomBy(5, 1.3, "world"), camera.perspective]).toEqual([6.4, "first-person"]);
  expect(new CameraState(storage).perspective).toBe("first-person");
  // 6.4 × 0.85 = 5.44, which is below the exit at 5.65, so the zoom drops straight to the cap of
  // 5.
  expect([camera.zoomBy(6.4, 0.85, "world"), camera.perspective]).toEqual([5, "third-person"]);
  expect([camera.zoomBy(2.5, 2, "interior"), camera.perspective]).toEqual([2.6, "third-person"]);
});

test("every kind of scene keeps its own framing until somebody else plays", () => {
  // An explicit null means no storage; leaving the argument out would choose the page's own.
  const camera = new CameraState(null);
  expect(camera.transition("world", "me", FOLLOWING)).toEqual({ manualZoom: false });
  expect(camera.transition("world", "me", FOLLOWING)).toBeUndefined();
  // The framing handed over belongs to the scene being left. Zoom 3 is therefore filed under the
  // world and comes back on the return there.
  expect(camera.transition("maze", "me", { zoom: 3, manualZoom: true })).toEqual({ manualZoom: false });
  expect(camera.perspective).toBe("first-person");
  expect(camera.transition("world", "me", FOLLOWING)).toEqual({ zoom: 3, manualZoom: true });
  expect(camera.perspective).toBe("third-person");
  camera.transition("interior", "me", { zoom: 3, manualZoom: true });
  // A new actor clears the kept framings before the scenes are compared, so the zoom of 3 is gone.
  expect(camera.transition("world", "you", FOLLOWING)).toEqual({ manualZoom: false });
});

test("storage that fails changes nothing", () => {
  // Reading fails in `JSON.parse` and writing fails by throwing. Both are caught, and the zoom
  // step still gives its result.
  const broken = {
    getItem: () => "{",
    setItem: () => {
      throw new Error("full");
    },
  } as unknown as Storage;
  expect(new CameraState(broken).zoomBy(5, 1.3, "world")).toBe(6.4);
});

/** Lets the camera follow for some seconds somebody who looks to the east. */
function follow(camera: FollowCamera, seconds: number, moving: boolean, perspective?: "first-person") {
  // A step of 0.05 s stays below the 0.1 s to which `track` cuts long frames, so the simulated
  // time counts in full. Facing 90° puts the camera at a yaw of -π/2.
  for (let time = 0; time < seconds; time += 0.05) camera.track("me", 90, moving, false, 0.05, perspective);
}

test("the camera swings back behind a walker, but only some time after the player has turned it", () => {
  const camera = new FollowCamera();
  follow(camera, 0.05, false);
  expect(camera.yaw).toBeCloseTo(-Math.PI / 2);
  camera.orbit(1, 0);
  // Until `release`, the drag counts as going on, and even a walking subject does not pull the
  // view back.
  follow(camera, 2, true);
  expect(camera.yaw).toBeCloseTo(1 - Math.PI / 2);
  camera.release();
  // This stays just short of the 0.85 s of grace that `release` starts.
  follow(camera, 0.8, true);
  expect(camera.yaw).toBeCloseTo(1 - Math.PI / 2);
  // The grace runs out here, but somebody who stands still does not start the swing.
  follow(camera, 3, false);
  expect(camera.yaw).toBeCloseTo(1 - Math.PI / 2);
  follow(camera, 3, true);
  expect(camera.yaw).toBeCloseTo(-Math.PI / 2);
});

test("a few steps turn the view a little, and a walk back turns it round slowly", () => {
  const camera = new FollowCamera();
  camera.track("me", -90, false, false, 0.05);
  const { yaw } = camera;
  // Half a turn may end at π or -π, hence the absolute value.
  const turned = () => Math.abs(normaliseAngle(camera.yaw - yaw));
  follow(camera, 0.4, true);
  // On stopping, the target becomes the yaw plus velocity / stiffness, the point where the spring
  // glides out without swinging back.
  follow(camera, 3, false);
  expect(turned()).toBeLessThan(0.7);
  // The calm pull of 0.4 rad holds the turn near 1.1 rad per second, so half a circle takes almost
  // three seconds.
  follow(camera, 1, true);
  expect(turned()).toBeLessThan(2);
  follow(camera, 4, true);
  expect(turned()).toBeCloseTo(Math.PI);
  camera.orbit(1, 0);
  camera.release();
  // `reset` also ends the chase. Otherwise the first standing frame would replace the target
  // behind the subject with the point where the view happens to be.
  camera.reset();
  follow(camera, 3, false);
  expect(turned(), "and back behind them for whoever asks for it").toBeCloseTo(Math.PI);
});

test("the tilt stops at each perspective's limits, and a change levels it", () => {
  const camera = new FollowCamera();
  follow(camera, 0.05, false);
  camera.orbit(0, 9);
  follow(camera, 2, false);
  expect(camera.tilt).toBeCloseTo((35 * Math.PI) / 180);
  // The new perspective has to pass through `track` before `orbit`, which limits the tilt by the
  // perspective of the last frame.
  follow(camera, 0.05, false, "first-person");
  expect(camera.tilt).toBe(0);
  camera.orbit(0, -9);
  follow(camera, 2, false, "first-person");
  expect(camera.tilt).toBeCloseTo((-65 * Math.PI) / 180);
});

test("the same keys lead the same way while the camera swings", () => {
  const camera = new FollowCamera();
  follow(camera, 0.05, false);
  const ahead = camera.movement({ x: 0, y: -1 }, false);
  expect(ahead.x).toBeCloseTo(1);
  // Snaps the yaw to 0, which is north, while the same key stays held.
  camera.facePoint(0, -100, true, 0);
  expect(camera.movement({ x: 0, y: -1 }, false)).toEqual(ahead);
  // Another key combination takes the current yaw as its basis. The diagonal is divided by √2, so
  // it is no faster than a straight walk.
  const aslant = camera.movement({ x: 1, y: -1 }, false);
  expect(aslant.x).toBeCloseTo(Math.SQRT1_2);
  expect(aslant.y).toBeCloseTo(-Math.SQRT1_2);
  // Lengths below 1 are not stretched, so half a push stays half.
  expect(camera.movement({ x: 0, y: -0.5 }, true).y).toBeCloseTo(-0.5);
});

test("a view that somebody turns by hand does not turn by itself", () => {
  const camera = new FollowCamera();
  const turns: boolean[] = [];
  const look = (turn: () => void) => {
    // Lets the previous turn settle, since `turnsByItself` compares only the last two frames.
    follow(camera, 1.5, false);
    turn();
    camera.track("me", 90, false, false, 0.05);
    turns.push(camera.turnsByItself);
  };
  look(() => {});
  // One calm step from rest moves about 0.015 rad, above the 0.005 rad that 0.05 s allows as
  // still.
  look(() => camera.gaze({ x: 0, y: 1 }, false));
  look(() => camera.gaze({ x: 0, y: -1 }, true));
  look(() => camera.orbit(1, 0));
  expect(turns).toEqual([false, true, true, false]);
});
