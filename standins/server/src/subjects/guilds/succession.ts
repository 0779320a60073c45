import type { World } from "../../world/World";
import { giveUpOrders } from "./escrow";
import { amended, changed, memberOf } from "./guild";
import { handOver, heirOf, isAway } from "./membership";
import type { GuildRecord } from "./records";

const NOTICE_MS = 7 * 24 * 60 * 60_000;

/** A guildmaster who stays away is asked back, and a week later replaced by somebody who still plays. */
export function watchSuccession(world: World, guild: GuildRecord): void {
  const { members, succession } = guild;
  const isLed = members.some((member) => member.role === "guildmaster" && !isAway(member));
  const heir = isLed ? undefined : heirOf(guild);
  const candidate = succession && memberOf(guild, succession.candidateId);
  if (!heir || isAway(heir)) {
    if (!succession) return;
    guild.succession = undefined;
  } else if (candidate && !isAway(candidate)) {
    if (Date.now() >= succession.executesAt) handOver(world, guild, candidate);
    return;
  } else {
    guild.succession = { executesAt: Date.now() + NOTICE_MS, candidateId: heir.accountId };
  }
  amended(world, guild);
}

/** Nobody waits for the goods or the work of members who stay away. */
export function watchOrders(world: World, guild: GuildRecord): void {
  const waiting = guild.workOrders.flatMap((order) => [order.requesterAccountId, order.claimedByAccountId]);
  const missing = guild.members.filter((member) => waiting.includes(member.accountId) && isAway(member));
  if (missing.length === 0) return;
  for (const { accountId } of missing) giveUpOrders(world, guild, world.record.players[accountId]);
  changed(world, guild);
}
