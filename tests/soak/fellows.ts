/*
 * Drives a whole server world with random deeds and keeps the books on all goods in it. A step
 * picks a connected player and tries deeds until one is not refused, and the goods are counted
 * before and after each try. A deed that is meant to create or use up something says so in a
 * shared field, which the comparison takes into account. Deeds reach the server as REST calls or
 * as commands, and a refusal from either arrives as a Refusal. The parting comes last, since it
 * hands out coins and empties packs without counting.
 */
import { randomUUID } from "node:crypto";
import { BASE_BAG_SLOTS } from "@brindova/content/items/types";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { parcelPriceBand } from "@brindova/content/parcels";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import type { MailMessage } from "@brindova/protocol/rest/mail";
import { dismantleDurationMs } from "@brindova/rules/game/dismantling";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "@brindova/server/refusal";
import type { GuildRecord } from "@brindova/server/subjects/guilds/records";
import { GUILD_START } from "@brindova/server/subjects/guilds/start";
import { HEAD_START, raise } from "@brindova/server/subjects/headStart";
import { standInside } from "@brindova/server/subjects/house/door";
import { counted, founderOf, goodsIn, lastOf } from "@brindova/server/testing/goods";
import {
  act,
  ask,
  emptyWorld,
  erase,
  join,
  pass,
  restarted,
  seen,
  stand,
} from "@brindova/server/testing/worlds";
import { comeOut } from "@brindova/server/world/aside";
import { machinesIn } from "@brindova/server/world/buildings";
import type { LivePlayer } from "@brindova/server/world/players";
import type { PlacedStructure } from "@brindova/server/world/records";
import type { World } from "@brindova/server/world/World";
import { vi } from "vitest";
import { Chance, connect, connected, repack } from "./lives";

const DAY_MS = 86_400_000;
const POST = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "MAILBOX")!;
const DISH = "SEASALT_RATION";
const SCROLL = "SCROLL_SKILL_CLEAN_FELLING";
const GOODS = [
  "VUROZORE",
  "SHORESTONE",
  "VUDADOROV",
  "FRAME",
  "SPYGLASS",
  "FARM_FLOUR",
  "RUBY",
  DISH,
  SCROLL,
] as const;
const LETTERS = ["letter", "friend_request", "group_invite", "guild_invite"];
const LOOM = { VUROZORE: 8, SHORESTONE: 2, VUDADOROV: 1 };
const FULL = { itemId: "STONE_HATCHET", qty: 1 } as const;

type Counts = Readonly<Record<string, number>>;
type Deed = (player: LivePlayer) => void;

/** Half of what a Chapterhouse was built of comes back. */
const salvaged = ({ paid, paidStone }: PlacedStructure): Counts => ({
  VUROZORE: -Math.floor(paid.Vurozore / 2),
  SHORESTONE: -Math.floor(paidStone / 2),
  VUDADOROV: -Math.floor(paid.Vudadorov / 2),
});

/**
 * Five people found guilds and cities, order and send each other goods and make friends, at random. They come and go, stay
 * away for weeks and delete their accounts, and the server starts anew. After every step nothing is lost or doubled; in the
 * end all collect what is theirs and leave everything.
 */
export class Fellows {
  /** What was done at least once. */
  readonly done = new Set<string>();
  /**
   * Refused deeds are logged as well, and a failure prints the last twenty entries.
   */
  readonly #log: string[] = [];
  readonly #chance: Chance;
  #world: World = emptyWorld();
  #people: string[] = [];
  /**
   * It only goes up, so a newcomer never gets the name of somebody who deleted the account.
   */
  #names = 0;
  /** What goes with the latest deed, and may. */
  #used: Counts = {};

