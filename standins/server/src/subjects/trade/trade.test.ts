/*
 * Plays whole trades through the commands and routes of a world with all its subjects, and checks
 * the answers, the records and what each player is shown. Place matters throughout: market
 * commands need a store in reach and making needs the right station, so people are moved between
 * steps. Some tests write bags, storage or bound counts straight into a record, to start from
 * numbers that can be followed by hand.
 */
import { randomUUID } from "node:crypto";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { gemSettingPriceBand } from "@brindova/content/stewardship";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { siteCenter } from "@brindova/rules/play/sites";
import { afterEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, stand } from "../../testing/worlds";
import { execute } from "../../world/execute";
import type { LivePlayer } from "../../world/players";
import { snapshotFor } from "../../world/view";
import type { World } from "../../world/World";
import { build } from "../building/work";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { partsOf, shapeNewest } from "../parts/parts";

// Real time comes back after each test, whatever clock it ran on. `void` keeps the hook from
// returning anything to the runner.
afterEach(() => void vi.useRealTimers());

/**
 * The `!` rests on the quarter having such a building; a template missing from it would fail at
 * the first field read.
 */
const stationFor = (template: string) =>
  CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === template)!;

const stationWith = (machine: string) =>
  CRAFT_QUARTER_BUILDINGS.find(({ machines }) => machines.some((one) => one === machine))!;

function goTo({ record }: LivePlayer, template: string) {
  const { x, y } = stationFor(template);
  // Gives a spot within reach of the building: an x of 10 becomes (10 + 1.5) × 32 = 368.
  record.position = { x: (x + 1.5) * 32, y: (y + 1.5) * 32 };
}

/** Makers with a stock of everything, at the market. */
function marketDay(...names: string[]) {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const people = names.map((name) => join(world, name));
  for (const person of people) goTo(person, "MARKET_STORE");
  return { world, people };
}

function seenBy(world: World, player: LivePlayer) {
  // The trip through JSON drops undefined fields, as sending would, so the check judges what could
  // really arrive.
  const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, player))) as ReturnType<typeof snapshotFor>;
  expect(isSnapshot(snapshot)).toBe(true);
  return snapshot.game;
}

const coins = ({ record }: LivePlayer) => record.charStats.coins;

const STACK = { itemId: "TIMBER" as const, qty: 5 };
const RUBY = { finish: "RUBY", cut: "compass", motif: "starlight" } as const;

/**
 * Goes to the optics station for the setting and back to the store, so the caller can trade at
 * once. Index 0 is the new setting, as each maker here sets a single gem.
 */
function setRuby(world: World, maker: LivePlayer) {
  const { id: structure_id, templateId } = stationWith("MACHINE_OPTICS");
  goTo(maker, templateId);
  expect(act(world, maker, "GEM_SET", { structure_id, base_item_id: "SPYGLASS", ...RUBY }).status).toBe("ok");
  goTo(maker, "MARKET_STORE");
  return maker.record.gemSettings[0].id;
}

