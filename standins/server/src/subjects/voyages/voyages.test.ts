/*
 * Plays out boat trips by sending commands with act and requests with ask to a fresh world, then
 * checks the player records and what seen shows. together binds players into a Group, setSail puts
 * one of them to sea, and mates can come aboard by answering the proposal that this opens. Its id
 * is read through proposalFor at the moment of answering, since a later proposal may have taken
 * its place. pass lets time go by, so that a boat with a target moves between two checks.
 */
import { ANCHORAGES, ISLE_BEHIND, ISLE_RADIUS } from "@brindova/content/expeditions/passage";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { sampleWater } from "@brindova/content/water-immersion";
import type { Point } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { expect, onTestFinished, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, seen } from "../../testing/worlds";
import { type LivePlayer, relocate } from "../../world/players";
import type { World } from "../../world/World";
import { raise } from "../headStart";
import { turnsBefore } from "./rocks";

const COMPASS = { salvage: [0, 1, 2], relay: true, compass: true, complete: true };

/**
 * Takes the first invite that the guest sees, so no older one should be waiting when this is
 * called. The captain's command has to come first, because the guest answers with the id that it
 * makes.
 */
function together(world: World, captain: LivePlayer, guest: LivePlayer): void {
  act(world, captain, "DOCK_INVITE", { account_id: guest.account.id });
  act(world, guest, "DOCK_ACCEPT", { invite_id: seen(world, guest).invites[0].id });
}

/**
 * The player is moved onto the point of the skiff before boarding, so that distance is no reason
 * for a refusal. The status is checked here, so that a failed start shows at once and not as an
 * odd result later in a test.
 */
function setSail(world: World, player: LivePlayer): void {
  player.record.tutorial = COMPASS;
  raise(world, player, "CABIN");
  const launch = seen(world, player).targets.find(({ id }) => id === "coastal-skiff");
  player.record.position = { x: launch?.x ?? 0, y: launch?.y ?? 0 };
  expect(act(world, player, "INTERACT_START", { target_id: "coastal-skiff" }).status).toBe("ok");
}

/**
 * Eight points at steps of 45 degrees. Around 0, 0 with radius 100 the first is 100, 0, the second
 * about 70.7, 70.7 and the third about 0, 100.
 */
const onRing = ({ x, y }: Point, radius: number): Point[] =>
  [0, 1, 2, 3, 4, 5, 6, 7].map((eighth) => ({
    x: x + radius * Math.cos((eighth * Math.PI) / 4),
    y: y + radius * Math.sin((eighth * Math.PI) / 4),
  }));

/**
 * Looks through the player's own view. It is undefined both without a Group and without an open
 * proposal, so a check for undefined doesn't tell the two apart.
 */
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
  const known = seen(world, nina).onlineExplorers?.map(({ username }) => username);
  expect(known, "nobody looks for him on the beach").toEqual(["edda"]);
  const call = proposalFor(world, nina);
  expect(call).toMatchObject({ intent: "NAVIGATE_CURRENT_WATERS", ready: [omar.account.id] });

  const left = { ...nina.record.position };
  // Nina is put into her cabin by hand, so her place outside must be noted by hand too. The way
  // home at the end has to bring her there and not to 1, 1 inside.
  nina.record.outside = left;
  relocate(nina, { x: 1, y: 1 }, { kind: "cabin", homeId: nina.record.homeId, floor: 0, x: 1, y: 1 });
  act(world, nina, "DESTINATION_READY", { proposal_id: call?.id ?? "" });
  expect(nina.record.skiff).toMatchObject({ x: omar.record.skiff?.x, y: omar.record.skiff?.y });
  expect(proposalFor(world, edda)?.ready).toHaveLength(2);
  // Edda gives no answer to the proposal. Her visit alone brings her aboard, and as she is the
  // third of three it also closes the call.
  ask(world, edda, "POST /v1/world/visit", { account_id: omar.account.id });
  expect(edda.room).toBe(omar.room);
  expect(proposalFor(world, omar), "all are aboard").toBeUndefined();

  act(world, nina, "INTERACT_START", { target_id: "skiff-home" });
  expect(nina.record.position).toEqual(left);
});

