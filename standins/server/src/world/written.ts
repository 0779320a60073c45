import { firstFault } from "@brindova/protocol/faults";
import { type Snapshot, SnapshotSchema } from "@brindova/protocol/messages";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { complain } from "../complaints";
import type { Page } from "../page";
import type { LivePlayer } from "./players";
import { remembered } from "./unsaved";
import { snapshotNow } from "./view";
import type { World } from "./World";

/** Puts a player's snapshot on a page. */
export type SnapshotWriter = (player: LivePlayer, page: Page) => void;

/** For one round of snapshots: what many are told alike is made and written once. */
export function snapshotWriter(world: World): SnapshotWriter {
  world.moment = { world };
  const bytesOf = remembered((record: object) => Buffer.from(`,${JSON.stringify(record)}`));
  return (player, page) => {
    page.clear();
    const snapshot = snapshotNow(world, player);
    if (isSnapshot(snapshot)) write(snapshot, page, bytesOf);
    else page.text(JSON.stringify(mended(snapshot)));
  };
}

/** What `JSON.stringify` would say. `bytesOf` puts a comma before each record. */
function write(snapshot: Snapshot, page: Page, bytesOf: (record: object) => Uint8Array): void {
  const { entities, game, ...head } = snapshot;
  const { worldStructures, onlineExplorers, farmPlots, salvageNodes, ...own } = game;
  const list = (name: string, records: readonly object[] = []) => {
    page.text(`,"${name}":[`);
    records.forEach((record, index) => {
      const entry = bytesOf(record);
      page.bytes(index === 0 ? entry.subarray(1) : entry);
    });
    page.text("]");
  };
  page.text(open(head));
  list("entities", entities);
  page.text(`,"game":${open(own)}`);
  list("worldStructures", worldStructures);
  list("onlineExplorers", onlineExplorers);
  list("farmPlots", farmPlots);
  list("salvageNodes", salvageNodes);
  page.text("}}");
}

/** A record that goes on. */
function open(record: object): string {
  return JSON.stringify(record).slice(0, -1);
}

const MOST_FAULTS = 8;

/**
 * A snapshot with one wrong field freezes the page without a word. So the entry or the field in which it stands is left
 * out, and the fault is told here.
 */
export function mended(snapshot: Snapshot): Snapshot {
  const read = JSON.parse(JSON.stringify(snapshot)) as Snapshot;
  for (let count = 0; !isSnapshot(read); count++) {
    const fault = firstFault(SnapshotSchema, read) ?? "It has a fault.";
    complain("Left out of a snapshot:", fault);
    if (count === MOST_FAULTS) throw new Error(`No snapshot could be made. ${fault}`);
    leaveOut(read, fault.slice(1, fault.indexOf(":")).split("/"));
  }
  return read;
}

function leaveOut(holder: object, [name, ...rest]: string[]): void {
  const value: unknown = Reflect.get(holder, name);
  if (name === "game" || name === "you") leaveOut(value as object, rest);
  else if (Array.isArray(value) && rest.length > 0) value.splice(Number(rest[0]), 1);
  else Reflect.deleteProperty(holder, name);
}