test("a ruby-set spyglass is found by a wish, bought once by one of two, and bound to its buyer", () => {
  const { world, people } = marketDay("mara", "kai", "lio");
  const [mara, kai, lio] = people;
  const gem_setting_id = setRuby(world, mara);
  const before = coins(mara);
  // A price of 1 is refused with a hint at the fair one, and the setting stays unlisted, so the
  // proper offer below can still succeed.
  expect(act(world, mara, "MARKET_LIST", { gem_setting_id, unit_price: 1 }).message).toContain("fair price");
  const price = gemSettingPriceBand("SPYGLASS", "RUBY").recommendedPrice;
  const offer = { gem_setting_id, unit_price: price };
  expect(act(world, mara, "MARKET_LIST", offer).status).toBe("ok");
  // What is up for sale cannot be worn at the same time.
  expect(act(world, mara, "GEM_EQUIP", { setting_id: gem_setting_id, equipped: true }).status).toBe("error");
  const found = ask(world, kai, "POST /v1/market/search", { query: "spyglass", scope: "listings" });
  expect(found).toEqual({ itemIds: ["SPYGLASS"] });

  const [listing] = seenBy(world, kai).marketListings!;
  expect(listing).toMatchObject({ sellerName: "mara", gemSetting: { gemId: "RUBY" } });
  // The seller leaves before the sale, so that the news has to reach her by post.
  world.leave(mara.account.id);
  // Both ask for the same listing in turn. The first purchase removes it, so the second finds
  // nothing.
  const bought = [kai, lio].map((buyer) =>
    act(world, buyer, "MARKET_BUY_LISTING", { listing_id: listing.id }),
  );
  expect(bought.map(({ status }) => status)).toEqual(["ok", "error"]);
  expect(bought[1].message).toContain("no longer on the market");
  // Lio paid nothing and still has the purse that everyone starts with. Mara's `before` can stand
  // for it because setting the gem cost her no coins.
  expect([coins(mara) - before, coins(lio)]).toEqual([price, before]);
  expect(mara.record.gemSettings).toEqual([]);
  // She was away: the post tells her.
  const post = ask(world, mara, `GET /v1/mail?mailboxId=${stationFor("MAILBOX").id}`);
  expect(post).toMatchObject({
    messages: [{ subject: `1× Brass Spyglass sold for ${price} Crowns` }],
    unreadCount: 1,
  });
  const [setting] = seenBy(world, kai).you.gemSettings!;
  expect(setting).toMatchObject({ buyerBound: true, status: "mounted", ownerId: kai.account.id });
  // The setting is bound to its buyer now, so the very offer that worked for Mara is refused to
  // Kai.
  expect(act(world, kai, "MARKET_LIST", offer).message).toContain("stays with you");
});

test("a purchase whose answer was lost is not made twice", () => {
  const { world, people } = marketDay("mara", "kai");
  const [mara, kai] = people;
  const from = { area: "storage", index: 0 } as const;
  // Two equal listings are put up, so that the count at the end shows that just one of them went.
  for (let times = 0; times < 2; times++) {
    expect(act(world, mara, "MARKET_LIST", { from, qty: 1, unit_price: 3 }).status).toBe("ok");
  }
  const payload: CommandPayloads["MARKET_BUY_LISTING"] = { listing_id: world.record.listings[0].id };
  const room = { room_id: kai.room, room_epoch: world.epoch, expected_version: 0 };
  // Both calls carry the same `request_id`, which is what marks the second as a repeat of the
  // first.
  const request = { ...room, v: 1, type: "command", request_id: kai.room, payload } as const;
  const before = coins(kai);
  const answers = [1, 2].map(() => execute(world, kai, { ...request, kind: "MARKET_BUY_LISTING" }));
  expect(answers[0]).toMatchObject({ status: "ok" });
  // Carried out afresh, the second call would find the listing gone and answer with an error. An
  // equal answer shows that the first one was given again.
  expect(answers[1]).toEqual(answers[0]);
  // One listing at 3 Crowns was paid for once, so 3 are missing and not 6.
  expect(before - coins(kai)).toBe(3);
  expect(world.record.listings).toHaveLength(1);
});