  constructor(seed: number) {
    this.#chance = new Chance(seed);
    // Only these first five get the guild welcome. Those who replace deleted accounts later come
    // through #settle alone.
    for (let count = 0; count < 5; count++) GUILD_START.welcome?.(this.#world, this.#settle());
    for (const guild of Object.values(this.#world.record.guilds)) guild.joinPolicy = "open";
  }

  #settle(): LivePlayer {
    const player = join(this.#world, `fellow${++this.#names}`);
    HEAD_START.welcome?.(this.#world, player);
    this.#raiseWorkshop(player);
    // This replaces the whole pack. The goods go round in order: with nine kinds, slot 0 and slot
    // 9 both hold VUROZORE, and slots past the base size are emptied.
    repack(player, (_, index) =>
      index < BASE_BAG_SLOTS ? { itemId: GOODS[index % GOODS.length], qty: 1 } : null,
    );
    this.#people.push(player.account.id);
    return player;
  }

  /** It cost nothing. */
  #raiseWorkshop(player: LivePlayer): void {
    const workshop = raise(this.#world, player, "WORKSHOP");
    // With nothing paid, taking the Workshop down gives nothing back, which is why that deed
    // declares no change in the count.
    if (workshop) this.#world.rebuild(workshop, { paid: { Vurozore: 0, Vudadorov: 0 }, paidStone: 0 });
  }

  /** Something that can be done as things stand. */
  step(): void {
    // When everybody is away, the first of the people is connected. There is one, as each step
    // ends with five.
    const player =
      this.#here.length > 0 ? this.#chance.one(this.#here) : connect(this.#world, this.#people[0]);
    // Each refusal moves the clock on by 20 seconds, so a deed refused only for being too soon can
    // succeed on a later try.
    while (!this.#try(player)) vi.setSystemTime(Date.now() + 20_000);
    if (this.#people.length < 5) this.#settle();
    // The deed may have sent the player away or deleted the account, and then there is nobody to
    // look after.
    if (this.#here.includes(player)) seen(this.#world, player);
  }

  #try(player: LivePlayer): boolean {
    // One try in twenty is drawn from the rarer turns, which upset far more than the daily deeds.
    const deeds = this.#chance.next() < 0.05 ? this.#turns : this.#deeds;
    const name = this.#chance.one(Object.keys(deeds));
    // Deleting an account takes its goods along. They are left out of the first count, so that the
    // rest has to come out equal.
    const before = this.#count(name === "deletes the account" ? player.account.id : undefined);
    // Deeds set this only after their call has returned. A refused deed therefore leaves it empty,
    // and has to leave every count as it was.
    this.#used = {};
    let refusal: string | undefined;
    try {
      deeds[name](player);
      this.done.add(name);
    } catch (error) {
      // Only a Refusal is an ordinary outcome. Any other error ends the run.
      if (!(error instanceof Refusal)) throw error;
      refusal = error.message;
    }
    this.#log.push(`${player.account.username} ${name}${refusal ? `: ${refusal}` : ""}`);
    const after = this.#count();
    // The keys of both counts are needed: something that existed only before, or appears only
    // after, would otherwise go unnoticed.
    for (const what of Object.keys({ ...before, ...after })) {
      const [had = 0, has = 0] = [before[what], after[what]];
      // A positive number in #used is a loss, a negative one a gain. With 500 Crowns before and 2
      // used, 498 must remain; with 10 of something and -3 used, there must be 13.
      if (had - (this.#used[what] ?? 0) !== has) this.#fail(`there were ${had} ${what}, and are ${has}`);
    }
    return refusal === undefined;
  }

  /** Everything that there is, but what goes with somebody's account. */
  #count(leaving?: string): Counts {
    // A Chapterhouse ends with its guild.
    const goods = goodsIn({ ...this.#world.record, structures: this.#workshops });
    // Without a leaving account every piece counts, those without an owner included.
    return counted(goods.filter(({ owner }) => owner === undefined || owner !== leaving));
  }

  readonly #deeds: Readonly<Record<string, Deed>> = {
    "founds a guild": (player) => {
      const name = `Guild ${this.#chance.below(1000)}`;
      this.#guild(player, "", { name, tag: `G${this.#chance.below(1000)}`, joinPolicy: "open" });
    },
    "joins a guild": (player) => {
      // A guild that is still forming takes signatures, any other takes members.
      const { id, status } = this.#chance.one(Object.values(this.#world.record.guilds));
      this.#guild(player, `/${id}/${status === "forming" ? "cosign" : "join"}`);
    },
    "builds a Chapterhouse": (player) => {
      comeOut(this.#world, player);
      const [x, y] = [player.record.position.x, player.record.position.y].map((at) =>
        Math.floor(at / TILE_SIZE),
      );
      const guild = this.#guildOf(player);
      this.#guild(player, `/${guild.id}/chapterhouse`, { action: "place", x: x + 2, y: y - 2 });
      // The building is completed at once and the rank is set by hand, so that deeds which need a
      // Chapterhouse can follow without a long wait.
      this.#world.finish(this.#world.structure(guild.chapterhouseId!)!);
      guild.rank = 2;
    },
    "changes a role": (player) => {
      // Artisan stands twice in the list and so comes up half the time.
      const role = this.#chance.one(["steward", "artisan", "artisan", "member"]);
      this.#guild(player, `/${this.#guildOf(player).id}/roles`, { targetId: this.#mate(player), role });
    },
    "gives to the Trust": (player) => this.#work(player, "station", { action: "donate", quantity: 25 }),
    "fills the Depot": (player) =>
      this.#work(player, "station", { action: "deposit", itemId: this.#chance.one(GOODS), quantity: 1 }),
    "takes from the Depot": (player) =>
      this.#work(player, "station", { action: "withdraw", itemId: this.#chance.one(GOODS), quantity: 1 }),
    "orders goods": (player) => {
      const itemId = this.#chance.one(GOODS);
      // The lowest price of the band is still within it, and costs the Trust or the buyer least.
      const pricePerUnit = fairValuePriceBand(itemId).minPrice;
      this.#work(player, "work-orders", {
        action: "post",
        itemId,
        quantity: 1 + this.#chance.below(3),
        pricePerUnit,
      });
    },
    "sees to an order": (player) => {
      const { _id, requesterAccountId, claimedByAccountId } = this.#chance.one(
        this.#guildOf(player).workOrders,
      );
      const { id } = player.account;
      const mine = claimedByAccountId === id ? "fulfill" : "claim";
      // Being the requester goes first: one's own order is cancelled, whoever has claimed it.
      // Otherwise an order claimed by the player is fulfilled, and any other is claimed.
      const action = requesterAccountId === id ? "cancel" : mine;
      this.#work(player, "work-orders", { action, orderId: _id });
    },
    "collects from the guild": (player) => this.#recover(player),
    "serves a dish": (player) => this.#work(player, "station", { action: "feast", itemId: DISH }),
    dines: (player) => {
      // Serving a dish declares no loss, so it still counts while it stands on the table. It is
      // gone only when somebody dines.
      this.#work(player, "station", { action: "dine" });
      this.#used = { [DISH]: 1 };
    },
    "leaves a scroll": (player) => this.#work(player, "station", { action: "archive", scrollId: SCROLL }),
    "pledges the guild to a city": (player) => {
      const cityId = this.#chance.one(this.#world.record.cities).id;
      this.#work(player, "patronage", { action: "pledge", cityId });
    },
    "gives the guild's Crowns to its city": (player) =>
      this.#work(player, "patronage", { action: "donate", crowns: 25 }),

    "sends a parcel": (player) => {
      const source = this.#chance.one(["bag", "storage"]);
      const { slots } = source === "bag" ? player.record.bag : player.record.houseStorage;
      // Each filled slot is taken with a chance of one in five. With three filled slots none is
      // taken about half the time (0.8 cubed is 0.512); the index is then -1, the stack undefined,
      // and the deed ends as done without sending anything.
      const slotIndex = slots.findIndex((slot) => slot && this.#chance.next() < 0.2);
      const stack = slots[slotIndex];
      if (!stack) return;
      const items = [{ source, slotIndex, itemId: stack.itemId, qty: 1 }];
      // Half of the parcels are free to the recipient, the others ask for the lowest price allowed
      // for these items.
      const codCoins = this.#chance.one([0, parcelPriceBand(items).minPrice]);
      this.#mail(player, "send-parcel", { ...this.#letter(), codCoins, items });
      // The two Crowns for sending leave the world. The item itself still counts while it is in
      // the post.
      this.#used = { Crowns: 2 };
    },
    "writes a letter": (player) =>
      this.#mail(player, "send", { ...this.#letter(), kind: this.#chance.one(LETTERS) }),
    "answers the mail": (player) => this.#answer(player, this.#chance.one(this.#inbox(player))),
    "collects a claim": (player) => this.#collect(player),

    "founds a city": (player) =>
      this.#order(player, "CITY_FOUND", { name: `City ${this.#chance.below(1000)}` }),
    "joins a city": (player) =>
      this.#order(player, "CITY_JOIN", { city_id: this.#chance.one(this.#world.record.cities).id }),
    "gives to the city": (player) =>
      this.#order(player, "CITY_TREASURY_DONATE", { city_id: this.#cityOf(player).id, coins: 100 }),
    "asks for goods": (player) => {
      const item_id = this.#chance.one(GOODS);
      const unit_reward = fairValuePriceBand(item_id).minPrice;
      const city_id = this.#cityOf(player).id;
      this.#order(player, "CITY_CONTRACT_POST", { city_id, item_id, qty: 2, unit_reward });
    },
    "delivers goods": (player) => {
      const { id, contracts } = this.#cityOf(player);
      const contract = this.#chance.one(contracts);
      this.#order(player, "CITY_CONTRACT_DELIVER", { city_id: id, contract_id: contract.id, qty: 1 });
      // What is delivered to a city is used up, while the reward only changes hands.
      this.#used = { [contract.itemId]: 1 };
    },

    // Without wood and stone it is never finished, and its price stays in the treasury.
    "gives to a landmark": (player) => {
      const gift = { project_id: "TOWN_HALL", glass: 1 } as const;
      this.#order(player, "CITY_PROJECT_CONTRIBUTE", { city_id: this.#cityOf(player).id, ...gift });
      this.#used = { VUDADOROV: 1 };
    },

    "gives to a Workshop": (player) => {
      const { id: structure_id } = this.#walkTo(player, this.#chance.one(this.#workshops));
      // The item and its quantity, one to four, are random, so many gifts are not what the loom
      // needs.
      const contributions = [{ item_id: this.#chance.one(GOODS), qty: 1 + this.#chance.below(4) }];
      const gift = { structure_id, machine_id: "MACHINE_LOOM", contributions } as const;
      this.#order(player, "MACHINE_CONTRIBUTE", gift);
      const { builtIn = [], ...workshop } = this.#world.structure(structure_id)!;
      // Until the loom stands, gifts are only held in the Workshop and still count.
      if (!machinesIn(workshop).includes("MACHINE_LOOM")) return;
      // Others keep a right to what they gave.
      const others = Object.values(builtIn.at(-1) ?? {}).map(({ given }) => given);
      // Once it stands, its price is gone except for what others gave. If they gave 3 VUROZORE and
      // 1 SHORESTONE, the loss is 5 VUROZORE, 1 SHORESTONE and 1 VUDADOROV. With no others it is
      // the full 8, 2 and 1.
      const left = Object.entries(LOOM).map(([itemId, qty]) => {
        return [itemId, others.reduce((sum, given) => sum - (given[itemId] ?? 0), qty)];
      });
      this.#used = Object.fromEntries(left);
    },
    "takes down a Workshop": (player) => {
      const own = this.#workshops.filter(({ ownerId }) => ownerId === player.account.id);
      const { id: structure_id } = this.#walkTo(player, this.#chance.one(own));
      this.#order(player, "BUILD_DISMANTLE", { structure_id });
      // The player stays by the building while the time runs, and it has to be gone afterwards.
      stand(this.#world, player, 7000, structure_id);
      if (this.#world.structure(structure_id)) this.#fail("a Workshop stands for ever");
      // A new one is raised so that the player has a Workshop again for later deeds.
      this.#raiseWorkshop(player);
    },

    "changes a friendship": (player) => {
      // Request stands twice, so that friendships begin more often than each other action comes
      // up. The person chosen can be the player too.
      const action = this.#chance.one(["request", "request", "accept", "decline", "cancel", "remove"]);
      this.#call(player, "POST /v1/friends", { account_id: this.#chance.one(this.#people), action });
    },
    "leaves the Group": (player) => this.#order(player, "FLOTILLA_LEAVE", {}),
  };

  /** What happens now and then. */
  readonly #turns: Readonly<Record<string, Deed>> = {
    "hands over the guild": (player) =>
      this.#guild(player, `/${this.#guildOf(player).id}/transfer`, { targetId: this.#mate(player) }),
    "takes down the Chapterhouse": (player) => {
      const guild = this.#guildOf(player);
      const house = this.#walkTo(player, this.#chance.one(this.#world.ownedBy(guild.id)));
      this.#order(player, "BUILD_DISMANTLE", { structure_id: house.id });
      stand(this.#world, player, dismantleDurationMs(house.templateId) + 1000, house.id);
      if (this.#world.structure(house.id)) this.#fail("a Chapterhouse stands for ever");
      // The house was fetched before it came down, so what was paid for it can still be read.
      // Since its materials were not counted while it stood, what comes back is a gain: of 7 paid,
      // 3 return.
      this.#used = salvaged(house);
    },
    "removes a member": (player) =>
      this.#guild(player, `/${this.#guildOf(player).id}/kick`, { targetId: this.#mate(player) }),
    "leaves the guild": (player) => this.#leaveGuild(player),
    "goes away": ({ account }) => this.#world.leave(account.id),
    "wakes somebody": () => void connect(this.#world, this.#chance.one(this.#people)),
    "wakes everybody": () => {
      for (const id of this.#people) connect(this.#world, id);
    },
    "waits a day": () => this.#wait(1),
    "waits a week": () => this.#wait(8),
    "waits a month": () => this.#wait(31),
    "sees a new start": () => {
      // The count is taken in the old world before and in the new one after, so whatever a restart
      // forgets shows up as lost. Everything must reach the world through this field, never
      // through a kept reference.
      this.#world = restarted(this.#world);
    },
    "fills the pack": (player) => {
      // The hatchets come from nowhere, and their number depends on the empty slots. With 3 before
      // and 10 after, #used becomes -7 and the books balance. Slots already filled stay as they
      // are.
      const before = this.#count()[FULL.itemId] ?? 0;
      repack(player, (slot) => slot ?? FULL);
      this.#used = { [FULL.itemId]: before - (this.#count()[FULL.itemId] ?? 0) };
    },
    "blocks somebody": (player) =>
      this.#call(player, "POST /v1/blocks", { account_id: this.#chance.one(this.#people) }),
    "deletes the account": (player) => {
      erase(this.#world, player);
      // With the id gone, the step settles a newcomer in the free place.
      this.#people = this.#people.filter((id) => id !== player.account.id);
    },
  };

  /** All collect what is theirs and leave everything, however things stand. */
  part(): void {
    for (const id of this.#people) connect(this.#world, id);
    for (const player of this.#here) {
      const { record } = player;
      let steps = 0;
      do {
        // Each round should end one thing, so five hundred rounds without an end mean that
        // something keeps coming back.
        if (++steps > 500) this.#fail(`${player.account.username} never comes to an end`);
        // An empty pack and plenty of coins before each round keep lack of room or money from
        // stopping a claim.
        repack(player, () => null);
        record.charStats = { ...record.charStats, coins: 100_000 };
      } while (this.#endOne(player));
    }
    this.#wait(8);
    const { guilds, crews, mail } = this.#world.record;
    // Nobody acts after the eight days, so any parcel still pending, and any guild or Group still
    // there, counts as left over.
    const isWaiting = mail.some(({ parcel }) => parcel.status === "pending");
    const left = [...Object.keys(guilds), ...Object.keys(crews)];
    if (isWaiting || left.length > 0) this.#fail("something is left over");
  }

  /** Answers whether there was anything to end. */
  #endOne(player: LivePlayer): boolean {
    const { record, account } = player;
    const guild = this.#world.record.guilds[record.guildId ?? ""];
    // Everything is read anew in each round. What one ending brings, such as goods from a guild
    // just left, is thus found and collected in the next.
    const [letter] = this.#inbox(player);
    const [friend] = this.#call<InvitationsDirectory>(player, "GET /v1/invitations").friends;
    if (record.pendingClaims.length > 0) this.#collect(player);
    else if (record.guildDeliveries.length > 0 || record.guildRefunds > 0) this.#recover(player);
    else if (letter?.parcel.status === "pending") {
      this.#mail(player, `${letter.id}/claim`, { decision: "claim", destination: "bag" });
    } else if (letter) this.#throwAway(player, letter);
    else if (guild) {
      // A leader with fellows first makes the heir a plain member, then hands the guild over, and
      // only then leaves. With nobody else there, the leader just leaves and the guild ends.
      const heir = guild.members.find(({ accountId }) => accountId !== account.id);
      const isLeader = guild.members.some(
        ({ accountId, role }) => accountId === account.id && role === "guildmaster",
      );
      if (heir && isLeader) {
        const targetId = heir.accountId;
        this.#guild(player, `/${guild.id}/roles`, { targetId, role: "member" });
        this.#guild(player, `/${guild.id}/transfer`, { targetId });
      }
      this.#leaveGuild(player);
    } else if (this.#world.record.crews[record.crewId]) this.#order(player, "FLOTILLA_LEAVE", {});
    else if (friend) {
      const { accountId: account_id, state, incoming } = friend;
      // A request that came in is declined, one the player sent is cancelled, and a friendship
      // already accepted is removed instead.
      const answer = incoming ? "decline" : "cancel";
      this.#call(player, "POST /v1/friends", {
        account_id,
        action: state === "accepted" ? "remove" : answer,
      });
    } else return false;
    return true;
  }

  #leaveGuild(player: LivePlayer): void {
    const guild = this.#guildOf(player);
    // All this is looked up before the call, because guild and house may no longer be found once
    // the last member has left.
    const isLast = lastOf(guild) !== undefined;
    const founder = founderOf(this.#world.record, guild);
    const house = this.#world.structure(guild.chapterhouseId ?? "");
    this.#guild(player, `/${guild.id}/leave`);
    if (!isLast) return;
    // What is held in Trust ends with the guild, and half of what its house was built of comes back.
    this.#used = {
      Crowns: founder ? 0 : guild.trustCrowns,
      ...(house && salvaged(house)),
    };
  }

  #recover(player: LivePlayer): void {
    const { guildDeliveries, guildRefunds } = player.record;
    // One wish stands for one delivery, and an empty one for the refunds. Two deliveries and a
    // refund give three wishes to choose from.
    const wish = this.#chance.one([
      ...guildDeliveries.map(({ _id }) => ({ deliveryId: _id })),
      ...(guildRefunds ? [{}] : []),
    ]);
    this.#guild(player, "/recover", wish);
  }

  #collect(player: LivePlayer): void {
    const { id: claim_id } = this.#chance.one(player.record.pendingClaims);
    this.#order(player, "PENDING_CLAIM_COLLECT", {
      claim_id,
      destination: this.#chance.one(["bag", "storage"]),
    });
  }

  #guild(player: LivePlayer, path: string, body: object = {}): void {
    // Every call gets a new actionId, so none passes for a repeat of an earlier one.
    this.#call(player, `POST /v1/guilds${path}`, { actionId: randomUUID(), ...body });
  }

  /** In the Chapterhouse, where all stations are at hand. */
  #work(player: LivePlayer, path: string, wish: object): void {
    const { id, chapterhouseId } = this.#guildOf(player);
    const house = {
      homeId: id,
      structureId: chapterhouseId,
      buildingTemplate: "GUILD_CHAPTERHOUSE",
    } as const;
    comeOut(this.#world, player);
    // The place outside is noted before the position is overwritten with one inside the house.
    player.record.outside = player.record.position;
    // Without a Chapterhouse the call is made all the same, and the answer is left to the server.
    if (chapterhouseId) standInside(this.#world, player, house);
    player.record.position = { x: 128, y: 116 };
    this.#guild(player, `/${id}/${path}`, wish);
  }

  #guildOf({ record }: LivePlayer): GuildRecord {
    // A player without a guild leaves an empty list. Choosing from it has to end in a Refusal,
    // since #try lets any other error stop the run. The same holds for cities and mates.
    return this.#chance.one(
      Object.values(this.#world.record.guilds).filter(({ id }) => id === record.guildId),
    );
  }

  get #workshops(): PlacedStructure[] {
    return this.#world.structures.filter(({ templateId }) => templateId === "WORKSHOP");
  }

  #walkTo(player: LivePlayer, building: PlacedStructure): PlacedStructure {
    // Coming out goes first, so that the position set next is one in the open.
    comeOut(this.#world, player);
    player.record.position = siteCenter(building);
    return building;
  }

  #mate(player: LivePlayer): string {
    const mates = this.#guildOf(player).members.filter(({ accountId }) => accountId !== player.account.id);
    return this.#chance.one(mates).accountId;
  }

  #cityOf({ account }: LivePlayer) {
    return this.#chance.one(
      this.#world.record.cities.filter(({ citizens }) => citizens.includes(account.id)),
    );
  }

  #letter() {
    // The recipient is any of the people, the sender included.
    const recipient = this.#world.playerWith(this.#chance.one(this.#people))!;
    return { recipientUsername: recipient.account.username, subject: "Hello", body: "" };
  }

  #inbox(player: LivePlayer): MailMessage[] {
    comeOut(this.#world, player);
    // The spot is the middle of the tile one row further in y: a mailbox at 10, 20 puts the player
    // at 10.5, 21.5 tiles.
    player.record.position = { x: (POST.x + 0.5) * TILE_SIZE, y: (POST.y + 1.5) * TILE_SIZE };
    // Only the first thirty letters are asked for. In the parting that is enough, as letters
    // thrown away make room for the rest.
    const page = `mailboxId=${POST.id}&folder=inbox&offset=0&limit=30`;
    return this.#call<{ messages: MailMessage[] }>(player, `GET /v1/mail?${page}`).messages;
  }

  #mail(player: LivePlayer, path: string, body: object): void {
    // The list is not used here; the call is made because it brings the player to the mailbox.
    this.#inbox(player);
    this.#call(player, `POST /v1/mail/${path}`, { mailboxId: POST.id, ...body });
  }

  #answer(player: LivePlayer, letter: MailMessage): void {
    const { id, parcel, actionStatus } = letter;
    const destination = this.#chance.one(["bag", "storage"]);
    // A waiting parcel is settled before anything else. A letter that asks for an answer gets one
    // four times in five, and is otherwise thrown away unanswered.
    if (parcel.status === "pending") {
      this.#mail(player, `${id}/claim`, { decision: this.#chance.one(["claim", "decline"]), destination });
    } else if (actionStatus === "pending" && this.#chance.next() < 0.8) {
      this.#mail(player, `${id}/action`, { decision: this.#chance.one(["accept", "decline"]) });
    } else this.#throwAway(player, letter);
  }

