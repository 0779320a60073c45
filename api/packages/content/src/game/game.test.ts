/*
 * Pins numbers and limits of building templates, home islands, the breaker arena and cabin floors.
 * Several expectations sit right at a limit, so a change from >= to > or a moved coordinate shows
 * up here.
 */
import { expect, test } from "vitest";
import { floorLabel, floorModuleCost, VERTICAL_MODULE_COSTS } from "../cabin";
import { DRIFTLINE_ANCHOR } from "../world-geography/units";
import { BREAKER_CENTER, BREAKER_STATIONS, isInBreakerArena } from "./breaker";
import {
  decorationLimitError,
  HOME_RESERVED_CELLS,
  homeDoorPoint,
  houseLayoutLimitError,
  PUBLIC_MAIL_POSTS,
} from "./home-island";
import { BUILDING_TEMPLATES, isHomeDecoration } from "./templates";

test("a Greenhouse takes no wood or stone, and a House is no decoration", () => {
  expect(BUILDING_TEMPLATES.GREENHOUSE).toMatchObject({
    cost: { Vurozore: 0, Vudadorov: 0 },
    stoneCost: 0,
    buildTimeMs: 3000,
  });
  // A name that is no template, such as "constructor", must come out false just as a real building
  // like CABIN does.
  expect(["TIMBER_PATH", "WAYBOARD", "CABIN", "constructor"].map(isHomeDecoration)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});

test("a home island keeps half of its cells free, and says when it is full", () => {
  // The cross of paths covers 20 + 20 - 4 = 36 cells, the fixtures 9 + 4, and the service cell at
  // 6, 3 adds one. The other service cell already lies on a path.
  expect(HOME_RESERVED_CELLS).toHaveLength(50);
  expect(homeDoorPoint({ x: 1, y: 1, rotation: 90 })).toEqual({ x: 24, y: 80 });
  expect(decorationLimitError({ used: 130, limit: 128 })).toBe("Whole-House decoration limit reached (128).");
  expect([
    decorationLimitError({ used: 63, limit: 64 }),
    decorationLimitError(null),
    houseLayoutLimitError(63),
  ]).toEqual([undefined, undefined, undefined]);
  expect(houseLayoutLimitError(65)).toBe("House layout limit reached (64).");
});

test("places around the start keep their distance from it", () => {
  expect(PUBLIC_MAIL_POSTS[2]).toMatchObject({ x: DRIFTLINE_ANCHOR.x + 2, y: DRIFTLINE_ANCHOR.y + 45 });
  expect(BREAKER_STATIONS.den).toEqual({ x: 2_398_800, y: 3_099_318 });
  // The arena's radius of 356 and the clearance of 160 make 516, and the edge itself still belongs
  // to it.
  expect([516, 517].map((dx) => isInBreakerArena(BREAKER_CENTER.x + dx, BREAKER_CENTER.y))).toEqual([
    true,
    false,
  ]);
});

test("floors that nobody builds read and cost like the ground's neighbours", () => {
  expect([0, 3, -3, -1].map(floorLabel)).toEqual([
    "Ground floor",
    "Ground floor",
    "Ground floor",
    "1st basement",
  ]);
  // Floor 3 has the ground floor's label but the price of the first upper floor.
  expect(floorModuleCost(3)).toBe(VERTICAL_MODULE_COSTS.upperFloor1);
});