test("a work order is made by a neighbour and paid, with the buyer's materials, while the buyer is away", () => {
  const { world, people } = marketDay("mara", "kai");
  const [mara, kai] = people;
  // With `buyer_supplied` the materials come from Mara, who ordered, and Kai adds the work.
  const wish = { recipe_id: "craft-frame", qty: 1, source_mode: "buyer_supplied" } as const;
  const reward_coins = 20;
  const [purse, wage] = [coins(mara), coins(kai)];
  const posted = act(world, mara, "WORK_ORDER_POST", { ...wish, reward_coins });
  // The message is handed to `expect` so that a refusal shows its reason when the test fails.
  expect(posted.status, posted.message).toBe("ok");
  const [order] = seenBy(world, kai).workOrders!;
  world.leave(mara.account.id);
  goTo(kai, "WORKSHOP");
  const at = { structure_id: stationFor("WORKSHOP").id, machine_id: "MACHINE_WORKBENCH" } as const;
  const terms = { ...at, order_id: order.id, accept_maker_inputs: true };
  // The maker states the reward they were shown. 99 does not match the 20 on the order, so nothing
  // is made and the order stays open for the next try.
  const changed = act(world, kai, "WORK_ORDER_FULFILL", { ...terms, expected_reward_coins: 99 });
  expect(changed.message).toContain("has changed");
  const done = act(world, kai, "WORK_ORDER_FULFILL", { ...terms, expected_reward_coins: reward_coins });
  expect(done.status, done.message).toBe("ok");
  // A fulfilled order is gone and cannot be paid a second time.
  expect(act(world, kai, "WORK_ORDER_FULFILL", terms).code).toBe("NOT_FOUND");
  // The 20 coins that Mara is short of are the 20 that Kai gained: nothing is kept back on the
  // way.
  expect([purse - coins(mara), coins(kai) - wage]).toEqual([reward_coins, reward_coins]);
  // The Frame arrives although Mara is away, and counts as bound to her.
  expect(mara.record.stewardship.boundCounts.FRAME).toBe(1);
  expect(kai.record.stewardship).toMatchObject({ makerCredit: 25, fulfilledOrders: 1 });
  expect(kai.record.deeds, "a fitting was put to use").toEqual(["maker.useful_work"]);
});

// Here the spyglass in her hand is the only one she could give, so the sale is refused. A later
// test lays a plain one beside it, and there the sale goes through.
test("a worn piece is not given away as a plain spyglass", () => {
  const { world, people } = marketDay("mara");
  const [mara] = people;
  const setting_id = setRuby(world, mara);
  expect(act(world, mara, "GEM_EQUIP", { setting_id, equipped: true }).status).toBe("ok");
  const from = { area: "equip", slot: "offhand" } as const;
  const before = coins(mara);
  const sold = act(world, mara, "MARKET_SELL_NPC", { from, qty: 1 });
  expect(sold.message).toContain("one of its kind");
  // The refusal leaves her purse as it was.
  expect(coins(mara)).toBe(before);
});

test("a named piece is made at the Drafting table and goes straight to the market, and outlives its maker’s account, and can be sold on to the Exchange", () => {
  const { world, people } = marketDay("mara", "kai");
  const [mara, kai] = people;
  const station = stationWith("MACHINE_DRAFTING");
  goTo(mara, station.templateId);
  const at = { structure_id: station.id, machine_id: "MACHINE_DRAFTING" } as const;
  // The name has two blanks on purpose; the listing below shows them drawn together into one.
  const wish = { ...at, blueprint_id: "bp-artisan-hatchet", custom_name: "Old  Tom" } as const;
  const piece = { ...wish, finish_id: "gale-etched", list_on_market: true } as const;
  // The bag object itself is kept, not a copy, for the identity check after the refused attempt.
  const { bag } = mara.record;
  expect(act(world, mara, "CREATOR_CRAFT", { ...piece, list_price: 9999 }).status).toBe("error");
  // `toBe` compares identity: the refused price must not even have replaced the bag, let alone
  // used up materials.
  expect(mara.record.bag).toBe(bag);
  const made = act(world, mara, "CREATOR_CRAFT", { ...piece, list_price: 38 });
  expect(made.status, made.message).toBe("ok");
  const [listing] = seenBy(world, kai).marketListings!;
  expect(listing).toMatchObject({ configuredCraft: { customName: "Old Tom", preparingMakerName: "mara" } });

  const sale = act(world, kai, "MARKET_BUY_LISTING", { listing_id: listing.id });
  expect(sale.message).toBe("Bought 1× Old Tom for 38 Crowns. Put it on at any Artisan Drafting Table.");
  // The maker's account goes after the sale. The craft must stay with Kai under its own name, with
  // the maker's id null and the maker's name left out.
  world.forget(mara.account.id);
  const [bought] = seenBy(world, kai).you.configuredCrafts!;
  expect(bought).toMatchObject({ customName: "Old Tom", preparingMakerId: null });
  expect(bought.preparingMakerName).toBeUndefined();

  expect(act(world, kai, "CONFIGURED_CRAFT_EQUIP", { craft_id: bought.id, equipped: true }).status).toBe(
    "ok",
  );
  const { slots } = kai.record.bag;
  // A plain hatchet lies in the bag while the named one is in the hand. The sale must take the one
  // in the hand, which is why the slots are compared again at the end.
  expect(slots.some((stack) => stack?.itemId === "STONE_HATCHET")).toBe(true);
  const from = { area: "equip", slot: "mainhand" } as const;
  expect(act(world, kai, "MARKET_SELL_NPC", { from, qty: 1 }).status).toBe("ok");
  // The record of the craft goes with the item; otherwise a piece without its hatchet would
  // remain.
  expect(kai.record.configuredCrafts, "sold out of the hand").toEqual([]);
  expect(kai.record.bag).toMatchObject({ slots, equipment: { mainhand: null } });
});

