/*
 * Lists what a world record holds as Goods entries, so that a test can compare the sums before and
 * after something happens. goodsIn runs each reader of PLACES over the record and joins their
 * lists, and counted adds these up by kind. A thing must be listed by one reader alone, or it
 * would look doubled. An entry has an owner where the goods are put down to a single account, and
 * none otherwise. Paint is counted apart from the part that wears it.
 */
import { groundItemId } from "@brindova/rules/play/ground";
import { materialsIn } from "../subjects/building/fitted";
import { materialsIn as materialsOnFloors } from "../subjects/floors/build";
import type { GuildRecord } from "../subjects/guilds/records";
import { type FittedPart, partsOf } from "../subjects/parts/parts";
import { suppliesOf } from "../subjects/projects/project";
import type { SharedProject } from "../subjects/projects/records";
import type { PlacedStructure, PlayerRecord, WorldRecord } from "../world/records";

/** All goods and Crowns that there are, for tests that nothing is lost or doubled. */

export interface Goods {
  /** An item, "Crowns", or the paint on a single part. */
  what: string;
  /**
   * May be 0, because readers list fixed entries such as Crowns without asking whether there are
   * any.
   */
  qty: number;
  /** With whose account it would go. */
  owner?: string;
}

/** Where goods can lie. */
const PLACES: Readonly<Record<string, (world: WorldRecord) => Goods[]>> = {
  players: ({ players }) => Object.values(players).flatMap(goodsOfPlayer),
  buildings: ({ structures }) => structures.flatMap(goodsOfBuilding),
  // Also of the public pavilions. What somebody has finished of their own is no goods any more.
  pools: ({ structures, quarter = {} }) =>
    [...structures, ...Object.values(quarter)].flatMap(
      ({ levelPool, machinePools = {}, builtIn = [], makers = {}, ownerId }) => {
        // With others' gifts it goes on to them.
        const owner = Object.keys(makers).every((accountId) => accountId === ownerId) ? ownerId : undefined;
        const pools = [levelPool, ...Object.values(machinePools)];
        // Beds in gifts are single things in a list and not an amount in paid, so each counts as
        // one PLANTER_BED. Both the pools and what is already built in are searched.
        const beds = [...pools.map((pool) => pool?.from ?? {}), ...builtIn]
          .flatMap((from) => Object.values(from))
          .flatMap((gift) => gift.beds ?? []);
        const given = builtIn.flatMap((from) => Object.values(from).map((gift) => gift.given));
        return [
          one("PLANTER_BED", beds.length, owner),
          ...[...pools.map((pool) => pool?.paid ?? {}), ...given].flatMap((goods) =>
            Object.entries(goods).map(([itemId, qty]) => one(itemId, qty, owner)),
          ),
        ];
      },
    ),
  projects: ({ projects }) => projects.flatMap(goodsOfProject),
  ground: ({ groundItems }) =>
    groundItems.flatMap((item) => [one(groundItemId(item), item.qty), ...paintOn(item.parts)]),
  // Single things with a look of their own stay among their seller's.
  listings: ({ listings }) =>
    listings
      .filter(({ gemSetting, configuredCraft }) => !gemSetting && !configuredCraft)
      .flatMap(({ itemId, qty, parts, sellerId }) => [
        one(itemId, qty, sellerId),
        ...paintOn(parts, sellerId),
      ]),
  // The inputs are counted only when the buyer supplied them. Otherwise the reward is all that the
  // order holds.
  workOrders: ({ workOrders }) =>
    workOrders.flatMap(({ rewardCoins, sourceMode, pinnedInputs, buyerId }) => [
      one("Crowns", rewardCoins, buyerId),
      ...(sourceMode === "buyer_supplied" ? all(pinnedInputs, buyerId) : []),
    ]),
  mail: ({ mail }) =>
    mail
      .filter(({ parcel }) => parcel.status === "pending")
      .flatMap(({ parcel, parts, senderId }) => {
        // A gift stays its recipient's.
        const owner = parcel.codCoins > 0 ? senderId : undefined;
        return [...all(parcel.items, owner), ...paintOn(parts, owner)];
      }),
  guilds: (world) => Object.values(world.guilds).flatMap((guild) => goodsOfGuild(world, guild)),
  cities: ({ cities }) =>
    cities.flatMap(({ citizens, treasuryCoins, contracts }) => {
      const last = citizens.length === 1 ? citizens[0] : undefined;
      // What open contracts still have to pay counts beside the treasury. With 10 needed, 4
      // delivered and a reward of 5 each, that is 6 * 5 = 30 Crowns.
      const promised = contracts
        .filter(({ status }) => status === "open")
        .map(({ qtyNeeded, qtyDelivered, unitReward }) => (qtyNeeded - qtyDelivered) * unitReward);
      return [treasuryCoins, ...promised].map((crowns) => one("Crowns", crowns, last));
    }),
};

export function goodsIn(world: WorldRecord): Goods[] {
  return Object.values(PLACES).flatMap((place) => place(world));
}

/** How much there is of each kind. */
export function counted(goods: readonly Goods[]): Record<string, number> {
  const counts: Record<string, number> = {};
  // Entries of 0 leave no key, so Crowns of 5, 0 and 7 give 12, and a kind with nothing but 0
  // doesn't appear. Two counts are thus equal whether or not a reader listed an empty entry.
  for (const { what, qty } of goods) if (qty !== 0) counts[what] = (counts[what] ?? 0) + qty;
  return counts;
}

