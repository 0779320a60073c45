/*
 * Plays through houses in worlds made afresh for each test: using what is pointed out, visiting,
 * being blocked while away, and which of two houses is home. Players act through the same commands
 * and requests as in the game, while records are set directly where only the starting state
 * matters. The steps within a test build on each other, so their order counts.
 */
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { interiorWalkable } from "@brindova/rules/house/walking";
import { expect, test } from "vitest";
import { act, ask, emptyWorld, join, pass, seen } from "../../testing/worlds";
import { relocate } from "../../world/players";
import { snapshotFor } from "../../world/view";
import { becomeFriends } from "../friends/friendships";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";

// A target that is shown but has no handler would be a dead end for the player, so every stop on
// the way compares the targets with the registered uses.
test("whatever is pointed out in the world and in a house can be used", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  for (const id of ["FARM_BARN", "MARKET_STORE", "HOME_LOOKOUT", "CHART_HOUSE"] as const)
    raise(world, mara, id);
  const use = (target_id: string) => act(world, mara, "INTERACT_START", { target_id });
  // A target id may carry the id of its thing after a colon. Only the part before it names the
  // handler, so "world-cabin:7" is looked up as "world-cabin".
  const unused = () =>
    snapshotFor(world, mara)
      .game.targets.map(({ id }) => id)
      .filter((id) => !world.offers.uses.has(id.split(":", 1)[0]));
  for (const { x, y } of world.structures) {
    // Structures count in tiles and players in units of 32 to the tile. A structure at x 10 puts
    // her at 352, one tile in from its corner, close enough for its targets to show.
    mara.record.position = { x: (x + 1) * 32, y: (y + 1) * 32 };
    expect(unused()).toEqual([]);
  }
  expect(use("cabin-cupboard").status).toBe("error");
  const house = world.homeOf(mara.account.id)!;
  mara.record.position = structureDoor(house).door;
  expect(use(`world-cabin:${house.id}`).status).toBe("ok");
  expect(unused()).toEqual([]);
  expect(use("cabin-cupboard").data).toEqual({ open_panel: "storage" });
  // Nearly no stamina is left, so that the rise after sleeping can only come from the bed.
  mara.record.charStats.stamina = 1;
  expect(use("cabin-bed").data).toMatchObject({ slept: true });
  expect(mara.record.charStats.stamina).toBeGreaterThan(100);
  const isInBed = () => snapshotFor(world, mara).game.you.resting === true;
  const guest = join(world, "kai");
  // The guest shares her spot and her surface, so that his snapshot shows how others see her in
  // bed.
  relocate(guest, mara.record.position, mara.record.surface);
  const shown = () => snapshotFor(world, guest).entities.find(({ id }) => id === mara.account.id)?.pose;
  expect([isInBed(), shown()]).toEqual([true, "lie"]);
  act(world, mara, "CABIN_SLEEP", {});
  expect([isInBed(), shown()]).toEqual([false, "idle"]);
  // Beside the bed, wherever she lay down from.
  expect(interiorWalkable(mara.record.position)).toBe(true);
  expect(planeDistance(mara.record.position, { x: 48, y: 48 })).toBeLessThan(64);
});

