/*
 * Plays the use key on fake timers and checks when it acts. holdUse sets up the shore, presses the
 * key, lets timers run, releases it, and counts what was sent before and after the release and
 * which menus opened. The time that timers get and the time stamp of the release are set apart, so
 * that a slow page can be played too.
 */
import { uuid } from "@brindova/protocol/testing/snapshots";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import * as overlays from "../../engine3d/overlays";
import { RuntimeKey } from "../../scene/runtime/RuntimeKeyboard";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { listenToUseKeys } from "./keys";
import { playAlone, targetAt } from "./testing/world";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Structures stand on tiles of 32 units: 70 falls on tile 2.
 */
const tile = (wu: number) => Math.floor(wu / 32);

/** Beside a lantern and a mailbox. Answers what was sent while the key was down, and after it, and which menu opened. */
function holdUse(ms: number, ownerId: string, timersMs = ms, noticedMs = 0) {
  const mailbox = targetAt(20, { id: "mailbox:1", action: "MAIL" });
  const lantern = {
    id: uuid(3),
    templateId: "LANTERN",
    rotation: 0,
    x: tile(SHORE.x),
    y: tile(SHORE.y),
    ownerId,
  };
  const { state, model, sent } = playAlone(
    shoreSnapshot({
      game: { targets: [mailbox], worldStructures: [lantern as never] },
      you: { id: uuid(1) },
    }),
  );
  const menus: string[] = [];
  model.onBuildingHold = (id) => menus.push(id);
  const key = new RuntimeKey();
  // The clock moves on before the press, because the listener takes the start of the hold from
  // performance.now() and not from the event.
  vi.advanceTimersByTime(noticedMs);
  listenToUseKeys(state, { on() {} } as never, key);
  key.isDown = true;
  key.emit("down", key, { target: null, code: "KeyE", key: "e", timeStamp: 0 });
  vi.advanceTimersByTime(timersMs);
  const before = sent.length;
  key.isDown = false;
  key.emit("up", key, { timeStamp: ms });
  return { before, after: sent.length, menus };
}

// In the third row no timer runs, so the menu opens by the time stamp alone: 450 less 0. In the
// fourth the press is noticed at 400 and released at 500, which leaves 100, a short press.
test.each([
  ["pressed beside one’s own building, when it is let go", 100, uuid(1), { before: 0, after: 1, menus: [] }],
  ["held there, to open its menu", 450, uuid(1), { before: 0, after: 0, menus: [uuid(3)] }],
  ["held on a page too slow for timers", 450, uuid(1), { before: 0, after: 0, menus: [uuid(3)] }, 0],
  ["pressed on a page that notices it late", 500, uuid(1), { before: 0, after: 1, menus: [] }, 60, 400],
  ["held beside somebody else’s, at once", 450, uuid(2), { before: 1, after: 1, menus: [] }],
])("the use key acts %s", (_, ms, ownerId, done, timersMs?: number, noticedMs?: number) => {
  expect(holdUse(ms, ownerId, timersMs, noticedMs)).toEqual(done);
});

test("the use key does nothing in a world that is still loading", () => {
  const loading = vi.spyOn(overlays, "isWorldLoading").mockReturnValue(true);
  expect(holdUse(100, uuid(2))).toMatchObject({ before: 0, after: 0 });
  // afterEach gives back only the timers. A mock left in place would keep the keys dead for later
  // tests in this run.
  loading.mockRestore();
});
