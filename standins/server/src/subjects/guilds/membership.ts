/*
 * Founds guilds, lets players in and takes them out, down to the end of a guild that nobody is
 * left in. foundGuild, cosign and admit make their checks first and end in join. The way out is
 * part, which strikes the member, clears the player's record and dissolves the guild if it is
 * empty. join and part each change both sides of a membership, the guild's list and the player's
 * guildId, and these must agree. A Refusal is thrown and nothing here rolls back, so checks stand
 * before writes.
 */
import { randomUUID } from "node:crypto";
import { GUILD_ROLES } from "@brindova/content/guilds";
import type { ItemId } from "@brindova/content/items/ids";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { GuildRole, JoinPolicy } from "@brindova/protocol/rest/guilds";
import { Refusal } from "../../refusal";
import { comeOut } from "../../world/aside";
import { areApart } from "../../world/blocks";
import { pay, refund } from "../../world/crowns";
import { guildOf } from "../../world/guild";
import { type LivePlayer, outdoorPoint } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";
import { requireStanding } from "../building/place";
import { tellOrWrite } from "../mail/post";
import { requireWords } from "../standing/decisions";
import { chapterhouseOf, salvageToDepot } from "./chapterhouse";
import { giveUpOrders, type Orderer } from "./escrow";
import { amended, capOf, memberOf } from "./guild";
import type { GuildRecord, Member } from "./records";

/** Founding a guild, joining one and leaving it. */

const FOUNDING_CROWNS = 150;
/** The founder among them. */
const SIGNATURES = 3;
/**
 * 30 × 24 × 60 × 60,000 = 2,592,000,000 milliseconds, or thirty days. Exactly that long isn't away
 * yet, only longer.
 */
const AWAY_MS = 30 * 24 * 60 * 60_000;

const FULL = new Refusal("INVALID_STATE", "That guild has no open places.", 409);
/**
 * Also the answer where a block stands between player and guildmaster, so it sounds the same as
 * for an id that doesn't exist.
 */
const GONE = new Refusal("NOT_FOUND", "There is no such guild.", 404);
/** Their guildmaster can give them another role. */
export const TOO_NEW = "An initiate can't lead a guild yet.";
export const OVER = new Refusal("NOT_FOUND", "That request is over.", 404);

/**
 * The id can come straight from a request. Object.hasOwn keeps a word like "constructor" from
 * finding what a plain object inherits.
 */
export function guildWith({ record }: World, id: string): GuildRecord {
  const guild = Object.hasOwn(record.guilds, id) ? record.guilds[id] : undefined;
  if (!guild) throw GONE;
  return guild;
}

interface Founding {
  name: string;
  tag: string;
  joinPolicy: JoinPolicy;
}

/**
 * Payment comes after the other checks, so a name that is refused costs nothing, and the guild is
 * made only once pay has returned.
 */
export function foundGuild(world: World, player: LivePlayer, wish: Founding): GuildRecord {
  requireFree(world, player);
  requireStanding(world, player, "GUILD_CHAPTERHOUSE");
  // Its name is read by everybody, and its tag at their own name.
  requireWords(world, player.account.id);
  // " Red   Fox " becomes "Red Fox", so length and comparison both work on the name that is
  // stored.
  const name = wish.name.trim().replace(/\s+/g, " ");
  // Measured after the clean-up, which can only shorten: "a   " arrives with four characters and
  // keeps one.
  if (name.length < 3) throw new Refusal("BAD_MESSAGE", "A guild's name has 3 to 40 characters.");
  // Tags must match exactly, names regardless of case, so "red fox" collides with "Red Fox".
  // Charters still being signed count too, as they lie in the same record.
  const isTaken = Object.values(world.record.guilds).some(
    (guild) => guild.tag === wish.tag || guild.name.toLowerCase() === name.toLowerCase(),
  );
  if (isTaken) throw new Refusal("INVALID_STATE", "Another guild has that name or tag.", 409);
  pay(world, player, FOUNDING_CROWNS);
  const guild = newGuild(player, { ...wish, name });
  world.record.guilds[guild.id] = guild;
  join(world, guild, player, "guildmaster");
  return guild;
}

/**
 * Only builds the record: the caller stores it and calls join, since members starts out empty. The
 * founder is the first to sign. trustCrowns starts at the founding price, which is what dissolve
 * pays back if the charter is never signed.
 */
export function newGuild(player: LivePlayer, wish: Founding): GuildRecord {
  const { account } = player;
  const { x, y } = outdoorPoint(player);
  const now = Date.now();
  return {
    ...wish,
    id: randomUUID(),
    createdAt: now,
    updatedAt: now,
    status: "forming",
    rank: 1,
    renown: 0,
    trustCrowns: FOUNDING_CROWNS,
    motd: "",
    description: "",
    regionId: regionAt(x, y),
    language: account.locale ?? "en",
    playstyleTags: [],
    listedInDirectory: true,
    heraldry: { crestId: "anchor", primaryColor: "blue", secondaryColor: "yellow" },
    signatories: [account.id],
    founderId: account.id,
    members: [],
    contributors: [],
    seals: 0,
    boons: [],
    chat: [],
    chronicle: [],
    audit: [],
    requests: [],
    mentorOffers: [],
    rallies: [],
    endeavors: [],
    depot: {},
    banquet: {},
    archivedScrollIds: [],
    withdrawn: { day: 0, taken: {} },
    workOrders: [],
  };
}

