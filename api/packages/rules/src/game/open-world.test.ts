/*
 * Tests collision boxes, walking, placement refusals and the way on foot to the Craft Quarter
 * against the real world content. Since that terrain is fixed elsewhere, a search first finds a
 * stretch of free ground, and most local scenes are laid out in tiles from its corner. The
 * expected numbers follow from a tile of 32 units, a rim of 12 around a building and a walker's
 * radius of 8.
 */
import {
  CRAFT_QUARTER_BOUNDS,
  CRAFT_QUARTER_BUILDINGS,
  isBuildableAt,
  PUBLIC_OWNER_ID,
} from "@brindova/content/open-land";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { findShoreLanding } from "@brindova/content/shorelines";
import {
  DRIFTLINE_ANCHOR,
  type Point,
  searchSquareRings,
  TILE_SIZE,
  WORLD_DIMENSIONS,
} from "@brindova/content/world-geography/units";
import { describe, expect, test } from "vitest";
import { circleBoxPenetration, isWalkable, structureCollisionBox, structurePenetration } from "./collision";
import { stepOpenWorld } from "./open-world";
import { openLandPlacementError } from "./placement";
import type { WorldStructure } from "./structures";

/**
 * The id comes from template and tile, so two of a kind on one tile share it. What is in `more` is
 * spread last and replaces any of the defaults.
 */
const at = (templateId: string, x: number, y: number, rotation = 0, more: object = {}): WorldStructure => ({
  id: `${templateId}-${x}-${y}`,
  templateId,
  version: 1,
  x,
  y,
  rotation,
  ...more,
});

/** The corner tile of dry ground, twelve tiles each way, away from everything that is kept clear. */
const meadow = (() => {
  // Tests the centres of all 144 tiles, and for each one also whether a bench could stand there in
  // an empty world.
  const isMeadow = ({ x, y }: Point) => {
    for (let row = 0; row < 12; row++) {
      for (let column = 0; column < 12; column++) {
        const [wx, wy] = [x + column * TILE_SIZE + 16, y + row * TILE_SIZE + 16];
        if (!isBuildableAt(wx, wy)) return false;
        if (openLandPlacementError([], at("BENCH", Math.floor(wx / 32), Math.floor(wy / 32)))) return false;
      }
    }
    return true;
  };
  const start = { x: DRIFTLINE_ANCHOR.x - 1600, y: DRIFTLINE_ANCHOR.y - 1600 };
  // Snapped to the grid, because the corner that is found is divided into tile numbers below, and
  // placement refuses fractions.
  const corner = { x: Math.floor(start.x / 32) * 32, y: Math.floor(start.y / 32) * 32 };
  const found = searchSquareRings(corner, 128, 6400, isMeadow);
  if (!found) throw new Error("There is no meadow near the start.");
  return { x: found.x / TILE_SIZE, y: found.y / TILE_SIZE };
})();
const place = (templateId: string, dx: number, dy: number, rotation = 0, more: object = {}) =>
  at(templateId, meadow.x + dx, meadow.y + dy, rotation, more);
const tilePoint = (dx: number, dy: number) => ({
  x: (meadow.x + dx) * 32 + 16,
  y: (meadow.y + dy) * 32 + 16,
});