test("what was bought stays with whoever picks it up", () => {
  const { world, people } = marketDay("mara", "kai");
  const [mara, kai] = people;
  for (const { record } of people) {
    // Only the first slot keeps a stack, and the storage is emptied, so each of them owns exactly
    // 5 timber.
    record.bag = { ...record.bag, slots: record.bag.slots.map((_, at) => (at > 0 ? null : STACK)) };
    record.houseStorage = { slots: record.houseStorage.slots.map(() => null) };
  }
  // Of Mara's 5 timber 2 were bought and are bound to her; the other 3 are free.
  mara.record.stewardship = { ...mara.record.stewardship, boundCounts: { TIMBER: 2 } };
  expect(act(world, mara, "DROP_ITEM", { from: { area: "bag", index: 0 }, qty: 4 }).status).toBe("ok");
  // Free timber leaves first: of the 4 dropped, 3 are free and 1 is bound, so 1 bound piece stays
  // with her.
  expect(mara.record.stewardship.boundCounts).toEqual({ TIMBER: 1 });
  const [{ id }] = world.record.groundItems;
  expect(act(world, kai, "PICKUP_ITEM", { ground_id: id }).status).toBe("ok");
  // The bound piece from the ground is now bound to Kai. His 1 and Mara's 1 make up the 2 there
  // were at first.
  expect(kai.record.stewardship.boundCounts).toEqual({ TIMBER: 1 });
});

