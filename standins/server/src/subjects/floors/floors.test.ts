/*
 * Checks building, furnishing, climbing and clearing a house, and what becomes of people whose
 * place is built over or taken away. The tests go through the same commands as a page would, and
 * change records or rebuild the house directly where a case would be slow or impossible to reach
 * that way. Survey and layout are read afresh for most steps, because building raises the revision
 * and makes an older one stale. Walkers are moved as time passes, so `pass` has to run before a
 * position is checked.
 */
import { randomUUID } from "node:crypto";
import { roomGridToPixels } from "@brindova/content/cabin";
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { structureDoor } from "@brindova/rules/game/collision";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { expect, test } from "vitest";
import { act, emptyWorld, join, pass } from "../../testing/worlds";
import { snapshotFor } from "../../world/view";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";
import { partsOf } from "../parts/parts";
import type { HouseFloors } from "./home";

/**
 * Types the survey's reply for these tests, which cast to it; the shape itself isn't checked at
 * run time.
 */
interface Survey {
  revision: number;
  legalRooms: { floor: number; x: number; y: number }[];
  legalStairs: { fromFloor: number; toFloor: number; x: number; y: number; rotation: 0 | 90 }[];
}

/**
 * Mara enters by using her own cabin from its door, so her `surface` is set by the game itself.
 * Later tests copy that surface to put guests into the same house.
 */
function atHome() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const house = world.homeOf(mara.account.id)!;
  mara.record.position = structureDoor(house).door;
  expect(act(world, mara, "INTERACT_START", { target_id: `world-cabin:${house.id}` }).status).toBe("ok");
  const survey = (floor: number) =>
    act(world, mara, "HOME_VERTICAL_SURVEY", { preview_floor: floor }).data?.survey as Survey;
  const layout = () => {
    const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, mara)));
    expect(isSnapshot(snapshot)).toBe(true);
    return snapshot.game.verticalHome;
  };
  // Surveys first, so the revision is current, and takes the first place offered. Called again, it
  // finds the next free one.
  const buildRoom = (floor: number) => {
    const { revision, legalRooms } = survey(floor);
    return act(world, mara, "HOME_VERTICAL_BUILD_ROOM", { revision, ...legalRooms[0]! });
  };
  return { world, mara, house, survey, layout, buildRoom };
}

test("an owner builds a room and its stairs, climbs up, and everything comes back when it is cleared", () => {
  const { world, mara, survey, layout, buildRoom } = atHome();
  const before = partsOf(mara).length;
  // Returned goods may land in the bag or in the house storage, so both are counted.
  const binding = () =>
    countBagItem(mara.record.bag, "REEDBINDING") + countBagItem(mara.record.houseStorage, "REEDBINDING");
  const bound = binding();
  expect(buildRoom(1).status).toBe("ok");
  // A room on floor 1 takes two parts out of the player's hands.
  expect(partsOf(mara).length).toBe(before - 2);
  const { revision, legalStairs } = survey(1);
  const { fromFloor: from_floor, toFloor: to_floor, x, y, rotation } = legalStairs[0]!;
  act(world, mara, "HOME_VERTICAL_BUILD_STAIR", { revision, from_floor, to_floor, x, y, rotation });
  const [room] = layout().rooms;
  const [stair] = layout().stairs;
  const spot = { floor: 1, module_id: room.id, template_id: "RUG", x: 48, y: 40, rotation: 0 } as const;
  expect(act(world, mara, "HOME_VERTICAL_FURNISH", { revision: layout().revision, ...spot }).status).toBe(
    "ok",
  );

  // Close enough to the stair on the ground floor to use it. The same target then leads up and,
  // used again, down.
  mara.record.position = { x: 128, y: 120 };
  act(world, mara, "INTERACT_START", { target_id: `vertical-stair:${stair.id}` });
  expect(mara.record.surface?.floor).toBe(1);
  expect(act(world, mara, "HOME_VERTICAL_SURVEY", {}).status, "looking is free").toBe("ok");
  // Upstairs a survey is answered but building is refused, so she has to come down before the
  // house can change.
  expect(buildRoom(1).message).toBe("Return to the ground floor to build or dismantle levels.");
  act(world, mara, "INTERACT_START", { target_id: `vertical-stair:${stair.id}` });
  expect(mara.record.surface?.floor).toBe(0);

  // Reads the revision at the moment of the call, so a refused plan can be followed by another
  // without preparation.
  const take = (steps: { kind: "furnishing" | "room" | "stair"; id: string }[]) =>
    act(world, mara, "HOME_VERTICAL_DISMANTLE", { target_kind: "plan", steps, revision: layout().revision });
  const { furnishings } = layout();
  const all = [
    { kind: "furnishing", id: furnishings[0].id } as const,
    { kind: "room", id: room.id } as const,
    { kind: "stair", id: stair.id } as const,
  ];
  // Reversed, the plan starts with the stair while the room still depends on it. The refusal must
  // leave the room standing, which the next line checks.
  expect(take([...all].reverse()).message).toContain("Cannot remove the sole exit stair");
  expect(layout().rooms).toHaveLength(1);
  expect(take(all).status).toBe("ok");
  expect(layout()).toMatchObject({ rooms: [], stairs: [], furnishings: [] });
  expect(partsOf(mara).length).toBe(before);
  expect(binding()).toBe(bound);

  expect(buildRoom(1).status).toBe("ok");
  expect(binding()).toBe(bound - 1);
  // Removing the house goes another way than dismantling, yet the one REEDBINDING spent on the new
  // room has to come back here too.
  world.remove([world.homeOf(mara.account.id)!]);
  expect(binding()).toBe(bound);
});