describe("buildings in the way", () => {
  test("a house blocks its footprint but for the rim, and more in front of the door", () => {
    // The corner tile begins at 320. With a rim of 12 the box runs from 332 to 416 - 12 = 404
    // across three tiles, while the front gives up 21: 416 - 21 = 395.
    expect(structureCollisionBox(at("CABIN", 10, 10))).toEqual({
      minX: 332,
      minY: 332,
      maxX: 404,
      maxY: 395,
    });
    // A quarter turn brings the deeper front to the west side: 320 + 21 = 341.
    expect(structureCollisionBox(at("CABIN", 10, 10, 90))?.minX).toBe(341);
    expect(structureCollisionBox(at("FENCE_WOOD", 1, 1), 0.4)).toBeDefined();
    expect(structureCollisionBox(at("FENCE_WOOD", 1, 1), 0.45)).toBeUndefined();
    expect(structureCollisionBox(at("GREENHOUSE", 1, 1))).toBeUndefined();
    expect(structureCollisionBox(at("FARM_BARN", 1, 1))).toBeDefined();
    expect(structureCollisionBox(at("FARM_BARN", 1, 1, 0, { ownerId: PUBLIC_OWNER_ID }))).toBeUndefined();
  });

  test("the depth grows towards the middle of a box", () => {
    const box = { minX: 100, minY: 100, maxX: 200, maxY: 160 };
    // The walker's radius of 8 reaches the edge at 100 from x = 92, which is touching and counts
    // as 0; from 92.1 it reaches 0.1 inside.
    expect(circleBoxPenetration(92.1, 130, box, 0, 0)).toBeCloseTo(0.1);
    expect(circleBoxPenetration(92, 130, box, 0, 0)).toBe(0);
    // In the middle the nearest edge is 30 away, and the radius comes on top: 30 + 8 = 38.
    expect(circleBoxPenetration(150, 130, box, 0, 0)).toBe(38);
  });

  test("a building at the world's east edge is in the way across it", () => {
    const fence = at("FENCE_STONE", WORLD_DIMENSIONS.width / 32 - 1, 50);
    const nearby = { x: 0, y: 50 * 32 + 16 };
    const far = { x: 12, y: 50 * 32 + 16 };
    const box = structureCollisionBox(fence);
    // The box ends 12 short of the world's edge. A walker 6 short of that edge is 6 from the box,
    // less than the radius of 8.
    expect(box && box.maxX - WORLD_DIMENSIONS.width).toBe(-12);
    expect(
      structurePenetration({ x: WORLD_DIMENSIONS.width - 6, y: nearby.y }, [fence]).maxPen,
    ).toBeGreaterThan(0);
    // Across the seam, x = -6 is the same place as 6 short of the east edge.
    expect(structurePenetration({ x: -6, y: nearby.y }, [fence]).maxPen).toBeGreaterThan(0);
    // From here it is 12 to the edge and 12 more to the box, well beyond the radius.
    expect(structurePenetration(far, [fence]).maxPen).toBe(0);
  });

  test("walking stops at a wall, slides along it, and leads out of a box but not into it", () => {
    const wall = place("CABIN", 5, 5);
    // The box begins 12 into the tile, so this start is 10 away from it and just clear of
    // touching.
    const start = { x: (meadow.x + 5) * 32 + 2, y: (meadow.y + 6) * 32 };
    expect(isWalkable(start, [wall])).toBe(true);
    // The 20 units are walked in two parts of 10. Even the first would overlap the box, so the
    // walker does not move at all.
    expect(stepOpenWorld(start, { x: 1, y: 0 }, 100, [wall], 200)).toEqual(start);
    const slid = stepOpenWorld(start, { x: 1, y: 1 }, 100, [wall], 200);
    // The diagonal shares out the 20 units as about 14 on each axis. The part along x is refused,
    // the part along y is kept.
    expect(slid.x).toBe(start.x);
    expect(slid.y).toBeGreaterThan(start.y + 10);
    // A maxSpeed of 100 is raised to the least of 160. At that speed 250 ms would make 40 units,
    // so the expected 16 also show that a long step does not count in full.
    expect(stepOpenWorld(start, { x: -1, y: 0 }, 250, [wall], 720, [], { maxSpeed: 100 }).x).toBeCloseTo(
      start.x - 16,
    );

    // This point is 4 inside the box. Ten units east lead deeper and are refused; ten units west
    // still overlap by 2, but less than before, and so are allowed.
    const caught = { x: (meadow.x + 5) * 32 + 16, y: (meadow.y + 6) * 32 };
    expect(stepOpenWorld(caught, { x: 1, y: 0 }, 100, [wall], 100)).toEqual(caught);
    expect(stepOpenWorld(caught, { x: -1, y: 0 }, 100, [wall], 100).x).toBeCloseTo(caught.x - 10);
  });

  test("nobody walks on nothing", () => {
    expect(isWalkable({ x: Number.NaN, y: 0 }, [])).toBe(false);
    const start = tilePoint(1, 1);
    expect(stepOpenWorld(start, { x: 0, y: 0 }, 100, [])).toEqual(start);
    expect(stepOpenWorld(start, { x: 1, y: 0 }, Number.NaN, [])).toEqual(start);
  });
});

