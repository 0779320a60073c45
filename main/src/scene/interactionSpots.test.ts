import { expect, test } from "vitest";
import { cabinFurnitureSpots, homesteadSpots } from "./interactionSpots";
import { slideAlongWalls, wayToCorner } from "./walls";

const player = { x: 100, y: 100 };
const home = {
  ...{ id: "h", x: 1000, y: 1000, assembly: { family: "Grove" } },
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
  expect(spot?.id).toBe(id);
});

test("a wall with an opening beside leads through it, and a slanting way stays as it is", () => {
  const isWalkable = (x: number, y: number) => x < 5 || y > 7;
  const from = { x: 0, y: 0 };
  expect(slideAlongWalls(from, { x: 1, y: 0 }, isWalkable)).toEqual({ x: 1, y: 0.65 });
  expect(slideAlongWalls(from, { x: 0.7, y: -0.7 }, () => false)).toEqual({ x: 0.7, y: -0.7 });
  expect(slideAlongWalls(from, { x: 0, y: 0 }, () => false)).toEqual(from);
});

test("whoever walks straight against a house is led to its nearer corner, unless something stands there", () => {
  const isHouse = (x: number, y: number) => x > 5 && Math.abs(y) < 40;
  const toCorner = (y: number, direction = { x: 1, y: 0 }, isShut = false) =>
    wayToCorner({ x: 0, y }, direction, (east, south) => !isHouse(east, south) && !(isShut && south > 30));
  expect([toCorner(10), toCorner(-10), toCorner(10, { x: 1, y: 0 }, true)]).toEqual([
    { x: 0, y: 1 },
    { x: 0, y: -1 },
    { x: 0, y: -1 },
  ]);
  expect([toCorner(60), toCorner(0, { x: 1, y: 0.6 }), toCorner(0, { x: 0, y: 0 })]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});
