/*
 * Pairs mentors with mentees and rewards both mentor and guild as the mentee rises. An offer waits
 * in guild.mentorOffers until it is accepted; from then on the pair lives in the mentee's own
 * entry, as mentorAccountId and mentoredLevel. thankMentor compares that level with the present
 * one and moves it forward.
 */
import { randomUUID } from "node:crypto";
import type { GuildMentorBody } from "@brindova/protocol/rest/guilds";
import type { Of } from "@brindova/protocol/schema";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { changed, mateOf, rememberContributor, type Standing } from "./guild";
import { endMentorship } from "./membership";
import type { GuildRecord, Member } from "./records";

/** Members who help others along. For each level that a mentee reaches, mentor and guild earn renown. */

const MILESTONE_RENOWN = 10;
const KEPT_CHRONICLE = 100;

const OVER = new Refusal("INVALID_STATE", "That mentorship is over.", 409);

export function mentor(
  world: World,
  player: LivePlayer,
  standing: Standing,
  wish: Of<typeof GuildMentorBody>,
): void {
  const { guild, member } = standing;
  if (wish.action === "end") {
    const mentee = wish.targetId === undefined ? member : mateOf(standing, wish.targetId);
    // Either side can end it: mentees by naming nobody, mentors by naming the mentee. Anyone else
    // hears that it is over.
    if (!mentee.mentorAccountId || (mentee !== member && mentee.mentorAccountId !== member.accountId))
      throw OVER;
    endMentorship(mentee);
  } else if (wish.action === "offer") {
    offer(world, player, standing, mateOf(standing, wish.targetId));
  } else {
    // Searches what offersTo lets through, so an offer made to somebody else or hidden by a block
    // can't be accepted.
    const accepted = offersTo(world, player, guild).find(({ id }) => id === wish.offerId);
    if (!accepted || accepted.mentorId !== wish.targetId) throw OVER;
    member.mentorAccountId = accepted.mentorId;
    // Counting starts at today's level, so earlier levels earn the mentor nothing.
    member.mentoredLevel = player.record.charStats.level;
    // Offers from other mentors go as well, since a member has one mentor at a time.
    guild.mentorOffers = guild.mentorOffers.filter(({ menteeId }) => menteeId !== member.accountId);
  }
  changed(world, guild);
}

/** Those that a player can accept. None from whom a block hides. */
export function offersTo(
  { record: { players } }: World,
  { account, record }: LivePlayer,
  { mentorOffers }: GuildRecord,
): GuildRecord["mentorOffers"] {
  return mentorOffers.filter(({ menteeId, mentorId }) => {
    const { [mentorId]: mentor } = players;
    return menteeId === account.id && mentor && !areApart(mentor, record);
  });
}

function offer(world: World, player: LivePlayer, { guild, member }: Standing, mentee: Member): void {
  if (areApart(world.record.players[mentee.accountId], player.record)) {
    throw new Refusal("FORBIDDEN", "That explorer is not available.", 403);
  }
  if (mentee.mentorAccountId) throw new Refusal("INVALID_STATE", "That explorer has a mentor already.", 409);
  const pair = { mentorId: member.accountId, menteeId: mentee.accountId };
  const isOffered = guild.mentorOffers.some(
    ({ mentorId, menteeId }) => mentorId === pair.mentorId && menteeId === pair.menteeId,
  );
  // Repeating an offer isn't refused, it just adds nothing.
  if (!isOffered) guild.mentorOffers = [{ id: randomUUID(), ...pair }, ...guild.mentorOffers];
}

/** Thanks the mentor for every level since the last time. */
export function thankMentor(world: World, guild: GuildRecord, mentee: Member, level: number): void {
  // Without a stored level the present one stands in, which makes zero levels and no thanks.
  const { mentorAccountId, mentoredLevel = level } = mentee;
  const levels = level - mentoredLevel;
  const helper = guild.members.find(({ accountId }) => accountId === mentorAccountId);
  // A mentor who has left isn't found. If the level falls, the mark stays where it was, so levels
  // regained aren't thanked twice.
  if (!helper || levels <= 0) return;
  // Without this the same levels would be rewarded again a second later.
  mentee.mentoredLevel = level;
  // From level 7 to 9 makes 2 × 10 = 20 renown, for the mentor and for the guild.
  const renown = levels * MILESTONE_RENOWN;
  helper.mentorRenown += renown;
  guild.renown += renown;
  rememberContributor(guild, helper.accountId);
  chronicle(guild, { kind: "mentor_milestone", renown });
  changed(world, guild);
}

/** The newest first. */
export function chronicle(guild: GuildRecord, event: { kind: string; [field: string]: unknown }): void {
  const entry = { _id: randomUUID(), createdAt: Date.now(), body: JSON.stringify(event) };
  // Cut after the new entry is in front, so the oldest is the one that drops out.
  guild.chronicle = [entry, ...guild.chronicle].slice(0, KEPT_CHRONICLE);
}
