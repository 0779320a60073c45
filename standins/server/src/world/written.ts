import { firstFault } from "@brindova/protocol/faults";
import { type Snapshot, SnapshotSchema } from "@brindova/protocol/messages";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import type { LivePlayer } from "./players";
import { remembered } from "./unsaved";
import { snapshotNow } from "./view";
import type { World } from "./World";

/** Writes the snapshots of one round, each when it is asked for. What many are told alike is made and written once. */
export function snapshotWriter(world: World): (player: LivePlayer) => string {
  world.moment = { world };
  const textOf = remembered((record: object) => JSON.stringify(record));
  return (player) => written(snapshotNow(world, player), textOf);
}

/** What `JSON.stringify` would say, with one text for each record that others are told of too. */
function written({ entities, game, ...head }: Snapshot, textOf: (record: object) => string): string {
  const { worldStructures, onlineExplorers, farmPlots, salvageNodes, ...own } = game;
  const listOf = (records: readonly object[] = []) => `[${records.map(textOf).join()}]`;
  const shared = Object.entries({ worldStructures, onlineExplorers, farmPlots, salvageNodes });
  const lists = shared.map(([name, records]) => `"${name}":${listOf(records)}`);
  return `${open(head)},"entities":${listOf(entities)},"game":${open(own)},${lists.join()}}}`;
}

function open(record: object): string {
  return JSON.stringify(record).slice(0, -1);
}
