/*
 * Plays life on the home islands through the commands a page would send, and checks both the
 * answers and what the players are then shown. Each test starts with an empty world in which Ada
 * has just joined, on a clock that moves only when the test lets time pass. Materials, positions
 * and finished first steps are often written straight into the record, to reach the case in
 * question quickly. The later tests add mates, whose islands share a room with Ada's, and people
 * of the open land.
 */
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { homeFormationBounds } from "@brindova/rules/game/formation";
import { landingLayout } from "@brindova/rules/game/landing";
import { setLegacyResourceCounts } from "@brindova/rules/inventory/counts";
import { beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, restarted, seen, stand } from "../../testing/worlds";
import { movePlayer } from "../../world/movement";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { SUBJECTS } from "../index";
import { goAboard } from "../voyages/skiff";
import { settle } from "./plots";
import { ISLAND_START } from "./start";

let world: World;
let ada: LivePlayer;

// The fake clock also governs Date.now, and it has to be in place before the world is made.
// ISLAND_START is added to the usual subjects here; the last test does without it.
beforeEach(() => {
  vi.useFakeTimers();
  world = emptyWorld([...SUBJECTS, ISLAND_START]);
  ada = join(world, "Ada");
});

const said = (result: { status: string; message?: string }) => [result.status, result.message];
/**
 * Reads the homeId at each call. The cast spares the helper the exact type of the command.
 */
const build = (cell_x: number, cell_y: number, template_id = "LANTERN") =>
  act(world, ada, "BUILD_PLACE", {
    island_id: ada.record.homeId,
    template_id,
    cell_x,
    cell_y,
    rotation: 0,
  } as never);

test("a newcomer stands on an island of their own in the closed world, and finds it again after a new start", () => {
  const { you, homes, flotillas } = seen(world, ada);
  expect(you).toMatchObject({ openWorld: false, plotClaimed: true, structures: [] });
  // Arrays must match in length too, so this also says that there is exactly one home.
  expect(homes).toMatchObject([{ id: you.homeId, slot: 0, x: 0, y: 0 }]);
  expect(flotillas).toMatchObject([{ id: you.flotillaId, x: 0, y: 0 }]);
  // The same account enters a world restored from the first one, and must not land in the open
  // world.
  const again = restarted(world);
  expect(seen(again, again.enter(ada.account)).you.openWorld).toBe(false);
});

test("on the island one walks, and not into the sea", () => {
  const step = { v: 1, type: "input", room_id: ada.room, room_epoch: world.epoch, dx: 0, dy: 100 } as const;
  const { y } = ada.record.position;
  // Each step needs a higher seq than the last. The lower bound below shows that she moved at all,
  // the upper one that she was stopped before y 320.
  for (let seq = 1; seq < 80; seq++) movePlayer(world, ada, { ...step, seq });
  expect(ada.record.position.y).toBeGreaterThan(y + 50);
  expect(ada.record.position.y).toBeLessThan(320);
});

test("what is built takes a heart, a free tile and its price; the plot is released only when it is clear", () => {
  // The same tile is accepted further down, once the heart stands and there is Vurozore in the
  // bag.
  expect(build(7, 7).status).not.toBe("ok");
  expect(build(6, 1, "GROVE_HEART").status).toBe("ok");
  ada.record.bag = setLegacyResourceCounts(ada.record.bag, { Vurozore: 3 });
  // This refusal costs nothing: after the next build 1 of the 3 Vurozore is left, which is just
  // the price of 2 for one lantern.
  expect(build(4, 4).message).toBe("Keep the protected paths and fixtures clear.");
  expect(build(7, 7).status).toBe("ok");
  // One Vurozore is left and two are needed.
  expect(build(8, 8).message).toBe("Gather the materials first.");
  const { you } = seen(world, ada);
  // The heart is not listed among the structures, and later it does not keep the plot from being
  // released either.
  expect(you).toMatchObject({
    inventory: { Vurozore: 1 },
    structures: [{ templateId: "LANTERN", x: 7, y: 7 }],
  });
  expect(said(act(world, ada, "PLOT_ABANDON", {}))).toEqual(["error", "Clear the plot first."]);
  // Column 7, row 8: the tile just below the lantern, near enough to use it.
  ada.record.position = { x: 7.5 * 32, y: 8.5 * 32 };
  const [{ id }] = you.structures;
  const tap = act(world, ada, "INTERACT_START", { target_id: `island-structure:${id}` } as never);
  expect(tap.data, "a tap only opens its shelf").toMatchObject({ structure_id: id });
  expect(act(world, ada, "BUILD_DISMANTLE", { structure_id: id }).status).toBe("ok");
  // The hold is still going on after 1000 and done after 600 more. The lantern then gives back its
  // full price, 1 + 2 = 3.
  stand(world, ada, 1000, id);
  expect(seen(world, ada).you.interaction?.targetId).toBe(`dismantle:${id}`);
  stand(world, ada, 600, id);
  expect(seen(world, ada).you).toMatchObject({ inventory: { Vurozore: 3 }, structures: [] });
  expect(act(world, ada, "PLOT_ABANDON", {}).status).toBe("ok");
  expect(build(7, 7).message).toBe("Claim a plot before you build.");
});

