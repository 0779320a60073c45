import type { World } from "../../world/World";
import { amended, memberOf } from "./guild";
import { handOver, heirOf } from "./membership";
import type { GuildRecord } from "./records";

const DAY_MS = 24 * 60 * 60_000;
/** A guildmaster who is away for so long is asked back, and replaced a week later. */
const AWAY_MS = 30 * DAY_MS;
const NOTICE_MS = 7 * DAY_MS;

export function watchSuccession(world: World, guild: GuildRecord, now: number): void {
  const leader = guild.members.find(({ role }) => role === "guildmaster");
  const isAway = leader !== undefined && now - leader.activeAt > AWAY_MS;
  const { succession } = guild;
  const candidate = succession && memberOf(guild, succession.candidateId);
  if (!isAway) {
    if (!succession) return;
    guild.succession = undefined;
  } else if (candidate && now >= succession.executesAt) {
    handOver(world, guild, candidate);
    return;
  } else {
    const heir = heirOf(guild);
    if (candidate || !heir) return;
    guild.succession = { executesAt: now + NOTICE_MS, candidateId: heir.accountId };
  }
  amended(world, guild);
}
