/*
 * Plays whole commands against small worlds and checks who ends up with what was put into a shared
 * building. The tests follow gifts to sites, levels, machines and Greenhouse grades until the
 * building is taken down or its owner's account is deleted, then compare bags, bound counts, beds
 * and letters. Others check when a building is protected from its owner, and how a restart
 * converts records in an older form. Dismantling takes time, so a building is gone only after
 * `stand` has let enough of it pass.
 */
import { randomUUID } from "node:crypto";
import { GREENHOUSE_COMPONENTS } from "@brindova/content/cultivation";
import type { ItemId } from "@brindova/content/items/ids";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { bagOf } from "@brindova/rules/inventory/fixtures";
import { siteCenter } from "@brindova/rules/play/sites";
import { newStewardship } from "@brindova/rules/play/trade/maker";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, erase, join, pass, restarted, stand } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { becomeFriends } from "../friends/friendships";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { isInTrust } from "./trust";

// Only `Date` is faked, so real timers go on running. Work on a building takes its start and end
// from `Date.now()`.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

/**
 * The Workshop starts without machines and both players stand at its centre, within reach.
 * `workshop` is the record as it was at this moment, so tests look up later states by its id.
 */
function sharedWorkshop() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, kai] = ["mara", "kai"].map((name) => join(world, name));
  const workshop = world.rebuild(raise(world, mara, "WORKSHOP")!, { machines: [] });
  for (const { record } of [mara, kai]) record.position = siteCenter(workshop);
  return { world, mara, kai, workshop };
}

/**
 * The command only begins the work. Passing the id to `stand` makes the steps name the building,
 * without which the work would stop before its end. The returned message is the command's own
 * reply, as the closing words are told to the player separately.
 */
function takeDown(world: World, player: LivePlayer, { id }: PlacedStructure) {
  const { message } = act(world, player, "BUILD_DISMANTLE", { structure_id: id });
  stand(world, player, 7000, id);
  return message;
}

test("a tap gives what one carries to friends, to one's Group and to nobody else", () => {
  const world = emptyWorld();
  const [owner, friend, mate, stranger] = ["owner", "friend", "mate", "stranger"].map((name) =>
    join(world, name),
  );
  becomeFriends(world, owner, friend);
  joinCrew(world, mate, owner);
  const house = raise(world, owner, "CABIN")!;
  // Restored before each player's turn, so that everybody meets a site with nothing paid and no
  // earlier payment can change the answer.
  const unpaid = { complete: false, workMs: 0, paid: { Vurozore: 0, Vudadorov: 0 }, paidStone: 0 };
  const answers = [owner, friend, mate, stranger].map((player) => {
    world.rebuild(world.structure(house.id)!, unpaid);
    player.record.position = siteCenter(house);
    player.record.bag = bagOf({ 0: ["VUROZORE", 5] });
    const { message } = act(world, player, "INTERACT_START", { target_id: `construct:${house.id}` });
    // False means that all 5 wood left the bag. Whoever still has some answers with the message
    // instead, so the stranger's entry shows both that nothing was taken and why.
    return countBagItem(player.record.bag, "VUROZORE") > 0 && message;
  });
  expect(answers).toEqual([false, false, false, "House · it belongs to owner."]);
});

