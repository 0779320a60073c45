import { forDevelopers } from "@brindova/content/result";
import { firstFault } from "@brindova/protocol/faults";
import { type Snapshot, SnapshotSchema } from "@brindova/protocol/messages";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { complain } from "../complaints";
import type { Page } from "../page";
import type { LivePlayer } from "./players";
import { snapshotNow } from "./view";
import type { World } from "./World";

/** Puts a player's snapshot on a page. */
export type SnapshotWriter = (player: LivePlayer, page: Page) => void;

/** Records of this round that some player has been told, and how they are written, with a comma before each. */
type Told = Map<object, Uint8Array>;

/** For one round of snapshots: what many are told alike is made, checked and written once. */
export function snapshotWriter(world: World): SnapshotWriter {
  world.moment = { world };
  const told: Told = new Map();
  return (player, page) => {
    page.clear();
    const snapshot = snapshotNow(world, player);
    if (isSnapshot(untold(snapshot, told))) write(snapshot, page, told);
    else page.text(JSON.stringify(mended(snapshot)));
  };
}

/** What is still to be checked: nobody is told a record that has a fault. */
function untold({ entities, game, ...head }: Snapshot, told: Told): Snapshot {
  const { worldStructures, onlineExplorers, farmPlots, salvageNodes, ...own } = game;
  const rest = <Entry extends object>(entries: readonly Entry[] = []) =>
    entries.filter((entry) => !told.has(entry));
  return {
    ...head,
    entities: rest(entities),
    game: {
      ...own,
      worldStructures: rest(worldStructures),
      onlineExplorers: rest(onlineExplorers),
      farmPlots: rest(farmPlots),
      salvageNodes: rest(salvageNodes),
    },
  };
}

/** What `JSON.stringify` would say. */
function write(snapshot: Snapshot, page: Page, told: Told): void {
  const { entities, game, ...head } = snapshot;
  const { worldStructures, onlineExplorers, farmPlots, salvageNodes, ...own } = game;
  const list = (name: string, records: readonly object[] = []) => {
    page.text(`,"${name}":[`);
    records.forEach((record, index) => {
      const entry = bytesOf(record, told);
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

function bytesOf(record: object, told: Told): Uint8Array {
  let bytes = told.get(record);
  if (!bytes) {
    bytes = Buffer.from(`,${JSON.stringify(record)}`);
    told.set(record, bytes);
  }
  return bytes;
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
function mended(snapshot: Snapshot): Snapshot {
  const read = JSON.parse(JSON.stringify(snapshot)) as Snapshot;
  for (let count = 0; !isSnapshot(read); count++) {
    const fault = firstFault(SnapshotSchema, read) ?? forDevelopers("It has a fault.");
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
