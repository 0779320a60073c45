import { GUILD_ROLES } from "@brindova/content/guilds";
import type { GuildRole } from "@brindova/protocol/rest/guilds";

/** What a member may do about another one. The server judges the same by itself. */

export const isOfficer = (role: GuildRole | undefined) => role === "guildmaster" || role === "steward";

/** The roles that somebody may give to another member; none where they have no say. */
export function rolesToGive(own: GuildRole | undefined, other: GuildRole): readonly GuildRole[] {
  if (own === "guildmaster") return GUILD_ROLES.filter((role) => role !== "guildmaster");
  return own === "steward" && other === "initiate" ? ["member", "initiate"] : [];
}

export function mayRemove(own: GuildRole | undefined, other: GuildRole): boolean {
  return isOfficer(own) && other !== "guildmaster";
}
