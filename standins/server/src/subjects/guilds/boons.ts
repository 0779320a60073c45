import { GUILD_HEARTH_BOONS } from "@brindova/content/guilds";
import type { BoonId } from "@brindova/protocol/rest/guilds";
import { boonRefusal } from "@brindova/rules/play/guild-stations";
import { Refusal } from "../../refusal";
import { burningBoons } from "../../world/guild";
import type { GuildRecord } from "./records";

/** What burns on the hearths of a guild, and what its members have of it. */

// biome-ignore format: a boon a line
const WORDS: Readonly<Record<BoonId, string>> = {
  tailwind: "your skiffs sail faster, and the way tires you less",
  kiln:     "work tires you less, and earns you more Maker Credit",
  lantern:  "you notice more from afar, and now and then gather one more",
  hearth:   "food strengthens you more, and crafting teaches you more",
};

/** Answers what its members hear of it. */
export function buyBoon(guild: GuildRecord, boonId: BoonId): string {
  const { title, seals, durationMs } = GUILD_HEARTH_BOONS.find(({ id }) => id === boonId)!;
  const burning = burningBoons(guild);
  const { rank, seals: held } = guild;
  const refusal = boonRefusal({ rank, seals: held, burning: burning.map(({ id }) => id) }, boonId);
  if (refusal) throw new Refusal("INVALID_STATE", refusal, 409);
  guild.seals -= seals;
  guild.boons = [...burning, { id: boonId, until: Date.now() + durationMs }];
  return `${title} burns for your guild until tomorrow: ${WORDS[boonId]}.`;
}