export function goodsOfPlayer(record: PlayerRecord): Goods[] {
  const { accountId, bag, houseStorage, farmSilo, pendingClaims, gemSettings, configuredCrafts } = record;
  const { garden, charStats, guildRefunds, guildDeliveries } = record;
  const slots = [...bag.slots, ...Object.values(bag.equipment), ...houseStorage.slots];
  const stacks = [...slots.flatMap((slot) => slot ?? []), ...pendingClaims.flatMap(({ items }) => items)];
  // A setting that isn't worn gives its base item and its gem. A worn one gives false and the gem,
  // and false is dropped below, so the base item isn't counted twice.
  const settings = gemSettings.flatMap(({ baseItemId, equipped, gemId }) => [!equipped && baseItemId, gemId]);
  const pieces = configuredCrafts.map(({ baseItemId, equipped }) => !equipped && baseItemId);
  return [
    ...all(stacks, accountId),
    ...Object.entries(farmSilo.counts).map(([itemId, qty]) => one(itemId, qty, accountId)),
    // What is worn has its place among the equipment.
    ...[...settings, ...pieces].flatMap((itemId) => (itemId ? one(itemId, 1, accountId) : [])),
    one("PLANTER_BED", garden.beds.length, accountId),
    one("Crowns", charStats.coins + guildRefunds, accountId),
    ...guildDeliveries.map(({ itemId, quantity }) => one(itemId, quantity, accountId)),
    ...[{ parts: partsOf({ record }) }, ...pendingClaims, ...guildDeliveries].flatMap(({ parts }) =>
      paintOn(parts, accountId),
    ),
  ];
}

/** A building counts as what it was made of. */
function goodsOfBuilding(structure: PlacedStructure): Goods[] {
  // These entries name no owner, so they count for the world and for no account.
  const { paid, paidStone, parts = [], floors, planted, regionalFitting } = structure;
  return [
    one("VUROZORE", paid.Vurozore),
    one("VUDADOROV", paid.Vudadorov),
    one("SHORESTONE", paidStone),
    ...parts.map(({ item }) => one(item, 1)),
    ...paintOn(parts),
    ...all(materialsIn(structure)),
    ...all(floors ? materialsOnFloors(floors) : []),
    one("PLANTER_BED", planted && "bed" in planted ? 1 : 0),
    ...(regionalFitting ? [one(regionalFitting, 1)] : []),
  ];
}

/**
 * Each supply keeps the account that it is noted with, so the goods of one project can have
 * several owners.
 */
export function goodsOfProject({ places }: Pick<SharedProject, "places">): Goods[] {
  return places
    .flatMap(suppliesOf)
    .flatMap(({ itemId, qty, accountId, part }) => [
      one(itemId, qty, accountId),
      ...paintOn(part && [part], accountId),
    ]);
}

function goodsOfGuild(world: WorldRecord, guild: GuildRecord): Goods[] {
  const { trustCrowns, depot, depotParts, banquet, archivedScrollIds, workOrders } = guild;
  const last = lastOf(guild);
  // The Crowns get an owner only if payer and last are the same. In a forming guild that has its
  // founder A as the only member, that is A. With a second member last is undefined while the
  // payer is still A, so no owner is named.
  const payer = founderOf(world, guild) ?? last;
  return [
    one("Crowns", trustCrowns, payer === last ? last : undefined),
    ...[...Object.entries(depot), ...Object.entries(banquet)].map(([itemId, qty]) => one(itemId, qty, last)),
    ...paintOn(depotParts, last),
    ...archivedScrollIds.map((itemId) => one(itemId, 1, last)),
    ...workOrders.map(({ requesterAccountId, quantity, pricePerUnit }) =>
      one("Crowns", quantity * pricePerUnit, requesterAccountId),
    ),
  ];
}

/** With whom a guild would end. */
export function lastOf({ members }: GuildRecord): string | undefined {
  return members.length === 1 ? members[0].accountId : undefined;
}

/** Who gets the Crowns of a guild back that ends before it is signed. */
export function founderOf({ players }: WorldRecord, { status, founderId = "" }: GuildRecord) {
  // A founder without a player record gives undefined, and goodsOfGuild then turns to the last
  // member.
  return status === "forming" && players[founderId] ? founderId : undefined;
}

const PAINT = "paint on ";

export const isPaint = (what: string) => what.startsWith(PAINT);

const one = (what: string, qty: number, owner?: string): Goods => ({ what, qty, owner });

const all = (goods: readonly { itemId: string; qty: number }[], owner?: string) =>
  goods.map(({ itemId, qty }) => one(itemId, qty, owner));

/**
 * The kind carries the id of the part, so each painted part is a kind of its own with a quantity
 * of 1. The same part in two places would add up to 2 and show the doubling. Parts without a
 * finish give nothing, and neither does a missing list.
 */
const paintOn = (parts: readonly FittedPart[] = [], owner?: string) =>
  parts.filter(({ finish }) => finish).map(({ id }) => one(`${PAINT}${id}`, 1, owner));
