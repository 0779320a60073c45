/*
 * Plays whole trades through: listing, buying, taking back and collecting, making named pieces,
 * and filling work orders. Players are plain values, so a test runs an action, lays its changes
 * over the player with `changed` and passes the result to the next action. The same few players,
 * offers and places serve many tests and are varied by spreading over them. Most expectations
 * compare exact Crowns, stacks and bound counts, so they depend on the recipes and prices in the
 * content package.
 */
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { ITEM_IDS } from "@brindova/content/items/ids";
import { craftRecipe as recipeById } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { describe, expect, test } from "vitest";
import { bagOf, cabinetOf, filled, held, inBag, stored } from "../../inventory/fixtures";
import { atLevel, did, maker, whyNot } from "../fixtures";
import { collectClaim, deliver, shownClaims } from "./claims";
import { dressPiece, makePiece } from "./creatorCrafts";
import { setGem } from "./gems";
import { makeGoods, planGoods } from "./goods";
import {
  buyListing,
  craftAndList,
  listConfiguredCraft,
  listGemSetting,
  listGoods,
  withdrawListing,
} from "./listings";
import type { Appearance, Maker, MakerChanges } from "./maker";
import { cancelWorkOrder, fulfilWorkOrder, type OrderWish, postWorkOrder } from "./workOrders";

/**
 * Level 10 with exactly so many Crowns, to let each test set the purse it needs.
 */
const rich = (coins: number) => ({ charStats: { ...atLevel(10).charStats, coins } });
const seller = maker({ ...rich(0), bag: bagOf({ 0: ["TIMBER", 10], 1: ["SPYGLASS", 1], 2: ["RUBY", 1] }) });
/**
 * Needs an id other than the seller's, or each purchase would be refused as one's own listing.
 */
const buyer = maker({ ...rich(500), id: "you", name: "Jun" });
const OFFER = { id: "l", unitPrice: 9, now: 1 };
/**
 * Does what a caller does with an outcome. Changes replace whole fields and are not merged deeper,
 * and undefined changes leave the player as before.
 */
const changed = (before: Maker, changes: MakerChanges | undefined): Maker => ({ ...before, ...changes });

/**
 * Taken by position, so these names hold only as long as the content lists its blueprints in this
 * order.
 */
const [HATCHET, LANTERN] = CREATOR_BLUEPRINTS;
/**
 * The stray blanks in the name are there on purpose: the tests expect it to come out as "Old
 * Faithful".
 */
const PIECE = {
  blueprint: HATCHET,
  customName: "  Old   Faithful ",
  finishId: "gale-etched",
  forSale: false,
} as const;
/**
 * `id` becomes the id of the piece that is made, which is why later calls look for "p".
 */
const AT_TABLE = { id: "p", stationId: "s", now: 2 };

