/*
 * Turns saved guild records into what pages are told: a player's own guild, its roster and
 * artisans, and the directory. The views name the fields they pass on and never spread a whole
 * record, so a field added to GuildRecord stays on the server until it is listed here.
 * Invitations, artisans and the directory leave out whatever isWelcome or areApart rules out for
 * the player who asks; the roster makes no such check.
 */
import type {
  Guild,
  GuildArtisan,
  GuildDirectoryEntry,
  GuildMembership,
  GuildRosterMember,
  MyGuildView,
} from "@brindova/protocol/rest/guilds";
import { areApart } from "../../world/blocks";
import { machinesIn } from "../../world/buildings";
import { guildOf } from "../../world/guild";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { capOf, memberOf } from "./guild";
import { isWelcome } from "./membership";
import { offersTo } from "./mentors";
import type { GuildRecord, Member } from "./records";
import { deliveriesFor } from "./workOrders";

/** What pages are told of guilds. */

const FORTNIGHT_MS = 14 * 24 * 60 * 60_000;
const MOST_LISTED = 50;
/**
 * directory takes these apart by position, so the order here and the names there have to change
 * together.
 */
const FILTERS = ["search", "regionId", "language", "playstyle", "joinPolicy"];

export function myGuild(world: World, player: LivePlayer): MyGuildView {
  const { account, record } = player;
  const guild = guildOf(world, record);
  const member = guild && memberOf(guild, account.id);
  // All this comes from the player's own record, so it is told with or without a guild: refunds
  // and deliveries can still wait for somebody who has left.
  const own = {
    homePrivacy: record.homePrivacy,
    recovery: { refunds: record.guildRefunds, deliveries: deliveriesFor(record) },
  };
  // A guild counts only if its list of members has the player too. Otherwise they are shown as
  // being without one, along with their invitations.
  if (!guild || !member) return { ...own, guild: null, requests: invitationsTo(world, player) };
  return {
    ...own,
    guild: shownGuild(world, guild),
    membership: shownMember(member),
    mentorOffers: offersTo(world, player, guild).map(({ id: offerId, mentorId }) => ({ offerId, mentorId })),
  };
}

function invitationsTo(world: World, player: LivePlayer) {
  const guilds = Object.values(world.record.guilds).filter((guild) => isWelcome(world, player, guild));
  // Invitations are kept with the guilds and not with the player, so the requests of each
  // welcoming guild have to be searched.
  return guilds.flatMap(({ id: guildId, requests }) =>
    requests
      .filter(({ kind, accountId }) => kind === "invitation" && accountId === player.account.id)
      .map(({ id: _id }) => ({ _id, guildId })),
  );
}

function shownGuild(world: World, guild: GuildRecord): Guild {
  const { name, tag, rank, status, renown, trustCrowns, motd, description, joinPolicy } = guild;
  const { regionId, language, playstyleTags, listedInDirectory, heraldry, updatedAt, succession } = guild;
  const house = world.structure(guild.chapterhouseId ?? "");
  // Spreading undefined adds nothing: without a house or a succession, those keys are missing
  // altogether instead of being there without a value.
  return {
    _id: guild.id,
    name,
    tag,
    rank,
    status,
    renown,
    trustCrowns,
    motd,
    description,
    joinPolicy,
    regionId,
    language,
    playstyleTags,
    listedInDirectory,
    heraldry,
    updatedAt,
    memberCount: guild.members.length,
    foundingSignatories: guild.signatories,
    ...(house && { chapterhouse: { structureId: house.id, x: house.x, y: house.y } }),
    ...(succession && {
      successionNotice: { executesAt: succession.executesAt, candidateAccountId: succession.candidateId },
    }),
  };
}

/**
 * Leaves out activeAt, mentorRenown and mentoredLevel, which the record keeps beside the
 * membership.
 */
