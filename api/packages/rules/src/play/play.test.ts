/*
 * Plays the actions of bag, ground, crafting, house, market, gathering, building and farm against
 * small made-up players, and checks the changes and the very words of the notices. An action that
 * should succeed is read through did, one that should be refused through whyNot, where an empty
 * text stands for a refusal without words. Longer stories carry the changes of one step into the
 * player or site of the next by hand, since the actions answer with changes. Times are passed in
 * as plain milliseconds, which keeps the expected numbers fixed.
 */
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import type { PlantedPlot } from "@brindova/content/farming/plots";
import type { FarmSilo } from "@brindova/content/farming/silo";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { describe, expect, test } from "vitest";
import { legacyResourceCounts } from "../inventory/counts";
import { bagOf, cabinetOf, filled, inBag, stored, worn } from "../inventory/fixtures";
import { consumeItem, equipItem, moveItem, selectHotbar } from "./bag";
import { craftBlueprint, craftRecipe } from "./craft";
import {
  bareSoil,
  barnOutput,
  type Farmer,
  fertilizePlot,
  harvestPlot,
  plantCrop,
  processInBarn,
  waterCrop,
} from "./farm";
import { did, player, whyNot } from "./fixtures";
import { finishGather, startGather } from "./gathering";
import { collectStarterPouch, dropItem, goodsOf, pickUp, starterPouchProgress } from "./ground";
import { buyFromTrader, sellToTrader } from "./market";
import { learnScroll, scribeScroll } from "./scrolls";
import { newSite, refundSite, startWork } from "./sites";
import { depositStored, sleepInBed, transferStored } from "./storage";

/**
 * Lists the same material twice on purpose: 2 and 1 must be asked for as 3 in one line. Level and
 * scroll are overridden so that nothing but materials can stand in the way.
 */
const recipe: Recipe = {
  ...CRAFT_RECIPES[0],
  name: "Bench Leg",
  minLevel: 1,
  requiredScrollId: undefined,
  inputs: [
    { itemId: "VUROZORE", qty: 2 },
    { itemId: "VUROZORE", qty: 1 },
  ],
  outputItemId: "TIMBER",
  outputQty: 2,
  xpReward: 10,
  category: "materials",
};

