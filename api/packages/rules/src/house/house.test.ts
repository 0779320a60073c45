/*
 * Checks walking and furnishing inside a house, on the ground floor and in the rooms above. One
 * small house with two rooms, a stair and a desk serves nearly all cases. Expected values sit
 * right at a limit where they can, so a shifted margin or a changed comparison shows up. The fast
 * search for walkable stretches is held against the plain test of single points.
 */
import { describe, expect, test } from "vitest";
import { roomFurnishingPlacementError } from "./furnishing";
import { type HouseFurnishing, isDeepStair, roomForStair, sharedRoomEdge } from "./rooms";
import {
  interiorWalkable,
  isWalkableInHouse,
  stepHouseFloor,
  stepInterior,
  walkableStretches,
} from "./walking";

const west = { id: "west", floor: 1, x: 0, y: 0, width: 2, height: 2 };
/**
 * Set one cell lower than west, so the two share only the edge at x 2 from y 1 to 2.
 */
const east = { id: "east", floor: 1, x: 2, y: 1, width: 2, height: 2 };
const stair = { id: "stair", x: 1, y: 0, width: 1, height: 1, fromFloor: 1, toFloor: 2 };
const furnishing = (templateId: string, x: number, y: number): HouseFurnishing => ({
  moduleId: "west",
  floor: 1,
  templateId,
  x,
  y,
  rotation: 0,
});
const house = { rooms: [west, east], stairs: [stair], furnishings: [furnishing("DESK", 60, 60)] };

describe("inside a house", () => {
  test.each([
    [{ x: 8, y: 96 }, "CABIN", true],
    [{ x: 7.9, y: 96 }, "CABIN", false],
    [{ x: 88, y: 48 }, "CABIN", true],
    [{ x: 87.9, y: 48 }, "CABIN", false],
    [{ x: 60, y: 60 }, "SAWMILL", false],
    [{ x: 208, y: 40 }, "FOUNDRY", true],
    [{ x: Number.NaN, y: 40 }, "CABIN", false],
  ])("%j in a %s is walkable: %s", (point, building, expected) => {
    expect(interiorWalkable(point, building)).toBe(expected);
  });

  test("walking slides along walls, and long steps are cut", () => {
    // The step covers 9.6, which is what 100 ms gives at 96 a second; the full 250 ms would give
    // 24.
    expect(stepInterior({ x: 128, y: 150 }, { x: 0, y: 1 }, 250)).toEqual({ x: 128, y: 159.6 });
    // The wall stops x, but y still gets its share of the diagonal: 9.6 / √2 is about 6.8.
    const slid = stepInterior({ x: 248, y: 120 }, { x: 1, y: 1 }, 100);
    expect(slid.x).toBe(248);
    expect(slid.y).toBeGreaterThan(126);
    // At 400 a second the step would be 40. It is 26, so the speed is capped at 260.
    expect(stepHouseFloor({ x: 120, y: 160 }, { x: 1, y: 0 }, 100, 1, house, "CABIN", 400).x).toBe(146);
  });

  test("rooms of an upper floor are joined by doorways, and furnishings are in the way", () => {
    // A cell is 128 wide and 96 high here: the edge at x 2 gives 256, and the middle of y 1 to 2
    // gives 1.5 × 96 = 144.
    expect(sharedRoomEdge(west, east)).toEqual({ axis: "x", along: "y", coordinate: 256, center: 144 });
    // Moved down to y 2, east meets west in a corner only, and a corner is no doorway.
    expect(sharedRoomEdge(west, { ...east, y: 2 })).toBeUndefined();
    expect(isWalkableInHouse({ x: 256, y: 144 }, 1, house)).toBe(true);
    // Still on the shared edge, which runs from 96 to 192, but outside the opening around 144.
    expect(isWalkableInHouse({ x: 256, y: 100 }, 1, house)).toBe(false);
    expect(isWalkableInHouse({ x: 91, y: 60 }, 1, house)).toBe(false);
    // The desk is centred at x 60. At 32 from it one just touches and may stand; at 31 one may
    // not.
    expect(isWalkableInHouse({ x: 92, y: 60 }, 1, house)).toBe(true);
  });

  test("the stretches of a line are where one can stand on it, also beside round corners and in doorways", () => {
    const desks = [
      [60, 60],
      [131.5, 71],
      [30, 97],
    ].map(([x, y]) => furnishing("DESK", x, y));
    // The lantern stands near the doorway at 256:144, so that stretches are also cut there.
    const crowded = { ...house, furnishings: [...desks, furnishing("LANTERN", 210, 130)] };
    // Every whole point of an area that takes in both rooms, which end at x 512 and y 288, and a
    // little beyond.
    const places = Array.from({ length: 520 * 300 }, (_, index) => ({
      x: index % 520,
      y: Math.floor(index / 520),
    }));
    const lines = Array.from({ length: 300 }, (_, y) => walkableStretches(y, 1, crowded));
    // Both ends belong to a stretch, just as a point that only touches an obstacle is walkable.
    const isIn = ({ x, y }: { x: number; y: number }) =>
      lines[y].some(({ from, to }) => from <= x && x <= to);
    // Collects the points on which the two disagree, so a failure names them.
    expect(places.filter((place) => isIn(place) !== isWalkableInHouse(place, 1, crowded))).toEqual([]);
  });

  test("a stair leads to the room that it names, touches, or is nearest to", () => {
    // The named room wins, though the stair lies in west.
    expect(roomForStair({ ...stair, fromRoomId: "east" }, 1, house)?.id).toBe("east");
    expect(roomForStair(stair, 1, house)?.id).toBe("west");
    expect(roomForStair(stair, 0, house)).toBeUndefined();
    // Deep depends on the floor one stands on: the stair from 1 to 2 leads onward from 1, but back
    // from 2.
    expect([
      isDeepStair(stair, 1),
      isDeepStair(stair, 2),
      isDeepStair({ fromFloor: 0, toFloor: 1 }, 1),
    ]).toEqual([true, false, false]);
  });

  test.each([
    [furnishing("TABLE", 128, 60), undefined],
    [{ ...furnishing("TABLE", 128, 60), floor: 0 }, "Use standard home placement on the ground floor."],
    [
      { ...furnishing("TABLE", 128, 60), moduleId: "attic" },
      "Target room module does not exist on that floor.",
    ],
    [furnishing("THRONE", 128, 60), "Unknown room furnishing template."],
    [furnishing("TABLE", 20, 60), "Place furnishings inside the room interior bounds."],
    [furnishing("DESK", 30, 60), "Keep the whole furnishing within the room."],
    [furnishing("TABLE", 220, 144), "Keep the shared doorway clear."],
    [
      furnishing("TABLE", 128, 150),
      "Keep the stair landing clear so visitors can ascend and descend safely.",
    ],
    [furnishing("RUG", 128, 150), undefined],
    [furnishing("TABLE", 80, 70), "That space in the room already holds another furnishing."],
  ])("furnishing a room: case %#", (placement, expected) => {
    // The 10 decorations and the desk make 11, well below the limit, so each case fails for its
    // own reason. The rug passes where the table blocks the landing, because it can be walked on.
    expect(roomFurnishingPlacementError(house, 10, placement)).toBe(expected);
  });

  test("a full house takes no more furnishings", () => {
    // 63 and the desk already make 64, so even a rug is one too many.
    expect(roomFurnishingPlacementError(house, 63, furnishing("RUG", 128, 60))).toBe(
      "Whole-House decoration limit reached (64).",
    );
  });
});
