/*
 * Plays a market at random and checks deals against the results announced for them. step fills the
 * group up to five and sends one player into #live or #trade. A deal first works out an Offer with
 * the changes it expects by account; #trade presses it, and #compare sets the counts of #fortunes
 * from before and after against those changes. A refusal is a normal outcome, in which nothing may
 * have moved. The methods share the world, which a restart replaces, and the account ids, which
 * outlast it.
 */
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import type { ItemId } from "@brindova/content/items/ids";
import { getMachine, type MachineId, machineWorldPosition } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { PARCEL_POSTAGE_CROWNS, parcelPriceBand } from "@brindova/content/parcels";
import { CRAFT_RECIPES, craftRecipe } from "@brindova/content/recipes/lookup";
import { NPC_MARKET_ITEM_IDS, npcBuyPrice } from "@brindova/content/stats/trader";
import { configuredCraftPriceBand, fairValuePriceBand } from "@brindova/content/stewardship";
import { boughtAmong, hasEnough } from "@brindova/main/inventory/crafting/workplace";
import { listableUnits, sellableStacks } from "@brindova/main/inventory/market/sellable";
import { mailableSlots } from "@brindova/main/social/mail/parcel";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import type { MailMessage } from "@brindova/protocol/rest/mail";
import { barnOutput } from "@brindova/rules/play/farm";
import { siteCenter } from "@brindova/rules/play/sites";
import { boundUnits, ownedUnits } from "@brindova/rules/play/trade/maker";
import { Refusal } from "@brindova/server/refusal";
import { HEAD_START } from "@brindova/server/subjects/headStart";
import { goodsIn } from "@brindova/server/testing/goods";
import { act, ask, emptyWorld, erase, join, pass, restarted, seen } from "@brindova/server/testing/worlds";
import { makerOf } from "@brindova/server/world/makers";
import type { LivePlayer } from "@brindova/server/world/players";
import type { World } from "@brindova/server/world/World";
import { vi } from "vitest";
import { Chance, connect, connected, repack } from "./lives";

const DAY_MS = 86_400_000;
const PLACES = ["bag", "storage"] as const;
/** Fills packs, and counts for nothing. */
const FULL = { itemId: "STONE_HATCHET", qty: 1 } as const;
/**
 * Goods without an owner are counted under this key, such as gifts waiting in the mail, so that
 * they stay in the balance.
 */
const NOBODY = "";

const buildingOf = (template: string) =>
  CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === template)!;
const STORE = buildingOf("MARKET_STORE");
const POST = buildingOf("MAILBOX");
const BARN = buildingOf("FARM_BARN");

/** How much more or less of everything somebody has. */
type Change = Readonly<Record<string, number>>;

/** What the page says about a button before it is pressed. */
interface Offer {
  /**
   * The expected amounts must be worked out before this is called, since it alters the state they
   * are read from.
   */
  press(): void;
  /** By account. */
  changes?: Readonly<Record<string, Change>>;
  /** What may be sold on afterwards: what came from other players may not. */
  own?: Change;
}

/**
 * Gives undefined when the player can't do it, for instance for lack of crowns; the step then ends
 * without a deal.
 */
type Deal = (player: LivePlayer, game: GameState) => Offer | undefined;

/**
 * Traders buy, sell, order, make and mail at random, by what the page shows them. They come and go, stay away for weeks, block
 * each other and delete their accounts, and the server starts anew. Everybody pays and gets what the page has said, and
 * nobody else gains or loses anything.
 */
export class Traders {
  /** What was done at least once. */
  readonly done = new Set<string>();
  readonly #log: string[] = [];
  readonly #chance: Chance;
  #world: World = emptyWorld();
  #people: string[] = [];
  /**
   * Counts up and never down, so the name of a deleted account isn't given out again.
   */
  #names = 0;

  constructor(seed: number) {
    this.#chance = new Chance(seed);
  }

