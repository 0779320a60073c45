/*
 * Measures how long the page takes to build and write one display frame, against writing the same
 * frame alone. A bridge is first brought through a few answered frames, then 600 frames of a
 * moving scene are timed, each answered as a renderer would.
 */
import { FollowCamera } from "@brindova/main/engine3d/followCamera";
import { godotUiLabels } from "@brindova/main/engine3d/godotUiLabels";
import { createGodotBridge } from "@brindova/main/engine3d/mailbox";
import { OutdoorWindow } from "@brindova/main/engine3d/OutdoorWindow";
import type { WorldRenderState } from "@brindova/main/engine3d/renderState";
import { OutdoorTerrainClient } from "@brindova/main/engine3d/terrainClient";
import { WorldFrames } from "@brindova/main/engine3d/WorldFrames";
import { busyPlace } from "../../main/makers/busy-place";
import type { Benchmark } from "./measure";

const VIEW = { clientWidth: 1280, clientHeight: 720 };
const FRAMES = 600;

/** A renderer that takes everything at once. */
function openPlace(state: WorldRenderState) {
  const bridge = createGodotBridge();
  const client = new OutdoorTerrainClient(() => {
    throw new Error("Node has no such workers.");
  });
  const frames = new WorldFrames(
    bridge,
    new FollowCamera(),
    { perspective: "third-person" },
    new OutdoorWindow(client),
  );
  // Plays the renderer's part: whatever terrain was offered counts as ready and applied, and 0
  // stands for no offer.
  const answer = () => {
    bridge.terrainReady = bridge.terrainOffer?.id ?? 0;
    bridge.terrainApplied = bridge.terrainSeq;
  };
  // Four frames of the same state are answered before anything is timed, so the first offers do
  // not count in the figures.
  for (let step = 0; step < 4; step++) {
    const frame = frames.next(state, 1 / 60, VIEW);
    if (frame?.structuresRevision) bridge.structuresAck = frame.structuresRevision;
    if (frame) bridge.eyeGeometryAck = frame.eyeGeometryRevision;
    answer();
  }
  return { frames, bridge, answer };
}

/**
 * Sorts the given array in place, which is why the slowest times are taken from a copy. Of 600
 * values it answers the one at index 300.
 */
const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1];

export default {
  title: "What the page does for each display frame of a busy place",
  run() {
    const { frames, bridge, answer } = openPlace(busyPlace(0));
    const whole: number[] = [];
    const texts: number[] = [];
    let size = 0;
    for (let index = 0; index < FRAMES; index++) {
      // The scene is made before the clock starts, so its cost is in no figure.
      const state = busyPlace(index / 60);
      const start = performance.now();
      const frame = frames.next(state, 1 / 60, VIEW);
      if (frame) frame.uiLabels = godotUiLabels();
      bridge.frameJson = JSON.stringify(frame);
      const built = performance.now();
      // The same frame is written a second time, by itself, as the measure for the first. A ratio
      // of 1 would mean that building costs nothing beside writing.
      size = JSON.stringify(frame).length;
      texts.push(performance.now() - built);
      whole.push(built - start);
      if (frame) bridge.eyeGeometryAck = frame.eyeGeometryRevision;
      answer();
    }
    // Index 594 of 600, so six frames took this long or longer.
    const late = whole.slice().sort((a, b) => a - b)[Math.floor(FRAMES * 0.99)];
    const ratio = median(whole) / median(texts);
    return [
      { label: "frame built and written, against writing it alone", value: ratio, unit: "×", atMost: 4 },
      { label: "the same in time", value: median(whole), unit: "ms" },
      { label: "the slowest hundredth from", value: late, unit: "ms" },
      { label: "size of a frame", value: size / 1000, unit: "kB" },
    ];
  },
} satisfies Benchmark;
