/*
 * Checks how the rooms and stairs of a house may be added and taken down on the floors around the
 * ground. Small layouts are built from a few shared pieces and handed to the removal rules, the
 * clearing order and the search for legal places. A table tries single removals, one test replays
 * a whole clearing step by step, and the last one grows a house from nothing. Layouts are replaced
 * and not changed in place, so the shared pieces stay as they are between tests.
 */
import { expect, test } from "vitest";
import { orderedClearSteps } from "./clearing";
import { legalRooms, legalStairs } from "./growth";
import { type DismantleStep, verticalRemovalBlocker } from "./removal";
import type { HouseRoom, HouseStair, VerticalHomeLayout } from "./rooms";

const room = (id: string, floor: number, x: number, y: number): HouseRoom => ({
  id,
  floor,
  x,
  y,
  width: 2,
  height: 2,
});
const stair = (id: string, fromFloor: number, toFloor: number, x: number, y: number): HouseStair => ({
  id,
  fromFloor,
  toFloor,
  x,
  y,
  width: 1,
  height: 2,
});
const home = (parts: Partial<VerticalHomeLayout>): VerticalHomeLayout => ({
  rooms: [],
  stairs: [],
  furnishings: [],
  ...parts,
});

/**
 * Its cells 1:1 and 1:2 lie in room a, which makes a the landing of floor 1.
 */
const up = stair("up", 0, 1, 1, 1);
/**
 * For floor 1 this leads onward, for floor 2 it is the exit. It lies in room b.
 */
const on = stair("on", 1, 2, 3, 1);
/**
 * Along x, a spans 1 to 3, b 3 to 5 and c 5 to 7. Neighbours share an edge, so c reaches a only
 * through b.
 */
const row = [room("a", 1, 1, 1), room("b", 1, 3, 1), room("c", 1, 5, 1)];
const rug = { id: "rug", moduleId: "a", floor: 1, templateId: "RUG", x: 60, y: 60, rotation: 0 };

// biome-ignore format: a case a line
test.each<[string, VerticalHomeLayout, DismantleStep["kind"], string, string | undefined]>([
  ["a furnishing",                     home({ rooms: row, furnishings: [rug] }),        "furnishing", "rug", undefined],
  ["a furnishing that is gone",        home({}),                                        "furnishing", "rug", "That room furnishing does not exist in this House."],
  ["the only stair to rooms",          home({ rooms: row, stairs: [up] }),              "stair", "up",  "Cannot remove the sole exit stair while rooms remain on floor1."],
  ["one of two stairs",                home({ rooms: row, stairs: [up, stair("too", 1, 0, 3, 1)] }), "stair", "up", undefined],
  ["a stair below another",            home({ stairs: [up, on] }),                      "stair", "up",  "Cannot remove the floor0↔floor1 exit stair while floor2 structure remains."],
  ["a furnished room",                 home({ rooms: row, furnishings: [rug] }),        "room", "a",    "Remove furnishings inside this room before dismantling it."],
  ["a room that carries another",      home({ rooms: [row[0]!, room("top", 2, 2, 2)] }), "room", "a",   "Cannot remove a required floor1 support room while a floor2 room rests above it."],
  ["the landing of an onward stair",   home({ rooms: [row[1]!], stairs: [on] }),        "room", "b",    "Dismantle the connecting upper or deeper stair link before removing its landing room."],
  ["the landing of the exit",          home({ rooms: [row[0]!, row[2]!], stairs: [stair("up", 0, 1, 0, 1)] }), "room", "a", "Cannot remove the sole stair landing room while sibling rooms remain on this floor."],
  ["a room between two",               home({ rooms: row, stairs: [stair("up", 0, 1, 0, 1)] }), "room", "b", "Cannot remove a room that bridges another room to its stair exit."],
  ["the last room of a row",           home({ rooms: row, stairs: [up] }),              "room", "c",    undefined],
  ["the last room of a floor",         home({ rooms: [row[0]!], stairs: [up] }),        "room", "a",    undefined],
])("%s is taken down: %#", (_, layout, kind, id, blocker) => {
  expect(verticalRemovalBlocker(layout, { kind, id })).toBe(blocker);
});

test("a side is cleared from its far end, and every step is allowed when its turn comes", () => {
  const deep = room("top", 2, 3, 1);
  let layout = home({ rooms: [...row, deep], stairs: [up, on], furnishings: [rug] });
  const steps = orderedClearSteps(layout, 1);
  // Floor 2 goes first, because the stair up may not go while anything stands there. On floor 1
  // the distances from the landing are a 0, b 1 and c 2, hence c, b, a.
  expect(steps.map(({ id }) => id)).toEqual(["top", "on", "rug", "c", "b", "a", "up"]);
  // The steps were worked out from the full layout, but each is judged against what the earlier
  // ones have left.
  for (const step of steps) {
    expect(verticalRemovalBlocker(layout, step)).toBeUndefined();
    // One filter serves all three lists, so an id must not occur in two of them.
    const keep = ({ id }: { id?: string }) => id !== step.id;
    layout = home({
      rooms: layout.rooms.filter(keep),
      stairs: layout.stairs.filter(keep),
      furnishings: layout.furnishings.filter(keep),
    });
  }
  expect(orderedClearSteps(layout, 0)).toEqual([]);
});

test("rooms grow from the house outwards, and their posts keep off what stands there", () => {
  const spots = (layout: VerticalHomeLayout, floor: number, blocked: { x: number; y: number }[] = []) =>
    legalRooms(layout, floor, blocked).map(({ x, y }) => `${x}:${y}`);
  // The ground floor spans 1 to 4 both ways, so a room two cells wide overlaps it from corners 0
  // to 3: 4 × 4 places.
  expect(spots(home({}), 1)).toHaveLength(16);
  // A room at 0:0 has only its cell 1:1 over the ground floor. The other three need posts, and one
  // of those cells is blocked.
  expect(spots(home({}), 1, [{ x: 0, y: 0 }])).not.toContain("0:0");
  expect(spots(home({}), 2)).toEqual([]);
  // This place is past the ground floor, which ends at 4, but it shares the edge at x 5 with room
  // b.
  expect(spots(home({ rooms: [row[1]!] }), 1)).toContain("5:1");
  expect(spots(home({ rooms: [row[1]!] }), 1)).not.toContain("7:1");
  expect(legalStairs(home({}), 1)).toEqual([]);
  expect(legalStairs(home({ rooms: [row[0]!] }), 1)).toHaveLength(4);
  // Of the four places, the stair up leaves only the upright one at 2:1; both flat ones cross its
  // column.
  expect(legalStairs(home({ rooms: [row[0]!], stairs: [up] }), 1)).toHaveLength(1);
});

test("whoever takes the first place offered each time reaches every floor", () => {
  let layout = home({});
  // Floors 1 and -1 come first, since rooms on 2 and -2 can rest only on theirs.
  for (const floor of [1, -1, 2, -2]) {
    const [place] = legalRooms(layout, floor, []);
    layout = { ...layout, rooms: [...layout.rooms, room(`room ${floor}`, floor, place!.x, place!.y)] };
    const [step] = legalStairs(layout, floor);
    expect(step, `stairs to floor ${floor}`).toBeDefined();
    const { fromFloor, toFloor, x, y } = step!;
    layout = { ...layout, stairs: [...layout.stairs, stair(`to ${floor}`, fromFloor, toFloor, x, y)] };
  }
});