test.each([
  ["takes it down", takeDown],
  ["deletes their account", erase],
])("what a friend built into a House goes back to them when its owner %s", (_, end) => {
  const world = emptyWorld();
  const [owner, friend] = ["owner", "friend"].map((name) => join(world, name));
  becomeFriends(world, owner, friend);
  const house = world.rebuild(raise(world, owner, "CABIN")!, {
    complete: false,
    workMs: 0,
    paid: { Vurozore: 10, Vudadorov: 0 },
    paidStone: 0,
  });
  const woodOf = ({ record }: LivePlayer) => countBagItem(record.bag, "VUROZORE");
  for (const { record } of [owner, friend]) {
    Object.assign(record, { position: siteCenter(house), bag: bagOf({}) });
  }
  friend.record.bag = bagOf({ 0: ["VUROZORE", 5] });
  // Of the friend's 5 wood, 2 are bound. The tap must move that mark into the site's pool along
  // with the wood, and the refund must bring back both.
  friend.record.stewardship = { ...newStewardship(), boundCounts: { VUROZORE: 2 } };
  act(world, friend, "INTERACT_START", { target_id: `construct:${house.id}` });
  expect([woodOf(friend), friend.record.stewardship.boundCounts]).toEqual([0, {}]);
  end(world, owner, house);
  expect(world.structure(house.id)).toBeUndefined();
  expect([woodOf(friend), friend.record.stewardship.boundCounts]).toEqual([5, { VUROZORE: 2 }]);
  // The site holds 10 + 5 = 15 wood, of which the pool ascribes 5 to the friend, so the owner gets
  // 15 - 5 = 10. With the account deleted, nothing is paid out to the owner.
  expect(woodOf(owner)).toBe(end === takeDown ? 10 : 0);
});

test("a first House pays its owner, also if a friend finishes it, and the friend is paid for their own later", () => {
  const world = emptyWorld();
  const [owner, friend] = ["owner", "friend"].map((name) => join(world, name));
  becomeFriends(world, owner, friend);
  const { coins } = owner.record.charStats;
  // Only the work is reset, not the payment, so the friend's tap starts building at once. The
  // answer is the gain of both players since the start of the test, not since the last House, and
  // it measures both from the owner's starting coins.
  const houseOf = (player: LivePlayer) => {
    const house = world.rebuild(raise(world, player, "CABIN")!, { complete: false, workMs: 0 });
    friend.record.position = siteCenter(house);
    act(world, friend, "INTERACT_START", { target_id: `construct:${house.id}` });
    stand(world, friend, 20_000);
    return [owner, friend].map(({ record }) => record.charStats.coins - coins);
  };
  expect(houseOf(owner)).toEqual([50, 50]);
  expect(countBagItem(owner.record.bag, "SCROLL_SKILL_SEA_LEGS")).toBe(1);
  // Having helped with the owner's House does not use up the friend's reward for their own: the
  // friend goes from 50 to 100 while the owner stays at 50.
  expect(houseOf(friend)).toEqual([50, 100]);
  // As these are running totals, this House brings the owner another 50 and the friend nothing.
  expect(houseOf(owner), "a second one").toEqual([100, 100]);

  world.remove(world.ownedBy(owner.account.id));
  owner.record.assembly = { id: "gone", family: "Grove" } as LivePlayer["record"]["assembly"];
  // With the owner away, the news of the finished House has to arrive as a letter, which is read
  // below.
  world.leave(owner.account.id);
  expect(houseOf(owner), "the first once more").toEqual([100, 100]);
  const [{ recipientId, body }] = world.record.mail;
  expect(recipientId).toBe(owner.account.id);
  expect(body).toBe("House complete! Your Grove heart waits to be mounted.");
});

test("all who work at a building to the end are told and paid alike", () => {
  const world = emptyWorld();
  const people = ["owner", "friend", "mate"].map((name) => join(world, name));
  for (const mate of people.slice(1)) joinCrew(world, mate, people[0]);
  const { id } = world.rebuild(raise(world, people[0], "CABIN")!, { complete: false, workMs: 0 });
  const before = people.map(({ record }) => record.charStats.coins);
  for (const player of people) {
    player.record.position = siteCenter(world.structure(id)!);
    act(world, player, "INTERACT_START", { target_id: `construct:${id}` });
  }
  pass(world, 6000);
  // Each gets the full 50, compared with their own coins before, so the reward is not divided
  // among the three.
  expect(people.map(({ record }, index) => record.charStats.coins - before[index])).toEqual([50, 50, 50]);
  for (const { notice } of people) expect(notice?.text).toMatch(/^House complete \(\+50 Crowns\)!/);
});