test("what finds no room when a building is taken down waits to be collected", () => {
  build(6, 1, "GROVE_HEART");
  ada.record.bag = setLegacyResourceCounts(ada.record.bag, { Vurozore: 3 });
  build(7, 7);
  const { bag } = ada.record;
  // Every slot is filled with something else, so that the 2 Vurozore coming back fit nowhere.
  const stones = Array.from(bag.slots, () => ({ itemId: "SHORESTONE", qty: 50 }) as const);
  ada.record.bag = { ...bag, slots: stones };
  const [{ id: structure_id }] = seen(world, ada).you.structures;
  // Unlike BUILD_DISMANTLE, this takes the building down at once, without anybody holding on.
  const removed = act(world, ada, "BUILD_REMOVE", { island_id: ada.record.homeId, structure_id });
  expect(removed.message).toContain("Pending Material Claims");
  // The bag must stay exactly as it was; the refund appears among the pending claims instead.
  expect(ada.record.bag.slots).toEqual(stones);
  expect(ada.record.pendingClaims).toMatchObject([{ items: [{ itemId: "VUROZORE", qty: 2 }] }]);
});

test("the first steps can be taken on the island: the relay stands there as soon as a lantern does", () => {
  // The salvage is entered by hand, so that only the lantern is still lacking.
  ada.record.tutorial = { ...ada.record.tutorial, salvage: [0, 1, 2] };
  build(6, 1, "GROVE_HEART");
  ada.record.bag = setLegacyResourceCounts(ada.record.bag, { Vurozore: 3 });
  // Moorings and buildings are left out, so that the first entry is the next apparatus. It is a
  // function because the list changes with every step.
  const waiting = () =>
    seen(world, ada).targets.filter(({ action }) => action !== "SHORE_DOCK" && action !== "DISMANTLE");
  expect(waiting()).toEqual([]);
  build(7, 7);
  // The order matters: each apparatus has to come first in the list once the one before it has
  // been used.
  for (const id of ["tutorial-relay", "tutorial-compass", "install-compass"]) {
    expect(waiting()[0].id).toBe(id);
    act(world, ada, "INTERACT_START", { target_id: id } as never);
  }
  expect(seen(world, ada).you.tutorial.complete).toBe(true);
});

test("no hint sends whoever lives on an island for a House and a boat", () => {
  // The question is about a boat, which is of no use to an islander, so the answer has to speak of
  // the home islands instead.
  const wish = { questId: "closed-sky", query: "Where is the skiff?" };
  const { hint } = ask<{ hint: string }>(world, ada, "POST /v1/quests/hint", wish);
  expect(hint).toBe("No way leads from the home islands to the open land.");
});

test("whoever holds on to something that is removed meanwhile hears that it is gone", () => {
  build(6, 1, "GROVE_HEART");
  ada.record.bag = setLegacyResourceCounts(ada.record.bag, { Vurozore: 3 });
  build(7, 7);
  ada.record.position = { x: 7.5 * 32, y: 8.5 * 32 };
  const [{ id }] = seen(world, ada).you.structures;
  act(world, ada, "BUILD_DISMANTLE", { structure_id: id });
  // Long enough to begin and too short to finish, so the removal falls into the middle of the
  // hold.
  stand(world, ada, 1000, id);
  expect(act(world, ada, "BUILD_REMOVE", { island_id: ada.record.homeId, structure_id: id }).status).toBe(
    "ok",
  );
  // Without the removal this would have completed the dismantling, as it does in the test above.
  stand(world, ada, 600, id);
  expect(ada.notice?.text).toBe("That is gone.");
});

