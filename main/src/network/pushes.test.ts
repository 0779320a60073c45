/*
 * Sends terrain pushes through the dispatcher into the real patch store and listens for the page
 * event that follows. Each test starts from an empty store at revision 3.
 */
import { getTerrainPatchRevision, setTerrainPatchBatches } from "@brindova/content/world-terrain/patch-store";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { dispatchServerPush } from "./pushes";

const told = vi.fn();
const batch = { batchId: "a", revision: 7, status: "active", ops: [], bbox: { minX: 0, minY: 0 } };

beforeEach(() => {
  // The listener hangs on this stubbed window, so it must be added after the stub and goes away
  // with it.
  vi.stubGlobal("window", new EventTarget());
  window.addEventListener("brindova:terrain-updated", (event) => told((event as CustomEvent).detail));
  setTerrainPatchBatches([], 3);
});
afterEach(() => {
  vi.unstubAllGlobals();
  told.mockReset();
});

// The first two fail for want of a revision or a list of edits. The third passes that check and is
// refused only because the store throws.
test.each([
  ["an edit without a revision", { action: "apply", batch: { ...batch, revision: undefined } }],
  ["an edit of nothing", { action: "apply", batch: {} }],
  ["an edit beyond repair", { action: "apply", batch: { ...batch, ops: [{ kind: "spline" }] } }],
  ["a list that holds no edit", { action: "revert", activeBatches: [null] }],
])("%s leaves the ground and its revision alone", (_, push) => {
  expect(dispatchServerPush({ type: "terrain_patch", ...push }, () => {})).toBe(false);
  expect([getTerrainPatchRevision(), told.mock.calls]).toEqual([3, []]);
});

test("edits without a revision of their own count by their batches", () => {
  dispatchServerPush({ type: "terrain_patch", action: "apply", batch }, () => {});
  dispatchServerPush({ type: "terrain_patch", action: "revert", activeBatches: [] }, () => {});
  // The apply reports the 7 of its batch, and the revert to an empty list reports 0. Without a
  // bounding box, the revert asks for a full sync.
  expect(told.mock.calls).toEqual([
    [{ revision: 7, action: "apply", bbox: batch.bbox }],
    [{ revision: 0, action: "revert", bbox: undefined, fullSync: true }],
  ]);
});