export function cosign(world: World, player: LivePlayer, charterId: string): void {
  requireFree(world, player);
  const guild = guildWith(world, charterId);
  if (guild.status !== "forming") throw new Refusal("INVALID_STATE", "That charter is signed already.", 409);
  requireWelcome(world, player, guild);
  // Nobody signs twice: signing makes one a member, whom requireFree turns away, and strike
  // removes the signature of whoever leaves a forming guild.
  guild.signatories = [...guild.signatories, player.account.id];
  // The founder counts, so the second signature leaves the guild forming and the third makes it
  // active. This comes before join, so that amended already finds the new status.
  if (guild.signatories.length >= SIGNATURES) guild.status = "active";
  join(world, guild, player, "member");
}

/** Everybody knows the guildmaster, so a block between the two closes the guild. */
export function isWelcome(
  world: World,
  { record }: Pick<LivePlayer, "record">,
  { members }: GuildRecord,
): boolean {
  const leader = members.find(({ role }) => role === "guildmaster");
  const known = leader && world.record.players[leader.accountId];
  // Without a guildmaster, or with one who has no player record, there is nobody to be apart from,
  // and everyone is welcome.
  return !known || !areApart(known, record);
}

export function requireWelcome(world: World, player: LivePlayer, guild: GuildRecord): void {
  if (!isWelcome(world, player, guild)) throw GONE;
}

/** Refuses to invite whoever couldn't join: nobody waits for an answer that never comes. */
export function requireInvitable(world: World, guest: LivePlayer, guild: GuildRecord): void {
  if (guildOf(world, guest.record)) {
    throw new Refusal("INVALID_STATE", "That explorer belongs to a guild already.", 409);
  }
  if (!isWelcome(world, guest, guild)) {
    throw new Refusal("FORBIDDEN", "That explorer is not available.", 403);
  }
  // The cap counts members, not open invitations, so more guests can be invited than there are
  // places. admit counts again when one comes in.
  if (guild.members.length >= capOf(guild)) throw FULL;
}

export function requireFree(world: World, { record }: LivePlayer): void {
  if (guildOf(world, record)) throw new Refusal("INVALID_STATE", "Leave your guild first.", 409);
}

/**
 * All is checked at the moment of entry, however long a request has waited. Whoever comes in this
 * way starts as an initiate, while cosigners are members at once.
 */
export function admit(world: World, guild: GuildRecord, player: LivePlayer): void {
  requireFree(world, player);
  if (guild.status !== "active") throw GONE;
  // The block may be newer than the invitation.
  if (!isWelcome(world, player, guild)) throw OVER;
  if (guild.members.length >= capOf(guild)) throw FULL;
  join(world, guild, player, "initiate");
}

/**
 * Checks nothing itself. Called for somebody who still has a guild, it would overwrite their
 * guildId while the old guild went on listing them.
 */
export function join(world: World, guild: GuildRecord, player: LivePlayer, role: GuildRole): void {
  const { id: accountId } = player.account;
  const craft = { artisanOptIn: false, artisanNote: "", professionTags: [] };
  guild.members = [
    ...guild.members,
    { accountId, role, ...craft, activeAt: Date.now(), mentorRenown: 0 } satisfies Member,
  ];
  player.record.guildId = guild.id;
  player.record.stateVersion++;
  // One belongs to one guild only, so whatever else was asked for is over.
  for (const other of Object.values(world.record.guilds)) {
    const requests = other.requests.filter((request) => request.accountId !== accountId);
    // The same length means that nothing was filtered out, so that guild is neither changed nor
    // announced.
    if (requests.length === other.requests.length) continue;
    other.requests = requests;
    // The guild being joined is left to the call after the loop, so it is amended once and not
    // twice.
    if (other !== guild) amended(world, other);
  }
  amended(world, guild);
}

export function leaveGuild(world: World, guild: GuildRecord, player: LivePlayer): void {
  // A guildmaster who is alone may go, and part then ends the guild.
  if (memberOf(guild, player.account.id)?.role === "guildmaster" && guild.members.length > 1) {
    const text = "Transfer the leadership before you leave.";
    // Decides only the wording: if all the others are initiates, the refusal also says why none of
    // them can take over.
    const hasHeir = guild.members.some(({ role }) => role !== "guildmaster" && role !== "initiate");
    throw new Refusal("INVALID_STATE", hasHeir ? text : `${text} ${TOO_NEW}`, 409);
  }
  part(world, guild, player);
}

