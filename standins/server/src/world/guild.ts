/*
 * Finds a player's guild by the guildId on their record and works out what its hearths give at
 * this moment. Boons that have run out are filtered at each reading, so the result is right even
 * while they are still in the list.
 */
import { type HearthEffects, hearthEffects, NO_HEARTH } from "@brindova/rules/play/hearth";
import type { PlayerRecord, WorldRecord } from "./records";
import type { World } from "./World";

/** The guild of a player, and what they have of its hearths. */

type Guild = WorldRecord["guilds"][string];

export function guildOf(
  { record }: Pick<World, "record">,
  { guildId }: Pick<PlayerRecord, "guildId">,
): Guild | undefined {
  return guildId === undefined ? undefined : record.guilds[guildId];
}

export function burningBoons({ boons }: Guild): Guild["boons"] {
  const now = Date.now();
  // A boon ends at the very millisecond of until: one set to 1,000 no longer burns at 1,000.
  return boons.filter(({ until }) => until > now);
}

export function hearthFor(
  { guilds }: WorldRecord,
  { guildId }: Pick<PlayerRecord, "guildId">,
): HearthEffects {
  const guild = guildId === undefined ? undefined : guilds[guildId];
  // Boons that have all run out pass this check, and hearthEffects then gets an empty list.
  if (!guild || guild.boons.length === 0) return NO_HEARTH;
  return hearthEffects(burningBoons(guild).map(({ id }) => id));
}
