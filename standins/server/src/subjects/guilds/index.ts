/*
 * Puts guilds at the service of the rest of the server: one Subject object holds their starting
 * records, their HTTP routes and their hooks. A route gets the caller's standing from ownGuild or
 * activeGuild where it needs one, and passes it on to a neighbouring module that does the work.
 * All of it shares world.record.guilds, while a player's membership is kept twice, in the guild's
 * members and as guildId in the player's record. Each second the players who are here come first,
 * then the guilds. Forgetting an account cleans all guilds before the player is taken out of their
 * own.
 */
import { randomUUID } from "node:crypto";
import type { Player } from "@brindova/protocol/gameState";
import {
  ChapterhouseBody,
  FoundGuildBody,
  GuildActionBody,
  GuildApplyBody,
  GuildArtisanBody,
  GuildCharterBody,
  GuildChatBody,
  GuildInviteBody,
  GuildMemberBody,
  GuildMentorBody,
  GuildMotdBody,
  GuildPatronageBody,
  GuildRallyBody,
  GuildRecoverBody,
  GuildRespondBody,
  GuildRoleBody,
  GuildStationBody,
  GuildWorkOrderBody,
  HomePrivacyBody,
} from "@brindova/protocol/rest/guilds";
import { resolveSpecializationHarmony } from "@brindova/rules/specializations";
import { withBody } from "../../api/routes";
import { guildOf } from "../../world/guild";
import type { Subject } from "../../world/subject";
import { remembered, unsaved } from "../../world/unsaved";
import type { Moment, World } from "../../world/World";
import { changeHomePrivacy } from "../house/visitors";
import { requireWords } from "../standing/decisions";
import {
  enterChapterhouse,
  forgetChapterhouse,
  indoorTargets,
  outdoorTargets,
  placeChapterhouse,
  upgradeChapterhouse,
  useCourtyard,
  useStation,
} from "./chapterhouse";
import { changeCharter, changeRole, removeMember, transfer } from "./charter";
import { chatFor, say } from "./chat";
import {
  activeGuild,
  changed,
  memberOf,
  once,
  ownGuild,
  requireOfficer,
  requireRole,
  tellMembers,
} from "./guild";
import { hallLandmarks } from "./landmarks";
import { cosign, dissolve, foundGuild, handOver, heirOf, leaveGuild, part, strike } from "./membership";
import { mentor, thankMentor } from "./mentors";
import { patronize } from "./patronage";
import { closeRally, joinRally, postRally, ralliesFor } from "./rallies";
import type { GuildRecord } from "./records";
import { applicationsFor, applyTo, invite, joinOpen, respond } from "./requests";
import { stationData, workAtStation } from "./stations";
import { watchOrders, watchSuccession } from "./succession";
import { artisansOf, directory, myGuild, rosterOf } from "./views";
import { attune } from "./waygates";
import { changeWorkOrders, collectDelivery, recoverEscrow, workOrdersFor } from "./workOrders";