test("a guest upstairs is caught neither in a desk, nor behind benches, nor in a part of the House that is gone", () => {
  const { world, mara, house, survey, layout, buildRoom } = atHome();
  buildRoom(1);
  const { revision, legalStairs } = survey(1);
  const { fromFloor: from_floor, toFloor: to_floor, x, y, rotation } = legalStairs[0]!;
  act(world, mara, "HOME_VERTICAL_BUILD_STAIR", { revision, from_floor, to_floor, x, y, rotation });
  const [room] = layout().rooms;
  const corner = roomGridToPixels(room);
  // 84 and 68 from the room's corner is the very spot where the desk is put later on.
  const place = { x: corner.x + 84, y: corner.y + 68 };
  mara.record.homePrivacy = "public";
  const { record } = join(world, "tom");
  // Tom is set upstairs by hand with a copy of Mara's surface, so that changing his floor doesn't
  // move her.
  record.surface = { ...mara.record.surface!, floor: 1 };
  record.position = place;
  pass(world, 1100);
  // On a bare floor time alone must not move him; otherwise the moves below would prove nothing.
  expect(record.position).toEqual(place);
  // Mara is among the entities herself, hence one less.
  const others = () => snapshotFor(world, mara).entities.length - 1;
  expect(others(), "his place upstairs means another one on the ground floor").toBe(0);
  record.surface.floor = 0;
  expect(others()).toBe(1);
  record.surface.floor = 1;

  // Time passes after each piece, since people are moved out of the way on the clock and not by
  // the command.
  const put = (template_id: "DESK" | "BENCH", x: number, y: number) => {
    const wish = { floor: 1, module_id: room.id, template_id, x, y, rotation: 0 } as const;
    const placed = act(world, mara, "HOME_VERTICAL_FURNISH", { revision: layout().revision, ...wish });
    expect(placed.status).toBe("ok");
    pass(world, 1100);
  };
  const stairs = { x: corner.x + 128, y: corner.y + 152 };
  put("DESK", 84, 68);
  // The desk stands on him, so he is set down at the stairs.
  expect(record.position).toEqual(stairs);
  const behind = { x: corner.x + 128, y: corner.y + 20 };
  record.position = behind;
  // Three benches form a row across the room below him but leave a gap on the right. He isn't
  // inside any of them and can still walk out, so he stays.
  for (const x of [32, 132, 178]) put("BENCH", x, 68);
  expect(record.position, "there is a way past the last one").toEqual(behind);
  // The fourth bench closes the gap. He is still not inside a piece, but no way leads out, so he
  // goes to the stairs.
  put("BENCH", 224, 68);
  expect(record.position).toEqual(stairs);
  const indoors = { ...record.surface!, floor: 1 };
  expect(record.surface).toMatchObject(indoors);
  // With the floors gone there is no upper floor to stand on, and he is put out of the house
  // altogether.
  world.rebuild(world.structure(house.id)!, { floors: undefined });
  pass(world, 1100);
  expect(record.surface).toBeUndefined();

  // Back on the ground floor, which needs no floors record. This time it is the owner who goes,
  // and the guest must leave with the house.
  record.surface = { ...indoors, floor: 0 };
  world.forget(mara.account.id);
  pass(world, 1100);
  expect(record.surface, "the House went with its owner").toBeUndefined();
});

