/*
 * Times a server tick for a crowd, which advances the world and writes a snapshot for each player,
 * against `JSON.stringify` of those players' snapshots. Only the ratio has a limit, as both sides
 * of it are measured on the same machine.
 */
import { Page } from "@brindova/server/page";
import { crowdedWorld } from "@brindova/server/testing/crowd";
import { snapshotFor } from "@brindova/server/world/view";
import { snapshotWriter } from "@brindova/server/world/written";
import { type Benchmark, medianMs } from "./measure";

export default {
  title: "The local server's tick for 50 players among 300 buildings",
  run() {
    const world = crowdedWorld(50, 300);
    const players = [...world.players.values()];
    // One page per player, matched by index and kept from tick to tick.
    const pages = players.map(() => new Page());
    const tick = medianMs(() => {
      world.advance(100);
      const write = snapshotWriter(world);
      for (const [index, player] of players.entries()) write(player, pages[index]);
    });
    // Taken from the world as the last tick left it, and outside the timing, so that `writing`
    // covers the text alone.
    const snapshots = players.map((player) => snapshotFor(world, player));
    const writing = medianMs(() => {
      for (const snapshot of snapshots) Buffer.from(JSON.stringify(snapshot));
    });
    return [
      { label: "a tick / JSON.stringify of its snapshots", value: tick / writing, unit: "×", atMost: 1 },
      { label: "the tick", value: tick, unit: "ms" },
      { label: "one snapshot", value: pages[0].written.length / 1000, unit: "kB" },
    ];
  },
} satisfies Benchmark;