test("a new plot is a new room at another place of the world", () => {
  // Called twice: refused while she still has her first plot, accepted after she has given it up.
  const claim = () => act(world, ada, "PLOT_CLAIM", { target_x: 4_000_000, target_y: 2_500_000 });
  expect(claim().message).toBe("Release your plot before you claim another.");
  act(world, ada, "PLOT_ABANDON", {});
  // Keeps the old room's name, since ada.room is replaced by the claim.
  const { room } = ada;
  expect(claim().status).toBe("ok");
  pass(world, 100);
  expect(ada.room).not.toBe(room);
  expect(ask(world, ada, "GET /v1/atlas/origin")).toEqual({ roomId: ada.room, x: 4_000_000, y: 2_500_000 });
  // The left edge lies 100 to the right of the island's corner, so the island is found only
  // because the chart looks a little further to the left.
  const view = { left: 4_000_100, right: 4_001_000, top: 2_499_000, bottom: 2_501_000 };
  const near = ask(world, ada, "POST /v1/atlas/viewport", { ...view, level: 9 });
  expect(near).toMatchObject({ level: 9, cells: [], islands: [{ x: 4_000_000, name: "Ada" }] });
  // The same view from higher up: the island is now merely counted in a cell.
  const far = ask(world, ada, "POST /v1/atlas/viewport", { ...view, level: 2 });
  expect(far).toMatchObject({ cells: [{ count: 1 }], islands: [] });
});

test("islands sail with whoever stands on them, are moored to a near shore, and leave nobody there", () => {
  const landing = HARBOUR_SHORE_LANDINGS[0];
  // The layout for a formation of one island tells where its origin comes to lie when it is
  // moored.
  const { crewOrigin, clearing } = landingLayout(landing, homeFormationBounds(1));
  const { position } = ada.record;
  const mooring = seen(world, ada).targets.find(({ id }) => id.endsWith(landing.id))!;
  expect(mooring).toMatchObject({ action: "SHORE_DOCK", navigation: "sea", x: landing.x, y: landing.y });
  const moor = () => act(world, ada, "INTERACT_START", { target_id: mooring.id } as never);
  expect(moor().message).toBe("Sail your island closer to this landing.");
  // The course leads 20 beside the mooring place, yet she is expected to have moved by exactly
  // crewOrigin: mooring draws the island into place, and her with it. Nobody taps the landing for
  // this.
  act(world, ada, "AUTOPILOT_SET", { target_x: crewOrigin.x + 20, target_y: crewOrigin.y });
  pass(world, 4000);
  expect(ada.record.position).toEqual({ x: position.x + crewOrigin.x, y: position.y + crewOrigin.y });
  const { flotillas, targets } = seen(world, ada);
  expect(flotillas[0].shoreDock).toMatchObject({ landingId: landing.id });
  const wood = targets.find(({ id }) => id.startsWith("shore:"))!;
  ada.record.position = { x: wood.x, y: wood.y };
  const pickUp = () => act(world, ada, "INTERACT_START", { target_id: wood.id } as never).message;
  const { bag } = ada.record;
  // With a full bag the pick-up is refused. It succeeds once the old bag is back, which shows that
  // the refusal did not use up the node.
  ada.record.bag = { ...bag, slots: bag.slots.map(() => ({ itemId: "SPYGLASS", qty: 1 })) };
  expect(pickUp()).toBe("Make room in your Backpack first.");
  ada.record.bag = bag;
  expect(pickUp()).toBe("Picked up 3 Vurozore.");
  expect(seen(world, ada).you.inventory.Vurozore).toBe(3);
  expect(wood.x).toBeGreaterThan(crewOrigin.x + clearing.x);
  const cairn = seen(world, ada).targets.find(({ id }) => id.endsWith("-cairn"))!;
  // 190 away, just within the reach of 192.
  ada.record.position = { x: cairn.x - 190, y: cairn.y };
  act(world, ada, "INTERACT_START", { target_id: cairn.id } as never);
  // The second tap must bring nothing, since a surveyed cairn is no longer on offer.
  act(world, ada, "INTERACT_START", { target_id: cairn.id } as never);
  expect(seen(world, ada).you, "the first visit counts").toMatchObject({ inventory: { Stamp: 1 } });
  expect(seen(world, ada).you.materialJournal?.at(-1)).toMatchObject({ resource: "Stamp", delta: 1 });
  expect(act(world, ada, "SHORE_DOCK_RETRACT", {}).status).toBe("ok");
  // She was ashore at the cairn, and casting off has to bring her back aboard.
  expect(ada.record.position.x).toBeLessThan(crewOrigin.x + 320);
  expect(seen(world, ada).flotillas[0].shoreDock).toBeUndefined();
  // She has not sailed away yet, so the landing can be tapped again at once.
  expect(moor().status).toBe("ok");
  expect(seen(world, ada).flotillas[0].shoreDock).toBeDefined();

  act(world, ada, "SHORE_DOCK_RETRACT", {});
  // This time the approach is from the other side of the clearing, and again arriving is enough to
  // be moored.
  act(world, ada, "AUTOPILOT_SET", { target_x: landing.x + clearing.width, target_y: landing.y });
  pass(world, 6000);
  expect(seen(world, ada).flotillas[0].shoreDock, "from any side").toBeDefined();
});

