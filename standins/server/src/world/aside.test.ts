/*
 * Checks that people who arrive, come back or stand where a building rises end up on free ground,
 * and that nobody is moved without need. Most tests let players join at the one starting place, so
 * that they overlap, or set a position by hand, then call a function of `aside` and measure where
 * the record's position is afterwards.
 */
import { solidsAround } from "@brindova/content/scenery/around";
import { GREAT_TREES, perchHeightM, RAMP } from "@brindova/content/scenery/great-trees";
import { isInCaveRock, SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { TILE_SIZE, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { isWalkable } from "@brindova/rules/game/collision";
import { isInSolid } from "@brindova/rules/game/freeGround";
import { planeDistance } from "@brindova/rules/game/tiles";
import { siteCenter } from "@brindova/rules/play/sites";
import { expect, test } from "vitest";
import { raise } from "../subjects/headStart";
import { emptyWorld, join } from "../testing/worlds";
import { arriveAt, comeBack, makeRoomFor, placeBeside } from "./aside";

test.each(SEA_CAVE_ENTRANCES)("nobody is put into the rock of $name", (mouth) => {
  const world = emptyWorld([]);
  // The mouth and a point 40 units from it. The first expected value makes sure that the point
  // lies in rock at all, or the test would prove nothing.
  for (const point of [mouth, { x: mouth.x, y: mouth.y - 40 }]) {
    const place = placeBeside(world, point);
    expect([isInCaveRock(point), isInCaveRock(place), isWalkable(place, [])]).toEqual([true, false, true]);
  }
});

test("nobody arrives in a tree, or in a house that was built there meanwhile", () => {
  const world = emptyWorld();
  const guest = join(world, "mara");
  const { x, y } = guest.record.position;
  // Scenery is measured in metres on x and z, positions in world units on x and y.
  const trees = solidsAround(x, y).map((tree) => ({
    x: tree.x * UNITS_PER_METRE,
    y: tree.z * UNITS_PER_METRE,
  }));
  const house = siteCenter(raise(world, guest, "CABIN")!);
  for (const place of [house, ...trees]) {
    arriveAt(world, guest, place);
    expect(isInSolid(world.structures, guest.record.position)).toBe(false);
  }
  // Without trees the loop would have tried only the house.
  expect(trees.length).toBeGreaterThan(0);
});

test("whoever comes to somebody stands in nobody", () => {
  const world = emptyWorld();
  const [host, ...guests] = ["mara", "jonas", "kai"].map((name) => join(world, name));
  // One after the other: the first guest must have the new position before a place is sought for
  // the second, or both could get the same one.
  for (const guest of guests) guest!.record.position = placeBeside(world, host!.record.position);
  const [one, other] = guests.map((guest) => guest!.record.position);
  expect(planeDistance(one!, other!)).toBeGreaterThanOrEqual(28);
});

test("whoever comes back to where somebody stands by now steps aside", () => {
  const world = emptyWorld();
  const [host, guest] = ["mara", "jonas"].map((name) => join(world, name));
  const apart = () => planeDistance(host!.record.position, guest!.record.position);
  comeBack(world, guest!);
  expect(apart()).toBeGreaterThanOrEqual(28);
  const place = guest!.record.position;
  comeBack(world, guest!);
  // Compares the object itself, not its numbers: `comeBack` must return without setting a
  // position.
  expect(guest!.record.position, "nobody moves without need").toBe(place);
});

test("whoever comes back to the way up a great tree is still up there", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const [{ x, z }] = GREAT_TREES;
  // Halfway between the inner and outer edge of the ramp, straight along x from the middle of the
  // tree.
  const place = { x: (x + (RAMP.inner + RAMP.outer) / 2) * UNITS_PER_METRE, y: z * UNITS_PER_METRE };
  expect(perchHeightM(place)).toBeGreaterThan(RAMP.fromM);
  player.record.position = place;
  comeBack(world, player);
  expect(player.record.position).toBe(place);
});

test("everybody steps aside where a building rises", () => {
  const world = emptyWorld();
  const people = ["mara", "jonas"].map((name) => join(world, name));
  const house = raise(world, people[0]!, "CABIN")!;
  for (const { record } of people) record.position = siteCenter(house);
  makeRoomFor(world, house);
  expect(people.map(({ record }) => isWalkable(record.position, world.structures))).toEqual([true, true]);

  // Back into the house by hand, this time without `makeRoomFor`: `comeBack` has to notice the
  // building itself.
  people[0].record.position = siteCenter(house);
  comeBack(world, people[0]);
  expect(isWalkable(people[0].record.position, world.structures), "who slept there meanwhile").toBe(true);

  const [, { record }] = people;
  // The middle of the wall at the house's smallest y, which is counted in tiles and so multiplied.
  const wall = { x: siteCenter(house).x, y: house.y * TILE_SIZE };
  record.position = { x: wall.x, y: wall.y - 1 };
  makeRoomFor(world, house);
  // From 1 unit before the wall to 16, straight away from it: y changes by 15 and x stays.
  expect(record.position, "who leaned on the wall stands clear of it").toEqual({ x: wall.x, y: wall.y - 16 });
});
