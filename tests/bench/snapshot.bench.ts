import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import type { Benchmark } from "./measure";

const ROUNDS = 40;

export default {
  title: "Snapshots: checking one of a busy place, next to reading it",
  run() {
    const text = JSON.stringify(busySnapshot());
    const reading: number[] = [];
    const checking: number[] = [];
    // In turns, so that a busy moment of the machine meets both. The best time is the one that nothing held up.
    for (let run = 0; run < 60; run++) {
      const start = performance.now();
      // Each message is checked once, so each round gets fresh ones.
      const fresh = Array.from({ length: ROUNDS }, () => JSON.parse(text) as unknown);
      const read = performance.now();
      if (!fresh.every(isSnapshot)) throw new Error("The busy place is no valid snapshot.");
      checking.push(performance.now() - read);
      reading.push(read - start);
    }
    const check = Math.min(...checking);
    return [
      { label: "isSnapshot / JSON.parse", value: check / Math.min(...reading), unit: "×", atMost: 0.5 },
      { label: "isSnapshot", value: check / ROUNDS, unit: "ms" },
      { label: "size of the snapshot", value: text.length / 1000, unit: "kB" },
    ];
  },
} satisfies Benchmark;