/** Takes somebody out of a guild. The last one ends it. */
export function part(world: World, guild: GuildRecord, player: LivePlayer): void {
  const { record } = player;
  strike(world, guild, record);
  record.guildId = undefined;
  record.leftGuildAt = Date.now();
  record.guildWaygates = [];
  record.stateVersion++;
  // Comes before dissolve, which removes all that the guild owns, so the last to leave isn't still
  // inside when the house goes.
  if (record.surface && record.surface.structureId === guild.chapterhouseId) {
    comeOut(world, player);
  }
  player.send({ type: "guild_event" });
  // strike has shortened the list by now, so zero means that this was the last member, and their
  // record receives the deliveries.
  if (guild.members.length === 0) dissolve(world, guild, record);
  else amended(world, guild);
}

/** Off the list of members, with all that hung on them. */
export function strike(world: World, guild: GuildRecord, leaver: Orderer): void {
  const { accountId: id } = leaver;
  guild.members = guild.members.filter(({ accountId }) => accountId !== id);
  // While a charter is forming, signatures count towards the three and must belong to people who
  // are still in. Once the guild is active they stay as they were given.
  if (guild.status === "forming") guild.signatories = guild.signatories.filter((signer) => signer !== id);
  for (const member of guild.members) {
    if (member.mentorAccountId === id) endMentorship(member);
  }
  guild.mentorOffers = guild.mentorOffers.filter(
    ({ mentorId, menteeId }) => ![mentorId, menteeId].includes(id),
  );
  guild.rallies = guild.rallies.filter(({ hostId }) => hostId !== id);
  giveUpOrders(world, guild, leaver);
}

/** Nobody else can take any more what lies in the Chapterhouse: it waits for the last who left. */
export function dissolve(
  world: World,
  guild: GuildRecord,
  last: Pick<PlayerRecord, "guildDeliveries">,
): void {
  const house = chapterhouseOf(world, guild);
  // Done before the stock is listed, so whatever this adds to the depot is delivered too.
  if (house) salvageToDepot(world, house);
  // Scrolls are kept as bare ids, so each gets a quantity of 1 to match the pairs from depot and
  // banquet. Four oak in the depot and one scroll make two deliveries, of 4 and of 1.
  const scrolls = guild.archivedScrollIds.map((itemId) => [itemId, 1] as const);
  const stock = [...Object.entries(guild.depot), ...Object.entries(guild.banquet), ...scrolls];
  const left = stock.map(([itemId, quantity]) => {
    const parts = guild.depotParts?.filter(({ item }) => item === itemId);
    return { _id: randomUUID(), itemId: itemId as ItemId, quantity, parts };
  });
  // Appended, because deliveries from an earlier guild may still be waiting.
  last.guildDeliveries = [...last.guildDeliveries, ...left];
  // What was never signed never became a guild: whoever paid for it loses nothing.
  const founder = guild.status === "forming" ? world.playerWith(guild.founderId) : undefined;
  if (founder) {
    refund(world, founder, guild.trustCrowns);
    const news = `Your guild was never signed. Its ${guild.trustCrowns} Crowns are yours again.`;
    tellOrWrite(world, founder, news, news);
  }
  // Replaces the whole object instead of deleting a key, so code that still holds the old one sees
  // it unchanged.
  const { [guild.id]: _, ...others } = world.record.guilds;
  world.record.guilds = others;
  world.remove(world.ownedBy(guild.id));
  world.changed();
}

/**
 * The two fields belong together: the level is the one up to which this mentor has been thanked.
 */
export function endMentorship(member: Member): void {
  member.mentorAccountId = undefined;
  member.mentoredLevel = undefined;
}

/**
 * Of those who still play, whoever has the most to say after the guildmaster, and among those the longest there. Of the
 * others only where somebody has to lead.
 */
export function heirOf({ members }: GuildRecord): Member | undefined {
  const others = members.filter(({ role }) => role !== "guildmaster");
  // Being away weighs more than any role: a steward who is away against an initiate who isn't
  // gives 1 - 0 = 1, so the initiate comes first. Ties keep their order, since toSorted is stable
  // and join appends, which puts the longest there in front. An empty list gives undefined.
  return others.toSorted(
    (a, b) =>
      Number(isAway(a)) - Number(isAway(b)) || GUILD_ROLES.indexOf(a.role) - GUILD_ROLES.indexOf(b.role),
  )[0];
}

/** Whether somebody seems to have stopped playing. */
export function isAway({ activeAt }: Member): boolean {
  return Date.now() - activeAt > AWAY_MS;
}

/**
 * The heir must be the very object in guild.members, as the role is written onto it.
 */
export function handOver(world: World, guild: GuildRecord, heir: Member): void {
  // Demoting comes first, so there is one guildmaster afterwards, even if the heir held the role
  // already.
  for (const member of guild.members) if (member.role === "guildmaster") member.role = "member";
  heir.role = "guildmaster";
  guild.succession = undefined;
  amended(world, guild);
}