describe("the market of players", () => {
  test("goods and Crowns change hands, and what was bought stays with its buyer", () => {
    const listed = did(listGoods(seller, inBag(0), 4, OFFER));
    const after = changed(seller, listed.changes);
    // The goods leave the bag at once, before anybody has bought them.
    expect(held(after.bag.slots)).toMatchObject({ 0: "6 TIMBER" });
    const sale = buyListing(buyer, after, listed.listing, "bag", 2);
    if (!sale.ok) throw new Error(sale.error);
    const [mine, theirs] = [changed(buyer, sale.buyer), changed(after, sale.seller)];
    // 4 × 9 = 36 Crowns move: 500 becomes 464, and 0 becomes 36.
    expect([mine.charStats.coins, theirs.charStats.coins]).toEqual([464, 36]);
    expect([held(mine.bag.slots), mine.stewardship.boundCounts]).toEqual([{ 0: "4 TIMBER" }, { TIMBER: 4 }]);
    expect(theirs.stewardship).toMatchObject({ completedSales: 1, makerTitle: "Neighborhood Maker" });
    // All 4 units the buyer owns are bound, so not even one can be listed.
    expect(whyNot(listGoods(mine, inBag(0), 1, OFFER))).toMatch(/^Craft-Bound to Buyer/);
  });

  // 8 of the 10 units are bound, which leaves 2 to sell; the last row below asks for 3.
  const bought = { stewardship: { ...seller.stewardship, boundCounts: { TIMBER: 8 } } };
  test.each<[string, Partial<Maker>, number, number, RegExp]>([
    ["above a fair price", {}, 1, 999, /^A fair price lies between/],
    ["for parts of a Crown", {}, 1, 9.5, /^A fair price lies between/],
    ["beyond what is one's own", bought, 3, 9, /^Only 2 self-crafted/],
  ])("nothing is listed %s", (_, more, qty, unitPrice, text) => {
    const refused = listGoods({ ...seller, ...more }, inBag(0), qty, { ...OFFER, unitPrice });
    expect(whyNot(refused)).toMatch(text);
  });

  test("nobody pays for what they can't have", () => {
    const { listing } = did(listGoods(seller, inBag(0), 4, OFFER));
    // The seller is passed as before the listing, which does no harm: a sale of plain goods
    // doesn't look into the seller's bag.
    const refusal = (who: Maker, place: "bag" | "storage" = "bag") => {
      const sale = buyListing(who, seller, listing, place, 2);
      return sale.ok ? "sold" : sale.error;
    };
    // Each case fails for one reason. 35 Crowns are one short of the 36 needed, and the others
    // have enough to pay but are the seller or lack room.
    expect([
      refusal({ ...buyer, ...rich(35) }),
      refusal(seller),
      refusal({ ...buyer, bag: bagOf(filled(0, 23, "FARMING_HOE")) }),
      refusal(buyer, "storage"),
    ]).toEqual([
      "Need 36 Crowns (you have 35).",
      "That is your own listing.",
      "Make room in your Backpack first.",
      "Make room in your House Cabinet first.",
    ]);
  });

  test("a set gem is sold with its lantern, once", () => {
    const look = { finish: "RUBY", cut: "bezel", motif: "reef" } as const;
    // The setting must exist before it can be listed, so the gem is set first and the owner
    // carries the result on.
    const owner = changed(seller, did(setGem(seller, "SPYGLASS", look, AT_TABLE)).changes);
    const listed = did(listGemSetting(owner, "p", { ...OFFER, unitPrice: 700 }));
    const after = changed(owner, listed.changes);
    expect(after.gemSettings).toMatchObject([{ status: "listed", listingId: "l" }]);
    // The price here is the low one of `OFFER`, but the state of the piece is checked first, so
    // that is the reason given.
    expect(whyNot(listGemSetting(after, "p", OFFER))).toBe("That piece is on the market already.");
    // Has exactly the 700 Crowns asked for, which is enough.
    const sale = buyListing({ ...buyer, ...rich(700) }, after, listed.listing, "bag", 3);
    expect(sale).toMatchObject({
      ok: true,
      buyer: {
        gemSettings: [{ id: "p", ownerId: "you", buyerBound: true, gemBuyerBound: true, status: "mounted" }],
      },
      seller: { gemSettings: [] },
      text: "Bought 1× Brass Spyglass for 700 Crowns. Put it on at any Optics & Brass Bench.",
    });
    // Starts again from the listed state, not from the sale, so the same listing is tried both
    // ways.
    const back = did(withdrawListing(after, listed.listing, { id: "c", now: 4 }));
    // Apart from the time, the piece must be as it was before the listing: mounted again and
    // without a listing's id.
    expect(back.changes?.gemSettings).toEqual([{ ...owner.gemSettings[0], updatedAt: 4 }]);
  });

  test("goods that find no room any more wait to be collected", () => {
    const { listing, changes } = did(listGoods(seller, inBag(0), 4, OFFER));
    // The pack is filled after the listing, so the 4 units find their old place taken.
    const full = { ...changed(seller, changes), bag: bagOf(filled(0, 23, "FARMING_HOE")) };
    const back = did(withdrawListing(full, listing, { id: "c", now: 4 }));
    expect(back.notice?.text).toContain("under Pending Material Claims");
    const waiting = changed(full, back.changes);
    expect(waiting.pendingClaims).toMatchObject([{ id: "c", items: [{ itemId: "TIMBER", qty: 4 }] }]);
    // A refused collection leaves the claim waiting, and the same claim is collected from a home
    // below.
    expect(whyNot(collectClaim(waiting, "c"))).toMatch(/^Make room/);
    const home = { ...waiting, hasHome: true, houseStorage: cabinetOf({ 0: ["TIMBER", 1] }) };
    const collected = changed(home, did(collectClaim(home, "c", "storage")).changes);
    // 1 unit in the cabinet and 4 from the claim make a stack of 5, and the claim is gone.
    expect([held(collected.houseStorage.slots), collected.pendingClaims]).toEqual([{ 0: "5 TIMBER" }, []]);
    // The goods were the player's own all along, so waiting must not bind them.
    expect(collected.stewardship.boundCounts).toEqual({});
  });

  test("what comes back piece by piece is one claim, and more than any pack holds is taken in turns", () => {
    const full = maker({ bag: bagOf(filled(0, 23, "FARMING_HOE")) });
    const from = { id: "c", sourceKey: "house", reason: "taken_down", isBought: true, now: 1 };
    // 40 separate lines of one unit each, as when many things are taken down at once.
    const frames = Array.from({ length: 40 }, () => ({ itemId: "FRAME", qty: 1, source: "bag" }) as const);
    const once = changed(full, deliver(full, frames, from));
    // A second delivery under another id, but from the same source and for the same reason. It
    // joins the first claim, which keeps its id "c": 40 + 40 = 80.
    const waiting = changed(once, deliver(once, frames, { ...from, id: "d" }));
    expect(waiting.pendingClaims).toMatchObject([{ id: "c", items: [{ itemId: "FRAME", qty: 80 }] }]);
    const empty = { ...waiting, bag: bagOf({}) };
    const { changes, notice } = did(collectClaim(empty, "c"));
    expect(notice?.text).toBe("Collected 24× Frame. The rest waits until you have room.");
    // Only the collected units become bound now. 24 of the 80 fit, and the other 56 stay in the
    // claim.
    expect(changes?.stewardship?.boundCounts).toEqual({ FRAME: 24 });
    expect(changes?.pendingClaims).toMatchObject([{ id: "c", items: [{ itemId: "FRAME", qty: 56 }] }]);
  });

  test("the page is told of no more claims and lines than it takes, also of those that an older save has", () => {
    // Two lines for each of 40 kinds, one with a slot index and one without, to show that they are
    // added up by kind.
    const items = ITEM_IDS.slice(0, 40).flatMap((itemId) => [
      { itemId, qty: 1, slotIndex: 4 },
      { itemId, qty: 2 },
    ]);
    const claim = {
      id: "c",
      sourceKey: "house",
      reason: "taken_down",
      status: "pending",
      items,
      createdAt: 1,
    } as const;
    const shown = shownClaims(Array(65).fill(claim));
    // 65 claims are cut to 64. In each, 80 lines become 40 by adding up, and of those 32 are
    // shown.
    expect([shown.length, shown[0]!.items.length]).toEqual([64, 32]);
    // 1 + 2 = 3 units, and the slot index is gone from what is shown.
    expect(shown[0]!.items[0]).toEqual({ itemId: ITEM_IDS[0], qty: 3 });
  });
});