describe("where a building may stand", () => {
  const house = place("CABIN", 4, 4);
  const [cave] = SEA_CAVE_ENTRANCES;
  // Some rows break more than one rule and so pin the order of the checks: the old version also
  // lies at x = -4, yet the version is what is reported. The last two rows differ by the cabin
  // east of the pavilion, which decides whether a way out remains.
  test.each([
    ["a house on a meadow", house, [], undefined],
    ["an old version", { ...house, version: 2, x: -4 }, [], "Unsupported structure version."],
    ["a crooked one", { ...house, rotation: 45 }, [], "Invalid placement."],
    ["one beyond the edge", { ...house, x: -1 }, [], "Choose a location within the world."],
    ["one in the river", at("CABIN", 74_862, 96_828), [], "Build on solid land above the waterline."],
    [
      "one in the rock of a cave",
      at("BENCH", Math.floor(cave.x / 32), Math.floor(cave.y / 32) - 1),
      [],
      "Leave the rock and the mouth of the sea-cave free.",
    ],
    [
      "one over the edge",
      { ...house, x: WORLD_DIMENSIONS.width / 32 - 1, y: meadow.y },
      [],
      expect.stringMatching(/inside the world|above the waterline/),
    ],
    [
      "one in the Craft Quarter",
      at("BENCH", CRAFT_QUARTER_BOUNDS.minX, CRAFT_QUARTER_BOUNDS.maxY),
      [],
      "Keep the public Craft Quarter and its paths clear.",
    ],
    ["one on another", house, [place("BENCH", 5, 5)], "Another structure already stands on that spot."],
    [
      "a path on a path",
      place("STONE_PATH", 5, 5),
      [place("STONE_PATH", 5, 5)],
      "Keep existing structures and laid paths clear.",
    ],
    [
      "a house on the last way out of a pavilion",
      place("CABIN", 4, 7),
      [place("PAVILION", 4, 4), place("CABIN", 1, 4), place("CABIN", 7, 4), place("CABIN", 4, 1)],
      "This would block the walkable approach to a Pavilion.",
    ],
    [
      "a house beside a pavilion",
      place("CABIN", 4, 7),
      [place("PAVILION", 4, 4), place("CABIN", 1, 4), place("CABIN", 4, 1)],
      undefined,
    ],
  ])("%s", (_, candidate, structures, expected) => {
    // One row expects a string matcher, which toEqual honours and toBe would not.
    expect(openLandPlacementError(structures, candidate)).toEqual(expected);
  });

  test("what is moved is not in its own way, and public buildings keep their distance", () => {
    // Shifted by one tile, the house overlaps its own old footprint and passes because its id is
    // left out.
    expect(openLandPlacementError([house], { ...house, x: house.x + 1 }, house.id)).toBeUndefined();
    const greenhouse = place("GREENHOUSE", 1, 1);
    const second = { ...place("GREENHOUSE", 7, 1), id: "second" };
    expect(openLandPlacementError([greenhouse], second)).toBe(
      "A public Greenhouse is already 6 tiles away — walk over to use or help level it instead of building a duplicate.",
    );
    // An unfinished site counts against its owner and not against others.
    const site = { ...greenhouse, complete: false, ownerId: "mara" };
    const isFreeFor = (ownerId: string) => !openLandPlacementError([site], { ...second, ownerId });
    expect(["mara", "kai"].map(isFreeFor), "nobody else can finish what Mara left").toEqual([false, true]);
  });
});

test("a newcomer can walk from the first shore to the Craft Quarter", () => {
  const structures = CRAFT_QUARTER_BUILDINGS;
  const step = 24;
  const { minX, maxX, minY, maxY } = CRAFT_QUARTER_BOUNDS;
  const start = findShoreLanding(DRIFTLINE_ANCHOR);
  // The loop below runs over this array while it grows, which makes it a breadth-first search in
  // steps of 24 units.
  const queue = [start];
  const seen = new Set([`${start.x},${start.y}`]);
  // The bounds are in tiles, so the point is converted first.
  const isThere = (point: Point) => {
    const [x, y] = [point.x / TILE_SIZE, point.y / TILE_SIZE];
    return x >= minX && x <= maxX && y >= minY && y <= maxY;
  };
  let arrived = false;
  for (const point of queue) {
    arrived = isThere(point);
    // The limit ends the search when the open ground goes on without leading there; `arrived` is
    // then still false.
    if (arrived || queue.length > 60_000) break;
    for (const [dx, dy] of [
      [step, 0],
      [-step, 0],
      [0, step],
      [0, -step],
    ]) {
      const next = { x: point.x + dx, y: point.y + dy };
      const key = `${next.x},${next.y}`;
      if (seen.has(key)) continue;
      // Marked before the walkability test, so that a blocked point is tested once and not from
      // each side.
      seen.add(key);
      if (isWalkable(next, structures)) queue.push(next);
    }
  }
  expect(arrived).toBe(true);
});
