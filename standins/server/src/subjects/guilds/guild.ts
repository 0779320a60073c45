import { randomUUID } from "node:crypto";
import { GUILD_RANKS } from "@brindova/content/guilds";
import type { GuildRole } from "@brindova/protocol/rest/guilds";
import { type Call, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import { guildOf } from "../../world/guild";
import type { LivePlayer, Push } from "../../world/players";
import type { World } from "../../world/World";
import type { AuditEntry, GuildRecord, Member } from "./records";

/** Who belongs to which guild, what they may do there, and how all of them hear of it. */

const KEPT_ANSWERS = 20;
const KEPT_AUDIT = 100;

export function memberOf({ members }: GuildRecord, accountId: string): Member | undefined {
  return members.find((member) => member.accountId === accountId);
}

/** How many members a guild takes. */
export const capOf = ({ rank }: Pick<GuildRecord, "rank">) => GUILD_RANKS[rank - 1].memberCap;

export interface Standing {
  guild: GuildRecord;
  member: Member;
}

/** The guild that a call names, which must be the player's own. */
export function ownGuild({ world, player, ids }: Pick<Call, "world" | "player" | "ids">): Standing {
  const guild = guildOf(world, player.record);
  const member = guild && memberOf(guild, player.account.id);
  if (guild?.id !== ids.id || !member) throw new Refusal("FORBIDDEN", "That is not your guild.", 403);
  return { guild, member };
}

export function activeGuild(call: Parameters<typeof ownGuild>[0]): Standing {
  const standing = ownGuild(call);
  if (standing.guild.status === "active") return standing;
  throw new Refusal("INVALID_STATE", "The founding charter still needs its co-signers.", 409);
}

export const isOfficer = ({ role }: Pick<Member, "role">) => role === "guildmaster" || role === "steward";

export function requireRole({ member }: Standing, ...roles: readonly GuildRole[]): void {
  if (roles.includes(member.role)) return;
  const [first] = roles.slice(-1);
  throw new Refusal("FORBIDDEN", `That takes the role of ${first} or above.`, 403);
}

export function requireOfficer(standing: Standing): void {
  requireRole(standing, "guildmaster", "steward");
}

/** Another member. */
export function mateOf({ guild, member }: Standing, accountId: string): Member {
  const mate = memberOf(guild, accountId);
  if (mate && mate !== member) return mate;
  throw new Refusal("NOT_FOUND", "That explorer is not in your guild.", 404);
}

export function tellMembers(world: World, { members }: GuildRecord, push: Push): void {
  for (const { accountId } of members) world.players.get(accountId)?.send(push);
}

/** In words, to all who are here. */
export function announce(world: World, { members }: GuildRecord, news: string): void {
  for (const { accountId } of members) {
    const member = world.players.get(accountId);
    if (member) world.tell(member, news, 8000);
  }
}

/** Something to look at again has changed. */
export function changed(world: World, guild: GuildRecord): void {
  world.changed();
  tellMembers(world, guild, { type: "guild_event" });
}

/** The same for the charter, the members and who wants to be one: forms are then filled anew. */
export function amended(world: World, guild: GuildRecord): void {
  guild.updatedAt = Math.max(Date.now(), guild.updatedAt + 1);
  changed(world, guild);
}

/** Writes into the book that lies on the Charter Desk. */
export function book(
  guild: GuildRecord,
  { account }: LivePlayer,
  action: string,
  delta?: AuditEntry["delta"],
): void {
  const entry = { _id: randomUUID(), createdAt: Date.now(), actorId: account.id, action, delta };
  guild.audit = [entry, ...guild.audit].slice(0, KEPT_AUDIT);
}

export function rememberContributor(guild: GuildRecord, accountId: string): void {
  if (!guild.contributors.includes(accountId)) guild.contributors = [...guild.contributors, accountId];
}

/** Pages send a call again when its answer was lost. What was done then is only told again. */
export const once: typeof withBody = (schema, answer) =>
  withBody(schema, (call, body) => {
    const { record } = call.player;
    const { actionId } = body as { actionId: string };
    const known = record.guildAnswers.find((given) => given.actionId === actionId);
    if (known) return known.answer;
    const given = answer(call, body) ?? {};
    record.guildAnswers = [{ actionId, answer: given }, ...record.guildAnswers].slice(0, KEPT_ANSWERS);
    call.world.changed();
    return given;
  });
