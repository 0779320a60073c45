/*
 * Checks that learned scrolls, hearths and milestones change what the play functions return. Most
 * tests run the same action for a player with the advantage and one without, then compare the
 * results, so they depend little on base values. `did` unwraps an outcome that should succeed and
 * `whyNot` the reason for one that should not. Where an action has to happen only once, the
 * changes from the first call are fed into the second.
 */
import { CHART_DEMONSTRATIONS_BY_ID } from "@brindova/content/chart-demonstrations";
import { expect, test } from "vitest";
import { bagOf, filled, held } from "../inventory/fixtures";
import { consumeItem } from "./bag";
import { performDemonstration } from "./demonstrations";
import { bareSoil, fertilizePlot, plantCrop, waterCrop } from "./farm";
import { atLevel, did, knowing, player, whyNot } from "./fixtures";
import { finishGather, startGather } from "./gathering";
import { hearthEffects } from "./hearth";
import { sellToTrader } from "./market";
import { finishedBuilding, reachMilestone } from "./milestones";
import { buildSpeed, craftXp, scribingStaminaCosts, tiredFromBuilding, walkingSpeed } from "./skills";
import { newStewardship, withCredit } from "./trade/maker";

const node = (resource: string, sourceId: string) => ({
  id: sourceId,
  x: 2_398_174,
  y: 3_097_603,
  amount: 1,
  resource,
  sourceId,
});
const TREE = node("Vurozore", "vurozore");
const BOULDER = node("Shorestone", "shorestone");
const GLASS = node("Vudadorov", "vudadorov");

// Each gain is the skilled result minus the unskilled one: negative ms is faster work, positive
// stamina is more left over. The last row shows that a felling skill does nothing at a boulder.
test.each([
  ["Clean Felling", "SCROLL_SKILL_CLEAN_FELLING", TREE, { ms: -145, stamina: 1, qty: 0 }],
  ["Quarry Cleaving", "SCROLL_SKILL_QUARRY_CLEAVING", BOULDER, { ms: -155, stamina: 1, qty: 0 }],
  ["Tidal Sight", "SCROLL_SKILL_TIDAL_SIGHT", GLASS, { ms: -124, stamina: 0, qty: 1 }],
  ["Clean Felling at a boulder", "SCROLL_SKILL_CLEAN_FELLING", BOULDER, { ms: 0, stamina: 0, qty: 0 }],
] as const)("%s helps where it should", (_, scroll, at, gain) => {
  // Builds a new worker for each measurement, so the two runs share no spent stamina or gathered
  // goods.
  const measure = (learned: object) => {
    const worker = player(learned);
    const started = startGather(worker, at, null, 0);
    const { changes, harvested } = did(finishGather(worker, at, null, 0));
    // A refused start or a missing stamina value becomes NaN, which carries through the
    // subtraction and fails the comparison instead of passing as zero.
    return {
      ms: started.ok ? started.durationMs : Number.NaN,
      stamina: changes?.charStats?.stamina ?? Number.NaN,
      qty: harvested.qty,
    };
  };
  const [before, after] = [measure({}), measure(knowing(scroll))];
  expect({
    ms: after.ms - before.ms,
    stamina: after.stamina - before.stamina,
    qty: after.qty - before.qty,
  }).toEqual(gain);
});

test("charts and sea legs speed up building, crafting and walking", () => {
  const novice = player();
  const master = player(
    knowing("SCROLL_CHART_WAKEGLASS", "SCROLL_CHART_DEEP_COAST", "SCROLL_SKILL_SEA_LEGS"),
  );
  // Ratios keep the test independent of the base speeds: 1.12 means 12% faster.
  expect(buildSpeed(master, 0) / buildSpeed(novice, 0)).toBeCloseTo(1.12);
  expect(walkingSpeed(master, 0) / walkingSpeed(novice, 0)).toBeCloseTo(1.08);
  // One more point of stamina is left after the same work, so building costs the master one less.
  expect(tiredFromBuilding(master, 0).stamina).toBe(tiredFromBuilding(novice, 0).stamina + 1);
  expect([craftXp(master, 40), craftXp(novice, 40)]).toEqual([44, 40]);
  // Array equality also checks order, so the costs have to list the scrolls in the order they were
  // learned.
  expect(Object.keys(scribingStaminaCosts(master, 0))).toEqual(master.knowledge.learnedScrollIds);
});

test("what burns on a guild's hearths eases work, feeds better and teaches more", () => {
  const bag = bagOf({ 0: ["HARBOR_CHOWDER", 1] });
  // Starts low so that the meal has stamina to restore, and 20 is subtracted again below to get
  // the gain alone.
  const tired = { ...player({ bag }).charStats, hp: 20, stamina: 20 };
  const alone = player({ bag, charStats: tired });
  // Differs from `alone` only in the hearth, so any difference in the results comes from what
  // burns there.
  const member = { ...alone, hearth: hearthEffects(["kiln", "hearth"]) };
  expect(tiredFromBuilding(member, 0).stamina).toBe(tiredFromBuilding(alone, 0).stamina + 1);
  expect([craftXp(member, 40), craftXp(alone, 40)]).toEqual([44, 40]);
  const restored = (eater: typeof alone) =>
    did(consumeItem(eater, { area: "bag", index: 0 }, 0)).changes!.charStats!.stamina - 20;
  // The expected value is rounded because the 15% bonus can give a fraction, while stamina is
  // compared as a whole number.
  expect(restored(member)).toBe(Math.round(restored(alone) * 1.15));
  const maker = { stewardship: newStewardship(), knowledge: alone.knowledge };
  // A credit of 5 is recorded as 6 for a maker with the hearth.
  expect(withCredit({ ...maker, hearth: member.hearth }, 5).makerCredit).toBe(6);
});