test("a painted Frame stays the same wherever it goes: to the market, into a claim, on the ground, by mail", () => {
  const { world, people } = marketDay("mara", "kai");
  const [mara, kai] = people;
  const isFree = { slots: Array<null>(36).fill(null) };
  // Fills the first `count` slots with one item each and clears the rest along with the storage.
  // It maps over the slots there are, so a higher count just fills the bag.
  const holding = (player: LivePlayer, itemId: "FRAME" | "SPYGLASS", count: number) => {
    const slots = player.record.bag.slots.map((_, at) => (at < count ? { itemId, qty: 1 } : null));
    player.record.bag = { ...player.record.bag, slots };
    player.record.houseStorage = isFree;
  };
  holding(mara, "FRAME", 1);
  holding(kai, "SPYGLASS", 0);
  shapeNewest(mara, "FRAME", 1, { variant: "bowed", finish: "ochre" });
  // This is the look that each stop of the journey is compared with.
  const painted = partsOf(mara);
  const from = { area: "bag", index: 0 } as const;
  expect(act(world, mara, "MARKET_LIST", { from, qty: 1, unit_price: 48 }).status).toBe("ok");
  expect(seenBy(world, mara).marketListings).toHaveLength(1);
  // Without homes, and with the bag filled next, the withdrawn Frame has nowhere to go and must
  // turn into a claim.
  for (const player of people) world.remove([world.homeOf(player.account.id)!]);
  holding(mara, "SPYGLASS", 48);
  act(world, mara, "MARKET_CANCEL", { listing_id: world.record.listings[0].id });
  const [{ id: claim_id }] = seenBy(world, mara).you.pendingClaims!;
  // The bag is emptied again, since collecting the claim needs room for the Frame.
  holding(mara, "SPYGLASS", 0);
  expect(act(world, mara, "PENDING_CLAIM_COLLECT", { claim_id }).status).toBe("ok");
  expect(partsOf(mara)).toEqual(painted);

  act(world, mara, "DROP_ITEM", { from, qty: 1 });
  const [{ id: ground_id }] = seenBy(world, kai).groundItems!;
  expect(act(world, kai, "PICKUP_ITEM", { ground_id }).status).toBe("ok");
  // The look moves along and is not copied: Mara has no parts left once Kai holds them.
  expect([partsOf(mara), partsOf(kai)]).toEqual([[], painted]);

  for (const player of people) goTo(player, "MAILBOX");
  const mailboxId = stationFor("MAILBOX").id;
  // The Frame is Kai's only item, so it lies in slot 0.
  const items = [{ source: "bag", slotIndex: 0, itemId: "FRAME", qty: 1 }];
  const parcel = { mailboxId, recipientUsername: "mara", subject: "Yours", body: "", codCoins: 0, items };
  ask(world, kai, "POST /v1/mail/send-parcel", parcel);
  const { messages } = ask<{ messages: { id: string }[] }>(
    world,
    mara,
    `GET /v1/mail?mailboxId=${mailboxId}`,
  );
  const answer = { mailboxId, decision: "claim", destination: "bag" };
  ask(world, mara, `POST /v1/mail/${messages[0].id}/claim`, answer);
  // Back by mail, the Frame has its first look again, and Kai keeps nothing of it.
  expect([partsOf(mara), partsOf(kai)]).toEqual([painted, []]);
});

test("a store takes as many listings as its tier says", () => {
  const { world, people } = marketDay("mara");
  const [mara] = people;
  const list = () => {
    // The slot is looked up anew for each listing, as earlier ones may have used up a stack.
    const index = mara.record.houseStorage.slots.findIndex((slot) => slot?.itemId === "TIMBER");
    return act(world, mara, "MARKET_LIST", { from: { area: "storage", index }, qty: 1, unit_price: 14 });
  };
  const answers = Array.from({ length: 5 }, list);
  // Tier 1 takes four listings: the fifth attempt finds four already there and is refused.
  expect(answers.map(({ status }) => status)).toEqual(["ok", "ok", "ok", "ok", "error"]);
  // The allowance follows the stores that Mara built herself, so raising the tier of her own lets
  // the fifth listing through.
  world.rebuild(raise(world, mara, "MARKET_STORE")!, { tier: 2 });
  expect(list().status).toBe("ok");
});

test("in a crowded market one sees what one has searched for", () => {
  const { world, people } = marketDay("mara", "kai");
  const [mara, kai] = people;
  const listing = { sellerId: mara.account.id, sellerName: "mara", qty: 1, unitPrice: 4, createdAt: 1 };
  const offer = (itemId: "TIMBER" | "SPYGLASS") => ({ ...listing, id: randomUUID(), itemId });
  // The spyglass comes last of 91 listings, behind 90 of timber, where a cut after the first 64
  // must miss it.
  world.record.listings = [...Array.from({ length: 90 }, () => offer("TIMBER")), offer("SPYGLASS")];
  const shown = () => seenBy(world, kai).marketListings!.map(({ itemId }) => itemId);
  // Without a search all listings rank alike, so the first 64 are shown, and they are all timber.
  expect([shown().length, shown().includes("SPYGLASS")]).toEqual([64, false]);
  ask(world, kai, "POST /v1/market/search", { query: "spyglass", scope: "listings" });
  // After the search the spyglass has rank 0 and timber rank 1, so it is shown together with 63 of
  // timber. The limit stays the same.
  expect([shown().length, shown().includes("SPYGLASS")]).toEqual([64, true]);
});

