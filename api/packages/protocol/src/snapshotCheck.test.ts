/*
 * Checks isSnapshot from two sides. Hand-picked cases take a busy snapshot, change one value by
 * its path and expect a fixed verdict, with many pairs sitting on either side of a limit. A seeded
 * random run then spoils one snapshot 10,000 times and holds isSnapshot to the verdict of the
 * compiled TypeBox schema, so the two must change together.
 */
import { TypeCompiler } from "@sinclair/typebox/compiler";
import { expect, test } from "vitest";
import { firstFault } from "./faults";
import { type Snapshot, SnapshotSchema } from "./messages";
import { isSnapshot } from "./snapshotCheck";
import { edit, seeded, spoil } from "./testing/edits";
import { busySnapshot, plainSnapshot, uuid } from "./testing/snapshots";

const doubled = <Item>(items: Item[]) => [...items, ...items];
/**
 * Repeats the first item by reference, so only the length of the list varies. The item itself
 * comes from a snapshot that passes, as with 32 entities accepted and 33 refused.
 */
const filled = (length: number) => (items: unknown[]) => Array.from({ length }, () => items[0]);

test("the least and the fullest snapshot are accepted, also as text", () => {
  for (const snapshot of [plainSnapshot(), busySnapshot()]) {
    // Asked first, so that a builder out of step with the schema shows its fault instead of a bare
    // false.
    expect(firstFault(SnapshotSchema, snapshot)).toBeNull();
    expect(isSnapshot(snapshot)).toBe(true);
    expect(isSnapshot(JSON.parse(JSON.stringify(snapshot)))).toBe(true);
  }
});

// A function in the second column is called by edit with the value at the path, and undefined
// deletes the field. The notice limit does not count UTF-16 units: 120 emoji have a length of 480
// / 2 = 240 and pass, while 121 are refused below.
test.each([
  ["entities", filled(32)],
  ["you_id", uuid(1).toUpperCase()],
  ["entities.0.username", "abc"],
  ["game.you.guild", null],
  ["game.you.guild", undefined],
  ["game.you.tile.id", "12-7"],
  ["game.you.bag.slots", (slots: unknown[]) => slots.slice(0, 24)],
  ["game.you.creatorEntitlements", undefined],
  ["game.flotillas.0.members", filled(16)],
  ["game.worldStructures.0.x", 208_895],
  ["game.notice", "😀".repeat(120)],
  ["game.targets.0.portal.angle", 2 * Math.PI],
  ["game.you.gemSettings.0", (setting: object) => ({ ...setting, gemId: null, gemQty: 0 })],
])("a snapshot may have %s changed to %s", (path, value) => {
  expect(isSnapshot(changed(path, value))).toBe(true);
});