test("the trader pays what the button promised to somebody who learned to trade", () => {
  const seller = player({ bag: bagOf({ 0: ["IRON_AXE", 1] }) });
  // Measures the coins gained, not the balance, so the seller's starting purse does not matter.
  // Only the direction of the difference is checked.
  const price = (learned: object) => {
    const sold = did(sellToTrader({ ...seller, ...learned }, true, { area: "bag", index: 0 }, 1));
    return (sold.changes?.charStats?.coins ?? 0) - seller.charStats.coins;
  };
  expect(price(knowing("SCROLL_SKILL_FAIR_STEWARDSHIP"))).toBeGreaterThan(price({}));
});

test("no care makes a crop slower for somebody with a green thumb", () => {
  const farmer = {
    ...player({ ...knowing("SCROLL_SKILL_GREEN_THUMB"), bag: bagOf({ 0: ["FARMING_HOE", 1] }) }),
    id: "me",
    siloCapacity: 200,
  };
  const soil = bareSoil({ id: "p", x: 0, y: 0 }, { id: "me", name: "You" });
  // Each step works on the plot returned by the one before, so the durations show the care adding
  // up.
  const planted = did(plantCrop(farmer, soil, "SEA_OAT", 0)).plot;
  const fertilized = did(fertilizePlot(farmer, planted)).plot;
  const watered = did(waterCrop(farmer, fertilized)).plot;
  // Exact milliseconds, falling with each step: fertilizing takes off 1,087 and watering another
  // 4,509. A change in rounding or in how the bonuses combine shows up here.
  expect([planted, fertilized, watered].map(({ growDurationMs }) => growDurationMs)).toEqual([
    18_478, 17_391, 12_882,
  ]);
});

test("a first house, workshop and silo teach their scroll once, and it is never lost", () => {
  const first = finishedBuilding(player(), "CABIN");
  expect(first?.changes?.bag?.slots[0]).toEqual({ itemId: "SCROLL_SKILL_SEA_LEGS", qty: 1 });
  // The player now carries the changes from the first house, so a second one brings nothing.
  expect(finishedBuilding(player(first?.changes), "CABIN")).toBeUndefined();
  expect(finishedBuilding(player(), "BENCH")).toBeUndefined();

  // Fills the bag so that the scroll has to go elsewhere: into the cabinet for the player with a
  // home, or handed back as `laid` in the silo case below.
  const full = bagOf(filled(0, 47, "FARMING_HOE"));
  const shelved = finishedBuilding(player({ bag: full, hasHome: true }), "WORKSHOP");
  expect(shelved?.changes?.houseStorage?.slots[0]?.itemId).toBe("SCROLL_SKILL_CLEAN_FELLING");
  // The milestone is recorded even though the scroll did not reach the bag.
  expect(reachMilestone(player({ bag: full, ...atLevel(9) }), "FIRST_SILO_COMPLETE")).toMatchObject({
    laid: { itemId: "SCROLL_SKILL_GREEN_THUMB", qty: 1 },
    changes: { knowledge: { milestoneScrollIds: ["FIRST_SILO_COMPLETE"] } },
  });
});

test("a demonstration earns its chart once, and a wrong answer costs nothing", () => {
  const route = CHART_DEMONSTRATIONS_BY_ID.deep_coast_loadout;
  // Exactly what the demonstration uses up, as the emptied bag further down shows.
  const goods = bagOf({
    0: ["SEASONED_PLANK", 3],
    1: ["REEDBINDING", 2],
    2: ["COASTAL_FIBER", 2],
    3: ["SEASALT_RATION", 1],
  });
  const planner = player({ ...atLevel(15), bag: goods });
  const answer = route.validOptionId;
  // Goods and building are right here, so only the answer can be the cause. The next two refusals
  // likewise get one thing wrong each: the building, then the goods.
  expect(whyNot(performDemonstration(planner, route, "unmarked-rush-pack", ["CABIN"]))).toMatch(
    /^That won’t hold/,
  );
  expect(whyNot(performDemonstration(planner, route, answer, ["BENCH"]))).toMatch(/^Requirement: /);
  expect(whyNot(performDemonstration(player(atLevel(15)), route, answer, ["CABIN"]))).toMatch(/^Need 3× /);
  const done = did(performDemonstration(planner, route, answer, ["CABIN"]));
  // The chart is all that is left, which proves both the payment and the reward.
  expect(held(done.changes?.bag?.slots ?? [])).toEqual({ 0: "1 SCROLL_CHART_DEEP_COAST" });
  // Keeps what the first run changed but puts the goods back, so a lack of materials cannot be why
  // nothing happens.
  const again = did(
    performDemonstration({ ...planner, ...done.changes, bag: goods }, route, answer, ["CABIN"]),
  );
  // Succeeds without changes: no second chart, and the goods are not taken again.
  expect(again.changes).toBeUndefined();
});
