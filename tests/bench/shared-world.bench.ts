/*
 * Plays the scene frame by frame in a crowded place and times each frame by itself. Frames that
 * bring a new snapshot are kept apart from the plain ones. The plain median is then set against
 * the time for parsing one snapshot's text, and that ratio has the limit.
 */
import { playFrames } from "@brindova/main/harbour/scene/testing/world";
import { SHORE } from "@brindova/main/scene/testing/shore";
import type { Snapshot } from "@brindova/protocol/messages";
import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import { type Benchmark, medianMs } from "./measure";

const FRAMES = 1200;
/** Snapshots come ten times a second. */
const FRAMES_PER_SNAPSHOT = 6;

/** The crowded market place, under the open sky, with the player on dry land. */
function marketAt(count: number): Snapshot {
  const snapshot = busySnapshot();
  const { game, entities } = snapshot;
  delete game.encounter;
  delete game.tunnelMaze;
  for (const place of ["surface", "skiff", "interaction", "resting"] as const) delete game.you[place];
  game.you.openWorld = true;
  // Raises the sequence number by `count`, so that each snapshot played is newer than the one
  // before.
  snapshot.snapshot_seq += count;
  Object.assign(entities[0], { x: SHORE.x, y: SHORE.y, z: 0 });
  return snapshot;
}

export default {
  title: "What the shared world's scene does for each display frame in a crowd",
  run() {
    const { state, model, run } = playFrames(marketAt(0));
    const plain: number[] = [];
    const withSnapshot: number[] = [];
    // 1200 / 6 = 200 snapshots, made beforehand so that no frame pays for them. They begin at 1
    // because the scene starts with `marketAt(0)`.
    const snapshots = Array.from({ length: FRAMES / FRAMES_PER_SNAPSHOT }, (_, index) => marketAt(index + 1));
    for (let frame = 0; frame < FRAMES; frame++) {
      const isDue = frame % FRAMES_PER_SNAPSHOT === 0;
      // Frame 0 takes snapshot 0, frame 6 takes snapshot 1, and frame 1194 the last one, 199.
      if (isDue) model.snapshot = snapshots[frame / FRAMES_PER_SNAPSHOT];
      state.heldKeys.add("KeyS");
      const start = performance.now();
      run(1);
      (isDue ? withSnapshot : plain).push(performance.now() - start);
    }
    const text = JSON.stringify(snapshots[0]);
    const reading = medianMs(() => JSON.parse(text));
    return [
      {
        label: "a frame, against reading a snapshot's text",
        value: median(plain) / reading,
        unit: "×",
        atMost: 2,
      },
      { label: "the same in time", value: median(plain), unit: "ms" },
      { label: "a frame that brings a snapshot", value: median(withSnapshot), unit: "ms" },
    ];
  },
} satisfies Benchmark;

function median(values: number[]): number {
  // Sorts the caller's array in place, so the order of the frames is lost. With an even count it
  // takes the upper of the two middle values: index 100 of 200.
  return values.sort((a, b) => a - b)[values.length >> 1];
}