/** Lasting fellowships: their charter, members and talk, and the Chapterhouse in which they work together. */
export const GUILDS: Subject = {
  // Keyed by guild id: foundGuild adds an entry, dissolve puts an object without it in place.
  newWorld: () => ({ guilds: {} }),
  // Mends saved guilds in place. Object.values makes its list before the loop starts, so dissolve
  // may replace world.record.guilds on the way without a guild being skipped.
  opened(world) {
    const { guilds, players } = world.record;
    for (const guild of Object.values(guilds)) {
      // Before 26 December 2026 only the order of the signatures said who had paid for a charter.
      guild.founderId ??= guild.signatories[0];
      // Before 24 December 2026 deleted accounts stayed members.
      const deleted = guild.members.filter(({ accountId }) => !players[accountId]);
      // There is no player record left to pass on, so a fresh object plays the leaver, and nothing
      // here looks at it again. The list of deleted members is a copy, which strike doesn't
      // disturb when it replaces guild.members.
      for (const { accountId } of deleted) strike(world, guild, { accountId, guildRefunds: 0 });
      // Nobody is left to collect what lay in the Chapterhouse, so the deliveries go into an
      // object that is dropped afterwards.
      if (guild.members.length === 0) dissolve(world, guild, { guildDeliveries: [] });
    }
  },
  // There is no guildId among these: join sets it, and part sets it back to undefined.
  newPlayer: () => ({
    guildRefunds: 0,
    guildDeliveries: [],
    guildWaygates: [],
    guildAnswers: [],
    homePrivacy: "friends",
  }),
  routes: {
    "GET /v1/guilds/mine": ({ world, player }) => myGuild(world, player),
    "GET /v1/guilds/directory": ({ world, player, request }) => ({
      guilds: directory(world, player, request.query),
    }),
    "POST /v1/guilds": once(FoundGuildBody, ({ world, player }, wish) => {
      // Picked one by one because newGuild spreads the wish into the record: whatever else the
      // body carries would be saved with the guild.
      const { name, tag, joinPolicy } = wish;
      return { guildId: foundGuild(world, player, { name, tag, joinPolicy }).id };
    }),
    "POST /v1/guilds/recover": once(GuildRecoverBody, ({ world, player }, { deliveryId }) =>
      deliveryId ? collectDelivery(world, player, deliveryId) : recoverEscrow(world, player),
    ),
    "POST /v1/guilds/home-privacy": once(HomePrivacyBody, ({ world, player }, { access }) =>
      changeHomePrivacy(world, player, access),
    ),

    "POST /v1/guilds/:id/cosign": once(GuildActionBody, ({ world, player, ids }) =>
      cosign(world, player, ids.id),
    ),
    "POST /v1/guilds/:id/join": once(GuildActionBody, ({ world, player, ids }) =>
      joinOpen(world, player, ids.id),
    ),
    "POST /v1/guilds/:id/apply": once(GuildApplyBody, ({ world, player, ids }, { note }) =>
      applyTo(world, player, ids.id, note),
    ),
    "POST /v1/guilds/:id/invites/:invite/respond": once(GuildRespondBody, (call, { accept }) => {
      const { world, player, ids } = call;
      respond(world, player, { id: ids.id, invite: ids.invite }, accept);
    }),
    "POST /v1/guilds/:id/leave": once(GuildActionBody, (call) =>
      leaveGuild(call.world, ownGuild(call).guild, call.player),
    ),

    "GET /v1/guilds/:id/roster": (call) => ({ members: rosterOf(call.world, ownGuild(call).guild) }),
    "GET /v1/guilds/:id/chat": (call) => ({
      messages: chatFor(call.world, call.player, ownGuild(call).guild),
    }),
    "POST /v1/guilds/:id/chat": once(GuildChatBody, (call, { body }) =>
      say(call.world, call.player, ownGuild(call), body),
    ),
    "GET /v1/guilds/:id/chronicle": (call) => ({ messages: ownGuild(call).guild.chronicle }),
    "POST /v1/guilds/:id/mentor": once(GuildMentorBody, (call, wish) =>
      mentor(call.world, call.player, ownGuild(call), wish),
    ),
    "GET /v1/guilds/:id/artisans": (call) => ({
      members: artisansOf(call.world, call.player, ownGuild(call).guild),
    }),
    "POST /v1/guilds/:id/artisans": once(GuildArtisanBody, (call, { optIn, note, professionTags }) => {
      const standing = ownGuild(call);
      requireRole(standing, "guildmaster", "steward", "artisan");
      const artisanNote = note.trim();
      // Only a new note needs the right to write. With "Smith" stored, " Smith " is the same after
      // trimming, so its owner can still opt in or out and change the tags. The check throws
      // before anything is assigned, so a refusal leaves the member as it was.
      if (artisanNote !== standing.member.artisanNote) requireWords(call.world, call.account.id);
      Object.assign(standing.member, { artisanOptIn: optIn, artisanNote, professionTags });
      changed(call.world, standing.guild);
    }),

    "GET /v1/guilds/:id/rallies": (call) => ({
      rallies: ralliesFor(call.world, call.player, activeGuild(call).guild),
    }),
    "POST /v1/guilds/:id/rallies": withBody(GuildRallyBody, (call, wish) => {
      // Handlers outside of once answer with an empty object themselves, while those inside may
      // return nothing.
      postRally(call.world, call.player, activeGuild(call), wish);
      return {};
    }),
    "POST /v1/guilds/:id/rallies/:rally/join": (call) => {
      joinRally(call.world, call.player, activeGuild(call), call.ids.rally);
      return {};
    },
    "POST /v1/guilds/:id/rallies/:rally/close": (call) => {
      closeRally(call.world, activeGuild(call), call.ids.rally);
      return {};
    },

    "GET /v1/guilds/:id/applications": (call) => ({
      requests: applicationsFor(call.world, call.player, ownGuild(call)),
    }),
    "POST /v1/guilds/:id/invite": once(GuildInviteBody, (call, { targetId }) =>
      invite(call.world, call.player, activeGuild(call), targetId),
    ),
    "POST /v1/guilds/:id/motd": once(GuildMotdBody, (call, { text }) => {
      const standing = ownGuild(call);
      requireOfficer(standing);
      // Rank and the right to write are both checked before the text is touched, so whoever fails
      // either leaves the old one standing.
      requireWords(call.world, call.account.id);
      standing.guild.motd = text.trim();
      changed(call.world, standing.guild);
    }),
    "POST /v1/guilds/:id/roles": once(GuildRoleBody, (call, { targetId, role }) =>
      changeRole(call.world, ownGuild(call), targetId, role),
    ),
    "POST /v1/guilds/:id/kick": once(GuildMemberBody, (call, { targetId }) =>
      removeMember(call.world, ownGuild(call), targetId),
    ),
    "POST /v1/guilds/:id/transfer": once(GuildMemberBody, (call, { targetId }) =>
      transfer(call.world, ownGuild(call), targetId),
    ),
    "POST /v1/guilds/:id/charter": once(GuildCharterBody, (call, { actionId: _, ...charter }) =>
      changeCharter(call.world, ownGuild(call), charter),
    ),

    "POST /v1/guilds/:id/chapterhouse": once(ChapterhouseBody, (call, wish) => {
      const standing = activeGuild(call);
      // Whatever isn't "place" counts as an upgrade. Another action added to ChapterhouseBody
      // would end up there too, unless it gets a branch of its own.
      if (wish.action === "place") placeChapterhouse(call.world, call.player, standing, wish);
      else upgradeChapterhouse(call.world, call.player, standing);
    }),
    "GET /v1/guilds/:id/endeavors": (call) => stationData(call.world, call.player, ownGuild(call)),
    "POST /v1/guilds/:id/station": once(GuildStationBody, (call, wish) =>
      workAtStation(call.world, call.player, activeGuild(call), wish),
    ),
    "GET /v1/guilds/:id/work-orders": (call) => workOrdersFor(call.player, ownGuild(call)),
    "POST /v1/guilds/:id/work-orders": once(GuildWorkOrderBody, (call, wish) =>
      changeWorkOrders(call.world, call.player, activeGuild(call), wish),
    ),
    "POST /v1/guilds/:id/waygates": once(GuildMemberBody, (call, { targetId }) =>
      attune(call.world, call.player, activeGuild(call), targetId),
    ),
    "POST /v1/guilds/:id/patronage": once(GuildPatronageBody, (call, wish) =>
      patronize(call.world, call.player, activeGuild(call), wish),
    ),
  },

  around: outdoorTargets,
  indoors: indoorTargets,
  use: {
    "guild-house": enterChapterhouse,
    "guild-station": useStation,
    "guild-courtyard": useCourtyard,
  },
  // A building without a palette lacks the field altogether, instead of carrying it as undefined.
  building: ({ guildPalette }) => (guildPalette ? { guildPalette } : {}),
  removed: forgetChapterhouse,
  landmarks: hallLandmarks,
  you: (world, { account, record }) => {
    const guild = guildOf(world, record);
    const member = guild && memberOf(guild, account.id);
    // The guild must be found and must also list the account. If either fails, the answer is an
    // explicit null, not a missing field.
    if (!guild || !member) return { guild: null };
    const { id, name, tag } = guild;
    // The cast is for the type checker alone: nothing looks at the number at run time.
    const rank = guild.rank as NonNullable<Player["guild"]>["rank"];
    return { guild: { id, name, tag, rank, role: member.role, harmony: harmonyAt(world.moment)(id) } };
  },
  everySecond(world) {
    // Read once, so everybody seen in this round gets the same time.
    const now = Date.now();
    for (const { account, record } of world.players.values()) {
      const guild = guildOf(world, record);
      const member = guild && memberOf(guild, account.id);
      if (!guild || !member) continue;
      // isAway measures from here, so the thirty days count from the last second in which somebody
      // was seen.
      member.activeAt = now;
      // This can run each second because it returns early unless the level has risen since the
      // last thanks.
      thankMentor(world, guild, member, record.charStats.level);
    }
    // Goes over all saved guilds, not just those with somebody here, so one whose members are all
    // offline is looked after as well.
    for (const guild of Object.values(world.record.guilds)) {
      watchSuccession(world, guild);
      watchOrders(world, guild);
      tellHarmony(world, guild);
    }
  },
  // Goes through all guilds, as somebody may have left requests, talk or gifts in one they no
  // longer belong to.
  forget(world, accountId) {
    for (const guild of Object.values(world.record.guilds)) {
      guild.requests = guild.requests.filter((request) => request.accountId !== accountId);
      guild.chat = guild.chat.filter((line) => line.accountId !== accountId);
      // A line of chat goes with its author, but an audit entry stays and only loses its actor, so
      // the list of what was done has no gaps.
      guild.audit = guild.audit.map((entry) =>
        entry.actorId === accountId ? { ...entry, actorId: undefined } : entry,
      );
      // What somebody did for the guild still counts, without their name.
      const nobody = randomUUID();
      // The random id is made once per guild and serves contributors and endeavors alike, so both
      // still point to the same unknown person, while the ids from two guilds can't be matched.
      guild.contributors = guild.contributors.map((id) => (id === accountId ? nobody : id));
      for (const endeavor of guild.endeavors) {
        // Splits the account's share from the rest. If ann and ben gave and ann is forgotten,
        // others holds ben alone, and ann's share returns under the random id, so the endeavor
        // loses nothing.
        const { [accountId]: given, ...others } = endeavor.given ?? {};
        if (given) endeavor.given = { ...others, [nobody]: given };
      }
      // The Crowns for its charter come back to nobody then, and not to whoever signed next.
      if (guild.founderId === accountId) guild.founderId = "";
      // Done whatever the status, whereas strike takes signatures only off a charter that is still
      // being signed.
      guild.signatories = guild.signatories.filter((signer) => signer !== accountId);
    }
    const player = world.playerWith(accountId);
    const guild = player && guildOf(world, player.record);
    if (!guild) return;
    // Leadership has to pass on before part, which doesn't ask whether a guildmaster is going.
    // leaveGuild would refuse a guildmaster while others remain, so it can't be used here. With no
    // other member heirOf finds nobody, and part ends the guild.
    const heir = memberOf(guild, accountId)?.role === "guildmaster" ? heirOf(guild) : undefined;
    if (heir) handOver(world, guild, heir);
    part(world, guild, player);
  },
};