describe("goods in the pack", () => {
  test("a smaller pack must still carry what one has", () => {
    const laden = player({ bag: bagOf(filled(0, 4, "SHORESTONE", 100), { pack: "DRIFTWOOD_POUCH" }) });
    // Taking the pouch off by a move and by equipItem are two ways to the same loss of room, so
    // both must refuse.
    expect(whyNot(moveItem(laden, worn("pack"), inBag(9)))).toMatch(
      /^Drop or store items first — downsizing your pack would overload it \(/,
    );
    expect(whyNot(equipItem(laden, worn("pack")))).toContain("unequipping Castaway Canvas Pouch would");
    // Whoever carries too much already may still put things in order.
    expect(did(moveItem(laden, inBag(0), inBag(9))).changes?.bag?.slots[9]?.qty).toBe(100);
    const light = player({ bag: bagOf({}, { pack: "DRIFTWOOD_POUCH" }) });
    expect(did(moveItem(light, worn("pack"), inBag(9))).notice).toBeUndefined();
    expect(did(equipItem(light, worn("pack"))).notice?.text).toMatch(
      /^Unequipped Castaway Canvas Pouch · Pack \d+\/\d+\.$/,
    );
    // Slot 9 lies beyond the hotbar, and the choice ends at 5 instead of being refused.
    expect(did(selectHotbar(light, 9)).changes?.bag?.selectedHotbar).toBe(5);
  });

  test("a meal gives back what one lost, and no more", () => {
    const hungry = player({ bag: bagOf({ 0: ["SEASALT_RATION", 1] }) });
    // Lowered first, so that the meal has something to give back.
    hungry.charStats.stamina = 10;
    const { changes } = did(consumeItem(hungry, inBag(0), 1000));
    expect(changes?.charStats?.stamina).toBeGreaterThan(10);
    expect(changes?.charStats?.hp).toBe(hungry.charStats.hp);
    // The last ration leaves an empty slot, not a stack of 0.
    expect(changes?.bag?.slots[0]).toBeNull();
  });

  test("what is dropped lies there, and can be taken up again in parts", () => {
    const carrier = player({ bag: bagOf({ 0: ["VUROZORE", 3], 1: ["TIMBER", 1] }) });
    // Asks for 5 where the slot holds 3: the drop is cut down to what is there. The goods keep the
    // resource name, while the notice says Wood.
    const drop = did(dropItem(carrier, { from: inBag(0), qty: 5 }));
    expect(drop).toMatchObject({ laid: { kind: "resource", resource: "Vurozore", qty: 3 } });
    expect(drop.notice?.text).toMatch(/^Dropped 3 Wood on the ground · Pack /);
    expect(did(dropItem(carrier, { itemKind: "item", itemId: "TIMBER" })).laid).toMatchObject({
      itemId: "TIMBER",
    });
    expect(whyNot(dropItem(carrier, { itemKind: "resource", resource: "Shorestone" }))).toBe("");
    // Every plain object inherits a toString, so a bare lookup by this name would find something.
    // It must be refused like a resource that one has none of.
    expect(whyNot(dropItem(carrier, { itemKind: "resource", resource: "toString" }))).toBe("");
    // More than a pack can carry, so that only a part is taken; both bounds together prove that it
    // is neither nothing nor everything.
    const picked = did(pickUp(player(), goodsOf("SHORESTONE", 5000)));
    expect(picked.taken).toBeGreaterThan(0);
    expect(picked.taken).toBeLessThan(5000);
  });

  test("the first pack is worn at once", () => {
    expect(starterPouchProgress(bagOf({ 0: ["VUROZORE", 1] }), 1)).toBe(2);
    expect(collectStarterPouch(player()).changes?.bag?.equipment.pack?.itemId).toBe("DRIFTWOOD_POUCH");
    // Here the equipment slot is taken, so the pouch goes among the goods instead of replacing the
    // satchel.
    const second = collectStarterPouch(player({ bag: bagOf({}, { pack: "ROPE_SATCHEL" }) }));
    expect(second.notice?.text).toContain("into your Pack!");
  });
});

describe("learning and making", () => {
  const scroll = "SCROLL_SKILL_CLEAN_FELLING";
  test("a scroll is studied once and used up", () => {
    const student = player({ bag: bagOf({ 0: [scroll, 1], 1: ["TIMBER", 1] }) });
    const learned = did(learnScroll(student, inBag(0), 0));
    expect(learned.changes?.knowledge).toMatchObject({
      learnedScrollIds: [scroll],
      lastLearnedAt: new Date(0).toISOString(),
    });
    expect(learned.changes?.bag?.slots[0]).toBeNull();
    expect(whyNot(learnScroll(student, inBag(1), 0))).toMatch(/is not a readable scroll\.$/);
    // Only the knowledge is carried over; the bag still holds the scroll. So the refusal comes
    // from having learned it and not from a missing scroll.
    const master = { ...student, knowledge: learned.changes?.knowledge ?? student.knowledge };
    expect(whyNot(learnScroll(master, inBag(0), 0))).toMatch(/^Already mastered /);
    // Getting as far as the materials shows that the check for knowledge was passed; the student
    // below is stopped by it.
    expect(whyNot(scribeScroll(master, scroll))).toMatch(/^Need \d× .* in your Backpack to scribe /);
    expect(whyNot(scribeScroll(student, scroll))).toBe("Study that scroll first before scribing copies.");
  });

  test("takes all materials or none, from the cabinet only with a house", () => {
    // Two in the cabinet and one in the bag make exactly the three that the recipe needs. Without
    // a house the cabinet doesn't count, and one of three is too few.
    const cabinet = cabinetOf({ 0: ["VUROZORE", 2] });
    const maker = player({ bag: bagOf({ 0: ["VUROZORE", 1] }), houseStorage: cabinet });
    expect(whyNot(craftRecipe(maker, recipe))).toBe("Need 3× Vurozore in your Backpack to craft Bench Leg.");
    const made = did(craftRecipe({ ...maker, hasHome: true }, recipe, 0));
    expect(made.notice?.text).toBe("Crafted 2× Bench Leg! (+10 XP)");
    expect(made.changes?.houseStorage?.slots[0]).toBeNull();
    const design = {
      blueprint: CREATOR_BLUEPRINTS[0],
      customName: "Gull",
      finish: "gale-etched",
      listOnMarket: true,
      listPrice: 9,
    };
    const stocked = player({ bag: bagOf({ 0: ["VUROZORE", 9], 1: ["SHORESTONE", 9] }) });
    expect(did(craftBlueprint(stocked, design)).notice?.text).toBe(
      'Designed "Gull" (gale-etched, 9 Cr) — added to Pack & ready on Market! (+34 XP)',
    );
  });
});

describe("house and market", () => {
  test("the cabinet and the bed are inside", () => {
    const guest = player({ bag: bagOf({ 0: ["VUROZORE", 5] }) });
    // Both are refused without words, because the guest is neither inside nor has a home.
    expect([sleepInBed(guest, 0), transferStored(guest, inBag(0))].map(whyNot)).toEqual(["", ""]);
    const home = { ...guest, inside: true, hasHome: true };
    expect(did(transferStored(home, inBag(0), 2)).notice?.text).toBe("Transferred 2× Vurozore.");
    expect(did(depositStored(home, "quick_stack")).notice?.text).toBe("No matching items to store.");
    // Rest lasts 180 seconds from the time passed in: 1000 + 180_000 = 181_000.
    expect(did(sleepInBed(home, 1000)).changes?.charStats?.wellRestedUntil).toBe(181_000);
  });

  test("trade needs a store, money and room", () => {
    const trader = player({ bag: bagOf({ 0: ["VUROZORE", 5] }) });
    expect(whyNot(sellToTrader(trader, false, inBag(0), 1))).toContain("Build a Market Store first");
    const sold = did(sellToTrader(trader, true, inBag(0), 2));
    expect(sold.changes?.charStats?.coins).toBeGreaterThan(trader.charStats.coins);
    // Selling out of the cabinet without a home is refused before the slot is looked at, hence no
    // words.
    expect(whyNot(sellToTrader(trader, true, stored(0), 1))).toBe("");
    // An inherited property name again, which must read like any id that the trader doesn't sell.
    expect(whyNot(buyFromTrader(trader, true, "constructor", 1, "bag"))).toContain("not sold at");
    // The coins are checked before the room, so a huge order speaks of money and not of a full
    // pack.
    expect(whyNot(buyFromTrader(trader, true, "SEASALT_RATION", 999, "bag"))).toMatch(/^Need \d+ Crowns/);
    expect(did(buyFromTrader(trader, true, "SEASALT_RATION", 0.5, "bag")).notice?.text).toMatch(
      /^Bought 1× /,
    );
  });
});

describe("gathering", () => {
  const tree = {
    id: "tree",
    x: 2_398_174,
    y: 3_097_603,
    resource: "Vurozore",
    sourceId: "vurozore",
    amount: 1,
  };
  test("takes time and strength, and gives wood", () => {
    // The null stands for a tree of which no harvests are recorded yet; the felled one below
    // passes such a record.
    const started = startGather(player(), tree, null, 0);
    // A refusal would put false here, which fails the comparison, so this line checks for success
    // as well.
    expect(started.ok && started.durationMs).toBeGreaterThanOrEqual(450);
    const { harvested, changes, notice } = did(finishGather(player(), tree, null, 0));
    expect(harvested).toMatchObject({ itemId: "VUROZORE", felled: false });
    expect(changes?.charStats?.stamina).toBeLessThan(player().charStats.stamina);
    expect(notice?.text).toMatch(/^\+\d Vurozore gathered · \d+\/\d+ left · Pack \d+\/\d+\.$/);
  });

  test("a bag without a free slot says so at once, and not that it is too heavy", () => {
    // Light single scrolls use up the slots, not the weight, which tells the two refusals apart.
    const crammed = player({ bag: bagOf(filled(0, 42, "SCROLL_SKILL_CLEAN_FELLING", 1)) });
    expect(whyNot(startGather(crammed, tree, null, 0))).toMatch(/^Inventory grid is full/);
    expect(whyNot(finishGather(crammed, tree, null, 0))).toMatch(/^Inventory grid is full/);
  });

  test("a tree that was felled gives nothing for a while", () => {
    const felled = {
      _id: "tree",
      resource: "Vurozore",
      maxHarvests: 12,
      remaining: 0,
      felledAt: 0,
      lastHarvestAt: 0,
    };
    // Counted from 0, the sapling is due at 225 seconds; at 180 seconds that leaves 45.
    expect(whyNot(startGather(player(), tree, felled, 180_000))).toBe(
      "Tree stump regrowing — sapling sprouts in 45s.",
    );
  });
});

describe("building", () => {
  const place = { id: "s", templateId: "CABIN", x: 1, y: 1, rotation: 0 } as const;
  test("a site takes what it needs, starts with it, and gives it back", () => {
    const site = newSite(place, "Wayfinder");
    const poor = startWork(player(), site);
    expect(poor).toMatchObject({ paid: 0, starts: false });
    expect(poor.notice?.text).toMatch(/^House at 0% \(0\/\d+ Wood, 0\/\d+ Stone\) — gather more/);
    // Far more wood than the site needs, but just enough stone, so that the rest shows that only
    // the requirement was taken.
    const rich = player({ bag: bagOf({ 0: ["VUROZORE", 100], 1: ["SHORESTONE", 4] }) });
    const begun = startWork(rich, site);
    expect(begun.site.paid.Vurozore).toBe(site.required.Vurozore);
    expect(begun.starts).toBe(true);
    const left = legacyResourceCounts(begun.changes?.bag ?? rich.bag);
    expect(left).toEqual({ Vurozore: 100 - site.required.Vurozore, Shorestone: 0, Vudadorov: 0 });
    // The site has to be merged with what startWork answered, or else the refund would go by the
    // payments from before.
    const back = refundSite({ ...rich, bag: begun.changes?.bag ?? rich.bag }, { ...site, ...begun.site });
    // Wood that finds no room in the bag goes to the ground, so only both together must come to
    // 100 again.
    const total = legacyResourceCounts(back.changes?.bag ?? rich.bag).Vurozore + back.toGround.Vurozore;
    expect(total).toBe(100);
  });

  test("whoever lacks only glass reads so", () => {
    const site = newSite({ ...place, templateId: "TELESCOPE" }, "Shipwright");
    // Wood and work are complete and so is the stone, which is counted apart in paidStone. Glass
    // is the one thing left to ask for.
    Object.assign(site, { paid: { Vurozore: 6, Vudadorov: 0 }, paidStone: 4, workMs: site.buildTimeMs });
    expect(startWork(player(), site).notice?.text).toContain("(6/6 Wood, 4/4 Stone, 0/4 Glass)");
  });
});

describe("the farm", () => {
  const plot = bareSoil({ id: "p", x: 0, y: 0 }, { id: "me", name: "You" });
  // The id matches the owner of the plot above, and whatever a test passes in more overrides the
  // rest.
  const farmer = (more: Partial<Farmer> = {}): Farmer => ({
    ...player(),
    id: "me",
    siloCapacity: 200,
    ...more,
  });

  test("seeds come from the silo too, and a hoe helps", () => {
    const planted = did(plantCrop(farmer(), plot, "SEA_OAT", 5));
    expect(planted.plot).toMatchObject({ cropId: "SEA_OAT", plantedAt: 5, growDurationMs: 25_000 });
    expect(planted.changes?.farmSilo?.counts.SEED_SEA_OAT).toBe(3);
    // The hoe brings the 25 seconds from above down to 21.
    const withHoe = farmer({ bag: bagOf({ 3: ["FARMING_HOE", 1] }) });
    expect(did(plantCrop(withHoe, plot, "SEA_OAT", 5)).notice?.text).toBe(
      "Planted Sea-Oat Grain (21s to harvest).",
    );
    expect(whyNot(plantCrop(farmer({ id: "you" }), plot, "SEA_OAT", 5))).toContain("another farmer");
    // An unknown crop, even one named like an inherited property, gets a refusal in words and
    // doesn't throw.
    expect(whyNot(plantCrop(farmer(), plot, "constructor", 5))).toBe(
      "Requires Player Lv 1 to plant that crop.",
    );
    expect(whyNot(waterCrop(farmer(), plot))).toBe("");
    expect(did(fertilizePlot(farmer(), plot)).plot.fertilized).toBe(true);
    // Shorter already than what the fertilizer would set, so the 9000 must stay.
    const quick = { ...planted.plot, growDurationMs: 9000 };
    expect(did(fertilizePlot(farmer(), quick)).plot.growDurationMs, "never slower than before").toBe(9000);
  });

  test("a harvest is never lost", () => {
    // Needs 4 seconds to grow: ripe at the 60_000 that harvest passes, and not yet at 10.
    const ripe: PlantedPlot = { ...plot, cropId: "SEA_OAT", growDurationMs: 4000 };
    const harvest = (more: Partial<Farmer>, toSilo = false) =>
      harvestPlot(farmer(more), ripe, [], toSilo, 60_000);
    expect(did(harvest({})).changes?.bag?.slots[0]).toEqual({ itemId: "CROP_SEA_OAT", qty: 3 });
    expect(whyNot(harvestPlot(farmer(), ripe, [], false, 10))).toBe("");
    // Leaves 3 places of 200, too few for this harvest, so the silo refuses it as a whole.
    const nearlyFull: FarmSilo = { counts: { FERTILIZER: 197 } };
    expect(whyNot(harvest({ farmSilo: nearlyFull }, true))).toContain("Silo full");
    // Hoes fill the bag and the silo is tiny. The seed that fits in neither is laid on the ground
    // instead of vanishing.
    const noRoom = did(harvest({ bag: bagOf(filled(0, 22, "FARMING_HOE")), siloCapacity: 6 }));
    expect(noRoom.laid).toEqual({ kind: "item", itemId: "SEED_SEA_OAT", qty: 1 });
    // With the usual 200 places the silo takes what the full bag can't. Within this test the name
    // hides the imported helper.
    const stored = did(harvest({ bag: bagOf(filled(0, 24, "FARMING_HOE")) }));
    expect(stored.notice?.text).toMatch(/^Harvested .* waits in your Storage Silo\. Build one /);
  });

  test("the barn takes from bag and silo, and at most twenty batches", () => {
    const miller = farmer({ farmSilo: { counts: { CROP_SEA_OAT: 60 } } });
    const milled = did(processInBarn(miller, "barn-mill-flour", 30));
    // Thirty batches were asked for and twenty made, at 2 oats each: 60 - 40 = 20.
    expect(milled.changes?.farmSilo?.counts.CROP_SEA_OAT).toBe(20);
    expect(milled.notice?.text).toMatch(/^Farm Barn produced 20× .* \(to Backpack · \+520 XP\)!$/);
    expect(whyNot(processInBarn(farmer(), "barn-mill-flour"))).toMatch(/in your Backpack, Silo\.$/);
  });

  test("a better mill gives no part of a sack, and says before what a batch yields", () => {
    const miller = farmer({ bag: bagOf({ 0: ["CROP_SEA_OAT", 20] }) });
    // The mill passed as 3 yields one and a half times as much, rounded down over the whole run
    // and not for each batch: 1.5 gives 1, 3 gives 3, 7.5 gives 7.
    for (const [batch, sacks] of [
      [1, 1],
      [2, 3],
      [5, 7],
    ] as const) {
      expect(barnOutput({ outputQty: 1 }, batch, 3)).toBe(sacks);
      // The amount announced beforehand by barnOutput and the one really produced must agree.
      expect(did(processInBarn(miller, "barn-mill-flour", batch, 3)).notice?.text).toContain(`${sacks}× `);
    }
  });
});
