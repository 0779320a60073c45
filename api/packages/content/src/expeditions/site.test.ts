/*
 * Checks how openSiteOf turns a crew's progress into what is seen on the two open sites. The cells
 * in the expectations come from the fixed layouts for seed 0 and the given band, so a changed
 * layout moves them too. The reef cases follow one creature from socket to refuge, and the garden
 * cases cover closed terraces and planted seeds.
 */
import { expect, test } from "vitest";
import { openSiteOf } from "./site";

const lantern = { index: 0, socketId: "socket-0" };

// Checkpoints count from one: 0 leaves the creature at its socket, 2 picks the second mark, and a
// rescued one goes to the refuge whatever its checkpoint.
test.each([
  ["waits where it was found", { state: "spotted", checkpoint: 0 }, { x: 14, y: 36 }],
  ["floats where it was led to", { state: "guiding", checkpoint: 2 }, { x: 21, y: 32 }],
  ["rests in the refuge", { state: "rescued", checkpoint: 4 }, { x: 30, y: 32 }],
])("a creature of the reef %s", (_, where, cell) => {
  const creatures = [
    { ...lantern, ...where },
    { index: 1, socketId: "socket-2", state: "hidden", checkpoint: 0 },
  ];
  const site = openSiteOf({ kind: "LANTERN_SHOAL", seed: 0, band: "large", creatures });
  // The hidden second creature must be missing here. No operator is given, and toEqual passes over
  // the undefined leader.
  expect(site?.lanterns).toEqual([{ index: 0, cell, isSafe: where.state === "rescued" }]);
});

test("the garden shows terraces that can't be reached yet, but nothing to work at there", () => {
  const garden = { kind: "HANGING_GARDEN", seed: 0, band: "solo" };
  const crossings = ["crossing-0", "crossing-1", "crossing-2"].map((id) => ({ id, grown: false }));
  const before = openSiteOf({ ...garden, crossings })!;
  const after = openSiteOf({
    ...garden,
    crossings: [{ id: "crossing-0", grown: true }, ...crossings.slice(1)],
  })!;
  const openOnes = ({ grounds }: typeof before) =>
    grounds.filter(({ isOpen }) => isOpen).map(({ kind }) => kind);
  // All four terraces are listed while closed, but a bridge joins the grounds only once its vine
  // has grown.
  expect([before.grounds.length, openOnes(before)]).toEqual([4, ["platform"]]);
  expect(openOnes(after)).toEqual(["platform", "platform", "bridge"]);
  expect(before.stations.map(({ id }) => id)).toEqual(["garden-clue-stone", "crossing-0", "seed-0"]);
  expect(after.stations.length).toBeGreaterThan(before.stations.length);
});

test("a planted seed lies in its bed", () => {
  const vessels = [{ index: 1, carrier: null, planted: true, bedId: "bed-2" }];
  const { seeds } = openSiteOf({ kind: "HANGING_GARDEN", seed: 0, band: "solo", vessels })!;
  // The bed is looked up among all stations of the layout, so the seed shows although no vine has
  // grown and that bed's ground is closed.
  expect(seeds).toEqual([{ index: 1, carrier: null, isPlanted: true, cell: { x: 42, y: 24 } }]);
});
