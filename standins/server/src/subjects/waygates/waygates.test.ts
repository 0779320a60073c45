/*
 * Plays gateway travel through commands, for one player and then for a crew of two. discover takes
 * a player from gate to gate and leaves them at the last one, which is where travel then starts,
 * so the order of its arguments matters. The outcome is read from the answer's code or message and
 * from the players' positions.
 */
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { ELBOW_ROOM } from "@brindova/rules/game/freeGround";
import { planeDistance } from "@brindova/rules/game/tiles";
import { expect, test } from "vitest";
import { act, emptyWorld, join, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

const [HERE, THERE, ELSEWHERE] = WORLD_WAYGATES;

function at(player: LivePlayer, { arrivalX, arrivalY }: typeof HERE): void {
  player.record.position = { x: arrivalX, y: arrivalY };
}

function discover(world: World, player: LivePlayer, ...gates: (typeof HERE)[]): void {
  for (const gate of gates) {
    at(player, gate);
    expect(act(world, player, "INTERACT_START", { target_id: `waygate:${gate.id}` }).status).toBe("ok");
  }
}

test("one travels between gateways that one has found, and from nowhere else", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  discover(world, mara, THERE, HERE);
  const shown = seen(world, mara).worldStructures?.find(({ id }) => id === HERE.id);
  expect(shown).toMatchObject({ waygateDiscovered: true, waygateSeed: 1 });
  const travel = (target_waygate_id: string) => act(world, mara, "WAYGATE_TRAVEL", { target_waygate_id });
  expect(travel(ELSEWHERE.id).code).toBe("FORBIDDEN");
  expect(travel(THERE.id).status).toBe("ok");
  expect(mara.record.position).toEqual({ x: THERE.arrivalX, y: THERE.arrivalY });
  // 500 is beyond the reach of 208 that travel allows, so here it is the place that is refused and
  // not the goal, which mara has found.
  mara.record.position = { x: THERE.x + 500, y: THERE.y };
  expect(travel(HERE.id).code).toBe("OUT_OF_REACH");
});

test("a crew travels together when everybody is ready", () => {
  const world = emptyWorld();
  const [mara, jonas] = [join(world, "mara"), join(world, "jonas")];
  act(world, mara, "DOCK_INVITE", { account_id: jonas.account.id });
  act(world, jonas, "DOCK_ACCEPT", { invite_id: seen(world, jonas).invites[0].id });
  discover(world, mara, THERE, HERE);
  // Jonas hasn't found THERE. Only the one who asks needs to know the goal, while each mate must
  // stand at a gateway that they have found themselves.
  discover(world, jonas, HERE);
  const travel = () => act(world, mara, "WAYGATE_TRAVEL", { target_waygate_id: THERE.id });
  expect(travel().message).toBe("Your Group is asked to come along.");
  // The first call opened the proposal with mara's yes alone, so the second finds it and stops at
  // the missing answer of jonas.
  expect(travel().code).toBe("INVALID_STATE");
  const proposal = seen(world, jonas).flotillas[0].proposal;
  expect(proposal).toMatchObject({ waygateTarget: { waygateId: THERE.id }, ready: [mara.account.id] });
  act(world, jonas, "DESTINATION_READY", { proposal_id: proposal?.id ?? "" });
  expect(travel().status).toBe("ok");
  const apart = planeDistance(jonas.record.position, mara.record.position);
  expect(apart, "they arrive beside each other").toBe(ELBOW_ROOM);
  expect(seen(world, jonas).flotillas[0].proposal).toBeUndefined();

  world.leave(jonas.account.id);
  const back = act(world, mara, "WAYGATE_TRAVEL", { target_waygate_id: HERE.id });
  expect(back.message, "nobody waits for who is away").toBe(`You step out at ${HERE.name}.`);
});
