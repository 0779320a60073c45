/*
 * Carries out what the leaders of a guild decide: roles, removals, the handover and the charter.
 * Each function gets the standing of whoever asks and checks their rank before touching anything,
 * then changes the guild record directly or through the membership functions.
 */
import type { GuildCharter, GuildRole } from "@brindova/protocol/rest/guilds";
import { Refusal } from "../../refusal";
import type { World } from "../../world/World";
import { postNotice } from "../mail/post";
import { requireWords } from "../standing/decisions";
import { chapterhouseOf } from "./chapterhouse";
import { amended, mateOf, requireOfficer, requireRole, type Standing } from "./guild";
import { handOver, part, TOO_NEW } from "./membership";

/** What those decide who lead a guild. */

const BY_STEWARDS: readonly GuildRole[] = ["member", "initiate"];

/**
 * A guildmaster passes at once. Another officer may turn an initiate into a member, but can't make
 * one a steward or touch a member's role.
 */
export function changeRole(world: World, standing: Standing, targetId: string, role: GuildRole): void {
  requireOfficer(standing);
  const mate = mateOf(standing, targetId);
  const isAllowed =
    standing.member.role === "guildmaster" || (mate.role === "initiate" && BY_STEWARDS.includes(role));
  if (!isAllowed) throw new Refusal("FORBIDDEN", "A steward decides about initiates only.", 403);
  mate.role = role;
  amended(world, standing.guild);
}

export function removeMember(world: World, standing: Standing, targetId: string): void {
  requireOfficer(standing);
  const mate = mateOf(standing, targetId);
  const player = world.playerWith(targetId);
  if (mate.role === "guildmaster" || !player) {
    throw new Refusal("FORBIDDEN", "Nobody removes the guildmaster.", 403);
  }
  part(world, standing.guild, player);
  const news = "You were removed from your guild.";
  // Someone who is here is told directly, and anyone else finds the news in their mail.
  if (world.players.has(targetId)) world.tell(player, news, 8000);
  else postNotice(world, player, news, news);
}

export function transfer(world: World, standing: Standing, targetId: string): void {
  requireRole(standing, "guildmaster");
  const heir = mateOf(standing, targetId);
  if (heir.role === "initiate") throw new Refusal("FORBIDDEN", TOO_NEW, 403);
  handOver(world, standing.guild, heir);
}

export function changeCharter(world: World, standing: Standing, charter: GuildCharter): void {
  requireRole(standing, "guildmaster");
  const { guild } = standing;
  // Trimming comes before the comparison, so added blanks don't count as a new description. Only a
  // changed one needs the right to words, and that check throws before anything is assigned.
  const description = charter.description.trim();
  if (description !== guild.description) requireWords(world, standing.member.accountId);
  const playstyleTags = [...new Set(charter.playstyleTags)];
  Object.assign(guild, { ...charter, description, playstyleTags });
  // The house keeps its own copy of the guild colour from when it was placed, so it has to be
  // rebuilt with the new one.
  const house = chapterhouseOf(world, guild);
  if (house) world.rebuild(house, { guildPalette: charter.heraldry.primaryColor });
  amended(world, guild);
}