test("what others paid for in a Workshop goes back to them when its owner takes it down", () => {
  const { world, mara, kai, workshop } = sharedWorkshop();
  const bag = bagOf({ 0: ["VUROZORE", 6], 1: ["SHORESTONE", 4] });
  // Without house storage the bag is the only place to pay from, and a refund that went elsewhere
  // would show up in the comparison.
  Object.assign(kai.record, { bag, houseStorage: { slots: [] } });
  act(world, kai, "MACHINE_BUILD", { structure_id: workshop.id, machine_id: "MACHINE_WORKBENCH" });
  expect(world.structure(workshop.id)?.machines).toEqual(["MACHINE_WORKBENCH"]);
  takeDown(world, mara, workshop);
  // Comparing whole bags also checks the slots: the wood must be back in slot 0 and the stone in
  // slot 1.
  expect([world.structure(workshop.id), kai.record.bag]).toEqual([undefined, bag]);
});

test("whoever is away while their gifts come back finds one letter about it", () => {
  const { world, mara, kai, workshop } = sharedWorkshop();
  kai.record.bag = bagOf({ 0: ["VUROZORE", 9] });
  const contributions = [{ item_id: "VUROZORE" as ItemId, qty: 3 }];
  const to = { structure_id: workshop.id, contributions };
  // Two gifts of 3 wood go into two different pools, the level's and the machine's. `giveBack`
  // refunds them one by one but gathers the news by account, which is why one letter is expected.
  act(world, kai, "BUILDING_UPGRADE_CONTRIBUTE", to);
  act(world, kai, "MACHINE_CONTRIBUTE", { ...to, machine_id: "MACHINE_WORKBENCH" });
  world.leave(kai.account.id);
  takeDown(world, mara, workshop);
  const letters = world.record.mail.map(({ recipientId, body }) => [recipientId, body]);
  expect(letters).toEqual([[kai.account.id, "Workshop · Dismantled site and refunded invested materials."]]);
});

const fitted = (...accountIds: string[]) => ({
  credits: accountIds.map((accountId) => ({ accountId, kind: "installer" }) as const),
});
/**
 * The single unit under `makers` is matched by the 1 wood in the unfinished pool. The last row
 * below leaves the pool out, so the unit counts as built in and the Workshop is protected.
 */
const GIVEN = {
  makers: { kai: { units: 1 } },
  levelPool: { paid: { VUROZORE: 1 }, from: { kai: { given: { VUROZORE: 1 } } } },
};
const HALL = { templateId: "COMMUNITY_HALL", communityHall: { tier: 1, projectId: "" } } as const;

test.each<[string, Partial<PlacedStructure>, boolean]>([
  ["a Hall that a neighbour helped to fit", { ...HALL, ...fitted("mara", "kai") }, true],
  ["a Hall that its planner fitted alone", { ...HALL, ...fitted("mara") }, false],
  ["a Lookout Walk that a neighbour fitted", { lookout: { hallId: "hall" }, ...fitted("kai") }, true],
  ["a Lookout of one's own House", { lookout: {}, ...fitted("kai") }, false],
  ["a pavilion at its last level", { templateId: "WORKSHOP", tier: 5 }, true],
  ["a pavilion to which others only gave", { templateId: "WORKSHOP", ...GIVEN }, false],
  [
    "one where others paid for a machine in an older world",
    { templateId: "WORKSHOP", makers: GIVEN.makers },
    true,
  ],
])("whether nobody may take it down: %s", (_, building, isProtected) => {
  expect(isInTrust({ ownerId: "mara", ...building } as PlacedStructure)).toBe(isProtected);
});

/** With the same people. */
function reopened(world: World, ...people: LivePlayer[]): [World, ...LivePlayer[]] {
  // Players belong to the world they entered, so after a restart each has to enter again. The
  // result keeps the order in which they were passed.
  const next = restarted(world);
  return [next, ...people.map(({ account }) => next.enter(account))];
}