test("whoever waded out to their boat comes home beside their House, on dry land", () => {
  const world = emptyWorld();
  const omar = join(world, "omar");
  setSail(world, omar);
  const landing = omar.record.outside!;
  // A wet point is looked for 150 away from where omar left the land. At least one of the eight
  // must be in water for the test to work.
  const wet = onRing(landing, 150).find(({ x, y }) => sampleWater(x, y).isWet)!;
  omar.record.outside = wet;
  act(world, omar, "INTERACT_START", { target_id: "skiff-home" });
  const { door } = structureDoor(world.homeOf(omar.account.id)!);
  expect(planeDistance(omar.record.position, door), "a step before it").toBe(24);
  expect(sampleWater(omar.record.position.x, omar.record.position.y).isWet).toBe(false);
});

test("a boat is in one place for all aboard, and who is left in it has the helm", () => {
  const world = emptyWorld();
  const [omar, nina] = ["omar", "nina"].map((name) => join(world, name));
  together(world, omar, nina);
  setSail(world, omar);
  act(world, nina, "DESTINATION_READY", { proposal_id: proposalFor(world, nina)?.id ?? "" });
  const steer = (player: LivePlayer, target_y: number) =>
    act(world, player, "AUTOPILOT_SET", { target_x: 0, target_y });
  expect(steer(nina, -900).code).toBe("FORBIDDEN");
  steer(omar, -900);
  // With nina away the boat sails on for a second, and her stored skiff has to move along. She is
  // then put back into the map as the same object, without entering anew, so nina is still the
  // live player in the lines below.
  world.leave(nina.account.id);
  pass(world, 1000);
  expect(nina.record.skiff?.y).toBe(omar.record.skiff?.y);
  world.players.set(nina.account.id, nina);

  act(world, omar, "INTERACT_START", { target_id: "skiff-home" });
  expect(seen(world, nina).notice).toContain("You have the helm");
  expect(seen(world, nina).navigation.permitted).toBe(true);
  expect(steer(nina, -1800).status).toBe("ok");
});

test("a Coastal Launch sails as much faster as its card says", () => {
  // Each run has a world of its own, and the two differ in the offhand item alone. The target has
  // to lie further off than either boat gets in 2000 ms, or both would cover the same way and the
  // ratio would be 1.
  const sailed = (launch: boolean) => {
    const world = emptyWorld();
    const omar = join(world, "omar");
    omar.record.bag.equipment.offhand = launch ? { itemId: "COASTAL_LAUNCH", qty: 1 } : null;
    setSail(world, omar);
    const { x, y } = omar.record.skiff!;
    act(world, omar, "AUTOPILOT_SET", { target_x: x, target_y: y - 2000 });
    pass(world, 2000);
    return planeDistance({ x, y }, omar.record.skiff!);
  };
  expect(ITEM_CATALOG.COASTAL_LAUNCH.summary).toContain("15% faster");
  expect(sailed(true) / sailed(false)).toBeCloseTo(1.15, 2);
});

test("whoever fell asleep at sea is where their boat has gone without them", () => {
  const world = emptyWorld();
  const [omar, nina] = ["omar", "nina"].map((name) => join(world, name));
  together(world, omar, nina);
  setSail(world, omar);
  act(world, omar, "AUTOPILOT_SET", { target_x: 0, target_y: -900 });
  pass(world, 1000);
  world.leave(omar.account.id);
  // Nina sets out from the shore by herself, without answering a call. The absent omar's record
  // must still agree with hers on boat and position.
  setSail(world, nina);
  expect(omar.record.skiff).toMatchObject({ y: nina.record.skiff?.y });
  expect(omar.record.position).toEqual(nina.record.position);
});

test("whoever called the Group to sea keeps the helm when its leader comes aboard", () => {
  const world = emptyWorld();
  const [omar, nina] = ["omar", "nina"].map((name) => join(world, name));
  together(world, omar, nina);
  setSail(world, nina);
  act(world, omar, "DESTINATION_READY", { proposal_id: proposalFor(world, omar)?.id ?? "" });
  expect(seen(world, nina).navigation.permitted).toBe(true);
  act(world, nina, "AUTOPILOT_SET", { target_x: 850, target_y: -1350 });
  pass(world, 6000);
  // Helm and lead are apart here: nina steers and names the isle, but it is omar, who sent the
  // invite, that sets the Group off.
  act(world, nina, "DESTINATION_PROPOSE", { destination: "LANTERN_SHOAL" });
  act(world, omar, "DESTINATION_READY", { proposal_id: proposalFor(world, omar)?.id ?? "" });
  expect(act(world, omar, "ROOM_TRANSFER", {}).status, "its leader sets off").toBe("ok");
});