  step(): void {
    // A deletion in #live leaves four people until the next step fills the gap here.
    while (this.#people.length < 5) this.#settle();
    const here = connected(this.#world, this.#people);
    const player = here.length > 0 ? this.#chance.one(here) : connect(this.#world, this.#people[0]);
    if (this.#chance.next() < 0.12) this.#live(player);
    else this.#trade(player);
  }

  #settle(): void {
    const player = join(this.#world, `trader${++this.#names}`);
    HEAD_START.welcome?.(this.#world, player);
    player.record.charStats = { ...player.record.charStats, coins: this.#chance.one([3, 400, 10_000]) };
    // Clears about two slots in five, which makes room for goods, and takes out any filler
    // whatever the draw.
    repack(player, (slot) => (this.#chance.next() < 0.4 || slot?.itemId === FULL.itemId ? null : slot));
    this.#people.push(player.account.id);
  }

  #trade(player: LivePlayer): void {
    // Everybody starts at the store; deals that need another place move the player themselves.
    player.record.position = siteCenter(STORE);
    const name = this.#chance.one(Object.keys(this.#deals));
    const before = this.#fortunes();
    // Must be taken before the press. The function is asked only afterwards, so it has to answer
    // from the state that makerOf found here.
    const own = this.#ownOf(player);
    let offer: Offer | undefined;
    let refusal = "";
    try {
      offer = this.#deals[name](player, seen(this.#world, player));
      offer?.press();
    } catch (error) {
      // A Refusal may come from the press or from working out the offer. Only the first kind
      // leaves an offer behind, and only then are the goods compared. Other errors, those of #fail
      // included, go up.
      if (!(error instanceof Refusal)) throw error;
      refusal = error.message;
    }
    if (!offer) return;
    // After a refusal nothing is promised, so the comparison demands that no account has changed
    // at all.
    const { changes = {}, own: sellable = {} } = refusal ? {} : offer;
    this.#log.push(`${player.account.username} ${name} ${JSON.stringify(changes)} ${refusal}`);
    if (!refusal) this.done.add(name);
    this.#compare(before, (id, what) => changes[id]?.[what] ?? 0);
    const ownNow = this.#ownOf(player);
    for (const [itemId, change] of Object.entries(sellable)) {
      const more = ownNow(itemId) - own(itemId);
      if (more !== change && itemId !== FULL.itemId)
        this.#fail(`may sell ${more} ${itemId} more, not ${change}`);
    }
  }

  /**
   * What a deal leaves out has a meaning too: without changes, no account's total may move, while
   * without own the sellable units aren't looked at.
   */
  readonly #deals: Readonly<Record<string, Deal>> = {
    "buys from the Exchange": (player, { you }) => {
      const item_id = this.#chance.one(NPC_MARKET_ITEM_IDS);
      const qty = this.#chance.one([1, 5]);
      const price = npcBuyPrice(item_id) * qty;
      if (crownsOf(you) < price) return;
      const destination = this.#chance.one(PLACES);
      // Goods from the Exchange aren't bound, so all of them may be sold on: 5 bought at 4 crowns
      // each mean 5 more owned, 5 more sellable and 20 crowns less.
      return {
        press: () => this.#order(player, "MARKET_BUY_NPC", { item_id, qty, destination }),
        changes: { [you.id]: { [item_id]: qty, Crowns: -price } },
        own: { [item_id]: qty },
      };
    },
    "sells to the Exchange": (player, { you }) => {
      const { place: from, itemId, qty: most, price } = this.#chance.one(stacksOf(you));
      const qty = this.#chance.one([1, most]);
      return {
        press: () => this.#order(player, "MARKET_SELL_NPC", { from, qty }),
        changes: { [you.id]: { [itemId]: -qty, Crowns: qty * price } },
      };
    },
    "offers goods": (player, { you }) => {
      const stacks = stacksOf(you);
      const stack = this.#chance.one(stacks);
      const { itemId, place: from } = stack;
      const bound = you.stewardship?.boundCounts[itemId] ?? 0;
      // Bound units can't be listed, so the most on offer may be less than the stack, or even 0.
      const most = listableUnits(stack, stacks, { gemSettings: [], configuredCrafts: [] }, bound);
      if (most === 0) return;
      const qty = this.#chance.one([1, most]);
      const unit_price = fairValuePriceBand(itemId).minPrice;
      // Listed goods count as the seller's until somebody buys, so no changes are promised. They
      // can't be offered twice, though, so the sellable units go down.
      return {
        press: () => this.#order(player, "MARKET_LIST", { from, qty, unit_price }),
        own: { [itemId]: -qty },
      };
    },
    "takes an offer": (player, { you, marketListings = [] }) => {
      const { id: listing_id, sellerId, itemId, qty, unitPrice } = this.#chance.one(marketListings);
      const price = qty * unitPrice;
      // One's own listing is withdrawn instead, which moves nothing between accounts. This also
      // keeps buyer and seller apart for sale.
      if (sellerId === you.id) return { press: () => this.#order(player, "MARKET_CANCEL", { listing_id }) };
      if (crownsOf(you) < price) return;
      const destination = this.#chance.one(PLACES);
      // Goods from another player are bound to the buyer, so the sellable count may not rise.
      return {
        press: () => this.#order(player, "MARKET_BUY_LISTING", { listing_id, destination }),
        changes: sale(you.id, sellerId, { [itemId]: qty }, price),
        own: { [itemId]: 0 },
      };
    },
    "orders work": (player, { you }) => {
      const source_mode = this.#chance.one(["maker_supplied", "buyer_supplied"] as const);
      const recipe = this.#chance.one(CRAFT_RECIPES);
      const blueprint = this.#chance.next() < 0.4 ? this.#chance.one(CREATOR_BLUEPRINTS) : undefined;
      const qty = blueprint ? 1 : this.#chance.one([1, 1, 3]);
      const [itemId, made] = blueprint ? [blueprint.baseItemId, 1] : [recipe.outputItemId, recipe.outputQty];
      // The reward is worked out for the pieces and not the batches: 3 batches of 2 are priced as
      // 6.
      const reward_coins = configuredCraftPriceBand(itemId, qty * made, source_mode).minPrice;
      const isReady = source_mode === "maker_supplied" || hasOwn(you, blueprint ?? recipe, qty);
      if (!isReady || crownsOf(you) < reward_coins) return;
      const order = { recipe_id: recipe.id, qty, reward_coins, source_mode };
      const piece = blueprint && { blueprint_id: blueprint.id, custom_name: "Tom" };
      // No changes are promised: the reward and the material of an open order still count as the
      // buyer's.
      return { press: () => this.#order(player, "WORK_ORDER_POST", { ...order, ...piece }) };
    },
    "sees to an order": (player, { you, workOrders = [] }) => {
      const order = this.#chance.one(workOrders);
      const { id: order_id, buyerId, qty, rewardCoins, sourceMode, outputItemId, blueprintId } = order;
      if (buyerId === you.id) return { press: () => this.#order(player, "WORK_ORDER_CANCEL", { order_id }) };
      const blueprint = CREATOR_BLUEPRINTS.find(({ id }) => id === blueprintId);
      const pattern = blueprint ?? craftRecipe(order.recipeId)!;
      const isOwnWork = sourceMode === "maker_supplied";
      if (isOwnWork && !hasOwn(you, pattern, qty)) return;
      const at = this.#walkTo(player, pattern.requiredMachine);
      const made = "outputQty" in pattern ? qty * pattern.outputQty : 1;
      const used = minus(Object.fromEntries(pattern.inputs.map((input) => [input.itemId, input.qty * qty])));
      // The used material goes off the account of whoever supplied it. For 3 batches that take 2
      // TIMBER each, that side loses 6, while the reward passes from buyer to maker either way.
      const [maker, buyer] = isOwnWork ? [used, {}] : [{}, used];
      return {
        press: () =>
          this.#order(player, "WORK_ORDER_FULFILL", { order_id, ...at, accept_maker_inputs: true }),
        changes: {
          [you.id]: { ...maker, Crowns: rewardCoins },
          [buyerId]: { ...sum(buyer, { [outputItemId]: made }), Crowns: -rewardCoins },
        },
      };
    },
    "sends a parcel": (player, { you }) => {
      const { unboundMax, itemId, source, slotIndex } = this.#chance.one(
        mailableSlots(you).filter((slot) => slot.unboundMax > 0),
      );
      const items = [{ source, slotIndex, itemId: itemId as ItemId, qty: this.#chance.one([1, unboundMax]) }];
      const codCoins = this.#chance.one([0, parcelPriceBand(items).minPrice]);
      if (crownsOf(you) < PARCEL_POSTAGE_CROWNS) return;
      const recipientUsername = this.#world.playerWith(this.#chance.one(this.#people))!.account.username;
      const parcel = { recipientUsername, subject: "Hello", body: "", codCoins, items };
      const postage = { Crowns: -PARCEL_POSTAGE_CROWNS };
      // A gift is nobody's until it is taken.
      const goods = { [itemId]: codCoins > 0 ? 0 : items[0].qty };
      // With a price to collect, the goods stay the sender's until it is paid, so their change is
      // 0. A gift of 4 takes 4 from the sender and puts 4 under NOBODY.
      return {
        press: () => this.#mail(player, "POST /v1/mail/send-parcel", parcel),
        changes: { [you.id]: { ...minus(goods), ...postage }, [NOBODY]: goods },
      };
    },
    "sees to a parcel": (player, { you }) => {
      player.record.position = siteCenter(POST);
      const inbox = `GET /v1/mail?mailboxId=${POST.id}&folder=inbox&limit=30`;
      const { messages } = ask<{ messages: MailMessage[] }>(this.#world, player, inbox);
      const waiting = messages.filter(({ parcel }) => parcel.status === "pending");
      const { id, senderId, parcel } = this.#chance.one(waiting);
      const { codCoins, items } = parcel;
      const decision = this.#chance.one(["claim", "claim", "decline"]);
      if (decision === "claim" && crownsOf(you) < codCoins) return;
      const goods = Object.fromEntries(items.map(({ itemId, qty }) => [itemId, qty]));
      const answer = { decision, destination: this.#chance.one(PLACES) };
      const holder = codCoins > 0 ? senderId : NOBODY;
      const taker = decision === "claim" ? you.id : senderId;
      // There are four cases. A parcel with a price is a sale by the sender when claimed; when
      // declined it was still the sender's, and nothing changes. A gift goes from NOBODY to the
      // player when claimed and from NOBODY to the sender when declined, both at a price of 0.
      return {
        press: () => this.#mail(player, `POST /v1/mail/${id}/claim`, answer),
        changes: taker === holder ? {} : sale(taker, holder, goods, codCoins),
        own: taker === you.id && codCoins > 0 ? { [items[0].itemId]: 0 } : {},
      };
    },
    "uses the silo": (player, { you }) => {
      const silo = this.#world.ownedBy(you.id).find(({ templateId }) => templateId === "FARM_SILO")!;
      player.record.position = siteCenter(silo);
      const item_id = this.#chance.one(FARM_ITEM_IDS);
      const kind = this.#chance.one(["SILO_DEPOSIT", "SILO_WITHDRAW"] as const);
      // What lies in the silo still counts as its owner's, so neither direction promises a change,
      // and the sellable units stay the same too.
      return { press: () => this.#order(player, kind, { item_id, qty: 3 }), own: { [item_id]: 0 } };
    },
    "works at the barn": (player, { you }) => {
      player.record.position = siteCenter(BARN);
      const recipe = this.#chance.one(BARN_RECIPES);
      const { id: recipe_id, inputs, outputItemId } = recipe;
      const own = this.#ownOf(player);
      const made = barnOutput(recipe, 1);
      // The product may be sold on only if unbound units cover each input. With 3 needed, 2
      // unbound and 1 bound, it can still be made but adds nothing to what may be sold.
      const isOwn = inputs.every(({ itemId, qty }) => own(itemId) >= qty);
      const used = minus(Object.fromEntries(inputs.map(({ itemId, qty }) => [itemId, qty])));
      return {
        press: () => this.#order(player, "BARN_PROCESS", { recipe_id, structure_id: BARN.id }),
        changes: { [you.id]: sum(used, { [outputItemId]: made }) },
        own: { [outputItemId]: isOwn ? made : 0 },
      };
    },
    "collects a claim": (player) => {
      const { id: claim_id } = this.#chance.one(player.record.pendingClaims);
      const destination = this.#chance.one(PLACES);
      // A pending claim already counts as the player's, so collecting it changes no total.
      return { press: () => this.#order(player, "PENDING_CLAIM_COLLECT", { claim_id, destination }) };
    },
  };

  #live(player: LivePlayer): void {
    const { account, record } = player;
    const deeds: Readonly<Record<string, () => void>> = {
      leaves: () => this.#world.leave(account.id),
      "wakes somebody": () => void connect(this.#world, this.#chance.one(this.#people)),
      waits: () => {
        vi.setSystemTime(Date.now() + this.#chance.one([1, 8, 31]) * DAY_MS);
        pass(this.#world, 2000);
      },
      "sees a new start": () => {
        this.#world = restarted(this.#world);
        for (const id of this.#people) if (this.#chance.next() < 0.8) connect(this.#world, id);
      },
      "fills the pack": () => repack(player, (slot) => slot ?? FULL),
      "empties the pack": () => repack(player, (slot) => (slot?.itemId === FULL.itemId ? null : slot)),
      "blocks somebody": () => {
        const others = this.#people.filter((id) => id !== account.id);
        // Works as a switch: a player who has blocked somebody unblocks them, another blocks one
        // at random.
        record.blocked = record.blocked?.length ? [] : [this.#chance.one(others)];
      },
      "deletes the account": () => {
        erase(this.#world, player);
        this.#people = this.#people.filter((id) => id !== account.id);
      },
    };
    const name = this.#chance.one(Object.keys(deeds));
    this.#log.push(`${account.username} ${name}`);
    const before = this.#fortunes();
    deeds[name]();
    // Gifts come home, or are left to whom they were for.
    const gifts = before.get(NOBODY) ?? {};
    // Returning the change itself allows it, returning 0 forbids it. With 5 of something waiting
    // as gifts, somebody may gain up to 5, while a gain of 6 fails, and so does a loss by a person
    // who remains. What happens to NOBODY and to erased accounts is left open.
    this.#compare(before, (id, what, change) => {
      const isGift = change > 0 && change <= (gifts[what] ?? 0);
      return isGift || id === NOBODY || !this.#people.includes(id) ? change : 0;
    });
  }

  #compare(
    before: ReadonlyMap<string, Change>,
    promised: (id: string, what: string, change: number) => number,
  ): void {
    const after = this.#fortunes();
    // Both sides are needed: whoever has lost everything is missing from after, and whoever had
    // nothing is missing from before.
    for (const id of new Set([...before.keys(), ...after.keys()])) {
      // This subtracts before from after: 2 TIMBER now against 5 TIMBER and 1 BRICK then gives -3
      // and -1.
      const changes = sum(after.get(id) ?? {}, minus(before.get(id) ?? {}));
      for (const [what, change] of Object.entries(changes)) {
        const due = promised(id, what, change);
        if (change !== due && what !== FULL.itemId)
          this.#fail(`${this.#world.nameOf(id) ?? "nobody"} got ${change} ${what}, not ${due}`);
      }
    }
  }

  /** What everybody has, wherever it lies. */
  #fortunes(): ReadonlyMap<string, Change> {
    const fortunes = new Map<string, Record<string, number>>();
    // The record goes in without its structures, so the buildings themselves count for nobody.
    for (const { owner = NOBODY, what, qty } of goodsIn({ ...this.#world.record, structures: [] })) {
      const own = fortunes.get(owner) ?? {};
      own[what] = (own[what] ?? 0) + qty;
      fortunes.set(owner, own);
    }
    return fortunes;
  }

  #ownOf(player: LivePlayer): (itemId: string) => number {
    const maker = makerOf(this.#world, player);
    return (itemId) => ownedUnits(maker, itemId) - boundUnits(maker, itemId);
  }

  #walkTo({ record }: LivePlayer, machineId: string): { structure_id: string; machine_id: MachineId } {
    const machine = getMachine(machineId)!;
    const building = CRAFT_QUARTER_BUILDINGS.find(({ machines }) =>
      machines.some((one) => one === machineId),
    )!;
    record.position = machineWorldPosition(building, machine);
    return { structure_id: building.id, machine_id: machineId as MachineId };
  }

  #mail(player: LivePlayer, call: string, body: object): void {
    player.record.position = siteCenter(POST);
    ask(this.#world, player, call, { mailboxId: POST.id, ...body });
  }

  #order<Kind extends CommandKind>(player: LivePlayer, kind: Kind, payload: CommandPayloads[Kind]): void {
    const { status, code = "", message = "" } = act(this.#world, player, kind, payload);
    // SERVER_BUSY ends the whole run, as #trade passes a plain error on. Other bad answers become
    // a Refusal, which #trade takes as a normal end of the deal.
    if (code === "SERVER_BUSY") this.#fail(`${kind} failed`);
    if (status !== "ok") throw new Refusal("INVALID_STATE", message);
  }

  #fail(why: string): never {
    throw new Error(`${why}, after:\n${this.#log.slice(-20).join("\n")}`);
  }
}

const crownsOf = ({ characterStats }: GameState["you"]) => characterStats?.coins ?? 0;

const stacksOf = ({ bag, houseStorage, characterStats, knowledge }: GameState["you"]) =>
  sellableStacks(bag!, houseStorage, characterStats!.attributes.per, knowledge!);

/** Whether there is enough to make it for somebody else. */
function hasOwn(
  { bag, houseStorage, stewardship }: GameState["you"],
  { inputs }: { inputs: readonly { itemId: string; qty: number }[] },
  times: number,
): boolean {
  const stock = { bag: bag!, houseStorage, hasBuiltHouse: true, boundCounts: stewardship?.boundCounts };
  // The amounts are for the whole order: 2 of an item for 3 batches make 6. Having them isn't
  // enough, as none may count as bought from others.
  const needed = inputs.map(({ itemId, qty }) => ({ itemId, needed: qty * times }));
  return hasEnough(stock, needed) && !boughtAmong(stock, needed);
}

const minus = (change: Change): Change =>
  Object.fromEntries(Object.entries(change).map(([what, qty]) => [what, -qty]));

function sum(one: Change, other: Change): Change {
  const all: Record<string, number> = { ...one };
  for (const [what, qty] of Object.entries(other)) all[what] = (all[what] ?? 0) + qty;
  return all;
}

/**
 * Whatever one side gains the other loses. Buyer and seller must differ, because with the same id
 * twice the second entry would replace the first; the callers see to that beforehand.
 */
const sale = (buyer: string, seller: string, goods: Change, price: number) => ({
  [buyer]: { ...goods, Crowns: -price },
  [seller]: { ...minus(goods), Crowns: price },
});
