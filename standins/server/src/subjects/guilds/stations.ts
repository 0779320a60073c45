/*
 * Carries out what members do at the stations of their Chapterhouse, and gathers what those
 * stations show. workAtStation finds the action in WORK, checks the station, lets the entry do its
 * work, and then books the result and reports the change. If the work throws a refusal, neither of
 * these last two steps happens, so entries make their checks before they touch the guild. Guild
 * stocks are changed on the record itself, while players' goods go through pay, settle or
 * world.apply.
 */
import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import { GUILD_RANKS, type GuildStationId } from "@brindova/content/guilds";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import type { EndeavorId, GuildStationAction, GuildStationData } from "@brindova/protocol/rest/guilds";
import { EMPTY_TABLE } from "@brindova/rules/play/guild-stations";
import { noRoomIn, putInto } from "@brindova/rules/play/materials";
import { nameOf, statsOf } from "@brindova/rules/play/player";
import { studyScroll } from "@brindova/rules/play/scrolls";
import { withBound } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import { pay } from "../../world/crowns";
import { burningBoons, hearthFor } from "../../world/guild";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { settle, withoutOwn } from "../../world/settle";
import type { World } from "../../world/World";
import { bringSomeParts, partsGone, partsOf } from "../parts/parts";
import { buyBoon } from "./boons";
import { putIntoDepot, requireStation, takeFromDepot } from "./chapterhouse";
import { beginEndeavor, helpEndeavor, raiseRank, templateOf } from "./endeavors";
import {
  announce,
  book,
  changed,
  memberOf,
  rememberContributor,
  requireOfficer,
  type Standing,
} from "./guild";
import type { GuildRecord } from "./records";
import { linksOf } from "./waygates";

/** What members do at the stations of their Chapterhouse. */

const DAY_MS = 24 * 60 * 60_000;
/** In place of the name of somebody who has left the game for good. */
const NOBODY = "—";

interface At extends Standing {
  world: World;
  player: LivePlayer;
}

type Kind = GuildStationAction["action"];
/**
 * Narrows the union to one action, so that each entry of WORK sees just the fields of its own
 * wish.
 */
type Wish<Which extends Kind> = Extract<GuildStationAction, { action: Which }>;

interface Work<Which extends Kind> {
  station: GuildStationId;
  /** It answers what the book on the Charter Desk says about it. */
  do(at: At, wish: Wish<Which>): { quantity?: number; crowns?: number } | undefined;
}

/**
 * The mapped type asks for an entry for every action of the protocol: a new action does not
 * compile until it has one here.
 */