/** How well the members who are here complement each other. */
const harmonyAt = unsaved(({ world }: Moment) =>
  remembered((guildId: string): 1 | 2 | 3 => {
    // Goes by the guildId of players in the world, so members who are offline add nothing to the
    // harmony.
    const here = [...world.players.values()].filter(({ record }) => record.guildId === guildId);
    return resolveSpecializationHarmony(here.map(({ account }) => account.specialization)).tier as 1 | 2 | 3;
  }),
);

/**
 * The harmony each guild was last told, by guild id.
 */
const toldHarmony = unsaved((_: World) => new Map<string, number>());

/**
 * Tells members only of a change. If 2 was told and 3 is found, the message says 3 and the map
 * keeps it, so the next second finds them equal and stays silent.
 */
function tellHarmony(world: World, guild: GuildRecord): void {
  const harmony = harmonyAt({ world })(guild.id);
  const told = toldHarmony(world);
  // A guild not yet in the map gives undefined, which differs from any tier. Without the first
  // test each guild would hear of a change the first time it is looked at.
  if (told.has(guild.id) && told.get(guild.id) !== harmony) {
    tellMembers(world, guild, { type: "guild_harmony_changed", harmony });
  }
  // Has to follow the comparison: stored earlier, the new value would be compared with itself.
  told.set(guild.id, harmony);
}