test("whoever leaves the Group at sea sits in a boat of their own", () => {
  const world = emptyWorld();
  const [omar, nina] = ["omar", "nina"].map((name) => join(world, name));
  together(world, omar, nina);
  setSail(world, omar);
  act(world, nina, "DESTINATION_READY", { proposal_id: proposalFor(world, nina)?.id ?? "" });
  expect(nina.room).toBe(omar.room);
  const place = { x: 400, y: -900 };
  // Neither boat has a course after this, so the second that passes below shouldn't carry it on.
  for (const { record } of [omar, nina]) record.skiff = place;
  act(world, nina, "FLOTILLA_LEAVE", {});
  pass(world, 1000);
  expect(nina.room).not.toBe(omar.room);
  expect(nina.record.skiff, "where they parted").toEqual(place);
  expect(seen(world, nina).navigation.permitted).toBe(true);
});

/**
 * The middle of an isle has a y smaller by ISLE_BEHIND than its anchorage. The distance to the
 * rocks is measured from land, the arrival from x and y.
 */
const ISLES = Object.values(ANCHORAGES).map(({ name, x, y }) => ({
  name,
  x,
  y,
  land: { x, y: y - ISLE_BEHIND },
}));

test.each(ISLES)("a boat comes to $name from each side, past all rocks", ({ x, y, land }) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const world = emptyWorld();
  const omar = join(world, "omar");
  setSail(world, omar);
  const course = () => omar.record.skiff?.course;
  // Two rings of eight points around every isle, so 16 starts for each. From each start both the
  // anchorage and the middle of the isle are asked for, and both trips must end at the anchorage.
  const starts = ISLES.flatMap((isle) =>
    [ISLE_RADIUS, 1.2 * ISLE_RADIUS].flatMap((far) => onRing(isle.land, far)),
  );
  for (const start of starts) {
    for (const wish of [{ x, y }, land]) {
      omar.record.skiff = { ...start };
      act(world, omar, "AUTOPILOT_SET", { target_x: wish.x, target_y: wish.y });
      // At most 400 steps of 50 ms, which is 20 seconds at sea. A boat that doesn't get there
      // leaves the loop still sailing and fails the check for its arrival, instead of keeping the
      // test running for ever.
      for (let ticks = 0; course()?.status === "sailing" && ticks < 400; ticks++) {
        pass(world, 50);
        const nearest = Math.min(...ISLES.map((isle) => planeDistance(isle.land, omar.record.skiff!)));
        // The inner ring starts at ISLE_RADIUS itself, where cosine and sine are rounded, so a
        // hundredth is let through. Checking after each step also catches a course that cuts a
        // corner between two turns.
        expect(nearest).toBeGreaterThan(ISLE_RADIUS - 0.01);
      }
      expect(omar.record.skiff).toMatchObject({ x, y, course: { status: "arrived" } });
    }
  }
});

