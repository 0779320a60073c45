import { randomUUID } from "node:crypto";
import { GUILD_ENDEAVOR_TEMPLATES, GUILD_HEARTH_BOONS, GUILD_RANKS } from "@brindova/content/guilds";
import type { BoonId, EndeavorId } from "@brindova/protocol/rest/guilds";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { book, changed, guildOf, rememberContributor } from "./guild";
import { chronicle } from "./mentors";
import type { GuildRecord } from "./records";

/** What a guild achieves together: its endeavors, what they earn, and what that buys. */

/** What somebody gives counts for no endeavor for so long after they have left a guild. */
const PAUSE_MS = 24 * 60 * 60_000;

export const templateOf = (id: EndeavorId) =>
  GUILD_ENDEAVOR_TEMPLATES.find((template) => template.id === id)!;

export function beginEndeavor(guild: GuildRecord, templateId: EndeavorId): void {
  if (guild.endeavors.some((endeavor) => endeavor.templateId === templateId)) {
    throw new Refusal("INVALID_STATE", "That Endeavor is under way.", 409);
  }
  guild.endeavors = [...guild.endeavors, { id: randomUUID(), templateId, currentUnits: 0, contributors: [] }];
}

/** Counts what a member has done for the first endeavor under way that it suits. */
export function helpEndeavor(
  world: World,
  player: LivePlayer,
  units: number,
  ...suited: readonly EndeavorId[]
): void {
  const { account, record } = player;
  const guild = guildOf(world, record);
  const endeavor = guild?.endeavors.find(({ templateId }) => suited.includes(templateId));
  const isPaused = Date.now() - (record.leftGuildAt ?? Number.NEGATIVE_INFINITY) < PAUSE_MS;
  if (!guild || !endeavor || isPaused) return;
  const { targetUnits, renown, seals } = templateOf(endeavor.templateId);
  const given = Math.min(units, targetUnits - endeavor.currentUnits);
  endeavor.currentUnits += given;
  if (!endeavor.contributors.includes(account.id)) endeavor.contributors.push(account.id);
  rememberContributor(guild, account.id);
  book(guild, player, "endeavor_contribution", { units: given });
  if (endeavor.currentUnits >= targetUnits) {
    const { templateId, contributors } = endeavor;
    guild.endeavors = guild.endeavors.filter((other) => other !== endeavor);
    guild.renown += renown;
    guild.seals += seals;
    chronicle(guild, {
      ...{ kind: "endeavor_completed", templateId },
      ...{ contributors: contributors.length, renown, seals },
    });
    book(guild, player, "endeavor_completed");
  }
  changed(world, guild);
}

export function buyBoon(guild: GuildRecord, boonId: BoonId): void {
  const { seals, durationMs } = GUILD_HEARTH_BOONS.find(({ id }) => id === boonId)!;
  const now = Date.now();
  const others = guild.boons.filter(({ id, until }) => until > now && id !== boonId);
  if (guild.seals < seals) {
    throw new Refusal("INVALID_STATE", `Need ${seals} Seal. Endeavors earn them.`, 409);
  }
  if (others.length >= GUILD_RANKS[guild.rank - 1].boonSlots) {
    throw new Refusal("INVALID_STATE", "Every hearth of your guild has its boon already.", 409);
  }
  // One that still lasts is prolonged.
  const running = guild.boons.find(({ id }) => id === boonId)?.until ?? now;
  guild.seals -= seals;
  guild.boons = [...others, { id: boonId, until: Math.max(now, running) + durationMs }];
}

export function hasBoon(guild: GuildRecord | undefined, boonId: BoonId): boolean {
  return guild?.boons.some(({ id, until }) => id === boonId && until > Date.now()) ?? false;
}

export const boonOf = <Id extends BoonId>(boonId: Id) =>
  GUILD_HEARTH_BOONS.find(({ id }) => id === boonId) as Extract<
    (typeof GUILD_HEARTH_BOONS)[number],
    { id: Id }
  >;

export function raiseRank(guild: GuildRecord): void {
  const next = GUILD_RANKS.at(guild.rank);
  if (!next) throw new Refusal("INVALID_STATE", "Your guild has reached the highest rank.", 409);
  const { title, renown, contributors } = next;
  if (guild.renown < renown || guild.contributors.length < contributors) {
    throw new Refusal(
      "REQUIREMENTS",
      `${title} needs ${renown} Renown and ${contributors} contributors (you have ${guild.renown} and ${guild.contributors.length}).`,
      409,
    );
  }
  guild.rank = next.rank;
}