describe("pieces with a name", () => {
  const wood = bagOf({ 0: ["VUROZORE", 9], 1: ["SHORESTONE", 9], 2: ["VUDADOROV", 9] });
  const wright = maker({ bag: wood });
  test("keep it, and who made them of what", () => {
    const { changes, notice } = did(makePiece(wright, PIECE, AT_TABLE));
    expect(notice?.text).toBe("Crafted Old Faithful · Gale-Etched! (+34 XP)");
    const inBest = did(makePiece(wright, PIECE, { ...AT_TABLE, stationTier: 5 }));
    // 40% more than 34 is 47.6, which comes out as 48.
    expect(inBest.notice?.text, "40% more in the best studio").toContain("(+48 XP)");
    expect(changes?.configuredCrafts).toMatchObject([
      {
        customName: "Old Faithful",
        preparingMakerName: "Mara",
        buyerBound: false,
        immediateInputs: [{ qty: 3 }, { qty: 2 }],
      },
    ]);
  });

  test("made of bought materials, they are bound and not for sale", () => {
    // 8 of the 9 units are bound, so one is the customer's own and goes first. The piece needs 2,
    // so one bound unit is used and 7 remain. That single unit is enough to bind the whole piece.
    const stewardship = { ...wright.stewardship, boundCounts: { SHORESTONE: 8 } };
    const customer = { ...wright, stewardship };
    expect(did(makePiece(customer, PIECE, AT_TABLE)).changes).toMatchObject({
      configuredCrafts: [
        { buyerBound: true, immediateInputs: [{ buyerBound: false }, { buyerBound: true }] },
      ],
      stewardship: { boundCounts: { SHORESTONE: 7 } },
    });
    // 30 Crowns is a fair price, as the next test shows, so the refusal can only come from the
    // materials.
    const sale = craftAndList(customer, PIECE, AT_TABLE, { ...OFFER, unitPrice: 30 });
    expect(whyNot(sale)).toMatch(/^Only materials of your own/);
  });

  test("are made and listed together or not at all", () => {
    // The making alone would succeed here; the price makes the whole action fail, and no changes
    // come out of it.
    expect(whyNot(craftAndList(wright, PIECE, AT_TABLE, { ...OFFER, unitPrice: 9999 }))).toMatch(
      /fair price/,
    );
    const offered = craftAndList(wright, PIECE, AT_TABLE, { ...OFFER, unitPrice: 30 });
    expect(offered).toMatchObject({
      changes: { configuredCrafts: [{ status: "listed" }] },
      listing: { configuredCraft: { customName: "Old Faithful" } },
    });
  });

  test("wear only an appearance that was made for them, and are not sold in it", () => {
    const glow: Appearance = {
      productId: "g",
      version: 1,
      licensorId: null,
      licensorName: "Ada",
      targetId: "LANTERN",
      title: "Glow",
    };
    // The appearance is made for the lantern, so this piece has to be one.
    const wish = { ...PIECE, blueprint: LANTERN };
    const owner = changed(wright, did(makePiece(wright, wish, AT_TABLE)).changes);
    const dressed = changed(owner, did(dressPiece(owner, "p", glow, 3)).changes);
    expect(dressed.configuredCrafts).toMatchObject([
      { licensedAppearance: { title: "Glow" }, licensorName: "Ada" },
    ]);
    // The appearance is asked about before the price.
    expect(whyNot(listConfiguredCraft(dressed, "p", { ...OFFER, unitPrice: 30 }))).toMatch(/appearance off/);
    const plain = changed(dressed, did(dressPiece(dressed, "p", null, 4)).changes);
    // Undressing must leave nothing of the licence behind, the licensor's name included; only the
    // time differs.
    expect(plain.configuredCrafts).toEqual([{ ...owner.configuredCrafts[0], updatedAt: 4 }]);
    // The same appearance on the hatchet, which it wasn't made for.
    expect(whyNot(makePiece(wright, { ...PIECE, appearance: glow }, AT_TABLE))).toMatch(/appearance/);
  });
});