test.each([
  ["nothing", undefined],
  ["only the latest", { given: { VUROZORE: 1 } }],
])("everybody gets their own back of an older world's pool that has %s of what each gave", (_, known) => {
  const { world, mara, kai, workshop } = sharedWorkshop();
  const [owner, guest] = [mara, kai].map(({ account }) => account.id);
  // The shares cannot be read from this pool: `by` only names the givers, and `from` is absent or
  // knows 1 of the guest's wood. The units under `makers` settle it, as 7 + 2 = 9 is just what was
  // paid. The guest's known 1 is replaced by 2, not added to it.
  const pool = { paid: { VUROZORE: 9 }, by: [owner, guest], from: known && { [guest]: known } };
  const makers = { [owner]: { units: 7 }, [guest]: { units: 2 } };
  world.rebuild(workshop, { levelPool: pool as object as PlacedStructure["levelPool"], makers });
  expect(restarted(world).structure(workshop.id)?.levelPool).toEqual({
    paid: { VUROZORE: 9 },
    from: { [owner]: { given: { VUROZORE: 7 } }, [guest]: { given: { VUROZORE: 2 } } },
  });
});

test("a pavilion of an older world is not held for gifts to what nobody has finished", () => {
  const { world, kai, workshop } = sharedWorkshop();
  const [guest, other] = [kai, join(world, "lio")].map(({ account }) => account.id);
  // The unfinished pools hold 2 units for the level and 1 for the loom, and the makers' units also
  // come to 2 + 1 = 3. Nothing is left over that could be in a finished level.
  world.rebuild(workshop, {
    levelPool: { paid: { VUROZORE: 1, SHORESTONE: 1 }, by: [guest, other] },
    machinePools: { MACHINE_LOOM: { paid: { VUROZORE: 1 }, by: [guest] } },
    makers: { [guest]: { units: 2 }, [other]: { units: 1 } },
  } as object);
  expect(isInTrust(restarted(world).structure(workshop.id)!)).toBe(false);
});

test.each([
  ["others helped to raise stays protected", "kai", true],
  ["its owner raised alone is not held for a guest's log", "mara", false],
] as const)("a pavilion of an older world that %s", (_, maker, isProtected) => {
  const { world, workshop, ...people } = sharedWorkshop();
  const { mara, kai } = people;
  world.rebuild(workshop, { tier: 2, makers: { [people[maker].account.id]: { units: 242 } } });
  const [next, guest] = reopened(world, kai);
  const contributions = [{ item_id: "VUROZORE" as ItemId, qty: 1 }];
  // The gift arrives after the first restart and is carried through a second one, so the
  // conversion also meets a record that it has already converted.
  act(next, guest, "BUILDING_UPGRADE_CONTRIBUTE", { structure_id: workshop.id, contributions });
  const [last, owner] = reopened(next, mara);
  // Makes sure that the guest's log is really in the pool. Otherwise the second row would pass
  // without testing anything.
  expect(last.structure(workshop.id)?.levelPool?.paid).toEqual({ VUROZORE: 1 });
  takeDown(last, owner, workshop);
  // A protected building makes the command refuse, so it is still standing after the same wait.
  expect(last.structure(workshop.id) !== undefined).toBe(isProtected);
});

test("what was bought for a Greenhouse stays bound when it goes on to whoever helped", () => {
  const { world, mara, kai } = sharedWorkshop();
  const parts = [{ id: "frame", item: "FRAME", variant: "bowed" }] as const;
  const makers = { [kai.account.id]: { units: 1 } };
  const greenhouse = world.rebuild(raise(world, mara, "GREENHOUSE")!, { parts, makers });
  mara.record.boundFitted = { FRAME: 1 };
  // The guest is among the makers, so the Greenhouse is not removed with the account but passes to
  // them. The mark on the owner's one bound Frame has to go along, to be found again when the new
  // owner takes it down.
  erase(world, mara);
  kai.record.position = siteCenter(greenhouse);
  takeDown(world, kai, greenhouse);
  expect([world.structure(greenhouse.id), kai.record.stewardship.boundCounts]).toEqual([
    undefined,
    { FRAME: 1 },
  ]);
});

