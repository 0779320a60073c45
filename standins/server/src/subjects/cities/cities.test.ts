/*
 * Plays the city commands against an empty world with two players, and checks the replies, the
 * records and the city as a player sees it. Most tests begin with founded(), where mara has a city
 * and tom belongs to none. Where a state would take long to reach by commands, a test writes it
 * straight into the record. The last test calls acceptedGifts on its own, without a world.
 */
import { bagOf, cabinetOf } from "@brindova/rules/inventory/fixtures";
import { afterEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, restarted, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";
import { acceptedGifts } from "./landmarks";

// One test fakes the date, which would otherwise carry over into those after it.
afterEach(() => void vi.useRealTimers());

/**
 * Checks on the way that founding is refused without a Workshop and succeeds with one, so each
 * test that uses it repeats both.
 */
function founded() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, tom] = ["mara", "tom"].map((name) => join(world, name));
  // The spaces around the name are there to be trimmed; the first test expects plain Driftmouth.
  const found = () => act(world, mara, "CITY_FOUND", { name: " Driftmouth " });
  expect(found().message).toBe("Build a House and a Carpenter's Workshop of your own first.");
  // The city takes its place from mara's home, so she can found it from 3000 units away.
  mara.record.position = { x: mara.record.position.x + 3000, y: mara.record.position.y };
  world.add({ ...world.homeOf(mara.account.id)!, id: crypto.randomUUID(), templateId: "WORKSHOP" });
  expect(found().status).toBe("ok");
  const cityOf = (player: LivePlayer) => seen(world, player).cities![0];
  return { world, mara, tom, cityOf, city_id: cityOf(mara).id };
}

test("a city is founded and filled, and pays whoever delivers what another citizen asked for", () => {
  const { world, mara, tom, cityOf, city_id } = founded();
  expect(cityOf(tom)).toMatchObject({ name: "Driftmouth", isCitizen: false, era: 1, tradeDiversity: 1 });
  expect(act(world, tom, "CITY_TREASURY_DONATE", { city_id, coins: 5 }).code).toBe("FORBIDDEN");
  act(world, tom, "CITY_JOIN", { city_id });
  // Somebody who is a citizen already can't join again, not even the same city.
  expect(act(world, tom, "CITY_JOIN", { city_id }).status).toBe("error");
  const before = mara.record.charStats.coins;
  act(world, mara, "CITY_TREASURY_DONATE", { city_id, coins: 1000 });
  expect(mara.record.charStats.coins).toBe(before - 1000);

  const post = (qty: number, unit_reward: number) =>
    act(world, mara, "CITY_CONTRACT_POST", { city_id, item_id: "VUROZORE", qty, unit_reward });
  // The price band is checked before the treasury, so 10,000 each fails as unfair. Then 500 × 4 =
  // 2000 Crowns is more than the 1000 in the treasury.
  expect(post(4, 10_000).message).toMatch(/^A fair price/);
  expect(post(500, 4).message).toMatch(/^The treasury needs/);
  expect(post(4, 3).status).toBe("ok");
  // Posting takes the whole price at once: 1000 - 4 × 3 = 988.
  expect(cityOf(mara).treasuryCoins).toBe(988);
  const [{ id: contract_id }] = cityOf(mara).supplyContracts;
  const deliver = (player: LivePlayer) =>
    act(world, player, "CITY_CONTRACT_DELIVER", { city_id, contract_id, qty: 500 });
  // Mara posted the contract, so she can't deliver it herself.
  expect(deliver(mara).code).toBe("FORBIDDEN");
  const purse = tom.record.charStats.coins;
  const { bag, houseStorage, stewardship } = tom.record;
  // Tom holds three, of which two are bound, so one is his own to give. He offers 500, and 1 is
  // taken.
  Object.assign(tom.record, { bag: bagOf({ 0: ["VUROZORE", 3] }), houseStorage: cabinetOf({}) });
  tom.record.stewardship = { ...stewardship, boundCounts: { VUROZORE: 2 } };
  expect(deliver(tom).message, "two of his three are bought").toMatch("Delivered 1×");
  Object.assign(tom.record, { bag, houseStorage, stewardship });
  // With his earlier goods back, the same offer of 500 is cut to the 3 that are still needed.
  expect(deliver(tom).status).toBe("ok");
  // The purse was noted before the first delivery, so both count: (1 + 3) × 3 = 12 Crowns.
  expect(tom.record.charStats.coins).toBe(purse + 12);
  // The contract is completed by now, and nothing more can be delivered to it.
  expect(deliver(tom).status).toBe("error");
  expect(cityOf(tom).supplyContracts).toMatchObject([{ qtyDelivered: 4, status: "completed" }]);
  expect(cityOf(tom).chronicle.at(-1)?.summary).toBe("tom: Delivered 3× Vurozore.");
  expect(restarted(world).record.cities).toHaveLength(1);

  const workshop = world.builtBy(mara.account.id).find(({ templateId }) => templateId === "WORKSHOP")!;
  // The count follows the building: it falls to 0 when the only Workshop goes and returns to 1
  // when that is finished again.
  world.remove([workshop]);
  expect(cityOf(tom).tradeDiversity).toBe(0);
  world.add(workshop);
  world.finish(workshop);
  expect(cityOf(tom).tradeDiversity).toBe(1);
  // Tom is still a citizen, so the city outlives her, but her account id must be nowhere in it:
  // not as founder, poster, giver or in the chronicle.
  world.forget(mara.account.id);
  expect(cityOf(tom).tradeDiversity, "her Workshop goes with her").toBe(0);
  expect(JSON.stringify(world.record.cities)).not.toContain(mara.account.id);
});