const WORK: { readonly [Which in Kind]: Work<Which> } = {
  donate: {
    station: "desk",
    do({ world, player, guild }, { quantity }) {
      // Payment comes first, so that a payment that throws adds nothing to the Trust.
      pay(world, player, quantity);
      guild.trustCrowns += quantity;
      rememberContributor(guild, player.account.id);
      world.tell(player, `Thank you. Your guild holds ${guild.trustCrowns} Crowns in Trust now.`);
      return { crowns: quantity };
    },
  },
  rank: {
    station: "desk",
    do(at) {
      requireOfficer(at);
      raiseRank(at.guild);
      return undefined;
    },
  },
  endeavor: {
    station: "desk",
    do(at, { templateId }) {
      requireOfficer(at);
      announce(at.world, at.guild, beginEndeavor(at.guild, templateId));
      return undefined;
    },
  },
  boon: {
    station: "desk",
    do(at, { boonId }) {
      requireOfficer(at);
      announce(at.world, at.guild, buyBoon(at.guild, boonId));
      return undefined;
    },
  },
  deposit: {
    station: "depot",
    do(at, { itemId, quantity }) {
      const { world, player, guild } = at;
      // Only an item that is not in stock needs a free bin; more of a stocked one goes in even
      // when all bins are taken. Ranks count from 1 and the table from 0, so a guild of rank 3
      // reads GUILD_RANKS[2].
      const isNew = !guild.depot[itemId];
      if (isNew && Object.keys(guild.depot).length >= GUILD_RANKS[guild.rank - 1].depotBins) {
        throw new Refusal("INVALID_STATE", "Every supply bin is in use.", 409);
      }
      // The parts are noted before the goods leave the bag, because partsGone needs this earlier
      // state to tell which ones went with them.
      const held = partsOf(player);
      giveFromBag(at, itemId, quantity);
      putIntoDepot(guild, itemId, quantity);
      guild.depotParts = [...(guild.depotParts ?? []), ...partsGone(player, held)];
      helpEndeavor(world, player, quantity, ...endeavorsFor(itemId));
      return { quantity };
    },
  },
  withdraw: {
    station: "depot",
    do({ world, player, guild }, { itemId, quantity }) {
      if ((guild.depot[itemId] ?? 0) < quantity) {
        throw new Refusal("INVALID_STATE", `The Depot has no ${nameOf(itemId)} left.`, 409);
      }
      // This has to run before fairShare, as it clears the tally of an earlier day. Old
      // withdrawals would otherwise count towards today's share.
      const taken = takenToday(guild, player.account.id);
      if ((taken[itemId] ?? 0) + quantity > fairShare(guild, itemId)) {
        throw new Refusal("INVALID_STATE", "You have had your fair share of that today.", 409);
      }
      // A full bag makes this throw, so it comes before the tally and the depot change. The other
      // way round, the goods would leave the depot and reach nobody.
      receive(world, player, itemId, quantity);
      taken[itemId] = (taken[itemId] ?? 0) + quantity;
      takeFromDepot(guild, itemId, quantity);
      // Read after takeFromDepot, so that the parts are matched against what the depot still
      // holds.
      const left = Object.entries(guild.depot).map(([id, qty]) => ({ itemId: id, qty }));
      guild.depotParts = bringSomeParts(player, guild.depotParts, left);
      return { quantity };
    },
  },
  feast: {
    station: "banquet",
    do(at, { itemId }) {
      const { world, player, guild } = at;
      if (!ITEM_CATALOG[itemId].staminaRestore) {
        throw new Refusal("INVALID_STATE", `${nameOf(itemId)} is nothing to eat.`, 409);
      }
      giveFromBag(at, itemId, 1);
      guild.banquet = { ...guild.banquet, [itemId]: (guild.banquet[itemId] ?? 0) + 1 };
      helpEndeavor(world, player, 1, "harvest");
      return { quantity: 1 };
    },
  },
  dine: {
    station: "banquet",
    do({ world, player, guild }) {
      // Object.keys gives named keys in the order in which they were added, so the dish at the
      // front is eaten next.
      const [itemId] = Object.keys(guild.banquet) as ItemId[];
      if (!itemId) throw new Refusal("INVALID_STATE", EMPTY_TABLE, 409);
      const { [itemId]: dishes, ...others } = guild.banquet;
      // What is left of a dish goes to the end, so dishes take turns: { A: 2, B: 1 } becomes { B:
      // 1, A: 1 }, then { A: 1 }. The last helping takes the key away too, since the check for an
      // empty table looks for keys and not for counts.
      guild.banquet = dishes > 1 ? { ...others, [itemId]: dishes - 1 } : others;
      // The hearth of the one who starts the meal sets the factor for all who share it. With a
      // dish of 30 and a factor of 1.25, each guest is given 38, rounded from 37.5.
      const { foodRestoration } = hearthFor(world.record, player.record);
      const restored = Math.round((ITEM_CATALOG[itemId].staminaRestore ?? 0) * foodRestoration);
      for (const guest of world.players.values()) {
        // Guests have to be in the Chapterhouse and belong to the guild: a visitor from outside
        // gets nothing. One dish serves them all, however many there are.
        const isHere = guest.record.surface?.structureId === guild.chapterhouseId;
        if (isHere && memberOf(guild, guest.account.id)) refresh(world, guest, restored);
      }
      return undefined;
    },
  },
  study: {
    station: "folio",
    do({ world, player, guild }, { scrollId }) {
      if (!guild.archivedScrollIds.includes(scrollId)) {
        throw new Refusal("NOT_FOUND", "That scroll is not in the Folio.", 404);
      }
      // The scroll stays in the Folio, so other members can study it as well.
      settle(world, player, studyScroll(makerOf(world, player), scrollId, Date.now()));
      return undefined;
    },
  },
  archive: {
    station: "folio",
    do(at, { scrollId }) {
      const { guild } = at;
      if (SCROLLS_BY_ID[scrollId].family === "chart") {
        throw new Refusal("INVALID_STATE", "Indigo charts belong in the City Academy.", 409);
      }
      if (guild.archivedScrollIds.includes(scrollId)) {
        throw new Refusal("INVALID_STATE", "The Folio has that scroll already.", 409);
      }
      // Both refusals come before this line, so a chart or a second copy stays in the player's
      // bag.
      giveFromBag(at, scrollId, 1);
      guild.archivedScrollIds = [...guild.archivedScrollIds, scrollId];
      return { quantity: 1 };
    },
  },
};

export function workAtStation(
  world: World,
  player: LivePlayer,
  standing: Standing,
  wish: GuildStationAction,
): void {
  // TypeScript cannot follow the link between an action and its wish through the lookup, hence the
  // cast. It holds because the entry is chosen by the action of the very wish that is passed on.
  const { station, do: work } = WORK[wish.action] as Work<Kind>;
  const { guild } = standing;
  requireStation(world, player, guild, station);
  const delta = work({ ...standing, world, player }, wish);
  // Work without an amount, such as raising the rank, is booked too, with an undefined delta.
  book(guild, player, wish.action, delta);
  changed(world, guild);
}

