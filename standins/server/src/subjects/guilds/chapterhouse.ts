/*
 * Places, upgrades, opens and gives up the building that a guild shares. The guild record holds
 * the id of the house, and the house holds the id of the guild as its owner, so both sides have to
 * change together. Doors, courtyard and stations aren't stored: their places are computed from the
 * house or the cabin layout, both for the targets shown and for the checks on use. Actions check
 * everything first and change the world afterwards, so a refusal leaves nothing half done.
 */
import { randomUUID } from "node:crypto";
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import {
  GUILD_COURTYARD_REACH,
  GUILD_RANKS,
  GUILD_STATION_REACH,
  type GuildStationId,
  WAYGATES_FROM_TIER,
} from "@brindova/content/guilds";
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { structureDoor, walkableNear } from "@brindova/rules/game/collision";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { planeDistance } from "@brindova/rules/game/tiles";
import { lacking, takeMaterials } from "@brindova/rules/play/materials";
import { newSite, siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { makeRoomFor } from "../../world/aside";
import { guildOf } from "../../world/guild";
import { isOutside, type LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import { granted, spend } from "../../world/settle";
import type { Reply, Use } from "../../world/subject";
import { target } from "../../world/targets";
import type { World } from "../../world/World";
import { groundRefusal, requireGround, requireStanding } from "../building/place";
import { standInside } from "../house/door";
import { giveUpOrders } from "./escrow";
import { amended, book, changed, requireOfficer, requireRole, type Standing } from "./guild";
import type { GuildRecord } from "./records";

/** The guild's own building: members build it together, and its stations stand inside. */

declare module "../../world/records" {
  // This merges into the shared record type, so the field has to be optional: other structures
  // have no guild.
  interface PlacedStructure {
    /** The colour of the guild that it belongs to. */
    guildPalette?: string;
  }
}

const CHAPTERHOUSE = "GUILD_CHAPTERHOUSE";
const PLACE_REACH = 320;
/**
 * NEARBY relies on a whole, even number. At 10 it would hold 11 by 11 offsets, from -10 to 10,
 * with 0, 0 among them and sorted first, so the wished place itself is tried before others. An odd
 * number would skip it.
 */
const PLACE_TILES = PLACE_REACH / TILE_SIZE;
/** The tiles around a place, in steps of two, the nearest first. */
const NEARBY = Array.from({ length: (PLACE_TILES + 1) ** 2 }, (_, index) => ({
  x: (index % (PLACE_TILES + 1)) * 2 - PLACE_TILES,
  y: Math.floor(index / (PLACE_TILES + 1)) * 2 - PLACE_TILES,
})).toSorted((one, other) => Math.hypot(one.x, one.y) - Math.hypot(other.x, other.y));

/**
 * The waygate stands in the courtyard outside, so it has no furniture and no entry below.
 */
type Indoors = Exclude<GuildStationId, "waygate">;

/** Where the furniture of other houses stands. */
const STATIONS: Readonly<Record<Indoors, { label: string; fromTier: number; at: string }>> = {
  desk: { label: "Charter Desk", fromTier: 1, at: "desk" },
  depot: { label: "Supply Depot", fromTier: 1, at: "cupboard" },
  banquet: { label: "Banquet Table", fromTier: 2, at: "table" },
  folio: { label: "Guild Scroll Folio", fromTier: 2, at: "bed" },
};
/**
 * Object.keys gives plain strings. The cast holds because the type of STATIONS demands exactly
 * these keys.
 */
const INDOORS = Object.keys(STATIONS) as Indoors[];

/**
 * Undefined stands for no guild, for a guild without a house, and for an id that the world no
 * longer finds.
 */
export function chapterhouseOf(world: World, guild: GuildRecord | undefined): PlacedStructure | undefined {
  return guild?.chapterhouseId === undefined ? undefined : world.structure(guild.chapterhouseId);
}

export function placeChapterhouse(
  world: World,
  player: LivePlayer,
  standing: Standing,
  { x, y }: Point,
): void {
  // The role, the existing house, the standing and the reach are checked in turn, and nothing is
  // stored before the ground has passed as well.
  requireRole(standing, "guildmaster");
  const { guild } = standing;
  if (chapterhouseOf(world, guild)) {
    throw new Refusal("INVALID_STATE", "Your guild has its Chapterhouse already.", 409);
  }
  requireStanding(world, player, CHAPTERHOUSE);
  // Only a candidate so far: it is copied with other coordinates during the search and enters the
  // world with world.add.
  const wished: PlacedStructure = {
    ...newSite(
      { id: randomUUID(), templateId: CHAPTERHOUSE, x, y, rotation: 0 },
      player.account.specialization,
    ),
    ...ownedBy(guild),
  };
  requireReach(player, siteCenter(wished), PLACE_REACH, "Stand beside the new site.");
  // If nothing nearby is free, the wished site goes on to the ground check, so that the player
  // gets a reason for the refusal.
  const site = nearestFree(world, player, wished) ?? wished;
  requireGround(world, player, site);
  world.add(site);
  guild.chapterhouseId = site.id;
  makeRoomFor(world, site);
  amended(world, guild);
}

/** The guildmaster sees no plan beforehand, and can't know which tiles are meant. */
function nearestFree(world: World, player: LivePlayer, wished: PlacedStructure): PlacedStructure | undefined {
  return NEARBY.map(({ x, y }) => ({ ...wished, x: wished.x + x, y: wished.y + y })).find(
    (site) =>
      planeDistance(siteCenter(site), player.record.position) <= PLACE_REACH &&
      !groundRefusal(world, player, site),
  );
}

/**
 * Salvage and removal find the guild again through this owner id. The colour is a copy, so a
 * change of heraldry has to be carried over to the house.
 */
export function ownedBy({ id, name, heraldry }: GuildRecord) {
  return { ownerId: id, ownerName: name.slice(0, 24), guildPalette: heraldry.primaryColor };
}

/** The depot gives what it has, and whoever orders the work brings the rest. */
export function upgradeChapterhouse(world: World, player: LivePlayer, standing: Standing): void {
  requireOfficer(standing);
  const { guild } = standing;
  // Besides the place of the player, this makes sure that the house exists and is complete.
  const house = requireStation(world, player, guild, "desk");
  const next = nextUpgrade(CHAPTERHOUSE, house.tier ?? 1);
  if (!next) throw new Refusal("INVALID_STATE", "The Chapterhouse has reached its last tier.", 409);
  const price = Object.entries(upgradeCostItems(next));
  // If 30 are needed and the depot holds 12, then 12 come from the depot and the other 18 from the
  // player. With 40 in the depot the player's share is 0 and is filtered out below.
  const stored = (itemId: string, qty: number) => Math.min(qty, guild.depot[itemId] ?? 0);
  const rest = price.map(([itemId, qty]) => ({ itemId, qty: qty - stored(itemId, qty) }));
  const goods = world.goodsOf(player);
  const taken = takeMaterials(
    goods,
    rest.filter(({ qty }) => qty > 0),
  );
  // Nothing has been taken from either side yet, so a player who lacks something loses nothing and
  // the depot stays as it was.
  if (!taken.ok) throw granted(lacking(goods, taken.missing));
  const { bag, houseStorage } = taken;
  spend(world, player, { ok: true, changes: { bag, houseStorage } });
  // The depot must still be untouched when this starts, because the share is computed again here.
  // Each item occurs once in the price, so taking one doesn't alter the share of the next.
  for (const [itemId, qty] of price) takeFromDepot(guild, itemId, stored(itemId, qty));
  world.rebuild(house, { tier: next.tier });
  book(guild, player, "upgrade");
  changed(world, guild);
}

/**
 * Taking 5 of 12 leaves 7, while taking 12 or more removes the key, so the depot keeps no entries
 * of zero. The caller has to make sure that enough is there.
 */
export function takeFromDepot(guild: GuildRecord, itemId: string, qty: number): void {
  const { [itemId]: held = 0, ...others } = guild.depot;
  guild.depot = held > qty ? { ...others, [itemId]: held - qty } : others;
}

/**
 * Zero is skipped, so that rounding down to nothing doesn't leave an empty entry.
 */
export function putIntoDepot(guild: GuildRecord, itemId: string, qty: number): void {
  if (qty > 0) guild.depot = { ...guild.depot, [itemId]: (guild.depot[itemId] ?? 0) + qty };
}

/** Half of what was paid comes back when it is taken down. */
export function salvageToDepot({ record }: World, { ownerId, paid, paidStone }: PlacedStructure): void {
  // The owner id has to be that of a guild, or nothing is returned. Halves are rounded down for
  // each material: 25 paid give 12 back, and 1 gives none.
  const guild = record.guilds[ownerId];
  if (!guild) return;
  putIntoDepot(guild, "VUROZORE", Math.floor(paid.Vurozore / 2));
  putIntoDepot(guild, "SHORESTONE", Math.floor(paidStone / 2));
  putIntoDepot(guild, "VUDADOROV", Math.floor(paid.Vudadorov / 2));
}

/** The guild is without a house: its links have to be attuned again, and nobody could take back an order. */
export function forgetChapterhouse(world: World, { id, ownerId }: PlacedStructure): void {
  const guild = world.record.guilds[ownerId];
  // Only the house that the guild currently names counts. Removing another structure with the same
  // owner leaves links and orders alone.
  if (!guild || guild.chapterhouseId !== id) return;
  guild.chapterhouseId = undefined;
  for (const { accountId } of guild.members) {
    // The stored records are used, not the live players, so members who are away lose their links
    // too.
    const member = world.record.players[accountId];
    member.guildWaygates = [];
    giveUpOrders(world, guild, member);
  }
  amended(world, guild);
}

/**
 * A point 8 beyond the wall on the side of the door. With a height of 3 and the door facing 0, 1,
 * it lies 3 * 16 + 8 = 56 from the centre.
 */
function doorOf(house: PlacedStructure): Point {
  const { outward } = structureDoor(house);
  const { width, height } = turnedFootprint(house);
  const { x, y } = siteCenter(house);
  return { x: x + outward.x * (width * 16 + 8), y: y + outward.y * (height * 16 + 8) };
}

/** Behind the house, so far from its door that one can use either. */
function courtyardOf(house: PlacedStructure): Point {
  // The sign is turned round compared with the door. In the same example it lies 3 * 16 + 48 = 96
  // behind the centre, which is 152 from the door.
  const { outward } = structureDoor(house);
  const { width, height } = turnedFootprint(house);
  const { x, y } = siteCenter(house);
  return { x: x - outward.x * (width * 16 + 48), y: y - outward.y * (height * 16 + 48) };
}

/**
 * Both the tier of the house and the rank of the guild have to allow it. Ranks count from 1, hence
 * the step back into the list, and a house without a tier counts as tier 1.
 */
function hasCourtyard({ tier = 1 }: PlacedStructure, { rank }: GuildRecord): boolean {
  return tier >= WAYGATES_FROM_TIER && GUILD_RANKS[rank - 1].waygates > 0;
}

export function outdoorTargets(world: World, { record }: LivePlayer): GameTarget[] {
  const guild = guildOf(world, record);
  const house = chapterhouseOf(world, guild);
  if (!guild || !house?.complete) return [];
  const door = target(`guild-house:${house.id}`, `${guild.name} Chapterhouse`, doorOf(house));
  if (!hasCourtyard(house, guild)) return [door];
  const courtyard = target(`guild-courtyard:${house.id}`, "Guild Waygate Link", courtyardOf(house));
  return [door, courtyard];
}

export function indoorTargets(world: World, { record }: LivePlayer): GameTarget[] {
  const house = chapterhouseOf(world, guildOf(world, record));
  if (!house || record.surface?.structureId !== house.id) return [];
  // The same tier rule stands in requireStation, so a station that isn't shown can't be used
  // either. Change the two together.
  return INDOORS.filter((station) => (house.tier ?? 1) >= STATIONS[station].fromTier).map((station) =>
    target(`guild-station:${house.id}:${station}`, STATIONS[station].label, placeOf(station)),
  );
}

function placeOf(station: Indoors): Point {
  // Every name under "at" must exist in the cabin layout, since a missing piece would throw here.
  const piece = CABIN_INTERIOR_LAYOUT.furniture.find(({ id }) => id === STATIONS[station].at)!;
  return { x: piece.x + piece.width / 2, y: piece.y + piece.height / 2 };
}

/** The guild's house, at one of whose stations the player is. */
export function requireStation(
  world: World,
  player: LivePlayer,
  guild: GuildRecord,
  station: GuildStationId,
): PlacedStructure {
  const house = chapterhouseOf(world, guild);
  const away = new Refusal("OUT_OF_REACH", "Walk up to that station of your Chapterhouse.");
  if (!house?.complete) throw away;
  if (station === "waygate") {
    const place = hasCourtyard(house, guild) ? courtyardOf(house) : undefined;
    requireReach(player, place, GUILD_COURTYARD_REACH, away.message);
    return house;
  }
  const { surface, position } = player.record;
  // The surface comes first because the position is compared with a place inside: the distance
  // means something only when the player is in this very house.
  const isThere =
    surface?.structureId === house.id &&
    (house.tier ?? 1) >= STATIONS[station].fromTier &&
    planeDistance(position, placeOf(station)) <= GUILD_STATION_REACH;
  if (!isThere) throw away;
  return house;
}

export const enterChapterhouse: Use = (world, player, houseId) => {
  const { record } = player;
  const guild = guildOf(world, record);
  const house = chapterhouseOf(world, guild);
  if (!guild || house?.id !== houseId || !house.complete) {
    throw new Refusal("FORBIDDEN", "That door is open to the members of its guild.", 403);
  }
  if (!isOutside(player) || planeDistance(doorOf(house), record.position) > GUILD_COURTYARD_REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk up to the door.");
  }
  // The way back out is remembered before the player is put inside. It is the door, or the spot
  // where they stand now if the door can't be walked on.
  const door = doorOf(house);
  record.outside = walkableNear(world.structures, door)(door) ? door : record.position;
  standInside(world, player, { homeId: guild.id, structureId: house.id, buildingTemplate: CHAPTERHOUSE });
  return {};
};

const openStation = (station: GuildStationId, structure_id: string): Reply => ({
  data: { open_panel: "guild_station", structure_id, station },
});

export const useStation: Use = (world, player, id) => {
  // An id such as guild-station:ID:depot yields the depot. The house isn't read from it:
  // requireStation takes the one of the player's own guild.
  const station = INDOORS.find((one) => id.endsWith(`:${one}`));
  const guild = guildOf(world, player.record);
  if (!guild || !station) throw new Refusal("FORBIDDEN", "That is for the members of its guild.", 403);
  return openStation(station, requireStation(world, player, guild, station).id);
};

export const useCourtyard: Use = (world, player) => {
  const guild = guildOf(world, player.record);
  if (!guild) throw new Refusal("FORBIDDEN", "That is for the members of its guild.", 403);
  return openStation("waygate", requireStation(world, player, guild, "waygate").id);
};
