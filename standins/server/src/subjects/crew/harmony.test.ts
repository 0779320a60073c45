/*
 * Plays through what two players with different trades gain in one Group: speed, carrying capacity
 * and cheaper building. A third player in the same world stays alone as the measure for the first
 * two, and at the end one of the pair leaves, which has to end the gain.
 */
import { expect, test } from "vitest";
import { act, emptyWorld, join, seen, stand } from "../../testing/worlds";
import { movePlayer } from "../../world/movement";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

/**
 * Goes through the real commands. Only Jonas is given a trade here, before he joins; the id of the
 * invitation is read from his own view of the game.
 */
function pair(world: World): [LivePlayer, LivePlayer] {
  const [mara, jonas] = [join(world, "mara"), join(world, "jonas")];
  jonas.account.specialization = "Shipwright";
  act(world, mara, "DOCK_INVITE", { account_id: jonas.account.id });
  act(world, jonas, "DOCK_ACCEPT", { invite_id: seen(world, jonas).invites[0].id });
  return [mara, jonas];
}

function walked(world: World, player: LivePlayer): number {
  const { x } = player.record.position;
  const east = {
    v: 1,
    type: "input",
    dx: 100,
    dy: 0,
    room_id: player.room,
    room_epoch: world.epoch,
  } as const;
  // Each input carries the number after the last acknowledged one, so the ten steps count as ten
  // inputs in a row.
  for (let step = 0; step < 10; step++)
    movePlayer(world, player, { ...east, seq: player.acknowledgedInput + 1 });
  const way = player.record.position.x - x;
  // Puts the player back to where they started, so that measuring does not shift the ground on
  // which the cabins are placed later.
  player.record.position = { ...player.record.position, x };
  stand(world, player, 1000);
  return way;
}

test("two trades in one Group walk faster, carry more and pay less, as the page promises", () => {
  const world = emptyWorld();
  const alone = join(world, "edda");
  const [mara, jonas] = pair(world);
  const game = seen(world, mara);
  expect(game.teamSynergy).toMatchObject({ tier: 2, buildDiscount: 0.1 });
  expect(seen(world, alone).teamSynergy).toBeUndefined();
  expect(game.you.carryCapacity).toBe((seen(world, alone).you.carryCapacity ?? 0) + 6);
  // If the one alone covers 100 in ten steps, Mara has to cover more than 105.
  expect(walked(world, mara)).toBeGreaterThan(walked(world, alone) * 1.05);

  const { x, y } = mara.record.position;
  const ground = { island_id: game.you.homeId, rotation: 0, world: true } as const;
  // Makes the four offsets (-4, -4), (-4, 1), (1, -4) and (1, 1), so the cabins lie around the
  // player's own cell.
  for (const [dx, dy] of [-4, 1].flatMap((east) => [-4, 1].map((south) => [east, south]))) {
    const cell = { cell_x: Math.floor(x / 32) + dx, cell_y: Math.floor(y / 32) + dy };
    act(world, mara, "BUILD_PLACE", { ...ground, ...cell, template_id: "CABIN" });
  }
  expect(world.ownedBy(mara.account.id)[0].required).toMatchObject({ Vurozore: 21, Shorestone: 14 });

  // Jonas sends no FLOTILLA_LEAVE: that he is gone from the world is enough.
  world.leave(jonas.account.id);
  expect(seen(world, mara).teamSynergy).toBeUndefined();
});
