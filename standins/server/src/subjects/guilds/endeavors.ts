import { randomUUID } from "node:crypto";
import { GUILD_ENDEAVOR_TEMPLATES, GUILD_RANKS } from "@brindova/content/guilds";
import type { EndeavorId } from "@brindova/protocol/rest/guilds";
import { endeavorRefusal, WHAT_COUNTS } from "@brindova/rules/play/guild-stations";
import { Refusal } from "../../refusal";
import { guildOf } from "../../world/guild";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { announce, book, changed, rememberContributor } from "./guild";
import { chronicle } from "./mentors";
import type { GuildRecord } from "./records";

/** What a guild achieves together: its endeavors, what they earn, and what that buys. */

/** What somebody gives counts for no endeavor for so long after they have left a guild. */
const PAUSE_MS = 24 * 60 * 60_000;

/** The part of an endeavor that a single member may bring. */
const MOST_OF_ONE = 0.25;

export const templateOf = (id: EndeavorId) =>
  GUILD_ENDEAVOR_TEMPLATES.find((template) => template.id === id)!;

const shareOf = (id: EndeavorId) => Math.ceil(templateOf(id).targetUnits * MOST_OF_ONE);

/** Answers what its members hear of it. */
export function beginEndeavor(guild: GuildRecord, templateId: EndeavorId): string {
  const underWay = guild.endeavors.map((endeavor) => endeavor.templateId);
  const refusal = endeavorRefusal(guild.rank, underWay, templateId);
  if (refusal) throw new Refusal("INVALID_STATE", refusal, 409);
  guild.endeavors = [...guild.endeavors, { id: randomUUID(), templateId, currentUnits: 0 }];
  return `${templateOf(templateId).title} has begun. What counts: ${WHAT_COUNTS[templateId]}.`;
}

/**
 * Counts what a member has done for the first endeavor under way that it suits, up to the member's share of it. Whoever
 * has brought that helps the next.
 */
export function helpEndeavor(
  world: World,
  player: LivePlayer,
  units: number,
  ...suited: readonly EndeavorId[]
): void {
  const { account, record } = player;
  const guild = guildOf(world, record);
  const fitting = guild?.endeavors.filter(({ templateId }) => suited.includes(templateId));
  const endeavor =
    fitting?.find((one) => (one.given?.[account.id] ?? 0) < shareOf(one.templateId)) ?? fitting?.at(0);
  const isPaused = Date.now() - (record.leftGuildAt ?? Number.NEGATIVE_INFINITY) < PAUSE_MS;
  if (!guild || !endeavor || isPaused) return;
  const { title, targetUnits, renown, seals } = templateOf(endeavor.templateId);
  const { given = {} } = endeavor;
  const before = given[account.id] ?? 0;
  const share = shareOf(endeavor.templateId);
  if (before + units >= share) {
    world.tell(player, `You have done your quarter of the ${title}. The rest is for others of your guild.`);
  }
  const counted = Math.min(units, share - before, targetUnits - endeavor.currentUnits);
  if (counted <= 0) return;
  endeavor.currentUnits += counted;
  endeavor.given = { ...given, [account.id]: before + counted };
  rememberContributor(guild, account.id);
  book(guild, player, "endeavor_contribution", { units: counted });
  if (endeavor.currentUnits >= targetUnits) {
    const { templateId } = endeavor;
    const contributors = Object.keys(endeavor.given).length;
    guild.endeavors = guild.endeavors.filter((other) => other !== endeavor);
    guild.renown += renown;
    guild.seals += seals;
    chronicle(guild, { kind: "endeavor_completed", templateId, contributors, renown, seals });
    book(guild, player, "endeavor_completed");
    const earned = `${renown} Renown and ${seals === 1 ? "a Seal" : `${seals} Seals`}`;
    announce(world, guild, `${title} is achieved: ${earned} for your guild.`);
  }
  changed(world, guild);
}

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