test("neither of two whom a block parts sees what the other offers and orders, or can take it", () => {
  const { world, people } = marketDay("mara", "kai");
  const [mara, kai] = people;
  const index = mara.record.houseStorage.slots.findIndex((slot) => slot?.itemId === "TIMBER");
  act(world, mara, "MARKET_LIST", { from: { area: "storage", index }, qty: 1, unit_price: 14 });
  act(world, mara, "WORK_ORDER_POST", { recipe_id: "craft-frame", qty: 1, reward_coins: 50 });
  const offered = (player: LivePlayer) => {
    const { marketListings, workOrders } = seenBy(world, player);
    return [marketListings!.length, workOrders!.length];
  };
  expect(offered(kai)).toEqual([1, 1]);
  ask(world, kai, "POST /v1/blocks", { account_id: mara.account.id });
  // The block was made by Kai alone. Mara still sees her own listing and order, while Kai sees
  // neither.
  expect([mara, kai].map(offered)).toEqual([
    [1, 1],
    [0, 0],
  ]);
  // The id is taken from the record, as if Kai had known it from before: hiding the listing is not
  // enough, the purchase must be refused too.
  const [{ id: listing_id }] = world.record.listings;
  expect(act(world, kai, "MARKET_BUY_LISTING", { listing_id }).status).toBe("error");
  // A block does not keep the seller from taking back what is hers.
  expect(act(world, mara, "MARKET_CANCEL", { listing_id }).status).toBe("ok");
});

test("a design of another maker is put on a lantern, which then stays with its holder", () => {
  const { world, people } = marketDay("mara");
  const [mara] = people;
  // Takes the first design for a lantern that Mara may use; the next line makes sure that it comes
  // from someone else.
  const held = seenBy(world, mara).you.creatorEntitlements!.find(({ targetId }) => targetId === "LANTERN")!;
  expect(held.licensorId).not.toBe(mara.account.id);
  const station = stationWith("MACHINE_DRAFTING");
  goTo(mara, station.templateId);
  const at = { structure_id: station.id, machine_id: "MACHINE_DRAFTING" } as const;
  const wish = { ...at, blueprint_id: "bp-artisan-lantern", custom_name: "Beacon" } as const;
  const licensed_product_id = held.productId;
  // Without `list_on_market` the piece stays with its maker, which is the way on which a licensed
  // appearance is put on.
  const made = act(world, mara, "CREATOR_CRAFT", { ...wish, finish_id: "natural", licensed_product_id });
  expect(made.status, made.message).toBe("ok");
  const [{ id: configured_craft_id, licensorName }] = seenBy(world, mara).you.configuredCrafts!;
  expect(licensorName).toBe(held.licensorName);
  goTo(mara, "MARKET_STORE");
  // With another maker's design on it the lantern cannot be listed, even at a store and with a
  // price.
  expect(act(world, mara, "MARKET_LIST", { configured_craft_id, unit_price: 54 }).status).toBe("error");
});

test("who sells a worn spyglass with a gem sells the plain one beside it, and keeps the gem", () => {
  const { world, people } = marketDay("mara");
  const [mara] = people;
  const setting_id = setRuby(world, mara);
  expect(act(world, mara, "GEM_EQUIP", { setting_id, equipped: true }).status).toBe("ok");
  // This is the plain spyglass that can be sold in place of the one with the gem.
  mara.record.bag.slots[0] = { itemId: "SPYGLASS", qty: 1 };
  const sold = act(world, mara, "MARKET_SELL_NPC", { from: { area: "equip", slot: "offhand" }, qty: 1 });
  expect(sold.status, sold.message).toBe("ok");
  const { bag, houseStorage, gemSettings } = mara.record;
  const left = [...bag.slots, ...houseStorage.slots, bag.equipment.offhand];
  // No slot holds a spyglass any more, not even the hand, yet the setting is still hers and merely
  // no longer worn.
  expect(left.filter((slot) => slot?.itemId === "SPYGLASS")).toEqual([]);
  expect(gemSettings).toMatchObject([{ id: setting_id, equipped: false }]);
});

