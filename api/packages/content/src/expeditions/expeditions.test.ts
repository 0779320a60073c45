/*
 * Pins down the fixtures of three expedition interiors and the helpers that read their controls.
 * Much of it compares exact counts, ids and orders, so a deliberate change of layout means new
 * numbers here. The helpers are called with small hand-made inputs and need no running expedition.
 */
import { expect, test } from "vitest";
import { PAVILION_BOARD_OFFSET, pavilionPointToWorld, traceMirrorLight } from "../pavilion";
import { hangingGardenFixture } from "./hanging-garden";
import { lanternShoalFixture } from "./lantern-shoal";
import { observatoryFixture } from "./observatory";
import {
  isCarryingStone,
  repairStationsForRoutes,
  sameTideValvePair,
  stoneLaneOf,
  stoneWalkableRects,
  tideChannelOf,
  tideLiftHeightAt,
  tideValveChannel,
} from "./observatory-controls";

test("each interior grows with its group", () => {
  const counts = (band: string) =>
    [observatoryFixture(0, band), lanternShoalFixture(0, band), hangingGardenFixture(0, band)].map(
      ({ stations }) => stations.length,
    );
  // Stations of the observatory, the shoal and the garden, in that order.
  expect(counts("solo")).toEqual([19, 11, 15]);
  expect(counts("large")).toEqual([55, 28, 18]);
  expect(() => observatoryFixture(3, "solo")).toThrow("Unsupported pinned Observatory fixture.");
  // Looks at a list nested inside a station, since freezing the outer object alone would not cover
  // it.
  expect(Object.isFrozen(observatoryFixture(1, "medium").stations[3].requires)).toBe(true);
});

test("a bay waits for the bays that feed it", () => {
  const large = observatoryFixture(0, "large");
  // One ratchet may wait for two sockets, so requirements are lists.
  expect(large.stations.find(({ id }) => id === "ratchet-3")?.requires).toEqual(["socket-1", "socket-2"]);
  expect(large.routes).toHaveLength(4);
  expect(observatoryFixture(2, "large").sequences.map((order) => order.join(""))).toEqual([
    "12021",
    "012",
    "2012",
    "12021",
  ]);
  expect(lanternShoalFixture(1, "large").creatures.map(({ socketId }) => socketId)).toEqual([
    "socket-1",
    "socket-3",
    "socket-0",
  ]);
});

test("controls are told apart by their ids to the colon", () => {
  // The part before the colon must match in full, so "tide-liftx" has no channel, and valve-2 is
  // refused although its prefix is right.
  expect([
    tideChannelOf("tide-lift:regulator"),
    tideChannelOf("tide-liftx:valve-0"),
    tideValveChannel("tide-lift:valve-2"),
  ]).toEqual(["lift", undefined, undefined]);
  expect(sameTideValvePair("tide-irrigation:valve-0", "tide-irrigation:valve-1")).toBe(true);
  // Equal ids are not enough; they have to be valves.
  expect(sameTideValvePair("x", "x")).toBe(false);
  // The lane is not simply the word in the id: "stone-depth" belongs to the wind lane.
  expect([stoneLaneOf("stone-depth:seat"), stoneLaneOf("stone-root:socket")]).toEqual(["wind", "root"]);
  expect(
    [
      { x: 64, y: 1760 },
      { x: 192, y: 1760 },
    ].map(tideLiftHeightAt),
  ).toEqual([2.8, 0]);
});

test("a lane can be walked once it is open, and its stone is carried only until it is latched", () => {
  const support = { wind: { state: "latched", carrier: "a" }, root: { state: "braced" } } as const;
  expect(stoneWalkableRects(support)).toHaveLength(4);
  // The carrier is still recorded, but the latched state overrides it.
  expect(isCarryingStone(support, "a")).toBe(false);
  // The first station is free, and the second waits for it.
  expect(repairStationsForRoutes({ routes: ["Glow:depth"] }).map(({ requires }) => requires)).toEqual([
    undefined,
    "repair-glow-depth-1",
  ]);
});

test("light ends where a mirror is parked", () => {
  expect(traceMirrorLight([2, 2, 1])).toMatchObject({ receiver: 3, path: { length: 5 } });
  // Turning the middle mirror from 2 to 0 keeps the light from any receiver.
  expect(traceMirrorLight([2, 0, 1])).not.toHaveProperty("receiver");
  expect(pavilionPointToWorld({ x: 10, y: 20, rotation: 90 }, PAVILION_BOARD_OFFSET)).toEqual({
    x: 332,
    y: 688,
  });
});
