/*
 * Compares asking again for the nodes around a place with working them out anew, after many other
 * cells were visited.
 */
import {
  coastalSalvageNodes,
  resourceNodesAround,
  SALVAGE_CELL_SIZE,
} from "@brindova/content/resource-nodes";
import { nodesAround } from "@brindova/server/subjects/gathering/nodes";
import { emptyWorld, join } from "@brindova/server/testing/worlds";
import { type Benchmark, medianMs } from "./measure";

/** The land remembers so many cells: about what one player sees in an hour. */
const REMEMBERED = 4096;

export default {
  title: "What lies around a player in new land, when others have walked for an hour",
  run() {
    const world = emptyWorld();
    const { position } = join(world, "walker").record;
    const [column, row] = [position.x, position.y].map((at) => Math.floor(at / SALVAGE_CELL_SIZE));
    // Fills 64 columns by 64 rows, starting 100 columns away: cell 65 is column 101, row 1. The
    // place measured below lies 30 columns away, outside them.
    for (let cell = 0; cell < REMEMBERED; cell++) {
      coastalSalvageNodes(column + 100 + (cell % 64), row + Math.floor(cell / 64));
    }
    const place = { x: position.x + 30 * SALVAGE_CELL_SIZE, y: position.y };
    const anew = medianMs(() => resourceNodesAround(place.x, place.y, 2));
    // The warm-up of `medianMs` makes the first call, so the timed ones are repeats.
    const kept = medianMs(() => nodesAround(world, place, 2));
    return [
      { label: "asked for at the next tick / worked out anew", value: kept / anew, unit: "×", atMost: 0.2 },
      { label: "worked out anew", value: anew, unit: "ms" },
    ];
  },
} satisfies Benchmark;