test.each([
  ["over open water", { x: 0, y: 0 }, { x: 0, y: -1800 }],
  ["out of the rocks", { x: 0, y: -2000 }, { x: 0, y: -1800 }],
])("a boat sails straight %s", (_, from, to) => {
  // turnsBefore takes the goal first and the start second. An empty list means that there is no
  // turning point on the way.
  expect(turnsBefore(to, from)).toEqual([]);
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

test("nobody lands before all have said yes, or their leader has taken out who has not", () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const world = emptyWorld();
  const [omar, nina, edda] = ["omar", "nina", "edda"].map((name) => join(world, name));
  for (const guest of [nina, edda]) together(world, omar, guest);
  setSail(world, omar);
  const sayYes = (player: LivePlayer) =>
    act(world, player, "DESTINATION_READY", { proposal_id: proposalFor(world, player)?.id ?? "" });
  for (const guest of [nina, edda]) sayYes(guest);
  act(world, omar, "AUTOPILOT_SET", { target_x: 850, target_y: -1350 });
  pass(world, 6000);
  // The yes that both guests gave to the voyage doesn't count for the landing. Nor does nina's
  // from the first round count in the second, because the clock has moved on by 121 seconds in
  // between.
  for (const answer of ["each says it themselves", "and again once the time has run out"]) {
    act(world, omar, "DESTINATION_PROPOSE", { destination: "LANTERN_SHOAL" });
    expect(proposalFor(world, omar)?.ready, answer).toEqual([omar.account.id]);
    sayYes(nina);
    vi.setSystemTime(Date.now() + 121_000);
  }
  act(world, omar, "DESTINATION_PROPOSE", { destination: "LANTERN_SHOAL" });
  sayYes(nina);
  // Omar and nina are ready and edda isn't, so one missing yes holds all three back. Once edda is
  // out, the two answers already given are enough and nobody is asked again.
  expect(act(world, omar, "ROOM_TRANSFER", {}).code).toBe("INVALID_STATE");
  act(world, omar, "FLOTILLA_LEAVE", { account_id: edda.account.id });
  expect(seen(world, edda)).toMatchObject({ notice: "You were removed from the Group.", invites: [] });
  expect(act(world, omar, "ROOM_TRANSFER", {}).status).toBe("ok");
  expect(nina.room).toBe(omar.room);
});

test("nobody waits before an isle for mates who are all away, also where one fell asleep aboard", () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const world = emptyWorld();
  const [omar, nina] = ["omar", "nina"].map((name) => join(world, name));
  together(world, omar, nina);
  setSail(world, omar);
  act(world, nina, "DESTINATION_READY", { proposal_id: proposalFor(world, nina)?.id ?? "" });
  act(world, omar, "AUTOPILOT_SET", { target_x: 850, target_y: -1350 });
  pass(world, 6000);
  const land = (player: LivePlayer) =>
    act(world, player, "DESTINATION_PROPOSE", { destination: "LANTERN_SHOAL" });
  land(omar);
  expect(seen(world, omar).encounter).toBeUndefined();
  world.leave(nina.account.id);
  land(omar);
  expect(seen(world, omar).encounter?.kind).toBe("LANTERN_SHOAL");

  // enter returns the live player to go on with, so nina from above isn't used any more.
  const back = world.enter(nina.account);
  expect(land(back).message).toContain("choose Visit");
  ask(world, back, "POST /v1/world/visit", { account_id: omar.account.id });
  expect(seen(world, back).encounter?.kind).toBe("LANTERN_SHOAL");
  expect(proposalFor(world, omar), "nobody is left at sea").toBeUndefined();
});

test("whoever is ready to land stays so when the same is asked again, until they go ashore", () => {
  const world = emptyWorld();
  const [omar, nina, edda] = ["omar", "nina", "edda"].map((name) => join(world, name));
  const [captain, guest] = [omar, nina].map(({ account }) => account.id);
  together(world, omar, nina);
  setSail(world, omar);
  const sayYes = (player: LivePlayer) =>
    act(world, player, "DESTINATION_READY", { proposal_id: proposalFor(world, player)?.id ?? "" });
  const askFor = (player: LivePlayer) =>
    act(world, player, "DESTINATION_PROPOSE", { destination: "LANTERN_SHOAL" });
  sayYes(nina);
  act(world, omar, "AUTOPILOT_SET", { target_x: 850, target_y: -1350 });
  pass(world, 6000);
  askFor(nina);
  expect(proposalFor(world, omar)?.ready, "a passenger takes nobody along").toEqual([guest]);

  together(world, omar, edda);
  pass(world, 1000);
  expect(seen(world, edda).notice, "she joined at sea").toContain("Choose I’m Ready");
  // The same isle is asked for again, so nina's yes stays and omar's is added behind it.
  askFor(omar);
  expect(proposalFor(world, omar)?.ready).toEqual([guest, captain]);
  // Going home takes back nina's yes, so she gives it again below before omar sets off.
  act(world, nina, "INTERACT_START", { target_id: "skiff-home" });
  expect(proposalFor(world, omar)?.ready).toEqual([captain]);
  for (const late of [nina, edda]) sayYes(late);
  askFor(edda);
  expect(act(world, omar, "ROOM_TRANSFER", {}).status).toBe("ok");
});