test("bought grain that went through the silo is bound as flour, and as grain no more", () => {
  const { world, people } = marketDay("mara");
  const [mara] = people;
  const { record } = mara;
  const barn = raise(world, mara, "FARM_BARN")!;
  record.position = siteCenter(barn);
  // The silo starts empty, so all the grain that the mill can take from it is the bound grain put
  // in below.
  record.farmSilo = { counts: {} };
  record.bag.slots[0] = { itemId: "CROP_SEA_OAT", qty: 6 };
  record.stewardship = { ...record.stewardship, boundCounts: { CROP_SEA_OAT: 6 } };
  act(world, mara, "SILO_DEPOSIT", { item_id: "CROP_SEA_OAT", qty: 6 });
  const mill = { recipe_id: "barn-mill-flour", structure_id: barn.id, batch_qty: 3 } as const;
  expect(act(world, mara, "BARN_PROCESS", mill).status).toBe("ok");
  // `toEqual` wants this one entry: the 6 bound oats have left the counts, and the 3 flour made
  // from them are bound instead.
  expect(record.stewardship.boundCounts).toEqual({ FARM_FLOUR: 3 });
});

test("bought wood that went into a house no longer keeps its builder from selling their own", () => {
  const { world, people } = marketDay("mara");
  const [mara] = people;
  // Puts the wood into the first slot and empties the others, so the bag holds exactly `qty` of
  // it.
  const wood = (qty: number) => {
    const slots = mara.record.bag.slots.map((_, at) => (at === 0 ? { itemId: "VUROZORE", qty } : null));
    mara.record.bag = { ...mara.record.bag, slots } as typeof mara.record.bag;
  };
  wood(10);
  mara.record.houseStorage = { slots: mara.record.houseStorage.slots.map(() => null) };
  mara.record.stewardship = { ...mara.record.stewardship, boundCounts: { VUROZORE: 10 } };
  const site = raise(world, mara, "CABIN")!;
  // The raised cabin is set back to an open site with nothing paid, so that it takes the wood
  // again.
  const open = world.rebuild(site, { complete: false, paid: { Vurozore: 0, Vudadorov: 0 }, workMs: 0 });
  mara.record.position = siteCenter(open);
  build(world, mara, open.id);
  expect(mara.record.stewardship.boundCounts).toEqual({});
  // The site remembers that the 10 it was paid were bound, while Mara's own count is cleared.
  expect(world.structure(open.id)?.boundPaid).toEqual({ VUROZORE: 10 });
  // These 5 are new and free. Had the old count of 10 stayed, they would pass for bought wood and
  // could not be listed.
  wood(5);
  goTo(mara, "MARKET_STORE");
  const offer = { from: { area: "bag", index: 0 }, qty: 5, unit_price: 7 } as const;
  expect(act(world, mara, "MARKET_LIST", offer).status).toBe("ok");

  // Each slot gets a spyglass, so the wood from the dismantled cabin finds no room in the bag and
  // falls to the ground.
  const slots = mara.record.bag.slots.map(() => ({ itemId: "SPYGLASS", qty: 1 }) as const);
  mara.record.bag = { ...mara.record.bag, slots };
  mara.record.position = siteCenter(open);
  act(world, mara, "BUILD_DISMANTLE", { structure_id: open.id });
  stand(world, mara, 7000, open.id);
  // All 10 come back out of the site still bound, as `boundPaid` had recorded.
  expect(world.record.groundItems.slice(0, 1)).toMatchObject([{ resource: "Vurozore", qty: 10, bound: 10 }]);
  // The bond lies with the wood on the ground and not in Mara's counts, as she has not picked it
  // up.
  expect(mara.record.stewardship.boundCounts, "what lies there is not hers").toEqual({});
});
