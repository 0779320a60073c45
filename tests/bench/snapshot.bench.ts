import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import { type Benchmark, medianMs } from "./measure";

const ROUNDS = 40;

export default {
  title: "Snapshots: checking one of a busy place, next to reading it",
  run() {
    const text = JSON.stringify(busySnapshot());
    const read = () => JSON.parse(text) as unknown;
    const parse = medianMs(() => {
      for (let round = 0; round < ROUNDS; round++) read();
    });
    // Each message is checked once, so each round gets fresh ones.
    let fresh: unknown[] = [];
    const checks: number[] = [];
    for (let run = 0; run < 18; run++) {
      fresh = Array.from({ length: ROUNDS }, read);
      const start = performance.now();
      if (!fresh.every(isSnapshot)) throw new Error("The busy place is no valid snapshot.");
      checks.push(performance.now() - start);
    }
    const check = checks.slice(3).sort((a, b) => a - b)[7];
    return [
      { label: "isSnapshot / JSON.parse", value: check / parse, unit: "×", atMost: 0.5 },
      { label: "isSnapshot", value: check / ROUNDS, unit: "ms" },
      { label: "size of the snapshot", value: text.length / 1000, unit: "kB" },
    ];
  },
} satisfies Benchmark;