/** Takes goods of the player's own out of the bag: what is bound to somebody stays with them. */
function giveFromBag({ world, player }: At, itemId: ItemId, qty: number): void {
  // Only the bag is taken from the result and settled, so this changes no other store of the
  // player's.
  const maker = { ...makerOf(world, player), hasHome: false };
  const { bag } = withoutOwn(maker, [{ itemId, qty }]);
  settle(world, player, { ok: true, changes: { bag } });
}

/** Puts goods of others into the bag, where they are bound. */
export function receive(world: World, player: LivePlayer, itemId: ItemId, qty: number): void {
  const maker = makerOf(world, player);
  const stored = putInto(maker, "bag", [{ itemId, qty }]);
  // Nothing has been settled yet at this point, so a refusal leaves the player's goods as they
  // were.
  if (!stored) throw new Refusal("INVALID_STATE", noRoomIn("bag"), 409);
  // The binding is settled together with the bag, so that the goods never arrive without it.
  const stewardship = withBound(maker.stewardship, itemId, qty);
  settle(world, player, { ok: true, changes: { ...stored, stewardship } });
}

/**
 * One item may serve several endeavors: SHORESTONE counts for two. An item that matches nothing
 * gives an empty list, and its deposit furthers none.
 */
function endeavorsFor(itemId: ItemId): EndeavorId[] {
  if (itemId === "SHORESTONE") return ["timber-stone", "waygate"];
  if (itemId === "VUROZORE") return ["timber-stone"];
  if (itemId === "VUDADOROV") return ["waygate"];
  return (FARM_ITEM_IDS as readonly string[]).includes(itemId) ? ["harvest"] : [];
}

function takenToday(guild: GuildRecord, accountId: string): Record<string, number> {
  // Whole days since the Unix epoch, so everybody's tally starts anew at midnight UTC and not 24
  // hours after their own last visit.
  const day = Math.floor(Date.now() / DAY_MS);
  if (guild.withdrawn.day !== day) guild.withdrawn = { day, taken: {} };
  const { taken } = guild.withdrawn;
  taken[accountId] ??= {};
  // This is the object in the guild's record and not a copy: withdraw adds to it directly.
  return taken[accountId];
}

/** Of what the bin held when the day began, or holds since. */
function fairShare({ depot, withdrawn, members }: GuildRecord, itemId: string): number {
  // Adding back what was taken today keeps the share steady while the bin empties. With 10 in the
  // bin and 4 members it is 3, from 2.5 rounded up; once somebody has taken 3, 7 and 3 still make
  // 10. Rounding up also lets a single item be taken, however many members there are.
  const gone = Object.values(withdrawn.taken).reduce((sum, taken) => sum + (taken[itemId] ?? 0), 0);
  return Math.ceil(((depot[itemId] ?? 0) + gone) / members.length);
}

function refresh(world: World, guest: LivePlayer, restored: number): void {
  const goods = world.goodsOf(guest);
  const { charStats } = goods;
  // Stamina stops at the guest's own maximum: 90 of 100 and a meal of 38 make 100.
  const stamina = Math.min(statsOf(goods).maxStamina, charStats.stamina + restored);
  world.apply(guest, { changes: { charStats: { ...charStats, stamina } } });
}

/** What the stations show. */
export function stationData(world: World, { record }: LivePlayer, { guild }: Standing): GuildStationData {
  const { audit, depot, banquet, archivedScrollIds, endeavors, seals } = guild;
  return {
    waygates: linksOf(world, guild).map(({ id: _id, name, x, y }) => ({ _id, name, x, y })),
    linkedWaygates: record.guildWaygates,
    endeavors: endeavors.map(({ id: _id, templateId, currentUnits }) => {
      // The target is read from the template and not saved with the endeavor, so a change to the
      // template reaches endeavors already under way.
      return { _id, templateId, currentUnits, targetUnits: templateOf(templateId).targetUnits };
    }),
    hearths: { seals, burning: burningBoons(guild) },
    banquet: goodsIn(banquet),
    audit: audit.map(({ actorId = "", ...entry }) => ({
      ...entry,
      actorName: entry.actorName ?? world.nameOf(actorId) ?? NOBODY,
    })),
    depot: { bins: goodsIn(depot), archivedScrollIds },
  };
}

const goodsIn = (stock: Readonly<Record<string, number>>) =>
  Object.entries(stock).map(([itemId, quantity]) => ({ itemId: itemId as ItemId, quantity }));