/**
 * The mate comes by invitation and acceptance, with Ada's first steps marked as complete
 * beforehand. After the short pass both are in one room, the mate's island in the next free slot.
 */
function joinAda(name: string): LivePlayer {
  const mate = join(world, name);
  ada.record.tutorial = { ...ada.record.tutorial, complete: true };
  act(world, ada, "DOCK_INVITE", { account_id: mate.account.id });
  const [invite] = seen(world, mate).invites;
  act(world, mate, "DOCK_ACCEPT", { invite_id: invite.id });
  pass(world, 100);
  return mate;
}

test("nobody is left standing in the sea when another island leaves, nor inside of what is built", () => {
  const [ben, cleo] = [joinAda("Ben"), joinAda("Cleo")];
  // Islands lie 352 apart, so this is the slot of the island on which Cleo stands: x 704 to 1055
  // is slot 2.
  const column = () => Math.floor(cleo.record.position.x / 352);
  expect(column()).toBe(2);
  act(world, ben, "FLOTILLA_LEAVE", {});
  // A little more than a second, so that what is done every second has had its turn. Cleo's island
  // moves up into Ben's slot, and she has to move with it.
  pass(world, 1100);
  expect(column()).toBe(1);

  build(6, 1, "GROVE_HEART");
  ada.record.bag = setLegacyResourceCounts(ada.record.bag, { Vurozore: 3 });
  // The middle of the very tile on which the lantern is built next.
  ada.record.position = { x: 7.5 * 32, y: 7.5 * 32 };
  build(7, 7);
  pass(world, 1100);
  expect(ada.record.position).not.toEqual({ x: 7.5 * 32, y: 7.5 * 32 });
});

test("the islands of a crew lie side by side in one room", () => {
  const ben = joinAda("Ben");
  expect(ben.room).toBe(ada.room);
  expect(seen(world, ada).homes.map(({ slot, x }) => [slot, x])).toEqual([
    [0, 0],
    [1, 352],
  ]);
});

