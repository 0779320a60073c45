import { expect, test } from "vitest";
import { act, ask, emptyWorld, join, seen } from "../../testing/worlds";
import { type LivePlayer, relocate } from "../../world/players";
import type { World } from "../../world/World";
import { raise } from "../headStart";

const COMPASS = { salvage: [0, 1, 2], relay: true, compass: true, complete: true };

function together(world: World, captain: LivePlayer, guest: LivePlayer): void {
  act(world, captain, "DOCK_INVITE", { account_id: guest.account.id });
  act(world, guest, "DOCK_ACCEPT", { invite_id: seen(world, guest).invites[0].id });
}

function setSail(world: World, player: LivePlayer): void {
  player.record.tutorial = COMPASS;
  raise(world, player, "CABIN");
  const launch = seen(world, player).targets.find(({ id }) => id === "coastal-skiff");
  player.record.position = { x: launch?.x ?? 0, y: launch?.y ?? 0 };
  expect(act(world, player, "INTERACT_START", { target_id: "coastal-skiff" }).status).toBe("ok");
}

const proposalFor = (world: World, player: LivePlayer) => {
  const { flotillas, you } = seen(world, player);
  return flotillas.find(({ id }) => id === you.flotillaId)?.proposal;
};

test("whoever sets sail calls the Group, and who is ready or visits comes aboard from where they are", () => {
  const world = emptyWorld();
  const [omar, nina, edda] = ["omar", "nina", "edda"].map((name) => join(world, name));
  for (const guest of [nina, edda]) together(world, omar, guest);
  setSail(world, omar);
  expect(seen(world, nina).notice).toContain("omar is setting sail");
  const call = proposalFor(world, nina);
  expect(call).toMatchObject({ intent: "NAVIGATE_CURRENT_WATERS", ready: [omar.account.id] });

  const left = { ...nina.record.position };
  nina.record.outside = left;
  relocate(nina, { x: 1, y: 1 }, { kind: "cabin", homeId: nina.record.homeId, floor: 0, x: 1, y: 1 });
  act(world, nina, "DESTINATION_READY", { proposal_id: call?.id ?? "" });
  expect(nina.record.skiff).toMatchObject({ x: omar.record.skiff?.x, y: omar.record.skiff?.y });
  expect(proposalFor(world, edda)?.ready).toHaveLength(2);
  ask(world, edda, "POST /v1/world/visit", { account_id: omar.account.id });
  expect(edda.room).toBe(omar.room);
  expect(proposalFor(world, omar), "all are aboard").toBeUndefined();

  act(world, nina, "INTERACT_START", { target_id: "skiff-home" });
  expect(nina.record.position).toEqual(left);
});

test("a stranger is told how to follow, and a call ends with the last who goes ashore", () => {
  const world = emptyWorld();
  const [omar, nina, edda] = ["omar", "nina", "edda"].map((name) => join(world, name));
  together(world, omar, nina);
  setSail(world, omar);
  ask(world, omar, "POST /v1/social/preferences", { shareLocation: true });
  const visit = () => ask(world, edda, "POST /v1/world/visit", { account_id: omar.account.id });
  expect(visit).toThrow("Join one Group");
  act(world, omar, "INTERACT_START", { target_id: "skiff-home" });
  expect(proposalFor(world, nina)).toBeUndefined();
});