function shownMember(member: Member): GuildMembership {
  const { accountId, role, mentorAccountId, artisanOptIn, artisanNote, professionTags } = member;
  return { accountId, role, mentorAccountId, artisanOptIn, artisanNote, professionTags };
}

export function rosterOf(world: World, { members }: GuildRecord): GuildRosterMember[] {
  return members.flatMap(({ accountId, role, mentorRenown, mentorAccountId }) => {
    const account = world.playerWith(accountId)?.account;
    // A member whose account cannot be found is skipped, so the roster may be shorter than
    // memberCount, which counts the saved list.
    if (!account) return [];
    const { characterName: displayName, specialization } = account;
    return { accountId, displayName, specialization, role, mentorRenown, mentorAccountId };
  });
}

/** Those who want to be found, unless a block stands between. */
export function artisansOf(world: World, player: LivePlayer, { members }: GuildRecord): GuildArtisan[] {
  return members.flatMap(({ accountId, artisanOptIn, professionTags, artisanNote }) => {
    const artisan = artisanOptIn ? world.playerWith(accountId) : undefined;
    if (!artisan || areApart(artisan.record, player.record)) return [];
    // Buildings without machines are dropped, but the artisan is not: somebody with no workshop is
    // still listed, with an empty list.
    const workshops = world
      .builtBy(accountId)
      .map((building) => ({ machines: machinesIn(building) }))
      .filter(({ machines }) => machines.length > 0);
    return { accountId, displayName: artisan.account.characterName, professionTags, artisanNote, workshops };
  });
}

/** The liveliest first. */
export function directory(world: World, player: LivePlayer, query: URLSearchParams): GuildDirectoryEntry[] {
  // What is asked for is lowered here, which is why names, tags and languages are lowered as well
  // before they are compared.
  const asked = (name: string) => (query.get(name) ?? "").trim().toLowerCase();
  const [search, regionId, language, playstyle, joinPolicy] = FILTERS.map(asked);
  // The cut comes after the sorting, so the 50 that remain are the liveliest of all that match.
  // Among equally lively guilds the older one goes first.
  return Object.values(world.record.guilds)
    .filter((guild) => {
      // Name and tag are searched as one text, so "wrights tide" finds Tidewrights with the tag
      // TIDE. A playstyle typed as "night owl" is looked up as "night-owl". A minActive that is no
      // number turns into 0 and shuts nobody out, and vacancies has an effect only when it is
      // "true".
      return (
        guild.status === "active" &&
        guild.listedInDirectory &&
        isWelcome(world, player, guild) &&
        `${guild.name} ${guild.tag}`.toLowerCase().includes(search) &&
        (!regionId || guild.regionId === regionId) &&
        (!language || guild.language.toLowerCase() === language) &&
        (!playstyle || guild.playstyleTags.includes(playstyle.replace(/\s+/g, "-"))) &&
        (!joinPolicy || guild.joinPolicy === joinPolicy) &&
        activeIn(guild) >= (Number(asked("minActive")) || 0) &&
        (asked("vacancies") !== "true" || guild.members.length < capOf(guild))
      );
    })
    .toSorted((a, b) => activeIn(b) - activeIn(a) || a.createdAt - b.createdAt)
    .slice(0, MOST_LISTED)
    .map((guild) => {
      const { id: _id, name, tag, rank, members, description } = guild;
      const policy = guild.joinPolicy;
      return {
        _id,
        name,
        tag,
        rank,
        memberCount: members.length,
        description,
        joinPolicy: policy,
        activeMemberCount14d: activeIn(guild),
      };
    });
}

/**
 * The fortnight slides with the clock: a member last active 13 days ago counts, one of 15 days ago
 * does not. The count is worked out anew at each call and saved nowhere.
 */
function activeIn({ members }: GuildRecord): number {
  const since = Date.now() - FORTNIGHT_MS;
  return members.filter(({ activeAt }) => activeAt >= since).length;
}
