/*
 * Checks the parts of the runtime that work without a page: the emitter's handling of listeners
 * that change during an event, the camera's arithmetic, and the scale manager's silence when
 * nothing changes.
 */
import { expect, test, vi } from "vitest";
import { EventEmitter } from "./EventEmitter";
import { RuntimeCamera } from "./RuntimeCamera";
import { ScaleManager } from "./ScaleManager";

test("listeners that come and go during an event count from the next one on", () => {
  const emitter = new EventEmitter();
  const heard: string[] = [];
  emitter.once("tide", () => {
    heard.push("once");
    // Added while the first "tide" is being handed round, so it hears the second one, by which
    // time the `once` listener is gone.
    emitter.on("tide", () => heard.push("late"));
  });
  emitter.emit("tide");
  emitter.emit("tide");
  expect(heard).toEqual(["once", "late"]);
  emitter.off("tide");
  expect(emitter.emit("tide")).toBe(false);
});

test("the camera keeps the same point in the middle at every zoom, even at none", () => {
  const camera = new RuntimeCamera(800, 600).centerOn(50, -20).setZoom(2);
  // At zoom 2 the view is 400 by 300: 200 to either side of 50, and 150 above and below -20.
  expect(camera.worldView).toMatchObject({ left: -150, right: 250, top: -170, bottom: 130 });
  expect(camera.getWorldPoint(400, 300)).toEqual({ x: 50, y: -20 });
  expect(Number.isFinite(camera.setZoom(0).worldView.width)).toBe(true);
});

test("a size that rounds to the old one is no news", () => {
  const scale = new ScaleManager(640, 480);
  const resized = vi.fn();
  scale.on("resize", resized);
  scale.updateSize(640.4, 480);
  scale.updateSize(641, 480);
  expect(resized.mock.calls).toEqual([[{ width: 641, height: 480 }]]);
});