test("guests stay behind furniture as long as there is a way past it, and one search finds it for all", () => {
  const { world, mara, house, survey, buildRoom } = atHome();
  // Three calls survey three times, so each room gets a place of its own.
  for (let room = 0; room < 3; room++) buildRoom(1);
  const { revision, legalStairs } = survey(1);
  const { fromFloor: from_floor, toFloor: to_floor, x, y, rotation } = legalStairs[0]!;
  act(world, mara, "HOME_VERTICAL_BUILD_STAIR", { revision, from_floor, to_floor, x, y, rotation });
  const floors = world.structure(house.id)!.floors!;
  // The room with the largest sum of x and y.
  const far = floors.rooms.toSorted((one, other) => other.x + other.y - one.x - one.y)[0]!;
  const corner = roomGridToPixels(far);
  mara.record.homePrivacy = "public";
  // The three stand in a row at 40, 100 and 160 from the corner, all above the benches that come
  // later.
  const guests = ["tom", "ada", "eve"].map((name, index) => {
    const { record } = join(world, name);
    record.surface = { ...mara.record.surface!, floor: 1 };
    record.position = { x: corner.x + 40 + 60 * index, y: corner.y + 20 };
    return record;
  });
  const places = guests.map(({ position }) => position);
  // Counts how often the floor of a room is read, as a measure of the work done. The getter still
  // answers 1, because the count is above 0 once raised.
  let looks = 0;
  const rooms = floors.rooms.map((room) =>
    Object.defineProperty({ ...room }, "floor", { enumerable: true, get: () => ++looks && 1 }),
  );
  /** From wall to wall. A walker is 16 wide. */
  const putBenches = (gap: number) => {
    // A bench reaches 22 to either side, so the last one, at 233, begins at 211. The fourth ends
    // `gap` before that: with 16.5 its middle is at 172.5 and its edge at 194.5. The other spaces
    // are too narrow for a walker or closed.
    const furnishings = [22, 76, 129.5, 211 - gap - 22, 233].map((x) => {
      return { id: randomUUID(), moduleId: far.id, floor: 1, templateId: "BENCH", x, y: 60, rotation: 0 };
    });
    world.rebuild(world.structure(house.id)!, { floors: { ...floors, rooms, furnishings } });
    pass(world, 1100);
  };
  // Half a pixel more than a walker's width: a way is left, and nobody may be moved.
  putBenches(16.5);
  expect(guests.map(({ position }) => position)).toEqual(places);
  // The limit is for all three guests together, so a full search for each of them would show up
  // here.
  expect(looks).toBeLessThan(1000);
  looks = 0;
  pass(world, 1100);
  // Neither the house nor the guests have changed, so another second must not read the rooms even
  // once.
  expect(looks, "nothing has changed").toBe(0);
  // Half a pixel less than a walker closes the way, and all three land at the stairs.
  putBenches(15.5);
  for (const { surface } of guests) expect(surface).toMatchObject({ floor: 1, x: 128, y: 152 });
});

test("no way leads round a corner that only a thinner walker could pass", () => {
  const { world, mara, house } = atHome();
  // The house is written by hand here, as this exact maze is what matters and not how it was paid
  // for.
  const room = { floor: 1, y: 4, width: 2, height: 2, partIds: [] };
  // Both rooms are 2 wide and start at 4 and 6, so they touch. The stair stands in the first and
  // the furniture in the far one.
  const [first, far] = [4, 6].map((x) => ({ ...room, id: `room${x}`, x }));
  const stair = { ...room, id: "stair", fromFloor: 0, toFloor: 1, x: 4, width: 1, toRoomId: first.id };
  // Spots in pixels within the far room. Together they leave a path that looks open at one corner
  // but is too tight for the width of a walker, so moving a piece may make the test pass for the
  // wrong reason.
  const furniture = {
    DESK: [
      [210, 68],
      [128, 40],
      [210, 96],
    ],
    FLOWERBOX: [
      [48, 96],
      [128, 96],
      [172, 40],
      [210, 40],
      [84, 68],
    ],
    LANTERN: [
      [48, 132],
      [128, 68],
      [84, 132],
      [48, 40],
    ],
    TABLE: [
      [210, 132],
      [48, 68],
      [172, 132],
    ],
    BENCH: [[84, 96]],
  };
  const furnishings = Object.entries(furniture).flatMap(([templateId, spots]) =>
    spots.map(([x, y]) => ({ id: `${x}/${y}`, moduleId: far.id, floor: 1, templateId, x, y, rotation: 0 })),
  );
  const { x, y } = roomGridToPixels(far);
  mara.record.position = { x: x + 178, y: y + 104 };
  mara.record.surface = { ...mara.record.surface!, floor: 1 };
  const floors = { revision: 1, rooms: [first, far], stairs: [stair], furnishings } as unknown as HouseFloors;
  world.rebuild(house, { floors });
  pass(world, 1100);
  const { x: left, y: top } = roomGridToPixels(first);
  // She stands free of the furniture but can't get out, so she is set down at the stair in the
  // first room.
  expect(mara.record.position).toEqual({ x: left + 128, y: top + 152 });
});

