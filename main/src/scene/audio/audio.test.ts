/*
 * Checks volume, repeat gaps, muting and the music's waiting without a browser. Stubbed globals
 * replace Audio and the stored settings for SoundEffects, and each element it creates is collected
 * in made; BackgroundMusic gets its fakes through its options instead. Time moves only when a test
 * advances the faked performance clock.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BackgroundMusic } from "./BackgroundMusic";
import { SoundEffects } from "./SoundEffects";
import { spatialVolume } from "./volume";

/**
 * Being an EventTarget, it lets a test send the error event that SoundEffects listens for.
 */
class FakeAudio extends EventTarget {
  paused = true;
  refuses = false;
  /**
   * Below HAVE_METADATA, so that start() does not try to rewind the fake.
   */
  readyState = 0;
  play = vi.fn(async () => {
    if (this.refuses) throw new Error("not yet");
    this.paused = false;
  });
  pause = vi.fn(() => {
    this.paused = true;
  });
}

let made: FakeAudio[] = [];
const storage = new Map<string, string>();

beforeEach(() => {
  made = [];
  storage.clear();
  vi.useFakeTimers({ toFake: ["performance"] });
  vi.stubGlobal("HTMLMediaElement", { HAVE_METADATA: 1 });
  vi.stubGlobal("localStorage", { getItem: (key: string) => storage.get(key) ?? null });
  vi.stubGlobal(
    "Audio",
    class extends FakeAudio {
      constructor() {
        super();
        made.push(this);
      }
    },
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("a sound fades with the square of its distance", () => {
  // At 10 of 100 the nearness is 0.9, and 0.81 * 0.72 = 0.5832 rounds to 0.583. A negative
  // distance counts as 0.
  expect([0, 10, 50, 90, 100, -5].map((distance) => spatialVolume(distance, 100))).toEqual([
    0.72, 0.583, 0.18, 0.007, 0, 0.72,
  ]);
  expect(spatialVolume(Number.NaN, 100)).toBe(0);
});

test("a hasty repeat is one sound, and the stored mute wins over the caller", () => {
  const effects = new SoundEffects();
  effects.play("coin-trade");
  effects.play("coin-trade");
  expect(made[0].play).toHaveBeenCalledTimes(1);
  // 200 ms is past the gap of 180, so only the stored mute can hold back the next call.
  vi.advanceTimersByTime(200);
  storage.set("brindova.muteEffects", "true");
  effects.play("coin-trade", false);
  expect(made[0].play).toHaveBeenCalledTimes(1);
});

test("calls from afar keep their distance in time, and a broken one is not asked again", () => {
  const effects = new SoundEffects();
  vi.advanceTimersByTime(1);
  // At 90 of 100 the volume is 0.007, under the faintest of 0.02. The refusal records no time, so
  // the same name may play right after.
  expect(effects.playSpatial("a", 90, 100)).toBe(false);
  expect(effects.playSpatial("a", 10, 100)).toBe(true);
  vi.advanceTimersByTime(7000);
  // 7000 ms are too few for a common gap of 10000, but enough for the default of 6000 in the next
  // call.
  expect(effects.playSpatial("b", 10, 100, 12_000, false, 10_000)).toBe(false);
  expect(effects.playSpatial("b", 10, 100)).toBe(true);
  made[0].dispatchEvent(new Event("error"));
  // A minute outlasts both gaps, which leaves the error as the only reason to refuse.
  vi.advanceTimersByTime(60_000);
  expect(effects.playSpatial("a", 10, 100)).toBe(false);
});

test("music that the browser refuses starts at the first touch, and rests while the page is hidden", async () => {
  const audio = new FakeAudio();
  audio.refuses = true;
  let hidden = false;
  let touch = () => {};
  let changeVisibility = () => {};
  const music = new BackgroundMusic({
    src: "sea",
    createAudio: () => audio as unknown as HTMLAudioElement,
    isHidden: () => hidden,
    onUserGesture: (callback) => {
      touch = callback;
      return () => {};
    },
    onVisibilityChange: (callback) => {
      changeVisibility = callback;
      return () => {};
    },
  });
  music.setEnabled(true);
  await vi.waitFor(() => expect(audio.play).toHaveBeenCalled());
  audio.refuses = false;
  touch();
  await vi.waitFor(() => expect(audio.paused).toBe(false));
  hidden = true;
  changeVisibility();
  expect(audio.paused).toBe(true);
  // The page is in sight again here, so it is the switch alone that keeps the music silent.
  hidden = false;
  music.setEnabled(false);
  changeVisibility();
  expect(audio.paused).toBe(true);
});
