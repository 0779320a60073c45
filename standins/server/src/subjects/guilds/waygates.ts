/*
 * Works out which gateways a guild may use from the place of its chapterhouse and its rank, and
 * keeps on each player's record the gateways that player is attuned to. The links are not stored:
 * attuning and the later check both reckon them anew through linksOf. An attunement therefore
 * stays on the record but counts only while its gateway is still among the guild's links.
 */
import { GUILD_RANKS } from "@brindova/content/guilds";
import { type Waygate, WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { pointDistance } from "@brindova/content/world-geography/units";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { guildOf } from "../../world/guild";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { chapterhouseOf, requireStation } from "./chapterhouse";
import { changed, type Standing } from "./guild";
import type { GuildRecord } from "./records";

/** From its courtyard a guild travels to the nearest World Gateways: the higher its rank, the more of them. */
export function linksOf(world: World, guild: GuildRecord): readonly Waygate[] {
  const house = chapterhouseOf(world, guild);
  if (!house) return [];
  const place = siteCenter(house);
  // toSorted returns a copy, so the shared list keeps its own order. Ranks count from 1 and the
  // table from 0: a guild of rank 1 reads entry 0.
  return WORLD_WAYGATES.toSorted((a, b) => pointDistance(a, place) - pointDistance(b, place)).slice(
    0,
    GUILD_RANKS[guild.rank - 1].waygates,
  );
}

export function attune(world: World, player: LivePlayer, { guild }: Standing, gateId: string): void {
  requireStation(world, player, guild, "waygate");
  const { record } = player;
  if (!linksOf(world, guild).some(({ id }) => id === gateId)) {
    throw new Refusal("NOT_FOUND", "Your guild has no link to that gateway.", 404);
  }
  // Attuning again leaves the list as it is, so an id stands in it once.
  if (!record.guildWaygates.includes(gateId)) record.guildWaygates = [...record.guildWaygates, gateId];
  changed(world, guild);
}

/** Whether the player stands in the courtyard and is attuned to the gateway. */
export function isLinkedTo(world: World, player: LivePlayer, gateId: string): boolean {
  const guild = guildOf(world, player.record);
  const isLinked = guild && linksOf(world, guild).some(({ id }) => id === gateId);
  if (!isLinked || !player.record.guildWaygates.includes(gateId)) return false;
  // requireStation answers by throwing, which suits a command; here the question is yes or no, so
  // a throw becomes false.
  try {
    requireStation(world, player, guild, "waygate");
    return true;
  } catch {
    return false;
  }
}
