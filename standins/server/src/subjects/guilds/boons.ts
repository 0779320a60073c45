import { GUILD_HEARTH_BOONS, GUILD_RANKS } from "@brindova/content/guilds";
import type { BoonId } from "@brindova/protocol/rest/guilds";
import { type HearthEffects, hearthEffects, NO_HEARTH } from "@brindova/rules/play/hearth";
import { Refusal } from "../../refusal";
import type { PlayerRecord, WorldRecord } from "../../world/records";
import type { GuildRecord } from "./records";

/** What burns on the hearths of a guild, and what its members have of it. */

// biome-ignore format: a boon a line
const WORDS: Readonly<Record<BoonId, string>> = {
  tailwind: "your skiffs sail faster, and the way tires you less",
  kiln:     "work tires you less, and earns you more Maker Credit",
  lantern:  "you notice more from afar, and now and then gather one more",
  hearth:   "food strengthens you more, and apprentices learn faster",
};

/** Answers what its members hear of it. */
export function buyBoon(guild: GuildRecord, boonId: BoonId): string {
  const { title, seals, durationMs } = GUILD_HEARTH_BOONS.find(({ id }) => id === boonId)!;
  const now = Date.now();
  const burning = guild.boons.filter(({ until }) => until > now);
  if (burning.some(({ id }) => id === boonId)) {
    throw new Refusal("INVALID_STATE", "Your guild has that boon already.", 409);
  }
  if (guild.seals < seals) {
    throw new Refusal("INVALID_STATE", `Need ${seals} Seal. Endeavors earn them.`, 409);
  }
  if (burning.length >= GUILD_RANKS[guild.rank - 1].boonSlots) {
    throw new Refusal("INVALID_STATE", "Every hearth of your guild has its boon already.", 409);
  }
  guild.seals -= seals;
  guild.boons = [...burning, { id: boonId, until: now + durationMs }];
  return `${title} burns for your guild until tomorrow: ${WORDS[boonId]}.`;
}

export function hearthFor(
  { guilds }: WorldRecord,
  { guildId }: Pick<PlayerRecord, "guildId">,
): HearthEffects {
  const boons = (guildId !== undefined && guilds[guildId]?.boons) || [];
  if (boons.length === 0) return NO_HEARTH;
  const now = Date.now();
  return hearthEffects(boons.filter(({ until }) => until > now).map(({ id }) => id));
}