test("whoever made the parts of a room has practised for it", () => {
  const { mara, buildRoom } = atHome();
  // The parts are marked as her own work, since credit goes to the makers of the parts and not to
  // whoever builds.
  mara.record.parts = partsOf(mara).map((part) => ({ ...part, makerId: mara.account.id }));
  // Upper rooms and cellars have costs of their own, so one of each brings in more than one craft.
  for (const floor of [1, -1]) buildRoom(floor);
  const { joinery, masonry, lightcraft } = mara.record.practices;
  const earned = [joinery, masonry, lightcraft].map(({ accomplishments }) => accomplishments);
  expect(earned).toEqual([["second-purpose"], ["first-installed-output"], ["first-installed-output"]]);
});

test("Frames that were bought are bound as long as one holds them, and not while they are built in", () => {
  const { mara, layout, buildRoom, world } = atHome();
  const boundNow = () => mara.record.stewardship.boundCounts;
  // Every FRAME she holds counts as bought, so any that is built in must lower the bound count.
  const bought = { FRAME: partsOf(mara).filter(({ item }) => item === "FRAME").length, REEDBINDING: 9999 };
  mara.record.stewardship = { ...mara.record.stewardship, boundCounts: bought };
  buildRoom(1);
  // One FRAME and one REEDBINDING are in the room now: both counts fall by one, 9999 to 9998.
  expect(boundNow()).toEqual({ FRAME: bought.FRAME - 1, REEDBINDING: 9998 });
  const [room] = layout().rooms;
  // Names a single target and no plan, the short form of the command. Both counts must be back as
  // they were.
  act(world, mara, "HOME_VERTICAL_DISMANTLE", { target_kind: "room", target_id: room.id });
  expect(boundNow()).toEqual(bought);
  buildRoom(1);
  // The same return once more, but through the loss of the whole house.
  world.remove([world.homeOf(mara.account.id)!]);
  expect(boundNow().REEDBINDING).toBe(9999);
});

test("who stands outside sees how high a house is", () => {
  const { world, mara, house, buildRoom } = atHome();
  const tom = join(world, "tom");
  tom.record.position = structureDoor(house).door;
  const shown = () => snapshotFor(world, tom).game.worldStructures?.find(({ id }) => id === house.id);
  // A house without extra floors leaves the field out altogether; it doesn't send a 0.
  expect(shown()).not.toHaveProperty("upperStoreys");
  for (const floor of [1, -1]) expect(buildRoom(floor).status).toBe("ok");
  // Floor 1 counts as a storey and floor -1 as a depth of 1, so both numbers are positive.
  expect(shown()).toMatchObject({ upperStoreys: 1, basementDepth: 1 });
  expect(mara.record.surface?.floor).toBe(0);
});

test("a house takes no more rooms than a page can be told of, and shows so many of an older one", () => {
  const { world, house, layout, buildRoom } = atHome();
  buildRoom(1);
  const { floors } = world.structure(house.id)!;
  // One room more than the limit, written straight into the record because the command would stop
  // before it. The copies share a place, but have ids of their own.
  const rooms = Array.from({ length: 65 }, () => ({ ...floors!.rooms[0]!, id: randomUUID() }));
  world.rebuild(world.structure(house.id)!, { floors: { ...floors!, rooms } });
  // The record keeps its 65 rooms; the layout sent to the page is cut to 64 so that the snapshot
  // still passes its check.
  expect(layout().rooms).toHaveLength(64);
  expect(buildRoom(-1).message).toBe("House layout limit reached (64).");
});

test("a board that shows an older house builds nothing, and nobody else's does", () => {
  const { world, mara, survey, buildRoom } = atHome();
  const { revision, legalRooms } = survey(1);
  // This raises the revision, so the survey taken above is now out of date.
  buildRoom(1);
  const late = act(world, mara, "HOME_VERTICAL_BUILD_ROOM", { revision, ...legalRooms[5]! });
  // The refusal names the old revision and not the place, so the page knows to survey again.
  expect(late.code).toBe("STALE_VERSION");
  const tom = join(world, "tom");
  // Tom stands inside Mara's house, so being there isn't enough: even the survey, which changes
  // nothing, is kept for the owner.
  tom.record.surface = mara.record.surface;
  tom.record.position = CABIN_INTERIOR_LAYOUT.entrance;
  expect(act(world, tom, "HOME_VERTICAL_SURVEY", {}).code).toBe("FORBIDDEN");
});