// Each row breaks one rule. Some need more than a type check: "constructor" is a name that plain
// objects inherit, "bowed" twice is a duplicate, and a permissionId is refused when missing from
// power source 1 but also when set on power source 0.
test.each([
  ["entities", filled(33)],
  ["entities.0.slot", 16],
  ["entities.0.username", "two words"],
  ["entities.0.appearance.hat", "red"],
  ["room_id", uuid(1).replaceAll("-", "")],
  ["room_id", `${uuid(1)}\n`],
  ["state_version", 1.5],
  ["game.now", Number.POSITIVE_INFINITY],
  ["game.notice", "😀".repeat(121)],
  ["game.weather", "rain"],
  ["game.you.tile.id", "0-5"],
  ["game.you.tile.id", "12-07"],
  ["game.you.bag.slots", (slots: unknown[]) => slots.slice(0, 23)],
  ["game.you.bag.slots", (slots: unknown[]) => [...slots, null]],
  ["game.you.bag.slots.0.qty", 101],
  ["game.you.bag.slots.0.itemId", "constructor"],
  ["game.you.scribingStaminaCosts.BRICK", 4],
  ["game.you.farmSilo.counts.CROP_SEA_OAT", 10_000],
  ["game.you.homeDecorations.limit", 96],
  ["game.you.materialJournal.0.delta", -2_147_483_648],
  ["game.you.homeProjects.0.revision", 0],
  ["game.you.homeProjects.0.slots.0.job.quote.lines", []],
  ["game.you.joinery.lessons", ["bowed", "bowed"]],
  ["game.you.technicalWorkshops.masonry.toolkit.cap", 1],
  ["game.you.gemSettings.0.gemQty", 2],
  ["game.you.configuredCrafts", filled(41)],
  ["game.you.cultivation.flowers.0.parents", (parents: string[]) => parents.slice(1)],
  ["game.you.cultivation.beds", filled(257)],
  ["game.powerSources", filled(36)],
  ["game.powerSources.1.permissionId", undefined],
  ["game.powerSources.0.permissionId", uuid(1)],
  ["game.flotillas.0.members", []],
  ["game.worldStructures.0.x", 208_896],
  ["game.worldStructures.2.cultivation.upgrade.lenspanes", 2],
  ["game.worldStructures.2.pavilion.round.angles", [0, 0, 2]],
  ["game.cities.0.projects", filled(17)],
  ["game.workOrders.0.sourceMode", "personal"],
  ["game.encounter.creatures", (creatures: unknown[]) => creatures.slice(1)],
  ["game.encounter.vessels", (vessels: unknown[]) => vessels.slice(1)],
  ["game.encounter.contentVersion", 3],
  ["game.encounter.repair.routes", ["Tide:breadth"]],
  ["game.encounter.relays", doubled],
  ["game.tunnelMaze.width", 36],
  ["game.tunnelMaze.strikes", filled(13)],
  ["game.breaker.tell.width", 191],
  ["game.ranged.flights", filled(25)],
  ["game.verticalHome.floors", []],
])("a snapshot is refused with %s changed to %s", (path, value) => {
  expect(isSnapshot(changed(path, value))).toBe(false);
});

test.each([[null], [undefined], [1], ["snapshot"], [[]], [{}], [{ type: "snapshot" }]])(
  "%j is no snapshot",
  (message) => {
    expect(isSnapshot(message)).toBe(false);
  },
);

test("10,000 spoilt snapshots are judged as the schema judges them", () => {
  const schema = TypeCompiler.Compile(SnapshotSchema);
  const snapshot = thinned(busySnapshot());
  // The fixed seed repeats the same run. All rounds draw from this one generator, so a failing
  // round is reached again only by playing the rounds before it.
  const random = seeded(54);
  let refused = 0;
  for (let round = 0; round < 10_000; round++) {
    // The edit is made in place. Without restore at the end of the round, faults would pile up and
    // nearly everything after would be refused.
    const restore = spoil(snapshot, random);
    const accepted = isSnapshot(snapshot);
    if (accepted !== schema.Check(snapshot)) {
      expect.fail(`round ${round}: ${accepted}, but ${firstFault(SnapshotSchema, snapshot)}`);
    }
    if (!accepted) refused++;
    restore();
  }
  // Shows that the restores really brought the snapshot back.
  expect(isSnapshot(snapshot)).toBe(true);
  // Keeps the comparison meaningful: at most 3,999 rounds may leave a snapshot that still passes.
  expect(refused).toBeGreaterThan(6000);
});

/**
 * The path must lead through records that exist, since edit throws on a missing parent. The result
 * is typed as a Snapshot even when the change has made it invalid.
 */
function changed(path: string, value: unknown): Snapshot {
  const snapshot = busySnapshot();
  edit(snapshot, path, value);
  return snapshot;
}

/** With all kinds of records, but few of each. */
function thinned(snapshot: Snapshot): Snapshot {
  // The copies are shallow, so the records inside are still those of the argument, and later edits
  // reach them.
  const { game } = snapshot;
  return {
    ...snapshot,
    entities: snapshot.entities.slice(0, 2),
    game: {
      ...game,
      targets: game.targets.slice(3, 5),
      worldStructures: game.worldStructures?.slice(0, 3),
      salvageNodes: game.salvageNodes?.slice(0, 1),
      onlineExplorers: game.onlineExplorers?.slice(0, 1),
      worldLandmarks: game.worldLandmarks?.slice(0, 1),
    },
  };
}