test("what is made of bought materials is bound too, and said to be", () => {
  const recipe = recipeById("saw-seasoned-planks") as Recipe;
  // 4 of the 10 units are bound, so 6 can be used before a bound one is touched.
  const stewardship = { ...buyer.stewardship, boundCounts: { VUROZORE: 4 } };
  const sawyer = { ...buyer, bag: bagOf({ 0: ["VUROZORE", 10] }), stewardship };
  const made = (batch: number) => did(makeGoods(sawyer, recipe, batch)).changes?.stewardship?.boundCounts;
  // A batch takes 3 units and gives 2 planks. Two batches use just the 6 free units and bind
  // nothing. Three use 9, so 3 bound units go, 1 remains, and all 6 planks are bound.
  expect([made(2), made(3)]).toEqual([{ VUROZORE: 4 }, { VUROZORE: 1, SEASONED_PLANK: 6 }]);
  // The plan has to say beforehand what the making then does, for the same two batch sizes.
  expect([2, 3].map((batch) => planGoods(sawyer, recipe, batch).buyerBound)).toEqual([false, true]);
});

describe("work orders", () => {
  const wish: OrderWish = {
    recipeId: "saw-seasoned-planks",
    qty: 2,
    rewardCoins: 20,
    sourceMode: "buyer_supplied",
  };
  const patron = { ...buyer, bag: bagOf({ 0: ["VUROZORE", 10] }) };
  // Posts an order and returns the patron after paying for it, so that each test starts with the
  // fee and materials already set aside.
  const post = (more: Partial<OrderWish> = {}) => {
    const { changes, order } = did(postWorkOrder(patron, { ...wish, ...more }, { id: "o", now: 1 }));
    return { after: changed(patron, changes), order };
  };
  // `id` names the claim that is made if the goods find no room, and `machineId` must fit the
  // recipe.
  const terms = { id: "c", now: 2, machineId: "MACHINE_SAW", stationId: "s" };

  test("fee and materials wait with the order, and come back with it", () => {
    const { after, order } = post();
    // The fee of 20 leaves 480 Crowns, and two batches of 3 units leave 4 of 10.
    expect([after.charStats.coins, held(after.bag.slots)]).toEqual([480, { 0: "4 VUROZORE" }]);
    const back = changed(after, did(cancelWorkOrder(after, order, { id: "c", now: 2 })).changes);
    expect([back.charStats.coins, held(back.bag.slots)]).toEqual([500, { 0: "10 VUROZORE" }]);
  });

  test("bought materials don’t become one’s own by waiting with an order", () => {
    // Only 1 unit of 10 is free while the order needs 6, so it is refused.
    const stewardship = { ...patron.stewardship, boundCounts: { VUROZORE: 9 } };
    const refused = postWorkOrder({ ...patron, stewardship }, wish, { id: "o", now: 1 });
    expect(whyNot(refused)).toMatch(/^Only materials of your own/);
  });

  test("the maker is paid, and the piece finds its buyer", () => {
    const { after, order } = post();
    const worker = maker({ ...rich(0), id: "w", name: "Wren" });
    const done = fulfilWorkOrder(worker, after, order, terms);
    if (!done.ok) throw new Error(done.error);
    expect(held(changed(after, done.buyer).bag.slots)).toEqual({ 0: "4 VUROZORE", 1: "4 SEASONED_PLANK" });
    expect(done.buyer.stewardship?.boundCounts).toEqual({ SEASONED_PLANK: 4 });
    // The fee goes to the worker, although the materials were the patron's.
    expect(done.seller).toMatchObject({
      charStats: { coins: 20 },
      stewardship: { makerCredit: 50, fulfilledOrders: 1 },
    });
    // The same order with the patron's pack full: the work still counts as done, and the goods
    // wait as a claim.
    const packed = fulfilWorkOrder(
      worker,
      { ...after, bag: bagOf(filled(0, 23, "FARMING_HOE")) },
      order,
      terms,
    );
    expect(packed).toMatchObject({ news: expect.stringContaining("under Pending Material Claims") });
    const owed = packed.ok ? changed({ ...after, bag: bagOf({}) }, packed.buyer) : after;
    // Goods that waited are bound when collected, just like those that went straight into the bag.
    expect(did(collectClaim(owed, "c")).changes?.stewardship?.boundCounts).toEqual({ SEASONED_PLANK: 4 });
  });

  test.each<[string, Partial<Maker>, Partial<typeof terms> & { expectedReward?: number }, string]>([
    ["at another machine", {}, { machineId: "MACHINE_LOOM" }, "That can't be made at this machine."],
    ["by a beginner", atLevel(1), {}, "Requires Lv 5 (you are Lv 1)."],
    [
      "for another fee than was seen",
      {},
      { expectedReward: 90 },
      "That order has changed. Look at it again.",
    ],
    ["without materials", { bag: bagOf({}) }, {}, "Need 6× Vurozore in your Backpack."],
    ["by the buyer", { id: "you" }, {}, "That is your own order."],
  ])("no order is filled %s", (_, more, changed, error) => {
    // The worker supplies the materials here, so the patron's own stock plays no part in the
    // refusals.
    const { after, order } = post({ sourceMode: "maker_supplied", rewardCoins: 40 });
    // Has just the 6 units that are needed; each row then spoils one condition, here or in the
    // terms.
    const worker = maker({ id: "w", bag: bagOf({ 0: ["VUROZORE", 6] }), ...more });
    expect(whyNot(fulfilWorkOrder(worker, after, order, { ...terms, ...changed }))).toBe(error);
  });

  test("a named piece is made for its buyer", () => {
    const named = {
      recipeId: HATCHET.id,
      blueprintId: HATCHET.id,
      customName: "Jun’s Own",
      qty: 1,
      rewardCoins: 30,
    };
    const { after, order } = post({ ...named, sourceMode: "maker_supplied" });
    // The worker holds free materials, yet the finished piece is bound, because it goes to
    // somebody else.
    const worker = maker({ id: "w", name: "Wren", bag: bagOf({ 0: ["VUROZORE", 6], 1: ["SHORESTONE", 6] }) });
    expect(fulfilWorkOrder(worker, after, order, { ...terms, machineId: "MACHINE_DRAFTING" })).toMatchObject({
      ok: true,
      buyer: {
        configuredCrafts: [{ customName: "Jun’s Own", preparingMakerName: "Wren", buyerBound: true }],
      },
    });
  });
});

// The two calls differ only in `hasHome`, so it alone decides whether the cabinet's goods can be
// listed.
test("what lies in the cabinet can be listed by its owner alone", () => {
  const storage = { houseStorage: cabinetOf({ 0: ["TIMBER", 4] }) };
  expect(whyNot(listGoods({ ...seller, ...storage }, stored(0), 1, OFFER))).toBe("");
  expect(did(listGoods({ ...seller, ...storage, hasHome: true }, stored(0), 1, OFFER)).listing.qty).toBe(1);
});
