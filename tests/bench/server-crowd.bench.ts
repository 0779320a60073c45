import { crowdedWorld } from "@brindova/server/testing/crowd";
import { snapshotFor } from "@brindova/server/world/view";
import { type Benchmark, medianMs } from "./measure";

export default {
  title: "The local server's tick for 50 players among 300 buildings",
  run() {
    const world = crowdedWorld(50, 300);
    const players = [...world.players.values()];
    const tick = medianMs(() => {
      world.advance(100);
      for (const player of players) JSON.stringify(snapshotFor(world, player));
    });
    const snapshots = players.map((player) => snapshotFor(world, player));
    const writing = medianMs(() => snapshots.map((snapshot) => JSON.stringify(snapshot)));
    return [
      { label: "a tick / JSON.stringify of its snapshots", value: tick / writing, unit: "×", atMost: 3 },
      { label: "the tick", value: tick, unit: "ms" },
      { label: "one snapshot", value: JSON.stringify(snapshots[0]).length / 1000, unit: "kB" },
    ];
  },
} satisfies Benchmark;