test("whoever is ashore stays there when another island comes or their leader is away or leaves", () => {
  // The layout is taken for one island, as Ada is still alone when she sails there.
  const landing = HARBOUR_SHORE_LANDINGS.find(({ socket }) => socket === "east")!;
  const { crewOrigin } = landingLayout(landing, homeFormationBounds(1));
  act(world, ada, "AUTOPILOT_SET", { target_x: crewOrigin.x, target_y: crewOrigin.y });
  pass(world, 6000);
  // Looks the first node up anew each time, so that a shore that had shifted under the moored
  // islands would show.
  const find = () => {
    const { id, x, y } = seen(world, ada).targets.find((target) => target.id.startsWith("shore:"))!;
    return { id, place: { x, y } };
  };
  const { id, place } = find();
  ada.record.position = { x: place.x, y: place.y - 32 };
  // A copy, so that later changes to her position cannot alter what it is compared with.
  const ashore = { ...ada.record.position };
  const landDweller = join(world, "Lou");
  // Lou is turned into somebody without an island, so the crew gains a member but no home; Ben
  // then brings one.
  Object.assign(landDweller.record, { island: undefined, room: undefined });
  joinCrew(world, landDweller, ada);
  const ben = joinAda("Ben");
  pass(world, 1100);
  expect(find()).toEqual({ id, place });
  expect(ada.record.position).toEqual(ashore);

  // Ben goes ashore as well, before the leader leaves the world.
  ben.record.position = { ...ashore };
  world.leave(ada.account.id);
  // Long enough for the lead to pass to Ben, who may then steer. The shore must not move under him
  // because of that.
  pass(world, 32_000);
  expect(seen(world, ben).navigation.permitted, "he steers now").toBe(true);
  expect(ben.record.position).toEqual(ashore);

  const back = world.enter(ada.account);
  // Now Ada is back and Ben goes: he gets a room of his own, while she stays where she stood.
  act(world, ben, "FLOTILLA_LEAVE", {});
  pass(world, 1100);
  expect([back.record.position, ben.room === back.room], "he leaves alone").toEqual([ashore, false]);
  expect(act(world, back, "SHORE_DOCK_RETRACT", {}).status).toBe("ok");
});

test("whoever lives on an island is asked on no voyage of their Group, which goes without them", () => {
  // Without ISLAND_START nobody gets an island by joining, so Isla alone is settled on one by
  // hand. Mara and Tom remain people of the open land.
  world = emptyWorld();
  const [mara, tom, isla] = ["mara", "tom", "isla"].map((name) => join(world, name));
  settle(world, isla);
  for (const mate of [mara, tom]) joinCrew(world, mate, isla);
  pass(world, 100);
  goAboard(world, mara);
  pass(world, 1000);
  // The proposal as this player is shown it, which differs between Isla and the others.
  const call = (player: LivePlayer) => seen(world, player).flotillas[0].proposal;
  expect([call(isla), isla.notice], "she is not asked").toEqual([undefined, null]);
  const sayReady = (player: LivePlayer) => {
    // Takes the id from Tom, because Isla is shown no proposal from which she could read it.
    return act(world, player, "DESTINATION_READY", { proposal_id: call(tom)?.id ?? "" });
  };
  expect(sayReady(isla).message).toBe("No way leads from the home islands to the open land.");
  sayReady(tom);
  // Both skiffs are put in place by hand, which spares the test the crossing.
  for (const { record } of [mara, tom]) record.skiff = { x: 850, y: -1350 };
  act(world, mara, "DESTINATION_PROPOSE", { destination: "LANTERN_SHOAL" });
  sayReady(tom);
  const [crew] = seen(world, mara).flotillas;
  // Three are counted as ready though only Mara and Tom were asked: Isla must not hold up the
  // departure.
  expect([crew.captainId, crew.proposal?.ready.length], "the page lets her set off").toEqual([
    mara.account.id,
    3,
  ]);
  world.leave(isla.account.id);
  // She has left the world, yet no member may appear as disconnected, or the others would seem to
  // be waiting for her.
  const away = seen(world, mara).flotillas[0].members.filter(({ connected }) => !connected);
  expect(away, "also while she is away").toEqual([]);
  expect(act(world, mara, "ROOM_TRANSFER", {}).status).toBe("ok");
  expect([tom.room === mara.room, isla.room === mara.room]).toEqual([true, false]);

  // A world in which she was taken aboard.
  Object.assign(isla.record, { skiff: { x: 0, y: 0 }, room: isla.record.crewId });
  const next = restarted(world);
  const back = next.enter(isla.account);
  pass(next, 1000);
  // Read after the first second, in which she may still be brought home. From then on the number
  // must stay the same, or she would be moved again and again.
  const { surfaceEpoch } = back.record;
  pass(next, 5000);
  expect(back.record.surfaceEpoch, "she stays on her island").toBe(surfaceEpoch);
});
