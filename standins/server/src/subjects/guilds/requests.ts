/*
 * Brings players and guilds together, mostly through one list of requests that holds applications
 * and invitations alike. applyTo and invite add to it through ask, which replaces duplicates and
 * keeps the limit, and respond takes an entry out again and admits the newcomer on a yes. joinOpen
 * passes the list by and admits at once. New entries go to the front, and ask relies on that order
 * to find the oldest invitation.
 */
import { randomUUID } from "node:crypto";
import type { GuildApplication } from "@brindova/protocol/rest/guilds";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { requireWords } from "../standing/decisions";
import { amended, isOfficer, memberOf, requireOfficer, type Standing } from "./guild";
import {
  admit,
  guildWith,
  isWelcome,
  OVER,
  requireFree,
  requireInvitable,
  requireWelcome,
} from "./membership";
import type { GuildRecord, JoinRequest } from "./records";

/** Applications of players, and invitations of officers. */

const MOST_REQUESTS = 100;

export function applyTo(world: World, player: LivePlayer, guildId: string, note: string): void {
  requireFree(world, player);
  const guild = guildWith(world, guildId);
  requireWelcome(world, player, guild);
  if (guild.status !== "active" || guild.joinPolicy !== "apply") {
    throw new Refusal("INVALID_STATE", "That guild takes no applications just now.", 409);
  }
  // A note of nothing but blanks counts as none, so such an application goes through without
  // requireWords.
  if (note.trim()) requireWords(world, player.account.id);
  ask(world, guild, { kind: "application", accountId: player.account.id, note: note.trim() });
}

export function joinOpen(world: World, player: LivePlayer, guildId: string): void {
  const guild = guildWith(world, guildId);
  requireWelcome(world, player, guild);
  if (guild.joinPolicy !== "open") {
    throw new Refusal("FORBIDDEN", "That guild chooses its members itself.", 403);
  }
  admit(world, guild, player);
}

export function invite(world: World, player: LivePlayer, standing: Standing, idOrName: string): void {
  requireOfficer(standing);
  const guest = world.playerWith(idOrName) ?? world.playerNamed(idOrName);
  // Somebody kept apart by a block gets the same answer as an unknown name, so the reply does not
  // give the block away.
  if (!guest || areApart(guest.record, player.record)) {
    throw new Refusal("NOT_FOUND", "No explorer has that account ID or name.", 404);
  }
  requireInvitable(world, guest, standing.guild);
  ask(world, standing.guild, { kind: "invitation", accountId: guest.account.id, note: "" });
  guest.send({ type: "guild_event" });
}

/** One for each player. A new one replaces the old one. */
function ask(world: World, guild: GuildRecord, request: Omit<JoinRequest, "id">): void {
  // Only the same kind for the same account is a duplicate: an application and an invitation for
  // one player can stand side by side.
  const others = guild.requests.filter(
    ({ kind, accountId }) => kind !== request.kind || accountId !== request.accountId,
  );
  // Nobody can accept a request that a block has ended: it would wait for ever.
  const waiting = others.filter(({ kind, accountId }) => {
    return kind === request.kind && isWelcome(world, { record: world.record.players[accountId] }, guild);
  });
  // Each kind has a limit of its own, so 100 waiting applications do not hold up an invitation.
  // The player's earlier request is already left out, so replacing one of 100 counts 99 and
  // passes.
  const isFull = waiting.length >= MOST_REQUESTS;
  if (isFull && request.kind === "application") {
    throw new Refusal("INVALID_STATE", "Too many explorers wait for an answer already.", 409);
  }
  // Whoever was invited may never come back: the oldest invitation gives way.
  const oldest = isFull ? waiting.at(-1) : undefined;
  guild.requests = [{ id: randomUUID(), ...request }, ...others.filter((one) => one !== oldest)];
  amended(world, guild);
}

/** Without those whom a block keeps apart from the officer, or from the guild. */
export function applicationsFor(world: World, player: LivePlayer, standing: Standing): GuildApplication[] {
  requireOfficer(standing);
  const { guild } = standing;
  const shown = guild.requests.flatMap(({ id, kind, accountId, note }) => {
    const asker = kind === "application" ? world.playerWith(accountId) : undefined;
    if (!asker || areApart(asker.record, player.record) || !isWelcome(world, asker, guild)) return [];
    return { _id: id, note, accountId, displayName: asker.account.characterName };
  });
  return shown.slice(0, MOST_REQUESTS);
}

/** Officers answer applications, and players the invitations to them. */
export function respond(
  world: World,
  player: LivePlayer,
  path: { id: string; invite: string },
  accept: boolean,
) {
  const guild = guildWith(world, path.id);
  const request = guild.requests.find(({ id }) => id === path.invite);
  const member = memberOf(guild, player.account.id);
  const isMine = request?.kind === "invitation" && request.accountId === player.account.id;
  const isOurs = request?.kind === "application" && member && isOfficer(member);
  // An unknown request and one that is not the caller's to answer end in the same refusal.
  if (!request || !(isMine || isOurs)) throw OVER;
  const newcomer = world.playerWith(request.accountId);
  // Admitting comes before the removal: if admit throws, the request is still there to be answered
  // later. A yes for a player who can no longer be found just removes the request.
  if (accept && newcomer) admit(world, guild, newcomer);
  guild.requests = guild.requests.filter((other) => other !== request);
  amended(world, guild);
}