test("what a city asked for and nobody delivers ends after a month, and its price comes back", () => {
  // Only Date is faked; timers keep running as usual.
  vi.useFakeTimers({ toFake: ["Date"] });
  const { world, mara, cityOf, city_id } = founded();
  act(world, mara, "CITY_TREASURY_DONATE", { city_id, coins: 100 });
  act(world, mara, "CITY_CONTRACT_POST", { city_id, item_id: "VUROZORE", qty: 4, unit_reward: 3 });
  // Moves the clock and then lets the world advance by one second, in which old contracts are
  // ended. The days add up over the calls.
  const later = (days: number) => {
    vi.setSystemTime(Date.now() + days * 24 * 60 * 60_000);
    world.advance(1000);
    return [cityOf(mara).treasuryCoins, cityOf(mara).supplyContracts.length];
  };
  const [city] = world.record.cities;
  // One of the four counts as delivered, so that the refund must cover only the rest.
  world.record.cities = [{ ...city, contracts: [{ ...city.contracts[0], qtyDelivered: 1 }] }];
  // After 29 days the treasury still has 100 - 12 = 88 Crowns. After 31 the three missing units
  // come back at 3 each, which makes 97, and the contract is off the list.
  expect([later(29), later(2)]).toEqual([
    [88, 1],
    [97, 0],
  ]);
});

test("a landmark stands once several citizens gave and the treasury can pay for it", () => {
  const { world, mara, tom, cityOf, city_id } = founded();
  act(world, tom, "CITY_JOIN", { city_id });
  const give = (player: LivePlayer) =>
    act(world, player, "CITY_PROJECT_CONTRIBUTE", {
      city_id,
      project_id: "TOWN_HALL",
      wood: 100,
      stone: 100,
      glass: 100,
    });
  expect(give(mara).status).toBe("ok");
  // Mara has given her part, and what remains is kept for others, since a landmark needs several
  // givers.
  expect(give(mara).message).toBe("The rest is for other citizens to give.");
  expect(give(tom).status).toBe("ok");
  expect(cityOf(mara).completedProjects).toEqual([]);
  // The materials are complete now, so the treasury is all that holds the landmark back.
  expect(give(tom).message).toBe("The treasury needs 150 Crowns for that.");
  // No further gift is needed: the donation itself completes the Town Hall, as each change to a
  // city checks its projects. The cost of 150 leaves 10 of the 160.
  act(world, mara, "CITY_TREASURY_DONATE", { city_id, coins: 160 });
  expect(cityOf(mara)).toMatchObject({ completedProjects: ["TOWN_HALL"], treasuryCoins: 10 });
});

test("whoever lacks some of what a landmark needs gives the rest, and reads what it needs then", () => {
  const { world, tom, cityOf, city_id } = founded();
  act(world, tom, "CITY_JOIN", { city_id });
  const give = () => {
    const gifts = { wood: 40, stone: 40, glass: 0 };
    return act(world, tom, "CITY_PROJECT_CONTRIBUTE", { city_id, project_id: "TOWN_HALL", ...gifts }).message;
  };
  // He offers 40 wood and 40 stone but holds 39 of the one and none of the other, so 39 and 0 are
  // paid.
  Object.assign(tom.record, { bag: bagOf({ 0: ["VUROZORE", 39] }), houseStorage: cabinetOf({}) });
  give();
  expect(cityOf(tom).projects).toMatchObject([{ paidWood: 39, paidStone: 0 }]);
  expect(give()).toBe("Need 1× Vurozore in your Backpack or House Cabinet.");
  tom.record.bag = bagOf({ 0: ["VUROZORE", 1], 1: ["SHORESTONE", 40] });
  give();
  expect(give()).toBe("Gather 4 Glass to continue.");
});

test("an Academy keeps a scroll for all citizens", () => {
  const { world, mara, tom, cityOf, city_id } = founded();
  act(world, tom, "CITY_JOIN", { city_id });
  const academy = { paidWood: 0, paidStone: 0, paidGlass: 0, contributors: [], complete: true };
  const [city] = world.record.cities;
  // The Academy is put on the record as complete, without materials or givers.
  world.record.cities = [{ ...city, projects: [{ projectId: "ACADEMY", ...academy }] }];
  const at = { city_id, scroll_id: "SCROLL_SKILL_CLEAN_FELLING" } as const;
  mara.record.bag.slots[0] = { itemId: at.scroll_id, qty: 1 };
  // Tom is refused while the shelf is empty; the same request succeeds once mara has left her
  // scroll.
  expect(act(world, tom, "CITY_ACADEMY_STUDY", at).status).toBe("error");
  expect(act(world, mara, "CITY_ACADEMY_ARCHIVE_SCROLL", at).status).toBe("ok");
  const { stamina } = tom.record.charStats;
  expect(act(world, tom, "CITY_ACADEMY_STUDY", at).status).toBe("ok");
  expect(tom.record.charStats.stamina).toBe(stamina - 4);
  expect(tom.record.knowledge.learnedScrollIds).toContain(at.scroll_id);
  // Studying does not use the scroll up.
  expect(cityOf(tom).archivedScrolls).toEqual([at.scroll_id]);
});

test("one giver leaves a share for each who is still missing", () => {
  const plan = { requiredMaterials: { Vurozore: 10, Shorestone: 5, Vudadorov: 0 }, minContributors: 3 };
  const paid = { paidWood: 0, paidStone: 0, paidGlass: 0, contributors: ["mara"] };
  // Mara has given already and this is the second giver of three. Offers of 500 are cut to all 10
  // Vurozore but only 3 of the 5 Shorestone, which leaves 2 for the third.
  expect(acceptedGifts(plan, paid, [500, 500, 500])).toEqual([10, 3, 0]);
});