  #throwAway(player: LivePlayer, { id }: MailMessage): void {
    this.#call(player, `DELETE /v1/mail/${id}?mailboxId=${POST.id}`);
  }

  #call<Answer>(player: LivePlayer, call: string, body?: object): Answer {
    return ask<Answer>(this.#world, player, call, body);
  }

  #order<Kind extends CommandKind>(player: LivePlayer, kind: Kind, payload: CommandPayloads[Kind]): void {
    const { status, code = "", message = "" } = act(this.#world, player, kind, payload);
    // This code would look like an ordinary refusal to #try and be passed over, so it stops the
    // run here.
    if (code === "SERVER_BUSY") this.#fail(`${kind} failed`);
    // Commands report a refusal in their result instead of throwing. Turning it into a Refusal
    // lets #try treat them like REST calls.
    if (status !== "ok") throw new Refusal("INVALID_STATE", message);
  }

  #wait(days: number): void {
    // The clock jumps in one go, and the world then runs for two seconds to deal with what has
    // fallen due.
    vi.setSystemTime(Date.now() + days * DAY_MS);
    // What ends in the first second may let something else end in the next.
    pass(this.#world, 2000);
  }

  get #here(): LivePlayer[] {
    // The list is made afresh on every read, so it follows people who come, go or are deleted.
    return connected(this.#world, this.#people);
  }

  #fail(why: string): never {
    throw new Error(`${why}, after:\n${this.#log.slice(-20).join("\n")}`);
  }
}