test("a friend comes to somebody at home, and out again before the door; others read why it is closed", () => {
  const world = emptyWorld();
  const [mara, kai] = ["mara", "kai"].map((name) => join(world, name));
  const house = raise(world, mara, "CABIN")!;
  const { door, outward } = structureDoor(house);
  // Counts from the door: away runs out in front of it along y, aside runs along x.
  const at = (away: number, aside: number) => ({ x: door.x + aside, y: door.y + outward.y * away });
  const enter = (player = kai) =>
    act(world, player, "INTERACT_START", { target_id: `world-cabin:${house.id}` });
  const visit = () => ask(world, kai, "POST /v1/world/visit", { account_id: mara.account.id });
  const sign = () => seen(world, kai).targets.find(({ id }) => id === `world-cabin:${house.id}`)?.state;

  relocate(mara, at(0, 40));
  // At 100 he is beyond the 80 from which a door can be used, so the answers to his visit do not
  // come from standing at the door.
  relocate(kai, at(100, 0));
  mara.record.socialSettings = DEFAULT_SOCIAL_SETTINGS;
  enter(mara);
  const known = () => seen(world, kai).onlineExplorers?.map(({ username }) => username);
  expect(known()).toEqual(["mara"]);
  mara.record.socialSettings = { ...DEFAULT_SOCIAL_SETTINGS, presence: "invisible" };
  expect(known()).toEqual([]);
  mara.record.socialSettings = { ...DEFAULT_SOCIAL_SETTINGS, shareLocation: true };
  const reason = "Only friends of mara may enter this House. Become friends, and you can come in.";
  expect(visit()).toEqual({ message: `mara is inside. ${reason}` });
  expect([sign(), kai.record.surface]).toEqual([reason, undefined]);
  // Now the distance is right, and the refusal can only come from the privacy of the house.
  relocate(kai, door);
  expect(enter()).toMatchObject({ status: "error", message: reason });

  becomeFriends(world, mara, kai);
  expect([visit(), sign()]).toEqual([{ message: "You are with mara." }, undefined]);
  expect(kai.record.surface?.structureId).toBe(house.id);
  expect(kai.record.position).not.toEqual(mara.record.position);
  expect(act(world, kai, "CABIN_SLEEP", {}).message).toBe("This belongs to mara, whose guest you are.");
  act(world, kai, "INTERACT_START", { target_id: "cabin-exit" });
  // He came by visit from 100 away, yet leaves at 24 before the door, because going in sets the
  // place to come out.
  expect(kai.record.position).toEqual(at(24, 0));
  act(world, mara, "INTERACT_START", { target_id: "cabin-exit" });
  // He still stands on the doorstep, so she must be put beside him and not on top of him.
  expect(planeDistance(mara.record.position, kai.record.position)).toBeGreaterThanOrEqual(28);
  enter(mara);
  mara.record.visitsPaused = true;
  expect(sign()).toBe("mara takes no visitors just now, and can let you in at the table inside.");
  // Visits are still paused here. That she is away is tested first, so this is the line he reads.
  world.leave(mara.account.id);
  expect(sign()).toBe("mara is away. One can visit while they play.");
});

test("a guest who left the game inside doesn't come back to somebody who has blocked them", () => {
  const world = emptyWorld();
  const [mara, kai] = ["mara", "kai"].map((name) => join(world, name));
  const house = raise(world, mara, "CABIN")!;
  // They are not friends, so the house must be public for him to get in at all.
  mara.record.homePrivacy = "public";
  relocate(kai, structureDoor(house).door);
  act(world, kai, "INTERACT_START", { target_id: `world-cabin:${house.id}` });
  expect(kai.record.surface?.structureId).toBe(house.id);
  world.rebuild(house, { floors: { revision: 1, rooms: [], stairs: [], furnishings: [] } });
  for (const { account } of [kai, mara]) world.leave(account.id);
  // The block comes after both have left, so nothing could send him out while he played. It has to
  // take effect on his return, with the owner still away.
  mara.record.blocked = [kai.account.id];
  expect(ask(world, kai, "GET /v1/bootstrap")).not.toHaveProperty("game.verticalHome");
  const back = world.enter(kai.account);
  pass(world, 2000);
  expect(back.record.surface).toBeUndefined();
});

test("of two Houses the one that was finished first is home, whichever was begun first", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  // Begun first but set back to unfinished, so that the second house is complete before this one
  // is finished.
  const begun = world.rebuild(raise(world, mara, "CABIN")!, { complete: false });
  const home = raise(world, mara, "CABIN")!;
  world.finish(begun);
  expect(world.homeOf(mara.account.id)?.id).toBe(home.id);
});