test.each([
  ["its owner gave for a grade that it never reached", "mara", 1],
  ["a guest gave, although the grade was reached", "kai", 2],
] as const)("with a Greenhouse comes back what %s", (_, name, bedCount) => {
  const { world, ...people } = sharedWorkshop();
  // In the first row the giver is the owner, so `mara` and `giver` are the same player.
  const { mara, [name]: giver } = people;
  const greenhouse = raise(world, mara, "GREENHOUSE")!;
  const { record } = giver;
  for (const player of [mara, giver]) player.record.position = siteCenter(greenhouse);
  // One bed and a pane leave the grade unfinished, while two beds and a pane complete it. The rows
  // thus cover a refund from the open pool and one from `builtIn`, where an owner's share would no
  // longer be found.
  const beds = [1, 2]
    .slice(0, bedCount)
    .map(() => ({ id: randomUUID(), technique: "reed", inputs: {} }) as const);
  const boundCounts = { LENSPANE: 1 };
  Object.assign(record, {
    garden: { ...record.garden, beds },
    bag: bagOf({ 0: ["LENSPANE", 1] }),
    houseStorage: { slots: [] },
    stewardship: { ...newStewardship(), boundCounts },
  });
  const panes = () => countBagItem(record.bag, "LENSPANE");
  for (const gift of [...beds.map(({ id }) => ({ choice: "bed", item_id: id })), { choice: "lenspane" }]) {
    act(world, giver, "CULTIVATION", { structure_id: greenhouse.id, action: "upgrade", ...gift });
  }
  expect([record.garden.beds, panes()]).toEqual([[], 0]);
  takeDown(world, mara, greenhouse);
  // The owner also gets the panes the Greenhouse was first fitted with, on top of the one given
  // for the grade. The guest gets only their own, 0 + 1 = 1.
  const ofHouse = giver === mara ? GREENHOUSE_COMPONENTS.LENSPANE : 0;
  expect([record.garden.beds, panes()]).toEqual([beds, ofHouse + 1]);
  // Exactly one pane is bound again, even for the owner, who receives the Greenhouse's own panes
  // as well.
  expect(record.stewardship.boundCounts, "they had bought one").toEqual(boundCounts);
});

test("a bed and a pane in a Greenhouse of an older world belong to those who gave them", () => {
  const { world, mara, kai } = sharedWorkshop();
  const keptBeds = [{ id: randomUUID(), technique: "reed", inputs: {} }] as const;
  const [owner, guest] = [mara, kai].map(({ account }) => account.id);
  // The owner is named as giver of the one bed, which leaves the one pane to the other giver.
  const upgrade = { beds: 1, lenspanes: 1, givers: [owner, guest], bedGivers: [owner], keptBeds };
  const { id } = world.rebuild(raise(world, mara, "GREENHOUSE")!, { garden: { grade: 2, upgrade } });
  expect(restarted(world).structure(id)?.levelPool?.from).toEqual({
    [owner]: { given: {}, beds: keptBeds },
    [guest]: { given: { LENSPANE: 1 }, beds: [] },
  });
});

test("gifts to what is never finished come back as they were, and earn nothing a second time", () => {
  const { world, mara, kai, workshop } = sharedWorkshop();
  const wood = () => countBagItem(kai.record.bag, "VUROZORE");
  const contributions = [{ item_id: "VUROZORE" as ItemId, qty: 9 }];
  const give = ({ id }: PlacedStructure) =>
    act(world, kai, "BUILDING_UPGRADE_CONTRIBUTE", { structure_id: id, contributions });
  kai.record.bag = bagOf({ 0: ["VUROZORE", 9] });
  kai.record.stewardship = { ...newStewardship(), boundCounts: { VUROZORE: 9 } };
  give(workshop);
  const { makerCredit } = kai.record.stewardship;
  // The 9 wood earn 9 credit as soon as they are given, although the level is not finished.
  expect([wood(), makerCredit]).toEqual([0, 9]);
  takeDown(world, mara, workshop);
  expect([world.structure(workshop.id), wood()]).toEqual([undefined, 9]);
  expect(kai.record.stewardship.boundCounts).toEqual({ VUROZORE: 9 });
  // Puts back the Workshop as it was before the first gift, with an empty pool. The same 9 wood
  // can then be given again, and since `giveBack` noted them as returned, the credit stays at 9
  // instead of reaching 18.
  world.add(workshop);
  give(workshop);
  expect([wood(), kai.record.stewardship.makerCredit]).toEqual([0, makerCredit]);
});
