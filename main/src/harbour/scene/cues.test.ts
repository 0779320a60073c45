/*
 * Checks with a fake sound player that `playObservatorySound` plays one sound when a lever becomes
 * stable and does not repeat it while it stays so.
 */
import { expect, test } from "vitest";
import { shoreSnapshot } from "../../scene/testing/shore";
import { playObservatorySound } from "./cues";
import { playAlone } from "./testing/world";

test("one hears once that the brake can be released, and nothing before", () => {
  const now = Date.now();
  const idle = { holdAt: 0, bypassAt: 0 };
  const { state, model } = playAlone();
  const heard: string[] = [];
  state.observatorySound = { unlock() {}, stop() {}, close() {}, play: (kind) => heard.push(kind) };
  const heardAfter = (openMs: number) => {
    // Kind "none" makes no sound of its own, so whatever is heard comes from the lever.
    const effect = { kind: "none", serial: 0, at: 0 };
    const bays = [{ holdAt: 1, bypassAt: now - openMs }];
    const encounter = { id: "hall", effect, bays, finale: idle } as never;
    model.snapshot = shoreSnapshot({ game: { encounter, now } });
    playObservatorySound(state, model.snapshot.game);
    return heard.length;
  };
  // The counts add up over the three calls.
  expect([heardAfter(1000), heardAfter(2500), heardAfter(3000)]).toEqual([0, 1, 1]);
});
