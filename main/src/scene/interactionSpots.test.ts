/*
 * Checks which spot a tap finds, in the cabin and around a home, by the id of the result. The
 * cabin cases depend on the real interior layout, and the homestead cases on the one home below.
 */
import { expect, test } from "vitest";
import { cabinFurnitureSpots, homesteadSpots } from "./interactionSpots";

const player = { x: 100, y: 100 };
/**
 * Taps are in world units: the shrine's offset of 224, 64 from this home is a tap at 1224, 1064.
 */
const home = {
  id: "h",
  x: 1000,
  y: 1000,
  assembly: { family: "Grove" },
  structures: [{ id: "bench", templateId: "BENCH", x: 5, y: 5, rotation: 90 }],
};

// biome-ignore format: a tap a line
test.each([
  ["20 units above the bed",   cabinFurnitureSpots({ x: 48, y: -4 }, player),          "cabin:bed"],
  ["30 units above the bed",   cabinFurnitureSpots({ x: 48, y: -14 }, player),         undefined],
  ["the bed's edge, near by",  cabinFurnitureSpots({ x: 87, y: 40 }, player, 4),       "cabin:bed"],
  ["the bench",                homesteadSpots({ x: 1176, y: 1170 }, [home]),           "prop:bench"],
  ["the shrine",               homesteadSpots({ x: 1224, y: 1064 }, [home]),           "heart:h"],
  ["the pier",                 homesteadSpots({ x: 1160, y: 1306 }, [home]),           "dock:h"],
  ["bare ground",              homesteadSpots({ x: 1100, y: 1240 }, [home]),           undefined],
])("a tap on %s", (_, spot, id) => {
  // A miss gives null, which the optional chaining turns into the undefined of the table.
  expect(spot?.id).toBe(id);
});
