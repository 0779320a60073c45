/*
 * Keeps a guild's calls for company and turns joining one into joining the host's crew. A rally
 * saves no seats or state of its own: what a member sees is worked out from the host's crew each
 * time. joinRally reads that same view before it acts, so a rally that is hidden from a player
 * cannot be joined by them either.
 */
import { randomUUID } from "node:crypto";
import type { GuildRally, RallyActivity } from "@brindova/protocol/rest/guilds";
import { Refusal } from "../../refusal";
import { crewmatesOf, crewOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { capacityOf, isApartFrom, joinCrew } from "../crew/crews";
import { requireWords } from "../standing/decisions";
import { changed, isOfficer, type Standing } from "./guild";
import type { GuildRecord, Rally } from "./records";

/** Members look for company: whoever joins comes into the group of the one who asked. */

export function ralliesFor(world: World, player: LivePlayer, { rallies }: GuildRecord): GuildRally[] {
  return rallies.flatMap((rally) => {
    const host = world.playerWith(rally.hostId);
    if (!host) return [];
    const mates = crewmatesOf(world, host);
    const joined = mates.has(player.account.id);
    const crew = crewOf(world, host.record);
    // Those already in the host's crew skip this check and go on seeing the rally.
    if (!joined && isApartFrom(world, crew, player.record)) return [];
    const hasRoom = mates.size < capacityOf(crew);
    // A host may be known to playerWith and still be missing from world.players. The rally then
    // stays listed, but not as available.
    const available = world.players.has(rally.hostId) && hasRoom && isAlone(world, player);
    return { ...rally, seats: mates.size, available, joined };
  });
}

/**
 * The player counts as one of their own crewmates, so a size of 1 means that nobody else is there.
 */
const isAlone = (world: World, player: LivePlayer) => crewmatesOf(world, player).size === 1;

export function postRally(
  world: World,
  { account }: LivePlayer,
  { guild }: Standing,
  wish: { title: string; activity: RallyActivity },
): void {
  const title = wish.title.trim();
  requireWords(world, account.id);
  if (!title) throw new Refusal("BAD_MESSAGE", "Give the rally a title.");
  // One at a time: whoever asks again has changed their mind, and a call that comes twice posts one.
  const others = guild.rallies.filter(({ hostId }) => hostId !== account.id);
  // The title stands after the spread so that the trimmed one wins over the one in the wish.
  guild.rallies = [{ id: randomUUID(), ...wish, title, hostId: account.id }, ...others];
  changed(world, guild);
}

export function joinRally(world: World, player: LivePlayer, { guild }: Standing, rallyId: string): void {
  const rally = rallyIn(guild, rallyId);
  const shown = ralliesFor(world, player, guild).find(({ id }) => id === rallyId);
  // This has to come before the check for being alone: somebody who joins twice is no longer
  // alone, and would be refused instead of left in peace.
  if (shown?.joined) return;
  const host = world.players.get(rally.hostId);
  if (!shown || !host) throw new Refusal("INVALID_STATE", "Whoever posted this rally is away.", 409);
  if (!isAlone(world, player)) throw new Refusal("INVALID_STATE", "Leave your current group first.", 409);
  joinCrew(world, player, host);
  changed(world, guild);
}

export function closeRally(world: World, { guild, member }: Standing, rallyId: string): void {
  const rally = rallyIn(guild, rallyId);
  if (rally.hostId !== member.accountId && !isOfficer(member)) {
    throw new Refusal("FORBIDDEN", "That is somebody else's rally.", 403);
  }
  // rallyIn returns the very object from this list, so comparing by identity drops just that one.
  guild.rallies = guild.rallies.filter((other) => other !== rally);
  changed(world, guild);
}

function rallyIn({ rallies }: GuildRecord, rallyId: string): Rally {
  const rally = rallies.find(({ id }) => id === rallyId);
  if (!rally) throw new Refusal("NOT_FOUND", "That rally is closed.", 404);
  return rally;
}
